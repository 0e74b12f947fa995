using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight in an idle mode. The lent generals are not the player's, so nothing is told of his own.</summary>
public abstract class IdleEndWindow : UIManager
{
    // This window, the battle's and the launcher.
    private const int WindowsOfBattle = 3;

    protected Label silver = null!;

    public override string VelkgroupName => "FightWuJiang";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        Clicks[0].onClick = OnSureClick;
    }

    protected static void Report<TRequest, TReply>(string name, TRequest request, Action<TReply> onReply)
        where TRequest : class =>
        VelkHttpWrapper.instance.VelkHttpRequest(
            name,
            request,
            onReply,
            null,
            er: true,
            dr: true,
            showLoading: true,
            retry: true
        );

    protected static void PlayMusic(bool isWin) =>
        AudioManager.instance.PlayBg(isWin ? "music_win" : "music_failure", false, 2, 1);

    public override void VelkDeActive()
    {
        SysDelegate.closeBattleCam?.Invoke();
        MsgCenter.instance.Broadcast(SysMsgDef.Notify_Battle_Recyle);
    }

    public override void VelkGivenUp() => UIController.instance.ReturnHome();

    private void OnSureClick(SceneObject sender) => VelkReturnBack(Object, WindowsOfBattle, null);
}

public sealed class guajibossbattleendVelkUIManager : IdleEndWindow
{
    private Label hurt = null!;
    private GuajiBossBattleEndResp guajiBattleEndResp = new();

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hurt = Labels[0];
        silver = Labels[1];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var info = (BattleEndInfo)pars[0]!;
        var request = new GuajiBossBattleEndReq { hurt = info.Leader.bloodLossThisRound, isKill = info.isWin };
        Report<GuajiBossBattleEndReq, GuajiBossBattleEndResp>("fightEnd", request, Show);

        void Show(GuajiBossBattleEndResp reply)
        {
            guajiBattleEndResp = reply;
            hurt.Text = $"{guajiBattleEndResp.hurt}";
            silver.Text = $"{guajiBattleEndResp.silver}";
            Field<Label>("verdict").Text = Local(info.isWin ? "battleend_victory" : "giant_ended");
            Field<Label>("outlook").Text = Local(info.isWin ? "idle_onwards" : "idle_woundsStay");
            PlayMusic(info.isWin);
            onFinished();
        }
    }
}

public sealed class shouchengbattleendVelkUIManager : IdleEndWindow
{
    private const int Generals = 3;

    private SceneObject win = null!,
        center = null!,
        fail = null!;
    private ShouchengBattleEndResp shouchengBattleEndResp = new();

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        silver = Labels[0];
        win = Objects[1];
        center = Objects[2];
        fail = Objects[3];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var info = (BattleEndInfo)pars[0]!;
        // The summary lists the living first; the reply keeps to the order in which the generals are lent.
        var kills = IdleScreen.LentGenerals.ConvertAll(name =>
            info.playerInfo.Find(general => general.name == name)?.killCnt ?? 0
        );
        foreach (var (index, count) in kills.Index())
            Log.Info($"杀敌{index + 1}：{count}");
        Log.Info($"是否通关1：{info.isWin}");
        var request = new ShouchengBattleEndReq
        {
            isWin = info.isWin,
            kill1 = kills[0],
            kill2 = kills[1],
            kill3 = kills[2],
        };
        Report<ShouchengBattleEndReq, ShouchengBattleEndResp>("defenceCityFightEnd", request, Show);

        void Show(ShouchengBattleEndResp reply)
        {
            Log.Info($"是否通关2：{reply.isWin}");
            shouchengBattleEndResp = reply;
            win.ActiveSelf = center.ActiveSelf = reply.isWin;
            fail.ActiveSelf = !reply.isWin;
            if (reply.isWin)
                ShowVictory();
            PlayMusic(reply.isWin);
            onFinished();
        }
    }

    private void ShowVictory()
    {
        var reply = shouchengBattleEndResp;
        int[] kills = [reply.zhanshaOne, reply.zhanshaTwo, reply.zhanshaThree];
        silver.Text = $"{reply.silver}";
        foreach (var (place, general) in reply.guanQiaWuJiangList.Take(Generals).Index())
        {
            Labels[1 + place].Text = ResTableFullNameWrapper.GetItem("actor", general.nickName, "title");
            Labels[1 + Generals + place].Text = $"Lv {general.Lv}";
            Labels[1 + 2 * Generals + place].Text = string.Format(Local("battleend_addNum"), kills[place]);
            VelkAtlasHelper.VelkBindDropSprite(Sprites[place], general.nickName);
            VelkStarHelper.VelkBindHeadFrame(Sprites[Generals + place], general.Lv / 10, false);
        }
    }
}
