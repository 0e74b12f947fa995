/*
 * Fills a window with one escort's title, fighting power, yield, gold, pictures and guards, and
 * keeps its remaining time ticking. With packs the escort into the opening call, VelkDoInitShow
 * takes it out again and draws the parts that stay still, and VelkDoEnable starts the coroutine
 * that rewrites the time. Both halves read currentItem, so it has to be in place before the
 * coroutine starts.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A cart on its way: what it carries, who guards it, and how long it still takes.</summary>
public sealed class hubaoitemdetailVelkUIManager : WiseSkillDisplayVelkUIManager
{
    /// <summary>The session's own record, which counts down by itself.</summary>
    private VelkHuBaoItem currentItem = new();

    private Label title = null!,
        fight = null!,
        time = null!,
        perHour = null!,
        total = null!;
    private SceneObject timeCaption = null!;
    private TeamHeads guards = null!;

    public override string VelkgroupName => "HuBaoItemDetail";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        title = Labels[0];
        fight = Labels[1];
        time = Labels[2];
        perHour = Labels[3];
        total = Labels[4];
        timeCaption = Objects[0];
        // Heads begin at index 1 because Objects[0] is already taken by the time caption.
        guards = new(Objects, first: 1);
    }

    public static WindowCall With(VelkHuBaoItem escort) => new("ui_win_hubaoitemdetail", [escort]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        currentItem = (VelkHuBaoItem)pars[0]!;
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoEnable() => StartAnew(ShowTime(), nameof(ShowTime));

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    private void VelkLoadValue()
    {
        VelkInitWiseSkillInfo(currentItem.formation.wiseSkillIds, null, VelkWiseskillDesPanelOffset.HubaoItem);
        title.Text = Local($"hubaotitle_{currentItem.type}");
        fight.Text = $"{TeamHeads.PowerOf(currentItem.formation)}";
        // The divisor is at least 1, so this can't divide by zero. A cart worth 1200 that travels
        // 4 hours shows 300.
        perHour.Text = $"{currentItem.val / VelkGetHour(currentItem.type, currentItem.grade)}";
        total.Text = $"{currentItem.val}";
        Field<Label>("gold").Text = $"{currentItem.gold}";
        EscortDesk.ShowKind(Sprites[0], currentItem.type);
        EscortDesk.ShowKind(Sprites[1], currentItem.type);
        Field<Sprite>("cart").Name = VelkHuBaoTbl.Cell(currentItem.type, currentItem.grade, VelkHuBaoTbl.HuBao_icon);
        guards.Show(currentItem.formation.wuJiangs);
    }

    /// <summary>
    /// Finds the travel time by type and grade together. With no matching entry, or an hour of
    /// zero, the answer is 1, and the hourly yield then equals the total.
    /// </summary>
    private static int VelkGetHour(int type, int grade) =>
        Math.Max(1, Session.VelkGetHuSongItems().Find(item => item.type == type && item.grade == grade)?.hour ?? 1);

    private IEnumerator ShowTime()
    {
        // Nothing is subtracted here: the loop only reads leaveTime again each second, so it needs
        // the live record and not a snapshot. A cart that has already arrived skips the loop and
        // shows the closing text at once.
        while (currentItem.leaveTime > 0)
        {
            time.Text = EscortDesk.VelkShowTime(currentItem.leaveTime);
            yield return Wait.Seconds(1);
        }
        timeCaption.ActiveSelf = false;
        time.Text = Local("hubaodone");
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
