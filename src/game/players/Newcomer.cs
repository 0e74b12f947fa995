using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// Starts with nothing and does what the guide shows him, with the mouse, and fights for real. When no hint comes he does only what
/// a guide has taught him: he closes what is open, places new generals, raises gear and skills and attacks the next stage.
/// </summary>
/// <param name="game">Guided, at its start screen.</param>
internal sealed class Newcomer(PlayedGame game)
{
    private const int ReadingFrames = 12,
        WaitingFrames = 75,
        LentStamina = 30,
        GearGuide = 5,
        SkillGuide = 6;

    private static readonly TimeSpan patience = TimeSpan.FromMinutes(10);

    private DateTimeOffset advancedAt;
    private int idle,
        attackedAt = -1;
    private bool isBeaten;

    /// <summary>Having won so many stages, he only walks between map and city.</summary>
    private int enoughStages = int.MaxValue;

    /// <summary>Every hint that he has followed, as guide and step: "2_3".</summary>
    public List<string> Followed { get; } = [];

    /// <summary>Called before each of his clicks, with a name for what is on the screen.</summary>
    public Action<string>? Looks { get; init; }

    /// <summary>The hint on the screen.</summary>
    public static string? Hint =>
        Guide is { Exists: true, Copy: not null, currentGuideItem: { } item } ? $"{item.parent.index}_{item.step}" : null;

    private static VelkNewGuideController Guide => VelkNewGuideController.instance;
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static SceneObject Screen => UIController.instance.uiManager!.Object;

    public static int StagesWon => Math.Max(0, Session.CurrentLevelId);

    public void Enter()
    {
        Connect();
        Settle();
        if (Shows("AnonLogin"))
            Press("AnonLogin");
        Press("gotoGame");
        Until(() => Current != Restart.StartWindow);
    }

    /// <summary>Ends the game wherever he is, and starts it again.</summary>
    public void ComeBack()
    {
        game.Open();
        Enter();
    }

    /// <summary>
    /// Goes through the guides that are left, in the order in which they open. He is lent the levels for each, and wins the stages
    /// himself.
    /// </summary>
    public void PlayLaterGuides()
    {
        foreach (var opening in Open.OrderBy(guide => guide.unlockLevel).ToList())
        {
            Borrow(opening.unlockLevel);
            enoughStages = opening.unlockLevelId;
            PlayUntil(() => StagesWon >= enoughStages && IsHomeAndTaught);
        }
        // Some features are open at certain hours only.
        for (int hour = 0; hour < 24 && Open.Any(); hour++)
        {
            game.Skip(TimeSpan.FromHours(1));
            PlayUntil(() => IsHomeAndTaught);
        }
        enoughStages = int.MaxValue;
    }

    private static IEnumerable<Guide> Open => Guide.guideList.Where(guide => !guide.isFinished);

    private static bool IsHomeAndTaught =>
        Current == MainWindow
        && !IsBusy
        && !Open.Any(guide => VelkNewGuideHelpler.instance.checkUnlock(guide.index, guide.unlockLevel, guide.unlockLevelId));

    private void Borrow(int level) =>
        game.Arrange(c =>
        {
            c.Player.Level = Math.Max(c.Player.Level, level);
            c.Player.Generals.ForEach(general => general.Level = c.Player.Level);
            c.Give([new(Purse.Stamina, LentStamina)]);
        });

    /// <exception cref="PlayFault">He is warned of something, or wins no stage for a long time.</exception>
    public void PlayUntil(Func<bool> isDone)
    {
        advancedAt = game.Time.GetUtcNow();
        for (int won = StagesWon; !isDone(); Frames(1))
        {
            if (StagesWon > won)
                (won, advancedAt) = (StagesWon, game.Time.GetUtcNow());
            if (game.Time.GetUtcNow() - advancedAt > patience)
                throw new PlayFault(
                    $"The newcomer gets no further than {won} stages, in {Current}, after {string.Join(' ', Followed)}."
                );
            if (game.Warnings is [var warning, ..])
                throw new PlayFault($"The newcomer is warned in {Current}: {warning.Text}");
            Act();
        }
    }

