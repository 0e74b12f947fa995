using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Features that explain themselves; the numbers are keys of the table of rules.</summary>
public enum VelkERuleType
{
    GCBZ = 1,
    MoWang,
    HuBao,
    HengSao,
    QunXiong,
    TongTian,
    WangZhe,
    RewardWuJiang,
    XianRen,
    Explore,
    JTGX,
    GGZJ,
    LimitBoss,
    CrossPvp,
    BigMillionaire,
    LegionWar,
    bookTech,
    exclusiveForge,
    MellePvp,
    wiseSkill,
    LimitWuJiang,
    pve,
    Zlzy,
    GoalTask,
    Sonwman,
    Tavern,
    Sworn,
    Marry,
    ActivityPve,
    BaZhenTu,
    BaGuaYinYang,
    CaoChuanJieJian,
    DaYanSanJun,
    HorseQulityDes,
    WuJiangInherit,
    GuaJi,
    ShouCheng,
}

public enum VelkERuleDialogType
{
    GCBZ = 1,
    MoWang,
    HuBao,
    HengSao,
    QunXiong,
    TongTian,
    WangZhe,
    XianRen,
    PVE_GongCheng,
    PVE_ShouCheng,
    Explore,
    GGZJ,
}

public static class VelkRuleTbl
{
    public const string Rule_table = "Rule",
        Rule_type = "type",
        Rule_title = "title",
        Rule_content = "content";
}

public static class VelkRuleDialogTbl
{
    public const string table = "RuleDialog",
        type = "type",
        title = "title",
        content = "content",
        audio = "audio";
}

/// <summary>The rules of a feature, behind its help button.</summary>
public sealed class VelkRuleView : CachedBehaviour
{
    private const string Asset = "ui_win_rule",
        Group = "rule";

    private Label title = null!,
        content = null!;
    private ScrollView? scrollView;

    /// <param name="viewObj">What an earlier call has handed to <paramref name="onFinished"/>: it is shown again as it is.</param>
    public static void ShowRuleView(
        SceneObject parent,
        SceneObject? viewObj,
        VelkERuleType ruleType,
        Action<SceneObject>? onFinished
    )
    {
        if (viewObj.IsAlive())
        {
            Utils.SetActive(viewObj, true);
            return;
        }
        SubView.Open<VelkRuleView>(
            parent,
            Group,
            Asset,
            view =>
            {
                view.Show(ruleType);
                onFinished?.Invoke(view.Object);
            }
        );
    }

    protected override void Wake()
    {
        (title, content) = (Labels[0], Labels[1]);
        scrollView = Objects[0].Get<ScrollView>();
        Clicks[0].onClick = Clicks[1].onClick = OnCloseBtnVelkClick;
    }

    public void Show(VelkERuleType ruleType)
    {
        string key = ((int)ruleType).ToString();
        title.Text = ResTableFullNameWrapper.GetItem(VelkRuleTbl.Rule_table, key, VelkRuleTbl.Rule_title);
        content.Text = $"[e2c9b7]{ResTableFullNameWrapper.GetItem(VelkRuleTbl.Rule_table, key, VelkRuleTbl.Rule_content)}[-]";
        // The whole text can be dragged.
        if (content.Get<HitArea>() is { } area)
            (area.Center, area.Size) = (content.Area.Center, new Vector2(content.Width, content.Height));
        int depth = SubView.DepthOf(Object);
        MarkChangedHelper.ResetAnchor(Object);
        Panels[0].Depth = depth - 1;
        scrollView?.Panel?.Depth = depth;
        scrollView?.ResetPosition();
    }

    public void Hide()
    {
        Object.ActiveSelf = false;
        // The map stands still while its rules are read.
        ConquerVelkUIManager.isEnabelMapMove = true;
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => Hide();

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);
}

/// <summary>Greets a player who opens a feature for the first time.</summary>
public sealed class VelkRuleDialogView : CachedBehaviour
{
    private const string Asset = "ui_win_ruledialog",
        Group = "RuleDialog";

    private Action? OnFinished;

    /// <param name="onFinished">Runs once the player has closed it, or at once when he has seen it before.</param>
    public static void ShowRuleDialogView(SceneObject parent, VelkERuleDialogType RuleDialogType, Action? onFinished)
    {
        string key = $"RuleDialog_{(int)RuleDialogType}";
        if (!LocalPlayerData.GetBool(key, true))
        {
            onFinished?.Invoke();
            return;
        }
        SubView.Open<VelkRuleDialogView>(
            parent,
            Group,
            Asset,
            view =>
            {
                view.Show(RuleDialogType, onFinished);
                LocalPlayerData.SetBool(key, false);
            }
        );
    }

    public void Show(VelkERuleDialogType type, Action? onFinished)
    {
        string key = ((int)type).ToString();
        Labels[0].Text = ResTableFullNameWrapper.GetItem(VelkRuleDialogTbl.table, key, VelkRuleDialogTbl.title);
        Labels[1].Text = $"[e2c9b7]{ResTableFullNameWrapper.GetItem(VelkRuleDialogTbl.table, key, VelkRuleDialogTbl.content)}[-]";
        MarkChangedHelper.ResetAnchor(Object);
        Panels[0].Depth = SubView.DepthOf(Object) + 3;
        Clicks[0].onClick = Clicks[1].onClick = OnCloseBtnVelkClick;
        OnFinished = onFinished;
    }

    public void Hide()
    {
        Object.ActiveSelf = false;
        if (OnFinished is not { } finished)
            return;
        OnFinished = null;
        finished();
        Object.Destroy();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => Hide();

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);
}
