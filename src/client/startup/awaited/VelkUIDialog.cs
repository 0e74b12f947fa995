// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkUIDialog : SingletonBehaviour<VelkUIDialog>
{
    public bool isDialoging;
    public void Debate(string key, Action? initDebate, Action? onFinished, string playerWuJiang, bool redialog) => onFinished?.Invoke();
}
