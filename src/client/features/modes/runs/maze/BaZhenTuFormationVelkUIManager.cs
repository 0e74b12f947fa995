/*
 * Lets the player choose generals and wise skills for a maze gate and hands the choice to a
 * callback. With packs the arguments, VelkDoInitShow asks Session for the candidates, and Ready
 * fills the window once the cell's assets are there. Fighting doesn't start here: DoFightClick
 * only passes the team to onFight.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The line-up for a gate of the maze, with that gate's conditions at hand.</summary>
public sealed class BaZhenTuFormationVelkUIManager : FormationWithWiseSkillVelkUIManager<FormationWuJiangEx>
{
    private VelkFormationWuJiangList list = null!;
    private List<VelkBaZhenTuFormationWuJiang> formationWuJs = [];
    private SceneObject content = null!;
    private Label limitLabel = null!,
        btnLabel = null!;

    public override string VelkgroupName => "BaZhenTuFormation";

    protected override void LoadTemplateValues()
    {
        wuJiangList = list = Objects[0].Add<VelkFormationWuJiangList>();
        formationWuJs = TakeSlots<VelkBaZhenTuFormationWuJiang>(1, MaxWuJiangCount);
        content = Objects[6];
        btnLabel = Labels[1];
        limitLabel = Labels[2];
    }

    /// <summary>
    /// VelkDoInitShow reads these five by position. The conditions come as finished text, so the
    /// window doesn't work them out itself.
    /// </summary>
    public static WindowCall With(
        VelkFormation team,
        Action<object?[]> onChosen,
        string caption,
        Predicate<WuJiangBase>? mayCome,
        string conditions
    ) => new("ui_win_BaZhenTuFormation", [team, onChosen, caption, mayCome, conditions]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var formation = (VelkFormation)pars[0]!;
        onFight = (Action<object?[]>?)pars[1];
        btnLabel.Text = (string)pars[2]!;
        limitLabel.Text = (string)pars[4]!;
        content.ActiveSelf = false;
        Session.VelkBaZhenTuFormation(
            formation,
            (Predicate<WuJiangBase>?)pars[3],
            candidates =>
            {
                // Stored before WithAssets because Ready loads the window from it.
                formationInfo = candidates;
                WithAssets(Ready, VelkFormationWuJiangList.Cell);
            }
        );

        void Ready()
        {
            LoadValue(formationInfo);
            VelkInitWiseSkill(Session.Proposed(formation).wiseSkillIds);
            onFinished();
        }
    }

    /// <summary>The gate has other conditions now.</summary>
    public override bool ClosesOnReload => true;

    protected override void DoFightClick()
    {
        // The receiver unpacks this array by position: the generals first, the wise skill ids
        // second. Without a callback or a general in the line-up the click does nothing.
        if (onFight != null && CheckHasFormationWujiang())
            onFight([formationInfo.formationWuJiangs, VelkGetFormationWiseSkillIds()]);
    }

    public void OnLimitBtnVelkClick(SceneObject sender)
    {
        content.ActiveSelf = true;
        // The depth is worked out anew at each opening, after the panel has been made active.
        content.Get<Panel>()!.Depth = SubView.DepthOf(content);
    }

    public void OnStretchVelkClick(SceneObject sender) => content.ActiveSelf = false;

    public void OnwiseSkillcloseBtnVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}

public sealed class VelkBaZhenTuFormationWuJiang : VelkFormationBaseWuJiang<FormationWuJiangEx>;
