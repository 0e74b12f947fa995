/*
 * Fills three reward hall pages whose gifts hang on the player's level, the login day and fighting
 * power, and claims a gift when its row is clicked. Each static Show hands its window name and
 * list cell to the shared base, which reopens the cached page or makes a new one. Wake attaches
 * the list and its click handler, so it must run before VelkLoadValue fills the rows. A click
 * sends the claim through Session, with a callback that Expect builds from the gift's rewards
 * before the request goes out.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A gift for every few levels.</summary>
public sealed class levelgiftVelkUIManager : VelkJiangLiUIBase<levelgiftVelkUIManager>
{
    private VelkLevelGiftList levelGiftList = null!;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_levelgift", VelkLevelGiftList.Cell);

    protected override void Wake()
    {
        base.Wake();
        levelGiftList = Objects[0].Add<VelkLevelGiftList>();
        levelGiftList.OnBtnVelkClick = OnGetBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        levelGiftList.UpdateList(Session.VelkGetLevleGiftItems(), 0, false);
        // With no kept response the list is empty and the label counts 0 of 0; with five gifts,
        // two of them received, it gets 2 and 5.
        var gifts = Session.Kept<VelkLevelGiftResp>()?.items ?? [];
        Labels[0].Text = Local("gift_taken", gifts.Count(gift => gift.received), gifts.Count);
    }

    public void OnGetBtnVelkClick(VelkLevelGiftItem gift) =>
        Session.VelkGetLevelGift(gift.level, Expect(gift.rewardItems, string.Format(GeneralSDKDef.LevelGift, gift.level)), null);
}

/// <summary>A gift for each of the first days. The next general among them stands beside the list.</summary>
public sealed class logingiftVelkUIManager : VelkJiangLiUIBase<logingiftVelkUIManager>
{
    /// <summary>
    /// Serves both as the test for a general among the rewards and as the length to cut off when
    /// the portrait is named.
    /// </summary>
    private const string General = "wujiang_";
    private const int Taken = 2;

    private VelkLoginGiftList LoginGiftList = null!;
    /// <summary>
    /// Null until the session hands a state over; the binding then finds no gifts and shows the
    /// calendar.
    /// </summary>
    private VelkLoginGiftResp? loginGiftResp;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_logingift", VelkLoginGiftList.Cell);

    protected override void Wake()
    {
        base.Wake();
        LoginGiftList = Objects[0].Add<VelkLoginGiftList>();
        LoginGiftList.OnBtnVelkClick = OnGetBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        VelkInitLoginGift();
    }

    private void VelkInitLoginGift()
    {
        Session.VelkLoginGift(state => loginGiftResp = state);
        VelkBindLoginGift();
    }

    /// <summary>
    /// Looks through the gifts not yet taken for rewards that are generals and takes the one with
    /// the lowest day. If days 3 and 7 both hold one and neither is taken, day 3 wins.
    /// </summary>
    private void VelkBindLoginGift()
    {
        LoginGiftList.UpdateList(Session.VelkGetLoginGiftItems(), 0, false);
        var guests =
            from gift in loginGiftResp?.items ?? []
            where gift.status != Taken
            from reward in gift.rewardItems
            where reward.itemName.StartsWith(General, StringComparison.Ordinal)
            orderby gift.day
            select (gift.day, reward.itemName);
        // On an empty sequence this gives the tuple's default, day 0 and a null name, so the null
        // name is what tells that no general is left.
        var (day, guest) = guests.FirstOrDefault();
        Field<SceneObject>("guest").ActiveSelf = guest != null;
        Field<SceneObject>("calendar").ActiveSelf = guest == null;
        // Must come before the name is sliced below; the portrait and its label keep their former
        // values while the calendar stands in their place.
        if (guest == null)
            return;
        // Swaps the prefix for another by its length: "wujiang_x" becomes "bust_x".
        Sprites[0].Name = $"bust_{guest[General.Length..]}";
        Labels[0].Text = Local("gift_guest", day, VelkDropHelper.VelkDropTitle(guest));
    }

    public void OnGetBtnVelkClick(VelkLoginGiftItem gift) =>
        Session.VelkGetLoginGift(gift.day, Expect(gift.rewardItems, string.Format(GeneralSDKDef.LoginGift, gift.day)), null);
}

/// <summary>Gifts for the power of the five strongest generals; the best are for the first who get there.</summary>
public sealed class fightrewardVelkUIManager : VelkJiangLiUIBase<fightrewardVelkUIManager>
{
    private VelkFightRewardList fightRewardList = null!;
    private VelkFightRewardResp? fightRewardResp;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_fightreward", VelkFightRewardList.Cell);

    protected override void Wake()
    {
        base.Wake();
        fightRewardList = Objects[0].Add<VelkFightRewardList>();
        fightRewardList.OnBtnVelkClick = OnGetBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        VelkInitPayGift();
    }

    private void VelkInitPayGift()
    {
        Session.VelkInitFightReward(state => fightRewardResp = state);
        VelkBindPayGift();
    }

    private void VelkBindPayGift()
    {
        fightRewardList.VelkTopFight = Session.VelkTopFight;
        fightRewardList.UpdateList(fightRewardResp?.items ?? [], 0, false);
        Labels[0].Text = Local("gift_power", Session.VelkTopFight);
    }

    /// <summary>
    /// Wraps the callback from Expect instead of passing it on, because this reply is a status
    /// number: 0 means success, and other values are refusals to be explained.
    /// </summary>
    public void OnGetBtnVelkClick(VelkFightRewardItem gift)
    {
        var answer = Expect(gift.rewardItemList, string.Format(GeneralSDKDef.FightReward, gift.needFight));
        Session.VelkGetFightReward(
            gift.needFight,
            status =>
            {
                // Told of both outcomes, so a refusal reaches it as false before the code below
                // runs.
                answer(status == 0);
                if (status == 0)
                    return;
                // Reached on a refusal alone. The row is redrawn, the host is told, and the hint's
                // key is made from the status, so 2 looks up "FightRewardStatus_2".
                fightRewardList.VelkUpdateValue(gift);
                onUpdate?.Invoke();
                Hint(Local($"FightRewardStatus_{status}"));
            },
            null
        );
    }
}
