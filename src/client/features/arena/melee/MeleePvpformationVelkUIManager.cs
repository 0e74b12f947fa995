/*
 * Lets the player pick a team within the limits passed to With, and hands the names and wise
 * skills to onFight. Opening first asks for the lent generals, then builds the candidates,
 * overwrites their looks with the lent values, loads the cell and only then fills the list and
 * slots. The reply is kept in initResp, which ShowAsLent reads and the detail window shares;
 * automatic equipping replaces it and recalculates the fight values. Lent generals are matched to
 * candidates by name throughout.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The team for one fight of the melee, chosen within the season's limits, and the way to what it is lent.</summary>
public sealed partial class MeleePvpformationVelkUIManager : FormationWithWiseSkillVelkUIManager<VelkMeleePVPWuJiangEx>
{
    /// <summary>
    /// The slots the window has; the season's limit decides how many of them are shown.
    /// </summary>
    private const int Places = 5;

    private MeleePVPFormationWuJiangList list = null!;
    private SceneObject content = null!,
        equipObj = null!;
    private VelkMeleeFormationLimitList limitList = null!;
    private Button changeEquipBtn = null!;
    private Label joinCount = null!;
    private VelkMeleePvpMode mode = new();

    /// <summary>The detail window changes this very record.</summary>
    private VelkMeleePVPEquipInfo initResp = new();

    public override string VelkgroupName => "MeleePvpFormation";

    /// <summary>
    /// The cap comes from the limits in mode, not from the number of slots, and so holds only after
    /// VelkDoInitShow has read them.
    /// </summary>
    protected override int MaxWuJiangCount => mode.wuJiangCount;

    private List<VelkFormationBaseWuJiang<VelkMeleePVPWuJiangEx>> formationWuJs => formationWuJiangs;
    private List<string> LineUp => formationInfo.formationWuJiangs;

    public override void VelkInitOther()
    {
        // Set ahead of the base call at the end, because LoadTemplateValues passes this field on
        // and would pass null if it ran earlier.
        list = Objects[0].Add<MeleePVPFormationWuJiangList>();
        content = Objects[6];
        limitList = Objects[7].Add<VelkMeleeFormationLimitList>();
        equipObj = Objects[8];
        changeEquipBtn = Buttons[1];
        joinCount = Labels[1];
        base.VelkInitOther();
    }

    protected override void LoadTemplateValues()
    {
        wuJiangList = list;
        // Slots 1 to 5 lie between the list at 0 and the content panel at 6.
        TakeSlots<VelkMeleePVPFormationWuJiang>(1, Places);
    }

    /// <summary>
    /// The order of the array is a contract with VelkDoInitShow, which casts by position: team,
    /// limits, then the callback.
    /// </summary>
    public static WindowCall With(VelkFormation? lastTeam, VelkMeleePvpMode limits, Action<object?[]> onFight) =>
        new("ui_win_MeleePvpFormation", [lastTeam, limits, onFight]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var saved = (VelkFormation)pars[0]!;
        mode = (VelkMeleePvpMode)pars[1]!;
        onFight = (Action<object?[]>?)pars[2];
        MeleeRequests.Send<VelkMeleePVPEquipInfo>(
            "InitMeleePVPEquip",
            equipment =>
            {
                // Must be set before the candidates arrive, since ShowAsLent looks its generals up
                // in it.
                initResp = equipment;
                Session.VelkMeleePVPFormation(equipment.wuJiangs, saved, general => !checkModeWujiang(general, mode), LoadCells);
            }
        );

        void LoadCells(FormationResp<VelkMeleePVPWuJiangEx> candidates)
        {
            formationInfo = candidates;
            // Done before LoadValue, so that the list and slots are filled from candidates that
            // already carry the lent values.
            candidates.wuJiangs.ForEach(candidate => ShowAsLent(candidate.wuJiang));
            WithAssets(Ready, MeleePVPFormationWuJiangList.Cell);
        }

        void Ready()
        {
            LoadValue(formationInfo);
            VelkInitWiseSkill(Session.Proposed(saved).wiseSkillIds);
            // With a limit of 3, positions 0 to 2 are shown, and 3 and 4 are hidden.
            foreach (var slot in formationWuJs)
                slot.Object.ActiveSelf = slot.formationPos < mode.wuJiangCount;
            joinCount.Text = Local("meleePVP_RuleTodayCount", mode.wuJiangCount);
            onFinished();
        }
    }

    /// <summary>His own level, stars and awakening would tell the player that one is better here than another.</summary>
    private void ShowAsLent(WuJiangBase candidate)
    {
        // A candidate who is not among the lent generals keeps his own values.
        if (Lent(initResp.wuJiangs, candidate.name) is not { } lent)
            return;
        // Written into the candidate himself, so whatever reads him later from formationInfo sees
        // the lent values too. Awakening is switched off for everyone who is lent.
        candidate.level = lent.detail.level;
        candidate.star = lent.detail.star;
        candidate.breakLevel = lent.CurBreakLevel;
        candidate.isAwake = false;
    }

    /// <summary>
    /// Only active skills are swapped for their lent form; inactive ones pass through unchanged.
    /// </summary>
    protected override VelkWiseSkillData AsFielded(VelkWiseSkillData own) => own.IsActive ? MeleeWiseSkills.AsLent(own) : own;

    /// <summary>
    /// Gives the first general of that name, or null, which callers must handle.
    /// </summary>
    private static VelkWuJiang? Lent(List<VelkWuJiang> generals, string name) => generals.Find(general => general.name == name);

    // ---- the line-up ----

    protected override bool isSkipSelect(FormationWuJiangExt<VelkMeleePVPWuJiangEx> row) =>
        !Demand(row.wuJiangEx is not { isLimit: true }, "formationwujiangLimit") || row.isLock;

    /// <summary>
    /// False sorts before true, so permitted generals come first and the strongest lead within each
    /// group: a permitted one with 500 stands above a barred one with 900. Each row needs its
    /// wuJiangEx.
    /// </summary>
    protected override void SortWuJiangList(List<FormationWuJiangExt<VelkMeleePVPWuJiangEx>> rows) =>
        Reorder(rows, rows.OrderBy(row => row.wuJiangEx!.isLimit).ThenByDescending(row => row.wuJiangEx!.wuJiang.Fight));

    protected override void LoadFightBtn(int fightVal)
    {
        base.LoadFightBtn(fightVal);
        // A fight value of 0 leaves nobody to equip, so the button is off until it rises.
        VelkButtonHelper.VelkSetButtonEnabledOrange(changeEquipBtn, fightVal > 0, forceEnabled: true);
    }

    /// <summary>
    /// The receiver reads the array by position: the names first, then the wise skill ids.
    /// </summary>
    protected override void DoFightClick()
    {
        if (onFight != null && CheckHasFormationWujiang())
            onFight([LineUp, VelkGetFormationWiseSkillIds()]);
    }

    /// <summary>Souls or horses have changed hands.</summary>
    public void VelkRefreshFromation(List<VelkWuJiang> generals)
    {
        // Candidates without a lent match keep the fight value they had.
        foreach (var candidate in formationInfo.wuJiangs)
            if (Lent(generals, candidate.wuJiang.name) is { } lent)
                candidate.wuJiang.fight = lent.detail.fight;
        // Counted anew from the line-up, with 0 for a name that is not found: 400, 350 and one
        // unknown make 750.
        fightVal = LineUp.Sum(name => Lent(generals, name)?.Fight ?? 0);
        VelkLoadFightWithWiseskill(fightVal);
    }

    // ---- the two panels ----

    public void OnlimitBtnVelkClick(SceneObject sender)
    {
        content.ActiveSelf = true;
        // The panel opens at once, and its list is filled when the cell has been loaded.
        WithAssets(() => limitList.Show(mode), VelkMeleeFormationLimitList.Cell);
    }

    public void OnchangeEquipBtnVelkClick(SceneObject sender) => equipObj.ActiveSelf = CheckHasFormationWujiang();

    public void OnstretchVelkClick(SceneObject sender) => content.ActiveSelf = equipObj.ActiveSelf = false;

    public void OndetailVelkClick(SceneObject sender)
    {
        // The line-up is checked only if something has been lent, because the first condition ends
        // the test.
        if (initResp.wuJiangs.Count == 0 || !CheckHasFormationWujiang())
            return;
        // The callback hides both panels and this screen's own object with them.
        VelkShowWindow(
            Object,
            MeleePvpDetailVelkUIManager.With(initResp, LineUp),
            true,
            () => content.ActiveSelf = equipObj.ActiveSelf = Object.ActiveSelf = false
        );
    }

    public void OnyijianVelkClick(SceneObject sender)
    {
        // An empty line-up sends nothing. The names are copied into the request, so later changes
        // to the team do not reach it.
        if (LineUp.Count > 0)
            Session.Send<VelkMeleePVPAutoEquipReq, VelkMeleePVPEquipInfo>(
                "MeleePVPAutoEquip",
                new() { wuJiangs = [.. LineUp] },
                Equipped
            );

        void Equipped(VelkMeleePVPEquipInfo equipment)
        {
            // Replaced before the refresh, so the detail window opened next gets the new equipment
            // and not the former reply.
            initResp = equipment;
            VelkRefreshFromation(equipment.wuJiangs);
            equipObj.ActiveSelf = false;
            Hint(Local("meleePVP_equipSuccess"));
        }
    }

    public void OnwiseSkillcloseBtnVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}

public sealed class VelkMeleePVPFormationWuJiang : VelkFormationBaseWuJiang<VelkMeleePVPWuJiangEx>;

public sealed class MeleePVPFormationWuJiangList : VelkFormationBaseList<VelkMeleePVPWuJiangEx>
{
    public const string Cell = "ui_item_meleepvpformationwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMeleePVPFormationWuJiangItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// The lock makes isSkipSelect turn the row down, so a filler cannot be put into the team.
    /// </summary>
    protected override FormationWuJiangExt<VelkMeleePVPWuJiangEx> CreateEmptyItem() => new() { wuJiangEx = new(), isLock = true };
}

public sealed class VelkMeleePVPFormationWuJiangItem : VelkFormationBaseListItem<VelkMeleePVPWuJiangEx>
{
    private SceneObject Limited = null!;

    protected override void Wake()
    {
        base.Wake();
        Limited = Objects[3];
    }

    protected override void VelkDoBindValue(FormationWuJiangExt<VelkMeleePVPWuJiangEx> val)
    {
        base.VelkDoBindValue(val);
        Limited.ActiveSelf = val.wuJiangEx is { isLimit: true };
        // Adds to what the base has decided: a cover already shown stays, and a barred general
        // gets one in any case.
        cover.ActiveSelf |= Limited.ActiveSelf;
    }
}
