using Banners.Engine;

namespace Banners.Client;

/// <summary>The game's faces, by the names that its data uses.</summary>
public sealed class FontHelper : SingletonBehaviour<FontHelper>
{
    public const string Font_ZhHans = "zh-Hans";
    public const string Font_Blood = "blood";
    public const string Font_MeiShuZhi = "meishuzi";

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
