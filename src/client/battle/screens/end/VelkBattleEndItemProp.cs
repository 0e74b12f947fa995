using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One drop. While the player holds a finger on it, it tells what it is.</summary>
public sealed class VelkBattleEndItemProp : VelkListItemBase<BattleDropItem>
{
    public const string Asset = "ui_win_battleend_itemContent";
    private const int GeneralFrame = 0,
        StarSize = 13;

    private sealed class Description : VelkItemBase;

    private ItemFace face = null!;
    private Label count = null!;
    private SceneObject starRoot = null!;
    private Description description = null!;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Soul: Objects[0], Book: Sprites[2], Token: Objects[2]);
        count = Labels[0];
        starRoot = Objects[1];
        description = Object.GetOrAdd<Description>();
    }

    protected override void VelkDoBindValue(BattleDropItem? val)
    {
        description.isNull = val == null;
        Object.ActiveSelf = val != null;
        if (val == null)
            return;
        description.itemName = val.name;
        face.Show(val.name);
        VelkStarHelper.VelkClearStar(starRoot);
        count.Text = $"x{val.count}";
        if (val.name.StartsWith("wujiang_", StringComparison.Ordinal))
            ShowGeneral(val.name);
    }

    private void ShowGeneral(string name)
    {
        count.Text = "";
        VelkStarHelper.VelkBindHeadFrame(face.Frame, GeneralFrame, false);
        int stars = ResTableFullNameWrapper.GetIntItem("actor", name, "initialstar");
        VelkStarHelper.VelkShowStar(
            starRoot,
            stars,
            face.Icon.Depth,
            default,
            new(12, 0, 0),
            StarSize,
            center: true,
            smallstar: true
        );
    }
}
