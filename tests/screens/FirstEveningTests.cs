/*
 * Plays the whole game twice over one player's files, with Visitor running it and asking each
 * yielded condition once per frame until it holds. Code between two yields runs in the frame in
 * which the condition before it came true, so input is sent there and the next condition waits for
 * its effect. The first script registers, names a role, turns the general, sells an item, renames
 * the player, mutes the music and leaves. The static client state is then cleared and the folder
 * moved, and the second script checks what was kept. Errors logged on the way fail the test at the
 * end.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Screens;

/// <summary>
/// The first evening of a player, and the next: the game as it is started, its server, its window, and the display's own
/// mouse and keys. Pictures of every screen are kept in .build/evening.
/// </summary>
public sealed class FirstEveningTests : IDisposable
{
    private const string Wine = "item_xiaohao_jingyan_1";

    private readonly GameData data = new();
    /// <summary>
    /// Filled through Log.Written and checked after both evenings, so a logged error does not cut
    /// the play short.
    /// </summary>
    private readonly List<string> faults = [];

    public FirstEveningTests()
    {
        World.Reset();
        // Attached after the reset, so errors logged by the reset itself do not count.
        Log.Written += Note;
    }

    public void Dispose()
    {
        // The event is static: left attached, this instance would go on gathering the errors of
        // later tests.
        Log.Written -= Note;
        Leave();
        data.Dispose();
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            faults.Add(text);
    }

    /// <summary>
    /// The client lives in statics that outlast a run in the same process. Without this, the second
    /// evening could pass on what is still in memory instead of what was written to disk.
    /// </summary>
    private static void Leave()
    {
        mainVelkUIManager.clear();
        mainVelkUIManager.ForgetLogin();
        AuditMapHelper.Destroy();
        LocalVerison.Destroy();
        LocalPlayerData.CurrentZoneName = "";
        World.Reset();
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static mainVelkUIManager? Main => UIController.instance.uiManager as mainVelkUIManager;
    private static packageVelkUIManager? Bag => UIController.instance.uiManager as packageVelkUIManager;
    /// <summary>
    /// Single throws unless exactly one general stands there, so the scripts wait for
    /// GeneralListens before they use it.
    /// </summary>
    private static SceneObject General => Main!.showWuJiangs.Values.Single();
    /// <summary>
    /// False also when another window is current, because Main is null then and the pattern does
    /// not match.
    /// </summary>
    private static bool GeneralListens => Main is { canSelectWuJiang: true, enableListen: true, showWuJiangs.Count: 1 };
    private static bool GeneralSpeaks =>
        HUDTextManager.instance.HudTextDict[General].Object.GetBelow<VelkSayDialoghudText>(inactive: false).Count > 0;

    /// <summary>
    /// Aims one unit above his position. He is clicked by this place and not through Visitor.Click,
    /// which needs a control with a HitArea.
    /// </summary>
    private static Vector2 PlaceOfGeneral()
    {
        var at = Main!.main3DCamera!.ToScreen(General.Position + Vector3.UnitY);
        return new(at.X, at.Y);
    }

    /// <summary>
    /// Null while the bag is not the current window or no active cell holds the item. Visitor takes
    /// null as "not yet" and asks again in the next frame.
    /// </summary>
    private static SceneObject? Cell(string item) =>
        Bag
            ?.Object.GetBelow<VelkPackageContentList>()[0]
            .Object.GetBelow<VelkPackageContentProp>(inactive: false)
            .FirstOrDefault(c => c.VelkValue.itemId == item)
            ?.onDetailVelkClick!.Object;

    private static SceneObject? Gained() =>
        World.All<VelkReceivedItemView>().FirstOrDefault()?.Get<OnClickContainer>()!.onClickWrappers[0]!.Object;

    /// <summary>
    /// One item may lie in several entries, so their counts are added; without an entry the sum is
    /// 0.
    /// </summary>
    private static int Count(string item) => Session.GetPackageItems(i => i.itemId == item).Sum(i => i.count);

    [Fact]
    public void A_new_player_finds_his_way_and_everything_as_he_left_it()
    {
        string first = Path.Combine(data.Player, "first"),
            next = Path.Combine(data.Player, "next");
        Visitor.Play(first, FirstEvening);
        // Read between the end of the run and Leave, which clears the client.
        var left = (Session.VelkPlayerInfo.silver, Count(Wine));
        Leave();

        // Nothing may be left but the files.
        Directory.Move(first, next);
        Visitor.Play(next, v => NextEvening(v, left));
        Assert.NoFaults(faults);
    }

    private static IEnumerable<Func<bool>> FirstEvening(Visitor v)
    {
        yield return v.Click("LoginGame", "01-start");
        yield return v.See("CloseBtn", "02-notice");
        v.Hands.Strike(Hands.Enter);
        yield return v.Click("Register", "03-login");
        yield return v.Click(() => Field(2).Object);
        v.Hands.Type("zhaoyun");
        // Keys travel through the display and the game reads them in a later frame, so the text is
        // waited for and not asserted at once.
        yield return () => Field(2).Text == "zhaoyun";
        v.Hands.Strike(Hands.Tab);
        v.Hands.Type("secret1");
        yield return () => Field(3).Text == "secret1";
        v.Hands.Strike(Hands.Tab);
        v.Hands.Type("secret1");
        yield return () => Field(4).Text == "secret1";
        yield return v.See("RegBtn", "04-register");
        v.Hands.Strike(Hands.Enter);
        yield return v.See("gotoGame");
        // The guided way is the newcomer's; this player goes his own.
        VelkNewGuideController.instance.guideList.ForEach(guide => guide.Finish());
        yield return v.Click("gotoGame", "05-zone");

        // He reads Zhao Yun's first words, and leaves the rest of the prologue for another day.
        yield return () => VelkUIDialog.instance.isDialoging;
        yield return v.Click(() => VelkUIDialog.instance.Get<OnClickContainer>()!.onClickWrappers[1].Object, "06-prologue");
        yield return v.Click("SkipBtn");

        yield return v.See("ConfirmNickName", "06-name");
        yield return v.Click(() => Field(0).Object);
        // Twelve strokes empty a suggested name of up to twelve characters. A longer one would
        // never become empty, and the step would fail when Visitor's patience runs out.
        for (int i = 0; i < 12; i++)
            v.Hands.Strike(Hands.Backspace);
        yield return () => Field(0).Text == "";
        v.Hands.Type("zilong");
        yield return () => Field(0).Text == "zilong";
        v.Hands.Strike(Hands.Enter);

        yield return () => Main != null && VelkUIDialog.instance.isDialoging;
        // The slice takes wrappers 1, 2 and 3, and the first that can be touched in this frame is
        // clicked; with none, the step waits.
        yield return v.Click(
            () =>
                VelkUIDialog
                    .instance.Get<OnClickContainer>()!
                    .onClickWrappers[1..4]
                    .Select(c => c!.Object)
                    .FirstOrDefault(CanTouch),
            "07-story"
        );
        yield return () => GeneralListens;
        yield return v.See("Package", "08-main");
        // He must be silent and still first, or the speech awaited after the click could be an
        // earlier one. A general missing from aniMap counts as still.
        yield return () => !GeneralSpeaks && !Main!.aniMap.GetValueOrDefault(General);
        v.Hands.Click(PlaceOfGeneral());
        yield return () => GeneralSpeaks;
        yield return () => Current == "ui_win_wujiangdetail";
        yield return v.Click("CloseBtn");
        yield return () => GeneralListens;
        yield return v.See("Package");
        var rest = General.LocalRotation;
        var at = PlaceOfGeneral();
        v.Hands.Press(at);
        // Drags 8 times 15 pixels, 120 in all, which is where the button is released. The
        // condition that is true at once still costs a frame, so the moves are spread over frames
        // and do not arrive together.
        for (int step = 1; step <= 8; step++)
        {
            v.Hands.Move(at + new Vector2(step * 15, 0));
            yield return () => true;
        }
        yield return () => General.LocalRotation != rest;
        Visitor.Save("09-general");
        v.Hands.Release(at + new Vector2(120, 0));
        // Once released, he has to turn back to exactly the rotation he had before the drag.
        yield return () => General.LocalRotation == rest;

        yield return v.Click("Package");
        yield return v.Click("UseBtn", "10-bag");
        yield return v.See(Gained, "11-gained");
        v.Hands.Strike(Hands.Enter);
        yield return v.Click(() => Cell(Wine));
        yield return v.Click("SellBtn");
        yield return v.See("confirmSell", "12-sale");
        long silver = Session.VelkPlayerInfo.silver;
        v.Hands.Strike(Hands.Enter);
        // The first Enter is expected to mark the button, and only the second to sell.
        yield return () => Keyboard.Marked?.Name == "confirmSell";
        // He looks at what is marked before he agrees.
        double marked = Clock.Passed;
        yield return () => Clock.Passed > marked + 1;
        v.Hands.Strike(Hands.Enter);
        // Both sides of the sale have to arrive: more silver than before, and none of the item
        // left.
        yield return () => Session.VelkPlayerInfo.silver > silver && Count(Wine) == 0;
        yield return v.See(Gained);
        v.Hands.Strike(Hands.Escape);
        yield return v.See("UseBtn");
        v.Hands.Strike(Hands.Escape);

        yield return v.Click("nickname");
        yield return v.Click("changeNameBtn", "13-player");
        yield return v.See("ConfirmNickName");
        yield return v.Click(() => Field(0).Object, "14-rename");
        for (int i = 0; i < 12; i++)
            v.Hands.Strike(Hands.Backspace);
        yield return () => Field(0).Text == "";
        v.Hands.Type("changshan");
        yield return () => Field(0).Text == "changshan";
        v.Hands.Strike(Hands.Enter);
        // Waits for the name in the session, since the field showed the new text before it was
        // confirmed.
        yield return () => Session.VelkPlayerInfo.nickName == "changshan";
        yield return v.See("ConfirmNickName");
        v.Hands.Strike(Hands.Escape);
        yield return v.Click("MusicBtn");
        yield return () => !AudioManager.instance.MusicEnabled;
        v.Hands.Strike(Hands.Escape);
        yield return v.See("Package");
        v.Hands.Strike(Hands.Escape);
        // After this click the script has no step left, which is how Visitor knows that the game
        // was meant to close. Closing sooner fails as "The game ended early".
        yield return v.Click(() => VelkAlertView.instance.Get<OnClickContainer>()!.onClickWrappers[0]!.Object, "15-leave");
        // The game closes; whoever still waits then has been left alone.
    }

    private static IEnumerable<Func<bool>> NextEvening(Visitor v, (long Silver, int Wine) left)
    {
        // Nothing is registered or typed here: the login has to come from the moved folder.
        yield return v.Click("LoginGame");
        yield return v.Click("CloseBtn");
        yield return v.Click("gotoGame");
        yield return () => GeneralListens;
        yield return v.See("Package", "16-next-evening");
        // A failed assertion is thrown inside Visitor.Update, which keeps it, closes the game and
        // lets Play throw it again.
        Assert.Equal("changshan", Main!.nickName!.Text);
        Assert.Equal(left, (Session.VelkPlayerInfo.silver, Count(Wine)));
        Assert.False(AudioManager.instance.MusicEnabled);
        Window.Quit();
    }
}
