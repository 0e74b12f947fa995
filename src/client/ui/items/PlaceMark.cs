using Banners.Engine;

namespace Banners.Client;

internal static class PlaceMark
{
    /// <summary>A medal for the first three, a number for the others. True for a medal.</summary>
    public static bool Show(Sprite medal, Label number, int place)
    {
        bool hasMedal = place is >= 1 and <= 3;
        medal.Object.ActiveSelf = hasMedal;
        if (hasMedal)
            medal.Name = $"ui_paihangbang_xiao{place}";
        number.Text = hasMedal ? "" : $"{place}";
        return hasMedal;
    }

    /// <summary>The player finds his own row at a glance. For the template "ownRow".</summary>
    public static void Frame(SceneObject own, string playerId) => own.ActiveSelf = playerId == Player.playerId;
}
