/*
 * Reports how an idle fight ended and shows what the server answers. IdleEndWindow holds what both
 * results share: the button that closes the windows of the battle, and the clearing of the field.
 * Each subclass takes the BattleEndInfo from its opening call, sends a request made from it, and
 * fills its labels in the reply. onFinished is called only there, so the window doesn't count as
 * ready before the server has answered.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight in an idle mode. The lent generals are not the player's, so nothing is told of his own.</summary>
public abstract class IdleEndWindow : UIManager
{
    // This window, the battle's and the launcher.
    private const int WindowsOfBattle = 3;

    /// <summary>
    /// Assigned by each subclass, because the label has a different index in each layout.
    /// </summary>
    protected Label silver = null!;

    public override string VelkgroupName => "FightWuJiang";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        Clicks[0].onClick = OnSureClick;
    }

    /// <summary>
    /// Tied to the window's going and not to the button, so the field is left however the window is
    /// closed.
    /// </summary>
    public override void VelkDeActive() => BattleEndManager.LeaveField();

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

    public static WindowCall With(BattleEndInfo info) => new("ui_win_guajibossbattleend", [info]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var info = (BattleEndInfo)pars[0]!;
        // The wounds sent are those of this round only, and the kill is simply the battle's own
        // verdict.
        var request = new GuajiBossBattleEndReq { hurt = info.Leader.bloodLossThisRound, isKill = info.isWin };
        Session.Send<GuajiBossBattleEndReq, GuajiBossBattleEndResp>("fightEnd", request, Show);

        void Show(GuajiBossBattleEndResp reply)
        {
            guajiBattleEndResp = reply;
            // The amount shown is the one the server returned and not the one that was sent.
            hurt.Text = $"{guajiBattleEndResp.hurt}";
            silver.Text = $"{guajiBattleEndResp.silver}";
            // Both texts depend on the local outcome: after a win the next stage is announced,
            // otherwise that the boss keeps his wounds.
            Field<Label>("verdict").Text = Local(info.isWin ? "battleend_victory" : "giant_ended");
            Field<Label>("outlook").Text = Local(info.isWin ? "idle_onwards" : "idle_woundsStay");
            AudioManager.instance.PlayOutcome(info.isWin);
            onFinished();
        }
    }
}

public sealed class shouchengbattleendVelkUIManager : IdleEndWindow
{
    private SceneObject win = null!,
        center = null!,
        fail = null!;
    private Label name1 = null!,
        name2 = null!,
        name3 = null!,
        level1 = null!,
        level2 = null!,
        level3 = null!,
        shadi1 = null!,
        shadi2 = null!,
        shadi3 = null!;
    private Sprite icon1 = null!,
        icon2 = null!,
        icon3 = null!,
        waikuang1 = null!,
        waikuang2 = null!,
        waikuang3 = null!;
    private ShouchengBattleEndResp shouchengBattleEndResp = new();

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        silver = Labels[0];
        (name1, name2, name3) = (Labels[1], Labels[2], Labels[3]);
        (level1, level2, level3) = (Labels[4], Labels[5], Labels[6]);
        (shadi1, shadi2, shadi3) = (Labels[7], Labels[8], Labels[9]);
        (icon1, icon2, icon3) = (Sprites[0], Sprites[1], Sprites[2]);
        (waikuang1, waikuang2, waikuang3) = (Sprites[3], Sprites[4], Sprites[5]);
        win = Objects[1];
        center = Objects[2];
        fail = Objects[3];
    }

    public static WindowCall With(BattleEndInfo info) => new("ui_win_shouchengbattleend", [info]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var info = (BattleEndInfo)pars[0]!;
        // The summary lists the living first; the reply keeps to the order in which the generals are lent.
        var kills = IdleScreen.LentGenerals.ConvertAll(name =>
            info.playerInfo.Find(general => general.name == name)?.killCnt ?? 0
        );
        // The index starts at 0, so one is added for the log to number the generals from 1.
        foreach (var (index, count) in kills.Index())
            Log.Info($"杀敌{index + 1}：{count}");
        Log.Info($"是否通关1：{info.isWin}");
        // LentGenerals yields three names, so places 0 to 2 exist. A general missing from the
        // summary counts as 0 and still keeps his place: if the second is missing, the kills may
        // read 4, 0, 2 and never close up to 4, 2.
        var request = new ShouchengBattleEndReq
        {
            isWin = info.isWin,
            kill1 = kills[0],
            kill2 = kills[1],
            kill3 = kills[2],
        };
        Session.Send<ShouchengBattleEndReq, ShouchengBattleEndResp>("defenceCityFightEnd", request, Show);

        void Show(ShouchengBattleEndResp reply)
        {
            Log.Info($"是否通关2：{reply.isWin}");
            // Stored before ShowVictory is called, which reads the reply from this field.
            shouchengBattleEndResp = reply;
            // Here the server's verdict decides over pictures and sound, and not the outcome that
            // was sent.
            win.ActiveSelf = center.ActiveSelf = reply.isWin;
            fail.ActiveSelf = !reply.isWin;
            // After a defeat the silver and the generals are left unfilled.
            if (reply.isWin)
                ShowVictory();
            AudioManager.instance.PlayOutcome(reply.isWin);
            onFinished();
        }
    }

    private void ShowVictory()
    {
        var reply = shouchengBattleEndResp;
        silver.Text = $"{reply.silver}";
        // Needs at least three generals and ignores any further ones. With fewer, or with no list
        // at all, the silver is still shown and the generals' places stay as they were.
        if (reply.guanQiaWuJiangList is not [var first, var second, var third, ..])
            return;
        // Generals and kills are matched by position alone, so widgets, list and counts must keep
        // one order, that in which the generals are lent.
        new Defender(name1, level1, shadi1, icon1, waikuang1).Show(first, reply.zhanshaOne);
        new Defender(name2, level2, shadi2, icon2, waikuang2).Show(second, reply.zhanshaTwo);
        new Defender(name3, level3, shadi3, icon3, waikuang3).Show(third, reply.zhanshaThree);
    }

    /// <summary>
    /// Binds the five widgets of one general together, so that the three places are filled by the
    /// same steps and can't drift apart.
    /// </summary>
    private sealed record Defender(Label Name, Label Level, Label Kills, Sprite Head, Sprite Frame)
    {
        public void Show(ShouChengwujiangInfo general, int kills)
        {
            // nickName is a key and not the name to be read: it finds the title here and the
            // head's picture below.
            Name.Text = ActorTable.Fact(general.nickName, "title");
            Level.Text = Local("level", general.Lv);
            Kills.Text = Local("battleend_addNum", kills);
            VelkAtlasHelper.VelkBindDropSprite(Head, general.nickName);
            // Ten levels share a frame by whole division, as in the list of generals; level 25
            // gives 2.
            VelkStarHelper.VelkBindHeadFrame(Frame, general.Lv / 10, false);
        }
    }
}
