/*
 * Runs the page on which a general is promoted by his kills, setting the bonuses of his present
 * rank against those of a chosen one. Show and Open lead to LoadRanks, which fills the list, picks
 * a rank and goes on to VelkUpdateValue for the texts, the button and the token cells. Clicks on
 * the button or a token send a request through Session, and the callback compares or reads the new
 * state and fills the page again. The list hands its general to its cells, which need him for
 * their lock, and the token cells report taps back to the page.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The page of a general's rank: what he has against what a chosen rank gives, and the tokens that add kills.</summary>
public sealed class wujiangkillVelkUIManager : HallPanel
{
    /// <summary>
    /// Statuses of the answer after which a token is spent. The number also ends the text key, so
    /// Used gives UseWuJiangKillItemStatus_0.
    /// </summary>
    private const int Used = 0,
        UsedAndPromoted = 4;

    /// <summary>
    /// Bonuses lists its numbers in this same order. The two are joined by position, so a new bonus
    /// must take the same place in both.
    /// </summary>
    public static readonly string[] BonusKeys = ["life", "hurt", "normalDefense", "magicDefense", "hitRate", "dodge", "crit"];

    public WuJiangKillList killList = null!;
    public SceneObject killBtn = null!,
        killTblObj = null!,
        chosenRank = null!;
    public Label rankTitle = null!,
        heldTitle = null!,
        bonusNames = null!;
    public VelkWuJiangKillItemProp[] props = [];

    /// <summary>Is told of a new rank, of the power before it, and of the tokens that it took.</summary>
    public Action<VelkWuJiang, VelkUpgradeWuJiangKillResp, int, string>? onPromoted;

    private Label addVal = null!,
        needNum = null!,
        killNum = null!,
        nextAddVal = null!;

    public static bool VelkHasKillItem => Session.VelkgetWuJiangKillYaoShuiItems().Exists(static token => token.Held > 0);

    protected override void Wake()
    {
        base.Wake();
        // killList must already be set when this runs. A click in the list ends in the method that
        // VelkUpdateValue calls too, so both fill the page alike.
        killList.OnDetailVelkClick = OnKillItemVelkClick;
        props = CellsAt<VelkWuJiangKillItemProp>(0, 3);
        addVal = Labels[0];
        needNum = Labels[1];
        killNum = Labels[2];
        nextAddVal = Labels[3];
    }

    public override void Show(VelkWuJiang general)
    {
        base.Show(general);
        // A page that is not open has nothing to load yet, since Open does it by way of ShowRanks.
        if (Object.Active)
            LoadRanks();
    }

    public override void Open()
    {
        base.Open();
        ShowRanks(all: false);
    }

    public void OnKillUpDetailBtnVelkClick(SceneObject sender) => ShowRanks(!killTblObj.ActiveSelf);

    /// <summary>The wall with all banners takes the place of the chosen one.</summary>
    private void ShowRanks(bool all)
    {
        killTblObj.ActiveSelf = all;
        chosenRank.ActiveSelf = !all;
        LoadRanks();
    }

    /// <summary>Looks to the rank that comes next.</summary>
    private void LoadRanks()
    {
        // Has to be set before UpdateList, because the cells compare his killLevel with their own
        // rank.
        killList.wuJiang = wuJiang;
        // Where UIManager.IsNews is true, the rank being looked at is found again by its level.
        // Otherwise this is null and matches no rank, so the next rank is taken, or the first of
        // the list when none comes next.
        int? looked = UIManager.IsNews ? killList.VelkCheckedValue?.level : null;
        var next =
            wuJiang.killDetails.Find(rank => rank.level == looked)
            ?? wuJiang.NextKillDetail
            ?? wuJiang.killDetails.FirstOrDefault();
        killList.UpdateList(wuJiang.killDetails, Math.Max(0, wuJiang.killLevel), false);
        if (next != null)
            killList.VelkCheckedValue = next;
        VelkUpdateValue();
    }

    public void VelkUpdateValue()
    {
        // The texts are filled here as well, because a used token changes his kills while the
        // checked rank stays the same.
        if (killList.VelkCheckedValue is { } rank)
            OnKillItemVelkClick(rank);
        // With nothing to do it still takes the click, and says why.
        GrowthDesk.Offer(killBtn, WhyNotPromote == null);
        // With 40 kills of 100 and a token held, VelkCanKilllevelUp decides: false gives
        // detail_use_tokens, true gives detail_promote_tokens. With enough kills and
        // VelkCanKilllevelUp true, or with a reason against it, the plain text stands.
        killBtn.GetBelow<Label>()[0].Text = Local(
            OnlyUsesTokens ? "detail_use_tokens"
            : WhyNotPromote == null && wuJiang.killNum < wuJiang.NextKillDetail?.killNum ? "detail_promote_tokens"
            : "detail_promote"
        );
        var tokens = Session.VelkgetWuJiangKillYaoShuiItems();
        for (int i = 0; i < props.Length; i++)
        {
            // Cells without a token are hidden, and tokens beyond the last cell are not shown.
            props[i].Object.ActiveSelf = i < tokens.Count;
            if (i < tokens.Count)
                props[i].VelkBindValue(tokens[i], OnYaoShuiItemVelkClick, OnAddVelkClick);
        }
    }

    public void OnKillItemVelkClick(VelkKillDetail rank)
    {
        var held = wuJiang.CurKillDetail ?? new();
        bool isAhead = rank.level >= held.level;
        // The higher of the two ranks decides which lines stay, and an equal rank counts as ahead.
        // If he has 0 hurt and the chosen rank gives 50, the line shows 0 and 50; for a lower
        // rank, the lines are those in which he has something now.
        var lines = BonusKeys.Zip(Bonuses(held), Bonuses(rank)).Where(line => (isAhead ? line.Third : line.Second) > 0).ToList();
        // Names and numbers stand in columns of their own, since no language lines them up with blanks.
        bonusNames.Text = string.Join('\n', lines.Select(static line => Local(line.First)));
        addVal.Text = string.Join('\n', lines.Select(static line => $"[dc8e6c]{line.Second}[-]"));
        nextAddVal.Text = string.Join('\n', lines.Select(static line => line.Third));
        // Sprite 0 is the icon of the rank, so the arrows begin at 1: four lines show sprites 1 to
        // 4 and hide the rest.
        for (int arrow = 1; arrow < Sprites.Count; arrow++)
            Sprites[arrow].Object.ActiveSelf = arrow <= lines.Count;
        Sprites[0].Name = WuJiangKillTbl.getIcon(rank.level);
        rankTitle.Text = WuJiangKillTbl.getTitle(rank.level, true);
        heldTitle.Text = WuJiangKillTbl.getTitle(held.level, true);
        needNum.Text = $"{rank.killNum}";
        killNum.Text = $"{wuJiang.killNum} / {rank.killNum}";
        // Enough kills fill the bar outright, which also keeps a rank that needs 0 kills from
        // being divided by. 30 kills of 120 give 0.25.
        Sliders[0].Value = wuJiang.killNum >= rank.killNum ? 1 : (float)wuJiang.killNum / rank.killNum;
    }

    private static int[] Bonuses(VelkKillDetail rank) =>
        [rank.life, rank.hurt, rank.normalDefense, rank.magicDefense, rank.hitRate, rank.dodge, rank.crit];

    /// <summary>Tokens too few for the next rank are written into his book all the same.</summary>
    private string? WhyNotPromote =>
        wuJiang.killLevel >= Limits.maxKillLevel ? "wujiangKillLevelMax"
        : VelkHasKillItem || wuJiang.killNum >= wuJiang.NextKillDetail?.killNum ? null
        : "wujiangKillNotEnough";

    /// <summary>
    /// Nothing stands in the way, yet VelkCanKilllevelUp is false; the click then asks for consent
    /// first.
    /// </summary>
    private bool OnlyUsesTokens => WhyNotPromote == null && !wuJiang.VelkCanKilllevelUp;

    /// <summary>The button that has just promoted him may now stand for all tokens, so it asks before it uses them.</summary>
    public void OnKillUpBtnVelkClick(SceneObject sender)
    {
        // Worked out anew at each click. The highest rank is barred first; after that one held
        // token of any kind is enough, or the kills for the next rank. Without a next rank the
        // comparison of kills is false, so only a token clears the way.
        if (WhyNotPromote is { } reason)
            Hint(Local(reason));
        else if (OnlyUsesTokens)
            Hall.ConfirmLoss(Local("detail_use_tokens_ask", VelkDropHelper.VelkDropTitle(wuJiang.name)), Promote);
        else
            Promote();
    }

    private void Promote()
    {
        // Kept in a local, since the page may show another general when the answer comes. His
        // rank, kills and power are copied now, because the answer is judged by what has changed
        // since.
        var general = wuJiang;
        int rankBefore = general.killLevel,
            killsBefore = general.killNum,
            fightBefore = general.Fight;
        // Copied as plain numbers, because UsedSince reads the held counts from Session again.
        int[] tokensBefore = [.. Session.VelkgetWuJiangKillYaoShuiItems().Select(static token => token.Held)];
        Session.VelkUpgradeWuJiangKillLevel(general.name, Hear, null);

        void Hear(VelkUpgradeWuJiangKillResp reply)
        {
            Hall.VelkPropUpdate();
            // Success alone does not count as a promotion; the rank must have risen too. If only
            // his kills grew, the hint is that of a used token.
            if (reply.success && general.killLevel > rankBefore)
                onPromoted?.Invoke(general, reply, fightBefore, UsedSince(tokensBefore));
            else
                Hint(Local(general.killNum > killsBefore ? $"UseWuJiangKillItemStatus_{Used}" : "wujiangKillNotEnough"));
            LoadRanks();
        }
    }

    /// <summary>
    /// Pairs the counts by position, so the token list must keep its order between request and
    /// answer. Counts of 3 and 1 that are now 1 and 1 give one entry, the first token with x2.
    /// </summary>
    private static string UsedSince(int[] before) =>
        string.Join(
            "  ",
            Session
                .VelkgetWuJiangKillYaoShuiItems()
                .Zip(before)
                .Where(static pair => pair.First.Held < pair.Second)
                .Select(static pair => $"{VelkDropHelper.VelkDropTitle(pair.First.name)} x{pair.Second - pair.First.Held}")
        );

    public void OnAddVelkClick(VelkYaoShuiItem token)
    {
        // A token without a name opens no guide. VelkUpdateValue goes along as callback, so that
        // newly found tokens can appear in the cells.
        if (token.name != "")
            Hall.ShowDropGuide(token.name, 0, VelkUpdateValue);
    }

    public void OnYaoShuiItemVelkClick(VelkYaoShuiItem token)
    {
        Session.VelkUseWuJiangKillItem(wuJiang.name, token.id, Hear, null);

        void Hear(int status)
        {
            // Each status gets its hint, but just the two that spend a token go further; after a
            // refusal the page stays as it is.
            Hint(Local($"UseWuJiangKillItemStatus_{status}"));
            if (status is not (Used or UsedAndPromoted))
                return;
            PublisherReports.Used($"ZhanHunFu_{token.id}", 1);
            // The rank that was ahead is his now: the page looks to the next one.
            if (status == UsedAndPromoted)
                LoadRanks();
            else
                VelkUpdateValue();
            Hall.VelkPropUpdate();
            if (status != UsedAndPromoted)
                return;
            // The cell of the new rank plays the effect if the list is on show, and otherwise the
            // page does so itself. Both take the name from EffectOf.
            if (killList.Object.Active)
                killList.playFx(wuJiang.killLevel);
            else
                Effects[0].Play(WuJiangKillItem.EffectOf(wuJiang.killLevel), null);
        }
    }
}

public sealed class WuJiangKillList : VelkCheckedListBase<VelkKillDetail>
{
    public VelkWuJiang wuJiang { get; set; } = null!;

    protected override string PrefabName => "ui_item_wujiangkill";
    protected override Type ItemType => typeof(WuJiangKillItem);

    protected override void VelkBindValue(VelkKillDetail val, SceneObject cell)
    {
        cell.Get<WuJiangKillItem>()?.wuJiang = wuJiang;
        base.VelkBindValue(val, cell);
    }

    /// <summary>
    /// Searches the cells for the one that shows this rank; if there is none, nothing is played.
    /// </summary>
    public void playFx(int level) =>
        items.Select(static cell => cell.Get<WuJiangKillItem>()).FirstOrDefault(item => item?.VelkValue.level == level)?.PlayFx();
}

public sealed class WuJiangKillItem : VelkCheckedItemBase<VelkKillDetail>
{
    public Label title = null!;
    public Sprite icon = null!;
    public SceneObject lockedObj = null!;
    public UI3DFX fx = null!;

    public VelkWuJiang wuJiang { get; set; } = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
        lockedObj = Objects[1];
        title = Labels[0];
        icon = Sprites[0];
        fx = Effects[0];
    }

    protected override void VelkDoBindValue(VelkKillDetail val)
    {
        title.Text = WuJiangKillTbl.getTitle(val.level, true);
        icon.Name = WuJiangKillTbl.getIcon(val.level);
        // At level 4 the cell of rank 5 is locked and that of rank 4 is not.
        lockedObj.ActiveSelf = wuJiang.killLevel < val.level;
    }

    public void PlayFx() => fx.Play(EffectOf(val.level), VelkRefresh);

    /// <summary>
    /// Three ranks share an effect: 1 to 3 give 0, 4 to 6 give 1, and 13 and 14 give 4. Rank 15
    /// would also come to 4 by the division, so it has a case of its own.
    /// </summary>
    public static string EffectOf(int rank) =>
        rank < 1 ? ""
        : rank >= 15 ? "fx_ui_zhanqian_5"
        : $"fx_ui_zhanqian_{(rank - 1) / 3}";
}

/// <summary>A kind of merit token: a tap uses one, and where there is none the plus tells where to find it.</summary>
public sealed class VelkWuJiangKillItemProp : CachedBehaviour
{
    public VelkYaoShuiItem item = new();
    public Action<VelkYaoShuiItem>? itemClickEvent,
        addClickEvent;

    /// <summary>
    /// Decides which of the two clicks counts: the item with at least one held, the plus with none.
    /// Both handlers ask again at the click.
    /// </summary>
    public bool VelkHasWuJiangKillItem => item.Held > 0;
    private OnClickWrapper itemClick => Clicks[0];
    private OnClickWrapper addBtn => Clicks[1];

    public void VelkBindValue(VelkYaoShuiItem token, Action<VelkYaoShuiItem>? onItem, Action<VelkYaoShuiItem>? onAdd)
    {
        item = token;
        itemClickEvent = onItem;
        addClickEvent = onAdd;
        itemClick.onClick = OnItemVelkClick;
        addBtn.onClick = OnAddVelkClick;
        addBtn.Object.ActiveSelf = !VelkHasWuJiangKillItem;
        VelkAtlasHelper.VelkBindDropSprite(Sprites[0], $"item_xiaohao_zhanqian_{token.id}");
        Sprites[0].Color = Tints.Of(VelkHasWuJiangKillItem);
        Labels[0].Text = VelkDropHelper.VelkDropTitle(token.name);
        Labels[1].Text = Local("KillneedMat", token.exp);
        Labels[2].Text = VelkHasWuJiangKillItem ? $"x{token.Held}" : "";
    }

    public void OnItemVelkClick(SceneObject sender)
    {
        if (VelkHasWuJiangKillItem)
            itemClickEvent?.Invoke(item);
    }

    public void OnAddVelkClick(SceneObject sender)
    {
        if (!VelkHasWuJiangKillItem)
            addClickEvent?.Invoke(item);
    }
}
