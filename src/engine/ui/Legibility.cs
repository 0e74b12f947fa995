/*
 * Checks the laid-out interface by geometry alone: widgets are taken in drawing order, their areas
 * projected through each camera that sees them, and the resulting pixel rectangles compared. Shown
 * feeds both the fault search and the listing of what is in sight, and it has Interface bring
 * order and panels up to date first. Label lines come from the label's own layout and are clipped
 * to the panel that shows them. Limits are held in design units and multiplied by Screen.Scale
 * before they meet pixels.
 */
using System.Drawing;
using System.Numerics;

namespace Banners.Engine;

/// <summary>Reads the screen as it stands now and names what a player could not read. Needs no window.</summary>
public static class Legibility
{
    // All in design units. Outlines and the tails of letters may touch.
    private const float Slack = 2;

    // Something that takes touches and is this large both ways is a window or its shadow: what lies under it is not meant to be read.
    private const float SmallestCover = 200;

    /// <summary>
    /// A widget's own alpha times its panel's must exceed this for it to count as shown.
    /// </summary>
    private const float Faint = 0.1f;

    // The ink of a line above and below its base line, as parts of the letters' size.
    private const float Above = 0.8f,
        Below = 0.1f;

    /// <summary>A label in sight, with the pixels that each of its lines covers.</summary>
    private sealed record Writing(Label Label, Camera Camera, List<RectangleF> Lines)
    {
        /// <summary>
        /// Such text may lie off the screen, and is compared for overlap only with text of its own
        /// kind.
        /// </summary>
        public bool IsRoamed => Label.ShownBy is { IsRoamed: true };

        /// <summary>
        /// Line breaks are escaped so that a fault stays on one line.
        /// </summary>
        public override string ToString() => $"\"{Label.Text.Replace("\n", "\\n")}\" ({PathOf(Label.Object)})";
    }

    /// <summary>Texts that are cut, too small, overlapping or off the screen, and pictures that nobody has made.</summary>
    public static List<string> Faults()
    {
        var faults = MissingPictures();
        var texts = new List<Writing>();
        foreach (var (widget, camera) in Shown())
        {
            if (widget is Label label && LinesInView(label, camera) is { Count: > 0 } lines)
                texts.Add(new(label, camera, lines));
            // Depends on the back-to-front order: a cover drops the texts gathered before it, even
            // if it hides just one of their lines, while texts that come later stay.
            if (CoverOf(widget, camera) is { } cover)
                texts.RemoveAll(text => text.Lines.Exists(line => Overlap(line, cover)));
        }
        for (int i = 0; i < texts.Count; i++)
        {
            faults.AddRange(FaultsOf(texts[i]));
            // Looking only at earlier texts reports each pair once and never compares a text with
            // itself.
            foreach (var other in texts[..i].Where(other => Overlap(texts[i], other)))
                faults.Add($"overlap: {other} and {texts[i]}");
        }
        // A widget seen by two cameras is visited twice and can yield the same sentence twice.
        return [.. faults.Distinct()];
    }

    /// <summary>Every text and picture in sight, with the pixel at which it stands.</summary>
    public static List<(Widget Widget, string What, Vector2 At)> InSight()
    {
        List<(Widget, string, Vector2)> all = [];
        foreach (var (widget, camera) in Shown())
        {
            string what = (widget as Label)?.Text ?? (widget as Sprite)?.Name ?? (widget as Picture)?.Name ?? "";
            // A label stands where its first inked line is, not at the middle of its box; without
            // such a line the area is empty and the label is left out below.
            var area = widget is not Label label
                ? Pixels(widget.Area, widget.Object, camera)
                : Lines(label, camera).FirstOrDefault();
            var middle = new Vector2(area.X + area.Width / 2, area.Y + area.Height / 2);
            var view = ViewOf(widget.ShownBy, camera) ?? new(0, 0, Screen.Width, Screen.Height);
            if (what != "" && !area.IsEmpty && view.Contains(middle.X, middle.Y))
                all.Add((widget, what, middle));
        }
        return all;
    }

    public static List<string> MissingPictures() => MissingPictures(Shown().Select(shown => shown.Widget).OfType<Painted>());

    public static List<string> MissingPictures(IEnumerable<Painted> pictures) =>
        [.. pictures.Where(p => p.Missing != null).Select(p => $"no picture: \"{p.Missing}\" ({PathOf(p.Object)})")];

    private static IEnumerable<string> FaultsOf(Writing text)
    {
        if (text.Label.Laid.IsCut || IsCutByList(text))
            yield return $"cut: {text}";
        // Back to design units, with the scale of the object and the camera included: size 20 at
        // 0.75 pixels per unit and a screen scale of 1.5 counts as 10.
        float size = text.Label.Laid.Size * PixelsOfUnit(text) / Screen.Scale;
        if (size < TextLayout.SmallestSize - 0.05f)
            yield return $"too small, {size:0.#} px: {text}";
        var screen = Widened(new(0, 0, Screen.Width, Screen.Height));
        if (!text.IsRoamed && !text.Lines.TrueForAll(screen.Contains))
            yield return $"off the screen: {text}";
    }

