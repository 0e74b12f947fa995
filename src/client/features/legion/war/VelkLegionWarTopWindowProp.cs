/*
 * Shows one war reply as two legions, their scores and a bar divided between them. Wake collects
 * the widgets by index, and BindValue then refills them from the reply on each call. A missing
 * enemy is a normal case: WarWords puts in the question marks, the score reads 0 and the bar
 * stands at half.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The two legions of a round, face to face over the bar of their scores.</summary>
public sealed class VelkLegionWarTopWindowProp : CachedBehaviour
{
    private Label myLegionIntegral = null!,
        myLegionName = null!,
        myLegionWinCount = null!,
        enemyLegionIntegral = null!,
        enemyLegionName = null!;
    private Sprite myLegionIcon = null!,
        enemyLegionIcon = null!,
        legionInregralPregrassBar = null!;
    private SceneObject pregrassBarObj = null!,
        enemyInregralObj = null!,
        knot = null!;

    protected override void Wake()
    {
        myLegionIntegral = Labels[0];
        myLegionName = Labels[1];
        myLegionWinCount = Labels[2];
        enemyLegionIntegral = Labels[3];
        enemyLegionName = Labels[4];
        myLegionIcon = Sprites[0];
        enemyLegionIcon = Sprites[1];
        legionInregralPregrassBar = Sprites[2];
        pregrassBarObj = Objects[0];
        enemyInregralObj = Objects[1];
        knot = Objects[2];
    }

    public void BindValue(VelkInitLegionWarResp val)
    {
        var own = val.myLegionDetail;
        var enemy = val.enemyLegionDetail;
        myLegionIntegral.Text = $"{own.score}";
        myLegionName.Text = own.legionName;
        myLegionWinCount.Text = $"{val.winCount}";
        VelkLegionFlag.Bind(myLegionIcon, own.icon);
        WarWords.ShowEnemy(enemyLegionName, enemyLegionIcon, enemy);
        enemyLegionIntegral.Text = $"{enemy?.score ?? 0}";
        if (enemy != null)
            enemyLegionName.Object.ActiveSelf = pregrassBarObj.ActiveSelf = enemyInregralObj.ActiveSelf = true;

        // Own part of both scores: 30 against 10 gives 30 / 40 = 0.75. The cast keeps the fraction
        // that an integer division would drop. Scores that add up to 0 take 0.5, because 0 / 0 is
        // no number.
        float share = enemy == null || own.score + enemy.score == 0 ? 0.5f : (float)own.score / (own.score + enemy.score);
        legionInregralPregrassBar.FillAmount = share;
        // The knot follows the share around X = 0: 0.75 on a bar 200 wide gives 50, 0.5 gives 0.
        knot.LocalPosition = knot.LocalPosition with { X = (share - 0.5f) * legionInregralPregrassBar.Width };
    }
}
