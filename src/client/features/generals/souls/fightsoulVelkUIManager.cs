/*
 * Shows the five soul slots of a general and one button that fills or empties them together.
 * VelkLoadValue binds each cell to its soul and unlock level, then sets the button and the mark
 * for a free hunt. A click on an unlocked slot opens the window for that slot and hands it
 * VelkDoOnUpdate, so changes made there come back here and go on to onPropUpdate.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The five fight souls that a general wears: objects 0 to 4.</summary>
public sealed class fightsoulVelkUIManager : WuJiangDetailUIBase<fightsoulVelkUIManager>
{
    public OnClickWrapper equipBtnVelkClick = null!;
    public SceneObject freeHunt = null!;

    private List<VelkFightSoulScriptItem> fightSoulItems = [];

    /// <summary>
    /// The index is the slot's pos, so the order must stay, and the count must match the five cells
    /// taken in Wake.
    /// </summary>
    private static int[] SlotLevels =>
        [Limits.fightSoul0Level, Limits.fightSoul1Level, Limits.fightSoul2Level, Limits.fightSoul3Level, Limits.fightSoul4Level];
    /// <summary>
    /// The level itself counts as reached: with slots at 10, 20, 30, 40 and 50, a player of level
    /// 30 has three.
    /// </summary>
    private static int unlockedCount => SlotLevels.Count(static level => level <= Player.Level);

    private bool HasToWear => wuJiang.VelkcanEatFightSoul;

    /// <summary>All slots are taken, and the bag holds nothing better for them.</summary>
    private bool IsFull => wuJiang.fightSouls.Count == unlockedCount && !HasToWear;
    private Label equipBtnL => equipBtnVelkClick.Object.GetBelow<Label>()[0];

    public static void Show(SceneObject parent, VelkWuJiang wuJiang, Action onUpdate) =>
        Show(parent, "ui_win_fightsoul", wuJiang, onUpdate, -1);

    /// <summary>
    /// Gives null for an empty slot. The window for a single slot uses it as well.
    /// </summary>
    public static FightSoul? VelkfindFightSoul(List<FightSoul> slots, int pos) => slots.Find(slot => slot.pos == pos);

    protected override void Wake()
    {
        base.Wake();
        TakeFields();
        fightSoulItems = [.. CellsAt<VelkFightSoulScriptItem>(0, 5)];
        equipBtnVelkClick.onClick = OnEquipBtnVelkClick;
    }

    // The hunt hides the window; the player comes back with other souls.
    protected override void OnEnable()
    {
        // The window can be enabled before it has been given a general.
        if (wuJiang != null)
            VelkLoadValue();
    }

    protected override void VelkLoadValue()
    {
        foreach (var (pos, level) in SlotLevels.Index())
            fightSoulItems[pos].VelkBindValue(VelkDoFightSoulClick, VelkfindFightSoul(wuJiang.fightSouls, pos), pos, level);
        VelkcheckEquipBtnStatus();
        // Without an answer about the hunt the pattern fails and the mark stays hidden.
        freeHunt.ActiveSelf = Session.payCache.huntSoulInitResp is { nextFreeTime: <= 0 };
    }

    private void VelkcheckEquipBtnStatus()
    {
        // Three states: take all off, put on, or put on but disabled when a slot is free and there
        // is nothing to wear.
        equipBtnL.Text = Local(IsFull ? "fightsoul_yijianunload" : "fightsoul_yijianequip");
        string skin = IsFull ? "btn_yellow" : "btn_orange";
        VelkButtonHelper.VelkSetButtonEnabled(
            equipBtnVelkClick.Object,
            IsFull || HasToWear,
            skin,
            VelkButtonHelper.Disabled,
            true
        );
    }

    public void VelkDoOnUpdate()
    {
        VelkLoadValue();
        onPropUpdate?.Invoke();
    }

    public void OnEquipBtnVelkClick(SceneObject sender)
    {
        if (IsFull)
            Session.VelkunloadFightSoulOne(wuJiang.name, Answered, null);
        else
            Session.VelkequipFightSoulOne(wuJiang.name, Answered, null);

        void Answered(bool success)
        {
            if (Demand(success, "souls_none_to_wear"))
                VelkDoOnUpdate();
        }
    }

    private void VelkDoFightSoulClick(FightSoul? slot, int pos, int unlockLevel)
    {
        if (Demand(Player.Level >= unlockLevel, "UnLockLevel", unlockLevel))
            UIController.instance.ShowWindow(Object, eatsoulVelkUIManager.With(wuJiang, pos, VelkDoOnUpdate), true, null);
    }
}
