/*
 * Lists the robberies of the player's carts and lets him pay to seek out a robber. Opening the
 * window asks the session for the records, loads the row asset, fills the list and only then
 * reports that it is ready. Each row shows one record and offers revenge while it is still open; a
 * click comes back through the list to the window, which asks for consent, pays for the search and
 * opens the search window on what was found. The price comes from myResp, read once on opening.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Who has fallen upon the player's carts, and the way to pay it back.</summary>
public sealed class hubaorobrecordVelkUIManager : UIManager
{
    private const int Records = 10;

    private VelkHuBaoRobRecordList list = null!;
    private VelkHuBaoResp myResp = new();

    public override string VelkgroupName => "RobRecord";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        list = Objects[0].Add<VelkHuBaoRobRecordList>();
        list.OnBtnVelkClick = OnRevengeVelkClick;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResp = Session.VelkGetHuBaoResp();
        // onFinished is called at the very end of this chain, after the reply and the row asset
        // have both arrived, so the window isn't reported ready with an empty list.
        Session.VelkGetRobRecords(Records, CacheCell, null);

        void CacheCell(VelkRobRecordResp reply) =>
            WithAssets(
                () =>
                {
                    VelkLoadValue(reply.robRecords);
                    onFinished();
                },
                VelkHuBaoRobRecordList.Cell
            );
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // The rows were filled in before the window was shown, so they are laid out again now that
        // it is.
        list.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    private void VelkLoadValue(List<VelkRobRecord> records)
    {
        list.UpdateList(records, 0, false);
        // An empty list would look like a failure, so a notice takes its place when there are no
        // records.
        Field<SceneObject>("nobody").ActiveSelf = records.Count == 0;
    }

    private void OnRevengeVelkClick(VelkRobRecord record)
    {
        // One figure is tested, shown in the question and then paid, so the player can't be
        // charged something other than what he agreed to.
        int price = myResp.searchMoney;
        if (EscortDesk.CanSearch(price))
            VelkShowBuyCountAlertView(
                Local("tip"),
                Local("hubaorevengesearch"),
                price,
                Local("cancel"),
                null,
                Local("sure"),
                Search,
                false,
                "ui_com_yinbi1"
            );

        // Runs only when he agrees. The robber's playerId narrows the search to him.
        void Search() => Act(() => EscortDesk.Search(record.playerId, price, Show));

        // The 3 is the depth of windows above the escorts' screen, which a later fight needs to
        // find its way back. Passing the playerId on keeps further searches in that window aimed
        // at the same robber.
        void Show(VelkHuBaoSearchResp found) =>
            VelkShowWindow(Object, hubaosearchVelkUIManager.With(found, myResp, 3, record.playerId), true, null);
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

public sealed class VelkHuBaoRobRecordList : VelkListBase<VelkRobRecord>
{
    public const string Cell = "ui_item_hubaorobrecord";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHuBaoRobRecordItem);
}

public sealed class VelkHuBaoRobRecordItem : VelkListItemBase<VelkRobRecord>
{
    private Label nickName = null!,
        level = null!,
        desp = null!,
        result = null!,
        amount = null!,
        gold = null!;
    private SceneObject win = null!,
        lose = null!;
    private string[] results = [];

    protected override void Wake()
    {
        nickName = Labels[0];
        level = Labels[1];
        desp = Labels[2];
        result = Labels[3];
        amount = Labels[4];
        gold = Labels[5];
        win = Objects[0];
        lose = Objects[1];
        onBtnVelkClick = Clicks[0];
        // One text holds the outcomes, parted by underscores. It is split once here and not for
        // every record the row is given.
        results = Local("PVP_resultBattle").Split('_');
    }

    protected override void VelkDoBindValue(VelkRobRecord val)
    {
        string treasure = VelkHuBaoTbl.Cell(val.type, val.grade, VelkHuBaoTbl.HuBao_name);
        // The first piece means won and the last means lost, so "a_b_c" gives a or c and the
        // middle one is passed over.
        result.Text = val.isWin ? results[0] : results[^1];
        win.ActiveSelf = val.isWin;
        lose.ActiveSelf = !val.isWin;
        gold.Text = $"{val.gold}";
        amount.Text = $"{val.val}";
        EscortDesk.ShowKind(Sprites[0], val.type);
        nickName.Text = val.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
        desp.Text = Local("hubaorobdesp", val.time, treasure);
        // A robbery can be paid back once, so the button goes when the record says it was
        // revenged. It is set both ways because a row may be bound again to another record.
        onBtnVelkClick!.Object.ActiveSelf = !val.revenged;
    }
}
