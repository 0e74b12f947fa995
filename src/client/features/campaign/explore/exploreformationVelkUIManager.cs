/*
 * Lets the player pick the party for a trip and hands it to the dialog that asks for the length.
 * With packs the callback and the party size, VelkDoInitShow unpacks them, covers the surplus
 * places and loads the generals. The button passes the choice on, and once the trip has started
 * VelkOnBack leaves both dialogs and tells the caller.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Chooses who travels: exactly as many as the party has places.</summary>
public sealed class exploreformationVelkUIManager : FormationBaseVelkUIManager<FormationWuJiangEx>
{
    /// <summary>
    /// How many windows VelkOnBack goes back: the grade dialog on top and this one beneath it.
    /// </summary>
    private const int GradeAndThis = 2;

    private int wuJiangCount;

    private List<string> Chosen => formationInfo.formationWuJiangs;

    public override string VelkgroupName => "ExploreFormation";

    protected override void LoadTemplateValues()
    {
        wuJiangList = Objects[0].Add<VelkFormationWuJiangList>();
        TakeSlots<VelkExploreFormationWuJiang>(1, 5);
    }

    public static WindowCall With(Action<object?[]> onSetOut, int size) => new("ui_win_exploreformation", [onSetOut, size]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        onFight = (Action<object?[]>?)pars[0];
        wuJiangCount = (int)pars[1]!;
        // Positions count from 0: with a size of 3, places 3 and 4 are covered. This must precede
        // LoadValue, since binding a place reads isLocked to choose its title.
        foreach (var slot in formationWuJiangs.Cast<VelkExploreFormationWuJiang>())
            slot.isLocked.ActiveSelf = slot.formationPos >= wuJiangCount;
        Session.VelkLoadExploreFormation(everybody =>
        {
            formationInfo = everybody;
            WithAssets(Open, VelkFormationWuJiangList.Cell);
        });

        void Open()
        {
            Labels[1].Text = Local("explorestart");
            LoadValue(formationInfo);
            onFinished();
        }
    }

    /// <summary>
    /// A full party blocks further picks, so another general fits in only after one has left.
    /// </summary>
    protected override bool isSkipSelect(FormationWuJiangExt<FormationWuJiangEx> row) =>
        row.isLock || Chosen.Count >= wuJiangCount;

    /// <summary>
    /// forceEnabled goes with a button that may look disabled, as DoFightClick answers a party that
    /// is too small with a hint.
    /// </summary>
    protected override void LoadFightBtn(int fightVal) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, Chosen.Count == wuJiangCount, forceEnabled: true);

    protected override void DoFightClick()
    {
        if (Chosen.Count < wuJiangCount)
            Hint(Local("exploreselectwujiang"));
        else
            VelkShowWindow(Object, exploregradeVelkUIManager.With(Chosen[..wuJiangCount], VelkOnBack), true, null);
    }

    public void VelkOnBack()
    {
        VelkReturnBack(UIController.instance.uiManager?.Object, GradeAndThis, null);
        onFight?.Invoke([Chosen]);
    }

    /// <summary>The guide points at the button once the party is full.</summary>
    public bool ShowHint(SceneObject? sender) => Chosen.Count == wuJiangCount;
}

/// <summary>A place that is covered when the party is too small for it.</summary>
public sealed class VelkExploreFormationWuJiang : VelkFormationBaseWuJiang<FormationWuJiangEx>
{
    public SceneObject isLocked = null!;

    protected override void Wake()
    {
        base.Wake();
        isLocked = Objects[1];
    }

    public override void VelkBindValue(FormationWuJiangEx? general, Action<FormationWuJiangEx?, int>? onClick)
    {
        base.VelkBindValue(general, onClick);
        if (isLocked.ActiveSelf)
            title.Text = Local("explorelocked");
    }
}
