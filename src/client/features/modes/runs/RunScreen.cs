namespace Banners.Client;

/// <summary>The home of a mode whose fights form a run. Its details and line-ups hand it the team, and it starts the fight.</summary>
public abstract class RunScreen : ModeScreen
{
    /// <summary>As a window's parameter.</summary>
    protected Action<object?[]> FightCallback => VelkDoFormationFight;

    public virtual void VelkDoFormationFight(object?[] pars)
    {
        var choice = ChosenTeam.Of(pars);
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang(choice.Generals))
            IntoBattle.Return(this, choice.BackLevel, () => VelkDoFight(choice.Generals, choice.WiseSkills));
    }

    public abstract void VelkDoFight(List<string> wuJiangs, List<string> wiseSkillIds);

    protected void Launch(BattleLaunch launch) => VelkTransTo(Object, BattleTempVelkUIManager.With(launch), true, null);
}

/// <summary>What the fight callback of a run is handed.</summary>
/// <param name="BackLevel">So many windows lie above the one that gave the callback.</param>
public sealed record ChosenTeam(List<string> Generals, int BackLevel, List<string> WiseSkills)
{
    public object?[] Pars => [Generals, BackLevel, WiseSkills];

    /// <summary>The lists are copied: replies change those of the session in place.</summary>
    public static ChosenTeam Of(object?[] pars) => new([.. (List<string>)pars[0]!], (int)pars[1]!, [.. (List<string>)pars[2]!]);
}
