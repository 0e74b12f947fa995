/*
 * Shows one piece of gear at its present and next level and buys levels for silver: one, as many
 * as can be had, or levels for all pieces at once. VelkLoadValue draws the general's record. A
 * button checks first, then asks the server through GearPiece or Session, and a good reply goes
 * through LevelGained to ShowSuccess, which redraws the values near its end. VelkStopFX breaks
 * that sequence off and does the redrawing itself.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The anvil: a piece now and at its next level, side by side.</summary>
public sealed class EquipUpgradeVelkUIManager : GearPanel<EquipUpgradeVelkUIManager>
{
    /// <summary>How far what is left moves to the middle when no level follows.</summary>
    private const int ToMiddle = 96;

    public OnClickWrapper levelupBtn = null!,
        autoLevelupBtn = null!,
        autoLevelUpAllEquipVelkClick = null!;
    public SceneObject beforeProp = null!,
        afterProp = null!,
        hint = null!;
    public Label silver = null!;
    public UI3DFX successFx = null!,
        procFxEnd = null!;
    public SkeletalAnimation procFx = null!;

    /// <summary>
    /// They sit on objects 3 and 4, because 0 to 2 carry the tabs.
    /// </summary>
    private VelkEquipItem before_item = null!,
        after_item = null!;

    public static void Show(SceneObject parent, VelkWuJiang wuJiang, int type, Action onUpdate) =>
        Show(parent, "ui_win_equipupgrade", wuJiang, onUpdate, type);

    protected override void Wake()
    {
        // Takes the fields, so it must run before the buttons are given their handlers.
        base.Wake();
        before_item = Objects[3].Add<VelkEquipItem>();
        after_item = Objects[4].Add<VelkEquipItem>();
        levelupBtn.onClick = OnLevelupVelkClick;
        autoLevelupBtn.onClick = OnAutoLevelupVelkClick;
        autoLevelUpAllEquipVelkClick.onClick = OnAutoLevelupAllEquipVelkClick;
    }

    protected override void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        base.Show(wuJiang, onPropUpdate, subType);
        // The window puts its values away for this panel.
        DetailWindow?.VelkOnPanelActive(false);
    }

    protected override void VelkLoadValue()
    {
        var piece = Piece;
        before_item.VelkBindLevelUp(piece.VelkCurEquipName, piece.Now.breakLevel, piece.Now.level);
        after_item.VelkBindLevelUp(piece.VelkCurEquipName, piece.NextAttr.breakLevel, piece.NextAttr.level);
        WriteBefore(line => $"{GearPiece.Values(piece.Now)[line]}");
        WriteAfter(line => $"{GearPiece.Values(piece.NextAttr)[line]}");
        for (int line = 0; line < ValueCount; line++)
            Flourishes.StressGain(Labels[line], Labels[ValueCount + line]);
        ShowOwnValues();
        WritePrices(silver);
        levelupBtn.Offer(piece.VelkcanEquipUp);
        autoLevelupBtn.Offer(piece.VelkcanEquipUp);
        autoLevelUpAllEquipVelkClick.Offer(canAllEquipUp);
        // Measured against maxEquipLevel, not the general's level: a piece that only he holds back
        // still shows its next level, though VelkcanEquipUp is false for it.
        bool isAtTop = piece.Now.level >= Limits.maxEquipLevel;
        SetPositionX(beforeProp, isAtTop ? ToMiddle : 0);
        afterProp.ActiveSelf = !isAtTop;
        hint.ActiveSelf = isAtTop;
        VelkLoadTab();
    }

    protected override void Choose(int type)
    {
        // Ends a running ShowSuccess before equipType changes, so that its effects don't carry
        // over to another piece.
        VelkStopFX();
        base.Choose(type);
    }

    protected override void OnCloseBtnVelkClick(SceneObject sender)
    {
        VelkUpdateValue();
        DetailWindow?.VelkOnPanelActive(true);
        base.OnCloseBtnVelkClick(sender);
    }

    public void VelkStopFX()
    {
        procFxEnd.Stop();
        successFx.Stop();
        // A sequence stopped midway doesn't reach its own last steps, so the two objects are
        // hidden and the values redrawn here.
        Stop(nameof(ShowSuccess));
        success.ActiveSelf = false;
        stretch.ActiveSelf = false;
        VelkUpdateValue();
    }

    public void OnLevelupVelkClick(SceneObject sender)
    {
        if (!Piece.VelkCheckEquipUp())
            return;
        VelkStopFX();
        PublisherReports.Used(GeneralSDKDef.Silver, Piece.VelkCurEquip.nextLevelMoney);
        Piece.LevelUp(LevelGained);
    }

    public void OnAutoLevelupVelkClick(SceneObject sender)
    {
        if (!Piece.VelkCheckEquipUp())
            return;
        VelkStopFX();
        Piece.AutoLevelUp(LevelGained);
    }

    public void OnAutoLevelupAllEquipVelkClick(SceneObject sender)
    {
        if (!CheckAllEquipUp())
            return;
        Session.VelkAutoLevelupAllEquip(
            wuJiang.name,
            reply =>
            {
                PublisherReports.Used(GeneralSDKDef.Silver, reply.costMoney);
                // Status 0 is success; another, say 2, is refused under the key
                // autoLevelupAllEquipStatus_2 and starts no effects.
                if (Demand(reply.status == 0, $"autoLevelupAllEquipStatus_{reply.status}"))
                    LevelGained();
            },
            null
        );
    }

    private void LevelGained()
    {
        // The reply may come when the panel is no longer active, and then nothing is played. The
        // name given to Perform is the one that VelkStopFX stops.
        if (Object.Active)
            this.Perform(ShowSuccess(), nameof(ShowSuccess));
    }

    private IEnumerator ShowSuccess()
    {
        stretch.ActiveSelf = true;
        AudioManager.instance.PlayUI(Flourishes.Hammer);
        procFx.Play("strike");
        yield return Flourishes.Hold(0.7f);
        AudioManager.instance.PlayUI(Flourishes.Success);
        procFxEnd.Play();
        successFx.Play();
        yield return Flourishes.Grow(success, 0.5f, 1.2f);
        yield return Flourishes.Hold(0.5f);
        success.ActiveSelf = false;
        successFx.Stop();
        // The new values are drawn only now, so the old ones stay in view during the blow and the
        // success.
        VelkUpdateValue();
        stretch.ActiveSelf = false;
    }
}
