// Whoever builds one of these windows deletes its name here.
namespace Banners.Client;

/// <summary>Windows that controls lead to already. Asking for one tells the player to be patient; any other unknown name is an error.</summary>
public static class AwaitedWindows
{
    private static readonly string[] names = [];

    public static bool Has(string name) => names.Contains(name) && !UIController.HasWindow(name);
}
