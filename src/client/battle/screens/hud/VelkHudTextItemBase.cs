using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>One floating text. Its kind says what it shows, how it moves and when it is over.</summary>
public abstract class VelkHudTextItemBase : CachedBehaviour
{
    // A text stays where it began: after so many units of the world it would hang over nothing.
    private const float Astray = 2;

    private Vector3 cameraPos;
    private Soldier? soldier;

    public float VelkStartTime { get; set; }
    public VelkHUDText? Velkowner { get; set; }

    protected virtual void VelkRefreshFont() { }

    protected virtual void VelkDoUpdateOthers(float elapsed, float totalTime) { }

    protected virtual Vector3 VelkDoCalcOffset(float elapsed, float totalTime) => Vector3.Zero;

    protected virtual bool VelkisShouldHide(float elapsed, float totalTime) => false;

    protected virtual void VelkDoShow(object[] pars) { }

    protected virtual void VelkSetDepth(int depth) { }

    /// <summary>How far beside its place it finds room.</summary>
    public virtual Vector3 RoomBeside(Vector3 place) => Vector3.Zero;

    public int Velkdepth
    {
        set => VelkSetDepth(value);
    }

    public void VelkHide() => Object.ActiveSelf = false;

    /// <summary>Tells something else, from where the target is now.</summary>
    public void VelkUpdateValue(object[] pars)
    {
        VelkDoShow(pars);
        cameraPos = Reference;
    }

    public void VelkShow(object[] pars)
    {
        if (!HasTarget)
            return;
        soldier = Velkowner!.VelkTarget!.Get<Soldier>();
        cameraPos = Reference;
        Utils.SetActive(Object, true);
        VelkDoShow(pars);
        VelkRefreshFont();
    }

    public bool VelkShouldHide(float time, float totalTime) =>
        !HasTarget || VelkisShouldHide(time - VelkStartTime, totalTime) || !Utils.Equals(Reference, cameraPos, Astray);

    /// <summary>Placed anew each time: a later text of the same target takes the earlier ones along.</summary>
    public void VelkUpdatePos(Vector3 pos, float textOffset, float time, float totalTime)
    {
        Object.LocalPosition = pos + new Vector3(0, textOffset, 0) + VelkDoCalcOffset(time - VelkStartTime, totalTime);
        VelkDoUpdateOthers(time - VelkStartTime, totalTime);
    }

    private Vector3 Reference =>
        soldier.IsAlive() ? new(soldier.Pos, 0)
        : BattleCamera.instance.IsAlive() ? BattleCamera.instance.Object.Position
        : Vector3.Zero;

    private bool HasTarget => Velkowner.IsAlive() && Velkowner.VelkTarget.IsAlive();
}

/// <summary>A speech bubble: springs open, and stays long enough to be read.</summary>
public sealed class VelkSayDialoghudText : VelkHudTextItemBase
{
    private const float Seconds = 3,
        GrowSeconds = 0.5f,
        Margin = 30,
        Gap = 6;

    /// <summary>The speaker's name, which the bubble over his head has no need of, and the line.</summary>
    protected override void VelkDoShow(object[] pars)
    {
        Labels[0].Text = "";
        Labels[1].Text = (string)pars[1];
        Sprites[0].Height = Labels[1].Height + Margin;
        Object.LocalScale = new(0.02f);
    }

    /// <summary>Below the captions and timers of the screen that it would cover.</summary>
    public override Vector3 RoomBeside(Vector3 place)
    {
        var bubble = Sprites[0];
        var middle = place + bubble.Object.Parent!.LocalPosition;
        float top = middle.Y + bubble.Height / 2;
        foreach (var caption in Captions().OrderByDescending(caption => caption.Top))
            if (
                Math.Abs(caption.Center.X - middle.X) < (caption.Width + bubble.Width) / 2
                && caption.Bottom < top + Gap
                && caption.Center.Y > top - bubble.Height / 2
            )
                top = caption.Bottom - Gap;
        return new(0, top - middle.Y - bubble.Height / 2, 0);
    }

    private static IEnumerable<Rect> Captions()
    {
        float scale = ScaleManager.instance.Scale;
        foreach (var label in UIController.instance.uiManager?.Object.GetBelow<Label>(inactive: false) ?? [])
        {
            var foot = label.Object.ToWorld(new(label.Area.Left, label.Area.Bottom, 0)) / scale;
            var head = label.Object.ToWorld(new(label.Area.Right, label.Area.Top, 0)) / scale;
            if (label.Text != "")
                yield return new(foot.X, foot.Y, head.X - foot.X, head.Y - foot.Y);
        }
    }

    protected override void VelkDoUpdateOthers(float elapsed, float totalTime)
    {
        if (elapsed <= GrowSeconds)
            Object.LocalScale = new(Math.Clamp(elapsed / GrowSeconds, 0.02f, 1));
        else
            Object.LocalScale = Vector3.One;
    }

    protected override bool VelkisShouldHide(float elapsed, float totalTime) => elapsed >= Seconds;
}
