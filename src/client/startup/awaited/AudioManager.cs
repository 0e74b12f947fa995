// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class AudioManager : SingletonBehaviour<AudioManager>
{
    public void PlayUI(string name) { }
    public void PlayBg(string name, bool loop, float fadeSeconds, float volume) { }
    public void HaltAll() { }
}
