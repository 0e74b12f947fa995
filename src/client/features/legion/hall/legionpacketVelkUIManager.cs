/*
 * Shows the opened envelope: its giver, the player's share counting up, how many shares are taken,
 * and a list of the takers. The texts are set at once, but the list, the counting and the coin
 * effect wait until the prefab of the list's cells is loaded. The list gives each cell its index
 * so that the rows can be shaded in turn.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A red envelope opens: what the player got, and who got what before him.</summary>
public sealed class legionpacketVelkUIManager : LegionPopup
{
    private Label nickName = null!,
        gold = null!,
        count = null!,
        totalGold = null!;
    private VelklegionpacketlogList logList = null!;

    public override string VelkgroupName => "legionPacket";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        nickName = Labels[0];
        gold = Labels[1];
        count = Labels[2];
        totalGold = Labels[3];
        logList = Objects[0].Add<VelklegionpacketlogList>();
    }

    public static WindowCall With(string giver, int gold, int taken, int shares, List<VelkLegionPacketLog> log, int allGold) =>
        new("ui_win_legionpacket", [giver, gold, taken, shares, log, allGold]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        nickName.Text = Local("packagesender", pars[0]!);
        // The starting figure shown while the assets load; the real amount in pars[1] is counted
        // up to in Open.
        gold.Text = "0";
        count.Text = Local("pickedPacket", pars[2]!, pars[3]!);
        totalGold.Text = Local("LegionPacketTotalGold", pars[5]!);
        // The list builds its rows from this prefab, so UpdateList must not run earlier. Since
        // onFinished is called in Open too, the window does not report itself ready before then.
        WithAssets(Open, VelklegionpacketlogList.Cell);

        void Open()
        {
            onFinished();
            logList.UpdateList((List<VelkLegionPacketLog>)pars[4]!, 0, false);
            new RisingNumbers(this).Update(gold, (int)pars[1]!);
            Field<UI3DFX>("coins").Play();
        }
    }

    public void OnSureBtnVelkClick(SceneObject sender) => Back();
}

public sealed class VelklegionpacketlogList : VelkListBase<VelkLegionPacketLog>
{
    public const string Cell = "ui_item_legionpacketlog";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelklegionpacketlogItem);

    /// <summary>
    /// Gives the position of the first match, or -1 when the entry is missing or the list has no
    /// data yet.
    /// </summary>
    public int checkIndex(VelkLegionPacketLog pick) => Array.IndexOf(VelkData ?? [], pick);

    protected override void VelkBindValue(VelkLegionPacketLog val, SceneObject cell)
    {
        // Set before the base binds the value, because VelkDoBindValue reads Index for the
        // shading. On a cell without the item component, nothing is looked up or set.
        cell.Get<VelklegionpacketlogItem>()?.Index = checkIndex(val);
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelklegionpacketlogItem : VelkListItemBase<VelkLegionPacketLog>
{
    private Label nickName = null!,
        count = null!;
    private SceneObject fengge = null!;

    /// <summary>Of its value among all, so that every second row is shaded however the list is scrolled.</summary>
    public int Index { get; set; }

    protected override void Wake()
    {
        nickName = Labels[0];
        count = Labels[1];
        fengge = Objects[0];
    }

    protected override void VelkDoBindValue(VelkLegionPacketLog val)
    {
        nickName.Text = val.nickName;
        count.Text = $"{val.gold}";
        // Rows 0 and 2 stay plain, 1 and 3 are shaded; an index of -1 gives a remainder of -1 and
        // stays plain as well.
        fengge.ActiveSelf = Index % 2 == 1;
    }
}
