/*
 * Shows the general whose souls are on offer and lets the player claim today's portion.
 * VelkDoInitShow takes his name from the session's soulName, fills the labels and loads the scene
 * that VelkDoShow3D then puts around him. A successful claim runs ShowResult; the touch that
 * closes the result calls VelkLoadValue again, so the button shows the new status. The name and
 * the light are held in fields, while amounts and status are read from Session at each use.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general who comes by himself, in daily portions of souls.</summary>
public sealed class rewardwujiangVelkUIManager : GeneralStage
{
    public Label heading = null!,
        wuJiangName = null!,
        tip = null!,
        count = null!;
    public Sprite pos = null!,
        country = null!,
        icon = null!,
        frame = null!;
    public SceneObject stars = null!,
        skills = null!,
        card = null!,
        rewardBtn = null!,
        result = null!,
        goContinue = null!,
        goContinueHint = null!,
        stretch = null!;
    public UI3DFX uiFx = null!;

    /// <summary>
    /// Read once, so that the scene whose assets are loaded is the one shown, even if the hour
    /// turns in between.
    /// </summary>
    private readonly LightmapTime LightTime = LightAt(DateTime.Now.Hour);
    private string general = "";

    private string SceneName => LightTime == LightmapTime.Day ? "cs_chat_day" : "cs_chat_night";
    private static VelkRewardWuJiangInitResp myResp => Session.VelkGetRewardWuJiangInit();

    /// <summary>
    /// Both ends count as day: 18:59 has hour 18 and is day, 19:00 is night, and so is 6:59.
    /// </summary>
    private static LightmapTime LightAt(int hour) => hour is >= 7 and <= 18 ? LightmapTime.Day : LightmapTime.Night;

    public override string VelkgroupName => "rewardwujiang";

    public override void VelkInitOther() => resetTopWindow = true;

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Without a soul name there is no prefix to cut and nobody to show; the window is given up
        // and onFinished isn't called.
        if (!Recruiting.IsSouls(myResp.soulName))
        {
            UIController.instance.GiveUp(this);
            return;
        }
        general = myResp.soulName[Recruiting.SoulPrefix.Length..];
        VelkLoadValue();
        List<string> assets = [];
        VelkAssetHelper.VelkAddScene(assets, SceneName, LightTime);
        WithAssets(onFinished, assets);
    }

    /// <summary>
    /// The figure and the texts belong to the general taken at opening, so an offer that has
    /// changed to another closes the window instead of mixing the two.
    /// </summary>
    public override void VelkAfterReloadValue()
    {
        if (myResp.soulName == Recruiting.SoulPrefix + general)
            VelkLoadValue();
        else
            CloseWhenCurrent();
    }

    public override void VelkDoEnable()
    {
        Figure.Watch("cfwRewardWuJiangCam", new(-1.3f, 1.4f, 7.4f), new(3, 180, 0), 28).Far = 150;
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoShow3D()
    {
        SysDelegate.showMainScene?.Invoke(false);
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero, LightTime);
        Figure.ShowIdler(general, new(Vector3.Zero, -15));
    }

    private void VelkLoadValue()
    {
        LoadWuJiangDetail();
        // Only TODAY_CANRECEIVE enables the button; any other status disables it and gives it the
        // MailAttach_Rewarded text.
        bool canClaim = myResp.rewardWuJiangStatus == VelkERewardWuJiangStatus.TODAY_CANRECEIVE;
        VelkButtonHelper.VelkSetButtonEnabledOrange(rewardBtn, canClaim, false);
        rewardBtn.GetBelow<Label>()[0].Text = Local(canClaim ? "monthCard_lingqu" : "MailAttach_Rewarded");
    }

    private void LoadWuJiangDetail()
    {
        heading.Text = Local(Session.VelkIsWuJiang(general) ? "rewardgeneral_souls" : "rewardgeneral_title");
        wuJiangName.Text = ActorTable.Fact(general, "title");
        string offer = ResTableFullNameWrapper.GetItem(VelkRuleTbl.Rule_table, $"{(int)VelkERuleType.RewardWuJiang}", "content");
        // The rule's text picks these by position: {0} validity, {1} total days, {2} name, {3}
        // daily count, {4} description. The name label must be filled before this.
        tip.Text = string.Format(
            offer,
            myResp.validity,
            myResp.totalDay,
            wuJiangName.Text,
            myResp.dailyCount,
            ActorTable.Fact(general, "desp")
        );
        pos.Name = VelkPosType.BadgeOf(ActorTable.Number(general, "posType"));
        Recruiting.BindStars(stars, ActorTable.Number(general, "initialstar"));
        Recruiting.BindCountry(country, general);
        SkillMedal.BindRow<VelkSummonSkillProp>(skills, general);
        card.GetOrAdd<VelkSignWuJiangItem>().VelkBindValue(general);
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnRewardBtnVelkClick(SceneObject sender) =>
        Session.VelkRewardWuJiang(
            success =>
            {
                if (success)
                    Start(ShowResult());
            },
            null
        );

    /// <summary>
    /// The result pops up after 0.2 seconds, and the hint to go on follows 0.2 seconds later, when
    /// stretch is switched off.
    /// </summary>
    private IEnumerator ShowResult()
    {
        stretch.ActiveSelf = goContinue.ActiveSelf = true;
        yield return Wait.Seconds(0.2f);
        result.ActiveSelf = true;
        VelkAtlasHelper.VelkBindDropSprite(icon, general);
        VelkStarHelper.VelkBindHeadFrame(frame, 0, false);
        count.Text = $"x{myResp.dailyCount}";
        PopIn.Begin(result, 0);
        yield return Wait.Seconds(0.2f);
        uiFx.Play();
        goContinueHint.ActiveSelf = true;
        stretch.ActiveSelf = false;
    }

    public void OnBackgroundVelkClick(SceneObject sender)
    {
        result.ActiveSelf = goContinue.ActiveSelf = goContinueHint.ActiveSelf = false;
        VelkLoadValue();
    }
}

/// <summary>A general on a small card.</summary>
public sealed class VelkSignWuJiangItem : CachedBehaviour
{
    /// <summary>
    /// Relies on the order of the card's children: the first sprite is the picture, the first label
    /// the name, and the first object holds the stars.
    /// </summary>
    public void VelkBindValue(string general)
    {
        var (logo, title) = (Sprites[0], Labels[0]);
        title.Text = VelkDropHelper.VelkDropTitle(general);
        VelkAtlasHelper.VelkBindDropSprite(logo, general);
        logo.Width = logo.Height = 78;
        VelkStarHelper.VelkShowStar(
            Objects[0],
            ActorTable.Number(general, "initialstar"),
            title.Depth + 1,
            default,
            new(12, 0, 0),
            20,
            true,
            true
        );
        Labels.Find(1)?.Text = ActorTable.Fact(general, "orientation");
    }
}
