// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class WiseskillDesView : SingletonBehaviour<WiseskillDesView>
{
    protected override void FirstFrame() => Object.ActiveSelf = false;
}
