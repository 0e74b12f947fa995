namespace Banners.Client;

/// <summary>How a battle stood in the moment when it was decided.</summary>
public sealed class BattleEndInfo
{
    /// <summary>The name of the request that started it.</summary>
    public string url = "";
    public bool isWin;

    /// <summary>Lost because the time was over.</summary>
    public bool isTimeOut;

    /// <summary>That request; none for a battle that the server knows nothing of.</summary>
    public object? info;

    /// <summary>By group, row and column. Fallen generals carry no place and come first; fallen soldiers are left out.</summary>
    public List<EnemyInfoOnBattleEnd> enemyInfo = [];

    /// <summary>How many of the enemy's groups are used up.</summary>
    public int nowEnemyFlockId;

    /// <summary>The player's generals, the living first.</summary>
    public List<PlayerInfoOnBattleEnd> playerInfo = [];
    public int alivePlayerCnt;

    /// <summary>Portraits have glowed, and he has never clicked one.</summary>
    public bool skillsUnused;

    /// <summary>The generals let their skills loose by themselves when it ended.</summary>
    public bool isOnAuto;

    /// <summary>The last rage skill of an enemy that has come although one of the player's generals could have broken it.</summary>
    public UnstoppedCast? unstopped;

    /// <summary>The player has broken a rage skill of an enemy.</summary>
    public bool hasStopped;

    /// <summary>The boss of a fight against one. Those whom his skills have called may stand before him in the list.</summary>
    public EnemyInfoOnBattleEnd Leader => enemyInfo.Find(enemy => enemy.isWujiang) ?? enemyInfo.FirstOrDefault() ?? new();
}

public sealed record UnstoppedCast(string Caster, string Stopper);

public sealed class PlayerInfoOnBattleEnd
{
    public string name = "";
    public int bloodLoss;

    /// <summary>With his share of what the common soldiers killed.</summary>
    public int killCnt;
    public bool alive;

    /// <summary>Rage.</summary>
    public float lq;
    public float totalDam;
    public int star,
        breakLevel;
}

public sealed class EnemyInfoOnBattleEnd
{
    public string name = "";

    /// <summary>With the wounds that he brought along.</summary>
    public long bloodLoss;
    public int bloodLossThisRound;
    public int flockId,
        rowId,
        colId;

    /// <summary>Rage.</summary>
    public float lq;
    public float totalDam;
    public int star,
        breakLevel;
    public bool alive,
        isWujiang;
}
