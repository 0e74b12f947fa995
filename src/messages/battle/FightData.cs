/*
 * Carries a unit's combat numbers between programs and keeps, in the same object, the multipliers
 * that a battle works with. The sent fields are written by number through protobuf-net; those
 * without a ProtoMember arrive as zero or false. FightMaths.Compute fills them from the sent ones,
 * its buff methods scale them, and its properties clamp them with limits that the message itself
 * brings along. DeepClone there copies the sent fields by name, so a new field must be added in
 * both places.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The combat numbers of one unit. The fields that start with an underscore are worked out in battle and never sent.</summary>
[ProtoContract]
public class FightData
{
    public const int MAX_STAR = 5;
    public const float minAtkSpeedFactor = 0.5f, maxAtkSpeedFactor = 2, maxMoveSpeed = 8;
    /// <summary>
    /// COUNTRY_FACTOR is read straight from here by Compute. The other factors and limits are taken
    /// from the fields of the unit, so an INI_ value has an effect there only once it is assigned
    /// to one.
    /// </summary>
    public const float INI_DEF_FACTOR = 1000, INI_DODGE_FACTOR = 400, INI_CRIT_FACTOR = 0.00066666666f,
        INI_MIN_DEF_PERCENT = 0.15f, INI_MAX_DEF_PERCENT = 2, INI_MAX_CRIT_PERCENT = 0.85f, INI_MIN_HIT_PERCENT = 0.8f,
        INI_MIN_DODGE_PERCENT = 0.25f, INI_QI_DAM_FACTOR_RANGE = 2, INI_QI_DAM_FACTOR_MELEE = 1.3333334f,
        INI_QI_ROUND_FACTOR = 6, INI_QI_KILL_FACTOR = 1, INI_MAX_ANTI_PERCENT = 2, INI_MAX_DES_PERCENT = 2,
        COUNTRY_FACTOR = 0.001f;

    [ProtoMember(1, IsRequired = true)] public long life;
    [ProtoMember(2, IsRequired = true)] public int normalDamage;
    [ProtoMember(3, IsRequired = true)] public int normalDefense;
    [ProtoMember(4, IsRequired = true)] public int magicDamage;
    [ProtoMember(5, IsRequired = true)] public int magicDefense;
    [ProtoMember(6, IsRequired = true)] public int hitRate;
    [ProtoMember(7, IsRequired = true)] public int dodgeRate;
    [ProtoMember(8, IsRequired = true)] public int critRate;
    [ProtoMember(9, IsRequired = true)] public float attackInterval;
    [ProtoMember(10, IsRequired = true)] public long totalLife;
    [ProtoMember(11, IsRequired = true)] public int breakLevel;
    [ProtoMember(12, IsRequired = true)] public int star;
    [ProtoMember(13, IsRequired = true)] public float critMulti;
    [ProtoMember(14, IsRequired = true)] public float skillCritMulti;
    /// <summary>
    /// Tuning that travels with the unit. It is 0 in a new object, and Compute with zero defense
    /// would then divide 0 by 0 and get NaN, so fill it first.
    /// </summary>
    [ProtoMember(15, IsRequired = true)] public float DEF_FACTOR;
    [ProtoMember(16, IsRequired = true)] public float DODGE_FACTOR;
    [ProtoMember(17, IsRequired = true)] public float CRIT_FACTOR;
    [ProtoMember(18, IsRequired = true)] public float minDefPercent;
    [ProtoMember(19, IsRequired = true)] public float maxDefPercent;
    [ProtoMember(20, IsRequired = true)] public float maxCritPercent;
    [ProtoMember(21, IsRequired = true)] public float minHitPercent;
    [ProtoMember(22, IsRequired = true)] public float minDodgePercent;
    [ProtoMember(23, IsRequired = true)] public float qiDamFactor;
    [ProtoMember(24, IsRequired = true)] public float qiRoundFactor;
    [ProtoMember(25, IsRequired = true)] public float qiKillFactor;
    /// <summary>
    /// In thousandths: Compute turns 100 into 100 * 0.001 = 0.1.
    /// </summary>
    [ProtoMember(26, IsRequired = true)] public int antiWei;
    [ProtoMember(27, IsRequired = true)] public int antiShu;
    [ProtoMember(28, IsRequired = true)] public int antiWu;
    [ProtoMember(29, IsRequired = true)] public int antiQun;
    [ProtoMember(30, IsRequired = true)] public int desWei;
    [ProtoMember(31, IsRequired = true)] public int desShu;
    [ProtoMember(32, IsRequired = true)] public int desWu;
    [ProtoMember(33, IsRequired = true)] public int desQun;
    [ProtoMember(34, IsRequired = true)] public float maxAntiPercent;
    [ProtoMember(35, IsRequired = true)] public float maxDesPercent;
    [ProtoMember(36, IsRequired = true)] public int antiCritRate;

    public float _magDefPercent, _phyDefPercent, _dodgePercent, _hitPercent, _critPercent, _antiCritPercent, _atk;
    public float _antiWei, _antiShu, _antiWu, _antiQun, _desWei, _desShu, _desWu, _desQun;
    /// <summary>
    /// Set by Compute together with _atk; a later change of normalDamage updates neither.
    /// </summary>
    public bool isPhyAtk;
}
