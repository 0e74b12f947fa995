using Banners.Engine;

namespace Banners.Client;

// Whatever a screen does runs inside Act, so that everybody it calls can tell for whom it happens.
public abstract partial class UIManager
{
    /// <summary>The screen whose code runs now; null outside of screens.</summary>
    internal static UIManager? Acting { get; private set; }

    /// <summary>
    /// What runs now follows from news, such as another player's deed or a new day, and not from what the player does. Windows show
    /// the news, and leave what he has chosen, typed and scrolled to.
    /// </summary>
    internal static bool IsNews { get; private set; }

    // Requests that have no answer yet, and whether one of them has failed.
    private int awaited;
    private bool missed;

    /// <summary>Runs a step or an answer of this screen. A failure is logged and ends there; false tells of it.</summary>
    internal bool Act(Action step)
    {
        var before = Acting;
        Acting = this;
        try
        {
            step();
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"{GetType().Name} of \"{Object?.Name}\"", e);
            return false;
        }
        finally
        {
            Acting = before;
        }
    }

    /// <summary>The same for news, and for all that is asked because of them.</summary>
    internal bool Hear(Action step, bool isNews = true)
    {
        bool before = IsNews;
        IsNews = isNews;
        try
        {
            return Act(step);
        }
        finally
        {
            IsNews = before;
        }
    }

    internal void Awaits() => awaited++;

    internal void Answered(bool failed)
    {
        awaited--;
        missed |= failed;
        if (!missed || awaited > 0)
            return;
        missed = false;
        if (UIController.instance.IsAlive())
            UIController.instance.GiveUp(this);
    }
}

/// <summary>
/// A request on behalf of the screen whose code sends it. Whoever sends requests for screens begins one of these first and
/// ends it with the reply: then a closed screen is not called any more, and a window that can't load its data is given up
/// instead of keeping the game covered.
/// </summary>
public readonly struct ScreenRequest
{
    private readonly UIManager? screen;
    private readonly bool isNews;

    private ScreenRequest(UIManager? screen)
    {
        this.screen = screen;
        isNews = UIManager.IsNews;
    }

    /// <summary>False while a reply is taken in whose screen has closed: the model changes, and nobody is called.</summary>
    public static bool IsHeard => UIManager.Acting is not { Closed: true };

    /// <summary>Counts those that have brought nothing.</summary>
    public static int Missed { get; private set; }

    public static ScreenRequest Begin()
    {
        var screen = UIManager.Acting is { Closed: false } acting ? acting : null;
        screen?.Awaits();
        return new(screen);
    }

    /// <summary>Takes a reply in. It asks <see cref="IsHeard"/> before it calls the screen.</summary>
    public void Succeed(Action reply) => End(reply, failed: false);

    /// <summary>Called once the player has seen the error, or at once when nothing tells of it.</summary>
    public void Fail(Action? onError) => End(screen is { Closed: true } ? null : onError, failed: true);

    private void End(Action? then, bool failed)
    {
        Missed += failed ? 1 : 0;
        if (screen == null)
        {
            then?.Invoke();
            return;
        }
        if (then != null)
            screen.Hear(then, isNews);
        screen.Answered(failed);
    }
}
