/*
 * Asks for breakthroughs of one piece or of all, and celebrates them. Both clicks keep the
 * general's power in oldFightVal before they send, and both leave the reply to Broken, which
 * redraws through ShowGain and runs Celebrate. If the general has risen too, a banner grows that
 * can't be closed until his power has counted up from oldFightVal. Closing it sets showFinished,
 * which the next Show of the window clears again.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A piece breaks through, and with the third one its general.
public sealed partial class WeaponUpgradeVelkUIManager
{
    private const int BannerHeight = 284,
        BannerWithSkillHeight = 390;

    /// <summary>
    /// Static, so ShowHint can be asked without the window at hand.
    /// </summary>
    private static bool showFinished;

    public OnClickWrapper shadow = null!;
    public Sprite fromIcon = null!,
        fromFrame = null!,
        toIcon = null!,
        toFrame = null!,
        successBackground = null!,
        skillIcon = null!;
    public Label skillName = null!,
        skillDesp = null!,
        beforFight = null!,
        afterFight = null!,
        fromRank = null!,
        toRank = null!;
    public SceneObject skillObj = null!,
        tip = null!;
    public SkeletalAnimation successFx = null!;
    public UI3DFX breakUpFx = null!;

    private Action? afterWeaponUp,
        playWuJiangBreakUpFx;
    private int oldFightVal;
    /// <summary>
    /// Set once the banner has grown, and cleared by the next weapon breakthrough.
    /// </summary>
    private bool hintable;

    /// <summary>The player has seen a general break through, and closed the banner.</summary>
    public static bool ShowHint => showFinished;
    /// <summary>
    /// As the banner is still up when hintable is set, this turns true only when it has been
    /// closed.
    /// </summary>
    public bool VelkisShow => panel.Object.Active && hintable && !success.Active;

    public void OnBreakupVelkClick(SceneObject sender)
    {
        if (!Piece.VelkCheckUpgrade(countMaterials: false))
            return;
        // Has to be read before the request, since the banner counts from here to the power he has
        // after it.
        oldFightVal = wuJiang.Fight;
        Session.VelkEquipBreakup(wuJiang.name, equipType, Piece.Now.breakLevel, Broken, null);
    }

    /// <summary>
    /// The piece with the lowest break level stands for all: with levels 3, 2 and 3 the check falls
    /// on the second, whichever tab is open.
    /// </summary>
    public void OnAllBreakUpVelkClick(SceneObject sender)
    {
        // The piece that holds the others up shows what it lacks.
        if (!VelkCanAllUpgrade && equipType != LeastBroken.Type)
            Choose(LeastBroken.Type);
        if (!LeastBroken.VelkCheckUpgrade(countMaterials: false))
            return;
        oldFightVal = wuJiang.Fight;
        Session.VelkAllEquipBreakup(wuJiang.name, Broken, null);
    }

    public void OnSuccessCloseVelkClick(SceneObject sender)
    {
        showFinished = true;
        success.ActiveSelf = false;
        // Celebrate leaves this on when the general has risen, so it is switched off here.
        stretch.ActiveSelf = false;
        shadow.Object.ActiveSelf = false;
    }

    private void Broken(int status)
    {
        if (!Piece.BrokeThrough(status))
            return;
        // Comes before the show and even if the window was closed meanwhile, in which case
        // ShowGain updates the values but starts no motion.
        ShowGain();
        if (Object.Active)
            this.Perform(Celebrate(wuJiangUp: status == VelkEquipBreakupStatus.WuJiangBreakUp));
        // Three pieces at level 3 with the general at 3 sound the fanfare; 3, 3 and 2 don't.
        if (Pieces.All(piece => piece.Now.breakLevel == wuJiang.CurBreakLevel))
            Flourishes.Sound("sound_gongxi_shengjie", AssetGroup);
    }

    private IEnumerator Celebrate(bool wuJiangUp)
    {
        stretch.ActiveSelf = true;
        // Goes by the open tab, also after a breakthrough of all pieces. Perform runs the returned
        // show as a part of this one, so the next line waits for its end.
        yield return equipType == GearPiece.Weapon ? ShowWeaponSuccess() : ShowEquipSuccess();
        if (wuJiangUp)
            yield return ShowWuJiangUp();
        else
            stretch.ActiveSelf = false;
    }

    private IEnumerator ShowWeaponSuccess()
    {
        hintable = false;
        afterWeaponUp?.Invoke();
        yield return Wait.Seconds(0.2f);
    }

    /// <summary>
    /// Not an iterator itself: the sound starts at the call, and only the wait is handed back.
    /// </summary>
    private static IEnumerator ShowEquipSuccess()
    {
        AudioManager.instance.PlayUI(Flourishes.Success);
        return Flourishes.Hold(0.5f);
    }

    private IEnumerator ShowWuJiangUp()
    {
        // Kept for the whole show, so that the banner tells one rank from start to end.
        int reached = wuJiang.CurBreakLevel;
        shadow.Object.ActiveSelf = true;
        AllowClosing(false);
        successFx.Object.ActiveSelf = false;
        VelkBindSuccessValue(reached);
        yield return Flourishes.Grow(success, 0.5f, 1);

        successFx.Object.ActiveSelf = true;
        successFx.Play();
        playWuJiangBreakUpFx?.Invoke();
        hintable = true;
        yield return WujiangBreak(reached);
    }

    /// <summary>His power counts up, and then he has his new frame.</summary>
    private IEnumerator WujiangBreak(int reached)
    {
        // The first match from the top wins: 13 and more give 4, 8 to 12 give 3, 4 to 7 give 2,
        // and 3 or less give 1. Level 8 therefore plays fx_ui_zb_jj3.
        int grade = reached switch
        {
            > 12 => 4,
            > 7 => 3,
            > 3 => 2,
            _ => 1,
        };
        breakUpFx.Play($"fx_ui_zb_jj{grade}", null);
        int power = wuJiang.Fight;
        // Parts of a point are cut off: from 1000 to 1101, half the time shows 1050.
        yield return Flourishes.Over(1.4f, part => afterFight.Text = $"{(int)float.Lerp(oldFightVal, power, part)}");

        // Until now the right side has worn the old frame and no rank.
        ShowRank(toFrame, toRank, reached);
        AllowClosing(true);
    }

    /// <summary>
    /// The tip goes with the button, so it shows only while a click can close the banner.
    /// </summary>
    private void AllowClosing(bool allowed)
    {
        VelkButtonHelper.VelkSetButtonEnabled(shadow.Object, allowed);
        tip.ActiveSelf = allowed;
    }

    private static void ShowRank(Sprite frame, Label rank, int breakLevel)
    {
        VelkStarHelper.VelkBindHeadFrame(frame, breakLevel, false);
        rank.Text = Local($"equipbreakcolor_{breakLevel}");
    }

    private void VelkBindSuccessValue(int reached)
    {
        VelkAtlasHelper.VelkBindDropSprite(fromIcon, wuJiang.name);
        VelkAtlasHelper.VelkBindDropSprite(toIcon, wuJiang.name);
        ShowRank(fromFrame, fromRank, reached - 1);
        ShowRank(toFrame, toRank, reached - 1);
        // His new rank is told when his power has counted up.
        toRank.Text = "";
        // Both begin at the old power, or the right one would show the last banner's number while
        // this one grows.
        beforFight.Text = afterFight.Text = $"{oldFightVal}";

        // Only skills that ask for exactly this level are new; those of lower levels were open
        // before.
        var opened = SkillChoice.All(wuJiang).Where(skill => skill.VelkneedWuJiangBreakLevel == reached).ToList();
        skillObj.ActiveSelf = opened.Count > 0;
        int height = opened.Count > 0 ? BannerWithSkillHeight : BannerHeight;
        // Its upper edge stays where it is.
        successBackground.Height = height;
        // With a skill the banner is 390 high and its middle moves to -53, so its upper edge stays
        // at 142, half of 284.
        successBackground.Object.LocalPosition = new(0, (BannerHeight - height) / 2f, 0);
        // Keeps the tip 30 below the lower edge: at -172 for the low banner and -278 for the high
        // one.
        tip.LocalPosition = new(0, BannerHeight / 2 - height - 30, 0);
        // If several skills open at once, the first is told.
        if (opened is not [var skill, ..])
            return;
        skillName.Text = skill.Cell("title");
        skillDesp.Text = skill.Cell("desp1");
        VelkAtlasHelper.VelkBindSkillSprite(skillIcon, skill.Now.resName);
    }
}
