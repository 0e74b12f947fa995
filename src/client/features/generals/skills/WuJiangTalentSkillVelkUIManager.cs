/*
 * Shows the talent of a general's faction and raises it for gold. With packs the general and a
 * callback, VelkDoInitShow unpacks them, and LoadValue draws the window from Talent.
 * OnLevelUpVelkClick checks, asks the server and passes a success to Learnt, which starts the
 * success show, redraws and tells the opener. Everything is read through _wuJiang, which a reload
 * may replace with a newer object.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The talent of a general's faction.</summary>
public sealed class WuJiangTalentSkillVelkUIManager : UIManager
{
    public Label _skillName = null!,
        _skillLevel = null!,
        _skillEffect = null!,
        _skillDesc = null!,
        _skillEffectDesc = null!,
        _levelUpConition = null!,
        _skillCurLevel = null!,
        _skillSilverCost = null!,
        _btnLabel = null!,
        _levelupSuccessFromLevel = null!,
        _levelupSuccessToLevel = null!,
        _fightAdd = null!;
    public Sprite _skillIcon = null!,
        _skillFrame = null!,
        _levelupSuccessFromIcon = null!,
        _levelupSuccessFromStar = null!,
        _levelupSuccessToIcon = null!,
        _levelupSuccessToStar = null!;
    public SceneObject _levelUpObj = null!,
        _maxLevelObj = null!,
        _levelUpSuccessObj = null!,
        cover = null!;
    public SkeletalAnimation _levelupSuccessFx = null!;

    private VelkWuJiang _wuJiang = null!;
    private Action? _onUpdate;
    private PowerChange power = null!;

    public override string VelkgroupName => "wuJiangTalentSkill";

    /// <summary>
    /// Read through the general each time, so it follows when a reload replaces _wuJiang.
    /// </summary>
    private FactionSkillInfo Talent => _wuJiang.factionSkill;

    public override void VelkInitOther()
    {
        ShowShadow = ShowWindowAni = BackWindowAni = true;
        TakeFields();
        power = new(this, _fightAdd);
    }

    /// <summary>
    /// The order of these two must match the places that VelkDoInitShow reads: general at 0,
    /// callback at 1.
    /// </summary>
    public static WindowCall With(VelkWuJiang general, Action onUpdate) => new("ui_win_wuJiangTalentSkill", [general, onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        _wuJiang = (VelkWuJiang)pars[0]!;
        // The callback may be missing; it then stays null and Learnt skips it.
        _onUpdate = pars.ElementAtOrDefault(1) as Action;
        // Notes the strength at opening; ShowAddFight hands over the new one after a level is
        // learnt.
        power.Shown = _wuJiang.Fight;
        LoadValue();
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    /// <summary>
    /// Fetches the general again and swaps the whole object, then redraws. The opener isn't told,
    /// as nothing was learnt here.
    /// </summary>
    public override void VelkAfterReloadValue() =>
        Session.VelkLoadWuJiangDetail(
            _wuJiang.name,
            general =>
            {
                _wuJiang = general;
                LoadValue();
            },
            null
        );

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void LoadValue()
    {
        ShowTalent(_skillIcon, _skillFrame, Talent.currentLevel);
        _skillName.Text = ResTableFullNameWrapper.GetItem("skill", Talent.factionSkillName, "title");
        _skillEffect.Text = ResTableFullNameWrapper.GetItem("skill", Talent.factionSkillName, "effect");
        _skillLevel.Text = _skillCurLevel.Text = Local("equipupgrade_level", Talent.currentLevel);
        _skillDesc.Text = Talent.allLevelDes;
        _skillEffectDesc.Text = Talent.effectDesc;
        _levelUpConition.Text = Talent.lvuplimitDes;
        _skillSilverCost.Text = $"{Talent.lvUpConsumeGold}";
        // One of the two panels is always shown: the price and button, or the notice of the last
        // level.
        _levelUpObj.ActiveSelf = !Talent.isMaxLevel;
        _maxLevelObj.ActiveSelf = Talent.isMaxLevel;
        GrowthDesk.Offer(_levelUpObj.Find("LevelUp")!, Talent.nextLvIsOpen);
        // Level 0 is a talent not learnt yet, which has a button text of its own.
        _btnLabel.Text = Local(Talent.currentLevel < 1 ? "wuJiangTS_btnLabel1" : "wuJiangTS_btnLabel2");
    }

    public void OnLevelUpVelkClick(SceneObject sender)
    {
        // Taken before the request, since Talent shows the new level by the time Learnt compares
        // the two.
        int before = Talent.currentLevel;
        // Nobody buys gold for what he would still be refused.
        if (!Demand(Talent.nextLvIsOpen, "wuJiangTS_LvUpStatus4") || !TopBar.CheckGold(Talent.lvUpConsumeGold))
            return;
        Session.VelkWuJiangTalentSkillLevelUp(
            _wuJiang.name,
            reply =>
            {
                // Status 0 is success. Any other number becomes the end of the message key, so a
                // reply of 4 gives the same message as the local check above.
                if (Demand(reply.status == 0, $"wuJiangTS_LvUpStatus{reply.status}"))
                    Learnt(before);
            },
            null
        );
    }

    /// <summary>
    /// Expects the general to hold the new level already. The success window gets its two levels
    /// before the show starts, and the opener is called last, when this window is up to date.
    /// </summary>
    private void Learnt(int before)
    {
        // Only the step from level 0 is an activation and gets this extra hint.
        if (before == 0)
            Hint(Local("wuJiangTS_activeSuccess"));
        BindSkillInfo(before, Talent.currentLevel);
        this.Perform(ShowSuccess());
        ShowAddFight();
        LoadValue();
        _onUpdate?.Invoke();
    }

    private void ShowAddFight() => power.Show(_wuJiang.Fight);

    private void BindSkillInfo(int from, int to)
    {
        ShowTalent(_levelupSuccessFromIcon, _levelupSuccessFromStar, from);
        ShowTalent(_levelupSuccessToIcon, _levelupSuccessToStar, to);
        _levelupSuccessFromLevel.Text = $"{from}";
        _levelupSuccessToLevel.Text = $"{to}";
    }

    /// <summary>
    /// The icon is the same at every level; only the frame changes, by the quality that QualityOf
    /// gives for the level.
    /// </summary>
    private void ShowTalent(Sprite icon, Sprite frame, int level)
    {
        VelkAtlasHelper.VelkBindSkillSprite(icon, Talent.factionSkillName);
        VelkStarHelper.VelkBindItemFrame(frame, WuJiangTalentSkillItem.QualityOf(level), false);
    }

    private IEnumerator ShowSuccess()
    {
        AudioManager.instance.PlayUI(Flourishes.Success);
        // The second half of a double click would buy the next level.
        cover.ActiveSelf = true;
        _levelUpSuccessObj.ActiveSelf = true;
        _levelupSuccessFx.Play();
        yield return Flourishes.Grow(_levelUpSuccessObj, 0.5f, 1.2f);
        yield return Flourishes.Hold(1);
        _levelUpSuccessObj.ActiveSelf = false;
        // The cover stays through both waits and goes only after the success window is hidden, so
        // no press gets through in between.
        cover.ActiveSelf = false;
    }
}
