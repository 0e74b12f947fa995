using System.Globalization;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>A player's last fights in one arena. They lie apart from his state, which nearly every request reads.</summary>
public sealed class FightLog(Call c, string arena)
{
    private const int Kept = 20;

    private List<LoggedFight> Fights => c.Shared<LoggedFights>($"fights/{arena}/{c.Player.Id}").Fights;

    /// <summary>Defences that he has lost and not paid back.</summary>
    public IEnumerable<LoggedFight> Grudges => Fights.Where(fight => fight is { Won: false, Attacked: false, Revenged: false });

    /// <summary>Writes a fight into the logs of both sides. Rivals keep none.</summary>
    /// <param name="changes">Of place or score, for the attacker and for the defender.</param>
    public static void Write(
        Call attacker,
        Call defender,
        string arena,
        Clash clash,
        (int Attacker, int Defender) changes,
        long time
    )
    {
        var hurts = clash.Hurts.ConvertAll(record => new VelkHurtRecord
        {
            myHurts = AsTheyAre(attacker, record.myHurts),
            enemyHurts = AsTheyAre(defender, record.enemyHurts),
        });
        new FightLog(attacker, arena).Add(
            new()
            {
                Opponent = defender.Player.Id,
                Time = time,
                Attacked = true,
                Won = clash.AttackerWon,
                Change = changes.Attacker,
                Hurts = hurts,
            }
        );
        new FightLog(defender, arena).Add(
            new()
            {
                Opponent = attacker.Player.Id,
                Time = time,
                Won = !clash.AttackerWon,
                Change = changes.Defender,
                Hurts = hurts.ConvertAll(record => new VelkHurtRecord
                {
                    myHurts = record.enemyHurts,
                    enemyHurts = record.myHurts,
                }),
            }
        );
    }

    /// <summary>Of a report only the damage is believed: the other side will see its stars and frames.</summary>
    private static List<VelkHurtRecordItem> AsTheyAre(Call owner, List<VelkHurtRecordItem> rows) =>
        [
            .. rows.Join(
                owner.Player.Generals,
                row => row.wuJiangName,
                general => general.Name,
                (row, general) =>
                    new VelkHurtRecordItem
                    {
                        wuJiangName = general.Name,
                        hurt = row.hurt,
                        level = general.Level,
                        star = general.Star,
                        breakLevel = general.BreakLevel,
                    }
            ),
        ];

    private void Add(LoggedFight fight)
    {
        if (c.Player.IsRival)
            return;
        if (fight is { Attacked: true, Won: true })
            foreach (var grudge in Grudges.Where(grudge => grudge.Opponent == fight.Opponent))
                grudge.Revenged = true;
        // A revenge finds its fight by the time.
        while (Fights.Exists(other => other.Time == fight.Time))
            fight.Time++;
        Fights.Insert(Fights.Count(other => other.Time > fight.Time), fight);
        if (Fights.Count > Kept)
            Fights.RemoveAt(Kept);
    }

    /// <summary>Some moment of a day that has passed, after his own last fight of it.</summary>
    public long MomentOf(int day, Random chance)
    {
        long end = c.Realm.StartOf(day + 1);
        long from = Fights
            .Where(fight => fight.Attacked && fight.Time < end)
            .Select(fight => fight.Time)
            .Append(c.Realm.StartOf(day))
            .Max();
        return chance.NextInt64(from, end);
    }

    /// <summary>The newest first.</summary>
    /// <param name="complete">Adds what an arena tells of the opponent besides his card.</param>
    public VelkPVPFightRecordResp Records(int count, Action<VelkFightRecord, Call>? complete = null)
    {
        var reply = new VelkPVPFightRecordResp();
        foreach (var fight in Fights.Take(count))
        {
            if (c.Other(fight.Opponent) is not { } opponent)
                continue;
            var record = new VelkFightRecord
            {
                id = fight.Time,
                timestamp = fight.Time,
                time = Written(fight.Time),
                rankChange = fight.Change,
                win = fight.Won,
                myChanllenge = fight.Attacked,
                revenged = fight.Revenged,
                oppInfo = opponent.Card(),
                hurtRecords = fight.Hurts,
            };
            complete?.Invoke(record, opponent);
            reply.records.Add(record);
        }
        return reply;
    }

    private string Written(long moment) => c.Realm.ClockAt(moment).ToString("MM-dd HH:mm", CultureInfo.InvariantCulture);
}

/// <summary>How a fight has ended, with its damage records as the attacker sees them.</summary>
public sealed record Clash(bool AttackerWon, List<VelkHurtRecord> Hurts);

[ProtoContract]
public sealed class LoggedFights : Extensible
{
    /// <summary>The newest first.</summary>
    [ProtoMember(1)]
    public List<LoggedFight> Fights = [];
}

[ProtoContract]
public sealed class LoggedFight : Extensible
{
    [ProtoMember(1)]
    public string Opponent = "";

    [ProtoMember(2)]
    public long Time;

    [ProtoMember(3)]
    public bool Attacked;

    [ProtoMember(4)]
    public bool Won;

    /// <summary>Places, without a sign; or points, with one.</summary>
    [ProtoMember(5)]
    public int Change;

    [ProtoMember(6)]
    public bool Revenged;

    [ProtoMember(7)]
    public List<VelkHurtRecord> Hurts = [];
}
