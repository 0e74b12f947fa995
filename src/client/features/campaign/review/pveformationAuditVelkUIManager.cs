/*
 * Opens the own-team window as "ui_win_pveformationAudit", and paints its fight button from
 * isReady with forceEnabled set whatever that value is.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The team while a store reviews the game.</summary>
public sealed class pveformationAuditVelkUIManager : OwnTeamWindow
{
    public static WindowCall With(VelkFormation team, Action<object?[]>? onChosen, string caption) =>
        new("ui_win_pveformationAudit", [team, onChosen, caption, null]);

    protected override void PaintFightBtn(bool isReady) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, isReady, forceEnabled: true);
}
