using Banners.Messages;

namespace Banners.Client;

/// <summary>Files that hold one record each, encrypted or not.</summary>
public static class MyPBFileHelper
{
    /// <summary>Null when there is no such file.</summary>
    /// <exception cref="InvalidDataException">The file is damaged; the message names it.</exception>
    public static T? ReadPbFile<T>(string path, bool decode)
        where T : class =>
        File.Exists(path) ? WholeFile.Parse(path, File.ReadAllBytes(path), bytes => Parse<T>(bytes, decode)) : null;

    /// <summary>The same for an installed file.</summary>
    /// <exception cref="InvalidDataException">The file is damaged; the message names it.</exception>
    public static T? ReadAssetPbFile<T>(string path, bool decode)
        where T : class => ReadPbFile<T>(AndroidFileReader.FullPath(path), decode);

    public static void WritePbFile<T>(T pb, string path, bool encode) => WholeFile.Write(path, TableFile.Write(pb, Key(encode)));

    private static byte[]? Key(bool encrypted) => encrypted ? TableFile.Key(GameFolders.Deployment.TablePassPhrase) : null;

    // The tables are many and wanted at once: they have a reader of their own.
    private static T Parse<T>(byte[] bytes, bool decode)
        where T : class =>
        typeof(T) == typeof(ResTableContainer.ResRoot)
            ? (T)(object)ResTableContainer.ResRoot.Read(bytes, Key(decode))
            : TableFile.Read<T>(bytes, Key(decode));
}
