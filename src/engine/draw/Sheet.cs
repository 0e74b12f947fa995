using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>Keeps what is in the window, to show it again or to read from it.</summary>
internal sealed unsafe class Sheet
{
    private uint surface;
    private (int Width, int Height) size;

    public uint Texture { get; private set; }

    /// <summary>It was made for the window as it is now.</summary>
    public bool Fits => size == (Screen.Width, Screen.Height);

    /// <summary>Takes over an area of the window.</summary>
    public void Take(Rectangle area)
    {
        if (!Fits)
            Fit();
        Smoothing.Copy(0, surface, area);
        Rlgl.DisableFramebuffer();
    }

    /// <param name="to">Another surface, or 0 for the window.</param>
    public void Show(uint to) => Smoothing.Copy(surface, to, Screen.Area);

    /// <summary>It went with the window.</summary>
    public void Forget()
    {
        size = default;
        surface = Texture = 0;
    }

    private void Fit()
    {
        size = (Screen.Width, Screen.Height);
        if (surface == 0)
            surface = Rlgl.LoadFramebuffer();
        else
            Rlgl.UnloadTexture(Texture);
        Texture = Rlgl.LoadTexture(null, size.Width, size.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        var (place, kind) = (FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D);
        Rlgl.FramebufferAttach(surface, Texture, place, kind, 0);
    }
}
