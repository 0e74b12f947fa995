using Banners.Messages;

namespace Banners.Server;

/// <summary>How near a general is to what the player's level allows: overall, then level, stars, gear, skills, souls, horse, feats.</summary>
public static class Grades
{
    private const int Lines = 8;

    public static List<GradeFightDicInfo> Bands(Call c) =>
        [
            .. c
                .Rules.Data["srv_grade"]
                .Rows.Select(row => new GradeFightDicInfo
                {
                    grade = row.Key,
                    start = (float)row.Number("start"),
                    end = (float)row.Number("end"),
                }),
        ];

    /// <summary>Which opens what each line after the first judges: nobody is judged by what he can't have yet.</summary>
    private static readonly string[] features = ["", "starup", "gear", "skills", "fightsouls", "horses", "kills"];

    public static List<GradeInfo> Of(Call owner, VelkWuJiang general)
    {
        int level = owner.Player.Level;
        double way = (double)level / owner.Rules.MaxLevel;
        VelkEquipment[] gear = [general.weapon, general.cloth, general.accessory];
        VelkSkill[] skills = [general.activeSkill, general.autoSkill1, general.autoSkill2];
        int breaks = Knows(owner, "gearbreak")
            ? owner.Rules.Data["breakupunlocklevel"].Rows.Count(row => row.Int("unlockLevel") <= level)
            : 0;
        int openSlots = owner.Rules.Data["srv_soulslot"].Rows.Count(slot => slot.Int("level") <= level);
        int epicExp = owner
            .Rules.Data["fightsoul"][$"{FightSoulType.FightSoulType_Jin}_{FightSoulStar.FightSoulStar_Purple}"]
            .Int("eatAddVal");
        var epicNeeds = owner.Rules.Data["zhanhun"].Rows.Select(row => row.Int("purple")).ToList();
        double[] shares =
        [
            Share(general.detail.level, level),
            GrowthPace.Stars(general.detail.star, way),
            gear.Average(piece => (Share(piece.detail.level, level) + Share(piece.detail.breakLevel, breaks)) / 2),
            skills.Average(skill => Share(skill.detail.level, level)),
            GrowthPace.Souls(general.fightSouls.Sum(slot => slot.soulItem.totalExp), openSlots, epicExp, epicNeeds, way),
            Share(general.horse.level, level),
            Share(general.killLevel, general.killDetails.Count * way),
        ];
        var grades = shares
            .Select((share, index) => new GradeInfo { type = 1 + index, percent = (float)(100 * share) })
            .Where((_, index) => features[index] == "" || Knows(owner, features[index]))
            .ToList();
        return [new() { percent = grades.Average(grade => grade.percent) }, .. grades];
    }

    /// <summary>For somebody who is lent all that he could have.</summary>
    public static List<GradeInfo> Perfect() =>
        [.. Enumerable.Range(0, Lines).Select(type => new GradeInfo { type = type, percent = 100 })];

    /// <summary>A rival wins no stages: what they open he has by his level.</summary>
    private static bool Knows(Call owner, string feature) =>
        owner.Player.IsRival ? owner.Player.Level >= owner.Rules.Unlock(feature).Level : owner.IsUnlocked(feature);

    private static double Share(double has, double allowed) => has >= allowed ? 1 : has / allowed;
}
