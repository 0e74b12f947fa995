using ProtoBuf;

namespace Banners.Server;

/// <summary>What the calendar, the rivals and the rankings remember of a zone.</summary>
[ProtoContract]
public sealed class ZoneState : Extensible
{
    /// <summary>The day on which its first role was made.</summary>
    [ProtoMember(1)]
    public int FirstDay;

    /// <summary>Power of the strongest rival. It never falls.</summary>
    [ProtoMember(2)]
    public int TopRival;

    /// <summary>False while the rivals wait to be made, or to be made stronger.</summary>
    [ProtoMember(3)]
    public bool RivalsReady;

    /// <summary>Rankings whose rewards are still to be sent.</summary>
    [ProtoMember(4)]
    public List<OpenRanking> OpenRankings = [];

    internal static ZoneState Of(Call c)
    {
        var zone = c.Shared<ZoneState>("zone");
        if (zone.FirstDay == 0)
            zone.Found(c);
        if (c.Realm.ForcedFirstDay is { } forced)
            zone.FirstDay = forced;
        return zone;
    }

    /// <summary>A save may have players from before zones had a record.</summary>
    private void Found(Call c)
    {
        FirstDay = c.Today;
        foreach (var row in c.Database.Players(c.Zone, rivals: false))
        {
            var player = c.Other(row.Id)!;
            FirstDay = Math.Min(FirstDay, c.Realm.DayOf(player.Player.Created));
            Leaderboards.Enter(player, player.FightPower());
        }
    }
}

[ProtoContract]
public sealed class OpenRanking : Extensible
{
    [ProtoMember(1)]
    public string Key = "";

    [ProtoMember(2)]
    public int FirstDay;

    [ProtoMember(3)]
    public int LastDay;
}
