/*
 * Shows the general's new rank, the stats it brought and his power before and after, then plays a
 * short celebration. Show does it all in one call: it activates the panel, writes the texts and
 * starts the routine. The panel keeps no general, so whatever it displays must come in with that
 * call.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Celebrates a rank that his kills have earned the general.</summary>
public sealed class PromotionPanel : CachedBehaviour
{
    public SceneObject killSuccess = null!;
    public Sprite killFlag = null!;
    public Label killDesp = null!,
        killAddVal1 = null!,
        killAddVal2 = null!,
        killBeforFight = null!,
        killAfterFight = null!,
        tokensUsed = null!;
    public UI3DFX killSuccessFx = null!;

    protected override void Wake() => TakeFields();

    /// <summary>
    /// The rank and the later power are read from the general, so his record must be updated
    /// beforehand, while fightBefore has to be taken before that update. Empty tokens leave their
    /// line blank.
    /// </summary>
    public void Show(VelkWuJiang general, VelkUpgradeWuJiangKillResp reply, int fightBefore, string tokens)
    {
        Object.ActiveSelf = true;
        tokensUsed.Text = tokens == "" ? "" : Local("detail_tokens_used", tokens);
        WritePromotion(general, reply, fightBefore);
        this.Perform(ShowKillLevelUp());
    }

    private void WritePromotion(VelkWuJiang general, VelkUpgradeWuJiangKillResp reply, int fightBefore)
    {
        killFlag.Name = WuJiangKillTbl.getIcon(general.killLevel);
        killDesp.Text = Local(
            "wujiangdetailkilldesp",
            VelkDropHelper.VelkDropTitle(general.name),
            WuJiangKillTbl.getTitle(general.killLevel, true)
        );
        // Paired with BonusKeys by position, so both must keep the same order.
        int[] gains = [reply.life, reply.hurt, reply.normalDefense, reply.magicDefense, reply.hitRate, reply.dodge, reply.crit];
        var lines = wujiangkillVelkUIManager
            .BonusKeys.Zip(gains)
            .Where(static gain => gain.Second > 0)
            .Select(static gain => $"{Local(gain.First)} +{gain.Second}\n")
            .ToList();
        // Lines alternate between two columns after the zero gains are dropped, so no gaps appear.
        // With gains of 10, 0 and 5 at the front, the 10 goes left and the 5 right.
        killAddVal1.Text = string.Concat(lines.Where(static (_, i) => i % 2 == 0));
        killAddVal2.Text = string.Concat(lines.Where(static (_, i) => i % 2 == 1));
        killBeforFight.Text = $"{fightBefore}";
        killAfterFight.Text = $"{general.Fight}";
    }

    public IEnumerator ShowKillLevelUp()
    {
        AudioManager.instance.PlayUI(Flourishes.Success);
        yield return Flourishes.Grow(killSuccess, 0.5f, 1);
        // Waits until the banner has grown.
        killSuccessFx.Play();
    }

    public void OnKillCloseVelkClick(SceneObject sender) => Object.ActiveSelf = false;

    public void OnKillStretchVelkClick(SceneObject sender) => OnKillCloseVelkClick(sender);
}
