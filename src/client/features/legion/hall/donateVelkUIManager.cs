/*
 * Describes the three ways of giving to a legion and offers them in a pop-up. Donation.Of reads
 * price, merit and experience from the legion's record, and the same type builds the request and
 * words the result, so the legion hall uses it as well. In the pop-up a tap runs the gold or
 * silver check, sends the request and tells the outcome; after that the window closes and hands
 * the changed records to the callbacks given in With.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One of the ways to give to a legion.</summary>
/// <param name="Kind">A <see cref="VelkDonateType"/>.</param>
/// <param name="Exp">For the legion.</param>
public sealed record Donation(int Kind, int Price, int Merit, int Exp)
{
    /// <summary>
    /// Bound for loops that use their index as the kind, which requires the VelkDonateType
    /// constants to run from 0 to 2.
    /// </summary>
    public const int Kinds = 3;

    public bool IsOfGold => Kind == VelkDonateType.type_senior;

    /// <summary>
    /// The last arm serves the senior gift and any kind not named above it, so an unknown kind
    /// yields the gold offer and does not throw.
    /// </summary>
    public static Donation Of(VelkLegionInfo legion, int kind) =>
        kind switch
        {
            VelkDonateType.type_junior => new(kind, legion.donate1SilverCount, legion.donate1Val, legion.donate1Exp),
            VelkDonateType.type_middle => new(kind, legion.donate2SilverCount, legion.donate2Val, legion.donate2Exp),
            _ => new(kind, legion.donate3GoldCount, legion.donate3Val, legion.donate3Exp),
        };

    public VelkDonateReq Request(VelkLegionInfo legion) =>
        new()
        {
            playerId = Player.playerId,
            donateType = Kind,
            armyId = legion.id,
        };

    /// <summary>Empty where the legion can grow no further.</summary>
    public string ExpText => Exp > 0 ? Local("LegionExp", Exp) : "";

    /// <summary>What the player is told of the server's answer.</summary>
    public string Outcome(int status) =>
        status == VelkDonateStatus.status_Success
            ? $"{Local(IsOfGold ? "Donate_Gold" : "Donate_Silver", Price)}\n{Local("LegionDonate", Merit)}\n{ExpText}".TrimEnd()
            : Local($"DonateStatus_{status}");
}

/// <summary>The three donations in a pop-up of their own.</summary>
public sealed class donateVelkUIManager : LegionPopup
{
    private Label item0Desp = null!,
        item0Num = null!,
        item1Desp = null!,
        item1Num = null!,
        item2Desp = null!,
        item2Num = null!;
    private VelkLegionInfo legion = new();
    private Action<VelkLegionInfo, VelkSelfInfo, VelkLegionMember>? doUpdate;
    private Action? updateAction;

    public override string VelkgroupName => "donate";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        item0Desp = Labels[0];
        item0Num = Labels[1];
        item1Desp = Labels[2];
        item1Num = Labels[3];
        item2Desp = Labels[4];
        item2Num = Labels[5];
    }

    /// <summary>
    /// The array is positional: VelkDoInitShow reads these back as 0, 1 and 2, so the two methods
    /// must change together.
    /// </summary>
    public static WindowCall With(
        VelkLegionInfo legion,
        Action<VelkLegionInfo, VelkSelfInfo, VelkLegionMember>? onDonated,
        Action? onBought
    ) => new("ui_win_donate", [legion, onDonated, onBought]);

    /// <summary>
    /// The legion is cast outright and must be there. The callbacks may be null, and are tested
    /// with ?. where they are used.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        legion = (VelkLegionInfo)pars[0]!;
        doUpdate = pars[1] as Action<VelkLegionInfo, VelkSelfInfo, VelkLegionMember>;
        updateAction = pars[2] as Action;
        Show(VelkDonateType.type_junior, item0Desp, item0Num);
        Show(VelkDonateType.type_middle, item1Desp, item1Num);
        Show(VelkDonateType.type_senior, item2Desp, item2Num);
        onFinished();
    }

    private void Show(int kind, Label gain, Label price)
    {
        var offer = Donation.Of(legion, kind);
        gain.Text = Local("donate_gain", offer.Merit);
        price.Text = $"{offer.Price}";
    }

    /// <summary>
    /// The offer is worked out again at the tap from the legion held here, not remembered from
    /// Show.
    /// </summary>
    public void OnItem0VelkClick(SceneObject sender) => VelkDoDonate(Donation.Of(legion, VelkDonateType.type_junior));

    public void OnItem1VelkClick(SceneObject sender) => VelkDoDonate(Donation.Of(legion, VelkDonateType.type_middle));

    public void OnItem2VelkClick(SceneObject sender) => VelkDoDonate(Donation.Of(legion, VelkDonateType.type_senior));

    /// <summary>
    /// The price is checked in the offer's own currency, and nothing is sent unless that check
    /// returns true. Leave is given to TellText as a callback, so the records are handed over only
    /// after the outcome has been put before the player.
    /// </summary>
    public void VelkDoDonate(Donation offer)
    {
        if (offer.IsOfGold ? CheckGold(offer.Price, updateAction) : CheckSilver(offer.Price, updateAction))
            Ask(
                "donate",
                offer.Request(legion),
                (VelkDonateResp reply) => TellText(offer.Outcome(reply.status), () => Leave(reply))
            );
    }

    /// <summary>
    /// A player who is no longer in the legion goes back two windows, past the one that opened
    /// this, and nothing is handed over. Any other status, refusals included, closes this window
    /// and then runs HandOver.
    /// </summary>
    private void Leave(VelkDonateResp reply)
    {
        if (reply.status == VelkDonateStatus.status_NotInArmy)
            BackTwice();
        else
            VelkReturnBack(Object, () => HandOver(reply));
    }

    /// <summary>
    /// Without all three records nothing is passed on. With them doUpdate runs for refusals too,
    /// while the player's own values and updateAction wait for success.
    /// </summary>
    private void HandOver(VelkDonateResp reply)
    {
        if (reply is not { legionInfo: { } changed, selfInfo: { } self, member: { } member })
            return;
        doUpdate?.Invoke(changed, self, member);
        if (reply.status != VelkDonateStatus.status_Success)
            return;
        // Comes before updateAction, so that a redraw there reads the new values.
        Player.CopyFrom(reply.playerInfo);
        updateAction?.Invoke();
    }
}
