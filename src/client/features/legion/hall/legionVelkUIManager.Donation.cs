/*
 * Fills the donation page of the hall and carries a gift from the tap to the redraw. DoDonate
 * tests the player's standing and purse and asks the server, then Donated spreads the reply over
 * the player, the top bar and the banner before the outcome is told. The page draws on legionInfo
 * and selfInfo, which the whole window shares; VelkDoUpdateInfo replaces both and redraws what
 * depends on them.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The day's donation: three heaps, of which the player gives one.
public sealed partial class legionVelkUIManager
{
    /// <summary>
    /// Each offer owns three labels in a row: the groups start at 7, 10 and 13, so the second offer
    /// has 10 to 12. Its button sits at 16 plus the kind, which gives 16 to 18.
    /// </summary>
    private const int FirstOfferLabel = 7,
        LabelsOfOffer = 3,
        FirstOfferButton = 16;

    public void BindLegionDonate()
    {
        for (int kind = 0; kind < Donation.Kinds; kind++)
        {
            var offer = Donation.Of(legionInfo, kind);
            int first = FirstOfferLabel + LabelsOfOffer * kind;
            Labels[first].Text = Local("LegionDonate", offer.Merit);
            Labels[first + 1].Text = offer.ExpText;
            Labels[first + 2].Text = $"{offer.Price}";
        }
        refreshDonateBtn();
    }

    /// <summary>A grey button still answers, and tells why not.</summary>
    public void refreshDonateBtn()
    {
        // Both conditions are needed to give, but hasDonate alone picks the words, so a player who
        // is not yet allowed to give still reads legion_donateonce.
        bool mayDonate = selfInfo.enableDonate && !selfInfo.hasDonate;
        for (int kind = 0; kind < Donation.Kinds; kind++)
            VelkButtonHelper.VelkSetButtonEnabledOrange(Objects[FirstOfferButton + kind], mayDonate, true);
        Field<SceneObject>("donateHint").ActiveSelf = mayDonate;
        Field<Label>("donateWords").Text = Local(selfInfo.hasDonate ? "legion_donated" : "legion_donateonce");
        Field<Label>("merit").Text = $"{Player.jt}";
    }

    public void OnItem0BtnVelkClick(SceneObject sender) => DoDonate(Donation.Of(legionInfo, VelkDonateType.type_junior));

    public void OnItem1BtnVelkClick(SceneObject sender) => DoDonate(Donation.Of(legionInfo, VelkDonateType.type_middle));

    public void OnItem2BtnVelkClick(SceneObject sender) => DoDonate(Donation.Of(legionInfo, VelkDonateType.type_senior));

    /// <summary>
    /// Standing comes first, then an earlier gift, then the price, so the purse is tried only when
    /// a gift is possible at all.
    /// </summary>
    public void DoDonate(Donation offer)
    {
        if (!selfInfo.enableDonate)
            Hint(Local("DonateStatus_2"));
        else if (selfInfo.hasDonate)
            Hint(Local("DonateStatus_1"));
        else if (offer.IsOfGold ? CheckGold(offer.Price, updateAction) : CheckSilver(offer.Price, updateAction))
            Ask(
                "donate",
                offer.Request(legionInfo),
                (VelkDonateResp reply) =>
                {
                    // What he reads is already so: in the top bar, on the banner, and on the grey buttons.
                    Donated(offer, reply);
                    TellText(offer.Outcome(reply.status));
                }
            );
    }

    /// <summary>
    /// Changes nothing when the player is out of the legion or one of the three records is missing.
    /// Other refusals still renew the hall; only success touches the player's values and plays the
    /// coins.
    /// </summary>
    private void Donated(Donation offer, VelkDonateResp reply)
    {
        if (
            reply.status == VelkDonateStatus.status_NotInArmy
            || reply is not { legionInfo: { } legion, selfInfo: { } self, member: { } member }
        )
            return;
        if (reply.status == VelkDonateStatus.status_Success)
        {
            // Has to come before VelkDoUpdateInfo, which ends in refreshDonateBtn and prints
            // Player.jt.
            Player.CopyFrom(reply.playerInfo);
            TopBar.UpdateValue();
            Field<UI3DFX>($"coins{offer.Kind}").Play();
        }
        VelkDoUpdateInfo(legion, self, member);
    }

    /// <summary>The banner is always in sight, and a donation may have earned the player a post.</summary>
    public void VelkDoUpdateInfo(VelkLegionInfo legion, VelkSelfInfo self, VelkLegionMember? member)
    {
        legionInfo = legion;
        selfInfo = self;
        if (member != null)
            VelkUpdateMember(member);
        VelkBindLegionInfo();
        VelkBindSelfInfo();
    }

    /// <summary>
    /// Copies into the records the list already holds, so whoever refers to them sees the new
    /// values. Without a match nothing changes, and the cells are not redrawn here.
    /// </summary>
    public void VelkUpdateMember(VelkLegionMember changed) =>
        members.FindAll(member => member.playerId == changed.playerId).ForEach(member => member.CopyFrom(changed));
}
