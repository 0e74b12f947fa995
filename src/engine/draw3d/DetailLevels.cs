namespace Banners.Engine;

/// <summary>
/// A mesh with fewer and fewer triangles, for when it is small on the screen. Another thread makes them when the
/// first one is wanted; until then the finest is drawn.
/// </summary>
/// <param name="pieces">The triangles of each solid with its line, and whether it only lies on another one.</param>
internal sealed class DetailLevels(Mesh finest, (ushort[] Indices, bool Lies)[] pieces)
{
    // How far each level may leave the planes of the finest. Its outline strays about half as far.
    private static readonly float[] strays = [0.006f, 0.013f, 0.022f, 0.036f, 0.06f];

    private Task<Mesh[]>? levels;

    /// <summary>The coarsest that strays no further than this.</summary>
    public Mesh Within(float stray, bool wait)
    {
        int level = strays.Length - 1;
        while (level >= 0 && !(strays[level] <= stray))
            level--;
        if (level < 0)
            return finest;
        levels ??= Task.Run(Make);
        return wait || levels.IsCompleted ? levels.Result[level] : finest;
    }

    private Mesh[] Make()
    {
        var solids = pieces.Select(p => new MeshPiece(finest.Vertices, p.Indices, p.Lies)).ToArray();
        var made = new Mesh[strays.Length];
        var last = finest;
        for (int level = 0; level < made.Length; level++)
        {
            var left = new List<ushort>();
            foreach (var solid in solids)
                solid.AddCoarser(strays[level], left);
            // One that saves little is not worth a draw of its own.
            if (left.Count > 0 && left.Count < last.Indices.Length * 0.85f)
                last = new(finest.Name, finest.Vertices, Modeller.LinesLast(finest.Vertices, left), finest.Joints, finest.Rest);
            made[level] = last;
        }
        return made;
    }
}
