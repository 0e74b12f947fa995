/*
 * Runs the timed tapping game, from the rules to the stamina won. Closing the rules shows the
 * controls, but the clock starts only with the first tap, which launches StartEat. That coroutine
 * counts down, pauses the general when taps are missing, and at the end has the rind thrown before
 * it sends the number of taps. The clips and effects come from the other half of the class, which
 * shares canStopEating with the taps here.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Fifteen seconds of taps, each a bite of Zhang Fei's melon. The server makes stamina of them.</summary>
public sealed partial class eatwatermelonVelkUIManager : UIManager
{
    private const string Eater = "wujiang_zhangfei";
    private const float GameSeconds = 15,
        PatienceSeconds = 1.5f,
        PulseSeconds = 0.4f;

    private VelkFreePowerResp myResp = new();
    private int clickCount;
    private float startShowTime,
        lastClickTime;
    private bool inShowCombo,
        stopEat;

    public override string VelkgroupName => "eatwatermelon";

    private SceneObject ruleObj => Objects[0];
    private SceneObject timeObj => Objects[1];
    private SceneObject successPanel => Objects[2];
    private SceneObject eatBtn => Objects[3];
    private SceneObject hint => Objects[4];
    private SceneObject comboObj => Objects[5];
    private Label time => Labels[0];
    private Label addPower => Labels[1];
    private Label count => Labels[2];
    private UI3DFX screenFx => Effects[0];
    private SkeletalAnimation skeleton => successPanel.Path("power/joylog/joylog")!.Get<SkeletalAnimation>()!;

    public override void VelkInitOther() => hideTopWindow = true;

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        VelkAfterReloadValue();
        WithAssets(Open, [.. assets, .. actions]);

        void Open()
        {
            // The clock and the controls stay hidden until the rules are closed by
            // OnSureVelkClick.
            timeObj.ActiveSelf = successPanel.ActiveSelf = false;
            ShowControls(false);
            onFinished();
        }
    }

    public override void VelkAfterReloadValue() => Session.VelkInitFreePower(state => myResp = state);

    private void ShowControls(bool show) => eatBtn.ActiveSelf = hint.ActiveSelf = comboObj.ActiveSelf = show;

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnRuleStretchVelkClick(SceneObject sender) => OnSureVelkClick(sender);

    public void OnSureVelkClick(SceneObject sender)
    {
        ruleObj.ActiveSelf = false;
        timeObj.ActiveSelf = true;
        ShowControls(true);
        count.Text = "0";
        // Shows the full fifteen seconds, though nothing runs yet: the countdown waits for the
        // first tap.
        WriteTime(GameSeconds);
    }

    // ---- the game ----

    public void OnEatBtnVelkClick(SceneObject sender)
    {
        if (stopEat)
            return;
        // One tap sets two clocks: lastClickTime measures his patience, and startShowTime sets the
        // counter's pulse back to its beginning.
        lastClickTime = startShowTime = Clock.Game;
        // Tested before the count goes up below, so the game starts on the first tap and on no
        // other.
        if (clickCount == 0)
            Start(StartEat(myResp.id));
        count.Text = $"{++clickCount}";
        // He had been paused, and this tap sets him eating again.
        if (!canStopEating)
        {
            canStopEating = true;
            VelkEating();
        }
        // A pulse under way reads startShowTime on each frame, so a new tap restarts it without a
        // second coroutine.
        if (!inShowCombo)
            Start(DoShowCombo());
    }

    private IEnumerator DoShowCombo()
    {
        inShowCombo = true;
        for (float part = 0; part < 1; part = (Clock.Game - startShowTime) / PulseSeconds)
        {
            // The number grows for the first two thirds of the pulse and then shrinks towards 1.5.
            // Halfway through, at 0.2 seconds, its scale is 1.75.
            count.Object.LocalScale = new(part < 2f / 3 ? MyTween.Linear(1, 2.5f, part) : MyTween.Linear(2.5f, 1.5f, part));
            yield return null;
        }
        count.Object.LocalScale = new(1.5f);
        inShowCombo = false;
    }

    /// <param name="sitting">As it was at the first tap: the day may turn during the game.</param>
    private IEnumerator StartEat(int sitting)
    {
        // Started under its name, because ThrowRind stops it by that name.
        Start(EatWaterMelon(), nameof(EatWaterMelon));
        // The end is fixed at the first tap, and later taps do not move it.
        for (float end = Clock.Game + GameSeconds; Clock.Game < end; )
        {
            WriteTime(end - Clock.Game);
            // After 1.5 seconds without a tap this holds on every frame; Pause itself ignores the
            // repeats.
            if (Clock.Game - lastClickTime >= PatienceSeconds)
                Pause();
            yield return null;
        }
        // The loop leaves before it can write zero, so the clock is set to it here.
        WriteTime(0);
        // Taps are shut off before the throw begins, so clickCount cannot change while the clip
        // plays and the request waits for its end.
        stopEat = true;
        ThrowRind(() => Act(() => Session.VelkGetFreePower(sitting, Eater, clickCount, Answered, Leave)));
    }

    private void WriteTime(float seconds) => time.Text = Durations.Hundredths(TimeSpan.FromSeconds(seconds));

    // ---- the result ----

    private void Answered(VelkGetFreePowerResp reply)
    {
        // The controls go whether the server accepts or not, as the game cannot be continued.
        ShowControls(false);
        if (reply.success)
            Success(reply.addPower);
        else
            Hint(Local("freepowernottimesup"));
    }

    private void Success(int stamina)
    {
        successPanel.ActiveSelf = true;
        // The stamina shown is the server's figure, not one reckoned from the taps.
        addPower.Text = Local("freepower_addpower_chigua", stamina);
        skeleton.Play();
        Recruiting.PlaySound("sound_levelup");
    }

    /// <summary>The melon is eaten, and no tap counts any more.</summary>
    private void Leave() => OnCloseBtnVelkClick(Object);

    public void OnSuccessSureVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);
}
