/*
 * Shows one wise skill in detail: its progress, what can be done next, and the results of
 * activating or advancing it. VelkSelectedWiseSkillPanel is the centre; binding a skill first
 * stores its state and then draws every part from it, with WiseSkillProgress supplying the bar. In
 * the advance state two price cells take the place of the description, and the press helper on the
 * picture swaps them while a finger is down. The description panel is also used by the panel for a
 * successful activation.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>How far a skill is on its way to the activation, or to its next level.</summary>
internal readonly record struct WiseSkillProgress(string Text, float Part)
{
    /// <summary>
    /// An inactive skill counts the items collected for its activation, one at the highest level
    /// has a full bar, and the rest count experience towards the next step.
    /// </summary>
    public static WiseSkillProgress Of(VelkWiseSkillData skill) =>
        skill.State switch
        {
            VelkWiseSkillState.inactive => Between(
                Session.VelkGetWiseSkillActiveItemNum(skill.skillId),
                skill.Definition.activateItemNum
            ),
            VelkWiseSkillState.maxLevel => new(Local("wiseSkill_maxLevel"), 1),
            _ => Between(skill.exp, skill.RequiredExp),
        };

    private static WiseSkillProgress Between(int count, int needed) =>
        new($"{count}/{needed}", Math.Min(1, (float)count / Math.Max(1, needed)));
}

/// <summary>The chosen skill, and what can be done with it next.</summary>
public sealed class VelkSelectedWiseSkillPanel : CachedBehaviour
{
    private VelkWiseSkillData _wiseSkillData = new();
    /// <summary>
    /// A copy of the skill's state taken at binding; the buttons, panels and the press handler go
    /// by this field.
    /// </summary>
    private VelkWiseSkillState _wiseSkillState;
    private VelkWiseSkillDescriptionPanel _advanceDesPanel = null!,
        _desPanel = null!;
    private VelkWiseSkillAdvanceItem _wiseSkillAdvanceItem1 = null!,
        _wiseSkillAdvanceItem2 = null!;
    private WiseSkillFace face = null!;
    private Sprite _front = null!;
    private Label _own = null!,
        _pencentage = null!;
    private SceneObject _levelObj = null!,
        _intensifyBtn = null!,
        _advancePanel = null!,
        _activeBtn = null!,
        _maxLevelWindow = null!,
        _chip = null!,
        _exp = null!;

    protected override void Wake()
    {
        Objects[0].Add<VelkSelectedWiseSkillItemPressHelper>().OnSelectedWiseSkillVelkPressAction =
            VelkOnSelectedWiseSkillVelkPress;
        _levelObj = Objects[1];
        _intensifyBtn = Objects[2];
        _advanceDesPanel = Objects[3].Add<VelkWiseSkillDescriptionPanel>();
        _advancePanel = Objects[4];
        _wiseSkillAdvanceItem1 = Objects[5].Add<VelkWiseSkillAdvanceItem>();
        _wiseSkillAdvanceItem2 = Objects[6].Add<VelkWiseSkillAdvanceItem>();
        // Both price cells redraw the whole panel through this callback, so that new material also
        // reaches the advance button and not just the one cell.
        _wiseSkillAdvanceItem1.UpdateValue = _wiseSkillAdvanceItem2.UpdateValue = VelkDoUpdateValue;
        _desPanel = Objects[7].Add<VelkWiseSkillDescriptionPanel>();
        _activeBtn = Objects[8];
        _maxLevelWindow = Objects[9];
        _chip = Objects[10];
        _exp = Objects[11];
        face = new(Icon: Sprites[1], Frame: Sprites[0], Name: Labels[0], Level: Labels[1]);
        _front = Sprites[2];
        _pencentage = Labels[2];
        _own = Labels[3];
    }

    public void VelkDoUpdateValue()
    {
        Log.Info("DoUpdateValue!!!");
        VelkDoBindValue(_wiseSkillData);
    }

    public void VelkDoBindValue(VelkWiseSkillData skill)
    {
        _wiseSkillData = skill;
        // Must come first, because the three steps after it read _wiseSkillState and would
        // otherwise draw for the skill bound before.
        VelkLoadWiseSkillState();
        VelkLoadItemInfo();
        VelkLoadSliderInfo();
        VelkLoadDataByState();
    }

    private void VelkLoadWiseSkillState()
    {
        // A value outside the enum is ignored and the previous state stays in force.
        if (Enum.IsDefined(_wiseSkillData.State))
            _wiseSkillState = _wiseSkillData.State;
    }

    private void VelkLoadItemInfo()
    {
        face.Show(_wiseSkillData);
        _levelObj.ActiveSelf = _wiseSkillState != VelkWiseSkillState.inactive;
    }

    private void VelkLoadSliderInfo()
    {
        // Before activation the panel counts shards and shows the chip mark; afterwards it shows
        // the experience mark and the level.
        bool collects = _wiseSkillState == VelkWiseSkillState.inactive;
        _chip.ActiveSelf = collects;
        _exp.ActiveSelf = !collects;
        _own.Text = collects
            ? Session.VelkGetWiseSkillActiveItemNum(_wiseSkillData.skillId) + Local("wiseSkill_fragment")
            : Local("wiseSkill_level", _wiseSkillData.intensifyLevel);
        (_pencentage.Text, _front.FillAmount) = WiseSkillProgress.Of(_wiseSkillData);
    }

    private void VelkLoadDataByState()
    {
        // Each of these four parts belongs to one state, so at most one of them is visible at a
        // time.
        _activeBtn.ActiveSelf = _wiseSkillState == VelkWiseSkillState.inactive;
        GrowthDesk.Offer(_activeBtn, _wiseSkillData.CanActivate);
        _intensifyBtn.ActiveSelf = _wiseSkillState == VelkWiseSkillState.intensify;
        _advancePanel.ActiveSelf = _wiseSkillState == VelkWiseSkillState.advance;
        _maxLevelWindow.ActiveSelf = _wiseSkillState == VelkWiseSkillState.maxLevel;
        // The ordinary description gives way to the price and comes back in all other states,
        // which is why it is bound only when the advance panel is off.
        _desPanel.Object.ActiveSelf = !_advancePanel.ActiveSelf;
        if (_advancePanel.ActiveSelf)
            ShowAdvancePrice();
        else
            _desPanel.VelkDoBindValue(_wiseSkillData);
    }

    private void ShowAdvancePrice()
    {
        // Puts the price in front and hides the description, even if the last skill was left with
        // the picture pressed. It takes effect because the state is already advance by now.
        VelkOnSelectedWiseSkillVelkPress(false);
        // Without a configured price this logs and stops, leaving the price cells and the advance
        // button as they were.
        if (Session.VelkGetWiseSkillAdvanceConsume(_wiseSkillData) is not { } price)
        {
            Log.Info("advance consume configure error!!!");
            return;
        }
        _wiseSkillAdvanceItem1.VelkDoBindValue(price.consume1Id, price.consume1Num);
        _wiseSkillAdvanceItem2.VelkDoBindValue(price.consume2Id, price.consume2Num);
        GrowthDesk.Offer(_advancePanel.Find("AdvanceBtn")!, _wiseSkillData.CanAdvance);
    }

    /// <summary>The price of an advance stands where the description was; a finger on the picture brings that back.</summary>
    public void VelkOnSelectedWiseSkillVelkPress(bool pressed)
    {
        // In other states the picture does not react to a press, since the description is visible
        // anyway.
        if (_wiseSkillState != VelkWiseSkillState.advance)
            return;
        _advanceDesPanel.Object.ActiveSelf = pressed;
        _wiseSkillAdvanceItem1.Object.ActiveSelf = _wiseSkillAdvanceItem2.Object.ActiveSelf = !pressed;
        // Bound only on the press, as the panel is hidden again on release.
        if (pressed)
            _advanceDesPanel.VelkDoBindValue(_wiseSkillData);
    }
}

public sealed class VelkSelectedWiseSkillItemPressHelper : Component, IPressed
{
    public Action<bool>? OnSelectedWiseSkillVelkPressAction;

    public void OnPress(bool pressed) => OnSelectedWiseSkillVelkPressAction?.Invoke(pressed);
}

/// <summary>When a wise skill fires and what it does.</summary>
public class VelkWiseSkillDescriptionPanel : CachedBehaviour
{
    public void VelkDoBindValue(VelkWiseSkillData skill)
    {
        // Children are found by name at each binding and nothing is cached, so the panel can be
        // added to an object and filled at once.
        VelkAtlasHelper.VelkBindWiseSkillTypeSprite(skill.skillId, Child<Sprite>("Sprite_type"));
        Child<Label>("Label_triggerContent").Text = VelkWiseSkillTbl.getTrigger(skill.skillId);
        Child<Label>("Label_effectContent").Text = WiseSkillVelkUIManager.GetWiseSkillDes(skill);
    }
}

public sealed class VelkWiseskillActiveSuccessPanel : CachedBehaviour
{
    public void VelkBindValue(string skillId)
    {
        var skill = WiseSkills.Own(skillId);
        new WiseSkillFace(Icon: Sprites[1], Frame: Sprites[0], Name: Labels[0]).Show(skill);
        // GetOrAdd keeps a second showing from putting another description panel on the same
        // object.
        Objects[2].GetOrAdd<VelkWiseSkillDescriptionPanel>().VelkDoBindValue(skill);
    }
}

public sealed class VelkWiseskillAdvanceSuccessPanel : CachedBehaviour
{
    public void BindValue(VelkWiseSkillData before, VelkWiseSkillData after)
    {
        // The two skills must be separate objects, or both sides would show the same values;
        // WiseSkillScreen.Advance makes a copy for this reason.
        Show(0, before);
        Show(1, after);
    }

    private void Show(int side, VelkWiseSkillData skill)
    {
        T Part<T>(string name)
            where T : Component => Objects[side].Find(name)!.Get<T>()!;
        new WiseSkillFace(
            Part<Sprite>("Sprite_icon"),
            Part<Sprite>("Sprite_frame"),
            Part<Label>("Label_wiseskillName"),
            Part<Label>("Label_level")
        ).Show(skill);
        // The side index picks the object and the label alike: 0 is before, 1 is after. The label
        // shows the level cap, next to the level drawn by the face.
        Labels[side].Text = $"{skill.LevelCap}";
    }
}
