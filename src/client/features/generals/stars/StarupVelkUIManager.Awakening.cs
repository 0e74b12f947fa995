/*
 * Handles a general's awakening once his stars are complete. VelkBindWujiangAwake draws the
 * button, the lamps and the totals from wujiangAwakeInfo, which the properties read afresh each
 * time. A click passes VelkCheckAwakeUp and then either awakens him or lights one lamp, depending
 * on VelkCanAwake. Both requests redraw on success and end in Flash, which plays the effect and
 * covers the window for a moment.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// After the last star: eight lamps, objects 0 to 7, and the next awakening when all of them burn. Labels 10 to 17 tell the totals.
public sealed partial class StarupVelkUIManager
{
    private const int LampCount = 8,
        FirstTotal = 10;

    public SceneObject awakeupObj = null!,
        awaketotalAttribute = null!;
    public Label awakeLevel = null!,
        awakeNeedhun = null!;
    public Sprite awakeIcon = null!,
        soulMark = null!;
    public OnClickWrapper awakeupBtn = null!,
        awakeDetialBtn = null!;
    public UI3DFX lampFx = null!;

    private List<VelkWuJiangAwakeItem> wujiangAwakeItem = [];

    private VelkWuJiangAwakeInfo Awakening => wuJiang.wujiangAwakeInfo;
    private List<VelkAwakeItemMat> Lamps => Awakening.curAwakeItems;
    private int LampsLit => Lamps.Count(static lamp => lamp.isActive);
    private Label wujiangAwakeL => awakeupBtn.Object.GetBelow<Label>()[0];

    /// <summary>He still lacks stars for an awakening.</summary>
    public bool VelkIsAwakeupMaxStar => Star < Limits.maxWuJiangStar;

    public bool VelkIsAwakeupmax => Awakening.level >= Awakening.Maxlevel;
    /// <summary>
    /// Stars are complete but there are no lamps: the next step is an awakening, with nothing to
    /// light before it.
    /// </summary>
    public bool VelkneedawakeWuJiang => !VelkIsAwakeupMaxStar && Lamps.Count == 0;
    /// <summary>
    /// Decides between the two actions of the button, so the caption, the soul cost and the click
    /// handler use it alike.
    /// </summary>
    public bool VelkCanAwake => VelkneedawakeWuJiang || LampsLit == LampCount;
    /// <summary>
    /// Without a needed material the cost is 0, and any number of souls is enough.
    /// </summary>
    public bool VelksoulawakeEnough => Souls >= (Awakening.needMat?.needCount ?? 0);
    public bool VelkcanAwakeupWuJiang => !VelkIsAwakeupMaxStar && !VelkIsAwakeupmax || VelkCanAwake;

    private void WakeAwakening()
    {
        // The index of a cell is the id of its lamp, from 0 to 7.
        wujiangAwakeItem = [.. CellsAt<VelkWuJiangAwakeItem>(0, LampCount)];
        awakeupBtn.onClick = OnWujiangAwakeVelkClick;
        awakeDetialBtn.onClick = OnWujiangAwakeDetial;
    }

    private void VelkBindWujiangAwake()
    {
        bool isAtTop = VelkIsAwakeupmax;
        // Swaps the prefix: wujiang_12 becomes bust_12. The first eight characters are cut
        // unchecked, and a shorter name throws.
        awakeIcon.Name = "bust_" + wuJiang.name["wujiang_".Length..];
        awakeupBtn.Offer(VelkcanAwakeupWuJiang && (VelkCanAwake || VelksoulawakeEnough));
        wujiangAwakeL.Text = Local(isAtTop || VelkCanAwake ? "wujiangAwakeup_1" : "wujiangAwakeup_0");
        awakeLevel.Text = isAtTop ? Local("Awakeupmaxlevel") : Local("wujiangAwakeup_level", Awakening.level);
        awakeNeedhun.Text = isAtTop ? "" : $"{Souls}/{Awakening.needMat?.needCount}";
        // Souls are for the lamps; the awakening itself takes none.
        awakeNeedhun.Object.ActiveSelf = soulMark.Object.ActiveSelf = addVelkClick.Object.ActiveSelf = !isAtTop && !VelkCanAwake;
        foreach (var (id, cell) in wujiangAwakeItem.Index())
        {
            cell.Object.ActiveSelf = !isAtTop;
            // Searched by id, since the place in the list may differ. A lamp that is not there
            // gives null, which leaves the cell dark and without text.
            cell.BindValue(Lamps.Find(lamp => lamp.id == id));
        }
        var all = wuJiang.wuJiangAwakeTotalAttribute;
        // The order is fixed by two others: the labels from 10 on, and the ids that IsPercent
        // knows. Life and hurt, at 0 and 1, get a percent sign; magicDefense at 3 goes to label 13
        // without one.
        float[] totals = [all.life, all.hurt, all.normalDefense, all.magicDefense, all.hitRate, all.dodge, all.crit, all.defCrit];
        foreach (var (id, total) in totals.Index())
            Labels[FirstTotal + id].Text = FormattableString.Invariant(
                $"+{total}{(VelkWuJiangAwakeItem.IsPercent(id) ? "%" : "")}"
            );
    }

    public void OnWujiangAwakeDetial(SceneObject sender) => sender.Get<Button>()!.Unfold(awaketotalAttribute);

    public bool VelkCheckAwakeUp()
    {
        // More than a query: it goes through the obstacles in order, stars, last level, then
        // souls, and for missing souls also opens the way to get more. True means that one of the
        // two actions may go ahead.
        if (!Demand(!VelkIsAwakeupMaxStar, "notstarupmaxlevel") || !Demand(!VelkIsAwakeupmax, "Awakeupmaxlevel"))
            return false;
        if (Demand(VelkCanAwake || VelksoulawakeEnough, "Awakeupsoulnotenough"))
            return true;
        OnAddVelkClick(Object);
        return false;
    }

    public void OnWujiangAwakeVelkClick(SceneObject sender)
    {
        awaketotalAttribute.ActiveSelf = false;
        if (!VelkCheckAwakeUp())
            return;
        if (VelkCanAwake)
            Awaken();
        else
            LightLamp();
    }

    private void Awaken() =>
        Session.VelkWuJiangAwakeUp(
            wuJiang.name,
            status =>
            {
                // Any status but 0 ends here without a redraw.
                if (status != 0)
                    return;
                Hint(Local("wuJiangAwakeupStatus_0"));
                VelkDoUpdateValue();
                Flash(awakeIcon.Object);
                onPropUpdate?.Invoke();
            },
            null
        );

    private void LightLamp()
    {
        ReportSouls(Awakening.needMat?.needCount ?? 0);
        Session.VelkWuJiangActiveUp(
            wuJiang.name,
            status =>
            {
                if (status != 0)
                    return;
                Hint(Local("wuJiangActiceupStatus_0"));
                VelkDoUpdateValue();
                // Takes lamps to be lit in the order of their ids: with three lit, the newest is
                // cell 2. Max keeps the index at 0 if none counts as lit.
                Flash(wujiangAwakeItem[Math.Max(0, LampsLit - 1)].Object);
                Flourishes.Sound("sound_star", AssetGroup);
            },
            null
        );
    }

    private void Flash(SceneObject place)
    {
        // One effect serves the bust and the lamps, so it is moved to its place before it plays.
        lampFx.Object.Position = place.Position;
        lampFx.Replay();
        // A coroutine cannot start on an inactive object, and the answer may arrive after the
        // window has been hidden.
        if (Object.Active)
            this.Perform(HoldStill());
    }

    /// <summary>The second half of a double click would pay for the next lamp.</summary>
    private IEnumerator HoldStill()
    {
        stretch.ActiveSelf = true;
        yield return Flourishes.Hold(0.4f);
        stretch.ActiveSelf = false;
    }
}

/// <summary>A lamp of an awakening: sprite 0 is its flame, label 0 tells what it gives.</summary>
public sealed class VelkWuJiangAwakeItem : CachedBehaviour
{
    public Sprite icon = null!;
    public Label add = null!;

    /// <summary>
    /// Used for the single lamps and for the totals, so both show the same unit.
    /// </summary>
    public static bool IsPercent(int id) => id is 0 or 1;

    protected override void Wake()
    {
        icon = Sprites[0];
        add = Labels[0];
    }

    public void BindValue(VelkAwakeItemMat? lamp)
    {
        icon.Object.ActiveSelf = lamp is { isActive: true };
        add.Text = lamp == null ? "" : Caption(lamp);
    }

    private static string Caption(VelkAwakeItemMat lamp)
    {
        // An id beyond the known names gives an empty name instead of an exception.
        string name = WuJiangAttribute.LineNames.ElementAtOrDefault(lamp.id) is { } key ? Local(key) : "";
        // Percentages keep one decimal, so 3 becomes +3.0%; other gains are written as they are.
        // The invariant culture keeps the decimal point in any language.
        string gain = IsPercent(lamp.id)
            ? FormattableString.Invariant($"+{lamp.addVal:F1}%")
            : FormattableString.Invariant($"+{lamp.addVal}");
        return lamp.isActive ? $"[e2c9b7]{name}\n[86c23d]{gain}[-]" : $"[b1a9a8]{name}\n{gain}[-]";
    }
}
