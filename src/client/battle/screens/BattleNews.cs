using Banners.Messages;

namespace Banners.Client;

/// <summary>What <see cref="MsgDef.Notify_LevelLoaded"/> tells: both armies stand and wait for the word.</summary>
public readonly record struct LoadedLevel(Soldier[] Units, Action StartFight, LevelInfo Level)
{
    public static LoadedLevel Of(object? message)
    {
        var parts = (object[])message!;
        return new((Soldier[])parts[0], (Action)parts[1], (LevelInfo)parts[2]);
    }

    /// <summary>Gives the word, and uncovers the field.</summary>
    public void Begin()
    {
        StartFight();
        SysDelegate.hideBattleLoading?.Invoke();
    }

    /// <summary>One team against another's, in the place of the screen that has asked for it.</summary>
    public void Duel(UIManager screen, VelkPlayerBaseInfo opponent) =>
        screen.VelkTransTo(screen.Object, new KnownFight(Level, Opponent.Of(opponent)).Window(this), true, Begin);
}

public static class LifeChange
{
    /// <summary>Whom <see cref="MsgDef.Notify_DecreaseBlood"/> tells of.</summary>
    public static Soldier UnitOf(object? message) => (Soldier)((object[])message!)[0];
}
