/*
 * Lists the ways to earn gold from a resource table, each with a status worked out from the
 * session, and leads the player to the chosen one. VelkDoInitShow waits for the cell asset, then
 * VelkLoadValue builds and sorts the rows and the list binds each to its cell. A click on an open
 * row closes this window first and then lets Go navigate from the main window; other rows answer
 * with a hint.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Where gold is to be had without paying for it, and the way there.</summary>
public sealed class huodongguideVelkUIManager : UIManager
{
    /// <summary>
    /// Tab ids of the reward hall, not row ids of this guide: the levelup row has id 2 but leads to
    /// tab 3, and the login row has id 3 but leads to tab 2.
    /// </summary>
    private const int LoginTab = 2,
        LevelTab = 3,
        GodOfWealthTab = 10,
        PowerTab = 11;

    private VelkHuoDongGuideList huodongguideList = null!;
    private Label totalgoldslable = null!;

    public override string VelkgroupName => "HuoDongGuideGroup";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        huodongguideList = Objects[0].Add<VelkHuoDongGuideList>();
        huodongguideList.OnBtnVelkClick = OnBtnVelkClick;
        totalgoldslable = Labels[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Rows are bound and onFinished is called inside Open, so neither happens before the cell
        // asset is there.
        WithAssets(Open, VelkHuoDongGuideList.Cell);

        void Open()
        {
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        huodongguideList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void VelkLoadValue()
    {
        var table = ResTableContainer.GetTable(VelkHuoDongGuideTbl.tblName)!;
        var rows = table
            .GetCol(VelkHuoDongGuideTbl.id)!
            .Select(int.Parse)
            .Select(id => new VelkHuoDongGuideItem(id, StatusOf(id)));
        // Sums the gold of all rows whatever their status, so the total doesn't shrink as gifts
        // are taken: 100 open and 200 taken still show 300. A cell that isn't a whole number makes
        // int.Parse throw.
        totalgoldslable.Text = $"{table.GetCol(VelkHuoDongGuideTbl.gold)!.Sum(int.Parse)}";
        // Sorts by the status number, then by id. If row 1 is taken, row 6 locked and row 10 open,
        // the order is 10, 6, 1.
        huodongguideList.UpdateList(rows.OrderBy(row => row.status).ThenBy(row => row.id).ToList(), 0, false);
    }

    /// <summary>
    /// The first arm that matches decides, so the order matters for caishen: an offer that is over
    /// and fully received counts as Taken even when it is no longer shown, and without a response
    /// the second arm decides. The task row has no arm and falls through to CanGo, as does an
    /// unknown id.
    /// </summary>
    private static int StatusOf(int id) =>
        id switch
        {
            VelkHuoDongGuideType.PVP when !Features.Ladder.IsOpen => VelkHuoDongGuideStatus.Locked,
            VelkHuoDongGuideType.caishen when Session.payCache.caiShenResp is { timesup: true, allRecieved: true } =>
                VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.caishen when !Session.VelkShowCaiShen => VelkHuoDongGuideStatus.End,
            VelkHuoDongGuideType.goal when !Session.VelkShowGoalTask => VelkHuoDongGuideStatus.End,
            VelkHuoDongGuideType.PVEStar when !Session.HasStarBoxesLeft => VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.PVE when !Session.HasChapterTasks => VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.login when !Session.HasLoginGiftsLeft => VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.levelup when !Session.HasLevelGiftsLeft => VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.fight when !Session.VelkShowFightReward => VelkHuoDongGuideStatus.Taken,
            VelkHuoDongGuideType.Sign when !Session.VelkHasLoginReward => VelkHuoDongGuideStatus.Taken,
            _ => VelkHuoDongGuideStatus.CanGo,
        };

    /// <summary>
    /// Uses the status stored when the rows were loaded. Navigation waits in the callback of
    /// VelkReturnBack, since Go needs the main window to be the current one. A locked PVP row names
    /// the ladder's demand; other closed rows repeat their button's caption.
    /// </summary>
    public void OnBtnVelkClick(VelkHuoDongGuideItem row)
    {
        if (row.status == VelkHuoDongGuideStatus.CanGo)
            VelkReturnBack(Object, () => WithCurrent<mainVelkUIManager>(main => Go(main, row.id)));
        else
            Hint(row is { id: VelkHuoDongGuideType.PVP } ? Features.Ladder.Demand : Local(row.Caption));
    }

    /// <summary>
    /// Covers each id in VelkHuoDongGuideType. A new one needs a case here too, because StatusOf
    /// lets unknown ids through as CanGo and the click would then open nothing.
    /// </summary>
    private static void Go(mainVelkUIManager main, int id)
    {
        switch (id)
        {
            case VelkHuoDongGuideType.Sign:
                main.OnLoginVelkClick(main.Object);
                break;
            case VelkHuoDongGuideType.levelup:
                ToRewardHall(main, LevelTab);
                break;
            case VelkHuoDongGuideType.login:
                ToLoginGifts(main);
                break;
            case VelkHuoDongGuideType.caishen:
                ToRewardHall(main, GodOfWealthTab);
                break;
            case VelkHuoDongGuideType.fight:
                ToRewardHall(main, PowerTab);
                break;
            case VelkHuoDongGuideType.PVP:
                main.VelkChangeWindow(main.Object, "ui_win_pvp", false, null);
                break;
            case VelkHuoDongGuideType.goal:
                main.OngoaltaskVelkClick(main.Object);
                break;
            case VelkHuoDongGuideType.PVEStar or VelkHuoDongGuideType.PVE:
                main.VelkChangeWindow(main.Object, "ui_win_pve", false, null);
                break;
            case VelkHuoDongGuideType.task:
                main.OnDailyTaskVelkClick(main.Object);
                break;
        }
    }

    /// <summary>
    /// Internal because the huodong notice takes the same way to the login gifts.
    /// </summary>
    internal static void ToLoginGifts(mainVelkUIManager main) => ToRewardHall(main, LoginTab);

    /// <summary>
    /// The tab is picked in the callback, since Select does nothing unless the hall is already the
    /// current window.
    /// </summary>
    private static void ToRewardHall(mainVelkUIManager main, int tab) =>
        main.VelkChangeWindow(main.Object, "ui_win_jiangli", true, () => jiangliVelkUIManager.Select(tab));
}

public static class VelkHuoDongGuideTbl
{
    public const string tblName = "huodongguide",
        id = "id",
        title = "title",
        detailed = "detailed",
        gold = "gold",
        picture = "picture";
}

/// <summary>
/// These must equal the ids in the guide table, as the parsed ids are matched against them for
/// status, navigation and hints.
/// </summary>
public static class VelkHuoDongGuideType
{
    public const int Sign = 1,
        levelup = 2,
        login = 3,
        caishen = 4,
        fight = 5,
        PVP = 6,
        goal = 7,
        PVEStar = 8,
        PVE = 9,
        task = 10;
}

/// <summary>
/// The numbers are also the sort order of the list, so renumbering them would move the rows.
/// </summary>
public static class VelkHuoDongGuideStatus
{
    public const int CanGo = 1,
        Locked = 2,
        End = 3,
        Taken = 4;
}

/// <summary>
/// Holds the status as it was when the row was made; a change in the session shows after
/// VelkLoadValue builds new rows.
/// </summary>
public sealed record VelkHuoDongGuideItem(int id, int status)
{
    /// <summary>Key of what its button says.</summary>
    public string Caption =>
        status switch
        {
            VelkHuoDongGuideStatus.CanGo => "dropguide_go",
            VelkHuoDongGuideStatus.Locked => "explorelocked",
            VelkHuoDongGuideStatus.Taken => "gift_RECEIVED",
            _ => "caishen_end",
        };
}

public sealed class VelkHuoDongGuideList : VelkListBase<VelkHuoDongGuideItem>
{
    /// <summary>
    /// Names both the prefab of the rows and the asset that the window loads before it fills the
    /// list.
    /// </summary>
    public const string Cell = "ui_item_huodongguide";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHuoDongGuideItemProp);
}

public sealed class VelkHuoDongGuideItemProp : VelkListItemBase<VelkHuoDongGuideItem>
{
    private Label title = null!,
        detailed = null!,
        btnLable = null!,
        gold = null!;
    private Sprite sprite = null!,
        picture = null!;

    /// <summary>
    /// The indices rely on the order in which the prefab holds its buttons, labels and sprites; a
    /// change there must be followed here.
    /// </summary>
    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        title = Labels[0];
        detailed = Labels[1];
        btnLable = Labels[2];
        gold = Labels[3];
        sprite = Sprites[0];
        picture = Sprites[1];
    }

    protected override void VelkDoBindValue(VelkHuoDongGuideItem row)
    {
        // The row carries just id and status, so the texts, the gold and the picture are looked up
        // in the table by id at each binding.
        string Cell(string column) => ResTableFullNameWrapper.GetItem(VelkHuoDongGuideTbl.tblName, $"{row.id}", column);
        title.Text = Cell(VelkHuoDongGuideTbl.title);
        detailed.Text = Cell(VelkHuoDongGuideTbl.detailed);
        gold.Text = Cell(VelkHuoDongGuideTbl.gold);
        picture.Name = Cell(VelkHuoDongGuideTbl.picture);
        btnLable.Text = Local(row.Caption);
        // Sets rows that can be followed apart from the rest, whose click brings a hint instead.
        sprite.Name = row.status == VelkHuoDongGuideStatus.CanGo ? "btn_blue" : "ui_com_anniu8";
    }
}
