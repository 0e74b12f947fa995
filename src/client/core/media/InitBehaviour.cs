using Banners.Engine;

namespace Banners.Client;

/// <summary>Switches of the whole picture, and what a battle may cost on this machine.</summary>
public sealed class InitBehaviour : SingletonBehaviour<InitBehaviour>
{
    private static float intensity, exposeFactor;
    private static bool showMode, highlight, overexpose, lightmapOn = true;

    /// <summary>Memory of the machine in megabytes.</summary>
    public static long SystemMemory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    public static bool LightmapOn
    {
        get => lightmapOn;
        set => Shading.Switch("LM", lightmapOn = value);
    }

    /// <summary>Brightness of all light.</summary>
    public static float Intensity
    {
        get => intensity;
        set
        {
            if (intensity == value) return;
            Shading.Set("_Intensity", intensity = value);
        }
    }

    public static float ExposeFactor
    {
        get => exposeFactor;
        set
        {
            if (exposeFactor == value) return;
            Shading.Set("_Expose", exposeFactor = value);
        }
    }

    public static bool Overexpose
    {
        get => overexpose;
        set
        {
            if (overexpose == value) return;
            Shading.Switch("OVEREXPOSE", overexpose = value);
        }
    }

    /// <summary>Dims all but those who stand out while a skill is shown.</summary>
    public static bool Highlight
    {
        get => highlight;
        set
        {
            if (highlight == value) return;
            Shading.Switch("HIGHLIGHT", highlight = value);
        }
    }

    /// <summary>Something is presented: no battle runs.</summary>
    public static bool ShowMode
    {
        get => showMode;
        set
        {
            Shading.Switch("SHOWMODE", showMode = value);
            if (value) QualityManager.SetShowQuality();
            else QualityManager.SetBattleQuality();
        }
    }

    /// <summary>Length of a physics step at full speed.</summary>
    public static float InitFixedDeltaTime => Clock.Step;

    /// <summary>The machine is short of memory: what isn't shown is let go.</summary>
    public static bool NeedSaveMem { get; private set; }

    public static float BatMusicVolume { get; private set; }

    /// <summary>How many enemies a battle makes ready before it begins.</summary>
    public static int PreCacheEnemySoldierCnt { get; private set; }
    public static int PreCacheEnemyBossCnt { get; private set; }

    public static void InitShader()
    {
        LightmapOn = !QualityManager.NoLightmap;
        Shading.Switch("OVEREXPOSE", overexpose = false);
        Shading.Switch("SHOWMODE", showMode = false);
        Shading.Switch("HIGHLIGHT", highlight = false);
        Intensity = 1;
        ExposeFactor = 1;
    }

    protected override void Wake()
    {
        base.Wake();
        QualityManager.SetShowQuality();
        InitShader();
        var settings = ResourceManager.instance.LoadConfig();
        PreCacheEnemyBossCnt = settings.Int("PreCacheBossCnt");
        PreCacheEnemySoldierCnt = settings.Int("PreCacheCnt");
        NeedSaveMem = SystemMemory < settings.Int("minClearMemSize");
        BatMusicVolume = (float)settings.Number("battleMusicVolume");
    }
}
