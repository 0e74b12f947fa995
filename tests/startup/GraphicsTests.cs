/*
 * Starts the built game as a process that can have no window, and checks that it says why on its
 * error output, in the language of the locale, and exits with status 1. Each case gives a locale,
 * a piece of the expected advice and the environment variables that spoil the display. The release
 * build must already lie in .build.
 */
using System.Diagnostics;

namespace Banners.Tests.Startup;

/// <summary>With a real window: run them through ./test, which has a virtual screen.</summary>
public sealed class GraphicsTests
{
    [Theory]
    [InlineData("en_GB.UTF-8", "Install or update the driver", "MESA_GL_VERSION_OVERRIDE=2.1")]
    [InlineData("zh_CN.UTF-8", "请安装或更新显卡驱动", "MESA_GL_VERSION_OVERRIDE=2.1")]
    [InlineData("zh_CN.UTF-8", "这里没有图形桌面", "DISPLAY=", "WAYLAND_DISPLAY=")]
    [InlineData("zh_CN.UTF-8", "缺少 XWayland", "DISPLAY=", "WAYLAND_DISPLAY=wayland-0")]
    [InlineData("en_GB.UTF-8", "XWayland is missing", "DISPLAY=", "WAYLAND_DISPLAY=wayland-0")]
    [InlineData("zh_CN.UTF-8", ":9999 没有应答", "DISPLAY=:9999")]
    public async Task Who_can_have_no_window_is_told_what_to_do(string locale, string advice, params string[] machine)
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName,
            program = Path.Combine(Repository.Root, ".build", "bin", "game", "release", "Banners.Game.dll");
        var start = new ProcessStartInfo("dotnet", [program, "--data", folder]) { RedirectStandardError = true };
        start.Environment.Remove("LANGUAGE");
        foreach (string[] variable in machine.Append($"LC_ALL={locale}").Select(one => one.Split('=')))
            start.Environment[variable[0]] = variable[1];
        using var game = Process.Start(start)!;
        try
        {
            // Reading to the end waits until the game closes its error output. After 30 seconds
            // this throws, and the finally block kills the game before its folder is deleted.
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
