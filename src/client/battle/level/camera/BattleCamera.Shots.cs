using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;

namespace Banners.Client;

public sealed partial class BattleCamera
{
    /// <summary>A shot as its table gives it. A bound of the field of view that isn't above 0 is the field of view itself.</summary>
    public sealed record CamSetup(Vector3 Pos, Quaternion Rot, float Fov, float MinFov, float MaxFov, Vector3 Offset);

    /// <summary>One way to look at the field: fixed, or following the player's generals.</summary>
    public abstract class Cam
    {
        public string name = "";

        protected readonly CamSetup setup;
        protected Vector3 pos,
            focusPos,
            focusToPos;
        protected float fov;

        protected Cam(CamSetup setup)
        {
            this.setup = setup;
            pos = setup.Pos;
            fov = setup.Fov;
        }

        public Vector3 Offset => setup.Offset;

        public static Cam? Create(string camType, CamSetup setup)
        {
            Cam? shot = camType switch
            {
                "static" => new CamStatic(setup),
                "giant" => new CamGiant(setup),
                "player_z" => new CamPlayerZ(setup),
                "player_maxmin" => new CamPlayerMaxMin(setup),
                _ => null,
            };
            if (shot == null)
                Log.Error($"not such camType {camType}");
            return shot;
        }

        /// <summary>The same shot, with nothing seen yet.</summary>
        public abstract Cam Clone();

        protected abstract void Update();

        /// <summary>Something else moves the camera, and may leave it there.</summary>
        protected virtual void ResumeFrom(Vector3 cameraPos) { }

        public virtual bool GetActivePlayerMaxMin(out Vector2 min, out Vector2 max) =>
            Level.GetMaxMinOfLiveWujiangPlayers(out min, out max);

        public void UpdateCamera(BattleCamera bc)
        {
            if (IsRunning(bc.lookAt))
            {
                ResumeFrom(bc.pos);
                return;
            }
            Update();
            bc.focusPos = focusPos;
            bc.focusToPos = focusToPos;
            bc.pos = pos;
            bc.Object.Rotation = setup.Rot;
            bc.Lens.FieldOfView = fov;
        }

        public static void TransUpdateCamera(Cam from, Cam to, float t, BattleCamera bc)
        {
            from.Update();
            to.Update();
            bc.focusPos = Vector3.Lerp(from.focusPos, to.focusPos, t);
            bc.pos = Vector3.Lerp(from.pos, to.pos, t);
            bc.focusToPos = bc.pos - bc.focusPos;
            bc.Object.Rotation = Quaternion.Slerp(from.setup.Rot, to.setup.Rot, t);
            bc.Lens.FieldOfView = float.Lerp(from.fov, to.fov, t);
        }

        public float GetCamHalfLenZ(Camera lens) => RoadInView.GetCamLenZISO(lens, Level.RoadMaxX) / 2;
    }

    private sealed class CamStatic(CamSetup setup) : Cam(setup)
    {
        public override Cam Clone() => new CamStatic(setup) { name = name };

        protected override void Update() { }
    }

    /// <summary>Fixed like the other, but its place counts from where along the road the giant was waiting.</summary>
    private sealed class CamGiant(CamSetup setup) : Cam(setup)
    {
        public override Cam Clone() => new CamGiant(setup) { name = name, pos = pos };

        /// <summary>Where along the road this shot looks so that a giant who has left the middle of it keeps his place in the picture.</summary>
        public float FocusOn(Vector2 giant)
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, setup.Rot);
            return giant.Y - giant.X * ahead.Z / ahead.X + setup.Pos.Z + ahead.Z * instance.WorldBossFocusLength;
        }

        protected override void Update()
        {
            if (pos == setup.Pos && Level.GetFrontZPosOfLiveBossEnemy(out float z))
                pos = setup.Pos + Vector3.UnitZ * z;
        }
    }

    /// <summary>Keeps its angle and its distance to the point where its view meets a plane. Stays put when no general lives.</summary>
    private abstract class CamFollowing : Cam
    {
        protected const int Smoothing = 5;

        private bool hasPlayer,
            hasFollowed;
        private Vector2 min,
            max;

        protected CamFollowing(CamSetup setup, Vector3 planeNormal)
            : base(setup)
        {
            var view = new Ray(pos, Vector3.Transform(Vector3.UnitZ, setup.Rot));
            if (view.ToPlane(planeNormal) is not { } distance)
                return;
            focusPos = view.At(distance) with { Y = 0 };
            focusToPos = pos - focusPos;
        }

        public override bool GetActivePlayerMaxMin(out Vector2 min, out Vector2 max)
        {
            min = this.min;
            max = this.max;
            return hasPlayer;
        }

        protected override void ResumeFrom(Vector3 cameraPos) => focusPos = cameraPos - focusToPos;

        protected abstract void Follow(Vector3 middle, float spread);

        protected override void Update()
        {
            hasPlayer = Level.GetMaxMinOfLiveWujiangPlayers(out min, out max);
            if (!hasPlayer)
                return;
            var oldFocus = focusPos;
            float oldFov = fov,
                part = hasFollowed ? Utils.AlphaBydeltaTime(Eagerness) : 1;
            hasFollowed = true;
            Follow(Utils.ToVec3((min + max) / 2) + Offset, Vector2.Distance(min, max));
            focusPos = Vector3.Lerp(oldFocus, focusPos, part);
            fov = float.Lerp(oldFov, fov, part);
            pos = focusPos + focusToPos;
        }
    }

    /// <summary>Follows along the road only.</summary>
    private sealed class CamPlayerZ(CamSetup setup) : CamFollowing(setup, Vector3.UnitY)
    {
        private readonly FloatMeanFilter zFilter = new(Smoothing);

        public override Cam Clone() => new CamPlayerZ(setup) { name = name };

        protected override void Follow(Vector3 middle, float spread) => focusPos.Z = zFilter.Filter(middle.Z);
    }

    /// <summary>Follows the middle of the generals and opens up as they spread.</summary>
    private sealed class CamPlayerMaxMin(CamSetup setup) : CamFollowing(setup, Vector3.UnitX)
    {
        private const float WidestSpread = 15;

        private readonly FloatMeanFilter floatFilter = new(Smoothing);
        private readonly Vec3MeanFilter vec3Filter = new(Smoothing);

        public override Cam Clone() => new CamPlayerMaxMin(setup) { name = name };

        protected override void Follow(Vector3 middle, float spread)
        {
            focusPos = vec3Filter.Filter(middle);
            fov = floatFilter.Filter(float.Lerp(Bound(setup.MinFov), Bound(setup.MaxFov), MathF.Min(1, spread / WidestSpread)));
        }

        private float Bound(float given) => given > 0 ? given : setup.Fov;
    }
}
