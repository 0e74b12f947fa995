/*
 * Draws a chapter's star box and lets the player claim it when it is ready. BindValue paints it
 * for one star count and status; a click passes both to the caller's action, and a press shows or
 * hides the reward panel. RewardRow lays out the rewards and also serves the pass reward cell.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A box that opens at so many stars of a chapter. While it is held it shows what is in it.</summary>
public sealed class VelkPVEStarRewardProp : CachedBehaviour, IPressed
{
    private OnClickWrapper onBtnVelkClick = null!;
    private HeldPanel rewardPanel = null!;
    private UI3DFX fx = null!;
    private RewardRow rewardProps = null!;
    private Label starHint = null!,
        starCount = null!;
    private Sprite icon = null!;
    private int star,
        status;
    private Action<int, int>? clickAction;

    /// <param name="index">Of the box in its chapter.</param>
    /// <param name="status">A <see cref="RewardState"/>.</param>
    public static void Paint(Sprite icon, int index, int status)
    {
        // The index counts from 0 and the pictures from 1: box 0 is "ui_com_baoxiang1", with "_2"
        // when ready and "_3" when claimed. An unknown status leaves the picture as it was.
        icon.Name = status switch
        {
            RewardState.Unearned => $"ui_com_baoxiang{index + 1}",
            RewardState.Ready => $"ui_com_baoxiang{index + 1}_2",
            RewardState.Claimed => $"ui_com_baoxiang{index + 1}_3",
            _ => icon.Name,
        };
        icon.UseNormalSize();
    }

    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        rewardPanel = new(Panels[0]);
        fx = Effects[0];
        starCount = Labels[0];
        starHint = Labels[1];
        icon = Sprites[0];
        rewardProps = new([Objects[0], Objects[1], Objects[2], Objects[3]]);
    }

    public void BindValue(List<VelkRewardItem> items, int star, int status, Action<int, int> clickAction, int index)
    {
        this.star = star;
        this.status = status;
        this.clickAction = clickAction;
        starCount.Text = $"{star}";
        starHint.Text = Local($"pve_hint_{star}");
        rewardProps.Show(items, resize: false);
        Paint(icon, index, status);
        bool isReady = status == RewardState.Ready;
        onBtnVelkClick.onClick = isReady ? DoClick : null;
        var motion = icon.Object.GetOrAdd<Wobbling>();
        // Effect and motion are stopped whatever the status, so a box bound again does not keep
        // those of its former state.
        fx.Stop();
        motion.Rest();
        if (!isReady)
            return;
        fx.Play();
        motion.Rattle();
    }

    public void DoClick(SceneObject sender) => clickAction?.Invoke(star, status);

    public void OnPress(bool isDown) => rewardPanel.Show(isDown);
}

/// <summary>Places for rewards in a row; fewer rewards than places move to its middle.</summary>
internal sealed class RewardRow(IReadOnlyList<SceneObject> places)
{
    private readonly VelkRewardItemProp[] cells = [.. places.Select(place => place.Add<VelkRewardItemProp>())];
    /// <summary>
    /// Measured once, before Show moves a cell. It needs at least two places and takes the rest to
    /// be evenly spaced.
    /// </summary>
    private readonly float step = places[1].LocalPosition.X - places[0].LocalPosition.X;

    public void Show(List<VelkRewardItem> rewards, bool resize)
    {
        // Nameless rewards are dropped before the cut, so they use up no place.
        var shown = rewards.Where(reward => reward.itemName != "").Take(cells.Length).ToList();
        foreach (var (index, cell) in cells.Index())
        {
            cell.Object.ActiveSelf = index < shown.Count;
            if (index >= shown.Count)
                continue;
            cell.BindValue(shown[index], resize);
            // Centres the row on 0: with a step of 80, two rewards stand at -40 and 40, three at
            // -80, 0 and 80.
            cell.Object.LocalPosition = cell.Object.LocalPosition with { X = (index - (shown.Count - 1) / 2f) * step };
        }
    }
}
