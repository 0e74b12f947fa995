/*
 * Registers the requests by which a player hands out the melee's souls and horses, and answers
 * each with the state that results. A change to one general runs through Changed, which performs
 * the operation that Map has bound to the request and reports its success with that general and
 * all that is still free. Listing everything and fitting out a whole team both end in Everything.
 * The state lies in the outfits of the player's MeleeRecord, which MeleeArmoury changes in place.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The player hands the melee's souls and horses to his generals.</summary>
public sealed class MeleeOutfitFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkMeleePVPEquipInfo>("InitMeleePVPEquip", (c, _) => Everything(c));
        router.Map<VelkMeleePVPAutoEquipReq, VelkMeleePVPEquipInfo>("MeleePVPAutoEquip", FitOut);
        Change<VelkEquipFightSoulReq>(
            "MeleePVPEquipFightSoul",
            q => q.wuJiang,
            (lent, q) => lent.PutOn(q.wuJiang, q.pos, q.soulId)
        );
        Change<VelkUnloadFightSoulReq>("MeleePVPUnloadFightSoul", q => q.wuJiang, (lent, q) => lent.TakeOff(q.wuJiang, q.pos));
        Change<VelkEquipFightSoulOneReq>("MeleePVPEquipFightSoulOne", q => q.wuJiang, (lent, q) => lent.FillSlots(q.wuJiang));
        Change<VelkUnloadFightSoulOneReq>("MeleePVPUnloadFightSoulOne", q => q.wuJiang, (lent, q) => lent.TakeOffAll(q.wuJiang));
        // Equipping and changing share a request type and differ only in ridesAlready: Mount
        // refuses a general who rides here, and one who doesn't ride below.
        Change<VelkEquipHorseReq>(
            "MeleePVPEquipHorse",
            q => q.wuJiang,
            (lent, q) => lent.Mount(q.wuJiang, q.horseId, ridesAlready: false)
        );
        Change<VelkEquipHorseReq>(
            "MeleePVPChangeHorse",
            q => q.wuJiang,
            (lent, q) => lent.Mount(q.wuJiang, q.horseId, ridesAlready: true)
        );
        Change<VelkUnloadHorseReq>("MeleePVPUnloadHorse", q => q.wuJiang, (lent, q) => lent.Dismount(q.wuJiang));

        void Change<TRequest>(string name, Func<TRequest, string> general, Func<MeleeArmoury, TRequest, bool> change) =>
            router.Map<TRequest, VelkMeleePVPRefreshWuJiangResp>(
                name,
                (c, request) => Changed(c, general(request), lent => change(lent, request))
            );
    }

    /// <summary>
    /// Each handler gets its armoury here, so the unlock check comes before anything is read or
    /// changed.
    /// </summary>
    private static MeleeArmoury Armoury(Call c)
    {
        Call.Require(c.IsUnlocked(MeleeFeature.Key), GameError.Locked);
        return MeleeArmoury.Of(c);
    }

    private static VelkMeleePVPEquipInfo Everything(Call c)
    {
        var lent = Armoury(c);
        return new()
        {
            soulItems = lent.FreeSouls().ConvertAll(c.SoulItem),
            horses = lent.FreeHorses().ConvertAll(horse => horse.Summary()),
            wuJiangs = c.Player.Generals.ConvertAll(lent.Detail),
        };
    }

    private static VelkMeleePVPEquipInfo FitOut(Call c, VelkMeleePVPAutoEquipReq request)
    {
        // Order matters: the first general gets the horse of most aptitude and the first pick of
        // souls. Generals outside the team lose what they wore.
        Armoury(c).FitOut(c.RequireTeam(request.wuJiangs, []).Generals);
        return Everything(c);
    }

    /// <summary>A refusal tells how things stand, too: the client takes the reply in either way.</summary>
    private static VelkMeleePVPRefreshWuJiangResp Changed(Call c, string name, Func<MeleeArmoury, bool> change)
    {
        var lent = Armoury(c);
        var general = c.Owned(name);
        // Initialisers run in the order written, so the change must stay first; the lines after it
        // read what it has left.
        return new()
        {
            success = change(lent),
            wuJiang = lent.Detail(general),
            soulItems = lent.FreeSouls().ConvertAll(c.SoulItem),
            horses = lent.FreeHorses().ConvertAll(horse => horse.Summary()),
        };
    }
}
