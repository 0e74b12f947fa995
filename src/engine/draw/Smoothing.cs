using System.Runtime.InteropServices;
using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>
/// A surface with four samples a pixel, on which solid things get smooth edges. It doubles the cost of everything
/// drawn in software, so the window itself has one sample: the interface, whose edges are painted soft, goes there.
/// </summary>
internal static unsafe partial class Smoothing
{
    private const uint Renderbuffer = 0x8D41,
        Reading = 0x8CA8,
        Writing = 0x8CA9,
        Rgba8 = 0x8058,
        Depth24 = 0x81A6;
    private const int Samples = 4,
        Colors = 0x4000;

    private static uint surface,
        colors,
        depth;
    private static (int Width, int Height) size;
    private static bool usable;
    private static delegate* unmanaged<int, void> clear;

    /// <summary>A driver that draws in software spends as much on it as on all the rest, and leaves no processor to others.</summary>
    public static bool IsDear { get; private set; }

    /// <summary>With the window: learns who draws.</summary>
    public static void Open()
    {
        const int Renderer = 0x1F01;
        var ask = (delegate* unmanaged<int, byte*>)Function("glGetString");
        string name = ask == null ? "" : Marshal.PtrToStringUTF8((nint)ask(Renderer)) ?? "";
        IsDear = Array.Exists(["llvmpipe", "softpipe", "SwiftShader", "Software"], name.Contains);
        clear = (delegate* unmanaged<int, void>)Function("glClear");
    }

    /// <summary>
    /// Empties what is drawn on. Depth shares its memory with the stencil, which nobody uses: software fills both at once far
    /// more quickly than it picks out one of them at each point.
    /// </summary>
    public static void Clear()
    {
        const int Depth = 0x100,
            Stencil = 0x400;
        if (clear == null)
            Rlgl.ClearScreenBuffers();
        else
            clear(Colors | Depth | Stencil);
    }

    /// <summary>From now on everything is drawn there. False where the driver has no such surface.</summary>
    public static bool Begin()
    {
        if (size != (Screen.Width, Screen.Height))
            usable = Fit();
        if (usable)
            Rlgl.EnableFramebuffer(surface);
        return IsOn = usable;
    }

    /// <summary>Mixes the samples into the window, and goes on there.</summary>
    public static void End()
    {
        Copy(surface, 0, Screen.Area);
        IsOn = false;
    }

    /// <summary>What is drawn now goes there.</summary>
    public static bool IsOn { get; private set; }

    /// <summary>From one surface to another, where drawing then goes on. 0 is the window.</summary>
    public static void Copy(uint from, uint to, Rectangle area)
    {
        Rlgl.BindFramebuffer(Reading, from);
        Rlgl.BindFramebuffer(Writing, to);
        Copy(area.Left, area.Top, area.Right, area.Bottom, area.Left, area.Top, area.Right, area.Bottom, Colors);
        Rlgl.EnableFramebuffer(to);
    }

    /// <summary>It went with the window.</summary>
    public static void Close()
    {
        surface = 0;
        size = default;
    }

    private static bool Fit()
    {
        size = (Screen.Width, Screen.Height);
        var make = (delegate* unmanaged<int, uint*, void>)Function("glGenRenderbuffers");
        var bind = (delegate* unmanaged<uint, uint, void>)Function("glBindRenderbuffer");
        var store = (delegate* unmanaged<uint, int, uint, int, int, void>)Function("glRenderbufferStorageMultisample");
        if (make == null || bind == null || store == null)
            return false;
        if (surface == 0)
        {
            uint* made = stackalloc uint[2];
            make(2, made);
            colors = made[0];
            depth = made[1];
            surface = Rlgl.LoadFramebuffer();
        }
        void Attach(uint buffer, uint format, FramebufferAttachType place)
        {
            bind(Renderbuffer, buffer);
            store(Renderbuffer, Samples, format, size.Width, size.Height);
            Rlgl.FramebufferAttach(surface, buffer, place, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        Attach(colors, Rgba8, FramebufferAttachType.ColorChannel0);
        Attach(depth, Depth24, FramebufferAttachType.Depth);
        return Rlgl.FramebufferComplete(surface);
    }

    // The window library has no call for these, so the driver is asked itself.
    private static nint Function(string name)
    {
        var (library, finder) =
            OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", null)
            : ("libGL.so.1", "glXGetProcAddress");
        if (
            !NativeLibrary.TryLoad(library, out nint driver)
            || !NativeLibrary.TryGetExport(driver, finder ?? name, out nint found)
        )
            return 0;
        if (finder == null)
            return found;
        fixed (byte* text = System.Text.Encoding.ASCII.GetBytes(name + "\0"))
            return ((delegate* unmanaged<byte*, nint>)found)(text);
    }

    // The binding declares it without its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Copy(
        int fromX,
        int fromY,
        int fromRight,
        int fromTop,
        int toX,
        int toY,
        int toRight,
        int toTop,
        int buffers
    );
}
