using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

// The map stands still and has a camera of its own, which a drag moves and the wheel or two fingers zoom.
public sealed partial class ConquerVelkUIManager
{
    // In design units, like the limits and the sizes in FitScreen.
    private const float DragFrom = 6,
        WheelStep = 35;
    private const float Easing = 0.6f,
        MoveSeconds = 0.5f;

    /// <summary>Degrees: two fingers that move more alike than this don't pinch.</summary>
    private const float LeastPinchAngle = 50;

    /// <summary>Of the squared distance between two fingers.</summary>
    private const float LeastPinch = 50;

    private const int Still = 0,
        Closing = 1,
        Spreading = 2;

    /// <summary>While it is off, the map neither pans nor zooms.</summary>
    public static bool isEnabelMapMove = true;

    public Camera? PlayerCamera;
    public float MoveSpeed,
        zoomSpeed,
        RightLimit,
        LeftLimit,
        Uplimit,
        Downlimit,
        minFiledValue,
        maxFiledValue;

    /// <summary>The size that the camera is on its way to.</summary>
    public float FiledValue;

    private SceneObject? cfwCam;
    private SceneObject target = null!;
    private Panel mapPanel = null!;
    private Slider scrollBar = null!;
    private List<SceneObject> namePlates = [];
    private float scale = 1,
        xscal,
        yscal,
        distance,
        xOffset,
        yOffset;
    private Vector2 touchMove,
        oldPosition1,
        oldPosition2;

    /// <summary>Where the map was grabbed; null while the pointer is up or holds something else.</summary>
    private Vector2? grabbed;
    private bool hasMoved;

    /// <summary>Also in the frame of the release, so that the end of a drag chooses nothing.</summary>
    public bool isMoveing =>
        grabbed is { } from
        && Input.Touches is [var first, ..]
        && (hasMoved || Input.Touches.Count > 1 || Vector2.Distance(from, first.Position) >= DragFrom * scale);

    // Every move to a state ends by setting the flag, whatever has opened meanwhile.
    private bool TakesInput => isEnabelMapMove && PlayerCamera.IsAlive() && UIController.instance.uiManager == this;

    private void TakeMapWidgets()
    {
        mapPanel = Objects[0].GetOrAdd<Panel>();
        target = Objects[1];
        target.Add<Wheel>().Turned = OnWheel;
        scrollBar = Objects[24].GetOrAdd<Slider>();
        namePlates = [.. target.GetBelow<Label>().Select(label => label.Object.Parent!).Distinct()];
        FitScreen();
        Screen.Resized += FitScreen;
    }

    protected override void OnDestroy()
    {
        Screen.Resized -= FitScreen;
        Utils.FreeAndNull(ref cfwCam);
        base.OnDestroy();
    }

    public void VelkSetMapLayer()
    {
        Utils.SetLayer(target, LayerManager.UI3DFxLayer);
        FitScreen();
    }

    /// <summary>The same part of the map stays in sight. A high window shows more above and below, not less at the sides.</summary>
    private void FitScreen()
    {
        var screen = ScaleManager.instance;
        float grown = screen.Scale / scale;
        float heightened = yscal > 0 ? screen.YRate / yscal : 1;
        scale = screen.Scale;
        xscal = screen.XRate;
        yscal = screen.YRate;
        MoveSpeed = 2 * scale;
        zoomSpeed = 3 * scale;
        RightLimit = 650 * xscal;
        LeftLimit = -700 * xscal;
        Uplimit = 780 * scale;
        Downlimit = -660 * scale;
        minFiledValue = 300 * yscal;
        maxFiledValue = 510 * yscal;
        FiledValue *= heightened;
        if (!PlayerCamera.IsAlive())
            return;
        cfwCam!.LocalPosition *= grown;
        cfwCam.Jump();
        SetSize(PlayerCamera.OrthoSize * heightened);
    }

    public override void VelkDoEnable()
    {
        if (cfwCam.IsAlive())
            return;
        cfwCam = new("MapCam");
        PlayerCamera = cfwCam.Add<Camera>();
        PlayerCamera.Mask = LayerManager.GetLayerMask(LayerManager.UI3DFxLayer);
        PlayerCamera.Ortho = true;
        PlayerCamera.Near = -200;
        PlayerCamera.Far = 200;
        cfwCam.Add<EventCamera>().Mask = PlayerCamera.Mask;
        VelkMainSceneLoader.instance.ShowScene(false);
        SetSize(FiledValue = maxFiledValue);
    }

    public override void VelkdoHide()
    {
        base.VelkdoHide();
        VelkRecycle3DObj();
    }

    public override void VelkDeActive() => VelkRecycle3DObj();

    public void VelkRecycle3DObj()
    {
        Utils.FreeAndNull(ref cfwCam);
        PlayerCamera = null;
        VelkUI3DHelper.instance.RecycleAll();
    }

    /// <summary>Names keep their size on the screen, and so stay sharp and readable at every zoom.</summary>
    private void SetSize(float size)
    {
        PlayerCamera!.OrthoSize = size;
        float zoom = Screen.Height / (2 * size);
        mapPanel.Zoom = zoom;
        foreach (var plate in namePlates)
            plate.LocalScale = new(1 / zoom);
        scrollBar.Value = (maxFiledValue - size) / (maxFiledValue - minFiledValue);
    }

