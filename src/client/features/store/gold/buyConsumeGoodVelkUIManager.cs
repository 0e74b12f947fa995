/*
 * Sells a chosen number of one consumable for gold. VelkDoInitShow looks up the offer, draws it
 * and may propose a number. The buttons and the number pad change the number through Pick, which
 * redraws count, total and button states together, so buyCount shouldn't be set anywhere else.
 * Buying goes through the gold check and a confirmation to the request; after success the number
 * starts again and the opening screen is told.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>So many of one small thing for gold.</summary>
public sealed class buyConsumeGoodVelkUIManager : OfferScreen
{
    private string consumeGood = "";
    private int price,
        max,
        buyCount;

    public override string VelkgroupName => "BuyConsumeGood";

    private SceneObject inputNumGO => Objects[0];
    private int Total => buyCount * price;

    private Label priceLabel => Labels[0];
    private Label countLabel => Labels[1];
    private Label totalPriceLabel => Labels[2];
    private Label itemName => Labels[3];
    private SceneObject buyBtn => Objects[1];

    public override void VelkInitOther()
    {
        BePopup();
        // All keys of the pad share one handler, which gets the pressed key as its argument.
        foreach (var key in inputNumGO.GetBelow<OnClickWrapper>())
            key.onClick = OnPadKey;
    }

    /// <param name="lacking">So many are proposed; without it one.</param>
    public static WindowCall With(Action? onUpdate, string good, int? lacking = null) =>
        new("ui_win_buyConsumeGood", [onUpdate, good, lacking]);

    /// <param name="onFinished">Called at once.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        consumeGood = pars.ElementAtOrDefault(1) as string ?? "";
        VelkInitValue();
        // Must follow VelkInitValue, which sets max and picks 1. With max 20, a lack of 35
        // proposes 20 and a lack of 0 proposes 1. The inner Max keeps the upper bound at 1 or
        // more, since Math.Clamp throws when it lies below the lower one.
        if (pars.ElementAtOrDefault(2) is int lacking)
            Pick(Math.Clamp(lacking, 1, Math.Max(1, max)));
        onFinished();
    }

    private void VelkInitValue()
    {
        // Without an offer for this good the picture is hidden, the buy button is set as disabled,
        // and price and max keep their earlier values, at first 0.
        var offer = Session.VelkSysInfo.consumeGoodInfos.Find(info => info.itemId == consumeGood);
        var (logo, bgFarme) = (Sprites[0], Sprites[1]);
        VelkButtonHelper.VelkSetButtonEnabledOrange(buyBtn, offer != null, false);
        logo.Object.ActiveSelf = offer != null;
        itemName.Text = VelkDropHelper.VelkDropTitle(offer?.itemId);
        Field<Label>("about").Text = VelkDropHelper.VelkDropDescription(offer?.itemId);
        if (offer != null)
        {
            (price, max) = (offer.itemPrice, offer.itemMaxBuyCount);
            new ItemFace(logo, bgFarme).Show(consumeGood);
        }
        priceLabel.Text = price.ToString();
        BeginAnew();
    }

    /// <summary>He may want more, but hardly the same number again.</summary>
    private void BeginAnew()
    {
        Field<Label>("owned").Text = Local("dropCount", Session.VelkGetPackageItemNum(consumeGood));
        Pick(1);
    }

    private void Pick(int count)
    {
        // The number isn't tested here, so a caller has to keep it in range. At 1 of 20 only add
        // and most are enabled, at 20 of 20 only reduce.
        buyCount = count;
        countLabel.Text = $"{buyCount}/{max}";
        totalPriceLabel.Text = Total.ToString();
        Field<Button>("reduce").IsEnabled = buyCount > 1;
        Field<Button>("add").IsEnabled = Field<Button>("most").IsEnabled = buyCount < max;
    }

    public void OnAddVelkClick(SceneObject sender) => Pick(buyCount < max ? buyCount + 1 : buyCount);

    public void OnReduceVelkClick(SceneObject sender) => Pick(buyCount > 1 ? buyCount - 1 : buyCount);

    public void OnMaxNumVelkClick(SceneObject sender) => Pick(max);

    public void onBuyCountVelkClick(SceneObject sender) => inputNumGO.ActiveSelf = true;

    private void OnPadKey(SceneObject key)
    {
        // When Keypad.Type gives null the pad closes. A typed number is cut to max before the
        // cast, so one too large for an int comes out as max.
        if (Keypad.Type(key, buyCount) is { } typed)
            Pick((int)Math.Min(max, typed));
        else
            inputNumGO.ActiveSelf = false;
    }

    public void OnBuyBtnVelkClick(SceneObject sender)
    {
        // Zero pieces are never asked about, and the gold is checked for the whole total before
        // the question appears.
        if (buyCount == 0 || !TopBar.CheckGold(Total))
            return;
        string question = Local("confirmbuyConsume", buyCount, VelkDropHelper.VelkDropTitle(consumeGood));
        VelkShowBuyCountAlertView(
            Local("tip"),
            question,
            Total,
            Local("cancel"),
            null,
            Local("sure"),
            () => Act(Buy),
            false,
            GoldIcon
        );
    }

    private void Buy()
    {
        PublisherReports.SpendsGold(Total, GeneralSDKDef.BuySaodangling);
        Takings.Expect();
        Session.VelkBuyConsumeGood(consumeGood, buyCount, Bought, null);
    }

    private void Bought(bool success)
    {
        if (!success)
            return;
        // Must come before BeginAnew, which sets buyCount back to 1; the other way round, a
        // purchase of 15 would be shown as one piece.
        Takings.Show(consumeGood, buyCount);
        BeginAnew();
        onUpdate?.Invoke();
        TopBar.UpdateValue();
    }
}
