namespace Banners.Client;

/// <summary>The end of a fight from which the player can go straight into the next one of his run.</summary>
public abstract class RunEndWindow : BattleEndManager
{
    /// <summary>The row moves aside by so much for a third button.</summary>
    private const float Aside = 120;

    protected Action<object?[]> FightCallback => VelkDoFormationFight;

    /// <summary>Both panels have the button; a run that is over has none.</summary>
    protected void OfferNextFight(bool goesOn)
    {
        foreach (var button in Object.GetBelow<UIEvent>().Where(control => control.Object.Name == "Fight"))
            button.Object.ActiveSelf = goesOn;
        loseWindow!.Ways.LocalPosition = new(goesOn ? -Aside : 0, 0, 0);
    }

    public void VelkDoFormationFight(object?[] pars)
    {
        var choice = ChosenTeam.Of(pars);
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang(choice.Generals))
            IntoBattle.Return(this, WindowsOfBattle + choice.BackLevel, () => VelkDoFight(choice));
    }

    /// <summary>The mode's screen has been made anew behind the loading screen, and starts this fight as it does the first.</summary>
    private static void VelkDoFight(ChosenTeam choice)
    {
        if (UIController.instance.uiManager is RunScreen home)
            home.Act(() => home.VelkDoFight(choice.Generals, choice.WiseSkills));
        else
            VelkBattleLoading.instance.VelkHide();
    }
}
