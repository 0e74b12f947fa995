namespace Banners.Server;

/// <summary>Only one server keeps its players in a folder. A claim ends with its program, however that ends.</summary>
public static class FolderClaim
{
    public const string File = "claim";

    /// <summary>What the system answers when the file is there but somebody else holds it.</summary>
    private const int Held = 11;

    /// <returns>Null while another program has the folder of that save.</returns>
    /// <exception cref="SaveException">Nothing can be written there.</exception>
    public static FileStream? Take(SaveFile save)
    {
        try
        {
            Directory.CreateDirectory(save.Folder);
            return new(Path.Combine(save.Folder, File), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (e.HResult == Held)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw save.Explain(e);
        }
    }
}
