using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Where the guide's arrow and bubble stand, in design units from the middle of the screen.</summary>
/// <param name="Turn">Degrees against the clock; unturned, the arrow points left.</param>
/// <param name="Arrow">Its middle.</param>
/// <param name="Bubble">Its middle.</param>
public readonly record struct HintPlace(float Turn, Vector2 Arrow, Vector2 Bubble)
{
    private const float Tall = 300,
        Wide = 500,
        Gap = 20,
        Above = 61,
        Margin = 5;

    /// <summary>On a large control, beside a tall one, else above or below it: always towards the middle of the screen.</summary>
    public static HintPlace Beside(Rect control, Vector2 bubble, Vector2 screen)
    {
        var middle = control.Center;
        var room = (screen - bubble) / 2;
        float dx = calcXOffset(middle, room);
        float dy = calcYOffset(middle, room);
        float aside = bubble.X / 2 + Gap;
        return control switch
        {
            { Height: > Tall, Width: > Wide } => At(90, middle.X, middle.Y - Gap, new(0, Above)),
            { Height: > Tall } when middle.X < 0 => At(0, control.Right + 1.5f * Gap, middle.Y, new(aside, dy)),
            { Height: > Tall } => At(180, control.Left, middle.Y - Gap, new(-aside, dy)),
            _ when middle.Y < 0 => At(90, middle.X, control.Top + Gap, new(dx, Above)),
            _ => At(270, middle.X, control.Bottom - Gap, new(dx, -Above)),
        };
    }

    private static float calcXOffset(Vector2 middle, Vector2 room) => ShiftInside(middle.X, room.X);

    private static float calcYOffset(Vector2 middle, Vector2 room) => ShiftInside(middle.Y, room.Y);

    /// <summary>What brings a bubble back into the screen, whose middle has so much room to each side.</summary>
    private static float ShiftInside(float at, float room) => Math.Abs(at) > room ? Math.Sign(at) * (room - Margin) - at : 0;

    private static HintPlace At(float turn, float x, float y, Vector2 toBubble) =>
        new(turn, new(x, y), new Vector2(x, y) + toBubble);
}
