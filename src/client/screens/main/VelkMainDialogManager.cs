using Banners.Engine;

namespace Banners.Client;

/// <summary>What generals say by themselves, and who of them speaks next.</summary>
public sealed class VelkMainDialogManager : SingletonScriptable<VelkMainDialogManager>
{
    private readonly Dictionary<string, List<VelkSayContent>> contents = [];
    private string lastWuJiang = "";
    private VelkSayContent? lastContent;

    /// <summary>They greet the player once while the game runs.</summary>
    public bool HasSayHello { get; private set; }

    protected override void AfterCreate()
    {
        if (ResTableContainer.GetTable("dialog") is not { } table)
            return;
        foreach (string id in table.GetCol("id") ?? [])
        {
            if (table.GetRow(id, "wujiang", "content", "dubbing") is not [var speaker, var line, var voice])
                continue;
            if (!contents.TryGetValue(speaker, out var lines))
                contents[speaker] = lines = [];
            lines.Add(new() { content = line, dubbing = voice });
        }
    }

    public void SayHello() => HasSayHello = true;

    /// <summary>One of them, and nobody twice in a row.</summary>
    public string CheckSayWuJiang(IReadOnlyList<string> names)
    {
        if (names.Count == 0)
            return "";
        string[] others = [.. names.Where(n => n != lastWuJiang)];
        return lastWuJiang = others.Length > 0 ? Any(others) : names[0];
    }

    /// <summary>A line of a speaker, or one that anybody may say; another one than the last.</summary>
    public VelkSayContent? CheckContent(string speaker)
    {
        if (!contents.TryGetValue(speaker, out var lines) && !contents.TryGetValue(Local("default"), out lines))
            return lastContent = null;
        VelkSayContent[] others = [.. lines.Where(l => l.content != lastContent?.content)];
        return lastContent = others.Length > 0 ? Any(others) : lines[0];
    }

    public string CheckSayContent(string speaker) => CheckContent(speaker)?.content ?? "";

    public string CheckDubbing(string speaker) => CheckContent(speaker)?.dubbing ?? "";

    private static T Any<T>(T[] all) => all[World.Random.Next(all.Length)];
}
