/*
 * Shows the player's spare horses and horse spirits on two pages and lets him compound spirits or
 * break up a horse. Horses are fetched on opening, spirits on the first visit to their page, and
 * StableStock holds both. Each kind is turned into VelkHorsePackageItem rows, and OnItemVelkClick
 * draws the chosen row and decides which buttons it gets. After compounding or decomposing,
 * StableStock is given VelkUpdateValue as the callback that redraws the current page.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The bag of horses: those that nobody rides, and the spirits that call new ones.</summary>
public sealed class horsepackageVelkUIManager : BaseVelkUIManager
{
    public enum VelkETABTYPE
    {
        Horse,
        HorseSoul,
    }

    private const int HorsePage = 1,
        SoulPage = 2;

    private readonly StableStock stock = new();
    private VelkHorsePackageList packageContentList = null!;
    private VelkReceivedItemScrollList horseRewardList = null!;
    private UIPageTable pageTable = null!;
    private ItemFace face = null!;
    private Sprite figure = null!;
    private Label title = null!,
        level = null!,
        count = null!,
        desc = null!;
    private SceneObject compoundBtn = null!,
        decomposeBtn = null!,
        sureDecompose = null!,
        nothing = null!;
    /// <summary>
    /// Compounding and decomposing act on this row, so OnItemVelkClick must set it whenever the
    /// selection changes.
    /// </summary>
    private VelkHorsePackageItem currentItem = new();
    private VelkETABTYPE currentType;
    private bool initedSoul;

    /// <summary>The player has seen what the chosen horse would leave.</summary>
    private bool previewed;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        packageContentList = Objects[0].Add<VelkHorsePackageList>();
        packageContentList.OnDetailVelkClick = OnItemVelkClick;
        face = new(Sprites[0], Sprites[1], Objects[1]);
        figure = Sprites[2];
        compoundBtn = Objects[2];
        decomposeBtn = Objects[3];
        sureDecompose = Objects[4];
        horseRewardList = Objects[5].Add<VelkReceivedItemScrollList>();
        nothing = Objects[6];
        title = Labels[0];
        level = Labels[1];
        count = Labels[2];
        desc = Labels[3];
        Clicks[0].onClick = Clicks[1].onClick = Clicks[3].onClick = OnCloseDecomposeBtnVelkClick;
        Clicks[2].onClick = OnSureDecomposeBtnVelkClick;
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Session.CheckHorse(reply =>
        {
            // The horses are stored before Fill can run, because drawing the first page reads them
            // from the stock.
            stock.horseList = reply.horses;
            ObjectCache.instance.CacheAssets(false, "", null, Fill, "ui_item_horsepackage", "ui_item_receiveditem");
        });

        void Fill()
        {
            VelkPackageBottomView.VelkShow(Panels[0].Object, VelkEPackageType.Horse);
            pageTable.Init();
            pageTable.Check(HorsePage);
            LoadHint();
            onFinished();
        }
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    private void VelkOnPageChanged(int index, SceneObject? page)
    {
        // An index that belongs to neither page keeps the current type, and the list is still
        // redrawn.
        currentType = index switch
        {
            HorsePage => VelkETABTYPE.Horse,
            SoulPage => VelkETABTYPE.HorseSoul,
            _ => currentType,
        };
        VelkUpdateValue();
    }

    /// <summary>
    /// Spirits take two passes at first: the reply stores the list, sets initedSoul and calls this
    /// method again, which then draws. Without the flag set before that call, each reply would send
    /// another request. Later visits draw from the stock.
    /// </summary>
    private void VelkUpdateValue()
    {
        if (currentType == VelkETABTYPE.Horse)
            VelkInitValue(stock.horseList.Select(VelkHorsePackageItem.transHorse));
        else if (initedSoul)
            VelkInitValue(stock.horseSoulList.Select(VelkHorsePackageItem.transHorseSoul));
        else
            Session.CheckHorseSoul(reply =>
            {
                stock.horseSoulList = reply.horseSouls;
                initedSoul = true;
                VelkUpdateValue();
            });
    }

    private void VelkInitValue(IEnumerable<VelkHorsePackageItem> unsorted)
    {
        var rows = VelkHorsePackageItem.VelkSortHorseList(unsorted);
        packageContentList.UpdateList(rows, 0, false);
        // The first row is chosen after every redraw, so the sorted list must hold at least one
        // row even when the bag has nothing in it. OnItemVelkClick has a branch for a row that
        // stands for no horse.
        OnItemVelkClick(rows[0]);
    }

    private void OnItemVelkClick(VelkHorsePackageItem row)
    {
        currentItem = row;
        bool isEmpty = row.horseName == "";
        nothing.ActiveSelf = isEmpty;
        nothing.GetBelow<Label>()[0].Text = Local(currentType == VelkETABTYPE.Horse ? "horse_stableEmpty" : "horse_noSpirits");
        figure.Object.ActiveSelf = !isEmpty;
        decomposeBtn.ActiveSelf = row.isHorse;
        // A row is a horse, a spirit or empty. Horses can be decomposed, spirits compounded, and
        // an empty row gets neither button. The count below follows this button, so it appears for
        // spirits alone.
        compoundBtn.ActiveSelf = !isEmpty && !row.isHorse;
        title.Text = VelkDropHelper.VelkDropTitle(row.ItemId);
        desc.Text = VelkDropHelper.VelkDropDescription(row.horseName);
        level.Text = row.isHorse ? VelkStarHelper.VelkLevelFormat(row.level) : "";
        count.Text = compoundBtn.ActiveSelf ? row.CountText : "";
        // The texts, buttons and notice are already set for an empty row. Leaving here keeps it
        // from asking for a face or figure and from being marked as checked.
        if (isEmpty)
        {
            face.Clear();
            return;
        }
        face.Show(row.ItemId);
        figure.Name = VelkHorseTbl.Figure(row.horseName);
        VelkButtonHelper.VelkSetButtonEnabledOrange(compoundBtn, row.CanCompound, false);
        packageContentList.VelkCheckedValue = row;
    }

    public void OncompoundVelkClick(SceneObject sender) => stock.Compound(currentItem, VelkUpdateValue);

    public void OndecomposeVelkClick(SceneObject sender)
    {
        if (!currentItem.isHorse)
            return;
        // What another horse left must not stand under this one's name.
        previewed = false;
        sureDecompose.ActiveSelf = true;
        horseRewardList.UpdateList(new List<VelkRewardItem>(), 0, false);
        StableStock.Preview(
            currentItem.horseId,
            (fodder, horse) =>
            {
                // Set only when the preview has arrived, which is what unlocks the confirming
                // button. Until then the panel is open with an empty reward list.
                previewed = true;
                horseRewardList.ShowOneByOne([.. fodder, .. horse], perLine: 4);
            }
        );
    }

    private void OnSureDecomposeBtnVelkClick(SceneObject sender)
    {
        // A click before the preview's reply does nothing and leaves the panel open, so no horse
        // is broken up before its yield has been shown.
        if (!previewed)
            return;
        sureDecompose.ActiveSelf = false;
        stock.Decompose(currentItem.horseId, VelkUpdateValue);
    }

    private void OnCloseDecomposeBtnVelkClick(SceneObject sender) => sureDecompose.ActiveSelf = false;
}
