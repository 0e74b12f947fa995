using Banners.Engine;

namespace Banners.Client;

// What stands behind the panels.
public sealed partial class startVelkUIManager
{
    private UI3DFX fx = null!, fxback = null!;
    private UI3DFX? fx1;

    private void PrepareScene(Action onFinished) => onFinished();

    private void EnableScene()
    {
        if (!sceneType.VelkhasFx) return;
        if (!fx.IsPlaying) fx.Play(CheckLoginFX(sceneType.VelkfxName), null);
        if (!fxback.IsPlaying) fxback.Play(sceneType.VelkfxbackName, null);
        if (fx1 is { IsPlaying: false }) fx1.Play();
    }

    public string CheckLoginFX(string fxName) => Sdk.IsPlatformSubmit ? fxName : "fx_ui_dljm_zhaoyun01_1";
}
