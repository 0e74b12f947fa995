using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>The order of an arena in which winners take the places of losers. Places count from 1.</summary>
[ProtoContract]
public sealed class Places : Extensible
{
    [ProtoMember(1)]
    private List<string> _order = [];

    /// <summary>When the rivals were last sorted.</summary>
    [ProtoMember(2)]
    private int _day;

    public int Count => _order.Count;

    /// <summary>The id of who stands there.</summary>
    public string this[int place] => _order[place - 1];

    /// <summary>At first it holds the rivals.</summary>
    public static Places Of(Call c, string arena)
    {
        var places = AsLeft(c, arena);
        if (places._day != c.Today)
            places.SortRivals(c, arena);
        return places;
    }

    /// <summary>The place of a real player, which no sorting of the rivals changes: it wakes none of them.</summary>
    public static int OfPlayer(Call c, string arena) => AsLeft(c, arena).PlaceOf(c.Player.Id);

    private static Places AsLeft(Call c, string arena) => c.Shared<Places>($"places/{arena}");

    /// <summary>The best as the client is sent them, without their generals.</summary>
    public List<VelkRankPlayerInfo> Rows(Call c, int count) =>
        [
            .. _order
                .Take(Math.Min(count, Standings.MostRows))
                .Select((id, index) => new VelkRankPlayerInfo { playerBaseInfo = c.Other(id)!.Card(), rank = index + 1 }),
        ];

    /// <summary>0 before his first fight.</summary>
    public int PlaceOf(string id) => _order.IndexOf(id) + 1;

    /// <summary>An attacker who has no place yet enters last; one who has won against a higher place swaps with it.</summary>
    public void Fought(string attacker, string defender, bool won)
    {
        if (!_order.Contains(attacker))
            _order.Add(attacker);
        int from = _order.IndexOf(attacker),
            to = _order.IndexOf(defender);
        if (won && to >= 0 && to < from)
            (_order[from], _order[to]) = (defender, attacker);
    }

    /// <summary>Rivals don't fight each other: each day they are dealt anew into the places that rivals hold.</summary>
    private void SortRivals(Call c, string arena)
    {
        _day = c.Today;
        var chance = c.Seeded("places", arena, c.Today);
        var rivals = new Queue<string>(
            Rivals.All(c).OrderByDescending(rival => rival.Power * (0.98 + 0.04 * chance.NextDouble())).Select(rival => rival.Id)
        );
        _order = _order.Count == 0 ? [.. rivals] : _order.ConvertAll(id => Rivals.IsRival(id) ? rivals.Dequeue() : id);
    }
}
