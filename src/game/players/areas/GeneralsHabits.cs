/*
 * Levels up the fielded generals one request at a time, lowest level first, from the unlock level
 * on and only as long as the bag holds a potion.
 */
namespace Banners.Game.Players;

internal sealed class GeneralsHabits : Habits
{
    private static bool HasPotions =>
        Session
            .GetPackageItems(item => item.count > 0 && Session.wuJCache.yaoshuis.Exists(potion => potion.name == item.itemId))
            .Count > 0;

    /// <summary>Whoever of the team is furthest behind drinks first.</summary>
    public override void Raise(SteadyPlayer player)
    {
        if (Session.VelkPlayerInfo.Level < Session.VelkSysInfo.levelupLevel)
            return;
        var team = Session.VelkGetAllWuJiangs().Where(general => Session.BattleFormation.wuJiangs.Contains(general.name));
        // The order is fixed when the loop begins, but potions are looked up again for each
        // general below the player's own level, because the one before may have emptied the bag.
        foreach (var general in team.OrderBy(general => general.level))
            if (general.level < Session.VelkPlayerInfo.Level && HasPotions)
                player.Do(() => Session.VelkWuJiangAutoLevelup(general.name, null, null));
    }
}
