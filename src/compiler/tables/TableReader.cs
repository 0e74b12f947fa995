/*
 * Turns the table files of all areas into finished tables with the words in braces replaced.
 * ReadAll sets the order: table job, the generals' templates that need it, plain tables, tables
 * with braces in their file name, and empty ones for what the schema names and no file gives. For
 * each table Read fixes the columns with Layout, checks every source and lets AddRows make the
 * rows. The methods share _tables, _generals and _places; CheckGenerals comes last, since it
 * judges by what the others have asked for.
 */
using Banners.Compiler.Checks;

namespace Banners.Compiler.Tables;

/// <summary>Reads all table files and writes out their templates. Files of one name in several areas make one table.</summary>
public sealed class TableReader(string root, Schema schema, Faults faults)
{
    private readonly ILookup<string, string> _files = Areas
        .Files(root, "tables", "*.tsv")
        .ToLookup(file => Path.GetFileNameWithoutExtension(file));
    private readonly SortedDictionary<string, Table> _tables = new(StringComparer.Ordinal);
    /// <summary>
    /// Still empty while table job is read, so that table gets no rows from generals.
    /// </summary>
    private List<Template> _generals = [];

    /// <summary>Tables with a place for the generals' own rows.</summary>
    private readonly HashSet<string> _places = [];

    public SortedDictionary<string, Table> ReadAll()
    {
        // Sorted, so that tables are read and faults added in an order that does not depend on how
        // the files were found.
        string[] names = [.. _files.Select(files => files.Key).Order(StringComparer.Ordinal)];
        // Jobs come first: the generals' templates need them.
        if (names.Contains("job"))
            Read("job", "job", null);
        var jobs = _tables.GetValueOrDefault("job");
        _generals = [.. GeneralFile.ReadAll(root, faults).Select(general => Template.ForGeneral(general, jobs))];

        // Table job is there already and is passed over. Names with braces wait, because
        // ReadForJobs must know which tables have a file of their own.
        foreach (string name in names.Where(n => !_tables.ContainsKey(n) && !Template.Uses(n)))
            Read(name, name, null);
        foreach (string name in names.Where(Template.Uses))
            ReadForJobs(name);
        // Patterns with a star are left out: without a file there is no name to give them.
        foreach (var table in schema.Tables.Where(t => !t.Many && !_tables.ContainsKey(t.Name)))
            _tables[table.Name] = Empty(table);
        CheckGenerals();
        return _tables;
    }

    /// <summary>What a general's file says and nobody reads is misspelt.</summary>
    private void CheckGenerals()
    {
        foreach (var general in _generals)
        {
            // A word counts as asked once Template.Fill has met it in any cell, so this is only
            // true after all tables are read. Only asked words have their text checked.
            foreach (var line in general.General!.Words)
                if (!general.WasAsked(line.Cells[0]))
                    faults.Add(general.General.Path, line.Number, line.Cells[0], "no table asks for this word");
                else if (CellChecks.TextProblem(new(line.Cells[1], line.Cells[2])) is { } problem)
                    faults.Add(general.General.Path, line.Number, line.Cells[0], problem);
            foreach (var (table, rows) in general.General.Rows)
                if (!_places.Contains(table))
                    faults.Add(
                        rows.File,
                        rows.Heading - 1,
                        "",
                        $"no file of a table {table} has the line {GeneralFile.RowsHere}"
                    );
        }
    }

    /// <summary>Units like the bosses and the unseen strategists have no stars of their own: nobody can win them.</summary>
    public static bool IsGeneral(Table actor, Row row) => row.Key.StartsWith("wujiang_") && actor.Get(row, "initialstar") != "";

    /// <summary>One table for every job that fights; doors and other things have no states.</summary>
    private void ReadForJobs(string name)
    {
        if (!_tables.TryGetValue("job", out var jobs))
            return;
        foreach (var job in jobs.Rows.Where(r => jobs.Get(r, "atk1StartF") != ""))
        {
            var template = Template.ForRow(jobs, job);
            // The file name is filled like a cell: with "a" in the job's column "id", "{id}_state"
            // becomes table "a_state".
            string table = template.Fill(new(name, ""), out _).Zh;
            // A table with a plain file wins over the template, and so does an earlier job that
            // gives the same name.
            if (!_tables.ContainsKey(table))
                Read(name, table, template);
        }
    }

    private static Table Empty(TableSchema table)
    {
        // A repeated column gets its names from the headings of files, and here there are none.
        var columns = table.Columns.Where(c => !c.Many).ToList();
        return new(table.Name, "", columns, [.. columns.Select(c => c.Name)]);
    }

    private void Read(string fileName, string tableName, Template? template)
    {
        // Looked up by the finished table name and not by the file name, which may still have
        // braces in it.
        if (schema.Find(tableName) is not { } tableSchema)
        {
            faults.Add(_files[fileName].First(), 1, "", $"{Schema.File} knows no table \"{tableName}\"");
            return;
        }
        // The generals' own rows for this table are gathered now, so that Layout also sees
        // repeated columns that only they have. OfType drops the generals without such rows.
        List<Tsv> sources = [.. _files[fileName].Select(file => Tsv.Read(root, file, faults))],
            own = [.. _generals.Select(general => general.General!.Rows.GetValueOrDefault(tableName)).OfType<Tsv>()];
        var table = Layout(tableName, tableSchema, [.. sources, .. own]);
        // Collected from all files before any row is made, so a line of its own wins even when it
        // stands after the template or in another area's file.
        var written = sources.SelectMany(source => source.Lines).Select(line => line.Cells[0]).ToHashSet();
        foreach (var source in sources.Concat(own))
            CheckColumns(table, source);
        // The generals' own rows are not added here: AddRows puts them in where a file has the
        // line for them.
        foreach (var source in sources)
            AddRows(table, source, template, written);
        _tables[tableName] = table;
    }

