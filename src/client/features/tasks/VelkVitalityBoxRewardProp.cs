/*
 * Shows one vitality chest and passes its click on. VelkBindValue stores the box in myVal, from
 * which IsReady, DoClick and the hop in Update all work, so a new status takes effect only when
 * the chest is bound again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkVitalityBoxRewardTbl
{
    public static string getCanNotReceiveIcon(int index, int status) =>
        ResTableFullNameWrapper.GetItem(
            "boxreward",
            $"{index}",
            status switch
            {
                EDailyTaskBoxType.CAN_NOT_RECEIVE => "cannotreceive",
                EDailyTaskBoxType.CAN_RECEIVE => "canreceive",
                _ => "received",
            }
        );
}

/// <summary>A chest on the cord of the day's vitality. It hops when it can be opened, and shows what it holds while it is pressed.</summary>
public sealed class VelkVitalityBoxRewardProp : HeldDetail
{
    private const float HopHeight = 9;

    private Sprite icon = null!;
    private Label count = null!;
    private List<VelkRewardItemProp> items = [];
    private UI3DFX fx = null!;
    private Action<VelkDailyTaskVitalityBox>? clickAction;
    /// <summary>
    /// Starts as an empty box, so that Update has a status to read before the first binding.
    /// </summary>
    private VelkDailyTaskVitalityBox myVal = new();

    private bool IsReady => myVal.status == EDailyTaskBoxType.CAN_RECEIVE;

    protected override void Wake()
    {
        icon = Sprites[0];
        count = Labels[0];
        detailPanel = Panels[0];
        fx = Effects[0];
        items = [Objects[0].Add<VelkRewardItemProp>(), Objects[1].Add<VelkRewardItemProp>()];
        detailPanel.Object.ActiveSelf = false;
        Clicks[0].onClick = DoClick;
    }

    public void VelkBindValue(int index, VelkDailyTaskVitalityBox box, Action<VelkDailyTaskVitalityBox> clickEvent)
    {
        myVal = box;
        clickAction = clickEvent;
        icon.Name = VelkVitalityBoxRewardTbl.getCanNotReceiveIcon(index, box.status);
        icon.UseNormalSize();
        count.Text = $"{box.vitality}";
        if (IsReady)
            fx.Play();
        else
            fx.Stop();
        // There are two cells. Missing rewards and those with an empty name hide their cell, and
        // rewards after the second are not drawn.
        foreach (var (position, cell) in items.Index())
        {
            var reward = box.items.ElementAtOrDefault(position);
            cell.Object.ActiveSelf = reward is { itemName: not "" };
            if (cell.Object.ActiveSelf)
                cell.BindValue(reward!, false);
        }
    }

    public void DoClick(SceneObject sender) => clickAction?.Invoke(myVal);

    /// <summary>
    /// The negative half of the sine is cut to 0, so the chest rises to 9 and then rests as long as
    /// it hopped; one round takes about 1.05 on the clock. A chest that is not ready is put back to
    /// 0.
    /// </summary>
    protected override void Update() =>
        icon.Object.LocalPosition = new(0, IsReady ? HopHeight * Math.Max(0, MathF.Sin(Clock.Real * 6)) : 0, 0);
}
