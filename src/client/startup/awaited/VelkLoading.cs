// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkLoading : SingletonBehaviour<VelkLoading>
{
    public void ShowLoading() { }
    public void HideLoading() { }
    public void HideAll() { }
    public void ShowCollider() { }
    public void HideCollider() { }
    public bool isLoading() => false;
}
