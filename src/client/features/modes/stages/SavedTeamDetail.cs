using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A stage of a mode that remembers a team of its own, takes no stamina and counts the attempts of the day.</summary>
public abstract class SavedTeamDetail : StageDetail
{
    protected Label leaveCount = null!;
    protected SceneObject tiaozhan = null!,
        zhenrong = null!;

    protected abstract (int Left, int Total) Attempts { get; }

    public bool VelkCheckLeaveCount() => VelkCheckStatusHelper.VelkCheckLeaveCount(Attempts.Left);

    protected override bool MayEnter() => VelkCheckLeaveCount();

    /// <summary>Its buttons answer in either look, and tell what is missing.</summary>
    protected void ShowTeam(Vector3 tipOffset)
    {
        VelkInitWiseSkillInfo(formation.wiseSkillIds, null, tipOffset);
        ShowPower(formation);
        wuJiangs.Show(formation.wuJiangs);
        leaveCount.Text = AttemptsText(Attempts.Left, Attempts.Total);
        bool hasAttempts = Attempts.Left > 0;
        VelkButtonHelper.VelkSetButtonEnabledOrange(tiaozhan, hasAttempts && formation.wuJiangs.Count > 0, forceEnabled: true);
        VelkButtonHelper.VelkSetButtonEnabledOrange(zhenrong, hasAttempts, forceEnabled: true);
    }
}
