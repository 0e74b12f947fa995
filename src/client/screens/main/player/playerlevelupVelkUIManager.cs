/*
 * Celebrates a new level with the old and new values, the rewards and at most one new feature,
 * then closes. VelkDoInitShow asks the server for all this, fills the window and starts a
 * coroutine that waits and then tries Close until it succeeds. A click on the background goes
 * through the same Close, and the closed flag they share makes sure that the window returns only
 * once. On the way out OfferGift may activate a gift for the level.
 */
using System.Collections;
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A small feast for a new level: what has grown, what it brings, and what is open now. It ends by itself, unless the player holds it.</summary>
public sealed class playerlevelupVelkUIManager : UIManager
{
    private const float StaysSeconds = 2,
        ReadingSeconds = 5,
        FirstReward = 0.3f,
        RewardGap = 0.12f;
    private const int LevelGift = 1,
        StaminaBesideCap = -190;

    private Label nowLevel = null!,
        nowPower = null!,
        nowWujiangLevel = null!,
        nextLevel = null!,
        nextPower = null!,
        nextWujiangLevel = null!;
    private Label gold = null!,
        silver = null!,
        power = null!,
        unlockTitle = null!;
    private Sprite unlockIcon = null!;
    private SceneObject unlock = null!,
        stamina = null!,
        generalCap = null!,
        uiFx = null!;
    private Widget edict = null!;
    /// <summary>
    /// Set in Close and never taken back.
    /// </summary>
    private bool closed;

    public override string VelkgroupName => "PlayerLevelUp";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        (nowLevel, nowPower, nowWujiangLevel) = (Labels[0], Labels[1], Labels[2]);
        (nextLevel, nextPower, nextWujiangLevel) = (Labels[3], Labels[4], Labels[5]);
        (gold, silver, power, unlockTitle) = (Labels[6], Labels[7], Labels[8], Labels[9]);
        (unlockIcon, unlock, uiFx) = (Sprites[0], Objects[0], Objects[1]);
        edict = Field<Sprite>("edict");
        (stamina, generalCap) = (Field<SceneObject>("stamina"), Field<SceneObject>("generalCap"));
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkgetPlayerLevelUp(
            new(),
            levelUp =>
            {
                LevelReport.Send();
                Show(levelUp);
                ShowUnlock(levelUp.unlocks.FirstOrDefault());
                onFinished();
                // Has to follow ShowUnlock, because whether the unlock is shown decides the time:
                // 5 seconds with a feature to read about, 2 without.
                Start(CloseByItself(unlock.ActiveSelf ? ReadingSeconds : StaysSeconds));
            },
            null
        );

    private void Show(VelkPlayerLevelUpInfo levelUp)
    {
        // A rise of less than 1 counts as 1, so the old level shown lies below the new one. Level
        // 12 with 3 levels gives 9 and 12; with 0 levels it gives 11 and 12.
        int before = levelUp.level - Math.Max(1, levelUp.levels);
        nowLevel.Text = $"{before}";
        nextLevel.Text = $"{levelUp.level}";
        ShowGeneralCap(Training.Cap(before), Training.Cap(levelUp.level));
        // The player's power is taken to hold the reward already, so the old value comes from
        // subtracting it: 150 with a reward of 50 shows 100 and 150. It doesn't go below 0.
        nowPower.Text = $"{Math.Max(0, Player.power - levelUp.powerReward)}";
        nextPower.Text = $"{Player.power}";
        float delay = FirstReward;
        foreach (
            var (label, count) in (ReadOnlySpan<(Label, int)>)
                [(gold, levelUp.yuanbaoReward), (silver, levelUp.yinbiReward), (power, levelUp.powerReward)]
        )
        {
            label.Text = $"x{count}";
            // The delay grows before it is used, so the three rewards get 0.42, 0.54 and 0.66.
            PopIn.Begin(label.Object.Parent!, delay += RewardGap);
        }
    }

    /// <summary>At first his generals may run ahead of him, and a level raises nothing for them.</summary>
    private void ShowGeneralCap(int before, int now)
    {
        nowWujiangLevel.Text = $"{before}";
        nextWujiangLevel.Text = $"{now}";
        generalCap.ActiveSelf = now > before;
        VelkButtonHelper.PlaceBeside(stamina, generalCap, StaminaBesideCap);
    }

    private void ShowUnlock(VelkLevelUpUnlock? myUnlock)
    {
        // Without an unlock this is a null of the nullable struct. The pattern below fails for
        // null too, so a missing feature and one that isn't announced both hide the box.
        var feature = myUnlock == null ? default(PlayerUnlock?) : new(myUnlock);
        unlock.ActiveSelf = feature is { IsAnnounced: true };
        if (!unlock.ActiveSelf)
            return;
        feature!.Value.ShowIcon(unlockIcon);
        unlockTitle.Text = Local("playerinfoUnclock", feature.Value.Name);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // Off and on, so that it plays from the beginning.
        uiFx.ActiveSelf = false;
        uiFx.ActiveSelf = true;
        foreach (var light in uiFx.GetBelow<UI3DFX>())
            light.Play();
    }

    public override void VelkDoAfterEnable()
    {
        SysDelegate.playUISound?.Invoke("sound_levelup");
        if (VelkShadow.instance.IsAlive())
            VelkShadow.instance.BindBackgroundClickAction(OncloseVelkClick);
    }

    private IEnumerator CloseByItself(float seconds)
    {
        var mouse = Input.Pointer;
        // The time counts from the coroutine's first step. After it, a touch anywhere or a moved
        // mouse over the edict still puts off the end, and then Close is tried once a frame until
        // it returns true. Close has to stand last in the condition, since it acts as soon as it
        // is asked.
        for (float start = Clock.Real; Clock.Real - start < seconds || IsHeld() || !Close(); )
            yield return null;

        // A mouse that only lies where it last pressed something reads nothing.
        bool IsHeld() =>
            Input.Touches.Count > 0
            || Input.Pointer != mouse && Pointer.Locate(edict.Object) is { } point && edict.Area.Contains(point);
    }

    /// <summary>
    /// The result is ignored: a click during the opening does nothing, and the coroutine closes the
    /// window later.
    /// </summary>
    public void OncloseVelkClick(SceneObject sender) => Close();

    /// <summary>False while the window can't close yet, since it still opens.</summary>
    private bool Close()
    {
        // Counts as a success, so that the coroutine ends after a click has closed the window.
        if (closed)
            return true;
        if (UIController.instance.IsShowingWindow)
            return false;
        // Set before the return starts, so that a further click can't start a second one.
        closed = true;
        VelkReturnBack(Object, OfferGift);
        return true;
    }

    /// <summary>Some levels bring an offer, which the main screen shows next.</summary>
    private static void OfferGift()
    {
        // The pattern fails for a missing gift as well as for one that was triggered before.
        if (Session.VelkInitConditionGift(LevelGift) is not { isTriiger: false } gift)
            return;
        // A condition that is no whole number brings no offer. With "10" the offer comes at level
        // 10 and above, not at 9.
        if (!int.TryParse(gift.condition, CultureInfo.InvariantCulture, out int level) || Player.Level < level)
            return;
        Session.VelkActiveConditionGift(gift.giftID, null);
        Session.VelkPlayerLevelGiftTrigger = true;
    }
}
