using Banners.Messages;

namespace Banners.Client;

// The team that fights, and what the screens need that arrange one.
public sealed partial class VelkHttpWrapper
{
    public const int TeamSize = 5;

    public VelkFormation BattleFormation => wuJCache.formation;
    public VelkFormation PVPBattleFormation => pvpCache.pvpInfo.formation;
    public int FormationFight => VelkGetFormationFight(BattleFormation);

    public int VelkGetFormationFight(VelkFormation formation) => formation.wuJiangs.Sum(name => VelkGetWuJiang(name)?.Fight ?? 0);

    /// <summary>
    /// A saved team as it is proposed for its next fight. One without wise skills, such as one that last marched before there were
    /// any, takes along those of the battle formation, unless he has left them out.
    /// </summary>
    public VelkFormation Proposed(VelkFormation saved) =>
        saved.wiseSkillIds.Count > 0 || saved.choseNoWiseSkills
            ? saved
            : new()
            {
                wuJiangs = saved.wuJiangs,
                wiseSkillIds = BattleFormation.wiseSkillIds,
                wiseSkillDatas = BattleFormation.wiseSkillDatas,
            };

    /// <param name="cond">Who can be placed; without it, every general who is owned.</param>
    public void VelkLoadFormation(
        VelkFormation formation,
        Predicate<WuJiangBase>? cond,
        Action<FormationResp<FormationWuJiangEx>>? onFinished
    )
    {
        wuJCache.VelkSort(battledFirst: false);
        Finish(
            onFinished,
            new()
            {
                wuJiangs = (cond == null ? VelkGetAllWuJiangs() : wuJCache.VelkFindWuJiangs(cond)).ConvertAll(
                    static g => new FormationWuJiangEx { wuJiang = g }
                ),
                formationWuJiangs = [.. formation.wuJiangs],
                wiseskillIds = formation.wiseSkillIds,
            }
        );
    }

    /// <summary>Keeps the wise skills of the team: the server takes an empty list as none.</summary>
    public void VelkChangeFormation(List<string> wuJiangs, Action? onFinished, Action? onError) =>
        VelkChangeFormation(wuJiangs, [.. BattleFormation.wiseSkillIds], onFinished, onError);

    public void VelkChangeFormation(List<string> wuJiangs, List<string> wiseSkillIds, Action? onFinished, Action? onError) =>
        Ask(
            "ChangeFormation",
            new VelkChangeFormationReq { wuJiangs = wuJiangs, wiseSkillIds = wiseSkillIds },
            (VelkFormation r) =>
            {
                Take(r);
                Finish(onFinished);
            },
            onError
        );
}
