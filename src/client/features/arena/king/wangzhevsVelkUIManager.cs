/*
 * Sets the player's teams beside those of a lord already chosen, and starts the fight. With packs
 * the parameters in the order in which VelkDoInitShow casts them back; VelkLoadValue then draws
 * both sides, and OnFightBtnVelkClick hands over the teams as they stand, together with a flag
 * that says whether they were changed.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The player's teams against those of the lord on whom he takes revenge.</summary>
public sealed class wangzhevsVelkUIManager : UIManager
{
    private Label oppName = null!;
    private VelkWangZheBaseWindow oppWindow = null!,
        myWindow = null!;
    private UI3DFX fx = null!,
        vsFx1 = null!,
        vsFx2 = null!;

    /// <summary>A copy of its own: what is changed here counts only if the challenge is made.</summary>
    private VelkWangZhePB info = new();
    private VelkWangZheOpp opp = new();
    /// <summary>
    /// Handed to KingChallenge.Fight when the challenge is made; the revenge window passes 3.
    /// </summary>
    private int backLevel;

    public override string VelkgroupName => "WangZheVs";

    public override void VelkInitOther()
    {
        oppName = Labels[0];
        oppWindow = Objects[0].Add<VelkWangZheBaseWindow>();
        myWindow = Objects[1].Add<VelkWangZheBaseWindow>();
        fx = Effects[0];
        vsFx1 = Effects[1];
        vsFx2 = Effects[2];
    }

    /// <param name="backLevel">So many windows lie above the arena's screen.</param>
    public static WindowCall With(VelkWangZhePB state, VelkWangZheOpp opponent, int backLevel) =>
        new("ui_win_wangzhevs", [state, opponent, backLevel]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        info = (VelkWangZhePB)pars[0]!;
        opp = (VelkWangZheOpp)pars[1]!;
        backLevel = (int)pars[2]!;
        // Comes after the three casts, because it draws from the fields.
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Start(ShowFx());
    }

    private IEnumerator ShowFx() => KingChallenge.ShowFx(fx, vsFx1, vsFx2);

    public void VelkLoadValue()
    {
        oppName.Text = KingChallenge.TitleOf(opp.nickName);
        oppWindow.BindOpponent(opp.formations, opp.wuJiangs, opp.rank);
        // Passes this very method as the callback, so it must stay fit to run more than once.
        myWindow.BindOwn(info.formations, VelkLoadValue);
    }

    public void OnFightBtnVelkClick(SceneObject sender) =>
        KingChallenge.Fight(this, backLevel, opp, info.formations, myWindow.VelkFormationChanged);

    public void OnOppDetailVelkClick(SceneObject sender) => KingChallenge.ShowTeams(this, opp);

    /// <summary>
    /// No callback and no word to the hall: edits of the copied teams are dropped with the window.
    /// </summary>
    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
