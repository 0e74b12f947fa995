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

    /// <summary>Quads that share a set of textures, or one widget that draws itself.</summary>
    private sealed class Run
    {
        public readonly List<Texture> Textures = [];
        public Widget? Own;
        public int First,
            Count;
    }

    private static uint indices;

    private readonly List<(Widget Widget, int Stamp)> members = [];
    private readonly List<Run> runs = [];
    private Vertex[] vertices = [];
    private int quads,
        runCount,
        room;
    private uint array,
        buffer;

    public bool IsEmpty => runCount == 0;
    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);
    public uint FirstTexture => runs[0].Textures[0].Id;

    /// <summary>The index buffer went with the window.</summary>
    public static void Forget() => indices = 0;

    public void Release()
    {
        if (array == 0)
            return;
        Rlgl.UnloadVertexBuffer(buffer);
        Rlgl.UnloadVertexArray(array);
    }

    public void Fill(IReadOnlyList<Widget> widgets, Camera camera)
    {
        int count = 0;
        bool same = true;
        for (int i = 0; i < widgets.Count; i++)
        {
            var widget = widgets[i];
            if (!camera.Sees(widget.Object.Layer))
                continue;
            widget.Prepare();
            var member = (widget, widget.Stamp);
            if (count == members.Count)
                members.Add(default);
            if (members[count] != member)
            {
                members[count] = member;
                same = false;
            }
            count++;
        }
        if (count < members.Count)
        {
            members.RemoveRange(count, members.Count - count);
            same = false;
        }
        if (same)
            return;
        Assemble();
        if (quads > 0)
            Upload();
    }

    private void Assemble()
    {
        quads = runCount = 0;
        Run? run = null;
        foreach (var (widget, _) in members)
        {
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
                int slot = run?.Textures.IndexOf(texture) ?? -1;
                if (slot < 0)
                {
                    if (run == null || run.Textures.Count == FlatShader.Slots)
                        run = NextRun();
                    slot = run.Textures.Count;
                    run.Textures.Add(texture);
                }
                if (slot > 0)
                    for (int v = quads * 4; v < quads * 4 + 4; v++)
                        vertices[v].Slot += slot;
                quads++;
                run!.Count++;
            }
            if (widget.StandsAlone)
                run = null;
        }
    }

    private Run NextRun()
    {
        if (runCount == runs.Count)
            runs.Add(new());
        var run = runs[runCount++];
        run.Textures.Clear();
        run.Own = null;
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

    public void Draw(Camera camera)
    {
        for (int i = 0; i < runCount; i++)
        {
            var run = runs[i];
            if (run.Own != null)
            {
                bool isLast = i + 1 == runCount || runs[i + 1].Own == null;
                if (i == 0 || runs[i - 1].Own == null)
                    FlatPass.End();
                run.Own.Draw(camera, isLast);
                if (isLast)
                    FlatPass.Begin();
                continue;
            }
            FlatPass.Use(camera, run.Textures.Count);
            for (int t = 0; t < run.Textures.Count; t++)
            {
                Rlgl.ActiveTextureSlot(t);
                Rlgl.EnableTexture(run.Textures[t].Id);
            }
            Rlgl.EnableVertexArray(array);
            Rlgl.EnableVertexBuffer(buffer);
            for (int first = run.First, end = run.First + run.Count; first < end; first += MostQuads)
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
