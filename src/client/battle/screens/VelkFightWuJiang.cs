using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general's button in a fight: his life, his rage, and the tap that lets his great skill loose.</summary>
public sealed class VelkFightWuJiang : CachedBehaviour
{
    public const string Asset = "ui_item_battlewujiang";
    private const float LeastLife = 0.0001f;

    private static readonly Color fallenColor = new(0.5f, 0.5f, 0.5f);

    private Sprite icon = null!,
        spHeadFrame = null!;
    private Slider blood = null!,
        nuqi = null!;
    private UI3DFX skillCanUsedFX = null!,
        clickFX = null!,
        interruptFX = null!;
    private SceneObject fireObj = null!;
    private SceneObject[] fires = [];

    // Seen with the effects, and also while time stands still.
    private SceneObject flare = null!,
        interruptMark = null!;
    private Soldier? soldier;
    private bool stopped,
        showFire,
        canPlaySkillFX = true;

    /// <summary>The speed of the game before the prologue froze it.</summary>
    private float timeScale = 1;

    /// <summary>A skill that was just asked for is still ready in that frame.</summary>
    private int releasedFrame = -1;

    public string wujiangId = "";

    public Soldier? VelkBindSoldier => soldier;
    public bool VelkAutoRelease { get; set; }

    /// <summary>The fight waits for the player's tap.</summary>
    public bool VelkIsPrologue { get; set; }

    /// <summary>A new button at its holder's origin; the asset has been loaded.</summary>
    public static VelkFightWuJiang Create(SceneObject holder)
    {
        var cell = ObjectCache.instance.CreateObject(Asset, createActive: true)!;
        Utils.MakeRelation(cell, holder, useTrans: false);
        return cell.GetOrAdd<VelkFightWuJiang>();
    }

    public static bool IsReadyOn(SceneObject control) => control.GetAbove<VelkFightWuJiang>()?.VelkisSkillReady() == true;

    /// <summary>A bar of rage is not drawn anew for less.</summary>
    public static bool IsVisibleChange(float shown, float now) => Math.Abs(shown - now) >= 0.02f || now == 1;

    protected override void Wake()
    {
        icon = Sprites[0];
        spHeadFrame = Sprites[1];
        blood = Sliders[0];
        nuqi = Sliders[1];
        skillCanUsedFX = Effects[0];
        clickFX = Effects[1];
        interruptFX = Effects[2];
        fireObj = Objects[0];
        fires = [Objects[1], Objects[2]];
        flare = Field<SceneObject>("flare");
        interruptMark = Field<SceneObject>("interruptMark");
        Clicks[0].onClick = VelkDoOnClick;
        MsgCenter.instance.Subscribe(MsgDef.Notify_ClickWujiang, OnUnitTapped);
        MsgCenter.instance.Subscribe(MsgDef.Notify_GradeUp, _ => ShowGrade());
        MsgCenter.instance.Subscribe(MsgDef.Notify_GradeClear, _ => ShowGrade());
    }

    protected override void OnDestroy()
    {
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Forget(this);
    }

    public void VelkInit(Soldier unit)
    {
        soldier = unit;
        wujiangId = unit.Object.Name;
        Medallion.Show(icon, wujiangId);
        Medallion.ShowFrame(spHeadFrame, unit.breakLevel);
        icon.Color = Color.White;
        blood.Value = Life;
        nuqi.Value = unit.MainSkillReadyRate;
        showFire = ResTableFullNameWrapper.GetItem("actor", wujiangId, "showfire") == "1";
        fireObj.ActiveSelf = showFire;
        ShowGrade();
    }

    /// <summary>Puts the button into play.</summary>
    public void VelkReset()
    {
        stopped = false;
        VelkDoReset();
        StartAnew(CanUseShowing(), nameof(CanUseShowing));
    }

    /// <summary>Takes it out of play: its general has fallen, or the fight is over.</summary>
    public void VelkStop()
    {
        stopped = true;
        VelkStopClickFX();
        VelkStopInterruptFX();
        icon.Color = fallenColor;
        nuqi.Value = 0;
        blood.Value = 0;
        ShowGrade();
    }

    /// <summary>Asks the unit itself what is left: not every change of life is told, a revival keeps its lethal blow quiet.</summary>
    public void VelkDecreaseBlood()
    {
        blood.Value = Life;
        if (Life <= LeastLife)
            VelkStop();
    }

    public bool VelkisSkillReady() => Soldier.Alive(soldier) && soldier!.IsMainSkillReady;

    public void VelkDoOnClick(SceneObject sender)
    {
        if (VelkAutoRelease || stopped)
            return;
        if (ActsByItself)
        {
            Hint(Local("battle_noOrders"));
            return;
        }
        if (!VelkisSkillReady())
            return;
        VelkPlayClickFX();
        if (WaitsForTap)
            Utils.SetTimeScale(timeScale);
        VelkReleaseSkill();
        if (VelkIsPrologue)
            LevelBehaviour.instance.releaseMainSkill();
    }

