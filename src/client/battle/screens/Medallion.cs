/*
 * Binds a portrait or head frame through the shared helpers and then prefixes the resulting sprite
 * name, so the binding has to come first.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>In a fight portraits and their frames are round.</summary>
public static class Medallion
{
    public static void Show(Sprite portrait, string unitName)
    {
        VelkAtlasHelper.VelkBindDropSprite(portrait, unitName);
        portrait.Name = "medallion_" + portrait.Name;
    }

    public static void ShowFrame(Sprite frame, int breakLevel)
    {
        // A break level of -1 is treated as 0.
        VelkStarHelper.VelkBindHeadFrame(frame, Math.Max(0, breakLevel), false);
        frame.Name = "rim_" + frame.Name;
    }
}
