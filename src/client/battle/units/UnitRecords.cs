/*
 * Adds to the message types for fighters, weapons and groups what battles need: tests of flag
 * bits, copies, ready-made records, lookups by name and the reading of group lists. For a fighter,
 * Create makes an empty record and DeepClone fills it, leaving weapons, data and skills to their
 * own copying methods. For groups, PreExcute rewrites the stored list in place, while
 * UnfoldWarriorId leaves it alone and returns a new one, which ForeachWarrior walks and WarriorCnt
 * counts through.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The bits of <see cref="WarriorData.flag"/>.</summary>
public static class UnitFlags
{
    public const int General = 0x1;
    public const int MainBoss = 0x2;

    /// <summary>Goes for what the player defends.</summary>
    public const int CastleAttacker = 0x4;
    public const int Thing = 0x8;

    /// <summary>A gate; its mesh is part of the battlefield.</summary>
    public const int Door = 0x10;

    /// <summary>Its shots fly on through whom they hit.</summary>
    public const int Piercing = 0x20;
    public const int WorldBoss = 0x40;
    public const int Summon = 0x80;

    /// <summary>Walks around its friends as a general does, where a soldier would wait.</summary>
    public const int Nimble = 0x100;
    public const int Strategist = 0x100000;

    /// <summary>
    /// Any one of these bits is enough for IsBoss, so a mere general with flag 0x1 counts as a boss
    /// too.
    /// </summary>
    public const int Boss = General | MainBoss | WorldBoss;
    public const int NoFighter = Thing | Door | Strategist;
}

/// <summary>What battles do with the server's descriptions of fighters.</summary>
public static class UnitRecords
{
    extension(WarriorData record)
    {
        public static bool IsWujiang(int flag) => (flag & UnitFlags.General) != 0;

        public static bool IsMainBoss(int flag) => (flag & UnitFlags.MainBoss) != 0;

        public static bool IsCastleAttacker(int flag) => (flag & UnitFlags.CastleAttacker) != 0;

        // Reads the same bit as IsCastleAttacker, so the two give the same answer for every flag.
        public static bool IsSpecialAttacker(int flag) => (flag & UnitFlags.CastleAttacker) != 0;

        // IsDoor, IsDefTarget and MeshInScene test the same bit; setting it makes all three true.
        public static bool IsDoor(int flag) => (flag & UnitFlags.Door) != 0;

        public static bool IsDefTarget(int flag) => (flag & UnitFlags.Door) != 0;

        public static bool MeshInScene(int flag) => (flag & UnitFlags.Door) != 0;

        public static bool IsFlyPenetratable(int flag) => (flag & UnitFlags.Piercing) != 0;

        public static bool IsWorldBoss(int flag) => (flag & UnitFlags.WorldBoss) != 0;

        public static bool IsSummon(int flag) => (flag & UnitFlags.Summon) != 0;

        public static bool IsWise(int flag) => (flag & UnitFlags.Strategist) != 0;

        public static bool IsBoss(int flag) => (flag & UnitFlags.Boss) != 0;

        public static bool IsObject(int flag) => (flag & UnitFlags.NoFighter) != 0;

        /// <summary>A copy that shares nothing with its source.</summary>
        public static WarriorData Create(WarriorData source)
        {
            var copy = new WarriorData();
            copy.DeepClone(source);
            return copy;
        }

        // Weapons and data are filled in place, so the receiver must already have them, while its
        // skill list is replaced by a new one with copied entries. Fields are named one by one: a
        // field added to WarriorData is missing from copies until it gets a line here.
        public void DeepClone(WarriorData source)
        {
            record.warriorName = source.warriorName;
            record.hasLeftHandWeapon = source.hasLeftHandWeapon;
            record.hasRightHandWeapon = source.hasRightHandWeapon;
            record.leftHandWeapon.DeepClone(source.leftHandWeapon);
            record.rightHandWeapon.DeepClone(source.rightHandWeapon);
            record.data.DeepClone(source.data);
            record.skill = source.skill.ConvertAll(skill => SkillData.Create(skill));
            record.mainSkillId = source.mainSkillId;
            record.height = source.height;
            record.bodyRadius = source.bodyRadius;
            record.mass = source.mass;
            record.speed = source.speed;
            record.visionRange = source.visionRange;
            record.atkRange = source.atkRange;
            record.rangeSpeed1 = source.rangeSpeed1;
            record.rangeSpeedY1 = source.rangeSpeedY1;
            record.flag = source.flag;
            record.startOffsetZ = source.startOffsetZ;
            record.lq = source.lq;
            record.maxGrade = source.maxGrade;
            record.country = source.country;
        }

        /// <summary>A plain swordsman for tools and tests.</summary>
        public static WarriorData CreateDefaultMelee(string warriorName, string skillName, string weaponName)
        {
            var made = Plain(warriorName, weaponName);
            made.atkRange = 1.8f;
            made.visionRange = 10;
            made.skill.Add(
                PlainSkill(skillName, SkillData.LOCK_NONE, 5, new() { type = ParamBoxData.TYPE_SECTOR, param = [90, 0, 4] })
            );
            return made;
        }

        /// <summary>A plain archer for tools and tests.</summary>
        public static WarriorData CreateDefaultRange(string warriorName, string skillName, string weaponName)
        {
            var made = Plain(warriorName, weaponName);
            made.data.attackInterval = 1.5f;
            made.atkRange = 6;
            made.rangeSpeed1 = 8;
            made.visionRange = 16;
            made.skill.Add(PlainSkill(skillName, 0, 7, new() { type = ParamBoxData.TYPE_CIRCLE, param = [3] }));
            return made;
        }
    }

    private static WarriorData Plain(string warriorName, string weaponName) =>
        new()
        {
            warriorName = warriorName,
            hasRightHandWeapon = true,
            rightHandWeapon = new() { weaponName = weaponName },
            data = new()
            {
                life = 100,
                normalDamage = 100,
                normalDefense = 20,
                critRate = 25,
            },
            height = 1.8f,
            bodyRadius = 0.8f,
            mass = 70,
            speed = 4,
        };

    private static SkillData PlainSkill(string name, int lockType, float effectDist, ParamBoxData box) =>
        new()
        {
            name = name,
            lockType = lockType,
            scopeType = SkillData.SCOPE_PARAM_BOX_LOCAL,
            effectDist = effectDist,
            triggerType = SkillData.TRIGGER_TIME,
            paramBoxData = box,
        };
}

public static class WeaponRecords
{
    extension(WeaponData weapon)
    {
        public static WeaponData Create(WeaponData source) => new() { weaponName = source.weaponName };

        public void DeepClone(WeaponData source) => weapon.weaponName = source.weaponName;
    }
}

public static class WarriorDataDictOperations
{
    extension(WarriorDataDict set)
    {
        // The index stores positions in wdData, so it has to be built again after records are
        // added, moved, removed or renamed. Clearing first drops names that are gone; of two
        // records with the same name the later wins.
        public void ReIndex()
        {
            set.wdIndex.Clear();
            for (int i = 0; i < set.wdData.Count; i++)
                set.wdIndex[set.wdData[i].warriorName] = i;
        }

        /// <summary>Every fighter of the installed data by name; empty when the file is missing.</summary>
        public static Dictionary<string, WarriorData> GenWarriorDataCache()
        {
            var cache = new Dictionary<string, WarriorData>();
            // A missing loader and a null result both give an empty cache. Of records with the
            // same name the last one stays. The cache holds the loaded records themselves, so take
            // a copy with Create before changing one.
            foreach (var record in GlobalDelegate.loadWarriorDataDict?.Invoke("allWarrior", true)?.wdData ?? [])
                cache[record.warriorName] = record;
            return cache;
        }
    }
}

/// <summary>
/// Reading a group's list of codes. A row is its code, -(10 × spacing + length), and then the numbers of its fighters.
/// 10000 + n repeats n times what follows it, up to a 10000.
/// </summary>
public static class FlockCodes
{
    extension(FlockData flock)
    {
        /// <summary>Turns the row codes from their stored form, 101 to 9999, into the negative one.</summary>
        public void PreExcute()
        {
            // 123 becomes -23, which means spacing 2 and length 3; the hundreds are dropped.
            // Results are never above 0 and so fall outside the tested range, which makes a second
            // run harmless.
            for (int i = 0; i < flock.warriorId.Count; i++)
                if (flock.warriorId[i] is > FlockData.FLAG_BASE and < FlockData.LOOP_BASE and var code)
                    flock.warriorId[i] = -(code % FlockData.FLAG_BASE);
        }

        // Expects the negative form: -23 gives (2, 3). The length is a single digit, so a row has
        // 9 places at most.
        public static (int zIntervalType, int rowType) DecodeRowInfo(int code) =>
            (-code / FlockData.ROW_MAX_CNT, -code % FlockData.ROW_MAX_CNT);

        /// <summary>The list with its loops written out.</summary>
        public List<int> UnfoldWarriorId()
        {
            var codes = flock.warriorId;
            var unfolded = new List<int>(codes.Count * 2);
            for (int i = 0; i < codes.Count; i++)
            {
                if (codes[i] <= FlockData.LOOP_BASE)
                {
                    unfolded.Add(codes[i]);
                    continue;
                }
                // A loop code at the very end has nothing to repeat; what was unfolded so far is
                // still returned.
                if (i == codes.Count - 1)
                {
                    Log.Error("wrong loop in flockData");
                    break;
                }
                // The list 10002, -12, 5, 6, 10000, -11, 7 finds its end at index 4 and unfolds to
                // -12, 5, 6, -12, 5, 6, -11, 7. Without a closing 10000 the body reaches to the
                // end of the list. It is copied as it stands, so a loop code inside it is not
                // unfolded.
                int end = codes.IndexOf(FlockData.LOOP_BASE, i + 1) is >= 0 and var found ? found : codes.Count;
                var body = codes[(i + 1)..end];
                for (int turn = 0; turn < codes[i] % FlockData.LOOP_BASE; turn++)
                    unfolded.AddRange(body);
                i = end;
            }
            return unfolded;
        }

        /// <summary>Row by row, without the gaps.</summary>
        public void ForeachWarrior(Action<int> action)
        {
            var codes = flock.UnfoldWarriorId();
            for (int i = 0; i < codes.Count; i++)
            {
                // The last digit of the code says how many entries belong to the row, and negative
                // ones among them are gaps: for -13, 5, -1, 7 the action gets 5 and 7. A last row
                // that is too short just ends with the list.
                int last = i + Math.Abs(codes[i] % FlockData.ROW_MAX_CNT);
                while (i < last && ++i < codes.Count)
                    if (codes[i] >= 0)
                        action(codes[i]);
            }
        }

        // Each read unfolds and walks the whole list, so keep the result if it is needed often.
        // Fighters repeated by loops count each time.
        public int WarriorCnt
        {
            get
            {
                int count = 0;
                flock.ForeachWarrior(_ => count++);
                return count;
            }
        }
    }
}
