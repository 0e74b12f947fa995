/*
 * Lets the player change the team for the tower. The window first asks the session for the
 * generals to list, then hands them to Open together with the parameters from With and the wise
 * skills of the proposed formation. The small classes bind the shared formation parts to the
 * tower's own kind of general.
 */
namespace Banners.Client;

public class tongtianformationVelkUIManager : RunFormation<TongTianWuJiangEx>
{
    private VelkTongTianFormationWuJiangList list = null!;
    private List<VelkTongTianFormationWuJiang> formationWuJs = [];

    public override string VelkgroupName => "ChangeTongTianWuJiang";

    protected override void LoadTemplateValues()
    {
        wuJiangList = list = Objects[0].Add<VelkTongTianFormationWuJiangList>();
        // Place 0 of Objects holds the list, so the slots of the team begin at 1.
        formationWuJs = TakeSlots<VelkTongTianFormationWuJiang>(1, MaxWuJiangCount);
    }

    /// <param name="backLevel">So many windows close for the fight.</param>
    public static WindowCall With(Action<object?[]>? onFight, int backLevel) =>
        new("ui_win_tongtianformation", [onFight, backLevel]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var wiseSkills = Session.Proposed(Session.VelkGetTongTianInfo().formation).wiseSkillIds;
        Session.VelkTongTianFormation(found => Open(pars, found, VelkTongTianFormationWuJiangList.Cell, wiseSkills, onFinished));
    }
}

public sealed class VelkTongTianFormationWuJiang : VelkFormationBaseWuJiang<TongTianWuJiangEx>;

public sealed class VelkTongTianFormationWuJiangItem : RunFormationItem<TongTianWuJiangEx>;

public sealed class VelkTongTianFormationWuJiangList : VelkFormationBaseList<TongTianWuJiangEx>
{
    public const string Cell = "ui_item_tongtianformationwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkTongTianFormationWuJiangItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// An empty place still carries a wuJiangEx, so code that reads it finds no null, and it is
    /// locked.
    /// </summary>
    protected override FormationWuJiangExt<TongTianWuJiangEx> CreateEmptyItem() => new() { wuJiangEx = new(), isLock = true };
}
