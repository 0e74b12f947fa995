/*
 * Holds what the line-up windows of a run share: opening with candidates, ordering them, barring
 * the dead and handing the chosen team back. A subclass fetches the candidates and calls Open,
 * which keeps the callback and shows them once the cell asset is loaded. DoFightClick packs the
 * team as a ChosenTeam for that callback. RunFormationItem draws one row and covers a fallen
 * general.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The line-up of a run: the dead are listed last and cannot be placed.</summary>
public abstract class RunFormation<T> : FormationWithWiseSkillVelkUIManager<T>
    where T : TongTianWuJiangEx
{
    protected void Open(object?[] pars, FormationResp<T> candidates, string cell, List<string> wiseSkillIds, Action onFinished)
    {
        onFight = (Action<object?[]>?)pars[0];
        // At least one window, the line-up itself, has to close for the fight, so a 0 becomes 1.
        backLevel = Math.Max(1, (int)pars[1]!);
        formationInfo = candidates;
        Labels[1].Text = Local("fight");
        WithAssets(Ready, cell);

        void Ready()
        {
            LoadValue(formationInfo);
            VelkInitWiseSkill(wiseSkillIds);
            Field<SceneObject>("nobody").ActiveSelf = formationInfo.wuJiangs.Count == 0;
            onFinished();
        }
    }

    /// <summary>Whoever misses a general among the others reads why.</summary>
    protected override void VelkShowWiseSkillWindowAndLoadData(bool isTrue)
    {
        base.VelkShowWiseSkillWindowAndLoadData(isTrue);
        var tooWeak = Field<Label>("tooWeak");
        // The hint shows only while isTrue is false and some owned general is missing: with 12
        // owned and 9 candidates it appears, with 12 and 12 it does not.
        tooWeak.Object.ActiveSelf = !isTrue && formationInfo.wuJiangs.Count < Session.VelkGetAllWuJiangs().Count;
        tooWeak.Text = Local("runs_tooWeak", formationInfo.leastLevel);
    }

    protected override bool isSkipSelect(FormationWuJiangExt<T> row) => row.isLock || row.wuJiangEx is { isDead: true };

    protected override void SortWuJiangList(List<FormationWuJiangExt<T>> rows) =>
        Reorder(
            rows,
            rows.OrderBy(row => row.wuJiangEx!.isDead)
                .ThenBy(row => row.isLock)
                .ThenByDescending(row => row.wuJiangEx!.wuJiang.Fight)
        );

    protected override void DoFightClick()
    {
        if (CheckHasFormationWujiang())
            onFight?.Invoke(new ChosenTeam(formationInfo.formationWuJiangs, backLevel, VelkGetFormationWiseSkillIds()).Pars);
    }

    public void OnwiseSkillcloseBtnVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}

/// <summary>A general of a run who may have fallen.</summary>
public abstract class RunFormationItem<T> : VelkFormationBaseListItem<T>
    where T : TongTianWuJiangEx
{
    private SceneObject isDead = null!;

    protected override void Wake()
    {
        base.Wake();
        isDead = Objects[3];
    }

    protected override void VelkDoBindValue(FormationWuJiangExt<T> val)
    {
        base.VelkDoBindValue(val);
        isDead.ActiveSelf = val.wuJiangEx is { isDead: true };
        // This can only add the cover, so a row that the base has already covered for another
        // reason stays covered.
        cover.ActiveSelf |= isDead.ActiveSelf;
    }
}
