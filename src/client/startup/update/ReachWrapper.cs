using System.Net.NetworkInformation;

namespace Banners.Client;

/// <summary>
/// How this machine is connected. Cables and wireless nets count as free of charge, mobile nets do not, and a server
/// on this machine is always in reach.
/// </summary>
public sealed class ReachWrapper : SingletonBehaviour<ReachWrapper>
{
    public enum Net
    {
        None,
        Free,
        Mobile,
    }

    /// <summary>Asked at each question; tests answer themselves.</summary>
    public Func<Net> Look { get; set; } = LookAround;

    public bool IsInternetReachable => Look() != Net.None;
    public bool IsWiFi => Look() == Net.Free;
    public bool IsMobile => Look() == Net.Mobile;

    private static Net LookAround()
    {
        if (HttpBehaviour.instance.IsNear)
            return Net.Free;
        var up = NetworkInterface
            .GetAllNetworkInterfaces()
            .Where(static i =>
                i.OperationalStatus == OperationalStatus.Up && i.NetworkInterfaceType != NetworkInterfaceType.Loopback
            )
            .ToArray();
        if (up.Length == 0)
            return Net.None;
        return up.All(static i => i.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2)
            ? Net.Mobile
            : Net.Free;
    }
}
