using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// How a thing in the bag looks: its picture, the frame of its quality, and the marks of souls, skill books and tokens. A place
/// has the marks that its window gives it.
/// </summary>
internal sealed record ItemFace(
    Sprite Icon,
    Sprite Frame,
    SceneObject? Soul = null,
    Sprite? Book = null,
    SceneObject? Token = null
)
{
    private const float EmptyAlpha = 0.35f;

    public void Show(string itemId)
    {
        bool Is(string prefix) => itemId.StartsWith(prefix, StringComparison.Ordinal);
        VelkAtlasHelper.VelkBindDropSprite(Icon, itemId);
        Frame.Alpha = 1;
        VelkStarHelper.VelkBindItemFrame(Frame, VelkDropHelper.VelkDropColor(itemId), false);
        Utils.SetActiveSelf(Soul, Is("soul_"));
        if (Is("soul_"))
            VelkStarHelper.VelkBindHeadFrame(Frame, VelkStarHelper.SoulFrame, false);
        if (Soul != null)
            WiseSkillVelkUIManager.LoadWiseskillChip(Soul, itemId, Frame, false);
        Utils.SetActiveSelf(Book?.Object, Is("skill_"));
        if (Is("skill_"))
            Book?.Name = VelkDropHelper.VelkjinengshuIcon(itemId);
        Utils.SetActiveSelf(Token, Is("jiangling_"));
        if (Is("jiangling_"))
            VelkStarHelper.VelkBindHeadFrame(Frame, VelkStarHelper.TokenFrame, false);
    }

    /// <summary>A whole general shows the stars that he comes with, and anything else none.</summary>
    /// <returns>Whether it is a general.</returns>
    public bool ShowStars(string itemId, SceneObject starRoot)
    {
        VelkStarHelper.VelkClearStar(starRoot);
        if (!itemId.StartsWith("wujiang_", StringComparison.Ordinal))
            return false;
        VelkStarHelper.VelkBindHeadFrame(Frame, VelkStarHelper.GeneralFrame, false);
        VelkStarHelper.ShowInitialStars(starRoot, itemId, Frame.Depth + 1);
        return true;
    }

    /// <summary>An empty place.</summary>
    public void Clear()
    {
        Icon.Name = "";
        (Frame.Name, Frame.Alpha) = (VelkStarHelper.EMPTY_ITEM, EmptyAlpha);
        foreach (var mark in (SceneObject?[])[Soul, Book?.Object, Token])
            Utils.SetActiveSelf(mark, false);
    }
}
