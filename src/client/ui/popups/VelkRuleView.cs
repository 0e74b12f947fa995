/*
 * Shows a feature's rules as scrolling text taken from a table. The first ShowRuleView loads the
 * window, fills it through Show and hands the object to the caller, who passes it back later to
 * have it merely switched on. Hide leaves the object alive for that and releases the map's
 * movement.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Features that explain themselves; the numbers are keys of the table of rules.</summary>
public enum VelkERuleType
{
    /// <summary>
    /// The following names count up from here and serve as table keys, so a name put in between
    /// would shift the rules of all after it.
    /// </summary>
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

public static class VelkRuleTbl
{
    public const string Rule_table = "Rule",
        Rule_type = "type",
        Rule_title = "title",
        Rule_content = "content";
}

/// <summary>The rules of a feature, behind its help button.</summary>
public sealed class VelkRuleView : CachedBehaviour
{
    private const string Asset = "ui_win_rule",
        Group = "rule",
        Mark = "[f0922b]◆[-] ";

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
        // The rule type isn't read on this path and onFinished doesn't run. A caller with several
        // types therefore needs a kept object for each.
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

    /// <summary>
    /// Finds the labels and the scroll view that Show writes to, so it has to run first.
    /// </summary>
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
        string rules = ResTableFullNameWrapper.GetItem(VelkRuleTbl.Rule_table, key, VelkRuleTbl.Rule_content);
        // Each line gets the mark: "a\nb" becomes mark a, line break, mark b. The mark closes its
        // own tag, so the outer one goes on for the text behind it.
        content.Text = $"[e2c9b7]{Mark}{rules.Replace("\n", "\n" + Mark)}[-]";
        // The whole text can be dragged.
        if (content.Get<HitArea>() is { } area)
            (area.Center, area.Size) = (content.Area.Center, new Vector2(content.Width, content.Height));
        int depth = SubView.DepthOf(Object);
        MarkChangedHelper.ResetAnchor(Object);
        // The window lies one below the scrolling panel, which keeps the text in front of it.
        Panels[0].Depth = depth - 1;
        scrollView?.Panel?.Depth = depth;
        // Comes after the new text is set; a reused scroll view would otherwise keep its old
        // offset.
        scrollView?.ResetPosition();
    }

    public void Hide()
    {
        Object.ActiveSelf = false;
        // The map stands still while its rules are read.
        ConquerVelkUIManager.isEnabelMapMove = true;
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => Hide();

    /// <summary>
    /// The assets loaded for this group stay while the window is only hidden and go with the
    /// object.
    /// </summary>
    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);
}
