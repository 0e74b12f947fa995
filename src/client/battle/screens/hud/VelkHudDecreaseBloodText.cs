using System.Globalization;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What a text over a unit tells, and where it flies.</summary>
public sealed record BattleText(FightHUDInfoType Type, FlyType Fly, int Value, bool FromLeftToRight, bool OnEnemy);

/// <summary>A number or a word that flies off a unit. Its one parameter is a <see cref="BattleText"/>.</summary>
public sealed class VelkHudDecreaseBloodText : VelkHudTextItemBase
{
    public const float highestY = 60;

    private readonly record struct Ink(Color Top, Color Foot, Color Edge);

    private static readonly Ink wound = new(Color.FromHex("ff8256"), Color.FromHex("fe2323"), Color.FromHex("3a0a06")),
        blow = new(Color.FromHex("ffffff"), Color.FromHex("ffe9b8"), Color.FromHex("3a1c0c")),
        healing = new(Color.FromHex("68ff7f"), Color.FromHex("2cd515"), Color.FromHex("145321")),
        miss = new(Color.FromHex("f7feff"), Color.FromHex("33a6ff"), Color.FromHex("114b86")),
        interruption = new(Color.FromHex("ffecb4"), Color.FromHex("ffd133"), Color.FromHex("864e11"));

    private Label tip = null!,
        crit = null!;
    private FlyType flyType;

    protected override void Wake()
    {
        tip = Labels[0];
        crit = Labels[1];
    }

    protected override void VelkDoShow(object[] pars)
    {
        var text = (BattleText)pars[0];
        flyType = text.Fly;
        string value = text.Value.ToString(CultureInfo.InvariantCulture);
        bool fliesLeft = flyType == FlyType.flyDownLeft;
        switch (text.Type)
        {
            case FightHUDInfoType.CritHit:
                Write(crit, value, fliesLeft);
                break;
            case FightHUDInfoType.Hit:
                WriteTip(value, fliesLeft, text.OnEnemy ? blow : wound);
                break;
            case FightHUDInfoType.HealHp or FightHUDInfoType.BiteHp:
                WriteTip(value, fliesLeft, healing);
                break;
            case FightHUDInfoType.Miss:
                WriteTip(Local("battle_miss"), text.FromLeftToRight, miss);
                break;
            case FightHUDInfoType.Interupted:
                WriteTip(Local("battle_interrupt"), text.FromLeftToRight, interruption);
                break;
            default:
                WriteBuff(value, text.FromLeftToRight);
                break;
        }
    }

    private void WriteBuff(string buff, bool leftwards)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("skill_buff_res", buff, column);
        Color Shade(string column) => Color.TryFromHex(Cell(column), out var color) ? color : Color.Black;
        WriteTip(Cell("tip"), leftwards, new(Shade("color"), Shade("bcolor"), Shade("outcolor")));
    }

    private void WriteTip(string text, bool leftwards, Ink ink)
    {
        Write(tip, text, leftwards);
        tip.GradientTop = ink.Top;
        tip.GradientFoot = ink.Foot;
        tip.EffectColor = ink.Edge;
    }

    private void Write(Label label, string text, bool leftwards)
    {
        tip.Object.ActiveSelf = label == tip;
        crit.Object.ActiveSelf = label == crit;
        label.Text = text;
        label.Pivot = leftwards ? Pivot.Right : Pivot.Left;
        label.Object.LocalPosition = Vector3.Zero;
    }

    protected override Vector3 VelkDoCalcOffset(float elapsed, float totalTime)
    {
        float part = elapsed / totalTime;
        if (flyType == FlyType.flyUp)
            return new(0, MyTween.EaseOutCubic(0, highestY, part), 0);
        float across = MyTween.Linear(0, 120, part);
        float up = MyTween.Linear(10, 80, part) - MyTween.EaseInCubic(10, 70, part);
        return new(flyType == FlyType.flyDownRight ? across : -across - 60, up, 0);
    }

    protected override bool VelkisShouldHide(float elapsed, float totalTime) => elapsed > totalTime;
}
