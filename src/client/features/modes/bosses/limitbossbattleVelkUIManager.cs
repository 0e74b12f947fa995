/*
 * Runs the fight of a team against one giant and picks the end window by the request that began
 * it. VelkInitOther names the battle type before the base sets itself up, then takes the scene's
 * widgets by index. When the fight is over, VelkBattleEnd lets the base finish, adds a last hurt
 * record and passes the whole list on.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Up to ten generals against one giant: the boss of the hour, or that of the legion.</summary>
public sealed class limitbossbattleVelkUIManager : BossBattleWindow
{
    private Sprite autoReleaseTex0 = null!,
        autoReleaseTex1 = null!;

    public static WindowCall With(LoadedLevel loaded) => new("ui_win_limitbossbattle", [loaded.Units, loaded.Level, true]);

    public override void VelkInitOther()
    {
        currentBattleType = VelkBattleType.LimitBoss;
        base.VelkInitOther();
        wuJiangParent1 = Objects[1];
        autoReleaseBtn = Objects[2];
        autoReleaseTex0 = Sprites[2];
        autoReleaseTex1 = Sprites[6];
        canRealeaseFx = Effects[2];
        TakeBossBar(wound: Sprites[7]);
    }

    protected override void ShowSwitch(bool on) => ShowSwitch(autoReleaseTex0, autoReleaseTex1, on);

    protected override void VelkBattleEnd(object? obj)
    {
        base.VelkBattleEnd(obj);
        var info = (BattleEndInfo)obj!;
        hurtRecords.Add(VelkGetHurtRecord(info));
        // Both bosses share this window and its LimitBoss type, so only the type of the request
        // tells them apart; any other request opens nothing.
        if (info.info is VelkStartLimitBossReq)
            Open(limitbossbattleendVelkUIManager.With(info, hurtRecords));
        else if (info.info is VelkStartLegionBossReq)
            Open(legionbossbattleendVelkUIManager.With(info, hurtRecords));

        void Open(WindowCall end) => Act(() => VelkShowWindow(Object, end, false, null));
    }
}
