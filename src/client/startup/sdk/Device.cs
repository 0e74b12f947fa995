using System.Security.Cryptography;
using System.Text;

namespace Banners.Client;

/// <summary>This machine, as servers know it.</summary>
public static class Device
{
    private static (string Folder, string Id)? known;

    /// <summary>Random and made at the first start: it opens the guest's account, so it must not be the hardware's own.</summary>
    public static string Identifier
    {
        get
        {
            if (known?.Folder != GameFolders.Player)
                known = (GameFolders.Player, ReadOrMake());
            return known.Value.Id;
        }
    }

    private static string ReadOrMake()
    {
        string path = Path.Combine(GameFolders.Player, "device.id");
        if (File.Exists(path) && File.ReadAllText(path) is { Length: 32 } id)
            return id;
        string made = RandomNumberGenerator.GetHexString(32, lowercase: true);
        WholeFile.Write(path, Encoding.ASCII.GetBytes(made));
        return made;
    }
}
