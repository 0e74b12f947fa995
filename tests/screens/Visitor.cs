using System.Diagnostics;
using System.Numerics;
using System.Runtime.ExceptionServices;
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Screens;

/// <summary>Plays the running game step by step; each step is asked in every frame until it has been done.</summary>
internal sealed class Visitor : Component
{
    // A player waits that long on a machine that does much else.
    private const int PatienceSeconds = 120,
        CalmFrames = 8;

    private static readonly string pictures = Path.Combine(Repository.Root, ".build", "evening");

    private readonly Stopwatch waited = Stopwatch.StartNew();
    private IEnumerator<Func<bool>> steps = null!;
    private Hands? hands;
    private bool hasStep;
    private int done,
        calm;
    private Vector2 place;
    private Exception? failure;

    /// <summary>Starts the game as a person does, and ends when it has been closed.</summary>
    public static void Play(string folder, Func<Visitor, IEnumerable<Func<bool>>> way)
    {
        var visitor = new SceneObject("visitor").Add<Visitor>();
        visitor.steps = way(visitor).GetEnumerator();
        Assert.Equal(0, Game.Game.Run(new(null, folder, 1280, 720)));
        visitor.hands?.Dispose();
        if (visitor.failure != null)
            ExceptionDispatchInfo.Throw(visitor.failure);
        Assert.False(visitor.hasStep, "The game ended early");
    }

    public Hands Hands => hands ??= new();

    protected override void Update()
    {
        if (failure != null)
            return;
        try
        {
            if (hasStep && !steps.Current())
            {
                if (waited.Elapsed.TotalSeconds < PatienceSeconds)
                    return;
                Save("lost");
                Assert.Fail($"Step {done} never came, in {PlayedGame.Current}");
            }
            calm = 0;
            done++;
            waited.Restart();
            hasStep = steps.MoveNext();
        }
        catch (Exception e)
        {
            failure = e;
            Window.Quit();
        }
    }

    /// <summary>Waits until a control stands still and can be touched, keeps a picture if it is given a name, and clicks.</summary>
    public Func<bool> Click(string control, string? picture = null) => Click(() => PlayedGame.Find(control), picture);

    public Func<bool> Click(Func<SceneObject?> control, string? picture = null) =>
        () =>
        {
            if (!IsCalm(control()))
                return false;
            if (picture != null)
                Save(picture);
            Hands.Click(place);
            return true;
        };

    /// <summary>The same, but nothing is clicked.</summary>
    public Func<bool> See(string control, string? picture = null) => See(() => PlayedGame.Find(control), picture);

    public Func<bool> See(Func<SceneObject?> control, string? picture = null) =>
        () =>
        {
            if (!IsCalm(control()))
                return false;
            if (picture != null)
                Save(picture);
            return true;
        };

    public static void Save(string picture) => Window.Screenshot(Path.Combine(pictures, picture + ".png"));

    private bool IsCalm(SceneObject? control)
    {
        if (control == null || UIController.instance.IsShowingWindow || !PlayedGame.CanTouch(control))
            return false;
        var now = PlayedGame.PlaceOf(control);
        calm = now == place ? calm + 1 : 0;
        place = now;
        return calm >= CalmFrames;
    }
}
