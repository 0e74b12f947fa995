using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What the god of wealth or the treasure bowl offers at this moment.</summary>
public readonly record struct WealthOffer(EventTime Time, bool IsUsedUp, int Gold, int VipLevel);

/// <summary>What those two share: the terms of the next draw, its button, and the picture that plays. For the template "wealthTerms".</summary>
public sealed class WealthTable
{
    private const float RefreshSeconds = 30;

    private readonly Component owner;
    private readonly Func<WealthOffer> offer;
    private readonly EventCountdown countdown;
    private readonly Label timeLabel,
        needGold,
        spent;
    private readonly SceneObject lingquBtn,
        stake;
    private readonly SkeletalAnimation treeSkeleton;
    private bool isPlaying;

    public WealthTable(
        Component owner,
        Widgets<Label> labels,
        Widgets<SceneObject> objects,
        SceneObject stake,
        SkeletalAnimation tree,
        Func<WealthOffer> offer
    )
    {
        this.owner = owner;
        this.offer = offer;
        countdown = new(objects[0], objects[1], labels[1], labels[2]) { NamesDays = true };
        timeLabel = labels[0];
        needGold = labels[3];
        spent = labels[4];
        this.stake = stake;
        lingquBtn = objects[2];
        treeSkeleton = tree;
    }

    public Action<SceneObject> OnDraw
    {
        init => lingquBtn.Get<OnClickWrapper>()!.onClick = value;
    }

    /// <summary>While the picture plays, the terms of the draw that it shows stay.</summary>
    public bool CanBeDrawn => owner.Running && !isPlaying;

    public void Draw(bool looksUsable, bool alwaysReacts)
    {
        var now = offer();
        timeLabel.Text = now.Time.From == "" ? "" : $"{now.Time.From}--{now.Time.To}";
        needGold.Text = $"{now.Gold}";
        stake.ActiveSelf = !now.IsUsedUp;
        spent.Text = now is { IsUsedUp: true, Time.Runs: true } ? Spent(now) : "";
        VelkButtonHelper.VelkSetButtonEnabledOrange(lingquBtn, looksUsable, alwaysReacts);
        countdown.Follow(owner, () => offer().Time);
    }

    /// <summary>Lets the list of wins be asked for now and then.</summary>
    public void KeepFresh(Action refresh) => owner.StartAnew(syncRewardItems(refresh), nameof(syncRewardItems));

    private static IEnumerator syncRewardItems(Action refresh)
    {
        while (true)
        {
            yield return Wait.Seconds(RefreshSeconds);
            refresh();
        }
    }

    /// <summary>Why nothing more can be drawn, and whether tomorrow it can.</summary>
    private static string Spent(WealthOffer now) =>
        Local(Session.EndsToday(now.Time.EndsIn) ? "caishenlastday" : "caishenallreceived");

    /// <summary>All conditions but the gold; the player is told which is not met.</summary>
    public bool AllowsDraw()
    {
        var now = offer();
        if (!now.Time.AllowsClaim())
            return false;
        if (now.IsUsedUp)
            Hint(Spent(now));
        return !now.IsUsedUp && VelkCheckExploreVisitVIP(now.VipLevel);
    }

    private static bool VelkCheckExploreVisitVIP(int needed)
    {
        if (Player.VipLevel >= needed)
            return true;
        VelkCheckStatusHelper.VelkShowVip(Local("jubaopenvip", needed), null);
        return false;
    }

    /// <summary>The stake flies in and more comes out. Nothing can be touched meanwhile.</summary>
    public void Play(Action then)
    {
        isPlaying = true;
        VelkLoading.instance.ShowCollider();
        Recruiting.PlaySound("sound_wealth");
        treeSkeleton.Play(
            "play",
            loop: false,
            () =>
            {
                Release();
                treeSkeleton.Play("loop", loop: true);
                then();
            }
        );
    }

    /// <summary>Also for an owner who goes while the picture plays.</summary>
    public void Release()
    {
        if (isPlaying && VelkLoading.instance.IsAlive())
            VelkLoading.instance.HideCollider();
        isPlaying = false;
    }
}
