using Banners.Messages;

namespace Banners.Client;

/// <summary>Generals in one row, which stands in the middle of its place however long it is.</summary>
public abstract class CentredGeneralList<T> : VelkListBase<T>
{
    public void ShowCentred(List<T> rows)
    {
        UpdateList(rows, 0, false);
        Object.LocalPosition = Object.LocalPosition with { X = -(grid?.CellWidth ?? 0) * (rows.Count - 1) / 2 };
    }
}

/// <summary>Generals with the experience and the kills that a fight has brought them.</summary>
public sealed class VelkBattleEndPVEWuJiangList : CentredGeneralList<VelkBattleEndWuJiang>
{
    protected override string PrefabName => VelkBattleEndPVEWujiangProp.Asset;
    protected override Type ItemType => typeof(VelkBattleEndPVEWujiangProp);

    private List<VelkBattleEndPVEWujiangProp> Rows => Object.GetBelow<VelkBattleEndPVEWujiangProp>(inactive: false);

    public void VelkplayFx() => Rows.ForEach(row => row.VelkPlayFx());

    public void VelkstopFx() => Rows.ForEach(row => row.VelkStopFx());
}

public sealed class VelkBattleEndWuJiangList : CentredGeneralList<VelkBattleEndWuJiang>
{
    protected override string PrefabName => VelkBattleEndWujiangProp.Asset;
    protected override Type ItemType => typeof(VelkBattleEndWujiangProp);
}

public sealed class VelkBattleEndItemList : VelkListBase<BattleDropItem>
{
    protected override string PrefabName => VelkBattleEndItemProp.Asset;
    protected override Type ItemType => typeof(VelkBattleEndItemProp);
}
