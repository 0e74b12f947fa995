using System.Text;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

public enum VelkAttackType
{
    Normal,
    Skill,
}

/// <summary>One hit.</summary>
public sealed class VelkValidationItem
{
    public CampType CampType { get; set; }
    public VelkAttackType AtkType { get; set; }

    /// <summary>The hit before it by the same striker belongs to the same attack.</summary>
    public bool HasPre { get; set; }
    public int AttackID { get; set; }

    /// <summary>Seconds since the record began; once it is packed, since the striker's last attack of this kind.</summary>
    public float FromLastTime
    {
        get;
        set => field = Math.Clamp(value, 0, byte.MaxValue);
    }
    public int RedID { get; set; }
    public int BlackID { get; set; }

    public void ToBytes(List<byte> bytes)
    {
        bytes.Add((byte)((int)CampType << 7 | (int)AtkType << 5 | (HasPre ? 1 << 4 : 0) | RedID & 0xF));
        if (!HasPre)
            bytes.Add(
                (byte)MathF.Min(byte.MaxValue, MathF.Round(AtkType == VelkAttackType.Skill ? FromLastTime : FromLastTime * 10))
            );
        bytes.Add((byte)BlackID);
    }

    public void ToString(StringBuilder text) => text.Append(ToString());

    public override string ToString() => $"{CampType},{AtkType},{HasPre}{(HasPre ? "" : $",{FromLastTime}")},{RedID},{BlackID}";
}

/// <summary>The hits of one battle, in their order.</summary>
public sealed class VelkValidationData
{
    // Strikers are known by their id; that of an enemy has this added.
    private const int EnemyKeys = 1000;

    private readonly List<VelkValidationItem> validations = [];
    private readonly Dictionary<int, int> attacks = [];
    private readonly Dictionary<int, float> attackTime = [],
        skillTime = [];
    private readonly HashSet<int> enemies = [];

    public float StartTime { get; set; }
    public string BattledID { get; set; } = "";
    public string PassID { get; set; } = "";
    public string Difficulty { get; set; } = "";
    public VelkValidationItem[] Validations => [.. validations];

    /// <summary>An enemy's first attack counts from the moment when he first showed up.</summary>
    public void AddEnemy(int enemyID)
    {
        if (enemies.Add(enemyID))
            attackTime[EnemyKeys + enemyID] = skillTime[EnemyKeys + enemyID] = Clock.Game - StartTime;
    }

    public void AddValidationItem(VelkValidationItem item) => validations.Add(item);

    public void Clear()
    {
        validations.Clear();
        attacks.Clear();
        attackTime.Clear();
        skillTime.Clear();
        enemies.Clear();
    }

    /// <summary>Rewrites the times of the hits: once for a record.</summary>
    public void ScanHasSameAttackID()
    {
        foreach (var item in validations)
        {
            int striker = item.CampType == CampType.Red ? item.RedID : EnemyKeys + item.BlackID;
            item.HasPre = attacks.TryGetValue(striker, out int last) && last == item.AttackID;
            if (item.HasPre)
            {
                item.FromLastTime = 0;
                continue;
            }
            attacks[striker] = item.AttackID;
            var times = item.AtkType == VelkAttackType.Skill ? skillTime : attackTime;
            float at = item.FromLastTime;
            item.FromLastTime = at - times.GetValueOrDefault(striker);
            times[striker] = at;
        }
    }

    public VelkValidationPB ToPB()
    {
        ScanHasSameAttackID();
        List<byte> bytes = [];
        foreach (var item in validations)
            item.ToBytes(bytes);
        return new()
        {
            battledID = BattledID,
            passID = PassID,
            difficulty = Difficulty,
            bytes = [.. bytes],
        };
    }

    public void ToString(StringBuilder text) => text.Append(ToString());

    public override string ToString() => string.Join('\n', validations);
}
