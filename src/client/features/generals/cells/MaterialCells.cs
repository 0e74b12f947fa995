using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a step of growth needs, against what the bag holds.</summary>
public static class MaterialNeeds
{
    /// <summary>"3/5", with the 3 red while it is too few.</summary>
    public static string CountOf(int held, int needed) =>
        held == 0 ? $"[e52c2c]0[e2c9b7]/{needed}[-]"
        : held < needed ? $"[e52c2c]{held}[-][e2c9b7]/{needed}[-]"
        : $"[86c23d]{held}[e2c9b7]/{needed}[-]";

    extension(VelkUseMaterial material)
    {
        public int Held => Session.VelkGetPackageItemNum(material.name);

        /// <summary>One without a name asks for nothing.</summary>
        public bool IsMet => material.name == "" || GeneralSummaries.MatEnough(material.name, material.needCount);

        public string CountText => CountOf(material.Held, material.needCount);

        /// <summary>Its picture and frame, or an empty slot.</summary>
        public void ShowIn(Sprite icon, Sprite frame)
        {
            icon.Name = "";
            VelkAtlasHelper.VelkBindDropSprite(icon, material.name);
            VelkStarHelper.VelkBindItemFrame(
                frame,
                material.name == "" ? -1 : VelkDropHelper.VelkDropColor(material.name),
                false
            );
        }
    }
}

/// <summary>A material of equipment: label 3 counts it; sprites 0 picture, 1 frame; click 0 asks where to find it.</summary>
public sealed class VelkUseMatPropItem : VelkItemBase
{
    public Label num = null!;
    public Sprite icon = null!,
        frame = null!;
    public OnClickWrapper onClickEvent = null!;
    public VelkUseMaterial material = new();
    public Action<VelkUseMaterial>? onAddVelkClick;

    protected override void Wake()
    {
        num = Labels[3];
        icon = Sprites[0];
        frame = Sprites[1];
        onClickEvent = Clicks[0];
        onClickEvent.onClick = DoOnClick;
    }

    public void VelkBindValue(VelkUseMaterial material, Action<VelkUseMaterial>? onAdd)
    {
        this.material = material;
        itemName = material.name;
        isNull = material.name == "";
        onAddVelkClick = isNull ? null : onAdd;
        material.ShowIn(icon, frame);
        num.Text = isNull ? "" : material.CountText;
    }

    public void DoOnClick(SceneObject sender) => onAddVelkClick?.Invoke(material);
}

/// <summary>The same in the plain windows that a store's review sees.</summary>
public sealed class VelkUseMatPropAuditItem : CachedBehaviour
{
    public Label num = null!;
    public Sprite icon = null!,
        frame = null!;

    protected override void Wake()
    {
        num = Child<Label>("text_lbl");
        num.Color = Color.White;
        icon = Child<Sprite>("head_sp");
        frame = Child<Sprite>("touxiang_sp");
    }

    public void VelkBindValue(VelkUseMaterial material)
    {
        material.ShowIn(icon, frame);
        num.Text =
            material.name == "" ? ""
            : material.IsMet ? $"[26ad3c]{material.Held}/{material.needCount}[-]"
            : $"[ff0000]{material.Held}[-][F5DEB3]/{material.needCount}[-]";
    }
}
