using Banners.Messages;

namespace Banners.Server;

/// <summary>Another lord with the team that he brings to a season of the melee.</summary>
public sealed class MeleeEntrant
{
    private readonly Call _lord;
    private readonly MeleeStanding _standing;
    private readonly MeleeArmoury _armoury;
    private readonly Team _team;

    /// <param name="c">The player who meets him. Rivals grow with that player's grade.</param>
    public MeleeEntrant(Call c, MeleeSeason season, string id)
    {
        _lord = c.Other(id)!;
        _standing = season.Of(id);
        if (!_lord.Player.IsRival)
        {
            _team = TeamOf(_lord, season);
            _armoury = MeleeArmoury.Of(_lord);
            return;
        }
        _team = Drawn(_lord, season);
        _armoury = new(
            _lord,
            [],
            c.Rules.Number("meleeEdge") + c.Rules.Number("meleeEdgePerGrade") * season.Of(c.Player.Id).Grade
        );
        _armoury.FitOut(_team.Generals);
    }

    public Side Side => _armoury.Side(_team);

    /// <summary>The team with which a real player fought last, as far as the season allows it.</summary>
    public static Team TeamOf(Call player, MeleeSeason season)
    {
        var team = player.SavedTeam(MeleeFeature.Key);
        team.Generals = [.. team.Generals.Where(season.Allows).Take(season.Limits.wuJiangCount)];
        return team;
    }

    public VelkMeleePVPPlayerInfo Record()
    {
        var card = _armoury.Card(_team).Abroad(_lord);
        // The weakest rivals would be too young to be here.
        card.level = Math.Max(card.level, _lord.Rules.Unlock(MeleeFeature.Key).Level);
        return new()
        {
            playerBaseInfo = card,
            rank = _standing.Rank,
            score = _standing.Score,
            grade = _standing.Grade,
            winCount = _standing.Wins,
            percent = _standing.Percent,
            declaration = _lord.Player.IsRival ? Boast() : MeleeRecord.Of(_lord).Declaration,
            zone = Rivals.RealmAbroad(_lord, _lord.Player.Id),
        };
    }

    private string Boast()
    {
        var boasts = _lord.Rules.Data["srv_melee_boast"].Rows.ToList();
        return _lord.Text(boasts[_lord.Seeded("boast", _lord.Player.Id).Next(boasts.Count)]["words"]);
    }

    /// <summary>Any generals whom the season allows, from the front row and the back in turn.</summary>
    private static Team Drawn(Call rival, MeleeSeason season)
    {
        Table.Row[] generals =
        [
            .. rival
                .Rules.Data["actor"]
                .Rows.Where(row =>
                    row.Key.StartsWith("wujiang_", StringComparison.Ordinal)
                    && row.Int("initialstar") > 0
                    && season.Allows(row.Key)
                ),
        ];
        rival.Seeded("melee", rival.Player.Id, season.FirstDay).Shuffle(generals);
        var inTurn = generals
            .GroupBy(row => row.Int("posType") == 0)
            .SelectMany(line => line.Index())
            .OrderBy(entry => entry.Index);
        return new()
        {
            Generals = [.. inTurn.Take(season.Limits.wuJiangCount).Select(entry => entry.Item.Key)],
            WiseSkills = rival.BattleFormation().WiseSkills,
        };
    }
}
