/*
 * Times how long a big player state takes to get from an encrypted reply into the client's model,
 * and how many frames a request to a local server waits for its answer. Run encodes the state
 * built by Rich once and answers posts from memory through SysDelegate.wwwPost, so the first
 * figure holds no network time. FramesToAnAnswer then swaps in the real WWWAdapter.WWWPost. Both
 * use the static delegate, the scene's HttpBehaviour and the World, so the second depends on the
 * set-up in Run, which resets them at the end.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using ProtoBuf;
using World = Banners.Engine.World;

namespace Banners.Bench;

/// <summary>A rich player's whole state on its way into the model, against decoding the same bytes and leaving them.</summary>
internal static class ServiceFigures
{
    /// <summary>
    /// Run compares Generals with the number of names the service holds after loading, so the check
    /// follows a change here; the limits given to Figure.Print do not.
    /// </summary>
    private const int Generals = 100,
        Stacks = 500;

    public static void Run()
    {
        // A fresh temporary folder stands in for the player's own, so that a run leaves no saves
        // behind; it is deleted at the end.
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        GameFolders.Use(Figure.Installed, player);
        byte[] encoded = Wire.Encode(new VelkObjPackage<VelkMainPBRespExt> { obj = Rich() });
        byte[] reply = [0, .. Xxtea.Encrypt(encoded, [])];
        // A new Ready is made for each post over the same array, so repeated loads read identical
        // bytes and have no encryption to pay for.
        SysDelegate.wwwPost = (_, _, _) => new Ready(reply);
        var game = new SceneObject("game");
        game.Add<ResourceManager>();
        game.Add<MsgCenter>();
        game.Add<HttpBehaviour>();
        game.Add<GenSDKHelper>();
        var service = game.Add<VelkHttpWrapper>();

        // The clear is timed together with the load. The yardstick only decodes the plain bytes,
        // so the gap between the two holds decryption and the way into the model.
        var (ours, least) = Figure.Time(
            () =>
            {
                service.VelkClear();
                service.VelkDoLoadMain(null, null);
            },
            () => Serializer.Deserialize<VelkObjPackage<VelkMainPBRespExt>>(new MemoryStream(encoded)),
            200
        );
        // A load that quietly did nothing would give a splendid time, so the names prove that the
        // state came through.
        if (service.GetAllWuJiangNames().Count != Generals)
            throw new InvalidOperationException("The state has not arrived");
        Figure.Print($"Whole state, {Generals} generals, {Stacks} stacks", ours, least, 3);
        // Whole kilobytes only: the integer division turns 2047 bytes into 1.
        Figure.Print("  kilobytes", reply.Length / 1024, 300);
        Figure.Print("Frames until the game's server has answered", FramesToAnAnswer(), 2);

        SysDelegate.wwwPost = null;
        World.Reset();
        Directory.Delete(player, true);
    }

    /// <summary>The middle of many requests over a real connection, in frames as long as the game's.</summary>
    private static int FramesToAnAnswer()
    {
        var server = LocalServer.Start(new() { Content = GameFolders.Installed }).Result;
        var http = HttpBehaviour.instance;
        (http.serverURL, SysDelegate.wwwPost) = (server.Url, WWWAdapter.WWWPost);
        var frames = new List<int>();
        for (int i = 0; i < 50; i++)
        {
            // Declared inside the loop so that each callback has its own flag. An answer that
            // comes after its request was given up cannot end the wait for the next one.
            bool answered = false;
            // The first makes a session.
            if (i == 0)
                http.ConnectServer((_, _) => answered = true);
            else
                http.Request<CheckDownloadReq, CheckDownloadResp>(
                    "update/checkDownload",
                    new(),
                    (_, _) => answered = true,
                    true,
                    true,
                    false,
                    false,
                    false
                );
            // Counting begins once the request is out, so an answer given during the call itself
            // counts as 0 frames. One that never comes is entered as 100 instead of hanging the
            // benchmark.
            int from = Clock.Frame;
            while (!answered && Clock.Frame - from < 100)
            {
                // The server works in real time while World.Frame only moves the game on. Without
                // the sleep the loop would race through frames and the count would say nothing
                // about play. The cast cuts fractions: a step of 0.0167 s sleeps 16 ms.
                Thread.Sleep((int)(Clock.Step * 1000));
                World.Frame();
            }
            frames.Add(Clock.Frame - from);
        }
        server.DisposeAsync().AsTask().Wait();
        // With 50 entries this is index 25 of the sorted list, the upper of the two middle ones,
        // so the slower first request hardly matters.
        return frames.Order().ElementAt(frames.Count / 2);
    }

    private static VelkMainPBRespExt Rich()
    {
        var state = FullState.Closed();
        for (int i = 0; i < Generals; i++)
            state.wuJiangDetails.Add(General($"wujiang_general{i}"));
        // Drawn from the details, so both lists hold the same names in the same order.
        state.wuJiangs = state.wuJiangDetails.ConvertAll(static g => new WuJiangBase
        {
            name = g.name,
            isWuJiang = true,
            weapon = "sword_long",
            soulCount = 40,
            equipedSoulTypes = [1, 2, 3, 4, 5],
        });
        for (int i = 0; i < Stacks; i++)
            state.packageItems.Add(
                new()
                {
                    itemId = $"item_cailiao_{i}",
                    itemType = 1,
                    count = i,
                    price = 10,
                }
            );
        return state;
    }

    /// <summary>
    /// Only the name differs between generals. Each brings 5 souls, 15 kill details, 7 techs and 6
    /// grades, so 100 of them add 500, 1500, 700 and 600 nested messages to decode.
    /// </summary>
    private static VelkWuJiang General(string name) =>
        new()
        {
            name = name,
            detail = new()
            {
                star = 5,
                level = 80,
                life = 90_000,
                hurt = 12_000,
                fight = 60_000,
            },
            fightSouls =
            [
                .. Enumerable
                    .Range(1, 5)
                    .Select(static i => new FightSoul
                    {
                        pos = i,
                        soulItem = new()
                        {
                            id = 100_000 + i,
                            type = i,
                            star = 5,
                            level = 20,
                            totalExp = 90_000,
                        },
                        needExp = 9000,
                    }),
            ],
            killDetails =
            [
                .. Enumerable
                    .Range(1, 15)
                    .Select(static i => new VelkKillDetail
                    {
                        level = i,
                        killNum = i * 500,
                        life = i * 100,
                        hurt = i * 20,
                    }),
            ],
            bookTechs =
            [
                .. Enumerable
                    .Range(1, 7)
                    .Select(static i => new VelkBookTech
                    {
                        techType = "tech" + i,
                        level = 30,
                        maxLevel = 60,
                        needExp = 5000,
                        breakUpMats = [new() { name = "item_cailiao_shu", needCount = 9 }],
                    }),
            ],
            fightGrades = [.. Enumerable.Range(1, 6).Select(static i => new GradeInfo { type = i, percent = 60 })],
        };

    /// <summary>
    /// An answer that is complete from the start, so the caller has nothing to wait for. Dispose
    /// leaves the array alone because later posts share it.
    /// </summary>
    private sealed class Ready(byte[] reply) : AbstractWWWAdapter
    {
        public override bool isDone => true;
        public override float progress => 1;
        public override byte[] bytes => reply;
        public override string? error => null;

        public override void Dispose() { }
    }
}
