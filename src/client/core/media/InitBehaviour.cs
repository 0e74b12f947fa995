using Banners.Engine;

namespace Banners.Client;

/// <summary>Switches of the whole picture, and what a battle may cost on this machine.</summary>
public sealed class InitBehaviour : SingletonBehaviour<InitBehaviour>
{
    /// <summary>Memory of the machine in megabytes.</summary>
    public static long SystemMemory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    public static bool LightmapOn
    {
        get;
        set => Shading.Switch("LM", field = value);
    } = true;

    /// <summary>Brightness of all light.</summary>
    public static float Intensity
    {
        get;
        set => Shading.Set("_Intensity", field = value);
    }

    public static float ExposeFactor
    {
        get;
        set => Shading.Set("_Expose", field = value);
    }
    public static bool Overexpose
    {
        get;
        set => Shading.Switch("OVEREXPOSE", field = value);
    }

    /// <summary>Dims all but those who stand out while a skill is shown.</summary>
    public static bool Highlight
    {
        get;
        set => Shading.Switch("HIGHLIGHT", field = value);
    }

    /// <summary>Something is presented: no battle runs.</summary>
    public static bool ShowMode
    {
        get;
        set
        {
            Shading.Switch("SHOWMODE", field = value);
            if (value)
                QualityManager.SetShowQuality();
            else
                QualityManager.SetBattleQuality();
        }
    }

    /// <summary>The machine is short of memory: what isn't shown is let go.</summary>
    public static bool NeedSaveMem { get; private set; }

    public static float BatMusicVolume { get; private set; }

    /// <summary>How many enemies a battle makes ready before it begins.</summary>
    public static int PreCacheEnemySoldierCnt { get; private set; }
    public static int PreCacheEnemyBossCnt { get; private set; }

    public static void InitShader()
    {
        LightmapOn = !QualityManager.NoLightmap;
        Overexpose = ShowMode = Highlight = false;
        Intensity = ExposeFactor = 1;
    }

    protected override void Wake()
    {
        base.Wake();
        InitShader();
        QualityManager.SetShowQuality();
        var settings = ResourceManager.instance.LoadConfig();
        PreCacheEnemyBossCnt = settings.Int("PreCacheBossCnt");
        PreCacheEnemySoldierCnt = settings.Int("PreCacheCnt");
        NeedSaveMem = SystemMemory < settings.Int("minClearMemSize");
        BatMusicVolume = (float)settings.Number("battleMusicVolume");
    }
}
