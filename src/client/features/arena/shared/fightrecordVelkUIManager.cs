/*
 * Lists past fights in a popup, each row with its result, its change in rank or points, and
 * buttons for the damage report and for revenge. With packs the arguments in the order in which
 * VelkDoInitShow reads them back by position. The list then copies its mode, wording and revenge
 * handler into each cell before the cell binds its record. The report button opens the damage
 * window with that fight's hurtRecords.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The last fights of an arena.</summary>
public sealed class fightrecordVelkUIManager : ArenaPopup
{
    private VelkFightRecordList recordList = null!;
    private VelkPVPFightRecordResp? fightRecordResp;

    public override string VelkgroupName => "FightRecord";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        recordList = Objects[0].Add<VelkFightRecordList>();
    }

    /// <param name="showsRanks">Else points.</param>
    public static WindowCall With(VelkPVPFightRecordResp records, bool showsRanks, Action<VelkFightRecord> onRevenge) =>
        new("ui_win_fightrecord", [records, showsRanks, onRevenge]);

    /// <summary>
    /// Arguments are read by position and tolerate gaps: a missing response means no fights,
    /// anything but true means points, and a missing handler leaves the revenge button without
    /// effect. A change of order here must be matched in With.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        fightRecordResp = pars.FirstOrDefault() as VelkPVPFightRecordResp;
        recordList.VelkIsRank = pars.ElementAtOrDefault(1) is true;
        recordList.OnRevengeAction = pars.ElementAtOrDefault(2) as Action<VelkFightRecord>;
        // The detail click shares the revenge handler, so whoever opens the window gets both
        // through one callback.
        recordList.OnDetailVelkClick = recordList.OnRevengeAction;
        recordList.OnBtnVelkClick = OnHurtRecordVelkClick;
        WithAssets(
            () =>
            {
                // Rows are filled before onFinished, so the caller is told only once the list and
                // the notice for an empty one are set.
                VelkLoadValue();
                onFinished();
            },
            VelkFightRecordList.Cell
        );
    }

    private void VelkLoadValue()
    {
        var records = fightRecordResp?.records ?? [];
        recordList.UpdateList(records, 0, false);
        Field<SceneObject>("nothing").ActiveSelf = records.Count == 0;
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        recordList.Reposition();
    }

    public void OnHurtRecordVelkClick(VelkFightRecord record) =>
        VelkShowWindow(Object, hurtinfoVelkUIManager.With(record.hurtRecords), true, null);

    public void OnCloseVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);
}

public static class FightRecords
{
    /// <summary>A defence that was lost, and whose attacker has not been paid back.</summary>
    public static bool CallsForRevenge(this VelkFightRecord record) =>
        record is { win: false, myChanllenge: false, revenged: false };
}

public sealed class VelkFightRecordList : VelkListBase<VelkFightRecord>
{
    public const string Cell = "ui_item_fightrecord";

    public Action<VelkFightRecord>? OnRevengeAction { get; set; }
    public bool VelkIsRank { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkFightRecordItem);

    protected override void VelkBindValue(VelkFightRecord val, SceneObject cell)
    {
        // Has to come before the base call, because the item's binding reads VelkIsRank and
        // VelkChangeStr while it builds the result text.
        if (cell.Get<VelkFightRecordItem>() is { } item)
        {
            item.VelkIsRank = VelkIsRank;
            item.VelkChangeStr = Local(VelkIsRank ? "pvprecord_rank" : "pvprecord_point");
            item.OnRevengeBtnAction = OnRevengeAction;
        }
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkFightRecordItem : VelkListItemBase<VelkFightRecord>
{
    private const float ButtonX = -108,
        ButtonShift = 33;

    private static readonly Color gained = Color.FromBytes(134, 194, 61),
        lost = Color.FromBytes(229, 44, 44);

    public Action<VelkFightRecord>? OnRevengeBtnAction;
    public bool VelkIsRank;
    public string VelkChangeStr = "";

    private Label playerName = null!,
        level = null!,
        desp = null!,
        result = null!,
        changeValue = null!,
        resultlabel = null!;
    private Sprite changeValueIcon = null!;
    private OnClickWrapper onRevengeBtnVelkClick = null!;
    private SceneObject revengeObj = null!,
        hurtObj = null!;
    private string[] resultBattle = [];

    protected override void Wake()
    {
        playerName = Labels[0];
        level = Labels[1];
        desp = Labels[2];
        result = Labels[3];
        changeValue = Labels[4];
        resultlabel = Labels[5];
        changeValueIcon = Sprites[1];
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
        onRevengeBtnVelkClick = Clicks[2];
        onRevengeBtnVelkClick.onClick = VelkDoRevengeClick;
        revengeObj = Objects[0];
        hurtObj = Objects[1];
        // One localized text holds both outcomes, parted by underscores: the first piece is for a
        // win, the last for a defeat. Split gives at least one piece, so a text without an
        // underscore serves for both and neither index can fail.
        resultBattle = Local("PVP_resultBattle").Split('_');
    }

    private void VelkDoRevengeClick(SceneObject sender) => OnRevengeBtnAction?.Invoke(val);

    protected override void VelkDoBindValue(VelkFightRecord val)
    {
        VelkAtlasHelper.VelkBindPlayerHead(Sprites[0], val.oppInfo.headTexture);
        playerName.Text = val.oppInfo.playerName;
        level.Text = VelkStarHelper.VelkLevelFormat(val.oppInfo.level);
        resultlabel.Text = resultBattle[val.win ? 0 : ^1];
        Field<Sprite>("seal").Name = val.win ? "record_seal_red" : "record_seal_grey";
        desp.Text = Local(val.myChanllenge ? "pvprecordattackdesp" : "pvprecorddefenddesp", val.time, val.oppInfo.playerName);
        // Worked out once, since the sentence, the number and the arrow must agree on whether
        // anything changed.
        int change = SignedChange(val);
        result.Text =
            Local(val.myChanllenge ? "pvprecordattack" : "pvprecorddefend")
            + Local(val.win ? "pvprecordwin" : "pvprecordlose")
            + Local(change != 0 ? "pvprecordrankchange" : "pvprecordranknotchange", VelkChangeStr);
        ShowChange(change);
        ShowButtons(val.hurtRecords.Count > 0, val.CallsForRevenge());
    }

    /// <summary>Places are told without a sign, and move only when an attacker wins.</summary>
    private int SignedChange(VelkFightRecord record)
    {
        // Points carry their own sign and pass through unchanged.
        if (!VelkIsRank)
            return record.rankChange;
        // The two flags differ when the defender won: the player attacked and lost, or defended
        // and won. No places move then, whatever rankChange holds.
        if (record.win != record.myChanllenge)
            return 0;
        // What remains is a won attack or a lost defence. With a rankChange of 5 the first gives
        // 5, the second -5.
        return record.win ? record.rankChange : -record.rankChange;
    }

    /// <summary>
    /// The number is shown without its sign, so colour and arrow tell the direction. Ranks swap the
    /// sprite, while points turn the same sprite by 180 degrees. At zero the text is empty and the
    /// arrow hidden, so the colour and direction set for that case aren't seen.
    /// </summary>
    private void ShowChange(int change)
    {
        changeValueIcon.Object.ActiveSelf = change != 0;
        changeValue.Text = change == 0 ? "" : $"{Math.Abs(change)}";
        changeValue.Color = change > 0 ? gained : lost;
        if (VelkIsRank)
            changeValueIcon.Name = change > 0 ? "ui_zlzy_shangsheng" : "ui_zlzy_xiajiang";
        else
            changeValueIcon.Object.LocalAngles = new(0, 0, change > 0 ? 0 : 180);
    }

    /// <summary>
    /// Both buttons share one column. Together they stand at 33 and -33; one alone moves to 0, the
    /// middle.
    /// </summary>
    private void ShowButtons(bool report, bool revenge)
    {
        hurtObj.ActiveSelf = report;
        revengeObj.ActiveSelf = revenge;
        hurtObj.LocalPosition = new Vector3(ButtonX, revenge ? ButtonShift : 0, 0);
        revengeObj.LocalPosition = new Vector3(ButtonX, report ? -ButtonShift : 0, 0);
    }
}
