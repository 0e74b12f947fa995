// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Scales what stands on it to the screen.</summary>
public sealed class MyUIRoot : Component
{
    protected override void FirstFrame() => Object.LocalScale = new(ScaleManager.instance.Scale);
}
