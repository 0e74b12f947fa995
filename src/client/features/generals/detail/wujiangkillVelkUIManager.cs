using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The page of a general's rank: what he has against what a chosen rank gives, and the tokens that add kills.</summary>
public sealed class wujiangkillVelkUIManager : CachedBehaviour
{
    private const int Used = 0,
        UsedAndPromoted = 4;

    public static readonly string[] BonusKeys = ["life", "hurt", "normalDefense", "magicDefense", "hitRate", "dodge", "crit"];

    public WuJiangKillList killList = null!;
    public SceneObject killBtn = null!;
    public List<VelkWuJiangKillItemProp> props = [];
    public VelkWuJiang wuJiang = null!;
    public Action? updateWuJiang;
    public Action<VelkYaoShuiItem>? yaoshuiItem;

    private Label addVal = null!,
        needNum = null!,
        killNum = null!,
        nextAddVal = null!;

    protected override void Wake()
    {
        killList = Objects[0].Add<WuJiangKillList>();
        killList.OnDetailVelkClick = OnKillItemVelkClick;
        killBtn = Objects[1];
        props = [.. CellsAt<VelkWuJiangKillItemProp>(2, 3)];
        addVal = Labels[0];
        needNum = Labels[1];
        killNum = Labels[2];
        nextAddVal = Labels[3];
    }

    public void VelkLoadValue(VelkWuJiang wujiang, Action? updateWujiang, Action<VelkYaoShuiItem>? yaoshuiItem)
    {
        killList.wuJiang = wuJiang = wujiang;
        updateWuJiang = updateWujiang;
        this.yaoshuiItem = yaoshuiItem;
        var next = wujiang.NextKillDetail ?? wujiang.killDetails.FirstOrDefault();
        killList.UpdateList(wujiang.killDetails, Math.Max(0, wujiang.killLevel), false);
        if (next != null)
            killList.VelkCheckedValue = next;
        VelkUpdateValue();
    }

    public void VelkUpdateValue()
    {
        if (killList.VelkCheckedValue is { } rank)
            OnKillItemVelkClick(rank);
        // At the top it still takes the click, and says so.
        bool canRise = wuJiang.killLevel < Session.VelkSysInfo.maxKillLevel;
        VelkButtonHelper.VelkSetButtonEnabledOrange(killBtn, canRise, forceEnabled: true);
        var tokens = Session.VelkgetWuJiangKillYaoShuiItems();
        for (int i = 0; i < props.Count; i++)
        {
            props[i].Object.ActiveSelf = i < tokens.Count;
            if (i < tokens.Count)
                props[i].VelkBindValue(tokens[i], OnYaoShuiItemVelkClick, yaoshuiItem);
        }
    }

    public void OnKillItemVelkClick(VelkKillDetail rank)
    {
        var held = wuJiang.CurKillDetail ?? new();
        bool isAhead = rank.level >= held.level;
        var lines = BonusKeys.Zip(Bonuses(held), Bonuses(rank)).Where(line => (isAhead ? line.Third : line.Second) > 0).ToList();
        // Names and numbers stand in columns of their own, since no language lines them up with blanks.
        Field<Label>("bonusNames").Text = string.Join('\n', lines.Select(static line => Local(line.First)));
        addVal.Text = string.Join('\n', lines.Select(static line => $"[dc8e6c]{line.Second}[-]"));
        nextAddVal.Text = string.Join('\n', lines.Select(static line => line.Third));
        for (int arrow = 1; arrow < Sprites.Count; arrow++)
            Sprites[arrow].Object.ActiveSelf = arrow <= lines.Count;
        Sprites[0].Name = WuJiangKillTbl.getIcon(rank.level);
        Field<Label>("rankTitle").Text = WuJiangKillTbl.getTitle(rank.level, true);
        Field<Label>("heldTitle").Text = WuJiangKillTbl.getTitle(held.level, true);
        needNum.Text = $"{rank.killNum}";
        killNum.Text = $"{wuJiang.killNum} / {rank.killNum}";
        Sliders[0].Value = wuJiang.killNum >= rank.killNum ? 1 : (float)wuJiang.killNum / rank.killNum;
    }

    private static int[] Bonuses(VelkKillDetail rank) =>
        [rank.life, rank.hurt, rank.normalDefense, rank.magicDefense, rank.hitRate, rank.dodge, rank.crit];

    public void OnYaoShuiItemVelkClick(VelkYaoShuiItem token)
    {
        Session.VelkUseWuJiangKillItem(wuJiang.name, token.id, Hear, null);

        void Hear(int status)
        {
            Hint(Local($"UseWuJiangKillItemStatus_{status}"));
            if (status is not (Used or UsedAndPromoted))
                return;
            PublisherReports.Used($"ZhanHunFu_{token.id}", 1);
            // The rank that was ahead is his now: the page looks to the next one.
            if (status == UsedAndPromoted)
                VelkLoadValue(wuJiang, updateWuJiang, yaoshuiItem);
            else
                VelkUpdateValue();
            updateWuJiang?.Invoke();
            if (status != UsedAndPromoted)
                return;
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
        lockedObj.ActiveSelf = wuJiang.killLevel < val.level;
    }

    public void PlayFx() => fx.Play(EffectOf(val.level), VelkRefresh);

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
