using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class FormationHabits : Habits
{
    private const int Places = 5;

    /// <summary>So many of each thing that advances a stratagem wait for those that he takes along.</summary>
    private const int SealsKept = 3;

    /// <summary>It decides more fights than any level of another stratagem.</summary>
    private const string Healing = "junshi_qingnang";

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_pveformation.stratagems", "Formation", "AddWiseSkill4"),
            new("ui_win_WiseSkill", "WiseSkillBtn"),
            new("ui_win_WiseSkill.activated", game => WithShards(game)),
            new("ui_win_WiseSkill.feeding", game => WithShards(game, "ConfirmBtn", "IntensifyBtn")),
            new("ui_win_WiseSkill.risen", game => WithShards(game, "ConfirmBtn", "IntensifyBtn", "OneKeyIntensifyBtn")),
            new(
                "ui_win_WiseSkill.advanced",
                game =>
                    WithShards(game, "ConfirmBtn", "IntensifyBtn", "OneKeyIntensifyBtn", "IntesifySuccessShadeBtn", "AdvanceBtn")
            ),
            new("ui_win_WiseSkillAudit", "junshijiBtn") { InReview = true },
            new("ui_win_horsepackage", "Package", "Horse"),
            InHorseTab("ui_win_wujiangdetail.horse"),
            InHorseTab("ui_win_wujiangdetail.stall", "horseHeadBtn"),
            new("ui_win_wujiangdetail.fodder", FeedFoal),
            InHorseTab("ui_win_wujiangdetail.refining", "ConicsesBtn"),
            InHorseTab("ui_win_wujiangdetail.talents", "TalentBtn"),
            InHorseTab("ui_win_wujiangdetail.roll", "TalentBtn", "RefreshBtn"),
            InHorseTab("ui_win_horseconcise", "ConicsesBtn", "quickconciseBtn"),
            InHorseTab("ui_win_horseTalentBatchRefresh", "TalentBtn", "BatchRefreshBtn"),
            InHorseTab("ui_win_horseDrop", "DropHorseBtn"),
            InHorseTab("ui_win_hunthorse", "HuntBtn"),
            new("ui_win_hunthorse.one", _ => Hunt("goldhunthorse")),
            new("ui_win_hunthorse.ten", _ => Hunt("goldhunthorseten")),
        ];

    /// <summary>The pasture only answers while cards lie on it, and a page's own button does nothing on that page.</summary>
    public override IEnumerable<string> Avoided =>
        [
            "ui_win_hunthorse/background",
            "ui_win_horsepackage/Horse",
            // Ten rolls must be kept or dropped before the window closes, and he only knows how to leave.
            "ui_win_horseTalentBatchRefresh/RefreshBtn",
            "ui_win_wujiangdetail/horseHeadBtn",
            "ui_win_wujiangdetail/eatHorseBtn",
            "ui_win_wujiangdetail/ConicsesBtn",
            "ui_win_wujiangdetail/TalentBtn",
        ];

    public override void Claim(SteadyPlayer player)
    {
        if (Features.Horses.IsOpen)
            new Groom(player).Tend();
        if (Features.WiseSkills.IsOpen)
            Study(player);
    }

    /// <summary>The five with most stars: levels he can give to anybody. Who has a place gives it up only for two stars more.</summary>
    public override void Raise(SteadyPlayer player)
    {
        var best = Session
            .VelkGetAllWuJiangs()
            .OrderByDescending(general => general.star + (Session.BattleFormation.wuJiangs.Contains(general.name) ? 1.5 : 0))
            .ThenByDescending(general => general.fight)
            .Take(Places)
            .Select(general => general.name)
            .ToList();
        if (best.Except(Session.BattleFormation.wuJiangs).Any())
            player.Do(() => Session.VelkChangeFormation(best, null, null));
    }

    /// <summary>
    /// He activates what he can, takes the healing one and the highest along, and raises those, the lowest first.
    /// The others get their own shards.
    /// </summary>
    private static void Study(SteadyPlayer player)
    {
        var state = player.Ask<VelkInitWiseSkillResp>(Session.VelkCheckWiseSkillResp);
        foreach (var skill in state.wiseSkillDatas.FindAll(skill => skill.CanActivate))
            player.Do(() => Session.VelkSendActiveWiseSkillReq(skill.skillId, _ => { }));
        var team = state
            .wiseSkillDatas.Where(skill => skill.IsActive)
            .OrderByDescending(skill => skill.skillId == Healing)
            .ThenByDescending(skill => skill.intensifyLevel)
            .Take(state.openLevels.Count(level => level <= Session.VelkPlayerInfo.Level))
            .ToList();
        var ids = Session.VelkGetWiseskillIds(team);
        if (ids.Except(Session.BattleFormation.wiseSkillIds).Any())
            player.Do(() => Session.VelkChangeFormation([.. Session.BattleFormation.wuJiangs], ids, null, null));
        foreach (var skill in Enumerable.Reverse(team))
        {
            if (skill.State == VelkWiseSkillState.advance && CanPay(Session.VelkGetWiseSkillAdvanceConsume(skill)!))
                player.Do(() => Session.VelkSendAdvanceWiseSkillReq(skill.skillId, _ => { }));
            var foods = state.intensifyItems.Select(book => book.itemId).Append(skill.Definition.fragmentItemId);
            if (skill.State == VelkWiseSkillState.intensify && foods.Any(food => Session.VelkGetPackageItemNum(food) > 0))
                player.Do(() => Session.VelkSendIntensifyWiseSkillReq(skill.skillId, "", true, _ => { }));
        }

        foreach (var skill in state.wiseSkillDatas.Except(team).Where(skill => skill.IsActive).ToList())
        {
            if (
                skill.State == VelkWiseSkillState.advance
                && CanPay(Session.VelkGetWiseSkillAdvanceConsume(skill)!, kept: SealsKept)
            )
                player.Do(() => Session.VelkSendAdvanceWiseSkillReq(skill.skillId, _ => { }));
            string shard = skill.Definition.fragmentItemId;
            while (skill.State == VelkWiseSkillState.intensify && Session.VelkGetPackageItemNum(shard) > 0)
                player.Do(() => Session.VelkSendIntensifyWiseSkillReq(skill.skillId, shard, false, _ => { }));
        }

        static bool CanPay(VelkAdvanceConsume price, int kept = 0) =>
            Session.VelkGetPackageItemNum(price.consume1Id) >= price.consume1Num + kept
            && Session.VelkGetPackageItemNum(price.consume2Id) >= price.consume2Num + kept;
    }

    private static Sight InHorseTab(string name, params string[] controls) => new(name, ["WuJiang", "horseBtn", .. controls]);

    /// <summary>After a month his horses may be full-grown, and take no more fodder.</summary>
    private static void FeedFoal(PlayedGame game)
    {
        game.Arrange(c =>
        {
            foreach (var horse in c.Player.Stable.Ridden.Values)
            {
                horse.Level = 1;
                horse.Exp = 0;
                horse.BreakLevel = 0;
            }
        });
        new Walker(game).GoHome();
        Sight.Follow("WuJiang", "horseBtn", "eatHorseBtn");
    }

    /// <summary>He has just found all that one stratagem needs, and activates it.</summary>
    private static void WithShards(PlayedGame game, params string[] controls)
    {
        game.Arrange(c =>
        {
            c.Player.WiseSkills.Remove("junshi_huogong");
            c.Give(Goods.Parse("wiseskillChip_huogong*90, item_moulue_jinjie1*2, item_moulue_jinjie2"));
        });
        new Walker(game).GoHome();
        Sight.Follow(["WiseSkillBtn", "ActiveBtn", .. controls]);
    }

    private static void Hunt(string button)
    {
        Sight.Follow("WuJiang", "horseBtn", "HuntBtn", button);
        Frames(150);
    }
}