    // ---- what the player does ----

    protected override void Update()
    {
        touchMove = default;
        if (!TakesInput || Input.Touches is not [var first, ..])
        {
            grabbed = null;
            return;
        }
        if (first.Phase == TouchPhase.Began)
        {
            hasMoved = false;
            grabbed = Pointer.At(first.Position)?.GetAbove<Wheel>() != null ? first.Position : null;
        }
        if (grabbed == null)
            return;
        hasMoved = isMoveing;
        if (Input.Touches.Count > 1)
            Pinch(first, Input.Touches[1]);
        else
            // What was grabbed stays under the pointer.
            touchMove = first.Delta * (2 * PlayerCamera!.OrthoSize / Screen.Height) / MoveSpeed;
    }

    private void Pinch(Touch one, Touch other)
    {
        if (one.Phase == TouchPhase.Began || other.Phase == TouchPhase.Began)
            (oldPosition1, oldPosition2) = (one.Position, other.Position);
        if (one.Delta == default || other.Delta == default)
            return;
        float alike = Vector2.Dot(Vector2.Normalize(one.Delta), Vector2.Normalize(other.Delta));
        if (alike > MathF.Cos(float.DegreesToRadians(LeastPinchAngle)))
            return;
        distance = one.Delta.Length();
        int gesture = isEnlarge(oldPosition1, oldPosition2, one.Position, other.Position);
        if (gesture != Still)
            ZoomBy((gesture == Closing ? distance : -distance) * zoomSpeed);
        (oldPosition1, oldPosition2) = (one.Position, other.Position);
    }

    private static int isEnlarge(Vector2 old1, Vector2 old2, Vector2 now1, Vector2 now2) =>
        (Vector2.DistanceSquared(now1, now2) - Vector2.DistanceSquared(old1, old2)) switch
        {
            > LeastPinch => Spreading,
            < -LeastPinch => Closing,
            _ => Still,
        };

    private void OnWheel(float notches)
    {
        if (TakesInput)
            ZoomBy(-notches * WheelStep * yscal);
    }

    private void ZoomBy(float change) => FiledValue = Math.Clamp(FiledValue + change, minFiledValue, maxFiledValue);

    protected override void LateUpdate()
    {
        if (!TakesInput)
            return;
        if (FiledValue - PlayerCamera!.OrthoSize is not 0 and var left)
            SetSize(MathF.Abs(left) < 1 ? FiledValue : PlayerCamera.OrthoSize + left * Easing);
        if (touchMove != default)
            Pan();
    }

    /// <summary>A step that reaches a limit ends there.</summary>
    private void Pan()
    {
        var at = cfwCam!.LocalPosition;
        xOffset = -touchMove.X * MoveSpeed;
        yOffset = -touchMove.Y * MoveSpeed;
        if (at.X + xOffset >= RightLimit)
            (xOffset, yOffset) = (RightLimit - at.X, 0);
        else if (at.X + xOffset <= LeftLimit)
            (xOffset, yOffset) = (LeftLimit - at.X, 0);
        if (at.Y + yOffset >= Uplimit)
            (xOffset, yOffset) = (0, Uplimit - at.Y);
        else if (at.Y + yOffset <= Downlimit)
            (xOffset, yOffset) = (0, Downlimit - at.Y);
        cfwCam.LocalPosition = at + new Vector3(xOffset, yOffset, 0);
    }

    /// <summary>Glides to a state. A hidden map has no camera, and stays as it is.</summary>
    public IEnumerator SetStatePos(int stateID)
    {
        if (PlayerCamera is not { Exists: true } camera)
            yield break;
        var from = camera.Object.LocalPosition / scale;
        var to = ConquestTables.Point(ConquestTables.States, stateID, "pos");
        float fromSize = camera.OrthoSize / yscal;
        float toSize = Utils.TryParse(ConquestTables.State(stateID, "size"), fromSize);
        isEnabelMapMove = false;
        for (float start = Clock.Real; camera.Exists && Enabled && Clock.Real - start < MoveSeconds; )
        {
            Show((Clock.Real - start) / MoveSeconds);
            yield return null;
        }
        if (camera.Exists)
            Show(1);
        isEnabelMapMove = true;

        void Show(float part)
        {
            camera.Object.LocalPosition = MyTween.EaseOutQuad(from, to, part) * scale;
            SetSize(FiledValue = float.Lerp(fromSize, toSize, part) * yscal);
        }
    }

    private bool IsLookingAt(int stateID) =>
        PlayerCamera is { Exists: true } camera
        && (camera.Object.LocalPosition / scale - ConquestTables.Point(ConquestTables.States, stateID, "pos")).Length() < 1;

    /// <summary>On the root of the map: a list or a panel in front of it keeps the wheel to itself.</summary>
    private sealed class Wheel : Component, IScrolled
    {
        public Action<float>? Turned;

        public void OnScroll(float notches) => Turned?.Invoke(notches);
    }
}
