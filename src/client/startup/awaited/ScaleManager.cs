// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class ScaleManager : SingletonBehaviour<ScaleManager>
{
    public float DesignWidth, DesignHeight;
    public float Scale { get; private set; } = 1;
    public void Init() => Scale = Math.Min(Math.Max(Screen.Width, Screen.Height) / DesignWidth, Math.Min(Screen.Width, Screen.Height) / DesignHeight);
}
