using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The home of a boss who is fought for damage at certain hours: he stands in his scene, and the way to him is open or shut.</summary>
public abstract class GiantScreen : ModeScreen
{
    protected const int RankRows = 30;

    protected Label leaveCount = null!,
        totalCount = null!;
    protected Button fightBtn = null!;

    /// <summary>As it was last drawn.</summary>
    protected bool CanFight;

    protected Camera? main3DCamera;

    protected FigureStage Figure => field ??= new(this);

    protected abstract string BossName { get; }
    protected abstract string SceneName { get; }
    protected abstract LightmapTime LightTime { get; }
    protected abstract Placement BossPlace { get; }

    /// <summary>The hour has come, and an attempt is left.</summary>
    protected abstract bool IsFightable { get; }

    protected abstract Camera Watch();

    protected virtual void ShowScene() => Figure.ShowScene(SceneName, LightTime);

    protected abstract void Draw();

    /// <summary>Asks the server for his state, and draws it.</summary>
    protected abstract void VelkReloadValue();

    /// <param name="team">As it was announced; the generals come first.</param>
    protected abstract BattleLaunch FightWith(object?[] team);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[0];
        totalCount = Labels[1];
        fightBtn = Buttons[0];
    }

    public override void VelkDoActive() => BattleCamera.instance.Close();

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        ShowScene();
        main3DCamera = Watch();
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, StartFightClick);
        TopBar.BindUpdateOther(Draw);
    }

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, StartFightClick);

    public override void VelkDoShow3D()
    {
        ShowScene();
        if (!Figure.Model.IsAlive())
            Figure.ShowStanding(BossName, BossPlace, onLoaded: Adorn);
    }

    protected virtual void Adorn(SceneObject model) { }

    public override void VelkdoHide() => Figure.Clear();

    public override void VelkdoUnhide() => VelkDoShow3D();

    public override void VelkDeActive()
    {
        Figure.Close();
        TopBar.UnbindUpdateOther(Draw);
    }

    public override void VelkAfterReloadValue() => VelkReloadValue();

    /// <summary>Redraws when his hour begins or ends. A window that was hidden has lost its routines, so it is started anew.</summary>
    protected void WatchTheHour(string routine)
    {
        Stop(routine);
        Start(Watching(), routine);

        IEnumerator Watching()
        {
            while (true)
            {
                yield return Wait.Seconds(1);
                if (IsFightable != CanFight)
                    Draw();
            }
        }
    }

    protected void DrawAttempts(int left, int total)
    {
        leaveCount.Text = $"{left}";
        totalCount.Text = $"{total}";
        CanFight = IsFightable;
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, CanFight, forceEnabled: false);
    }

    protected void DrawHours(Label hours, params IEnumerable<(string From, string To)> times)
    {
        hours.Text = string.Join('\n', times.Select(time => Local("mowangtime", time.From, time.To)));
        Field<Label>("hoursCaption").Text = Local(RealmHours.AreHisOwn ? "giant_hours" : "giant_realmHours");
    }

    // ---- the way into the fight ----

    protected void SetOut(object?[] team)
    {
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang((List<string>)team[0]!))
            IntoBattle.Announce(this, windows: 1, team);
    }

    protected virtual void StartFightClick(object? team) => Act(() => DoStartFightClick((object?[])team!));

    protected void DoStartFightClick(object?[] team) =>
        VelkTransTo(Object, BattleTempVelkUIManager.With(FightWith(team)), true, null);

    protected void ShowRanking(int type, Action<int, Action<VelkSingleRankResp>?, Action?> ask) =>
        VelkShowAnswer(show =>
            ask(RankRows, best => show(singlerankVelkUIManager.With(type, best.players, Local("xianrenrankformat"))), null)
        );
}
