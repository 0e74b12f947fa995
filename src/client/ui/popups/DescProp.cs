using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells about an item while the player holds a finger on it.</summary>
public sealed class DescProp : SingletonBehaviour<DescProp>
{
    // Around the description: name, icon and edge.
    private const float Around = 125;

    private Sprite bgSprite = null!,
        icon = null!,
        frame = null!;
    private Label lbName = null!,
        lbDesc = null!,
        haveCount = null!;
    private SceneObject soul = null!,
        jiangling = null!;

    public Panel detailPanel = null!;

    protected override void Wake()
    {
        base.Wake();
        (soul, jiangling) = (Objects[0], Objects[1]);
        (bgSprite, icon, frame) = (Sprites[0], Sprites[1], Sprites[2]);
        (lbName, lbDesc, haveCount) = (Labels[0], Labels[1], Labels[2]);
        detailPanel = Panels[0];
        detailPanel.Object.ActiveSelf = false;
        // Longer texts reach farther down.
        bgSprite.Pivot = Pivot.Top;
    }

    /// <param name="itemName">Any item by its name.</param>
    /// <param name="isBiographies">Tells the life of a general instead.</param>
    /// <param name="equipName">A piece of equipment has another icon and frame.</param>
    /// <param name="breakLevel">Of the equipment.</param>
    public void Show(string? itemName, bool isBiographies, string? equipName, int breakLevel)
    {
        if (string.IsNullOrEmpty(itemName))
            return;
        bool Is(string prefix) => itemName.StartsWith(prefix, StringComparison.Ordinal);
        soul.ActiveSelf = Is("soul_") || Is("chip_");
        jiangling.ActiveSelf = Is("jiangling_");
        if (!string.IsNullOrEmpty(equipName))
        {
            lbName.Text = ResTableFullNameWrapper.GetItem("equip", itemName, "title");
            lbDesc.Text = ResTableFullNameWrapper.GetItem("equip", itemName, "desp");
            VelkAtlasHelper.VelkBindEquipSprite(icon, equipName);
            VelkStarHelper.VelkBindHeadFrame(frame, breakLevel, false);
            haveCount.Object.ActiveSelf = soul.ActiveSelf = jiangling.ActiveSelf = false;
        }
        else
        {
            lbName.Text = VelkDropHelper.VelkDropTitle(itemName);
            lbDesc.Text = isBiographies
                ? ResTableFullNameWrapper.GetItem("actor", itemName, "biographies")
                : VelkDropHelper.VelkDropDescription(itemName);
            VelkAtlasHelper.VelkBindDropSprite(icon, itemName);
            haveCount.Object.ActiveSelf =
                !isBiographies
                && !Is("horse_")
                && !Is("chip_")
                && !Is("forage")
                && !Is("exp_")
                && !Is("wujiang_")
                && !itemName.EndsWith("vip", StringComparison.Ordinal);
            if (haveCount.Object.ActiveSelf)
                haveCount.Text = Local("package_haveCount", BindHaveCount(itemName));
            VelkStarHelper.BindDropFrame(frame, itemName, false);
        }
        bgSprite.Height = lbDesc.Height + Around;
    }

    public string BindHaveCount(string itemName) => VelkDropHelper.Owned(itemName).ToString();

    /// <summary>Puts it beside a cell. All of it stays on the screen, however low the cell lies and however long the text is.</summary>
    public void PlaceBeside(SceneObject cell)
    {
        var at = cell.Position;
        Object.Position = VelkSetPosition(at.X, at.Y, at.Z);
        var area = bgSprite.Area;
        var (low, high) = (
            bgSprite.Object.ToWorld(new(area.Left, area.Bottom, 0)),
            bgSprite.Object.ToWorld(new(area.Right, area.Top, 0))
        );
        float halfWidth = Screen.Width / 2f,
            halfHeight = Screen.Height / 2f;
        Object.Position += new Vector3(
            Math.Max(0, -halfWidth - low.X) - Math.Max(0, high.X - halfWidth),
            Math.Max(0, -halfHeight - low.Y) - Math.Max(0, high.Y - halfHeight),
            0
        );
        Object.Jump();
    }

    /// <summary>Beside a cell that lies near an edge of the screen, else over it.</summary>
    public Vector3 VelkSetPosition(float x, float y, float z)
    {
        float s = ScaleManager.instance.Scale;
        return x > 500 * s ? new(x - 120 * s, y, z)
            : x < -470 * s ? new(x + 100 * s, y, z)
            : y > 170 * s ? new(x, y - 100 * s, z)
            : new(x, y, z);
    }
}

/// <summary>Tells about a talent of a war horse while the player holds a finger on it.</summary>
public sealed class TalentDescProp : SingletonBehaviour<TalentDescProp>
{
    private Label desName = null!,
        desTalentLevel = null!,
        desAttribute = null!;
    private Panel detailPanel = null!;

    protected override void Wake()
    {
        base.Wake();
        (desName, desTalentLevel, desAttribute) = (Labels[0], Labels[1], Labels[2]);
        detailPanel = Panels[0];
        detailPanel.Object.ActiveSelf = false;
    }

    /// <param name="rowTexts">The talent's row of the table of talents.</param>
    public void Show(SceneObject anchor, VelkHorseTalentInfo talent, int depth, bool pressed, string[] rowTexts)
    {
        desName.Text = talent.talentName;
        desAttribute.Text = string.Format(rowTexts[4], talent.attributeNum);
        desTalentLevel.Text = rowTexts[5];
        detailPanel.Depth = depth;
        Object.Position = anchor.Position;
        Peek.Show(detailPanel.Object, pressed);
    }
}
