using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// How much the game shows, by one level. The first battles measure whether the machine keeps up and lower the
/// level if it doesn't; then it is stored for good.
/// </summary>
public static class QualityManager
{
    public enum DetectState
    {
        Start,
        Wait,
        Compute,
        Detected,
    }

    /// <summary>So many battles must be measured before the level is stored.</summary>
    public const int DETECT_TOTAL_BAT_CNT = 1;

    private const string StoredLevel = "QualityLevel",
        Table = "graphicMatrix";

    private static float DETECT_WAIT_SEC,
        DETECT_COUNT_SEC,
        DETECT_TARGET_FPS;
    private static DetectState detectState;
    private static float timeFlag;
    private static int gLevel,
        detectedBattleCnt,
        detectedSumGLevel,
        defGLevel,
        maxGraphicLevel;

    // There while the level is still open.
    private static PausableFPSDetector? fps;

    // In the order of the table's columns.
    private static readonly bool[] flags = new bool[11];
    private static bool ready;

    /// <summary>Hit effects of skills.</summary>
    public static bool HitFx => Flag(0);

    /// <summary>Souls that fly from the dead.</summary>
    public static bool SoulFx => Flag(1);

    /// <summary>Effects of a general's stars.</summary>
    public static bool StarFx => Flag(2);
    public static bool WeaponFx => Flag(3);

    /// <summary>Floating texts over ordinary units.</summary>
    public static bool HudText => Flag(4);
    public static bool WaterFx => Flag(5);
    public static bool FogFx => Flag(6);

    /// <summary>Blob shadows under models.</summary>
    public static bool ActorShadow => Flag(7);
    public static bool ActorRenderQueue => Flag(8);

    /// <summary>The mark of a general whose main skill is ready.</summary>
    public static bool FullQiFx => Flag(9);
    public static bool NoLightmap => !Flag(10);

    public static int GLevel
    {
        get
        {
            Init();
            return gLevel;
        }
    }

    /// <summary>0 and 1 in battles, 2 and 3 in scenes that present something; the higher one of each looks better.</summary>
    public static int Preset
    {
        get;
        private set
        {
            field = value;
            Drawing.Plain = value is 0 or 2;
        }
    }

    public static void SetBattleQuality() => Preset = GLevel > 1 ? 1 : 0;

    public static void SetShowQuality() => Preset = GLevel != 0 ? 3 : 2;

    public static void ResetBattleGraphicLevel(int gLevel)
    {
        ReloadQualityVars(gLevel);
        SetBattleQuality();
    }

    /// <summary>One step of measuring, each frame of a battle.</summary>
    public static void DetectOnUpdate()
    {
        Init();
        if (fps == null || detectState == DetectState.Detected)
            return;
        if (detectState == DetectState.Start)
        {
            timeFlag = Clock.Real;
            detectState = DetectState.Wait;
        }
        else if (detectState == DetectState.Wait)
        {
            if (Clock.Real - timeFlag <= DETECT_WAIT_SEC)
                return;
            timeFlag = Clock.Real;
            detectState = DetectState.Compute;
        }
        else
        {
            fps.Update();
            if (fps.AccSec > DETECT_COUNT_SEC)
                Judge(fps);
        }
    }

    /// <summary>At the end of a battle: stores the level when it has been found, else the next battle measures again.</summary>
    public static void ClearDetectState()
    {
        Init();
        if (fps == null)
            return;
        if (detectedBattleCnt < DETECT_TOTAL_BAT_CNT)
        {
            fps.Clear();
            gLevel = defGLevel;
            ReloadQualityVars(gLevel);
            detectState = DetectState.Start;
            return;
        }
        gLevel = (int)MathF.Round((float)detectedSumGLevel / detectedBattleCnt);
        ResetBattleGraphicLevel(gLevel);
        Log.Info($"final gLevel = {gLevel}");
        fps = null;
        detectState = DetectState.Detected;
        LocalPrefs.SetInt(StoredLevel, gLevel);
    }

    /// <summary>Reads settings and tables anew when next asked.</summary>
    public static void Forget()
    {
        ready = false;
        Drawing.Plain = false;
        fps = null;
        detectState = DetectState.Start;
        detectedBattleCnt = detectedSumGLevel = 0;
    }

    private static void Judge(PausableFPSDetector meter)
    {
        float rate = meter.FPS;
        if (rate > DETECT_TARGET_FPS || gLevel < 1)
            detectState = DetectState.Detected;
        else
        {
            gLevel--;
            Log.Info($"dec gLevel {gLevel} {rate}");
            ResetBattleGraphicLevel(gLevel);
            detectState = gLevel < 1 ? DetectState.Detected : DetectState.Start;
            meter.Clear();
        }
        if (detectState != DetectState.Detected)
            return;
        Log.Info($"gLevel detected {gLevel} {rate}");
        detectedBattleCnt++;
        detectedSumGLevel += gLevel;
    }

    private static bool Flag(int column)
    {
        Init();
        return flags[column];
    }

    private static void Init()
    {
        if (ready)
            return;
        var settings = ResourceManager.instance.LoadConfig();
        maxGraphicLevel = settings.Int("maxGraphicLevel");
        DETECT_WAIT_SEC = settings.Int("waitSec");
        DETECT_COUNT_SEC = settings.Int("countSec");
        DETECT_TARGET_FPS = settings.Int("targetFPS");
        gLevel = LocalPrefs.GetInt(StoredLevel, -1);
        if (gLevel == -1)
        {
            fps = new();
            gLevel = defGLevel = ComputeDefaultGLevel();
        }
        else
            Log.Info($"loaded gLevel = {gLevel}");
        ready = true;
        ReloadQualityVars(gLevel);
    }

    private static int ComputeDefaultGLevel()
    {
        Log.Info($"SystemInfo = {Environment.ProcessorCount},{InitBehaviour.SystemMemory},{maxGraphicLevel}");
        return maxGraphicLevel;
    }

    private static void ReloadQualityVars(int gLevel)
    {
        // A level that the tables no longer have shows what the next lower one does.
        var table = ResTableContainer.GetTable(Table);
        string[]? row = null;
        for (int level = gLevel; level >= 0 && row == null; level--)
            row = table?.GetRowAll(level.ToString());
        if (row == null)
            Log.Error($"table {Table} has no row for level {gLevel}");
        for (int i = 0; i < Math.Min(flags.Length, row?.Length ?? 0); i++)
            flags[i] = Utils.TryParse(row![i], 0) > 0;
        ResetFog();
    }

    private static void ResetFog() => Shading.Switch("FOG", flags[6]);
}

public static class VelkShadowSettings
{
    public enum Quality
    {
        Low,
        High,
    }

    public static Quality quality = Quality.Low;
}
