// Keeps the places of real ones: whoever builds one of them deletes it here.
namespace Banners.Client;

/// <summary>A general who is shown to the player.</summary>
public sealed class VelkShowWuJiangItem
{
    public string itemName = "";
    public int star;
    public bool isNew;
}

public static class ConquerVelkUIManager
{
    public static bool isEnabelMapMove = true;
}
