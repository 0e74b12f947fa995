using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>One title. Its kind says what it shows, whether it follows its target, and when it is over.</summary>
public abstract class VelkHudTitleBase : CachedBehaviour
{
    private const int updateFrameCount = 2;

    // A title whose target has moved so far in the picture would hang over nothing.
    private const float Astray = 10;

    protected bool followTarget;
    private int count;
    private bool isFirst;
    private Vector3 targetPos;

    /// <summary>Real time of the last value.</summary>
    public float VelkLastTime { get; set; }

    protected virtual bool VelkisShouldHide(float sinceLastValue) => false;

    protected virtual bool VelkisShouldUpdate() => ++count % updateFrameCount == 0;

    protected virtual void VelkDoBindValue(object[] pars) { }

    protected virtual void VelkDoUpdateValue(object[] pars) { }

    public void VelkBindValue(object[] pars)
    {
        isFirst = true;
        count = 0;
        VelkLastTime = Clock.Real;
        VelkDoBindValue(pars);
    }

    public void VelkUpdateValue(object[] pars)
    {
        isFirst = true;
        VelkLastTime = Clock.Real;
        VelkDoUpdateValue(pars);
    }

    public bool VelkShouldHide(Vector3 pos, float time) =>
        !isFirst && (VelkisShouldHide(time - VelkLastTime) || !Utils.Equals(pos, targetPos, Astray));

    public bool VelkShouldUpdatePos()
    {
        bool moves = isFirst || followTarget && VelkisShouldUpdate();
        isFirst = false;
        return moves;
    }

    public void VelkAfterUpdatePos(Vector3 pos) => targetPos = pos;
}

/// <summary>A unit's life, for a moment after it has changed. Bound with whole life, camp and life; updated with the life.</summary>
public sealed class VelkHudBloodTitle : VelkHudTitleBase
{
    private const float Seconds = 0.8f;
    private const string redCampBloodName = "bar_fill_green",
        blackCampBloodName = "ui_zd_jindutiao02";

    private Slider blood = null!;
    private long totalBlood;

    protected override void Wake() => blood = Sliders[0];

    protected override void VelkDoBindValue(object[] pars)
    {
        totalBlood = (long)pars[0];
        ((Sprite)blood.Bar!).Name = pars[1] is Soldier.CampType.Red ? redCampBloodName : blackCampBloodName;
        Show((long)pars[2]);
    }

    protected override void VelkDoUpdateValue(object[] pars) => Show((long)pars[0]);

    protected override bool VelkisShouldHide(float sinceLastValue) => sinceLastValue > Seconds;

    private void Show(long currentBlood) => blood.Value = (float)currentBlood / totalBlood;
}

/// <summary>A general's name, level and stars; bound with these three.</summary>
public sealed class HudWuJiangTitle : VelkHudTitleBase
{
    private const int MostStars = 5;

    protected override void Wake() => followTarget = true;

    protected override bool VelkisShouldUpdate() => false;

    protected override void VelkDoBindValue(object[] pars)
    {
        Labels[0].Text = (string)pars[0];
        Labels[1].Text = VelkStarHelper.VelkLevelFormat((int)pars[1]);
        for (int i = 0; i < MostStars; i++)
            Objects[i].ActiveSelf = i < (int)pars[2];
    }
}
