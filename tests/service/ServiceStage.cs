using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Startup;
using ProtoBuf;

namespace Banners.Tests.Service;

/// <summary>The service client with the game around it, and a server that answers what and when a test says.</summary>
internal sealed class ServiceStage : IDisposable
{
    private readonly NetClient net = new("");
    private readonly Dictionary<string, Action<Exchange>> ready = [];

    private Action<Exchange>? otherwise;

    public readonly List<Exchange> Sent = [];
    public readonly List<string> Faults = [];

    public ServiceStage()
    {
        SysDelegate.wwwPost = (_, body, headers) =>
        {
            var asked = new Exchange(headers["URL"], body);
            Sent.Add(asked);
            (ready.GetValueOrDefault(asked.Name) ?? otherwise)?.Invoke(asked);
            return asked;
        };
        Populate();
        Log.Written += Note;
    }

    /// <summary>What the service client stands on while the game runs.</summary>
    public static void Populate()
    {
        new SceneObject("sdk").Add<GenSDKHelper>();
        new SceneObject("httpWrapper").Add<VelkHttpWrapper>();
        // Switched off, so that it opens no window of its own.
        new SceneObject("root")
            .Add<UIController>()
            .Enabled = false;
    }

    public static VelkHttpWrapper Service => VelkHttpWrapper.instance;
    public List<(string Title, string Text, string Button, Action? Press)> Warnings => net.Warnings;
    public string[] Names => [.. Sent.Select(static s => s.Name)];

    /// <summary>From now on requests of that name are answered at once.</summary>
    public void Reply<T>(string name, T reply) => ready[name] = asked => asked.Answer(reply);

    /// <summary>Everything else gets a reply in which not one field is set.</summary>
    public void ReplyEmpty() => otherwise = static asked => asked.AnswerNothing();

    public void Dispose()
    {
        Log.Written -= Note;
        net.Dispose();
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            Faults.Add(text);
    }

    /// <summary>One request, answered when the test wants.</summary>
    internal sealed class Exchange(string name, byte[] body) : AbstractWWWAdapter
    {
        private byte[]? reply;

        public string Name => name;
        public override bool isDone => reply != null;
        public override float progress => isDone ? 1 : 0;
        public override byte[] bytes => reply!;
        public override string? error => null;

        public T Read<T>() => Serializer.Deserialize<T>(new MemoryStream(Xxtea.Decrypt(body, [])![1..]));

        /// <param name="tasks">The whole list, if the reply brings one along.</param>
        public void Answer<T>(T message, VelkTaskContent[]? tasks = null)
        {
            using var encoded = new MemoryStream();
            Serializer.Serialize(
                encoded,
                new VelkObjPackage<T>
                {
                    obj = message,
                    finishTask = tasks != null,
                    taskContents = [.. tasks ?? []],
                }
            );
            Reply(encoded.ToArray());
        }

        /// <summary>An envelope around a record without fields, whatever its kind.</summary>
        public void AnswerNothing() => Reply([0x0A, 0]);

        /// <summary>For a request that went without the envelope.</summary>
        public void AnswerBare<T>(T message)
        {
            using var encoded = new MemoryStream();
            Serializer.Serialize(encoded, message);
            Reply(encoded.ToArray());
        }

        /// <summary>The server's error codes begin at 900.</summary>
        public void Refuse(int code) => reply = [(byte)(code - 899)];

        public override void Dispose() { }

        private void Reply(byte[] encoded) => reply = [0, .. Xxtea.Encrypt(encoded, [])];
    }
}
