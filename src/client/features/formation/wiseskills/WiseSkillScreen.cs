/*
 * Keeps the list of wise skills, the chosen one and the three requests that raise it, and leaves
 * the drawing to derived screens. Opening, enabling and reloading all lead to TakeSkills, which
 * copies the skills and calls VelkUpdateWiseSkillInfo to sort, choose and redraw. The button
 * handlers check the bag where needed and send a request; its reply goes through the same redraw
 * before Activated, Intensified or Advanced is called. A derived class must set _wiseSkillList and
 * _intensifyWindow before it calls the base VelkInitOther.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the screen of wise skills and its plainer twin share: their order, and the three ways to raise one.</summary>
public abstract class WiseSkillScreen : BaseVelkUIManager
{
    protected VelkCheckedListBase<VelkWiseSkillData> _wiseSkillList = null!;
    protected SceneObject _intensifyWindow = null!;

    private List<VelkWiseSkillData> _wiseSkillDatas = [];
    /// <summary>
    /// Starts as a blank skill and not as null, so that the first TakeSkills can pass it on before
    /// anything has been chosen.
    /// </summary>
    private VelkWiseSkillData _currentSkill = new();

    public override string VelkgroupName => "WiseSkillItem";

    public VelkWiseSkillData CurrentWiseSkill
    {
        get => _currentSkill;
        private set
        {
            _currentSkill = value;
            // Each assignment redraws, even with the same skill, which is how changed values of
            // the chosen skill reach the screen.
            ShowSkill();
        }
    }

    protected abstract string[] OwnAssets { get; }

    /// <summary>The button that feeds the chosen skill whatever there is.</summary>
    protected virtual string FeedAll => "OneKeyIntensifyBtn";

    /// <summary>What the chosen skill can be fed: its own shards first.</summary>
    protected List<VelkIntensifyItem> IntensifyItems =>
        [
            new() { itemId = _currentSkill.Definition.fragmentItemId, exp = _currentSkill.Definition.fragmentExp },
            .. Session.VelkCheckWiseSkillResp().intensifyItems,
        ];

    protected abstract void ShowSkill();

    protected virtual void ShowIntensifyItems() =>
        GrowthDesk.Offer(Object.Find(FeedAll)!, IntensifyItems.Exists(item => Held(item.itemId) > 0));

    protected abstract void Activated();

    protected abstract void Advanced(VelkWiseSkillData before);

    /// <summary>
    /// Optional, unlike the other two hooks: a screen that shows nothing after feeding need not
    /// override it.
    /// </summary>
    protected virtual void Intensified(long gainedExp, int oldLevel) { }

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        _wiseSkillList.OnDetailVelkClick = OnWiseSkillItemVelkClick;
        _intensifyWindow.ActiveSelf = false;
    }

    /// <summary>
    /// The cell prefabs are loaded before the skills are taken, since filling the list needs them;
    /// onFinished runs only after the first drawing.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) => WithAssets(() => TakeSkills(onFinished), OwnAssets);

    /// <summary>He may come back with shards or books.</summary>
    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        TakeSkills(null);
    }

    public override void VelkAfterReloadValue() => TakeSkills(null);

    private void TakeSkills(Action? then) =>
        Session.VelkCheckWiseSkillResp(skills =>
        {
            _wiseSkillDatas = [.. skills.wiseSkillDatas];
            Log.Info($"_wiseSkillDatas.Count = {_wiseSkillDatas.Count}");
            // Passing the current skill keeps the player's choice across a refresh.
            VelkUpdateWiseSkillInfo(_currentSkill);
            then?.Invoke();
        });

    /// <summary>Those that can be activated come first, then the highest.</summary>
    public void InitData()
    {
        _wiseSkillDatas =
        [
            .. _wiseSkillDatas
                .OrderByDescending(CheckWiseSkillIsCanActive)
                .ThenByDescending(skill => skill.intensifyLevel)
                .ThenBy(skill => skill.skillId, StringComparer.InvariantCulture),
        ];
        _wiseSkillList.UpdateList(_wiseSkillDatas, 0, false);
    }

    public static bool CheckWiseSkillIsCanActive(VelkWiseSkillData skill) => skill.CanActivate;

    /// <summary>Draws everything anew with that skill chosen, or else the first.</summary>
    public void VelkUpdateWiseSkillInfo(VelkWiseSkillData skill)
    {
        InitData();
        // The argument only supplies the id; what gets drawn is the entry in _wiseSkillDatas with
        // that id. An empty list ends here and leaves the current skill untouched.
        if ((_wiseSkillDatas.Find(own => own.skillId == skill.skillId) ?? _wiseSkillDatas.FirstOrDefault()) is not { } chosen)
            return;
        _wiseSkillList.VelkCheckedValue = chosen;
        CurrentWiseSkill = chosen;
        // Feeding can carry a skill into another state, such as advance, where the window no
        // longer applies. If it can still be fed, an open window is redrawn with the new counts
        // and a closed one stays closed.
        if (chosen.State != VelkWiseSkillState.intensify)
            CloseIntensifyWindow();
        else if (_intensifyWindow.ActiveSelf)
            ShowIntensifyItems();
    }

    public void OnWiseSkillItemVelkClick(VelkWiseSkillData skill) => CurrentWiseSkill = skill;

    private static int Held(string item) => Session.VelkGetPackageItemNum(item);

    // ---- activating ----

    public void OnActiveBtnVelkClick(SceneObject sender)
    {
        if (!_currentSkill.CanActivate)
        {
            Hint(Local("e_tips_materialLack"));
            return;
        }
        Session.VelkSendActiveWiseSkillReq(
            _currentSkill.skillId,
            skill =>
            {
                // Redrawn first, so that the hook runs with the screen already showing the new
                // state.
                VelkUpdateWiseSkillInfo(skill);
                Activated();
            }
        );
    }

    // ---- feeding ----

    public void OnIntensifyBtnVelkClick(SceneObject sender)
    {
        _intensifyWindow.ActiveSelf = true;
        ShowIntensifyItems();
    }

    protected void CloseIntensifyWindow() => _intensifyWindow.ActiveSelf = false;

    public void OnIntensifyItemVelkClick(VelkIntensifyItem item)
    {
        if (Held(item.itemId) > 0)
            Intensify(item.itemId);
        else
            Hint(Local("wiseSkill_materialLack"));
    }

    public void OnOneKeyIntensifyBtnVelkClick(SceneObject sender)
    {
        var items = IntensifyItems;
        // With nothing to feed there is only a hint. Own shards are used without asking, but if
        // only shared items are left, say 0 shards and 4 books, the player must confirm first;
        // cancelling closes the feeding window.
        if (!items.Exists(item => Held(item.itemId) > 0))
            Hint(Local("wiseSkill_materialLack"));
        else if (Held(items[0].itemId) > 0)
            Intensify("");
        else
            VelkShowAlertView(
                Local("wiseSkill_tips"),
                Local("wiseSkill_oneKeyIntensifyTips"),
                Local("cancel"),
                CloseIntensifyWindow,
                Local("sure"),
                () => Intensify(""),
                false
            );
    }

    /// <param name="item">Empty lets the server pick.</param>
    private void Intensify(string item)
    {
        // Read before sending, because by the time of the reply the current skill may already hold
        // the new level.
        int oldLevel = _currentSkill.intensifyLevel;
        Session.VelkSendIntensifyWiseSkillReq(
            _currentSkill.skillId,
            item,
            isOneVelkKey: item == "",
            reply =>
            {
                VelkUpdateWiseSkillInfo(reply.wiseSkillData);
                Intensified(reply.totalAddExp, oldLevel);
            }
        );
    }

    // ---- advancing ----

    public void OnAdvanceBtnVelkClick(SceneObject sender)
    {
        if (_currentSkill.CanAdvance)
            Advance();
        else
            Hint(Local("e_tips_materialLack"));
    }

    private void Advance()
    {
        var before = new VelkWiseSkillData();
        // A copy, not a reference, so that Advanced can compare the old values with the new ones
        // after the current skill has changed.
        before.CopyFrom(_currentSkill);
        Session.VelkSendAdvanceWiseSkillReq(
            before.skillId,
            skill =>
            {
                VelkUpdateWiseSkillInfo(skill);
                Advanced(before);
            }
        );
    }
}
