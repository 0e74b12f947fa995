/*
 * Draws three pictures and three effects, named by the configuration, on a layer with a camera of
 * its own. Wake makes the camera, switched off, and loads the names once; show then switches
 * layer, effects and camera together. DoDeactive turns off the object alone, and the next
 * show(true) turns it on again.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A flat picture in place of the city, where the configuration or the store's reviewers want one.</summary>
public sealed class VelkMainBackground : SingletonBehaviour<VelkMainBackground>
{
    private const string Reviewed = "main1";

    private static readonly int shownLayer = Layers.Number("mainBackground");

    private Picture back1 = null!,
        back2 = null!,
        back3 = null!;
    private UI3DFX fx1 = null!,
        fx2 = null!,
        fx3 = null!;
    private SceneObject cfwCam = null!;
    private bool loaded,
        hideSubmit;

    protected override void Wake()
    {
        base.Wake();
        (back1, back2, back3) = (Child<Picture>("window/back1"), Child<Picture>("window/back2"), Child<Picture>("window/back3"));
        (fx1, fx2, fx3) = (Child<UI3DFX>("window/fx1"), Child<UI3DFX>("window/fx2"), Child<UI3DFX>("window/fx3"));
        cfwCam = InitScene.createUICamera("mainbackground", -2, shownLayer, 320, -10000, 10000);
        cfwCam.ActiveSelf = false;
        loadResource();
    }

    /// <summary>
    /// The camera is made in Wake by this class, so it is released here.
    /// </summary>
    protected override void OnDestroy() => Utils.Free(cfwCam);

    /// <summary>Fires burn there unless the configuration says otherwise.</summary>
    public void loadResource()
    {
        if (loaded)
            return;
        loaded = true;
        Furnish("fx_ui_lwc01_fire01", "fx_ui_lwc01_fire02");
    }

    /// <summary>
    /// The two parameters are only defaults, for when the configuration names no second or third
    /// effect.
    /// </summary>
    private void Furnish(string secondFx, string thirdFx)
    {
        var config = ResourceManager.instance.LoadConfig();
        (back1.Name, back2.Name, back3.Name) = (
            config.Text("MainBack_back1", ""),
            config.Text("MainBack_back2", ""),
            config.Text("MainBack_back3", "")
        );
        fx1.setFxName(config.Text("MainBack_fx1", ""));
        fx2.setFxName(config.Text("MainBack_fx2", secondFx));
        fx3.setFxName(config.Text("MainBack_fx3", thirdFx));
    }

    public void show(bool shown)
    {
        if (shown)
        {
            Object.ActiveSelf = true;
            hideSubmit = GenSDKHelper.instance.IsPlatformSubmit;
            // Asked at each showing. Under review, one fixed picture replaces all and the effects
            // lose their names. Afterwards back1 still bears "main1", which is the sign to read
            // the configuration again, this time with no fire by default.
            if (hideSubmit)
            {
                (back1.Name, back2.Name, back3.Name) = (Reviewed, "", "");
                foreach (var fx in (UI3DFX[])[fx1, fx2, fx3])
                    fx.setFxName("");
            }
            else if (back1.Name == Reviewed)
                Furnish("", "");
        }
        // Hiding moves the object to another layer and leaves it active.
        Utils.SetLayer(Object, shown ? shownLayer : LayerManager.NoShow);
        foreach (var fx in (UI3DFX[])[fx1, fx2, fx3])
            if (shown)
                fx.Play();
            else
                fx.Stop();
        cfwCam.ActiveSelf = shown;
    }

    /// <summary>A battle begins.</summary>
    public void DoDeactive() => Object.ActiveSelf = false;
}

/// <summary>
/// Adds no members to its base; it only names itself as the type argument.
/// </summary>
public sealed class VelkMain3DCamera : VelkCameraBase<VelkMain3DCamera>;
