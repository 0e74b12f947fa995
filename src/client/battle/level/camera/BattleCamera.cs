using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using static Banners.Client.LevelBehaviour;

namespace Banners.Client;

/// <summary>
/// The one camera of every battle. Its routines work on a base position and a focus; zoom and shake are added at the end
/// of each frame.
/// </summary>
public sealed partial class BattleCamera : SingletonBehaviour<BattleCamera>
{
    public enum CamMode
    {
        PVP,
        Boss,
        PVE,
    }

    private const float UsualFocusLength = 20;

    // How far from two teams the camera stands before they meet, and afterwards.
    private const float TeamsApart = 18,
        TeamsMet = 14;

    // The camera looks over their heads: more is to be seen behind them than on the ground before them.
    private static readonly Vector3 OverTeams = new(0, 1.2f, 0);

    // The middle of a crowd leaps when somebody falls or is carried off. So many times its distance the camera goes in a second.
    private const float Eagerness = 4,
        GiantEagerness = 1.2f;

    private readonly Vec3MeanFilter vec3Filter = new(5);
    private Cam? nowCam;
    private CamSeqDict? nowCamSeqDict;
    private Vector3 pos,
        focusPos,
        focusToPos;
    private CamMode camMode;

    /// <summary>From its opening on, until somebody stands before the camera as the winner.</summary>
    private bool ShowsFight
    {
        get => Lens.ShowsCrowd;
        set => Lens.ShowsCrowd = value;
    }

    /// <summary>Names the table of sequences and the winner's shot.</summary>
    private string? camTheme;

    public Vector3 FocusPos => focusPos;

    public Vector3 Pos
    {
        get => pos - Utils.ToVec3(Sight) * steppedBack;
        set => (pos, steppedBack) = (value, 0);
    }

    /// <summary>How far ahead of the camera a great boss stands. He sets it himself.</summary>
    public float WorldBossFocusLength { get; set; } = UsualFocusLength;

    /// <summary>While it is set, the opening holds its first shot.</summary>
    public bool CamSeqWait
    {
        get => nowCamSeqDict?.WaitFlag ?? false;
        set => nowCamSeqDict?.WaitFlag = value;
    }

    /// <summary>
    /// Half the length of road on the screen; without a shot, all of it counts as seen. Foes enter by it: what the camera does only
    /// for the sake of the picture must not change the fight.
    /// </summary>
    public float CamHalfLenZ
    {
        get
        {
            if (nowCam == null)
                return float.MaxValue;
            var (place, lowered) = (Object.Position, Lens.Lowered);
            (Object.Position, Lens.Lowered) = (pos + Object.Forward * zoomDist, 0);
            float half = nowCam.GetCamHalfLenZ(Lens);
            (Object.Position, Lens.Lowered) = (place, lowered);
            return half;
        }
    }

    private Camera Lens => camera!;

    /// <summary>A battlefield is on the screen.</summary>
    public static bool IsOpen => instance is { Exists: true, Enabled: true };

    private static LevelBehaviour Level => LevelBehaviour.instance;

    public float GetInvisibleBeginZ() => focusPos.Z - CamHalfLenZ;

    public float GetInvisibleEndZ() => focusPos.Z + CamHalfLenZ;

    public static CamMode GetCamMode(Mode mode) =>
        IsPVPLike(mode) ? CamMode.PVP
        : IsWorldBoss(mode) ? CamMode.Boss
        : CamMode.PVE;

    public void Init(Mode mode, string camTheme)
    {
        this.camTheme = camTheme;
        Lens.FieldOfView = 38;
        Lens.Near = 0.1f;
        Lens.Far = 800;
        Lens.Clear = Camera.Clearing.Sky;
        camMode = GetCamMode(mode);
        if (camMode == CamMode.PVP)
            LookDownOnTeams(mode);
        rotateInfo = CamRotationInfo.GetInfo(mode);
        zoomInfo = CamZoomInfo.GetInfo(mode);
    }

    /// <summary>Shows the battle, unless it is shown already.</summary>
    /// <param name="openWait">The first shot is held until <see cref="CamSeqWait"/> is cleared.</param>
    public void Open(bool openWait)
    {
        if (Lens.Enabled)
            return;
        Lens.Enabled = Enabled = true;
        ShowsFight = true;
        StartCamera(openWait);
        Place();
        Object.Jump();
    }

    public void Close()
    {
        ClearStates();
        Lens.Enabled = Enabled = false;
        WorldBossFocusLength = UsualFocusLength;
    }

    /// <summary>Stops everything that moves the camera; it stays where it is.</summary>
    public void ClearStates()
    {
        StopAll();
        ShowsFight = false;
        nowCam = null;
        nowCamSeqDict = null;
        camTheme = null;
        zoomDist = steppedBack = forEdge = 0;
        shakeOffSet = Vector3.Zero;
        lastFocusPos = null;
        closeupTarget = null;
        lastPinch = null;
        Utils.SetTimeScale(1);
    }

    protected override void LateUpdate()
    {
        Lower();
        StepBack();
        Place();
    }

    private void Place()
    {
        if (camMode == CamMode.PVE && nowCam == null)
            return;
        Object.Position = Pos + Object.Forward * zoomDist + shakeOffSet;
    }

    private void LookDownOnTeams(Mode mode)
    {
        if (mode == Mode.PVE_SHOWSKILL)
        {
            Object.Rotation = Angles.Turn(35, 315, 0);
            bool shoots = Level.GetWarriorData(Soldier.CampType.Red) is [{ rangeSpeed1: > 0 }, ..];
            pos = new(9.5f, 10, shoots ? -14.5f : -10.5f);
            var view = new Ray(pos, Object.Forward);
            focusPos = view.At(view.ToPlane(Vector3.UnitY) ?? 0);
        }
        else
        {
            // Low and from the side, so that faces are seen, and the stands behind them.
            Object.Rotation = Angles.Turn(20, 291, 0);
            focusPos = OverTeams;
            pos = focusPos - Object.Forward * TeamsApart;
        }
        Object.Position = pos;
        focusToPos = pos - focusPos;
    }

    private void MoveFocus(Vector3 to)
    {
        focusPos = to;
        pos = focusPos + focusToPos;
    }

    // A routine may end in its very first step, before its handle is stored: a slot is busy only while its routine runs.
    private static bool IsRunning(Routine? slot) => slot is { Ended: false };
}
