/*
 * Reads the horse table and turns a horse's separate fields into arrays of four, in one order that
 * the card and the grading share. Worth adds up the aptitudes that suit the kind of horse, and
 * Grade turns that sum into a letter.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkHorseTbl
{
    public const string tblName = "horse",
        horseName = "horseName",
        horseChName = "horseChName",
        atlasName = "atlasName",
        icon = "icon",
        color = "color",
        posType = "posType",
        posdesp = "posdesp",
        desp = "desc1";

    public static string Cell(string kind, string column) => ResTableFullNameWrapper.GetItem(tblName, kind, column);

    /// <summary>The whole horse, painted large.</summary>
    public static string Figure(string kind) => Cell(kind, "figure");

    /// <summary>
    /// The colour code opened at the front is closed by [-], so text put after the title keeps its
    /// own colour.
    /// </summary>
    public static string Title(string kind, bool isAwake) =>
        $"[{VelkStarHelper.VelkLabelColor}]{(isAwake ? Local("horseAwake") : "")}{Cell(kind, horseChName)}[-]";
}

/// <summary>Life, physical attack, magic attack and critical hits: whatever a horse has, it has of these four.</summary>
public static class HorseRecords
{
    /// <summary>
    /// Must run from high to low, because Grade takes the first bound that is reached: 6500 gives
    /// S. Below 1 none is reached and the grade is "".
    /// </summary>
    private static readonly (int From, string Letter)[] grades =
    [
        (8500, "SSS"),
        (7200, "SS"),
        (6000, "S"),
        (4000, "A"),
        (2400, "B"),
        (1, "C"),
    ];

    /// <summary>
    /// The arrays are built at each read, so writing into one does not change the horse. Their
    /// order must stay the same in all four, since callers pair them by index.
    /// </summary>
    extension(VelkHorseDetailPB horse)
    {
        public bool isEmpty() => string.IsNullOrEmpty(horse.horseName);

        public int[] Values => [horse.life, horse.phyHurt, horse.magHurt, horse.crit];

        public int[] AptitudeValues => [horse.lifeAptitude, horse.phyHurtAptitude, horse.magHurtAptitude, horse.critAptitude];

        public int[] MaxAptitudes =>
            [horse.lifeMaxAptitude, horse.phyHurtMaxAptitude, horse.magHurtMaxAptitude, horse.critMaxAptitude];

        public int[] TalentAptitudes =>
            [
                horse.talentAddLifeAptitude,
                horse.talentAddPhyHurtAptitude,
                horse.talentAddMagHurtAptitude,
                horse.talentAddCritAptitude,
            ];
    }

    /// <summary>The grade of a horse in the stall.</summary>
    public static string CaculateHorseQuality(VelkHorseItemVal? row) =>
        row?.horse is { } horse
            ? Grade(horse.horseName, horse.lifeAptitude, horse.phyHurtAptitude, horse.magHurtAptitude, horse.critAptitude)
            : "";

    /// <summary>By what a horse of this kind has of use.</summary>
    public static string Grade(string kind, params int[] aptitudes) =>
        grades.FirstOrDefault(grade => Worth(kind, aptitudes) >= grade.From).Letter ?? "";

    /// <summary>Its aptitudes together. Of the attacks it counts the one that suits the kind of horse.</summary>
    public static int Worth(string kind, params int[] aptitudes)
    {
        string use = VelkHorseTbl.Cell(kind, VelkHorseTbl.posType);
        if (use == "")
            Log.Info("战马表PosType列 未填值");
        // An unfilled, unreadable or negative posType, or a number of aptitudes other than four,
        // gives 0 and so no grade.
        if (!int.TryParse(use, out int posType) || posType < 0 || aptitudes is not [var life, var physical, var magic, var crit])
            return 0;
        // With life 1000, physical 2000, magic 500 and critical 1000, a posType of 0 gives 4000,
        // an A; 1 gives 2500 and 2 gives 3250, both a B.
        int attack = posType switch
        {
            0 => physical,
            1 => magic,
            _ => (physical + magic) / 2,
        };
        return life + attack + crit;
    }
}
