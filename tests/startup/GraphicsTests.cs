using System.Diagnostics;

namespace Banners.Tests.Startup;

/// <summary>With a real window: run them through ./test, which has a virtual screen.</summary>
public sealed class GraphicsTests
{
    [Theory]
    [InlineData("en", "Install or update the driver")]
    [InlineData("zh-hans", "请安装或更新显卡驱动")]
    public async Task Who_has_no_usable_graphics_is_told_what_to_do(string language, string advice)
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName,
            program = Path.Combine(Repository.Root, ".build", "bin", "game", "release", "Banners.Game.dll");
        var start = new ProcessStartInfo("dotnet", [program, "--data", folder, "--language", language])
        {
            RedirectStandardError = true,
        };
        start.Environment["MESA_GL_VERSION_OVERRIDE"] = "2.1";
        using var game = Process.Start(start)!;
        try
        {
            Assert.Contains(advice, await game.StandardError.ReadToEndAsync().WaitAsync(TimeSpan.FromSeconds(30)));
            await game.WaitForExitAsync();
            Assert.Equal(1, game.ExitCode);
        }
        finally
        {
            game.Kill();
            Directory.Delete(folder, true);
        }
    }
}
