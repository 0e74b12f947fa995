using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>A picture as large as the window: what was in the window, or what is drawn on it.</summary>
internal sealed unsafe class Sheet
{
    private static readonly ScreenShader asItIs = new("void main() { result = texelFetch(drawn, ivec2(gl_FragCoord.xy), 0); }");
    private static readonly List<Rectangle> whole = [default];

    private uint surface;
    private (int Window, int Width, int Height) madeFor;

    public uint Texture { get; private set; }

    /// <summary>It was made for the window as it is now.</summary>
    public bool Fits => madeFor == (SolidPass.Window, Screen.Width, Screen.Height);

    /// <summary>Takes over an area of the window.</summary>
    public void Take(Rectangle area)
    {
        if (!Fits)
            Fit();
        Smoothing.Copy(0, surface, area);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Empties it. What is drawn until <see cref="End"/> goes there.</summary>
    public void Begin()
    {
        if (!Fits)
            Fit();
        Rlgl.EnableFramebuffer(surface);
        Rlgl.ClearColor(0, 0, 0, 0);
        Smoothing.Clear();
        Rlgl.ClearColor(0, 0, 0, 255);
    }

    public void End() => Rlgl.DisableFramebuffer();

    /// <summary>Covers everything.</summary>
    public void Show()
    {
        whole[0] = Screen.Area;
        Rlgl.DisableColorBlend();
        Lay(whole);
        Rlgl.EnableColorBlend();
    }

    /// <summary>Mixes parts of it into what is there, in the present way of blending.</summary>
    public void Lay(List<Rectangle> parts) => asItIs.Draw(Texture, parts);

    public void Release()
    {
        if (madeFor.Window != SolidPass.Window)
            return;
        Rlgl.UnloadTexture(Texture);
        Rlgl.UnloadFramebuffer(surface);
        madeFor = default;
    }

    private void Fit()
    {
        if (madeFor.Window != SolidPass.Window)
            surface = Rlgl.LoadFramebuffer();
        else
            Rlgl.UnloadTexture(Texture);
        madeFor = (SolidPass.Window, Screen.Width, Screen.Height);
        Texture = Rlgl.LoadTexture(null, Screen.Width, Screen.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        var (place, kind) = (FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D);
        Rlgl.FramebufferAttach(surface, Texture, place, kind, 0);
    }
}
