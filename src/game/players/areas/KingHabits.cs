/*
 * Plays the three-team contest for the steady player, and leads the tourist through its windows.
 * Fight deals the teams, chooses a rival, watches the series until one side has two wins, and
 * reports the result. The sights start from Enter, which opens the hall; Challenge goes on into a
 * battle, and Avenge to the record of a defeat that LoseToRival has written on the server.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class KingHabits : Habits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_wangzhe", _ => Enter()),
            new("ui_win_wangzhe.swapping", _ => Enter("Swap2")),
            new("ui_win_wangzhe.rules", _ => Enter("RuleBtn")),
            new("ui_win_wangzheopp", _ => Enter("OppBtn")),
            new("ui_win_wangzheoppformation", _ => Enter("OppBtn", "OppDetail")),
            new("ui_win_singlerank", _ => Enter("RankBtn")),
            new("ui_win_wangzhehostility", game => Avenge(game)),
            new("ui_win_wangzhevs", game => Avenge(game, "TiaoZhan")),
            new("ui_win_pvpbattle.kings", _ => Challenge(toItsEnd: false)) { Staged = true },
            new("ui_win_pvpbattleend.kings", _ => Challenge(toItsEnd: true)) { Staged = true },
        ];

    /// <summary>Two begin a series of fights, and the hall's own tab does nothing in it.</summary>
    public override IEnumerable<string> Avoided =>
        ["ui_win_wangzheopp/FightBtn", "ui_win_wangzhevs/FightBtn", "ui_win_wangzhe/WangZhe"];

    /// <summary>Into the hall, past the words that greet a newcomer, and on from there.</summary>
    private static void Enter(params string[] controls)
    {
        // Has to be set before the controls are followed, or the greeting could stand in their
        // way. The key ends in the number of the dialog's type.
        LocalPlayerData.SetBool($"RuleDialog_{(int)VelkERuleDialogType.WangZhe}", false);
        Sight.Follow(["pvpLadder", "WangZhe", .. controls]);
        Frames(20);
    }

    private static void Challenge(bool toItsEnd)
    {
        Enter("OppBtn");
        Press("FightBtn");
        Until(() => Current == "ui_win_pvpbattle");
        // Lets the battle run for 110 frames, so that a sight of it shows the fight under way and
        // not its first moment.
        Frames(110);
        if (!toItsEnd)
            return;
        Until(() => Current == "ui_win_pvpbattleend");
        Settle();
    }

    private static void Avenge(PlayedGame game, params string[] controls)
    {
        Enter();
        // The defeat is written before the records are opened, so that it can be found there as
        // the newest.
        LoseToRival(game, standing: 60);
        OpenRecord();
        Sight.Follow(controls);
        Frames(20);
    }

    public static void LoseToRival(PlayedGame game, int standing) =>
        game.OnServer(c =>
        {
            // The rival of that standing is entered as the attacker who won, which makes the
            // player the one with something to avenge. The standing must belong to an existing
            // rival.
            FightLog.Write(c.Other(Rivals.Id(standing))!, c, KingFeature.Key, new(AttackerWon: true, []), (0, 0), c.Now);
            return true;
        });

    /// <summary>From the hall to the lord of the newest record.</summary>
    public static void OpenRecord()
    {
        Sight.Follow("FightRecordBtn");
        // The first visible entry is taken as the newest, so at least one record must exist.
        var newest = UIController.instance.uiManager!.Object.GetBelow<VelkFightRecordItem>(inactive: false)[0];
        Click(PlaceOf(newest.onDetailVelkClick!.Object));
        Settle();
    }

    /// <summary>He deals out his strongest anew, and takes on the boldest offer whose shown teams his second outweighs.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        // With too few generals for a third group there are fewer than three teams, and he does
        // not take part.
        if (!Session.VelkHasWangZhe || Deal() is not { Count: ThreeTeams.Count } teams)
            return false;
        // The wise skills of his usual formation go to the second team, and they are set before
        // its power is measured and the teams are sent.
        teams[1].wiseSkillIds = [.. Session.BattleFormation.wiseSkillIds];
        var offers = player
            .Ask<VelkSelectWangZheOppResp>(answer => Session.VelkLoadOpp(teams, true, answer, null))
            .opps.OrderBy(offer => offer.rank)
            .ToList();
        int own = TeamHeads.PowerOf(teams[1]);
        // Offers run from the best rank down, so the first that fits is the boldest. An average of
        // 900 counts as 4500 for a team of five, and is taken on if his second team has more.
        // Offers that show no generals are skipped here; if none fits, the last one is chosen.
        var rival =
            offers.Find(offer => offer.wuJiangs.Count > 0 && Team.Slots * offer.wuJiangs.Average(general => general.fight) < own)
            ?? offers[^1];
        var series = player.Ask<VelkWangZheBattleResp>(answer =>
            Session.VelkStartWangZheBattle(rival.playerId, [], false, answer, null)
        );

        int wins = 0,
            losses = 0;
        // The fights played so far give the index of the next: after one win and one loss it is 2,
        // the third and last.
        while (wins < 2 && losses < 2)
        {
            if (player.Watch(series.levelInfos[wins + losses]).Won)
                wins++;
            else
                losses++;
        }
        // The rival and both counts are sent once the series is decided.
        player.Do(() => Session.VelkWangZheBattleEnd(rival.playerId, wins, losses, [], null, null));
        return true;
    }

    /// <summary>Two wins are enough, so his ten strongest go to two teams in turn.</summary>
    private static List<VelkFormation> Deal()
    {
        // At most fifteen generals are taken; whoever is weaker is left out.
        var strongest = Session
            .VelkGetAllWuJiangs()
            .OrderByDescending(general => general.Fight)
            .Take(ThreeTeams.Count * Team.Slots);
        // Places 0, 2, 4 and so on go to team 1, places 1, 3, 5 to team 2, and from place 10 on to
        // team 3. The groups appear in the order of their first member, so the teams come out as
        // 1, 2, 3. With eleven generals the third team has just one.
        return
        [
            .. strongest
                .Index()
                .GroupBy(entry => entry.Index < 2 * Team.Slots ? 1 + entry.Index % 2 : 3, entry => entry.Item.name)
                .Select(team => new VelkFormation { name = $"{team.Key}", wuJiangs = [.. team] }),
        ];
    }
}
