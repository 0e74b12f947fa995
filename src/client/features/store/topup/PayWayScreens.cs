/*
 * Carries an order through the parameters of a window while the player picks a way for it.
 * PayWayVelkUIManager.With flattens a Payment into a list of thirteen values, WayScreen keeps that
 * list, and Order builds a Payment from it again by position. The sequence in With and the
 * positions in WayScreen therefore have to change together. The chosen way and the rebuilt order
 * finally go to GenSDKHelper.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Lets the player choose how an order shall travel. None of the ways takes money.</summary>
public abstract class WayScreen : OfferScreen
{
    /// <summary>
    /// Empty until the window is shown; Order would then consist of blanks and zeros.
    /// </summary>
    private object?[] payment = [];

    protected string ProductId => Text(7);
    /// <summary>
    /// With puts the order's Money at position 10; its Point follows at 11.
    /// </summary>
    protected string Points => Text(10);

    public override void VelkInitOther()
    {
        BePopup();
        hideTopWindow = true;
    }

    /// <param name="pars">What <see cref="GenSDKHelper"/> was asked to pay for, in the order of its parameters.</param>
    /// <param name="onFinished">Called at once.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        payment = pars;
        onFinished();
    }

    /// <summary>
    /// Built anew on each read. The last value becomes null if it is missing or isn't an
    /// Action&lt;string&gt;.
    /// </summary>
    private protected GenSDKHelper.Payment Order =>
        new(
            Text(0),
            Text(1),
            Text(2),
            Text(3),
            Number(4),
            Number(5),
            Text(6),
            ProductId,
            Text(8),
            Text(9),
            Points,
            Text(11),
            payment.ElementAtOrDefault(12) as Action<string>
        );

    /// <summary>
    /// A position past the end, a null or a value of another type gives empty text instead of an
    /// exception. Number does the same with 0.
    /// </summary>
    private string Text(int position) => payment.ElementAtOrDefault(position) as string ?? "";

    private int Number(int position) => payment.ElementAtOrDefault(position) as int? ?? 0;
}

public sealed class PayWayVelkUIManager : WayScreen
{
    private int way;

    public override string VelkgroupName => "PayWay";

    internal static WindowCall With(GenSDKHelper.Payment order) =>
        new(
            "ui_win_PayWay",
            [
                order.ServerId,
                order.ServerName,
                order.PlayerId,
                order.PlayerName,
                order.Level,
                order.VipLevel,
                order.Order,
                order.ProductId,
                order.ProductName,
                order.ProductDescription,
                order.Money,
                order.Point,
                order.Continuation,
            ]
        );

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The base has to run first, because ProductId and Points read the parameters that it
        // stores.
        base.VelkDoInitShow(pars, onFinished);
        Labels[0].Text = Local("paywayTips", ResTableFullNameWrapper.GetItem("item", ProductId, "name"), Points);
        // Marks the way held in the field, which is 0, the courier, until another is chosen.
        Choose(way);
    }

    private void Choose(int chosen)
    {
        way = chosen;
        // The objects are marks in the order of the ways: with way 1, only Objects[1] is shown.
        for (int i = 0; i < Objects.Count; i++)
            Objects[i].ActiveSelf = i == way;
    }

    public void OnCourierVelkClick(SceneObject sender) => Choose(0);

    public void OnPigeonVelkClick(SceneObject sender) => Choose(1);

    public void OnCaravanVelkClick(SceneObject sender) => Choose(2);

    /// <summary>
    /// The submit is passed on as a callback of the return, and the way travels as the text 0, 1 or
    /// 2.
    /// </summary>
    public void OnConfirmBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(Object, () => GenSDKHelper.instance.doBFBSubmit($"{way}", Order));
}

/// <summary>Its two ways are switched off, and nothing leads here.</summary>
public sealed class choosePayWayVelkUIManager : WayScreen
{
    public override string VelkgroupName => "choosePayWay";

    public void OnwcBtnVelkClick(SceneObject sender) => GenSDKHelper.instance.doWCSubmit(Order);

    public void OnapBtnVelkClick(SceneObject sender) => GenSDKHelper.instance.doAPSubmit(Order);
}
