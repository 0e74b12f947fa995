/*
 * Lets the player fill a team from his generals and wise skills, then hands it to a callback or
 * saves it through the session. VelkDoInitShow reads its parameters by position, loads the
 * candidates, keeps a copy of the starting team and draws once the assets are there. A click ends
 * in DoFightClick, which chooses by whether onFight is null. The concrete window packs the
 * parameters and paints the button, so its With and VelkDoInitShow must agree on their order.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Five of the player's own generals and his wise skills, to fight with at once or to keep as the battle formation.</summary>
public abstract class OwnTeamWindow : FormationWithWiseSkillVelkUIManager<FormationWuJiangEx>
{
    protected List<VelkFormationWuJiang> formationWuJs = [];

    private Label btnLabel = null!;
    private Predicate<List<string>>? formationCheck;
    private List<string> team = [];

    public override string VelkgroupName => "ChangeWuJiang";

    /// <summary>The button answers in both looks.</summary>
    protected abstract void PaintFightBtn(bool isReady);

    protected virtual List<string> WiseSkillsOf(VelkFormation formation) => Session.VelkGetWiseskillIds(formation.wiseSkillDatas);

    protected override void LoadTemplateValues()
    {
        btnLabel = Labels[1];
        wuJiangList = Objects[0].Add<VelkFormationWuJiangList>();
        formationWuJs = TakeSlots<VelkFormationWuJiang>(1, MaxWuJiangCount);
    }

    /// <summary>
    /// Expects the formation, the fight callback, the button's caption and the filter for generals
    /// at places 0 to 3; the callback and the filter may be null but must have their place. The
    /// team check at place 4 may be left out altogether.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var formation = (VelkFormation)pars[0]!;
        onFight = (Action<object?[]>?)pars[1];
        btnLabel.Text = (string)pars[2]!;
        var mayCome = (Predicate<WuJiangBase>?)pars[3];
        formationCheck = (Predicate<List<string>>?)pars.ElementAtOrDefault(4);
        Session.VelkLoadFormation(
            formation,
            general => general.isWuJiang && (mayCome?.Invoke(general) ?? true),
            candidates =>
            {
                formationInfo = candidates;
                // A copy, so that later changes to the formation don't reach it and closing can
                // tell whether anything was changed.
                team = [.. candidates.formationWuJiangs];
                WithAssets(Ready, VelkFormationWuJiangList.Cell);
            }
        );

        void Ready()
        {
            LoadValue(formationInfo);
            VelkInitWiseSkill(WiseSkillsOf(formation));
            onFinished();
        }
    }

    /// <summary>
    /// With a check the button looks ready once no slot is empty; the check itself runs on the
    /// click. Without one, a fight value above 0 is enough.
    /// </summary>
    protected override void LoadFightBtn(int fightVal) =>
        PaintFightBtn(formationCheck == null ? fightVal > 0 : SlotNames.TrueForAll(name => name != ""));

    protected override bool CheckHasFormationWujiang() => formationCheck?.Invoke(SlotNames) ?? base.CheckHasFormationWujiang();

    protected override void DoFightClick()
    {
        if (onFight == null)
            VelkChangeFormation();
        else if (CheckHasFormationWujiang())
            onFight([formationInfo.formationWuJiangs, VelkGetFormationWiseSkillIds(), VelkGetFormationWiseSkillDatas()]);
    }

    /// <summary>Only the button takes over what was changed.</summary>
    public override void OnCloseBtnVelkClick(SceneObject sender)
    {
        // Compares place by place, so two generals who swapped slots count as a change too. The
        // hint doesn't stop the window from closing.
        if (!team.SequenceEqual(formationInfo.formationWuJiangs))
            Hint(Local("formation_unchanged", btnLabel.Text));
        base.OnCloseBtnVelkClick(sender);
    }

    /// <summary>
    /// Asks the base class rather than the override, so formationCheck has no say in saving. Leave
    /// is handed over for both outcomes of the request.
    /// </summary>
    public void VelkChangeFormation()
    {
        // The server would answer an empty team with the old one, as if all were well.
        if (base.CheckHasFormationWujiang())
            Session.VelkChangeFormation(formationInfo.formationWuJiangs, VelkGetFormationWiseSkillIds(), Leave, Leave);

        void Leave() => VelkReturnBack(Object, null);
    }
}

public sealed class pveformationVelkUIManager : OwnTeamWindow
{
    /// <param name="onChosen">Takes the team, and closes the window; without it the window saves the team.</param>
    public static WindowCall With(
        VelkFormation team,
        Action<object?[]>? onChosen,
        string caption,
        Predicate<WuJiangBase>? mayCome = null,
        Predicate<List<string>>? isComplete = null
    ) => new("ui_win_pveformation", [team, onChosen, caption, mayCome, isComplete]);

    protected override void PaintFightBtn(bool isReady) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, isReady, forceEnabled: true);

    public void OnwiseSkillcloseBtnVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}
