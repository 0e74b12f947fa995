using System.Security.Cryptography;
using System.Text;

namespace Banners.Client;

/// <summary>This machine, as servers know it.</summary>
public static class Device
{
    /// <summary>Under this name an older game kept the id among its settings as well.</summary>
    public const string OldCopy = "UDID";

    private static (string Folder, string Id)? known;

    /// <summary>
    /// It opens the guest's account, so each server elsewhere gets one of its own, of which no other can be worked out.
    /// </summary>
    public static string Identifier
    {
        get
        {
            if (known?.Folder != GameFolders.AtServer)
                known = (GameFolders.AtServer, GameFolders.Host is { IsLoopback: false } host ? For(host) : ReadOrMake());
            return known.Value.Id;
        }
    }

    private static string For(Uri host) =>
        Convert.ToHexStringLower(
            HMACSHA256
                .HashData(Encoding.ASCII.GetBytes(ReadOrMake()), Encoding.UTF8.GetBytes(GameFolders.NameOf(host)))
                .AsSpan(0, 16)
        );

    // Random and made at the first start: the hardware's own would be known to others.

    private static string ReadOrMake()
    {
        string path = Path.Combine(GameFolders.Player, "device.id");
        if (LocalPrefs.GetString(OldCopy) is { Length: 32 } copy)
        {
            // It was the copy that opened the account.
            WholeFile.Write(path, Encoding.ASCII.GetBytes(copy));
            LocalPrefs.DeleteKey(OldCopy);
        }
        if (File.Exists(path) && File.ReadAllText(path) is { Length: 32 } id)
            return id;
        string made = RandomNumberGenerator.GetHexString(32, lowercase: true);
        WholeFile.Write(path, Encoding.ASCII.GetBytes(made));
        return made;
    }
}
