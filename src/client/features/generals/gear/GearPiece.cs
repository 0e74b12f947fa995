using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>One piece of a general's gear, and what may be done with it. It reads his record anew each time.</summary>
/// <param name="Type">A <see cref="VelkEquipType"/>.</param>
public readonly record struct GearPiece(VelkWuJiang General, int Type)
{
    public const int Weapon = (int)VelkEquipType.Equip_Weapon;

    public VelkEquipment VelkCurEquip => Of(General.weapon, General.cloth, General.accessory);
    public VelkEquipAttrDetail Now => VelkCurEquip.detail;
    public VelkEquipAttrDetail NextAttr => Of(General.nextLevelWeapon, General.nextLevelCloth, General.nextLevelAccessory);

    /// <summary>The two materials of its next breakthrough.</summary>
    public VelkUseMaterial[] VelkCurMat =>
        [Of(General.weaponMat1, General.clothMat1, General.accMat1), Of(General.weaponMat2, General.clothMat2, General.accMat2)];

    /// <summary>The general's level that its next breakthrough needs.</summary>
    public int VelknextBreakupLevel => Of(General.nextBreakWeaponLevel, General.nextBreakClothLevel, General.nextBreakAccLevel);

    /// <summary>Its row in table equip.</summary>
    public string VelkCurEquipName => Type == Weapon ? Now.modelName : VelkCurEquip.name;
    public string Title => ResTableFullNameWrapper.GetItem("equip", VelkCurEquipName, "title");

    public bool VelkmatEnough => VelkCurMat.All(static material => material.IsMet);
    public bool VelknotMaxLevelBreak => Now.breakLevel < Limits.maxEquipStar;
    public bool VelknotMaxLevel => Now.level < General.detail.level;
    private bool VelkunlockCurrentLevelBreak => General.detail.level >= VelknextBreakupLevel;
    private bool VelkbreakLevelNotTooHighBreak => General.CurBreakLevel >= Now.breakLevel;

    /// <summary>Silver is asked about only at the click.</summary>
    public bool VelkcanEquipUp => Features.Gear.IsOpen && VelknotMaxLevel;
    public bool VelkcanUpgrade =>
        GrowthRules.CanBreakupEquip(General, VelkCurEquip, VelkCurMat[0], VelkCurMat[1], VelknextBreakupLevel);

    public static GearPiece[] All(VelkWuJiang general) => [new(general, 0), new(general, 1), new(general, 2)];

    /// <summary>Life, attack and the two defences, in the order in which the panels list them.</summary>
    public static int[] Values(VelkEquipAttrDetail piece) => [piece.life, piece.hurt, piece.normalDefense, piece.magicDefense];

    /// <summary>
    /// The silver for as many levels of these pieces as can be had at one press, or for the next one where there isn't enough even
    /// for that.
    /// </summary>
    public static int PriceOfMost(params GearPiece[] pieces)
    {
        int most = Math.Min(pieces[0].General.detail.level, Limits.maxEquipLevel);
        var bought = LevelPrices.Bought(
            [.. pieces.Select(static piece => piece.Now.level)],
            most,
            Player.silver,
            static level => LevelPrices.Gear(Limits.gearPrice, level)
        );
        return Math.Max(pieces.Min(static piece => piece.VelkCurEquip.nextLevelMoney), bought.Sum(static level => level.Price));
    }

    /// <summary>Whether a reply tells of a level gained; the player is told when it doesn't.</summary>
    public static bool Levelled(int status) =>
        Demand(
            status
                is not (
                    VelkEquipLevelupStatus.Fail
                    or VelkEquipLevelupStatus.MaxLevel
                    or VelkEquipLevelupStatus.PlayerLevel
                    or VelkEquipLevelupStatus.NoMoney
                ),
            $"equipLevelupStatus_{status}"
        );

    /// <summary>The same for a breakthrough.</summary>
    public bool BrokeThrough(int status) =>
        status is VelkEquipBreakupStatus.Success or VelkEquipBreakupStatus.WuJiangBreakUp
        || Demand(
            false,
            status == VelkEquipBreakupStatus.WuJiangLevel ? "unlockBreakupLevel" : $"WeaponBreak_{status}",
            VelknextBreakupLevel
        );

    public bool VelkCheckEquipUp() =>
        Features.Gear.Admits()
        && Demand(VelknotMaxLevel, Now.level >= Limits.maxEquipLevel ? "equipLevelupStatus_6" : "equipupmaxlevel")
        && TopBar.CheckSilver(VelkCurEquip.nextLevelMoney);

    /// <param name="countMaterials">Otherwise that is left to the server.</param>
    public bool VelkCheckUpgrade(bool countMaterials) =>
        Features.GearBreak.Admits()
        && Demand(VelknotMaxLevelBreak, "breakupmaxlevel")
        && Demand(VelkunlockCurrentLevelBreak, "unlockBreakupLevel", VelknextBreakupLevel)
        && Demand(!countMaterials || VelkmatEnough, "breakupmatnotenough")
        && Demand(VelkbreakLevelNotTooHighBreak, "breakupbreakleveltoohigh");

    /// <summary>Asks for one level.</summary>
    public void LevelUp(Action onGained) =>
        Session.VelkLevelupEquip(
            General.name,
            Now.level,
            Type,
            status =>
            {
                if (Levelled(status))
                    onGained();
                AudioManager.instance.PlayUI(Flourishes.Hammer);
            },
            null
        );

    /// <summary>Asks for as many as can be had.</summary>
    public void AutoLevelUp(Action onGained) =>
        Session.VelkAutoLevelupEquip(
            General.name,
            Now.level,
            Type,
            reply =>
            {
                PublisherReports.Used(GeneralSDKDef.Silver, reply.costMoney);
                if (Levelled(reply.status))
                    onGained();
            },
            null
        );

    private T Of<T>(T weapon, T cloth, T accessory) =>
        Type switch
        {
            Weapon => weapon,
            (int)VelkEquipType.Equip_Cloth => cloth,
            _ => accessory,
        };
}
