using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the conquest share.</summary>
public abstract class ConquestScreen : UIManager
{
    protected static VelkSysInfo Rules => Session.VelkSysInfo;

    protected void Cache(Action then, params string[] assets) =>
        ObjectCache.instance.CacheAssets(false, VelkgroupName, null, then, assets);

    /// <summary>Gives each of some objects in a row its component.</summary>
    protected List<T> CellsAt<T>(int first, int count)
        where T : Component, new() => [.. Enumerable.Range(first, count).Select(position => Objects[position].Add<T>())];

    /// <summary>Closes this window and lets the map move again.</summary>
    protected void ReturnToMap(Action? then = null) =>
        VelkReturnBack(
            Object,
            () =>
            {
                ConquerVelkUIManager.isEnabelMapMove = true;
                // The map asks for what it needs in its own name: this screen hears no more answers.
                UIController.instance.uiManager!.Act(() => then?.Invoke());
            }
        );
}
