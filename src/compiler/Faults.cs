using Banners.Compiler.Tables;

namespace Banners.Compiler;

/// <summary>Something wrong in a source file, told where its author can find it.</summary>
public sealed record Fault(string File, int Line, string Column, string Message)
{
    public override string ToString() => $"{File}:{Line}{(Column == "" ? "" : " " + Column)}: {Message}";
}

/// <summary>Every fault of one run, and the notes on checks that could not be made.</summary>
public sealed class Faults
{
    private readonly HashSet<Fault> _faults = [];
    private readonly SortedSet<string> _notes = [];

    public int Count => _faults.Count;
    public IEnumerable<Fault> All =>
        _faults.OrderBy(f => f.File, StringComparer.Ordinal).ThenBy(f => f.Line).ThenBy(f => f.Column, StringComparer.Ordinal);
    public IEnumerable<string> Notes => _notes;

    public void Add(string file, int line, string column, string message) => _faults.Add(new(file, line, column, message));

    public void Add(Place place, string column, string message) => Add(place.File, place.Line, column, message);

    public void Note(string note) => _notes.Add(note);
}
