/*
 * Clicks twice on one spot and compares what was sent and what is shown after each half. For the
 * theory, GoAndFind brings the game to where a single click does the deed and returns the control,
 * and Look turns what is drawn on it into a string. The other two tests click faster: a following
 * question must wait for a fresh click, while the level button has to take every press until the
 * general reaches the player's level. Enter has to come first in each test, because the field only
 * builds the game.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

/// <summary>Whoever is used to double clicks gets what one click gives, also where the second half would mean something else.</summary>
public sealed class DoubleClickTests : IDisposable
{
    // Of a slow hand, between the two.
    private const int PauseFrames = 9;

    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day7, Language = "en" });

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Each name has to match a case in GoAndFind; the last two go to its default branch.
    /// </summary>
    [Theory]
    [InlineData("gives one gift")]
    [InlineData("takes all souls off")]
    [InlineData("puts a soul on")]
    [InlineData("feeds a soul")]
    [InlineData("mounts a horse")]
    [InlineData("refines a horse")]
    [InlineData("feeds the smithy")]
    [InlineData("sends one home from his place")]
    [InlineData("sends one home from the list")]
    public void The_second_half_does_nothing(string deed)
    {
        Enter();
        var control = GoAndFind(deed);
        // Taken once for both halves, because the second must hit the same spot even if something
        // else lies there by then.
        var at = PlaceOf(control);
        string before = Look(control);
        int sent = game.Sent.Count;
        Click(at);
        Frames(PauseFrames);
        string after = Look(control);
        // Guards the test itself: if the first click did nothing, a second one without effect
        // would prove nothing.
        Assert.True(game.Sent.Count > sent || after != before, "The first half does nothing.");
        // Counted anew, so that what the first half sent during the pause is not blamed on the
        // second.
        sent = game.Sent.Count;
        Click(at);
        Frames(PauseFrames);
        // Compared with an empty list and not by count, so that a failure shows what was sent.
        Assert.Equal([], game.Sent.Skip(sent));
        Assert.Equal(after, Look(control));
    }

    // The same button asks the next question.
    [Fact]
    public void The_second_half_answers_no_question_that_follows()
    {
        Enter();
        Settle();
        string answered = "";
        var screen = UIController.instance.uiManager!;
        screen.Confirm(
            "first",
            () =>
            {
                answered += "first ";
                // Asked from within the first answer, so the second question follows while the
                // double click is still under way.
                screen.Confirm("second", () => answered += "second ");
            }
        );
        Frames(PauseFrames);
        var at = PlaceOf(Sight.AlertButton(yes: true).Object);
        Click(at);
        // No frame is run between these two clicks. The second must be ignored, so the text is
        // still "first "; nine frames later the same spot counts again and "second " is added.
        Click(at);
        Assert.Equal("first ", answered);
        Frames(PauseFrames);
        Click(at);
        Assert.Equal("first second ", answered);
    }

    /// <summary>
    /// Leaves the game one click away from the deed. It may press other controls and hand out goods
    /// on the way.
    /// </summary>
    private SceneObject GoAndFind(string deed)
    {
        switch (deed)
        {
            case "gives one gift":
                return Visit("ui_win_GiftGiving", "confirmUse");
            case "takes all souls off":
                return Visit("ui_win_wujiangdetail.souls", "EquipAllBtn");
            case "puts a soul on":
                Visit("ui_win_wujiangdetail.souls", "Slot0");
                Sight.Follow("Slot0", "EquipBtn");
                Click(PlaceOf(Controls.InReach().Find(soul => soul.Object.GetAbove<VelkFightSoulListItem>() != null)!.Object));
                // Looked up again after a soul has been chosen; the EquipBtn pressed before only
                // led to the list of souls.
                return Find("EquipBtn")!;
            case "feeds a soul":
                return Visit("ui_win_eatsoul", "EatBtn");
            case "mounts a horse":
                game.Arrange(c =>
                {
                    // Replaces the saved stable, so that the deed does not depend on horses the
                    // account already has.
                    c.Player.Stable = new();
                    c.Give(Goods.Parse("horse_chitu, item_horse_xilianshi*3"));
                });
                new Walker(game).GoHome();
                Sight.Follow("WuJiang", "horseBtn", "horseHeadBtn");
                // Cells can exist before they are shown, so one has to be active before the first
                // is clicked.
                Until(() => Front.GetBelow<VelkHorseItem>().Exists(horse => horse.Object.Active));
                Click(PlaceOf(Front.GetBelow<VelkHorseItem>()[0].Object));
                return Find("EquiphorseBtn")!;
            case "refines a horse":
                // Only the way there is reused: the returned control is dropped, and the next line
                // presses that button by name.
                GoAndFind("mounts a horse");
                Sight.Follow("EquiphorseBtn", "ConicsesBtn");
                return Find("conciseBtn")!;
            case "feeds the smithy":
                return Visit("ui_win_ExclusiveForge.quenching", "ConfirmQuenchingBtn");
            default:
                Sight.Follow("Formation");
                // "sends one home from his place" takes the second place of the formation, "from
                // the list" the first cell whose general is selected.
                return deed.EndsWith("place", StringComparison.Ordinal)
                    ? Front.GetBelow<VelkFormationWuJiang>()[1].Object
                    : Front.GetBelow<VelkFormationWuJiangItem>().Find(cell => cell.VelkValue.isSelected)!.Object;
        }
    }

    private SceneObject Visit(string sight, string control)
    {
        Habits.AllSights().Find(known => known.Name == sight)!.Way(game);
        Settle();
        return Find(control)!;
    }

    /// <summary>
    /// A label counts by its text, a sprite or picture by its name. Other widgets leave an empty
    /// entry, so one that comes or goes still changes the string. Colour and position are not
    /// noticed.
    /// </summary>
    private static string Look(SceneObject control) =>
        string.Join(
            ' ',
            control
                .GetBelow<Widget>(inactive: false)
                .Select(widget => (widget as Label)?.Text ?? (widget as Sprite)?.Name ?? (widget as Picture)?.Name)
        );

    [Fact]
    public void Levels_are_pressed_as_fast_as_one_can_and_end_at_the_players_own()
    {
        const int Top = 13;
        Enter();
        string hero = Session.BattleFormation.wuJiangs[0];
        game.Arrange(c =>
        {
            c.Player.Level = Top;
            // Three levels below the player: from 10 the presses must give 11, 12 and 13, and the
            // fourth and fifth must change neither level nor experience.
            c.Owned(hero).Level = Top - 3;
            c.Owned(hero).Exp = 0;
            // Far more than five presses need, so that the level is what stops him and not the
            // supply.
            c.Give(Goods.Parse("item_xiaohao_jingyan_1*5000"));
        });
        new Walker(game).GoHome();
        Sight.Follow("WuJiang", "Levelup");
        var at = PlaceOf(Find("LevelUpOneBtn")!);
        List<(int Level, int Exp)> seen = [];
        for (int press = 0; press < 5; press++)
        {
            Click(at);
            Frames(1);
            // Read on the server, so that a level the client merely shows ahead does not count.
            seen.Add(game.OnServer(c => (c.Owned(hero).Level, c.Owned(hero).Exp)));
        }
        Assert.Equal([Top - 2, Top - 1, Top], seen.Take(3).Select(then => then.Level));
        Assert.All(seen.Skip(3), then => Assert.Equal(seen[2], then));
    }
}
