/*
 * Runs the horse tab of the bag: it loads the stable once, then redraws from the local lists after
 * each change. VelkUpdateHorseValue merges horses and spirits, refills the grid and chooses the
 * first row, which sets currentHorseItem for the buttons. Releasing one horse goes through a
 * preview that must arrive before the player can confirm. Releasing by colour sends star numbers
 * and removes the horses that the reply names.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The stable: horses to release, and spirits that call new ones.
public sealed partial class packageVelkUIManager
{
    /// <summary>
    /// From this star on, releasing a horse asks for a confirmation before the preview.
    /// </summary>
    private const int OrangeStar = 5;

    /// <summary>
    /// Set by the first reply. Until then each visit to the tab asks again; afterwards the lists in
    /// stable are used as they stand.
    /// </summary>
    private bool initedHorse;
    private readonly StableStock stable = new();
    private VelkHorsePackageItem? currentHorseItem;

    private VelkReceivedItemScrollList decomposePreview = null!;
    private SceneObject decomposePanel = null!,
        batchPanel = null!;

    /// <summary>Green, blue and purple.</summary>
    private Toggle[] colours = [];

    /// <summary>The player has seen what the chosen horse would leave.</summary>
    private bool previewed;

    /// <summary>
    /// Has to run before ShowHorses, which needs the grid. The numbers are places in the window's
    /// Objects; the toggles are 22 to 24, and their order decides which star each one stands for.
    /// </summary>
    private void TakeHorses()
    {
        horseGrid = Objects[18].Add<VelkHorsePackageList>();
        horseGrid.OnDetailVelkClick = OnHorseItemVelkClick;
        decomposePreview = Objects[19].Add<VelkReceivedItemScrollList>();
        (decomposePanel, batchPanel) = (Objects[20], Objects[21]);
        colours = [.. Enumerable.Range(22, 3).Select(i => Objects[i].Get<Toggle>()!)];
    }

    private void ShowHorses()
    {
        if (initedHorse)
            VelkUpdateHorseValue();
        else
            Session.CheckHorse(reply =>
            {
                initedHorse = true;
                stable.horseList = reply.horses;
                stable.horseSoulList = reply.horseSouls;
                VelkUpdateHorseValue();
            });
    }

    private void VelkUpdateHorseValue()
    {
        // A reply can arrive after the player has gone to another tab, whose list must then stay
        // in view.
        if (currentType != ETABTYPE.Horse)
            return;
        itemList.Object.ActiveSelf = false;
        horseGrid!.Object.ActiveSelf = true;
        var HorseItems = VelkHorsePackageItem.VelkSortHorseList([
            .. stable.horseList.Select(VelkHorsePackageItem.transHorse),
            .. stable.horseSoulList.Select(VelkHorsePackageItem.transHorseSoul),
        ]);
        horseGrid.UpdateList(HorseItems, 0, false);
        horseGrid.Reposition();
        OnHorseItemVelkClick(HorseItems[0]);
    }

    private void OnHorseItemVelkClick(VelkHorsePackageItem row)
    {
        currentHorseItem = row;
        leftInfo.BindHorseValue(row, row.isHorse ? HorseItem : HorseSoulItem);
        // A blank place becomes the current row and empties the sheet, but is not marked in the
        // grid.
        if (row.horseName != "")
            horseGrid!.VelkCheckedValue = row;
    }

    // ---- calling ----

    public void OncompoundVelkClick(SceneObject sender) => stable.Compound(currentHorseItem, VelkUpdateHorseValue);

    // ---- releasing ----

    public void OndecomposeVelkClick(SceneObject sender)
    {
        // Spirits and blank places have no horse to release.
        if (currentHorseItem is not { isHorse: true } row)
            return;
        if (row.star < OrangeStar)
            Preview(row);
        else
            ConfirmLoss(Local("orangeHorseDecompose_tips"), () => Preview(row));
    }

    private void Preview(VelkHorsePackageItem row)
    {
        // What another horse left must not stand under this one's name.
        previewed = false;
        decomposePanel.ActiveSelf = true;
        // Emptied at once, because the panel opens before the reply is there.
        decomposePreview.UpdateList(new List<VelkRewardItem>(), 0, false);
        StableStock.Preview(
            row.horseId,
            (fodder, horse) =>
            {
                previewed = true;
                decomposePreview.ShowOneByOne([.. horse, .. fodder], perLine: 4);
            }
        );
    }

    public void OnSureDecomposeBtnVelkClick(SceneObject sender)
    {
        // Until the preview has come, the button does nothing and the panel stays open.
        if (!previewed)
            return;
        decomposePanel.ActiveSelf = false;
        // Goes by the current row, so that row must still be the one previewed. The grid is
        // redrawn through the callback.
        stable.Decompose(currentHorseItem!.horseId, VelkUpdateHorseValue);
    }

    public void OnCloseDecomposeBtnVelkClick(SceneObject sender) => decomposePanel.ActiveSelf = false;

    // ---- releasing all of some colours ----

    public void OnBatchDecomposeVelkClick(SceneObject sender)
    {
        // Each opening starts with no colour chosen, so an old choice can't release horses by
        // surprise.
        foreach (var colour in colours)
            colour.Value = false;
        batchPanel.ActiveSelf = true;
    }

    public void OnSureBatchDecomposeVelkClick(SceneObject sender)
    {
        // The first colour is the second quality.
        List<int> chosen = [.. Enumerable.Range(0, colours.Length).Where(i => colours[i].Value).Select(i => i + 2)];
        // Keeps a star only if a horse untouched by the player has it: not awake, level 1, no
        // experience. With the second and third toggles on, chosen is 3 and 4; if just a 3-star
        // horse qualifies, 3 alone is sent.
        var stars = chosen.FindAll(star =>
            stable.horseList.Exists(h => h is { isAwake: false, level: 1, curExp: 0 } && h.star == star)
        );
        if (stars.Count == 0)
        {
            // No toggle set and no horse that qualifies get different hints.
            Hint(Local(chosen.Count == 0 ? "horsepackage_choosehorsetips_1" : "horsepackage_nohorsedecompose"));
            return;
        }
        owned = Session.GetAllWuJiangNames();
        Session.DecomposeHorses(
            stars,
            reply =>
            {
                // Any status but 0 leaves the stable and the toggles as they were.
                if (reply.status != 0)
                {
                    Hint(Local("horsepackage_nohorsedecompose"));
                    return;
                }
                // Goes by the ids in the reply, not by the stars sent, so the local list loses
                // just what was released.
                stable.horseList.RemoveAll(h => reply.horseId.Contains(h.horseId));
                foreach (var colour in colours)
                    colour.Value = false;
                VelkUpdateHorseValue();
                // Adds up fodder of the same name: entries of 3 and 5 become one reward of 8.
                List<VelkRewardItem> rewards =
                [
                    .. reply
                        .addFodders.GroupBy(f => f.fodderName)
                        .Select(g => new VelkRewardItem { itemName = g.Key, count = g.Sum(f => f.count) }),
                ];
                if (rewards.Count > 0)
                    ShowRewards(rewards);
            }
        );
    }

    public void OnCloseChooseBtnVelkClick(SceneObject sender) => batchPanel.ActiveSelf = false;
}
