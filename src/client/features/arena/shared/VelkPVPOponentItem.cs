/*
 * Shows one opponent's name, level, rank, power and VIP level, and reports a choice through the
 * handler in OnOpponentVelkSelect. BindValue has to run first, since it stores the data that the
 * handler receives and hooks OnDetail to the click. A tap moves the mark among the siblings and
 * then calls the handler.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The tablet of an offered opponent. Of those under one parent, one at a time is chosen.</summary>
public sealed class VelkPVPOponentItem : CachedBehaviour
{
    private const float Lift = 8;

    private Label playerName = null!,
        level = null!,
        rank = null!,
        fight = null!,
        vipLabel = null!;
    private SceneObject checkedObj = null!;
    private OnClickWrapper onClickWrapper = null!;
    private Action<VelkPlayerBaseInfo>? onOpponentSelect;
    private VelkPlayerBaseInfo data = new();

    public Action<VelkPlayerBaseInfo>? OnOpponentVelkSelect
    {
        get => onOpponentSelect;
        set => onOpponentSelect = value;
    }

    public bool Checked
    {
        get => checkedObj.ActiveSelf;
        // Touches this tablet only: the siblings keep their marks. Setting true calls the handler
        // even when the tablet is already chosen; setting false just clears the mark.
        set
        {
            Mark(value);
            if (value)
                onOpponentSelect?.Invoke(data);
        }
    }

    protected override void Wake()
    {
        playerName = Labels[0];
        level = Labels[1];
        rank = Labels[2];
        fight = Labels[3];
        vipLabel = Labels[5];
        checkedObj = Objects[0];
        onClickWrapper = Clicks[0];
    }

    /// <param name="zone">Where he comes from; empty for the player's own.</param>
    public void BindValue(VelkRankPlayerInfo info, string? zone)
    {
        data = info.playerBaseInfo ?? new();
        onClickWrapper.onClick = OnDetail;
        playerName.Text = string.IsNullOrEmpty(zone) ? data.playerName : Local("meleePVP_playerFormat", zone, data.playerName);
        level.Text = VelkStarHelper.VelkLevelFormat(data.level);
        rank.Text = $"{info.rank}";
        // With what his wise skills add, like the player's own power beside it.
        fight.Text = $"{TeamHeads.PowerOf(data)}";
        vipLabel.Text = data.vipLevel < 1 ? "" : $"VIP{data.vipLevel}";
    }

    public void OnDetail(SceneObject sender)
    {
        // Without a handler a tap doesn't even move the mark, and a tap on the chosen tablet isn't
        // reported again.
        if (onOpponentSelect == null || Checked)
            return;
        // Goes through Mark instead of Checked, so the handler runs once, below, when the marks
        // are already right. Children without this component are skipped.
        foreach (var card in Object.Parent!.Children.Select(child => child.Get<VelkPVPOponentItem>()))
            card?.Mark(card == this);
        onOpponentSelect(data);
    }

    private void Mark(bool chosen)
    {
        checkedObj.ActiveSelf = chosen;
        Object.Find("tablet")?.LocalPosition = new(0, chosen ? Lift : 0, 0);
    }
}
