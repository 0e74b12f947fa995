/*
 * Turns the type and list of measures in a skill's data into a shape that can be tested for hits.
 * CreateRangeBox checks the number of measures before it reads them, and the shape it returns
 * still needs SetPivot before a test.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client.LocalUtils.AdditionalMath;

/// <summary>Areas of skills as the server describes them.</summary>
public static class ParamBoxes
{
    /// <summary>
    /// Types already logged as too short, so that each is reported once and not at every use.
    /// </summary>
    private static readonly HashSet<int> reported = [];

    /// <summary>A copy of its own.</summary>
    public static ParamBoxData? Create(ParamBoxData? from) =>
        from == null ? null : new() { type = from.type, param = [.. from.param] };

    /// <summary>Null when the data describes no area; callers then find nobody in it.</summary>
    public static RangeBox2D? CreateRangeBox(this ParamBoxData data)
    {
        var p = data.param;
        // A type not listed needs 0, passes the check and ends as null without a log entry.
        int needed = data.type switch
        {
            ParamBoxData.TYPE_CIRCLE or ParamBoxData.TYPE_SEMICIRCLE or ParamBoxData.TYPE_SECTOR90 => 1,
            ParamBoxData.TYPE_AABB or ParamBoxData.TYPE_RECT => 2,
            ParamBoxData.TYPE_SECTOR => 3,
            _ => 0,
        };
        if (p.Count < needed)
        {
            if (reported.Add(data.type))
                Log.Error($"an area of type {data.type} has {p.Count} of {needed} measures: it reaches nobody");
            return null;
        }
        // Sector2D takes angle, inner and outer radius, so the half and quarter circles pass 0 as
        // the inner one.
        return data.type switch
        {
            ParamBoxData.TYPE_CIRCLE => new Circle2D(p[0]),
            ParamBoxData.TYPE_SECTOR => new Sector2D(p[0], p[1], p[2]),
            ParamBoxData.TYPE_AABB => new AABB2D(p[0], p[1]),
            ParamBoxData.TYPE_RECT => new Rectangle2D(p[0], p[1]),
            ParamBoxData.TYPE_SEMICIRCLE => new Sector2D(180, 0, p[0]),
            ParamBoxData.TYPE_SECTOR90 => new Sector2D(90, 0, p[0]),
            _ => null,
        };
    }
}
