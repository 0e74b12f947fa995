/*
 * Fills the campaign's stage window from the stage and team it was opened with. The base class
 * drives it: TakeStage keeps both records, then VelkLoadValue paints the common parts and ends in
 * ShowOwn, where each form of the window adds its own. The same load runs again after purchases
 * and sweeps, so it has to be repeatable.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A stage of the campaign before it is fought.</summary>
public abstract class StageDetailWindow : StaminaStageDetail
{
    protected SceneObject activityObj = null!;

    /// <summary>The session's own record: replies change it in place.</summary>
    private VelkXiaoGuan xiaoguanData = new();

    protected abstract bool MarksAwakened { get; }
    protected override int Stamina => xiaoguanData.power;
    protected override int Stars => xiaoguanData.pass ? xiaoguanData.star : 0;
    protected override (int Left, int Total) Attempts => (xiaoguanData.leaveCount, xiaoguanData.totalCount);
    private protected override AttemptOffer Offer => AttemptOffer.For(xiaoguanData);
    protected override WindowCall SweepWindow => saodangVelkUIManager.With(xiaoguanData, VelkChangeValue);

    /// <summary>Title, attempts and sweep button, in which the two forms of this window differ.</summary>
    protected abstract void ShowOwn(VelkXiaoGuan stage);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        activityObj = Objects[9];
    }

    protected override void TakeStage(object?[] pars)
    {
        xiaoguanData = (VelkXiaoGuan)pars[0]!;
        formation = (VelkFormation)pars[1]!;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        activityObj.ActiveSelf = Session.VelkShowPVEActivity(CampaignTables.DifficultyOf(xiaoguanData.daguanID));
        itemList.Show(xiaoguanData.dropItems);
        VelkInitWiseSkillData(formation.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.PveXiaoguan);
        ShowPower(formation);
        wuJiangs.Show(formation.wuJiangs, MarksAwakened);
        // Comes last because ShowOwn overrides what the steps above have set, such as the heads,
        // the power text and the sweep button, and may read whether activityObj is shown.
        ShowOwn(xiaoguanData);
    }
}

public sealed class pvexiaoguandetailVelkUIManager : StageDetailWindow
{
    public override string VelkgroupName => "PVEXiaoGuanDetail";
    protected override bool MarksAwakened => true;

    public static WindowCall With(VelkXiaoGuan stage, VelkFormation team) => new("ui_win_pvexiaoguandetail", [stage, team]);

    protected override void ShowOwn(VelkXiaoGuan stage)
    {
        daguanName.Text = CampaignTables.Stage(stage, "title");
        ShowPlace(CampaignTables.Stage(stage, "place"));
        // A passed stage counts as not told, so it shows the advice and the player's own team
        // instead of the guests.
        string told = stage.pass ? "" : CampaignTables.Stage(stage, "told");
        Field<Label>("word").Text = told != "" ? Local("pve_told") : CampaignTables.Stage(stage, "advice");
        if (told != "")
        {
            wuJiangs.ShowGuests(told.Split(' '));
            myFightCapacity.Text = "—";
        }
        // Can only hide the button. The base class has already hidden it when no attempts are
        // left, and a plain assignment could bring it back.
        saodang.Object.ActiveSelf &= !GenSDKHelper.instance.HideSubmit;
        if (activityObj.ActiveSelf)
            activityObj.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
    }
}
