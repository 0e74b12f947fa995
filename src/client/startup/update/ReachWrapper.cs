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

    private static Net LookAround() => HttpBehaviour.instance.IsNear ? Net.Free : Of("/sys/class/net");

    /// <param name="devices">The kernel's folder with one for each device.</param>
    public static Net Of(string devices)
    {
        if (!Directory.Exists(devices))
            return Net.Free;
        // Some drivers don't tell whether they are connected.
        var up = Directory
            .GetDirectories(devices)
            .Where(static d => Told(d, "operstate") is "up" or "unknown" && Told(d, "type") != Loopback)
            .ToArray();
        if (up.Length == 0)
            return Net.None;
        // Tunnels and bridges lead over one of the real devices.
        var real = up.Where(static d => Directory.Exists(Path.Combine(d, "device"))).ToArray();
        return real.Length > 0 && real.All(static d => Told(d, "uevent").Contains("DEVTYPE=wwan")) ? Net.Mobile : Net.Free;
    }

    private const string Loopback = "772";

    private static string Told(string device, string file)
    {
        try
        {
            return File.ReadAllText(Path.Combine(device, file)).Trim();
        }
        catch (IOException)
        {
            // It has just been unplugged.
            return "";
        }
    }
}
