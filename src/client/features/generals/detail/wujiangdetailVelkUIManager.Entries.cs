using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The tabs, and the entries that open the panels in which a general is raised.
public sealed partial class wujiangdetailVelkUIManager
{
    private const int ProfileTab = 1,
        StarTab = 2,
        KillTab = 3,
        DestinyTab = 4;
    private const int Weapon = 0;
    private static readonly Color lockedEntry = Color.FromBytes(140, 140, 140);

    public int pageIndex;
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
        btnWindow = null!,
        starUpWindows = null!;

    /// <summary>Each panel, once it has been opened.</summary>
    public SceneObject? starUpObj,
        weaponUpObj,
        equipUpObj,
        skillUpObj,
        fightSoulObj;

    private static FeatureGate StarGate => new(Limits.starupLevel, Limits.starupLevelId, "starupUnlock");
    private static FeatureGate KillGate => new(Limits.unlockKillLevel, Limits.unlockKillLevelId, "wujiangkillUnlock");
    private static FeatureGate GearGate => new(Limits.equipupLevel, Limits.equipupLevelId, "wujiangEquipUnlock");
    private static FeatureGate SkillGate => new(Limits.skillupLevel, Limits.skillupLevelId, "skillupUnlock");
    private static FeatureGate SoulGate => new(Limits.unlockFightSoulLevel, Limits.unlockFightSoulLevelId, "fightsoulUnlock");
    private static FeatureGate HorseGate => new(Limits.unlockHorseLevel, Limits.unlockHorseLevelId, "horseUnlock");
    private static FeatureGate BookGate => new(Limits.unlockBookTechLevel, 0, "BookUnlock");
    private static FeatureGate ForgeGate => new(Limits.unlockExclusiveForgeLevel, 0, "exclusiveUnlock");
    private static FeatureGate InheritGate =>
        new(Limits.unlockWujiangInhertLevel, Limits.unlockWujiangInhertLevelId, "wujiangInhertUnlock");

    public void VelkLoadBtns()
    {
        VelkLoadBtn(levelupBtn, Training.Gate.IsOpen);
        VelkLoadBtn(starupBtn, StarGate.IsOpen);
        VelkLoadBtn(breakupBtn, GearGate.IsOpen);
        VelkLoadBtn(skillBtn, SkillGate.IsOpen);
        VelkLoadBtn(fightSoulBtn, SoulGate.IsOpen);
        VelkLoadBtn(horseBtn, HorseGate.IsOpen);
        VelkLoadBtn(bookBtn, BookGate.IsOpen);
        VelkLoadBtn(exclusiveForgeBtn, ForgeGate.IsOpen);
        VelkLoadBtn(inheritBtn, InheritGate.IsOpen);
    }

    /// <summary>A grey entry still takes the click, and tells when it opens.</summary>
    public void VelkLoadBtn(SceneObject button, bool isEnable)
    {
        if (isEnable)
            VelkEnableBtn(button);
        else
            VelkDisableBtn(button);
    }

    public void VelkEnableBtn(SceneObject button) => Dress(button, isOpen: true);

    public void VelkDisableBtn(SceneObject button) => Dress(button, isOpen: false);

    private static void Dress(SceneObject entry, bool isOpen)
    {
        var padlock = entry.Find("padlock");
        padlock?.ActiveSelf = !isOpen;
        foreach (var sprite in entry.GetBelow<Sprite>().Where(sprite => sprite.Object != padlock))
            sprite.Color = isOpen ? Color.White : lockedEntry;
        entry.Get<PressScale>()?.Enabled = isOpen;
        entry.Get<Lively>()?.Enabled = isOpen;
    }

    private void LockTabs()
    {
        pageTable.ShowTips(StarTab, StarGate.IsOpen, OnStarupVelkClickBack);
        pageTable.ShowTips(KillTab, KillGate.IsOpen, OnStarupVelkClickBack);
        foreach (var tab in pageTable.Pages)
            tab.Object.Find("padlock")?.ActiveSelf = !tab.canCheck;
    }

    public void OnStarupVelkClickBack(int index)
    {
        if (!(index == KillTab ? KillGate : StarGate).Admits())
            return;
        // It has opened while the player was here.
        LockTabs();
        pageTable.Check(index);
    }

    public void OnPageChanged(int index, SceneObject? target)
    {
        pageIndex = index;
        jingyanWindow.ActiveSelf = false;
        wujiangAttributeDetail.ActiveSelf = false;
        // The page of the stars has a button for it: open at once, it would lie over the tabs.
        starUpWindows.ActiveSelf = false;
        if (index != DestinyTab)
            StopFloatExp();
        switch (index)
        {
            case ProfileTab:
                VelkLoadYaoShui(initResp);
                break;
            case KillTab:
                ShowRanks(all: false);
                break;
            case DestinyTab:
                LoadDestinies();
                break;
        }
    }

