namespace Banners.Engine;

/// <summary>Draws, time of a picture and pictures a second, in a corner above everything. F3 shows it in developer runs.</summary>
public sealed class Counters : Component
{
    private const float Every = 0.5f;

    private Label? label;
    private float since;
    private int pictures;

    public static void Toggle()
    {
        if (World.Find("counters") is { } shown)
        {
            shown.Destroy();
            return;
        }
        var o = new SceneObject("counters");
        var camera = o.Add<Camera>();
        // A layer and a depth that nothing of the game uses.
        (camera.Ortho, camera.Near, camera.Depth, camera.Mask) = (true, -10, 1000, 1 << 31);
        o.Add<Counters>();
    }

    protected override void Wake()
    {
        label = new SceneObject("text", Object) { Layer = 31 }.Add<Label>();
        (label.Pivot, label.Size, label.Effect) = (Pivot.BottomLeft, 15, TextEffect.Outline);
        (since, pictures) = (Clock.Real, Drawing.Pictures);
    }

    protected override void LateUpdate()
    {
        Get<Camera>()!.OrthoSize = Screen.Height / 2f;
        label!.Object.LocalPosition = new(-Screen.Width / 2f + 8, -Screen.Height / 2f + 6, 0);
        float passed = Clock.Real - since;
        if (passed < Every)
            return;
        label.Text = $"{(Drawing.Pictures - pictures) / passed:0} fps   {Drawing.Cost * 1000:0.0} ms   {Drawing.Draws} draws";
        (since, pictures) = (Clock.Real, Drawing.Pictures);
    }
}
