/*
 * Draws a general's head into the sprites it is given and empties them again, so that one cell can
 * serve several generals in turn.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general's head with frame, talent and stars, as the cells of the arenas show it.</summary>
public readonly record struct SmallHead(Sprite Logo, Sprite Frame, Sprite Talent, SceneObject StarRoot)
{
    /// <summary>
    /// These defaults come with the constructor; a default SmallHead has 0 for both.
    /// </summary>
    public int StarStep { get; init; } = 9;
    public int StarSize { get; init; } = 11;

    public void Show(string name, int star, int breakLevel)
    {
        VelkAtlasHelper.VelkBindDropSprite(Logo, name);
        VelkStarHelper.VelkBindHeadFrame(Frame, breakLevel, false);
        // Clear hides the talent, so a reused cell needs it switched on again.
        Talent.Object.ActiveSelf = true;
        Talent.Name = VelkAssetHelper.VelkTalentIcon(name);
        VelkStarHelper.VelkShowStar(
            StarRoot,
            star,
            Talent.Depth + 1,
            default,
            new(StarStep, 0, 0),
            StarSize,
            true,
            smallstar: true
        );
    }

    public void Clear()
    {
        Logo.Name = "";
        // The level -1 stands for no general.
        VelkStarHelper.VelkBindHeadFrame(Frame, -1, false);
        Talent.Object.ActiveSelf = false;
        VelkStarHelper.VelkClearStar(StarRoot);
    }
}
