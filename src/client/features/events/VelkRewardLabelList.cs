/*
 * Lists wins as lines of text: the list names the prefab and the item type, and each item fills
 * its label from one record.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What other players have won, a line for each.</summary>
public sealed class VelkRewardLabelList : VelkListBase<VelkJuBaoPenRewardItem>
{
    protected override string PrefabName => "ui_item_juBaoPenReward";
    protected override Type ItemType => typeof(VelkRewardLabelItem);
}

public sealed class VelkRewardLabelItem : VelkListItemBase<VelkJuBaoPenRewardItem>
{
    private Label recordLab = null!;

    protected override void Wake() => recordLab = Object.GetBelow<Label>()[0];

    /// <summary>
    /// The text's placeholders are filled in this order: player, stake, win.
    /// </summary>
    protected override void VelkDoBindValue(VelkJuBaoPenRewardItem win) =>
        recordLab.Text = Local("caishenreward", win.playerName, win.useGold, win.rewardGold);
}
