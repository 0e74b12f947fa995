/*
 * Runs the panels of the city defence screen: ranking, generals, silver, stage, the player's place
 * and the reward. VelkDoInitShow enters the mode on the server, loads the assets after the reply,
 * and Ready fills the panels before it reports the window finished, sets up the scene and starts
 * the silver watch. Fuzhi draws the entry reply, while Fuzhi2 draws the smaller reply to a
 * level-up. The polling answers reach only ShowSilver.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>City defence: the watch on the wall, whose silver grows while the player looks on.</summary>
public sealed partial class shouchengVelkUIManager : IdleScreen
{
    /// <summary>Until the first poll of this run has been answered.</summary>
    private static bool isSend = true;

    private ShouchengRankItemScrollList RankList = null!;
    private ShouchengAddWujiangList AddwujiangList = null!;
    private Label Number = null!,
        Jiangli = null!;

    public override string VelkgroupName => "shoucheng";

    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.ShouCheng;
    protected override VelkERuleType Rules => VelkERuleType.ShouCheng;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        RankList = Objects[0].Add<ShouchengRankItemScrollList>();
        AddwujiangList = Objects[1].Add<ShouchengAddWujiangList>();
        AddwujiangList.onIconEvent = onIconEvent;
        Number = Labels[1];
        Guanqiashu = Labels[2];
        Jiangli = Labels[3];
        Clicks[0].onClick = OnShouchengtiaozhanBtnClick;
        // The scene half takes its objects and configuration here, because texiaofuzhi and the
        // window's later steps read them.
        TakeScene();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        string[] assets = ["ui_win_rule", ShouchengRankItemScrollList.Cell, ShouchengAddWujiangList.Cell];
        var request = new ShouChengEnterSceneReq { wujiang = LentGenerals };
        Session.Send("enterDefenceCityUi", request, (ShouChengEnterSceneRes reply) => WithAssets(() => Ready(reply), assets));

        void Ready(ShouChengEnterSceneRes reply)
        {
            Fuzhi(reply);
            onFinished();
            texiaofuzhi();
            Start(WatchSilver());
        }
    }

    private void Fuzhi(ShouChengEnterSceneRes reply)
    {
        Fill(RankList, reply.playerRankInfo);
        Fill(AddwujiangList, reply.guanQiaWuJiangList);
        ShowSilver(reply.sliver);
        ShowStage(reply.currentGuanQia);
        Number.Text = Local("idle_place", reply.playerCurrentRank);
        Jiangli.Text = $"{reply.sliverReward}";
    }

    /// <summary>
    /// A level-up reply is drawn without ranking, place or reward, which keep what Fuzhi last
    /// showed.
    /// </summary>
    private void Fuzhi2(ShouchengPlayerData state)
    {
        Fill(AddwujiangList, state.guanQiaWuJiangList);
        ShowSilver(state.sliver);
        ShowStage(state.guaQia);
    }

    protected override void ShowSilver(int silver)
    {
        // ChangeColor works on the rows of AddwujiangList, so callers fill that list before they
        // show the silver.
        base.ShowSilver(silver);
        CheckColor(silver);
    }

    private void CheckColor(int silver) => AddwujiangList.ChangeColor(silver);

    protected override void AskForSilver()
    {
        Poll<XiehcengReq, XiehcengResp>("guajiSliverRewards", new() { isTrue = isSend }, Show);

        void Show(XiehcengResp reply)
        {
            // The flag falls only when an answer arrives. If the first poll gets none, the next
            // one still sends isTrue as true; after the first answer they send false.
            isSend = false;
            ShowSilver(reply.silver);
        }
    }

    private void onIconEvent(ShouchengLevelData step, int price)
    {
        if (CanPay(price))
            Session.Send<ShouchengLevelData, ShouchengPlayerData>("updateDefenceCityWuJiangLevel", step, Fuzhi2);
    }

    private void OnShouchengtiaozhanBtnClick(SceneObject sender) => Fight(new CityDefence());
}
