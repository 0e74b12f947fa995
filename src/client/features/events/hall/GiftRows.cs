/*
 * Lists of the reward hall and the rows they are made of. A list names its prefab and its row
 * class; the row turns its message into a title, rewards and a status, and GiftRow.Draw puts these
 * on the cell. Event and login gifts bring their status with them, while level and fight gifts
 * have it worked out by StatusOf. Two of the lists also hand a value to the cell, which must
 * happen before the cell is bound.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A gift in a list: what it asks for, what it holds, and its button. For the template "giftRow".</summary>
public abstract class GiftRow<T> : HallRow<T>
{
    /// <summary>
    /// Also compared with the statuses that come in the messages, so the numbers must stay the same
    /// as there.
    /// </summary>
    protected const int Unearned = 0,
        Claimable = 1,
        Claimed = 2;

    private VelkPayGiftItemRewardProp[] items = [];

    private Button btnGet => Buttons[0];
    private Label lbTitle => Labels[0];
    private Sprite spGetBtn => Sprites[0];
    protected Label btnGetLabel => Labels[1];

    protected override void Wake()
    {
        // Every object of the row becomes a reward slot, so the prefab's Objects must hold nothing
        // else.
        items = VelkPayGiftItemRewardProp.Row(Objects, Objects.Count);
        onBtnVelkClick = Clicks[0];
    }

    /// <summary>
    /// Taken is asked first: a received gift stays Claimed even if its condition no longer holds,
    /// as when a fight reward has run out.
    /// </summary>
    protected static int StatusOf(bool isTaken, bool isEarned) =>
        isTaken ? Claimed
        : isEarned ? Claimable
        : Unearned;

    protected void Draw(string title, List<VelkRewardItem> rewards, int status)
    {
        lbTitle.Text = title;
        // A claimed gift lists its rewards as they are; one that is still open has them passed
        // through AsOffered first.
        VelkPayGiftItemRewardProp.Fill(items, status == Claimed ? rewards : Recruiting.AsOffered(rewards));
        // With a status outside 0 to 2 the button keeps its state, while title and rewards are
        // already drawn.
        if (status is not (Unearned or Claimable or Claimed))
            return;
        VelkButtonHelper.VelkSetButtonEnabled(btnGet.Object, status == Claimable);
        DrawClaim(spGetBtn, btnGetLabel, canTake: status == Claimable, isTaken: status == Claimed);
    }
}

public sealed class VelkHuoDongGiftList : VelkListBase<VelkHuoDongGift>
{
    public const string Cell = "ui_item_huodonggift";

    /// <summary>Of a row's title: {0} its progress, {1} its goal.</summary>
    public string ValStrFormat { get; set; } = "";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHuoDongGiftItemProp);

    protected override void VelkBindValue(VelkHuoDongGift val, SceneObject cell)
    {
        // Before the base call, because that draws the row, and the title is formatted with this
        // value.
        cell.Get<VelkHuoDongGiftItemProp>()?.ValStrFormat = ValStrFormat;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkHuoDongGiftItemProp : GiftRow<VelkHuoDongGift>
{
    public string ValStrFormat { get; set; } = "";

    /// <summary>
    /// Progress stops at the goal: a count of 7 for a needCount of 5 is shown as 5 of 5.
    /// </summary>
    protected override void VelkDoBindValue(VelkHuoDongGift gift) =>
        Draw(
            string.Format(ValStrFormat, Math.Min(gift.count, gift.needCount), gift.needCount),
            gift.rewarItemList,
            gift.ReceivedStatus
        );
}

public sealed class VelkLevelGiftList : VelkListBase<VelkLevelGiftItem>
{
    public const string Cell = "ui_item_levelgift";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLevelGiftItemProp);
}

public sealed class VelkLevelGiftItemProp : GiftRow<VelkLevelGiftItem>
{
    /// <summary>
    /// The level itself counts: for a gift of level 20, a player at 20 can claim and one at 19
    /// cannot.
    /// </summary>
    protected override void VelkDoBindValue(VelkLevelGiftItem gift) =>
        Draw(Local("levelGiftDesp", gift.level), gift.rewardItems, StatusOf(gift.received, Player.Level >= gift.level));
}

public sealed class VelkLoginGiftList : VelkListBase<VelkLoginGiftItem>
{
    public const string Cell = "ui_item_logingift";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLoginGiftItemProp);
}

public sealed class VelkLoginGiftItemProp : GiftRow<VelkLoginGiftItem>
{
    /// <summary>
    /// The status is taken from the message as it is, with no check of the day on the client.
    /// </summary>
    protected override void VelkDoBindValue(VelkLoginGiftItem gift) =>
        Draw(Local("loginGiftDesp", gift.day), gift.rewardItems, gift.status);
}

public sealed class VelkFightRewardList : VelkListBase<VelkFightRewardItem>
{
    public const string Cell = "ui_item_fightreward";

    /// <summary>The power by which the rows are judged.</summary>
    public int VelkTopFight { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkFightRewardItemProp);

    protected override void VelkBindValue(VelkFightRewardItem val, SceneObject cell)
    {
        // Set before binding, since the row compares it with needFight while it is drawn.
        cell.Get<VelkFightRewardItemProp>()?.TopFight = VelkTopFight;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkFightRewardItemProp : GiftRow<VelkFightRewardItem>
{
    /// <summary>
    /// A total of this size or more counts as unlimited, and no number is shown for it.
    /// </summary>
    private const int Countless = 100_000_000;

    public int TopFight { get; set; }

    private Label leaveCount => Labels[2];

    protected override void VelkDoBindValue(VelkFightRewardItem gift)
    {
        // Needs both enough power and a reward that is left: a TopFight of 5000 for a needFight of
        // 5000 is claimable with 1 left, and unearned with 0.
        int status = StatusOf(gift.received, TopFight >= gift.needFight && gift.leaveCount > 0);
        Draw(Local("FightRewardDesp", gift.needFight), gift.rewardItemList, status);
        // Must follow Draw, which sets the same label. A player who has received the reward keeps
        // the normal text even when none are left.
        if (gift is { received: false, leaveCount: 0 })
            btnGetLabel.Text = Local("FightReward_gone");
        // The empty text matters when a cell is used again, as it clears the count of the row
        // before. 99,999,999 is still shown, 100,000,000 is not.
        leaveCount.Text = gift.totalCount < Countless ? Local("FightRewardCount", gift.totalCount, gift.leaveCount) : "";
    }
}
