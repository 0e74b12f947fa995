using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Pop-ups that a screen shows above itself. They belong to it and go with it.</summary>
internal static class SubView
{
    /// <summary>Loads a pop-up and puts it under an object of the screen.</summary>
    public static void Open<T>(
        SceneObject parent,
        string group,
        string asset,
        Action<T> onOpen,
        params IEnumerable<string> others
    )
        where T : Component, new() =>
        ObjectCache.instance.CacheAssets(
            false,
            group,
            null,
            () =>
            {
                if (!parent.Exists || ObjectCache.instance.CreateObject(asset, createActive: false) is not { } o)
                    return;
                Utils.MakeRelation(o, parent, useTrans: true);
                Utils.SetActive(o, true);
                onOpen(o.Add<T>());
            },
            [asset, .. others]
        );

    /// <summary>The same for one that the screen keeps: it is loaded only the first time.</summary>
    public static void Reopen<T>(SceneObject parent, SceneObject? kept, string group, string asset, Action<T> onOpen)
        where T : Component, new()
    {
        if (!kept.IsAlive())
        {
            Open(parent, group, asset, onOpen);
            return;
        }
        kept.ActiveSelf = true;
        onOpen(kept.GetOrAdd<T>());
    }

    /// <summary>
    /// Where a pop-up lies above the window that it belongs to. That window may still be opening, and so not be the current one.
    /// </summary>
    public static int DepthOf(SceneObject popup)
    {
        if (popup.Parent?.GetAbove<UIManager>() is not { } screen)
            return UIController.instance.CalcDepthOffset();
        int highest = 0;
        Utils.Traverse(
            screen.Object,
            o =>
            {
                if (o.Get<Panel>() is { } panel && !IsBelow(o, popup))
                    highest = Math.Max(highest, panel.Depth);
            }
        );
        return highest + 3;
    }

    private static bool IsBelow(SceneObject? o, SceneObject above)
    {
        while (o != null && o != above)
            o = o.Parent;
        return o != null;
    }
}
