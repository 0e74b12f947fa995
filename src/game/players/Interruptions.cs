using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// Comes while the player is busy with a window: he has chosen something, typed and scrolled. Another player has done something, then
/// everything is loaded anew. Nothing of it shows here, so what he sees stays as it is.
/// </summary>
internal sealed class Interruptions(PlayedGame game)
{
    private const string OtherPlayer = "chat/999999";
    private const int Second = 30,
        MostTold = 4;

    /// <summary>Lanterns swing, and figures breathe. A row of a list is farther from the next.</summary>
    private const float Slack = 24;

    /// <summary>They change by themselves: purses fill, people talk, and hints, words, shouts and the day's news fade.</summary>
    private static readonly List<Type> changing =
    [
        typeof(VelkTopWindowContent),
        typeof(VelkFloatView),
        typeof(VelkCenterView),
        typeof(VelkSysNoticeView),
        typeof(VelkHudTextItemBase),
        typeof(VelkChatMessageItem),
    ];

    public List<string> Faults()
    {
        string window = Current;
        if (!VelkHttpWrapper.instance.isEnteredGame || LevelBehaviour.instance is { IsGaming: true })
            return [];
        // What the clock has brought since he came.
        BringNews();
        Occupy();
        // Not everything that can be chosen stays in its window.
        if (Current != window || VelkAlertView.instance.VelkOpened)
            return [];
        return [.. Changes("news of others", BringNews), .. Changes("a new load", LoadAnew)];
    }

    // ---- what he is busy with ----

    private static void Occupy()
    {
        foreach (var field in Front.GetBelow<TextInput>(inactive: false))
            field.Text = field.Text.Length > 0 && field.Text.All(char.IsAsciiDigit) ? "1" : "news";
        foreach (var view in Front.GetBelow<ScrollView>(inactive: false))
            view.OnScroll(-1);
        Frames(Second);
        foreach (var row in Controls.InReach().Select(control => control.Object).Where(IsUnchosenRow).TakeLast(1))
            Click(PlaceOf(row));
        // Details that a click has brought up stay until the next touch.
        Input.Scroll(-0.01f);
        Settle();
    }

    /// <summary>Lists whose rows can be checked have a mark in each; only the checked one shows it.</summary>
    private static bool IsUnchosenRow(SceneObject control) =>
        control.GetAbove<CachedBehaviour>() is { } row
        && IsChecked(row) == false
        && row.GetType().GetField("onDetailVelkClick")?.GetValue(row) is OnClickWrapper { Object: var place }
        && place == control;

    private static bool? IsChecked(CachedBehaviour row) => row.GetType().GetProperty("VelkChecked")?.GetValue(row) as bool?;

    // ---- what interrupts him ----

    private void BringNews()
    {
        game.OnServer(c => c.Shared<ChatLog>(OtherPlayer).LastNumber++);
        VelkHttpWrapper.instance.VelkLoadTime(null);
    }

    private static void LoadAnew()
    {
        VelkHttpWrapper.instance.BeginDay();
        Until(() => VelkHttpWrapper.instance.isInited);
    }

    private static IEnumerable<string> Changes(string news, Action bring)
    {
        string window = Current;
        // What moves or counts down by itself is no witness. A clock that is read just before it ages stands still for two seconds.
        var early = Sights();
        Frames(Second * 5 / 2);
        var still = In(early, Sights());
        bring();
        Settle();
        // Yesterday's offers close.
        if (Current != window)
            return [];
        var now = Sights();
        // When others were last there.
        var ages = now.FindAll(sight => TellsAge(sight.What));
        var gone = still.Except(In(still, now)).Where(sight => !ages.Exists(age => IsNear(age.At, sight.At)));
        return gone.Take(MostTold).Select(sight => $"{news}: \"{sight.What}\" becomes \"{Nearest(now, sight.At)}\".");
    }

    private static bool TellsAge(string text) => text.EndsWith(" ago", StringComparison.Ordinal) || text.EndsWith('前');

    private static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < Slack;

    private static List<(string What, Vector2 At)> Sights() =>
        [
            .. Legibility
                .InSight()
                .Where(sight => Controls.IsLasting(sight.Widget) && !ChangesByItself(sight.Widget))
                .Select(sight => (sight.What, sight.At)),
            .. Front.GetBelow<TextInput>(inactive: false).Select(field => (field.Text, PlaceOf(field.Object))),
        ];

    private static bool ChangesByItself(Widget widget) =>
        changing.Exists(kind => IsBelow(kind, widget))
        || UIController.instance.uiManager is IdleScreen camp && widget == camp.Yinbishu;

    private static bool IsBelow(Type kind, Widget widget)
    {
        for (var o = widget.Object; o != null; o = o.Parent)
            if (o.Components.Any(kind.IsInstanceOfType))
                return true;
        return false;
    }

    private static string Nearest(List<(string What, Vector2 At)> all, Vector2 to) =>
        all.MinBy(sight => Vector2.Distance(sight.At, to)).What;

    /// <summary>Those that are still there.</summary>
    private static List<(string What, Vector2 At)> In(
        List<(string What, Vector2 At)> these,
        List<(string What, Vector2 At)> later
    )
    {
        var places = later.ToLookup(sight => sight.What, sight => sight.At);
        return these.FindAll(sight => places[sight.What].Any(at => IsNear(at, sight.At)));
    }
}
