using Banners.Engine;

namespace Banners.Client;

public static class VelkFightSoulTbl
{
    public const string tbl = "fightsoul",
        id = "id",
        fx = "fx",
        addVal = "addVal",
        eatAddVal = "eatAddVal";

    public static string GetKey(int type, int star) => $"{type}_{star}";
}

/// <summary>How fight souls look: their kind and their stars tell.</summary>
public static class VelkFightSoulHelper
{
    public static string VelkfightSoulFrameSpriteName(int star) => $"ui_com_yuankuang{(star is >= 2 and <= 5 ? star : 1)}";

    /// <summary>The picture of its beast, which lies in its flame.</summary>
    public static string Beast(int type) => $"soulbeast_{type}";

    public static Color VelkTypeColor(int type) => type is >= 1 and <= 5 ? Color.FromBytes(255, 228, 0) : Color.White;

    public static Color VelkStarColor => Color.FromBytes(229, 212, 199);

    /// <summary>Kind and stars out of an item's name, "fightsoul_3_5".</summary>
    internal static bool TryRead(string itemName, out int type, out int star)
    {
        (type, star) = (0, 0);
        return itemName.StartsWith("fightsoul_", StringComparison.Ordinal)
            && itemName.Length > 12
            && int.TryParse(itemName.AsSpan(itemName.Length - 3, 1), out type)
            && int.TryParse(itemName.AsSpan(itemName.Length - 1), out star);
    }

    /// <summary>A soul that is shown already goes on.</summary>
    public static void PlayFightSoulFX(UI3DFX holder, int type, int star)
    {
        string effect = ResTableFullNameWrapper.GetItem(
            VelkFightSoulTbl.tbl,
            VelkFightSoulTbl.GetKey(type, star),
            VelkFightSoulTbl.fx
        );
        if (effect == "" || holder.IsPlaying && holder.fxName == effect)
            return;
        Play(holder, effect);
    }

    private static void Play(UI3DFX holder, string effect)
    {
        holder.Stop();
        VelkStarHelper.VelkClearStar(holder.Object);
        holder.Play(effect, null);
    }
}
