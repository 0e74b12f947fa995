using Banners.Compiler.Tables;
using Banners.Messages;

namespace Banners.Compiler.Output;

/// <summary>Turns the tables into the form that the game loads, with every text moved to table "localization".</summary>
public sealed class TableWriter(Content content)
{
    public static readonly string[] Languages = ["zh-hans", "en"];

    /// <summary>Tables that only the server reads; the client's package leaves them out.</summary>
    public const string ServerTables = "srv_";

    private readonly SortedDictionary<string, Cell> _texts = new(StringComparer.Ordinal);

    public (ResRoot Client, ResRoot Server) Write()
    {
        var client = new SortedDictionary<string, ResFile>(StringComparer.Ordinal);
        var server = new SortedDictionary<string, ResFile>(StringComparer.Ordinal);
        foreach (var table in content.Tables.Values)
            (table.Name.StartsWith(ServerTables) ? server : client)[table.Name] = Write(table);
        client["localization"] = Localization();
        return (Root(client), Root(server));
    }

    private static ResRoot Root(SortedDictionary<string, ResFile> tables) =>
        new() { fileNames = [.. tables.Keys], files = [.. tables.Values] };

    private ResFile Write(Table table)
    {
        var file = new ResFile();
        foreach (string name in table.ColumnNames)
            file.items.Add(new() { key = name });
        foreach (var row in table.Rows)
        // A row that is looked up by what the player reads stands there once for each language.
        foreach (string key in row.Cells[0].En is "" ? [row.Key] : new[] { row.Key, row.Cells[0].En }.Distinct())
        {
            file.items[0].value.Add(key);
            for (int c = 1; c < row.Cells.Length; c++)
                file.items[c].value.Add(Write(table, row, c));
        }
        return file;
    }

    private string Write(Table table, Row row, int column)
    {
        var cell = row.Cells[column];
        switch (table.Columns[column].Type)
        {
            case CellType.talker when cell.En == "":
                return cell.Zh;
            case CellType.text or CellType.talker:
                return Text($"local_{table.Name}_{row.Key}_{table.ColumnNames[column]}", cell);
            // Greetings are found by the speaker's title as the player reads it.
            case CellType.speaker when cell.Zh == "default":
                var text = content.Texts.Find("default");
                return Text("local_ui_default", new(text?.Zh ?? "default", text?.En ?? ""));
            case CellType.speaker:
                var actor = content["actor"];
                return actor.Find(cell.Zh) is { } general ? Write(actor, general, actor.ColumnNames.IndexOf("title")) : cell.Zh;
            default:
                return cell.Zh;
        }
    }

    /// <summary>The key of a text in two languages, or the text itself when both read the same.</summary>
    private string Text(string key, Cell text)
    {
        text = new(text.Zh.Replace("\\n", "\n"), text.En.Replace("\\n", "\n"));
        if (text.En == "" || text.En == text.Zh)
            return text.Zh;
        _texts[key] = text;
        return key;
    }

    private ResFile Localization()
    {
        string[] columns = ["key", "value", "base64", .. Languages];
        var file = new ResFile();
        foreach (string column in columns)
            file.items.Add(new() { key = column });
        foreach (var (key, text) in _texts)
        {
            string[] cells = [key, "", "", text.Zh, text.En];
            for (int c = 0; c < cells.Length; c++)
                file.items[c].value.Add(cells[c]);
        }
        return file;
    }
}
