/*
 * Shows the general's kill rank and raises it. InitKills builds the page, and LoadKills fills it
 * for the current General. OnKillUpBtnVelkClick checks the conditions, sends the request and
 * treats the reply in order: refresh, write the promotion panel, then celebrate or hint, and
 * reload the page at the end.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The rank that his kills have earned him.
public sealed partial class wujiangdetailVelkUIManager
{
    public wujiangkillVelkUIManager wujiangkillUIManager = null!;
    public SceneObject killPage = null!,
        killTblObj = null!,
        killSuccess = null!;
    public Panel killPanel = null!;
    public Sprite killFlag = null!;
    public Label killDesp = null!,
        killAddVal1 = null!,
        killAddVal2 = null!,
        killBeforFight = null!,
        killAfterFight = null!;
    public UI3DFX killSuccessFx = null!;

    public bool VelkHasKillItem => Session.VelkgetWuJiangKillYaoShuiItems().Exists(static token => token.Held > 0);

    private void InitKills()
    {
        wujiangkillUIManager = killPage.Add<wujiangkillVelkUIManager>();
        killTblObj = killPage.Find("ranks")!;
    }

    private void LoadKills() => wujiangkillUIManager.VelkLoadValue(General, VelkPropUpdate, OnAddVelkClick);

    public void OnAddVelkClick(VelkYaoShuiItem token)
    {
        if (token.name != "")
            ShowDropGuide(token.name, 0, wujiangkillUIManager.VelkUpdateValue);
    }

    public void OnKillUpDetailBtnVelkClick(SceneObject sender) => ShowRanks(!killTblObj.ActiveSelf);

    /// <summary>The wall with all banners takes the place of the chosen one.</summary>
    private void ShowRanks(bool all)
    {
        killTblObj.ActiveSelf = all;
        // Exactly one of the two is visible at a time; the page is then reloaded for the view just
        // chosen.
        killPage.Find("chosenRank")!.ActiveSelf = !all;
        LoadKills();
    }

    public void OnKillUpBtnVelkClick(SceneObject sender)
    {
        // The general and his old numbers are held from before the request. The reply is then
        // compared with the same man even if another has been chosen meanwhile.
        var general = General;
        int rankBefore = general.killLevel,
            fightBefore = general.Fight;
        // The top rank is ruled out first. After that one held token is enough, whatever the
        // kills; without a token the kills must reach the next rank's number. If there is no next
        // rank, the comparison with null is false.
        if (rankBefore >= Limits.maxKillLevel)
            Hint(Local("wujiangKillLevelMax"));
        else if (VelkHasKillItem || general.killNum >= general.NextKillDetail?.killNum)
            Session.VelkUpgradeWuJiangKillLevel(general.name, Hear, null);
        else
            Hint(Local("wujiangKillNotEnough"));

        void Hear(VelkUpgradeWuJiangKillResp reply)
        {
            VelkPropUpdate();
            WritePromotion(general, reply, fightBefore);
            // Success alone does not count: the record's rank must also have risen above
            // rankBefore, so it has to be updated by the time the reply is heard.
            if (reply.success && general.killLevel > rankBefore)
                this.Perform(ShowKillLevelUp());
            else
                Hint(Local("wujiangKillNotEnough"));
            LoadKills();
        }
    }

    private void WritePromotion(VelkWuJiang general, VelkUpgradeWuJiangKillResp reply, int fightBefore)
    {
        killFlag.Name = WuJiangKillTbl.getIcon(general.killLevel);
        killDesp.Text = Local(
            "wujiangdetailkilldesp",
            VelkDropHelper.VelkDropTitle(general.name),
            WuJiangKillTbl.getTitle(general.killLevel, true)
        );
        // The order must match BonusKeys, because Zip pairs by position; a swapped value would
        // appear under the wrong name.
        int[] gains = [reply.life, reply.hurt, reply.normalDefense, reply.magicDefense, reply.hitRate, reply.dodge, reply.crit];
        var lines = wujiangkillVelkUIManager
            .BonusKeys.Zip(gains)
            .Where(static gain => gain.Second > 0)
            .Select(static gain => $"{Local(gain.First)} +{gain.Second}\n")
            .ToList();
        // Lines alternate between the columns after the zeros are dropped. Gains of 50, 0, 10 and
        // 8 leave three lines: 50 and 8 go left, 10 goes right, with no gap for the zero.
        killAddVal1.Text = string.Concat(lines.Where(static (_, i) => i % 2 == 0));
        killAddVal2.Text = string.Concat(lines.Where(static (_, i) => i % 2 == 1));
        killBeforFight.Text = $"{fightBefore}";
        killAfterFight.Text = $"{general.Fight}";
    }

    public IEnumerator ShowKillLevelUp()
    {
        // Counted from the window's own depth, and one below the 21 that FightAdd uses for the
        // power gain.
        killPanel.Depth = depth + 20;
        killPanel.Object.ActiveSelf = true;
        AudioManager.instance.PlayUI(Flourishes.Success);
        yield return Flourishes.Grow(killSuccess, 0.5f, 1);
        killSuccessFx.Play();
    }

    public void OnKillCloseVelkClick(SceneObject sender) => killPanel.Object.ActiveSelf = false;

    public void OnKillStretchVelkClick(SceneObject sender) => OnKillCloseVelkClick(sender);
}
