/*
 * Shows which ways of raising a general are open and leads the player into them. VelkLoadBtns and
 * LockTabs draw the locks, while the handlers ask the feature's Admits again at the click. Most
 * then call VelkHideObj to clear the shared place before their own panel opens. The panels receive
 * General together with VelkPropUpdate or a narrower callback, through which a change reaches the
 * rest of the window. Entries that need data from the server open from inside the reply.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthRules;

namespace Banners.Client;

// The tabs, and the entries that open the panels in which a general is raised.
public sealed partial class wujiangdetailVelkUIManager
{
    private const int ProfileTab = 1,
        StarTab = 2,
        KillTab = 3;
    private const int Weapon = 0;
    private static readonly Color lockedEntry = Color.FromBytes(140, 140, 140);

    /// <summary>
    /// Set by VelkPropUpdate and cleared when the gear entry is clicked. ShowHint hands it to the
    /// guide, which therefore sees true only after the general has been refreshed again.
    /// </summary>
    public bool canShowCloth;

    public SceneObject levelupBtn = null!,
        starupBtn = null!,
        breakupBtn = null!,
        skillBtn = null!,
        fightSoulBtn = null!,
        horseBtn = null!,
        bookBtn = null!,
        exclusiveForgeBtn = null!,
        inheritBtn = null!,
        starUpWindows = null!;

    /// <summary>
    /// Sets looks only. A locked entry is still clickable, so each handler has to do its own check
    /// with Admits.
    /// </summary>
    public void VelkLoadBtns()
    {
        VelkLoadBtn(levelupBtn, Features.Training.IsOpen);
        VelkLoadBtn(starupBtn, Features.StarUp.IsOpen);
        VelkLoadBtn(breakupBtn, Features.Gear.IsOpen);
        VelkLoadBtn(skillBtn, Features.Skills.IsOpen);
        VelkLoadBtn(fightSoulBtn, Features.FightSouls.IsOpen);
        VelkLoadBtn(horseBtn, Features.Horses.IsOpen);
        VelkLoadBtn(bookBtn, Features.Books.IsOpen);
        VelkLoadBtn(exclusiveForgeBtn, Features.Forge.IsOpen);
        VelkLoadBtn(inheritBtn, Features.Inheritance.IsOpen);
    }

    /// <summary>A grey entry still takes the click, and tells when it opens.</summary>
    private static void VelkLoadBtn(SceneObject entry, bool isOpen)
    {
        var padlock = entry.Find("padlock");
        padlock?.ActiveSelf = !isOpen;
        // The padlock's own sprite keeps its colour, or it would be greyed along with the entry it
        // marks. Without a padlock no sprite is left out.
        foreach (var sprite in entry.GetBelow<Sprite>().Where(sprite => sprite.Object != padlock))
            sprite.Color = isOpen ? Color.White : lockedEntry;
        // The press and idle effects stop while the entry is locked, so it does not look usable;
        // either component may be absent.
        entry.Get<PressScale>()?.Enabled = isOpen;
        entry.Get<Lively>()?.Enabled = isOpen;
    }

    private void LockTabs()
    {
        pageTable.ShowTips(StarTab, Features.StarUp.IsOpen, OnStarupVelkClickBack);
        pageTable.ShowTips(KillTab, Features.Kills.IsOpen, OnStarupVelkClickBack);
        // Read after both ShowTips calls have passed on the current state, so that the padlocks
        // agree with what the tabs now allow.
        foreach (var tab in pageTable.Pages)
            tab.Object.Find("padlock")?.ActiveSelf = !tab.canCheck;
    }

    public void OnStarupVelkClickBack(int index)
    {
        // KillTab asks the gate of the kills; any other index falls to that of the stars.
        if (!(index == KillTab ? Features.Kills : Features.StarUp).Admits())
            return;
        // It has opened while the player was here.
        LockTabs();
        // The locks are redrawn first, so the tab is already marked as open when it is chosen.
        pageTable.Check(index);
    }

    /// <summary>
    /// Hooked to pageTable.doOnShow. Whatever lay over the old page is put away before the new page
    /// opens; a target that is null or has no HallPanel opens nothing.
    /// </summary>
    public void OnPageChanged(int index, SceneObject? target)
    {
        potions.Hide();
        breakdown.Hide();
        // The page of the stars has a button for it: open at once, it would lie over the tabs.
        starUpWindows.ActiveSelf = false;
        target?.Get<HallPanel>()?.Open();
    }

    /// <summary>The panels share one place beside the general: the one that opens takes it.</summary>
    private void VelkHideObj()
    {
        foreach (var popUp in panels.OfType<GeneralPopUp>())
            popUp.Hide();
        potions.Hide();
        breakdown.Hide();
    }

    public void OnLevelupVelkClick(SceneObject sender) => ClickLevelup();

    public void ClickLevelup()
    {
        if (!Features.Training.Admits())
            return;
        // Must be read before VelkHideObj, which closes the potions as well. Read afterwards it
        // would always say "open", and a second click could not close them.
        bool opens = !potions.Object.ActiveSelf;
        VelkHideObj();
        if (opens)
            potions.Open();
    }

    public void OnwujiangdetailBtnVelkClick(SceneObject sender)
    {
        // The state is taken before hiding for the same reason as in ClickLevelup.
        bool opens = !breakdown.Object.ActiveSelf;
        VelkHideObj();
        if (opens)
            breakdown.Open();
    }

    public void OnStarupVelkClick(SceneObject sender) => VelkStarup();

    public void OnStarupPageVelkClick(SceneObject sender) => VelkStarup();

    public void VelkStarup()
    {
        if (!Features.StarUp.Admits())
            return;
        VelkHideObj();
        // Switched on after VelkHideObj and before Show fills it; OnPageChanged switches it off
        // again when the tab changes.
        starUpWindows.ActiveSelf = true;
        StarupVelkUIManager.Show(starUpWindows, General, figure.VelkAfterStarUp, VelkOnPanelActive);
    }

    /// <summary>
    /// Called back by the star panel. False takes the values card away; true brings it back and
    /// refreshes everything, so the card does not return with numbers from before a star was
    /// gained.
    /// </summary>
    public void VelkOnPanelActive(bool active)
    {
        values.Object.ActiveSelf = active;
        if (active)
            VelkPropUpdate();
    }

    public void OnBreakupVelkClick(SceneObject sender)
    {
        canShowCloth = false;
        VelkWeaponup();
    }

    /// <summary>
    /// Called directly it leaves canShowCloth as it is; only the click on the entry clears the flag
    /// first.
    /// </summary>
    public void VelkWeaponup()
    {
        if (!Features.Gear.Admits())
            return;
        VelkHideObj();
        WeaponUpgradeVelkUIManager.Show(windows, General, Weapon, VelkPropUpdate, figure.VelkAfterWeaponUp, wuJiangList.playFx);
    }

    public void OnEquipupVelkClick(SceneObject sender) => VelkEquipup();

    /// <summary>
    /// Asks no gate and hides no other panel, unlike its neighbours, and is given the whole window
    /// in place of the windows holder.
    /// </summary>
    public void VelkEquipup() => EquipUpgradeVelkUIManager.Show(Object, General, Weapon, VelkPropUpdate);

    public void OnSkillupVelkClick(SceneObject sender) => VelkSkillup();

    public void VelkSkillup()
    {
        if (!Features.Skills.Admits())
            return;
        VelkHideObj();
        SkillUpgradeVelkUIManager.Show(windows, General, VelkSkillType.Skill_Active, VelkPropUpdate);
    }

    public void VelkClickFightSoul() => OnFightSoulVelkClick(Object);

    public void OnFightSoulVelkClick(SceneObject sender)
    {
        if (!Features.FightSouls.Admits())
            return;
        VelkHideObj();
        fightsoulVelkUIManager.Show(windows, General, VelkPropUpdate);
    }

    public void OnBookBtnVelkClick(SceneObject sender)
    {
        // The gate comes first, so a locked entry can tell when it opens. A general without book
        // techs then ends the click silently.
        if (!Features.Books.Admits() || General.bookTechs.Count == 0)
            return;
        VelkHideObj();
        books.Open();
    }

    public void OnHorseBtnVelkClick(SceneObject sender) => HorseClick();

    public void HorseClick()
    {
        // Hiding and opening both wait for the stable to be loaded, so the current panel stays up
        // until the horses can be shown.
        if (Features.Horses.Admits())
            horse.LoadStable(() =>
            {
                VelkHideObj();
                horse.Open();
            });
    }

    /// <summary>The player has said in a window of its own with which aptitudes he would be content.</summary>
    public void StartQuickConsise(
        int count,
        int lifequality,
        int phyquality,
        int magquality,
        int critquality,
        bool isAutoAwake
    ) => horse.refining.StartQuickConsise(count, [lifequality, phyquality, magquality, critquality], isAutoAwake);

    public void OnSoulBtnVelkClick(SceneObject sender) => VelkShowWindowWithOthersHide(Object, "ui_win_huntsoul", true, null);

    public void OnExclusiveForgeBtnVelkClick(SceneObject sender)
    {
        // The reply's content is not used here; its arrival is what opens the forge.
        if (Features.Forge.Admits())
            Session.VelkSendExclusiveForgeReq(_ =>
                VelkShowWindowWithOthersHide(Object, ExclusiveForgeVelkUIManager.With(General.name), true, null)
            );
    }

    public void OnWujiangInhertBtnVelkClick(SceneObject sender)
    {
        if (!Features.Inheritance.Admits())
            return;
        // A second condition after the gate: with a limit of 5, a player at VIP level 4 gets the
        // hint and one at level 5 gets the window.
        if (Player.VipLevel < Limits.unlockWujiangInhertVIPLv)
            Hint(Local("wujiangInhertUnlockVipLV", Limits.unlockWujiangInhertVIPLv));
        else
            VelkTransTo(sender, WuJiangInheritVelkUIManager.With(wuJiangList.VelkCheckedValue), true, null);
    }

    public void OnShowSkillBtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(sender, showskillVelkUIManager.With(wuJiangList.VelkCheckedValue.name), true, null);

    public void OnFormationBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(
            sender,
            pveformationVelkUIManager.With(Session.BattleFormation, VelkChangeFormation, Local("sure")),
            true,
            null
        );

    /// <param name="values">The generals, and the stratagems.</param>
    public void VelkChangeFormation(object?[] values)
    {
        // The first value must be a list of names, or the cast throws. The second may be null or
        // of another type and then counts as no stratagems.
        Session.VelkChangeFormation(
            (List<string>)values[0]!,
            values[1] as List<string> ?? [],
            () => Return(() => Act(ReloadGenerals)),
            () => Return(null)
        );

        // Both outcomes leave the formation window through here, but only success passes an action
        // on, which reloads the generals.
        void Return(Action? then) => VelkReturnBack(UIController.instance.uiManager?.Object, then);
    }
}
