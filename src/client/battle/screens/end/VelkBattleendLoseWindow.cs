using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// After a defeat: a tile for each way in which generals grow, with how far those who fought have come on it. The shortest bar
/// tells what to do next.
/// </summary>
public sealed class VelkBattleendLoseWindow : CachedBehaviour
{
    private const int TilesInLine = 3;
    private const float FarBehind = 0.6f,
        TileStep = 230,
        FirstTile = -285,
        UpperLine = -30,
        LowerLine = -140;

    private SceneObject banner = null!,
        goLevelUp = null!,
        goEquipUp = null!,
        goWeaponUp = null!,
        goStarUp = null!,
        goSkillUp = null!,
        goFightSoul = null!;
    private List<WuJiangBase> wuJiangs = [];

    public bool TwoLine { get; set; }

    /// <summary>No bar can be raised before the player gains a level.</summary>
    public bool FullyGrown { get; private set; }

    public SceneObject ReportButton => Field<SceneObject>("report");

    /// <summary>The way on which those who fought are so far behind that no right moment would have won the fight.</summary>
    public SceneObject? Neglected =>
        wuJiangs.Count == 0 ? null : Array.Find([goLevelUp, goEquipUp], tile => tile.ActiveSelf && BarOf(tile) < FarBehind);

    /// <summary>The row of buttons.</summary>
    public SceneObject Ways => Field<SceneObject>("ways");

    private static int VelkPlayerLevel => Player.Level;

    protected override void Wake()
    {
        banner = Objects[0];
        goLevelUp = Objects[1];
        goEquipUp = Objects[2];
        goWeaponUp = Objects[3];
        goStarUp = Objects[4];
        goSkillUp = Objects[5];
        goFightSoul = Objects[6];
    }

    public void VelkBindValue(List<VelkHurtRecord> hurtRecords, bool twoLine)
    {
        VelkSetWuJiangs(hurtRecords);
        TwoLine = twoLine;
        VelkBindUpgrade();
    }

    /// <summary>What went wrong, where it is more than weakness.</summary>
    public void Explain(string reason) => Field<Label>("reason").Text = reason;

    /// <summary>What would have won this fight goes before any growth, and nothing points elsewhere.</summary>
    public void Teach(string lesson)
    {
        Explain(lesson);
        Field<SceneObject>("shortest").ActiveSelf = false;
    }

    /// <param name="tile">The way that he should take first.</param>
    /// <param name="reason">None when it is mere weakness.</param>
    public void SendTo(SceneObject tile, string? reason)
    {
        Explain(reason ?? Local("battleend_adviceWeak", tile.GetBelow<Label>()[1].Text));
        PointAt(tile);
    }

    public void HideAdvice() => Field<SceneObject>("advice").ActiveSelf = Field<SceneObject>("noAdvice").ActiveSelf = false;

    public void VelkDoShowUI() => VelkLoseEffect();

    public void VelkLoseEffect() => Start(loseLogoEffect());

    private void VelkSetWuJiangs(List<VelkHurtRecord> hurtRecords)
    {
        var names = hurtRecords.SelectMany(record => record.myHurts).Select(hurt => hurt.wuJiangName).Distinct();
        wuJiangs = [.. names.Select(Session.VelkGetWuJiang).OfType<WuJiangBase>()];
    }

    private void VelkBindUpgrade()
    {
        List<SceneObject> shown = [];
        VelkBindObject(shown, goLevelUp, Features.Training, VelkLevelUpValue);
        VelkBindObject(shown, goEquipUp, Features.Gear, VelkEquipUpValue);
        VelkBindObject(shown, goWeaponUp, Features.GearBreak, VelkWeaponUpValue);
        VelkBindObject(shown, goStarUp, Features.StarUp, VelkStarUpValue);
        VelkBindObject(shown, goSkillUp, Features.Skills, VelkSkillUpValue);
        VelkBindObject(shown, goFightSoul, Features.FightSouls, VelkFightSoulValue);
        foreach (var (index, tile) in shown.Index())
            tile.LocalPosition = PlaceOf(index, shown.Count);
        Field<SceneObject>("advice").ActiveSelf = shown.Count > 0;
        Field<SceneObject>("noAdvice").ActiveSelf = shown.Count == 0;
        PointAtShortest(shown);
        Centre(shown);
    }

    private void PointAtShortest(List<SceneObject> tiles)
    {
        var shortest = tiles.MinBy(BarOf);
        FullyGrown = shortest != null && BarOf(shortest) >= 1;
        Field<SceneObject>("shortest").ActiveSelf = shortest != null && !FullyGrown;
        if (shortest != null)
            PointAt(shortest);
    }

    private static float BarOf(SceneObject tile) => tile.GetBelow<Slider>()[0].Value;

    private void PointAt(SceneObject tile) =>
        Field<SceneObject>("shortest").LocalPosition = tile.LocalPosition + new Vector3(95, -40, 0);

