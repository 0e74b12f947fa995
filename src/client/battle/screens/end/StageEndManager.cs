using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The end window of a stage that pays: stars, silver and experience, the generals' rows, the drops, and the generals among
/// the drops, who are presented. Its file is made of the template "stageVictory".
/// </summary>
public abstract class StageEndManager : BattleEndManager
{
    private const string General = "wujiang_";
    private const int ScriptedLevel = 3;
    private const float FirstDrop = 0.5f,
        DropGap = 0.14f;

    protected VelkBattleEndPVEWuJiangList wujiangList = null!;
    protected VelkBattleEndItemList itemList = null!;
    protected SceneObject goldIcon = null!,
        expIcon = null!,
        sureBtn = null!,
        hurtInfoBtn = null!,
        activityObj = null!,
        soulWeekActivity = null!;
    protected Label goldAdd = null!,
        expAdd = null!;
    protected SceneObject[] stars = [];

    /// <summary>The generals that the player had before this fight.</summary>
    protected List<string> allWuJiangNames = [];

    /// <summary>What can be pressed once the victory has been told.</summary>
    protected virtual SceneObject[] WaysOn => [sureBtn, hurtInfoBtn];

    /// <summary>Without stars the kills are counted at once.</summary>
    protected virtual bool ShowsStars => true;

    protected static bool IsScripted => LevelBehaviour.instance.SpecId == ScriptedLevel;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndPVEWuJiangList>();
        itemList = Objects[2].Add<VelkBattleEndItemList>();
        goldIcon = Objects[3];
        expIcon = Objects[4];
        Objects[5].ActiveSelf = ShowsStars;
        stars = [Objects[6], Objects[7], Objects[8]];
        sureBtn = Objects[11];
        activityObj = Objects[12];
        hurtInfoBtn = Objects[13];
        soulWeekActivity = Objects[14];
        goldAdd = Labels[0];
        expAdd = Labels[1];
    }

    /// <summary>Before the end request is sent, since its reply changes whom the player has.</summary>
    protected void BeginEnd(BattleEndInfo info, List<VelkHurtRecord> hurtRecords)
    {
        this.info = info;
        this.hurtRecords = hurtRecords;
        allWuJiangNames = Session.GetAllWuJiangNames();
        foreach (var later in WaysOn.Concat(stars).Concat([activityObj, soulWeekActivity]))
            later.ActiveSelf = false;
    }

    /// <summary>The server knows nothing of that fight, and pays nothing for it.</summary>
    protected void ShowScriptedWin(Action onFinished)
    {
        sureBtn.ActiveSelf = true;
        Field<SceneObject>("spoils").ActiveSelf = false;
        if (ShowsStars)
            Start(ShowStar(stars.Length, showKillFx: false));
        LoadBattleEndValue(new() { isWin = true }, onFinished);
    }

    /// <summary>Shows the outcome that the server has counted.</summary>
    protected virtual void VelkLoadValue(VelkBattleEndResp resp, Action onFinished) =>
        ShowOutcome(resp, () => ShowVictory(resp), onFinished);

    private void ShowVictory(VelkBattleEndResp resp)
    {
        battleVelkUIManager.star = resp.star;
        itemList.UpdateList(resp.items, 0, false);
        foreach (var (index, drop) in itemList.VelkItems.Index())
            PopIn.Begin(drop, FirstDrop + index * DropGap);
        Field<SceneObject>("noDrops").ActiveSelf = resp.items.Count == 0;
        wujiangList.ShowCentred(resp.wuJiangs);
        Start(ShowsStars ? ShowStar(resp.star, showKillFx: true) : ShowKillFx());
        ShowGain(goldIcon, goldAdd, resp.moneyAdd);
        ShowGain(expIcon, expAdd, resp.playerExpAdd);
        var won = WonGenerals(resp.items, allWuJiangNames);
        showWuJiang = won.Count > 0;
        if (showWuJiang)
            Start(
                WhenCurrent(() => VelkShowWindow(Object, ShowWujiangVelkUIManager.With(won, VelkResetShowWuJiang), true, null))
            );
    }

    internal static void ShowGain(SceneObject icon, Label label, int gain)
    {
        icon.ActiveSelf = gain > 0;
        label.Object.ActiveSelf = gain > 0;
        label.Text = $"+{gain}";
    }

    /// <summary>The generals among the drops; one is new only the first time.</summary>
    public static List<VelkShowWuJiangItem> WonGenerals(List<BattleDropItem> drops, IEnumerable<string> owned) =>
        VelkShowWuJiangItem.Among(GeneralsAmong(drops), owned);

    /// <summary>Their names, without those whom the player had before.</summary>
    public static List<string> Newcomers(List<BattleDropItem> drops, List<string> owned) =>
        [.. GeneralsAmong(drops).Where(name => !owned.Contains(name))];

    private static IEnumerable<string> GeneralsAmong(List<BattleDropItem> drops) =>
        drops.Select(drop => drop.name).Where(name => name.StartsWith(General, StringComparison.Ordinal));

    public void VelkResetShowWuJiang()
    {
        showWuJiang = false;
        VelkDoAfterChangeWindow();
    }

    protected IEnumerator ShowStar(int count, bool showKillFx)
    {
        yield return Wait.Seconds(1);
        foreach (var star in stars.Take(count))
        {
            star.ActiveSelf = true;
            yield return Start(Grow(star, 0.1f, 1.5f, 0.2f));
            SysDelegate.playUISound?.Invoke("sound_star");
            star.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
            yield return Start(Grow(star, 1.5f, 1, 0.1f));
        }
        var condition = Field<Label>("missedStars");
        condition.Object.ActiveSelf = count < stars.Length;
        if (info is { isOnAuto: true, unstopped: not null })
            condition.Text = Local("battleend_missedStarsAuto");
        if (showKillFx)
            Start(ShowKillFx());
    }

    private static IEnumerator Grow(SceneObject star, float from, float to, float seconds) =>
        Utils.TimeLerp01(
            seconds,
            true,
            part => star.LocalScale = Lerp(new(from), new(to), part, MyTween.TweenType.EaseOutQuint),
            true
        );

    protected virtual IEnumerator ShowKillFx()
    {
        wujiangList.VelkplayFx();
        yield return Wait.Seconds(1);
        foreach (var (index, button) in WaysOn.Index())
        {
            button.ActiveSelf = true;
            PopIn.Begin(button, index * DropGap / 2);
        }
    }
}
