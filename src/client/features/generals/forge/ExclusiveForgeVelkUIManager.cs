/*
 * Runs the smithy window: a list of exclusive weapons, the chosen one as a turning model, and, by
 * its state, either the reason why it is closed or its attributes with quenching and forging.
 * VelkInitOther builds the lists, VelkDoInitShow asks for the smithy, and VelkDoShowUI then picks
 * a weapon from the session's records and fills the list. VelkLoadWeaponDetail sets the panels by
 * weaponState. Choose keeps _currentWeapon and _oldFightVal in step, and ShowAnew repeats the
 * request and the drawing while keeping the player's choice.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The smithy of the exclusive weapons. May be opened with a general, whose weapon is then shown.</summary>
public sealed partial class ExclusiveForgeVelkUIManager : UIManager
{
    private static readonly Vector3 aboveTheAnvil = new(0, 1.16f, 0);

    public SceneObject backPanel = null!,
        weapons = null!,
        attributes = null!,
        detailPanel = null!,
        attributePanel = null!,
        closedPanel = null!,
        unarmedPanel = null!,
        maxLevelPanel = null!;
    public Label weaponName = null!,
        owner = null!,
        closedReason = null!,
        unarmedReason = null!;
    public Sprite weaponIcon = null!,
        weaponFrame = null!;
    public UI3DFX fire = null!;

    private VelkExclusiveWeaponList weaponList = null!;
    private VelkExclusiveForgeAttributeList attributeList = null!;
    /// <summary>
    /// The general to open with; null means the first weapon of the list. KeepChoice overwrites it,
    /// so that a redraw returns to the weapon last chosen.
    /// </summary>
    private string? initWujiangName;
    private SceneObject? weaponCfwCam,
        _ruleObj;

    /// <summary>The record that the cache holds: every reply shows in it.</summary>
    private ExclusiveWeapon? _currentWeapon;
    /// <summary>
    /// The Fight of the chosen weapon's general at the moment of choosing, or 0 without a weapon or
    /// such a general.
    /// </summary>
    private int _oldFightVal;

    /// <summary>The weapon that turns above the anvil.</summary>
    private string modelShown = "";

    public override string VelkgroupName => "ExclusiveForge";

    /// <summary>For what can be reached only while one is shown.</summary>
    private ExclusiveWeapon Weapon => _currentWeapon!;
    private static int _maxForgeLevel => Session.VelkGetMaxForgeLevel();

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        TakeFields();
        weaponList = weapons.Add<VelkExclusiveWeaponList>();
        weaponList.OnDetailVelkClick = VelkLoadWeaponDetail;
        attributeList = attributes.Add<VelkExclusiveForgeAttributeList>();
        InitQuenching();
    }

    public static WindowCall With(string general) => new("ui_win_ExclusiveForge", [general]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        initWujiangName = pars.FirstOrDefault() as string;
        string[] cells =
        [
            VelkExclusiveWeaponList.Cell,
            VelkExclusiveForgeAttributeList.Cell,
            VelkExclusiveQuenchingMaterialList.Cell,
        ];
        WithAssets(() => Session.VelkSendExclusiveForgeReq(_ => onFinished()), cells);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        WelcomeOwners();
        var all = Session.VelkGetExclusiveWeaponList();
        // Both ways may give null, for an empty list or a general without a weapon;
        // LoadExclusiveWeaponListInfo then shows unarmedPanel.
        Choose(initWujiangName == null ? all.FirstOrDefault() : Session.VelkGetExclusiveWeapon(initWujiangName));
        LoadExclusiveWeaponListInfo();
    }

    /// <summary>The smithy is asked about only once, and its masters may have been won since.</summary>
    private static void WelcomeOwners()
    {
        foreach (var weapon in Session.VelkGetExclusiveWeaponList())
            if (weapon.weaponState == ExclusiveWeaponState.NotObtained && Session.VelkIsWuJiang(weapon.wuJiangName))
                weapon.weaponState = ExclusiveWeaponState.NotOpen;
    }

    public override void VelkDoEnable()
    {
        Utils.SetLayer(backPanel, LayerManager.After3DUILayer);
        fire.Play();
        // Made only when none is alive, since VelkDeActive frees it and enabling twice must not
        // leave two cameras.
        if (!weaponCfwCam.IsAlive())
            weaponCfwCam = StageCamera.Make("weaponCfwCam", new(0, 2.1f, 5), StageCamera.Frontal, fieldOfView: 32).Object;
    }

    public override void VelkDeActive()
    {
        Utils.Free(weaponCfwCam);
        VelkUI3DHelper.instance.RecycleAll();
        // The model went with RecycleAll. With its name still here, VelkLoadCurrentWeaponInfo
        // would return early for the same weapon and leave the anvil bare.
        modelShown = "";
        fire.Stop();
    }

    public override void VelkdoHide() => VelkDeActive();

    public override void VelkdoUnhide() => ShowAnew();

    public override void VelkAfterReloadValue() => ShowAnew();

    /// <summary>A new day has made the cache forget the smithy. Until it is known again, the player has the one before him.</summary>
    private void ShowAnew() =>
        Session.VelkSendExclusiveForgeReq(_ =>
        {
            // Must precede VelkDoShowUI, which picks the weapon by initWujiangName. The number
            // entered is likewise read before the redraw and put back only if the material window
            // is open.
            KeepChoice();
            int chosen = InputNum;
            VelkDoShowUI();
            if (!materialWindow.ActiveSelf)
                return;
            LoadQuenchingMaterialWindowInfo();
            InputNum = chosen;
        });

    private void KeepChoice() => initWujiangName = _currentWeapon?.wuJiangName ?? initWujiangName;

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, _ruleObj, VelkERuleType.exclusiveForge, view => _ruleObj = view);

    public void OnRuleCloseVelkClick(SceneObject sender) => VelkHideSceneObject(_ruleObj);

    public void ShowForgeLevelMaxWindow(bool isShown) => maxLevelPanel.ActiveSelf = isShown;

    public bool CheckIsForgeLevelMax(ExclusiveWeapon weapon) => weapon.forgeLevel >= _maxForgeLevel;

    private void Choose(ExclusiveWeapon? weapon)
    {
        _currentWeapon = weapon;
        _oldFightVal = Session.VelkGetWuJiang(weapon?.wuJiangName ?? "")?.Fight ?? 0;
    }

    private void LoadExclusiveWeaponListInfo()
    {
        var all = Session.VelkGetExclusiveWeaponList();
        // IndexOf gives -1 for a weapon that is null or not in the list, which Math.Max turns into
        // the first row; the third weapon gives 2.
        weaponList.UpdateList(all, Math.Max(0, all.IndexOf(_currentWeapon!)), false);
        weaponList.Reposition();
        detailPanel.ActiveSelf = _currentWeapon != null;
        unarmedPanel.ActiveSelf = _currentWeapon == null;
        if (_currentWeapon == null)
        {
            Log.Warning("currentWeapon is null");
            unarmedReason.Text = Local("forge_unarmed_why", ActorTable.TitleOf(initWujiangName ?? ""));
        }
        else if (weaponList.VelkCheckedValue == _currentWeapon)
            VelkLoadWeaponDetail(_currentWeapon);
        else
            weaponList.VelkCheckedValue = _currentWeapon;
    }

    private void VelkLoadWeaponDetail(ExclusiveWeapon weapon)
    {
        // Looks the record up again by the general's name and falls back on the given one only
        // when the session has none, so that _currentWeapon is the session's own.
        Choose(Session.VelkGetExclusiveWeapon(weapon.wuJiangName) ?? weapon);
        detailPanel.ActiveSelf = true;
        unarmedPanel.ActiveSelf = false;
        VelkLoadCurrentWeaponInfo();
        int state = weapon.weaponState;
        // Rests on the order of the state numbers: those below InQuenching count as closed. The
        // attributes are shown exactly when this panel isn't.
        closedPanel.ActiveSelf = state < ExclusiveWeaponState.InQuenching;
        closedReason.Text = Local(
            state == ExclusiveWeaponState.NotObtained ? "forge_not_obtained_why" : "forge_not_open_why",
            ActorTable.TitleOf(weapon.wuJiangName)
        );
        attributePanel.ActiveSelf = !closedPanel.ActiveSelf;
        ShowForgeLevelMaxWindow(state == ExclusiveWeaponState.Finished);
        if (attributePanel.ActiveSelf)
            LoadAttributesInfo();
        ShowQuenching(state == ExclusiveWeaponState.InQuenching);
        ShowForging(state);
    }

    private void VelkLoadCurrentWeaponInfo()
    {
        weaponName.Text = ResTableFullNameWrapper.GetItem("equip", Weapon.weaponName, "title");
        VelkAtlasHelper.VelkBindEquipSprite(weaponIcon, Weapon.weaponName);
        VelkStarHelper.VelkBindHeadFrame(weaponFrame, Weapon.breakLevel, false);
        owner.Text = Local("e_tips_belong") + ActorTable.TitleOf(Weapon.wuJiangName);
        // The same model stays as it is; only the texts, the icon and the frame above are written
        // again, as breakLevel may have changed.
        if (modelShown == Weapon.weaponName)
            return;
        // Set before the local functions run, because Number looks up the equip_mod row by
        // modelShown.
        modelShown = Weapon.weaponName;
        var stage = VelkUI3DHelper.instance;
        stage.RecycleAll();
        var holder = new SceneObject("exclusiveWeapon");
        stage.InitObj(holder, aboveTheAnvil, Vector3.Zero, Vector3.One);
        holder.Add<VelkExclusiveWeaponRotate>();
        stage.Load3DEquip(holder, modelShown, Triple("position"), Triple("rotation"), Triple("e_scale"), false);

        // Reads three cells of the row: "position" becomes positionX, positionY and positionZ. The
        // invariant culture keeps the point as the decimal sign on devices set to a comma, and
        // text that is no number throws.
        Vector3 Triple(string column) => new(Number(column + "X"), Number(column + "Y"), Number(column + "Z"));
        float Number(string column) =>
            float.Parse(
                ResTableFullNameWrapper.GetItem("equip_mod", modelShown, column),
                System.Globalization.CultureInfo.InvariantCulture
            );
    }

    private void LoadAttributesInfo()
    {
        // Set before UpdateList, since the list hands the flag to its cells while it binds them.
        attributeList.VelkIsMaxLevel = CheckIsForgeLevelMax(Weapon);
        attributeList.UpdateList(Weapon.exclusiveAttributes, 0, false);
        attributeList.Reposition();
    }
}
