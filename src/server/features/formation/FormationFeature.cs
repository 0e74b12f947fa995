using Banners.Messages;

namespace Banners.Server;

/// <summary>The battle formation and the strategist's skills that ride along with it.</summary>
public sealed class FormationFeature : IFeature
{
    public const int Slots = 5;
    private const int WiseSkillSlots = 3;

    public void Map(Router router)
    {
        router.Map<VelkChangeFormationReq, VelkFormation>("ChangeFormation", Change);
        router.Map<ServerAccept, VelkInitWiseSkillResp>("InitWiseSkill", WiseSkills);
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.resp!.formation = c.Formation();

    /// <summary>Answers the formation that holds: the old one when the new one is not possible.</summary>
    private static VelkFormation Change(Call c, VelkChangeFormationReq request)
    {
        var team = request.wuJiangs.FindAll(name => name != "");
        if (request.wuJiangs.Count <= Slots && IsTeam(c, team))
        {
            c.Player.Formation = [.. request.wuJiangs];
            c.Player.FormationWiseSkills = OwnWiseSkills(c, request.wiseSkillIds);
        }
        return c.Formation();
    }

    /// <summary>Somebody, nobody twice, and everybody the player's own.</summary>
    public static bool IsTeam(Call c, List<string> names) =>
        names.Count is > 0 and <= Slots
        && names.Distinct().Count() == names.Count
        && names.TrueForAll(name => c.Player.General(name) != null);

    public static List<string> OwnWiseSkills(Call c, List<string> ids) =>
        [.. ids.Where(id => c.Player.WiseSkills.ContainsKey(id)).Distinct().Take(WiseSkillSlots)];

    /// <summary>Every skill is listed, also those not activated: with none the client would ask again at every redraw.</summary>
    private static VelkInitWiseSkillResp WiseSkills(Call c, ServerAccept request)
    {
        var reply = new VelkInitWiseSkillResp { openLevels = [.. Enumerable.Repeat(Rules.Never, WiseSkillSlots)] };
        foreach (var row in c.Rules.Data["WiseSkill"].Rows)
        {
            reply.wiseSkills.Add(new() { skillId = row.Key, activateItemNum = Rules.Never });
            var owned = c.Player.WiseSkills.GetValueOrDefault(row.Key);
            reply.wiseSkillDatas.Add(
                new()
                {
                    skillId = row.Key,
                    intensifyLevel = owned?.Level ?? 0,
                    advanceLevel = owned?.BreakLevel ?? 0,
                    state = owned == null ? 0 : 1,
                }
            );
        }
        return reply;
    }
}
