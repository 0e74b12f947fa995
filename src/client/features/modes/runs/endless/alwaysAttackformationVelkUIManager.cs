/*
 * Fills the shared run line-up for the siege and adds a life bar to each slot and row.
 * VelkDoInitShow proposes wise skills from the siege's record, asks the session for the candidates
 * and passes both to Open in the base class. Slots and rows draw their bars through the one
 * ShowLife, so a general looks the same in both places.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The line-up of a siege, with the life that each general has left.</summary>
public sealed class alwaysAttackformationVelkUIManager : RunFormation<AlwaysAttackWuJiangEx>
{
    private VelkAlwaysAttackFormationWuJiangList list = null!;
    private List<VelkAlwaysAttackFormationWuJiang> formationWuJs = [];

    public override string VelkgroupName => "ChangeAlwaysAttackWuJiang";

    protected override void LoadTemplateValues()
    {
        // The list is kept twice: wuJiangList is the base's own field, list the typed one here.
        wuJiangList = list = Objects[0].Add<VelkAlwaysAttackFormationWuJiangList>();
        formationWuJs = TakeSlots<VelkAlwaysAttackFormationWuJiang>(1, MaxWuJiangCount);
    }

    /// <param name="backLevel">So many windows close for the fight.</param>
    public static WindowCall With(Action<object?[]>? onFight, int backLevel) =>
        new("ui_win_alwaysAttackformation", [onFight, backLevel]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var siege = Session.VelkAlwaysAttackInfo;
        // The proposal starts from the skills in the siege's record and says whether the player
        // chose to take none, so that an empty list can be told from a deliberate choice.
        var wiseSkills = Session
            .Proposed(
                new()
                {
                    wiseSkillIds = Session.VelkGetWiseskillIds(siege.wiseskillDatas),
                    choseNoWiseSkills = siege.choseNoWiseSkills,
                }
            )
            .wiseSkillIds;
        Session.VelkAlwaysAttackFormation(found =>
            Open(pars, found, VelkAlwaysAttackFormationWuJiangList.Cell, wiseSkills, onFinished)
        );
    }

    internal static void ShowLife(Slider blood, AlwaysAttackWuJiangEx? general)
    {
        // An empty slot, with no general or an empty name, shows no bar.
        blood.Object.ActiveSelf = general is { wuJiang.name: not "" };
        // Death is tested first, so a dead general shows 0 whatever his numbers say. 300 of 1200
        // gives 0.25; the cast to float keeps the division from cutting that to 0. Without a total
        // above 0 the bar is full.
        blood.Value = general switch
        {
            { isDead: true } => 0,
            { totalBlood: > 0 } => Math.Clamp((float)general.currentBlood / general.totalBlood, 0, 1),
            _ => 1,
        };
    }
}

public sealed class VelkAlwaysAttackFormationWuJiang : VelkFormationBaseWuJiang<AlwaysAttackWuJiangEx>
{
    private Slider blood = null!;

    protected override void Wake()
    {
        base.Wake();
        blood = Sliders[0];
    }

    public override void VelkBindValue(AlwaysAttackWuJiangEx? general, Action<AlwaysAttackWuJiangEx?, int>? onClick)
    {
        base.VelkBindValue(general, onClick);
        alwaysAttackformationVelkUIManager.ShowLife(blood, general);
    }
}

public sealed class VelkAlwaysAttackFormationWuJiangItem : RunFormationItem<AlwaysAttackWuJiangEx>
{
    private Slider blood = null!;

    protected override void Wake()
    {
        base.Wake();
        blood = Sliders[0];
    }

    protected override void VelkDoBindValue(FormationWuJiangExt<AlwaysAttackWuJiangEx> val)
    {
        base.VelkDoBindValue(val);
        alwaysAttackformationVelkUIManager.ShowLife(blood, val.wuJiangEx);
    }
}

public sealed class VelkAlwaysAttackFormationWuJiangList : VelkFormationBaseList<AlwaysAttackWuJiangEx>
{
    public const string Cell = "ui_item_alwaysattackformationwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkAlwaysAttackFormationWuJiangItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// The filler carries an empty general because SortWuJiangList reads wuJiangEx without a null
    /// check, and it is locked so that isSkipSelect passes over it.
    /// </summary>
    protected override FormationWuJiangExt<AlwaysAttackWuJiangEx> CreateEmptyItem() => new() { wuJiangEx = new(), isLock = true };
}
