using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A round shadow on the ground that follows a model's chest.</summary>
public sealed class PlaneShadow : DecorateBehaviour
{
    public const float DEF_HEIGHT = 0.03f;
    private const int RingQueue = 2100;
    private SceneObject? shadow,
        ring,
        pivot;
    private Func<bool>? showsRing;
    private bool hide;

    /// <summary>Above the ground, in the world.</summary>
    public float ShadowHeight { get; set; }

    /// <summary>The model's shadow; one that is there already stays as it is.</summary>
    public static PlaneShadow Decorate(SceneObject model, float height)
    {
        if (model.Get<PlaneShadow>() is { } known)
            return known;
        var made = Decorate<PlaneShadow>(model);
        made.Bind(model);
        made.ShadowHeight = height;
        return made;
    }

    /// <summary>Lays a ring on the shadow, in the place of the one that was there.</summary>
    public void Encircle(string mark, float size, Func<bool> isShown)
    {
        Utils.Free(ring);
        ring = Templates.Create(mark, shadow)!;
        ring.LocalScale = new(size);
        ring.Get<Renderer>()!.Own.Queue = RingQueue;
        showsRing = isShown;
    }

    /// <summary>Lies flat, though the model leans.</summary>
    public void Level() => shadow?.LocalAngles = new(-Object.LocalAngles.X, 0, 0);

    public void Show()
    {
        hide = false;
        Utils.SetActive(shadow, true);
    }

    public void Hide()
    {
        if (hide)
            return;
        hide = true;
        Utils.SetActive(shadow, false);
    }

    protected override void Update()
    {
        ring?.ActiveSelf = showsRing!();
        if (!QualityManager.ActorShadow)
            Hide();
        else if (!hide && shadow.IsAlive() && pivot.IsAlive())
            shadow.Position = new(pivot.Position.X, ShadowHeight, pivot.Position.Z);
    }

    protected override void OnDestroy() => Utils.Free(shadow);

    private void Bind(SceneObject model)
    {
        shadow = Templates.Create("ShadowPlane")!;
        model.LocalRotation = Quaternion.Identity;
        Utils.MakeRelation(shadow, model, useTrans: true);
        // A model without a chest casts its shadow from where it stands.
        pivot = Utils.Find(model, name => name.EndsWith("Spine1")) ?? model;
    }
}
