/*
 * Queues texts over one target and flies them. VelkAddText puts an inactive cell into waitQueue;
 * Update starts at most one per frame, moves it to mList, places it until its time is over and
 * recycles it. VelkTarget must be set and VelkBindTarget called before texts are added. The holder
 * switches itself off when both lists are empty, and the next VelkAddText switches it on again.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The texts over one target. Many at once start one after another, the faster the more there are.</summary>
public sealed class VelkHUDText : CachedBehaviour
{
    /// <summary>Seconds that a text is given for its motion.</summary>
    public const float TotalTime = 0.6f;
    /// <summary>
    /// Divided by the number waiting: three texts start after gaps of 0.1, 0.15 and 0.3 seconds.
    /// </summary>
    private const float MinDt = 0.3f;

    private sealed record VelkEntry(VelkHudTextItemBase script, object[] pars)
    {
        /// <summary>
        /// Set once, when the text starts in the picture; it stays zero for one that starts hidden.
        /// </summary>
        public Vector3 Shift { get; set; }
    }

    private readonly List<VelkEntry> mList = [];
    private readonly Queue<VelkEntry> waitQueue = [];
    private Camera gameCamera = null!,
        uiCamera = null!;
    private string textItemName = "";
    /// <summary>
    /// With lastStart at minus infinity the very first text needs no gap.
    /// </summary>
    private float height,
        textOffset,
        lastStart = float.NegativeInfinity;
    private bool mIsVisible = true;
    private Vector3 startPos;

    public SceneObject? VelkTarget { get; set; }
    public int VelkactiveCnt => mList.Count;
    public bool IsInPicture => HudAnchor.Above(VelkTarget!, height, gameCamera, uiCamera).Visible;

    public void VelkBindTarget(Camera gameCamera, Camera uiCamera, string textItemName, float height, float textOffset)
    {
        // Goes first, so that no text of the earlier binding flies on with the new offset.
        VelkClearText();
        (this.gameCamera, this.uiCamera, this.textItemName, this.height, this.textOffset) = (
            gameCamera,
            uiCamera,
            textItemName,
            height,
            textOffset
        );
    }

    public void VelkAddText<T>(object[] pars)
        where T : VelkHudTextItemBase, new()
    {
        if (!Enabled || textItemName == "" || !VelkTarget.IsAlive())
            return;
        Object.ActiveSelf = true;
        // Shared by the whole holder and renewed only here: a new text also moves those already
        // flying, and between additions they don't follow the target.
        startPos = VelkCalcPos();
        if (ObjectCache.instance.CreateObject(textItemName, createActive: false) is not { } cell)
            return;
        Utils.MakeDirectRelation(cell, Object);
        Utils.SetLayer(cell, Object.Layer);
        cell.LocalPosition = new(0, textOffset, 0);
        var item = cell.GetOrAdd<T>();
        item.Velkowner = this;
        waitQueue.Enqueue(new(item, pars));
    }

    public void VelkClearText()
    {
        VelkClearQueue();
        foreach (var entry in mList)
            ObjectCache.instance.Recycle(entry.script.Object);
        mList.Clear();
    }

    public void VelkClearQueue()
    {
        while (waitQueue.TryDequeue(out var entry))
            ObjectCache.instance.Recycle(entry.script.Object);
    }

    public void VelkSetVisible(bool visible)
    {
        mIsVisible = visible;
        // Waiting texts are left out; Update looks at mIsVisible when it starts them.
        foreach (var entry in mList)
            entry.script.Object.ActiveSelf = visible;
    }

    protected override void FirstFrame()
    {
        if (VelkTarget != null)
            return;
        Log.Error("Expected to have 'target' set to a valid transform");
        Enabled = false;
    }

    /// <summary>
    /// Texts already started stay in mList and go on when updates resume.
    /// </summary>
    protected override void OnDisable() => VelkClearQueue();

    protected override void Update()
    {
        float time = Clock.Game;
        // On the real clock: the slow motion of a broken cast must not hold back the word that it is broken.
        if (waitQueue.Count > 0 && Clock.Real - lastStart > MinDt / waitQueue.Count)
        {
            lastStart = Clock.Real;
            var next = waitQueue.Dequeue();
            // The flight runs on the game clock, unlike the gap between starts, so slow motion
            // stretches it.
            next.script.VelkStartTime = time;
            next.script.VelkShow(next.pars);
            if (mIsVisible)
                next.Shift = next.script.RoomBeside(startPos);
            else
                next.script.VelkHide();
            mList.Add(next);
        }
        // Backwards, so that RemoveAt doesn't make the loop skip an entry. A text started just
        // above gets its first position in this same pass.
        for (int i = mList.Count - 1; i >= 0; i--)
        {
            var item = mList[i].script;
            if (item.VelkShouldHide(time, TotalTime))
            {
                mList.RemoveAt(i);
                ObjectCache.instance.Recycle(item.Object);
            }
            else
                item.VelkUpdatePos(startPos + mList[i].Shift, textOffset, time, TotalTime);
        }
        // The queue counts too: switching off with texts still waiting would drop them through
        // OnDisable.
        if (mList.Count == 0 && waitQueue.Count == 0)
            Object.ActiveSelf = false;
    }

    /// <summary>Where the interface shows the point above the target. What has left the picture takes its texts along.</summary>
    private Vector3 VelkCalcPos()
    {
        var (place, visible) = HudAnchor.Above(VelkTarget!, height, gameCamera, uiCamera);
        if (visible != mIsVisible)
            VelkSetVisible(visible);
        return place;
    }
}
