using Banners.Messages;

namespace Banners.Server;

/// <summary>The battle formation and the strategist's skills that ride along with it.</summary>
public sealed class FormationFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkChangeFormationReq, VelkFormation>("ChangeFormation", Change);
        router.Map<ServerAccept, VelkInitWiseSkillResp>("InitWiseSkill", WiseSkills);
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.resp!.formation = c.Formation();

    /// <summary>Answers the formation that holds: the old one when the new one is not possible.</summary>
    private static VelkFormation Change(Call c, VelkChangeFormationReq request)
    {
        if (c.TeamOf(request.wuJiangs, request.wiseSkillIds) is { } team)
        {
            c.Player.Formation = team.Generals;
            c.Player.FormationWiseSkills = team.WiseSkills;
        }
        return c.Formation();
    }

    /// <summary>Every skill is listed, also those not activated: with none the client would ask again at every redraw.</summary>
    private static VelkInitWiseSkillResp WiseSkills(Call c, ServerAccept request)
    {
        var reply = new VelkInitWiseSkillResp { openLevels = [.. Enumerable.Repeat(Rules.Never, Team.WiseSkillSlots)] };
        foreach (var row in c.Rules.Data["WiseSkill"].Rows)
        {
            reply.wiseSkills.Add(new() { skillId = row.Key, activateItemNum = Rules.Never });
            reply.wiseSkillDatas.Add(c.WiseSkill(row.Key));
        }
        return reply;
    }
}
