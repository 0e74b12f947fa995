using System.Diagnostics;
using Banners.Engine;
using Banners.Game.Players;

namespace Banners.Bench;

/// <summary>Steps and draws a game that has a window, and times its pictures.</summary>
internal static class Pictures
{
    /// <summary>Milliseconds of the dearest of the pictures that follow a change.</summary>
    public static double Dearest(Action change, int pictures)
    {
        double dearest = 0;
        for (int picture = 0; picture < pictures; picture++)
        {
            long start = Stopwatch.GetTimestamp();
            var waited = PromptReply.Waited;
            if (picture == 0)
                change();
            Step();
            dearest = Math.Max(dearest, (Stopwatch.GetElapsedTime(start) - (PromptReply.Waited - waited)).TotalMilliseconds);
        }
        return dearest;
    }

    public static void Rest()
    {
        for (int i = 0; i < 100 || PaintShop.IsBusy; i++)
            Step();
    }

    /// <summary>Milliseconds of a picture of what is shown, drawn wholly: what stands still is otherwise left out.</summary>
    public static double Whole() =>
        Figure.Time(
            () =>
            {
                Backdrop.Forget();
                Step();
            },
            100
        );

    public static void Step()
    {
        World.Frame();
        Window.Picture();
        World.EndFrame();
    }
}
