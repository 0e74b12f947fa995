/*
 * Checks that a camera's ways from world to screen and back agree, with and without perspective,
 * for a camera that is moved and turned so that a mix-up of axes would show.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class CameraTests : IDisposable
{
    public void Dispose() => World.Reset();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Points_go_to_the_screen_and_back(bool ortho)
    {
        var camera = new SceneObject("camera") { LocalPosition = new(1, 2, -10), LocalAngles = new(10, 20, 0) }.Add<Camera>();
        camera.Ortho = ortho;
        var point = new Vector3(3, 1, 5);
        // Z is kept as well, since FromScreen needs it to find the one point along the line of
        // sight.
        var pixel = camera.ToScreen(point);
        Assert.True(Vector3.Distance(point, camera.FromScreen(pixel)) < 1e-3f);
        var ray = camera.RayAt(new(pixel.X, pixel.Y));
        // The cross product vanishes when the point lies on the line of the ray.
        Assert.True(Vector3.Cross(point - ray.Origin, ray.Direction).Length() < 1e-2f);
        // Right of the camera is right on the screen, up is up.
        Assert.True(camera.ToScreen(point + camera.Object.Right).X > pixel.X);
        Assert.True(camera.ToScreen(point + camera.Object.Up).Y > pixel.Y);
    }
}
