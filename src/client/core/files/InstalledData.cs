using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The files that came with the game.</summary>
public static class InstalledData
{
    private static PathManager Paths => PathManager.instance;

    /// <summary>An update fits only if it was made for this.</summary>
    public static string Build => BuildMark.In(AndroidFileReader.FullPath(Paths.LocalResourcePath));

    /// <summary>Another one after every update of the game.</summary>
    public static string Installation => MyStrHelper.Text(MyStrHelper.ReadAssetBytes(BuildMark.Installation));

    /// <summary>Before the game starts: reads everything that it cannot do without.</summary>
    /// <exception cref="InvalidDataException">A file is missing or damaged; the message names it.</exception>
    public static void Check()
    {
        byte[] key = TableFile.Key(ReadDeployment().TablePassPhrase);
        var settings = Read(Configuration.FileName, ResourceType.Resource_Config, Configuration.Parse);
        foreach (string name in Files(ResourceType.Resource_Language).Append(Languages.Of(settings) + PathManager.LanguageSuffix))
            Read(
                name,
                ResourceType.Resource_Language,
                bytes =>
                    Texts.Read(MyStrHelper.Text(bytes)).Count > 0 ? bytes : throw new InvalidDataException("It holds no texts.")
            );
        Read(
            ResTableContainer.resRootName + ResTableContainer.resSuffix,
            ResourceType.Resource_ResTable,
            bytes => ResTableContainer.ResRoot.Read(bytes, key)
        );
        foreach (string name in Files(ResourceType.Resource_ResTable))
            Read(name, ResourceType.Resource_ResTable, bytes => TableFile.Decrypt(bytes, key));
    }

    /// <summary>The language that the settings ask for. Damaged ones are for <see cref="Check"/> to tell of.</summary>
    public static string Language()
    {
        try
        {
            return Languages.Of(Read(Configuration.FileName, ResourceType.Resource_Config, Configuration.Parse));
        }
        catch (InvalidDataException)
        {
            return Languages.OfSystem;
        }
    }

    /// <exception cref="InvalidDataException">The file is missing or damaged; the message names it.</exception>
    public static T Read<T>(string fileName, ResourceType type, Func<byte[], T> parse)
    {
        string path = Paths.Installed(type, fileName);
        return WholeFile.Parse(AndroidFileReader.FullPath(path), MyStrHelper.ReadAssetBytes(path), parse);
    }

    public static Deployment ReadDeployment() =>
        Read(Deployment.FileName, ResourceType.Resource_Config, bytes => Deployment.Parse(MyStrHelper.Text(bytes)));

    private static IEnumerable<string> Files(ResourceType type) =>
        Directory.EnumerateFiles(AndroidFileReader.FullPath(Paths.Installed(type, ""))).Select(path => Path.GetFileName(path));
}
