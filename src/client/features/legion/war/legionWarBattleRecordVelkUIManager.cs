/*
 * Shows the fights of one round, filtered by two tabs: the road and the side that attacked.
 * VelkDoInitShow takes the two replies that With has packed, waits for the cell's prefab, sorts
 * the records into a VelkSetRecords and loads the first view. After that each tab change stores
 * its index and runs VelkLoadValue, which reads both indices and redraws the list and the counts.
 * A click on a row opens the detail window for its record. WarFighters writes the two opponents
 * and the result for a row, from widgets in a fixed order.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A pop-up of the war that only shows something.</summary>
public abstract class WarReport : LegionScreen
{
    /// <summary>
    /// Sets the three flags for each report; an override has to call the base for its window to
    /// have them.
    /// </summary>
    public override void VelkInitOther() => ShowWindowAni = BackWindowAni = ShowShadow = true;
}

/// <summary>The fights of a round, by road and by who attacked.</summary>
public sealed class VelkSetRecords(List<VelkLegionWarFightRecord> records)
{
    /// <summary>
    /// The six lists are picked once, at construction, so records added to the source list
    /// afterwards do not appear; build a new object for new data.
    /// </summary>
    private readonly List<VelkLegionWarFightRecord> topAttackTeam = Pick(records, true, WarRoad.Top),
        midAttackTeam = Pick(records, true, WarRoad.Middle),
        botAttackTeam = Pick(records, true, WarRoad.Bottom),
        topDefenseTeam = Pick(records, false, WarRoad.Top),
        midDefenseTeam = Pick(records, false, WarRoad.Middle),
        botDefenseTeam = Pick(records, false, WarRoad.Bottom);

    public List<VelkLegionWarFightRecord> TopAttackTeam => topAttackTeam;
    public List<VelkLegionWarFightRecord> MidAttackTeam => midAttackTeam;
    public List<VelkLegionWarFightRecord> BotAttackTeam => botAttackTeam;
    public List<VelkLegionWarFightRecord> TopDefenseTeam => topDefenseTeam;
    public List<VelkLegionWarFightRecord> MidDefenseTeam => midDefenseTeam;
    public List<VelkLegionWarFightRecord> BotDefenseTeam => botDefenseTeam;

    /// <summary>
    /// Keeps the order of the source and gives an empty list, not null, when nothing matches. A
    /// record whose pos is none of the three roads ends up in no list.
    /// </summary>
    private static List<VelkLegionWarFightRecord> Pick(List<VelkLegionWarFightRecord> records, bool isAttack, int pos) =>
        records.FindAll(record => record.isAttack == isAttack && record.pos == pos);

    /// <summary>
    /// Every pos other than Top and Middle is answered with the bottom road, so no index throws.
    /// </summary>
    public List<VelkLegionWarFightRecord> On(int pos, bool isAttack) =>
        pos switch
        {
            WarRoad.Top => isAttack ? TopAttackTeam : TopDefenseTeam,
            WarRoad.Middle => isAttack ? MidAttackTeam : MidDefenseTeam,
            _ => isAttack ? BotAttackTeam : BotDefenseTeam,
        };
}

/// <summary>Who has fought whom in this round, and how many teams each legion has left on a road.</summary>
public sealed class legionWarBattleRecordVelkUIManager : WarReport
{
    /// <summary>
    /// The only index of typeTab that is compared; any other one counts as defence.
    /// </summary>
    private const int AttackTab = 1;

    /// <summary>
    /// Empty replies until the window is shown, so these fields are never null.
    /// </summary>
    private VelkLegionWarFightRecordResp recordInfo = new();
    private VelkInitLegionWarResp legionInfo = new();
    private VelkSetRecords records = new([]);
    private int curPosTabIndex = WarRoad.Top,
        curTypeTabIndex = AttackTab;

    private Label myLegionName = null!,
        myLegionLeaveTeam = null!,
        myLegionLevel = null!,
        enemyLegionName = null!,
        enemyLegionLeaveTeam = null!,
        enemyLegionLevel = null!;
    private Sprite myLegionIcon = null!,
        enemyLegionIcon = null!;
    private UIPageTable posTab = null!,
        typeTab = null!;
    private VelklegionwarBattleRecordList recordList = null!;

    public override string VelkgroupName => "legionWarBattleRecord";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        myLegionName = Labels[0];
        myLegionLeaveTeam = Labels[1];
        myLegionLevel = Labels[2];
        enemyLegionName = Labels[3];
        enemyLegionLeaveTeam = Labels[4];
        enemyLegionLevel = Labels[5];
        myLegionIcon = Sprites[0];
        enemyLegionIcon = Sprites[1];
        posTab = Tabs[0];
        typeTab = Tabs[1];
        // The handlers are set before VelkDoInitShow checks a tab, so that a page change made
        // there already finds them.
        posTab.doOnShow = VelkPosTabOnPageChange;
        typeTab.doOnShow = VelkTypeTabOnPageChange;
        recordList = Objects[0].Add<VelklegionwarBattleRecordList>();
        recordList.OnDetailVelkClick = VelkQueryDetail;
    }

    /// <summary>
    /// The order of the two arguments is the one in which VelkDoInitShow reads them; change both
    /// together.
    /// </summary>
    public static WindowCall With(VelkLegionWarFightRecordResp records, VelkInitLegionWarResp war) =>
        new("ui_win_legionWarBattleRecord", [records, war]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // An argument that is null or of another type becomes an empty reply, and the window then
        // opens without fights.
        recordInfo = pars[0] as VelkLegionWarFightRecordResp ?? new();
        legionInfo = pars[1] as VelkInitLegionWarResp ?? new();
        WithAssets(Open, VelklegionwarBattleRecordList.Cell);

        void Open()
        {
            // Must come before the tabs are checked, because their handlers read records through
            // VelkLoadValue.
            records = new(recordInfo.records);
            posTab.Check(WarRoad.Top);
            typeTab.Check(AttackTab);
            // Called outright, so the view is filled even if checking a tab that is already
            // current reports no change.
            VelkLoadValue();
            onFinished();
        }
    }

    private void VelkPosTabOnPageChange(int index, SceneObject? page)
    {
        curPosTabIndex = index;
        VelkLoadValue();
    }

    private void VelkTypeTabOnPageChange(int index, SceneObject? page)
    {
        curTypeTabIndex = index;
        VelkLoadValue();
    }

    public void VelkLoadValue()
    {
        bool isAttack = curTypeTabIndex == AttackTab;
        // On the middle road with the attack tab this is MidAttackTeam; any other type tab gives
        // MidDefenseTeam.
        var fights = records.On(curPosTabIndex, isAttack);
        recordList.UpdateList(fights, 0, false);
        // The notice for an empty list follows the filtered fights, so it can show on one tab
        // while others have entries.
        Field<SceneObject>("nothing").ActiveSelf = fights.Count == 0;
        myLegionLeaveTeam.Text = TeamsLeft(legionInfo.myLegionDetail, isAttack);
        // The enemy always gets the opposite role: while the player's legion is counted by its
        // attackers, the enemy is counted by its defenders, as these meet on the road. Without an
        // enemy an empty detail supplies the numbers.
        enemyLegionLeaveTeam.Text = TeamsLeft(legionInfo.enemyLegionDetail ?? new(), !isAttack);
        myLegionName.Text = legionInfo.myLegionDetail.legionName;
        VelkLegionFlag.Bind(myLegionIcon, legionInfo.myLegionDetail.icon);
        WarWords.ShowEnemy(enemyLegionName, enemyLegionIcon, legionInfo.enemyLegionDetail);
        myLegionLevel.Object.ActiveSelf = enemyLegionLevel.Object.ActiveSelf = false;
    }

    /// <summary>
    /// Takes the road from the open tab, so curPosTabIndex must be up to date before the call. Both
    /// numbers come from one role: with 3 of 8 attackers left, the text gets 3 and 8.
    /// </summary>
    private string TeamsLeft(VelkLegionWarLegionDetail legion, bool attacking)
    {
        var road = legion.At(curPosTabIndex);
        return attacking
            ? Local("legionwar_leaveTeam", road.leaveAttackCount, road.totalAttackCount)
            : Local("legionwar_leaveTeam", road.leaveDefenseCount, road.totalDefenseCount);
    }

    public void VelkQueryDetail(VelkLegionWarFightRecord record) =>
        VelkShowWindow(Object, LegionwarRecordDetailVelkUIManager.With(record), true, null);
}

public sealed class VelklegionwarBattleRecordList : VelkListBase<VelkLegionWarFightRecord>
{
    public const string Cell = "ui_item_legionwarBattleRecord";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelklegionwarBattleRecordItem);
}

/// <summary>The two who fought and how it ended, in a record's row and in its window alike.</summary>
internal sealed class WarFighters(Widgets<Label> labels, Widgets<Sprite> sprites)
{
    /// <summary>
    /// Labels 0 to 3 and sprites 0 to 2 must stand in this order in each prefab that uses the
    /// class; own side first, then the enemy, then the seal.
    /// </summary>
    private readonly Label friendNameLbl = labels[0],
        friendLevelLbl = labels[1],
        enemyNameLbl = labels[2],
        enemyLevelLbl = labels[3];
    private readonly Sprite friendIcon = sprites[0],
        enemyIcon = sprites[1],
        isWinIcon = sprites[2];

    /// <summary>
    /// The caller passes the wording of a level as a function, so that the rest can be shared; a
    /// row puts the number into legionwar_record_playerLevel.
    /// </summary>
    public void Show(VelkLegionWarFightRecord record, Func<int, string> level)
    {
        friendNameLbl.Text = record.player.nickName;
        friendLevelLbl.Text = level(record.player.level);
        enemyNameLbl.Text = record.enemy.nickName;
        enemyLevelLbl.Text = level(record.enemy.level);
        VelkAtlasHelper.VelkBindPlayerHead(friendIcon, record.player.headTexture);
        VelkAtlasHelper.VelkBindPlayerHead(enemyIcon, record.enemy.headTexture);
        isWinIcon.Name = WarWords.Seal(record.isWin);
    }
}

public sealed class VelklegionwarBattleRecordItem : VelkListItemBase<VelkLegionWarFightRecord>
{
    private WarFighters fighters = null!;

    protected override void Wake()
    {
        // Created in Wake and not in the field's initializer, because the constructor reads the
        // widgets at once.
        fighters = new(Labels, Sprites);
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkLegionWarFightRecord val) =>
        fighters.Show(val, level => Local("legionwar_record_playerLevel", level));
}
