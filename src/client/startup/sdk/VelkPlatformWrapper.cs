using Banners.Engine;

namespace Banners.Client;

/// <summary>What the game runs on.</summary>
public static class VelkPlatformWrapper
{
    public static bool IsIOS => OperatingSystem.IsIOS();
    public static bool IsAndriod => OperatingSystem.IsAndroid();
    public static bool IsEditor => false;

    public static SceneObject? FindLevelBehaviourObj() => World.Find("LevelBehaviour");

    public static LevelBehaviour? FindLevelBehaviour() => FindLevelBehaviourObj()?.Get<LevelBehaviour>();
}

/// <summary>The publisher's extras on Android; other systems have none.</summary>
public static class FendralSDKPlugin
{
    public static void Init() { }

    public static void toast() { }
}
