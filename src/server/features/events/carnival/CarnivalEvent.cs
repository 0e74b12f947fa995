using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>A row of table srv_carnival that runs today, as one player meets it.</summary>
public sealed record CarnivalEvent(Call Call, Table.Row Rule, CalendarRun Run)
{
    public int Type => Rule.Int("type");

    /// <summary>Its counts and limits start afresh with each day.</summary>
    public bool IsDaily => Rule.Int("daily") == 1;

    /// <summary>The days for which counts and limits hold.</summary>
    public Period Span => IsDaily ? new(Call.Today, Call.Today) : Run.Days;

    public static List<CarnivalEvent> AllRunning(Call c) =>
        [
            .. from rule in c.Rules.Data["srv_carnival"].Rows
            let run = c.Running(Enum.Parse<Occasion>(rule.Key))
            where run != null
            select new CarnivalEvent(c, rule, run),
        ];

    /// <summary>Null when it is over, or when the id is that of another run or another kind.</summary>
    public static CarnivalEvent? Find(Call c, int type, int runId) =>
        AllRunning(c).Find(running => running.Type == type && running.Run.Id == runId);

    public List<Table.Row> RowsIn(string table) => [.. Call.Rules.Data[table].Rows.Where(row => row["event"] == Rule.Key)];

    /// <summary>How often the player has claimed or bought that row.</summary>
    public int Taken(Table.Row row) => Call.Player.Carnival.GetValueOrDefault(Run.Id)?.Rows.GetValueOrDefault(row.Key) ?? 0;

    public void NoteTaken(Table.Row row)
    {
        Call.Player.Carnival.TryAdd(Run.Id, new());
        Call.Player.Carnival[Run.Id].Rows[row.Key] = Taken(row) + 1;
    }
}

public sealed partial class PlayerState
{
    /// <summary>By the ids of the runs that are on.</summary>
    [ProtoMember(1340)]
    public Dictionary<int, CarnivalClaims> Carnival = [];
}

[ProtoContract]
public sealed class CarnivalClaims : Extensible
{
    [ProtoMember(1)]
    public Dictionary<string, int> Rows = [];
}
