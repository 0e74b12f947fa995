using Banners.Engine;

namespace Banners.Client;

/// <summary>Takes the player to the place where a goal or a task of the carnival is done, if that is open to him.</summary>
public static class TaskGoToHelper
{
    /// <param name="obj">The window that asks.</param>
    /// <param name="type">A row of table target_task.</param>
    /// <param name="needChange">There is no way back to the window that asks, unless the row opens its window above it.</param>
    public static void VelkGoToMethed(SceneObject obj, string type, bool needChange)
    {
        if (!VelkCheckLevelGuanQiaId(type))
        {
            string why = type is "limitZhaoJiang" or "bigMillionaire" or "Roulette" ? "huodongNotOpen" : "functionLocked";
            Hint(Local(why));
        }
        else if (type is "army" or "keYanLevel")
            UIController.instance.ReturnBack(obj, EnterLegion);
        else
            Open(new("target_task", type), needChange);
    }

    public static bool VelkCheckLevelGuanQiaId(string? type)
    {
        var session = Session;
        var rules = session.VelkSysInfo;
        bool eventsAllowed = GenSDKHelper.instance is { HideSubmit: false, HideActivity: false, HideChannel: false };
        return type switch
        {
            "level" or "pve" => Session.Reached(rules.pveLevel, rules.pveLevelId),
            "wujiang" => Session.Reached(rules.lookForLevel, rules.lookForLevelId),
            "leitai" => Session.Reached(rules.unlockPvpLadderLevel, rules.unlockPvpLadderLevelId),
            "army" or "keYanLevel" => Session.Reached(rules.unlockJTLevel, rules.unlockJTLevelId),
            "giveFriendGift" => Session.Reached(rules.unlockFriendLevel),
            "alwaysattack" => Session.Reached(rules.unlockLilianLevel, rules.unlockLilianLevelId),
            "mowang" => Session.Reached(rules.unlockMoWangLevel, rules.unlockMoWangLevelId),
            "hubao" => Session.Reached(rules.unLockHuBaoLevel, rules.unLockHuBaoLevelId),
            "xianren" => Session.Reached(rules.unlockXianRenLevel, rules.unlockXianRenLevelId),
            "purpleFightHorse" or "fightHorseLevel" => Session.Reached(rules.unlockHorseLevel, rules.unlockHorseLevelId),
            "wiseSkill" => Session.Reached(rules.unlockWiseskillLevel, rules.unlockWiseskillLevelId),
            "intensifyFightSoulToPurple" => Session.Reached(rules.unlockFightSoulLevel, rules.unlockFightSoulLevelId),
            "tongtianta" => Session.Reached(rules.unlockTongTianLevel, rules.unlockTongTianLevelId),
            "hengsao" => Session.Reached(rules.huodongLevel, rules.huodongLevelId),
            "guoGUANZhanJiang" => Session.Reached(rules.unlockGuoGuan),
            "liezhuan" => Session.Reached(rules.unlockLiezhuanLevel, rules.unlockLiezhuanLevelId),
            "crosspvp" => Session.Reached(rules.unlockCrossPVP),
            "meleepvp" => Session.Reached(rules.unlockMeleeLevel),
            "ZhuLu" => Session.Reached(rules.unlockconquerLevel, rules.unlockconquerLevelId),
            "limitZhaoJiang" => session.VelkShowLimitWuJiangActivity && eventsAllowed,
            "bigMillionaire" => session.VelkShowDiceActivity && eventsAllowed,
            "Roulette" => session.VelkShowRouletteActivity && eventsAllowed,
            _ => true,
        };
    }

    // Only the main screen knows whether he has a legion or must find one.
    private static void EnterLegion()
    {
        if (UIController.instance.uiManager is mainVelkUIManager main)
            main.Act(() => main.OnLegionVelkClick(main.Object));
    }

    private static void Open(TaskLink link, bool needChange)
    {
        if (link.Window == "")
            return;
        var windows = UIController.instance;
        if (link.Says("showwindow"))
            windows.ShowWindow(windows.Object, link.Target, link.Before3D, null);
        else if (needChange || link.Says("changewindow"))
            windows.ChangeWindow(windows.Object, link.Target, link.Before3D, null);
        else
            windows.TransTo(windows.Object, link.Target, link.Before3D, null);
    }
}
