/*
 * Runs the horse hunt, for one horse or ten, from the click to the cards that show the finds.
 * VelkDoHuntHorse checks gold and starts OpenGate, which plays the gate and then sends the
 * request. Hunted takes the reply and either deals the cards through VelkShowHorse or brings the
 * pasture back. isBusy refuses new hunts and background clicks during both animations. Prices and
 * the time of the next free hunt sit in myInitResp, which VelkDoLoad renews on opening, on reload
 * and after each reply.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The pasture on which horses are hunted, one at a time or ten.</summary>
public sealed class hunthorseVelkUIManager : BaseVelkUIManager
{
    /// <summary>
    /// The ten cards take the object slots 4 to 13, which is why joy follows at 14. Changing either
    /// number shifts the slots read after them.
    /// </summary>
    private const int Ten = 10,
        FirstOfTen = 4;
    private const string color = "ffdf7f",
        Fanfare = "sound_choujiang";

    private SceneObject huntObj = null!,
        continueObj = null!,
        hei = null!,
        joy = null!,
        goMoney = null!,
        free = null!;
    private VelkHuntHorseItemProp one = null!;
    private VelkHuntHorseItemProp[] ten = [];
    private Label huntAgain = null!,
        money = null!,
        tenmoney = null!,
        nextBestLabel = null!,
        freeTime = null!;
    private PaddockGate gate = null!;

    private VelkHuntHorseInitResp myInitResp = new();
    private int huntCount = 1;
    /// <summary>
    /// Kept beyond the reply so that VelkdoUnhide can deal the same finds again.
    /// </summary>
    private List<VelkHuntHorseRespItem> found = [];
    private Action? backAction;

    /// <summary>From the click until the request has gone, and while the cards turn up.</summary>
    private bool isBusy;

    public override string VelkgroupName => "hunhorse";

    private bool isFree => myInitResp.nextFreeTime <= 0;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        Object.Add<FullPainting>();
        huntObj = Objects[0];
        continueObj = Objects[1];
        hei = Objects[2];
        one = Objects[3].Add<VelkHuntHorseItemProp>();
        ten = CellsAt<VelkHuntHorseItemProp>(FirstOfTen, Ten);
        joy = Objects[14];
        goMoney = Objects[15];
        free = Objects[16];
        gate = Objects[17].Add<PaddockGate>();
        huntAgain = Labels[0];
        money = Labels[1];
        tenmoney = Labels[2];
        nextBestLabel = Labels[3];
        freeTime = Labels[4];
    }

    public override void VelkDoActive()
    {
        if (BattleCamera.instance.IsAlive())
            BattleCamera.instance.Close();
    }

    public static WindowCall With(Action? onBack) => new("ui_win_hunthorse", [onBack]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        backAction = pars.FirstOrDefault() as Action;
        VelkHideSuccess();
        VelkDoLoad();
        // onFinished waits for the two sounds only. The offer asked for just above may arrive
        // before or after the window is ready.
        WithAssets(onFinished, Fanfare, PaddockGate.Hooves);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Play(Effects[0]);
        Play(Effects[1]);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        AudioManager.instance.PlayMainMusic();
        // Hiding the window stops its routines, so the free-hunt clock has to be started at each
        // enabling.
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    /// <summary>The gold store can be opened while cards turn up. It hides this window, and what is hidden stops.</summary>
    public override void VelkdoUnhide()
    {
        // A dealing routine cut short never reached the line that clears isBusy, so the flag tells
        // that cards are still owed. They are hidden and dealt again from the first, since a
        // stopped routine can't go on midway.
        if (!isBusy)
            return;
        VelkHideSuccess();
        Start(VelkShowHorse());
    }

    public override void VelkAfterReloadValue() => VelkDoLoad();

    public override void VelkDeActive()
    {
        FXManager.instance.HaltAll();
        if (VelkUI3DHelper.instance.IsAlive())
            VelkUI3DHelper.instance.RecycleAll();
        LightmapWrapper.Clear();
    }

    private void VelkDoLoad() =>
        Session.VelkInitHuntHorseResp(offer =>
        {
            // A null offer keeps the previous one, so the prices shown and charged stay as they
            // were.
            myInitResp = offer ?? myInitResp;
            money.Text = $"{myInitResp.money}";
            tenmoney.Text = $"{myInitResp.tenMoney}";
            nextBestLabel.Text = Local("hunthorse_nextBest", color, myInitResp.nextBest);
            VelkShowFree();
        });

    private IEnumerator ShowTime()
    {
        while (true)
        {
            VelkShowFree();
            yield return Wait.Seconds(1);
        }
    }

    private void VelkShowFree()
    {
        free.ActiveSelf = isFree;
        goMoney.ActiveSelf = freeTime.Object.ActiveSelf = !isFree;
        VelkShowTimeEx();
    }

    private void VelkShowTimeEx()
    {
        freeTime.Text = Local("hunthorse_freeIn", Durations.HoursOfDay(myInitResp.nextFreeTime));
    }

    private void VelkHideSuccess()
    {
        joy.ActiveSelf = continueObj.ActiveSelf = hei.ActiveSelf = false;
        foreach (var card in ten.Append(one))
            card.Object.ActiveSelf = false;
    }

    // ---- hunting ----

    /// <summary>The guide never points at a hunt that costs gold.</summary>
    public bool ShowHintFree(SceneObject? target) => isFree;

    /// <summary>
    /// Only the single hunt can be free, and it then asks CheckGold for 0. Ten at once use the full
    /// tenMoney even while a free hunt is waiting.
    /// </summary>
    public void OngoldhunthorseVelkClick(SceneObject sender) => VelkDoHuntHorse(isFree ? 0 : myInitResp.money, 1);

    public void OngoldhunthorsetenVelkClick(SceneObject sender) => VelkDoHuntHorse(myInitResp.tenMoney, Ten);

    public void OnhuntagainVelkClick(SceneObject sender)
    {
        if (huntCount == 1)
            OngoldhunthorseVelkClick(sender);
        else
            OngoldhunthorsetenVelkClick(sender);
    }

    private void VelkDoHuntHorse(int price, int count)
    {
        if (isBusy || !TopBar.CheckGold(price))
            return;
        VelkHideSuccess();
        // Must be set before OpenGate starts, which sends it with the request. It also tells
        // Hunted which label to show and the repeat button which hunt to run.
        huntCount = count;
        Start(OpenGate());
    }

    private IEnumerator OpenGate()
    {
        isBusy = true;
        VelkLoading.instance.ShowCollider();
        // The wait lasts about one second, 0.7 for the rattling and 0.3 for the opening. The
        // collider and isBusy are both held for that long.
        yield return Start(gate.BurstOpen());
        VelkLoading.instance.HideCollider();
        isBusy = false;
        PublisherReports.SpendsGold(huntCount == 1 ? myInitResp.money : myInitResp.tenMoney, $"GoldHuntHorse_{huntCount}");
        Session.DoHuntHorse(huntCount, Hunted, ShowPasture);
    }

    /// <summary>
    /// Gold, offer and hint are refreshed whatever the result. Success deals the cards and leaves
    /// the pasture hidden, while any other result brings it back, with a message added when the
    /// stable is full.
    /// </summary>
    private void Hunted(VelkHuntHorseResp reply)
    {
        TopBar.UpdateValue();
        VelkDoLoad();
        LoadHint();
        if (reply.type == VelkHuntHorseResp.Result_success)
        {
            huntAgain.Text =
                huntCount > 1
                    ? Local("hunthorseanotherten", myInitResp.tenMoney)
                    : Local("hunthorseanotherone", myInitResp.money);
            found = reply.items;
            Start(VelkShowHorse());
            return;
        }
        ShowPasture();
        if (reply.type == VelkHuntHorseResp.Result_full)
            Hint(Local("unloadhorse_2"));
    }

    private IEnumerator VelkShowHorse()
    {
        isBusy = true;
        huntObj.ActiveSelf = false;
        hei.ActiveSelf = joy.ActiveSelf = true;
        SysDelegate.playUISound?.Invoke(Fanfare);
        // Zip stops at the shorter side, so cards without a find stay hidden. A single find goes
        // to the one card, several go to the row of ten.
        foreach (var (card, item) in (found.Count > 1 ? ten : [one]).Zip(found))
        {
            card.Object.ActiveSelf = true;
            card.VelkBindValue(item);
            yield return Start(ShowHorseFX(card));
            // The pause falls between cards only, so the continue button follows the last one at
            // once. Ten different finds take about 2.9 seconds: ten times 0.2 for the cards and
            // nine times 0.1 between them.
            if (item != found[^1])
                yield return Wait.Seconds(0.1f);
        }
        continueObj.ActiveSelf = true;
        isBusy = false;
    }

    private static IEnumerator ShowHorseFX(VelkHuntHorseItemProp card) =>
        Flourishes.Over(0.2f, part => card.Object.LocalScale = new(MyTween.EaseOutBack(0.8f, 1, part)));

    /// <summary>
    /// The gate is shut here as well, because BurstOpen leaves its leaves narrow and the light on.
    /// </summary>
    private void ShowPasture()
    {
        VelkHideSuccess();
        huntObj.ActiveSelf = true;
        gate.Shut();
    }

    public void OnbackgroundVelkClick(SceneObject sender)
    {
        if (!isBusy)
            ShowPasture();
    }

    public override void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, backAction);

    /// <summary>Leads to the general from whose horses he came, if he did.</summary>
    public void OnequiphorseVelkClick(SceneObject sender)
    {
        string? rider = null;
        // Windows of other types leave rider as it is, so a general's window anywhere among them
        // supplies the name, and the last one visited wins. With none, rider stays null.
        UIController.instance.tranverseEachWindow(window =>
            rider = (window as wujiangdetailVelkUIManager)?.General.name ?? rider
        );
        VelkChangeWindow(
            sender,
            wujiangdetailVelkUIManager.With(rider),
            true,
            () => (UIController.instance.uiManager as wujiangdetailVelkUIManager)?.HorseClick()
        );
    }
}

/// <summary>What a hunt has brought. A card with room for it shows a whole horse large.</summary>
public sealed class VelkHuntHorseItemProp : CachedBehaviour
{
    private const int Blue = 3;

    private static readonly Color[] glows = [Color.FromHex("6cb8ff"), Color.FromHex("d08cff"), Color.FromHex("ffb040")];

    public void VelkBindValue(VelkHuntHorseRespItem item)
    {
        bool isFodder = item.name.StartsWith("forage", StringComparison.Ordinal),
            isHorse = item.name.StartsWith("horse_", StringComparison.Ordinal);
        // Fodder keeps its name. For the rest the last part after an underscore picks the horse: a
        // name ending in _7 is shown as horse_7, and horse_7 comes out unchanged. This lets a find
        // that is not a whole horse borrow that horse's face and quality.
        string shown = isFodder ? item.name : "horse_" + item.name.Split('_')[^1];
        var (glow, figure) = (Sprites[2], Sprites[3]);
        new ItemFace(Sprites[0], Sprites[1]).Show(shown);
        Labels[0].Text = Local("hunthorse_found", VelkDropHelper.VelkDropTitle(item.name), item.count);
        Objects[0].ActiveSelf = !isFodder && !isHorse;
        Objects[1].ActiveSelf = !isHorse;
        figure.Object.ActiveSelf = isHorse;
        if (isHorse)
            figure.Name = VelkHorseTbl.Figure(shown);
        int quality = VelkDropHelper.VelkDropColor(shown);
        glow.Object.ActiveSelf = isHorse && quality >= Blue;
        if (glow.Object.ActiveSelf)
            glow.Color = glows[quality - Blue];
    }
}

/// <summary>The two leaves of the paddock's gate, each hung by its outer edge, and the light behind them.</summary>
internal sealed class PaddockGate : CachedBehaviour
{
    public const string Hooves = "sound_skill_horses";

    private const float WideOpen = 0.12f;

    public IEnumerator BurstOpen()
    {
        // A hunt repeated from the cards does not pass through ShowPasture, so the leaves may
        // still stand open from the last time.
        Shut();
        SysDelegate.playUISound?.Invoke(Hooves);
        // The rattle grows with part and never narrows a leaf by more than 12 percent. The sine
        // runs from 0 to 16, a little over five half waves, which makes about five shakes.
        yield return Start(Flourishes.Over(0.7f, part => Swing(1 - 0.12f * part * MathF.Abs(MathF.Sin(part * 16)))));
        // The light comes on before the leaves part, so that it is there to be seen through the
        // widening gap.
        Objects[2].ActiveSelf = true;
        yield return Start(Flourishes.Over(0.3f, part => Swing(MyTween.EaseOutCubic(1, WideOpen, part))));
    }

    public void Shut()
    {
        Swing(1);
        Objects[2].ActiveSelf = false;
    }

    /// <summary>
    /// Only the width changes. At 1 the leaves are closed, and at WideOpen each keeps 12 percent of
    /// its width.
    /// </summary>
    private void Swing(float width) => Objects[0].LocalScale = Objects[1].LocalScale = new(width, 1, 1);
}
