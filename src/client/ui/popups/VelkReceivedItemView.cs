/*
 * Presents received rewards in a pop-up and leads on to a store when one of them is that store's
 * money. Open reuses the object that the caller kept or loads a new one; both ways end in
 * VelkShow, which picks one of two lists, fills it, fits the ground to it and starts the effects.
 * The list class below measures how much room its rewards leave, and Fit reads that. Closing only
 * hides the object, so it can be shown again until it is destroyed.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Shows what the player has just received. The screen that grants it keeps the pop-up and shows it again later.</summary>
public sealed class VelkReceivedItemView : CachedBehaviour
{
    private const string Asset = "ui_win_receiveditemview",
        Cell = "ui_item_receiveditem",
        Group = "receiveditemview";

    // So many fight souls have a list of their own.
    private const int ManySouls = 5;

    private const float NarrowestGround = 640,
        GroundMargins = 160;

    private Panel panel = null!;
    private VelkReceivedItemScrollList itemList = null!,
        fightSoulList = null!;
    private OnClickWrapper sureBtnVelkClick = null!,
        storeBtnVelkClick = null!;
    private UI3DFX leftFX = null!,
        rightFX = null!;
    private SceneObject skeleton = null!;
    private Sprite ground = null!;
    /// <summary>
    /// Set by VelkBindValue at each showing; empty means that no store button is shown.
    /// </summary>
    private string storeType = "";

    // Of the ground for a full list, and where the buttons stand below it.
    private float groundHeight,
        groundY,
        buttonY;

    /// <summary>The one that has been shown last.</summary>
    private static VelkReceivedItemView? latest;

    public Action? Delegate_CloseClickMethed;

    public static bool IsShown => latest is { Running: true };

    // ---- opening ----

    /// <param name="parent">Object of the screen that shows it.</param>
    /// <param name="viewObj">What an earlier call has handed to <paramref name="onFinished"/>.</param>
    /// <param name="items">What was received.</param>
    /// <param name="allWuJiangNames">Generals that the player had before; others are new.</param>
    public static void ShowReceivedItemView(
        SceneObject parent,
        SceneObject? viewObj,
        List<VelkRewardItem> items,
        List<string> allWuJiangNames,
        Action<SceneObject>? onFinished
    ) => Open(parent, viewObj, items, allWuJiangNames, onFinished, static _ => { }, null);

    /// <summary>
    /// Binds the close handler after the pop-up is filled and replaces that of an earlier showing,
    /// even with null. The overload without it leaves the bound one alone.
    /// </summary>
    public static void ShowReceivedItemView(
        SceneObject parent,
        SceneObject? viewObj,
        List<VelkRewardItem> items,
        List<string> allWuJiangNames,
        Action<SceneObject>? onFinished,
        Action? OnCloseVelkClickMethed
    ) =>
        Open(
            parent,
            viewObj,
            items,
            allWuJiangNames,
            onFinished,
            view => view.Delegate_CloseClickMethed = OnCloseVelkClickMethed,
            OnCloseVelkClickMethed
        );

    /// <summary>
    /// Without items only onClose runs and nothing opens. A kept view is filled again without
    /// onFinished, since its caller already holds the object. Otherwise a new one is loaded and
    /// onFinished hands it out for later calls.
    /// </summary>
    private static void Open(
        SceneObject parent,
        SceneObject? viewObj,
        List<VelkRewardItem> items,
        List<string> owned,
        Action<SceneObject>? onFinished,
        Action<VelkReceivedItemView> bind,
        Action? onClose
    )
    {
        // Nothing came, and whoever waits for the pop-up to close need not.
        if (items.Count == 0)
        {
            onClose?.Invoke();
            return;
        }
        if (viewObj?.Get<VelkReceivedItemView>() is { } kept)
        {
            Utils.SetActive(viewObj, true);
            // The panel keeps the depth of its first showing; the list's own panel is still set
            // anew.
            kept.VelkShow(items, owned, isDepthChange: false);
            bind(kept);
            return;
        }
        SubView.Open<VelkReceivedItemView>(
            parent,
            Group,
            Asset,
            view =>
            {
                view.VelkShow(items, owned, isDepthChange: true);
                onFinished?.Invoke(view.Object);
                bind(view);
            },
            Cell
        );
    }

    protected override void Wake()
    {
        panel = Panels[0];
        (itemList, fightSoulList) = (Objects[0].Add<VelkReceivedItemScrollList>(), Objects[1].Add<VelkReceivedItemScrollList>());
        (sureBtnVelkClick, storeBtnVelkClick) = (Clicks[0], Clicks[1]);
        sureBtnVelkClick.onClick = Clicks[2].onClick = OnCloseBtnVelkClick;
        storeBtnVelkClick.onClick = OnStoreBtnVelkClick;
        (leftFX, rightFX) = (Effects[0], Effects[1]);
        skeleton = Child<SceneObject>("Panel/joylog/joylog");
        // These measures are taken before Fit changes anything. Fit starts from them each time, so
        // repeated showings don't add up.
        ground = Field<Sprite>("ground");
        (groundHeight, groundY, buttonY) = (
            ground.Height,
            ground.Object.LocalPosition.Y,
            sureBtnVelkClick.Object.LocalPosition.Y
        );
    }

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);

    // ---- showing ----

    public void VelkShow(List<VelkRewardItem> items, List<string> allWuJiangNames, bool isDepthChange)
    {
        latest = this;
        int depth = SubView.DepthOf(Object);
        MarkChangedHelper.ResetAnchor(Object);
        // One below the list's panel, so that the rewards lie above the ground.
        if (isDepthChange)
            panel.Depth = depth - 1;
        VelkBindValue(items);
        // Counts entries, not amounts. Five matching entries and two others put all seven into the
        // list for souls; four matching ones leave everything in the ordinary list.
        bool souls = items.Count(i => i.itemName.StartsWith("fightsoul_", StringComparison.Ordinal)) >= ManySouls;
        var (list, other) = souls ? (fightSoulList, itemList) : (itemList, fightSoulList);
        other.Object.ActiveSelf = false;
        list.Object.ActiveSelf = true;
        list.Get<Panel>()?.Depth = depth;
        list.VelkShow(Recruiting.AsReceived(items, allWuJiangNames));
        // Must follow the list's VelkShow, which sets both values for this number of rewards.
        Fit(list.Spare, list.FilledWidth);
        Start(ShowFx(souls));
        if (!souls)
            Reveal(items, allWuJiangNames);
        // Off and on, so that it plays from the beginning.
        skeleton.ActiveSelf = false;
        skeleton.ActiveSelf = true;
        leftFX.Play();
        rightFX.Play();
    }

    /// <summary>Few rewards need less ground, and the buttons follow its lower edge.</summary>
    private void Fit(float spare, float filledWidth)
    {
        // With cells 120 wide, five in a line need 600 + 160 = 760, while three would need 520 and
        // get 640.
        ground.Width = MathF.Max(NarrowestGround, filledWidth + GroundMargins);
        ground.Height = groundHeight - spare;
        // Raising the centre by half of the lost height keeps the upper edge in place. A ground
        // 400 high with 100 to spare becomes 300 high and rises by 50: its top stays, its lower
        // edge comes up by 100, and the buttons rise by that 100.
        ground.Object.LocalPosition = ground.Object.LocalPosition with { Y = groundY + spare / 2 };
        foreach (var button in (OnClickWrapper[])[sureBtnVelkClick, storeBtnVelkClick])
            button.Object.LocalPosition = button.Object.LocalPosition with { Y = buttonY + spare };
    }

    /// <summary>Some rewards are the money of a store, which then has a button here.</summary>
    public void VelkBindValue(List<VelkRewardItem> items)
    {
        storeType = "";
        // The first item that is a store's money decides which store the button opens.
        foreach (var item in items)
        {
            GenSDKHelper.instance.LogUnlockedAchievementItem(item.itemName);
            storeType = item.itemName switch
            {
                _ when item.itemName.StartsWith("money_jjc", StringComparison.Ordinal) => "jjc",
                _ when item.itemName.StartsWith("money_gcbz", StringComparison.Ordinal) => "gcbz",
                _ when item.itemName.StartsWith("money_wz", StringComparison.Ordinal) => "wz",
                _ => "",
            };
            if (storeType != "")
                break;
        }
        bool store = storeBtnVelkClick.Object.ActiveSelf = storeType != "";
        var place = storeBtnVelkClick.Object.LocalPosition;
        // With a store the two buttons mirror each other: store at 120 puts the other at -120.
        // Without one the remaining button stands at 0. Fit sets the height of both afterwards.
        sureBtnVelkClick.Object.LocalPosition = place with { X = store ? -place.X : 0 };
    }

    /// <summary>
    /// Waits a frame after the list was switched on and filled, then lays it out and starts the
    /// effects of its cells. The flag must match the choice in VelkShow, or the hidden list would
    /// be the one that plays.
    /// </summary>
    public IEnumerator ShowFx(bool isFightSoul)
    {
        yield return null;
        var list = isFightSoul ? fightSoulList : itemList;
        list.Reposition();
        list.VelkplayFx();
    }

    /// <summary>New generals step out one after another.</summary>
    internal static void Reveal(List<VelkRewardItem> items, List<string> owned)
    {
        // Among picks the generals to present by comparing the item names with those owned before;
        // when it returns none, no window opens.
        var shown = VelkShowWuJiangItem.Among(items.Select(item => item.itemName), owned);
        if (shown.Count > 0)
            UIController.instance.ShowWindow(UIController.instance.Object, ShowWujiangVelkUIManager.With(shown), true, null);
    }

    // ---- closing ----

    public void VelkHide()
    {
        leftFX.Stop();
        rightFX.Stop();
        Object.ActiveSelf = false;
    }

    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        // Hidden before the handler runs, so a handler that shows this same pop-up again doesn't
        // have it hidden right after.
        VelkHide();
        Delegate_CloseClickMethed?.Invoke();
    }

    public void OnStoreBtnVelkClick(SceneObject sender)
    {
        if (storeType != "" && UIController.instance is { uiManager: { } screen } windows)
        {
            // With windows open, the screen returns home first and OpenStore follows as its
            // callback.
            if (windows.Windows.Count == 0)
                OpenStore();
            else
                screen.VelkReturnHome(screen.Object, OpenStore);
        }
    }

    private void OpenStore()
    {
        // Looked up again here, because this can run as a callback after the screen has changed.
        if (UIController.instance.uiManager is { } home)
            home.VelkTransTo(home.Object, storeVelkUIManager.With(storeType), false, null);
    }
}

/// <summary>
/// A reward list that shrinks to what it holds. Its first showing remembers the full line length
/// and height, and later ones are measured against these rather than against the already shrunken
/// values.
/// </summary>
public sealed class VelkReceivedItemScrollList : VelkListBase<VelkRewardItem>
{
    private const float PopGap = 0.07f;

    /// <summary>
    /// Zero until ShowCentred has measured the grid.
    /// </summary>
    private int perLine;
    private float height;

    /// <summary>How much lower the list could be: one line of rewards doesn't fill it.</summary>
    public float Spare { get; private set; }

    /// <summary>
    /// Follows the current line length, so it is right only after ShowCentred.
    /// </summary>
    public float FilledWidth => grid!.MaxPerLine * grid.CellWidth;

    protected override string PrefabName => "ui_item_receiveditem";
    protected override Type ItemType => typeof(VelkReceivedItemProp);

    protected override VelkRewardItem CreateEmptyItem() => new();

    public void VelkplayFx()
    {
        foreach (var cell in items)
            cell.Get<VelkReceivedItemProp>()?.VelkshowFx();
    }

    /// <summary>All come one after another.</summary>
    public void VelkShow(List<VelkRewardItem> rewards)
    {
        ShowCentred(rewards);
        // Each cell starts 0.07 later than the one before: 0.15, 0.22, 0.29.
        for (int i = 0; i < items.Count; i++)
            PopIn.Begin(items[i], 0.15f + i * PopGap);
    }

    /// <summary>Few rewards stand in the middle.</summary>
    public void ShowCentred(List<VelkRewardItem> rewards)
    {
        VelkInit();
        var panel = Get<Panel>()!;
        if (perLine == 0)
            (perLine, height) = (grid!.MaxPerLine, panel.ClipSize.Y);
        // With five to a line, three rewards give 3 and eight give 5; an empty list gives 1, so a
        // line is never without a column.
        grid!.MaxPerLine = Math.Clamp(rewards.Count, 1, perLine);
        // One line in a list 300 high with cells of 120 spares 180. The clip is then 120 high
        // around 90, which keeps its upper edge at 150. More than one line uses the full height.
        Spare = rewards.Count <= perLine ? height - grid.CellHeight : 0;
        (panel.ClipSize, panel.ClipCenter) = (panel.ClipSize with { Y = height - Spare }, new(0, Spare / 2));
        UpdateList([.. rewards], 0, false);
    }
}
