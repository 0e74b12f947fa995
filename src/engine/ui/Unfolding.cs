namespace Banners.Engine;

/// <summary>On a control that shows and hides a panel: Escape folds it up again before it closes the window around it.</summary>
public sealed class Unfolding : Component
{
    private SceneObject? panel;

    internal bool IsOpen => panel.IsAlive() && panel.Active;

    /// <summary>Shows the panel, or hides it again.</summary>
    public static void Toggle(SceneObject panel, SceneObject control)
    {
        panel.ActiveSelf = !panel.ActiveSelf;
        control.GetOrAdd<Unfolding>().panel = panel;
    }
}
