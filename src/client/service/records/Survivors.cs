using Banners.Messages;

namespace Banners.Client;

/// <summary>A general in a mode where the dead stay dead.</summary>
public class TongTianWuJiangEx : FormationWuJiangEx
{
    public bool isDead;
}

/// <summary>A general in the endless run, where wounds stay, too.</summary>
public sealed class AlwaysAttackWuJiangEx : TongTianWuJiangEx
{
    public int totalBlood,
        currentBlood;
}

public sealed partial class VelkHttpWrapper
{
    /// <summary>Who is strong enough for a run, the living and the best of them first, and who of the last team still stands.</summary>
    private FormationResp<T> Survivors<T>(int minLevel, List<string> team, Func<WuJiangBase, T> candidate)
        where T : TongTianWuJiangEx
    {
        var all = wuJCache.VelkFindWuJiangs(g => g.isWuJiang && g.level >= minLevel).ConvertAll(g => candidate(g));
        return new()
        {
            leastLevel = minLevel,
            wuJiangs =
            [
                .. all.OrderBy(static c => c.isDead)
                    .ThenByDescending(static c => c.wuJiang.star)
                    .ThenByDescending(static c => c.wuJiang.level),
            ],
            formationWuJiangs = team.FindAll(name => !all.Exists(c => c.isDead && c.wuJiang.name == name)),
        };
    }
}

/// <summary>Who has fallen in a run.</summary>
public static class Runs
{
    public static bool isDead(this VelkTongTianInfo run, string wuJiang) =>
        run.wuJiangs.Find(w => w.name == wuJiang) is { isDead: true };

    public static bool isDead(this VelkGuoGuanInfo run, string wuJiang) => run.deadWuJs.Contains(wuJiang);
}
