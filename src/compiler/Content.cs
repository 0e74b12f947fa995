/*
 * Loads the content in a fixed order, schema, tables, texts, and completes it before any check
 * sees it.
 */
using Banners.Compiler.Tables;

namespace Banners.Compiler;

/// <summary>The tables and interface texts of one content directory.</summary>
public sealed class Content
{
    public required string Root { get; init; }
    public required Schema Schema { get; init; }
    public required SortedDictionary<string, Table> Tables { get; init; }
    public required InterfaceTexts Texts { get; init; }

    /// <summary>
    /// Throws KeyNotFoundException when there is no table of that name.
    /// </summary>
    public Table this[string table] => Tables[table];

    public static Content Read(string root, Faults faults)
    {
        var schema = Schema.Read(root, faults);
        var tables = new TableReader(root, schema, faults).ReadAll();
        Openings.Spread(tables);
        var texts = InterfaceTexts.Read(root, faults);
        // Needs tables and texts both loaded, and works on them in place before they are handed
        // out.
        new RuleNumbers(tables["srv_rule"], faults).FillIn(tables.Values, texts);
        return new()
        {
            Root = root,
            Schema = schema,
            Tables = tables,
            Texts = texts,
        };
    }
}
