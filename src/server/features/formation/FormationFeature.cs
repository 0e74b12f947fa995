using Banners.Messages;

namespace Banners.Server;

/// <summary>The battle formation.</summary>
public sealed class FormationFeature : IFeature
{
    public void Map(Router router) => router.Map<VelkChangeFormationReq, VelkFormation>("ChangeFormation", Change);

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
}
