using System.Collections;
using Banners.Messages;

namespace Banners.Client;

// Windows that open by themselves, one after another: each calls back when it closes. At the end the guide takes over.
public sealed partial class mainVelkUIManager
{
    /// <summary>Still to be shown; once while the game runs.</summary>
    public static bool ShowHuoDongFlag = true,
        ShowMainWuJiangFlag = true;

    /// <summary>A new day has begun while the game ran. No window waits for that.</summary>
    public static bool ShowContinueRewardFlag;

    /// <summary>He has reached a level in his last game, and does not know yet.</summary>
    private bool owesFeast;

    public static bool VelkPlayerLevelGiftIsTrigger => Session.VelkPlayerLevelGiftTrigger;
    public static bool VelkAdvanceGiftIsTrigger => Session.VelkAdvanceGiftTrigger;
    public static bool VelkBuyTenGiftIsTrigger => Session.VelkBuyTenGiftTrigger;
    public static bool VelkHorseLevelGiftIsTrigger => Session.VelkHorseLevelGiftTrigger;
    public static bool VelkHuntSoulLevelGiftIsTrigger => Session.VelkHuntSoulLevelGiftTrigger;
    public static bool VelkSwornGiftIsTrigger => Session.VelkSwornGiftTrigger;
    public static bool VelkEquipBookGiftIsTrigger => Session.VelkEquipBookGiftTrigger;

    /// <summary>Shows the next window that is due. It waits until the player is here, and nothing else is on its way.</summary>
    public void VelkdoInit() => StartAnew(ChoosePopup(), nameof(ChoosePopup));

    private IEnumerator ChoosePopup()
    {
        while (!IsHere())
            yield return null;
        if (owesFeast)
        {
            owesFeast = false;
            Act(() => VelkShowWindow(Object, "ui_win_playerlevelup", true, null));
            while (!IsHere())
                yield return null;
        }
        Act(() =>
        {
            if (Sdk.IsPlatformSubmit || !ShowNext())
                EndPopups();
        });
    }

    private bool IsHere() => !VelkinShowWindow() && UIController.instance.uiManager == this;

    private void EndPopups()
    {
        hasShowWindow = true;
        isIniting = false;
        VelkdoChangeWindow();
        canSelectWuJiang = true;
    }

    private bool ShowNext()
    {
        if (Session.VelkShowMainHuoDong && ShowHuoDongFlag)
        {
            ShowHuoDongFlag = false;
            canSelectWuJiang = true;
            VelkShowWindow(Object, "ui_win_huodong", true, null);
        }
        else if (Session.VelkGongGaoDailyFirst)
            AskCarnival(
                carnival =>
                {
                    // He may have opened another window before the answer came.
                    if (carnival.leftdata?.leftsingledata.Count > 0)
                        StartAnew(WhenCurrent(() => Announce(carnival)), nameof(Announce));
                    else
                        GoOnWithoutCarnival();
                },
                GoOnWithoutCarnival
            );
        else if (Session.VelkShowMainWuJiang && ShowMainWuJiangFlag)
        {
            ShowMainWuJiangFlag = false;
            canSelectWuJiang = hasShowWindow = true;
            VelkShowWindow(
                Object,
                showlimitwujiangVelkUIManager.With(Session.VelkShowMainWuJiangName, Session.VelkShowMainWuJiangType),
                false,
                null
            );
        }
        else
            return ShowTriggeredGift();
        return true;
    }

    private void Announce(TotalDataResp carnival)
    {
        Session.VelkGongGaoDailyFirst = false;
        VelkTransTo(Object, jianianhuaVelkUIManager.With(carnival), false, null);
    }

    private void GoOnWithoutCarnival()
    {
        Session.VelkGongGaoDailyFirst = false;
        VelkdoInit();
    }

    /// <summary>A gift that the player has just earned the right to buy.</summary>
    private bool ShowTriggeredGift()
    {
        for (int type = VelkConditionGiftType.PlayerLevel; type <= VelkConditionGiftType.EquipBook; type++)
        {
            if (!Session.VelkConditionGiftStatus(type) || !TakeTrigger(type))
                continue;
            VelkShowConditionGift(type);
            return true;
        }
        return false;
    }

    private static bool TakeTrigger(int type)
    {
        switch (type)
        {
            case VelkConditionGiftType.PlayerLevel when VelkPlayerLevelGiftIsTrigger:
                Session.VelkPlayerLevelGiftTrigger = false;
                break;
            case VelkConditionGiftType.Advance when VelkAdvanceGiftIsTrigger:
                Session.VelkAdvanceGiftTrigger = false;
                break;
            case VelkConditionGiftType.BuyTen when VelkBuyTenGiftIsTrigger:
                Session.VelkBuyTenGiftTrigger = false;
                break;
            case VelkConditionGiftType.HorseLevel when VelkHorseLevelGiftIsTrigger:
                Session.VelkHorseLevelGiftTrigger = false;
                break;
            case VelkConditionGiftType.HuntSoulLevel when VelkHuntSoulLevelGiftIsTrigger:
                Session.VelkHuntSoulLevelGiftTrigger = false;
                break;
            case VelkConditionGiftType.Sworn when VelkSwornGiftIsTrigger:
                Session.VelkSwornGiftTrigger = false;
                break;
            case VelkConditionGiftType.EquipBook when VelkEquipBookGiftIsTrigger:
                Session.VelkEquipBookGiftTrigger = false;
                break;
            default:
                return false;
        }
        return true;
    }
}
