/*
 * Reports the new level to the SDK, draws it, and on closing decides where the player goes next.
 * VelkDoInitShow takes the old level and the closing action from the array that With builds, while
 * the current level is read from Player, which must already be up to date. The close button and
 * the go button share one way out.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Congratulates on a higher VIP level, and shows the pack that is on sale now.</summary>
public sealed class viplevelupVelkUIManager : OfferScreen
{
    private VelkPayGiftItemRewardProp[] rewards = [];
    private Action? onFinishedAction;

    public override string VelkgroupName => "vipLevelup";

    private Label spOldLevel => Labels[0];
    private Label spCurrentLevel => Labels[1];
    private Label spNextLevel => Labels[2];
    private SceneObject needPayObj => Objects[4];
    private SceneObject maxLevel => Objects[5];

    public override void VelkInitOther()
    {
        BePopup();
        rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
    }

    public static WindowCall With(int oldLevel, Action? onClosed = null) => new("ui_win_viplevelup", [oldLevel, onClosed]);

    /// <param name="onFinished">Called at once.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        GenSDKHelper.instance.vipLevelup(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            Player.Level,
            Player.VipLevel
        );
        // A missing or non-integer first parameter is drawn as level 0, and a missing second one
        // leaves no closing action.
        VelkBindValue(pars is [int old, ..] ? old : 0);
        onFinishedAction = pars.ElementAtOrDefault(1) as Action;
        onFinished();
    }

    public override void VelkDoEnable() => PlayEffects();

    private void VelkBindValue(int oldLevel)
    {
        int level = Player.VipLevel;
        // A level without a pack fills the row from an empty list.
        VelkPayGiftItemRewardProp.FillCentred(rewards, Session.VelkGetVIPLevelGiftItem(level)?.rewardItems ?? []);
        bool atTop = level == Session.VelkSysInfo.maxVipLevel;
        needPayObj.ActiveSelf = !atTop;
        maxLevel.ActiveSelf = atTop;
        spOldLevel.Text = $"VIP{oldLevel}";
        spCurrentLevel.Text = $"VIP{level}";
        // With 500 needed, 420 paid and level 4, the text gets 80 and 5.
        spNextLevel.Text = Local("viplevelup_des", Player.nextVipNeedMoney - Player.currentMoney, level + 1);
    }

    public override void OnCloseBtnVelkClick(SceneObject sender) => ongotoBtnVelkClick(sender);

    public void ongotoBtnVelkClick(SceneObject sender)
    {
        // Looks at the last window in the list. If that keeps a top-up screen, its ShowVipPage is
        // handed over in place of onFinishedAction; otherwise the caller's action is.
        var below = UIController.instance.Windows.LastOrDefault()?.Kept?.Get<payVelkUIManager>();
        VelkReturnBack(Object, below == null ? onFinishedAction : below.ShowVipPage);
    }
}
