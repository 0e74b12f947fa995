/*
 * Turns table rows into shots and settings: shots are found by name, zoom and rotation by battle
 * mode, the winner's shot by theme. Lookups go through Row.Of, which gives null when the table or
 * the row is missing, and the callers pass that null on. For zoom and rotation, null also means
 * that the mode does not allow the gesture.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.LevelBehaviour;
using static Banners.Client.LocalUtils.Animations.MyTween;

namespace Banners.Client;

// The camera's tables. Their cells are read by position.
public sealed partial class BattleCamera
{
    public sealed record CamZoom(float minZoomDist, float maxZoomDist, float speed, TweenType tweenType);

    /// <summary>Degrees: x around the focus, y down from the vertical.</summary>
    public sealed record CamRotation(float minX, float maxX, float minY, float maxY, TweenType tweenType);

    public sealed record CamSpecWin(
        Vector3 playerPos,
        Quaternion playerRot,
        Vector3 camPos,
        Quaternion camRot,
        float camFov,
        float rotAngle,
        float rotSec
    );

    public static class CamDict
    {
        public static Cam? NewInstance(string camName)
        {
            if (Row.Of("cam_def", camName) is not { } row)
            {
                Log.Error($"no shot {camName} in cam_def");
                return null;
            }
            // Cells 1 to 3 are the place, 4 to 6 the angles, 10 to 12 the offset. Without cells 7
            // to 9 the field of view is 40 and both its bounds are 0, which stands for that same
            // 40.
            var shot = Cam.Create(
                row.Text(0),
                new(row.Point(1), row.Turn(4), row.Number(7, 40), row.Number(8), row.Number(9), row.Point(10))
            );
            // For an unknown type Create has logged the error and given null, which goes on to the
            // caller.
            shot?.name = camName;
            return shot;
        }
    }

    public static class CamZoomInfo
    {
        public static bool IsZoomable(Mode mode) => GetInfo(mode) != null;

        /// <summary>
        /// The key is the name of the enum member, so renaming a Mode without renaming its row
        /// turns zooming off for it.
        /// </summary>
        public static CamZoom? GetInfo(Mode mode) =>
            Row.Of("cam_zoom", mode.ToString()) is { } row
                ? new(row.Number(0), row.Number(1), row.Number(2), row.Easing(3))
                : null;
    }

    public static class CamRotationInfo
    {
        public static bool IsRotatable(Mode mode) => GetInfo(mode) != null;

        public static CamRotation? GetInfo(Mode mode) =>
            Row.Of("cam_rotation", mode.ToString()) is { } row
                ? new(row.Number(0), row.Number(1), row.Number(2), row.Number(3), row.Easing(4))
                : null;
    }

    public static class CamSpecWinDict
    {
        public static CamSpecWin? Get(string? camTheme) =>
            Row.Of("cam_spec_win", camTheme ?? "") is { } row
                ? new(row.Point(0), row.Turn(3), row.Point(6), row.Turn(9), row.Number(12, 30), row.Number(13), row.Number(14))
                : null;
    }

    private sealed class Row(string[] cells)
    {
        public static Row? Of(string table, string key) =>
            ResTableContainer.GetTable(table)?.GetRowAll(key) is { } cells ? new(cells) : null;

        /// <summary>
        /// A row may be shorter than its reader expects: cell 7 of a five-cell row reads as empty
        /// text.
        /// </summary>
        public string Text(int at) => at < cells.Length ? cells[at] : "";

        public float Number(int at, float byDefault = 0) => Utils.TryParse(Text(at), byDefault);

        public Vector3 Point(int at) => new(Number(at), Number(at + 1), Number(at + 2));

        public Quaternion Turn(int at) => Angles.Turn(Point(at));

        public TweenType Easing(int at) => Text(at) == "" ? TweenType.EaseInQuad : Utils.ParseEnum<TweenType>(Text(at));
    }
}