    public void VelkLoadOtherDetail(VelkWuJiang wuJiang)
    {
        StarupVelkUIManager.ChangeWuJiang(starUpObj, wuJiang);
        WeaponUpgradeVelkUIManager.ChangeWuJiang(weaponUpObj, wuJiang);
        EquipUpgradeVelkUIManager.ChangeWuJiang(equipUpObj, wuJiang);
        SkillUpgradeVelkUIManager.ChangeWuJiang(skillUpObj, wuJiang);
        fightsoulVelkUIManager.ChangeWuJiang(fightSoulObj, wuJiang);
    }

    /// <summary>The panels share one place beside the general: the one that opens takes it.</summary>
    private void VelkHideObj()
    {
        foreach (var open in new[] { starUpObj, weaponUpObj, skillUpObj, fightSoulObj, jingyanWindow, wujiangAttributeDetail })
            VelkHideSceneObject(open);
    }

    public void OnStarupVelkClick(SceneObject sender) => VelkStarup();

    public void OnStarupPageVelkClick(SceneObject sender) => VelkStarup();

    public void VelkStarup()
    {
        if (!StarGate.Admits())
            return;
        VelkHideObj();
        starUpWindows.ActiveSelf = true;
        StarupVelkUIManager.Show(
            starUpWindows,
            starUpObj,
            General,
            VelkAfterStarUp,
            VelkOnPanelActive,
            panel => starUpObj = panel
        );
    }

    public void VelkOnPanelActive(bool active)
    {
        detailObj.ActiveSelf = active;
        if (active)
            VelkPropUpdate();
    }

    /// <summary>A panel has been closed. The window lies ready beneath it.</summary>
    public void VelkClickBackground() { }

    public void OnBreakupVelkClick(SceneObject sender)
    {
        canShowCloth = false;
        VelkWeaponup();
    }

    public void VelkWeaponup()
    {
        if (!GearGate.Admits())
            return;
        VelkHideObj();
        WeaponUpgradeVelkUIManager.Show(
            windows,
            weaponUpObj,
            General,
            Weapon,
            VelkPropUpdate,
            VelkAfterWeaponUp,
            VelkPlayWujiangBreakUpFx,
            panel => weaponUpObj = panel
        );
    }

    public void OnEquipupVelkClick(SceneObject sender) => VelkEquipup();

    public void VelkEquipup() =>
        EquipUpgradeVelkUIManager.Show(
            Object,
            equipUpObj,
            General,
            Weapon,
            VelkPropUpdate,
            panel =>
            {
                equipUpObj = panel;
                detailObj.ActiveSelf = false;
            }
        );

    public void OnSkillupVelkClick(SceneObject sender) => VelkSkillup();

    public void VelkSkillup()
    {
        if (!SkillGate.Admits())
            return;
        VelkHideObj();
        SkillUpgradeVelkUIManager.Show(
            windows,
            skillUpObj,
            General,
            VelkSkillType.Skill_Active,
            VelkPropUpdate,
            panel => skillUpObj = panel
        );
    }

    public void VelkClickFightSoul() => OnFightSoulVelkClick(Object);

    public void OnFightSoulVelkClick(SceneObject sender)
    {
        if (!SoulGate.Admits())
            return;
        VelkHideObj();
        fightsoulVelkUIManager.Show(windows, fightSoulObj, General, VelkPropUpdate, panel => fightSoulObj = panel);
        VelkLoadDetail(General);
    }

    public void OnSoulBtnVelkClick(SceneObject sender) => VelkShowWindowWithOthersHide(Object, "ui_win_huntsoul", true, null);

    public void OnExclusiveForgeBtnVelkClick(SceneObject sender)
    {
        if (ForgeGate.Admits())
            Session.VelkSendExclusiveForgeReq(_ =>
                VelkShowWindowWithOthersHide(Object, ExclusiveForgeVelkUIManager.With(General.name), true, null)
            );
    }

    public void OnWujiangInhertBtnVelkClick(SceneObject sender)
    {
        if (!InheritGate.Admits())
            return;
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
        Session.VelkChangeFormation(
            (List<string>)values[0]!,
            values[1] as List<string> ?? [],
            () => Return(() => Act(ReloadGenerals)),
            () => Return(null)
        );

        void Return(Action? then) => VelkReturnBack(UIController.instance.uiManager?.Object, then);
    }
}
