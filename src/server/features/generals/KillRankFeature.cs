/*
 * Turns a general's kills into ranks, and ranks into flat additions to life, attack and defence. A
 * request to promote and a request to use one token both check the unlock, add to Kills and then
 * go through TryPromote, which alone raises KillRank here. Table wujiangkill holds one row per
 * rank, keyed by its number, with the total of kills that it needs. Kills are compared with that
 * total and not reduced, so a surplus counts towards the next rank.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Ranks that a general earns with his kills. Those are a running total and are never spent.</summary>
public sealed class KillRankFeature : IFeature
{
    private const string Unlock = "kills";
    private const int Used = 0,
        NoToken = 1,
        TopRank = 2,
        UsedAndPromoted = 4;

    public void Map(Router router)
    {
        router.Map<VelkUpgradeWuJiangKillReq, VelkUpgradeWuJiangKillResp>("UpgradeWuJiangKillLevel", Promote);
        router.Map<VelkUseWuJiangKillItemReq, VelkUseWuJiangKillItemResp>("UseWuJiangKillItem", UseToken);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.wuJiangKillItems = Tokens(c).Kinds;
        var info = main.sysInfo!;
        // The count equals the top rank only while the keys run from 1 without a gap.
        // KillsForNextRank looks for the very next key and would stop at a gap.
        info.maxKillLevel = Ranks(c).Count();
        c.Open(Unlock, (level, stage) => (info.unlockKillLevel, info.unlockKillLevelId) = (level, stage));
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        var gains = GainsOf(owner, general.KillRank);
        bonus.Own.Life += gains.life;
        bonus.Own.Attack += gains.hurt;
        bonus.Own.PhyDefense += gains.normalDefense;
        bonus.Own.MagDefense += gains.magicDefense;
    }

    /// <summary>
    /// Lists all ranks and not just those earned: Grades takes the length of killDetails as the
    /// number of ranks there are.
    /// </summary>
    public void Describe(Call owner, GeneralState general, VelkWuJiang detail)
    {
        detail.killLevel = general.KillRank;
        detail.killNum = general.Kills;
        foreach (var row in Ranks(owner))
        {
            var rank = GainsOf(owner, int.Parse(row.Key));
            rank.killNum = row.Int("needCount");
            detail.killDetails.Add(rank);
        }
    }

    /// <summary>Tokens make up for the kills that are missing. When even all of them are too few, they are used all the same.</summary>
    private static VelkUpgradeWuJiangKillResp Promote(Call c, VelkUpgradeWuJiangKillReq request)
    {
        Call.Require(c.IsUnlocked(Unlock), GameError.Locked);
        var general = c.Owned(request.name);
        if (KillsForNextRank(c, general) is { } needed)
            Cap.Add(ref general.Kills, Tokens(c).Spend(needed - general.Kills));
        bool promoted = TryPromote(c, general);
        // Gains grow in a straight line with the rank, so those of rank 1 are also the difference
        // between any two neighbouring ranks. Without a promotion, rank 0 gives zeros.
        var gained = GainsOf(c, promoted ? 1 : 0);
        return new()
        {
            success = promoted,
            wuJiang = c.Detail(general),
            life = gained.life,
            hurt = gained.hurt,
            normalDefense = gained.normalDefense,
            magicDefense = gained.magicDefense,
            items = c.ChangedStacks(),
        };
    }

    private static VelkUseWuJiangKillItemResp UseToken(Call c, VelkUseWuJiangKillItemReq request)
    {
        Call.Require(c.IsUnlocked(Unlock), GameError.Locked);
        var general = c.Owned(request.wuJiangName);
        var token = Tokens(c)[request.killItemID];
        // Must run before the answer is built, which reads the general and the stack as they are
        // afterwards.
        int status = Use();
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            item = c.Stack(token.name),
        };

        int Use()
        {
            // Asked before the token is taken, so that a general at the top costs the player
            // nothing.
            if (KillsForNextRank(c, general) == null)
                return TopRank;
            if (!c.Take(token.name, 1))
                return NoToken;
            Cap.Add(ref general.Kills, token.exp);
            return TryPromote(c, general) ? UsedAndPromoted : Used;
        }
    }

    /// <summary>
    /// Climbs one rank at most. With needs of 100 and 200, a general of rank 0 with 250 kills gets
    /// rank 1 now and rank 2 at the next request.
    /// </summary>
    private static bool TryPromote(Call c, GeneralState general)
    {
        if (KillsForNextRank(c, general) is not { } needed || general.Kills < needed)
            return false;
        general.KillRank++;
        return true;
    }

    /// <summary>Null at the top.</summary>
    private static int? KillsForNextRank(Call c, GeneralState general) =>
        c.Rules.Data["wujiangkill"].Find($"{general.KillRank + 1}")?.Int("needCount");

    /// <summary>Row 0 only names him who has no rank.</summary>
    private static IEnumerable<Table.Row> Ranks(Call c) => c.Rules.Data["wujiangkill"].Rows.Where(row => row.Key != "0");

    /// <summary>
    /// Leaves killNum unset; Describe fills it in from the table.
    /// </summary>
    private static VelkKillDetail GainsOf(Call c, int rank) =>
        new()
        {
            level = rank,
            life = rank * c.Rules.Whole("killRankLife"),
            hurt = rank * c.Rules.Whole("killRankAttack"),
            normalDefense = rank * c.Rules.Whole("killRankDefense"),
            magicDefense = rank * c.Rules.Whole("killRankDefense"),
        };

    private static Doses Tokens(Call c) => new(c, "srv_killtoken");
}
