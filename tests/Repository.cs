namespace Banners.Tests;

/// <summary>Where the sources of the running tests lie.</summary>
public static class Repository
{
    public static readonly string Root = FindRoot();
    public static readonly string Content = Path.Combine(Root, "content");

    private static string FindRoot()
    {
        var directory = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(directory.FullName, "banners.slnx")))
            directory = directory.Parent!;
        return directory.FullName;
    }
}
