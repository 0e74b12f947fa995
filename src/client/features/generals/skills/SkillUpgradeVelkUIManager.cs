/*
 * Runs the full skill window of a general, with levels, breakthroughs, the talent cell and the
 * success show. Show sets the type, and VelkLoadValue draws the chosen skill, then the cells, then
 * starts the counter of skill points. Presses go to SkillChoice, whose callbacks return to
 * VelkDoUpdateValue and so to a fresh load. The field type is shared by all of it; two routines
 * run beside it, the counter and ShowBreakSuccess, and StopFX ends the latter before another skill
 * is shown.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The skills of the general who is shown: levels for silver and skill points, breakthroughs for books.</summary>
public sealed class SkillUpgradeVelkUIManager : WuJiangDetailUIBase<SkillUpgradeVelkUIManager>
{
    public int type;

    public SceneObject breakWindow = null!,
        levelUpWindow = null!,
        breakSuccessWindow = null!,
        shadow = null!;
    public OnClickWrapper addVelkClick = null!,
        breakupBtn = null!,
        levelupBtn = null!,
        levelupAllBtn = null!;
    public Label levelupTitle = null!,
        level = null!,
        effice = null!,
        desp = null!,
        efficeDes = null!,
        nextDes = null!,
        notNeedBreakupL = null!,
        levelupLevel = null!,
        silver = null!,
        silverForMost = null!,
        skillNum = null!,
        matTitle = null!,
        matNum = null!,
        breakSuccessFromMaxLevel = null!,
        breakSuccessToMaxLevel = null!;
    public Sprite levelupIcon = null!,
        levelupStar = null!,
        matIcon = null!,
        matFrame = null!,
        jinengshu = null!,
        breakSuccessFromIcon = null!,
        breakSuccessFromStar = null!,
        breakSuccessToIcon = null!,
        breakSuccessToStar = null!;
    public SkeletalAnimation breakSuccessFx = null!;
    public UI3DFX breakUpFx = null!,
        levelUpFx = null!;

    private VelkSkillItemProp[] cells = [];
    private WuJiangTalentSkillItem talent = null!;

    /// <summary>
    /// Built from the present general and type at each use; the counter relies on this to follow a
    /// change of skill while it runs.
    /// </summary>
    private SkillChoice Skill => new(wuJiang, type);

    public static void Show(SceneObject parent, VelkWuJiang wuJiang, int type, Action onUpdate) =>
        Show(parent, "ui_win_skillupgrade", wuJiang, onUpdate, type);

    protected override void Wake()
    {
        base.Wake();
        // Has to come before the handlers are set, as the buttons and the other public fields are
        // null until then.
        TakeFields();
        cells = CellsAt<VelkSkillItemProp>(0, 3);
        // The first three objects are the skill cells, the fourth is the talent.
        talent = Objects[3].Add<WuJiangTalentSkillItem>();
        addVelkClick.onClick = OnAddVelkClick;
        breakupBtn.onClick = OnBreakupVelkClick;
        levelupBtn.onClick = OnLevelupVelkClick;
        levelupAllBtn.onClick = OnlevelupAllVelkClick;
    }

    protected override void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        // The type is set and an old success show ended before the base takes over, so that
        // nothing is drawn for the skill of an earlier opening.
        type = subType;
        StopFX();
        base.Show(wuJiang, onPropUpdate, -1);
    }

    protected override void VelkLoadValue()
    {
        VelkBindValue(Skill);
        VelkLoadSkill();
        // Loading happens after every choice and answer, so the counter is started under its name,
        // to have one loop and not one more per load.
        StartAnew(ShowSkillNum(), nameof(ShowSkillNum));
    }

    /// <summary>
    /// Called after something was spent or won: this window first, then whoever opened it, then the
    /// top bar.
    /// </summary>
    public void VelkDoUpdateValue()
    {
        VelkLoadValue();
        onPropUpdate?.Invoke();
        TopBar.UpdateValue();
    }

    /// <summary>
    /// A show that is stopped halfway never reaches its own end, so its window and shadow are
    /// hidden here.
    /// </summary>
    public void StopFX()
    {
        Stop(nameof(ShowBreakSuccess));
        breakSuccessWindow.ActiveSelf = false;
        shadow.ActiveSelf = false;
    }

    private void VelkBindValue(SkillChoice skill)
    {
        skill.ShowIn(levelupIcon, levelupStar);
        levelupTitle.Text = skill.Cell("title");
        effice.Text = skill.Cell("effect");
        desp.Text = skill.Cell("desp1");
        efficeDes.Text = skill.Effects;
        // Without a next level the line stays blank, instead of showing the text around an empty
        // gap.
        nextDes.Text = skill.NextEffects is { Length: > 0 } next ? Local("skill_next", next) : "";
        level.Text = levelupLevel.Text = Local("equipupgrade_level", skill.Now.level);
        notNeedBreakupL.Text = Local(skill.VelknotNeedBreakup ? "Skill_levelUp" : "Skill_breakUp");
        levelUpWindow.ActiveSelf = skill.VelknotNeedBreakup;
        breakWindow.ActiveSelf = !skill.VelknotNeedBreakup;
        silver.ShowPrice(skill.VelkskillLevelMax, skill.Price);
        skill.ShowBook(matIcon, matFrame, matTitle, matNum);
        jinengshu.Name = VelkDropHelper.VelkjinengshuIcon(skill.Book.name);
        breakupBtn.Offer(skill.VelkCanBreakupSkill);
        // These two look only at the general's level and the lock. Missing silver, points or a
        // needed breakthrough are told after the press, by LevelUp.
        levelupBtn.Offer(skill.VelkskillLevelMax && skill.VelkunlockSkill);
        levelupAllBtn.Offer(skill.VelkskillLevelMax && skill.VelkunlockSkill);
    }

    private void VelkLoadSkill()
    {
        foreach (var (cell, skill) in cells.Zip(SkillChoice.All(wuJiang)))
        {
            cell.VelkBindValue(skill.Record, skill.VelkCheckISLocked, type, _ => Choose(skill));
            cell.hint.ActiveSelf = GrowthRules.CanSkillup(wuJiang, skill.Record, skill.Book);
        }
        talent.VelkBindValue(wuJiang.factionSkill, wuJiang.CurBreakLevel, OnTalentSkillVelkClick);
    }

    /// <summary>With each point that comes, a press can buy one more level.</summary>
    private IEnumerator ShowSkillNum()
    {
        while (true)
        {
            silverForMost.ShowPrice(Skill.VelkskillLevelMax, Skill.PriceOfMost);
            skillNum.Text = $"{Player.skillNum}/{Player.maxSkillNum}";
            // Checked after the text is written, so the full count is still shown, without a
            // countdown, before the loop ends. At 9/10 it goes on each second; at 10/10 it stops
            // until the next load.
            if (Player.skillNum >= Player.maxSkillNum)
                yield break;
            skillNum.Text += $" ({Durations.Minutes(Session.NextSkillNumTime * 1000L)})";
            yield return Wait.Seconds(1);
        }
    }

    private void Choose(SkillChoice skill)
    {
        if (skill.Type == type || !skill.VelkCheckSkillUnlock())
            return;
        // The success show keeps the skill it was started with, so it must end before another one
        // is chosen.
        StopFX();
        type = skill.Type;
        VelkLoadValue();
    }

    public void OnTalentSkillVelkClick(SceneObject sender)
    {
        // The talent has a break level of its own to reach. Its window is given VelkDoUpdateValue,
        // so that this one is redrawn when the talent grows.
        if (SkillChoice.IsReached(wuJiang, Limits.unLockFactionSkill))
            UIController.instance.ShowWindow(
                sender,
                WuJiangTalentSkillVelkUIManager.With(wuJiang, VelkDoUpdateValue),
                true,
                null
            );
    }

    public void OnAddVelkClick(SceneObject sender)
    {
        if (Skill.Book is { name: not "" } book)
            FindSources(book.name, book.needCount, VelkDoUpdateValue);
    }

    public void OnLevelupVelkClick(SceneObject sender) => VelkSkllLevelUp(all: false);

    public void OnlevelupAllVelkClick(SceneObject sender) => VelkSkllLevelUp(all: true);

    private void VelkSkllLevelUp(bool all)
    {
        var skill = Skill;
        // A copied number, because skill reads the general anew and gives the new level after the
        // answer. From 12 to 13 the effect and sound play; if it is still 12, the window is only
        // redrawn.
        int before = skill.Now.level;
        skill.LevelUp(all, Answered, VelkLoadValue);

        void Answered()
        {
            VelkDoUpdateValue();
            if (skill.Now.level == before)
                return;
            levelUpFx.Replay();
            Flourishes.Sound("sound_star", AssetGroup);
        }
    }

    public void OnBreakupVelkClick(SceneObject sender)
    {
        var skill = Skill;
        int before = skill.Now.breakLevel;
        skill.BreakUp(() =>
        {
            VelkDoUpdateValue();
            // The answer may come when the window is no longer active; then the values are updated
            // and the show is left out.
            if (Object.Active)
                this.Perform(ShowBreakSuccess(skill, before), nameof(ShowBreakSuccess));
        });
    }

    private IEnumerator ShowBreakSuccess(SkillChoice skill, int before)
    {
        ShowSide(breakSuccessFromIcon, breakSuccessFromStar, breakSuccessFromMaxLevel, before);
        // The right side starts with the old break level as well, and turns to the new one only
        // after the effect has played.
        ShowSide(breakSuccessToIcon, breakSuccessToStar, breakSuccessToMaxLevel, before);
        AudioManager.instance.PlayUI(Flourishes.Success);
        shadow.ActiveSelf = true;
        breakSuccessWindow.ActiveSelf = true;
        breakSuccessFx.Play();
        yield return Flourishes.Grow(breakSuccessWindow, 0.5f, 1.2f);

        int reached = skill.Now.breakLevel;
        // The effects are numbered one below the break level and end at 4: level 2 plays jj1, 5
        // plays jj4, and 6 stays at jj4. Below 2 there is none.
        if (reached >= 2)
            breakUpFx.Play($"fx_ui_zb_jj{Math.Min(reached - 1, 4)}", null);
        yield return Wait.Seconds(1.4f);
        ShowSide(breakSuccessToIcon, breakSuccessToStar, breakSuccessToMaxLevel, reached);
        yield return Flourishes.Hold(1);
        // Also stops this very routine by its name, so it has to be the last step.
        StopFX();

        void ShowSide(Sprite icon, Sprite frame, Label most, int breakLevel)
        {
            VelkAtlasHelper.VelkBindSkillSprite(icon, skill.Now.resName);
            VelkStarHelper.VelkBindItemFrame(frame, breakLevel, false);
            // The number beside each icon is the highest skill level its break level allows, not
            // the skill's present level.
            most.Text = $"{GeneralSummaries.MostSkillLevel(breakLevel)}";
        }
    }
}
