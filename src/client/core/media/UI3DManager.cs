using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Everything in 3D that windows show stands below its object.</summary>
public sealed class UI3DManager : SingletonBehaviour<UI3DManager>;

/// <summary>Sees what a story dialogue shows in 3D.</summary>
public sealed class Dialog3DCamera : VelkCameraBase<Dialog3DCamera>;

/// <summary>The scenes that windows show, by the full names of their assets.</summary>
public sealed class UI3dSceneCache : SingletonBehaviour<UI3dSceneCache>
{
    public readonly Dictionary<string, SceneObject> scenes = [];
}

/// <summary>Sparks wherever the player touches the screen.</summary>
public sealed class CoupleBackFxManager : SingletonBehaviour<CoupleBackFxManager>
{
    private const string Eye = "Before3DUICamera";

    private Panel window = null!,
        window1 = null!;
    private UI3DFX coupleBackFx = null!,
        coupleBackFx1 = null!;

    protected override void Wake()
    {
        base.Wake();
        var panels = Get<UIPanelContainer>()!.panels;
        (window, window1) = (panels[0], panels[1]);
        var holders = Get<UI3DFxContainer>()!.ui3dFx;
        (coupleBackFx, coupleBackFx1) = (holders[0], holders[1]);
    }

    protected override void FirstFrame() => window.Object.ActiveSelf = window1.Object.ActiveSelf = true;

    protected override void Update()
    {
        if (Input.Touches is not [{ Phase: TouchPhase.Began }, ..])
            return;
        int depth = UIController.instance.CalcDepthOffset();
        window.Depth = depth + 85;
        window1.Depth = depth + 86;
        coupleBackFx.Object.Position = coupleBackFx1.Object.Position = VelkGetWorldPos();
        if (coupleBackFx.IsPlaying && coupleBackFx1.IsPlaying)
        {
            coupleBackFx.Stop();
            coupleBackFx1.Stop();
        }
        coupleBackFx.Play();
        coupleBackFx1.Play();
    }

    /// <summary>Where the first finger is.</summary>
    public Vector3 VelkGetWorldPos() =>
        World.Find(Eye)?.Get<Camera>() is { } camera && Input.Touches.Count > 0
            ? camera.FromScreen(new(Input.Touches[0].Position, 0))
            : Vector3.Zero;
}
