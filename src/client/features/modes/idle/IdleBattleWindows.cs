/*
 * Starts the two idle fights, one against a boss and one in defence of a gate, and runs their
 * battle windows. Each StageFight names the call that enters the fight, gives the player's id, and
 * turns the loaded level into the opening call of its window. The windows hand their own widgets
 * to BossBattleWindow, which they share, and open the matching result window when the battle ends.
 * They differ mainly in whom the life panel follows and how the automatic switch is drawn.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The boss is not part of the request. He is only carried along until the level is loaded, so that
/// the window can show his face.
/// </summary>
public sealed class IdleBossFight(string boss) : StageFight<TiaozhanGuajiData>("enterFight", new() { playerId = Player.playerId })
{
    public override WindowCall Window(LoadedLevel loaded) => guajibossbattleVelkUIManager.With(loaded, boss);
}

public sealed class CityDefence()
    : StageFight<TiaozhanShouchengData>("enterDefenceCityFight", new() { playerId = Player.playerId })
{
    public override WindowCall Window(LoadedLevel loaded) => shouchengbattleVelkUIManager.With(loaded);
}

/// <summary>Three lent generals against the stage's boss.</summary>
public sealed class guajibossbattleVelkUIManager : BossBattleWindow
{
    private Sprite autoReleaseTex = null!,
        autoReleasebg = null!;

    /// <summary>The line below his bars, as the window has it.</summary>
    private Label guajiLb = null!;

    public override void VelkInitOther()
    {
        // Set before the base is initialised, so that the base already finds the battle type.
        currentBattleType = VelkBattleType.Pve;
        base.VelkInitOther();
        // These indices follow this window's own layout. The gate's window numbers its sprites and
        // effects differently, so they can't be moved up into the shared class.
        wuJiangParent1 = Objects[1];
        autoReleaseBtn = Objects[2];
        autoReleaseTex = Sprites[6];
        autoReleasebg = Sprites[7];
        canRealeaseFx = Effects[3];
        guajiLb = Labels[2];
        TakeBossBar(wound: Sprites[8]);
    }

    public static WindowCall With(LoadedLevel loaded, string boss) =>
        new("ui_win_guajibossbattle", [loaded.Units, loaded.Level, true, boss]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The boss stands at place 3, behind the parameters that both battle windows have. His
        // face is set first because the base receives onFinished and may report the window ready.
        ShowBossFace((string)pars[3]!);
        base.VelkDoInitShow(pars, onFinished);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        BattleCamera.instance.Open(false);
    }

    protected override void ShowSwitch(bool on) => ShowSwitch(autoReleaseTex, autoReleasebg, on);

    protected override void VelkBattleEnd(object? obj)
    {
        base.VelkBattleEnd(obj);
        // Passes on the battle's own record, from which the result window takes the wounds and the
        // outcome to report.
        Act(() => VelkShowWindow(Object, guajibossbattleendVelkUIManager.With((BattleEndInfo)obj!), true, null));
    }
}

/// <summary>Three lent generals before their gate. Only the gate counts, so the panel is the gate's.</summary>
public sealed class shouchengbattleVelkUIManager : BossBattleWindow
{
    private Sprite autoReleaseTex = null!,
        autoGround = null!;

    public static WindowCall With(LoadedLevel loaded) => new("ui_win_shouchengbattle", [loaded.Units, loaded.Level, true]);

    public override void VelkInitOther()
    {
        currentBattleType = VelkBattleType.Pve;
        base.VelkInitOther();
        wuJiangParent1 = Objects[1];
        autoReleaseBtn = Objects[2];
        autoReleaseTex = Sprites[2];
        autoGround = Field<Sprite>("autoGround");
        canRealeaseFx = Effects[2];
        TakeBossBar(wound: Sprites[6]);
    }

    /// <summary>
    /// Both conditions are needed: a red general is no door, and a door of another camp is not the
    /// one being defended.
    /// </summary>
    protected override bool TakesThePanel(Soldier unit) => unit.Camp == Soldier.CampType.Red && unit.IsDoor;

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        BattleCamera.instance.Open(false);
    }

    protected override void ShowSwitch(bool on)
    {
        // This window swaps the lettering and the ground by name, where the boss's window leaves
        // both sprites to the shared overload.
        autoReleaseTex.Name = on ? "ui_com_ziti_gjz" : "ui_com_ziti_zdzd";
        autoGround.Name = on ? "ui_zd_btn01" : "ui_zd_btn02";
    }

    protected override void VelkBattleEnd(object? obj)
    {
        base.VelkBattleEnd(obj);
        // The base closes the battle first; the result window then counts each general's kills
        // from this same record.
        Act(() => VelkShowWindow(Object, shouchengbattleendVelkUIManager.With((BattleEndInfo)obj!), true, null));
    }
}
