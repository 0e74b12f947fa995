/*
 * Reports the kills of a hengsao fight and plays the result that comes back. VelkDoInitShow sums
 * the kills and sends them, LoadValue loads the cells and draws generals and drops, and ShowKillFx
 * runs beside it as a coroutine that times smoke, count and rank. onFinished is called only when
 * both the reply and the assets have arrived.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight that is neither won nor lost: the kills count up, and then their rank is told.</summary>
public sealed class hengsaobattleendVelkUIManager : UIManager
{
    // This window, the battle's and the launcher.
    private const int WindowsOfBattle = 3;
    /// <summary>
    /// The drops follow each other: the third, with index 2, is given 0.7 + 2 × 0.14 = 0.98. The
    /// first falls together with the first kill effect, which comes after waits of 0.2 and 0.5
    /// seconds.
    /// </summary>
    private const float FirstDrop = 0.7f,
        DropGap = 0.14f;

    private VelkBattleEndPVEWuJiangList wujiangList = null!;
    private VelkBattleEndItemList itemList = null!;
    private Label killLabel = null!,
        rank = null!;
    private UI3DFX killFx = null!,
        smokeFx = null!;
    private SceneObject sureBtn = null!,
        rankObj = null!,
        activityObj = null!;

    public override string VelkgroupName => "hengsaoBattleEnd";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        wujiangList = Objects[0].Add<VelkBattleEndPVEWuJiangList>();
        itemList = Objects[1].Add<VelkBattleEndItemList>();
        sureBtn = Objects[3];
        rankObj = Objects[4];
        activityObj = Objects[5];
        killLabel = Labels[0];
        rank = Labels[1];
        killFx = Effects[2];
        smokeFx = Effects[3];
    }

    public static WindowCall With(BattleEndInfo info) => new("ui_win_hengsaobattleend", [info]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The button and the rank are hidden before the report goes out; ShowKillFx brings each
        // back in its turn.
        sureBtn.ActiveSelf = false;
        rankObj.ActiveSelf = false;
        var info = (BattleEndInfo)pars[0]!;
        // The request that began the fight is the source of the field and stage reported here, so
        // the fight's info must be a VelkStartHengSaoReq.
        var start = (VelkStartHengSaoReq)info.info!;
        var report = new VelkHengSaoEndPB
        {
            daguanID = start.daGuanId,
            xiaoguanID = start.xiaoGuanId,
            killCount = info.playerInfo.Sum(general => general.killCnt),
            killItems = BattleEndManager.KillsOf(info),
        };
        Session.VelkHengSaoBattleEnd(report, end => LoadValue(end, onFinished), null);
    }

    private void LoadValue(VelkHengSaoBattleEnd end, Action onFinished)
    {
        string[] cells = [VelkBattleEndPVEWujiangProp.Asset, VelkBattleEndItemProp.Asset];
        WithAssets(Ready, cells);

        void Ready()
        {
            BonusBadge.Show(activityObj, Session.VelkShowHengSaoActivity);
            killLabel.Text = "0";
            // Not waited for, so onFinished runs while the effects are still to come.
            Start(ShowKillFx(end));
            wujiangList.ShowCentred(end.wuJiangs);
            // The list has to be filled first, because the loop below goes over the items made for
            // these drops.
            itemList.UpdateList(end.items, 0, false);
            foreach (var (index, drop) in itemList.VelkItems.Index())
                PopIn.Begin(drop, FirstDrop + index * DropGap);
            onFinished();
        }
    }

    private IEnumerator ShowKillFx(VelkHengSaoBattleEnd end)
    {
        yield return Wait.Seconds(0.2f);
        smokeFx.Play();
        yield return Wait.Seconds(0.5f);
        killFx.Play();
        wujiangList.VelkplayFx();
        // Shown before the count starts, so the player needn't sit through it.
        sureBtn.ActiveSelf = true;
        yield return Wait.Seconds(0.2f);
        // Yielding the inner coroutine holds the second effect and the rank back until the count
        // has ended.
        yield return Start(BattleEndManager.AddCount(killLabel, end.killCount));
        killFx.Play();
        rank.Text = $"{end.rank}";
        // A fight that the server doesn't know has none.
        rankObj.ActiveSelf = end.rank > 0;
    }

    public override void VelkDeActive() => BattleEndManager.LeaveField();

    public override void VelkGivenUp() => UIController.instance.ReturnHome();

    public void OnSureVelkClick(SceneObject sender) => VelkReturnBack(Object, WindowsOfBattle, null);
}
