using System.Collections;
using Banners.Client.LocalUtils.Animations;

namespace Banners.Client;

internal static class Glide
{
    /// <summary>Tells every frame what part of so many real seconds has passed, and at the end that all has.</summary>
    public static IEnumerator For(float seconds, Action<float> show) =>
        MyTween.TimeTween01(seconds, useRealTime: true, MyTween.TweenType.Linear, show);
}
