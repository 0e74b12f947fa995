using System.Numerics;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// What one camera sees of the interface, in one vertex buffer. While nothing changes, the buffer of the
/// last picture goes out again as it is.
/// </summary>
internal sealed unsafe class FlatBatch
{
    // Indices have 16 bits.
    public const int MostQuads = 65536 / 4;

    // So many pixels that a draw of their own costs software less than to look into other textures at each.
    private const float LargeArea = 24_000;

    /// <summary>Quads that share a set of textures, or one widget that draws itself.</summary>
    private sealed class Run
    {
        public readonly List<Texture> Textures = [];
        public Widget? Own;
        public int First,
            Count;

        /// <summary>Some of them reach out of their clip areas.</summary>
        public bool Cuts;

        /// <summary>There is a large one among them, so that one texture is enough.</summary>
        public bool IsLarge;
    }

    // With fewer of them it isn't worth it.
    private const int FewestStill = 20;

    // More of them are a window that opens, or a list that moves.
    private const int MostLively = 40;

    private static readonly List<Widget> seen = [],
        last = new(MostLively),
        stirring = [];
    private static uint indices;

    private readonly List<(Widget Widget, int Stamp)> members = [];
    private readonly List<Run> runs = [];
    private readonly StillPart stillPart = new();

    // So many of its first widgets stand still, while something may move behind them.
    private int still;

    // Of each member: the runs and quads before it. Its own quads may belong to the last of those runs.
    private readonly List<(int Runs, int Quads)> starts = [];
    private ((int Runs, int Quads) First, (int Runs, int Quads) End) chosen;
    private Vertex[] vertices = [];
    private int quads,
        runCount,
        room;
    private uint array,
        buffer;

    public bool IsEmpty => runCount == 0;

