using Banners.Messages;

namespace Banners.Client;

/// <summary>Whom the player fights, as the battle's window shows him.</summary>
public sealed record Opponent(string Id, string Name, string Head)
{
    public static Opponent Of(VelkPlayerBaseInfo lord) => new(lord.playerID, lord.playerName, lord.headTexture);
}

/// <summary>One team against another.</summary>
public abstract class TeamFight(Opponent opponent) : BattleLaunch
{
    public Opponent Opponent => opponent;

    public override WindowCall Window(LoadedLevel loaded) => pvpbattleVelkUIManager.With(loaded, this);
}

/// <summary>The server answers the mode's request with the level.</summary>
public class ChallengeFight<T>(string url, T request, Opponent opponent) : TeamFight(opponent)
    where T : class
{
    public T Request => request;

    public override void Start(LevelBehaviour level) => Session.VelkStartLevel(url, request);
}

public sealed class TowerFight(VelkTongTianBattleReq request, Opponent guard)
    : ChallengeFight<VelkTongTianBattleReq>("TongTianBattle", request, guard);

public sealed class MazeFight(VlekBaZhenTuFightReq request, Opponent guard)
    : ChallengeFight<VlekBaZhenTuFightReq>("BaZhenTuFightStart", request, guard);

/// <summary>Among friends. It changes nothing that would have to be loaded again.</summary>
public sealed class FriendlyFight(Opponent friend) : TeamFight(friend)
{
    public override void Start(LevelBehaviour level) =>
        level.StartLevel("FriendBattle", new VelkSingleReq { playerId = Opponent.Id });
}

/// <summary>The level has come with the answer to the mode's own request.</summary>
public class KnownFight(LevelInfo? level, Opponent opponent) : TeamFight(opponent)
{
    public override void Start(LevelBehaviour levels) => levels.StartLocalLevel(level);
}

/// <summary>Against a comrade of the legion.</summary>
/// <param name="merit">What the player earns by it, whoever wins.</param>
public sealed class SparringFight(LevelInfo? level, Opponent comrade, int merit) : KnownFight(level, comrade)
{
    public int Merit => merit;
}

public sealed class MeleeFight(LevelInfo? level, Opponent opponent) : KnownFight(level, opponent);

/// <param name="request">Goes back to the server with the result.</param>
public sealed class LegionWarFight(LevelInfo? level, Opponent opponent, VelkStartLegionWarReq request)
    : KnownFight(level, opponent)
{
    public VelkStartLegionWarReq Request => request;
}

/// <summary>Up to three fights. Who wins two of them has won.</summary>
public sealed class SeriesFight(List<LevelInfo> rounds, Opponent opponent) : TeamFight(opponent)
{
    public List<LevelInfo> Rounds => rounds;

    public override void Start(LevelBehaviour level) => level.StartSeqLevel(rounds[0], keepScene: true);
}

/// <summary>Three teams of each side, one after the other. The winner of a duel fights on with his wounds.</summary>
public sealed class CrossFight(LevelInfo firstDuel, Opponent opponent) : TeamFight(opponent)
{
    public override void Start(LevelBehaviour level) => level.StartSeqLevel(firstDuel, keepScene: true);
}
