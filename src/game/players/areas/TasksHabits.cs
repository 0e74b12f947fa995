namespace Banners.Game.Players;

internal sealed class TasksHabits : Habits
{
    private const int Ready = 1;

    public override void Claim(SteadyPlayer player)
    {
        if (Session.signCache.signInitResp?.signRewards.Find(reward => reward.signStatus == Ready) is { } today)
            player.Do(() => Session.VelkSignToday(today.day, null, null));
        if (Session.signCache.signInitResp?.totalSignReward is { status: Ready })
            player.Do(() => Session.VelkGetTotalSignReward(null, null));
    }
}