    /// <summary>So many of its first widgets look as they did in the last picture; null for all of them.</summary>
    public int? SteadyWidgets { get; private set; }

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);
    public uint FirstTexture => runs[0].Textures[0].Id;

    /// <summary>The index buffer went with the window.</summary>
    public static void Forget() => indices = 0;

    public void Release()
    {
        stillPart.Release();
        if (array == 0)
            return;
        Rlgl.UnloadVertexBuffer(buffer);
        Rlgl.UnloadVertexArray(array);
    }

    public void Fill(IReadOnlyList<Widget> widgets, Camera camera)
    {
        int count = 0;
        bool same = true;
        SteadyWidgets = null;
        seen.Clear();
        for (int i = 0; i < widgets.Count; i++)
        {
            var widget = widgets[i];
            if (!camera.Sees(widget.Object.Layer))
                continue;
            widget.Prepare();
            seen.Add(widget);
        }
        PutLivelyLast();
        PutStillFirst();
        foreach (var widget in seen)
        {
            var member = (widget, widget.Stamp);
            if (count == members.Count)
                members.Add(default);
            if (members[count] != member)
            {
                members[count] = member;
                same = false;
                SteadyWidgets ??= count;
            }
            else if (widget.IsStirring)
                SteadyWidgets ??= count;
            count++;
        }
        if (count < members.Count)
        {
            members.RemoveRange(count, members.Count - count);
            same = false;
            SteadyWidgets ??= count;
        }
        if (SteadyWidgets < stillPart.Count)
            stillPart.Forget();
        if (same)
            return;
        Assemble();
        if (quads > 0)
            Upload();
    }

    // A red dot that beats all day goes out after all that keeps still, unless something lies over it: then the rest needs no
    // new drawing.
    private void PutLivelyLast()
    {
        int count = 0;
        foreach (var widget in seen)
            if (widget.IsLively)
                count++;
        if (count is 0 or > MostLively)
            return;
        last.Clear();
        for (int i = seen.Count - 1; i >= 0; i--)
            if (seen[i].IsLively && IsOnTop(i))
            {
                last.Add(seen[i]);
                seen.RemoveAt(i);
            }
        for (int i = last.Count - 1; i >= 0; i--)
            seen.Add(last[i]);
    }

    private void PutStillFirst()
    {
        still = 0;
        if (!Drawing.IsSoftware)
            return;
        stirring.Clear();
        for (int i = 0; i < seen.Count; i++)
        {
            var widget = seen[i];
            if (!widget.IsLively && !widget.DrawsItself && !widget.StandsAlone && !LiesOver(widget))
                seen[still++] = widget;
            else
                stirring.Add(widget);
        }
        for (int i = 0; i < stirring.Count; i++)
            seen[still + i] = stirring[i];
    }

    // Particles may fly anywhere.
    private static bool LiesOver(Widget widget)
    {
        foreach (var other in stirring)
            if (other.DrawsItself ? other.IsStirring : other.Quads.Overlaps(widget.Quads))
                return true;
        return false;
    }

    private bool IsOnTop(int at)
    {
        if (seen[at].DrawsItself)
            return false;
        for (int i = at + 1; i < seen.Count; i++)
            if (seen[i].IsStirring || seen[i].Quads.Overlaps(seen[at].Quads))
                return false;
        return true;
    }

    private void Assemble()
    {
        quads = runCount = 0;
        Run? run = null;
        starts.Clear();
        foreach (var (widget, _) in members)
        {
            starts.Add((runCount, quads));
            if (widget.DrawsItself)
            {
                NextRun().Own = widget;
                run = null;
                continue;
            }
            var source = widget.Quads;
            if (source.Count == 0)
                continue;
            if (widget.StandsAlone)
                run = null;
            if (vertices.Length < (quads + source.Count) * 4)
                Array.Resize(ref vertices, Math.Max((quads + source.Count) * 4, vertices.Length * 2));
            Array.Copy(source.Vertices, 0, vertices, quads * 4, source.Count * 4);
            for (int q = 0; q < source.Count; q++)
            {
                var texture = source.Textures[q];
                var corners = vertices.AsSpan(quads * 4, 4);
                bool cut = IsCut(corners),
                    large = !cut && AreaOf(corners) > LargeArea;
                if (run == null || !Fits(run, texture, cut, large))
                    run = NextRun();
                run.Cuts |= cut;
                run.IsLarge |= large;
                int slot = run.Textures.IndexOf(texture);
                if (slot < 0)
                {
                    slot = run.Textures.Count;
                    run.Textures.Add(texture);
                }
                if (slot > 0)
                    for (int v = quads * 4; v < quads * 4 + 4; v++)
                        vertices[v].Slot += slot;
                quads++;
                run.Count++;
            }
            if (widget.StandsAlone)
                run = null;
        }
    }

    private static bool Fits(Run run, Texture texture, bool cut, bool large)
    {
        bool known = run.Textures.Contains(texture);
        return run.IsLarge || large
            ? known && run.Textures.Count == 1 && !run.Cuts && !cut
            : known || run.Textures.Count < FlatShader.Slots;
    }

    private static bool IsCut(ReadOnlySpan<Vertex> corners)
    {
        foreach (ref readonly var corner in corners)
            if (corner.Clip != default)
                return true;
        return false;
    }

    private static float AreaOf(ReadOnlySpan<Vertex> corners) =>
        Vector3.Cross(corners[1].Place - corners[0].Place, corners[3].Place - corners[0].Place).Length();

    private Run NextRun()
    {
        if (runCount == runs.Count)
            runs.Add(new());
        var run = runs[runCount++];
        run.Textures.Clear();
        run.Own = null;
        run.Cuts = run.IsLarge = false;
        run.First = quads;
        run.Count = 0;
        return run;
    }

    private void Upload()
    {
        fixed (Vertex* data = vertices)
        {
            if (quads > room)
            {
                if (array == 0)
                    array = Rlgl.LoadVertexArray();
                if (buffer != 0)
                    Rlgl.UnloadVertexBuffer(buffer);
                room = Math.Max(256, quads * 3 / 2);
                Rlgl.EnableVertexArray(array);
                buffer = Rlgl.LoadVertexBuffer(null, room * 4 * sizeof(Vertex), true);
                if (indices == 0)
                    indices = MakeIndices();
                Rlgl.EnableVertexBufferElement(indices);
                Rlgl.DisableVertexArray();
            }
            Rlgl.UpdateVertexBuffer(buffer, data, quads * 4 * sizeof(Vertex), 0);
        }
    }

    /// <summary>Only some of its widgets go out with the next <see cref="Draw"/>.</summary>
    public void Choose(int first, int end) => chosen = (StartOf(first), StartOf(end));

    private (int Runs, int Quads) StartOf(int member) => member < starts.Count ? starts[member] : (runCount, quads);

    public void Draw(Camera camera)
    {
        if (still >= FewestStill && chosen == (StartOf(0), StartOf(int.MaxValue)) && !Smoothing.IsOn)
        {
            var seen = camera.View * camera.Projection;
            if (!stillPart.Holds(still, seen))
                PaintStillPart(camera, seen);
            stillPart.Draw();
            Choose(still, int.MaxValue);
        }
        DrawChosen(camera);
    }

    private void PaintStillPart(Camera camera, in Matrix4x4 seen)
    {
        stillPart.Begin(seen);
        Choose(0, still);
        DrawChosen(camera);
        for (int i = 0; i < still; i++)
            stillPart.Add(members[i].Widget.Quads);
        stillPart.End();
    }

    private void DrawChosen(Camera camera)
    {
        var ((firstRun, firstQuad), (endRun, endQuad)) = chosen;
        for (int i = Math.Max(0, firstRun - 1); i < endRun; i++)
        {
            var run = runs[i];
            int first = Math.Max(run.First, firstQuad),
                end = Math.Min(run.First + run.Count, endQuad);
            if (run.Own != null ? i < firstRun : first >= end)
                continue;
            if (run.Own != null)
            {
                bool isLast = i + 1 == endRun || runs[i + 1].Own == null;
                if (i == firstRun || runs[i - 1].Own == null)
                    FlatPass.End();
                run.Own.Draw(camera, isLast);
                if (isLast)
                    FlatPass.Begin();
                continue;
            }
            FlatPass.Use(camera, run.Textures.Count, run.Cuts);
            for (int t = 0; t < run.Textures.Count; t++)
            {
                Rlgl.ActiveTextureSlot(t);
                Rlgl.EnableTexture(run.Textures[t].Id);
            }
            Rlgl.EnableVertexArray(array);
            Rlgl.EnableVertexBuffer(buffer);
            for (; first < end; first += MostQuads)
            {
                Point(first * 4 * sizeof(Vertex));
                Rlgl.DrawVertexArrayElements(0, Math.Min(end - first, MostQuads) * 6, null);
                Drawing.CountDraw(Math.Min(end - first, MostQuads) * 2);
            }
            Rlgl.DisableVertexArray();
            Rlgl.DisableVertexBuffer();
        }
        Rlgl.ActiveTextureSlot(0);
    }

    // The buffer's fields, from the given byte on.
    private static void Point(int start)
    {
        const int Float = 0x1406,
            Byte = 0x1401;
        Rlgl.SetVertexAttribute(0, 3, Float, false, sizeof(Vertex), start);
        Rlgl.SetVertexAttribute(1, 2, Float, false, sizeof(Vertex), start + 12);
        Rlgl.SetVertexAttribute(2, 2, Float, false, sizeof(Vertex), start + 20);
        Rlgl.SetVertexAttribute(3, 4, Byte, true, sizeof(Vertex), start + 28);
        Rlgl.SetVertexAttribute(4, 1, Float, false, sizeof(Vertex), start + 32);
        for (uint i = 0; i < 5; i++)
            Rlgl.EnableVertexAttribute(i);
    }

    /// <summary>Two triangles for each four points, as many as an index can count. They belong to the vertex array that is open.</summary>
    public static uint MakeIndices()
    {
        var list = new ushort[MostQuads * 6];
        for (int q = 0; q < MostQuads; q++)
        {
            int to = q * 6,
                v = q * 4;
            (list[to], list[to + 1], list[to + 2]) = ((ushort)v, (ushort)(v + 1), (ushort)(v + 2));
            (list[to + 3], list[to + 4], list[to + 5]) = ((ushort)v, (ushort)(v + 2), (ushort)(v + 3));
        }
        fixed (ushort* data = list)
            return Rlgl.LoadVertexBufferElement(data, list.Length * 2, false);
    }
}
