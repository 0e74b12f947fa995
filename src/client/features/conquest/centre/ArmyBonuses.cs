/*
 * Turns the bonus fields of titles and state rows into text. The Of methods flatten a record into
 * name and value pairs in a fixed order, and the field names serve as row keys in the
 * ConquerPve_Team table. TextOf and Risen work on these pairs, so a new bonus needs an entry in Of
 * and a row in the table. Line picks the column "des" for a bonus in force and "des1" for one
 * still to come.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>A bonus that a promotion has raised. Its name is also the key of its text.</summary>
public sealed record VelkAttributeChange(string attrbuteName, int fromValue, int toValue);

/// <summary>Puts into words what titles and governors give to the whole army.</summary>
public static class ArmyBonuses
{
    private readonly record struct Bonus(string Name, int Value);

    /// <summary>
    /// Goes by the field's name alone, so a per cent bonus must carry "Percent" in it, with the
    /// capital P.
    /// </summary>
    public static bool IsPercent(string name) => name.Contains("Percent");

    public static string Percent(object value) => Local("conquerTeamAttributeValue", value);

    /// <summary>What a general's title gives, and the per cents that his next one will add.</summary>
    public static string TextOf(VelkWujiangTeamInfo general)
    {
        var title = general.wuJiangTeamAttribute!;
        var lines = Of(title).Where(bonus => bonus.Value >= 1).Select(bonus => Line(bonus, "des")).ToList();
        // Without a next title the present one is compared with itself: nothing has risen, and
        // neither coming bonuses nor a condition are added.
        var next = general.nextWuJiangTeamAttribute ?? title;
        var coming = Risen(title, next).FindAll(change => IsPercent(change.attrbuteName));
        // Writes the whole value under the next title, not the difference: a rise from 5 to 8 is
        // told as 8.
        lines.AddRange(coming.Select(change => Line(new(change.attrbuteName, change.toValue), "des1")));
        if (coming.Count > 0)
            lines.Add(Condition(next.titleSid));
        return string.Join('\n', lines);
    }

    /// <param name="tier">The highest title among the state's governors.</param>
    public static string TextOf(List<VelkStateAttribute> rows, int tier)
    {
        // With a tier of 2, a row for title 2 is written as in force, while one for title 3 gets
        // the other wording and the title it needs on the line below.
        var paragraphs = rows.SelectMany(row =>
            Of(row)
                .Where(bonus => bonus.Value >= 1)
                .Select(bonus => row.titleSid <= tier ? Line(bonus, "des") : $"{Line(bonus, "des1")}\n{Condition(row.titleSid)}")
        );
        return string.Join("\n\n", paragraphs);
    }

    /// <summary>
    /// Zip pairs the bonuses by position, which works because both sides come from the same Of. The
    /// floor of 0 drops values that only climb out of the negative: -1 to 0 is no rise, 0 to 3 is.
    /// </summary>
    public static List<VelkAttributeChange> Risen(VelkWuJiangTeamAttribute from, VelkWuJiangTeamAttribute to) =>
        [
            .. Of(from)
                .Zip(Of(to), (before, after) => new VelkAttributeChange(after.Name, before.Value, after.Value))
                .Where(change => change.toValue > Math.Max(0, change.fromValue)),
        ];

    private static string Line(Bonus bonus, string column) =>
        string.Format(ResTableFullNameWrapper.GetItem("ConquerPve_Team", bonus.Name, column), bonus.Value);

    private static string Condition(int title) =>
        Local("conquerstate_unlockTitle", $"{ConquestTables.Title(title, "titleName")} {ConquestTables.Title(title, "des")}");

    /// <summary>
    /// The order is that of the lines on screen, and it decides which rises the promotion window
    /// shows, as that has room for three. Renaming a field changes the key that is looked up.
    /// </summary>
    private static Bonus[] Of(VelkWuJiangTeamAttribute title) =>
        [
            new(nameof(title.teamPhyAtk), title.teamPhyAtk),
            new(nameof(title.teamMogAtk), title.teamMogAtk),
            new(nameof(title.teamHp), title.teamHp),
            new(nameof(title.teamHit), title.teamHit),
            new(nameof(title.teamDodge), title.teamDodge),
            new(nameof(title.teamCrit), title.teamCrit),
            new(nameof(title.teamPhyAtkPercent), title.teamPhyAtkPercent),
            new(nameof(title.teamMogAtkPercent), title.teamMogAtkPercent),
            new(nameof(title.teamHpPercent), title.teamHpPercent),
        ];

    private static Bonus[] Of(VelkStateAttribute row) =>
        [
            new(nameof(row.atkShu), row.atkShu),
            new(nameof(row.defShu), row.defShu),
            new(nameof(row.atkWei), row.atkWei),
            new(nameof(row.defWei), row.defWei),
            new(nameof(row.atkWu), row.atkWu),
            new(nameof(row.defWu), row.defWu),
            new(nameof(row.atkQun), row.atkQun),
            new(nameof(row.defQun), row.defQun),
            new(nameof(row.defBao), row.defBao),
        ];
}
