// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class LevelBehaviour : SingletonBehaviour<LevelBehaviour>
{
    public void StartLevel<T>(string url, T request)
        where T : class { }
}
