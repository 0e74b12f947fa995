/*
 * Raises a general's talent one level at a time for gold, and turns the level into battle bonuses
 * and texts for the client. Only the level is kept on the general; the rows of srv_talent, keyed
 * by level, hold the price, the break level asked for and the gains. Learn reads the row above the
 * current level and pays before it raises the number, Bonus adds the gains of the current row, and
 * Describe shows the current row beside the next.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The talent of a general's faction, which each of them learns for himself, for gold.</summary>
public sealed class FactionTalentFeature : IFeature
{
    private const int Done = 0,
        NoGold = 1,
        AtTheTop = 2,
        Closed = 3,
        BreakTooLow = 4;

    private static readonly string[] talents = ["tianfu_wei", "tianfu_shu", "tianfu_wu", "tianfu_qun"];

    public void Map(Router router) => router.Map<WuJiangTalentLevelUpReq, WuJiangTalentLevelUpResp>("levelUpFactionSkill", Learn);

    /// <summary>
    /// The client is told the break level that row 1 asks for, so that row has to exist.
    /// </summary>
    public void Load(Call c, VelkMainPBRespExt main) => main.sysInfo!.unLockFactionSkill = Level(c, 1)!.Value.Int("break");

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        if (general.Talent == 0)
            return;
        var gains = Gains(owner, general.Talent);
        bonus.Rated.LifePercent += gains.lifePro;
        bonus.Rated.AttackPercent += gains.hurtPro;
        bonus.Rated.CritDefense += gains.defCrit;
        bonus.PowerPercent += gains.fightRate;
    }

    public void Describe(Call c, GeneralState general, VelkWuJiang detail)
    {
        // Null at the top level. The price is then 0, and comparing with a null break level gives
        // false, so nextLvIsOpen is false there too.
        var next = Level(c, general.Talent + 1);
        detail.factionSkill = new()
        {
            factionSkillName = talents[detail.county],
            currentLevel = general.Talent,
            lvUpConsumeGold = next?.Int("gold") ?? 0,
            isMaxLevel = next == null,
            nextLvIsOpen = general.BreakLevel >= next?.Int("break"),
            lvuplimitDes = next is { } row
                ? Words(general.BreakLevel >= row.Int("break") ? "met" : "unmet", row.Int("break"), general.BreakLevel)
                : "",
            allLevelDes = general.Talent == 0 ? Words("asleep") : GainsText(general.Talent),
            effectDesc = next == null ? "" : GainsText(general.Talent + 1),
            factionSkillTotalAdd = Gains(c, general.Talent),
        };

        string GainsText(int level)
        {
            var gains = Gains(c, level);
            return Words("gains", gains.lifePro, gains.defCrit);
        }

        string Words(string key, params object[] values) =>
            string.Format(c.Text(c.Rules.Data["srv_talenttext"][key]["text"]), values);
    }

    public static FactionSkillAttr Gains(Call c, int level) =>
        Level(c, level) is { } row
            ? new()
            {
                lifePro = row.Int("percent"),
                hurtPro = row.Int("percent"),
                defCrit = row.Int("critDefense"),
                fightRate = row.Int("percent"),
            }
            : new();

    private static Table.Row? Level(Call c, int level) => c.Rules.Data["srv_talent"].Find($"{level}");

    private static WuJiangTalentLevelUpResp Learn(Call c, WuJiangTalentLevelUpReq request)
    {
        var general = c.Owned(request.wuJiangName);
        // Gold is taken in the last test, so a refusal for any earlier cause costs nothing. A
        // general with talent 3 is measured against row 4.
        int status =
            !c.IsUnlocked("skills") ? Closed
            : Level(c, general.Talent + 1) is not { } next ? AtTheTop
            : general.BreakLevel < next.Int("break") ? BreakTooLow
            : !c.Take(Purse.Gold, next.Int("gold")) ? NoGold
            : Done;
        if (status == Done)
            general.Talent++;
        return new()
        {
            status = status,
            playerInfo = c.PlayerInfo(),
            wuJiangDetails = [c.Detail(general)],
        };
    }
}
