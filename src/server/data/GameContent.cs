using Banners.Messages;

namespace Banners.Server;

/// <summary>The compiled content as the server reads it: the client's tables, the server's own and the fighters.</summary>
/// <remarks>Everything but the shared words is read when it is first asked for, so that the server starts at once.</remarks>
public sealed class GameContent
{
    /// <summary>Folder of what players have of it too.</summary>
    public const string ForClients = "LocalResource.bundle";

    private readonly Lazy<Dictionary<string, Table>> _tables;
    private readonly Lazy<Dictionary<string, WarriorData>> _units;

    public Deployment Deployment { get; }

    /// <summary>Update packs must have been made for it.</summary>
    public string Build { get; init; } = "";

    /// <summary>The scripted battle before a new role is named comes with the content or not at all.</summary>
    public bool HasPrologue { get; set; }

    /// <summary>The lines of a list of names in a language.</summary>
    public Func<string, string, string[]> Names { get; init; } = (_, _) => [];

    public GameContent(Deployment deployment, Func<IEnumerable<ResRoot>> tables, Func<WarriorDataDict> units)
    {
        Deployment = deployment;
        _tables = new(() =>
            tables()
                .SelectMany(root => root.fileNames.Zip(root.files))
                .ToDictionary(t => t.First, t => new Table(t.First, t.Second))
        );
        _units = new(() => units().wdData.ToDictionary(u => u.warriorName));
    }

    /// <param name="directory">What the content compiler wrote.</param>
    public static GameContent Open(string directory)
    {
        string client = Path.Combine(directory, ForClients),
            tables = Path.Combine(client, "ResTable");
        string deploymentFile = Path.Combine(client, "config", Deployment.FileName);
        if (!File.Exists(deploymentFile))
            throw new FileNotFoundException($"{directory} holds no compiled content: {deploymentFile} is missing.");
        var deployment = Deployment.Parse(File.ReadAllText(deploymentFile));
        byte[] key = TableFile.Key(deployment.TablePassPhrase);
        T Read<T>(string file) => TableFile.Read<T>(File.ReadAllBytes(file), key);
        string units = Path.Combine(tables, "allWarrior.res");
        return new(
            deployment,
            () =>
                [
                    Read<ResRoot>(Path.Combine(tables, "resRoot.res")),
                    Read<ResRoot>(Path.Combine(directory, "server", "resRoot.res")),
                ],
            () => File.Exists(units) ? Read<WarriorDataDict>(units) : new()
        )
        {
            Build = BuildMark.In(client),
            HasPrologue = File.Exists(Path.Combine(tables, "spec5.res")),
            Names = ReadNames,
        };

        string[] ReadNames(string list, string language)
        {
            string file = Path.Combine(directory, "Resources", "names", list);
            return File.ReadAllLines(File.Exists($"{file}.{language}.txt") ? $"{file}.{language}.txt" : $"{file}.txt");
        }
    }

    /// <exception cref="InvalidDataException">The content has no such table.</exception>
    public Table this[string table] =>
        _tables.Value.GetValueOrDefault(table) ?? throw new InvalidDataException($"No table \"{table}\".");

    public WarriorData? Unit(string name) => _units.Value.GetValueOrDefault(name);

    /// <summary>The cell in that language when it names a text, else the cell itself.</summary>
    public string Text(string cell, string language) =>
        cell.StartsWith("local_", StringComparison.Ordinal) && this["localization"].Find(cell) is { } row ? row[language] : cell;
}
