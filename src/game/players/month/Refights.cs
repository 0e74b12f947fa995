/*
 * Answers with an empty sequence for every month, so callers can enumerate without a null check.
 */
namespace Banners.Game.Players;
internal static class Refights { public static IEnumerable<Target> Of(Month month) => []; }
