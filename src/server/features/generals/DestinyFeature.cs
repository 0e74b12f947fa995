/*
 * Handles bonds between generals, which strengthen their members and can be raised at no cost.
 * Read splits each bond row into one DestinyRule per member, and every such copy is raised on its
 * own. The player's state stores only raised levels, and LevelOf supplies 1 for the rest.
 * HaveStars serves both as the ownership test, with 0 stars, and as the condition for a raise.
 * Bonus applies the level to the general in battle, while Record describes it to the client.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    /// <summary>By the id of each destiny that has been raised above its first level.</summary>
    [ProtoMember(650)]
    public Dictionary<int, int> DestinyLevels = [];
}

/// <summary>One member's copy of a bond: each has its own id and level. The gains are those of one level.</summary>
public sealed record DestinyRule(int Id, string Owner, string[] Members, string Name, int Attack, int Life, int Crit, int Power)
{
    /// <summary>
    /// Five members at most fit into the ten ids reserved per bond, so the ids of neighbouring rows
    /// can't collide.
    /// </summary>
    private const int MostMembers = 5,
        IdsOfABond = 10;

    public static IEnumerable<DestinyRule> Read(Table.Row row)
    {
        string[] members =
        [
            .. Enumerable.Range(1, MostMembers).Select(place => row[$"wujiang{place}"]).Where(name => name != ""),
        ];
        // Row 12 with three members gives the ids 120, 121 and 122. The place counts only filled
        // names, and DestinyLevels is keyed by these ids, so reordering a row's members would
        // assign saved levels to other generals.
        return members.Select(
            (owner, place) =>
                new DestinyRule(
                    int.Parse(row.Key) * IdsOfABond + place,
                    owner,
                    members,
                    row["name"],
                    row.Int("hurt"),
                    row.Int("life"),
                    row.Int("crit"),
                    row.Int("fight")
                )
        );
    }
}

/// <summary>Bonds between generals. One works while all its members are owned, and deepens for free as their stars rise.</summary>
public sealed class DestinyFeature : IFeature
{
    private const int Raised = 0,
        MemberMissing = 1,
        TooFewStars = 2,
        TopLevel = 3;

    /// <summary>
    /// Indexed by level minus one: the first level shows the bare name.
    /// </summary>
    private static readonly string[] Numerals = ["", " II", " III", " IV", " V", " VI", " VII"];

    public void Map(Router router) => router.Map<VelkDestinyUpReq, VelkDestinyUpResp>("addwujiangDestiny", Raise);

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.sysInfo!.destinyMaxLevel = MaxLevel(c);
        main.sysInfo.destinyItems = [.. All(c).Select(destiny => Record(c, destiny))];
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        // Asking for 0 stars only tests that all members are owned. Stars are checked when
        // raising, not here.
        foreach (var destiny in owner.Rules.Destinies[general.Name].Where(destiny => HaveStars(owner, destiny, 0)))
        {
            // Gains grow linearly: an Attack of 5 at level 3 adds 15. Crit counts for both
            // critical hits and the defense against them.
            int level = LevelOf(owner, destiny);
            bonus.Rated.AttackPercent += level * destiny.Attack;
            bonus.Rated.LifePercent += level * destiny.Life;
            bonus.Rated.Crit += level * destiny.Crit;
            bonus.Rated.CritDefense += level * destiny.Crit;
            bonus.PowerPercent += level * destiny.Power;
        }
    }

    private static VelkDestinyUpResp Raise(Call c, VelkDestinyUpReq request)
    {
        var destiny = All(c).FirstOrDefault(destiny => destiny.Id == request.id) ?? throw new GameError(GameError.NoItem);
        int next = LevelOf(c, destiny) + 1;
        // The next level equals the stars that each member needs: going from level 2 to 3 requires
        // three stars from all. Ownership is tested first so that a missing member isn't reported
        // as too few stars.
        int status =
            next > MaxLevel(c) ? TopLevel
            : !HaveStars(c, destiny, 0) ? MemberMissing
            : !HaveStars(c, destiny, next) ? TooFewStars
            : Raised;
        if (status == Raised)
            c.Player.DestinyLevels[destiny.Id] = next;
        return new() { status = status, destiny = Record(c, destiny) };
    }

    private static IEnumerable<DestinyRule> All(Call c) => c.Rules.Destinies.SelectMany(ofGeneral => ofGeneral);

    private static int MaxLevel(Call c) => c.Rules.Whole("destinyLevels");

    private static int LevelOf(Call c, DestinyRule destiny) => c.Player.DestinyLevels.GetValueOrDefault(destiny.Id, 1);

    /// <summary>False too while one of them is not owned.</summary>
    private static bool HaveStars(Call c, DestinyRule destiny, int stars) =>
        Array.TrueForAll(destiny.Members, member => c.Player.General(member)?.Star >= stars);

    private static VelkDestiny Record(Call c, DestinyRule destiny)
    {
        int level = LevelOf(c, destiny);
        return new()
        {
            id = destiny.Id,
            wuJiang = destiny.Owner,
            wuJiangs = [.. destiny.Members],
            currentdestinyLv = At(level),
            nextdestinyLv = level < MaxLevel(c) ? At(level + 1) : null,
        };

        // Beyond the listed numerals the lookup gives null, which adds nothing to the name.
        VelkDestinyLvItem At(int lv) =>
            new()
            {
                lv = lv,
                name = c.Text(destiny.Name) + Numerals.ElementAtOrDefault(lv - 1),
                hurt = lv * destiny.Attack,
                life = lv * destiny.Life,
                crit = lv * destiny.Crit,
                defCrit = lv * destiny.Crit,
                fight = lv * destiny.Power,
            };
    }
}
