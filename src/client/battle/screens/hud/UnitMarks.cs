using Banners.Engine;

namespace Banners.Client;

/// <summary>What hangs over a unit in a fight: its numbers and its bar of life.</summary>
public static class UnitMarks
{
    public const string TextAsset = "ui_item_decreasebloodtext",
        BarAsset = "ui_item_hudblood";
    private const float TextOffset = 16;

    /// <summary>Copies are made ahead, so that the first blows cost no more than the later ones.</summary>
    public static void Warmup(int bars, int texts)
    {
        ObjectCache.instance.WarmupPool(BarAsset, bars);
        ObjectCache.instance.WarmupPool(TextAsset, texts);
    }

    public static void AddTexts(Camera battleCamera, Soldier unit, float aboveHead) =>
        HUDTextManager.instance.VelkCreateHudText(battleCamera, unit.Object, TextAsset, unit.Height + aboveHead, TextOffset);

    public static void AddBar(Camera battleCamera, Soldier unit, float aboveHead) =>
        HudTitleManager.instance.CreateHudTitle<VelkHudBloodTitle>(
            battleCamera,
            unit.Object,
            BarAsset,
            [unit.TotalLife, unit.Camp, unit.Hp],
            unit.Height + aboveHead
        );

    public static void UpdateBar(Soldier unit)
    {
        if (HudTitleManager.instance.HudTextDict.TryGetValue(unit.Object, out var bar))
            bar.UpdateValue([unit.Hp]);
    }

    public static void Clear()
    {
        if (HUDTextManager.instance.IsAlive())
            HUDTextManager.instance.VelkClear();
        if (HudTitleManager.instance.IsAlive())
            HudTitleManager.instance.Clear();
    }
}
