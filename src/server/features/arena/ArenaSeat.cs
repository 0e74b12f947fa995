using ProtoBuf;

namespace Banners.Server;

// Ladder and cross-server arena save under the tags 700 to 739.
public sealed partial class PlayerState
{
    /// <summary>By the keys of table srv_arena.</summary>
    [ProtoMember(700)]
    public Dictionary<string, SeatState> Seats = [];

    [ProtoMember(701, IsRequired = true)]
    public Refilling CrossAttempts = new();

    [ProtoMember(702)]
    public CrossMatch? CrossMatch;
}

[ProtoContract]
public sealed class SeatState : Extensible
{
    [ProtoMember(1)]
    public long RestsUntil;

    /// <summary>Whom he may challenge.</summary>
    [ProtoMember(2)]
    public List<string> Offered = [];
}

/// <summary>One player in an arena of table srv_arena: his rest after a defeat, whom he was offered, and his records.</summary>
public class ArenaSeat(Call c, string key)
{
    protected Call C => c;
    protected string Key => key;
    protected Table.Row Rule => c.Rules.Data["srv_arena"][key];

    public bool IsOpen => c.IsUnlocked(key);
    public FightLog Log => new(c, key);

    /// <summary>In milliseconds.</summary>
    public long RestLeft => c.Until(Saved?.RestsUntil ?? 0);
    public int RestPrice => Rule.Int("restPrice");

    protected IReadOnlyList<string> Offered
    {
        get => Saved?.Offered ?? [];
        set => State.Offered = [.. value];
    }

    // Looking at an arena saves nothing.
    private SeatState? Saved => c.Player.Seats.GetValueOrDefault(key);
    private SeatState State => Saved ?? (c.Player.Seats[key] = new());

    /// <summary>Sells the rest of a rest.</summary>
    public bool EndRest()
    {
        if (RestLeft == 0 || !c.Take(Purse.Gold, RestPrice))
            return false;
        State.RestsUntil = 0;
        return true;
    }

    protected void BeginRest() => State.RestsUntil = c.Now + Rule.Int("restSeconds") * 1000L;

    /// <summary>For the attacks that nobody watches.</summary>
    protected Random ChanceOf(int day, int attack) => c.Seeded("attack", c.Player.Id, key, day, attack);
}
