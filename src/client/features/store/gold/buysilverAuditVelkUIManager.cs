/*
 * Lays out a simpler silver shop on top of SilverScreen, which holds the labels bound here and
 * supplies BuySilver for both buttons. VelkInitOther finds the parts by their paths, and the
 * overrides draw the buttons, open the top-up window and list the results. Each result becomes a
 * row of BuySilverResultList, drawn by VelkBuySilverResultAuditProp.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Silver for gold as reviewers see it: two buttons and a list.</summary>
public sealed class buysilverAuditVelkUIManager : SilverScreen
{
    private const string ButtonSkin = "ui_jc_kuang1";

    private BuySilverResultList resultList = null!;

    public override string VelkgroupName => "buySilverAudit";

    public override void VelkInitOther()
    {
        BePopup();
        lbNum = Child<Label>("window_panel/one/name2_lbl");
        lbPrice = Child<Label>("window_panel/one/name1_lbl");
        oldlbPrice = Child<Label>("window_panel/ten/name2_lbl");
        newlbPrice = Child<Label>("window_panel/ten/name_lbl");
        lbTips = Child<Label>("window_panel/brg/name2_lbl");
        // Reuses the list component if the object already has one, and adds it otherwise.
        resultList = Child<SceneObject>("window_panel/buyResult_ScrollView/ScrollRect").GetOrAdd<BuySilverResultList>();
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_buysilverAudit", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        // This prefab name also stands in BuySilverResultList.PrefabName, so a rename has to reach
        // both.
        Open(onFinished, "ui_item_buyResult");
    }

    protected override void DrawButtons(bool once, bool tenTimes)
    {
        VelkButtonHelper.VelkSetButtonEnabled(Child<SceneObject>("window_panel/oneBtn"), once, ButtonSkin, ButtonSkin, true);
        VelkButtonHelper.VelkSetButtonEnabled(Child<SceneObject>("window_panel/tenBtn"), tenTimes, ButtonSkin, ButtonSkin, true);
    }

    protected override void OpenTopUp() => VelkShowWindow(Object, payauditVelkUIManager.With(UpdateValue), true, null);

    private void UpdateValue()
    {
        // Runs the caller's refresh first and then redraws this window's own values, since a
        // top-up changes what both show.
        onUpdate?.Invoke();
        VelkBindValue();
    }

    protected override void ShowResults(List<VelkBuySilverResult> results)
    {
        onUpdate?.Invoke();
        Field<SceneObject>("nothing").ActiveSelf = false;
        // Shows no more rows than were bought: if Counts is 1 and the list holds 3, one row
        // appears. A shorter list simply gives fewer rows.
        resultList.UpdateList(results.Take(Counts).ToArray(), 0, false);
    }

    public void OnoneBtnVelkClick(SceneObject sender) => BuySilver(1);

    public void OntenBtnVelkClick(SceneObject sender) => BuySilver(Ten);
}

public sealed class BuySilverResultList : VelkListBase<VelkBuySilverResult>
{
    protected override string PrefabName => "ui_item_buyResult";
    protected override Type ItemType => typeof(VelkBuySilverResultAuditProp);
}

public sealed class VelkBuySilverResultAuditProp : VelkListItemBase<VelkBuySilverResult>
{
    private Label gained = null!,
        critical = null!;

    protected override void Wake() => (gained, critical) = (Child<Label>("text1_lbl"), Child<Label>("text2_lbl"));

    protected override void VelkDoBindValue(VelkBuySilverResult result)
    {
        gained.Text = Local("tree_review_gained", result.addSilver);
        // Set both ways, so a row bound to another result doesn't keep the old state. A multiple
        // of 1 hides the label, and 2 shows it.
        critical.Object.ActiveSelf = result.multiple > 1;
        critical.Text = Local("tree_review_crit", result.multiple);
    }
}
