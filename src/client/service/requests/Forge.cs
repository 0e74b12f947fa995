/*
 * Runs the work on exclusive weapons, from quenching to inheritance, on top of one forge record
 * held in wuJCache. The getters read that record through the Forge property, and the material
 * lookups join a weapon to its row by general and level. VelkSendExclusiveForgeReq has to fill the
 * record first; until then there are no weapons to find. The later requests pass the changed
 * weapon, general or items from their replies to Finish together with the text for the player.
 */
using Banners.Messages;

namespace Banners.Client;

// Exclusive weapons: quenched, forged and inherited.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Looked up anew at each use, so the getters follow the cache even when an update puts another
    /// record in its place. Keeping the value in a field would lose that.
    /// </summary>
    private ExclusiveForgeResp Forge => wuJCache.exclusiveForgeInfo;

    public int VelkGetForgeTotalTime() => Forge.forgeTotalTime;

    public int VelkGetQequireQuenchingExp() => Forge.requireQuenchingExp;

    public int VelkGetLimitNum() => Forge.limitNum;

    public int VelkGetMaxForgeLevel() => Forge.maxForgeLevel;

    public List<QuenchingMaterialItem> VelkGetQuenchingMaterialItemList() => Forge.quenchingMaterials;

    /// <summary>
    /// Gives null when the general has no entry in the list, which is also the case before the
    /// forge has been loaded.
    /// </summary>
    public ExclusiveWeapon? VelkGetExclusiveWeapon(string wuJiangName) =>
        Forge.exclusiveWeapons.Find(w => w.wuJiangName == wuJiangName);

    public List<ExclusiveWeapon> VelkGetExclusiveWeaponList()
    {
        // Sorts the cached list itself, and the caller receives that same list, so changes made to
        // it are changes to the cache. The sort is stable, and its case with experience must stand
        // before the plain InQuenching case: a weapon in quenching with 10 experience ranks 4,
        // ahead of ReadyToForge at 5, while one with 0 ranks 6.
        VelkSortExclusiveWeapon(Forge.exclusiveWeapons);
        return Forge.exclusiveWeapons;
    }

    /// <summary>What is finished comes first, what is not open yet last.</summary>
    public static void VelkSortExclusiveWeapon(List<ExclusiveWeapon> weapons) =>
        weapons.CopyFrom([
            .. weapons.OrderBy(static w =>
                w switch
                {
                    { weaponState: ExclusiveWeaponState.Finished } => 1,
                    { weaponState: ExclusiveWeaponState.ForgeDone } => 2,
                    { weaponState: ExclusiveWeaponState.InForging } => 3,
                    { weaponState: ExclusiveWeaponState.InQuenching, currentQuenchingExp: > 0 } => 4,
                    { weaponState: ExclusiveWeaponState.ReadyToForge } => 5,
                    { weaponState: ExclusiveWeaponState.InQuenching } => 6,
                    { weaponState: ExclusiveWeaponState.NotObtained } => 7,
                    _ => 8,
                }
            ),
        ]);

    /// <summary>Gold that ends the forging at once.</summary>
    public int VelkGetFastForgeCost(ExclusiveWeapon weapon) => MaterialsOf(weapon)?.goldConsume ?? 0;

    public List<ForgeMaterialItemInfo> VelkGetForgeMaterialItemInfos(ExclusiveWeapon weapon) =>
        MaterialsOf(weapon)?.itemsInfo ?? [];

    /// <summary>
    /// Materials are listed per general and forge level, so the row changes as the weapon rises.
    /// Without a matching row this is null, which VelkGetFastForgeCost turns into 0 and
    /// VelkGetForgeMaterialItemInfos into an empty list; a cost of 0 can therefore also mean that
    /// there is no row.
    /// </summary>
    private ForgeMaterialItem? MaterialsOf(ExclusiveWeapon weapon) =>
        Forge.forgeMaterials.Find(m => m.wujiangName == weapon.wuJiangName && m.forgeLevel == weapon.forgeLevel);

    public void UpdateExclusiveWeaponsAttribute(List<ExclusiveWeapon>? Weapons) =>
        Weapons?.ForEach(wuJCache.VelkUpdateExclusiveWeapon);

    /// <summary>Asks the server once; from then on the replies keep the forge current.</summary>
    public void VelkSendExclusiveForgeReq(Action<ExclusiveForgeResp> onFinished)
    {
        // A non-empty list of weapons is the sign that the forge is loaded, so after an empty
        // answer the next call asks again. Going through the getter also sorts the weapons before
        // Forge is handed out.
        if (VelkGetExclusiveWeaponList().Count > 0)
            Finish(onFinished, Forge);
        else
            Ask(
                "ExclusiveForge",
                new ServerAccept(),
                (ExclusiveForgeResp r) =>
                {
                    // The cache must take the reply before Forge is read in the next step; the
                    // other way round the caller would get the record without weapons.
                    wuJCache.VelkUpdateExclusiveForgeInfo(r);
                    Finish(onFinished, Forge);
                }
            );
    }

    public void ExclusiveWeaponsAttributeResp(Action<ExclusiveWeaponsAttributeResp> onFinished)
    {
        // Weapons already held are wrapped in a new reply, so the caller sees one type on both
        // paths. The wrapper shares the cached list.
        if (Forge.exclusiveWeapons.Count > 0)
            Finish(onFinished, new() { exclusiveWeapons = Forge.exclusiveWeapons });
        else
            Fetch("exclusiveWeapons", new ServerAccept(), onFinished);
    }

    public void VelkSendQuenchingReq(QuenchingReq req, Action<string> onFinished) =>
        Ask(
            "Quenching",
            req,
            (QuenchingResp r) => Finish(onFinished, r.tips, r.wujiangdetial, r.playerInfo, r.packageItemInfo, r.weapon, r.wuJ)
        );

    public void VelkSendForgeReq(string wuJiangName, Action<string> onFinished) =>
        Ask(
            "Forge",
            new ForgeReq { wuJiangName = wuJiangName },
            (ForgeResp r) => Finish(onFinished, r.tips, r.packageItemInfo, r.weapon)
        );

    /// <summary>
    /// Brings playerInfo where VelkSendForgeReq brings packageItemInfo, since this way is paid in
    /// gold and the other in materials.
    /// </summary>
    public void VelkSendFastForgeReq(string wuJiangName, Action<string> onFinished) =>
        Ask(
            "FastForge",
            new FastForgeReq { wuJiangName = wuJiangName },
            (FastForgeResp r) => Finish(onFinished, r.tips, r.playerInfo, r.weapon, r.wuJ)
        );

    public void VelkSendForgeCompleteReq(string wuJiangName, Action<string> onFinished) =>
        Ask(
            "ForgeComplete",
            new ForgeCompleteReq { wuJiangName = wuJiangName },
            (ForgeCompleteResp r) => Finish(onFinished, r.tips, r.wujiangdetial, r.weapon, r.wuJ)
        );

    public void SendInheritReq(string leftWuJiangName, string rightWuJiangName, Action<WuJiangInheritResp> onFinished) =>
        Ask(
            "WuJiangInherit",
            new WuJiangInheritReq { leftWuJiangName = leftWuJiangName, rightWuJiangName = rightWuJiangName },
            (WuJiangInheritResp r) =>
            {
                // Both generals, the items and the weapons change together or not at all. The
                // callback gets the whole reply in either case and must look at success itself.
                if (r.success)
                {
                    Take(r.itemInfo, r.leftWuJiang, r.rightWuJiang);
                    UpdateExclusiveWeaponsAttribute(r.exclusiveWeaponsInfo);
                }
                Finish(onFinished, r);
            }
        );
}
