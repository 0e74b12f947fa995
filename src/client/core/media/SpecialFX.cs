/*
 * Keeps the asset names of a fixed set of battle effects and fills their pools ahead of a fight.
 * Each number is both a row key in the table spec_fx_res and an index into sf_name, which Warmup
 * and AddToList read for the names.
 */
namespace Banners.Client;

/// <summary>Effects that every battle may need, by number. Their assets are named in the tables.</summary>
public static class SpecialFX
{
    public const int sf_teleport = 0;
    public const int sf_unfreeze = 1;
    public const int sf_magbite_chain = 2;
    public const int sf_purifing = 3;
    public const int sf_enbuffHalo = 4;
    public const int sf_debuffHalo = 5;
    public const int sf_hpShieldHitted = 6;
    public const int sf_magShieldHitted = 7;
    public const int sf_ctrlShieldHitted = 8;
    public const int sf_reflectHitted = 9;
    public const int sf_fullQi = 10;
    public const int sf_deadSoul = 11;
    public const int sf_phyShieldHitted = 12;
    public const int sf_autoRevive = 13;
    /// <summary>
    /// One past the highest number. The name list and Warmup run up to it, so a new effect at the
    /// end must raise it.
    /// </summary>
    public const int sf_cnt = 14;
    public const int specialFxCnt = 5;

    private static IResTable? source;
    private static string[] names = [];

    /// <summary>Asset names by number; empty where the tables name none.</summary>
    public static string[] sf_name
    {
        get
        {
            var table = ResTableContainer.GetTable("spec_fx_res");
            // Compares table objects, not contents: the names are built again only when the
            // container hands out another table.
            if (table != source)
                (source, names) = (
                    table,
                    [.. Enumerable.Range(0, sf_cnt).Select(i => table?.Get(i.ToString(), "fxFullName") ?? "")]
                );
            return names;
        }
    }

    /// <summary>Makes copies ahead of a battle.</summary>
    public static void Warmup()
    {
        for (int i = 0; i < sf_cnt; i++)
            ObjectCache.instance.WarmupPool(
                sf_name[i],
                i switch
                {
                    sf_teleport => 1,
                    sf_deadSoul => 20,
                    _ => specialFxCnt,
                }
            );
    }

    /// <summary>
    /// Numbers without a name go in too, as empty strings.
    /// </summary>
    public static void AddToList(List<string> nameList) => nameList.AddRange(sf_name);
}
