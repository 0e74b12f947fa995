/*
 * Sells silver for gold with a tree that is shaken before the results appear. The buttons call
 * BuySilver of the base SilverScreen, and the overrides here supply the shaking, the drawing and
 * the top-up window. Shake blocks input and hands a callback to MoneyTree, which runs it from
 * Update once the swing is over. ShowResults then shows either one floating result or a list of
 * ten with its total. HideResults clears both displays and has to come before a new one is shown.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The money tree.</summary>
public sealed class buysilverVelkUIManager : SilverScreen
{
    private const float waitTime = 0.5f,
        moveTime = 0.5f,
        Rise = 230,
        RowGap = 0.08f;

    private SceneObject goSuccess = null!,
        goTenSuccess = null!,
        oneSilver = null!;
    private VelkBuySilverResultItem result = null!;
    private VelkBuySilverResultList resultList = null!;
    private MoneyTree tree = null!;
    /// <summary>
    /// Where the coin lies by design. It is read in VelkInitOther, before any animation moves the
    /// coin, and HideResults puts the coin back there.
    /// </summary>
    private Vector3 coinRest;
    /// <summary>
    /// True while this window holds the loading collider, so that Unblock releases it once for each
    /// time it was taken.
    /// </summary>
    private bool blocksInput;

    public override string VelkgroupName => "buySilver";

    private Label totalSilver => Labels[6];
    private Label perPrice => Labels[7];
    private Button btnBuy => Buttons[0];
    private Button btntenBuy => Buttons[1];

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        (lbNum, lbPrice, lbTips, oldlbPrice, newlbPrice) = (Labels[0], Labels[1], Labels[2], Labels[4], Labels[5]);
        (goSuccess, goTenSuccess, oneSilver) = (Objects[0], Objects[2], Objects[5]);
        result = Objects[3].Add<VelkBuySilverResultItem>();
        resultList = Objects[4].Add<VelkBuySilverResultList>();
        tree = Child<SceneObject>("spine/yaoqianshu/yaoqianshu").Add<MoneyTree>();
        coinRest = oneSilver.LocalPosition;
    }

    public static WindowCall With(Action? onUpdate) => new("ui_win_buysilver", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        HideResults();
        Open(onFinished, "ui_item_buySilverResult");
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        SysDelegate.showMainScene?.Invoke(true);
        Field<UI3DFX>("glitter").Play();
    }

    /// <summary>
    /// The window can go away in mid-swing, and without this the collider would go on blocking
    /// input.
    /// </summary>
    public override void VelkDeActive() => Unblock();

    protected override void VelkBindValue()
    {
        base.VelkBindValue();
        // Copies the label that the base has just filled, so the base call has to come first.
        perPrice.Text = lbPrice.Text;
    }

    protected override void DrawButtons(bool once, bool tenTimes)
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnBuy, once, true);
        VelkButtonHelper.VelkSetButtonEnabledOrange(btntenBuy, tenTimes, true);
    }

    protected override void OpenTopUp() => VelkTransTo(Object, TopUpWindow, true, null);

    public void OnBuyBtnVelkClick(SceneObject sender) => BuySilver(1);

    public void OnBuyTenBtnVelkClick(SceneObject sender) => BuySilver(Ten);

    public void OnStretchVelkClick(SceneObject sender) => HideResults();

    protected override void Shake(Action then)
    {
        blocksInput = true;
        VelkLoading.instance.ShowCollider();
        var rain = Field<UI3DFX>("rain");
        // Stopped first so that the effect starts from its beginning even if the last rain is
        // still falling.
        rain.Stop();
        rain.Play();
        tree.Shake(() =>
        {
            Unblock();
            // The swing may outlast the window. The input is released in either case, but the
            // results are skipped once it is closed.
            if (!Closed)
                Act(then);
        });
    }

    private void Unblock()
    {
        if (blocksInput)
            VelkLoading.instance.HideCollider();
        blocksInput = false;
    }

    // ---- what fell ----

    protected override void ShowResults(List<VelkBuySilverResult> results)
    {
        HideResults();
        // A single purchase reads results[0], so its list must not be empty.
        if (Counts < Ten)
        {
            Start(DoShowFloatView(), nameof(DoShowFloatView));
            goSuccess.ActiveSelf = true;
            result.VelkValue = results[0];
        }
        else
            ShowTen(results);
        TopBar.UpdateValue();
    }

    private void ShowTen(List<VelkBuySilverResult> results)
    {
        goTenSuccess.ActiveSelf = true;
        resultList.UpdateList(results, results.Count - 1, false);
        // The cast makes the sum 64 bits wide: ten results of 300,000,000 add up to 3,000,000,000,
        // more than an int can hold.
        totalSilver.Text = results.Sum(static one => (long)one.addSilver).ToString();
        var rows = resultList.VelkItems;
        // Rows pop in one after another, 0.08 seconds apart. With ten rows the last starts at 0.72
        // seconds, and the log below follows at 0.8.
        for (int i = 0; i < rows.Length; i++)
            PopIn.Begin(rows[i], i * RowGap);
        PopIn.Begin(Field<SceneObject>("joylog"), rows.Length * RowGap);
    }

    private IEnumerator DoShowFloatView()
    {
        oneSilver.LocalPosition = coinRest with { Y = 0 };
        oneSilver.Jump();
        yield return Wait.Seconds(waitTime);
        // Moves by elapsed time and not by frame count, so the speed doesn't depend on the frame
        // rate. After 0.25 of the 0.5 seconds, Y is 230 * 0.25 / 0.5 = 115.
        for (float start = Clock.Real; Clock.Real - start < moveTime; )
        {
            oneSilver.LocalPosition = coinRest with { Y = Rise * (Clock.Real - start) / moveTime };
            yield return null;
        }
        goSuccess.ActiveSelf = false;
        oneSilver.LocalPosition = coinRest;
    }

    private void HideResults()
    {
        // Stopped before the coin is put back, or the running animation would move it again. The
        // name has to match the one given to Start.
        Stop(nameof(DoShowFloatView));
        goSuccess.ActiveSelf = goTenSuccess.ActiveSelf = false;
        oneSilver.LocalPosition = coinRest;
    }
}

/// <summary>Sways about its foot, gently by itself and wildly when it is shaken.</summary>
public sealed class MoneyTree : Component
{
    private const float Seconds = 0.8f,
        Breeze = 0.5f,
        Wildest = 5.5f;

    /// <summary>
    /// Clock time of the last shake, which counts only while onCalm is set.
    /// </summary>
    private float shaken;
    private Action? onCalm;

    /// <summary>
    /// A second call during a swing starts it over and replaces the first callback, which then
    /// doesn't run.
    /// </summary>
    public void Shake(Action then)
    {
        shaken = Clock.Real;
        onCalm = then;
    }

    protected override void Update()
    {
        // Without a shake, part is 1 and both sines below are practically zero, which leaves the
        // breeze alone. Halfway through a shake part is 0.5, and wild is 5.5 * 1 * -1 = -5.5. The
        // first sine lets the swing grow and fade, and the second swings it to and fro.
        float part = onCalm == null ? 1 : Math.Min(1, (Clock.Real - shaken) / Seconds);
        float wild = Wildest * MathF.Sin(part * MathF.PI) * MathF.Sin(part * 7 * MathF.PI);
        Object.LocalAngles = new(0, 0, Breeze * MathF.Sin(Clock.Real * 1.3f) + wild);
        if (part < 1 || onCalm is not { } then)
            return;
        // Cleared before the call, so that a callback which shakes the tree again doesn't lose its
        // new callback.
        onCalm = null;
        then();
    }
}

public sealed class VelkBuySilverResultList : VelkListBase<VelkBuySilverResult>
{
    protected override string PrefabName => "ui_item_buySilverResult";
    protected override Type ItemType => typeof(VelkBuySilverResultItem);
}

public sealed class VelkBuySilverResultItem : VelkListItemBase<VelkBuySilverResult>
{
    private Label Addsilver => Labels[0];
    private Label yuanbaoLabel => Labels[1];
    private Label baojiLabel => Labels[2];

    protected override void VelkDoBindValue(VelkBuySilverResult result)
    {
        Addsilver.Text = result.addSilver.ToString();
        yuanbaoLabel.Text = result.gold.ToString();
        baojiLabel.Object.ActiveSelf = result.multiple > 1;
        baojiLabel.Text = Local("buysliver_crit", result.multiple);
    }
}
