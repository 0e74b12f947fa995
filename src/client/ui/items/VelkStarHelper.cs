using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Stars, and the frames that tell how good a thing is: the same on every screen.</summary>
public static class VelkStarHelper
{
    public const string KEY_TONGYONGCAILIAO = "item_tongyongcailiao1";
    public const string EMPTY_HEAD_WENHAO = "ui_com_wupinbai0",
        EMPTY_HEAD = "ui_com_wupinbai2",
        EMPTY_ITEM = "ui_com_wupinbai2";
    public const string STARPREFAB_NAME = "ui_item_star",
        SMALLSTARPREFAB_NAME = "ui_item_smallstar";

    /// <summary>Stars for which a row of fixed places has room.</summary>
    public const int Places = 7;

    /// <summary>Break levels in whose frames generals, souls and tokens come as rewards.</summary>
    internal const int GeneralFrame = 0,
        SoulFrame = 8,
        TokenFrame = 14;

    private const string Group = "star",
        Items = "atlas_general",
        Heads = "atlas_head",
        WiseSkills = "atlas_wiseskill";

    private static readonly Dictionary<string, SceneObject> models = [];

    /// <summary>Shows so many stars under an object; those that are there already are moved.</summary>
    /// <param name="parent">Holds nothing but stars where <see cref="VelkClearStar"/> is used.</param>
    /// <param name="depth">New stars lie above it.</param>
    /// <param name="pos">Of the first star, or of the middle of the row.</param>
    /// <param name="delta">From one star to the next.</param>
    /// <param name="size">A new star is at most this large.</param>
    public static void VelkShowStar(
        SceneObject parent,
        int count,
        int depth,
        Vector3 pos,
        Vector3 delta,
        int size,
        bool center,
        bool smallstar
    )
    {
        string name = smallstar ? SMALLSTARPREFAB_NAME : STARPREFAB_NAME;
        if (!models.GetValueOrDefault(name).IsAlive())
        {
            ObjectCache.instance.CacheAssets(false, Group, null, null, SMALLSTARPREFAB_NAME, STARPREFAB_NAME);
            if (ObjectCache.instance.CreateObject(name, createActive: false) is not { } model)
                return;
            models[name] = model;
        }
        VelkShowStar(parent, models[name], count, depth, pos, delta, size, center);
    }

    public static void VelkShowStar(
        SceneObject parent,
        SceneObject template,
        int count,
        int depth,
        Vector3 pos,
        Vector3 delta,
        int size,
        bool center
    )
    {
        var stars = VelkCheckStars(parent, template);
        var start = center ? pos + (1 - count) * delta / 2 : pos;
        for (int i = count; i < stars.Length; i++)
            stars[i].Destroy();
        for (int i = 0; i < count; i++)
        {
            var star = i < stars.Length ? stars[i] : NewStar(parent, template, depth + i + 5, size);
            star.LocalPosition = start + delta * i;
        }
    }

    public static SceneObject[] VelkCheckStars(SceneObject parent, SceneObject template) =>
        [.. parent.Children.Where(c => c.Name == template.Name)];

    /// <summary>Destroys everything below the object, stars or not.</summary>
    public static void VelkClearStar(SceneObject parent)
    {
        for (int i = parent.Children.Count - 1; i >= 0; i--)
            parent.Children[i].Destroy();
    }

    /// <summary>Lets go of the stars' assets; rows that come later still have their models.</summary>
    public static void VelkClearResource() => ObjectCache.instance.ClearGroup(Group);

    /// <summary>The frame of an item by its quality number.</summary>
    public static void VelkBindItemFrame(Sprite sprite, int num, bool normalSize)
    {
        string frame = num switch
        {
            -1 => EMPTY_ITEM,
            0 or 1 => "ui_com_wupinbai1",
            2 => "ui_com_wupinlv1",
            3 => "ui_com_wupinlan1",
            4 => "ui_com_wupinzi1",
            5 => "ui_com_wupincheng1",
            8 => "ui_com_wupinlan1_lw",
            9 => "ui_com_wupinzi1_lw",
            10 => "ui_com_wupincheng1_lw",
            11 => "ui_com_wupincheng1_tz",
            _ => "ui_com_wupinhong1",
        };
        VelkAtlasHelper.VelkBindSprite(
            sprite,
            frame.EndsWith("_lw", StringComparison.Ordinal) ? Heads : Items,
            frame,
            normalSize
        );
    }

    /// <summary>The frame of a general by how often he has broken through.</summary>
    public static void VelkBindHeadFrame(Sprite sprite, int breakLevel, bool normalSize) =>
        VelkAtlasHelper.VelkBindSprite(
            sprite,
            Heads,
            breakLevel < 0 ? EMPTY_HEAD : $"ui_com_touxiangnew{(breakLevel > 23 ? 0 : breakLevel) + 1}",
            normalSize
        );

    /// <summary>The frame of anything that can be won.</summary>
    public static void BindDropFrame(Sprite sprite, string item, bool normalSize)
    {
        int general =
            item.StartsWith("wujiang_", StringComparison.Ordinal) ? GeneralFrame
            : item.StartsWith("soul_", StringComparison.Ordinal) ? SoulFrame
            : item.StartsWith("jiangling_", StringComparison.Ordinal) ? TokenFrame
            : -1;
        if (general >= 0)
            VelkBindHeadFrame(sprite, general, normalSize);
        else
            VelkBindItemFrame(sprite, VelkDropHelper.VelkDropColor(item), normalSize);
    }

    public static void VelkBindWiseSkillFrame(Sprite sprite, int advanceLevel, bool normalSize)
    {
        int frame = advanceLevel switch
        {
            0 => 1,
            1 => 5,
            2 => 4,
            3 => 6,
            4 => 2,
            _ => 3,
        };
        VelkAtlasHelper.VelkBindSprite(sprite, WiseSkills, $"ui_com_duobian{frame}", normalSize);
    }

    public const string VelkLabelColor = "ffe5d2";

    public static string VelkLevelFormat(int level) => Local("level", level);

    private static SceneObject NewStar(SceneObject parent, SceneObject template, int depth, int size)
    {
        var star = template.Clone(parent);
        star.Name = template.Name;
        star.Layer = parent.Layer;
        star.ActiveSelf = true;
        if (star.Get<Widget>() is not { } widget)
            return star;
        widget.Depth = depth;
        if (widget.Width > size || widget.Height > size)
            widget.Width = widget.Height = size;
        return star;
    }

    /// <summary>The small row below the head of a general who is a reward.</summary>
    public static void ShowInitialStars(SceneObject root, string general, int depth)
    {
        int stars = ResTableFullNameWrapper.GetIntItem("actor", general, "initialstar");
        VelkShowStar(root, stars, depth, default, new(12, 0, 0), 13, center: true, smallstar: true);
    }
}
