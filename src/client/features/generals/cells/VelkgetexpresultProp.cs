/*
 * Shows gained experience as a label that rises for 0.6 seconds and then hides. Each new value
 * stops the running rise and starts again from the remembered place.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Experience that rises from where it was gained; a lucky multiple is large and golden. The template is "risingExp".</summary>
public sealed class VelkgetexpresultProp : CachedBehaviour
{
    private const float Height = 350,
        Seconds = 0.6f,
        GrowthPerMultiple = 0.2f;

    private Vector3? start;

    private Label Addexp => Labels[0];
    private Label baoji => Labels[1];

    public void VelkBindValue(int exp, int multiple)
    {
        StopAll();
        // The place is stored on the first call only; otherwise a value that interrupts a rise
        // would start from halfway up.
        Object.LocalPosition = start ??= Object.LocalPosition;
        // A multiple of 3 gives scale 1.4; 1 or less gives 1.
        Object.LocalScale = new(1 + GrowthPerMultiple * Math.Max(0, multiple - 1));
        Object.Jump();
        Addexp.Text = $"+{exp}";
        baoji.Text = multiple > 1 ? Local("legiontech_baoji", multiple) : "";
        if (Object.Active)
            Start(Rise(start.Value));
        else
            Object.ActiveSelf = false;
    }

    private IEnumerator Rise(Vector3 from)
    {
        for (float began = Clock.Real; Clock.Real - began < Seconds; )
        {
            // Falls from 1 to 0, and its square slows the rise towards the end: at half time it is
            // 0.5, so the label is already at 262.5 of 350.
            float left = 1 - (Clock.Real - began) / Seconds;
            Object.LocalPosition = from + new Vector3(0, Height * (1 - left * left), 0);
            yield return null;
        }
        Object.ActiveSelf = false;
    }
}
