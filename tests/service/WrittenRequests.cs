using System.Text.RegularExpressions;

namespace Banners.Tests.Service;

/// <summary>
/// The names of requests in the client's sources. It starts at the transport and follows a name back to where it is written:
/// through the parameters of helpers and constructors, through constants and tables.
/// </summary>
internal sealed class WrittenRequests
{
    // The chat has a server of its own.
    private readonly (string Folder, string Code)[] sources =
    [
        .. Directory
            .EnumerateFiles(Path.Combine(Repository.Root, "src", "client"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !Regex.IsMatch(Path.GetFileName(file), "^(ChatManager|Vertx|RawTCP)"))
            .Select(file => (Path.GetDirectoryName(file)!, File.ReadAllText(file))),
    ];

    private readonly HashSet<(string Method, int Position, string Within)> followed = [];

    public WrittenRequests() => Follow("Request", 0, within: "");

    public HashSet<string> Names { get; } = [];

    private void Follow(string method, int position, string within)
    {
        if (!followed.Add((method, position, within)))
            return;
        var calls = new Regex($@"\b{method}(<[^(]*>)?\(");
        foreach (var (folder, source) in sources.Where(file => file.Folder.StartsWith(within, StringComparison.Ordinal)))
        foreach (Match call in calls.Matches(source))
            if (Arguments(source, call.Index + call.Length).ElementAtOrDefault(position) is { } argument)
                Trace(argument, source[..call.Index], folder);
    }

    private void Trace(string argument, string before, string folder)
    {
        if (Regex.Match(argument, @"^(\w+\.)*(?<name>\w+)(\[\w+\])?$") is not { Success: true } named)
        {
            // What a call gives, such as a translated text, is no name.
            if (!argument.Contains('('))
                Take(argument);
            return;
        }
        string name = named.Groups["name"].Value;
        if (char.IsUpper(name[0]))
        {
            foreach (var (_, source) in sources)
                Take(Regex.Match(source, $@"(const string|static readonly [^=;]*) {name} =[^;]*;").Value);
        }
        // Dialogs are asked by methods of the same names, with a title or a question.
        else if (Regex.IsMatch(name, "^(name|url|\\w*[rR]equest)$"))
            FollowParameter(name, before, folder);
    }

    private void FollowParameter(string name, string before, string folder)
    {
        string declared = $@"(?<method>\w+)(<[^();]*>)?\((?<earlier>[^()]*)\bstring\?? {name}\b";
        if (Regex.Matches(before, declared).LastOrDefault() is not { } owner)
            return;
        // A private helper has namesakes in other features.
        bool isPrivate = before[before.LastIndexOf('\n', owner.Index)..owner.Index].Contains("private");
        int position = owner.Groups["earlier"].Value.Count(letter => letter == ',');
        Follow(owner.Groups["method"].Value, position, isPrivate ? folder : "");
    }

    // Keys of texts have an underscore.
    private void Take(string code) =>
        Names.UnionWith(code.Split('"').Where((text, i) => i % 2 == 1 && Regex.IsMatch(text, "^[A-Za-z0-9/ ]+$")));

    private static IEnumerable<string> Arguments(string source, int from)
    {
        int depth = 0;
        for (int i = from; i < source.Length && depth >= 0; i++)
        {
            if (source[i] is '(' or '[' or '{')
                depth++;
            else if (source[i] is ')' or ']' or '}')
                depth--;
            if (depth < 0 || depth == 0 && source[i] == ',')
            {
                yield return source[from..i].Trim();
                from = i + 1;
            }
        }
    }
}
