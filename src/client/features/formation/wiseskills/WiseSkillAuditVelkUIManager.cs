/*
 * Runs the single-button wise skill screen on top of WiseSkillScreen, which keeps the list, the
 * choice and the requests to the server. VelkInitOther gathers the widgets and fills two fields of
 * the base; from then on the base calls ShowSkill when a skill is chosen and ShowIntensifyItems
 * when the feeding window needs drawing. A click on the button goes on to one of three base
 * handlers, and a successful reply redraws the screen. The list and cell classes at the end tie
 * prefabs to the components that fill them.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Wise skills while the game is under review: one button does whatever is next, and a line tells of success.</summary>
public sealed class WiseSkillAuditVelkUIManager : WiseSkillScreen
{
    private VelkWiseSkillIntesifyListAudit _wiseSkillIntesifyList = null!;
    private VelkWiseSkillDescriptionPanelAudit _desPanel = null!;
    private WiseSkillFace face = null!;
    private Sprite _front = null!;
    private Label _pencentage = null!,
        _changestate = null!,
        _chip = null!;
    private SceneObject _levelObj = null!,
        _intensifyBtn = null!;

    protected override string FeedAll => "qianghuaBtn";
    protected override string[] OwnAssets => [VelkWiseSkillListAudit.Cell, VelkWiseSkillIntesifyListAudit.Cell];

    public override void VelkInitOther()
    {
        // The base fields _wiseSkillList and _intensifyWindow must be set before
        // base.VelkInitOther at the end, which hooks the list's clicks and hides the window;
        // either one still null would make it throw.
        _wiseSkillList = Objects[0].Add<VelkWiseSkillListAudit>();
        _wiseSkillIntesifyList = Objects[1].Add<VelkWiseSkillIntesifyListAudit>();
        _wiseSkillIntesifyList.OnDetailVelkClick = OnIntensifyItemVelkClick;
        _intensifyWindow = Objects[2];
        _desPanel = Objects[3].Add<VelkWiseSkillDescriptionPanelAudit>();
        _levelObj = Objects[4];
        _intensifyBtn = Objects[5];
        face = new(Sprites[0], Sprites[1], Name: Labels[0], Level: Labels[1]);
        _front = Sprites[2];
        _pencentage = Labels[2];
        _chip = Labels[3];
        _changestate = Labels[4];
        base.VelkInitOther();
    }

    protected override void ShowSkill()
    {
        var skill = CurrentWiseSkill;
        face.Show(skill);
        _desPanel.VelkDoBindValue(skill);
        _levelObj.ActiveSelf = skill.IsActive;
        (_pencentage.Text, _front.FillAmount) = WiseSkillProgress.Of(skill);
        _chip.Text = Local(skill.IsActive ? "mainplayerinfo_exp" : "suipian_name");
        // The button is hidden at the highest level, where the default arm below would still give
        // the text for feeding.
        _intensifyBtn.ActiveSelf = skill.State != VelkWiseSkillState.maxLevel;
        _changestate.Text = Local(
            skill.State switch
            {
                VelkWiseSkillState.inactive => "wiseSkill_active",
                VelkWiseSkillState.advance => "wiseSkill_advance",
                _ => "wiseSkill_intensify",
            }
        );
    }

    protected override void ShowIntensifyItems()
    {
        // The base call deals with the feed-all button, found under the name in FeedAll; the items
        // themselves are drawn here, read afresh for the current skill.
        base.ShowIntensifyItems();
        _wiseSkillIntesifyList.UpdateList(IntensifyItems, 0, false);
    }

    protected override void Activated() => Hint(Local("activesuccess"));

    /// <summary>
    /// The state before the advance is not used, since only a line of text is shown. Feeding gives
    /// no message, as Intensified is not overridden.
    /// </summary>
    protected override void Advanced(VelkWiseSkillData before) => Hint(Local("intensifysuccess"));

    public void OnbtnBtnVelkClick(SceneObject sender)
    {
        // An inactive skill goes to activation, an active one in the advance state to the advance,
        // and the rest open the feeding window. The first two handlers check for material
        // themselves.
        if (!CurrentWiseSkill.IsActive)
            OnActiveBtnVelkClick(sender);
        else if (CurrentWiseSkill.State == VelkWiseSkillState.advance)
            OnAdvanceBtnVelkClick(sender);
        else
            OnIntensifyBtnVelkClick(sender);
    }

    public void OnqianghuaBtnVelkClick(SceneObject sender) => OnOneKeyIntensifyBtnVelkClick(sender);

    public void Onclose1BtnVelkClick(SceneObject sender) => CloseIntensifyWindow();

    public void Onmengban_spVelkClick(SceneObject sender) => CloseIntensifyWindow();
}

public sealed class VelkWiseSkillListAudit : VelkCheckedListBase<VelkWiseSkillData>
{
    public const string Cell = "ui_item_WiseSkillAudit";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkWiseSkillItemAudit);
}

public sealed class VelkWiseSkillDescriptionPanelAudit : VelkWiseSkillDescriptionPanel;

public sealed class VelkWiseSkillItemAudit : VelkWiseSkillItem;

public sealed class VelkWiseSkillIntesifyListAudit : VelkListBase<VelkIntensifyItem>
{
    public const string Cell = "ui_item_wiseSkillIntesifyAudit";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkWiseSkillIntesifyItemAudit);
}

public sealed class VelkWiseSkillIntesifyItemAudit : VelkListItemBase<VelkIntensifyItem>
{
    protected override void Wake() => onDetailVelkClick = Clicks[0];

    protected override void VelkDoBindValue(VelkIntensifyItem val)
    {
        // Show draws the picture and also returns the count, so 3 held gives "x3" and none gives
        // an empty label instead of "x0".
        int held = new WiseSkillGoods(Sprites[0], Sprites[1], Objects[0]).Show(val.itemId);
        Labels[0].Text = $"Exp+{val.exp}";
        Labels[1].Text = held > 0 ? $"x{held}" : "";
    }
}
