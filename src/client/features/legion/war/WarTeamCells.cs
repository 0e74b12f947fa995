/*
 * Fills the cells in which the war's windows show teams: rows of generals with wise skills, and
 * plain portraits. WarTeamRow holds what the rows share: its Wake finds the places, ShowGenerals
 * fills them through a binder that the subclass passes, and ShowWiseSkills does the same for the
 * skills. The three subclasses differ in the record they bind, in their buttons and in when they
 * count as empty. Each list ties a prefab to its item type, and two of the lists share one prefab,
 * so the indices read in Wake must suit both of their items.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One general of a team that prepares for the war.</summary>
public sealed class VelkLegionWarTeamProp : CachedBehaviour
{
    private Label level = null!,
        title = null!;
    private Sprite icon = null!,
        spItemFrame = null!,
        talent = null!;
    private SceneObject star = null!;

    /// <summary>
    /// Built from the stored sprites at each read, so it is usable only after Wake, and each
    /// BindValue can set its own star measures with a with expression.
    /// </summary>
    private SmallHead Head => new(icon, spItemFrame, talent, star);

    protected override void Wake()
    {
        level = Labels[0];
        title = Labels[1];
        icon = Sprites[0];
        spItemFrame = Sprites[1];
        talent = Sprites[2];
        star = Objects[0];
    }

    /// <summary>
    /// The two overloads take unrelated types of general and differ in the spacing and size of the
    /// stars; both end in Show, where a change reaches either kind.
    /// </summary>
    public void BindValue(WuJiangBase val) =>
        Show(Head with { StarStep = 7, StarSize = 9 }, val.name, val.level, val.star, val.breakLevel);

    public void BindValue(VelkLegionWarWuJiangBase val) =>
        Show(Head with { StarStep = 10, StarSize = 13 }, val.name, val.level, val.star, val.breakLevel);

    private void Show(SmallHead head, string name, int hisLevel, int stars, int breakLevel)
    {
        head.Show(name, stars, breakLevel);
        level.Text = $"{hisLevel}";
        title.Text = VelkDropHelper.VelkDropTitle(name);
    }
}

/// <summary>A row of five generals and three wise skills.</summary>
public abstract class WarTeamRow<T> : VelkListItemBase<T>
{
    private const int Places = 5;

    private List<VelkLegionWarTeamProp> wujiangs = [];
    private List<SceneObject> _wiseSkillItems = [];

    protected override void Wake()
    {
        // Objects 0 to 4 of each row's prefab must be the places of the generals; subclasses take
        // their own objects from index 5 on. An overriding Wake has to call this one, or the list
        // stays empty and ShowGenerals shows nobody.
        wujiangs = [.. Enumerable.Range(0, Places).Select(place => Objects[place].GetOrAdd<VelkLegionWarTeamProp>())];
        _wiseSkillItems = WiseSkillSlots.OfSide(ObjectList(2), 0);
    }

    protected void ShowGenerals<TGeneral>(List<TGeneral> generals, Action<VelkLegionWarTeamProp, TGeneral> bind)
    {
        // With 3 generals, places 0 to 2 are switched on and 3 and 4 off, which also clears what
        // an earlier team left there.
        foreach (var (index, place) in wujiangs.Index())
            place.Object.ActiveSelf = index < generals.Count;
        // Zip ends with the shorter side: a sixth general would get no place, and places beyond
        // the last general are not bound.
        foreach (var (place, general) in wujiangs.Zip(generals))
            bind(place, general);
    }

    /// <param name="skills">Asked for once the player's own are known.</param>
    protected void ShowWiseSkills(int count, Func<List<VelkWiseSkillData>> skills, Vector3 tipOffset)
    {
        // Called for a count of 0 too, and before the skills are asked for, so a cell bound again
        // does not wait for the answer to drop its old ones.
        WiseSkillSlots.HideFrom(_wiseSkillItems, count);
        if (count > 0)
            Session.VelkCheckWiseSkillResp(_ => WiseSkillSlots.Show(_wiseSkillItems, skills(), tipOffset));
    }
}

// ---- the teams of one road, while they are edited ----

public sealed class VelkAssignTeamList : VelkListBase<VelkUnAssignTeamFormation>
{
    public const string Cell = "ui_item_legionWujiangTeam";

    /// <summary>
    /// Set these before the list is updated: a cell copies them while it is bound, and a later
    /// change reaches it only at its next binding.
    /// </summary>
    public Action<VelkUnAssignTeamFormation>? VelkOnEmptyAction,
        VelkOnChangeAssignAction_1,
        VelkOnChangeAssignAction_2;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkAssignTeamItem);
    protected override bool AddEmptyIfNotFull => true;

    protected override VelkUnAssignTeamFormation CreateEmptyItem() => new();

    protected override void VelkBindValue(VelkUnAssignTeamFormation val, SceneObject cell)
    {
        base.VelkBindValue(val, cell);
        var item = cell.Get<VelkAssignTeamItem>()!;
        item.OnEmptyAction = VelkOnEmptyAction;
        item.OnChangeAssignAction_1 = VelkOnChangeAssignAction_1;
        item.OnChangeAssignAction_2 = VelkOnChangeAssignAction_2;
    }
}

/// <summary>
/// One of the player's own teams on a road, with buttons to edit it, delete it or send it to either
/// of the other two roads. Wake wires the buttons once; the actions are looked up at the click, so
/// the list can hand them over later, and a button without an action does nothing.
/// </summary>
public sealed class VelkAssignTeamItem : WarTeamRow<VelkUnAssignTeamFormation>
{
    public Action<VelkUnAssignTeamFormation>? OnEmptyAction,
        OnChangeAssignAction_1,
        OnChangeAssignAction_2;
    public SceneObject removeBtnObj = null!;

    private OnClickWrapper onEmptyBtn = null!,
        onChangeAssignBtn_1 = null!,
        onChangeAssignBtn_2 = null!;
    private Label title = null!,
        topLabel = null!,
        bottomLabel = null!;
    private SceneObject emptyObj = null!,
        detailObj = null!;

    /// <summary>Where the upper of its two buttons sends a team.</summary>
    public static int UpperRoadFrom(int pos) => pos == WarRoad.Top ? WarRoad.Middle : WarRoad.Top;

    /// <summary>
    /// Together with UpperRoadFrom this names the two roads a team is not on: Top gives Middle and
    /// Bottom, Middle gives Top and Bottom, Bottom gives Top and Middle.
    /// </summary>
    public static int LowerRoadFrom(int pos) => pos == WarRoad.Bottom ? WarRoad.Middle : WarRoad.Bottom;

    protected override void Wake()
    {
        base.Wake();
        onBtnVelkClick = Clicks[0];
        onDetailVelkClick = Clicks[1];
        onEmptyBtn = Clicks[2];
        onChangeAssignBtn_1 = Clicks[3];
        onChangeAssignBtn_2 = Clicks[4];
        title = Labels[0];
        topLabel = Labels[1];
        bottomLabel = Labels[2];
        removeBtnObj = Objects[5];
        emptyObj = Objects[6];
        detailObj = Objects[7];
        onEmptyBtn.onClick = VelkDoOnEmptyVelkClick;
        onChangeAssignBtn_1.onClick = VelkDoOnClick1;
        onChangeAssignBtn_2.onClick = VelkDoOnClick2;
    }

    protected override void VelkDoBindValue(VelkUnAssignTeamFormation val)
    {
        // An empty place whose editor was left without saving has a road, and still nobody in it.
        emptyObj.ActiveSelf = val.pos == WarRoad.None || val.wujiangs.Count == 0;
        // Exactly one of the two objects is on, and the detail is filled only when it is the
        // visible one.
        detailObj.ActiveSelf = !emptyObj.ActiveSelf;
        if (detailObj.ActiveSelf)
        {
            // The captions come from the same functions that the window uses to move the team, so
            // a button's words and its effect cannot drift apart. Here the team's own road is the
            // start, in the window the open page.
            topLabel.Text = Local($"legionwar_sendpos_{UpperRoadFrom(val.pos)}");
            bottomLabel.Text = Local($"legionwar_sendpos_{LowerRoadFrom(val.pos)}");
            title.Text = $"{val.teamFight}";
            ShowGenerals(val.wujiangs, (place, general) => place.BindValue(general));
        }
        // Outside the condition on purpose: an empty place must also pass through here to lose the
        // skills of a team shown before.
        VelkInitWiseSkillInfo(val.wiseskillDatas);
    }

    public void VelkInitWiseSkillInfo(List<VelkWiseSkillData> skills) =>
        ShowWiseSkills(skills.Count, () => skills, VelkWiseskillDesPanelOffset.LegionWarAssignTeamItem);

    public void VelkDoOnEmptyVelkClick(SceneObject sender) => OnEmptyAction?.Invoke(val);

    public void VelkDoOnClick1(SceneObject sender) => OnChangeAssignAction_1?.Invoke(val);

    public void VelkDoOnClick2(SceneObject sender) => OnChangeAssignAction_2?.Invoke(val);
}

// ---- the whole legion's ----

public sealed class VelkLegionWarMemberTeamList : VelkListBase<VelkLegionWarMemberFormation>
{
    public const string Cell = "ui_item_playerWujiangTeam";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionWarMemberTeamItem);
}

public sealed class VelkLegionWarMemberTeamItem : WarTeamRow<VelkLegionWarMemberFormation>
{
    private Label teamName = null!,
        teamFight = null!;

    /// <summary>
    /// Sum of the generals' fight, 0 for a team without any. Wise skills add nothing here, unlike
    /// in VelkSetTeamItem.
    /// </summary>
    public static int Power(VelkLegionWarMemberFormation team) => team.wuJiangs.Sum(general => general.fight);

    protected override void Wake()
    {
        base.Wake();
        teamName = Labels[0];
        teamFight = Labels[1];
    }

    protected override void VelkDoBindValue(VelkLegionWarMemberFormation val)
    {
        teamName.Text = val.nickName;
        teamFight.Text = $"{Power(val)}";
        ShowGenerals(val.wuJiangs, (place, general) => place.BindValue(general));
        InitWiseSkillInfo(val.wiseskillDatas);
    }

    public void InitWiseSkillInfo(List<VelkWiseSkillData> skills) =>
        ShowWiseSkills(skills.Count, () => skills, VelkWiseskillDesPanelOffset.LegionWarAssignTeamItem);
}

// ---- the player's saved formations, each with its road ----

public sealed class VelkSetTeamList : VelkListBase<VelkLegionWarFormation>
{
    protected override string PrefabName => VelkLegionWarMemberTeamList.Cell;
    protected override Type ItemType => typeof(VelkSetTeamItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// Filler is what VelkSetTeamItem recognises as an empty place. None would not do, because it
    /// belongs to a saved formation that has no road yet and is still shown in detail.
    /// </summary>
    protected override VelkLegionWarFormation CreateEmptyItem() => new() { pos = WarRoad.Filler };
}

/// <summary>
/// A saved formation with its road and strength, or the empty picture for a Filler. It uses the
/// prefab of the members' teams, so a change to that cell's widgets has to be checked against both
/// items.
/// </summary>
public sealed class VelkSetTeamItem : WarTeamRow<VelkLegionWarFormation>
{
    private Label pos = null!,
        fight = null!;
    private SceneObject detailObj = null!,
        emptyObj = null!;

    protected override void Wake()
    {
        base.Wake();
        onBtnVelkClick = Clicks[0];
        onDetailVelkClick = Clicks[1];
        // The members' teams have the same cell, and nothing to press in it.
        onBtnVelkClick.Object.ActiveSelf = onDetailVelkClick.Object.ActiveSelf = true;
        pos = Labels[0];
        fight = Labels[1];
        detailObj = Objects[5];
        emptyObj = Objects[6];
    }

    protected override void VelkDoBindValue(VelkLegionWarFormation val)
    {
        emptyObj.ActiveSelf = val.pos == WarRoad.Filler;
        detailObj.ActiveSelf = !emptyObj.ActiveSelf;
        if (detailObj.ActiveSelf)
        {
            // The formation is turned into general records first, since both the strength and the
            // five places need them.
            var generals = VelkLegionWarAllTeamManager.GeneralsOf(val.formation);
            float factor = WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(val.formation.wiseSkillDatas);
            // A formation without a road gets an empty label instead of a lookup for a road that
            // has no text.
            pos.Text = val.pos == WarRoad.None ? "" : Local($"legionwar_pos_{val.pos}");
            // The factor applies to the whole sum, and the cast cuts the fraction off: 1001 with a
            // factor of 1.5 is 1501.5 and shows 1501.
            fight.Text = $"{(int)(generals.Sum(general => general.Fight) * factor)}";
            ShowGenerals(generals, (place, general) => place.BindValue(general));
        }
        VelkInitWiseSkillInfo(val.formation.wiseSkillDatas);
    }

    /// <summary>
    /// Only the ids are taken from the formation; each is exchanged for the player's own record.
    /// That lookup stays inside the delegate, because it may run only once his own skills are
    /// known, while the count is needed at once to hide the spare slots.
    /// </summary>
    public void VelkInitWiseSkillInfo(List<VelkWiseSkillData> skills) =>
        ShowWiseSkills(
            skills.Count,
            () => skills.ConvertAll(skill => WiseSkills.Own(skill.skillId)),
            VelkWiseskillDesPanelOffset.LegionWarSetTeamItem
        );
}

// ---- his teams as portraits ----

public sealed class VelkUnAssignTeamList : VelkListBase<VelkUnAssignTeamFormation>
{
    public const string Cell = "ui_item_wujiangTeamDetail";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkUnAssignteamItem);
}

public sealed class VelkUnAssignteamItem : VelkListItemBase<VelkUnAssignTeamFormation>
{
    private Sprite head = null!,
        frame = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        head = Sprites[0];
        frame = Sprites[1];
    }

    protected override void VelkDoBindValue(VelkUnAssignTeamFormation val)
    {
        // The team's name doubles as the key of its portrait, and the team window finds teams by
        // the same name.
        VelkAtlasHelper.VelkBindDropSprite(head, val.name);
        VelkStarHelper.VelkBindHeadFrame(frame, val.frame, false);
    }
}
