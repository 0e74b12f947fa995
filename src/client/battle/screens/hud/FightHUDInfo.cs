using Banners.Engine;

namespace Banners.Client;

public enum FightHUDTrackType
{
    Up,
    Parabola,
}

public enum FlyType
{
    flyUp,
    flyDownLeft,
    flyDownRight,
}

/// <summary>The table that says, for each camp and kind of text, how it flies.</summary>
public static class VelkHudInfoTbl
{
    public const string TblName = "hudInfo",
        id = "id",
        campType = "campType",
        infoType = "InfoType",
        trackType = "trackType";
}

/// <summary>Turns what happens to a unit into a text that floats over it.</summary>
public sealed class FightHUDInfo : SingletonBehaviour<FightHUDInfo>
{
    private readonly Dictionary<(bool Enemy, FightHUDInfoType Type), FightHUDTrackType> tracks = [];

    public void VelkInitHudInfo()
    {
        tracks.Clear();
        foreach (string row in ResTableContainer.GetTable(VelkHudInfoTbl.TblName)?.GetCol(VelkHudInfoTbl.id) ?? [])
        {
            int Cell(string column) => ResTableFullNameWrapper.GetIntItem(VelkHudInfoTbl.TblName, row, column);
            bool enemy = Cell(VelkHudInfoTbl.campType) == 1;
            tracks[(enemy, (FightHUDInfoType)Cell(VelkHudInfoTbl.infoType))] = (FightHUDTrackType)Cell(VelkHudInfoTbl.trackType);
        }
    }

    /// <param name="target">The unit.</param>
    /// <param name="fromLeftToRight">Its camp advances to the right; numbers fly the way that it is pushed.</param>
    /// <param name="type">What has happened.</param>
    /// <param name="val">An amount, or the number of a buff.</param>
    public void VelkShowText(Component target, bool fromLeftToRight, FightHUDInfoType type, int val)
    {
        var unit = (Soldier)target;
        if (!HUDTextManager.instance.HudTextDict.TryGetValue(unit.Object, out var texts) || !IsWorthTelling(unit, type))
            return;
        bool enemy = unit.Camp != Soldier.CampType.Red;
        if (!tracks.TryGetValue((enemy, type), out var track))
            return;
        var thrown = fromLeftToRight ? FlyType.flyDownLeft : FlyType.flyDownRight;
        var text = new BattleText(type, track == FightHUDTrackType.Up ? FlyType.flyUp : thrown, val, fromLeftToRight, enemy);
        texts.VelkAddText<VelkHudDecreaseBloodText>([text]);
    }

    private static bool IsWorthTelling(Soldier unit, FightHUDInfoType type)
    {
        if (unit.IsBoss || LevelBehaviour.instance.GameMode == LevelBehaviour.Mode.PVE_SHOWSKILL)
            return true;
        return type is not (FightHUDInfoType.Enbuff or FightHUDInfoType.Debuff) && QualityManager.HudText;
    }
}
