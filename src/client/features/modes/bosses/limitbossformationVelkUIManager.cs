/*
 * Lets the player put together a team of up to ten, then either stores it or fights with it. Which
 * of the two happens hangs on onFight alone, and DoFightClick decides it. The wise skills come
 * from the formation's own ids.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The team against a giant: ten places instead of five.</summary>
public sealed class limitbossformationVelkUIManager : OwnTeamWindow
{
    protected override int MaxWuJiangCount => 10;

    public static WindowCall With(VelkFormation? team, Action<object?[]>? onChosen, string caption) =>
        new("ui_win_limitbossformation", [team, onChosen, caption, null]);

    protected override List<string> WiseSkillsOf(VelkFormation formation) => formation.wiseSkillIds;

    protected override void PaintFightBtn(bool isReady) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, isReady, forceEnabled: true);

    protected override void DoFightClick()
    {
        // Without onFight the team is only stored, and both callbacks leave the window. Otherwise
        // it goes out with the generals at index 0 and the wise skill ids at index 1.
        if (onFight == null)
            Session.VelkChangeFormation(formationInfo.formationWuJiangs, Leave, Leave);
        else if (CheckHasFormationWujiang())
            onFight([formationInfo.formationWuJiangs, VelkGetFormationWiseSkillIds()]);

        void Leave() => VelkReturnBack(Object, null);
    }

    public void OnwiseSkillcloseBtnVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}
