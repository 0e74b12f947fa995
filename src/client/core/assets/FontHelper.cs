using Banners.Engine;

namespace Banners.Client;

/// <summary>Tells everybody when letters have to be painted anew.</summary>
public sealed class FontHelper : SingletonBehaviour<FontHelper>
{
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
