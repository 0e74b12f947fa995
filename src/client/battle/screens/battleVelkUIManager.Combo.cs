/*
 * Counts fallen enemies by the souls that arrive, not by the deaths themselves. ResetCombo clears
 * the display and subscribes to the arrivals; a death only reveals the root, and each soul then
 * raises comboCount, redraws number and ring, and restarts the pop. VelkComboEnd unsubscribes and
 * writes the total it is handed. In world boss modes the count still runs but is not shown.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

// The count of the fallen: it jumps whenever one of their souls reaches it.
public sealed partial class battleVelkUIManager
{
    private const float FullCombo = 80,
        PopSeconds = 0.2f;

    private SceneObject comboRoot = null!,
        killObj = null!;
    private Label comboCountLabel = null!;
    private Sprite ComboFront = null!;
    private UI3DFX killFx = null!,
        killAddFx = null!;
    private int comboCount;

    // Against a boss only the damage counts.
    private static bool CountsTheFallen => !LevelBehaviour.IsWorldBoss(LevelBehaviour.instance.GameMode);

    private void TakeCombo()
    {
        comboRoot = Objects[2];
        killObj = Objects[4];
        comboCountLabel = Labels[2];
        ComboFront = Sprites[6];
        killFx = Effects[3];
        killAddFx = Effects[4];
    }

    private void ResetCombo()
    {
        comboCount = 0;
        comboCountLabel.Text = "";
        ComboFront.FillAmount = 0;
        comboRoot.ActiveSelf = false;
        killObj.ActiveSelf = false;
        // A ring that too few foes come to fill would only puzzle.
        Field<SceneObject>("ring").ActiveSelf = levelInfo.enemyFlockData.Sum(flock => flock.WarriorCnt) >= FullCombo;
        MsgCenter.instance.Subscribe(MsgDef.Notify_ShowCombo, VelkSoulArrived);
    }

    /// <summary>
    /// At this point the number is still empty and killObj hidden; both appear with the first soul,
    /// in WriteCombo.
    /// </summary>
    protected override void VelkPersonDead(object? obj)
    {
        base.VelkPersonDead(obj);
        // The first soul needs something to fly to.
        if (CountsTheFallen && obj is Soldier { Camp: Soldier.CampType.Black, HasFallen: true })
            comboRoot.ActiveSelf = true;
    }

    private void VelkSoulArrived(object? withEffect)
    {
        comboCount++;
        VelkShowCombo(withEffect is true);
    }

    private void VelkShowCombo(bool withEffect)
    {
        if (!CountsTheFallen)
            return;
        comboRoot.ActiveSelf = true;
        WriteCombo(comboCount);
        // The small addition makes even the first soul visible: 1 gives 0.0325, and 40 gives 0.52.
        ComboFront.FillAmount = comboCount / FullCombo + 0.02f;
        // Holds for the 80th soul and for each one after it, so the effect plays again every time.
        if (comboCount >= FullCombo)
            killFx.Play();
        if (withEffect)
        {
            killAddFx.Stop();
            killAddFx.Play();
        }
        // Souls can arrive faster than a pop lasts, so the running one is replaced and two never
        // fight over the scale.
        StartAnew(DoShowCombo(), nameof(DoShowCombo));
    }

    private void VelkComboEnd(object? total)
    {
        // A soul still in flight would otherwise overwrite the final total with the running count.
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_ShowCombo, VelkSoulArrived);
        if (CountsTheFallen)
            WriteCombo((int)total!);
    }

    private void WriteCombo(int count)
    {
        comboCountLabel.Text = count.ToString(CultureInfo.InvariantCulture);
        killObj.ActiveSelf = true;
    }

    private IEnumerator DoShowCombo()
    {
        // The part spans the whole pop, not each branch. The number grows from 0.6 to about 1.87
        // at two thirds, then goes on from about 1.83 down towards 1.5.
        for (float part = 0; part < 1; part += Clock.Delta / PopSeconds)
        {
            if (part < 2f / 3)
                ScaleCombo(MyTween.Linear(0.6f, 2.5f, part), MyTween.Linear(0.6f, 2, part));
            else
                ScaleCombo(MyTween.Linear(2.5f, 1.5f, part), MyTween.Linear(2, 1, part));
            yield return null;
        }
        // The last step may pass 1 without being drawn, so the resting sizes are set outright.
        ScaleCombo(1.5f, 1);
    }

    private void ScaleCombo(float number, float caption)
    {
        comboCountLabel.Object.LocalScale = new Vector3(number);
        killObj.LocalScale = new Vector3(caption);
    }
}
