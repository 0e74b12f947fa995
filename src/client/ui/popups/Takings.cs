using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a window's purchases and claims bring the player: it notes what he had before, and shows and reports what came.</summary>
/// <param name="parent">The reward pop-up is made below it, once.</param>
/// <param name="place">Of the pop-up below its parent.</param>
public sealed class Takings(SceneObject parent, System.Numerics.Vector3 place = default)
{
    private List<string> allWuJiangNames = [];
    private int goldBefore;

    public SceneObject? viewObj { get; private set; }

    /// <summary>Before the request.</summary>
    public void Expect()
    {
        allWuJiangNames = Session.GetAllWuJiangNames();
        goldBefore = Player.gold;
    }

    /// <summary>Tells the publisher of the gold that has come since, if any has.</summary>
    public void ReportGold(string reason) => PublisherReports.GainedGold(goldBefore, reason);

    /// <summary>For a window that shows a reward itself.</summary>
    public VelkRewardItem AsReceived(VelkRewardItem item) => Recruiting.AsReceived([item], allWuJiangNames)[0];

    public void Show(string itemName, int count) => Show([new() { itemName = itemName, count = count }]);

    public void Show(List<VelkRewardItem> items, Action? onClose = null) =>
        VelkReceivedItemView.ShowReceivedItemView(parent, viewObj, items, allWuJiangNames, Keep, onClose);

    public void Hide() => viewObj?.Get<VelkReceivedItemView>()?.VelkHide();

    private void Keep(SceneObject view)
    {
        viewObj = view;
        view.LocalPosition = place;
    }
}
