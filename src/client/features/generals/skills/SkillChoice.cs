/*
 * Answers what the skill windows ask about one of a general's three skills and sends the requests
 * that raise it. A choice holds only the general and a type number; Of picks the matching one of
 * three parallel fields at every access, so a choice kept across a server answer shows what that
 * general object holds by then. The plain properties serve for drawing, while the checks built on
 * Demand run when the player presses something. LevelUp and BreakUp pass those checks first, then
 * call Session, and hand the result back through the caller's callbacks.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>One skill of a general, and what may be done with it. It reads his record anew each time.</summary>
/// <param name="Type">A <see cref="VelkSkillType"/>.</param>
public readonly record struct SkillChoice(VelkWuJiang General, int Type)
{
    public VelkSkill Record => Of(General.activeSkill, General.autoSkill1, General.autoSkill2);
    public VelkSkillAttr Now => Record.detail;
    public VelkSkillAttr Next => Of(General.activeSkillNextAttr, General.autoSkill1NextAttr, General.autoSkill2NextAttr);
    public VelkUseMaterial Book => Of(General.activeSkillMat, General.autoSkill1Mat, General.autoSkill2Mat);
    public int Price => Of(General.activeSkillCost, General.autoSkill1Cost, General.autoSkill2Cost);

    /// <summary>
    /// The silver for as many levels as can be had at one press, or for the next one where there isn't enough even for that. Without
    /// skill points the press offers all of them anew, so it is what they will buy.
    /// </summary>
    public int PriceOfMost
    {
        get
        {
            // Two caps hold at once: the general's own level and the most that the present break
            // level allows. With a general at 30 and a break level that allows 20, nothing above
            // 20 is counted.
            int most = Math.Min(General.detail.level, VelkCheckBreakLevelMaxLevel);
            var bought = LevelPrices.Bought(
                [Now.level],
                most,
                Player.silver,
                static level => LevelPrices.Skill(Limits.skillPrice, level)
            );
            int points = VelkskillNumEnough ? Player.skillNum : Player.maxSkillNum;
            // Take cuts the affordable levels down to the points at hand. If levels cost 100 and
            // 120 and silver reaches for both, two points give 220 and one gives 100; with no
            // affordable level the sum is 0 and Price stands in.
            return Math.Max(Price, bought.Take(points).Sum(static level => level.Price));
        }
    }

    /// <summary>The general's break level that opens it.</summary>
    public int VelkneedWuJiangBreakLevel => GeneralSummaries.CheckNeedBreakLevel(Record);
    public bool VelkunlockSkill => General.CurBreakLevel >= VelkneedWuJiangBreakLevel;
    public bool VelkCheckISLocked => !VelkunlockSkill;
    /// <summary>
    /// True while the skill is below the general's level, so true means room to grow: 29 under a
    /// general at 30 passes, 30 doesn't.
    /// </summary>
    public bool VelkskillLevelMax => Now.level < General.detail.level;
    public bool VelknotMaxBreakLevel => Now.breakLevel < Limits.maxSkillBreakLevel;
    /// <summary>
    /// True while levels can still be had at this break level. With a cap of 20, level 19 gives
    /// true and 20 gives false, unless 20 is also the last level of all, where a breakthrough has
    /// nothing more to open.
    /// </summary>
    public bool VelknotNeedBreakup => Now.level < VelkCheckBreakLevelMaxLevel || Now.level == Limits.maxSkillLevel;
    /// <summary>
    /// Tells a button how to look without bothering the player; BreakUp asks again through Demand
    /// when it is pressed.
    /// </summary>
    public bool VelkCanBreakupSkill => Features.Skills.IsOpen && VelkunlockSkill && VelknotMaxBreakLevel && VelkmatEnough;
    public string Effects => VelkSkillUpgradeDesp.checkSkillDesp(Now.resName, Now.level);

    /// <summary>What the next level would make of <see cref="Effects"/>; empty at the last one.</summary>
    public string NextEffects =>
        Next.level > Now.level ? VelkSkillUpgradeDesp.checkSkillDesp(Next.resName, Next.level).Replace("\n", " · ") : "";

    private bool VelkmatEnough => GeneralSummaries.MatEnough(Book.name, Book.needCount);
    private bool VelknotMaxLevel => Now.level < Limits.maxSkillLevel;
    private int VelkCheckBreakLevelMaxLevel => GeneralSummaries.MostSkillLevel(Now.breakLevel);
    private static bool VelkskillNumEnough => Player.skillNum > 0;

    /// <summary>
    /// The windows pair this array with their cells by position, so another order would put skills
    /// into the wrong cells.
    /// </summary>
    public static SkillChoice[] All(VelkWuJiang general) =>
        [
            new(general, VelkSkillType.Skill_Active),
            new(general, VelkSkillType.Skill_Auto1),
            new(general, VelkSkillType.Skill_Auto2),
        ];

    /// <summary>
    /// Static and given a bare break level, because the faction talent, which is none of the three
    /// types, is checked here too.
    /// </summary>
    public static bool IsReached(VelkWuJiang general, int breakLevel) =>
        Demand(general.CurBreakLevel >= breakLevel, "skilllocked", Local($"equipbreakcolor_{breakLevel}"));

    public string Cell(string column) => ResTableFullNameWrapper.GetItem("skill", Now.resName, column);

    public void ShowIn(Sprite icon, Sprite frame)
    {
        VelkAtlasHelper.VelkBindSkillSprite(icon, Now.resName);
        VelkStarHelper.VelkBindItemFrame(frame, Now.breakLevel, false);
    }

    public void ShowBook(Sprite icon, Sprite frame, Label title, Label count)
    {
        Book.ShowIn(icon, frame);
        // A book without a name means that no book is asked for, so both labels are blanked
        // instead of looking up a title.
        title.Text = Book.name == "" ? "" : $"[{VelkStarHelper.VelkLabelColor}]{VelkDropHelper.VelkDropTitle(Book.name)}[-]";
        count.Text = Book.name == "" ? "" : Book.CountText;
    }

    /// <summary>A locked one tells when it opens. The active skill may be looked at all the same.</summary>
    public bool VelkCheckSkillUnlock() => IsReached(General, VelkneedWuJiangBreakLevel) || Type == VelkSkillType.Skill_Active;

    /// <summary>Without skill points it offers new ones instead.</summary>
    public void LevelUp(bool all, Action onAnswered, Action onRefilled)
    {
        // Price is that of one level even when all is set: silver for a single level is enough to
        // ask. Silver comes before skill points, so a player who lacks both isn't offered points
        // he couldn't use.
        if (!VelkCheckSkillLevelup() || !TopBar.CheckSilver(Price))
            return;
        // onAnswered runs on any answer and gets nothing of its content; a caller who needs to
        // know whether the level rose must compare it himself.
        if (VelkskillNumEnough)
            Session.VelkSkillLevelup(all, General.name, Now.level, Type, _ => onAnswered(), null);
        else
            OfferPoints(onRefilled);
    }

    public void BreakUp(Action onBroken)
    {
        if (!VelkCheckSkillBreakup())
            return;
        Session.VelkSkillBreakup(
            General.name,
            Now.breakLevel,
            Type,
            status =>
            {
                // onBroken runs on success only; any other status picks its own message by the
                // key's ending.
                if (Demand(status == VelkSkillBreakupStatus.success, $"SkillBreakupStatus_{status}"))
                    onBroken();
            },
            null
        );
    }

    /// <summary>
    /// The order settles which reason is given. A skill at the last level must fail at the first
    /// Demand, since VelknotNeedBreakup is true there and wouldn't stop it.
    /// </summary>
    private bool VelkCheckSkillLevelup() =>
        CheckOpen()
        && Demand(VelknotMaxLevel, "skillupmaxlevel")
        && Demand(VelkskillLevelMax, "SkillLevelupStatus_7")
        && Demand(VelknotNeedBreakup, "skillneedbreakup");

    private bool VelkCheckSkillBreakup() =>
        CheckOpen() && Demand(VelknotMaxBreakLevel, "skillupmaxbreaklevel") && Demand(VelkmatEnough, "skillupmatnotenough");

    private bool CheckOpen() => Features.Skills.Admits() && IsReached(General, VelkneedWuJiangBreakLevel);

    private static void OfferPoints(Action onRefilled)
    {
        string question = Local("skillresetskillnum", Player.maxSkillNum);
        UIController.instance.uiManager?.VelkShowBuyCountAlertView(
            Local("BuyTitle"),
            question,
            Player.resetSkillNumMoney,
            Local("cancel"),
            null,
            Local("sure"),
            Refill,
            false,
            "ui_com_yuanbao"
        );

        // Runs only once the player has agreed, so gold is checked at that moment. When the refill
        // fails, neither the top bar nor the window is redrawn.
        void Refill()
        {
            if (!TopBar.CheckGold(Player.resetSkillNumMoney))
                return;
            PublisherReports.SpendsGold(Player.resetSkillNumMoney, GeneralSDKDef.ResetSkillNum);
            Session.VelkResetSkillNum(
                success =>
                {
                    if (!success)
                        return;
                    TopBar.UpdateValue();
                    onRefilled();
                },
                null
            );
        }
    }

    /// <summary>
    /// Every type but the first two falls to the second automatic skill. All three arguments are
    /// read before the switch, whichever is returned.
    /// </summary>
    private T Of<T>(T active, T first, T second) =>
        Type switch
        {
            VelkSkillType.Skill_Active => active,
            VelkSkillType.Skill_Auto1 => first,
            _ => second,
        };
}
