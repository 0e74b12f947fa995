/*
 * Gathers a target for each of four aptitudes, a number of refinings and the wish to stop at
 * awakening, then passes them to StartQuickConsise once the player has confirmed. Targets are read
 * from LocalPrefs on showing and written back by Remember, both on confirming and on closing. In
 * AptitudeTarget, slider, buttons and tick all end in Write, which keeps value, tick and label in
 * step.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Sets up a run of refinings, which the general's window then makes.</summary>
public sealed class horseconciseVelkUIManager : UIManager
{
    private const int MostRefinings = 1000,
        UsualRefinings = 10;

    /// <summary>
    /// The order is binding: index i picks the saved setting, the cell, MaxAptitudes[i] and the
    /// place in the arguments of StartQuickConsise.
    /// </summary>
    private static readonly string[] settings = ["lifequality", "phyquality", "magquality", "critquality"];

    private AptitudeTarget[] targets = [];
    private SceneObject autoawakeToggle = null!,
        autoawakeTick = null!;
    private Label awakeLabel = null!,
        about = null!;
    private TextInput countInput = null!;
    private bool isAutoAwake;

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        targets = CellsAt<AptitudeTarget>(0, settings.Length);
        autoawakeToggle = Objects[4];
        autoawakeTick = Objects[5];
        awakeLabel = Labels[0];
        about = Labels[1];
        countInput = Inputs[0];
        countInput.Changed += LimitCount;
    }

    public static WindowCall With(VelkWuJiang general) => new("ui_win_horseconcise", [general]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var horse = (pars.FirstOrDefault() as VelkWuJiang)?.horse ?? new();
        autoawakeToggle.ActiveSelf = !horse.isAwake;
        // This can clear the flag but never set it. An awake horse hides the toggle, so a tick
        // left standing could not be taken away by hand.
        isAutoAwake &= !horse.isAwake;
        VelkBindIsAwakeSetting();
        awakeLabel.Text = Local(horse.isAwake ? "horseconcise_awake2" : "horseconcise_awake1");
        for (int i = 0; i < targets.Length; i++)
            targets[i].Show(LocalPrefs.GetInt(settings[i]), horse.MaxAptitudes[i]);
        countInput.Text = $"{UsualRefinings}";
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OncloseBtnVelkClick);

    private void LimitCount(string text)
    {
        // Parsing as long lets numbers beyond the int range be cut down too: 5000 becomes 1000 and
        // -3 becomes 0. Text that is no number is left for the check on confirming. Writing only
        // when the value differs ends the round if the new text raises Changed again.
        if (long.TryParse(text, out long count) && Math.Clamp(count, 0, MostRefinings) is var allowed && allowed != count)
            countInput.Text = $"{allowed}";
    }

    private void Remember()
    {
        foreach (var (setting, target) in settings.Zip(targets))
            LocalPrefs.SetInt(setting, target.Value);
    }

    public void OnautoawakeselectBtnVelkClick(SceneObject sender)
    {
        isAutoAwake = !isAutoAwake;
        VelkBindIsAwakeSetting();
    }

    private void VelkBindIsAwakeSetting()
    {
        autoawakeTick.ActiveSelf = isAutoAwake;
        about.Text = Local(isAutoAwake ? "horseconcise_untilAwake" : "horseconcise_targets");
    }

    public void OnsureBtnVelkClick(SceneObject sender)
    {
        Remember();
        // LimitCount lets 0 and unreadable text stand while the player types, so both are turned
        // back here.
        if (!int.TryParse(countInput.Text, out int count) || count == 0)
        {
            countInput.Focus();
            return;
        }
        int[] wanted = [.. targets.Select(target => target.Value)];
        // Such a run would end before it has begun.
        if (!GrowthDesk.Demand(isAutoAwake || wanted.Any(target => target > 0), "horseconcise_noTarget"))
            return;
        string question = Local("horseconcise_hint", count);
        ConfirmLoss(question, () => VelkReturnBack(sender, Begin));

        void Begin() =>
            (UIController.instance.uiManager as wujiangdetailVelkUIManager)?.StartQuickConsise(
                count,
                wanted[0],
                wanted[1],
                wanted[2],
                wanted[3],
                isAutoAwake
            );
    }

    public void OncloseBtnVelkClick(SceneObject sender)
    {
        Remember();
        VelkReturnBack(sender, null);
    }
}

/// <summary>How high one aptitude is to get. Taking its tick away takes the target with it.</summary>
internal sealed class AptitudeTarget : CachedBehaviour
{
    private Slider slider = null!;
    private Label count = null!;
    private SceneObject tick = null!;
    private int most;

    public int Value { get; private set; }

    protected override void Wake()
    {
        slider = Sliders[0];
        count = Labels[0];
        tick = Objects[0];
        // The slider reports a share of the maximum: 0.5 of 80 gives 40. Write is called instead
        // of Set, which would move the slider from within its own event.
        slider.Changed += part => Write((int)Math.Round(part * most));
        Clicks[0].onClick = _ => FlipTick();
        Clicks[1].onClick = _ => Set(Value - 1);
        Clicks[2].onClick = _ => Set(Value + 1);
    }

    /// <summary>A target that was set for a better horse could never be met by this one.</summary>
    public void Show(int target, int maximum)
    {
        most = maximum;
        // Zero is a position as well, so a maximum of 5 needs six steps.
        slider.Steps = most + 1;
        Set(target);
    }

    private void FlipTick()
    {
        if (tick.ActiveSelf)
            Set(0);
        else
            tick.ActiveSelf = true;
    }

    private void Set(int target)
    {
        // The clamp stops the plus and minus buttons at either end. With a maximum of 0 the
        // division is by 1, and otherwise 30 of 120 puts the slider at 0.25.
        target = Math.Clamp(target, 0, most);
        slider.Value = (float)target / Math.Max(1, most);
        Write(target);
    }

    private void Write(int target)
    {
        Value = target;
        tick.ActiveSelf = target > 0;
        count.Text = $"[ffdf7f]{target}[e2c9b7]/{most}[-]";
    }
}
