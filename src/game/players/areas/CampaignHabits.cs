using Banners.Messages;

namespace Banners.Game.Players;

internal sealed class CampaignHabits : Habits
{
    private const string SweepOrder = "item_xiaohao_saodangling";
    private const int Ready = 1,
        AllStars = 3;

    /// <summary>His power when he last lost a stage: he comes back with more.</summary>
    private readonly Dictionary<(int Chapter, int Stage), int> defeats = [];

    public override void Claim(SteadyPlayer player)
    {
        foreach (var chapter in OpenChapters(player))
        {
            int id = chapter.info.id;
            var boxes = Session.VelkSysInfo.daGuanRewards.FindAll(box => box.id == id);
            foreach (var (box, status) in boxes.Zip(chapter.info.boxStatusList).ToList())
                if (status == Ready)
                    player.Do(() => Session.VelkGetDaguanReward(id, box.star, null, null));
            if (Session.pveCache.VelkFindPveChapterReward(id) is { status: Ready })
                player.Do(() => Session.VelkGetPvePassReward(id, null, null));
        }
    }

    /// <summary>A new stage where he can; else the hardest one that he has won.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        var stages = OpenChapters(player).SelectMany(chapter => chapter.xiaoGuans).Where(CanFight).ToList();
        if ((stages.Find(stage => !stage.pass) ?? stages.MaxBy(stage => stage.level)) is not { } next)
            return false;
        if (next.star == AllStars && Session.GetPackageItems(item => item.itemId == SweepOrder && item.count > 0).Count > 0)
            player.Do(() => Session.VelkPVESaoDang(next.daguanID, next.id, 1, null, null));
        else
            Storm(player, next);
        return true;
    }

    private bool CanFight(VelkXiaoGuan stage) =>
        IsReached(stage)
        && stage.level <= Session.VelkPlayerInfo.Level
        && stage.leaveCount > 0
        // The client's count of stamina may be a point ahead of the server's.
        && stage.power < Session.VelkPlayerInfo.power
        && defeats.GetValueOrDefault((stage.daguanID, stage.id)) < Session.FormationFight;

    private static bool IsReached(VelkXiaoGuan stage) =>
        stage.id == 1 || Session.VelkGetXiaoGuan(stage.daguanID, stage.id - 1)!.pass;

    private void Storm(SteadyPlayer player, VelkXiaoGuan stage)
    {
        var (chapter, number) = (stage.daguanID, stage.id);
        var start = new VelkStartPVEPB
        {
            daguanID = chapter,
            xiaoguanID = number,
            wuJiangs = [.. Session.BattleFormation.wuJiangs],
        };
        var outcome = player.Battle("PVEBattle", start);
        var end = player.Ask<VelkBattleEndResp>(answer =>
            Session.VelkDoPVEBattleEnd(chapter, number, outcome.Won, outcome.Survivors, [], outcome.Seconds, answer, null)
        );
        if (end.isWin != outcome.Won)
            throw new PlayFault($"The server does not believe how stage {chapter}-{number} ended: {outcome}");
        if (!outcome.Won)
            defeats[(chapter, number)] = Session.FormationFight;
    }

    private static List<VelkDaGuanDetail> OpenChapters(SteadyPlayer player) =>
        [
            .. Session
                .VelkgetPVEDaGuans()
                .FindAll(chapter => !chapter.locked)
                .Select(chapter =>
                    Session.VelkGetDaGuanDetail(chapter.id)
                    ?? player.Ask<VelkDaGuanDetail>(answer => Session.VelkLoadPVEDaGuanDetail(chapter.id, answer, null))
                ),
        ];
}
