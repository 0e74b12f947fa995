/*
 * Pays rewards for the number of stages won in a row within a difficulty. The key of a reward
 * holds both: 1012 stands for difficulty 1 and 12 stages. Load sends the whole table with the next
 * reward of each difficulty, and Claim pays one if Next offers it and Won counts enough stages.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A reward for coming so far in a difficulty. Each is claimed once, and only after the one before it.</summary>
public sealed class PassRewardFeature : IFeature
{
    /// <summary>The stages of a difficulty are counted from the multiple of this that it stands for.</summary>
    private const int Numbers = 1000,
        Difficulties = 3;
    private const int Finest = 5;

    public void Map(Router router) => router.Map<VelkGetPassRewardReq, VelkGetPassRewardResp>("GetPassReward", Claim);

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.nextPassRewardLevelId = Next(c);
        main.sysInfo!.passRewards =
        [
            .. c
                .Rules.Data["srv_passreward"]
                .Rows.Select(row => new VelkPassReward
                {
                    levelId = int.Parse(row.Key),
                    isSpecial = c.Rules.Data["pvepassreward"][row.Key].Int("color") == Finest,
                    rewardItems = [.. row.GoodsIn("goods").Select(goods => goods.Reward)],
                }),
        ];
    }

    private static VelkGetPassRewardResp Claim(Call c, VelkGetPassRewardReq request)
    {
        int level = request.levelId;
        // The row must be looked up first, because Next also returns fillers such as 999 that have
        // no reward. Claim 1012 then needs to be the lowest unclaimed of difficulty 1, with 12
        // stages won there.
        bool claimed =
            c.Rules.Data["srv_passreward"].Find($"{level}") != null
            && Next(c).Contains(level)
            && Won(c, level / Numbers) >= level % Numbers;
        if (claimed)
        {
            c.Player.Campaign.PassRewards.Add(level);
            c.Give(c.Rules.Data["srv_passreward"][$"{level}"].GoodsIn("goods"));
        }
        return new()
        {
            success = claimed,
            nextPassRewardLevelId = Next(c),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }

    /// <summary>For each difficulty; where all have been claimed, a number beyond its stages.</summary>
    private static List<int> Next(Call c)
    {
        var open = c.Rules.Data["srv_passreward"].Rows.Select(row => int.Parse(row.Key)).Except(c.Player.Campaign.PassRewards);
        var byDifficulty = open.ToLookup(level => level / Numbers);
        // The place in the list is the difficulty. With everything claimed the list is 999, 1999,
        // 2999.
        return
        [
            .. Enumerable
                .Range(0, Difficulties)
                .Select(difficulty => byDifficulty[difficulty].DefaultIfEmpty((difficulty + 1) * Numbers - 1).Min()),
        ];
    }

    /// <summary>
    /// Stops at the first stage not yet won, in the order of the rules: with stages 1 to 5 and 7
    /// won, it gives 5.
    /// </summary>
    private static int Won(Call c, int difficulty) =>
        c
            .Rules.Stages.Chapters.Where(chapter => chapter.Difficulty == difficulty)
            .SelectMany(chapter => chapter.Stages)
            .TakeWhile(stage => c.Progress(stage) != null)
            .Count();
}
