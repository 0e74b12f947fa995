/*
 * Takes the steady player through the legion war and brings the tourist to its windows. Once a day
 * Claim looks at the war's step and registers the legion, sends in teams or remembers the legion
 * in atWar. Fight does nothing without atWar; with it, each call fights at most one battle and
 * reports it, until no pair of teams is left and atWar is cleared. The sights use Reach to let
 * days pass until the war is at the right step, and Open then presses its way to the window.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.LegionHabits;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class WarHabits : Habits
{
    internal const string Hub = "ui_win_legionWar",
        Map = "ui_win_legionwarselect",
        MainButton = "mutilFunctionBtn";

    private const string SetTeam = "ui_win_legionWarSetTeam";

    /// <summary>He looks in once a day.</summary>
    private DateOnly visitedOn;

    /// <summary>His legion, while he has somebody to attack.</summary>
    private VelkLegionWarReq? atWar;

    /// <summary>
    /// The same button leads to different windows at different steps: to the team setting while the
    /// war is prepared, and to the map while it is fought. Hence each sight names its step as well
    /// as its controls.
    /// </summary>
    public override IEnumerable<Sight> Sights =>
        [
            new(Hub, game => Open(game, VelkLegionWarStep.Register)),
            new(Hub + ".preparing", game => Open(game, VelkLegionWarStep.Prepare)),
            new(SetTeam, game => Open(game, VelkLegionWarStep.Prepare, MainButton)),
            new("ui_win_legionWarMemberTeam", game => Open(game, VelkLegionWarStep.Prepare, MainButton, "CheckBtn")),
            new(Hub + ".fighting", game => Open(game, VelkLegionWarStep.Fight)),
            new("ui_win_LegionWarRank", game => Open(game, VelkLegionWarStep.Fight, "RankBtn")),
            new("ui_win_legionWarBattleRecord", game => Open(game, VelkLegionWarStep.Fight, "WarRecordBtn")),
            new("ui_win_LegionwarRecordDetail", game => Open(game, VelkLegionWarStep.Fight, "WarRecordBtn", "Report")),
            new(Map, game => Open(game, VelkLegionWarStep.Fight, MainButton)),
            new(Map + ".facing", game => Open(game, VelkLegionWarStep.Fight, MainButton, "Foe")),
            new("ui_win_legionWarSituation", game => Open(game, VelkLegionWarStep.Fight, MainButton, "SituationBtn")),
            new("ui_win_legionwarbattleend", Attack) { Staged = true },
            new(Map + ".cleared", ClearRoad) { Staged = true },
        ];

    // A fight outlasts his patience; it has a sight of its own.
    public override IEnumerable<string> Avoided => [$"{Map}/TiaoZhan"];

    // ---- the steady player ----

    public override void Claim(SteadyPlayer player)
    {
        if (!Session.VelkHasLegion || visitedOn == player.Today)
            return;
        // Noted before anything is asked, so a visit that ends early still counts for the day.
        // Clearing atWar keeps yesterday's war from being fought on.
        visitedOn = player.Today;
        atWar = null;
        if (
            Ask<VelkInitLegionResp>(player, "InitLegion", new ServerAccept()).legionInfo
            is not { selfInfo.enableBattle: true } hall
        )
            return;
        var legion = new VelkLegionWarReq { legionId = hall.legionInfo!.id };
        var war = Ask<VelkInitLegionWarResp>(player, "InitLegionWar", legion);
        // A plain soldier doesn't register the legion. Teams are sent only for a legion that is
        // registered, and atWar is set only when the server says that he can fight.
        if (war.step == VelkLegionWarStep.Register && hall.selfInfo.memberType != VelkMemberType.DUTY_SOLDIER)
            Ask<VelkLegionWarRegisterResp>(player, "LegionWarRegister", legion);
        else if (war is { step: VelkLegionWarStep.Prepare, registered: true })
            Expect(Ask<VelkLegionWarChangeFormationResp>(player, "LegionWarChangeFormation", Teams(legion.legionId)).status);
        else if (war.canFight)
            atWar = legion;
    }

    /// <summary>
    /// Zero is the one status that counts as accepted. Anything else stops the play with a fault.
    /// </summary>
    private static void Expect(int status)
    {
        if (status != 0)
            throw new PlayFault($"The legion war has refused the steady player with status {status}.");
    }

    /// <summary>His generals in fives, the strongest on the top road.</summary>
    private static VelkLegionWarChangeFormationReq Teams(int legion)
    {
        // Only full teams are sent: thirteen generals make two teams of five, and the weakest
        // three stay at home. Zip stops at the shorter side, so teams beyond the number of roads
        // are dropped as well.
        var teams = Session
            .VelkGetAllWuJiangs()
            .OrderByDescending(general => general.Fight)
            .Select(general => general.name)
            .Chunk(Team.Slots)
            .Where(names => names.Length == Team.Slots)
            .Zip(
                WarRoad.All,
                (names, road) =>
                    new VelkLegionWarFormation
                    {
                        pos = road,
                        formation = new() { wuJiangs = [.. names] },
                    }
            )
            .ToList();
        // The stratagems go to the first and strongest team alone. With no full team there is
        // nothing to set, and the list is sent empty.
        teams.FirstOrDefault()?.formation.wiseSkillIds = [.. Session.BattleFormation.wiseSkillIds];
        return new() { legionId = legion, formations = teams };
    }

    /// <summary>Each team takes the foremost enemy of its road for as long as it lives.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        if (atWar == null)
            return false;
        // Asked anew for each battle, because his own reports and his comrades' fights change who
        // still stands.
        var map = Ask<VelkLegionWarAllTeam>(player, "LegionWarGetBattleTeam", atWar);
        // Pairs a living team of his with a living, selectable enemy on the same road and takes
        // the first pair in the map's order. As his teams form the outer loop, one of them goes on
        // until it is dead or its road offers nobody.
        var start = (
            from own in map.myTeams
            from foe in map.enemyTeams
            where own.pos == foe.pos && !own.AllDead && !foe.AllDead && foe.CanSelect
            select new VelkStartLegionWarReq
            {
                legionId = atWar.legionId,
                myFormationName = own.formationName,
                enemyPlayerId = foe.playerId,
                enemyFormationName = foe.formationName,
            }
        ).FirstOrDefault();
        if (start == null)
        {
            atWar = null;
            return false;
        }
        var reply = Ask<VelkStartLegionWarResp>(player, "StartLegionWar", start);
        // A comrade may have felled that team since he looked at the map.
        if (reply.status == VelkStartLegionWarStatus.AllDead)
            return true;
        Expect(reply.status);
        var outcome = player.Watch(reply.levelInfo!);
        // A victory leaves no enemy alive. After a defeat all the enemy's slots count as
        // survivors, so none of them is reported dead, though their loss of life is.
        var report = new VelkLegionWarBattleEndReq
        {
            startReq = start,
            isWin = outcome.Won,
            wuJiangs = Left(outcome.Level.playerWarrior, outcome.Survivors),
            enemies = Left(outcome.Level.enemyWarrior, outcome.Won ? 0 : Team.Slots),
        };
        Expect(Ask<VelkLegionWarBattleEndResp>(player, "LegionWarBattleEnd", report).status);
        return true;
    }

    /// <summary>The last ones survive, with two thirds of the life that they came with.</summary>
    private static List<VelkLegionWarBattleWuJiang> Left(List<WarriorData> side, int survivors) =>
        [
            .. side.Where(fighter => WarriorData.IsWujiang(fighter.flag))
                .Reverse()
                .Select(
                    (fighter, place) =>
                        new VelkLegionWarBattleWuJiang
                        {
                            name = fighter.warriorName,
                            isDead = place >= survivors,
                            bloodLoss = (int)(fighter.data.totalLife - fighter.data.life * 2 / 3),
                        }
                ),
        ];

    // ---- ways ----

    /// <summary>Lets days go by until the war is at that step, and he has teams for it.</summary>
    internal static void Reach(PlayedGame game, int step)
    {
        Join(game);
        // Checks before each step forward, so a war that is already right costs no day. Two full
        // rounds of the war are the limit, after which the way is given up.
        for (int day = 0; day <= 2 * WarDay.Steps; day++)
        {
            var hall = Ask<VelkInitLegionResp>("InitLegion", new ServerAccept()).legionInfo!;
            if (hall.selfInfo!.enableBattle && IsAt(step, hall.legionInfo!.id))
                return;
            Sight.NextDay(game);
        }
        throw new WayGone("He has no team for the war.");
    }

    private static bool IsAt(int step, int legion)
    {
        var war = Ask<VelkInitLegionWarResp>("InitLegionWar", new VelkLegionWarReq { legionId = legion });
        // Teams are sent whenever the search passes through the preparation, even if the fight is
        // what is sought; by then it would be too late to send them.
        if (war.step == VelkLegionWarStep.Prepare)
            Ask<VelkLegionWarChangeFormationResp>("LegionWarChangeFormation", Teams(legion));
        // Being at the step isn't enough for the fight: the server must also let him take part.
        return war.step == step && (step != VelkLegionWarStep.Fight || war.canFight);
    }

    internal static void Open(PlayedGame game, int step, params string[] controls)
    {
        Reach(game, step);
        Sight.Follow("legion");
        // The way starts with the button of the war itself. For the facing enemy it presses
        // LegionPVP, then the main button, then Foe.
        PressFirst(["LegionPVP", .. controls]);
    }

    private static void Attack(PlayedGame game)
    {
        Open(game, VelkLegionWarStep.Fight, MainButton, "Foe");
        Press("TiaoZhan");
        Until(() => Current == "ui_win_pvpbattle");
        Until(() => Current == "ui_win_legionwarbattleend");
        Settle();
    }

    private static void ClearRoad(PlayedGame game)
    {
        // The war must be running before the server is touched, since the enemy's side is taken
        // for granted below. Open calls Reach again, which returns at once while the war still
        // stands at this step.
        Reach(game, VelkLegionWarStep.Fight);
        game.OnServer(c =>
        {
            foreach (var team in WarView.For(c, c.Player.LegionId)!.Enemy!.Defending(WarRoad.Middle))
            {
                team.IsHidden = false;
                team.Defenders.Generals.ForEach(general => general.Lost = 1);
            }
        });
        Open(game, VelkLegionWarStep.Fight, MainButton);
        Frames(45);
    }
}
