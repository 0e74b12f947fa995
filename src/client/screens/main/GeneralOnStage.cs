using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general who can be touched, and turned round with the finger; let go, he faces the player again.</summary>
public sealed class GeneralOnStage : DecorateBehaviour, IDragged, IDragStarted
{
    private const float Wide = 0.45f,
        DegreesPerUnit = 0.6f,
        Patience = 1.2f,
        BackPerSecond = 4;

    private float rest,
        turn,
        letGo;
    private bool held;

    /// <param name="model">Stands upright on its origin.</param>
    /// <param name="height">Of the whole figure.</param>
    /// <param name="rest">Degrees that he is turned when nobody touches him.</param>
    public static void Decorate(SceneObject model, float height, float rest)
    {
        var stage = model.Get<GeneralOnStage>() ?? Decorate<GeneralOnStage>(model);
        (stage.rest, stage.turn, stage.held) = (rest, 0, false);
        var body = model.GetOrAdd<Collider>();
        (body.Shape, body.Radius, body.Height, body.Center) = (Shape.Capsule, Wide, height, new(0, height / 2, 0));
    }

    /// <summary>The finger that leaves him in this frame has turned him, not tapped him.</summary>
    public bool WasTurned => held || letGo == Clock.Real;

    public void OnDragStart(bool started)
    {
        held = started;
        letGo = Clock.Real;
    }

    public void OnDrag(Vector2 delta) => turn -= delta.X * DegreesPerUnit;

    protected override void Update()
    {
        if (turn == 0)
            return;
        if (!held && Clock.Real - letGo > Patience)
        {
            // The shorter way round.
            turn = MathF.IEEERemainder(turn, 360) * (1 - BackPerSecond * Clock.Step);
            if (MathF.Abs(turn) < 0.5f)
                turn = 0;
        }
        Object.LocalRotation = Angles.Turn(new(0, rest + turn, 0));
    }
}
