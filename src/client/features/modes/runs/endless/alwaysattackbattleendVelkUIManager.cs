/*
 * Reports the result of a city fight through Session and then plays out the answer. VelkDoInitShow
 * turns the battle summary into a request, VelkLoadValue stores the response, and ShowOutcome
 * receives ShowVictory as the step that fills the lists and starts the timed effects. ShowVictory
 * and ShowKillFx take no arguments and read battleResp and allWuJiangNames, so both fields must be
 * set before they run. The list class below passes the effect on to its rows, and each row draws
 * one general and counts up his kills by itself.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight for a city: it reports wounds and rage, and shows what each general has left.</summary>
public sealed class alwaysattackbattleendVelkUIManager : RunEndWindow
{
    private VelkBattleEndAlwaysattackWuJiangList wujiangList = null!;
    private VelkBattleEndItemList itemList = null!;
    private Label silver = null!;
    private UI3DFX killFx = null!,
        smokeFx = null!;
    private SceneObject winSure = null!;
    private VelkAlwaysAttackBattleEndResp battleResp = new();
    private List<string> allWuJiangNames = [];

    protected override IEnumerable<string> OwnCells => [VelkBattleEndAlwaysattackWuJiangList.Cell];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndAlwaysattackWuJiangList>();
        itemList = Objects[2].Add<VelkBattleEndItemList>();
        winSure = Objects[4];
        silver = Labels[0];
        killFx = Effects[2];
        smokeFx = Effects[3];
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_alwaysattackbattleend", [info, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeSummary(pars);
        // Stays hidden until ShowKillFx switches it on, two seconds into the effects.
        winSure.ActiveSelf = false;
        // The owned names are read before the report is sent, because ShowKillFx later compares
        // the rewards with them to find the generals who are new.
        allWuJiangNames = Session.GetAllWuJiangNames();
        // A won fight reports no enemies; only after a loss is their remaining state collected.
        var request = new VelkAlwaysAttackBattleEndReq
        {
            isWin = info.isWin,
            wuJiangs = VelkGetWuJiangInfos(),
            enemies = info.isWin ? [] : VelkGetEnemies(),
            killItems = Kills(),
        };
        Session.VelkAlwaysAttackBattleEnd(request, resp => VelkLoadValue(resp, onFinished), null);
    }

    private List<VelkAlwaysAttackResultWuJiang> VelkGetWuJiangInfos()
    {
        List<VelkAlwaysAttackResultWuJiang> rows = [];
        // An empty name is a slot without a general and gets no row. The cast needs info.info to
        // be the request this fight was started with; another type would throw.
        foreach (string name in ((VelkAlwaysAttackBattleReq)info.info!).wuJiangs.Where(name => name != ""))
            VelkAddResultWuJiang(rows, name);
        return rows;
    }

    /// <summary>
    /// Only a general found in playerInfo and alive is reported with blood loss and anger. One who
    /// fell and one who is not in the list at all both end up in the second branch as dead.
    /// </summary>
    private void VelkAddResultWuJiang(List<VelkAlwaysAttackResultWuJiang> rows, string name) =>
        rows.Add(
            info.playerInfo.FirstOrDefault(general => general.name == name) is { alive: true } general
                ? new()
                {
                    name = name,
                    bloodLoss = general.bloodLoss,
                    anger = general.lq,
                }
                : new() { name = name, isDead = true }
        );

    /// <summary>Those of the first group that still stood.</summary>
    private List<VelkAlwaysAttackResultEnemy> VelkGetEnemies()
    {
        // The group of the first entry is the one reported. With flockIds 2, 2 and 3, first is 2
        // and the entry with 3 goes. An empty list gives 0 and an empty report. RemoveAll shortens
        // info.enemyInfo itself, so later readers of the summary see the shortened list too.
        int first = info.enemyInfo.FirstOrDefault()?.flockId ?? 0;
        info.enemyInfo.RemoveAll(enemy => enemy.flockId > first);
        return info.enemyInfo.ConvertAll(enemy => new VelkAlwaysAttackResultEnemy
        {
            armyFormatID = enemy.flockId,
            rowID = enemy.rowId,
            posID = enemy.colId,
            bloodLoss = (int)enemy.bloodLoss,
        });
    }

    public void VelkLoadValue(VelkAlwaysAttackBattleEndResp resp, Action onFinished)
    {
        // Stored before ShowOutcome is called, since ShowVictory reads the response from this
        // field.
        battleResp = resp;
        OfferNextFight(!resp.isGameOver);
        // The outcome shown follows isWin from the response, not the one in the local summary.
        ShowOutcome(GetBattleEndResp(resp.isWin, resp.wuJiangs.Select(general => general.name)), ShowVictory, onFinished);
    }

    private void ShowVictory()
    {
        itemList.UpdateList(battleResp.rewardItems, 0, false);
        silver.Text = $"+{battleResp.silver}";
        wujiangList.ShowCentred(battleResp.wuJiangs);
        Start(ShowKillFx());
    }

    /// <summary>
    /// Smoke comes at 0.2 s, the kill effect with its sound at 0.7 s, the rows start at 1.0 s and
    /// winSure appears at 2.0 s. The rows are not waited for: each needs 0.2 s plus 2 s, so their
    /// numbers still run until about 3.2 s.
    /// </summary>
    private IEnumerator ShowKillFx()
    {
        yield return Wait.Seconds(0.2f);
        smokeFx.Play();
        yield return Wait.Seconds(0.5f);
        killFx.Play();
        AudioManager.instance.PlayUI("sound_zhan");
        yield return Wait.Seconds(0.3f);
        wujiangList.VelkplayFx();
        yield return Wait.Seconds(1);
        winSure.ActiveSelf = true;
        PopIn.Begin(winSure, 0);
        var newcomers = StageEndManager.Newcomers(battleResp.rewardItems, allWuJiangNames);
        Start(WhenCurrent(() => VelkDestinyHelper.VelkShowUnlockedDestines(newcomers)));
    }

    public void OnFightVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, alwaysAttackformationVelkUIManager.With(FightCallback, 1), false, null);
}

public sealed class VelkBattleEndAlwaysattackWuJiangList : CentredGeneralList<VelkAlwaysAttackWuJiang>
{
    public const string Cell = "ui_win_battleend_alwaysattackwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkBattleEndAlwaysAttackWuJiangProp);

    /// <summary>
    /// Rows that are switched off are passed over. Binding null switches a row off, which is why
    /// VelkPlayFx can read val without a null check.
    /// </summary>
    public void VelkplayFx() =>
        Object.GetBelow<VelkBattleEndAlwaysAttackWuJiangProp>(inactive: false).ForEach(row => row.VelkPlayFx());
}

/// <summary>A general after a city: his life, and then his kills count up.</summary>
public sealed class VelkBattleEndAlwaysAttackWuJiangProp : VelkListItemBase<VelkAlwaysAttackWuJiang>
{
    private const float KillDelay = 0.2f,
        KillSeconds = 2;

    private Sprite logo = null!,
        spHeadFrame = null!,
        dead = null!,
        blood = null!;
    private Label level = null!,
        wujiangName = null!,
        killNum = null!,
        addNum = null!;
    private UI3DFX killFx = null!,
        killUpFx = null!;
    private SceneObject canKillLevelUpObj = null!;

    protected override void Wake()
    {
        logo = Sprites[0];
        spHeadFrame = Sprites[1];
        dead = Sprites[2];
        blood = Sprites[3];
        level = Labels[0];
        wujiangName = Labels[1];
        killNum = Labels[2];
        addNum = Labels[3];
        killFx = Effects[0];
        killUpFx = Effects[1];
        canKillLevelUpObj = Objects[0];
    }

    protected override void VelkDoBindValue(VelkAlwaysAttackWuJiang? val)
    {
        // A row without a value is hidden and keeps its old contents.
        Object.ActiveSelf = val != null;
        if (val == null)
            return;
        // A general the session does not know is replaced by a blank one, so the frame and level
        // show default values instead of failing on null.
        var general = Session.VelkGetWuJiang(val.name) ?? new();
        canKillLevelUpObj.ActiveSelf = false;
        VelkAtlasHelper.VelkBindDropSprite(logo, val.name);
        VelkStarHelper.VelkBindHeadFrame(spHeadFrame, general.breakLevel, true);
        wujiangName.Text = VelkDropHelper.VelkGetWuJiangName(val.name, val.isAwake);
        level.Text = VelkStarHelper.VelkLevelFormat(general.level);
        // Puts the counter at its starting point; killAdd later moves it from 0 to 1.
        ShowKills(0);
        dead.Object.ActiveSelf = val.isDead;
        blood.Object.ActiveSelf = !val.isDead;
        // fullLife wins if it is positive, otherwise the general's own life is used, and never
        // less than 1, so the division below cannot meet zero. With fullLife 0, life 800 and
        // bloodLoss 200 the bar stands at 600 / 800 = 0.75.
        int life = val.fullLife > 0 ? val.fullLife : Math.Max(1, general.life);
        blood.FillAmount = (float)(life - val.bloodLoss) / life;
    }

    public void VelkPlayFx()
    {
        // A negative addNum leaves the row as it was bound, while zero still plays the effect and
        // the count.
        if (val.addNum >= 0)
            Start(killAdd());
    }

    private IEnumerator killAdd()
    {
        killFx.Play();
        yield return Wait.Seconds(KillDelay);
        // Waits for the count to end, so that the rank mark appears only once the final number
        // stands. The mark was switched off on binding, so a reused row does not carry over an old
        // one.
        yield return Start(Utils.TimeLerp01(KillSeconds, true, ShowKills, force01: true));
        canKillLevelUpObj.ActiveSelf = VelkBattleEndPVEWujiangProp.HasEarnedKillRank(val.killNum, val.killLevel);
        if (canKillLevelUpObj.ActiveSelf)
            killUpFx.Play();
    }

    private void ShowKills(float part) => VelkBattleEndPVEWujiangProp.ShowKills(killNum, addNum, val.killNum, val.addNum, part);
}