    /// <param name="written">Keys that have a line of their own: it wins over a template for all generals.</param>
    private void AddRows(Table table, Tsv source, Template? template, HashSet<string> written)
    {
        // Places of the table's columns in this source, -1 where it lacks one. Each file may order
        // its columns differently, so this is worked out for each source.
        int[] zh = [.. table.ColumnNames.Select(source.Column)];
        int[] en = [.. table.ColumnNames.Select(n => source.Column(n + "@en"))];
        foreach (var line in source.Lines)
        {
            // The generals' rows go in at this very spot, in the order of _generals. Each is read
            // with its general as template, so braces in it take his words.
            if (line.Cells[0] == GeneralFile.RowsHere)
            {
                _places.Add(table.Name);
                foreach (var general in _generals)
                    if (general.General!.Rows.TryGetValue(table.Name, out var rows))
                        AddRows(table, rows, general, written);
                continue;
            }
            var cells = new Cell[zh.Length];
            for (int c = 0; c < cells.Length; c++)
                cells[c] = new(zh[c] < 0 ? "" : line.Cells[zh[c]], en[c] < 0 ? "" : line.Cells[en[c]]);
            var row = new Row(source.File, line.Number, cells);
            // Filled before the test below, which therefore sees the finished key.
            if (template != null)
                row = Fill(template, row, table);
            // The key alone decides whether a line is written out for generals.
            if (!Template.Uses(row.Key))
            {
                table.Rows.Add(row);
                continue;
            }
            // Only generals who know every word of the key, or for whom it has a usual value, get
            // a row: "{job80}_1" is for those of that job.
            var meant = _generals.FindAll(general => general.Knows(row.Key));
            if (meant.Count == 0)
                faults.Add(row.File, row.Line, table.ColumnNames[0], $"{row.Key} is no general");
            // The key must be filled before it can be compared: "{general}_5" becomes
            // "wujiang_a_5" for general "a" and is dropped if some file has that line itself.
            table.Rows.AddRange(
                meant.Select(general => Fill(general, row, table)).Where(filled => !written.Contains(filled.Key))
            );
        }
    }

    private Row Fill(Template template, Row row, Table table)
    {
        // A new array, because the same row is filled again for the next general and must keep its
        // braces.
        var filled = new Cell[row.Cells.Length];
        for (int c = 0; c < filled.Length; c++)
        {
            filled[c] = template.Fill(row.Cells[c], out string? unknown);
            if (unknown == null)
                continue;
            // A word missing for a general is reported in his file, under that word; for a job's
            // template the fault goes to the line that asks.
            if (template.General is { } general)
                faults.Add(general.Path, 1, unknown, $"is missing: {row.File}:{row.Line} asks for it");
            else
                faults.Add(row.File, row.Line, table.ColumnNames[c], $"nothing is called {{{unknown}}} here");
        }
        var here = new Place(row.File, row.Line);
        // A job's row, or one from the general's own file, is placed at its own line in full, even
        // where a word came from another line.
        if (template.General is not { } whose || whose.Path == here.File)
            return row with { Cells = [.. filled.Select(cell => cell with { From = here })] };
        // What his words make wrong is mended in his file, the rest here.
        return new(whose.Path, 1, [.. filled.Select(cell => cell with { From = cell.From ?? here })]);
    }

    /// <summary>The columns of the schema in their order; a repeated one as often as the files have it.</summary>
    private static Table Layout(string name, TableSchema tableSchema, List<Tsv> sources)
    {
        var columns = new List<Column>();
        var names = new List<string>();
        // Headings with "@" belong to the column before the sign and get no place of their own.
        string[] headings = [.. sources.SelectMany(source => source.Columns).Where(c => !c.Contains('@')).Distinct()];
        // A plain column stands here even if no file has it; AddRows then leaves its cells empty.
        // A repeated one may come out with no name at all.
        foreach (var column in tableSchema.Columns)
        foreach (string written in column.Many ? headings.Where(column.Matches) : [column.Name])
        {
            columns.Add(column);
            names.Add(written);
        }
        return new(name, sources[0].File, columns, names);
    }

    private void CheckColumns(Table table, Tsv source)
    {
        var columns = table.Columns;
        var names = table.ColumnNames;
        for (int i = 0; i < source.Columns.Length; i++)
        {
            string written = source.Columns[i];
            // "title@en" is looked up as "title", since the schema knows only the plain name.
            string plain = written.EndsWith("@en") ? written[..^3] : written;
            int known = names.IndexOf(plain);
            if (known < 0)
                faults.Add(source.File, source.Heading, written, $"table {table.Name} has no such column");
            else if (written != plain && columns[known].Type is not (CellType.text or CellType.talker))
                faults.Add(source.File, source.Heading, written, "only texts have two languages");
            // IndexOf finds the first of equal names, so only the later ones are reported.
            if (Array.IndexOf(source.Columns, written) < i)
                faults.Add(source.File, source.Heading, written, "stands twice");
        }
        // AddRows and the set of written keys take the first cell of a line as its key without
        // looking at the heading.
        if (source.Columns.FirstOrDefault() != names[0])
            faults.Add(source.File, source.Heading, "", $"the first column must be the key \"{names[0]}\"");
        foreach (var column in columns.Where(c => c.Required && !c.Many && source.Column(c.Name) < 0))
            faults.Add(source.File, source.Heading, column.Name, "this column is missing");
    }
}
