/*
 * Adds a revenge button to the window of another lord's teams. The base class draws the teams and
 * fills playerInfo; this one takes the hall's state as a second parameter and keeps the button in
 * step with the rest and the challenges left. A click turns playerInfo into an opponent and opens
 * the duel's window.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The teams of a lord who has beaten the player's, and the offer of revenge.</summary>
public sealed class wangzhehostilityVelkUIManager : wangzheoppformationVelkUIManager
{
    /// <summary>The duel's window, this one and the records lie above the hall.</summary>
    private const int WindowsAboveHall = 3;

    private SceneObject tiaozhanBtn = null!;
    private VelkWangZhePB info = new();

    public override string VelkgroupName => "WangZheHostility";

    private bool HasChallenges => info.info.leaveCount > 0;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        tiaozhanBtn = Objects[1];
    }

    public static WindowCall With(VelkWangZheRankPlayerInfo lord, VelkWangZhePB state) =>
        new("ui_win_wangzhehostility", [lord, state]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        info = (VelkWangZhePB)pars[1]!;
        // Sets the button by the challenges alone; ShowTime brings in the rest once the window is
        // enabled.
        Allow(HasChallenges);
        base.VelkDoInitShow(pars, onFinished);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        Stop(nameof(ShowTime));
    }

    private IEnumerator ShowTime()
    {
        var caption = tiaozhanBtn.GetBelow<Label>()[0];
        while (KingChallenge.Rest > 0)
        {
            caption.Text = Local("pvpnexthostilitytime", KingChallenge.RestText);
            Allow(false);
            yield return Wait.Seconds(1);
        }
        caption.Text = Local("pvphostility");
        // The end of the rest does not free the button by itself: with 0 challenges left it stays
        // off.
        Allow(HasChallenges);
    }

    private void Allow(bool isAllowed) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(tiaozhanBtn, isAllowed, forceEnabled: false);

    public bool VelkCheckLeaveCount() => Demand(HasChallenges, "wangzheleavecountnotenough");

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        if (!VelkCheckLeaveCount())
            return;
        // The duel's window casts its parameter to VelkWangZheOpp, so the lord's record cannot be
        // passed as it is.
        var rival = new VelkWangZheOpp
        {
            playerId = playerInfo.playerId,
            nickName = playerInfo.nickName,
            headTexture = playerInfo.headTexture,
            level = playerInfo.level,
            formations = playerInfo.formations,
            wuJiangs = playerInfo.wuJiangs,
            rank = playerInfo.rank,
        };
        // The duel gets a copy of the state, so that changes made there do not reach info, which
        // is shared with the hall.
        VelkShowWindow(Object, wangzhevsVelkUIManager.With(info.Copied(), rival, WindowsAboveHall), true, null);
    }
}
