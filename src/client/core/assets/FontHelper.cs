using Banners.Engine;

namespace Banners.Client;

/// <summary>The game's faces, by the names that its data uses.</summary>
public sealed class FontHelper : SingletonBehaviour<FontHelper>
{
    public const string Font_ZhHans = "zh-Hans";
    public const string Font_Blood = "blood";
    public const string Font_MeiShuZhi = "meishuzi";

    private static readonly (string Name, string Face)[] fonts =
    [
        (Font_ZhHans, "sans"),
        (Font_Blood, "serif"),
        (Font_MeiShuZhi, "serif"),
    ];

    /// <summary>For <see cref="Label.Font"/>; null for an unknown name.</summary>
    public string? ActiveFont(string fontName) => fonts.FirstOrDefault(f => f.Name == fontName).Face;

    protected override void Wake()
    {
        base.Wake();
        // Letters are painted anew in the size of the screen.
        Screen.Resized += FontMaterialChanged;
    }

    protected override void OnDestroy() => Screen.Resized -= FontMaterialChanged;

    private void FontMaterialChanged()
    {
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Broadcast(SysMsgDef.Notify_FontTextureChanged);
    }
}
