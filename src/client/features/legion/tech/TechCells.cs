/*
 * Reads the legiontech table, works out what a tech shows and whether it can be researched, and
 * draws its list cells and payment buttons. VelkLegionTechTbl fetches columns by techType, and the
 * members added to VelkLegionTech join them with the tech's own record. Obstacle is the common
 * test: VelkLegionTechResearch greys its buttons by it, and it in turn asks VelkGetIsMoneyEnough
 * there. The list hands its LegionLevel to each cell, which needs it to decide on the lock.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkLegionTechTbl
{
    public const string tblName = "legiontech",
        Token_Key = "item_xiaohao_lingpaiyanjiu";

    private static string Cell(string techType, string column) => ResTableFullNameWrapper.GetItem(tblName, techType, column);

    public static void BindIcon(Sprite sprite, string techType) =>
        VelkAtlasHelper.VelkBindSprite(sprite, Cell(techType, "atlas"), Cell(techType, "icon"));

    public static int getFrame(string techType) => ResTableFullNameWrapper.GetIntItem(tblName, techType, "frame");

    public static string getUpIcon(string techType) => Cell(techType, "upicon");

    public static string getTechName(string techType) => Cell(techType, "techname");

    public static string getDesc(string techType) => Cell(techType, "desc");

    public static int getShowPercent(string techType) => Cell(techType, "showpercent") == "1" ? 1 : 0;

    /// <summary>
    /// A cell that can't be read as a number counts as 0. At 2.5 per level, level 4 adds 10.
    /// </summary>
    public static float getAddFight(string techType, int level) => level * Utils.TryParse(Cell(techType, "fightPerLevel"), 0f);
}

/// <summary>What the windows read from the records of techs.</summary>
public static class LegionTechRecords
{
    /// <summary>
    /// No entry in the package counts as 0 tokens.
    /// </summary>
    public static int TokensHeld => Session.VelkGetPackageItem(VelkLegionTechTbl.Token_Key)?.count ?? 0;

    public static void UpdateTech(this VelkLegionTechResp all, VelkLegionTech? tech) =>
        all.techs.Merge(tech, static each => each.techType);

    /// <summary>
    /// Obstacle answers with the first hindrance in a fixed order: legion level, count, the tech's
    /// own limit, the limit for the present legion, money. With 2 researches left, a count of 3
    /// gives NoCount even if money is short too. The money test looks at needVal once, whatever the
    /// count.
    /// </summary>
    extension(VelkLegionTech tech)
    {
        public string LevelText => tech.level < 1 ? "" : $"{tech.level}";

        // The cast comes before the division, so 30 of 120 gives 0.25 and not a whole number.
        public float Progress => (float)tech.exp / tech.needExp;

        /// <summary>A way that the server doesn't list has no researches left.</summary>
        public VelkLegionResearch Way(int researchType) =>
            tech.researchs.Find(way => way.researchType == researchType) ?? new() { researchType = researchType };

        // A percentage is held as a fraction: 0.125 becomes 12.5%, while a plain 12.34 becomes
        // 12.3. The invariant culture keeps the decimal point whatever the player's language.
        public string BonusText(double value) =>
            VelkLegionTechTbl.getShowPercent(tech.techType) == 1
                ? FormattableString.Invariant($"{Math.Round(value * 100, 1)}%")
                : FormattableString.Invariant($"{Math.Round(value, 1)}");

        /// <summary>The status that keeps so many researches from being made; null when nothing does.</summary>
        public int? Obstacle(int researchType, int count, int legionLevel) =>
            legionLevel < tech.needLegionLevel ? VelkLegionResearchStatus.LegionLevelTooLow
            : count < 1 || count > tech.Way(researchType).leaveCount ? VelkLegionResearchStatus.NoCount
            : tech.level >= tech.maxLevel ? VelkLegionResearchStatus.MaxTechLevel
            : tech.level >= tech.currentLegionMaxTechLevel ? VelkLegionResearchStatus.CurrentLegionMaxTechLevel
            : !VelkLegionTechResearch.VelkGetIsMoneyEnough(tech.Way(researchType)) ? VelkLegionResearchStatus.MoneyNotEnough
            : null;
    }
}

public sealed class VelkLegionTechList : VelkCheckedListBase<VelkLegionTech>
{
    public const string Cell = "ui_item_legiontech";

    public int LegionLevel { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionTechItem);

    protected override void VelkBindValue(VelkLegionTech val, SceneObject cell)
    {
        // Goes to the cell before the base binds it, because the item decides on its lock from
        // this level while it is bound; afterwards would be too late for that drawing.
        cell.Get<VelkLegionTechItem>()?.LegionLevel = LegionLevel;
        base.VelkBindValue(val, cell);
    }
}

/// <summary>The emblem of a tech; dark while the legion is too young for it.</summary>
public sealed class VelkLegionTechItem : VelkCheckedItemBase<VelkLegionTech>
{
    private Sprite icon = null!,
        frame = null!,
        upIcon = null!;
    private Label techName = null!,
        level = null!;
    private SceneObject lockIcon = null!;

    public int LegionLevel { get; set; }

    protected override void Wake()
    {
        checkObj = Objects[0];
        lockIcon = Objects[1];
        onDetailVelkClick = Clicks[0];
        icon = Sprites[0];
        frame = Sprites[1];
        upIcon = Sprites[2];
        techName = Labels[0];
        level = Labels[1];
    }

    protected override void VelkDoBindValue(VelkLegionTech val)
    {
        VelkLegionTechTbl.BindIcon(icon, val.techType);
        VelkStarHelper.VelkBindItemFrame(frame, VelkLegionTechTbl.getFrame(val.techType), false);
        upIcon.Name = VelkLegionTechTbl.getUpIcon(val.techType);
        techName.Text = VelkLegionTechTbl.getTechName(val.techType);
        level.Text = val.LevelText;
        // Equal levels open the tech, as in Obstacle: at legion level 3 a tech that needs 4 is
        // locked, one that needs 3 isn't.
        lockIcon.ActiveSelf = LegionLevel < val.needLegionLevel;
        Field<Label>("opensAt").Text = VelkStarHelper.VelkLevelFormat(val.needLegionLevel);
    }
}

/// <summary>One way to pay for research, with a button for one and a button for many.</summary>
public sealed class VelkLegionTechResearch : CachedBehaviour
{
    private static readonly Color unusable = Color.FromBytes(50, 50, 50);

    private Label needVal = null!,
        title = null!,
        title1 = null!;
    private SceneObject btn = null!,
        tenbtn = null!;

    protected override void Wake()
    {
        needVal = Labels[0];
        title = Labels[1];
        title1 = Labels[2];
        btn = Objects[0];
        tenbtn = Objects[1];
    }

    /// <summary>
    /// A token way asks for at least one token even when needVal is 0, and a kind that isn't listed
    /// here counts as not affordable.
    /// </summary>
    public static bool VelkGetIsMoneyEnough(VelkLegionResearch research) =>
        research.researchType switch
        {
            VelkLegionResearchType.Contribution => Player.jt >= research.needVal,
            VelkLegionResearchType.Gold => Player.gold >= research.needVal,
            VelkLegionResearchType.Token => LegionTechRecords.TokensHeld >= Math.Max(1, research.needVal),
            _ => false,
        };

    public void VelkBindValue(VelkLegionResearch research, VelkLegionTech tech, int legionLevel)
    {
        // A totalCount of -1 makes the tokens held the number shown, in place of leaveCount.
        int left = research.totalCount == -1 ? LegionTechRecords.TokensHeld : research.leaveCount;
        title.Text = Local($"legiontech_researchbtn_{research.researchType}", left);
        title1.Text = research.researchType == VelkLegionResearchType.Token ? "+" : $"X{left}";
        needVal.Text = $"{research.needVal}";
        // Both buttons follow the test for a single research, so the one for many is also lit when
        // just one can be made.
        bool isPossible = tech.Obstacle(research.researchType, 1, legionLevel) == null;
        VelkButtonHelper.VelkSetButtonEnabledOrange(btn, isPossible, true);
        VelksetTenBtnEnable(tenbtn, isPossible);
    }

    /// <summary>Only the look: a grey one still answers, and tells why not.</summary>
    public static void VelksetTenBtnEnable(SceneObject button, bool isenable)
    {
        // The first sprite and the first label below the button are changed; a missing one is
        // skipped.
        button.GetBelow<Sprite>().FirstOrDefault()?.Name = isenable ? "ui_com_anniu1" : "ui_com_anniu8";
        button.GetBelow<Label>().FirstOrDefault()?.Color = isenable ? Color.FromBytes(0, 0, 0) : unusable;
    }
}
