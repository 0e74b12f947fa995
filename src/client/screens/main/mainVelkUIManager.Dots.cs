using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Red dots: something behind the button waits for the player.
public sealed partial class mainVelkUIManager
{
    private const int Claimable = 1,
        MostLit = 5,
        AtHomeLevel = 30;

    public SceneObject? taskHint,
        dailyRewardHint,
        jiangLiHint,
        vipHint,
        jianianhuaHint,
        goaltaskHint,
        snowmanHit,
        caoChuanJieJianHint,
        daYanSanJuntHint,
        monthCardHint,
        mailHint,
        friendHint,
        exploreHint,
        leiJiLoginHint,
        lifetimeCardHint,
        firstPayHint,
        rewardWuJiangHint,
        rouletteHint,
        limitWuJiangHint,
        wiseskillObj,
        wiseskillHint;

    /// <summary>Of the offers that end, from type 1 on.</summary>
    private Widgets<SceneObject> conditionGiftHints => Objects;

    public static bool VelkTaskHint() => Session.VelkHasTask;

    public static bool VelkLoginRewardHint() => Session.VelkHasLoginReward;

    public static bool VelkJiangLiHint() => Session.VelkHasJiangLi;

    public static bool VelkhasVipReward() => Session.hasUnRewardVipLevelGiftItem;

    public static bool VelkhasJiaNianhuaHint() => Session.VelkJiaNianHuaHint;

    public static bool VelkhasGoaltaskHint() => Session.VelkGoalTaskHint;

    public static bool VelkhasMonthCardHint() => Session.VelkShowMonthCardGift;

    public static bool VelkMailHint() => Session.VelkHasMail;

    public static bool VelkHasLeiJiLoginHint() => Session.VelkLeiJiLoginHint;

    public static bool VelkhasLifetimeCardHint() => Session.ShowLifeTimeCardGift;

    public static bool RewardWuJiangHint() =>
        Session.VelkGetRewardWuJiangInit().rewardWuJiangStatus == VelkERewardWuJiangStatus.TODAY_CANRECEIVE;

    public static bool VelkhasFirstPayHint() => Session.VelkFirstPayHint;

    public static bool VelkHasConditionGiftHint(int type) => Session.VelkConditionGiftStatus(type);

    public static bool snowmanHint() =>
        Session.SnowmanHint is { timesup: true } e
        && (e.rewards.Exists(static r => r.status == Claimable) || e.singleReward.Exists(static r => CanGive(r.donateItem)));

    public static bool CaoChuanJieJianHint() =>
        Session.CaoChuanJieJianHint is { timesup: true } e
        && (e.rewards.Exists(static r => r.status == Claimable) || e.singleReward.Exists(static r => CanGive(r.donateItem)));

    public static bool DaYanSanJunHint() =>
        Session.DaYanSanJunHint is { timesup: true } e
        && (e.rewards.Exists(static r => r.status == Claimable) || e.singleReward.Exists(static r => CanGive(r.donateItem)));

    private static bool CanGive(string item) => Session.VelkGetPackageItem(item) is { count: not 0 };

    // A comrade's research has raised the power on the card.
    public override void AfterDealings()
    {
        VelkPlayerInfoChanged(null);
        LoadHint();
        if (VelkChatWindow.instance is { Exists: true, HasBegun: false })
            JoinChat();
    }

    public override void LoadHint()
    {
        base.LoadHint();
        LoadHintItem(taskHint, VelkTaskHint);
        LoadHintItem(dailyRewardHint, VelkLoginRewardHint);
        LoadHintItem(jiangLiHint, VelkJiangLiHint);
        LoadHintItem(vipHint, VelkhasVipReward);
        LoadHintItem(jianianhuaHint, VelkhasJiaNianhuaHint);
        LoadHintItem(goaltaskHint, VelkhasGoaltaskHint);
        LoadHintItem(snowmanHit, snowmanHint);
        LoadHintItem(caoChuanJieJianHint, CaoChuanJieJianHint);
        LoadHintItem(daYanSanJuntHint, DaYanSanJunHint);
        LoadHintItem(monthCardHint, VelkhasMonthCardHint);
        LoadHintItem(mailHint, VelkMailHint);
        LoadHintItem(friendHint, static () => Session.FriendsCall || Session.FriendGifts);
        LoadHintItem(exploreHint, static () => Session.VelkHasExplore);
        LoadHintItem(leiJiLoginHint, VelkHasLeiJiLoginHint);
        LoadHintItem(lifetimeCardHint, VelkhasLifetimeCardHint);
        LoadHintItem(rewardWuJiangHint, RewardWuJiangHint);
        // A newcomer has enough to see to.
        LoadHintItem(rouletteHint, static () => IsAtHome && Session.HasFreeSpin);
        LoadHintItem(limitWuJiangHint, static () => IsAtHome && Session.HasFreeLimitedDraw);
        LoadHintItem(firstPayHint, VelkhasFirstPayHint);
        for (int type = 1; type <= conditionGiftHints.Count; type++)
            Utils.SetActiveSelf(conditionGiftHints.Find(type - 1), VelkHasConditionGiftHint(type));
    }

    /// <summary>
    /// In the order in which they call him: first what can be taken, for some of it ends with the day, then fights and finds, and last
    /// what only offers something.
    /// </summary>
    private SceneObject?[] DotsInTurn =>
        [
            dailyRewardHint,
            freeLookForHint,
            mailHint,
            createRoleGiftHint,
            onlineGiftHint,
            rewardWuJiangHint,
            taskHint,
            goaltaskHint,
            leiJiLoginHint,
            friendHint,
            exploreHint,
            jiangCeHint,
            huoDongHint,
            pvpHint,
            zhaoXiangHint,
            packageHint,
            huntSoulHint,
            wiseskillHint,
            jianianhuaHint,
            snowmanHit,
            caoChuanJieJianHint,
            daYanSanJuntHint,
            jiangLiHint,
            vipHint,
            firstPayHint,
            monthCardHint,
            lifetimeCardHint,
            .. Enumerable.Range(0, conditionGiftHints.Count).Select(conditionGiftHints.Find),
        ];

    private SceneObject?[]? dots;

    private static bool IsAtHome => Player.Level >= AtHomeLevel;

    /// <summary>
    /// For a newcomer only a few dots are lit at a time, and the next light up as he has seen to those. Who is at home here
    /// relies on every single one.
    /// </summary>
    protected override void LateUpdate()
    {
        int most = IsAtHome ? int.MaxValue : MostLit;
        int lit = 0;
        foreach (var dot in dots ??= DotsInTurn)
            if (dot is { Active: true })
                dot.Get<Sprite>()?.Enabled = lit++ < most;
    }

    /// <summary>Asks the server when nothing is known of the strategist's skills yet. Nobody waits for a dot.</summary>
    private void VelkLoadWiseskillHintItem()
    {
        if (wiseskillHint != null && Features.WiseSkills.IsOpen)
            Hear(() => Session.VelkCheckWiseSkillResp(wiseskillHint));
    }
}
