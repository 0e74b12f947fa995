using System.Globalization;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>What has happened in a legion. It lies apart from the legion, which every request of a member reads.</summary>
[ProtoContract]
public sealed class LegionLog : Extensible
{
    private const int MostLines = 100;

    /// <summary>The newest first.</summary>
    [ProtoMember(1)]
    public List<LegionLogLine> Lines = [];

    /// <param name="key">A row of table srv_legionword, whose places the values fill.</param>
    /// <param name="values">The cell of a text column is read in the language of the reader.</param>
    public static void Note(Call c, Legion legion, long moment, string key, params object[] values)
    {
        var lines = Of(c, legion).Lines;
        var line = new LegionLogLine
        {
            Moment = moment,
            Key = key,
            Values = [.. values.Select(value => $"{value}")],
        };
        lines.Insert(lines.TakeWhile(later => later.Moment > moment).Count(), line);
        if (lines.Count > MostLines)
            lines.RemoveAt(MostLines);
    }

    internal static List<VelkLegionLogVal> Rows(Call c, Legion legion)
    {
        var rows = new List<VelkLegionLogVal>();
        // By the clock that stands beside the lines: the game's day was another where the zone's clock has moved since.
        foreach (var day in Of(c, legion).Lines.GroupBy(line => c.Realm.ClockAt(line.Moment).Date))
        {
            rows.Add(new() { date = day.Key.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) });
            foreach (var line in day)
                rows.Add(
                    new()
                    {
                        date = $"{c.Realm.ClockAt(line.Moment):HH:mm}",
                        content = c.LegionWord(line.Key, [.. line.Values.Select(c.Text)]),
                    }
                );
        }
        return rows;
    }

    private static LegionLog Of(Call c, Legion legion) => c.Shared<LegionLog>($"legionlog/{legion.Id}");
}

[ProtoContract]
public sealed class LegionLogLine : Extensible
{
    [ProtoMember(1)]
    public long Moment;

    [ProtoMember(2)]
    public string Key = "";

    [ProtoMember(3)]
    public List<string> Values = [];
}
