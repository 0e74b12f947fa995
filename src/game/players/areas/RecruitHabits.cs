/*
 * Wins new generals, by draws for silver or gold, by the limited event and by summoning with
 * souls. For the steady player, Claim takes the draws and the reward general, and Raise summons
 * whoever has enough souls. The sights show the same windows: DrawTen and Summon first arrange
 * silver, or souls and companions, on the server and then walk there, while Reveal opens the
 * general's window directly. CompleteDestiny continues from Summon, and WelcomeAll closes what
 * opens over a draw.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class RecruitHabits : Habits
{
    /// <summary>Gold that he leaves for other things when he draws ten times.</summary>
    private const int GoldKept = 600;

    /// <summary>With more silver than the whole gear of a general costs, he draws for it.</summary>
    private const int SilverKept = 2_000_000;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_lookfor", "DianJiang"),
            new("ui_win_lookfor.drawn", DrawTen),
            new("ui_win_summon", "ZhaoXiang"),
            new("ui_win_showskill", "ZhaoXiang", "ShowSkillBtn"),
            new("ui_win_showwujiang", _ => Reveal(Stranger())) { Shortcut = true },
            new("ui_win_showwujiang.souls", _ => Reveal(new("wujiang_zhaoyun", 3, isNew: false))) { Shortcut = true },
            new("ui_win_showwujiang.summoned", Summon) { Staged = true },
            new("ui_win_destinyunlock", CompleteDestiny),
            new("ui_win_rewardwujiang", game => Sight.WaitFor(game, "RewardWuJiang")),
            new("ui_win_limitwujiang", game => Sight.WaitFor(game, "LimitWuJiang")),
            new("ui_win_rankreward", game => Sight.WaitFor(game, "LimitWuJiang", "Reward")),
            new("ui_win_showlimitwujiang", game => Sight.WaitForGreeting(game, "ui_win_showlimitwujiang"))
            {
                AnnouncesEvents = true,
            },
        ];

    /// <summary>A screen's own button in the bar, and the skill that is being shown.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_lookfor/DianJiang", "ui_win_showskill/ActiveSkill"];

    private static bool Reached(int level, int stage) => Session.VelkPlayerInfo.Level >= level && Session.CurrentLevelId >= stage;

    private static bool CanSummon => Features.Summoning.IsOpen;

    public override void Claim(SteadyPlayer player)
    {
        if (Features.Recruiting.IsOpen)
            Draw(player);
        if (CanSummon && mainVelkUIManager.RewardWuJiangHint())
            player.Do(() => Session.VelkRewardWuJiang(null, null));
        if (Session.VelkShowLimitWuJiangActivity)
            DrawLimited(player);
    }

    /// <summary>
    /// Only generals he doesn't own are summoned, and the full price in souls must be there: 30 of
    /// 30 is enough, 29 is not.
    /// </summary>
    public override void Raise(SteadyPlayer player)
    {
        if (!CanSummon)
            return;
        foreach (var general in Session.VelkGetSummonWuJiangs().Where(g => !g.isWuJiang && g.soulCount >= g.soulRescruit))
            player.Do(() => Session.VelkSummonWuJiang(general.name, null, null));
    }

    /// <summary>
    /// Free draws come first, then ten for silver, then ten for gold. The first gold ten needs just
    /// its price; a later one needs twice the price and GoldKept. At a price of 2000 that is 2000
    /// the first time and 4600 afterwards, so one more ten and 600 gold remain.
    /// </summary>
    private static void Draw(SteadyPlayer player)
    {
        var offer = Session.lookForInit;
        if (offer is { isSilverFree: true, silverFreeCount: > 0 })
            player.Do(() => Session.DoLookFor(1, true, null, null));
        if (offer.isFree)
            player.Do(() => Session.DoLookFor(1, false, null, null));
        if (Session.VelkPlayerInfo.silver >= SilverKept)
            player.Do(() => Session.DoLookFor(10, true, null, null));
        // He saves up for the limited general first.
        if (Session.VelkPlayerInfo.gold >= offer.tenMoney + (offer.isFirstTen ? 0 : offer.tenMoney + GoldKept))
            player.Do(() => Session.DoLookFor(10, false, null, null));
    }

    /// <summary>The free draws, the token and one paid ten are enough for the general.</summary>
    private static void DrawLimited(SteadyPlayer player)
    {
        var state = player.Ask<VelkLimitWuJiangResp>(answer => Session.VelkInitLimitWuJiang(answer, null));
        if (state.isFree)
            player.Do(() => Session.VelkStartLimitWuJiang(true, null, null));
        // The bag is counted after this opening, so material that came out of a chest is there for
        // the loop's first test.
        OpenChests();
        // The && binds first: material is spent at any count, but gold only while the count is
        // below 20. With an empty bag he may pay at 19 and stops at 20.
        while (
            Session.VelkGetPackageItemNum(limitwujiangVelkUIManager.limitWujiangMat) > 0
            || state.limitWuJiangCount < 20 && Session.VelkPlayerInfo.gold >= state.tenMoney
        )
            player.Do(() => Session.VelkStartLimitWuJiang(false, null, null));
        OpenChests();

        void OpenChests()
        {
            // FindAll makes a list of its own, so a claim that alters the rewards can't break the
            // enumeration.
            foreach (var box in state.rewards.FindAll(box => box.status == 1))
                player.Do(() => Session.VelkRewardLimitWuJiang(box.needCount, null, null));
        }
    }

    private static void DrawTen(PlayedGame game)
    {
        // The exact price of the draw is given on the server, so the way works however little
        // silver he had.
        game.Arrange(c => Server.Purse.Give(c, Server.Purse.Silver, Session.lookForInit.silverTenMoney));
        new Walker(game).GoHome();
        Sight.Follow("DianJiang", "silverlookforten");
        for (int card = 0; card < 10; card++)
        {
            // Each of the ten cards gets its time to turn, and may bring up a general's window.
            // That has to be closed before the next card is waited for; if none came, WelcomeAll
            // returns at once.
            Frames(24);
            Settle();
            WelcomeAll("ui_win_lookfor");
        }
    }

    /// <summary>Looks at the generals who have just come, and at the bonds that they complete, until he is back in that window.</summary>
    internal static void WelcomeAll(string window)
    {
        // The general's window and the others name their closing button differently, so the
        // control is chosen anew for each window on top.
        while (Current != window)
            Sight.Follow(Current == ShowWujiangVelkUIManager.WindowName ? "CloseBtn" : "close");
    }

    /// <summary>The one general who is missing from a destiny: after a month, when he may own them all, his weakest.</summary>
    private static void Summon(PlayedGame game)
    {
        // Equal strengths are decided by the order of the sorted list, as MinBy keeps the first of
        // them.
        string general = summonVelkUIManager.VelkSortList(Session.VelkGetSummonWuJiangs()).MinBy(known => known.fight)!.name;
        // The first bond that contains him serves, and he himself is left out, since he has to
        // come by summoning.
        var others = Session.VelkSysInfo.destinyItems.Find(bond => bond.wuJiangs.Contains(general))!.wuJiangs.Except([general]);
        game.Arrange(c =>
        {
            // He is taken out of the owned generals, the formation and the titles together, so
            // that none of these still names a man the account lacks.
            c.Player.Generals.RemoveAll(owned => owned.Name == general);
            c.Player.Formation.Remove(general);
            c.Player.Conquest.Titles.Remove(general);
            // His companions are given first, and then exactly the souls he costs. His arrival is
            // thus the last piece of the bond, which CompleteDestiny relies on.
            c.Give(others.Select(name => new Goods(name, 1)));
            c.Give($"soul_{general}", ActorTable.Number(general, "soulRescruit"));
        });
        new Walker(game).GoHome();
        Sight.Follow("ZhaoXiang", "SummonBtn");
    }

    private static void CompleteDestiny(PlayedGame game)
    {
        Summon(game);
        // The bond's window follows the general's, so his must have appeared and been closed
        // before it can be waited for.
        Until(() => Current == ShowWujiangVelkUIManager.WindowName);
        Sight.Follow("CloseBtn");
        Until(() => Current == "ui_win_destinyunlock");
    }

    /// <summary>One whom the account lacks completes no destiny, so no other window follows him.</summary>
    private static VelkShowWuJiangItem Stranger()
    {
        string? stranger = Session.VelkSysInfo.showWuJiangs.FindLast(name => !Session.VelkIsWuJiang(name));
        // If all the listed generals are owned, this one is shown instead, and as not new.
        string general = stranger ?? "wujiang_lvbu";
        return new(general, ActorTable.Number(general, "initialstar"), isNew: stranger != null);
    }

    private static void Reveal(VelkShowWuJiangItem general)
    {
        // The window takes a list; with a single entry there is no further general to page
        // through.
        Show(ShowWujiangVelkUIManager.With(new List<VelkShowWuJiangItem> { general }));
        Frames(15);
    }
}
