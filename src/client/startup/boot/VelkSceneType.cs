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
        digits = config.Int("SceneType", 0);
        mainWindow = config.Text("mainWindow", "");
        VelkwuJiangName = config.Text("wuJiangName", "");
        sceneName = config.Text("scene", "dl");
        VelkfieldOfView = Number("fieldOfView", "30");
        VelkfarClipPlane = Number("farClipPlane", "1000");
        Velkposition = config.Vector("position", "0,0,0");
        Velkrotation = Angles.Turn(config.Vector("rotation", "0,0,0"));
        VelkfxName = config.Text("fxName", "");
        Velkfxbefore3d = config.Flag("fxbefore3d", false);
        VelkwuJPos = config.Vector("wuJPos", "0,0,0");
        VelkwuJRotate = config.Vector("wuJRotate", "0,-15,0");
        VelkwuJScale = config.Vector("wuJScale", "1,1,1");
        Velkdepth = config.Int("camDepth", 2);
        VelkbackTexName = config.Text("backTexName", "tex_fx_ui_dljm1");
        VelkDefaultLanguage = Languages.Of(config);
        VelkSubmitLanguage = config.Text("submitLanguage", "zh-hans");
        VelkfxbackName = config.Text("fxbackName", "");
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

    private int Digit(int place) => digits / place % 10;

    private float Number(string key, string byDefault) =>
        Utils.TryParse(config.Text(key, byDefault), Utils.TryParse(byDefault, 0f));
}
