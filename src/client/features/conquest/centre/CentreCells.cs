/*
 * Draws the two kinds of cell in the conquest centre: generals with their progress to the next
 * title, and states with their lock. Each list class names the prefab and the item class that
 * belong together. An item takes its widgets by index in Wake and fills them in VelkDoBindValue,
 * so the indices must follow the order in the prefab.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkCityWujiangScrollList : VelkCheckedListBase<VelkWujiangTeamInfo>
{
    /// <summary>
    /// Public, so that a window can ask for the asset by the same name before it fills the list.
    /// </summary>
    public const string Cell = "ui_item_conquerWujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkCityWujiangItem);
}

/// <summary>A general in the frame of his title, and how near the next one is.</summary>
public sealed class VelkCityWujiangItem : VelkCheckedItemBase<VelkWujiangTeamInfo>
{
    private Label wujiangName = null!,
        currentExp = null!;
    private Sprite spItemFrame = null!,
        logo = null!;
    private SceneObject levelUp = null!;

    protected override void Wake()
    {
        wujiangName = Labels[0];
        currentExp = Labels[3];
        spItemFrame = Sprites[0];
        logo = Sprites[1];
        levelUp = Objects[1];
        checkObj = Objects[2];
        onDetailVelkClick = Clicks[0];
    }

    /// <summary>
    /// Below the highest title, a general with 30 of 50 shows "30/50" and the token; with 50 of 50
    /// he shows the level-up mark instead. At the highest title he shows none of these, whatever he
    /// has collected.
    /// </summary>
    protected override void VelkDoBindValue(VelkWujiangTeamInfo val)
    {
        var title = val.wuJiangTeamAttribute!;
        wujiangName.Text = VelkDropHelper.VelkDropTitle(title.name);
        VelkAtlasHelper.VelkBindDropSprite(logo, title.name);
        ConquestTables.BindTitleFrame(spItemFrame, title.titleSid, true);
        bool canRise = title.titleSid < Session.VelkSysInfo.zlzyWuJiangMaxTitle;
        levelUp.ActiveSelf = canRise && val.currentJiangLing >= val.neddJiangLing;
        currentExp.Text = canRise && !levelUp.ActiveSelf ? $"{val.currentJiangLing}/{val.neddJiangLing}" : "";
        Field<SceneObject>("token").ActiveSelf = currentExp.Text != "";
    }
}

/// <param name="stateFull">Null while the state is locked.</param>
public sealed class VelkStateItem(VelkState state, VelkStateFull? stateFull)
{
    public readonly VelkState state = state;
    public readonly VelkStateFull? stateFull = stateFull;

    /// <summary>
    /// False for a locked state, for one without a record and for one not yet passed; the
    /// comparison with true covers all three.
    /// </summary>
    public bool IsHeld => stateFull?.stateDeo?.isPass == true;
}

public sealed class VelkStatesManagerList : VelkCheckedListBase<VelkStateItem>
{
    public const string Cell = "ui_item_conquerState";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkStatesManagerItem);
}

public sealed class VelkStatesManagerItem : VelkCheckedItemBase<VelkStateItem>
{
    private Label cityName = null!;
    private Sprite logo = null!;

    /// <summary>The lock of a state that he doesn't hold.</summary>
    private SceneObject isPass = null!;

    protected override void Wake()
    {
        cityName = Labels[0];
        logo = Sprites[1];
        checkObj = Objects[0];
        isPass = Objects[1];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkStateItem val)
    {
        int id = val.state.id;
        cityName.Text = val.state.name;
        // Shown when the state is not held, the reverse of what the field's name suggests. The
        // sprite column below follows the same test, so lock and logo agree.
        isPass.ActiveSelf = !val.IsHeld;
        VelkAtlasHelper.VelkBindSprite(
            logo,
            ConquestTables.State(id, "altals"),
            ConquestTables.State(id, val.IsHeld ? "enableSprite" : "disablesprite")
        );
    }
}
