/*
 * Fills GiantScreen with the boss of the current event. The state in myResp names the boss, and
 * VelkLimitBossTbl turns that name into scene, light, camera and placement, so myResp has to be
 * set before any of them is read. Opening draws the held state first and asks the server
 * afterwards. A click on the fight button passes the checks of hour and attempts, then a formation
 * window, and SetOut; FightWith builds the request at the end.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The boss of the hour. Who he is, and where and how he is seen, changes with the event.</summary>
public sealed class limitbossVelkUIManager : GiantScreen
{
    private const int RankType = 11,
        SmallTeam = 5;

    private VelkLimitBossResp myResp = new();
    private Label hours = null!;

    public override string VelkgroupName => "limitboss";

    protected override VelkERuleType Rules => VelkERuleType.LimitBoss;
    protected override string BossName => myResp.bossName;
    protected override string SceneName => VelkLimitBossTbl.Scene(BossName);
    protected override LightmapTime LightTime => VelkLimitBossTbl.LightTime(BossName);
    protected override Placement BossPlace => VelkLimitBossTbl.PlaceOf(BossName);
    /// <summary>
    /// VelkTimesUp is true while the boss can be fought, not once his time is over. DrawAttempts
    /// stores this result in CanFight, and the hourly watch redraws when the two differ.
    /// </summary>
    protected override bool IsFightable => myResp.VelkTimesUp() && myResp.leaveCount > 0;

    protected override Camera Watch() =>
        Figure.Watch(
            "LimitBossCam",
            VelkLimitBossTbl.Vector(BossName, "camPos"),
            VelkLimitBossTbl.Vector(BossName, "camRot"),
            VelkLimitBossTbl.Number(BossName, "fov")
        );

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hours = Labels[2];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResp = Session.VelkGetLimitBossResp();
        // SceneName and LightTime depend on the boss's name, so the state is fetched first.
        Figure.LoadScene(SceneName, LightTime, Ready);

        void Ready()
        {
            LoadValue();
            onFinished();
            // Comes last, so the window opens on the held state without waiting for the server.
            VelkReloadValue();
        }
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        LimitBossTime();
    }

    /// <summary>
    /// The method's own name is the routine's key, by which WatchTheHour stops the earlier run
    /// before starting a new one.
    /// </summary>
    private void LimitBossTime() => WatchTheHour(nameof(LimitBossTime));

    /// <summary>
    /// The reply is not read here; LoadValue draws from myResp, the object taken in VelkDoInitShow.
    /// </summary>
    protected override void VelkReloadValue() => Session.VelkLoadLimitBossResp(_ => LoadValue(), null);

    protected override void Draw() => UpdateValue();

    public void UpdateValue() => LoadValue();

    private void LoadValue()
    {
        DrawHours(hours, myResp.times.Select(time => (time.startTimeStr, time.endTimeStr)));
        Field<Label>("boss").Text = ActorTable.Fact(BossName, "title");
        // A negative endTime marks an event that has ended.
        Field<Label>("days").Text = myResp.endTime < 0 ? Local("huodongjieshu") : Local("giant_until", myResp.endTimeStr);
        Field<Label>("team").Text = Local("giant_teamSize", myResp.maxWuJiangCount);
        DrawAttempts(myResp.leaveCount, myResp.totalCount);
    }

    private bool InTheBattleTime()
    {
        if (!myResp.VelkTimesUp())
            Hint(Local("mowangbattletime", myResp.startTimeStr, myResp.endTimeStr));
        return myResp.VelkTimesUp();
    }

    private bool CheckLeaveCount()
    {
        // Redraws first, so the number on screen matches the one being checked.
        LoadValue();
        return VelkCheckStatusHelper.VelkCheckLeaveCount(myResp.leaveCount);
    }

    public void OnFightVelkClick(SceneObject sender)
    {
        var team = Session.Proposed(myResp.formation);
        // A limit of 5 still gets the ordinary formation window; from 6 on the larger one is used.
        var window =
            myResp.maxWuJiangCount > SmallTeam
                ? limitbossformationVelkUIManager.With(team, OnFormationFight, Local("fight"))
                : pveformationVelkUIManager.With(team, OnFormationFight, Local("fight"));
        // Outside the hours the player gets just the hint about them, as the attempts are then not
        // checked.
        if (InTheBattleTime() && CheckLeaveCount())
            VelkShowWindow(Object, window, true, null);
    }

    private void OnFormationFight(object?[] team) => SetOut(team);

    /// <summary>
    /// Relies on the order in the team array: generals at 0, skill ids at 1.
    /// </summary>
    protected override BattleLaunch FightWith(object?[] team) =>
        new GiantFight<VelkStartLimitBossReq>(
            "startLimitBoss",
            new() { wuJiangs = (List<string>)team[0]!, wiseskillIds = (List<string>)team[1]! }
        );

    public void OnRankVelkClick(SceneObject sender) => ShowRanking(RankType, Session.VelkGetLimitBossRank);
}

/// <summary>How each boss of the hour is presented.</summary>
public static class VelkLimitBossTbl
{
    public static string Scene(string boss) => Cell(boss, "scene");

    public static LightmapTime LightTime(string boss) =>
        Cell(boss, "lightmap") switch
        {
            "day" => LightmapTime.Day,
            "night" => LightmapTime.Night,
            _ => LightmapTime.None,
        };

    /// <summary>
    /// One size serves all three axes.
    /// </summary>
    public static Placement PlaceOf(string boss) =>
        new(Vector(boss, "pos"), Vector(boss, "rot"), new Vector3(Number(boss, "size")));

    /// <summary>Of three columns that end in X, Y and Z.</summary>
    public static Vector3 Vector(string boss, string columns) =>
        new(Number(boss, columns + "X"), Number(boss, columns + "Y"), Number(boss, columns + "Z"));

    /// <summary>
    /// Text that cannot be parsed counts as 0, so an unreadable "fov" or "size" shows up as zero,
    /// not as an error.
    /// </summary>
    public static float Number(string boss, string column) => Utils.TryParse(Cell(boss, column), 0f);

    private static string Cell(string boss, string column) => ResTableFullNameWrapper.GetItem("limitboss", boss, column);
}
