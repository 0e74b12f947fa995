/*
 * Shows the sign under a camera of its own while the Preparation runs, then starts the game and
 * fades out. Open builds the camera with the content below it, and Wake makes the pictures, the
 * bar and the hidden alert. Update starts loadLevel once, which waits for the preparation, calls
 * begin, waits for MayFade, fades and destroys the whole tree. If the preparation fails, the run
 * ends with its message on the screen and begin is not called.
 */
using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The first picture: the game's sign, until its first window has taken its place.</summary>
public sealed class LogoScript : Component
{
    private const float FadeSeconds = 0.35f;

    // The sign covers whatever the game builds behind it.
    private const int Depth = 100;
    private static readonly int layer = Layers.Number("Video");

    private Picture background = null!;
    private SceneObject alert = null!;
    private Slider slider = null!;
    private Panel panel = null!;
    private Label reason = null!;
    /// <summary>
    /// Open assigns this and begin only after Add has returned, so code that may run inside Add,
    /// such as Wake, must not rely on them. loadLevel starts later, from Update.
    /// </summary>
    private Preparation preparation = new();
    private Action begin = static () => { };
    private bool isLoadScene;
    private int count;

    /// <summary>What follows the sign stands behind it.</summary>
    public Func<bool> MayFade { get; set; } = static () => UIController.instance?.uiManager != null;

    /// <param name="begin">Starts the game, once everything is prepared.</param>
    public static LogoScript Open(Preparation preparation, Action begin)
    {
        var lens = new SceneObject("logo") { Layer = layer };
        // The mask is a set of bits while layer is a number, hence the shift: layer 3 would give
        // 8.
        var camera = lens.Add<Camera>();
        (camera.Depth, camera.Mask, camera.Ortho, camera.Near, camera.Far) = (Depth, 1 << layer, true, -10, 10);
        lens.Add<InitCamera>();
        var logo = new SceneObject("content", lens) { Layer = layer }.Add<LogoScript>();
        (logo.preparation, logo.begin) = (preparation, begin);
        return logo;
    }

    protected override void Wake()
    {
        panel = Object.Add<Panel>();
        // The zero size is filled in by Init at the end of Wake, so background must be set before
        // that call.
        background = Show("emblem_dawn", 0, 0, 0, 0);
        Show("emblem", Emblem.Width, Emblem.Height, 30, 1);
        slider = Bar();
        alert = Part("alert", -300);
        reason = alert.Add<Label>();
        (reason.Size, reason.Width, reason.Fit, reason.Depth) = (20, 800, Fit.Wrap, 4);
        // Bar and alert share the same place, so both start hidden, and loadLevel hides the bar
        // when it shows the alert.
        slider.Object.ActiveSelf = alert.ActiveSelf = false;
        Screen.Resized += Init;
        Init();
    }

    protected override void OnDestroy() => Screen.Resized -= Init;

    /// <summary>The sign fits the screen, and what lies behind it covers it.</summary>
    private void Init()
    {
        Object.LocalScale = new(Screen.Scale);
        (background.Width, background.Height) = Emblem.Cover;
    }

    /// <summary>
    /// The first call raises count to 1 and returns, the second reaches 2 and starts the coroutine.
    /// isLoadScene then keeps every later call out, even after a failure.
    /// </summary>
    protected override void Update()
    {
        // The first picture is on the screen before anything else is begun.
        if (++count < 2 || isLoadScene)
            return;
        isLoadScene = true;
        Start(loadLevel());
    }

    private IEnumerator loadLevel()
    {
        // The bar appears only if there is something to wait for. Failure is read after IsDone,
        // when the outcome is settled.
        if (!preparation.IsDone)
        {
            slider.Object.ActiveSelf = true;
            while (!preparation.IsDone)
            {
                slider.Value = preparation.Progress;
                yield return null;
            }
        }
        if (preparation.Failure is { } failure)
        {
            Log.Error(failure);
            reason.Text = failure;
            alert.ActiveSelf = true;
            slider.Object.ActiveSelf = false;
            yield break;
        }
        slider.Value = 1;
        begin();
        // Asked again each frame after begin; the sign stays for as long as the answer is false.
        while (!MayFade())
            yield return null;
        // Alpha falls with real time from 1. With frames of 0.1 s it goes 1, 0.71, 0.43, 0.14, and
        // then left is below zero and the loop ends. Alpha need not reach 0, because the sign is
        // destroyed right after.
        for (float left = FadeSeconds; left > 0; left -= Clock.RealDelta)
        {
            panel.Alpha = left / FadeSeconds;
            yield return null;
        }
        // The parent is the camera object from Open, so the camera goes together with the content,
        // and OnDestroy takes Init off Screen.Resized.
        Object.Parent!.Destroy();
    }

    private SceneObject Part(string name, float y) => new(name, Object) { Layer = layer, LocalPosition = new(0, y, 0) };

    private Picture Show(string name, float width, float height, float y, int depth)
    {
        var picture = Part(name, y).Add<Picture>();
        (picture.Name, picture.Width, picture.Height, picture.Depth) = (name, width, height, depth);
        return picture;
    }

    /// <summary>
    /// Two lines of equal size lie on each other: the one at depth 2 is the ground, and the one at
    /// depth 3 is handed to the slider as its Bar.
    /// </summary>
    private Slider Bar()
    {
        var slider = Part("slider", -300).Add<Slider>();
        Sprite Line(string color, int depth)
        {
            var line = new SceneObject("line", slider.Object) { Layer = layer }.Add<Sprite>();
            (line.Name, line.Width, line.Height, line.Depth, line.Color) = ("white", 300, 4, depth, Color.FromHex(color));
            return line;
        }
        Line("5a3a22", 2);
        slider.Bar = Line("e8c170", 3);
        return slider;
    }
}
