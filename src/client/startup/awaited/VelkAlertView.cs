// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Takes the calls that InitScene.BindFirstWindows routes here from SysDelegate, in the same order
/// of arguments. The instance is looked up at each call, so the hooks also find a window that was
/// opened anew after an update.
/// </summary>
public sealed class VelkAlertView : SingletonBehaviour<VelkAlertView>
{
    public bool VelkOpened => false;

    public void VelkShowAlertView(string title, string content, string canceltitle, Action? OnCancelVelkClickMethod,
        string suretitle, Action? OnSureVelkClickMethod, bool is3DFX, bool forced) { }

    public void VelkShowWarning(string title, string content, string suretitle, Action? OnSureVelkClickMethod, bool is3DFX) { }

    public void VelkShowBuyCountAlertView(string title, string content, int cost, string canceltitle, Action? OnCancelVelkClickMethod,
        string suretitle, Action? OnSureVelkClickMethod, bool is3DFX, string iconSpriteName) { }
}
