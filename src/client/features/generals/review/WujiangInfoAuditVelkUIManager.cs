/*
 * Shows seven values of a general with what is added to each, and the potions that raise him.
 * VelkShow hands in the window's initResp before the base class loads the page, and VelkLoadValue
 * fills the rows and the potion list from it. Drinking one potion or levelling up at once ends in
 * AfterDrinking, which tells the window and then draws the page again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general's values with what is added to them, and his potions.</summary>
public sealed class WujiangInfoAuditVelkUIManager : VelkWuJiangDetailAuditUIBase<WujiangInfoAuditVelkUIManager>
{
    /// <summary>
    /// The window's own object, not a copy, so a detail replaced there is what the next
    /// VelkLoadValue reads.
    /// </summary>
    public VelkWuJiangInitResp initResp = new();
    public VelkYaoShuiPropAuditList yaoshuiList = null!;

    private OnClickWrapper levelupBtn = null!;
    /// <summary>
    /// Seven labels each, from text1 to text7, so index 0 belongs to text1.
    /// </summary>
    private Label[] values = [],
        bonuses = [];

    public static void VelkShow(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiangInitResp resp,
        Action onUpdate,
        Action<SceneObject> keep
    ) => VelkShow(parent, kept, "ui_win_wujiangInfo", resp.detail!, onUpdate, keep, opened => opened.initResp = resp);

    protected override void Wake()
    {
        // Comes first because it sets panel, which the base class uses when it shows the page.
        base.Wake();
        yaoshuiList = Child<SceneObject>("window_panel/exp_ScrollView/ScrollRect").GetOrAdd<VelkYaoShuiPropAuditList>();
        yaoshuiList.OnDetailVelkClick = OnYaoShuiClick;
        values = Column("val_lbl");
        bonuses = Column("addval_lbl");
        levelupBtn = Child<OnClickWrapper>("window_panel/levelupBtn");
        levelupBtn.onClick = OnlevelupBtnVelkClick;

        Label[] Column(string name) => [.. Enumerable.Range(1, 7).Select(row => Child<Label>($"window_panel/text{row}/{name}"))];
    }

    protected override void VelkLoadValue()
    {
        VelkLoadDetail(initResp.detail!);
        yaoshuiList.UpdateList(initResp.yaoshuis, 0, false);
    }

    public void VelkLoadDetail(VelkWuJiang general)
    {
        levelupBtn.Object.GetBelow<Label>()[0].Text = Local(Training.CanRise(general) ? "detail_all_levels" : "detail_save_exp");
        var own = general.detail;
        // The weapons are null until their reply has come; the window then loads this page again.
        var sums = AttributeTotals.Plain(general, WuJiangDetailAuditVelkUIManager.exclusiveForgeResp?.exclusiveWeapons);
        // Must keep the order of the rows on the page, and added must match it: life and hurt
        // first, then the five ratings, seven in all.
        int[] owned = [own.life, own.hurt, own.normalDefense, own.magicDefense, own.hitRate, own.dodge, own.crit];
        int[] ratings = [sums.normalDefenseVal, sums.magicDefenseVal, sums.hitVal, sums.dodgeVal, sums.critVal];
        string[] added =
        [
            Both(sums.lifeVal, sums.FlatLife),
            Both(sums.hurtVal, sums.FlatHurt),
            .. ratings.Select(AttributeTotals.FlatText),
        ];
        for (int row = 0; row < values.Length; row++)
        {
            values[row].Text = $"{owned[row]}";
            bonuses[row].Text = added[row];
        }

        // Percentage above, flat value below. If one of the two texts is empty, Trim removes the
        // line break left over.
        static string Both(float percent, int flat) =>
            $"{AttributeTotals.PercentText(percent)}\n{AttributeTotals.FlatText(flat)}".Trim();
    }

    public void OnYaoShuiClick(VelkYaoShuiItem potion) => Training.DrinkOne(wuJiang, potion.id, _ => AfterDrinking());

    public void OnlevelupBtnVelkClick(SceneObject sender)
    {
        if (Features.Training.Admits() && Training.MayDrink(wuJiang, singly: false))
            Session.VelkWuJiangAutoLevelup(initResp.detail!.name, Hear, null);

        void Hear(int status)
        {
            Training.Tell(status);
            // Other statuses are told to the player but change nothing on the page.
            if (status is Training.NoLevel or Training.LevelGained)
                AfterDrinking();
        }
    }

    private void AfterDrinking()
    {
        onPropUpdate?.Invoke();
        VelkLoadValue();
    }
}
