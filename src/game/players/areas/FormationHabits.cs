namespace Banners.Game.Players;

internal sealed class FormationHabits : Habits
{
    private const int Places = 5;

    /// <summary>The five with most stars: levels he can give to anybody.</summary>
    public override void Raise(SteadyPlayer player)
    {
        var best = Session
            .VelkGetAllWuJiangs()
            .OrderByDescending(general => general.star)
            .ThenByDescending(general => general.fight)
            .Take(Places)
            .Select(general => general.name)
            .ToList();
        if (best.Except(Session.BattleFormation.wuJiangs).Any())
            player.Do(() => Session.VelkChangeFormation(best, null, null));
    }
}
