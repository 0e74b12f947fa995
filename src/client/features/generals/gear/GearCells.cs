/*
 * Draws a general's gear: the tabs, the single pieces, and the base of the panels that work on one
 * piece at a time. GearPanel builds a GearPiece from the general and equipType whenever one is
 * needed. Pressing another tab calls Choose, which sets equipType and runs VelkLoadValue to draw
 * the panel again. A panel fills itself there with ShowOwnValues, WriteBefore, WriteAfter and
 * WritePrices, and VelkUpdateValue also refreshes what lies around it.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The tab of one piece.</summary>
public sealed class VelkEquipItemProp : CachedBehaviour
{
    public Sprite icon = null!,
        frame = null!;
    public Label equipName = null!,
        level = null!;
    public SceneObject selected = null!,
        hint = null!;

    protected override void Wake() => TakeFields();

    public void VelkBindValue(VelkWuJiang wuJiang, int bindType, int currentType)
    {
        var piece = new GearPiece(wuJiang, bindType);
        selected.ActiveSelf = bindType == currentType;
        VelkLoadEquip(piece);
        // Marks a tab where either a breakthrough or a level can be had, whether or not it is the
        // chosen one.
        hint.ActiveSelf = piece.VelkcanUpgrade || GrowthRules.CanLevelUpEquip(wuJiang, piece.VelkCurEquip);
    }

    private void VelkLoadEquip(GearPiece piece)
    {
        VelkAtlasHelper.VelkBindEquipSprite(icon, piece.VelkCurEquipName);
        equipName.Text = Local($"breakcolorwhite_{piece.Now.breakLevel}", piece.Title);
        level.Text = VelkStarHelper.VelkLevelFormat(piece.Now.level);
        VelkStarHelper.VelkBindHeadFrame(frame, piece.Now.breakLevel, false);
    }
}

/// <summary>One piece at one level; pressed, it tells what it is.</summary>
public sealed class VelkEquipItem : VelkItemBase
{
    public Sprite logo = null!,
        frame = null!;
    public Label title = null!,
        level = null!,
        effice = null!;
    /// <summary>
    /// Kept along with itemName because BindDesc needs both later, when the binding is long done.
    /// </summary>
    public int breakLevel;

    protected override void Wake() => TakeFields();

    public void VelkBindBreakUp(string key, int breakLevel, int level)
    {
        isNull = false;
        itemName = key;
        this.breakLevel = breakLevel;
        VelkStarHelper.VelkBindHeadFrame(frame, breakLevel, false);
        VelkAtlasHelper.VelkBindEquipSprite(logo, key);
        title.Text = ResTableFullNameWrapper.GetItem("equip", key, "title");
        this.level.Text = Local("equipupgrade_level", level);
        string about = ResTableFullNameWrapper.GetItem("equip", key, "desp");
        effice.Text = about == "" ? "" : Local("equipupgrade_effect", about);
    }

    public void VelkBindLevelUp(string key, int breakLevel, int level)
    {
        VelkBindBreakUp(key, breakLevel, level);
        // Replaces the name that VelkBindBreakUp has just written, so the order counts.
        title.Text = VelkStarHelper.VelkLevelFormat(level);
    }

    protected override void BindDesc() => descProp.Show(itemName, false, itemName, breakLevel);
}

/// <summary>The tab of one piece in the plain window that a store's review sees.</summary>
public sealed class VelkEquipItemPropAduit : CachedBehaviour
{
    public Sprite icon = null!;
    public SceneObject selected = null!;

    protected override void Wake()
    {
        // Found by the names of the children, so renaming those in the prefab breaks the tab.
        icon = Child<Sprite>("head_sp");
        selected = Child<SceneObject>("bg_sp");
    }

    public void VelkBindValue(VelkWuJiang wuJiang, int bindType, int currentType)
    {
        selected.ActiveSelf = bindType == currentType;
        VelkAtlasHelper.VelkBindEquipSprite(icon, new GearPiece(wuJiang, bindType).VelkCurEquipName);
    }
}

/// <summary>A panel with the three pieces as tabs: objects 0 to 2. Labels 0 to 3 tell the values of the chosen one, 4 to 7 what follows.</summary>
public abstract class GearPanel<T> : WuJiangDetailUIBase<T>
    where T : GearPanel<T>, new()
{
    /// <summary>
    /// Matches the length of GearPiece.Values, and is also the distance from a label to its partner
    /// in the second column: 1 belongs with 5.
    /// </summary>
    protected const int ValueCount = 4;

    public int equipType;
    public SceneObject stretch = null!,
        success = null!;

    /// <summary>The silver that a press spends on all levels of the piece, and on those of all pieces.</summary>
    public Label piecePrice = null!,
        allPrice = null!;

    private VelkEquipItemProp[] tabs = [];

    /// <summary>Where the lines of the values stand when all are shown.</summary>
    private Vector3[] lines = [];

    /// <summary>
    /// Made anew at each use, so it follows a change of general, equipType or record without being
    /// refreshed.
    /// </summary>
    protected GearPiece Piece => new(wuJiang, equipType);
    /// <summary>
    /// The cheapest next level of the three: silver for that one is enough to let the press for all
    /// through.
    /// </summary>
    private int VelkCheckAllNextMoney => GearPiece.All(wuJiang).Min(static piece => piece.VelkCurEquip.nextLevelMoney);
    private int VelkCheckAllEquipLevel => GearPiece.All(wuJiang).Min(static piece => piece.Now.level);
    /// <summary>
    /// One piece below the general's level suffices: at levels 20, 18 and 20 under a general of
    /// level 20, the lowest is 18, so the press is allowed while the feature is open.
    /// </summary>
    protected bool canAllEquipUp => Features.Gear.IsOpen && VelkCheckAllEquipLevel < wuJiang.detail.level;

    protected override void Wake()
    {
        base.Wake();
        TakeFields();
        tabs = CellsAt<VelkEquipItemProp>(0, 3);
        // Read once, before ShowOwnValues moves anything, since these are the slots it places the
        // lines in.
        lines = [.. Enumerable.Range(0, 2 * ValueCount).Select(line => Line(line).LocalPosition)];
        foreach (var (type, tab) in tabs.Index())
            tab.Object.GetOrAdd<OnClickWrapper>().onClick = _ =>
            {
                if (type != equipType)
                    Choose(type);
            };
    }

    protected override void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        // Set before base.Show, so that whatever is read during it concerns the new piece.
        equipType = subType;
        success.ActiveSelf = false;
        stretch.ActiveSelf = false;
        base.Show(wuJiang, onPropUpdate, -1);
    }

    protected virtual void Choose(int type)
    {
        equipType = type;
        VelkLoadValue();
    }

    protected void VelkLoadTab()
    {
        foreach (var (type, tab) in tabs.Index())
            tab.VelkBindValue(wuJiang, type, equipType);
    }

    protected void WritePrices(Label ofLevel)
    {
        var all = GearPiece.All(wuJiang);
        ofLevel.ShowPrice(Piece.VelknotMaxLevel, Piece.VelkCurEquip.nextLevelMoney);
        piecePrice.ShowPrice(Piece.VelknotMaxLevel, GearPiece.PriceOfMost(Piece));
        allPrice.ShowPrice(all.Any(static piece => piece.VelknotMaxLevel), GearPiece.PriceOfMost(all));
    }

    /// <summary>Tells what keeps all three from their next level.</summary>
    protected bool CheckAllEquipUp()
    {
        // If even the lowest piece is at the limit, that is the reason; otherwise the general's
        // own level holds them back.
        string refusal = VelkCheckAllEquipLevel >= GrowthDesk.Limits.maxEquipLevel ? "equipupallmaxlevel" : "equipupmaxlevel";
        return Features.Gear.Admits() && GrowthDesk.Demand(canAllEquipUp, refusal) && TopBar.CheckSilver(VelkCheckAllNextMoney);
    }

    /// <summary>No piece raises everything: the values that it doesn't have make room for those that it has.</summary>
    protected void ShowOwnValues()
    {
        int[] now = GearPiece.Values(Piece.Now),
            next = GearPiece.Values(Piece.NextAttr);
        int shown = 0;
        for (int line = 0; line < ValueCount; line++)
        {
            // A value that is 0 now but comes with the next level counts too.
            bool isOwn = now[line] + next[line] > 0;
            foreach (int column in (int[])[0, ValueCount])
            {
                Line(column + line).ActiveSelf = isOwn;
                Line(column + line).LocalPosition = lines[column + shown];
            }
            if (isOwn)
                shown++;
        }
    }

    /// <summary>
    /// The label's parent stands for the whole line, so hiding or moving it takes all its children
    /// along.
    /// </summary>
    private SceneObject Line(int label) => Labels[label].Object.Parent!;

    protected void WriteBefore(Func<int, string> text) => Write(0, text);

    protected void WriteAfter(Func<int, string> text) => Write(ValueCount, text);

    private void Write(int first, Func<int, string> text)
    {
        for (int line = 0; line < ValueCount; line++)
            Labels[first + line].Text = text(line);
    }

    public void VelkUpdateValue()
    {
        // Draws the panel first, then lets its opener and the top bar follow, since a gained level
        // changes both the general and the silver.
        VelkLoadValue();
        onPropUpdate?.Invoke();
        TopBar.UpdateValue();
    }
}
