/*
 * Shows another lord's teams under his title; the drawing is left to VelkWangZheBaseWindow, which
 * gets the teams, the generals and the rank.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The three teams of another lord, as far as his rank lets them be seen.</summary>
public class wangzheoppformationVelkUIManager : ArenaPopup
{
    private Label title = null!;
    private VelkWangZheBaseWindow baseWindow = null!;
    protected VelkWangZheRankPlayerInfo playerInfo = new();

    public override string VelkgroupName => "WangZheOppFormation";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        title = Labels[0];
        baseWindow = Objects[0].Add<VelkWangZheBaseWindow>();
    }

    public static WindowCall With(VelkWangZheRankPlayerInfo lord) => new("ui_win_wangzheoppformation", [lord]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The lord is the first parameter and the rest are ignored, so a derived window can add
        // its own behind him. He is kept in playerInfo for such a window to read later.
        playerInfo = (VelkWangZheRankPlayerInfo)pars[0]!;
        title.Text = KingChallenge.TitleOf(playerInfo.nickName);
        baseWindow.BindOpponent(playerInfo.formations, playerInfo.wuJiangs, playerInfo.rank);
        onFinished();
    }
}
