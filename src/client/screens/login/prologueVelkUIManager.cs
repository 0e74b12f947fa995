/*
 * Stages the prologue battle and its closing words, then hands over to the naming window. Showing
 * the window runs the loading screen, whose callback starts the level; from there on the fight
 * reaches this class only through messages, which add and stop the hero's buttons and show the
 * hint for the tap. The end message starts a chain of routines: ShowEnd fades the background in,
 * ShowText scrolls the words, and EndWords lets the player go on. Zone and channel are only
 * carried through to the next window.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A new player's first two minutes: a staged battle in which he taps once, and the closing words that lead him to his own name.
/// </summary>
public sealed class prologueVelkUIManager : UIManager
{
    private const string Hero = "zhaoyun";
    private const float AppearSeconds = 1.2f,
        ScrollSeconds = 10,
        ScrollFrom = 15,
        ScrollTo = 306,
        OutOfSight = -240;

    /// <summary>
    /// Buttons of the hero's units, added as the units appear and looked up by unit when one is
    /// hurt or vanishes.
    /// </summary>
    private readonly List<VelkFightWuJiang> fightWuJiangs = [];

    /// <summary>The closing words as they scroll up.</summary>
    private Routine? rising;
    private SceneObject battleWindow = null!,
        wuJiangParent = null!,
        endWindow = null!,
        hintObj = null!,
        back = null!,
        skip = null!;
    private Label content = null!,
        continueLabel = null!;
    private Picture background = null!;
    private UI3DFX fx = null!;
    private string? zone,
        channel;

    public override string VelkgroupName => "prologue";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        battleWindow = Objects[0];
        wuJiangParent = Objects[1];
        endWindow = Objects[2];
        hintObj = Objects[3];
        back = Objects[4];
        skip = Child<SceneObject>("SkipBtn")!;
        content = Labels[0];
        continueLabel = Labels[1];
        background = Textures[0];
        fx = Effects[0];
        // Each of these is switched on by the step that needs it. The parent of the buttons is not
        // among them, as Update moves it in and out of sight instead.
        foreach (var later in new[] { battleWindow, endWindow, back, content.Object, continueLabel.Object, hintObj })
            later.ActiveSelf = false;
    }

    public override void VelkDoActive()
    {
        // These have to be in place before the level starts, or its first messages, such as the
        // one that shows the battle window, would be missed.
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierCreate, AddPerson);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierVanish, PersonVanish);
        MsgCenter.instance.Subscribe(MsgDef.Notify_DecreaseBlood, DecreaseBlood);
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, LevelLoaded);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PrologueEnd, PrologueEnd);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PrologueSkillReady, SkillReady);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PrologueSkillReleased, SkillReleased);
    }

    public static WindowCall With(string zone, string channel) => new("ui_win_prologue", [zone, channel]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        zone = pars.ElementAtOrDefault(0) as string;
        channel = pars.ElementAtOrDefault(1) as string;
        onFinished();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        VelkBattleLoading.instance.VelkResetShow(() =>
        {
            // Loading may outlast the window; then the loading screen is taken away and no battle
            // starts.
            if (Closed)
                VelkBattleLoading.instance.VelkHide();
            else
                Start(StartBattle());
        });
    }

    public override void VelkDoEnable() => AudioManager.instance.PlayBg("music_login", true, 2, 1);

    public override void VelkDoDisable() => Object.ActiveSelf = false;

    public override void VelkDeActive()
    {
        BattleEndManager.LeaveField();
        UnitMarks.Clear();
        // The fight may have been left while it waited for the tap.
        Utils.SetTimeScale(1);
    }

    /// <summary>Who clicks before the closing words stand there gets them at once; only the next click leads on.</summary>
    public void Onbackground1VelkClick(SceneObject sender)
    {
        // Until the scrolling has begun rising is null, so a click that early does nothing.
        if (continueLabel.Object.ActiveSelf)
            OnSkipBtnVelkClick(sender);
        else if (rising != null)
            EndWords();
    }

    // Closing the window recycles the level, with its script and everybody who waits in the wings.
    public void OnSkipBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(
            Object,
            () =>
            {
                // The manager is asked for only when the callback runs. Zone or channel may be
                // null here; the naming window then opens without announcing the role.
                var start = UIController.instance.uiManager!;
                start.VelkShowWindow(start.Object, nicknameVelkUIManager.With(zone, channel), true, null);
            }
        );

    /// <summary>The guide asks by name whether it may point at the general's button.</summary>
    public bool ShowZhangfei(SceneObject control) => VelkFightWuJiang.IsReadyOn(control);

    // The button comes into the picture for the one scene in which it is needed.
    protected override void Update()
    {
        // A dialogue has a button of its own that skips.
        skip.ActiveSelf = !(VelkUIDialog.instance is { Exists: true, isDialoging: true });
        // Both phases belong to the one pattern after "is", so neither counts without a living
        // level.
        bool needed =
            LevelBehaviour.instance.IsAlive()
            && LevelBehaviour.instance.SpecPhase is ProloguePhase.Fight or ProloguePhase.SkillReleased;
        // Each frame covers three tenths of the way that is left: from -240 towards 0 the height
        // goes to -168, then to -117.6, fast at first and slower near the goal.
        wuJiangParent.LocalPosition = new(0, float.Lerp(wuJiangParent.LocalPosition.Y, needed ? 0 : OutOfSight, 0.3f), 0);
    }

    private static IEnumerator StartBattle()
    {
        yield return null;
        LevelBehaviour.instance.StartPrologueLevel();
    }

    private void LevelLoaded(object? obj)
    {
        BattleCamera.instance.Open(false);
        battleWindow.ActiveSelf = true;
        if (VelkNewGuideController.instance.IsAlive())
            VelkNewGuideController.instance.ChangeWindow(this);
        // The level begins only now that the battle window is visible and the guide knows which
        // window it works on.
        LoadedLevel.Of(obj).Begin();
    }

    private void AddPerson(object? obj)
    {
        var unit = (Soldier)obj!;
        // A button is made only for a red boss whose object name contains the hero's name; other
        // soldiers pass without one.
        if (unit.Camp == Soldier.CampType.Red && unit.IsBoss && unit.Object.Name.Contains(Hero))
            fightWuJiangs.AddLeftwards(unit, wuJiangParent, startX: 0, inPrologue: true);
    }

    /// <summary>
    /// Most messages may concern soldiers without a button; Of gives null for them and nothing
    /// happens.
    /// </summary>
    private void PersonVanish(object? obj) => fightWuJiangs.Of((Soldier)obj!)?.VelkStop();

    private void DecreaseBlood(object? obj) => fightWuJiangs.Of(LifeChange.UnitOf(obj))?.VelkDecreaseBlood();

    private void SkillReady(object? obj) => hintObj.ActiveSelf = true;

    private void SkillReleased(object? obj) => hintObj.ActiveSelf = false;

    private void PrologueEnd(object? obj)
    {
        // The buttons stop at once, while the end picture waits another second.
        foreach (var button in fightWuJiangs)
            button.VelkStop();
        Start(ShowEnd());
    }

    private IEnumerator ShowEnd()
    {
        yield return Wait.Seconds(1);
        endWindow.ActiveSelf = true;
        Start(Utils.TimeLerp01(0.6f, true, part => background.Alpha = part, force01: true));
        // The words start from the callback of the effect, which may come when the window is
        // already closed.
        fx.Play(() =>
        {
            if (!Closed)
                Start(ShowText());
        });
    }

    private IEnumerator ShowText()
    {
        back.ActiveSelf = true;
        content.Object.ActiveSelf = true;
        Lift(0);
        // The fade takes 1.2 seconds and the scrolling starts after 0.2, so the words are still
        // appearing while they move.
        Start(Utils.TimeLerp01(AppearSeconds, true, part => content.Alpha = part, force01: true));
        yield return Wait.Seconds(0.2f);
        // Keeping the routine lets a click cut it short. Height follows time evenly: after 5 of
        // the 10 seconds it is 160.5, halfway between 15 and 306.
        rising = Start(Utils.TimeLerp01(ScrollSeconds, true, part => Lift(MyTween.Linear(ScrollFrom, ScrollTo, part))));
        yield return rising;
        EndWords();
    }

    /// <summary>
    /// Reached from a click or from the end of the scrolling. Running it twice does no harm, as it
    /// sets the same final height and shows the same label; that label is also what tells the click
    /// handler to lead on.
    /// </summary>
    private void EndWords()
    {
        Stop(rising);
        Lift(ScrollTo);
        continueLabel.Object.ActiveSelf = true;
    }

    private void Lift(float y) => content.Object.LocalPosition = content.Object.LocalPosition with { Y = y };
}
