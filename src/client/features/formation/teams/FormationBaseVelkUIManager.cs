using Banners.Engine;

namespace Banners.Client;

public enum FormationTab
{
    All,
    Front,
    Back,
}

/// <summary>
/// Arranges a team: places above, the generals to choose from below. A mode says who can be chosen, in which order, and what
/// the fight button does. Nothing is saved here.
/// </summary>
/// <typeparam name="T">What the mode knows of a general.</typeparam>
public abstract class FormationBaseVelkUIManager<T> : UIManager
    where T : FormationWuJiangEx
{
    /// <summary>For <see cref="LoadFightText"/>: the power of those who are placed.</summary>
    protected const int OfTheSlots = -1;

    protected Label fight = null!;
    protected Button fightBtn = null!;
    protected UI3DFX leftFX = null!,
        rightFX = null!;
    protected UIPageTable pageTable = null!;
    protected readonly List<VelkFormationBaseWuJiang<T>> formationWuJiangs = [];
    protected VelkFormationBaseList<T> wuJiangList = null!;
    protected FormationResp<T> formationInfo = new();
    protected Action<object?[]>? onFight;

    /// <summary>How many windows close when the fight begins.</summary>
    protected int backLevel = 1;
    protected FormationTab formationTab;
    protected int fightVal;

    private RisingNumbers numbers = null!;

    /// <summary>Who stands in each place; an empty name for nobody.</summary>
    protected List<string> SlotNames => formationWuJiangs.ConvertAll(slot => slot.VelkwuJiangName);

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        fight = Labels[0];
        fightBtn = Buttons[0];
        leftFX = Effects[0];
        rightFX = Effects[1];
        pageTable = Tabs[0];
        pageTable.doOnShow = OnPageChanged;
        numbers = new(this);
        LoadTemplateValues();
        wuJiangList.OnDetailVelkClick = OnWuJiangChecked;
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        wuJiangList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    // ---- what a mode says ----

    /// <summary>Takes the places and the list.</summary>
    protected virtual void LoadTemplateValues() { }

    protected virtual bool isSkipSelect(FormationWuJiangExt<T> row) => row.isLock;

    protected virtual int MaxWuJiangCount => 5;

    /// <summary>A place was touched; or a general has been placed, and the position is the next free one.</summary>
    protected virtual void OnFormationWuJiangChecked(T? general, int position)
    {
        var names = formationInfo.formationWuJiangs;
        if (general != null)
            CheckFormationWuJiangDown(position);
        else if (position < names.Count)
            // Somebody who may not fight here looks like nobody, but would keep the place for ever.
            names.RemoveAt(position);
        else
            return;
        LoadFormation(formationInfo);
        UpdateWuJiangList(general);
    }

    protected virtual void VelkLoadFightWithWiseskill(int fightForce) => LoadFightText(1, fightForce);

    /// <summary>It takes clicks even while it is grey, so that the player learns what is missing.</summary>
    protected virtual void LoadFightBtn(int fightVal) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, fightVal > 0, forceEnabled: true);

    /// <summary>The strongest first.</summary>
    protected virtual void SortWuJiangList(List<FormationWuJiangExt<T>> rows) =>
        Reorder(rows, rows.OrderByDescending(row => row.wuJiangEx!.wuJiang.Fight));

    protected static void Reorder(List<FormationWuJiangExt<T>> rows, IOrderedEnumerable<FormationWuJiangExt<T>> order)
    {
        var sorted = order.ToList();
        rows.Clear();
        rows.AddRange(sorted);
    }

    protected virtual bool CheckHasFormationWujiang() => VelkCheckStatusHelper.VelkCheckFormationWuJiang(SlotNames);

    protected virtual void DoFightClick() { }

    /// <summary>Makes places of so many of the window's objects.</summary>
    protected List<TSlot> TakeSlots<TSlot>(int firstObject, int count)
        where TSlot : VelkFormationBaseWuJiang<T>, new()
    {
        for (int position = 0; position < count; position++)
        {
            var slot = Objects[firstObject + position].Add<TSlot>();
            slot.formationPos = position;
            formationWuJiangs.Add(slot);
        }
        return [.. formationWuJiangs.OfType<TSlot>()];
    }

    // ---- drawing ----

    protected void LoadValue(FormationResp<T> formationInfo)
    {
        formationTab = FormationTab.All;
        pageTable.Check((int)formationTab);
        LoadFormation(formationInfo);
        LoadWuJiangList(formationInfo);
    }

    protected void LoadFormation(FormationResp<T> formationInfo)
    {
        fightVal = 0;
        for (int i = 0; i < formationWuJiangs.Count; i++)
        {
            var general = FindFormationWuJiang(formationInfo, formationInfo.formationWuJiangs.ElementAtOrDefault(i));
            formationWuJiangs[i].VelkBindValue(general, OnFormationWuJiangChecked);
            fightVal += general?.wuJiang.Fight ?? 0;
        }
        VelkLoadFightWithWiseskill(OfTheSlots);
        LoadFightBtn(fightVal);
    }

    protected void LoadFightText(float fightCoefficient, int fightForce) =>
        numbers.Update(fight, (int)((fightForce == OfTheSlots ? fightVal : fightForce) * fightCoefficient));

    protected void LoadWuJiangList(FormationResp<T> formationInfo) =>
        wuJiangList.UpdateList(GetWuJiangs(formationInfo), 0, false);

    protected List<FormationWuJiangExt<T>> GetWuJiangs(FormationResp<T> formationInfo)
    {
        var rows = formationInfo.wuJiangs.FindAll(isOppTab).ConvertAll(general => Row(formationInfo, general));
        SortWuJiangList(rows);
        return rows;
    }

    protected void UpdateWuJiangList(T? general)
    {
        if (general == null || RowOf(general) is not { } row)
            return;
        row.CopyFrom(Row(formationInfo, general));
        wuJiangList.VelkUpdateValue(row);
    }

    private FormationWuJiangExt<T>? RowOf(T general) =>
        wuJiangList.VelkData?.FirstOrDefault(row => row.wuJiangEx?.wuJiang.name == general.wuJiang.name);

    private static FormationWuJiangExt<T> Row(FormationResp<T> formationInfo, T general) =>
        new() { wuJiangEx = general, isSelected = isBattled(formationInfo, general) };

    // ---- who stands where ----

    protected static bool isBattled(FormationResp<T> formationInfo, T general) =>
        formationInfo.formationWuJiangs.Contains(general.wuJiang.name);

    protected bool isOppTab(T general) =>
        formationTab switch
        {
            FormationTab.Front => general.wuJiang.posType == VelkPosType.Front,
            FormationTab.Back => general.wuJiang.posType == VelkPosType.Back,
            _ => true,
        };

    protected static T? FindFormationWuJiang(FormationResp<T> formationInfo, string? wuJiangName) =>
        formationInfo.wuJiangs.Find(general => general.wuJiang.name == wuJiangName);

    /// <summary>The next free place; -1 when all are taken.</summary>
    protected int GetAutoIndex() =>
        formationInfo.formationWuJiangs.Count < MaxWuJiangCount ? formationInfo.formationWuJiangs.Count : -1;

    protected void CheckFormationWuJiangDown(int index) =>
        formationInfo.formationWuJiangs.Remove(formationWuJiangs[index].VelkwuJiangName);

    // ---- what the player does ----

    protected void OnWuJiangChecked(FormationWuJiangExt<T> row)
    {
        if (isSkipSelect(row) || row.wuJiangEx is not { } general)
            return;
        if (row.isSelected)
            OnFormationWuJiangChecked(general, formationInfo.formationWuJiangs.IndexOf(general.wuJiang.name));
        else if (GetAutoIndex() >= 0)
            Place(general);
        else
            Hint(Local("formationwujiangfull"));
    }

    private void Place(T general)
    {
        formationInfo.formationWuJiangs.Add(general.wuJiang.name);
        LoadFormation(formationInfo);
        if (GetAutoIndex() is >= 0 and var next)
            OnFormationWuJiangChecked(general, next);
        else
            UpdateWuJiangList(general);
        formationWuJiangs.Find(slot => slot.wuJiang == general)?.Hop();
    }

    protected void OnPageChanged(int index, SceneObject? target)
    {
        if (index == (int)formationTab)
            return;
        if (Enum.IsDefined((FormationTab)index))
            formationTab = (FormationTab)index;
        LoadWuJiangList(formationInfo);
    }

    /// <summary>For the guide: the first general who could be placed; without one the first tab, which changes nothing.</summary>
    public SceneObject? FirstUnplaced()
    {
        var row = wuJiangList.VelkData?.FirstOrDefault(row =>
            row is { wuJiangEx: not null, isSelected: false } && !isSkipSelect(row)
        );
        return row != null && GetAutoIndex() >= 0 ? wuJiangList.VelkFindObjOfVal(row) : pageTable.Pages[0].Object;
    }

    public void OnFightBtnVelkClick(SceneObject sender) => DoFightClick();

    public virtual void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
