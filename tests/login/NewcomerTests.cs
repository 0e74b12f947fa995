/*
 * Plays the guided hints of the game and checks that guides which come due are followed to their
 * last step. Each test creates a PlayedGame before it reads Guides, because the controllers are
 * shared singletons, and then lets a Newcomer play until a condition holds. The Newcomer's
 * Followed list names steps by guide index and step number, such as 18_3, and is compared with the
 * guide list. Tests of later lessons first clear the finished flags of a guide and its steps.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using Xunit.Abstractions;

namespace Banners.Tests.Login;

public sealed class NewcomerTests(ITestOutputHelper output)
{
    private static Setup Guided => GameData.Setup with { Guided = true, Prologue = true, Language = "en" };
    private static List<Guide> Guides => VelkNewGuideController.instance.guideList;

    private static bool IsDue(Guide guide) =>
        VelkNewGuideHelpler.instance.checkUnlock(guide.index, guide.unlockLevel, guide.unlockLevelId);

    [Fact]
    public void The_hints_lead_through_the_first_half_hour_and_every_later_guide()
    {
        using var game = new PlayedGame(Guided with { AnnouncesEvents = true });
        var receipts = new Receipts(game);
        // Gathers faults from the receipts. Each look first ends the receipt opened by the look
        // before it and then begins its own; the last one has no successor and is ended by Close
        // further down.
        List<string> untold = [];
        var newcomer = new Newcomer(game)
        {
            Looks = sight =>
            {
                untold.AddRange(receipts.End());
                receipts.Begin(sight);
            },
        };
        newcomer.Enter();
        newcomer.PlayUntil(() => Newcomer.StagesWon >= 19);
        // Measured on the game's clock from the first morning of the save, so the bounds of 10 to
        // 45 minutes below don't depend on how fast the test runs.
        var took = game.Time.GetUtcNow() - Save.FirstMorning;
        output.WriteLine($"{took.TotalMinutes:0} minutes: {string.Join(' ', newcomer.Followed)}");

        // Every guide that could begin was followed to its last step, and none was given up on the way.
        var led = Guides.FindAll(guide => guide.isUnlocked);
        // The entry for the last step stands for the whole guide: one with index 3 and six steps
        // must have left 3_6.
        Assert.All(led, guide => Assert.Contains($"{guide.index}_{guide.steps.Count}", newcomer.Followed));
        Assert.NoFaults(Guides.Where(guide => !guide.isUnlocked && IsDue(guide)).Select(guide => guide.index));
        // Distinct drops repeats, so the two lists differ as soon as a step was followed twice.
        Assert.Equal(newcomer.Followed.Distinct(), newcomer.Followed);
        // What the steps ask for can really be paid.
        Assert.Equal(4, VelkHttpWrapper.instance.VelkGetWuJiang("wujiang_sunshangxiang")!.star);
        Assert.Equal(2, game.OnServer(c => c.Total(Deed.Recruit)));
        Assert.Equal(1, game.OnServer(c => c.Total(Deed.Potion)));
        // He goes on raising what the guides have taught him to raise.
        Assert.All([Deed.SkillLevel, Deed.GearLevel], deed => Assert.NotEqual(0, game.OnServer(c => c.Total(deed))));
        Assert.InRange(took.TotalMinutes, 10, 45);

        newcomer.PlayLaterGuides();
        output.WriteLine(string.Join(' ', newcomer.Followed));
        // Here each guide in the list counts, unlocked or not, and a missing last step is reported
        // by its mark.
        Assert.NoFaults(Guides.Select(guide => $"{guide.index}_{guide.steps.Count}").Except(newcomer.Followed));
        Assert.Equal(0, game.OnServer(c => c.Total(Deed.GoldSpent)));
        Assert.Single(game.Sent, request => request == "ActivateWiseSkill");
        Assert.All([Deed.SoulHunt, Deed.HorseHunt], deed => Assert.Equal(1, game.OnServer(c => c.Total(deed))));
        untold.AddRange(receipts.Close());
        // That he raises without opening the windows.
        untold.RemoveAll(fault => fault.Contains("LevelUpAllEquip") || fault.Contains("SkillLevelup"));
        Assert.True(untold.Count == 0, string.Join('\n', untold));
    }

    [Fact]
    public void Whoever_quits_at_a_hint_is_led_to_it_again()
    {
        using var game = new PlayedGame(Guided);
        var newcomer = new Newcomer(game);
        HashSet<string> left = [];
        newcomer.Enter();
        while (Newcomer.StagesWon < 11)
        {
            // Add returns true only for a hint not met before, so play stops once at each new hint
            // and the player quits there. When that hint comes again, Add returns false and he
            // follows it, so the loop gets past it.
            newcomer.PlayUntil(() => Newcomer.StagesWon >= 11 || Newcomer.Hint is { } hint && left.Add(hint));
            newcomer.ComeBack();
            PlayedGame.Settle();
        }
        output.WriteLine(string.Join(' ', newcomer.Followed));

        // A guide that begins on the map begins in the city after a login, and the way out of a window isn't shown again.
        string[] spared = ["3_1", "4_1", "4_5", "4_6", "5_1", "6_1", "8_1", "9_1", "28_4", "31_1"];
        // Without this bound the next check would pass on an empty set.
        Assert.True(left.Count > 20, "Hardly any hint came.");
        Assert.NoFaults(left.Except(newcomer.Followed).Except(spared));
    }

    [Fact]
    public void The_guides_of_later_days_can_be_followed_to_their_end()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        PlayedGame.Enter();
        game.Arrange(c => c.Player.Level = 50);
        var newcomer = new Newcomer(game);
        var later = Guides.FindAll(guide => guide.skipUnFinished && IsDue(guide));
        // Those of the side modes among them.
        Assert.Superset(new HashSet<int> { 20, 21, 22, 23, 24, 25 }, later.Select(guide => guide.index).ToHashSet());
        foreach (var guide in later)
        {
            new Walker(game).GoHome();
            // The guide and its steps carry separate finished flags. They are cleared before
            // ChangeWindow hands the current window to the controller; with isFinished still set,
            // PlayUntil below would have nothing to wait for.
            guide.isFinished = false;
            guide.steps.ForEach(step => step.finished = false);
            VelkNewGuideController.instance.ChangeWindow(UIController.instance.uiManager!);
            newcomer.PlayUntil(() => guide.isFinished);
            Assert.Contains($"{guide.index}_{guide.steps.Count}", newcomer.Followed);
            PlayedGame.Frames(90);
        }
        output.WriteLine(string.Join(' ', newcomer.Followed));
    }

    [Fact]
    public void The_lesson_on_horses_begins_on_the_map_where_its_level_is_won()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        PlayedGame.Enter();
        new Walker(game).GoHome();
        Sight.NextDay(game);
        var horses = VelkNewGuideController.instance.FindGuide(18)!;
        CampaignHabits.ToFront();
        horses.isFinished = false;
        horses.steps.ForEach(step => step.finished = false);
        VelkNewGuideController.instance.ChangeWindow(UIController.instance.uiManager!);
        var newcomer = new Newcomer(game);
        newcomer.PlayUntil(() => horses.isFinished);
        // Equal compares order and length too, so 18_2 must not turn up when the lesson starts
        // from the map.
        Assert.Equal(["18_1", "18_3", "18_4"], newcomer.Followed);
    }

    [Theory]
    [InlineData(11, "SoulBtn", "goldhuntsoul")]
    [InlineData(18, "HorseBtn", "goldhunthorse")]
    public void A_lesson_on_hunting_waits_until_the_hunt_is_free_again(int index, string entry, string hunt)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        PlayedGame.Enter();
        var walker = new Walker(game);
        walker.GoHome();
        Sight.Follow("HuntSoul", entry, hunt);
        // The free hunt has to be used up before the lock is checked, so the test waits until the
        // request has really gone out.
        PlayedGame.Until(() => game.Sent.Exists(request => request.StartsWith("DoHunt", StringComparison.Ordinal)));
        walker.GoHome();
        var lesson = VelkNewGuideController.instance.FindGuide(index)!;
        lesson.isFinished = false;
        lesson.steps.ForEach(step => step.finished = false);
        CampaignHabits.ToFront();
        Sight.Follow("Home");
        // Clearing the flags and going home isn't enough: the lesson stays locked until NextDay
        // below.
        Assert.False(lesson.isUnlocked);

        Sight.NextDay(game);
        var newcomer = new Newcomer(game);
        newcomer.PlayUntil(() => lesson.isFinished);
        Assert.Equal($"{index}_{lesson.steps.Count}", newcomer.Followed[^1]);
    }
}
