/*
 * Shows the patrol's events as markers on the map, and the answers to a question as rows.
 * VelkRandomEventManager hides its markers, then binds event after event to the marker at the same
 * index or has a new one made. Both kinds of cell set their click handler once in Wake and keep
 * the bound value and callback in fields, so a reused cell reports what it was bound to last.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The markers of the events. Each is made once, and used again by the next list.</summary>
public sealed class VelkRandomEventManager : CachedBehaviour
{
    private const string Cell = "ui_item_randomEventItem",
        Group = "randomEvent";

    public int eventCount;
    /// <summary>
    /// In the order in which they were made. The index ties a marker to a place in the list, not to
    /// a certain event.
    /// </summary>
    public readonly List<SceneObject> objs = [];

    public void VelkBindValue(List<VelkRandomEventItem>? events, Action<VelkRandomEventItem> onClick)
    {
        // Hiding them all first takes care of a shorter list: with five markers and two events,
        // the last three stay hidden.
        foreach (var marker in objs)
            marker.ActiveSelf = false;
        if (events == null)
            return;
        eventCount = events.Count;
        // Beyond the markers at hand ElementAtOrDefault gives null, which makes VelkShow create
        // one.
        foreach (var (index, item) in events.Index())
            VelkShow(Object, objs.ElementAtOrDefault(index), Cell, marker => marker.VelkBindValue(item, onClick));
    }

    public void VelkShow(SceneObject parent, SceneObject? marker, string template, Action<VelkrandomEventItemPro> onFinished)
    {
        if (marker == null)
        {
            VelkCreateObj(parent, template, onFinished);
            return;
        }
        marker.ActiveSelf = true;
        onFinished(marker.GetOrAdd<VelkrandomEventItemPro>());
    }

    public void VelkCreateObj(SceneObject parent, string template, Action<VelkrandomEventItemPro> onFinished) =>
        ObjectCache.instance.CacheAssets(
            false,
            Group,
            null,
            () =>
            {
                // The parent is looked at only here, when the assets are ready, because the window
                // may be gone by then.
                if (!parent.Exists || ObjectCache.instance.CreateObject(template, createActive: true) is not { } marker)
                    return;
                Utils.MakeRelation(marker, parent, useTrans: true);
                objs.Add(marker);
                onFinished(marker.GetOrAdd<VelkrandomEventItemPro>());
            },
            template
        );
}

/// <summary>A box, or somebody with a question.</summary>
public sealed class VelkrandomEventItemPro : CachedBehaviour
{
    public VelkRandomEventItem val = new();

    /// <summary>
    /// Replaced with each binding, while the click handler stays the same.
    /// </summary>
    private Action<VelkRandomEventItem>? OnEvent;
    private OnClickWrapper onClickWrapper = null!;
    private Sprite icon = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        onClickWrapper = Object.GetOrAdd<OnClickWrapper>();
        onClickWrapper.onClick = OnItemVelkClick;
    }

    public void VelkBindValue(VelkRandomEventItem item, Action<VelkRandomEventItem> onClick)
    {
        val = item;
        OnEvent = onClick;
        Object.LocalPosition = ConquestTables.Point("ConquerRandomEventPos", item.posID, "pos");
        Object.Jump();
        if (item.type == VelkLookForEventType.Question)
            VelkAtlasHelper.VelkBindSprite(icon, "atlas_zlzy", "ui_zlzy_tangan", true);
        else if (item.type == VelkLookForEventType.Box)
            VelkAtlasHelper.VelkBindSprite(icon, "atlas_general", "ui_com_baoxiang3_2");
    }

    public void OnItemVelkClick(SceneObject sender) => OnEvent?.Invoke(val);
}

public sealed class VelkLookForAnswerItem : CachedBehaviour
{
    /// <summary>
    /// Handed back on a press in place of the text, so the wording of an answer doesn't matter to
    /// the receiver.
    /// </summary>
    public int Id;

    private Label answer = null!;
    private OnClickWrapper onClickWrapper = null!;
    private Action<int>? answerBack;

    protected override void Wake()
    {
        answer = Labels[0];
        onClickWrapper = Object.GetOrAdd<OnClickWrapper>();
        onClickWrapper.onClick = OnClickBack;
    }

    public void VelkBindValue(int id, string text, Action<int> onClick)
    {
        Id = id;
        answer.Text = text;
        answerBack = onClick;
    }

    public void OnClickBack(SceneObject sender) => answerBack?.Invoke(Id);
}
