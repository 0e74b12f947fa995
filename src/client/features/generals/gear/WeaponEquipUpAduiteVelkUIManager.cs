/*
 * Draws one general's gear and sends its level-up and breakthrough requests. VelkLoadValue is the
 * one place that writes the window: it reads the chosen piece through Piece, which depends on
 * wuJiang and equipType. The tabs change equipType and redraw without a request. The other buttons
 * check first, then ask the server, and pass on to VelkDoUpdateValue once the step has succeeded.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gear in the plain window that a store's review sees: the same steps, without any show.</summary>
public sealed class WeaponEquipUpAduiteVelkUIManager : VelkWuJiangDetailAuditUIBase<WeaponEquipUpAduiteVelkUIManager>
{
    public int equipType;

    private Label title = null!,
        level = null!,
        silver = null!;
    private Label[] values = [],
        gains = [];
    private OnClickWrapper levelupBtn = null!,
        autoLevelupBtn = null!,
        breakupBtn = null!;
    private SceneObject breakWindow = null!;
    private VelkEquipItemPropAduit[] tabs = [];
    private VelkUseMatPropAuditItem[] materials = [];

    /// <summary>
    /// Made anew at each use, so it follows a change of tab or general without a cache to clear.
    /// </summary>
    private GearPiece Piece => new(wuJiang, equipType);

    public static void VelkShow(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => VelkShow(parent, kept, "ui_win_wujiangweapon", wuJiang, onUpdate, keep, opened => opened.equipType = type);

    protected override void Wake()
    {
        base.Wake();
        title = Part<Label>("weaponinfo/lv/name_lbl");
        level = Part<Label>("weaponinfo/lv/lv_lbl");
        silver = Part<Label>("levelup/onceneed/text_lbl");
        // The scene counts its lines from 1 and the array from 0: sx1 becomes values[0]. There
        // must be as many labels as GearPiece.Values gives numbers, or the loop in VelkLoadValue
        // runs past the end.
        values = [.. Enumerable.Range(1, 4).Select(line => Part<Label>($"weaponinfo/sx{line}/val_lbl"))];
        gains = [.. Enumerable.Range(1, 4).Select(line => Part<Label>($"weaponinfo/sx{line}/addval_lbl"))];
        breakWindow = Part<SceneObject>("breakup");
        materials =
        [
            .. Enumerable.Range(1, 2).Select(slot => Part<SceneObject>($"breakup/item{slot}").Add<VelkUseMatPropAuditItem>()),
        ];
        // The position in this array is the gear type: head1Btn chooses type 0, head3Btn type 2.
        tabs =
        [
            .. Enumerable
                .Range(0, 3)
                .Select(type => Bind($"leftweapon/head{type + 1}Btn", () => Choose(type)).Object.Add<VelkEquipItemPropAduit>()),
        ];
        levelupBtn = Bind("levelup/oncelevelupBtn", OnLevelUpClick);
        autoLevelupBtn = Bind("levelup/levelupallBtn", OnAutoLevelUpClick);
        breakupBtn = Bind("breakup/btn/breakupBtn", OnBreakUpClick);
    }

    protected override void VelkLoadValue()
    {
        var piece = Piece;
        int[] now = GearPiece.Values(piece.Now);
        int[] next = GearPiece.Values(piece.NextAttr);
        // A value of 120 now and 135 at the next level is written as "120" and "+15".
        for (int line = 0; line < now.Length; line++)
        {
            values[line].Text = $"{now[line]}";
            gains[line].Text = $"+{next[line] - now[line]}";
        }
        title.Text = piece.Title;
        level.Text = $"LV{piece.Now.level}";
        silver.ShowPrice(piece.VelknotMaxLevel, piece.VelkCurEquip.nextLevelMoney);
        breakWindow.ActiveSelf = piece.VelknotMaxLevelBreak;
        // At the last break level the window is hidden, so its materials and button aren't filled.
        if (piece.VelknotMaxLevelBreak)
        {
            materials[0].VelkBindValue(piece.VelkCurMat[0]);
            materials[1].VelkBindValue(piece.VelkCurMat[1]);
            breakupBtn.Offer(piece.VelkcanUpgrade);
        }
        levelupBtn.Offer(piece.VelkcanEquipUp);
        autoLevelupBtn.Offer(piece.VelkcanEquipUp);
        // Each tab gets the chosen type beside its own, so one pass updates both the tab that was
        // left and the new one.
        foreach (var (type, tab) in tabs.Index())
            tab.VelkBindValue(wuJiang, type, equipType);
    }

    private void Choose(int type)
    {
        // Must be set before the redraw, which finds its piece by it.
        equipType = type;
        VelkLoadValue();
    }

    private void OnLevelUpClick()
    {
        // Checked again here, because Offer leaves a grey button clickable.
        if (Piece.VelkCheckEquipUp())
            Piece.LevelUp(VelkDoUpdateValue);
    }

    private void OnAutoLevelUpClick()
    {
        if (Piece.VelkCheckEquipUp())
            Piece.AutoLevelUp(VelkDoUpdateValue);
    }

    private void OnBreakUpClick()
    {
        if (!Piece.VelkCheckUpgrade(countMaterials: true))
            return;
        Session.VelkEquipBreakup(
            wuJiang.name,
            equipType,
            Piece.Now.breakLevel,
            status =>
            {
                // A refused breakthrough ends here, without a redraw.
                if (!Piece.BrokeThrough(status))
                    return;
                // The general's own rise only adds a hint; the redraw below follows either kind of
                // success.
                if (status == VelkEquipBreakupStatus.WuJiangBreakUp)
                    Hint(Local("WeaponBreak_0"));
                VelkDoUpdateValue();
            },
            null
        );
    }
}
