/*
 * Shows what a general gains with his next star and buys that star with souls. VelkLoadValue picks
 * one of two views: the awakening view while there are Lamps, the star view otherwise. The star
 * view fills the present side and the next side through ShowSide and then compares them label by
 * label. A click on the button makes a similar choice and, for a star, goes through
 * VelkCheckStarUp to the session; StarAnswered then redraws the values and runs the success
 * animation.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>A general's souls buy his next star. Labels 0 to 4 tell his values now, 5 to 9 with that star.</summary>
public sealed partial class StarupVelkUIManager : WuJiangDetailUIBase<StarupVelkUIManager>
{
    /// <summary>
    /// The labels of the next star begin at this index, so line i of now stands against label i +
    /// 5. ShowSide must write this many values, in the same order for both sides.
    /// </summary>
    private const int ValueCount = 5;

    /// <summary>How far what is left moves to the middle when no star follows.</summary>
    private const int ToMiddle = 100;

    public SceneObject success = null!,
        stretch = null!,
        fromStar = null!,
        toStar = null!,
        beforeObj = null!,
        afterObj = null!,
        starUpObj = null!,
        hint = null!;
    public Sprite fromIcon = null!,
        toIcon = null!,
        fromFrame = null!,
        toFrame = null!,
        fromTalent = null!,
        toTalent = null!;
    public Label soulCount = null!;
    public Slider slider = null!;
    public OnClickWrapper starupBtn = null!,
        addVelkClick = null!;
    public UI3DFX successFx = null!,
        soulsFx = null!;
    public SceneObject wonStars = null!;

    /// <summary>
    /// Null until the opener's lambda in the static Show sets it, hence the null-conditional calls.
    /// </summary>
    private Action<bool>? onPanelActive;

    /// <summary>
    /// Read from the session at each use and not kept, so a redraw shows the present count. A
    /// general without an entry there counts as having 0 souls.
    /// </summary>
    private int Souls => Session.VelkGetWuJiang(wuJiang.name)?.soulCount ?? 0;
    private int Star => wuJiang.detail.star;

    /// <summary>
    /// The exact price is enough: 60 souls for a price of 60 pass, 59 don't.
    /// </summary>
    public bool VelksoulEnough => Souls >= wuJiang.nextStarupSoul;
    public bool VelknotStarupMaxLevel => Star < Limits.maxWuJiangStar;
    public bool VelkcanstarupWuJiang => Features.StarUp.IsOpen && VelksoulEnough;

    public static void Show(SceneObject parent, VelkWuJiang wuJiang, Action onUpdate, Action<bool> onPanelActive) =>
        Show(parent, "ui_win_starup", wuJiang, onUpdate, -1, opened => opened.onPanelActive = onPanelActive);

    protected override void Wake()
    {
        base.Wake();
        TakeFields();
        addVelkClick.onClick = OnAddVelkClick;
        starupBtn.onClick = OnStarupVelkClick;
        WakeAwakening();
    }

    protected override void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        base.Show(wuJiang, onPropUpdate, subType);
        // ShowSuccess switches these objects off only at its end, so a window closed halfway
        // through would otherwise open again with them still showing.
        success.ActiveSelf = false;
        stretch.ActiveSelf = false;
        awaketotalAttribute.ActiveSelf = false;
    }

    protected override void VelkLoadValue()
    {
        // Lamps decide both lines, so exactly one of the two views is active.
        awakeupObj.ActiveSelf = Lamps.Count > 0;
        starUpObj.ActiveSelf = Lamps.Count == 0;
        if (Lamps.Count > 0)
            VelkBindWujiangAwake();
        else
            BindStarUp();
    }

    /// <summary>
    /// Handed to FindSources as its callback, so that souls gained there show here, with the opener
    /// and in the top bar.
    /// </summary>
    public void VelkDoUpdateValue()
    {
        VelkLoadValue();
        onPanelActive?.Invoke(true);
        TopBar.UpdateValue();
    }

    private void BindStarUp()
    {
        ShowSide(fromIcon, fromFrame, fromTalent, fromStar, wuJiang.detail, firstLabel: 0);
        ShowSide(toIcon, toFrame, toTalent, toStar, wuJiang.nextStarAttr, firstLabel: ValueCount);
        // Pairs label 0 with 5 up to 4 with 9, after both sides have been written.
        for (int line = 0; line < ValueCount; line++)
            Flourishes.StressGain(Labels[line], Labels[ValueCount + line]);
        bool hasNext = VelknotStarupMaxLevel;
        // The cast comes before the division, or 15 souls of 60 would give 0 instead of 0.25. At
        // the top star the bar is simply full and the price isn't read.
        slider.Value = hasNext ? (float)Souls / wuJiang.nextStarupSoul : 1;
        soulCount.Text = hasNext ? $"{Souls}/{wuJiang.nextStarupSoul}" : "";
        addVelkClick.Object.ActiveSelf = hasNext;
        VelkCalcPosition(isAtTop: !hasNext);
        starupBtn.Offer(VelkcanstarupWuJiang);
    }

    private void VelkCalcPosition(bool isAtTop)
    {
        // Both cases are written, so a general with a next star brings the left side back to 0
        // after one without had moved it.
        SetPositionX(beforeObj, isAtTop ? ToMiddle : 0);
        afterObj.ActiveSelf = !isAtTop;
        hint.ActiveSelf = isAtTop;
        // Uses the same test as OnStarupVelkClick: while VelkIsAwakeupMaxStar is false the click
        // awakens him, and the button says so.
        starupBtn.Object.GetBelow<Label>()[0].Text = Local(VelkIsAwakeupMaxStar ? "StarUp" : "wujiangAwakeup_1");
    }

    private void ShowSide(
        Sprite icon,
        Sprite frame,
        Sprite talent,
        SceneObject stars,
        VelkWuJiangAttrDetail values,
        int firstLabel
    )
    {
        // Icon, frame and talent come from the general himself and are alike on both sides; only
        // the stars and the five numbers come from the values passed in.
        VelkAtlasHelper.VelkBindDropSprite(icon, wuJiang.name);
        VelkStarHelper.VelkBindHeadFrame(frame, wuJiang.CurBreakLevel, false);
        talent.Name = VelkAssetHelper.VelkTalentIcon(wuJiang.name);
        VelkStarHelper.VelkShowStar(stars, values.star, Labels[firstLabel].Depth, Vector3.Zero, new(21, 0, 0), 24, true, false);
        int[] lines = [values.level, values.life, values.hurt, values.normalDefense, values.magicDefense];
        foreach (var (line, value) in lines.Index())
            Labels[firstLabel + line].Text = $"{value}";
    }

    public void OnAddVelkClick(SceneObject sender) => FindSources("soul_" + wuJiang.name, wuJiang.NextSouls, VelkDoUpdateValue);

    /// <summary>
    /// Stops at the first test that fails, so a player short of souls isn't also told about the top
    /// star.
    /// </summary>
    public bool VelkCheckStarUp() =>
        Features.StarUp.Admits()
        && Demand(VelksoulEnough, "starupsoulnotenough")
        && Demand(VelknotStarupMaxLevel, "starupmaxlevel");

    public void OnStarupVelkClick(SceneObject sender)
    {
        // Awakening goes first: a star is bought only when no lamps are left and
        // VelkIsAwakeupMaxStar holds.
        if (Lamps.Count > 0 || !VelkIsAwakeupMaxStar)
            Awaken();
        else if (VelkCheckStarUp())
        {
            ReportSouls(wuJiang.nextStarupSoul);
            // Sends the star he has now, not the one he is to get.
            Session.VelkWuJiangStarup(wuJiang.name, Star, StarAnswered, null);
        }
    }

    private void ReportSouls(int amount) => PublisherReports.Used(string.Format(GeneralSDKDef.Soul, wuJiang.name), amount);

    private void StarAnswered(int status)
    {
        // Status 0 is success. Another one, say 3, gives the key wuJiangBreakupStatus_3 and ends
        // here with nothing redrawn.
        if (!Demand(status == 0, $"wuJiangBreakupStatus_{status}"))
            return;
        VelkLoadValue();
        // The answer may come after the window has been hidden; the values are redrawn all the
        // same, but the animation is left out.
        if (Object.Active)
            this.Perform(ShowSuccess());
    }

    /// <summary>His souls fly to him, light runs up his figure, and the new star comes down.</summary>
    private IEnumerator ShowSuccess()
    {
        stretch.ActiveSelf = true;
        soulsFx.Replay();
        onPanelActive?.Invoke(true);
        yield return Wait.Seconds(0.5f);
        // The opener redraws after half a second, while the effect still runs; the success panel
        // follows half a second later.
        onPropUpdate?.Invoke();
        yield return Wait.Seconds(0.5f);
        AudioManager.instance.PlayUI(Flourishes.Success);
        success.ActiveSelf = true;
        VelkStarHelper.VelkShowStar(wonStars, Star, 3, Vector3.Zero, new(46, 0, 0), 52, true, false);
        // The newest star is the last active child, so VelkShowStar must run first; Last needs at
        // least one active star.
        PopIn.Begin(wonStars.Children.Last(static star => star.ActiveSelf), 0.4f);
        successFx.Play();
        yield return Flourishes.Grow(success, 1, 1.2f);
        success.ActiveSelf = false;
        successFx.Stop();
        yield return Wait.Seconds(0.2f);
        stretch.ActiveSelf = false;
    }
}
