/*
 * Shows the awards for passing cities as a scrolling list. Each row pairs the award of a city with
 * its status, from which the icon, the button and the text all follow, and hands its rewards to a
 * fixed row of small item cells. A cell draws one reward, or clears itself, and opens a panel with
 * name and description while it is pressed.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The status is one of the PassAwardStatus numbers. Their order counts, since the row tests for
/// Earned or higher.
/// </summary>
public sealed record VelkCityAwardItem(VelkCityAward cityAward, int status);

public sealed class VelkConquerStateAwardList : VelkListBase<VelkCityAwardItem>
{
    /// <summary>
    /// Names the prefab of a row; the base class gets it through PrefabName, together with the
    /// component type that fills the row.
    /// </summary>
    public const string Cell = "ui_item_ConquerStateAward";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkConquerStateAwardProp);
}

/// <summary>The award of one city. Its button claims it, or leads to the fight for it.</summary>
public sealed class VelkConquerStateAwardProp : VelkListItemBase<VelkCityAwardItem>
{
    private Label cityReward_label = null!;
    private List<VelkConquerStateAwardItem> StateAwarditems = [];
    private Button cityBtn = null!;
    private Sprite btnSprit = null!;

    protected override void Wake()
    {
        cityReward_label = Labels[0];
        // The first four objects become the item cells, so they have to stay at the front of
        // Objects.
        StateAwarditems =
        [
            .. Enumerable
                .Range(0, VelkConquerStateAwardItem.InRow)
                .Select(place => Objects[place].Add<VelkConquerStateAwardItem>()),
        ];
        onBtnVelkClick = Clicks[0];
        cityBtn = Buttons[0];
        btnSprit = cityBtn.Object.GetBelow<Sprite>()[0];
    }

    protected override void VelkDoBindValue(VelkCityAwardItem val)
    {
        int city = val.cityAward.citySid;
        Field<Label>("city").Text = ConquestTables.CityName(city);
        // From Earned upwards the city shows its full icon, below that the disabled one.
        Field<Sprite>("walls").Name = ConquestTables.City(city, val.status >= PassAwardStatus.Earned ? "Icon" : "disableIcon");
        VelkConquerStateAwardItem.ShowRow(StateAwarditems, ConquerStateAwardVelkUIManager.GetCityRewardItem(val.cityAward));

        // The button works for an award that can be claimed or still be fought for; any other
        // status shuts it.
        bool isOpen = val.status is PassAwardStatus.NotEarned or PassAwardStatus.Earned;
        // What has still to be earned leads to the city.
        string ground = val.status == PassAwardStatus.Earned ? "btn_orange" : "btn_blue";
        VelkButtonHelper.VelkSetButtonEnabled(cityBtn.Object, isOpen, ground, "ui_com_anniu2", forceEnabled: false);
        // Has to follow the call above, which is given a ground for the button even when the award
        // is taken.
        if (val.status == PassAwardStatus.Taken)
            btnSprit.Name = "";
        Field<SceneObject>("waits").ActiveSelf = val.status == PassAwardStatus.Earned;
        cityReward_label.Text = val.status switch
        {
            PassAwardStatus.Earned => Local("conquerReward_CanReceive"),
            PassAwardStatus.Taken => Local("conquerReward_received"),
            _ => Local("conquerReward_NoReceive", ConquestTables.CityName(city)),
        };
    }
}

/// <summary>One thing of an award. While it is held it tells what it is.</summary>
public sealed class VelkConquerStateAwardItem : CachedBehaviour, IPressed
{
    public const int InRow = 4;

    private Sprite logo = null!,
        itemFrame = null!,
        soul = null!;
    private Panel detailPanel = null!;
    private Label lbName = null!,
        lbDesc = null!,
        count = null!;
    private SceneObject starRoot = null!,
        jiangling = null!;
    private ItemFace face = null!;
    /// <summary>
    /// Below 0 until the first press works it out; later presses reuse the value.
    /// </summary>
    private int depth = -1;
    /// <summary>
    /// Starts as true, so that a press before the first binding does nothing.
    /// </summary>
    private bool isNull = true;

    public static void ShowRow(List<VelkConquerStateAwardItem> cells, List<VelkRewardItem> rewards)
    {
        // Each cell is bound even without a reward, so that old contents go: two rewards leave
        // cells three and four cleared. Rewards beyond the last cell are not shown.
        foreach (var (place, cell) in cells.Index())
            cell.VelkBindValue(rewards.ElementAtOrDefault(place));
    }

    protected override void Wake()
    {
        logo = Sprites[0];
        itemFrame = Sprites[1];
        soul = Sprites[2];
        detailPanel = Panels[0];
        lbName = Labels[0];
        lbDesc = Labels[1];
        count = Labels[2];
        starRoot = Objects[0];
        jiangling = Objects[1];
        face = new(logo, itemFrame, Soul: soul.Object, Token: jiangling);
    }

    public void VelkBindValue(VelkRewardItem? reward)
    {
        string name = reward?.itemName ?? "";
        // A list in brackets stands for any one of its things.
        if (name.StartsWith('['))
            name = VelkStarHelper.KEY_TONGYONGCAILIAO;
        // A missing reward and one without a name are treated alike. When this is false the reward
        // is there, which the count below relies on.
        isNull = name == "";
        // Closes the panel, which may still be open from the reward shown before.
        detailPanel.Object.ActiveSelf = false;
        count.Text = isNull ? "" : $"{reward!.count}";
        if (isNull)
            face.Clear();
        else
            Show(name);
        face.ShowStars(name, starRoot);
    }

    private void Show(string name)
    {
        face.Show(name);
        lbName.Text = VelkDropHelper.VelkDropTitle(name);
        lbDesc.Text = VelkDropHelper.VelkDropDescription(name);
        if (!name.StartsWith("skill_", StringComparison.Ordinal))
            return;
        // Comes after face.Show because the face holds the same soul object; a skill then gets its
        // own icon on top.
        soul.Object.ActiveSelf = true;
        soul.Name = VelkDropHelper.VelkjinengshuIcon(name);
    }

    public void OnPress(bool pressed)
    {
        if (isNull)
            return;
        if (depth < 0)
            depth = UIController.instance.CalcDepthOffset();
        detailPanel.Depth = depth;
        // Runs for press and release alike, with the flag telling which of the two it is.
        Peek.Show(detailPanel.Object, pressed);
    }
}