    /// <summary>Back to front.</summary>
    private static IEnumerable<(Widget Widget, Camera Camera)> Shown()
    {
        Interface.Prepare();
        // The cameras are the outer loop, so back to front holds within one camera, and one
        // camera's widgets all precede the next one's.
        foreach (var camera in Drawing.Cameras.ToArray())
        foreach (var widget in Interface.Widgets)
            if (camera.Sees(widget.Object.Layer) && widget.Alpha * (widget.ShownBy?.ShownAlpha ?? 1) > Faint)
                yield return (widget, camera);
    }

    private static RectangleF? CoverOf(Widget widget, Camera camera)
    {
        if (widget is not Painted || widget.Get<HitArea>() == null)
            return null;
        var area = Pixels(widget.Area, widget.Object, camera);
        // The shorter side decides: at scale 1, a bar of 1280 by 150 covers nothing.
        return Math.Min(area.Width, area.Height) >= SmallestCover * Screen.Scale ? area : null;
    }

    private static IEnumerable<RectangleF> Lines(Label label, Camera camera)
    {
        var laid = label.Laid;
        for (int line = 0; line < laid.LineWidths.Count; line++)
        {
            // For size 20 the ink begins 2 units below the base line and is 18 high, so it ends 16
            // above.
            float foot = label.TextTop - laid.BaseLine(line) - Below * laid.Size;
            var ink = new Rect(label.LineStart(line), foot, laid.LineWidths[line], (Above + Below) * laid.Size);
            if (ink.Width > 0)
                yield return Pixels(ink, label.Object, camera);
        }
    }

    private static List<RectangleF> LinesInView(Label label, Camera camera)
    {
        if (string.IsNullOrWhiteSpace(label.Text))
            return [];
        var view = ViewOf(label.ShownBy, camera);
        // Lines scrolled wholly out of view shrink to nothing and are dropped; a label with none
        // left is not examined at all.
        return
        [
            .. Lines(label, camera)
                .Select(line => view is { } v ? RectangleF.Intersect(line, v) : line)
                .Where(line => line is { Width: > 0, Height: > 0 }),
        ];
    }

    /// <summary>What a list hides along its way can be scrolled into view; what it hides at its sides cannot.</summary>
    private static bool IsCutByList(Writing text)
    {
        if (text.Label.Object.GetAbove<ScrollView>() is not { } list || ViewOf(list.Get<Panel>(), text.Camera) is not { } exact)
            return false;
        var view = Widened(exact);
        // Measured afresh, because the lines kept in the text are already clipped and could not
        // stick out.
        return Lines(text.Label, text.Camera)
            .Any(line =>
                list.Direction switch
                {
                    ScrollView.Movement.Vertical => line.Left < view.Left || line.Right > view.Right,
                    ScrollView.Movement.Horizontal => line.Top < view.Top || line.Bottom > view.Bottom,
                    _ => false,
                }
            );
    }

    /// <summary>
    /// Null means that nothing clips, not that nothing is visible.
    /// </summary>
    private static RectangleF? ViewOf(Panel? panel, Camera camera) =>
        panel?.ViewNow() is { Clips: true } view
            ? Pixels(new Vector3(view.Left, view.Bottom, 0), new(view.Right, view.Top, 0), camera)
            : null;

    private static float PixelsOfUnit(Writing text)
    {
        var o = text.Label.Object;
        // Measuring along the object's own upward axis keeps the result right when the object is
        // turned.
        var (foot, top) = (text.Camera.ToScreen(o.ToWorld(Vector3.Zero)), text.Camera.ToScreen(o.ToWorld(new(0, 100, 0))));
        return Vector3.Distance(foot, top) / 100;
    }

    private static RectangleF Pixels(Rect area, SceneObject of, Camera camera) =>
        Pixels(of.ToWorld(new(area.Left, area.Bottom, 0)), of.ToWorld(new(area.Right, area.Top, 0)), camera);

    private static RectangleF Pixels(Vector3 corner, Vector3 opposite, Camera camera)
    {
        var (a, b) = (camera.ToScreen(corner), camera.ToScreen(opposite));
        // Sorted corners keep width and height from going negative when an axis is flipped, which
        // would make the rectangle count as empty.
        return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));
    }

    private static RectangleF Widened(RectangleF area) => RectangleF.Inflate(area, Slack * Screen.Scale, Slack * Screen.Scale);

    private static bool Overlap(Writing a, Writing b) =>
        a.IsRoamed == b.IsRoamed && a.Lines.Exists(one => b.Lines.Exists(other => Overlap(one, other)));

    private static bool Overlap(RectangleF a, RectangleF b)
    {
        var both = RectangleF.Intersect(a, b);
        // The shared part must exceed the slack both ways: at scale 1, 50 by 2 pixels only
        // touches, 50 by 3 overlaps.
        return Math.Min(both.Width, both.Height) > Slack * Screen.Scale;
    }

    private static string PathOf(SceneObject o) => o.Parent == null ? o.Name : $"{PathOf(o.Parent)}/{o.Name}";
}
