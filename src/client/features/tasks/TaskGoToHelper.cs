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
            Hint(FeatureOf(type)?.Demand ?? Local("huodongNotOpen"));
        else if (type is "army" or "keYanLevel")
            UIController.instance.ReturnBack(obj, EnterLegion);
        else
            Open(new("target_task", type), needChange);
    }

    public static bool VelkCheckLevelGuanQiaId(string? type)
    {
        bool eventsAllowed = GenSDKHelper.instance is { HideSubmit: false, HideActivity: false, HideChannel: false };
        return type switch
        {
            "limitZhaoJiang" => Session.VelkShowLimitWuJiangActivity && eventsAllowed,
            "bigMillionaire" => Session.VelkShowDiceActivity && eventsAllowed,
            "Roulette" => Session.VelkShowRouletteActivity && eventsAllowed,
            _ => FeatureOf(type) is not { IsOpen: false },
        };
    }

    /// <summary>Null for an event, which is open while it runs, and for a word that leads nowhere.</summary>
    private static FeatureGate? FeatureOf(string? type) =>
        type switch
        {
            "level" or "pve" => Features.Campaign,
            "wujiang" => Features.Recruiting,
            "leitai" => Features.Ladder,
            "army" or "keYanLevel" => Features.Legion,
            "giveFriendGift" => Features.Friends,
            "alwaysattack" => Features.Endless,
            "mowang" => Features.WorldBoss,
            "hubao" => Features.Escort,
            "xianren" => Features.Immortal,
            "purpleFightHorse" or "fightHorseLevel" => Features.Horses,
            "wiseSkill" => Features.WiseSkills,
            "intensifyFightSoulToPurple" => Features.FightSouls,
            "tongtianta" => Features.Tower,
            "hengsao" => Features.SweepThrough,
            "guoGUANZhanJiang" => Features.Gates,
            "liezhuan" => Features.Biography,
            "crosspvp" => Features.CrossArena,
            "meleepvp" => Features.Melee,
            "ZhuLu" => Features.Conquest,
            _ => null,
        };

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
