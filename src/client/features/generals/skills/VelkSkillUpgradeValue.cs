/*
 * Turns the rows of a skill table into lines of text whose numbers follow the skill's level.
 * LinesOf reads each row through FromStr and groups the results by skill; Describe later joins the
 * lines of one skill, each made by formDesp. The parsed values aren't changed here, so one set of
 * lines serves every level.
 */
using System.Globalization;
using Banners.Client.LocalUtils;

namespace Banners.Client;

/// <summary>One line of what a skill does: a text with a number that grows with the skill's level.</summary>
public sealed class VelkSkillUpgradeValue
{
    private const int initialValueType_Normal = 0,
        initialValueType_BaiFen = 1;

    public string wuJiangSkill = "";
    public string effect = "";
    public int initialValueType;
    public float initialValue;
    public float initialUpgrade;
    public int additionalValue;
    public int additionalUpgrade;

    /// <summary>
    /// A percent sign in initialValue alone decides the unit: "12.5%" is kept as 12.5, and the sign
    /// is put back when the line is written. Additional values that can't be read count as 0, while
    /// the two initial ones must be numbers or Number throws.
    /// </summary>
    public static VelkSkillUpgradeValue FromStr(
        string wuJiangSkill,
        string effect,
        string initialValue,
        string initialUpgrade,
        string additionalValue,
        string additionalUpgrade
    ) =>
        new()
        {
            wuJiangSkill = wuJiangSkill,
            effect = effect,
            initialValueType = initialValue.Contains('%') ? initialValueType_BaiFen : initialValueType_Normal,
            initialValue = Number(initialValue),
            initialUpgrade = Number(initialUpgrade),
            additionalValue = Utils.TryParse(additionalValue, 0),
            additionalUpgrade = Utils.TryParse(additionalUpgrade, 0),
        };

    /// <summary>The lines of a whole table by their skills, each skill's in the table's order.</summary>
    public static Dictionary<string, List<VelkSkillUpgradeValue>> LinesOf(string table)
    {
        // A missing table gives no ids, and so an empty dictionary.
        var ids = ResTableContainer.GetTable(table)?.GetCol("id") ?? [];
        return ids.Select(Line).GroupBy(line => line.wuJiangSkill).ToDictionary(skill => skill.Key, skill => skill.ToList());

        VelkSkillUpgradeValue Line(string id)
        {
            string Cell(string column) => ResTableFullNameWrapper.GetItem(table, id, column);
            return FromStr(
                Cell("wujiangskill"),
                Cell("effect"),
                Cell("initialValue"),
                Cell("initialUpgrade"),
                Cell("additionalValue"),
                Cell("additionalUpgrade")
            );
        }
    }

    /// <summary>All lines of a skill, one below the other.</summary>
    public static string Describe(List<VelkSkillUpgradeValue>? lines, int level) =>
        string.Join('\n', (lines ?? []).Select(line => line.formDesp(level))).Trim();

    public string formDesp(int level)
    {
        // Level 1 has the initial value alone, each further level adds one step. Starting at 10%
        // with a step of 1.5, level 3 gives 13; with an additional 0 and step 5, extra is 10 and
        // the text gets "13%+10". Rounding keeps float noise out of it.
        float value = (float)Math.Round(initialValue + (level - 1) * initialUpgrade, 2);
        int extra = additionalValue + (level - 1) * additionalUpgrade;
        string unit = initialValueType == initialValueType_BaiFen ? "%" : "";
        // An extra below 1 is left out together with its plus sign.
        return string.Format(effect, value.ToString(CultureInfo.InvariantCulture) + unit + (extra < 1 ? "" : $"+{extra}"));
    }

    private static float Number(string text) => float.Parse(text.TrimEnd('%'), CultureInfo.InvariantCulture);
}
