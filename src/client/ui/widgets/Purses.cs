using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The player's silver, gold and stamina in the labels of a screen, which may lack any of them.</summary>
/// <param name="normal">Colour mark of stamina; empty for the label's own colour.</param>
/// <param name="above">The same while there is more of it than its cap.</param>
public sealed class Purses(
    Component owner,
    Label? silver,
    Label? gold,
    Label? power,
    Label? maxPower,
    string normal = "",
    string above = Purses.Rising
)
{
    /// <summary>Colour mark of stamina that rises above its cap.</summary>
    public const string Rising = "[58E3FF]";

    private readonly RisingNumbers numbers = new(owner);
    private readonly Sprite? silverPlus = owner
        .Object.GetBelow<Sprite>()
        .Find(static sprite => sprite.Object.Name == "addsilver");

    public void Write(VelkPlayerInfo player)
    {
        numbers.Write(silver, player.silver);
        numbers.Write(gold, player.gold);
        numbers.Write(maxPower, player.maxPower);
        WritePower();
        DimClosed();
    }

    /// <summary>What has risen counts up.</summary>
    public void Update(VelkPlayerInfo player)
    {
        numbers.Update(silver, player.silver);
        UpdateGold(player);
        numbers.Update(power, player.power, RisingNumbers.Shown(power) > player.maxPower ? Rising : "", WritePower);
        numbers.Update(maxPower, player.maxPower);
        DimClosed();
    }

    // Silver is sold under the money tree. Until that opens, the plus only tells when.
    private void DimClosed() => silverPlus?.Color = Tints.Of(Features.MoneyTree.IsOpen);

    public void UpdateGold(VelkPlayerInfo player) => numbers.Update(gold, player.gold);

    /// <summary>Stamina as the session knows it now.</summary>
    public void WritePower() => numbers.Write(power, Player.power, Player.power > Player.maxPower ? above : normal);
}
