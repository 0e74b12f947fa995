using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of the reward hall. It is made when its tab is first chosen, and kept from then on.</summary>
public abstract class HallPage : HostedPage
{
    public const string Group = "jiangli";

    /// <summary>Rewards are shown in the middle of the screen, wherever the page's host has put it.</summary>
    protected Takings Takings => field ??= new(Object, -Object.Parent!.LocalPosition);

    protected override void OnDestroy() => Release(Group, VelkUpdateValue);

    /// <summary>Makes it the page that is seen.</summary>
    public void VelkShow(Action? update)
    {
        Appear(jiangliVelkUIManager.depth, update, VelkUpdateValue);
        VelkLoadValue();
    }

    /// <summary>Draws it from what the client knows now. A page keeps no state of its own: the day's reload replaces all of it.</summary>
    public virtual void VelkLoadValue() => fxs.ForEach(static fx => fx.Play());

    public virtual void VelkUpdateValue()
    {
        // A page that is out of sight is drawn when it comes back.
        if (Object.Active)
            VelkLoadValue();
        onUpdate?.Invoke();
    }

    public virtual void OnCloseBtnVelkClick(SceneObject sender) => Object.ActiveSelf = false;

    public void OnPayBtnVelkClick(SceneObject sender) => TopBar.AddGold(Object);

    /// <summary>Draws currencies, page and tabs as they are after a claim, and shows what it has brought.</summary>
    protected void Claimed(List<VelkRewardItem> rewards)
    {
        TopBar.UpdateValueWithOutOther();
        if (Object.Active)
            DrawAfterClaim();
        onUpdate?.Invoke();
        Takings.Show(rewards);
    }

    protected virtual void DrawAfterClaim() => VelkLoadValue();

    /// <summary>Before a claim. What it answers takes the reply's word on it.</summary>
    /// <param name="reason">For the publisher, should gold come.</param>
    protected Action<bool> Expect(List<VelkRewardItem> rewards, string? reason)
    {
        // The row's own list is written over by later replies.
        List<VelkRewardItem> promised = [.. rewards];
        Takings.Expect();
        return success =>
        {
            if (!success || !Exists)
                return;
            if (reason != null)
                Takings.ReportGold(reason);
            Claimed(promised);
        };
    }
}
