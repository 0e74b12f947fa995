/*
 * Brings up the main screen on canned server replies, lets it settle, and times its pictures
 * against a bare redraw of the same content. Run goes through it in order: folders, window and
 * scene, then the stub that answers requests, then the screen, the timings and the clean-up. State
 * builds the data that fills the screen, and Reply wraps it as an answer that has already arrived.
 * The request hook, the world and the window are static, so Run puts them back at the end.
 */
using System.Diagnostics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using World = Banners.Engine.World;

namespace Banners.Bench;

/// <summary>The quiet main screen with its city and three generals, against drawing the same meshes and quads again and nothing else.</summary>
internal static class MainScreenFigures
{
    /// <summary>
    /// The formation, the generals owned and the wait in Run take their names or their count from
    /// here, so they stay in step.
    /// </summary>
    private static readonly string[] team = ["wujiang_zhaoyun", "wujiang_zhangfei", "wujiang_zhugeliang"];

    public static void Run()
    {
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        GameFolders.Use(Figure.Installed, player);
        Window.Open("bench", 1280, 720);
        GameScene.Load(static config => config.Set("LoginURL", "http://127.0.0.1:1/"));
        // Requests are answered in the process, so no network delay enters the timings. Only
        // syncMainInfo gets the built state.
        SysDelegate.wwwPost = static (_, _, headers) =>
            new Reply(
                headers["URL"] == "syncMainInfo"
                    ? Wire.Encode(new VelkObjPackage<VelkMainPBRespExt> { obj = State() })
                    : [0x0A, 0]
            );
        Pictures.Step();
        InitManager.instance.afterUpdate(false, false);
        Pictures.Step();
        // The wait that follows ends only when generals can be selected and at least three are
        // shown, so State must supply one for each name in the team.
        UIController.instance.ResetMain("ui_win_main", false, null);
        while (
            UIController.instance.uiManager is not mainVelkUIManager { canSelectWuJiang: true } main
            || main.showWuJiangs.Count < team.Length
        )
            Pictures.Step();
        // Greetings end, entries have sprung up, everything is painted.
        for (int i = 0; i < 200 || PaintShop.IsBusy; i++)
            Pictures.Step();

        // All of it once more: what stands still is otherwise left out.
        Backdrop.Forget();
        Window.Picture();
        // Taken after the full picture above, because the bare version repeats what that picture
        // drew.
        var (city, generals, flat) = (Eye("MainCam"), Eye("cfwMainCam"), new BareQuads(Eye("After3DUICamera")));
        double least = Figure.Time(
            () =>
                Window.BarePicture(
                    flat.Draw,
                    () =>
                    {
                        SolidPass.Repeat(city);
                        SolidPass.Repeat(generals);
                    }
                ),
            100
        );
        Figure.Print("Quiet main screen, three generals", Figure.Time(Pictures.Step, 100), least, 2);
        Figure.Print("  draws", Drawing.Draws, 25);
        // Passing true collects garbage first, so that only live objects count. Shifting by 20
        // divides by 1,048,576: 62,914,560 bytes give 60.
        Figure.Print("  megabytes of objects", (int)(GC.GetTotalMemory(true) >> 20), 60);
        Figure.Print("  megabytes in use", (int)(Process.GetCurrentProcess().WorkingSet64 >> 20), 600);

        SysDelegate.wwwPost = null;
        World.Reset();
        Window.Close();
        Directory.Delete(player, true);
    }

    /// <summary>
    /// Throws when no object has that name, so the screen must be up before this is called.
    /// </summary>
    private static Camera Eye(string name) => World.Find(name)!.Get<Camera>()!;

    private static VelkMainPBRespExt State()
    {
        var state = FullState.Closed();
        state.resp!.playerInfo = new()
        {
            playerId = "1",
            nickName = "常山子龙",
            Level = 38,
            Exp = 6,
            NextExp = 10,
            gold = 3260,
            silver = 1_284_000,
            power = 86,
            maxPower = 120,
        };
        state.resp.formation = new() { wuJiangs = [.. team] };
        state.wuJiangs =
        [
            .. team.Select(static name => new WuJiangBase
            {
                name = name,
                isWuJiang = true,
                star = 5,
                height = 1.8f,
                fight = 9000,
                weapon = "equip1_9_1",
            }),
        ];
        // Every entry is open.
        foreach (var field in typeof(VelkSysInfo).GetFields())
            if (
                field.FieldType == typeof(int)
                && field.Name.Contains("evel")
                && field.Name != nameof(VelkSysInfo.maxWuJiangLevel)
            )
                field.SetValue(state.sysInfo, 0);
        // The loop above matches "evel" to catch both Level and level. This field matches too, but
        // is passed over there and gets its own value.
        state.sysInfo!.maxWuJiangLevel = 99;
        return state;
    }

    private sealed class Reply(byte[] encoded) : AbstractWWWAdapter
    {
        public override bool isDone => true;
        public override float progress => 1;
        /// <summary>
        /// The zero stands in front of the encrypted body, not inside it.
        /// </summary>
        public override byte[] bytes => [0, .. Xxtea.Encrypt(encoded, [])];
        public override string? error => null;

        public override void Dispose() { }
    }
}
