/*
 * Runs the window that tells where one item can be had. VelkDoInitShow asks the server and loads
 * the cells, then VelkLoadValue draws the list from the kept reply and picks a place. VelkOnDetail
 * takes the clicks: a store is entered or refused at once, while any other place becomes the
 * current one and may open the detail window beside the list. From there the player goes to the
 * stage or sweeps it, and after a sweep VelkDoUpdate redraws both the calling screen and this one.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells where an item can be had, leads there, and sweeps a mastered stage on the spot.</summary>
public sealed class dropguideVelkUIManager : UIManager
{
    private const float GoBesideSweep = 80;
    /// <summary>
    /// Where the main window moves while the detail window is open; without details it goes back to
    /// zero.
    /// </summary>
    private static readonly Vector3 besideDetail = new(-127, 16, 0);

    /// <summary>These live in the stable, not in the bag.</summary>
    private static readonly string[] stableGoods = ["horse_", "chip_", "forage"];

    private ItemFace face = null!;
    private Label title = null!,
        count = null!;
    private VelkDropGuideList dropGuideList = null!;
    private SceneObject mainWindow = null!,
        detailWindow = null!;
    private VelkDropItemList itemList = null!;
    private Button saoDang = null!,
        qianWang = null!,
        closeLeft = null!,
        closeRight = null!;
    /// <summary>
    /// The last reply, kept because a reload and a sweep both redraw from it without asking for the
    /// places again.
    /// </summary>
    private VelkDropGuideResp resp = new();
    private string itemName = "";
    private int needCount;
    /// <summary>
    /// The place the player clicked last, stores excepted. It is cleared at each new show, and
    /// while it is null VelkLoadValue picks a place by itself.
    /// </summary>
    private VelkDropSourceItem? current;
    private Action? UpdateValue;

    public override string VelkgroupName => "DropGuide";

    /// <summary>
    /// Goes by the start of the name, case included: a name that begins with "horse_" counts as a
    /// stable good. This decides whether the server's count or the bag is read.
    /// </summary>
    private bool IsInStable => stableGoods.Any(kind => itemName.StartsWith(kind, StringComparison.Ordinal));

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        face = new(Sprites[0], Sprites[1], Soul: Sprites[2].Object, Book: Sprites[3], Token: Sprites[4].Object);
        title = Labels[0];
        count = Labels[1];
        dropGuideList = Objects[0].Add<VelkDropGuideList>();
        dropGuideList.OnDetailVelkClick = VelkOnDetail;
        mainWindow = Objects[1];
        detailWindow = Objects[2];
        itemList = Objects[3].Add<VelkDropItemList>();
        saoDang = Buttons[0];
        qianWang = Buttons[1];
        closeLeft = Buttons[2];
        closeRight = Buttons[3];
    }

    /// <param name="needed">0 where nobody counts.</param>
    /// <param name="refresh">Redraws the screen that needs the item.</param>
    public static WindowCall With(string item, int needed = 0, Action? refresh = null) =>
        new("ui_win_dropguide", [item, needed, refresh]);

    /// <summary>
    /// Takes the parameters in the order in which With packs them: item, needed count, refresh. The
    /// item must be there, while a missing count becomes 0 and a missing refresh null. onFinished
    /// runs only after the reply has come, both cell prefabs are loaded and the values are drawn.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        itemName = (string)pars[0]!;
        needCount = pars.ElementAtOrDefault(1) as int? ?? 0;
        UpdateValue = pars.ElementAtOrDefault(2) as Action;
        current = null;
        Session.VelkDropGuide(
            itemName,
            reply =>
            {
                resp = reply;
                WithAssets(Ready, VelkDropGuideList.Cell, VelkDropItemList.Cell);
            },
            null
        );

        void Ready()
        {
            VelkLoadValue(resp);
            onFinished();
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        dropGuideList.Reposition();
        itemList.Reposition();
    }

    /// <summary>A new day brings new attempts.</summary>
    public override void VelkAfterReloadValue() => VelkLoadValue(resp);

    public void VelkLoadValue(VelkDropGuideResp guide)
    {
        face.Show(guide.itemName);
        title.Text = VelkDropHelper.VelkDropTitle(guide.itemName);
        ShowCount();
        var sources = guide.dropSourceItems;
        if (sources.Count == 0)
        {
            // With no source at all, one row with the status NoWayToGet is put in, so that the
            // list still has something to show beside the "nowhere" object.
            sources.Add(new() { dropSource = new() { status = VelkGuanQiaStatus.NoWayToGet } });
            Field<SceneObject>("nowhere").ActiveSelf = true;
        }
        // A store must never open by itself.
        var chosen = current ?? sources.Find(source => DropPlaces.IsOpen(source) && !DropPlaces.IsStore(source));
        // The place chosen by the player wins, then the first open one that is no store. Its index
        // goes along with the list: the third source gives 2, and no choice gives 0.
        dropGuideList.UpdateList(sources, chosen == null ? 0 : sources.IndexOf(chosen), false);
        if (chosen != null)
            dropGuideList.VelkCheckedValue = chosen;
        VelkReposition(chosen);
    }

    /// <summary>
    /// With 5 needed and 3 owned, the 3 gets its own colour before "/5"; with 7 owned, "7/5" is in
    /// one colour. When nothing is needed only the owned number is told. An item that the bag does
    /// not hold counts as 0.
    /// </summary>
    private void ShowCount()
    {
        int owned = IsInStable ? resp.count : Session.VelkGetPackageItemIncludeSoul(itemName)?.count ?? 0;
        count.Text =
            needCount <= 0 ? Local("dropCount", owned)
            : owned >= needCount ? $"[e2c9b7]{owned}/{needCount}[-]"
            : $"[dc8e6c]{owned}[-][e2c9b7]/{needCount}[-]";
    }

    /// <summary>
    /// A store returns early and leaves current and the detail window as they were. A locked place
    /// does become current, and the hint says why it is closed.
    /// </summary>
    public void VelkOnDetail(VelkDropSourceItem? source)
    {
        if (source != null && DropPlaces.IsStore(source))
        {
            if (DropPlaces.MayShop(source.dropSource!))
                GoTo(source);
            else
                Hint(DropPlaces.WhyLocked(source.dropSource!));
            return;
        }
        current = source;
        if (source != null && DropPlaces.IsLocked(source))
            Hint(DropPlaces.WhyLocked(source.dropSource!));
        VelkReposition(source);
        // VelkReposition has just set this flag, and it is true only for a source that is not
        // null, which is why ShowDetail may take it without another check.
        if (detailWindow.ActiveSelf)
            ShowDetail(source!);
    }

    private void ShowDetail(VelkDropSourceItem source)
    {
        var place = source.dropSource!;
        itemList.Show(source.dropItems);
        // This leans on the order of the enum: only types that stand before HengSao offer a sweep.
        saoDang.Object.ActiveSelf = place.type < VelkDropSourceType.HengSao;
        VelkButtonHelper.PlaceBeside(qianWang.Object, saoDang.Object, GoBesideSweep);
        // The button gets its enabled look from passed upwards, but OnSaoDangVelkClick asks for
        // exactly ThreeStar and answers anything else with a hint.
        VelkButtonHelper.VelkSetButtonEnabledOrange(saoDang, place.status >= VelkGuanQiaStatus.passed, forceEnabled: true);
    }

    public void VelkReposition(VelkDropSourceItem? source)
    {
        bool hasDetail = source != null && DropPlaces.IsOpen(source) && !DropPlaces.IsStore(source);
        detailWindow.ActiveSelf = hasDetail;
        closeRight.Object.ActiveSelf = hasDetail;
        closeLeft.Object.ActiveSelf = !hasDetail;
        mainWindow.LocalPosition = hasDetail ? besideDetail : default;
    }

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        if (current != null)
            GoTo(current);
    }

    /// <summary>
    /// The way is worked out before this window goes back. If there is none, the window just
    /// closes; otherwise Go follows as the callback of the return. UpdateValue is handed on so that
    /// the next screen can still refresh the caller.
    /// </summary>
    private void GoTo(VelkDropSourceItem source)
    {
        var way = DropPlaces.WayTo(source.dropSource!, UpdateValue);
        VelkReturnBack(Object, way == null ? null : () => DropPlaces.Go(way, UpdateValue));
    }

    public void OnSaoDangVelkClick(SceneObject sender)
    {
        // Covers both no chosen place and a place without a source. The stars are checked next,
        // and only then the means for one sweep.
        if (current?.dropSource is not { } place)
            return;
        if (place.status != VelkGuanQiaStatus.ThreeStar)
            Hint(Local("saodangthreestar"));
        else if (VelkCheckStatusHelper.VelkCheckSaodangling(null, 1))
            Sweep(place);
    }

    /// <summary>
    /// Only PVE and LIEZHUAN places are swept; other types do nothing here. PVE reads id1 as a
    /// number, LIEZHUAN passes it as it stands and gives it to the sweep window too. The window
    /// opens only if the server knows the stage and the power suffices.
    /// </summary>
    private void Sweep(VelkDropTableItem place)
    {
        int number = DropPlaces.Number(place.id2);
        Action refresh = VelkDoUpdate;
        if (place.type == VelkDropSourceType.PVE)
            Session.VelkGetPVESaoDangInfo(
                DropPlaces.Number(place.id1),
                number,
                stage =>
                {
                    if (stage != null)
                        Open(stage.power, saodangVelkUIManager.With(stage, refresh));
                },
                null
            );
        else if (place.type == VelkDropSourceType.LIEZHUAN)
            Session.VelkGetLieZhuanSaoDangInfo(
                place.id1,
                number,
                stage =>
                {
                    if (stage != null)
                        Open(stage.power, saodangVelkUIManager.With(stage, refresh, place.id1));
                },
                null
            );

        void Open(int stamina, WindowCall sweep)
        {
            if (TopBar.CheckPower(stamina))
                VelkShowWindow(Object, sweep, true, null);
        }
    }

    /// <summary>After a sweep.</summary>
    public void VelkDoUpdate()
    {
        // The caller is refreshed first, then this window from the reply it holds.
        UpdateValue?.Invoke();
        VelkLoadValue(resp);
        // Only the server can count these.
        if (IsInStable)
            Session.VelkDropGuide(
                itemName,
                reply =>
                {
                    // Only the count is taken from the new reply; the places on screen stay those
                    // of the first one.
                    resp.count = reply.count;
                    ShowCount();
                },
                null
            );
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnBackBtnVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);
}
