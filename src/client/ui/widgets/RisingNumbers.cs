using System.Collections;
using System.Globalization;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Numbers in labels. One that rises counts up to its new value in a second; one that falls is there at once.</summary>
/// <param name="owner">Counts while its object is shown.</param>
public sealed class RisingNumbers(Component owner)
{
    private const float Seconds = 1;

    private readonly Dictionary<Label, Routine> counting = [];

    /// <param name="label">Shows the number.</param>
    /// <param name="value">The number.</param>
    /// <param name="color">Colour mark such as "[58E3FF]"; empty for the label's own colour.</param>
    public void Write(Label? label, long value, string color = "")
    {
        if (label == null)
            return;
        if (counting.Remove(label, out var routine))
            routine.Stop();
        Set(label, value, color);
    }

    /// <param name="label">Shows the number.</param>
    /// <param name="value">Where it counts to.</param>
    /// <param name="color">Colour mark while it counts.</param>
    /// <param name="onFinished">Called when the value is there.</param>
    public void Update(Label? label, long value, string color = "", Action? onFinished = null)
    {
        if (label == null)
            return;
        if (Shown(label) is { } now && now < value && owner.Object.Active)
        {
            if (counting.Remove(label, out var routine))
                routine.Stop();
            counting[label] = owner.Start(AddCount(label, now, value, color, onFinished));
            return;
        }
        Write(label, value, color);
        onFinished?.Invoke();
    }

    /// <summary>The number in a label, without its colour; null before anything was written.</summary>
    public static long? Shown(Label? label)
    {
        string text = label?.Text ?? "";
        if (text.Contains('[') && text.Length > 11)
            text = text[8..^3];
        return long.TryParse(text, CultureInfo.InvariantCulture, out long value) ? value : null;
    }

    private static IEnumerator AddCount(Label label, long from, long to, string color, Action? onFinished)
    {
        for (float start = Clock.Real; Clock.Real - start < Seconds; )
        {
            Set(label, from + (long)((to - from) * (double)((Clock.Real - start) / Seconds)), color);
            yield return null;
        }
        Set(label, to, color);
        onFinished?.Invoke();
    }

    private static void Set(Label label, long value, string color) =>
        label.Text = color == "" ? value.ToString(CultureInfo.InvariantCulture) : $"{color}{value}[-]";
}
