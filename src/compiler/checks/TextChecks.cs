/*
 * Goes once through the interface texts in their order and reports keys that are doubled or can't
 * survive the language file, and texts that are empty, padded or don't fit each other. Each entry
 * is tested by itself, except that the keys seen so far are remembered.
 */
using Banners.Compiler.Tables;

namespace Banners.Compiler.Checks;

/// <summary>Tests the interface texts.</summary>
public sealed class TextChecks(Content content, Faults faults)
{
    public void Run()
    {
        var seen = new Dictionary<string, InterfaceTexts.Entry>();
        foreach (var entry in content.Texts.Entries)
        {
            void Fault(string column, string message) => faults.Add(entry.File, entry.Line, column, message);
            // The first entry keeps the key, so each later twin points back to it.
            if (!seen.TryAdd(entry.Key, entry))
                Fault("key", $"\"{entry.Key}\" stands already in {seen[entry.Key].File}:{seen[entry.Key].Line}");
            if (entry.Key != entry.Key.Trim() || entry.Key.StartsWith("//") || entry.Key.Contains('=') || entry.Key == "")
                Fault(
                    "key",
                    $"\"{entry.Key}\" cannot be a key: the language file drops empty ones, comments (//) and whatever follows \"=\""
                );
            foreach (var (column, text) in (ReadOnlySpan<(string, string)>)[("zh-hans", entry.Zh), ("en", entry.En)])
                if (text == "")
                    Fault(column, "is empty: players would read the key");
                else if (text != text.Trim())
                    Fault(column, "has blanks at its ends, which the language file drops");
            // The two languages are compared only when both are filled; an empty one has its fault
            // already.
            if (entry.Zh != "" && entry.En != "" && CellChecks.TextProblem(new(entry.Zh, entry.En)) is { } problem)
                Fault("en", problem);
        }
    }
}
