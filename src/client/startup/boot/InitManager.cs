/*
 * Derives a singleton behaviour that takes itself as type argument.
 */
namespace Banners.Client;

public sealed class InitManager : SingletonBehaviour<InitManager>;
