using Banners.Engine;

namespace Banners.Client;

// What the publisher says, and the end of the game.
public sealed partial class GenSDKHelper
{
    public readonly record struct Msg(string methodName, object? val);

    private static readonly Queue<Msg> queue = new();

    /// <summary>From any thread: the message reaches the bridge in a later frame, one message a frame.</summary>
    public static void SendMsg(string methodName, object? val)
    {
        lock (queue)
            queue.Enqueue(new(methodName, val));
    }

    private bool backIsDown,
        backEndsTyping,
        backClosesDetails,
        hadFocus;

    protected override void Update()
    {
        bool isAsked = VelkAlertView.instance is { Exists: true, VelkOpened: true };
        Clock.Stands &= isAsked;
        // A question that is open must be answered, not replaced by another. The window that opens may be waiting for that.
        if (
            BackReleased()
            && (
                isAsked
                || !UIController.instance.IsShowingWindow && VelkLoading.instance is not { Exists: true, KeepsFingerAway: true }
            )
            && !backClosesDetails
            && !Keyboard.Escape()
            && !Keyboard.HasWayOut
            && VelkNewGuideController.instance is not { Exists: true, IsHinting: true }
            && !backEndsTyping
            && !isAsked
        )
            activity.gameQuit();
        if (hadFocus != Window.IsFocused)
        {
            hadFocus = !hadFocus;
            OnFocusChanged();
        }
        Msg next;
        lock (queue)
            if (!queue.TryDequeue(out next))
                return;
        EngineMessage.Send(Object, next.methodName, next.val);
    }

    /// <param name="needHint">"1" asks the player first.</param>
    public void DoGameQuit(string? needHint)
    {
        if (needHint != "1")
        {
            doQuit();
            return;
        }
        SysDelegate.showAlertView!(Local("quit"), Local("quitInfo"), Local("cancel"), null, Local("sure"), doQuit, false, false);
        // Nobody loses a fight, or a game against the clock, while he thinks it over.
        Clock.Stands = true;
    }

    public void doQuit()
    {
        LocalPrefs.SaveToDisk();
        activity.finish();
    }

    private bool BackReleased()
    {
        bool pressed = Input.Pressed(Key.Escape),
            wasDown = backIsDown;
        if (pressed && !wasDown)
            (backEndsTyping, backClosesDetails) = (Pointer.Selected?.Get<TextInput>() != null, Peek.TakesKey);
        backIsDown = Input.IsDown(Key.Escape);
        return (wasDown || pressed) && !backIsDown && !Input.HasLeft;
    }

    private static string Local(string key) => SysDelegate.getLocalStr!(key);
}
