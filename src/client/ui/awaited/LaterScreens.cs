// Keeps the places of real ones: whoever builds one of them deletes it here.
namespace Banners.Client;

public static class ConquerVelkUIManager
{
    public static bool isEnabelMapMove = true;
}
