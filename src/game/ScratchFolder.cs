using Banners.Engine;

namespace Banners.Game;

/// <summary>A folder that goes with the program, also when its display ends. What a killed one leaves goes with the next.</summary>
internal sealed class ScratchFolder : IDisposable
{
    private const string Prefix = "banners-account-";

    private readonly FileStream claim;

    public ScratchFolder()
    {
        foreach (string left in Directory.GetDirectories(System.IO.Path.GetTempPath(), Prefix + "*"))
            DeleteUnlessClaimed(left);
        Path = Directory.CreateTempSubdirectory(Prefix).FullName;
        claim = Claim(Path, FileMode.CreateNew);
        Window.Lost += Dispose;
    }

    public string Path { get; }

    public void Dispose()
    {
        Window.Lost -= Dispose;
        try
        {
            Directory.Delete(Path, true);
        }
        // When the display ends, the server may still be writing.
        catch (IOException) { }
        claim.Dispose();
    }

    private static void DeleteUnlessClaimed(string folder)
    {
        try
        {
            using (Claim(folder, FileMode.Open))
                Directory.Delete(folder, true);
        }
        // Somebody plays in it, or it is another user's.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    private static FileStream Claim(string folder, FileMode mode) =>
        new(System.IO.Path.Combine(folder, "claim"), mode, FileAccess.ReadWrite, FileShare.None);
}
