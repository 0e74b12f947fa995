/*
 * Serves the daily life of a member: the log, donations, red envelopes and sparring. The handlers
 * find him through Legions.Of and answer a player without a legion with a status or an empty
 * reply. Donate does the most: a paid donation brings merit, goes to the legion, may earn the
 * donor a deputy's post and lets a rival summon a boss. OpenEnvelope hands over to TakeShare,
 * which fills the reply in place. Delivered is not routed by Map; it turns gold from an order into
 * envelopes.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What every member does in his legion: reads the log, donates, opens red envelopes and spars.</summary>
public sealed class LegionLifeFeature : IFeature
{
    /// <summary>
    /// The goods key under which Donate and Spar pay merit through c.Give.
    /// </summary>
    public const string Merit = "money_jt";
    private const string DrillGround = "scene_drillground";

    public void Map(Router router)
    {
        router.Map<VelkLegionLogReq, VelkLegionLogResp>("CheckLegionLog", ReadLog);
        router.Map<VelkDonateReq, VelkDonateResp>("donate", Donate);
        router.Map<VelkLegionPacketReq, VelkLegionPacketResp>("pickPacket", OpenEnvelope);
        router.Map<VelkLegionBattleReq, VelkLegionBattleResp>("LegionBattle", Spar);
    }

    /// <summary>Who buys gold treats his comrades, at no cost to himself.</summary>
    public void Delivered(Call c, VelkCheckOrderResp reply)
    {
        if (Legions.Of(c) is not var (legion, self))
            return;
        // The cast drops the fraction: 105 gold at a rate of 0.1 lays 10.
        foreach (var product in reply.giftItems.Where(product => product.giftType == ProductKind.Gold))
            RedEnvelopes.Lay(c, legion, self, (int)(product.count * c.Rules.Number("envelopeOfTopUp")), c.Now, c.Random);
    }

    private static VelkLegionLogResp ReadLog(Call c, VelkLegionLogReq request) =>
        Legions.Of(c, request.armyId, request.playerId) is { } own
            ? new() { success = true, logs = LegionLog.Rows(c, own.Legion) }
            : new();

    private static VelkDonateResp Donate(Call c, VelkDonateReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not { } own)
            return new() { status = VelkDonateStatus.status_NotInArmy };
        // An unknown donateType finds no row and is refused before an attempt or a price is
        // touched.
        var donation = c.Rules.Data["srv_donation"].Find($"{request.donateType}") ?? throw new GameError(GameError.NotOffered);
        bool isFirst = c.DonationOfTheDay().Left > 0;
        // A second donation on the same day is no error: it changes nothing, and the reply still
        // brings the current records.
        if (isFirst)
        {
            // Attempt and price go together in Use; if it fails, Require stops here and no merit
            // has been given.
            Call.Require(c.DonationOfTheDay().Use(1, donation.GoodsIn("price")), GameError.NoItem);
            c.Give(Merit, donation.Int("merit"));
            c.Did(Deed.Donation);
            Legions.TakeDonation(c, own, donation, c.Now);
            // Stands after TakeDonation because it goes by self.Donations.
            RewardLoyalty(c, own);
            LegionBosses.LetRivalSummon(c, own.Legion, c.Now);
        }
        return new()
        {
            status = isFirst ? VelkDonateStatus.status_Success : VelkDonateStatus.status_Donated,
            legionInfo = c.LegionInfo(own.Legion),
            selfInfo = c.SelfInfo(own),
            member = c.MemberInfo(own.Legion, own.Self),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>A rival chief makes a faithful donor his deputy.</summary>
    private static void RewardLoyalty(Call c, Membership own)
    {
        var (legion, self) = own;
        // With legionDonationsForPost at 10, a count of 9 is passed over and 10 is enough. Leaders
        // are left out, so a deputy is not appointed again.
        if (
            !legion.Chief.IsRival
            || self.Leads
            || self.Donations < c.Rules.Whole("legionDonationsForPost")
            || !Roster.HasFreePost(c, legion)
        )
            return;
        Roster.Appoint(c, legion, self, VelkMemberType.DUTY_SUBCHIEF);
        c.Post(c.Letter("legionPromoted", legion.Name) with { Signature = c.Other(legion.Chief.Id)!.Player.NickName });
    }

    private static VelkLegionPacketResp OpenEnvelope(Call c, VelkLegionPacketReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, _))
            return new() { status = VelkLegionPacketStatus.Status_NotInArmy };
        var reply = new VelkLegionPacketResp();
        var envelope = legion.Envelopes.Find(envelope => envelope.Id == request.packetId && envelope.Owner == request.memberId);
        // An envelope still waiting for this player is opened. Failing that, his id among the
        // takers means he had it before; whatever remains, an unknown envelope included, counts as
        // empty.
        if (envelope != null && RedEnvelopes.WaitingFor(c, legion).Contains(envelope))
            TakeShare(c, envelope, reply);
        else if (envelope?.Takers.Contains(c.Player.Id) == true)
            reply.status = VelkLegionPacketStatus.Status_GotBefore;
        else
            reply.status = VelkLegionPacketStatus.Status_PacketIsEmpty;
        // The owner may no longer be a member; then his row is null.
        reply.member = legion.Member(request.memberId) is { } owner ? c.MemberInfo(legion, owner) : null;
        reply.playerInfo = c.PlayerInfo();
        return reply;
    }

    private static void TakeShare(Call c, RedEnvelope envelope, VelkLegionPacketResp reply)
    {
        // Takers and Shares run side by side: the third taker finds Takers.Count 2 and gets
        // Shares[2]. So the share is read before the taker is added, and the caller must have made
        // sure that one is left.
        reply.gold = envelope.Shares[envelope.Takers.Count];
        envelope.Takers.Add(c.Player.Id);
        c.Give(Purse.Gold, reply.gold);
        reply.pickedCount = envelope.Takers.Count;
        reply.allCount = envelope.Shares.Count;
        reply.totalGold = envelope.Shares.Sum();
        // Zip ends with the shorter list, so shares still open get no line; Reverse puts the
        // latest taker first.
        foreach (var (taker, gold) in envelope.Takers.Zip(envelope.Shares).Reverse())
            reply.logs.Add(
                new()
                {
                    playerId = taker,
                    nickName = c.Other(taker)!.Player.NickName,
                    gold = gold,
                }
            );
    }

    /// <summary>Nobody reports how it ends, so it pays at its start.</summary>
    private static VelkLegionBattleResp Spar(Call c, VelkLegionBattleReq request)
    {
        if (Legions.Of(c) is not { } own)
            return new() { status = VelkLegionBattleStatus.status_NotInArmy };
        // Somebody outside the legion and the player himself are refused before an attempt is
        // spent.
        Call.Require(own.Legion.Member(request.oppId) is { } member && member != own.Self, GameError.Locked);
        if (!c.Sparring().Use())
            return new() { status = VelkLegionBattleStatus.status_NoCount };
        c.Give(Merit, c.Rules.Whole("legionSparringMerit"));
        var comrade = c.Other(request.oppId)!;
        return new()
        {
            selfInfo = c.SelfInfo(own),
            playerInfo = c.PlayerInfo(),
            levelInfo = Levels.Build(
                c,
                BattleMode.Arena,
                c.Rules.Map(DrillGround),
                Side.Of(c, c.BattleFormation()),
                Side.Of(comrade, comrade.BattleFormation())
            ),
        };
    }
}
