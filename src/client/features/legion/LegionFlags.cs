/*
 * Lets a player pick a legion's flag from the emblems of all skills. With carries the callback
 * into the window, VelkDoInitShow keeps it and fills the list once the cell asset is loaded, and a
 * click on a cell returns from the window and hands the flag's name to the callback. Elsewhere
 * only that name is needed, since Bind finds the atlas again from it.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>A flag that a legion may carry: the emblem of any skill.</summary>
public sealed class VelkLegionFlag
{
    private const string Table = "skill",
        Prefix = "ui_skill_";

    public string name = "",
        atlasName = "";

    public static List<VelkLegionFlag> All()
    {
        // Zip joins the two columns row by row, so they must have the same order; it stops at the
        // end of the shorter one.
        var skills = ResTableContainer.GetTable(Table)!;
        return
        [
            .. skills
                .GetCol("iconFullName")!
                .Zip(skills.GetCol("atlasName")!, (name, atlas) => new VelkLegionFlag { name = name, atlasName = atlas }),
        ];
    }

    /// <summary>Shows a flag by its name; an empty frame for what is none.</summary>
    public static void Bind(Sprite sprite, string flag)
    {
        // A name must be longer than the nine characters of the prefix. What follows them is the
        // key in the skill table: ui_skill_fire looks up fire. An empty name gets the blank frame.
        if (flag.Length > Prefix.Length)
            VelkAtlasHelper.VelkBindSprite(
                sprite,
                ResTableFullNameWrapper.GetItem(Table, flag[Prefix.Length..], "atlasName"),
                flag
            );
        else
            VelkAtlasHelper.VelkBindSprite(sprite, "atlas_general", "ui_com_wupinbai2");
    }
}

public sealed class VelkLegionFlagList : VelkCheckedListBase<VelkLegionFlag>
{
    public const string Cell = "ui_item_chooseFlag";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionFlagItem);
}

public sealed class VelkLegionFlagItem : VelkCheckedItemBase<VelkLegionFlag>
{
    private Sprite icon = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
    }

    protected override void VelkDoBindValue(VelkLegionFlag val) => VelkAtlasHelper.VelkBindSprite(icon, val.atlasName, val.name);
}

/// <summary>Offers every flag, and hands the name of the chosen one back.</summary>
public sealed class ChooseLegionFlagVelkUIManager : LegionPopup
{
    private SceneObject scrollView = null!;
    private VelkLegionFlagList legionList = null!;
    private Action<string>? chooseFlagAction;

    public override string VelkgroupName => "ChooseLegionFlag";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        scrollView = Objects[0];
        legionList = scrollView.Add<VelkLegionFlagList>();
        legionList.OnDetailVelkClick = OnSelectFlagVelkClick;
    }

    public static WindowCall With(Action<string>? onChosen) => new("ui_win_ChooseLegionFlag", [onChosen]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A missing callback becomes null, and a choice then only closes the window.
        chooseFlagAction = pars.FirstOrDefault() as Action<string>;
        WithAssets(Open, VelkLegionFlagList.Cell);

        void Open()
        {
            onFinished();
            legionList.UpdateList(VelkLegionFlag.All(), 0, false);
        }
    }

    /// <summary>
    /// The callback goes along with the return instead of being called first, so it is the closing
    /// that triggers it.
    /// </summary>
    public void OnSelectFlagVelkClick(VelkLegionFlag flag) => VelkReturnBack(Object, () => chooseFlagAction?.Invoke(flag.name));
}
