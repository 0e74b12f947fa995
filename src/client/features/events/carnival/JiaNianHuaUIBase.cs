using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of the carnival. It is made when its event is first chosen, and kept until the hall closes.</summary>
/// <typeparam name="T">The page's own class.</typeparam>
public abstract class JiaNianHuaUIBase<T> : HostedPage
    where T : JiaNianHuaUIBase<T>, new()
{
    /// <summary>The middle of the screen, seen from the middle of a page.</summary>
    private static readonly Vector3 screenMiddle = new(-160, 122, 0);

    private Takings Takings => field ??= new(Object, screenMiddle);

    /// <summary>What each page's own Show ends with.</summary>
    protected static void Open(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        string window,
        params string[] assets
    )
    {
        Show(parent, obj, window, Present, assets);

        void Present(T page)
        {
            page.Show(update);
            cacheObj(page.Object);
        }
    }

    public static void Show(SceneObject parent, SceneObject? obj, string window, Action<T> onFinished, params string[] assets)
    {
        if (!Reopen(obj, onFinished))
            CreateObj(parent, window, onFinished, assets);
    }

    public static void CreateObj(SceneObject parent, string window, Action<T>? onFinished, params string[] assets) =>
        Make(parent, jianianhuaVelkUIManager.Group, window, onFinished, assets);

    protected override void OnDestroy() => Release(jianianhuaVelkUIManager.Group, UpdateValue);

    /// <summary>Makes it the page that is seen.</summary>
    public void Show(Action? update)
    {
        Appear(jianianhuaVelkUIManager.depth, update, UpdateValue);
        LoadValue();
    }

    public virtual void LoadValue()
    {
        foreach (var fx in fxs.Where(fx => !fx.IsPlaying))
            fx.Play();
    }

    public virtual void UpdateValue() => onUpdate?.Invoke();

    // ---- what the pages do alike ----

    protected static void Fill<TRow>(VelkListBase<TRow> list, List<TRow> rows)
    {
        list.UpdateList(rows, 0, false);
        list.Reposition();
    }

    /// <summary>A claim or a purchase.</summary>
    protected void Ask<TResp>(string name, object request, Action<TResp> onReply)
        where TResp : class
    {
        Takings.Expect();
        Session.Claim(
            name,
            request,
            (TResp reply) =>
            {
                jianianhuaVelkUIManager.NoteMoneyMoved();
                TopBar.UpdateValueWithOutOther();
                onReply(reply);
            }
        );
    }

    /// <summary>Shows what it has brought, or that it was refused.</summary>
    protected void Tell(bool success, List<VelkRewardItem> rewards)
    {
        onUpdate?.Invoke();
        if (success)
            Takings.Show(rewards);
        else
            Hint(Local("jianianhua_notget"));
    }
}
