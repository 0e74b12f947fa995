using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The pictures of chests, by their place on a bar.</summary>
public static class VelkBoxRewardTbl
{
    public const string tblName = "boxreward",
        cannotreceive = "cannotreceive",
        canreceive = "canreceive",
        received = "received";

    public static string VelkgetCanNotReceiveIcon(int index, int status) =>
        ResTableFullNameWrapper.GetItem(
            tblName,
            $"{index}",
            status switch
            {
                0 => cannotreceive,
                1 => canreceive,
                _ => received,
            }
        );
}

/// <summary>A chest that opens at a count. Held, it shows what is in it.</summary>
public sealed class VelkBoxRewardProp : HeldDetail
{
    private const int Claimable = 1,
        Cells = 4;

    private Sprite icon = null!;
    private Label count = null!;
    private VelkRewardItemProp[] items = [];
    private OnClickWrapper clickWrapper = null!;
    private UI3DFX fx = null!;
    private Action<VelkBoxRewardItem>? clickAction;
    private VelkBoxRewardItem myVal = new();

    protected override void Wake()
    {
        icon = Sprites[0];
        count = Labels[0];
        detailPanel = Panels[0];
        clickWrapper = Clicks[0];
        fx = Effects[0];
        items = [.. Enumerable.Range(0, Cells).Select(i => Objects[i].GetOrAdd<VelkRewardItemProp>())];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(int index, VelkBoxRewardItem val, Action<VelkBoxRewardItem>? clickEvent)
    {
        myVal = val;
        clickWrapper.onClick = VelkDoClick;
        clickAction = clickEvent;
        icon.Name = VelkBoxRewardTbl.VelkgetCanNotReceiveIcon(index, val.status);
        if (val.status == Claimable)
            fx.Play();
        else
            fx.Stop();
        count.Text = $"{val.needCount}";

        // Cells take their widgets when they are first switched on.
        bool isHeld = detailPanel.Object.ActiveSelf;
        detailPanel.Object.ActiveSelf = true;
        var offered = val.status <= Claimable ? Recruiting.AsOffered(val.rewardItems) : val.rewardItems;
        for (int i = 0; i < items.Length; i++)
        {
            items[i].Object.ActiveSelf = i < offered.Count;
            if (i < offered.Count)
                items[i].BindValue(offered[i], false);
        }
        detailPanel.Object.ActiveSelf = isHeld;
    }

    public void VelkDoClick(SceneObject sender) => clickAction?.Invoke(myVal);

    /// <summary>How far a bar is filled whose chests stand evenly although they need ever more draws.</summary>
    /// <param name="stops">Where on the bar its start and the chests are.</param>
    public static float ProgressOf(List<VelkBoxRewardItem> boxes, int draws, float[] stops)
    {
        int reached = boxes.FindLastIndex(box => box.status != 0) + 1;
        if (reached == boxes.Count)
            return 1;
        int from = reached == 0 ? 0 : boxes[reached - 1].needCount;
        float part = (float)(draws - from) / (boxes[reached].needCount - from);
        return stops[reached] + (stops[reached + 1] - stops[reached]) * part;
    }
}
