using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One reward of an offer, for the template "payReward": picture, frame, count, and the stars of a general.</summary>
public class VelkPayGiftItemRewardProp : VelkItemBase
{
    /// <summary>Picture and frame keep the sizes that their window gives them.</summary>
    public const int NormalSize = 77;

    private const int OtherIcon = 78,
        OtherFrame = 90;

    public Label labelCount = null!;
    public Sprite logo = null!,
        spItemFrame = null!,
        chipSprite = null!;
    public SceneObject starRoot = null!;

    /// <summary>Only where there is room for its name.</summary>
    private Label? title;

    /// <summary>Makes cells of so many objects of a window, from that position on.</summary>
    public static VelkPayGiftItemRewardProp[] Row(Widgets<SceneObject> objects, int count, int from = 0) =>
        [.. Enumerable.Range(from, count).Select(position => objects[position].Add<VelkPayGiftItemRewardProp>())];

    /// <summary>One reward in each cell; the cells that are left over are hidden.</summary>
    public static void Fill(
        IReadOnlyList<VelkPayGiftItemRewardProp> cells,
        IReadOnlyList<VelkRewardItem> rewards,
        int logoSize = NormalSize
    )
    {
        for (int i = 0; i < cells.Count; i++)
            cells[i].VelkBindValue(i < rewards.Count ? rewards[i] : new(), logoSize);
    }

    /// <summary>The same for the template "offerRewards", whose row is moved so that those in use stand in the middle.</summary>
    public static void FillCentred(
        IReadOnlyList<VelkPayGiftItemRewardProp> cells,
        IReadOnlyList<VelkRewardItem> rewards,
        int logoSize = NormalSize
    )
    {
        Fill(cells, rewards, logoSize);
        var first = cells[0].Object;
        var last = cells[Math.Clamp(rewards.Count, 1, cells.Count) - 1].Object;
        first.Parent!.LocalPosition = -(first.LocalPosition + last.LocalPosition) / 2;
    }

    protected override void Wake()
    {
        (labelCount, logo, spItemFrame) = (Labels[2], Sprites[0], Sprites[1]);
        (chipSprite, starRoot) = (Objects[0].Get<Sprite>()!, Objects[1]);
        title = Get<FieldContainer>()?.Find<Label>("title");
        // Who holds a finger on it learns what it is.
        Object.GetOrAdd<HitArea>().Size = new(spItemFrame.Width, spItemFrame.Height);
    }

    public void VelkBindValue(VelkRewardItem item, int logoSize)
    {
        isNull = item.itemName == "" || item.count < 1;
        Object.ActiveSelf = !isNull;
        if (isNull)
            return;
        itemName = item.itemName;
        var face = new ItemFace(logo, spItemFrame, chipSprite.Object);
        face.Show(itemName);
        if (Is("jiangling_"))
        {
            chipSprite.Name = "ui_com_jiangling01";
            chipSprite.Object.ActiveSelf = true;
        }
        title?.Text = VelkDropHelper.VelkDropTitle(itemName);
        labelCount.Text = Is("wujiang_") ? "" : $"x{item.count}";
        face.ShowStars(itemName, starRoot);
        if (logoSize == NormalSize)
            return;
        logo.Width = logo.Height = OtherIcon;
        spItemFrame.Width = spItemFrame.Height = OtherFrame;
    }

    private bool Is(string prefix) => itemName.StartsWith(prefix, StringComparison.Ordinal);
}
