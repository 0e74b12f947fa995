using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Base of the games of luck: the server has drawn, and the window takes its time to show it.</summary>
public abstract class LuckScreen : OfferScreen
{
    protected const int Claimable = 1;

    private bool isBlocking;

    /// <summary>Covers the window from a draw until the next full drawing.</summary>
    protected abstract SceneObject stretch { get; }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(() => VelkInitValue(onFinished), VelkPointRankList.Cell);

    /// <summary>Others draw too, for the same ranking.</summary>
    public override void AfterDealings() => VelkAfterReloadValue();

    /// <summary>What was drawn is shown to its end among the prizes from which it was drawn.</summary>
    public override void VelkAfterReloadValue() => StartAnew(InitAfterShow(), nameof(InitAfterShow));

    private IEnumerator InitAfterShow()
    {
        while (stretch.ActiveSelf)
            yield return null;
        Hear(() => VelkInitValue(null));
    }

    public override void VelkDoAfterEnable() { }

    public override void VelkDeActive() => EndShow();

    protected abstract void VelkInitValue(Action? onFinished);

    /// <summary>While something moves, the currencies and the keys rest too.</summary>
    protected void BeginShow()
    {
        isBlocking = stretch.ActiveSelf = true;
        VelkLoading.instance.ShowCollider();
    }

    protected void EndShow()
    {
        if (isBlocking && VelkLoading.instance.IsAlive())
            VelkLoading.instance.HideCollider();
        isBlocking = false;
    }

    protected static string RankText(int rank) => rank < 1 ? Local("unladder") : $"{rank}";

    /// <param name="rank">The session's own may be older.</param>
    protected void ShowRankRewards(int type, int rank) =>
        Session.VelkCheckRankReward(
            type,
            tiers =>
            {
                tiers.myRank = rank;
                VelkShowWindow(Object, rankrewardVelkUIManager.With(tiers), true, null);
            }
        );
}

/// <summary>A prize on the wheel or the board. For the template "prizeCell".</summary>
public abstract class PrizeCell : VelkItemBase
{
    private const int GeneralFrame = 0;

    private Sprite icon => Sprites[0];
    private Sprite frame => Sprites[1];
    private Label count => Labels[2];
    private SceneObject soul => Objects[0];
    protected UI3DFX fx => Effects[0];

    /// <param name="name">Null for an empty cell.</param>
    protected void Draw(string? name, int amount)
    {
        var face = new ItemFace(icon, frame, soul);
        isNull = name == null;
        count.Text = "";
        if (name == null)
        {
            face.Clear();
            return;
        }
        itemName = name;
        face.Show(name);
        soul.ActiveSelf |= name.StartsWith("chip_", StringComparison.Ordinal);
        if (name.StartsWith("wujiang_", StringComparison.Ordinal))
            VelkStarHelper.VelkBindHeadFrame(frame, GeneralFrame, false);
        else
            count.Text = $"x{amount}";
    }
}

public sealed class VelkRouletteItemProp : PrizeCell
{
    public VelkRouletteItem? item { get; private set; }

    /// <summary>It has been won.</summary>
    public bool isSelected { get; private set; }

    private SceneObject selectedObj => Objects[1];

    public void VelkBindValue(VelkRouletteItem? prize)
    {
        item = prize;
        Draw(prize?.itemName, prize?.count ?? 0);
        selectedObj.ActiveSelf = prize != null && isSelected;
    }

    /// <summary>The running light is at the cell of that id.</summary>
    public void VelkUpdateValue(int index) => selectedObj.ActiveSelf = isSelected || item?.id == index;

    public void Select()
    {
        isSelected = selectedObj.ActiveSelf = true;
        fx.Play();
    }

    public void Clear() => isSelected = selectedObj.ActiveSelf = false;
}

public sealed class VelkBigMillionaireItemProp : PrizeCell
{
    public VelkVelkDiceItem? item { get; private set; }

    public void VelkBindValue(VelkVelkDiceItem? prize)
    {
        item = prize;
        Draw(prize?.itemName, prize?.count ?? 0);
    }
}
