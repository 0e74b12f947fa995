using System.Collections;
using System.Globalization;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// What every mode's end window has: the panels of victory and defeat with their music, the news of a new level, and the ways
/// on. A window takes <see cref="info"/> and <see cref="hurtRecords"/> from its parameters, sends its end request, and hands
/// the outcome to <see cref="LoadBattleEndValue"/>. The battle stays on the field until the window closes.
/// </summary>
public abstract class BattleEndManager : UIManager
{
    /// <summary>This window, the battle's and the launcher.</summary>
    public const int WindowsOfBattle = 3;
    private const float LevelUpDelay = 2,
        CountSeconds = 2;

    protected SceneObject winWindow = null!;
    protected VelkBattleendLoseWindow? loseWindow;
    protected BattleEndInfo info = null!;
    protected VelkBattleEndResp battleEndRespInfo = new();
    protected List<VelkHurtRecord> hurtRecords = [];

    /// <summary>Still to be shown: a new level of the player, a new general. The guide waits for both.</summary>
    protected bool showLevelup,
        showWuJiang = true;

    public override string VelkgroupName => "BattleEnd";

    /// <summary>The tiles of the defeat panel stand in two lines.</summary>
    protected virtual bool TwoLine => true;

    /// <summary>Whether the player could have sent any five of his generals. Only asked where the window has a summary.</summary>
    protected virtual bool AnyoneMayMarch => false;

    /// <summary>What he could have done better in this fight. A window may have no summary.</summary>
    private string? Lesson =>
        info == null ? null
        : AnyoneMayMarch && info.playerInfo.Count < Math.Min(VelkHttpWrapper.TeamSize, Session.VelkGetAllWuJiangs().Count)
            ? Local("battleend_adviceTeam", info.playerInfo.Count)
        : info.skillsUnused ? Local("battleend_adviceSkills")
        : info.isOnAuto ? Local("battleend_adviceAuto")
        : info is { hasStopped: false, unstopped: { } cast }
            ? Local("battleend_adviceStop", NameOf(cast.Caster), NameOf(cast.Stopper))
        : null;

    /// <summary>What went wrong, where raising the shortest bar isn't the answer.</summary>
    private string? ReasonOfDefeat =>
        loseWindow!.FullyGrown ? Local("battleend_adviceGrown")
        : info is { isTimeOut: true } ? Local("battleend_adviceTime")
        : null;

    private static string NameOf(string unit) => ResTableFullNameWrapper.GetItem("actor", unit, "title");

