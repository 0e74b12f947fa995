namespace Banners.Client;

/// <summary>The team while a store reviews the game.</summary>
public sealed class pveformationAuditVelkUIManager : OwnTeamWindow
{
    protected override void PaintFightBtn(bool isReady) =>
        VelkButtonHelper.VelkSetButtonEnabled(fightBtn.Object, isReady, "ui_com_btn1", "ui_com_btn2", forceEnabled: true);
}
