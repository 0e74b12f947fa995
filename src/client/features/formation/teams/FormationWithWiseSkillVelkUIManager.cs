/*
 * Adds a page of wise skills to a formation window. VelkInitOther wires the page, then
 * VelkInitWiseSkill loads the player's skills, leaves out those of other teams and restores the
 * saved choice. _formationSkillDatas holds the choice, and ticks, places and the power factor are
 * all worked out from it. _formationState says which page is shown and thereby what a click on a
 * place means. A subclass calls VelkInitWiseSkill after LoadValue and may change how a skill
 * counts through AsFielded.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The values are compared with the page index of the tab table, so their order must match the
/// tabs.
/// </summary>
public enum VelkWiseSkillFormationTab
{
    All,
    Start,
    Middle,
    Damage,
}

public enum VelkFormationState
{
    Formation,
    WiseSkill,
}

/// <summary>A formation with a second page, on which up to three wise skills are chosen to go along.</summary>
public abstract class FormationWithWiseSkillVelkUIManager<T> : FormationBaseVelkUIManager<T>
    where T : FormationWuJiangEx
{
    /// <summary>Skills that other teams have taken. Whoever opens the window fills it; it is empty again once that closes.</summary>
    public static List<string> OtherFormationWiseSkillId = [];

    protected VelkFormationState _formationState;

    private WiseSkillPage page = null!;
    private VelkWiseSkillFormationTab _wiseSkillFormationTab;
    private List<VelkWiseSkillData> _wiseSkillDatas = [];
    /// <summary>
    /// Its order assigns the places: the skill at index 0 stands in the first. If the first of
    /// three is removed, the other two each move forward by one.
    /// </summary>
    private List<VelkWiseSkillData> _formationSkillDatas = [];

    private UIPageTable _wiseSkillPageTable => page.PageTable;
    private VelkWiseSkillFormationItemList _wiseSkillFormationItemList => page.List;
    private SceneObject _wiseSkillTabsObj => page.TabGroup;
    private List<VelkFormationAddWiseSkillItem> _addWiseSkillItems => page.Slots;

    public override void VelkInitOther()
    {
        // The base calls LoadTemplateValues, and page is still null at that time, so an override
        // of it must not touch the skill page.
        base.VelkInitOther();
        page = ObjectList(2)[0].Add<WiseSkillPage>();
        _wiseSkillPageTable.doOnShow = VelkOnWiseSkillPageChanged;
        _wiseSkillFormationItemList.OnDetailVelkClick = VelkOnWiseSkillFormationItemVelkClick;
        // Reads the field at each call, so it goes on working when VelkInitWiseSkill puts a new
        // list there.
        _wiseSkillFormationItemList.IsChosen = skill => _formationSkillDatas.Contains(skill);
        foreach (var slot in _addWiseSkillItems)
            slot.OnAddBtnVelkClickAction = OnAddItemVelkClick;
        // Draws the places before the skills have arrived.
        VelkLoadAddBtnData();
    }

    /// <summary>
    /// A static field of a generic class exists once for each T, so this empties the list that
    /// belongs to this window's T, and whoever fills it must name the same T.
    /// </summary>
    public override void VelkDeActive() => OtherFormationWiseSkillId.Clear();

    /// <summary>Follows <see cref="FormationBaseVelkUIManager{T}.LoadValue"/>.</summary>
    protected void VelkInitWiseSkill(List<string> formationWiseSkillId)
    {
        // The list's cell is loaded before the skills are asked for, as the reply may lead to rows
        // being drawn.
        WithAssets(LoadSkills, VelkWiseSkillFormationItemList.Cell);

        void LoadSkills() =>
            Session.VelkCheckWiseSkillResp(skills =>
            {
                _wiseSkillDatas = skills
                    .wiseSkillDatas.FindAll(skill => !OtherFormationWiseSkillId.Contains(skill.skillId))
                    .ConvertAll(AsFielded);
                // Taken from the converted list, since AsFielded may return other objects and
                // clicks are matched against these. The order is that of the player's skills, not
                // of the saved ids: with skills a, b, c and saved ids c, a, the places hold a, c.
                // A saved skill that another team has taken drops out.
                _formationSkillDatas = _wiseSkillDatas.FindAll(skill => formationWiseSkillId.Contains(skill.skillId));
                VelkLoadAddBtnData();
                // Opens on the generals' page and works out the power again, now that the chosen
                // skills are known.
                VelkShowWiseSkillWindowAndLoadData(false);
            });
    }

    /// <summary>One of the player's skills as it counts in this kind of fight.</summary>
    protected virtual VelkWiseSkillData AsFielded(VelkWiseSkillData own) => own;

    public List<string> VelkGetFormationWiseSkillIds() => Session.VelkGetWiseskillIds(_formationSkillDatas);

    /// <summary>
    /// Hands out the list itself, not a copy: changing it changes the team's choice without
    /// redrawing it.
    /// </summary>
    public List<VelkWiseSkillData> VelkGetFormationWiseSkillDatas() => _formationSkillDatas;

    /// <summary>How many skills may go along.</summary>
    public int VelkGetOpenAddBtnNum() =>
        Math.Max(1, Session.VelkGetWiseSkillOpenLevels().FindLastIndex(level => level <= Player.Level) + 1);

    protected override void VelkLoadFightWithWiseskill(int fightForce)
    {
        // The factor multiplies the generals' power: 1000 with a factor of 1.5 is shown as 1500.
        // It is taken from the choice at each call.
        float factor = WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(_formationSkillDatas);
        LoadFightText(factor, fightForce);
        Field<Label>("skillPower").Text = WiseSkillVelkUIManager.PowerGainText(factor);
    }

    // ---- the two pages ----

    protected virtual void VelkShowWiseSkillWindowAndLoadData(bool isTrue)
    {
        _formationState = isTrue ? VelkFormationState.WiseSkill : VelkFormationState.Formation;
        // The two pages share the window, so one set of widgets is hidden whenever the other is
        // shown.
        wuJiangList.Object.ActiveSelf = pageTable.Object.ActiveSelf = !isTrue;
        _wiseSkillFormationItemList.Object.ActiveSelf = _wiseSkillTabsObj.ActiveSelf = isTrue;
        if (isTrue)
        {
            // Set before Check, so that a callback for this same tab returns at once in
            // VelkOnWiseSkillPageChanged. The list is loaded explicitly instead, which also brings
            // the ticks up to date.
            _wiseSkillFormationTab = VelkWiseSkillFormationTab.All;
            _wiseSkillPageTable.Check((int)_wiseSkillFormationTab);
            VelkLoadWiseSkillListDatasByTab(_wiseSkillFormationTab);
        }
        // ShowChoice leaves the power text alone; a changed choice is counted here, when the
        // player goes back.
        VelkLoadFightWithWiseskill(OfTheSlots);
    }

    private void VelkOnWiseSkillPageChanged(int index, SceneObject? target)
    {
        if (index == (int)_wiseSkillFormationTab)
            return;
        // An index without a tab is logged, and the tab shown so far is loaded again.
        if (Enum.IsDefined((VelkWiseSkillFormationTab)index))
            _wiseSkillFormationTab = (VelkWiseSkillFormationTab)index;
        else
            Log.Info("error index !!!");
        VelkLoadWiseSkillListDatasByTab(_wiseSkillFormationTab);
    }

    private void VelkLoadWiseSkillListDatasByTab(VelkWiseSkillFormationTab tab)
    {
        // The most intensified come first; equal ones follow by id in ordinal order, which does
        // not depend on the language of the system.
        var _resultDatas = _wiseSkillDatas
            .Where(skill => IsOnTab(skill, tab))
            .OrderByDescending(skill => skill.intensifyLevel)
            .ThenBy(skill => skill.skillId, StringComparer.Ordinal);
        _wiseSkillFormationItemList.UpdateList(_resultDatas.ToList(), 0, false);
    }

    /// <summary>
    /// The "is var" pattern matches whatever the type is and merely names it for the switch. The
    /// tab All falls to the last arm and lets each skill through.
    /// </summary>
    private static bool IsOnTab(VelkWiseSkillData skill, VelkWiseSkillFormationTab tab) =>
        (VelkWiseSkillType)Session.VelkGetWiseSkill(skill.skillId).type is var type
        && tab switch
        {
            VelkWiseSkillFormationTab.Start => type == VelkWiseSkillType.pre,
            VelkWiseSkillFormationTab.Middle => type == VelkWiseSkillType.mid,
            VelkWiseSkillFormationTab.Damage => type == VelkWiseSkillType.dam,
            _ => true,
        };

    private void VelkLoadAddBtnData()
    {
        // Places beyond the number of chosen skills get null, which draws them without a skill.
        foreach (var slot in _addWiseSkillItems)
            slot.VelkDoBindValue(_formationSkillDatas.ElementAtOrDefault(slot.Index));
    }

    /// <summary>
    /// To be called after each change of _formationSkillDatas, so that ticks and places agree.
    /// </summary>
    private void ShowChoice()
    {
        _wiseSkillFormationItemList.VelkLoadData();
        VelkLoadAddBtnData();
    }

    // ---- what the player does ----

    private void VelkOnWiseSkillFormationItemVelkClick(VelkWiseSkillData skill)
    {
        // Remove is test and action in one: it succeeds for a chosen skill and unticks it, even
        // when the places are full. The limit comes from the last opening level reached: with
        // levels 1, 30 and 60 a player of level 45 may take 2. It is at least 1, even when no
        // level is reached or known.
        if (!skill.IsActive)
            Hint(Local("wiseSkill_lock"));
        else if (_formationSkillDatas.Remove(skill))
            ShowChoice();
        else if (_formationSkillDatas.Count < VelkGetOpenAddBtnNum())
            Attach(skill);
        else if (_formationSkillDatas.Count == VelkGetOpenAddBtnNum())
            Hint(Local("wiseSkill_maxNum") + "!");
        else
            Log.Info($"_formationSkillDatas.Count error : {_formationSkillDatas.Count}");
    }

    private void Attach(VelkWiseSkillData skill)
    {
        _formationSkillDatas.Add(skill);
        // Redrawn before the search, because a place learns of its new skill by being bound;
        // otherwise none would be found to animate.
        ShowChoice();
        if (_addWiseSkillItems.Find(slot => slot.Data == skill) is { } taken)
            PopIn.Begin(taken.Object, 0);
    }

    private void OnAddItemVelkClick(VelkFormationAddWiseSkillItem slot)
    {
        // From the generals' page an open place leads to the skills, whether filled or not. On the
        // skill page a click on a filled place takes its skill out.
        if (_formationState == VelkFormationState.Formation)
            VelkShowWiseSkillWindowAndLoadData(true);
        else if (slot.Data == null)
            Log.Info("item.Data is null!!!");
        else if (_formationSkillDatas.Remove(slot.Data))
            ShowChoice();
    }

    protected override void OnFormationWuJiangChecked(T? general, int position)
    {
        // While skills are being chosen, a touch on a general's place leads back and does not
        // remove him.
        if (_formationState == VelkFormationState.WiseSkill)
            VelkShowWiseSkillWindowAndLoadData(false);
        else
            base.OnFormationWuJiangChecked(general, position);
    }

    public void OnSureVelkClick(SceneObject sender) => VelkShowWiseSkillWindowAndLoadData(false);
}

/// <summary>The widgets of a formation's second page.</summary>
internal sealed class WiseSkillPage : CachedBehaviour
{
    /// <summary>
    /// Objects 4, 5 and 6 are the places; 0, 2 and 3 are the list, the tabs and the buttons.
    /// </summary>
    private const int FirstSlot = 4,
        SlotCount = 3;

    public UIPageTable PageTable = null!;
    public VelkWiseSkillFormationItemList List = null!;
    public SceneObject TabGroup = null!,
        ButtonGroup = null!;
    public readonly List<VelkFormationAddWiseSkillItem> Slots = [];

    protected override void Wake()
    {
        PageTable = Tabs[0];
        List = Objects[0].Add<VelkWiseSkillFormationItemList>();
        TabGroup = Objects[2];
        ButtonGroup = Objects[3];
        for (int index = 0; index < SlotCount; index++)
        {
            var slot = Objects[FirstSlot + index].Add<VelkFormationAddWiseSkillItem>();
            // Set right after adding, before VelkInitOther binds the places, since the binding
            // reads it.
            slot.Index = index;
            Slots.Add(slot);
        }
    }
}
