using Raylib_cs;

namespace Banners.Engine;

/// <summary>Draws the widgets that a camera sees.</summary>
internal static class FlatPass
{
    private static readonly FlatShader?[] shaders = new FlatShader?[FlatShader.Slots * 2];

    public static void Open()
    {
        Drawing.AddPass(Drawing.FlatOrder, Draw);
    }

    public static void Close()
    {
        Drawing.RemovePass(Draw);
        Pages.Forget();
        FlatBatch.Forget();
        foreach (var camera in Camera.All)
            camera.Flat = null;
        Array.Clear(shaders);
    }

    /// <summary>Before a picture: gathers what the camera sees.</summary>
    public static void Fill(Camera camera) => (camera.Flat ??= new()).Fill(Interface.Widgets, camera);

    private static void Draw(Camera camera)
    {
        var batch = camera.Flat!;
        if (batch.IsEmpty)
            return;
        Begin();
        batch.Draw(camera);
        End();
    }

    public static void Begin()
    {
        // Before the shader: changing the blend mode lets go of it.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
    }

    /// <summary>For quads from so many textures.</summary>
    public static void Use(Camera camera, int textures, bool cuts)
    {
        var shader = shaders[(textures - 1) * 2 + (cuts ? 1 : 0)] ??= new(textures, cuts);
        shader.Use(camera.View * camera.Projection, Screen.Size);
    }

    public static void End()
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableShader();
    }
}
