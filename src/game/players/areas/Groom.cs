/*
 * Gains horses without paying for them, gives the fielded generals better ones, and then feeds,
 * refines and rolls talents for each horse. Tend is the way in and sets the order. The stable
 * field is shared by all steps: Look fills it, and Feed puts the horses and fodder from its
 * replies back into it, so Look must run before Mount or Feed. Changed generals are handed to the
 * session after each reply.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

/// <summary>The steady player's round through the stable. He hunts only for nothing, and spends only what lies in his bag.</summary>
internal sealed class Groom(SteadyPlayer player)
{
    private const int Green = 2;

    private VelkInitHorseResp stable = new();

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Tend()
    {
        // Hunts once, and only when the waiting time for the free hunt has run out; no answer
        // means no hunt.
        if (player.Ask<VelkHuntHorseInitResp?>(Session.VelkInitHuntHorseResp) is { nextFreeTime: <= 0 })
            player.Do(() => Session.DoHuntHorse(1, null, null));
        // Each round uses up one horse's worth of souls. With 25 souls and a need of 10 it
        // compounds at 25 and at 15, and stops at 5.
        foreach (var spirits in player.Ask<VelkCheckHorseSoulResp>(Session.CheckHorseSoul).horseSouls)
            for (int left = spirits.count; left >= spirits.needCount; left -= spirits.needCount)
                player.Do(() => Session.CompoundHorse(spirits.horseName, _ => { }));
        // Comes after the hunt and the compounding, so that the horses just gained can be chosen
        // as mounts.
        Look();
        var team = Session.BattleFormation.wuJiangs.ConvertAll(name =>
            player.Ask<VelkWuJiang>(then => Session.VelkLoadWuJiangDetail(name, then, null))
        );
        team.ForEach(Mount);
        // Generals without a horse drop out. The lowest horse comes first and so has the first
        // claim on fodder and materials, and the list is fixed before feeding changes the levels.
        foreach (var rider in team.Where(general => !general.horse.isEmpty()).OrderBy(general => general.horse.level).ToList())
        {
            Feed(rider);
            Refine(rider);
            RollTalents(rider);
        }
    }

    private void Look() => stable = player.Ask<VelkInitHorseResp>(Session.InitHorse);

    /// <summary>A better colour replaces the old horse, which leaves all that it has eaten.</summary>
    private void Mount(VelkWuJiang general)
    {
        // Only a strictly higher star is worth a change: a 3 does not replace a 3. An empty stable
        // has no best horse and ends here too.
        if (stable.horses.MaxBy(horse => horse.star) is not { } best || best.star <= general.horse.star)
            return;
        if (general.horse.isEmpty())
        {
            Session.VelkupdateWuJiang(
                player.Ask<VelkEquipHorseResp>(then => Session.EquipHorse(general.name, best.horseId, then)).wuJiang
            );
        }
        else
        {
            var swap = player.Ask<VelkChangeHorseResp>(then => Session.ChangeHorse(general.name, best.horseId, then));
            Session.VelkupdateWuJiang(swap.wuJiang);
            // Only a green horse that has been fed is broken down. One still at level 1 is kept,
            // and can later serve Feed as breakthrough material.
            if (swap.horse is { star: Green, level: > 1 } old)
                player.Do(() => Session.DecomposeHorse(old.horseId, _ => { }));
        }
        // The chosen horse has left the stable and the old one may have entered it, so the next
        // general needs a fresh look.
        Look();
    }

    private void Feed(VelkWuJiang rider)
    {
        // Only unfed, unawakened horses of the kind this mount asks for count as material.
        int material = stable.horses.Count(horse =>
            horse is { level: 1, isAwake: false } && horse.horseName == rider.horse.breakMaterialItem
        );
        if (rider.horse.canBreakup && material >= rider.horse.breakMaterialCount)
        {
            var broken = player.Ask<VelkHorseBreakupResp>(then => Session.HorseBreakup(rider.name, then));
            Session.VelkupdateWuJiang(broken.wuJiang);
            // The breakthrough uses up horses, so the reply's list replaces the old one before the
            // next rider counts his material.
            stable.horses = broken.horses;
        }
        // A horse that still waits for a breakthrough cannot use fodder. An empty fodder list ends
        // here as well, just like one whose counts are all 0.
        if (
            rider.horse.canBreakup
            || rider.horse.level >= stable.maxLevel
            || stable.fodders.TrueForAll(fodder => fodder.count == 0)
        )
            return;
        var fed = player.Ask<VelkAutoEatFodderResp>(then => Session.AutoEatFodder(rider.name, toCap: true, then));
        Session.VelkupdateWuJiang(fed.wuJiang);
        stable.fodders = fed.fodders;
    }

    private void Refine(VelkWuJiang rider)
    {
        if (Session.VelkGetPackageItemNum(stable.horseConcise) == 0)
            return;
        var refined = player.Ask<VelkHorseConciseResp>(then => Session.HorseConcise(rider.name, then, null));
        Session.VelkUpdatePackageItem(refined.item);
        // The new values are only an offer until they are saved. They are kept if their sum is
        // higher; an equal sum leaves the horse as it was.
        if (refined.horse!.AptitudeValues.Sum() > rider.horse.AptitudeValues.Sum())
            Session.VelkupdateWuJiang(player.Ask<SaveConciseResp>(then => Session.SaveConcise(rider.name, then)).wuJiang);
    }

    private void RollTalents(VelkWuJiang rider)
    {
        if (
            Session.VelkGetPackageItemNum(stable.talentRefreshUseMat) == 0
            || rider.horse.level < Session.VelkSysInfo.unlockHorseTalentLevel
        )
            return;
        // Asks for a single roll, so the first result is the one to judge.
        var roll = player
            .Ask<VelkHorseTalentRefreshResp>(then => Session.VelkRefreshHorseTalent(rider.name, [], 1, then, null))
            .refreshResults[0];
        // Talents are weighed by their levels together: 3, 2 and 4 make 9 and replace a total of
        // 8, but not another 9.
        if (roll.talentInfos.Sum(talent => talent.talentLevel) > rider.horse.horseTalent.Sum(talent => talent.talentLevel))
            player.Do(() => Session.VelkSureGetHorseTalent(roll.talentResultId, rider.name, null, null));
    }
}
