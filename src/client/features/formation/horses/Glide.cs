using System.Collections;
using Banners.Engine;

namespace Banners.Client;

internal static class Glide
{
    /// <summary>Tells every frame what part of so many real seconds has passed, and at the end that all has.</summary>
    public static IEnumerator For(float seconds, Action<float> show)
    {
        for (float start = Clock.Real; Clock.Real - start < seconds; )
        {
            show((Clock.Real - start) / seconds);
            yield return null;
        }
        show(1);
    }
}
