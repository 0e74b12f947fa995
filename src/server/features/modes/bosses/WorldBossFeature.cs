/*
 * Keeps a boss who can be fought in the daily hours that srv_hours lists for him. Pray sells a
 * random percentage for gold and stores it in the player's Blessings; Start strengthens the
 * player's side by it before Giants sets up the foe. End reports the damage to the ranking through
 * Giants, and NewDay wipes the blessings. State gathers hours, attempts, rank and blessings for
 * the client and follows each prayer and fight.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

// Bosses, escorts and the idle modes save under the tags 860 to 899.
public sealed partial class PlayerState
{
    /// <summary>Null until he prays on a day.</summary>
    [ProtoMember(860)]
    public Blessings? Blessings;
}

/// <summary>Percent that today's prayers add against the Demon King.</summary>
[ProtoContract]
public sealed class Blessings : Extensible
{
    /// <summary>
    /// A percentage as Pray draws it, 15 for 15 percent. It stays 0 when only life was prayed for,
    /// which leaves the attack as it is.
    /// </summary>
    [ProtoMember(1)]
    public double Attack;

    [ProtoMember(2)]
    public double Life;
}

/// <summary>The Demon King: everybody strikes at him twice a day, and the next day's mail pays by the sum and the rank.</summary>
public sealed class WorldBossFeature : IFeature
{
    private const string Key = "worldboss",
        Fight = "startMoWang",
        Boss = "wujiang_bosszhangjiao";

    /// <summary>
    /// The values of buffType in a prayer. Pray refuses others before it takes gold.
    /// </summary>
    private const int ForAttack = 1,
        ForLife = 2;

    public void Map(Router router)
    {
        router.Map<VelkMoWangReq, VelkMoWangResp>("LoadMoWangResp", (c, _) => State(c));
        router.Map<VelkMoWangBuffReq, VelkMoWangBuffResp>("MoWangBuff", Pray);
        router.Map<VelkStartMoWangReq, LevelInfo>(Fight, Start);
        router.Map<VelkMoWangBattleEndReq, VelkMoWangBattleEndResp>("MoWangBattleEnd", End);
        router.Map<VelkSingleRankReq, VelkSingleRankResp>("GetMoWangRank", Best);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // A feature that is never unlocked leaves its fields in the main reply unset.
        if (c.Rules.Unlock(Key).Level == Rules.Never)
            return;
        c.Open(Key, (level, stage) => (main.sysInfo!.unlockMoWangLevel, main.sysInfo.unlockMoWangLevelId) = (level, stage));
        main.mowang = State(c);
        main.mowangRewards = RankRewardFeature.RecordsOf(Ranking.Of(c, Key));
    }

    public void NewDay(Call c) => c.Player.Blessings = null;

    private static Attempts Fights(Call c) => new(c, Key, c.Rules.Whole("worldBossFights"));

    /// <summary>
    /// Being unlocked and being within the hours are both needed, to pray as well as to fight.
    /// </summary>
    private static bool IsOpen(Call c) => c.IsUnlocked(Key) && OpenHours.AreOn(c, Key);

    private static VelkMoWangBuffResp Pray(Call c, VelkMoWangBuffReq request)
    {
        // The payment stands last, so a wrong type, a closed hour or a lack of attempts costs no
        // gold.
        bool heard =
            request.buffType is ForAttack or ForLife
            && IsOpen(c)
            && Fights(c).Left > 0
            && c.Take(Purse.Gold, c.Rules.Whole("blessingPrice"));
        if (heard)
        {
            var blessings = c.Player.Blessings ??= new();
            // The upper bound of Next is exclusive, hence the + 1: limits of 10 and 20 call
            // Next(10, 21) and can give 20 itself.
            int percent = c.Random.Next(c.Rules.Whole("leastBlessing"), c.Rules.Whole("mostBlessing") + 1);
            // A new prayer replaces the old percentage of its type, even by a lower one, and
            // leaves the other type alone.
            if (request.buffType == ForAttack)
                blessings.Attack = percent;
            else
                blessings.Life = percent;
        }
        return new()
        {
            success = heard,
            moWangResp = State(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static LevelInfo Start(Call c, VelkStartMoWangReq request)
    {
        Call.Require(IsOpen(c), GameError.Locked);
        Call.Require(Fights(c).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseSkillIds));
        // Must come before Giants.Start, which measures the giant's life by the blows of this
        // side. Life 0 and attack 15 give the factors 1 and 1.15.
        if (c.Player.Blessings is { } blessings)
            own.Scale(1 + blessings.Life / 100, 1 + blessings.Attack / 100);
        return Giants.Start(c, Fight, BattleMode.WorldBoss, Boss, own);
    }

    private static VelkMoWangBattleEndResp End(Call c, VelkMoWangBattleEndReq request)
    {
        var ranking = Ranking.Of(c, Key);
        bool counted = Giants.End(c, Fight, request.hurt, Fights(c), ranking);
        // Only a fight that was settled and took an attempt counts as a deed.
        if (counted)
            c.Did(Deed.WorldBoss);
        return new()
        {
            success = counted,
            totalHurt = Cap.Int(ranking.Own),
            moWangResp = State(c),
        };
    }

    private static VelkSingleRankResp Best(Call c, VelkSingleRankReq request) =>
        new() { players = c.IsUnlocked(Key) ? Ranking.Of(c, Key).Standings().Rows(request.count) : [] };

    private static VelkMoWangResp State(Call c)
    {
        var hours = OpenHours.Of(c, Key);
        // The reply has room for two stretches, so the first and the last row are sent. With a
        // single row both are the same; the table needs at least one for this feature.
        var (first, second) = (hours[0], hours[^1]);
        var fights = Fights(c);
        // Both kinds of prayer share one pair of limits and one price, which is why these values
        // are sent twice.
        int least = c.Rules.Whole("leastBlessing");
        int most = c.Rules.Whole("mostBlessing");
        int price = c.Rules.Whole("blessingPrice");
        return new()
        {
            timesup = OpenHours.AreOn(c, Key),
            isunlocked = c.IsUnlocked(Key),
            startTime = first.UntilStart(c),
            endTime = first.UntilEnd(c),
            startTimeStr = first.From,
            endTimeStr = first.To,
            secondStartTime = second.UntilStart(c),
            secondEndTime = second.UntilEnd(c),
            secondStartTimeStr = second.From,
            secondEndTimeStr = second.To,
            myRank = Giants.RankIn(c, Ranking.Of(c, Key)),
            leaveCount = fights.Left,
            totalCount = fights.PerDay,
            formation = c.Formation(c.SavedTeam(Fight)),
            attackLowerLimit = least,
            attackHigherLimit = most,
            attackMoney = price,
            lifeLowerLimit = least,
            lifeHigherLimit = most,
            lifeMoney = price,
            buffValueAttack = c.Player.Blessings?.Attack ?? 0,
            buffValueLife = c.Player.Blessings?.Life ?? 0,
        };
    }
}
