using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Covers the game while a request runs, for as long as one of them does, and apart from that keeps the player's finger away
/// while windows move.
/// </summary>
public sealed class VelkLoading : SingletonBehaviour<VelkLoading>
{
    private const int ColliderDepth = 30,
        ShadowDepth = 50;

    private SceneObject shadow = null!,
        blocker = null!,
        words = null!;
    private Panel shadowPanel = null!,
        colliderPanel = null!;
    private int count;

    protected override void Wake()
    {
        base.Wake();
        (shadow, blocker, words) = (Objects[1], Objects[2], Objects[3]);
        (shadowPanel, colliderPanel) = (Panels[0], Panels[1]);
        shadow.ActiveSelf = blocker.ActiveSelf = false;
    }

    /// <summary>One more request runs.</summary>
    public void ShowLoading()
    {
        // The other half of a double click must not ask for it again.
        Pointer.TookEffect();
        count++;
        Show(shadow, shadowPanel, ShadowDepth);
    }

    /// <summary>One request has ended. The cover goes at the end of the frame, so that the next request doesn't let it flicker.</summary>
    public void HideLoading() => count = Math.Max(0, count - 1);

    public void HideAll() => count = 0;

    /// <summary>The screen itself says what the player waits for: until then the cover only keeps fingers away.</summary>
    public void LeaveWordsToScreen() => words.ActiveSelf = false;

    public void ShowCollider() => Show(blocker, colliderPanel, ColliderDepth);

    public void HideCollider() => blocker.ActiveSelf = false;

    public bool KeepsFingerAway => blocker.ActiveSelf;

    public bool isLoading() => blocker.ActiveSelf || shadow.ActiveSelf;

    protected override void LateUpdate()
    {
        if (count > 0)
            return;
        shadow.ActiveSelf = false;
        words.ActiveSelf = true;
    }

    private static void Show(SceneObject cover, Panel panel, int depth)
    {
        if (cover.ActiveSelf)
            return;
        panel.Depth = UIController.instance.CalcDepthOffset() + depth;
        cover.ActiveSelf = true;
    }
}