    private void Act()
    {
        if (Hint is { } hint)
            Follow(hint);
        else if (VelkUIDialog.instance.isDialoging)
            Read();
        else if (Current is "ui_win_battle" or "ui_win_pvpbattle" or "ui_win_BattleTemp")
            Fight();
        else if (IsBusy || VelkBattleLoading.instance.VelkisShowing)
            idle = 0;
        else if (++idle > WaitingFrames)
            GoOnAlone();
    }

    private void Follow(string hint)
    {
        Frames(ReadingFrames);
        if (Hint != hint)
            return;
        Looks?.Invoke($"hint-{hint}");
        Until(() => CanTouch(Guide.Copy!), $"the hint {hint} can be followed");
        Followed.Add(hint);
        Touch(Guide.Copy);
    }

    private void Read()
    {
        Frames(ReadingFrames);
        Looks?.Invoke($"talk-{Current}");
        Touch(VelkUIDialog.instance.Get<OnClickContainer>()!.onClickWrappers[0].Object);
    }

    private void Fight()
    {
        idle = 0;
        if (Clock.Frame % (4 * WaitingFrames) == 0)
        {
            Looks?.Invoke($"fight-{Clock.Frame / (12 * WaitingFrames)}");
            // A new kind of fight explains itself first.
            Strike(Key.Enter);
        }
        var ready = Screen.GetBelow<VelkFightWuJiang>(inactive: false).FindAll(button => button.VelkisSkillReady());
        var next =
            ready.Find(button => button.VelkBindSoldier!.CanInterruptEnemyMainSkillRightNow)
            ?? ready.ElementAtOrDefault(isBeaten ? 1 : 0);
        if (next?.Get<OnClickContainer>()!.onClickWrappers[0].Object is { } portrait && CanTouch(portrait))
            Click(PlaceOf(portrait));
    }

    private void GoOnAlone()
    {
        idle = 0;
        var control = Current switch
        {
            "ui_win_prologue" => Find("background1"),
            "ui_win_nickname" => Find("ConfirmNickName"),
            MainWindow => Find("Chuzheng"),
            "ui_win_pve" when StagesWon >= enoughStages => Find("Home"),
            "ui_win_pve" => Screen.Get<pveVelkUIManager>()!.WayOn(),
            "ui_win_pvexiaoguandetail" => VelkNewGuideHelpler.CanPlace(1) ? Find("ZhenRong") : Attack(),
            "ui_win_pveformation" => NextToPlace(),
            _ => null,
        };
        if (Current == "ui_win_prologue" && !Shows("background1"))
            return;
        Looks?.Invoke(Current);
        if (control != null && CanTouch(control))
            Touch(control);
        else if (!Keyboard.Escape())
            Strike(Key.Enter);
    }

    /// <summary>
    /// Before a fight he raises gear and skills, once he has been taught to. After a defeat he also keeps one skill to interrupt with, as
    /// its window advises.
    /// </summary>
    private SceneObject? Attack()
    {
        foreach (var general in GrowthHabits.Team)
        {
            if (general.CanLevelUp && Knows(GearGuide))
                Session.VelkAllLevelupEquip(general.name, null, null);
            if (general.CanSkillUp && Knows(SkillGuide))
                Session.VelkLoadWuJiangDetail(general.name, TrainGreatSkill, null);
        }
        isBeaten = attackedAt == StagesWon;
        attackedAt = StagesWon;
        return Find("TiaoZhan");
    }

    private static bool Knows(int guide) => !Open.Any(open => open.index == guide);

    private static void TrainGreatSkill(VelkWuJiang general)
    {
        if (GrowthRules.CanSkillLevelup(general, general.activeSkill))
            Session.VelkSkillLevelup(true, general.name, general.activeSkill.detail.level, general.activeSkill.type, null, null);
    }

    private static SceneObject? NextToPlace() =>
        Screen.Get<pveformationVelkUIManager>()!.FirstUnplaced() is { } cell && cell.Get<UIPageItem>() == null
            ? cell
            : Find("FightBtn");

    private void Touch(SceneObject? control)
    {
        idle = 0;
        if (control.IsAlive() && Pointer.PlaceOf(control) is { } place)
            Click(place);
    }
}
