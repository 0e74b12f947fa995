using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The scene behind the start screen, as the configuration describes it.</summary>
public sealed class VelkSceneType
{
    public const int SceneType_None = 0,
        SceneType_3D = 1,
        SceneType_3D2Lightmap = 2,
        SceneType_2D = 3;
    public const int Fx_None = 0,
        Fx_Has = 1;
    public const int WuJiang_None = 0,
        WuJiang_Random = 1,
        WuJiang_Specified = 2;
    public const int Action_Stand = 0,
        Action_PlayCool = 1;
    public const int Bird_None = 0,
        Bird_Has = 1;

    private readonly Configuration config = ResourceManager.instance.LoadConfig();

    // Five decimal digits: scene, effect, general, action, birds.
    private readonly int digits;
    private readonly string mainWindow;

    public VelkSceneType()
    {
        digits = VelkloadValue(config, "SceneType", 0);
        mainWindow = VelkloadValue(config, "mainWindow", "");
        VelkwuJiangName = VelkloadValue(config, "wuJiangName", "");
        sceneName = VelkloadValue(config, "scene", "dl");
        VelkfieldOfView = Number("fieldOfView", "30");
        VelkfarClipPlane = Number("farClipPlane", "1000");
        Velkposition = config.Vector("position", "0,0,0");
        Velkrotation = Angles.Turn(config.Vector("rotation", "0,0,0"));
        VelkfxName = VelkloadValue(config, "fxName", "");
        Velkfxbefore3d = VelkloadValue(config, "fxbefore3d", false);
        VelkwuJPos = config.Vector("wuJPos", "0,0,0");
        VelkwuJRotate = config.Vector("wuJRotate", "0,-15,0");
        VelkwuJScale = config.Vector("wuJScale", "1,1,1");
        Velkdepth = VelkloadValue(config, "camDepth", 2);
        VelkbackTexName = VelkloadValue(config, "backTexName", "tex_fx_ui_dljm1");
        VelkDefaultLanguage = Languages.Of(config);
        VelkSubmitLanguage = VelkloadValue(config, "submitLanguage", "zh-hans");
        VelkfxbackName = VelkloadValue(config, "fxbackName", "");
    }

    public int sceneType => Digit(10000);
    public bool VelkhasFx => Digit(1000) == Fx_Has;
    public int VelkwuJiangType => Digit(100);
    public bool VelkisStand => Digit(10) == Action_Stand;
    public bool VelkhasBird => Digit(1) == Bird_Has;
    public bool VelkisGeneralMain => mainWindow == "ui_win_main";

    public string VelkwuJiangName { get; }
    public string sceneName { get; }
    public float VelkfieldOfView { get; }
    public float VelkfarClipPlane { get; }
    public Vector3 Velkposition { get; }
    public Quaternion Velkrotation { get; }
    public string VelkfxName { get; }
    public bool Velkfxbefore3d { get; }
    public Vector3 VelkwuJPos { get; }

    /// <summary>In degrees.</summary>
    public Vector3 VelkwuJRotate { get; }
    public Vector3 VelkwuJScale { get; }
    public int Velkdepth { get; }
    public string VelkbackTexName { get; }
    public string VelkDefaultLanguage { get; }
    public string VelkSubmitLanguage { get; }
    public string VelkfxbackName { get; }

    public static T VelkloadValue<T>(Configuration? config, string key, T byDefault) =>
        VelkMainSceneLoader.loadValue(config, key, byDefault);

    private int Digit(int place) => digits / place % 10;

    private float Number(string key, string byDefault) =>
        Utils.TryParse(VelkloadValue(config, key, byDefault), Utils.TryParse(byDefault, 0f));
}
