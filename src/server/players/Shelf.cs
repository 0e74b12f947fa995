using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// A save may hold generals and goods that the tables no longer have. They lie here, where neither server nor client meets them,
/// and return when the tables have them again.
/// </summary>
[ProtoContract]
public sealed class Shelf : Extensible
{
    [ProtoMember(1)]
    public List<GeneralState> Generals = [];

    [ProtoMember(2)]
    public Dictionary<string, long> Goods = [];

    internal static void Sort(Call c)
    {
        var player = c.Player;
        // Top-ups once could overflow.
        if (player.Shop.VipPoints < 0)
            player.Shop.VipPoints = Cap.Most;
        SortGoods(c, player);
        Sort(player.Generals, player.Shelf.Generals, general => c.Rules.Knows(general.Name));
        if (player.Shelf.Generals.Count > 0)
            CloseRanks(c, player);
        // His level may ask for less experience than when he gathered his.
        foreach (var general in player.Generals)
            if (general.Exp >= c.Rules.Level(general.Level).GeneralExp)
                c.GainExp(general, 0);
        foreach (var feature in c.Realm.Features)
            feature.Shelve(c);
    }

    /// <summary>Moves what is not known from the things in use to those put aside, and what is known back.</summary>
    public static void Sort<T>(List<T> inUse, List<T> aside, Predicate<T> isKnown)
    {
        if (aside.Count == 0 && inUse.TrueForAll(isKnown))
            return;
        var all = inUse.Concat(aside).ToLookup(thing => isKnown(thing));
        inUse.Clear();
        inUse.AddRange(all[true]);
        aside.Clear();
        aside.AddRange(all[false]);
    }

    private static void SortGoods(Call c, PlayerState player)
    {
        Move(player.Goods, player.Shelf.Goods, known: false);
        Move(player.Shelf.Goods, player.Goods, known: true);

        void Move(Dictionary<string, long> from, Dictionary<string, long> to, bool known)
        {
            foreach (var (name, count) in from)
                if (c.Rules.Knows(name) == known && from.Remove(name))
                    to[name] = count;
        }
    }

    /// <summary>The client needs somebody in the formation and a head to show.</summary>
    private static void CloseRanks(Call c, PlayerState player)
    {
        if (player.Generals.Count == 0)
            c.Give(c.Rules.Data["srv_start"].Rows.First(row => row.Key.StartsWith("wujiang_", StringComparison.Ordinal)).Key, 1);
        player.Formation.RemoveAll(name => name != "" && player.General(name) == null);
        if (player.Formation.TrueForAll(name => name == ""))
            player.Formation = [player.Generals[0].Name];
        if (player.General(player.Head) == null)
            player.Head = player.Generals[0].Name;
    }
}
