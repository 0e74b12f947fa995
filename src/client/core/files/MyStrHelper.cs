using System.Text;

namespace Banners.Client;

/// <summary>Reads what was installed with the game, by the path below the installed data.</summary>
public static class AndroidFileReader
{
    public static string FullPath(string path) => Path.Combine(GameFolders.Installed, path);

    public static bool FileExist(string path) => File.Exists(FullPath(path));

    public static byte[] ReadFile(string path) => File.ReadAllBytes(FullPath(path));
}

/// <summary>Whole files as bytes or text. A file that is not there reads as empty.</summary>
public static class MyStrHelper
{
    public static byte[] ReadBytes(string path) => File.Exists(path) ? Decode(File.ReadAllBytes(path)) : [];

    public static byte[] ReadAssetBytes(string path) =>
        AndroidFileReader.FileExist(path) ? Decode(AndroidFileReader.ReadFile(path)) : [];

    public static byte[] Encode(byte[] bytes) => bytes;

    public static byte[] Decode(byte[] bytes) => bytes;

    /// <summary>UTF-8, with or without a mark at the beginning.</summary>
    public static string Text(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
}
