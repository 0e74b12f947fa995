/*
 * Draws the wise skill screen and answers its buttons. VelkInitOther ties scene objects and labels
 * to fields by index, and the overrides then show CurrentWiseSkill and IntensifyItems: the chosen
 * skill in its large panel, the materials in cells made on demand. Activated, Intensified and
 * Advanced follow a successful step and open the matching success panel with the same fanfare. The
 * click handlers at the end close those panels or open the rules and the drop guide.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The strategist's study: all wise skills as hanging scrolls, and the chosen one large.</summary>
public sealed partial class WiseSkillVelkUIManager : WiseSkillScreen
{
    private const int IntensifyCells = 6;
    private const string Fanfare = "sound_gongxi_shengjie";

    private readonly List<VelkWiseSkillIntesifyItem> _wiseSkillIntesifyItems = [];
    private VelkSelectedWiseSkillPanel _selectedWiseSkillPanel = null!;
    private Label fromLevel = null!,
        toLevel = null!,
        wiseSkillName = null!;
    private SceneObject _intemsifyItemsParent = null!,
        _activeSuccessPanel = null!,
        _advanceSuccessPanel = null!,
        _intensifySuccessPanel = null!;
    private SceneObject? _ruleObj;

    protected override string[] OwnAssets => [WiseSkillList.Cell, VelkWiseSkillIntesifyItem.Cell, Fanfare];

    /// <summary>
    /// The indexes follow the order of the lists in the scene, so an entry moved there must be
    /// moved here too.
    /// </summary>
    public override void VelkInitOther()
    {
        _wiseSkillList = Objects[0].Add<WiseSkillList>();
        _selectedWiseSkillPanel = Objects[1].Add<VelkSelectedWiseSkillPanel>();
        _intensifyWindow = Objects[2];
        _intemsifyItemsParent = Objects[3];
        _activeSuccessPanel = Objects[4];
        _advanceSuccessPanel = Objects[5];
        _intensifySuccessPanel = Objects[6];
        fromLevel = Labels[0];
        toLevel = Labels[1];
        wiseSkillName = Labels[2];
        Object.Add<FullPainting>();
        // Comes last, so that whatever the base sets up finds the list, the window and the panels
        // already assigned.
        base.VelkInitOther();
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    protected override void ShowSkill() => _selectedWiseSkillPanel.VelkDoBindValue(CurrentWiseSkill);

    protected override void ShowIntensifyItems()
    {
        base.ShowIntensifyItems();
        var items = IntensifyItems;
        // Cells that nothing would fill are never made.
        while (_wiseSkillIntesifyItems.Count < Math.Min(items.Count, IntensifyCells))
            _wiseSkillIntesifyItems.Add(NewIntensifyCell(_wiseSkillIntesifyItems.Count));
        // Zip stops at the shorter list: with eight items the first six get a cell and the other
        // two are not shown.
        foreach (var (cell, item) in _wiseSkillIntesifyItems.Zip(items))
            cell.VelkDoBindValue(item);
    }

    private VelkWiseSkillIntesifyItem NewIntensifyCell(int index)
    {
        // The result is used without a null check, so this relies on the cell's asset, listed in
        // OwnAssets, being at hand.
        var made = ObjectCache.instance.CreateObject(VelkWiseSkillIntesifyItem.Cell, createActive: true)!;
        LocalUtils.Utils.MakeRelation(made, _intemsifyItemsParent, useTrans: false);
        // Two columns, filled row by row: index 3 lies in the second column of the second row, at
        // x = -95 + 170 = 75 and y = 170 - 140 = 30.
        made.LocalPosition = new(-95 + 170 * (index % 2), 170 - 140 * (index / 2), 0);
        var cell = made.GetOrAdd<VelkWiseSkillIntesifyItem>();
        cell.DoOnIntensifyItemVelkClick = OnIntensifyItemVelkClick;
        return cell;
    }

    protected override void Activated()
    {
        Celebrate(_activeSuccessPanel);
        _activeSuccessPanel.GetOrAdd<VelkWiseskillActiveSuccessPanel>().VelkBindValue(CurrentWiseSkill.skillId);
    }

    protected override void Intensified(long gainedExp, int oldLevel)
    {
        Hint(Local("wiseSkillIntensify_totalAddExp", gainedExp));
        // The hint has told of the experience; the panel is only for a level gained, so going from
        // 4 to 4 ends here.
        if (oldLevel >= CurrentWiseSkill.intensifyLevel)
            return;
        Celebrate(_intensifySuccessPanel);
        wiseSkillName.Text = VelkWiseSkillTbl.getName(CurrentWiseSkill.skillId);
        fromLevel.Text = $"{oldLevel}";
        toLevel.Text = $"{CurrentWiseSkill.intensifyLevel}";
    }

    protected override void Advanced(VelkWiseSkillData before)
    {
        Celebrate(_advanceSuccessPanel);
        // Needs both records, because CurrentWiseSkill already holds the state after the advance.
        _advanceSuccessPanel.GetOrAdd<VelkWiseskillAdvanceSuccessPanel>().BindValue(before, CurrentWiseSkill);
    }

    private static void Celebrate(SceneObject panel)
    {
        panel.ActiveSelf = true;
        SysDelegate.playUISound?.Invoke(Fanfare);
    }

    /// <summary>
    /// The callback keeps the rule view in _ruleObj, and the next click hands it back to
    /// ShowRuleView.
    /// </summary>
    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, _ruleObj, VelkERuleType.wiseSkill, view => _ruleObj = view);

    public void OnAddBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, dropguideVelkUIManager.With(CurrentWiseSkill.Definition.activateItemId), true, null);

    public void OnCloseIntesifyWindowBtnVelkClick(SceneObject sender) => CloseIntensifyWindow();

    public void OnIntesifyWindowShadeBtnVelkClick(SceneObject sender) => CloseIntensifyWindow();

    public void OnIntesifySuccessShadeBtnVelkClick(SceneObject sender) => _intensifySuccessPanel.ActiveSelf = false;

    public void OnLevelupCloseVelkClick(SceneObject sender) => _intensifySuccessPanel.ActiveSelf = false;

    /// <summary>
    /// Serves both panels, so it hides the two without asking which one was open.
    /// </summary>
    public void OnConfirmBtnVelkClick(SceneObject sender) =>
        _activeSuccessPanel.ActiveSelf = _advanceSuccessPanel.ActiveSelf = false;
}
