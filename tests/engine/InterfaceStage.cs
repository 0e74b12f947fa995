/*
 * Sets up a small interface for tests: a flat camera, a root for the tiles, and static helpers
 * that play a finger through Input. Tile puts a sprite with a Listener on the stage, and the
 * Listener writes each event it gets into Heard, so a test can compare the list with what it
 * expects. Input is followed by frames of the World. The stage must be disposed, as World,
 * Templates and Assets are static.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

/// <summary>An interface camera over a root in design units, and a finger to touch it with.</summary>
public sealed class InterfaceStage : IDisposable
{
    public readonly SceneObject Root = new("root");
    public readonly List<string> Heard = [];

    public InterfaceStage()
    {
        // With half a height of 360 on a screen of 720, one design unit is one pixel. The near
        // plane lies behind the camera, so that tiles at depth 0, where the camera itself stands,
        // are seen.
        Screen.Resize(1280, 720);
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Ortho, camera.OrthoSize, camera.Near) = (true, 360, -1000);
        camera.Object.Add<EventCamera>();
    }

    public void Dispose()
    {
        World.Reset();
        Templates.Samples = false;
        Assets.Clear();
    }

    /// <summary>A sprite that takes touches and tells of them under its name.</summary>
    public Sprite Tile(string name, float x, float y, float size = 100, int depth = 0, SceneObject? parent = null)
    {
        var o = new SceneObject(name, parent ?? Root) { LocalPosition = new(x, y, 0) };
        var sprite = o.Add<Sprite>();
        (sprite.Width, sprite.Height, sprite.Depth) = (size, size, depth);
        o.Add<HitArea>().Follows = true;
        o.Add<Listener>().Stage = this;
        return sprite;
    }

    /// <summary>
    /// The root's origin is the middle of the screen: (0, 0) becomes (640, 360).
    /// </summary>
    public static Vector2 Pixel(float x, float y) => new(640 + x, 360 + y);

    public void Click(float x, float y)
    {
        // Press and release come without a frame between them, and the frames run afterwards.
        Input.Press(Pixel(x, y));
        Input.Release(Pixel(x, y));
        Frames(2);
    }

    /// <summary>Presses, moves in equal steps of one frame each, and lets go when asked.</summary>
    public static void Drag(Vector2 from, Vector2 by, int steps, bool release = true)
    {
        Input.Press(Pixel(from.X, from.Y));
        Frames(1);
        // Counts from 1 so that the last step lands on the end: 100 in 4 steps gives 25, 50, 75
        // and 100.
        for (int i = 1; i <= steps; i++)
        {
            var at = from + by * i / steps;
            Input.Move(Pixel(at.X, at.Y));
            Frames(1);
        }
        // The finger stays down, and the caller has to release it.
        if (!release)
            return;
        Input.Release(Pixel(from.X + by.X, from.Y + by.Y));
        Frames(1);
    }

    public static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            World.Frame();
    }

    public sealed class Listener : Component, IClicked, IPressed, IDoubleClicked, IDragged
    {
        /// <summary>
        /// Set by Tile right after the component is added. The handlers use it unchecked, so a
        /// Listener added elsewhere needs it too.
        /// </summary>
        public InterfaceStage Stage = null!;

        public void OnClick() => Stage.Heard.Add($"click {Object.Name}");

        public void OnDoubleClick() => Stage.Heard.Add($"twice {Object.Name}");

        public void OnPress(bool pressed) => Stage.Heard.Add($"{(pressed ? "down" : "up")} {Object.Name}");

        /// <summary>
        /// Distances are rounded to whole units, so expected texts need no fractions.
        /// </summary>
        public void OnDrag(Vector2 delta) => Stage.Heard.Add($"drag {Object.Name} {delta.X:0} {delta.Y:0}");
    }
}
