/*
 * Runs the window of the legion's hunt: it shows the chosen foe, lets a leader summon him and
 * starts the fight. The opener passes in the foes, the legion and the player's membership;
 * currentBoss is one of those foes, and replies are copied into them, so the fields needn't be set
 * again. VelkLoadValue draws everything from currentBoss, either the hunt or the summons. Two
 * coroutines run beside it: RefreshActiveTime counts the rest times down, ShowFreeTime only writes
 * them. Server replies about a single foe go through Take, which asks for all foes when one has
 * fallen.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The legion's hunt. A foe who is out stands under his life bar; one who rests waits for a leader to beat the drum.</summary>
public sealed class legionbossVelkUIManager : LegionScreen
{
    private const string Scene = "hunt";
    /// <summary>
    /// The reward cells take objects 5 to 8, which is why the life bar follows at 9.
    /// </summary>
    private const int FirstReward = 5,
        Rewards = 4;

    // How a summons ends.
    private const int NoLegion = 3,
        NoRight = 5;

    private static readonly Vector3 foePlace = new(0, 0, 13),
        facingUs = new(0, 180, 0);

    private VelkHurtRankList rankList = null!;
    private VelkLegionBossList bossList = null!;
    private SceneObject rankObj = null!,
        activeObj = null!,
        fightObj = null!,
        lifeObj = null!,
        activeBtn = null!,
        timeObj = null!,
        fightBtn = null!;
    private List<VelkRewardItemProp> rewards = [];
    private Label nextActiveTime = null!,
        leaveCount = null!,
        totalCount = null!,
        myRank = null!,
        myHurt = null!,
        life = null!,
        title = null!;
    private Sprite progress = null!,
        fightBtnIcon = null!;
    private FigureStage stage = null!;

    private VelkLegionBoss legionBoss = new();
    /// <summary>
    /// One of the entries of legionBoss, not a copy: UpdateBossItem changes it in place, and the
    /// countdown reaches it through the list.
    /// </summary>
    private VelkLegionBossItem currentBoss = new();
    private VelkLegionInfo legionInfo = new();
    private VelkSelfInfo selfInfo = new();

    private SecondCounter ageing = new();

    private SceneObject? cfwCam => stage.Camera;

    public SceneObject? bossObj => stage.Model;

    public override string VelkgroupName => "legionboss";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        stage = new(this);
        rankList = Objects[0].Add<VelkHurtRankList>();
        bossList = Objects[1].Add<VelkLegionBossList>();
        bossList.OnDetailVelkClick = boss => Act(() => OnBossVelkClick(boss));
        rankObj = Objects[2];
        activeObj = Objects[3];
        fightObj = Objects[4];
        rewards = [.. CellsAt<VelkRewardItemProp>(FirstReward, Rewards)];
        lifeObj = Objects[9];
        activeBtn = Objects[10];
        timeObj = Objects[11];
        fightBtn = Objects[12];
        nextActiveTime = Labels[0];
        leaveCount = Labels[1];
        totalCount = Labels[2];
        myRank = Labels[3];
        myHurt = Labels[4];
        life = Labels[5];
        title = Labels[6];
        progress = Sprites[0];
        fightBtnIcon = Sprites[1];
    }

    public static WindowCall With(VelkLegionBoss bosses, VelkLegionInfo legion, VelkSelfInfo membership) =>
        new("ui_win_legionboss", [bosses, legion, membership]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The order must match With.
        legionBoss = (VelkLegionBoss)pars[0]!;
        legionInfo = (VelkLegionInfo)pars[1]!;
        selfInfo = (VelkSelfInfo)pars[2]!;
        // The first foe is chosen at the start, so the list must hold at least one.
        currentBoss = legionBoss.bosses[0];
        // A fresh counter, so that time from an earlier showing isn't taken off the rest times
        // that have just come in.
        ageing = new();
        // The cells of both lists are loaded together with the scene; Open fills the foe list
        // after that.
        stage.LoadScene(Scene, LightmapTime.Day, Open, VelkHurtRankList.Cell, VelkLegionBossList.Cell);

        void Open()
        {
            bossList.UpdateList(legionBoss.bosses, 0, false);
            bossList.VelkCheckedValue = currentBoss;
            onFinished();
        }
    }

    // ---- coming and going ----

    public override void VelkDoActive() => BattleCamera.instance?.Close();

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        bossList.Reposition();
        // The ranks are shown only for a foe who is out.
        if (rankObj.ActiveSelf)
            rankList.Reposition();
    }

    public override void VelkDoEnable()
    {
        // What is set up here ends in two places: the message subscription in VelkDoDisable, the
        // stage and the top bar's callback in VelkDeActive. Keep the pairs matched when adding
        // another.
        VelkDoShow3D();
        stage.Watch("LegionBossCam", new(2.8f, 1.2f, 1.4f), new(355, 335, 0), fieldOfView: 35);
        AudioManager.instance.PlayMainMusic();
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, StartFightClick);
        TopBar.BindUpdateOther(VelkReloadBoss);
        StartAnew(RefreshActiveTime(), nameof(RefreshActiveTime));
        StartAnew(ShowFreeTime(), nameof(ShowFreeTime));
    }

    public override void VelkDoShow3D() => stage.ShowScene(Scene, LightmapTime.Day);

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, StartFightClick);

    public override void VelkdoHide()
    {
        // Takes the figure away and turns the camera off while the window is hidden; VelkdoUnhide
        // must therefore load the model again and not only show the scene.
        stage.Clear();
        cfwCam?.ActiveSelf = false;
    }

    public override void VelkdoUnhide()
    {
        VelkDoShow3D();
        VelkLoad3DModel();
        cfwCam?.ActiveSelf = true;
    }

    public override void VelkDeActive()
    {
        stage.Close();
        TopBar.UnbindUpdateOther(VelkReloadBoss);
    }

    // ---- the chosen foe ----

    public void OnBossVelkClick(VelkLegionBossItem boss)
    {
        // Must come first, since the model, the values and the request below all read currentBoss.
        currentBoss = boss;
        VelkRecycle3DModel();
        VelkLoad3DModel();
        VelkReloadBoss();
    }

    public void VelkLoad3DModel() =>
        stage.ShowStanding(currentBoss.bossId, new(foePlace, facingUs, VelkLegionBossTbl.getSize(currentBoss.Key())));

    public void VelkRecycle3DModel() => stage.FreeModel();

    public void VelkReloadBoss()
    {
        // Shows what is already known at once; the reply corrects it later.
        VelkLoadValue();
        // The reply is matched by its own bossId, so if the player picks another foe meanwhile, it
        // still updates the right one.
        Ask(
            "ReloadLegionBossItem",
            new VelkReloadLegionBossItemReq { legionId = legionInfo.id, bossId = currentBoss.bossId },
            (VelkLegionBossItem boss) => Take(boss)
        );
    }

    /// <summary>He may lead now, or no longer; a foe has been called or has fallen.</summary>
    public override void AfterDealings() =>
        Ask<ServerAccept, VelkInitLegionResp>(
            "InitLegion",
            new(),
            reply =>
            {
                // The hall tells him.
                if (reply.legionInfo == null)
                {
                    CloseWhenCurrent();
                    return;
                }
                // Copied before the foes are asked for, because the redraw that follows decides
                // from memberType whether the summon button works.
                selfInfo.CopyFrom(reply.legionInfo.selfInfo);
                AskForAll();
            }
        );

    /// <summary>A new day has brought new fights.</summary>
    public override void VelkAfterReloadValue() => VelkReloadBoss();

    private void Take(VelkLegionBossItem? boss)
    {
        // Must be worked out before UpdateBossItem overwrites the old state. A foe held as active
        // who comes back inactive has fallen; null, or one who was already resting, gives false.
        bool hasFallen =
            boss is { isActive: false } && legionBoss.bosses.Exists(old => old.bossId == boss.bossId && old.isActive);
        legionBoss.UpdateBossItem(boss);
        VelkLoadValue();
        bossList.VelkRefresh();
        // A leader may have beaten the drum for the next one at once.
        if (hasFallen)
            AskForAll();
    }

    private void AskForAll() =>
        Ask<ServerAccept, VelkLegionBoss>(
            "InitLegionBoss",
            new(),
            now =>
            {
                // Foes are matched by id: one that the window doesn't hold is skipped, and one
                // missing from the reply keeps his old values.
                now.bosses.ForEach(legionBoss.UpdateBossItem);
                VelkLoadValue();
                bossList.VelkRefresh();
            }
        );

    public void VelkLoadValue()
    {
        foreach (var (place, cell) in rewards.Index())
        {
            // With two rewards, cells 0 and 1 are filled and cells 2 and 3 hidden. The test also
            // keeps the index below within the list.
            cell.Object.ActiveSelf = place < currentBoss.rewards.Count;
            if (cell.Object.ActiveSelf)
                cell.BindValue(currentBoss.rewards[place], false);
        }
        title.Text = VelkLegionBossTbl.getTitle(currentBoss.Key());
        activeObj.ActiveSelf = !currentBoss.isActive;
        fightObj.ActiveSelf = rankObj.ActiveSelf = lifeObj.ActiveSelf = currentBoss.isActive;
        if (currentBoss.isActive)
            ShowHunt();
        else
        {
            VelkBindActiveObj();
            // The loop ends by itself once a rest is over, so it has to be started again for a foe
            // who has just begun to rest or has just been chosen.
            StartAnew(ShowFreeTime(), nameof(ShowFreeTime));
        }
    }

    private void ShowHunt()
    {
        rankList.UpdateList(currentBoss.players, 0, false);
        Field<SceneObject>("unhurt").ActiveSelf = currentBoss.players.Count == 0;
        // A rank below 1 means that the player has none yet.
        myRank.Text = currentBoss.myRank < 1 ? Local("unladder") : $"{currentBoss.myRank}";
        myHurt.Text = $"{currentBoss.myHurt}";
        // The cast keeps the fraction: 250 of 1000 gives 0.25, where whole numbers would give 0.
        progress.FillAmount = (float)currentBoss.leaveLife / currentBoss.totalLife;
        bool isUnhurt = currentBoss.leaveLife == currentBoss.totalLife;
        // An untouched foe reads 100 without decimals; with 999 of 1000 left he reads 99.90. The
        // invariant format keeps the decimal point the same in all languages.
        life.Text = Local("legionboss_life", isUnhurt ? "100" : FormattableString.Invariant($"{progress.FillAmount * 100:F2}"));
        leaveCount.Text = $"{currentBoss.leaveCount}";
        totalCount.Text = $"{currentBoss.totalCount}";
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, currentBoss.leaveCount > 0, false);
        fightBtnIcon.Name = currentBoss.leaveCount > 0 ? "icon_twinswords" : "icon_twinswords_grey";
    }

    // ---- summoning ----

    public void VelkBindActiveObj()
    {
        // The countdown takes off whole steps and may pass zero, so a negative time counts as
        // rested too.
        bool hasRested = currentBoss.leaveTime <= 0;
        // Needs both a rested foe and a player who leads.
        VelkButtonHelper.VelkSetButtonEnabledOrange(activeBtn, hasRested && Leads(selfInfo.memberType), hasRested);
        timeObj.ActiveSelf = !hasRested;
        Field<SceneObject>("ready").ActiveSelf = hasRested;
    }

    private IEnumerator ShowFreeTime()
    {
        // Reads currentBoss anew each second, so it follows a change of foe. It doesn't count
        // itself; without RefreshActiveTime this loop would not end.
        while (currentBoss.leaveTime > 0)
        {
            nextActiveTime.Text = Durations.InWords("legionboss_activetime", currentBoss.leaveTime);
            yield return Wait.Seconds(1);
        }
        VelkBindActiveObj();
    }

    private IEnumerator RefreshActiveTime()
    {
        while (true)
        {
            // Taken once per frame, ahead of the loop, so that each resting foe loses the same
            // time. With 2 seconds left and 5 passed, a foe ends at -3 and is skipped from then
            // on.
            long passed = ageing.Take();
            foreach (var boss in legionBoss.bosses)
                if (!boss.isActive && boss.leaveTime > 0)
                    boss.leaveTime -= passed;
            yield return null;
        }
    }

    public void OnactivebtnVelkClick(SceneObject sender)
    {
        // A member who doesn't lead gets the same message as for the server's status 5, without a
        // request being sent.
        if (!Leads(selfInfo.memberType))
        {
            Tell($"legionboss_summonstatus_{NoRight}");
            return;
        }
        Ask(
            "ActiveLegionBoss",
            new VelkActiveLegionBossReq { legionId = legionInfo.id, bossId = currentBoss.bossId },
            (VelkActiveLegionBossResp reply) =>
            {
                // A refusal may come without a foe, which Take accepts. The window is redrawn
                // before the message appears.
                Take(reply.legionBossItem);
                // Only status 3, no legion, also leaves the window, once the message is confirmed;
                // after the others it stays open.
                Tell($"legionboss_summonstatus_{reply.status}", reply.status == NoLegion ? Back : null);
            }
        );
    }

    // ---- fighting ----

    public void OnfightbtnVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            limitbossformationVelkUIManager.With(Session.Proposed(currentBoss.formation!), OnFormationFight, Local("fight")),
            true,
            null
        );

    /// <param name="team">The names of the generals, and the wise skills.</param>
    public void OnFormationFight(object?[] team)
    {
        // Checks the generals before the fight is announced. The fight itself begins in
        // DoStartFightClick, when Notify_StartFightClick arrives with the team.
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang((List<string>)team[0]!))
            IntoBattle.Announce(this, 1, team);
    }

    /// <summary>
    /// A named method rather than a lambda, so that VelkDoDisable can unsubscribe the same handler.
    /// </summary>
    private void StartFightClick(object? team) => DoStartFightClick((object?[])team!);

    public void DoStartFightClick(object?[] team)
    {
        // Entry 0 of the team holds the names of the generals, entry 1 the wise skills. The
        // request stays with the fight, and the end window reads the legion and the foe from such
        // a request.
        var request = new VelkStartLegionBossReq
        {
            legionId = legionInfo.id,
            bossId = currentBoss.bossId,
            level = currentBoss.level,
            wuJiangs = (List<string>)team[0]!,
            wiseskillIds = (List<string>)team[1]!,
        };
        var fight = new GiantFight<VelkStartLegionBossReq>("StartLegionBoss", request);
        // Opens from the controller's current window, which needn't be this one, as the formation
        // window may stand over it.
        VelkShowWindowWithOthersHide(UIController.instance.uiManager?.Object, BattleTempVelkUIManager.With(fight), true, null);
    }

    /// <summary>
    /// The rewards are the same for all foes, but the player's rank is the one he holds with the
    /// chosen foe.
    /// </summary>
    public void OnRewardVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            rankrewardVelkUIManager.With(
                new VelkCheckRewardResp { records = legionBoss.rankRewards, myRank = currentBoss.myRank }
            ),
            true,
            null
        );
}
