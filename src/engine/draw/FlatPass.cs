using Raylib_cs;

namespace Banners.Engine;

/// <summary>Draws the widgets that a camera sees.</summary>
internal static class FlatPass
{
    private static FlatShader? shader;

    public static void Open()
    {
        shader = new();
        Drawing.AddPass(100, Draw);
    }

    public static void Close()
    {
        Drawing.RemovePass(Draw);
        Pages.Forget();
        FlatBatch.Forget();
        foreach (var camera in Camera.All)
            camera.Flat = null;
        shader = null;
    }

    private static void Draw(Camera camera)
    {
        var batch = camera.Flat ??= new();
        batch.Fill(Interface.Widgets, camera);
        if (batch.IsEmpty)
            return;
        Begin(camera);
        batch.Draw(camera);
        End();
    }

    public static void Begin(Camera camera)
    {
        // Before the shader: changing the blend mode lets go of it.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        var area = camera.PixelArea;
        shader!.Use(camera.View * camera.Projection, new(area.Width, area.Height));
    }

    public static void End()
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableShader();
    }
}
