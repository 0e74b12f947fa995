/*
 * Shows a single reward hall page inside a popup of its own. The page's Show gets the window as
 * parent, the page kept from before and the update action; its callback stores the page, which
 * later reloads and unhides then refresh. The concrete windows supply the Show method, the field
 * for the page and the window name.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>A window that holds one page of the reward hall.</summary>
public abstract class PagePopup : OfferScreen
{
    private SceneObject window => Objects[0];

    protected abstract ShowHallPage ShowPage { get; }
    protected abstract SceneObject? Page { get; set; }

    public override void VelkInitOther() => BePopup();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Has to precede ShowPage, which passes onUpdate on to the page.
        TakeUpdateAction(pars);
        int depth = UIController.instance.CalcDepthOffset();
        ShowPage(
            window,
            Page,
            onUpdate,
            page =>
            {
                Page = page;
                // Gives the panels consecutive depths in the order found: from an offset of 40,
                // three panels get 40, 41 and 42.
                foreach (var panel in page.GetBelow<Panel>())
                    panel.Depth = depth++;
                onFinished();
            }
        );
    }

    public override void VelkdoUnhide() => VelkAfterReloadValue();

    /// <summary>
    /// Does nothing while no page has been stored yet.
    /// </summary>
    public override void VelkAfterReloadValue() => Page?.Get<HallPage>()?.VelkUpdateValue();
}

public sealed class dailypayjlVelkUIManager : PagePopup
{
    private SceneObject? dailyPayGiftObj;

    protected override ShowHallPage ShowPage => dailypayVelkUIManager.Show;
    protected override SceneObject? Page
    {
        get => dailyPayGiftObj;
        set => dailyPayGiftObj = value;
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_dailypayjl", [onUpdate]);
}

public sealed class dailyconsumejlVelkUIManager : PagePopup
{
    private SceneObject? dailyConsumeGiftObj;

    protected override ShowHallPage ShowPage => spendgoldVelkUIManager.Show;
    protected override SceneObject? Page
    {
        get => dailyConsumeGiftObj;
        set => dailyConsumeGiftObj = value;
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_dailyconsumejl", [onUpdate]);
}
