/*
 * Carries a legion tech from choice through research to the show that follows. Lay takes in the
 * server's techs and fills the list; the owning window sets currentTech and calls Draw;
 * VelkResearch either tells what stands in the way or asks the session. The old level, bonus,
 * progress and fight are kept in a Before, against which the reply is measured to move the bar,
 * float the gains and show a new level. The motions are coroutines run on the owner, and once the
 * bar rests, Settled hands control back to the window.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using Status = Banners.Messages.VelkLegionResearchStatus;

namespace Banners.Client;

/// <summary>
/// Where techs are read and researched: the list, the chosen one's sheet, and all that moves after a research.
/// The hall's page and the tech window each own one, and add their way of paying.
/// </summary>
internal sealed class TechDesk(Component owner)
{
    public const int Floats = 7;
    private const int BarSteps = 10;
    /// <summary>
    /// The x of the old level's panel in the news: -105 while the new level stands beside it, -15
    /// when it is shown without.
    /// </summary>
    private const float BeforeOfTwo = -105,
        BeforeAlone = -15;

    public required VelkLegionTechList techList { get; init; }
    public required Label techName { get; init; }
    public required Label desc { get; init; }
    public required Label exp { get; init; }
    public required Label level { get; init; }
    public required Label fromLevel { get; init; }
    public required Label fromAddVal { get; init; }
    public required Label toLevel { get; init; }
    public required Label toAddVal { get; init; }
    public required Sprite icon { get; init; }
    public required Sprite upIcon { get; init; }
    public required Sprite expIcon { get; init; }
    public required SceneObject fromObj { get; init; }
    public required SceneObject toObj { get; init; }
    public required SceneObject maxLevel { get; init; }

    // The news of a new level.
    public required SceneObject success { get; init; }
    public required SceneObject upfromObj { get; init; }
    public required SceneObject uptoObj { get; init; }
    public required Label upfromLevel { get; init; }
    public required Label upfromAddVal { get; init; }
    public required Label uptoLevel { get; init; }
    public required Label uptoAddVal { get; init; }

    public required SceneObject fightAddPanel { get; init; }
    public required Label fightAdd { get; init; }
    public required List<VelkgetexpresultProp> expList { get; init; }

    /// <summary>A reply has come.</summary>
    public Action? Answered { get; init; }

    /// <summary>The bar has come to rest: everything may show the new values.</summary>
    public required Action Settled { get; init; }

    /// <summary>The news of a new level is up.</summary>
    public required Action Celebrate { get; init; }

    public VelkLegionTechResp legionTech { get; private set; } = new();
    public VelkLegionInfo legionInfo { get; private set; } = new();
    public VelkLegionTech? currentTech { get; set; }

    /// <summary>
    /// The slot for the next float after a single research that raised the level. It runs from 0 to
    /// 6 and then starts again; a plain gain uses slot 0 and leaves this alone.
    /// </summary>
    private int floatIndex;

    /// <summary>How things stood when a research was asked for.</summary>
    private sealed record Before(VelkLegionTech Tech, int Level, double Value, float Progress, int Fight);

    // ---- showing ----

    public void Lay(VelkLegionTechResp techs, VelkLegionInfo legion)
    {
        legionTech.techs = legionTech.techs.Renewed(techs.techs, tech => tech.techType);
        legionInfo = legion;
        techList.LegionLevel = legion.level;
        techList.UpdateList(legionTech.techs, 0, false);
        // His comrades have gone on researching; he stays at the tech that he has chosen.
        if (UIManager.IsNews && currentTech != null)
            return;
        // News and floats still up from an earlier showing are put away before the first tech
        // becomes the checked one. With an empty list nothing is checked.
        success.ActiveSelf = fightAddPanel.ActiveSelf = false;
        expList.ForEach(rising => rising.Object.ActiveSelf = false);
        if (legionTech.techs is [var first, ..])
            techList.VelkCheckedValue = first;
    }

    public void Draw(VelkLegionTech tech)
    {
        bool canRise = tech.level < tech.maxLevel;
        VelkLegionTechTbl.BindIcon(icon, tech.techType);
        upIcon.Name = VelkLegionTechTbl.getUpIcon(tech.techType);
        techName.Text = VelkLegionTechTbl.getTechName(tech.techType);
        level.Text = tech.LevelText;
        fromLevel.Text = $"{tech.level}";
        fromAddVal.Text = tech.BonusText(tech.addVal);
        toLevel.Text = $"{tech.level + 1}";
        toAddVal.Text = tech.BonusText(tech.nextAddVal);
        // At the highest level there is no next step to compare with, so both halves give way to
        // maxLevel and the bar below is drawn full.
        maxLevel.ActiveSelf = !canRise;
        fromObj.ActiveSelf = toObj.ActiveSelf = canRise;
        exp.Text = canRise ? $"{tech.exp}/{tech.needExp}" : "";
        expIcon.FillAmount = canRise ? tech.Progress : 1;
        // Reuses the bonus text written to fromAddVal above, so that label has to be set first.
        desc.Text = string.Format(VelkLegionTechTbl.getDesc(tech.techType), fromAddVal.Text);
    }

    public static void Tell(int status, int researchType, int gained = 0)
    {
        // A lack of means is told with the name of the currency, other statuses with the amount
        // gained, which stays 0 unless a caller passes one.
        object value = status == Status.MoneyNotEnough ? Local($"legiontech_researchtype_{researchType}") : gained;
        Hint(Local($"legiontech_{status}", value));
    }

    // ---- researching ----

    public void VelkResearch(int researchType, int count)
    {
        if (currentTech is not { } tech)
            return;
        // Obstacle gives null when the research may go ahead, otherwise the status to tell, and
        // then no request is sent.
        if (tech.Obstacle(researchType, count, legionInfo.level) is { } obstacle)
            Tell(obstacle, researchType);
        else
            owner.Object.GetAbove<UIManager>()!.Act(() => VelkDoResearch(tech, researchType, count));
    }

    private void VelkDoResearch(VelkLegionTech tech, int researchType, int count)
    {
        // Must be taken before the request, since the reply changes these values. Tech is the
        // object itself and not a copy: later steps read the new level, bonus and progress from it
        // and rely on UpdateTech having refreshed it, while the other fields keep the old numbers.
        var before = new Before(tech, tech.level, tech.addVal, tech.Progress, Session.VelkTopFight);
        if (count == 1)
            Session.VelkLegionResearch(researchType, tech.techType, reply => TakeOne(before, researchType, reply), null);
        else
            Session.VelkLegionResearchten(
                researchType,
                tech.techType,
                count,
                reply => TakeMany(before, researchType, reply),
                null
            );
    }

    private static bool HasGained(int status) => status is Status.AddExp or Status.LevelUp;

    private void TakeOne(Before before, int researchType, VelkLegionResearchResp reply)
    {
        Answered?.Invoke();
        if (!HasGained(reply.status))
        {
            Tell(reply.status, researchType);
            return;
        }
        Take(before, reply.tech);
        var result = new VelkLegionResearchResult
        {
            status = reply.status,
            multiple = reply.multiple,
            addExp = reply.addExp,
        };
        // A plain gain floats at once. With a new level the float waits one and a half seconds in
        // floatExpOne, while the news goes up straight away.
        if (reply.status == Status.AddExp)
            Float(0, result);
        else
        {
            Run(floatExpOne(result));
            ShowSuccess(before);
        }
    }

    private void TakeMany(Before before, int researchType, VelkListLegionResearchResp reply)
    {
        Answered?.Invoke();
        if (reply.results is not [.., var last])
            return;
        // The first result tells whether anything was gained, the last how the series ended. With
        // seven gains and then MoneyNotEnough, FindLastIndex gives 6, so results 0 to 6 float and
        // the missing currency is told.
        if (HasGained(reply.results[0].status))
        {
            Take(before, reply.tech);
            Run(floatExp(reply.results.FindLastIndex(result => HasGained(result.status)), reply.results));
        }
        if (last.status == Status.LevelUp)
            ShowSuccess(before);
        else
            Tell(last.status, researchType, reply.results.Sum(result => result.addExp));
    }

    /// <summary>
    /// The update has to come before the motion, because expMoving works out the gain from the
    /// tech's new values.
    /// </summary>
    private void Take(Before before, VelkLegionTech? tech)
    {
        legionTech.UpdateTech(tech);
        Run(expMoving(before));
    }

    /// <summary>The player may have turned to another page before the reply came.</summary>
    private void Run(IEnumerator steps, string? name = null)
    {
        if (owner.Object.Active)
            owner.Start(steps, name);
    }

    // ---- what moves ----

    private IEnumerator expMoving(Before before)
    {
        var tech = before.Tech;
        // Counted in whole bars, so a new level adds 1. From level 3 at 0.8 to level 4 at 0.3 the
        // gain is 1 + 0.3 - 0.8 = 0.5; at step 5 the sum is 1.05, which the remainder by 1 turns
        // into 0.05 of the next bar.
        float gain = tech.level - before.Level + tech.Progress - before.Progress;
        for (int step = 1; step <= BarSteps; step++)
        {
            // The sheet may by now show another tech, whose bar must not be moved. The steps are
            // still counted through, so Settled comes at the same time.
            if (currentTech == tech)
                expIcon.FillAmount = (before.Progress + gain * step / BarSteps) % 1;
            yield return null;
        }
        if (Session.VelkTopFight > before.Fight)
            Run(FightAdd(before.Fight, Session.VelkTopFight));
        Settled();
        techList.VelkUpdateValue(tech);
    }

    /// <summary>
    /// Not an iterator itself: the text is set as soon as this is called, and Run receives the
    /// motion that Rise returns.
    /// </summary>
    private IEnumerator FightAdd(int oldVal, int finalVal)
    {
        fightAdd.Text = $"+{finalVal - oldVal}";
        return Flourishes.Rise(fightAddPanel);
    }

    /// <summary>
    /// Floats results 0 to num, both included, 0.3 seconds apart after a first wait of 0.8. The
    /// slots are used in turn, so the eighth result, i = 7, lands in slot 0 again.
    /// </summary>
    private IEnumerator floatExp(int num, List<VelkLegionResearchResult> results)
    {
        yield return Wait.Seconds(0.8f);
        for (int i = 0; i <= num; i++)
        {
            yield return Wait.Seconds(0.3f);
            Float(i % Floats, results[i]);
        }
    }

    private IEnumerator floatExpOne(VelkLegionResearchResult result)
    {
        yield return Wait.Seconds(1.5f);
        Float(floatIndex, result);
        floatIndex = (floatIndex + 1) % Floats;
    }

    private void Float(int slot, VelkLegionResearchResult result)
    {
        expList[slot].Object.ActiveSelf = true;
        expList[slot].VelkBindValue(result.addExp, result.multiple);
    }

    private void ShowSuccess(Before before)
    {
        var tech = before.Tech;
        bool canRise = tech.level < tech.maxLevel;
        upfromLevel.Text = $"{before.Level}";
        upfromAddVal.Text = tech.BonusText(before.Value);
        uptoLevel.Text = $"{tech.level}";
        uptoAddVal.Text = tech.BonusText(tech.addVal);
        upfromObj.LocalPosition = new(canRise ? BeforeOfTwo : BeforeAlone, 0, 0);
        uptoObj.ActiveSelf = canRise;
        success.ActiveSelf = true;
        Celebrate();
        // Without this, the timer of an earlier level could hide the news of a later one before
        // its two seconds are over. Stop goes by name, so Run must be given the same one.
        owner.Stop(nameof(CloseSuccess));
        Run(CloseSuccess(), nameof(CloseSuccess));
    }

    private IEnumerator CloseSuccess()
    {
        yield return Wait.Seconds(2);
        success.ActiveSelf = false;
    }
}
