/*
 * Shows the chosen piece of gear with its prices, materials and buttons, and sends the requests
 * for one level, for as many as can be had, or for all pieces. VelkLoadValue redraws from Piece
 * and keeps the values it has written in beforeEquip. A successful level goes through LevelGained
 * to ShowGain, which redraws and then counts from the former values to the new. Breakthroughs use
 * ShowGain as well. The running count is held in counting, so that the next redraw can stop it.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The gear of the general who is shown: levels for silver, and breakthroughs for materials.</summary>
public sealed partial class WeaponUpgradeVelkUIManager : GearPanel<WeaponUpgradeVelkUIManager>
{
    public OnClickWrapper levelupBtn = null!,
        autoLevelupBtn = null!,
        allLevelupBtn = null!,
        breakupBtn = null!,
        allBreakUpBtn = null!;
    public SceneObject matWindow = null!,
        hint = null!,
        maxlevelUp = null!,
        equipUpObj = null!;
    public Label curLevel = null!,
        needSilver = null!,
        breakGoal = null!;
    public SkeletalAnimation hammer = null!;

    private VelkEquipItem before_item = null!;
    private VelkUseMatPropItem[] materials = [];

    /// <summary>The values of the last redraw, from which a gain counts up.</summary>
    private int[] beforeEquip = [];
    private Routine? counting;

    private GearPiece[] Pieces => GearPiece.All(wuJiang);

    /// <summary>It is the one that decides whether anything can be done for all.</summary>
    private GearPiece LeastBroken => Pieces.MinBy(static piece => piece.Now.breakLevel);
    private int VelkAllEquipBreakLevel => LeastBroken.Now.breakLevel;
    /// <summary>
    /// The lowest demand among the pieces: demands of 30, 30 and 40 give 30.
    /// </summary>
    private int VelkAllNextBreakUpLevel => Pieces.Min(static piece => piece.VelknextBreakupLevel);
    /// <summary>
    /// One piece on the lowest break level with its materials is enough. With levels 2, 2 and 3 the
    /// first two are asked, and the third doesn't count.
    /// </summary>
    private bool VelkAllMatEnough => Pieces.Any(piece => piece.Now.breakLevel == VelkAllEquipBreakLevel && piece.VelkmatEnough);

    /// <summary>
    /// True as soon as one piece could take the step, not only when all of them could.
    /// </summary>
    public bool VelkCanAllUpgrade =>
        Features.GearBreak.IsOpen
        && VelkAllEquipBreakLevel < Limits.maxEquipStar
        && VelkAllMatEnough
        && wuJiang.detail.level >= VelkAllNextBreakUpLevel;

    public static void Show(
        SceneObject parent,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action afterWeaponUp,
        Action playBreakUpFx
    ) =>
        Show(
            parent,
            "ui_win_weaponupgrade",
            wuJiang,
            onUpdate,
            type,
            opened =>
            {
                // Both are used only when a breakthrough is celebrated, so they are handed over as
                // the window opens.
                opened.afterWeaponUp = afterWeaponUp;
                opened.playWuJiangBreakUpFx = playBreakUpFx;
            }
        );

    /// <summary>
    /// Objects and Clicks are read by position, so a changed order in the scene would tie these
    /// fields to other things.
    /// </summary>
    protected override void Wake()
    {
        base.Wake();
        before_item = Objects[3].Add<VelkEquipItem>();
        materials = [Objects[4].Add<VelkUseMatPropItem>(), Objects[5].Add<VelkUseMatPropItem>()];
        levelupBtn.onClick = OnLevelupVelkClick;
        autoLevelupBtn.onClick = OnAutoLevelupVelkClick;
        allLevelupBtn.onClick = OnAllLevelUpVelkClick;
        breakupBtn.onClick = OnBreakupVelkClick;
        allBreakUpBtn.onClick = OnAllBreakUpVelkClick;
        shadow = Clicks[1];
        shadow.onClick = OnSuccessCloseVelkClick;
    }

    protected override void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        // The flag is static and would otherwise still tell of a banner closed in an earlier
        // showing.
        showFinished = false;
        shadow.Object.ActiveSelf = false;
        base.Show(wuJiang, onPropUpdate, subType);
    }

    protected override void VelkLoadValue()
    {
        // A count still running would write its old numbers over the ones drawn below.
        Stop(counting);
        var piece = Piece;
        beforeEquip = GearPiece.Values(piece.Now);
        before_item.VelkBindBreakUp(piece.VelkCurEquipName, piece.Now.breakLevel, piece.Now.level);
        WriteBefore(line => $"{beforeEquip[line]}");
        // Gains are shown only for a while after a step, so a plain redraw clears them.
        WriteAfter(_ => "");
        ShowOwnValues();
        ShowLevelUp(piece);
        ShowBreakUp(piece);
        VelkLoadTab();
    }

    private void ShowLevelUp(GearPiece piece)
    {
        curLevel.Text = Local("equipupgrade_level", piece.Now.level);
        WritePrices(needSilver);
        levelupBtn.Offer(piece.VelkcanEquipUp);
        autoLevelupBtn.Offer(piece.VelkcanEquipUp);
        allLevelupBtn.Offer(canAllEquipUp);
        maxlevelUp.ActiveSelf = piece.Now.level >= Limits.maxEquipLevel;
        // Reads the line above, so that just one of the two is visible.
        equipUpObj.ActiveSelf = !maxlevelUp.ActiveSelf;
    }

    private void ShowBreakUp(GearPiece piece)
    {
        matWindow.ActiveSelf = piece.VelknotMaxLevelBreak;
        hint.ActiveSelf = !piece.VelknotMaxLevelBreak;
        // Offered before the return below, because other pieces may still break through when this
        // one is at its end.
        allBreakUpBtn.Offer(VelkCanAllUpgrade);
        // Without a next break level there are no materials or goal to fill in.
        if (!piece.VelknotMaxLevelBreak)
            return;
        materials[0].VelkBindValue(piece.VelkCurMat[0], VelkDoAddMaterial);
        materials[1].VelkBindValue(piece.VelkCurMat[1], VelkDoAddMaterial);
        materials[1].Object.ActiveSelf = piece.VelkCurMat[1].name != "";
        breakupBtn.Offer(piece.VelkcanUpgrade);
        // Names the first obstacle: the feature is locked, then the general's level is too low.
        // Otherwise it names the rank ahead, so a piece at break level 2 shows equipbreakcolor_3.
        // Missing materials aren't mentioned here.
        breakGoal.Text =
            !Features.GearBreak.IsOpen ? $"[ff5a3c]{Features.GearBreak.Demand}[-]"
            : wuJiang.detail.level < piece.VelknextBreakupLevel
                ? $"[ff5a3c]{Local("unlockBreakupLevel", piece.VelknextBreakupLevel)}[-]"
            : Local("gear_next_break", Local($"equipbreakcolor_{piece.Now.breakLevel + 1}"));
    }

    /// <summary>
    /// The refresh is passed along so that this panel can be redrawn from the window of sources.
    /// </summary>
    private void VelkDoAddMaterial(VelkUseMaterial material) => FindSources(material.name, material.needCount, VelkUpdateValue);

    // Levels

    public void OnLevelupVelkClick(SceneObject sender)
    {
        if (!Piece.VelkCheckEquipUp())
            return;
        // Read before the level is asked for, while nextLevelMoney is still the price of this
        // level.
        PublisherReports.Used(GeneralSDKDef.Silver, Piece.VelkCurEquip.nextLevelMoney);
        Piece.LevelUp(LevelGained);
    }

    public void OnAutoLevelupVelkClick(SceneObject sender)
    {
        if (Piece.VelkCheckEquipUp())
            Piece.AutoLevelUp(LevelGained);
    }

    public void OnAllLevelUpVelkClick(SceneObject sender)
    {
        if (!CheckAllEquipUp())
            return;
        Session.VelkAllLevelupEquip(
            wuJiang.name,
            reply =>
            {
                // Another status leaves the panel as it is.
                if (GearPiece.Levelled(reply.status))
                    LevelGained();
            },
            null
        );
    }

    private void LevelGained()
    {
        // The reply may come after the window was closed; then there is neither hint nor motion.
        if (!Object.Active)
            return;
        Hint(Local("equipLevelupStatus_9"));
        ShowGain();
    }

    private void ShowGain()
    {
        // Held before the redraw, which puts the new values into the field. Read afterwards, both
        // ends of the count would be the same.
        int[] before = beforeEquip;
        VelkUpdateValue();
        // Asked after the update, so the values are renewed even for a closed window, and only the
        // motion is left out.
        if (!Object.Active)
            return;
        hammer.Play("strike");
        counting = this.Perform(ShowCurValue(before, beforeEquip));
    }

    private IEnumerator ShowCurValue(int[] before, int[] after)
    {
        // From 100 to 140 a label shows 120 at half time. Then "+40" stands beside it for two
        // seconds.
        yield return Flourishes.Over(0.5f, part => WriteBefore(line => $"{(int)float.Lerp(before[line], after[line], part)}"));
        VelkShowAddValue(before, after);
        yield return Wait.Seconds(2);
        WriteAfter(_ => "");
    }

    /// <summary>
    /// A value that didn't rise gets an empty text rather than "+0".
    /// </summary>
    private void VelkShowAddValue(int[] before, int[] after) =>
        WriteAfter(line => after[line] > before[line] ? $"+{after[line] - before[line]}" : "");
}
