/*
 * Plays one turn in the stage modes for the steady player. Fight tries the modes in a fixed order
 * and stops at the first that finds something to do; each picks a stage from the session's state,
 * then fights it and reports the outcome, or sweeps it where the mode allows that. Lost or poorly
 * won stages are remembered in setbacks under a text key that names mode and stage. Dares reads
 * that memory, so he leaves such a stage alone until his power has grown.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>Rampage, Chronicles, Rival Warlords, Secret Histories and the Immortal's Trial.</summary>
internal sealed partial class StageModeHabits : Habits
{
    private const int AllStars = 3,
        EpisodesADay = 2;

    /// <summary>His power when he last lost a stage, or won it without all stars: he comes back with more.</summary>
    private readonly Dictionary<string, int> setbacks = [];

    private static int Level => Session.VelkPlayerInfo.Level;
    /// <summary>
    /// A new list at each read, so a request does not share the formation's own. It may hold empty
    /// names for empty places, which Rampage filters out.
    /// </summary>
    private static List<string> Team => [.. Session.BattleFormation.wuJiangs];
    private static List<string> WiseSkills => [.. Session.BattleFormation.wiseSkillIds];
    private static bool HasTicket => Session.VelkGetPackageItemNum(StagePlay.SweepTicket) > 0;

    /// <summary>
    /// The order matters: a later mode gets its turn only when those before it return false. The
    /// whole is false once none has anything left.
    /// </summary>
    public override bool Fight(SteadyPlayer player) =>
        Rampage(player) || Chronicle(player) || Warlord(player) || Trial(player) || SecretHistory(player);

    /// <summary>
    /// A stage without a setback counts as 0, so any power above zero will do. After a setback at
    /// 10,000 he needs more than 10,300 to try again.
    /// </summary>
    private bool Dares(string stage) => setbacks.GetValueOrDefault(stage) * 1.03 < Session.FormationFight;

    /// <summary>
    /// Call it after the server has answered. If the two sides disagree on who won, the run stops
    /// with a fault; otherwise fewer than three stars store his present power, replacing an older
    /// entry for the stage.
    /// </summary>
    private void Note(string stage, Outcome outcome, VelkBattleEndResp end)
    {
        if (end.isWin != outcome.Won)
            throw new PlayFault($"The server does not believe how {stage} ended: {outcome}");
        if (end.star < AllStars)
            setbacks[stage] = Session.FormationFight;
    }

    private static bool Rampage(SteadyPlayer player)
    {
        if (!Session.VelkHasHengSao)
            return false;
        var fields = Session.hengsaoCache.initPb;
        // Only the first field is tested. If it is locked or used up, the second is taken
        // unchecked, on the word of VelkHasHengSao that something is left to play.
        var field = fields.changbanpo.info is { islocked: false, leaveCount: > 0 } ? fields.changbanpo : fields.qixingguan;
        // Picks the hardest stage he has the level for, provided the list runs from low to high:
        // with unlock levels 10, 20 and 30, level 25 gives the second. Last throws if none is
        // unlocked.
        var stage = field.xiaoguans.Last(stage => stage.unlockLevel <= Level);
        var team = Team.FindAll(name => name != "");
        var outcome = player.Battle(
            "startHengSao",
            new VelkStartHengSaoReq
            {
                daGuanId = stage.daguanId,
                xiaoGuanId = stage.id,
                wuJiangs = team,
                wiseSkillIds = WiseSkills,
            }
        );
        // This report counts kills and does not say who won, so there is no setback to note in
        // this mode.
        var end = new VelkHengSaoEndPB
        {
            daguanID = stage.daguanId,
            xiaoguanID = stage.id,
            killCount = outcome.Enemies,
            killItems = outcome.KillsOf(team),
        };
        player.Do(() => Session.VelkHengSaoBattleEnd(end, null, null));
        return true;
    }

    /// <summary>As many as the daily task asks for, from the stories of his fighters: a new episode where he can.</summary>
    private bool Chronicle(SteadyPlayer player)
    {
        var rules = Session.VelkSysInfo;
        if (!Features.Biography.IsOpen)
            return false;
        // The stories of all his fighters are needed, because the daily count below is summed over
        // them.
        var episodes = ReserveHabits.Fighters.SelectMany(general => StoryOf(player, general.name).xiaoGuans).ToList();
        // Total less remaining gives the tries used: two episodes with 3 in all and 2 left make 1
        // + 1 = 2, and he is done for the day.
        if (episodes.Sum(episode => episode.totalCount - episode.leaveCount) >= EpisodesADay)
            return false;
        var open = episodes.FindAll(episode =>
            episode.unlockLevel <= Level
            && VelkLieZhuanGuanQiaItem.IsReached(episode)
            && episode.power < Session.VelkPlayerInfo.power
        );
        string Key(VelkLieZhuanXiaoGuan episode) => $"{episode.wuJiang}'s episode {episode.xiaoguanId}";
        // A new episode comes first: the first one not yet passed that he dares. One he has failed
        // is passed over, so a later one may get its turn.
        if (open.Find(episode => !episode.isPassed && Dares(Key(episode))) is { } next)
        {
            var start = new VelkStartLieZhuanReq
            {
                wuJiangName = next.wuJiang,
                xiaoguanId = next.xiaoguanId,
                wuJiangs = Team,
                wiseskillIds = WiseSkills,
            };
            var o = player.Battle("LieZhuanBattle", start);
            var end = player.Ask<VelkBattleEndResp>(answer =>
                Session.VelkLieZhuanBattleEnd(
                    next.wuJiang,
                    next.xiaoguanId,
                    o.Won,
                    o.Survivors,
                    o.KillsOf(Team),
                    o.Seconds,
                    answer,
                    null
                )
            );
            Note(Key(next), o, end);
            return true;
        }
        // With nothing new to fight, he sweeps the episode with the highest number among those
        // with all stars and tries left. MaxBy gives null when there is none.
        var mastered = open.Where(episode => episode is { star: AllStars, leaveCount: > 0 }).MaxBy(episode => episode.xiaoguanId);
        if (mastered == null || !HasTicket)
            return false;
        player.Do(() => Session.VelkLieZhuanSaoDang(mastered.wuJiang, mastered.xiaoguanId, 1, null, null));
        return true;
    }

    /// <summary>
    /// The server is asked only for a story that the cache does not hold yet.
    /// </summary>
    private static VelkLieZhuanItem StoryOf(SteadyPlayer player, string general) =>
        Session.wuJCache.VelkFindLieZhuanItem(general)
        ?? player.Ask<VelkLieZhuanItem>(answer => Session.VelkLieZhuanDetail(general, answer, null));

    /// <summary>The highest camp of a chapter that he can sweep or dares to fight.</summary>
    private bool Warlord(SteadyPlayer player)
    {
        if (!Features.Heroes.IsOpen)
            return false;
        string Key(VelkQunXiongXiaoGuanInfo camp) => $"camp {camp.daguanId}-{camp.id}";
        // Camps are taken chapter by chapter, and the last that fits wins. One with all stars fits
        // only while he has a ticket, any other only if he dares it, so without tickets the choice
        // falls back to a lower camp that still lacks stars.
        var camp = Session
            .qunxiongCache.initPb.daGuans.Where(chapter => chapter.info is { islocked: false, leaveCount: > 0 })
            .SelectMany(chapter => chapter.xiaoguans)
            .LastOrDefault(camp => camp.unlockLevel <= Level && (camp.star == AllStars ? HasTicket : Dares(Key(camp))));
        if (camp == null)
            return false;
        if (camp.star == AllStars)
        {
            player.Do(() => Session.VelkQunXiongSaoDang(camp.daguanId, camp.id, 1, null, null));
            return true;
        }
        var start = new VelkStartQunXiongReq
        {
            daGuanId = camp.daguanId,
            xiaoGuanId = camp.id,
            wuJiangs = Team,
            wiseSkillIds = WiseSkills,
        };
        var o = player.Battle("startQunXiong", start);
        // A win short of stars is not passed to Note, unlike in Chronicle, so he may fight the
        // same camp again at the same power. A loss, or an answer that contradicts the outcome,
        // does go there.
        var end = player.Ask<VelkBattleEndResp>(answer =>
            Session.VelkQunXiongBattleEnd(camp.daguanId, camp.id, o.Won, o.Survivors, o.KillsOf(Team), o.Seconds, answer, null)
        );
        // A win that lacks stars is worth having again.
        if (!o.Won || end.isWin != o.Won)
            Note(Key(camp), o, end);
        return true;
    }

    private bool Trial(SteadyPlayer player)
    {
        if (!Session.VelkHasXianRen)
            return false;
        var state = Session.VelkGetXianRenResp();
        // The number of the next trial is also its index in unlockLevels, and equals the count
        // once all are passed. Trial 0 is fought even after a setback, as there is none below it
        // to sweep. If he does not dare trial 4, he sweeps trial 3.
        int next = state.unlockLevelId;
        if (next < state.unlockLevels.Count && state.unlockLevels[next] <= Level && (next == 0 || Dares($"trial {next}")))
        {
            var start = new StartXianRenReq
            {
                levelId = next,
                wuJiangs = Team,
                wiseSkillIds = WiseSkills,
            };
            var outcome = player.Battle("startXianRen", start);
            // No battle result is read back here, so the setback is written directly below, and
            // only for a loss.
            player.Do(() => Session.VelkXianRenBattleEnd(outcome.Won, outcome.Hurt, null, null));
            if (!outcome.Won)
                setbacks[$"trial {next}"] = Session.FormationFight;
        }
        else
            player.Do(() => Session.VelkXianRenSaoDang(next - 1, null, null));
        return true;
    }

    /// <summary>The free wins go to new secrets, one general after the other, and his orders to sweeps for their souls.</summary>
    private bool SecretHistory(SteadyPlayer player)
    {
        if (!Session.ShowActivityPveActivity)
            return false;
        // The cached state is used only if its general is still found among the event's items;
        // otherwise it is fetched again. The answer may be null, which ends the turn.
        var state = Session.wuJCache.activityPveInitResp;
        if (Session.wuJCache.FindActivityItem(state?.detail?.wuJiang) == null)
            state = player.Ask<ActivityPveInitResp?>(answer => Session.InitActivityPve(null, answer, null));
        // Free wins and orders are added up: he goes on if he has either.
        if (state == null || state.leaveCount + Session.VelkGetPackageItemNum(EventStagesFeature.Order) == 0)
            return false;
        string Key(ActivityXiaoGuan stage) => $"{stage.wuJiang}'s secret {stage.guanqiaId}";
        var open = state
            .wuJiangs.SelectMany(guest => SecretsOf(player, guest.wujiangName))
            .Where(stage => stage.unlockLevel <= Level && stage.xiaoguanLeaveCount > 0)
            .ToList();
        // A new secret needs a free win, so orders alone lead only to sweeps. If none qualifies,
        // the last passed secret with tries left is swept, given a ticket.
        var stage =
            open.Find(stage =>
                !stage.isPassed && state.leaveCount > 0 && ActivityGuanQiaItem.IsReached(stage) && Dares(Key(stage))
            ) ?? open.FindLast(stage => stage.isPassed && HasTicket);
        if (stage == null)
            return false;
        if (stage.isPassed)
        {
            player.Do(() => Session.ActivityPveSaoDang(stage.wuJiang, stage.guanqiaId, 1, null, null));
            return true;
        }
        var start = new StartActivityPveReq
        {
            wuJiangName = stage.wuJiang,
            xiaoguanId = stage.guanqiaId,
            wuJiangs = Team,
            wiseskillIds = WiseSkills,
        };
        var o = player.Battle("ActivityPveBattle", start);
        var end = player.Ask<VelkBattleEndResp>(answer =>
            Session.ActivityPveBattleEnd(
                stage.wuJiang,
                stage.guanqiaId,
                o.Won,
                o.Survivors,
                o.KillsOf(Team),
                o.Seconds,
                answer,
                null
            )
        );
        Note(Key(stage), o, end);
        return true;
    }

    /// <summary>
    /// A general without an answer gives an empty list, so the search simply passes over him.
    /// </summary>
    private static List<ActivityXiaoGuan> SecretsOf(SteadyPlayer player, string general) =>
        (
            Session.wuJCache.FindActivityItem(general)
            ?? player.Ask<ActivityItem?>(answer => Session.ActivityPveDetail(general, answer, null))
        )?.xiaoGuans
        ?? [];
}
