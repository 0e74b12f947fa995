using Banners.Messages;

namespace Banners.Server;

/// <summary>An ordered list of players, read through the database's index.</summary>
public class Standings
{
    /// <summary>No window shows more.</summary>
    public const int MostRows = 50;

    private readonly Call _call;
    private readonly Board _board;
    private readonly int _hiddenBits;

    internal Standings(Call c, Board board, int hiddenBits = 0)
    {
        _call = c;
        _board = board;
        _hiddenBits = hiddenBits;
    }

    public List<Standing> Top(int count) => _call.Database.Top(_board, Math.Clamp(count, 0, MostRows)).ConvertAll(Shown);

    /// <summary>Null for somebody who is not ranked.</summary>
    public Standing? Of(string playerId) => _call.Database.StandingOf(_board, playerId) is { } standing ? Shown(standing) : null;

    /// <summary>The best as the client is sent them, without their generals.</summary>
    public List<VelkRankPlayerInfo> Rows(int count) =>
        Top(count)
            .ConvertAll(standing => new VelkRankPlayerInfo
            {
                playerBaseInfo = _call.Other(standing.PlayerId)!.Card(),
                rank = standing.Rank,
                val = Cap.Int(standing.Value),
            });

    private Standing Shown(Standing standing) => standing with { Value = standing.Value >> _hiddenBits };
}

/// <summary>The lists in which every player and rival of a zone stands, and which never end. Saving a player keeps them up to date.</summary>
public static class Leaderboards
{
    private const string Power = "power",
        Level = "level",
        Kills = "kills";

    /// <summary>Below the level, a score holds the experience and then the power, which decide between equals.</summary>
    private const int PowerBits = 31,
        ExpBits = 23;

    public static Standings ByPower(Call c) => Read(c, Power);

    public static Standings ByLevel(Call c) => Read(c, Level, ExpBits + PowerBits);

    public static Standings ByKills(Call c) => Read(c, Kills);

    /// <summary>The power of everybody, by his id.</summary>
    internal static Dictionary<string, long> Powers(Call c) =>
        c.Database.Top(Board(c, Power), int.MaxValue).ToDictionary(standing => standing.PlayerId, standing => standing.Value);

    /// <param name="ownPower">Of his battle formation, without its wise skills.</param>
    internal static void Enter(Call c, int ownPower)
    {
        var player = c.Player;
        int power = c.Shown(ownPower);
        long exp = Math.Min(player.Exp, (1 << ExpBits) - 1);
        c.Database.SetScore(Board(c, Power), player.Id, power);
        c.Database.SetScore(Board(c, Level), player.Id, ((long)player.Level << ExpBits | exp) << PowerBits | (long)power);
        c.Database.SetScore(Board(c, Kills), player.Id, player.Generals.Sum(general => (long)general.Kills));
    }

    private static Standings Read(Call c, string name, int hiddenBits = 0)
    {
        Rivals.CatchUp(c);
        c.Flush();
        return new(c, Board(c, name), hiddenBits);
    }

    private static Board Board(Call c, string name) => new(c.Zone, name, 0);
}
