using System.Numerics;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

// Who is on the field and where it ends. On the ground x runs across the road and y along it; the player marches towards +y.
public sealed partial class LevelBehaviour
{
    public float RoadMaxX => roadMaxX;
    public float RoadWidth => 2 * roadMaxX;

    /// <summary>The gate of a siege or a defence.</summary>
    public Soldier? GuardBoss => defTarget;

    public XSRandom Rand => randGenerator;

    public bool IsBossPlayerHasLongRange => player.Exists(static unit => unit.IsLongRange);

    private int NowEnemyFlockId => totalEnemyFlockCnt - enemyFlock.Count;

    public bool IsHappened(float p) => randGenerator.Randf() < p;

    public static CampType GetEnemyCamp(CampType camp) => camp == CampType.Red ? CampType.Black : CampType.Red;

    public Vector2 GetForward(CampType camp) => camp == CampType.Red ? Vector2.UnitY : -Vector2.UnitY;

    public Vector2 GetRight(CampType camp) => camp == CampType.Red ? Vector2.UnitX : -Vector2.UnitX;

    /// <summary>On the screen; a defence is seen from the other side of the road.</summary>
    public bool FromLeftToRight(CampType camp) => camp == (mode == Mode.PVE_DEF ? CampType.Black : CampType.Red);

    /// <summary>Its main skills may interrupt those of the enemy.</summary>
    public bool CheatPrepare(CampType camp) => camp == CampType.Red && mode != Mode.PVP;

    /// <summary>All the player's generals are marching.</summary>
    public bool KeepLane(CampType camp) => camp == CampType.Red && playerBossCnt == forwardBossPlayerCnt;

    public WarriorData[] GetWarriorData(CampType camp) => [.. WarriorsOf(camp)];

    private List<WarriorData> WarriorsOf(CampType camp) => camp == CampType.Red ? playerData : enemyData;

    /// <summary>The camp's own list, not a copy.</summary>
    public List<Soldier> GetUs(CampType camp) => camp == CampType.Red ? player : activeEnemy;

    /// <summary>Of both camps, as long as they lie on the field.</summary>
    public List<Soldier> Fallen => deading;

    /// <summary>In the prologue, without those who wait for their entrance.</summary>
    public List<Soldier> GetEnemies(CampType camp)
    {
        var enemies = GetUs(GetEnemyCamp(camp));
        return specId == Story.Prologue ? enemies.FindAll(static unit => unit.Object.Active) : enemies;
    }

    public int GetActiveEnemyBossCnt(CampType camp) => camp == CampType.Red ? activeEnemyBossCnt : playerBossCnt;

    public bool NoActiveEnemy(CampType camp) => GetUs(GetEnemyCamp(camp)).Count == 0;

    /// <summary>Nobody stands against the camp, and nobody will come.</summary>
    public bool NoEnemy(CampType camp) => NoActiveEnemy(camp) && (camp == CampType.Black || enemyFlock.Count == 0);

    /// <summary>The action may kill or call units: it gets those who were there at the start.</summary>
    public void Foreach(CampType camp, bool withFriend, bool withEnemy, Action<Soldier> action)
    {
        foreach (var unit in Sides(camp, withFriend, withEnemy))
            action(unit);
    }

    public Soldier? FindFirst(CampType camp, bool withFriend, bool withEnemy, Predicate<Soldier> match) =>
        Array.Find(Sides(camp, withFriend, withEnemy), match);

    /// <summary>The best of the living: the comparison gets the choice so far and a candidate, and says whether he replaces it.</summary>
    public Soldier? Select(CampType camp, bool withFriend, bool withEnemy, Func<Soldier?, Soldier, bool> compFunc)
    {
        Soldier? chosen = null;
        foreach (var candidate in Sides(camp, withFriend, withEnemy))
            if (Alive(candidate) && compFunc(chosen, candidate))
                chosen = candidate;
        return chosen;
    }

    private Soldier[] Sides(CampType camp, bool withFriend, bool withEnemy) =>
        withFriend && withEnemy ? [.. GetUs(camp), .. GetEnemies(camp)]
        : withFriend ? [.. GetUs(camp)]
        : withEnemy ? [.. GetEnemies(camp)]
        : [];

    public bool GetAvgPosOf(CampType camp, bool withFriend, bool withEnemy, out Vector2 avgPos)
    {
        var sum = Vector2.Zero;
        int count = 0;
        if (withFriend)
            AddLiving(GetUs(camp), ref sum, ref count);
        if (withEnemy)
            AddLiving(GetEnemies(camp), ref sum, ref count);
        avgPos = count > 0 ? sum / count : Vector2.Zero;
        return count > 0;
    }

    public bool GetAvgPosOfLiveAll(out Vector2 pos) => GetAvgPosOf(CampType.Red, true, true, out pos);

    private static void AddLiving(List<Soldier> units, ref Vector2 sum, ref int count)
    {
        foreach (var unit in units)
        {
            if (!Alive(unit))
                continue;
            sum += unit.Pos;
            count++;
        }
    }

    public bool GetFrontZPosOfLiveBossPlayer(out float frontZ)
    {
        bool any = Bounds(player, static unit => unit.IsBoss, out _, out var max);
        frontZ = max.Y;
        return any;
    }

    public bool GetFrontZPosOfLiveBossEnemy(out float frontZ)
    {
        bool any = Bounds(activeEnemy, static unit => unit.IsBoss, out var min, out _);
        frontZ = min.Y;
        return any;
    }

    public bool GetMaxMinOfLiveWujiangEnemies(out Vector2 min, out Vector2 max) =>
        Bounds(activeEnemy, static unit => unit.IsWujiang, out min, out max);

    public bool GetMaxMinOfLiveWujiangPlayers(out Vector2 min, out Vector2 max) =>
        Bounds(player, static unit => unit.IsWujiang, out min, out max);

    private static bool Bounds(List<Soldier> units, Predicate<Soldier> counts, out Vector2 min, out Vector2 max)
    {
        min = new(float.MaxValue);
        max = new(float.MinValue);
        foreach (var unit in units)
        {
            if (!Alive(unit) || !counts(unit))
                continue;
            min = Vector2.Min(min, unit.Pos);
            max = Vector2.Max(max, unit.Pos);
        }
        return min.X != float.MaxValue;
    }

    /// <summary>Brings a point back onto the road; true when it was off it.</summary>
    public bool TestIfOutOfWall(ref Vector2 pos)
    {
        var wanted = pos;
        pos = Vector2.Clamp(pos, new(-roadMaxX, -originYOffset), new(roadMaxX, roadLength - originYOffset));
        return pos != wanted;
    }

    /// <summary>Shortens a move that would leave the road; true when it would.</summary>
    public bool TestIfKnockwall(Vector2 pos, Vector2 dir, ref float dist)
    {
        var end = pos + dir * dist;
        var wall = end;
        TestIfOutOfWall(ref wall);
        bool side = wall.X != end.X && dir.X != 0;
        if (side)
            dist = MathF.Abs((wall.X - pos.X) / dir.X);
        bool front = wall.Y != end.Y && dir.Y != 0;
        if (front)
            dist = MathF.Abs(MathF.Min((wall.Y - pos.Y) / dir.Y, dist));
        return side || front;
    }
}
