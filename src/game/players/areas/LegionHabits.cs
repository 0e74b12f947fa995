/*
 * Handles the legion for the steady player and for the tour of windows. The steady player's Claim
 * visits the hall once a day, joining a legion if he has none, and keeps the reply in visit; Fight
 * then uses that reply to attack the legion boss until hasHunted is set, so it does nothing before
 * the first visit. The tour's ways first bring the player into a known standing with Leave, Join
 * or Found, and then open the hall and press controls by name. Both talk to the server through
 * Send, but wait for the reply differently.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class LegionHabits : Habits
{
    private const string Hall = "ui_win_legion";
    private const int SilverToSpare = 200_000,
        MeritForResearch = 100,
        BossSlots = 10;

    /// <summary>He looks in once a day.</summary>
    private VelkInitLegionInfo? visit;
    /// <summary>
    /// Starts at the earliest date there is, so the first Claim with legions open does not take
    /// today for visited.
    /// </summary>
    private DateOnly visitedOn;
    private bool hasHunted;

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    private static bool IsOpen => Features.Legion.IsOpen;

    public override IEnumerable<Sight> Sights =>
        [
            new(Hall, game => AsMember(game)),
            new(Hall + ".donation", game => AsMember(game, "DonateTab")),
            new(Hall + ".techs", game => AsMember(game, "TechTab")),
            new(Hall + ".posters", game => AsMember(game, "ActivityTab")),
            new(Hall + ".log", game => AsMember(game, "LogTab")),
            new(Hall + ".applicants", game => AsFounder(game, "ApplyTab")),
            new("ui_win_legionpacket", game => AsMember(game, "Envelope")),
            new("ui_win_legionmemberdetail", OpenSoldiersCard),
            new("ui_win_legionboss", game => AsMember(game, "LegionPVE")),
            new("ui_win_legionboss.resting", game => AsMember(game, "LegionPVE", RestingFoe(game))),
            new("ui_win_legionbossbattleend", Hunt) { Staged = true },
            new("ui_win_friendbattle", game => AsMember(game, "Spar")) { Staged = true },
            new("ui_win_pvpbattleend.spar", game => Spar(game, wins: true)) { Staged = true },
            new("ui_win_pvpbattleend.sparLost", game => Spar(game, wins: false)) { Staged = true },
            new("ui_win_legionset", game => AsFounder(game, "LegionSet")),
            new("ui_win_legionMail", game => AsFounder(game, "legionMail")),
            new("ui_win_addLegion", game => AsStranger(game)),
            new("ui_win_addLegion.waiting", ApplyAfterQuitting) { Staged = true },
            new("ui_win_createLegion", game => AsStranger(game, "Create")),
            new("ui_win_legiondec", game => Unlisted(game, legion => legiondecVelkUIManager.With(legion, null)))
            {
                Shortcut = true,
            },
            new("ui_win_donate", game => Unlisted(game, legion => donateVelkUIManager.With(legion, null, null)))
            {
                Shortcut = true,
            },
            new("ui_win_ChooseLegionFlag", game => Unlisted(game, _ => ChooseLegionFlagVelkUIManager.With(null)))
            {
                Shortcut = true,
            },
            new(
                "ui_win_legiontech",
                game =>
                    Unlisted(
                        game,
                        legion =>
                            legiontechVelkUIManager.With(
                                null,
                                Ask<VelkLegionTechResp>("InitLegionTech", new ServerAccept()),
                                legion
                            )
                    )
            )
            {
                Shortcut = true,
            },
        ];

    // ---- the steady player ----

    public override void Claim(SteadyPlayer player)
    {
        // While the legions are closed the date is not recorded, so he tries again on a later call
        // the same day.
        if (!IsOpen || visitedOn == player.Today)
            return;
        visitedOn = player.Today;
        hasHunted = false;
        var entry = Ask<VelkInitLegionResp>(player, "InitLegion", new ServerAccept());
        if (!entry.isLegion)
        {
            // Takes the first legion offered, and asks again because the first reply was made
            // while he had none and the steps below need its legionInfo.
            Ask<VelkLegionAddResp>(player, "addLegion", new LegionAddReq { legionId = entry.addLegion!.legions[0].id });
            entry = Ask<VelkInitLegionResp>(player, "InitLegion", new ServerAccept());
        }
        visit = entry.legionInfo!;
        Session.VelkHasLegion = true;
        Donate(player, visit.legionInfo!);
        OpenEnvelopes(player, visit);
        Research(player, visit.legionInfo!);
    }

    private static void Donate(SteadyPlayer player, VelkLegionInfo legion)
    {
        // Above 200,000 silver he gives the middle donation, at exactly 200,000 or below the
        // junior one. If he cannot pay the chosen price he gives nothing, with no fallback to a
        // cheaper kind.
        var offer = Donation.Of(legion, Player.silver > SilverToSpare ? VelkDonateType.type_middle : VelkDonateType.type_junior);
        if (Player.silver >= offer.Price)
            Player.CopyFrom(Ask<VelkDonateResp>(player, "donate", offer.Request(legion)).playerInfo);
    }

    /// <summary>
    /// Sends one request per envelope of each member, and copies the returned player info into the
    /// session's before the next.
    /// </summary>
    private static void OpenEnvelopes(SteadyPlayer player, VelkInitLegionInfo hall)
    {
        foreach (var member in hall.members)
        foreach (var envelope in member.packets)
        {
            var request = new VelkLegionPacketReq
            {
                playerId = Player.playerId,
                armyId = hall.legionInfo!.id,
                memberId = member.playerId,
                packetId = envelope.id,
            };
            Player.CopyFrom(Ask<VelkLegionPacketResp>(player, "pickPacket", request).playerInfo);
        }
    }

    /// <summary>All his tokens and some of his merit go into the lowest tech.</summary>
    private static void Research(SteadyPlayer player, VelkLegionInfo legion)
    {
        var techs = Ask<VelkLegionTechResp>(player, "InitLegionTech", new ServerAccept()).techs;
        // Leaves out techs that the legion's level does not open yet and those already at their
        // present maximum. If none remain, MinBy gives null and he studies nothing.
        var open = techs.Where(tech => tech.needLegionLevel <= legion.level && tech.level < tech.currentLegionMaxTechLevel);
        if (open.MinBy(tech => tech.level) is not { } lowest)
            return;
        Study(VelkLegionResearchType.Token, LegionTechRecords.TokensHeld);
        // The division is whole: with the cap of 100 reached and a needVal of 30, the count is 3
        // and the rest is kept. Too little for one step gives 0, which Study skips.
        Study(
            VelkLegionResearchType.Contribution,
            Math.Min(Player.jt, MeritForResearch) / lowest.Way(VelkLegionResearchType.Contribution).needVal
        );

        // A count of zero sends no request, so either way of paying may be empty without stopping
        // the other.
        void Study(int way, int count)
        {
            if (count > 0)
                player.Do(() => Session.VelkLegionResearchten(way, lowest.techType, count, null, null));
        }
    }

    public override bool Fight(SteadyPlayer player)
    {
        // The pattern fails while there has been no visit, or when the visit did not enable the
        // boss; otherwise it also yields the legion's id for the requests below.
        if (hasHunted || visit is not { selfInfo.enableBoss: true, legionInfo.id: var legion })
            return false;
        var boss = Ask<VelkLegionBoss>(player, "InitLegionBoss", new ServerAccept()).bosses[0];
        // Set before the battle, from the count that battle will use up. With leaveCount 2 he
        // fights and may come back; with 1 he fights a last time; with 0, or a boss that is not
        // active, he does not fight and asks no more until Claim starts another day.
        hasHunted = !boss.isActive || boss.leaveCount <= 1;
        if (!boss.isActive || boss.leaveCount == 0)
            return false;
        var request = new VelkStartLegionBossReq
        {
            legionId = legion,
            bossId = boss.bossId,
            level = boss.level,
            wuJiangs =
            [
                .. Session
                    .VelkGetAllWuJiangs()
                    .OrderByDescending(general => general.Fight)
                    .Take(BossSlots)
                    .Select(general => general.name),
            ],
        };
        // The damage is what counts here, not a victory: it is handed to the end request, and the
        // method returns true whatever the outcome.
        int hurt = player.Battle("StartLegionBoss", request).Hurt;
        player.Do(() => Session.VelkLegionBossBattleEnd(legion, boss.bossId, hurt, null, null));
        return true;
    }

    /// <summary>
    /// For the steady player: waiting for the answer is left to his own Ask, unlike the overload
    /// without a player, which waits with Until.
    /// </summary>
    internal static TReply Ask<TReply>(SteadyPlayer player, string name, object request) =>
        player.Ask<TReply>(answer => Send(name, request, answer));

    private static void Send<TReply>(string name, object request, Action<TReply> answer) =>
        Session.VelkHttpRequest(name, request, answer, null, er: true, dr: true, showLoading: false);

    // ---- ways ----

    internal static TReply Ask<TReply>(string name, object request)
    {
        // The callback adds the reply to a list, so its arrival can be told by the count whatever
        // the reply's value is. Until holds the method until then.
        List<TReply> replies = [];
        Send<TReply>(name, request, replies.Add);
        Until(() => replies.Count > 0);
        return replies[0];
    }

    /// <summary>
    /// Leave, Join and Found all begin here, so with closed legions the ways built on them end in
    /// WayGone before anything has been changed.
    /// </summary>
    private static VelkInitLegionResp Entry() =>
        IsOpen ? Ask<VelkInitLegionResp>("InitLegion", new ServerAccept()) : throw new WayGone("The legions are not open yet.");

    /// <summary>Whatever the tourist has done to him, he begins without a legion and has no wait to sit out.</summary>
    private static void Leave(PlayedGame game)
    {
        if (Entry().legionInfo is { legionInfo.id: var legion } hall)
        {
            // A chief dismisses all the others, one request each, before he quits; any other
            // member just quits.
            if (hall.selfInfo!.memberType == VelkMemberType.DUTY_CHIEF)
                foreach (var member in hall.members.Where(member => member.playerId != Player.playerId))
                    Ask<VelkDimissResp>(
                        "Dimiss",
                        new VelkDimissReq
                        {
                            playerId = Player.playerId,
                            armyId = legion,
                            memberId = member.playerId,
                        }
                    );
            Ask<VelkQuitResp>("quitLegion", new VelkQuitReq { playerId = Player.playerId, armyId = legion });
        }
        // Done even if he was in no legion, since an earlier way may have left a quitting time
        // behind. It comes after the quit request so that the zero is what remains, and the gold
        // matches the price of a legion, which Found goes on to create.
        game.Arrange(c =>
        {
            c.Player.QuitLegion = 0;
            c.Give(Purse.Gold, c.Rules.Whole("legionPrice"));
        });
    }

    internal static void AsStranger(PlayedGame game, params string[] controls)
    {
        Leave(game);
        Sight.Follow(["legion", .. controls]);
    }

    /// <summary>Into a legion of rivals, unless he is in one.</summary>
    internal static void Join(PlayedGame game)
    {
        // A member who is not the chief stays where he is. A chief, or a player with no legion,
        // for whom the pattern meets null, goes through Leave and joins the first legion offered.
        if (Entry().legionInfo?.selfInfo is { memberType: not VelkMemberType.DUTY_CHIEF })
            return;
        Leave(game);
        Ask<VelkLegionAddResp>("addLegion", new LegionAddReq { legionId = Entry().addLegion!.legions[0].id });
        game.Arrange(static _ => { });
    }

    /// <summary>
    /// With no controls it ends in the hall itself. Names are pressed in the order given, each in
    /// the window that the one before has left open.
    /// </summary>
    internal static void AsMember(PlayedGame game, params string[] controls)
    {
        Join(game);
        Sight.Follow("legion");
        PressFirst(controls);
    }

    /// <summary>Of controls that every cell has, the first that can be pressed.</summary>
    internal static void PressFirst(params string[] controls)
    {
        // Controls are looked up anew for each name, after the last press has settled, because
        // that press may have changed what is in reach. A name that is not found ends the way with
        // WayGone.
        foreach (string name in controls)
        {
            var control =
                Controls.InReach().Find(control => control.Object.Name == name)
                ?? throw new WayGone($"{Current} shows no {name}.");
            Click(PlaceOf(control.Object));
            Settle();
        }
    }

    /// <summary>
    /// The counterpart of Join: only a chief stays as he is, and everybody else leaves first and
    /// then creates a legion.
    /// </summary>
    internal static void Found(PlayedGame game)
    {
        if (Entry().legionInfo?.selfInfo is { memberType: VelkMemberType.DUTY_CHIEF })
            return;
        Leave(game);
        string motto = VelkLocalizationWrapper.getLocalStr("declaration_legion");
        Ask<VelkCreateLegionResp>(
            "CreateLegion",
            new VelkCreateLegionReq
            {
                name = "Vanguard",
                flag = "ui_skill_zhangfei0",
                decalaration = motto,
            }
        );
        game.Arrange(static _ => { });
    }

    private static void AsFounder(PlayedGame game, params string[] controls)
    {
        Found(game);
        Sight.Follow("legion");
        PressFirst(controls);
    }

    private static void ApplyAfterQuitting(PlayedGame game)
    {
        Leave(game);
        // Must follow Leave, which sets the same field to 0. With the quitting time at the present
        // moment, the application below is made while the wait is running.
        game.OnServer(c => c.Player.QuitLegion = c.Now);
        Ask<VelkLegionAddResp>("addLegion", new LegionAddReq { legionId = Entry().addLegion!.legions[0].id });
        Sight.Follow("legion");
    }

    private static void OpenSoldiersCard(PlayedGame game)
    {
        // Accepting an applicant first gives the founder's new legion a second member; the card
        // opened is that of the last item in the list.
        AsFounder(game, "ApplyTab", "Accept", "MembersTab");
        var soldier = UIController.instance.uiManager!.Object.GetBelow<VelkLegionMemberItem>(inactive: false)[^1];
        Click(PlaceOf(soldier.onDetailVelkClick!.Object));
        Settle();
    }

    /// <summary>
    /// Runs before the AsMember call that takes its result, as C# evaluates arguments first. It
    /// therefore joins by itself, and the later Join finds him a member already. The id of the last
    /// boss serves as the name of the control to press.
    /// </summary>
    private static string RestingFoe(PlayedGame game)
    {
        Join(game);
        return Ask<VelkLegionBoss>("InitLegionBoss", new ServerAccept()).bosses[^1].bossId;
    }

    private static void Hunt(PlayedGame game)
    {
        AsMember(game, "LegionPVE", "fightbtn");
        Press("FightBtn");
        // Both are needed: the window may be up before the level is in play. After 300 frames the
        // fight is cut short by TimeOut instead of being played out.
        Until(() => Current == "ui_win_limitbossbattle" && LevelBehaviour.instance.IsGaming);
        Frames(300);
        LevelBehaviour.instance.TimeOut();
        Until(() => Current == "ui_win_legionbossbattleend");
        // The numbers count up.
        Frames(70);
    }

    private static void Spar(PlayedGame game, bool wins)
    {
        AsMember(game, "Spar");
        RunWays.Decide("Battle", wins, "ui_win_pvpbattleend");
    }

    /// <summary>A window to which no control leads.</summary>
    private static void Unlisted(PlayedGame game, Func<VelkLegionInfo, WindowCall> window)
    {
        // Makes him chief and opens the hall without pressing further, then reads the legion
        // afresh, so the window is given the one he now leads.
        AsFounder(game);
        Show(window(Entry().legionInfo!.legionInfo!));
    }
}
