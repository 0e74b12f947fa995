/*
 * Turns a table row into a window call, looking its cells up afresh at each use.
 */
namespace Banners.Client;

/// <summary>Where a go button leads, as a row of table DailyTask or target_task says.</summary>
public readonly record struct TaskLink(string Table, string Row)
{
    public string Window => Cell("uiStr");
    public bool Before3D => Says("before3d");
    /// <summary>
    /// Null parameters are dropped, so a lone param2 becomes the first argument.
    /// </summary>
    public WindowCall Target => new(Window, [.. new[] { Parameter("param1"), Parameter("param2") }.OfType<object>()]);

    public bool Says(string column) => Cell(column) == "1";

    public string Cell(string column) => ResTableFullNameWrapper.GetItem(Table, Row, column).Trim();

    /// <summary>
    /// "12" stays text under type "" or "0" and becomes an int under "1"; other types give null.
    /// </summary>
    private object? Parameter(string column) =>
        (Cell(column), Cell($"{column}Type")) switch
        {
            ("", _) => null,
            (var text, "" or "0") => text,
            (var number, "1") => int.Parse(number),
            _ => null,
        };
}
