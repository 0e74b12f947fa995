using Banners.Messages;

namespace Banners.Client;

/// <summary>What nearly every window and cell reads. Every file has these at hand.</summary>
public static class Singletons
{
    public static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    public static VelkPlayerInfo Player => Session.VelkPlayerInfo;
    public static VelkTopWindowContent TopBar => VelkTopWindowContent.instance;
}
