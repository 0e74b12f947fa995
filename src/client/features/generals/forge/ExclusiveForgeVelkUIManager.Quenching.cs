/*
 * Shows how full the quenching bar of a weapon is, and lets the player choose a material and a
 * number of pieces to add to it. The chosen material and InputNum are the shared state: list,
 * slider and buttons change them, and the setter of InputNum limits the number and redraws texts,
 * slider and bars. InitQuenching must run before the pop-up is opened, because it creates the
 * material list. Confirming checks the choice, sends it, and hands the reply to Answered; closing
 * the pop-up drops the choice.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// The bar that is filled before each forging, and the pop-up in which material is chosen for it.
public sealed partial class ExclusiveForgeVelkUIManager
{
    private const string GREEN = "[37E855]";

    /// <summary>The one that can be had in the most places.</summary>
    private const string CommonMaterial = "item_cuilian_2";

    /// <summary>So many points beyond the full bar are refused.</summary>
    private const int TooMuch = 1000;

    /// <summary>Seconds in which the pop-up grows or shrinks.</summary>
    public float ScaleTime = 0.5f;

    public SceneObject quenchingPanel = null!,
        materialWindow = null!,
        materials = null!,
        dosing = null!,
        noMaterial = null!;
    public Label progress = null!,
        alreadyFed = null!,
        silverCost = null!,
        materialName = null!,
        chosenCount = null!,
        totalExp = null!;
    public Sprite materialIcon = null!,
        materialFrame = null!,
        quenchingBar = null!,
        previewBar = null!;
    public Slider countSlider = null!;

    private VelkExclusiveQuenchingMaterialList materialList = null!;
    /// <summary>
    /// Null while nothing is chosen; the points, the silver and the most pieces are then 0.
    /// </summary>
    private QuenchingMaterialItem? _currentQuenchingMaterial;
    private int _selectItemInputNum;

    private static int _limitNum => Session.VelkGetLimitNum();
    private static string _inputTips => Local("exclusiveForge_tips2");
    private static int _maxQuenchingExp => Session.VelkGetQequireQuenchingExp();

    private int _selectedQuenchingMaterialNum =>
        _currentQuenchingMaterial is { } material ? Session.VelkGetPackageItemNum(material.itemId) : 0;
    /// <summary>
    /// The least of three bounds, and not below 0. With a limit of 20 and 15 already fed, 5 are
    /// left; if 150 points are missing at 40 a piece, FillingPieces rounds up to (150 + 39) / 40 =
    /// 4; with 3 in the bag the result is 3.
    /// </summary>
    private int MostPieces =>
        Math.Clamp(Math.Min(_limitNum - Weapon.alreadyInputNum, FillingPieces), 0, _selectedQuenchingMaterialNum);

    /// <summary>So many of the chosen material fill the bar; the smithy takes no more.</summary>
    private int FillingPieces =>
        _currentQuenchingMaterial is { expAddition: > 0 and var points }
            ? (_maxQuenchingExp - Weapon.currentQuenchingExp + points - 1) / points
            : 0;
    private int ChosenPoints => InputNum * (_currentQuenchingMaterial?.expAddition ?? 0);
    /// <summary>
    /// Widened before the multiplication, so that many pieces at a high cost do not overflow an
    /// int.
    /// </summary>
    private long ChosenSilver => (long)InputNum * (_currentQuenchingMaterial?.cost ?? 0);

    public int InputNum
    {
        get => _selectItemInputNum;
        set
        {
            // Callers may ask for too much or too little: one less than 0 stays 0, and a wish for
            // 1 becomes 0 when no piece can be added.
            _selectItemInputNum = Math.Clamp(value, 0, MostPieces);
            SetSelectedItemInFo();
            SetQuenchingSliderInfo();
        }
    }

    public bool CheckIsInputMaterialNumMin() => InputNum < 1;

    /// <summary>Opens the pop-up, and lets this part of it spring to its size.</summary>
    public IEnumerator DoAni(SceneObject obj)
    {
        // Runs at the call itself and not at the first step of the returned motion, so the pop-up
        // is already filled when it starts to grow.
        OnQuenchingBtnVelkClick(obj);
        return Flourishes.Over(ScaleTime, part => obj.LocalScale = new(MyTween.EaseOutBack(0.8f, 1, part)));
    }

    /// <summary>Shrinks this part of the pop-up, and then closes it.</summary>
    public IEnumerator DoBackAni(SceneObject obj)
    {
        var shrinking = Flourishes.Over(ScaleTime, part => obj.LocalScale = new(MyTween.EaseInBack(1, 0.5f, part)));
        // Stepped by hand, so that the closing below waits for the last step of the motion.
        while (shrinking.MoveNext())
            yield return null;
        OnCloseQuenchingMaterialWindowBtnVelkClick(obj);
        // The button opens it without a motion.
        obj.LocalScale = new(1);
    }

    private void InitQuenching()
    {
        materialList = materials.Add<VelkExclusiveQuenchingMaterialList>();
        materialList.OnDetailVelkClick = OnQuenchingMaterialItemBtnVelkClick;
        // Turns the slider's share into pieces: 0.6 of 4 is 2.4, so 2. The setter writes the
        // slider's value in turn, and the comparison keeps that from setting the same number
        // again.
        countSlider.Changed += part =>
        {
            int pieces = (int)MathF.Round(part * MostPieces);
            if (pieces != InputNum)
                InputNum = pieces;
        };
    }

    /// <summary>
    /// Hiding the panel closes the pop-up with it, so no chosen material is carried over to another
    /// weapon's state.
    /// </summary>
    private void ShowQuenching(bool isShown)
    {
        quenchingPanel.ActiveSelf = isShown;
        if (isShown)
            SetQuenchingSliderInfo();
        else
            ShowQuenchingMaterialWindow(false);
    }

    private void ShowQuenchingMaterialWindow(bool isShown)
    {
        materialWindow.ActiveSelf = isShown;
        ShowSelectedCfwCam(!isShown);
        if (isShown)
            return;
        _currentQuenchingMaterial = null;
        // Set past the InputNum setter, so nothing is redrawn here; whoever closes the pop-up
        // while the bar stays in view has to redraw it.
        _selectItemInputNum = 0;
    }

    /// <summary>The glow on the chosen weapon rests while the pop-up lies over the list.</summary>
    public void ShowSelectedCfwCam(bool isShown)
    {
        foreach (var cell in weapons.GetBelow<VelkExclusiveWeaponItem>())
            cell.Glow(isShown && cell.VelkChecked);
    }

    private void SetQuenchingSliderInfo()
    {
        // The required points must be above 0, as the percent is a whole-number division. 1999 of
        // 2000 points give 999 thousandths, shown as 99.9.
        int points = Weapon.currentQuenchingExp;
        quenchingBar.FillAmount = (float)points / _maxQuenchingExp;
        previewBar.FillAmount = Math.Min(1, (float)(points + ChosenPoints) / _maxQuenchingExp);
        // Cut off, so that 100 is never shown before the bar is full.
        decimal percent = 1000L * points / _maxQuenchingExp / 10m;
        // The share that the chosen pieces would add stands in green behind the percent: 30 points
        // of 1000 give +3.0%. Unlike the percent it is rounded, and it may go beyond what the bar
        // still lacks.
        string more =
            InputNum > 0 ? FormattableString.Invariant($" {GREEN}(+{100f * ChosenPoints / _maxQuenchingExp:0.0}%)[-]") : "";
        progress.Text = FormattableString.Invariant($"{percent:0.#}%/100%{more}");
    }

    private void SetSelectedItemInFo()
    {
        // Counts the chosen pieces as if they were already fed, so the player sees where the limit
        // would stand afterwards.
        alreadyFed.Text = $"{_inputTips}{InputNum + Weapon.alreadyInputNum}/{_limitNum}";
        chosenCount.Text = $"{InputNum}/{MostPieces}";
        totalExp.Text = _currentQuenchingMaterial == null ? "" : $"{ChosenPoints}";
        silverCost.Text = $"{ChosenSilver}";
        SetInputSliderInfo();
    }

    private void SetInputSliderInfo()
    {
        VelkButtonHelper.VelkSetButtonEnabled(countSlider.Object, MostPieces > 0);
        // Zero is a stop too, so 4 pieces make 5 steps, and one chosen piece stands at 0.25.
        countSlider.Steps = MostPieces + 1;
        countSlider.Value = MostPieces == 0 ? 0 : (float)InputNum / MostPieces;
    }

    public void OnQuenchingBtnVelkClick(SceneObject sender)
    {
        ShowQuenchingMaterialWindow(true);
        LoadQuenchingMaterialWindowInfo();
    }

    /// <summary>The material that is chosen stays so as long as there is any.</summary>
    /// <returns>Those that the player has.</returns>
    private List<QuenchingMaterialItem> SetCurrentQuenchingMaterial()
    {
        var all = Session.VelkGetQuenchingMaterialItemList();
        // An empty list here means faulty table data and not an empty bag, hence the log. The
        // pop-up then shows the same notice as for a player without material.
        if (all.Count == 0)
            Log.Warning("错误的配表数据！！！！！！！");
        var owned = all.FindAll(static material => Session.VelkGetPackageItemNum(material.itemId) > 0);
        // Compared by itemId, and done before the list is filled, so that a material that has just
        // run out gives way to the first one still owned.
        _currentQuenchingMaterial =
            owned.Find(material => material.itemId == _currentQuenchingMaterial?.itemId) ?? owned.FirstOrDefault();
        return owned;
    }

    private void LoadQuenchingMaterialWindowInfo()
    {
        var owned = SetCurrentQuenchingMaterial();
        var chosen = _currentQuenchingMaterial;
        noMaterial.ActiveSelf = chosen == null;
        dosing.ActiveSelf = chosen != null;
        materialList.UpdateList(owned, 0, false);
        materialList.Reposition();
        // When the checked value would not change, the click method is called directly, so that
        // the texts and the count are still renewed after a reply.
        if (chosen == null || materialList.VelkCheckedValue == chosen)
            OnQuenchingMaterialItemBtnVelkClick(chosen);
        else
            materialList.VelkCheckedValue = chosen;
    }

    private void OnQuenchingMaterialItemBtnVelkClick(QuenchingMaterialItem? material)
    {
        _currentQuenchingMaterial = material;
        new VelkUseMaterial { name = material?.itemId ?? "" }.ShowIn(materialIcon, materialFrame);
        materialName.Text = VelkDropHelper.VelkDropTitle(material?.itemId);
        // A new choice begins with one piece. The setter also redraws everything that depends on
        // the material, so the material must be set before.
        InputNum = 1;
    }

    /// <summary>
    /// The pop-up's contents are loaded again by the callback, so that material found meanwhile can
    /// be chosen.
    /// </summary>
    public void OnFindMaterialBtnVelkClick(SceneObject sender) => FindSources(CommonMaterial, 1, LoadQuenchingMaterialWindowInfo);

    public void OnSweepBtnVelkClick(SceneObject sender) => InputNum = 1;

    public void OnReduceBtnVelkClick(SceneObject sender) => InputNum--;

    public void OnAddBtnVelkClick(SceneObject sender) => InputNum++;

    public void OnCloseQuenchingMaterialWindowBtnVelkClick(SceneObject sender)
    {
        ShowQuenchingMaterialWindow(false);
        // The count is 0 by now, so this takes the preview and the green share off the bar.
        SetQuenchingSliderInfo();
    }

    public void OnShadeVelkClick(SceneObject sender) => OnCloseQuenchingMaterialWindowBtnVelkClick(sender);

    public void OnConfirmQuenchingBtnVelkClick(SceneObject sender)
    {
        // The first demand that fails ends the chain, so one message is given. At least one piece
        // is counted against the limit: with 20 of 20 fed, InputNum is 0, and the player hears of
        // the limit and not of a zero count, which is asked last. The silver is capped at the
        // largest int for the check.
        bool isPossible =
            Demand(_currentQuenchingMaterial != null, "e_tips_materialLack")
            && Demand(Weapon.alreadyInputNum + Math.Max(1, InputNum) <= _limitNum, "e_tips_inputNumLack")
            && Demand(Weapon.currentQuenchingExp + ChosenPoints < _maxQuenchingExp + TooMuch, "e_tips_expMaxOverTooMuch")
            && Demand(TopBar.CheckSilver(int.CreateSaturating(ChosenSilver)), "e_tips_silverLack")
            && Demand(!CheckIsInputMaterialNumMin(), "e_tips_inputNumZero");
        if (!isPossible)
            return;
        QuenchingReq request = new()
        {
            wuJiangName = Weapon.wuJiangName,
            item = new() { itemId = _currentQuenchingMaterial!.itemId, count = InputNum },
        };
        Session.VelkSendQuenchingReq(
            request,
            tips =>
            {
                // The pop-up may have been closed before the reply came; loading it then would
                // choose a material again behind a closed window.
                if (materialWindow.ActiveSelf)
                    LoadQuenchingMaterialWindowInfo();
                Answered(tips);
            }
        );
    }
}
