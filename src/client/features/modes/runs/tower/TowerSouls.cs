/*
 * Draws the souls of the tower: what a floor may drop, and what has been won there. The possible
 * drops are read from a name alone, while won items share one base class that tells souls from
 * silver by whether VelkFightSoulHelper can read the name. That base serves both the cells of the
 * battle's end and those of the reward list, which centres its cells, shrinks a long row and lets
 * the cells pop in by turns.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a floor may drop. Of a fight soul only the stars are known beforehand.</summary>
public sealed class VelkTongTianDropItemProp : CachedBehaviour
{
    private Sprite frame = null!,
        beast = null!;
    private UI3DFX fx = null!;
    private Label itemName = null!;
    private int star;
    private string dropName = "";

    private bool IsEssence => dropName.StartsWith("fightsoul_6_", StringComparison.Ordinal);

    protected override void Wake()
    {
        frame = Sprites[0];
        beast = Sprites[2];
        fx = Effects[0];
        itemName = Labels[0];
    }

    public void VelkBindValue(string name)
    {
        Object.ActiveSelf = true;
        // Set first, because IsEssence reads it in the lines below. An essence gets its beast and
        // a fixed name; another soul shows no beast, only its frame and a title made from its
        // stars.
        dropName = name;
        VelkFightSoulHelper.TryRead(name, out _, out star);
        frame.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(star);
        beast.Name = IsEssence ? VelkFightSoulHelper.Beast(FightSoulType.FightSoulType_Exp) : "";
        itemName.Color = VelkFightSoulHelper.VelkStarColor;
        itemName.Text = IsEssence ? Local("fightsoul_6") : Local($"fightsoulpinzhi_{star}") + Local("fightsoul");
    }

    public void VelkPlayFx()
    {
        // Uses the star left by VelkBindValue, so the cell must be bound first. An effect other
        // than the essence's is left alone while it runs, so a redraw does not start it over.
        if (IsEssence)
            VelkFightSoulHelper.PlayFightSoulFX(fx, FightSoulType.FightSoulType_Exp, star);
        else if (!fx.IsPlaying)
            fx.Play($"fx_ui_wenhao{star}", null);
    }
}

/// <summary>A fight soul that has been won, or the silver beside it, with its count.</summary>
public abstract class WonSoul : VelkListItemBase<BattleDropItem>
{
    protected UI3DFX fx = null!;

    private Sprite frame = null!,
        coin = null!,
        beast = null!;
    private Label soulName = null!,
        count = null!;

    protected override void Wake()
    {
        frame = Sprites[0];
        coin = Sprites[1];
        beast = Sprites[2];
        fx = Effects[0];
        soulName = Labels[0];
        count = Labels[1];
    }

    protected override void VelkDoBindValue(BattleDropItem val)
    {
        // Silver fails this read. It then gets the coin, an ordinary drop title and a stopped
        // effect, which matters when the cell showed a soul before.
        bool isSoul = VelkFightSoulHelper.TryRead(val.name, out int kind, out int star);
        frame.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(star);
        coin.Object.ActiveSelf = !isSoul;
        beast.Name = isSoul ? VelkFightSoulHelper.Beast(kind) : "";
        if (isSoul)
            VelkFightSoulHelper.PlayFightSoulFX(fx, kind, star);
        else
            fx.Stop();
        soulName.Text = isSoul ? Local($"fightsoul_{kind}") : VelkDropHelper.VelkDropTitle(val.name);
        soulName.Color = VelkFightSoulHelper.VelkStarColor;
        count.Text = $"x{val.count}";
    }
}

public sealed class VelkTongTianBattleendDropItemProp : WonSoul
{
    public void VelkBindValue(BattleDropItem drop) => VelkValue = drop;
}

public sealed class VelkTongTianRewardItem : WonSoul
{
    public void PlayFx()
    {
        // A cell without a value, or with silver, has no soul to light up.
        if (val == null || !VelkFightSoulHelper.TryRead(val.name, out _, out _))
            fx.Stop();
        else if (!fx.IsPlaying)
            fx.Play();
    }
}

public sealed class VelkTongTianRewardList : CentredGeneralList<BattleDropItem>
{
    public const string Cell = "ui_item_tongtianrewarditem";
    private const float FirstPop = 0.3f,
        PopGap = 0.1f,
        Room = 890;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkTongTianRewardItem);

    /// <summary>They come one after another.</summary>
    public void Show(List<BattleDropItem> souls)
    {
        // The cells have to be there before they are played and popped in. The values given to
        // PopIn run 0.3, 0.4, 0.5 and so on.
        ShowCentred(souls);
        DrawTogether(souls.Count);
        playFx();
        foreach (var (index, cell) in items.Index())
            PopIn.Begin(cell, FirstPop + index * PopGap);
    }

    /// <summary>A long row keeps between the rods of the scroll.</summary>
    private void DrawTogether(int count)
    {
        // Ten cells of width 100 need 1000, so the scale is 0.89; five need 500 and stay at 1.
        // With no cells the float division gives infinity, so the scale is 1 as well.
        float scale = Math.Min(1, Room / (count * (grid?.CellWidth ?? 1)));
        Object.LocalScale = new(scale, scale, 1);
        Object.LocalPosition = Object.LocalPosition with { X = Object.LocalPosition.X * scale };
    }

    public void playFx() => items.ForEach(cell => cell.Get<VelkTongTianRewardItem>()?.PlayFx());
}
