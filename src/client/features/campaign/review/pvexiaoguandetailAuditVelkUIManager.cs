using Banners.Messages;

namespace Banners.Client;

/// <summary>A stage while a store reviews the game: it cannot be swept.</summary>
public sealed class pvexiaoguandetailAuditVelkUIManager : StageDetailWindow
{
    public override string VelkgroupName => "PVEXiaoGuanDetailAudit";
    protected override WindowCall FormationWindow =>
        pveformationAuditVelkUIManager.With(formation, VelkOnFormationFight, Local("win_fight"));

    protected override bool MarksAwakened => false;

    public static WindowCall With(VelkXiaoGuan stage, VelkFormation team) => new("ui_win_pvexiaoguandetailAudit", [stage, team]);

    protected override void ShowOwn(VelkXiaoGuan stage)
    {
        // A chapter's title has brackets of its own.
        daguanName.Text = Local(
            "pve_heading",
            CampaignTables.Chapter(stage.daguanID, "name"),
            CampaignTables.Stage(stage, "title")
        );
        leaveCount.Text = $"{stage.leaveCount}/{stage.totalCount}";
        saodang.Object.ActiveSelf = false;
    }
}
