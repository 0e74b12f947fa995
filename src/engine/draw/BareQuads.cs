using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// The least that quads can cost: those that a camera last drew, all from one texture, one after another. Our
/// own drawing is measured against it.
/// </summary>
internal sealed class BareQuads(Camera camera)
{
    private readonly Vertex[] vertices = camera.Flat?.Vertices.ToArray() ?? [];
    private readonly uint texture = camera.Flat?.FirstTexture ?? 0;

    public int Count => vertices.Length / 4;

    public void Draw()
    {
        const int Quads = 7;
        Rlgl.DisableBackfaceCulling();
        Rlgl.SetTexture(texture);
        Rlgl.Begin(Quads);
        foreach (var v in vertices)
        {
            Rlgl.Color4ub((byte)v.Color, (byte)(v.Color >> 8), (byte)(v.Color >> 16), (byte)(v.Color >> 24));
            Rlgl.TexCoord2f(v.Uv.X, v.Uv.Y);
            Rlgl.Vertex2f(v.Place.X + Screen.Width / 2f, Screen.Height / 2f - v.Place.Y);
        }
        Rlgl.End();
        Rlgl.SetTexture(0);
    }
}
