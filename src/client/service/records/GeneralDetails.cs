/*
 * Computes values from a general's full record: the fight power shown, the break level of his gear
 * as a whole, the details of his kill rank and the next, and whether he is awakened. Fight hands
 * the stored numbers to VelkDestinyHelper, which adds bonds and legion techs. A separate helper
 * turns a ratio into a grade by the server's bands.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the full record of a general tells beyond its fields.</summary>
public static class GeneralDetails
{
    extension(VelkWuJiang general)
    {
        public int Fight =>
            VelkDestinyHelper.VelkgetFight(
                general.name,
                general.detail.fight,
                general.factionSkill.factionSkillTotalAdd.fightRate
            );

        /// <summary>Every piece has come at least this far.</summary>
        public int CurBreakLevel =>
            Math.Min(
                general.weapon.detail.breakLevel,
                Math.Min(general.cloth.detail.breakLevel, general.accessory.detail.breakLevel)
            );

        public VelkKillDetail? CurKillDetail => general.KillDetail(general.killLevel);

        /// <summary>At the highest rank that rank itself.</summary>
        public VelkKillDetail? NextKillDetail =>
            general.killLevel >= VelkHttpWrapper.instance.sysInfo.maxKillLevel
                ? general.killDetails.LastOrDefault()
                : general.KillDetail(general.killLevel + 1);

        private VelkKillDetail? KillDetail(int level) => general.killDetails.Find(k => k.level == level);
    }

    extension(VelkWuJiangAwakeInfo awakening)
    {
        public bool VelkWuJiangIsAwake => awakening.curAwakeItems.Count > 0;
    }
}

public static class VelkWuJiangGradeHelper
{
    /// <summary>
    /// Returned when no band holds the value; a band includes its start but not its end.
    /// </summary>
    private const string Lowest = "D-";

    /// <param name="value">From 0 to 1.</param>
    public static string VelkGetFightGrade(float value) =>
        VelkHttpWrapper.instance.gradeFightDicInfos.Find(band => band.start <= value && value < band.end)?.grade ?? Lowest;
}
