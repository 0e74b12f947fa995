/*
 * Shows wise skills in two forms, as places of a team and as rows of a list in which they are
 * ticked. A place learns its skill through VelkDoBindValue and hands clicks to
 * OnAddBtnVelkClickAction while it is open. The list stores no choice itself: it asks IsChosen for
 * each cell when the cell is bound and again in VelkLoadData. The owner must therefore set
 * IsChosen and call VelkLoadData after each change of the choice.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A team's place for a wise skill. It opens at a level of the player.</summary>
public sealed class VelkFormationAddWiseSkillItem : CachedBehaviour
{
    /// <summary>
    /// Picks both the opening level and the skill of this place, so it has to be set before the
    /// first binding.
    /// </summary>
    public int Index;
    public Action<VelkFormationAddWiseSkillItem>? OnAddBtnVelkClickAction;

    public VelkWiseSkillData? Data { get; private set; }

    private SceneObject _open => Objects[0];
    private SceneObject _notOpen => Objects[1];

    /// <summary>Unknown until the skills have been loaded.</summary>
    private int? OpenLevel => Session.VelkGetWiseSkillOpenLevels() is var levels && Index < levels.Count ? levels[Index] : null;

    /// <summary>
    /// A comparison with null is false, so a place counts as closed while its level is unknown.
    /// With an opening level of 30 it is closed at 29 and open at 30.
    /// </summary>
    public bool VelkCheckIsOpen() => Player.Level >= OpenLevel;

    protected override void Wake() => Object.GetOrAdd<OnClickWrapper>().onClick = OnAddBtnVelkClick;

    public void VelkDoBindValue(VelkWiseSkillData? data)
    {
        Data = data;
        bool isOpen = VelkCheckIsOpen();
        var face = new WiseSkillFace(Sprites[0], Sprites[1]);
        // The sign for an open place shows while it has no skill, the closed sign below the level,
        // and the icon in an open place with a skill.
        _open.ActiveSelf = isOpen && data == null;
        _notOpen.ActiveSelf = !isOpen;
        face.Icon.Object.ActiveSelf = isOpen && data != null;
        if (data == null)
            face.Frame.Name = VelkStarHelper.EMPTY_ITEM;
        else
            face.Show(data);
    }

    /// <summary>
    /// A closed place answers with the level it needs; if that is not known yet, the click passes
    /// without a word.
    /// </summary>
    private void OnAddBtnVelkClick(SceneObject sender)
    {
        if (VelkCheckIsOpen())
            OnAddBtnVelkClickAction?.Invoke(this);
        else if (OpenLevel is { } level)
            Hint(Local("wiseSkill_openLevel", level));
    }
}

/// <summary>The wise skills to choose from; several may be ticked.</summary>
public sealed class VelkWiseSkillFormationItemList : VelkListBase<VelkWiseSkillData>
{
    public const string Cell = "ui_item_WiseSkillFormation";

    public Predicate<VelkWiseSkillData> IsChosen = _ => false;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkWiseSkillFormationItem);
    protected override bool AddEmptyIfNotFull => true;

    protected override VelkWiseSkillData CreateEmptyItem() => new();

    /// <summary>Sets the ticks anew.</summary>
    public void VelkLoadData() => items.ForEach(Tick);

    protected override void VelkBindValue(VelkWiseSkillData val, SceneObject cell)
    {
        // The base goes first, because Tick reads the value that the cell's item has been given.
        base.VelkBindValue(val, cell);
        Tick(cell);
    }

    private void Tick(SceneObject cell)
    {
        // Cells without such an item are passed over.
        if (cell.Get<VelkWiseSkillFormationItem>() is { } item)
            item.VelkChecked = IsChosen(item.VelkValue);
    }
}

public sealed class VelkWiseSkillFormationItem : VelkCheckedItemBase<VelkWiseSkillData>
{
    private SceneObject obj = null!,
        _shade = null!,
        _levelObj = null!,
        locked = null!;
    private WiseSkillFace face = null!;
    private Sprite _type = null!;
    private Label _des = null!;

    protected override void Wake()
    {
        checkObj = Objects[0];
        obj = Objects[1];
        _shade = Objects[2];
        _levelObj = Objects[3];
        locked = Objects[4];
        // The labels are not in sequence: 0 is the name, 2 the level, and 1 goes to the
        // description below.
        face = new(Sprites[0], Sprites[1], Name: Labels[0], Level: Labels[2]);
        _type = Sprites[2];
        _des = Labels[1];
        onDetailVelkClick = Clicks[0];
    }

    /// <summary>
    /// Looks at the id alone, so a skill that is not active still takes clicks and the page can
    /// tell the player that it is locked.
    /// </summary>
    public override bool VelkCanClickDetail() => val.skillId != "";

    protected override void VelkDoBindValue(VelkWiseSkillData val)
    {
        obj.ActiveSelf = val.skillId != "";
        // Leaves before the type and description are looked up, which need a skillId.
        if (!obj.ActiveSelf)
            return;
        face.Show(val);
        VelkAtlasHelper.VelkBindWiseSkillTypeSprite(val.skillId, _type);
        _des.Text = WiseSkillVelkUIManager.GetWiseSkillDes(val);
        // A skill that is not active shows lock and shade in place of its level.
        locked.ActiveSelf = _shade.ActiveSelf = !val.IsActive;
        _levelObj.ActiveSelf = val.IsActive;
    }
}
