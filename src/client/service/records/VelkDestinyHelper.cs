using Banners.Messages;

namespace Banners.Client;

/// <summary>Bonds between generals: each makes its general stronger while all its members are owned.</summary>
public static class VelkDestinyHelper
{
    private static List<VelkDestiny>? source;
    private static Dictionary<string, List<VelkDestiny>> dic = [];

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
        return allCollected ? all.FindAll(static d => d.IsComplete) : all;
    }

    /// <summary>The complete bonds in which these generals are members, each once.</summary>
    /// <param name="unseen">New generals who are still to be shown: their bonds wait for them.</param>
    public static List<VelkDestiny> VelkGetUnlockedDestinies(List<string> wuJiangs, List<string> unseen) =>
        [
            .. wuJiangs
                .SelectMany(VelkGetUnlockedWujiangDestinies)
                .DistinctBy(static d => d.id)
                .Where(d => !d.wuJiangs.Exists(unseen.Contains)),
        ];

    /// <summary>Tells the player of the bonds that these new generals have completed.</summary>
    public static void VelkShowUnlockedDestines(List<string>? wuJiangs, List<string>? unseen = null)
    {
        // Every member has his own copy of a bond.
        var unlocked = VelkGetUnlockedDestinies(wuJiangs ?? [], unseen ?? [])
            .DistinctBy(static d => string.Join(' ', d.wuJiangs.Order()))
            .ToList();
        if (unlocked.Count > 0)
            UIController.instance.ShowWindow(
                UIController.instance.uiManager?.Object,
                destinyunlockVelkUIManager.With(unlocked),
                true,
                null
            );
    }

    public static List<VelkDestiny> VelkGetUnlockedWujiangDestinies(string wuJiang) =>
        Session.sysInfo.destinyItems.FindAll(d => d.wuJiangs.Contains(wuJiang) && d.IsComplete);

    /// <summary>The fight power that is shown: the general's own with all that raises it, in percent.</summary>
    public static int VelkgetFight(string wuJiang, int oldFight, float factionSkillFightRate)
    {
        float rate = factionSkillFightRate;
        foreach (var destiny in VelkGetDestinies(wuJiang, allCollected: true))
            rate += destiny.currentdestinyLv?.fight ?? 0;
        foreach (var tech in Session.wuJCache.legionInfos)
            rate += VelkLegionTechTbl.getAddFight(tech.type, tech.level);
        return (int)(oldFight * (rate + 100) * (Session.VelkFightRate + 1) / 100);
    }

    public static bool HasStars(string general, int stars) =>
        Session.VelkGetWuJiang(general) is { isWuJiang: true } owned && owned.star >= stars;

    extension(VelkDestiny destiny)
    {
        public bool IsComplete => destiny.wuJiangs.TrueForAll(Session.VelkIsWuJiang);

        public VelkDestinyLvItem Current => destiny.currentdestinyLv ?? new();

        public bool IsAtTop => destiny.Current.lv >= Session.sysInfo.destinyMaxLevel;

        /// <summary>Every member needs as many stars as the next level counts.</summary>
        public int StarsNeeded => destiny.nextdestinyLv?.lv ?? Session.sysInfo.destinyMaxLevel;

        public bool CanlevelUp =>
            !destiny.IsAtTop && destiny.wuJiangs.TrueForAll(member => HasStars(member, destiny.StarsNeeded));
    }
}
