// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;

namespace Banners.Client;

public sealed class UI3DFX : Component
{
    public string fxName = "";
    public int depth;

    public bool IsPlaying => false;
    public void Play(Action? onFinished) { }
    public void Stop() { }
}

public sealed class UI3DFxContainer : Component { public List<UI3DFX> ui3dFx = []; }
