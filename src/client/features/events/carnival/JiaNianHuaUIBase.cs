using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of the carnival. It is made when its event is first chosen, and kept until the hall closes.</summary>
/// <typeparam name="T">The page's own class.</typeparam>
public abstract class JiaNianHuaUIBase<T> : CachedBehaviour
    where T : JiaNianHuaUIBase<T>, new()
{
    // Above the hall's own panels.
    private const int Lift = 3;

    /// <summary>The middle of the screen, seen from the middle of a page.</summary>
    private static readonly Vector3 screenMiddle = new(-160, 122, 0);

    protected List<Panel> panels = [];
    protected List<UI3DFX> fxs = [];

    /// <summary>Lets the hall draw its list anew.</summary>
    protected Action? onUpdate;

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
        Show(parent, obj, window, Appear, assets);

        void Appear(T page)
        {
            page.Show(update);
            cacheObj(page.Object);
        }
    }

    public static void Show(SceneObject parent, SceneObject? obj, string window, Action<T> onFinished, params string[] assets)
    {
        if (!obj.IsAlive())
        {
            CreateObj(parent, window, onFinished, assets);
            return;
        }
        obj.ActiveSelf = true;
        onFinished(obj.GetOrAdd<T>());
    }

    public static void CreateObj(SceneObject parent, string window, Action<T>? onFinished, params string[] assets)
    {
        ObjectCache.instance.CacheAssets(false, jianianhuaVelkUIManager.Group, null, Create, [window, .. assets]);

        void Create()
        {
            if (!parent.Exists || ObjectCache.instance.CreateObject(window, createActive: true) is not { } page)
                return;
            Utils.MakeRelation(page, parent, useTrans: false);
            onFinished?.Invoke(page.GetOrAdd<T>());
        }
    }

    protected override void Wake()
    {
        panels = [.. Object.GetBelow<Panel>()];
        fxs = Get<UI3DFxContainer>()?.ui3dFx ?? [];
    }

    protected override void OnDestroy()
    {
        if (TopBar.IsAlive())
            TopBar.UnbindUpdateOther(UpdateValue);
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(jianianhuaVelkUIManager.Group);
    }

    /// <summary>Makes it the page that is seen.</summary>
    public void Show(Action? update)
    {
        Object.ActiveSelf = true;
        MarkChangedHelper.ResetAnchor(Object);
        for (int i = 0; i < panels.Count; i++)
            panels[i].Depth = jianianhuaVelkUIManager.depth + Lift + i;
        onUpdate = update;
        TopBar.BindUpdateOther(UpdateValue);
        LoadValue();
    }

    public virtual void LoadValue()
    {
        foreach (var fx in fxs.Where(fx => !fx.IsPlaying))
            fx.Play();
    }

    public virtual void UpdateValue() => onUpdate?.Invoke();

    public virtual void OnCloseBtnClick(SceneObject sender) => Object.ActiveSelf = false;

    public static void SetPositionX(SceneObject obj, float x) => obj.LocalPosition = obj.LocalPosition with { X = x };

    public static void EnableButton(SceneObject btn) => VelkButtonHelper.VelkSetButtonEnabled(btn, true);

    public static void DisableButton(SceneObject btn) => VelkButtonHelper.VelkSetButtonEnabled(btn, false);

    public static string CompleteZero(int n) => jianianhuaVelkUIManager.CompleteZero(n);

    // ---- what the pages do alike ----

    protected static void Fill<TRow>(VelkListBase<TRow> list, List<TRow> rows)
    {
        list.UpdateList(rows, 0, false);
        list.Reposition();
    }

    /// <summary>A claim or a purchase.</summary>
    protected void Ask<TResp>(string name, object request, Action<TResp> onReply)
    {
        Takings.Expect();
        Session.Send(name, request, onReply);
    }

    /// <summary>Takes in what the player has after it.</summary>
    protected static void Take(VelkPlayerInfo? player, List<WuJiangBase> generals, List<VelkPackageItemInfo> stacks)
    {
        Session.VelkUpdateWuJiangs(generals);
        Session.VelkUpdatePackageItems(stacks);
        Player.CopyFrom(player);
        jianianhuaVelkUIManager.NoteMoneyMoved();
        TopBar.UpdateValueWithOutOther();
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
