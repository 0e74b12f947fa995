/*
 * Lets the player look through the generals lent for the melee and see each one's values with the
 * bonuses of his souls and horse. VelkDoInitShow takes the shared record and the line-up, picks a
 * general and fills the heads; a click on a head changes currentWuJiang and reloads the open tab.
 * The tabs send their own requests and hand the reply to Merge, which copies the general into the
 * existing object, so record and display stay the same one. Closing the window passes the generals
 * to the formation window.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>
/// The player's generals as the melee fits them out. This file lists them and tells the values of the chosen one; souls and
/// horses have a file each. Whatever changes goes into the record that the formation window holds too.
/// </summary>
public sealed partial class MeleePvpDetailVelkUIManager : UIManager
{
    /// <summary>
    /// The tabs' numbers are the indexes that pageTable reports to VelkOnPageChanged. HeadsInView
    /// is the number of heads up to which the side effects aren't played.
    /// </summary>
    private const int SoulTab = 1,
        HorseTab = 2,
        HeadsInView = 7;

    public UIPageTable pageTable = null!;
    public UI3DFX leftFx = null!,
        rightFx = null!;
    public SceneObject heads = null!,
        backStars = null!,
        stars = null!;
    public Sprite portrait = null!,
        talent = null!,
        kingdom = null!;
    public Slider generalExp = null!;
    public Label interfaceTitle = null!,
        wuJiangName = null!,
        level = null!,
        generalExpVal = null!,
        orientation = null!,
        fight = null!;
    public Label life = null!,
        hurt = null!,
        normalDefense = null!,
        magicDefense = null!,
        hitRate = null!,
        dodge = null!,
        crit = null!;
    public Label lifeAdd = null!,
        hurtAdd = null!,
        normalDefenseAdd = null!,
        magicDefenseAdd = null!,
        hitAdd = null!,
        dodgeAdd = null!,
        critAdd = null!;

    private VelkMeleePVPWuJiangDetaiList wuJiangList = null!;
    private VelkMeleePVPEquipInfo meleePvpEquipDetail = new();
    private List<string> wuJiangs = [];
    /// <summary>
    /// After opening, this is one of the objects in meleePvpEquipDetail.wuJiangs, not a copy; Merge
    /// relies on that to make changes visible here.
    /// </summary>
    private VelkWuJiang currentWuJiang = new();
    /// <summary>
    /// Remembered so that choosing another general can reload the tab that is open.
    /// </summary>
    private int pageIndex = SoulTab;

    public override void VelkInitOther()
    {
        ShowShadow = hideTopWindow = true;
        // Must come before the two Init calls, which use the fields of the soul and horse tabs.
        TakeFields();
        wuJiangList = heads.Add<VelkMeleePVPWuJiangDetaiList>();
        wuJiangList.OnDetailVelkClick = VelkOnDetail;
        pageTable.doOnShow = VelkOnPageChanged;
        InitSoulTab();
        InitHorseTab();
    }

    /// <summary>
    /// The order of the two values is the order in which VelkDoInitShow casts them.
    /// </summary>
    public static WindowCall With(VelkMeleePVPEquipInfo lent, List<string> lineUp) =>
        new("ui_win_MeleePvpDetail", [lent, lineUp]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        meleePvpEquipDetail = (VelkMeleePVPEquipInfo)pars[0]!;
        wuJiangs = (List<string>)pars[1]!;
        // Starts with the first of the line-up; if that is empty or names nobody here, with the
        // first general of the record. The record must hold at least one, or the index throws.
        currentWuJiang = Find(wuJiangs.FirstOrDefault()) ?? meleePvpEquipDetail.wuJiangs[0];
        WithAssets(Open, VelkMeleePVPWuJiangDetaiList.Cell, VelkHorseList.Cell);

        void Open()
        {
            onFinished();
            VelkLoadDetail(currentWuJiang);
            LoadGenerals();
            pageTable.Check(SoulTab);
            // With 7 generals or fewer the effects at the sides stay off; from 8 on they play.
            if (meleePvpEquipDetail.wuJiangs.Count <= HeadsInView)
                return;
            leftFx.Play();
            rightFx.Play();
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        leftFx.Stop();
        rightFx.Stop();
        // The callback asks for the current window when it runs, after the return. If that isn't
        // the melee's formation window, the cast gives null and nothing is refreshed.
        VelkReturnBack(
            Object,
            1,
            () =>
                (UIController.instance.uiManager as MeleePvpformationVelkUIManager)?.VelkRefreshFromation(
                    meleePvpEquipDetail.wuJiangs
                )
        );
    }

    // ---- who is shown ----

    private VelkWuJiang? Find(string? name) => meleePvpEquipDetail.wuJiangs.Find(general => general.name == name);

    /// <summary>The line-up in its order, then the others by their power.</summary>
    private void LoadGenerals()
    {
        // The heads get copies as WuJiangBase. Members of the line-up sort by their index, and all
        // the others share the value wuJiangs.Count: with three names the keys are 0, 1, 2 and
        // then 3 for everyone else, whom fight puts in order.
        var generals = meleePvpEquipDetail
            .wuJiangs.Select(general => new WuJiangBase().CopyFrom(general))
            .OrderBy(general => wuJiangs.IndexOf(general.name) is >= 0 and var place ? place : wuJiangs.Count)
            .ThenByDescending(general => general.fight)
            .ToList();
        // Set before UpdateList, because each cell takes the line-up while it is being bound.
        wuJiangList.WuJiangs = wuJiangs;
        wuJiangList.UpdateList(generals, 0, false);
        wuJiangList.Reposition();
        // The checked value has to be one of the copies in this list; currentWuJiang itself is a
        // different object.
        wuJiangList.VelkCheckedValue = generals.Find(general => general.name == currentWuJiang.name)!;
    }

    /// <summary>
    /// chosen is a copy from the heads, so the real general is looked up by name. He has to be
    /// current before the tab reloads, since the tabs read currentWuJiang and not an argument.
    /// </summary>
    public void VelkOnDetail(WuJiangBase chosen)
    {
        if (Find(chosen.name) is not { } general)
            return;
        currentWuJiang = general;
        VelkLoadDetail(general);
        VelkOnPageChanged(pageIndex, null);
    }

    /// <summary>
    /// Reached both from pageTable and from VelkOnDetail, which passes no page. It fills the tab
    /// anew each time, so a change of general or horse is never shown stale.
    /// </summary>
    public void VelkOnPageChanged(int index, SceneObject? page)
    {
        pageIndex = index;
        if (index == SoulTab)
        {
            interfaceTitle.Text = Local("yingxiongjiaofengzhanhun");
            VelkLoadFightSoul();
        }
        else if (index == HorseTab)
        {
            interfaceTitle.Text = Local("yingxiongjiaofengzhanma");
            SortHorseList();
            VelkLoadHorse();
        }
    }

    /// <summary>The reply's general takes the place of the one of his name.</summary>
    private void Merge(VelkMeleePVPRefreshWuJiangResp reply)
    {
        // Copying into the existing object keeps the references in the record and in
        // currentWuJiang valid. A reply without a general finds none and changes nothing, yet the
        // values are still redrawn.
        Find(reply.wuJiang?.name)?.CopyFrom(reply.wuJiang);
        VelkLoadDetail(currentWuJiang);
    }

    // ---- his values ----

    public void VelkLoadDetail(VelkWuJiang general)
    {
        var values = general.detail;
        portrait.Name = ActorTable.PortraitOf(general.name);
        wuJiangName.Text = Local($"breakcolorwhite_{general.CurBreakLevel}", ActorTable.TitleOf(general.name));
        orientation.Text = ActorTable.Fact(general.name, "orientation");
        talent.Name = VelkAssetHelper.VelkTalentIcon(general.name);
        Recruiting.BindCountry(kingdom, general.name);
        // Two rows of stars lie over each other in meaning: backStars shows as many as can be
        // reached, stars as many as he has.
        ShowFirst(backStars, Limits.maxWuJiangStar);
        ShowFirst(stars, values.star);

        bool isAtTop = values.level >= Limits.maxWuJiangLevel;
        level.Text = VelkStarHelper.VelkLevelFormat(values.level);
        generalExpVal.Text = isAtTop ? "" : $"{general.currentExp}/{general.nextLevelExp}";
        // Full at the highest level, where the numbers beside it are blank.
        generalExp.Value = isAtTop ? 1 : Part(general.currentExp, general.nextLevelExp);

        fight.Text = $"{general.Fight}";
        life.Text = $"{values.life}";
        hurt.Text = $"{values.hurt}";
        normalDefense.Text = $"{values.normalDefense}";
        magicDefense.Text = $"{values.magicDefense}";
        hitRate.Text = $"{values.hitRate}";
        dodge.Text = $"{values.dodge}";
        crit.Text = $"{values.crit}";
        VelkLoadDetailAddVal(general);
    }

    /// <summary>
    /// Splits the bonuses into percentages and amounts. For life and hurt the souls give the
    /// percentage and the horse the amount; crit, dodge and hit are amounts alone, and the two
    /// defences get none.
    /// </summary>
    public void VelkLoadDetailAddVal(VelkWuJiang general)
    {
        var horse = general.horse.isEmpty() ? new() : general.horse;
        lifeAdd.Text = BonusText(Gains(FightSoulType.FightSoulType_Mu).Sum(), horse.life);
        // A general with hurtType 0 profits from the horse's phyHurt, others from its magHurt.
        hurtAdd.Text = BonusText(
            Gains(FightSoulType.FightSoulType_Huo).Sum(),
            general.hurtType == 0 ? horse.phyHurt : horse.magHurt
        );
        critAdd.Text = BonusText(0, Whole(FightSoulType.FightSoulType_Jin) + horse.crit);
        dodgeAdd.Text = BonusText(0, Whole(FightSoulType.FightSoulType_Shui));
        hitAdd.Text = BonusText(0, Whole(FightSoulType.FightSoulType_Tu));
        normalDefenseAdd.Text = magicDefenseAdd.Text = "";

        IEnumerable<float> Gains(int type) =>
            general.fightSouls.Where(soul => soul.soulItem.type == type).Select(soul => soul.addVal);

        // Cuts each gain to a whole number before adding: 1.6 and 1.6 give 2, not 3.
        int Whole(int type) => Gains(type).Sum(gain => (int)gain);
    }

    /// <summary>"+4.2%" and "+120", each in a line of its own if there is any of it.</summary>
    internal static string BonusText(float percent, int amount)
    {
        const float Nothing = 0.001f;
        // Whole percentages lose their decimal: 4.0 gives "+4%", while 4.2 leaves 0.2 over and
        // gives "+4.2%". The small tolerance absorbs float error.
        string share = Math.Abs(percent) - (int)percent < Nothing ? $"+{(int)percent}%" : $"+{percent:F1}%";
        // Without a percentage the amount stands alone, and if that isn't above 0 either, the text
        // is empty.
        if (Math.Abs(percent) <= Nothing)
            return amount > 0 ? $"+{amount}" : "";
        return amount > 0 ? $"{share}\n+{amount}" : share;
    }

    /// <summary>
    /// Turns on the first count children and turns off the rest, so cells used for another general
    /// are set right; a count beyond the row lights them all.
    /// </summary>
    private static void ShowFirst(SceneObject row, int count)
    {
        foreach (var (i, star) in row.Children.Index())
            star.ActiveSelf = i < count;
    }

    /// <summary>
    /// The cast keeps the fraction, 30 of 120 being 0.25 where whole numbers would give 0. A whole
    /// of 0 or less gives 0.
    /// </summary>
    private static float Part(int value, int whole) => whole > 0 ? (float)value / whole : 0;
}

public sealed class VelkMeleePVPWuJiangDetaiList : VelkCheckedListBase<WuJiangBase>
{
    public const string Cell = "ui_item_wujiangdetailwujiang";

    /// <summary>The names of the line-up.</summary>
    public List<string> WuJiangs { get; set; } = [];

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMeleePVPWuJiangDetailItem);

    /// <summary>
    /// Gives the cell the line-up before the base binds it, because the item reads WuJiangs while
    /// binding to decide its flag.
    /// </summary>
    protected override void VelkBindValue(WuJiangBase val, SceneObject cell)
    {
        cell.Get<VelkMeleePVPWuJiangDetailItem>()?.WuJiangs = WuJiangs;
        base.VelkBindValue(val, cell);
    }
}

/// <summary>A head whose flag tells of the melee's line-up, not of the battle formation.</summary>
public sealed class VelkMeleePVPWuJiangDetailItem : DotlessWuJiangItem
{
    public List<string> WuJiangs { get; set; } = [];

    protected override void VelkDoBindValue(WuJiangBase val)
    {
        base.VelkDoBindValue(val);
        // Set after the base has bound the head, so that the melee's line-up has the last word on
        // the flag.
        yishangzhen.ActiveSelf = WuJiangs.Contains(val.name);
    }
}
