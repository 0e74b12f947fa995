namespace Banners.Compiler.Tables;

/// <summary>Reads all table files and writes out their templates.</summary>
public sealed class TableReader(string root, Schema schema, Faults faults)
{
    private const string Folder = "tables";
    private readonly SortedDictionary<string, Table> _tables = new(StringComparer.Ordinal);
    private List<Template> _generals = [];

    public SortedDictionary<string, Table> ReadAll()
    {
        string folder = Path.Combine(root, Folder);
        string[] names = Directory.Exists(folder)
            ? [.. Directory.GetFiles(folder, "*.tsv").Select(f => Path.GetFileNameWithoutExtension(f)).Order(StringComparer.Ordinal)]
            : [];
        // Generals and jobs come first: templates need them.
        foreach (string first in (string[])["actor", "job"])
            if (names.Contains(first)) Read(first, first, null);
        if (_tables.TryGetValue("actor", out var actor))
            _generals = [.. actor.Rows.Where(r => IsGeneral(actor, r)).Select(r => Template.ForGeneral(actor, r))];

        foreach (string name in names.Where(n => !_tables.ContainsKey(n) && !Template.Uses(n))) Read(name, name, null);
        foreach (string name in names.Where(Template.Uses)) ReadForJobs(name);
        foreach (var table in schema.Tables.Where(t => !t.Many && !_tables.ContainsKey(t.Name)))
            _tables[table.Name] = Empty(table);
        return _tables;
    }

    /// <summary>Units like the bosses and the unseen strategists have no stars of their own: nobody can win them.</summary>
    public static bool IsGeneral(Table actor, Row row) => row.Key.StartsWith("wujiang_") && actor.Get(row, "initialstar") != "";

    /// <summary>One table for every job that fights; doors and other things have no states.</summary>
    private void ReadForJobs(string name)
    {
        if (!_tables.TryGetValue("job", out var jobs)) return;
        foreach (var job in jobs.Rows.Where(r => jobs.Get(r, "atk1StartF") != ""))
        {
            var template = Template.ForRow(jobs, job);
            string table = template.Fill(new(name, ""), out _).Zh;
            if (!_tables.ContainsKey(table)) Read(name, table, template);
        }
    }

    private static Table Empty(TableSchema table)
    {
        var columns = table.Columns.Where(c => !c.Many).ToList();
        return new(table.Name, "", columns, [.. columns.Select(c => c.Name)]);
    }

    private void Read(string fileName, string tableName, Template? template)
    {
        string file = $"{Folder}/{fileName}.tsv";
        if (schema.Find(tableName) is not { } tableSchema)
        {
            faults.Add(file, 1, "", $"{Schema.File} knows no table \"{tableName}\"");
            return;
        }
        var source = Tsv.Read(root, file, faults);
        var table = Layout(tableName, tableSchema, source);
        int[] zh = [.. table.ColumnNames.Select(source.Column)];
        int[] en = [.. table.ColumnNames.Select(n => source.Column(n + "@en"))];
        var written = new HashSet<string>(zh[0] < 0 ? [] : source.Lines.Select(l => l.Cells[zh[0]]));
        foreach (var line in source.Lines)
        {
            var cells = new Cell[zh.Length];
            for (int c = 0; c < cells.Length; c++)
                cells[c] = new(zh[c] < 0 ? "" : line.Cells[zh[c]], en[c] < 0 ? "" : line.Cells[en[c]]);
            if (template != null) cells = Fill(template, cells, table, line.Number);
            if (!Template.Uses(cells[0].Zh)) table.Rows.Add(new(line.Number, cells));
            else
                foreach (var general in _generals)
                {
                    var filled = Fill(general, cells, table, line.Number);
                    if (!written.Contains(filled[0].Zh)) table.Rows.Add(new(line.Number, filled));
                }
        }
        _tables[tableName] = table;
    }

    private Cell[] Fill(Template template, Cell[] cells, Table table, int line)
    {
        var filled = new Cell[cells.Length];
        for (int c = 0; c < cells.Length; c++)
        {
            filled[c] = template.Fill(cells[c], out string? unknown);
            if (unknown != null) faults.Add(table.File, line, table.ColumnNames[c], $"nothing is called {unknown} here");
        }
        return filled;
    }

    /// <summary>The columns of the schema in their order; a repeated one as often as the file has it.</summary>
    private Table Layout(string name, TableSchema tableSchema, Tsv source)
    {
        var columns = new List<Column>();
        var names = new List<string>();
        foreach (var column in tableSchema.Columns)
            foreach (string written in column.Many ? source.Columns.Where(c => column.Matches(c) && !c.Contains('@')) : [column.Name])
            {
                columns.Add(column);
                names.Add(written);
            }
        for (int i = 0; i < source.Columns.Length; i++)
        {
            string written = source.Columns[i];
            string plain = written.EndsWith("@en") ? written[..^3] : written;
            int known = names.IndexOf(plain);
            if (known < 0) faults.Add(source.File, 1, written, $"table {name} has no such column");
            else if (written != plain && columns[known].Type is not (CellType.text or CellType.talker))
                faults.Add(source.File, 1, written, "only texts have two languages");
            if (Array.IndexOf(source.Columns, written) < i) faults.Add(source.File, 1, written, "stands twice");
        }
        if (source.Columns.FirstOrDefault() != names[0]) faults.Add(source.File, 1, "", $"the first column must be the key \"{names[0]}\"");
        foreach (var column in columns.Where(c => c.Required && !c.Many && source.Column(c.Name) < 0))
            faults.Add(source.File, 1, column.Name, "this column is missing");
        return new(name, source.File, columns, names);
    }
}
