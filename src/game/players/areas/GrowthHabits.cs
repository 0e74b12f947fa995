/*
 * Spends what the player has on his generals, by two ways in. Claim does what depends on points,
 * souls and the forge, first for the team and then for reserves and other fighters. Raise does
 * stars, breakthroughs, gear and the fitting of souls for the team alone. Both walk through short
 * summaries of the generals and fetch the full detail through DetailOf where a step needs it. Each
 * helper checks its own conditions and quietly does nothing when they fail.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

/// <summary>Stars, gear, skills, fight souls and the forge: for his team, and what only one general can use also for the others.</summary>
internal sealed partial class GrowthHabits : Habits
{
    /// <summary>Talents wait while he has less than a tenfold draw besides.</summary>
    private const int SparedGold = 1200;

    /// <summary>Gear would take all his silver. So much for each of his levels beyond the first twenty is left for everything else.</summary>
    private const int SparedSilver = 2000,
        CarefreeLevels = 20;

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;
    private static VelkSysInfo Limits => Session.VelkSysInfo;

    /// <summary>
    /// Built anew at each reading, so it follows changes of the formation. Names for which the
    /// session knows no general are dropped.
    /// </summary>
    public static List<WuJiangBase> Team =>
        [.. Session.BattleFormation.wuJiangs.Select(Session.VelkGetWuJiang).OfType<WuJiangBase>()];

    private static bool HasSouls => Features.FightSouls.IsOpen;

    public override void Claim(SteadyPlayer player)
    {
        var hunt = Session.payCache.huntSoulInitResp;
        // One place in the bag is kept free beyond the soul to come: with a limit of 100 he still
        // hunts at 98, but not at 99.
        if (HasSouls && hunt is { nextFreeTime: <= 0 } && Session.VelkVelkFightSoulCount() + 1 < Limits.maxFightSoulNum)
            player.Do(() => Session.DoHuntSoul(1, null, null));
        // Points and fire need time, so he looks after them when he comes and goes, not after every fight.
        foreach (var general in Team.OrderBy(general => general.skill0Level))
        {
            // Fetched once and shared by the steps that need more than the summary. Forge asks for
            // the weapon by name instead.
            var detail = DetailOf(player, general);
            Train(player, general, detail);
            Awaken(player, general, detail);
            LearnTalent(player, detail);
            FeedSouls(player, detail);
            Forge(player, general.name);
        }
        foreach (var general in ReserveHabits.Reserves)
        {
            if (general.CanStarUp)
                player.Do(() => Session.VelkWuJiangStarup(general.name, general.star, null, null));
            // Awaken would turn away a lower star by itself; asking here first saves loading the
            // detail for nothing.
            if (general.star == Limits.maxWuJiangStar)
                Awaken(player, general, DetailOf(player, general));
        }
        // Skill points and quenching materials that the team has left.
        foreach (var general in ReserveHabits.Fighters.Except(Team))
        {
            // Train checks this too, but only after the detail has been loaded, so the check here
            // spares a request.
            if (general.CanSkillUp)
                Train(player, general, DetailOf(player, general));
            Forge(player, general.name);
        }
    }

    public override void Raise(SteadyPlayer player)
    {
        // The general with the weakest weapon comes first, and so has the first claim on silver
        // and materials.
        foreach (var general in Team.OrderBy(general => general.weaponLevel))
        {
            if (general.CanStarUp)
                player.Do(() => Session.VelkWuJiangStarup(general.name, general.star, null, null));
            if (general.CanBreakUp)
                player.Do(() => Session.VelkAllEquipBreakup(general.name, null, null));
            // Gear is honed after the breakthrough, and each condition is read just before its own
            // step.
            if (general.CanLevelUp)
                Hone(player, DetailOf(player, general));
            if (general.CanEquipFightSoul)
                player.Do(() => Session.VelkequipFightSoulOne(general.name, null, null));
        }
    }

    private static void Hone(SteadyPlayer player, VelkWuJiang general)
    {
        // At level 30 this keeps 10 times 2000, or 20000 silver. Up to level 20 it is 0, which
        // Hone takes as leave to spend freely.
        int spared = SparedSilver * Math.Max(0, Player.Level - CarefreeLevels);
        // The lowest piece stands for the whole set, both in the estimate and as the one to raise
        // when silver is short.
        var lowest = GearPiece.All(general).MinBy(piece => piece.Now.level);
        // Roughly: the prices rise on the way.
        long forAll = 3L * (general.detail.level - lowest.Now.level) * lowest.VelkCurEquip.nextLevelMoney;
        // With 20000 to spare, a general of level 30, a lowest piece of 25 and a price of 500, the
        // estimate is 3 times 5 times 500, or 7500. From 27500 silver he raises everything, from
        // 20500 only the lowest piece by one step, and below that nothing.
        if (spared == 0 || Player.silver >= spared + forAll)
            player.Do(() => Session.VelkAllLevelupEquip(general.name, null, null));
        else if (Player.silver >= spared + lowest.VelkCurEquip.nextLevelMoney)
            player.Do(() => Session.VelkLevelupEquip(general.name, lowest.Now.level, lowest.Type, null, null));
    }

    /// <summary>
    /// Uses the detail the session already holds, and waits for a request only when there is none.
    /// </summary>
    private static VelkWuJiang DetailOf(SteadyPlayer player, WuJiangBase general) =>
        Session.VelkGetWuJiangDetail(general.name)
        ?? player.Ask<VelkWuJiang>(answer => Session.VelkLoadWuJiangDetail(general.name, answer, null));

    private static void Train(SteadyPlayer player, WuJiangBase general, VelkWuJiang detail)
    {
        foreach (var skill in new[] { detail.activeSkill, detail.autoSkill1, detail.autoSkill2 })
        {
            // Leaves the method, not just this skill: if the first skill needs a higher
            // breakthrough, the two after it are not tried. The general's own condition is read
            // again for each skill, since the one before may have used up the points.
            if (!general.CanSkillUp || general.breakLevel < GeneralSummaries.CheckNeedBreakLevel(skill))
                return;
            var learnt = skill.detail;
            // The check takes the skill's type less one, while the request takes it as it is: type
            // 1 is checked as 0.
            if (learnt.breakLevel < Limits.maxSkillBreakLevel && general.CanSkillUpgrade(learnt.breakLevel, skill.type - 1))
                player.Do(() => Session.VelkSkillBreakup(general.name, learnt.breakLevel, skill.type, null, null));
            if (GrowthRules.CanSkillLevelup(detail, skill))
                player.Do(() => Session.VelkSkillLevelup(true, general.name, learnt.level, skill.type, null, null));
        }
    }

    private static void Awaken(SteadyPlayer player, WuJiangBase general, VelkWuJiang detail)
    {
        var awakening = detail.wujiangAwakeInfo;
        // Awakening begins only at the highest star, and ends once its own top level is reached.
        if (general.star < Limits.maxWuJiangStar || awakening.level >= awakening.Maxlevel)
            return;
        // When all lamps burn, the next awakening is due. Otherwise the souls at hand go into
        // lighting one, provided they cover the need; without a material entry the comparison is
        // false and nothing happens.
        if (awakening.curAwakeItems.TrueForAll(lamp => lamp.isActive))
            player.Do(() => Session.VelkWuJiangAwakeUp(general.name, null, null));
        else if (general.soulCount >= awakening.needMat?.needCount)
            player.Do(() => Session.VelkWuJiangActiveUp(general.name, null, null));
    }

    private static void LearnTalent(SteadyPlayer player, VelkWuJiang general)
    {
        // A talent that costs 300 therefore needs 1500 gold.
        if (general.factionSkill.nextLvIsOpen && Player.gold >= SparedGold + general.factionSkill.lvUpConsumeGold)
            player.Do(() => Session.VelkWuJiangTalentSkillLevelUp(general.name, null, null));
    }

    /// <summary>Finer souls take the place of worn ones and eat them; what else is no better than his best is eaten by that.</summary>
    private static void FeedSouls(SteadyPlayer player, VelkWuJiang general)
    {
        // The values are copied out of the slots first, because the loop changes what is worn. The
        // old soul's id is still needed after the exchange, to name it as food.
        foreach (
            var (pos, type, star, id) in general.fightSouls.ConvertAll(slot =>
                (slot.pos, slot.soulItem.type, slot.soulItem.star, slot.soulItem.id)
            )
        )
        {
            // The bag is read again for each slot, since the exchange before has altered it. Only
            // the same type with strictly more stars will do, and the last such soul in the list
            // is taken.
            if (Session.VelkcheckFightSouls().LastOrDefault(soul => soul.type == type && soul.star > star) is not { } finer)
                continue;
            player.Do(() => Session.VelkEquipFightSoul(general.name, pos, finer.id, null, null));
            // This must follow the exchange: only then does the finer soul sit in the slot and the
            // worn one lie free to be eaten.
            player.Do(() => Session.VelkeatFightSoul(general.name, pos, [id], null, null));
        }
        var growing = general.fightSouls.Where(slot => slot.soulItem.level < Limits.fightSoulMaxLevel);
        // With every slot at the highest level there is nothing left to feed.
        if (growing.MaxBy(slot => slot.soulItem.star) is not { } best)
            return;
        // Splits the bag into experience souls, under true, and all others, under false. A side
        // without souls is simply empty.
        var bag = Session.VelkcheckFightSouls().ToLookup(soul => soul.type == FightSoulType.FightSoulType_Exp);
        // A soul with as many stars as the best one is not food; it stays in the bag.
        List<int> food = [.. bag[false].Where(soul => soul.star < best.soulItem.star).Select(soul => soul.id)];
        // Experience souls go first. Others are eaten only when nobody in the team could still
        // wear one, so that no useful soul is lost.
        if (bag[true].Any(stack => stack.count > 0))
            player.Do(() => Session.VelkautoEatFightSoulExp(general.name, best.pos, null, null));
        else if (food.Count > 0 && !Team.Exists(other => other.CanEquipFightSoul))
            player.Do(() => Session.VelkeatFightSoul(general.name, best.pos, food, null, null));
    }

    private static void Forge(SteadyPlayer player, string general)
    {
        if (!Features.Forge.IsOpen)
            return;
        // The weapons are requested only while the session's list is empty; the reply itself is
        // not used here, as the lookup below goes through the session.
        if (Session.VelkGetExclusiveWeaponList().Count == 0)
            player.Ask<ExclusiveForgeResp>(Session.VelkSendExclusiveForgeReq);
        if (Session.VelkGetExclusiveWeapon(general) is not { } weapon)
            return;
        // A finished weapon is collected before anything else is done with it.
        if (weapon.weaponState == ExclusiveWeaponState.ForgeDone)
            player.Ask<string>(answer => Session.VelkSendForgeCompleteReq(general, answer));
        foreach (var material in Session.VelkGetQuenchingMaterialItemList())
            Quench(player, weapon, material);
        bool hasMaterials = Session
            .VelkGetForgeMaterialItemInfos(weapon)
            .TrueForAll(part => GeneralSummaries.MatEnough(part.itemId, part.requireNum));
        // The state is looked at again after the quenching, and forging starts only if every
        // material is there in full.
        if (weapon.weaponState == ExclusiveWeaponState.ReadyToForge && hasMaterials)
            player.Ask<string>(answer => Session.VelkSendForgeReq(general, answer));
    }

    private static void Quench(SteadyPlayer player, ExclusiveWeapon weapon, QuenchingMaterialItem material)
    {
        // Rounds up to whole pieces: if 250 is missing and a piece adds 100, then 349 divided by
        // 100 gives 3.
        int filling =
            (Session.VelkGetQequireQuenchingExp() - weapon.currentQuenchingExp + material.expAddition - 1) / material.expAddition;
        // The tightest bound decides. Where 3 would fill it, 2 lie in the bag and 10 may still go
        // in, he puts in 2.
        int count = new[]
        {
            filling,
            Session.VelkGetPackageItemNum(material.itemId),
            Session.VelkGetLimitNum() - weapon.alreadyInputNum,
        }.Min();
        // The silver has to cover the whole count; he does not try with fewer pieces. A full
        // weapon, an empty bag or a spent limit gives a count below 1 and ends here.
        if (weapon.weaponState != ExclusiveWeaponState.InQuenching || count < 1 || Player.silver < count * material.cost)
            return;
        QuenchingReq request = new()
        {
            wuJiangName = weapon.wuJiangName,
            item = new() { itemId = material.itemId, count = count },
        };
        player.Ask<string>(answer => Session.VelkSendQuenchingReq(request, answer));
    }
}
