/*
 * Shows the chapter that is travelled and lets the player change it. A click on the current
 * chapter opens a list in place of the party and the finds, but only while no trip is on. Choosing
 * an open chapter asks the server, and either answer leads to ShowAnswer, which marks and draws
 * the chapter from myResp. TakeChapterWidgets must run before the rest, since it fills the widgets
 * they use.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The chapter whose land is travelled, and the generals who are heard of there.
public sealed partial class exploreVelkUIManager
{
    private Label daguanName = null!;
    private Sprite daguanIcon = null!;
    private VelkExploreWuJiangProp weekWuJiang = null!;
    private VelkExploreWuJiangProp[] dailyWuJiangs = [];
    private VelkExploreDaGuanList daguanList = null!;
    private SceneObject rewardObj = null!,
        addWuJiangObj = null!,
        guanqiaObj = null!;

    /// <summary>
    /// Levels count from 0 and chapters from 1: levelId 0 is chapter 1. VelkOnDaGuanDetail takes
    /// the 1 off again before it asks the server.
    /// </summary>
    private int Chapter => myResp.levelId + 1;

    private void TakeChapterWidgets()
    {
        daguanName = Labels[6];
        daguanIcon = Sprites[0];
        weekWuJiang = Objects[0].Add<VelkExploreWuJiangProp>();
        dailyWuJiangs = CellsAt<VelkExploreWuJiangProp>(1, 3);
        rewardObj = Objects[18];
        addWuJiangObj = Objects[19];
        guanqiaObj = Objects[20];
        daguanList = Objects[21].Add<VelkExploreDaGuanList>();
        daguanList.OnDetailVelkClick = VelkOnDaGuanDetail;
    }

    public void VelkBindCurrenDaguan()
    {
        daguanIcon.Name = CampaignTables.Chapter(Chapter, VelkExploreDaGuanItem.pveDaguan_icon);
        daguanName.Text = CampaignTables.Chapter(Chapter, "name");
        weekWuJiang.VelkBindValue(myResp.weeklyWuJiang);
        // Zip stops at the shorter side, so a cell without a general keeps what it showed before.
        foreach (var (cell, general) in dailyWuJiangs.Zip(myResp.dailyWuJiangs))
            cell.VelkBindValue(general);
    }

    public void VelkUpdateCurrentDaguan()
    {
        VelkBindCurrenDaguan();
        foreach (var slot in wuJiangProps)
            slot.VelkPlayFx(slot.index);
    }

    /// <summary>The chapters take the place of the party and its finds.</summary>
    public void VelkSetGuanQiaActive(bool show)
    {
        guanqiaObj.ActiveSelf = show;
        rewardObj.ActiveSelf = addWuJiangObj.ActiveSelf = exploreBtn.Object.ActiveSelf = !show;
    }

    public void OnCurrentDaguanVelkClick(SceneObject sender)
    {
        // The same click closes the list again, whatever the state of the trip.
        if (guanqiaObj.ActiveSelf)
            OnGuanQiaCloseBtnVelkClick(sender);
        else if (State.status == Idle)
            ShowChapters();
        else
            Hint(Local("exploredaguantip"));
    }

    private void ShowChapters()
    {
        VelkSetGuanQiaActive(true);
        daguanList.UpdateList(
            Session.VelkgetPVEDaGuans().FindAll(chapter => chapter.difficulty == CampaignTables.Normal),
            0,
            false
        );
        MarkChapter();
    }

    private void MarkChapter()
    {
        // The level serves as index, which holds as long as the normal chapters are listed in
        // order from the first: chapter 3 has level 2 and stands at index 2. Without data, or with
        // an index beyond the end, nothing is marked.
        if (daguanList.VelkData?.ElementAtOrDefault(myResp.levelId) is { } chosen)
            daguanList.VelkCheckedValue = chosen;
    }

    public void OnGuanQiaCloseBtnVelkClick(SceneObject sender)
    {
        VelkSetGuanQiaActive(false);
        VelkUpdateCurrentDaguan();
    }

    public void VelkOnDaGuanDetail(VelkDaGuanIndex chapter)
    {
        // A locked chapter or the present one sends no request.
        if (!chapter.locked && chapter.id != Chapter)
            Session.VelkChangeExploreLevelId(chapter.id - 1, _ => ShowAnswer(), ShowAnswer);

        // After a refusal the mark goes back to the chapter that holds.
        void ShowAnswer()
        {
            MarkChapter();
            VelkUpdateCurrentDaguan();
        }
    }
}
