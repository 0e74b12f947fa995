using Banners.Client.LocalUtils;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Bonds between generals: each makes its general stronger while all its members are owned.</summary>
public static class VelkDestinyHelper
{
    private static List<VelkDestiny>? source;
    private static Dictionary<string, List<VelkDestiny>> dic = [];

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>The bonds of each general, as the server's present settings hold them.</summary>
    public static Dictionary<string, List<VelkDestiny>> Dic
    {
        get
        {
            var settings = Session.sysInfo.destinyItems;
            if (source != settings)
                dic = (source = settings).GroupBy(static d => d.wuJiang).ToDictionary(static g => g.Key, static g => g.ToList());
            return dic;
        }
    }

    public static List<VelkDestiny> VelkGetDestinies(string wuJiangName, bool allCollected)
    {
        var all = Dic.GetValueOrDefault(wuJiangName) ?? [];
        return allCollected ? all.FindAll(IsComplete) : all;
    }

    /// <summary>The complete bonds in which these generals are members, each once.</summary>
    public static List<VelkDestiny> VelkGetUnlockedDestinies(List<string> wuJiangs) =>
        [.. wuJiangs.SelectMany(VelkGetUnlockedWujiangDestinies).DistinctBy(static d => d.id)];

    /// <summary>Tells the player of the bonds that these new generals have completed.</summary>
    public static void VelkShowUnlockedDestines(List<string> wuJiangs)
    {
        const string Window = "ui_win_destinyunlock";
        var unlocked = VelkGetUnlockedDestinies(wuJiangs);
        if (unlocked.Count > 0 && UIController.HasWindow(Window))
            UIController.instance.ShowWindow(null, Window, [unlocked], true, null);
    }

    public static List<VelkDestiny> VelkGetUnlockedWujiangDestinies(string wuJiang) =>
        Session.sysInfo.destinyItems.FindAll(d => d.wuJiangs.Contains(wuJiang) && IsComplete(d));

    /// <summary>The fight power that is shown: the general's own with all that raises it, in percent.</summary>
    public static int VelkgetFight(string wuJiang, int oldFight, float factionSkillFightRate)
    {
        float rate = factionSkillFightRate;
        foreach (var destiny in VelkGetDestinies(wuJiang, allCollected: true))
            rate += destiny.currentdestinyLv?.fight ?? 0;
        foreach (var tech in Session.wuJCache.legionInfos)
            rate += tech.level * Utils.TryParse(ResTableFullNameWrapper.GetItem("legiontech", tech.type, "fightPerLevel"), 0f);
        return (int)(oldFight * (rate + 100) * (Session.VelkFightRate + 1) / 100);
    }

    private static bool IsComplete(VelkDestiny destiny) => destiny.wuJiangs.TrueForAll(Session.VelkIsWuJiang);
}
