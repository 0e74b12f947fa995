/*
 * Shows a weapon that is ready to forge, in the forge or done, and sends the requests that move it
 * from one to the next. ShowForging picks the panel by state, and fills the materials or starts
 * the countdown. Each request ends in Answered, which celebrates or gives a hint and then loads
 * the weapon list again, as the end of the countdown does.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// Into the fire and out of it; objects 0 to 3 are the materials.
public sealed partial class ExclusiveForgeVelkUIManager
{
    private const int MaterialSlots = 4;
    /// <summary>
    /// These serve twice: Answered knows a success by them, and they are the keys of the text that
    /// is shown for it.
    /// </summary>
    private const string Quenched = "e_tips_quenchingSuccess",
        Begun = "e_tips_startForge",
        Forged = "e_tips_forgeSuccess";

    public SceneObject forgePanel = null!,
        forgingPanel = null!,
        forgeCompletePanel = null!,
        successBanner = null!,
        fightGainRow = null!;
    public Label countdown = null!,
        successText = null!,
        fightGain = null!;
    public Sprite forgingBar = null!;
    public SkeletalAnimation hammer = null!;

    private List<ForgeMaterialItemInfo> Materials => Session.VelkGetForgeMaterialItemInfos(Weapon);
    /// <summary>
    /// An empty list counts as having everything. The bag is read at each call, so a click is
    /// judged by what is there now and not by how the button looked.
    /// </summary>
    private bool HasMaterials =>
        Materials.TrueForAll(static part => Session.VelkGetPackageItemNum(part.itemId) >= part.requireNum);
    private static int _forgeTotalTime => Session.VelkGetForgeTotalTime();

    private void ShowForging(int state)
    {
        forgePanel.ActiveSelf = state == ExclusiveWeaponState.ReadyToForge;
        forgingPanel.ActiveSelf = state == ExclusiveWeaponState.InForging;
        forgeCompletePanel.ActiveSelf = state == ExclusiveWeaponState.ForgeDone;
        // Stopped by the same name under which it is started, before any new start, so that two
        // countdowns never run side by side.
        Stop(nameof(ShowForgeCutdownTime));
        if (forgePanel.ActiveSelf)
            LoadForgeWindowInfo();
        if (!forgingPanel.ActiveSelf)
            return;
        // With no time left it is the cache's countdown that ends the forging; the list would else be loaded without end.
        Weapon.forgeRestTime = Math.Max(1, Weapon.forgeRestTime);
        Start(ShowForgeCutdownTime(), nameof(ShowForgeCutdownTime));
    }

    private void LoadForgeWindowInfo()
    {
        for (int slot = 0; slot < MaterialSlots; slot++)
        {
            // A recipe of fewer than four materials leaves blanks in the other slots. GetOrAdd
            // lets a repeated load use the same cells.
            var material = Materials.ElementAtOrDefault(slot) ?? new();
            Objects[slot]
                .GetOrAdd<VelkExclusiveForgeMatProp>()
                .VelkBindValue(material.itemId, Session.VelkGetPackageItemNum(material.itemId), material.requireNum);
        }
        Offer(forgePanel.Find("ForgeBtn")!, HasMaterials);
    }

    private IEnumerator ShowForgeCutdownTime()
    {
        // The loop only reads the time and does not lower it; the text and the bar follow whatever
        // the weapon holds at each second.
        while (Weapon.forgeRestTime > 0)
        {
            countdown.Text = Durations.Hours(Weapon.forgeRestTime);
            // The share of time that is left, so the bar shrinks: a quarter of the total gives
            // 0.25.
            forgingBar.FillAmount = _forgeTotalTime == 0 ? 0 : (float)Weapon.forgeRestTime / _forgeTotalTime;
            yield return Wait.Seconds(1);
        }
        LoadExclusiveWeaponListInfo();
    }

    public void OnForgeBtnVelkClick(SceneObject sender)
    {
        if (Demand(HasMaterials, "e_tips_materialLack"))
            Session.VelkSendForgeReq(Weapon.wuJiangName, Answered);
    }

    public void OnForgeCompleteBtnVelkClick(SceneObject sender) => Session.VelkSendForgeCompleteReq(Weapon.wuJiangName, Answered);

    /// <summary>Gold for every minute begun.</summary>
    private int GetTotalCost() =>
        Session.VelkGetFastForgeCost(Weapon) * (int)((Math.Max(0, Weapon.forgeRestTime) / 1000 + 59) / 60);

    /// <summary>
    /// forgeRestTime is turned from milliseconds into seconds and rounded up to minutes: 90000
    /// gives (90 + 59) / 60, so 2 minutes are charged, while 60000 gives 1.
    /// </summary>
    public void OnFastForgeBtnVelkClick(SceneObject sender) =>
        VelkShowBuyCountAlertView(
            Local("tip"),
            Local("e_tips_fastForgeTips"),
            GetTotalCost(),
            Local("cancel"),
            null,
            Local("sure"),
            OnTipsPanelSureBtnVelkClick,
            false,
            "ui_com_yuanbao"
        );

    private void OnTipsPanelSureBtnVelkClick()
    {
        // The price is worked out again, since time has passed while the question stood open.
        if (TopBar.CheckGold(GetTotalCost()))
            Session.VelkSendFastForgeReq(Weapon.wuJiangName, Answered);
    }

    private void Answered(string tips)
    {
        TopBar.UpdateValue();
        if (tips is Quenched or Begun or Forged)
            ShowSuccessAnimation(tips);
        else
            Hint(Local(tips));
        LoadExclusiveWeaponListInfo();
    }

    private void ShowSuccessAnimation(string tips)
    {
        // A quenching shows the gain only if it has brought the weapon out of InQuenching; the
        // start of a forging shows none.
        fightGainRow.ActiveSelf = tips == Forged || tips == Quenched && Weapon.weaponState != ExclusiveWeaponState.InQuenching;
        fightGain.Text = Flourishes.Change((Session.VelkGetWuJiang(Weapon.wuJiangName)?.Fight ?? 0) - _oldFightVal);
        successText.Text = Local(tips);
        hammer.Play("strike");
        AudioManager.instance.PlayUI(tips == Forged ? Flourishes.Success : Flourishes.Hammer);
        StartAnew(Flourishes.Rise(successBanner), nameof(ShowSuccessAnimation));
    }
}
