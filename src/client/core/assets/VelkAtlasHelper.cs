using Banners.Engine;

namespace Banners.Client;

/// <summary>Shows the icons of things: what a name begins with tells which table knows its picture.</summary>
public static class VelkAtlasHelper
{
    private const string Soul = "soul_",
        NoHead = "ui_head_npc54";

    // What the name begins with; how much of it is cut off to get the key; table and columns of family and picture.
    private static readonly (string Prefix, bool Cut, string Table, string Atlas, string Sprite)[] kinds =
    [
        ("jiangling_", true, "actor", "atlasName", "headFullName"),
        ("prison_", true, "actor", "atlasName", "headFullName"),
        ("wujiang_", false, "actor", "atlasName", "headFullName"),
        ("def_obj_", false, "actor", "atlasName", "headFullName"),
        ("xiaobing_", false, "actor", "atlasName", "headFullName"),
        ("suipian_", true, "item", "atlasName", "logo"),
        ("skill_", false, "skill", "atlasName", "iconFullName"),
        ("horse_", false, "horse", "atlasName", "icon"),
        ("chip_", true, "horse", "atlasName", "icon"),
        ("book_", true, "booktech", "atlas", "smallicon"),
        ("gift_", false, "giftItem", "atlasName", "logo"),
        ("", false, "item", "atlasName", "logo"),
    ];

    /// <param name="sprite">Shows the picture.</param>
    /// <param name="atlasName">Its family.</param>
    /// <param name="spriteName">Its name.</param>
    /// <param name="normalSize">Takes the picture's own size.</param>
    public static void VelkBindSprite(Sprite sprite, string? atlasName, string? spriteName, bool normalSize = false) =>
        AtlasManager.instance.LoadAtlas(
            atlasName,
            atlas =>
            {
                sprite.Atlas = atlas;
                sprite.Name = spriteName ?? "";
                if (normalSize)
                    sprite.UseNormalSize();
            }
        );

    /// <summary>The icon of anything that can be won or spent.</summary>
    public static void VelkBindDropSprite(Sprite sprite, string? itemName, bool normalSize = false)
    {
        if (string.IsNullOrEmpty(itemName))
            return;
        var (table, key, atlas, icon) = DropPicture(itemName);
        Bind(sprite, table, key, atlas, icon, normalSize);
    }

    /// <summary>The name of that icon.</summary>
    public static string DropIcon(string itemName)
    {
        var (table, key, _, icon) = DropPicture(itemName);
        return ResTableFullNameWrapper.GetItem(table, key, icon);
    }

    private static (string Table, string Key, string Atlas, string Icon) DropPicture(string itemName)
    {
        // A soul shows whose it is.
        if (itemName.StartsWith(Soul, StringComparison.Ordinal))
            itemName = itemName[Soul.Length..];
        var (prefix, cut, table, atlas, icon) = kinds.First(k => itemName.StartsWith(k.Prefix, StringComparison.Ordinal));
        string key =
            prefix == "skill_" ? ResTableFullNameWrapper.GetItem("skill_mat", itemName, "skillName")
            : cut ? itemName[prefix.Length..]
            : itemName;
        return (table, key, atlas, icon);
    }

    /// <summary>The general who stands for a player; a wanderer while he has chosen none.</summary>
    public static void VelkBindPlayerHead(Sprite sprite, string? headTexture)
    {
        if (string.IsNullOrEmpty(headTexture))
            sprite.Name = NoHead;
        else
            VelkBindDropSprite(sprite, headTexture);
    }

    public static void VelkBindEquipSprite(Sprite sprite, string? itemName, bool normalSize = false)
    {
        if (!string.IsNullOrEmpty(itemName))
            Bind(sprite, "equip", itemName, "atlasName", "iconFullName", normalSize);
    }

    public static void VelkBindSkillSprite(Sprite sprite, string? itemName, bool normalSize = false)
    {
        if (!string.IsNullOrEmpty(itemName))
            Bind(sprite, "skill", itemName, "atlasName", "iconFullName", normalSize);
    }

    public static void VelkBindWiseSkillIconSprite(string skillId, Sprite sprite, bool normalSize = false) =>
        Bind(sprite, "WiseSkill", skillId, "atlasName", "icon", normalSize);

    /// <summary>The badge of what a wise skill does, always in the size that the widget has.</summary>
    public static void VelkBindWiseSkillTypeSprite(string skillId, Sprite sprite) =>
        VelkBindSprite(
            sprite,
            "atlas_wiseskill",
            VelkHttpWrapper.instance.VelkGetWiseSkill(skillId).type switch
            {
                0 => "ui_com_jsj01",
                1 => "ui_com_jsj03",
                2 => "ui_com_jsj02",
                _ => "",
            }
        );

    private static void Bind(Sprite sprite, string table, string key, string atlas, string icon, bool normalSize) =>
        VelkBindSprite(
            sprite,
            ResTableFullNameWrapper.GetItem(table, key, atlas),
            ResTableFullNameWrapper.GetItem(table, key, icon),
            normalSize
        );
}
