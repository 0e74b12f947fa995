/*
 * Shows a number or a word over a unit and moves it until its time is up. VelkDoShow picks the
 * plain or the critical label, and Write fills that one and switches the other off; the later
 * steps ask which label is active. VelkUpdatePos of the base class then takes the place from
 * VelkDoCalcOffset and has VelkDoUpdateOthers set size and fade. RoomBeside measures the label as
 * filled, so VelkDoShow has to come first.
 */
using System.Globalization;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What a text over a unit tells, and where it flies.</summary>
public sealed record BattleText(FightHUDInfo.VelkInfoRec Style, FlyType Fly, int Value, bool FromLeftToRight);

/// <summary>A number or a word that flies off a unit. Its one parameter is a <see cref="BattleText"/>.</summary>
public sealed class VelkHudDecreaseBloodText : VelkHudTextItemBase
{
    public const float highestY = 60;

    // It springs out of the blow, a critical one larger, and fades before it is taken away.
    private const float SpringSec = 0.14f,
        FadeSec = 0.15f,
        Sprung = 1.2f,
        SprungCrit = 1.3f;

    private readonly record struct Ink(Color Top, Color Foot, Color Edge);

    private Label tip = null!,
        crit = null!;
    private FlyType flyType;
    private float shownAt;

    protected override void Wake()
    {
        tip = Labels[0];
        crit = Labels[1];
    }

    /// <summary>
    /// VelkUpdateValue comes through here too, so a new value in a text already on show starts the
    /// spring again.
    /// </summary>
    protected override void VelkDoShow(object[] pars)
    {
        var text = (BattleText)pars[0];
        flyType = text.Fly;
        shownAt = Clock.Real;
        string value = text.Value.ToString(CultureInfo.InvariantCulture);
        bool fliesLeft = flyType == FlyType.flyDownLeft;
        var ink = new Ink(text.Style.topColor, text.Style.bottomColor, text.Style.shadowColor);
        // Numbers take their side from the fly type, words from FromLeftToRight.
        switch (text.Style.type)
        {
            case FightHUDInfoType.CritHit:
                Write(crit, value, fliesLeft, ink);
                break;
            case FightHUDInfoType.Hit or FightHUDInfoType.HealHp or FightHUDInfoType.BiteHp:
                Write(tip, value, fliesLeft, ink);
                break;
            case FightHUDInfoType.Miss:
                Write(tip, Local("battle_miss"), text.FromLeftToRight, ink);
                break;
            case FightHUDInfoType.Interupted:
                Write(tip, Local("battle_interrupt"), text.FromLeftToRight, ink);
                break;
            default:
                WriteBuff(value, text.FromLeftToRight);
                break;
        }
    }

    /// <summary>
    /// Here the number is a key: its row in skill_buff_res gives the word and the colours, and
    /// those of the style are not used.
    /// </summary>
    private void WriteBuff(string buff, bool leftwards)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("skill_buff_res", buff, column);
        // A cell that does not read as a hex colour gives black.
        Color Shade(string column) => Color.TryFromHex(Cell(column), out var color) ? color : Color.Black;
        Write(tip, Cell("tip"), leftwards, new(Shade("color"), Shade("bcolor"), Shade("outcolor")));
    }

    private void Write(Label label, string text, bool leftwards, Ink ink)
    {
        tip.Object.ActiveSelf = label == tip;
        crit.Object.ActiveSelf = label == crit;
        label.Text = text;
        label.GradientTop = ink.Top;
        label.GradientFoot = ink.Foot;
        label.EffectColor = ink.Edge;
        // The pivot is the edge that stays put, so with Right a longer text grows to the left.
        label.Pivot = leftwards ? Pivot.Right : Pivot.Left;
        label.Object.LocalPosition = Vector3.Zero;
    }

    public override Vector3 RoomBeside(Vector3 place)
    {
        var shown = crit.Object.ActiveSelf ? crit : tip;
        // With the right edge fixed, a text 40 wide covers -40 to 0 beside its place; otherwise 0
        // to 40.
        float left = shown.Pivot == Pivot.Right ? -shown.Width : 0;
        return HUDTextManager.instance.Lanes.Take(new(flyType, place, left, shown.Width, shown.Height, VelkStartTime));
    }

    protected override Vector3 VelkDoCalcOffset(float elapsed, float totalTime) => WayOf(flyType, elapsed / totalTime);

    internal static Vector3 WayOf(FlyType flyType, float part)
    {
        if (flyType == FlyType.flyUp)
            return new(0, MyTween.EaseOutCubic(0, highestY, part), 0);
        float across = MyTween.Linear(0, 120, part);
        // Both terms begin at 10 and cancel, so the text starts level; the cubic one lags at first
        // and then catches up, which bends the climb into a fall.
        float up = MyTween.Linear(10, 80, part) - MyTween.EaseInCubic(10, 70, part);
        // Any type but flyUp and flyDownRight goes left, starting 60 further out.
        return new(flyType == FlyType.flyDownRight ? across : -across - 60, up, 0);
    }

    protected override void VelkDoUpdateOthers(float elapsed, float totalTime)
    {
        // On the real clock: a slow motion holds back its flight, but it must be large enough to be read.
        float most = crit.Object.ActiveSelf ? SprungCrit : Sprung,
            sprung = MathF.Min(1, (Clock.Real - shownAt) / SpringSec);
        // Grows from half size to its peak at 0.07 s, then shrinks to 1 at 0.14 s, where the Min
        // holds it.
        Object.LocalScale = new(sprung < 0.5f ? float.Lerp(0.5f, most, sprung * 2) : float.Lerp(most, 1, sprung * 2 - 1));
        // Opaque until the last 0.15 s; with 0.075 s left the alpha is 0.5.
        tip.Alpha = crit.Alpha = Math.Clamp((totalTime - elapsed) / FadeSec, 0, 1);
    }

    protected override bool VelkisShouldHide(float elapsed, float totalTime) => elapsed > totalTime;
}
