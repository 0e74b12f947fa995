/*
 * Shows a soul flying from a fallen unit to a corner of the screen. PlaySoulFx either starts the
 * flight or, when souls are not shown or too many are under way, sends the combo message at once
 * with false. DoPlaySoulFX sends it with true on arrival, and soulPlayingCnt links the two by
 * counting the flights.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// The soul of a fallen enemy flies into the counter at the top left, and is counted when it arrives.
public sealed partial class LevelBehaviour
{
    private const int MostSouls = 15;
    private const float SoulHeight = 2,
        LowestSwing = -5,
        HighestSwing = 3,
        CounterInset = 65,
        SecondsAcrossScreen = 4;

    private int soulPlayingCnt;

    private void PlaySoulFx(Vector2 deadPos)
    {
        if (IsShowSoulLevel && QualityManager.SoulFx && gaming && soulPlayingCnt < MostSouls)
            StartInLevel(DoPlaySoulFX(deadPos));
        else
            Broadcast(MsgDef.Notify_ShowCombo, false);
    }

    private IEnumerator DoPlaySoulFX(Vector2 deadPos)
    {
        soulPlayingCnt++;
        var body = new Vector3(deadPos.X, SoulHeight, deadPos.Y);
        var start = OnTextLayer(body);
        // A random height above or below the body bends the path, so souls from one spot don't
        // share a line.
        var swing = OnTextLayer(body + Vector3.UnitY * float.Lerp(LowestSwing, HighestSwing, World.Random.NextSingle()));
        float scale = GlobalDelegate.getPixelScale?.Invoke() ?? 1,
            inset = scale * CounterInset;
        var counter = new Vector3(inset - Screen.Width / 2f, Screen.Height / 2f - inset, 0);
        // The speed is the same for all: on a screen 1920 wide, a way of 960 takes 2 seconds.
        float seconds = Vector3.Distance(start, counter) * SecondsAcrossScreen / Screen.Width;

        bool arrived = false;
        var soul = FXManager.instance.PlayWorld(SpecialFX.sf_name[SpecialFX.sf_deadSoul], start, Resize, () => arrived, null);
        if (soul != null)
            Utils.SetLayer(soul, Layers.Number("HudText"));
        // Waits even if no effect was created, so the combo message still comes.
        yield return StartInLevel(Utils.TimeLerp01(seconds, false, Fly));
        arrived = true;
        soulPlayingCnt--;
        Broadcast(MsgDef.Notify_ShowCombo, true);

        void Resize(SceneObject _, List<Particles> systems) => systems.ForEach(system => system.StartSize *= scale);

        void Fly(float t)
        {
            // A curve from start at 0 to the counter at 1. Halfway, the point is midway to swing
            // and then a quarter of the way to the counter.
            if (soul.IsAlive())
                soul.Position = Vector3.Lerp(Vector3.Lerp(start, swing, t), counter, t * t);
        }
    }

    // Pixels from the middle of the screen. Who falls out of sight starts at its edge.
    private static Vector3 OnTextLayer(Vector3 world)
    {
        var pixel = BattleCamera.instance.camera!.ToScreen(world);
        var half = Screen.Size / 2;
        // On a screen 1920 wide, pixel 2100 becomes 1140 from the middle and is held at 960.
        return new(Vector2.Clamp(new Vector2(pixel.X, pixel.Y) - half, -half, half), 0);
    }
}
