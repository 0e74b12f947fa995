// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkFloatView : SingletonBehaviour<VelkFloatView>
{
    public void VelkShow(string hint, float moveTime, float waitTime) { }
    public void VelkHide() { }
}
