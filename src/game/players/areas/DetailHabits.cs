/*
 * Handles the page of a single general in two ways. For a lasting player, Raise spends what he
 * holds on the generals of his formation: potions, kill ranks, destinies and then books, where
 * Study picks the step for one book. For a tour of the screens, Sights pairs a screen's name with
 * the buttons that lead to it, and Stocked first puts a known general and his goods in place
 * through Stock. Raise sends its requests through player.Do, while the sights change the player's
 * state through game.Arrange before they press anything.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>What is done in the hall of generals itself: potions, ranks, destinies and books.</summary>
internal sealed class DetailHabits : Habits
{
    private const string Hall = "ui_win_wujiangdetail",
        PlainHall = "ui_win_wujiangdetailAudit";

    private static VelkSysInfo Limits => Session.VelkSysInfo;
    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public override IEnumerable<Sight> Sights =>
        [
            new(Hall, "WuJiang"),
            new(Hall + ".potions", "WuJiang", "Levelup"),
            new(Hall + ".breakdown", "WuJiang", "wujiangdetailBtn"),
            new(Hall + ".kills", "WuJiang", "KillTab"),
            new(Hall + ".ranks", "WuJiang", "KillTab", "KillUpDetailBtn"),
            new(Hall + ".destinies", "WuJiang", "DestinyTab"),
            new(Hall + ".stars", "WuJiang", "StarTab"),
            // The first one may be complete, and then has nothing to open.
            Stocked("destiny", "DestinyTab", "Bond"),
            new(Hall + ".books", OpenBooks),
            Stocked("promotion", "KillTab", "KillUpBtn"),
            Stocked("deepened", "DestinyTab", "Bond", "DestinyUp") with
            {
                Celebrates = true,
            },
            Stocked("study", "BookBtn"),
            Stocked("insight", "BookBtn", "ResearchBtn"),
            new(PlainHall, "jiangceBtn") { InReview = true },
            new(PlainHall + ".books", "jiangceBtn", "bookBtn") { InReview = true },
        ];

    /// <summary>Buttons that may stand for what is chosen already, or for a count that can go no further.</summary>
    public override IEnumerable<string> Avoided =>
        [$"{Hall}/AddResearchBtn", $"{Hall}/ReduceResearchBtn", $"{PlainHall}/btn1Btn", $"{PlainHall}/wujianginfoBtn"];

    /// <summary>Who has long marched rises by his fights. Of the others, whoever is furthest behind is served first.</summary>
    public override void Raise(SteadyPlayer player)
    {
        // OfType drops the names for which no detail comes back as null. The list is built once,
        // so the loops for potions, ranks, destinies and books work on the same generals.
        var team = Session.BattleFormation.wuJiangs.Select(Session.VelkGetWuJiangDetail).OfType<VelkWuJiang>().ToList();
        // The order is set when the loop starts, but the conditions are read again for each
        // general, so the lowest drink first and the others get what is left. With the lord at
        // level 30, a general at 28 still qualifies and one at 29 doesn't.
        foreach (var general in team.OrderBy(general => general.detail.level))
            if (
                Features.Training.IsOpen
                && general.detail.level < Player.Level - 1
                && Session.VelkGetYaoShuis().Exists(potion => potion.Held > 0)
            )
                player.Do(() => Session.VelkWuJiangAutoLevelup(general.name, null, null));
        // The lowest kill rank goes first, because the tokens that CanBePromoted counts come from
        // one stock for the whole team.
        foreach (var general in team.OrderBy(general => general.killLevel))
            if (CanBePromoted(general))
                player.Do(() => Session.VelkUpgradeWuJiangKillLevel(general.name, null, null));
        // CanlevelUp is read just before the request for that destiny, not for the whole list
        // beforehand. A destiny gets one rise at most in a round.
        foreach (var destiny in team.SelectMany(general => VelkDestinyHelper.VelkGetDestinies(general.name, true)))
            if (destiny.CanlevelUp)
                player.Do(() => Session.VelkRaiseDestiny(destiny.id, null));
        // What follows is about books, for the team and then for the reserve, so this one check
        // guards both.
        if (!Features.Books.IsOpen)
            return;
        // The books of the whole team are sorted together and not general by general: a level 1
        // book of the last general comes before a level 3 book of the first. Each pair gets one
        // call of Study.
        foreach (
            var (general, book) in team.SelectMany(general => general.bookTechs, (general, book) => (general, book))
                .OrderBy(pair => pair.book.level)
        )
            Study(player, general.name, book);
        // Copies that the team doesn't need go to the further teams.
        foreach (
            var general in ReserveHabits
                .Fighters.Select(general => Session.VelkGetWuJiangDetail(general.name))
                .OfType<VelkWuJiang>()
        )
        foreach (var book in general.bookTechs.FindAll(book => !book.isActive && book.CopiesHeld > 0))
            player.Do(() => Session.VelkBookTechActive(general.name, book.techType, null));
    }

    /// <summary>For what no account is sure to have at hand: Zhao Yun leads, and lacks nothing for his next steps.</summary>
    private static Sight Stocked(string state, params string[] controls) =>
        new(
            $"{Hall}.{state}",
            game =>
            {
                // The stock must be in place before the first button is pressed, since the path
                // leads through buttons that need these goods.
                game.Arrange(Stock);
                Sight.Follow(["WuJiang", .. controls]);
            }
        );

    /// <summary>
    /// Overwrites parts of the player's state, so that a sight finds the same general, ranks and
    /// books whatever the account did before.
    /// </summary>
    private static void Stock(Call c)
    {
        c.Give(
            Goods.Parse(
                "wujiang_zhaoyun*1, wujiang_zhangfei*1, item_xiaohao_zhanqian_2*5, item_yanxi*30, item_lingwu*1, book_tpys*1, money_silver*9000"
            )
        );
        // Max only lifts the level to the one that unlocks books; a player at a higher level keeps
        // his.
        c.Player.Level = Math.Max(c.Player.Level, c.Rules.Unlock("books").Level);
        c.Player.Formation = ["wujiang_zhaoyun"];
        c.Player.DestinyLevels.Clear();
        // This comes after Give, which has handed out the general that is looked up here. His rank
        // and books are then set outright, so earlier progress doesn't matter.
        var general = c.Owned("wujiang_zhaoyun");
        general.KillRank = 2;
        general.Books =
        [
            new()
            {
                Kind = "szbf",
                Level = 4,
                Exp = 45,
            },
            new() { Kind = "qns", Level = 2 },
            new() { Kind = "bsessj", Level = 1 },
        ];
    }

    /// <summary>
    /// Kills made and kills stored in tokens count together: 80 kills and 3 tokens worth 10 make
    /// 110, enough for a rank that asks 100. The cast to long keeps a large product from
    /// overflowing an int. Without a next rank the right side is null, and a comparison with null
    /// is false.
    /// </summary>
    private static bool CanBePromoted(VelkWuJiang general) =>
        Features.Kills.IsOpen
        && general.killLevel < Limits.maxKillLevel
        && general.killNum + Session.VelkgetWuJiangKillYaoShuiItems().Sum(token => (long)token.Held * token.exp)
            >= general.NextKillDetail?.killNum;

    /// <summary>
    /// Takes one book one step further: activation comes before a breakthrough, and that before
    /// research. The casket is a separate step in front, so a copy that it yields can be used in
    /// the same call, as CopiesHeld is read again afterwards.
    /// </summary>
    private static void Study(SteadyPlayer player, string general, VelkBookTech book)
    {
        const int AtOnce = 10;
        const string Casket = "box_bingshu";
        if (!book.isActive && book.CopiesHeld == 0 && Session.VelkGetPackageItemNum(Casket) > 0)
            player.Do(() => Session.VelkuseItem(Casket, false, null, null, 1, VelkBookTechTbl.GetBookName(book.techType)));
        if (!book.isActive && book.CopiesHeld > 0)
            player.Do(() => Session.VelkBookTechActive(general, book.techType, null));
        else if (book.isBreakUp && book.breakUpMats.TrueForAll(material => material.IsMet))
            player.Do(() => Session.VelkBookBreakUp(general, book.techType, book.level, null));
        else if (!book.isBreakUp && book.Obstacle(VelkBookTechResearchType.Silver) == null)
            player.Do(() =>
                Session.VelkBookTechResearchTen(
                    general,
                    book.techType,
                    VelkBookTechResearchType.Silver,
                    Math.Min(AtOnce, book.SlipsHeld),
                    null
                )
            );
    }

    /// <summary>
    /// The level is lifted first, so that books are unlocked when the walk through the general's
    /// page begins.
    /// </summary>
    private static void OpenBooks(PlayedGame game)
    {
        game.Arrange(c => c.Player.Level = Math.Max(c.Player.Level, c.Rules.Unlock("books").Level));
        new Walker(game).GoHome();
        Sight.Follow("WuJiang", "BookBtn");
    }
}
