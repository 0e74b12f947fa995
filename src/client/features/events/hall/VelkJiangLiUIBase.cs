using Banners.Engine;

namespace Banners.Client;

/// <summary>How a page comes to be, and into the hands of whoever hosts it.</summary>
/// <typeparam name="T">The page's own class.</typeparam>
public abstract class VelkJiangLiUIBase<T> : HallPage
    where T : VelkJiangLiUIBase<T>, new()
{
    /// <summary>What each page's own Show does.</summary>
    /// <param name="cached">What <paramref name="keep"/> was given the last time.</param>
    protected static void Show(
        SceneObject parent,
        SceneObject? cached,
        Action? update,
        Action<SceneObject> keep,
        string window,
        params string[] assets
    ) =>
        VelkShow(
            parent,
            cached,
            window,
            page =>
            {
                page.VelkShow(update);
                keep(page.Object);
            },
            assets
        );

    public static void VelkShow(
        SceneObject parent,
        SceneObject? cached,
        string window,
        Action<T> onFinished,
        params string[] assets
    )
    {
        if (!Reopen(cached, onFinished))
            VelkCreateObj(parent, window, onFinished, assets);
    }

    public static void VelkCreateObj(SceneObject parent, string window, Action<T>? onFinished, params string[] assets) =>
        Make(parent, Group, window, onFinished, assets);
}