    private static void VelkBindObject(List<SceneObject> shown, SceneObject tile, FeatureGate way, Func<float> ratio)
    {
        tile.ActiveSelf = way.IsOpen;
        if (!tile.ActiveSelf)
            return;
        shown.Add(tile);
        var bar = tile.GetBelow<Slider>()[0];
        bar.Value = ratio();
        tile.GetBelow<Label>()[0].Text = FormattableString.Invariant($"{bar.Value * 100:0.#}%");
    }

    private Vector3 PlaceOf(int index, int count)
    {
        if (!TwoLine)
            return new(FirstTile + TileStep * (index - (count - 1) / 2f), UpperLine, 0);
        return new(FirstTile + TileStep * (index % TilesInLine), index < TilesInLine ? UpperLine : LowerLine, 0);
    }

    /// <summary>However many there are, their holder brings them to the middle of the panel.</summary>
    private static void Centre(List<SceneObject> tiles)
    {
        if (tiles.Count == 0)
            return;
        var places = tiles.ConvertAll(tile => tile.LocalPosition);
        tiles[0].Parent!.LocalPosition = -(places.Aggregate(Vector3.Min) + places.Aggregate(Vector3.Max)) / 2;
    }

    // How far a general has come on each way.
    public static double Levels(WuJiangBase g) => g.level;

    public static double GearLevels(WuJiangBase g) => g.weaponLevel + g.armLevel + g.accLevel;

    public static double GearBreaks(WuJiangBase g) => g.weaponBreakLevel + g.armBreakLevel + g.accBreakLevel;

    public static double Stars(WuJiangBase g) => g.star;

    /// <summary>The average of those that he has learnt. The others come with his gear's breakthroughs.</summary>
    public static double SkillLevels(WuJiangBase g)
    {
        var rules = Session.VelkSysInfo;
        int[] opening = [rules.unlockSkill0, rules.unlockSkill1, rules.unlockSkill2];
        int[] levels = [g.skill0Level, g.skill1Level, g.skill2Level];
        return levels.Where((_, skill) => g.breakLevel >= opening[skill]).DefaultIfEmpty().Average();
    }

    public static double Souls(WuJiangBase g) => g.fightSoulExp;

    /// <summary>Who has come least far of those who fought.</summary>
    public WuJiangBase? Last(Func<WuJiangBase, double> growth) => wuJiangs.MinBy(growth);

    private float VelkLevelUpValue() => Reached(Levels, VelkPlayerLevel);

    private float VelkEquipUpValue() => Reached(GearLevels, 3 * VelkPlayerLevel);

    private float VelkWeaponUpValue() =>
        Reached(GearBreaks, 3 * VelkBreakUpUnlockLevelTbl.VelkgetCurrentMaxBreakLevel(VelkPlayerLevel));

    private static double Way => (double)VelkPlayerLevel / Session.VelkSysInfo.maxWuJiangLevel;

    private float VelkStarUpValue() => Average(g => GrowthPace.Stars(g.star, Way));

    private float VelkSkillUpValue() => Reached(SkillLevels, VelkPlayerLevel);

    private float VelkFightSoulValue()
    {
        var rules = Session.VelkSysInfo;
        int[] slots =
        [
            rules.fightSoul0Level,
            rules.fightSoul1Level,
            rules.fightSoul2Level,
            rules.fightSoul3Level,
            rules.fightSoul4Level,
        ];
        int open = Array.FindLastIndex(slots, level => VelkPlayerLevel >= level) + 1;
        int[] needs = [.. ResTableContainer.GetTable("zhanhun")!.GetCol("purple")!.Select(int.Parse)];
        int epicExp = ResTableFullNameWrapper.GetIntItem(
            VelkFightSoulTbl.tbl,
            VelkFightSoulTbl.GetKey(FightSoulType.FightSoulType_Jin, FightSoulStar.FightSoulStar_Purple),
            VelkFightSoulTbl.eatAddVal
        );
        return Average(g => GrowthPace.Souls(g.fightSoulExp, open, epicExp, needs, Way));
    }

    private float Average(Func<WuJiangBase, double> share) => (float)wuJiangs.Select(share).DefaultIfEmpty().Average();

    /// <summary>What the generals have, of the most that each of them could have by now.</summary>
    private float Reached(Func<WuJiangBase, double> has, int most) =>
        most * wuJiangs.Count > 0 ? (float)(wuJiangs.Sum(has) / (most * wuJiangs.Count)) : 0;

    // The torn banner drops onto its pole and swings out.
    private IEnumerator loseLogoEffect() =>
        Utils.TimeLerp01(
            0.8f,
            true,
            part => banner.LocalAngles = new(0, 0, 7 * (1 - part) * MathF.Cos(part * 2 * MathF.Tau)),
            true
        );
}
