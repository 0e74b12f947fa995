using Banners.Engine;

namespace Banners.Client;

/// <summary>One unit of what its camera sees is one pixel of the screen.</summary>
public sealed class InitCamera : CachedBehaviour
{
    protected override void Wake()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit() => camera!.OrthoSize = Screen.Height / 2;
}