    // Rage that fills again later in the prologue must not freeze a scene in which no button is seen.
    private bool WaitsForTap => VelkIsPrologue && LevelBehaviour.instance.SpecPhase == ProloguePhase.Fight;

    /// <summary>In an arena no general waits for a tap.</summary>
    private bool ActsByItself => soldier!.AutoReleaseMainSkill;

    private float Life => (float)soldier!.Hp / soldier.TotalLife;

    private void OnUnitTapped(object? unit)
    {
        if (unit == soldier)
            VelkDoOnClick(Object);
    }

    // The messages don't say whose grade it is.
    private void ShowGrade()
    {
        foreach (var (index, fire) in fires.Index())
            fire.ActiveSelf = showFire && !stopped && index < soldier?.grade;
    }

    private IEnumerator CanUseShowing()
    {
        while (!stopped && Soldier.Alive(soldier))
        {
            if (!soldier!.IsMainSkillReady || ActsByItself)
                ShowRage(soldier.MainSkillReadyRate);
            else if (VelkAutoRelease)
                VelkReleaseSkill();
            else if (Clock.Frame != releasedFrame)
                ShowReady(soldier.CanInterruptEnemyMainSkillRightNow);
            yield return null;
        }
        stopped = true;
    }

    private void ShowRage(float rate)
    {
        VelkStopClickFX();
        VelkStopInterruptFX();
        if (IsVisibleChange(nuqi.Value, rate))
            nuqi.Value = rate;
    }

    private void ShowReady(bool interrupts)
    {
        nuqi.Value = 1;
        if (interrupts)
            VelkPlayerInterruptFX();
        else
            VelkStopInterruptFX();
        VelkPlayClickFX();
        if (canPlaySkillFX)
            VelkPlaySkillCanUsedFX();
        canPlaySkillFX = false;
    }

    private void VelkReleaseSkill()
    {
        soldier!.TryReleaseMainSkill();
        releasedFrame = Clock.Frame;
        VelkDoReset();
        if (VelkIsPrologue)
            MsgCenter.instance.Broadcast(MsgDef.Notify_PrologueSkillReleased);
    }

    private void VelkDoReset()
    {
        nuqi.Value = 0;
        canPlaySkillFX = true;
        VelkStopClickFX();
        VelkStopInterruptFX();
    }

    private void VelkPlaySkillCanUsedFX()
    {
        skillCanUsedFX.Play();
        if (!WaitsForTap)
            return;
        timeScale = Clock.Scale;
        Utils.SetTimeScale(0);
        MsgCenter.instance.Broadcast(MsgDef.Notify_PrologueSkillReady);
    }

    private void VelkPlayClickFX()
    {
        if (Switch(flare, clickFX, true))
            MsgCenter.instance.Broadcast(MsgDef.Notify_IfCanUseMainSkill, new object[] { soldier!, true });
    }

    private void VelkStopClickFX()
    {
        if (Switch(flare, clickFX, false) && soldier != null)
            MsgCenter.instance.Broadcast(MsgDef.Notify_IfCanUseMainSkill, new object[] { soldier, false });
    }

    private void VelkPlayerInterruptFX() => Switch(interruptMark, interruptFX, true);

    private void VelkStopInterruptFX() => Switch(interruptMark, interruptFX, false);

    /// <summary>False when it was so already.</summary>
    private static bool Switch(SceneObject mark, UI3DFX effect, bool on)
    {
        if (mark.ActiveSelf == on)
            return false;
        mark.ActiveSelf = on;
        if (on)
            effect.Play();
        else
            effect.Stop();
        return true;
    }
}

public static class GeneralButtons
{
    extension(List<VelkFightWuJiang> buttons)
    {
        /// <summary>Null for a unit that has none.</summary>
        public VelkFightWuJiang? Of(Soldier unit)
        {
            foreach (var button in buttons)
                if (button.VelkBindSoldier == unit)
                    return button;
            return null;
        }

        /// <summary>For a general who has just entered: his button stands left of the others, and is in play at once.</summary>
        public void AddLeftwards(Soldier general, SceneObject holder, float startX, bool inPrologue)
        {
            const float Step = 120;
            ObjectCache.instance.DoCacheAsset(false, null, VelkFightWuJiang.Asset, null);
            var button = VelkFightWuJiang.Create(holder);
            button.VelkIsPrologue = inPrologue;
            button.VelkInit(general);
            button.Object.LocalPosition = new(startX - Step * buttons.Count, 0, 0);
            button.VelkReset();
            buttons.Add(button);
        }
    }
}
