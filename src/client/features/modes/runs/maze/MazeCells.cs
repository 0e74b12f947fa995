/*
 * Provides the maze window's building blocks: the text of a gate's conditions, a gate stone and a
 * layer's chest. The window binds the stones and the chest with data and callbacks, and they
 * report clicks back through these. A stone's binding and its selection mark are set by separate
 * calls, so that choosing another gate needs no new binding.
 */
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkBaZhenTuTab
{
    public static string VelkGetBaZhenTuDes(string key) => ResTableFullNameWrapper.GetItem("bmjs", key, "description");

    /// <summary>A line for each of a gate's conditions, and for each general that one names.</summary>
    public static string Describe(List<BuffOrDebuffEffect> conditions) =>
        conditions.Count == 0 ? Local("bazhentu_limit") : string.Join('\n', conditions.SelectMany(Lines));

    private static IEnumerable<string> Lines(BuffOrDebuffEffect condition)
    {
        // From WUJIANG_INTENSIFY upwards, attributes is a comma-separated list of generals' names
        // and each gets a line, so "a,b" gives two. Below it, attributes is a single share.
        if (condition.type >= VelkBaZhenTuBuffType.WUJIANG_INTENSIFY)
            return condition
                .attributes.Split(',')
                .Select(name => Line(condition.type == VelkBaZhenTuBuffType.WUJIANG_INTENSIFY, ActorTable.Fact(name, "title")));
        decimal.TryParse(condition.attributes, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal share);
        // The sign goes into the wording and the size into the figure: "-0.155" gives the reducing
        // text with "15.5%", and "0.2" the adding text with "20%".
        return [Line(share > 0, Math.Round(Math.Abs(share) * 100, 1).ToString("0.#", CultureInfo.InvariantCulture) + "%")];

        string Line(bool raises, string what) =>
            string.Format(
                VelkGetBaZhenTuDes($"{condition.type}"),
                raises ? Local("bazhentu_add") : Local("bazhentu_reduce"),
                what
            );
    }
}

/// <summary>A gate of the maze: a standing stone, cracked once it is broken.</summary>
public sealed class BaZhenTuProp : CachedBehaviour
{
    private UI3DFX selectedfx = null!;
    private OnClickWrapper onClickWrapper = null!;
    private VelkBaZhenTuArray curItem = new();
    private Action<int, VelkBaZhenTuArray>? onClickEvent;
    /// <summary>
    /// The gate's id, not its place on the wheel; VelkCheckValue compares the chosen id with it.
    /// </summary>
    private int index;

    protected override void Wake()
    {
        selectedfx = Effects[0];
        onClickWrapper = Clicks[0];
    }

    public void VelkBindValue(int gateId, VelkBaZhenTuArray gate, Action<int, VelkBaZhenTuArray> onClick)
    {
        index = gateId;
        curItem = gate;
        onClickEvent = onClick;
        // The handler reads the fields when clicked, so after a new binding it reports the new
        // gate.
        onClickWrapper.onClick = _ => onClickEvent(index, curItem);
        Field<SceneObject>("cracks").ActiveSelf = gate.isPass;
        Field<Label>("caption").Text = Local($"bazhentu_gate{gate.gateId}");
    }

    public void VelkCheckValue(int selected)
    {
        if (selected == index)
            selectedfx.Play();
        else
            selectedfx.Stop();
        Field<SceneObject>("halo").ActiveSelf = selected == index;
        // The chosen stone is set as disabled and the others as enabled, so each choice must reach
        // all stones to release the one chosen before.
        VelkButtonHelper.VelkSetButtonEnabled(Object, selected != index);
    }
}

/// <summary>The chest in the middle of a layer. While it is held it shows what it holds.</summary>
public sealed class BaZhenTuRewardProp : CachedBehaviour, IPressed
{
    /// <summary>
    /// Values of the layer's status, which the maze window also tests before letting the player
    /// move on.
    /// </summary>
    public const int Shut = 0,
        Waits = 1,
        Taken = 2;

    private VelkRewardItemProp[] items = [];
    private Panel detailPanel = null!;
    private OnClickWrapper clickWrapper = null!;
    private UI3DFX baoxiangFx = null!;
    private VelkBaZhenTuLayer myVal = new();
    private Action<SceneObject>? clickAction;

    /// <summary>
    /// Made on first use, since detailPanel is assigned only in Wake.
    /// </summary>
    private HeldPanel Details => field ??= new(detailPanel);

    protected override void Wake()
    {
        items = CellsAt<VelkRewardItemProp>(0, 3);
        detailPanel = Panels[0];
        clickWrapper = Clicks[0];
        clickWrapper.onClick = sender => clickAction?.Invoke(sender);
        baoxiangFx = Effects[0];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(VelkBaZhenTuLayer layer, Action<SceneObject> claim)
    {
        myVal = layer;
        // Only a waiting chest has a claim; with null the click wrapper's handler does nothing.
        clickAction = layer.status == Waits ? claim : null;
        Field<Sprite>("chest").Name = layer.status switch
        {
            Shut => "chest_4",
            Waits => "chest_4_ready",
            _ => "chest_4_empty",
        };
        // Stopped whatever the status, so the light of a waiting chest doesn't linger when a shut
        // or empty one is bound.
        baoxiangFx.Stop();
        // Light says that a chest can be opened.
        if (layer.status == Waits)
            baoxiangFx.Play("fx_ui_baoxiang3", null);
        foreach (var (index, cell) in items.Index())
        {
            // Cells beyond the rewards are hidden: with two rewards the third cell goes dark. At
            // most as many rewards are shown as there are cells.
            cell.Object.ActiveSelf = index < layer.rewards.Count;
            if (cell.Object.ActiveSelf)
                cell.BindValue(layer.rewards[index], false);
        }
    }

    public void OnPress(bool pressed)
    {
        // An emptied chest has nothing left to show, so presses on it are ignored.
        if (myVal.status != Taken)
            Details.Show(pressed);
    }
}