    /// <summary>Cells of the window's own lists, besides those that all end windows have.</summary>
    protected virtual IEnumerable<string> OwnCells => [];

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        winWindow = Objects[0];
        loseWindow = ObjectList(3).Find(0)?.Add<VelkBattleendLoseWindow>();
    }

    /// <summary>Makes the panel of the outcome ready; the window is seen once <paramref name="onFinished"/> has run.</summary>
    public virtual void LoadBattleEndValue(VelkBattleEndResp resp, Action onFinished)
    {
        battleEndRespInfo = resp;
        showWuJiang = false;
        AudioManager.instance.PlayOutcome(resp.isWin);
        if (resp.isWin)
            foreach (var item in resp.items)
                GenSDKHelper.instance.LogUnlockedAchievementItem(item.name);
        List<string> cells =
        [
            VelkBattleEndItemProp.Asset,
            VelkBattleEndWujiangProp.Asset,
            VelkBattleEndPVEWujiangProp.Asset,
            .. OwnCells,
        ];
        if (!resp.isWin)
            cells.Add("ui_item_loseWuJiang");
        WithAssets(ShowPanel, cells);

        void ShowPanel()
        {
            winWindow.ActiveSelf = resp.isWin;
            loseWindow?.Object.ActiveSelf = !resp.isWin;
            if (!resp.isWin && loseWindow != null)
            {
                loseWindow.VelkBindValue(hurtRecords, TwoLine);
                // In a told fight others have lost it for his generals.
                if (!LevelBehaviour.instance.IsSpecLevel && loseWindow.Neglected is { } neglected)
                    loseWindow.SendTo(neglected, ReasonOfDefeat);
                else if (Lesson is { } lesson)
                    loseWindow.Teach(lesson);
                else if (ReasonOfDefeat is { } reason)
                    loseWindow.Explain(reason);
            }
            onFinished();
        }
    }

    /// <summary>The place for fireworks over a victory. The panel has its own effects, so there are none.</summary>
    public void PlayYanHuaFx() { }

    /// <summary>For a window that is opened with the fight's summary and its damage records.</summary>
    protected void TakeSummary(object?[] pars)
    {
        info = (BattleEndInfo)pars[0]!;
        hurtRecords = (List<VelkHurtRecord>)pars[1]!;
    }

    /// <param name="showVictory">Fills the panel of a win, once its cells are loaded.</param>
    protected void ShowOutcome(VelkBattleEndResp resp, Action showVictory, Action onFinished) =>
        LoadBattleEndValue(
            resp,
            () =>
            {
                if (resp.isWin)
                    showVictory();
                onFinished();
            }
        );

    /// <summary>An outcome for modes whose reply tells nothing of the generals: they are shown as they are.</summary>
    public static VelkBattleEndResp GetBattleEndResp(bool isWin, IEnumerable<string> wuJiangs) =>
        new()
        {
            isWin = isWin,
            wuJiangs = [.. wuJiangs.Where(name => name != "").Select(Session.VelkGetWuJiang).OfType<WuJiangBase>().Select(RowOf)],
        };

    private static VelkBattleEndWuJiang RowOf(WuJiangBase general) =>
        new()
        {
            name = general.name,
            star = general.star,
            breakLevel = general.breakLevel,
            isAwake = general.isAwake,
            oldLevel = general.level,
            newLevel = general.level,
        };

    /// <summary>Whom each general has slain, as end requests report it.</summary>
    protected List<KillWuJiangItem> Kills() => KillsOf(info);

    public static List<KillWuJiangItem> KillsOf(BattleEndInfo info) =>
        [.. info.playerInfo.Select(general => new KillWuJiangItem { wuJiang = general.name, killCount = general.killCnt })];

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        if (battleEndRespInfo.isWin)
            Start(ShowLevelUp());
        else if (loseWindow is { Running: true })
            loseWindow.VelkDoShowUI();
    }

    public override void VelkDoAfterChangeWindow() => Start(ShowNewGuide());

    public override void VelkDeActive() => LeaveField();

    /// <summary>Takes the battle away. Until then no other can begin.</summary>
    public static void LeaveField()
    {
        SysDelegate.closeBattleCam?.Invoke();
        MsgCenter.instance.Broadcast(SysMsgDef.Notify_Battle_Recyle);
    }

    // The server has refused the end of the fight, and there is nothing left to see in its window.
    public override void VelkGivenUp() => UIController.instance.ReturnHome();

    private IEnumerator ShowLevelUp()
    {
        while (showWuJiang)
            yield return null;
        if (battleEndRespInfo.playerOldLevel >= battleEndRespInfo.playerNewLevel)
            yield break;
        showLevelup = true;
        yield return Wait.Seconds(LevelUpDelay);
        showLevelup = false;
        MsgCenter.instance.Broadcast(MsgDef.Notify_Player_LevelUp);
    }

    private IEnumerator ShowNewGuide()
    {
        yield return null;
        if (!showWuJiang && !showLevelup)
            base.VelkDoAfterChangeWindow();
    }

    /// <summary>Counts a label up from the number that it shows. One that shows something else stays as it is.</summary>
    public static IEnumerator AddCount(Label label, long finalCount)
    {
        if (!long.TryParse(label.Text, CultureInfo.InvariantCulture, out long from))
            yield break;
        for (float start = Clock.Real; Clock.Real - start < CountSeconds; )
        {
            double gain = Math.Max(0, finalCount - from) * (double)((Clock.Real - start) / CountSeconds);
            label.Text = (from + (long)gain).ToString(CultureInfo.InvariantCulture);
            yield return null;
        }
        label.Text = finalCount.ToString(CultureInfo.InvariantCulture);
    }

    public static Vector3 Lerp(Vector3 from, Vector3 to, float t, MyTween.TweenType type) =>
        Vector3.Lerp(from, to, MyTween.Tween01(type, t));

    // ---- the ways on ----

    public virtual void OnSureVelkClick(SceneObject sender) => VelkReturnBack(Object, WindowsOfBattle, null);

    public void OnHurtInfoBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, hurtinfoVelkUIManager.With(hurtRecords), true, null);

    public void OnLevelupVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.ClickLevelup(), VelkBattleendLoseWindow.Levels);

    public void OnStarupVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.VelkStarup(), VelkBattleendLoseWindow.Stars);

    public void OnWeaponupVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.VelkWeaponup(), VelkBattleendLoseWindow.GearBreaks);

    public void OnEquipupVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.VelkWeaponup(), VelkBattleendLoseWindow.GearLevels);

    public void OnSkillupVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.VelkSkillup(), VelkBattleendLoseWindow.SkillLevels);

    public void OnfightsoulVelkClick(SceneObject sender) =>
        ChangeToWuJiangDetail(detail => detail.VelkClickFightSoul(), VelkBattleendLoseWindow.Souls);

    /// <summary>The way back leads to the mode in which he has lost, but not under a guide: that goes on from the city.</summary>
    /// <param name="growth">Who has least of it is meant by the short bar, and is shown.</param>
    private void ChangeToWuJiangDetail(Action<wujiangdetailVelkUIManager> openPage, Func<WuJiangBase, double> growth) =>
        UIController.instance.ChangeAbove(
            VelkNewGuideController.instance.IsHinting ? null : IntoBattle.Origin,
            Object,
            loseWindow?.Last(growth) is { } general ? wujiangdetailVelkUIManager.With(general.name) : "ui_win_wujiangdetail",
            true,
            () =>
            {
                if (UIController.instance.uiManager is wujiangdetailVelkUIManager detail)
                    detail.Act(() => openPage(detail));
            }
        );
}
