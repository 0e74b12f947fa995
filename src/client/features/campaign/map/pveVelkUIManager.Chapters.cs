/*
 * Picks the chapter that the campaign map shows and draws it. Arrows and swipes check an entry in
 * daguanList, while a click on a chapter or a difficulty asks Session for a chapter's detail.
 * TurnTo takes that detail, stores it in pveInfo.currentDaGuan and has ShowState redraw the map.
 * The statics currentDaGuan and currentModel steer the rest: which neighbours exist, which markers
 * are used and which chapters are listed, so they have to be set before the drawing methods run.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.CampaignTables;

namespace Banners.Client;

// Which chapter is shown, and how.
public sealed partial class pveVelkUIManager
{
    private bool IsElite => currentModel != Normal;

    private VelkDaGuanIndex? Previous
    {
        get
        {
            // The bound keeps one difficulty from running into the one before it: with hard
            // chapters starting at 109, chapter 110 leads to 109, but 109 leads nowhere and 108
            // isn't even looked up.
            int first = currentModel switch
            {
                Hard => startHardPvEDaguan,
                Hell => startHellPvEDaguan,
                _ => 1,
            };
            return currentDaGuan > first ? OpenChapter(currentDaGuan - 1) : null;
        }
    }

    private VelkDaGuanIndex? Next => OpenChapter(currentDaGuan + 1);

    /// <summary>
    /// The pattern also fails on null, so a chapter that isn't found ends the row just as a locked
    /// one does.
    /// </summary>
    private VelkDaGuanIndex? OpenChapter(int id) => pveInfo.FindDaGuanIndex(id) is { locked: false } entry ? entry : null;

    // ---- difficulty ----

    public void VelkInitPopupListValue()
    {
        currentModel = Shown.info!.difficulty;
        MarkDifficulty(currentModel);
        VelkloadCurrentModelValue();
    }

    private void MarkDifficulty(int chosen)
    {
        // A button's place in the array is its difficulty, so the children under difficulties must
        // stand in the order of those numbers.
        foreach (var (difficulty, button) in modeButtons.Index())
        {
            button.isSelect = difficulty == chosen;
            button.BindValue(pveInfo, difficulty);
        }
    }

    public void VelkloadCurrentModelValue()
    {
        if (IsElite && pveInfo.LastOpen(currentModel) is { } furthest)
        {
            if (currentModel == Hard)
                currentHardDaGuan = furthest.id;
            else
                currentHellDaGuan = furthest.id;
            Session.VelkLoadPVEDaGuanDetail(furthest.id, null, null);
        }
        ShowBonusDays();
    }

    public void VelkOnSelectChange(VelkPvePopupPro? button, int daguanID)
    {
        if (button == null)
            return;
        MarkDifficulty(button.selectValue);
        if (button.selectValue != currentModel)
            Session.VelkLoadPVEDaGuanDetail(daguanID, TurnTo, null);
        difficulties.ActiveSelf = true;
    }

    // ---- turning to another chapter ----

    public void OnDaGuanDetailVelkClick(VelkDaGuanIndex entry)
    {
        // An entry of the chapter already shown asks for nothing, so checking it again during a
        // redraw can't start another load here.
        if (entry.id != Shown.info!.id)
            Session.VelkLoadPVEDaGuanDetail(entry.id, TurnTo, null);
    }

    private void TurnTo(VelkDaGuanDetail chapter)
    {
        if (chapter.info!.locked)
            return;
        pveInfo.currentDaGuan = chapter;
        ShowState();
        VelkPlayFX();
        // Markers goes by currentModel, which ShowState has just taken from the new chapter, so
        // this loop must come after it.
        foreach (var (index, marker) in Markers.Index())
            PopIn.Begin(marker.Object, index * 0.025f);
    }

    public void OnLeftBtnVelkClick(SceneObject sender) => VelkMoveLeft();

    public void OnRightBtnVelkClick(SceneObject sender) => VelkMoveRight();

    public void VelkMoveLeft()
    {
        if (Previous is { } entry)
            daguanList.VelkCheckedValue = entry;
    }

    public void VelkMoveRight()
    {
        if (Next is { } entry)
            daguanList.VelkCheckedValue = entry;
    }

    /// <summary>To the chapter in which the player fights on.</summary>
    public void TurnToFront()
    {
        if (OpenChapter(pveInfo.currentDaGuanIndex) is { } front)
            daguanList.VelkCheckedValue = front;
    }

    /// <summary>An arrow is there, and beckons, only where it leads somewhere.</summary>
    public void VelkPlayFX()
    {
        ShowArrow(leftFx, Previous != null);
        ShowArrow(rightFx, Next != null);

        static void ShowArrow(UI3DFX effect, bool leads)
        {
            effect.Object.Parent!.ActiveSelf = leads;
            if (leads)
                effect.Play();
            else
                effect.Stop();
        }
    }

    // ---- drawing ----

    private VelkPVEXiaoGuanItem[] Markers => IsElite ? eliteMarkers : normalMarkers;

    public void VelkLoadCurrentModelXiaoGuan()
    {
        normalStages.ActiveSelf = !IsElite;
        eliteStages.ActiveSelf = IsElite;
        ShowStages();
        VelkLoadDaGuan(pveInfo);
        // This sets currentDaGuan, yet ShowStages has read it above; that works because ShowState
        // sets it to the shown chapter beforehand.
        VelkLoadDaGuanDetail(Shown);
    }

    private void ShowStages()
    {
        if (IsElite)
            VelkLoadEliteXiaoGuan(currentDaGuan, Shown.xiaoGuans);
        else
            VelkLoadXiaoGuan();
        road.Show(Shown.xiaoGuans.ConvertAll(Place), Shown.xiaoGuans.Count(stage => stage.pass));
    }

    public void VelkLoadXiaoGuan() =>
        PlaceMarkers(
            normalMarkers,
            Shown.xiaoGuans,
            stage => stage.daguanID == pveInfo.currentDaGuanIndex && stage.id == pveInfo.currentXiaoGuanIndex
        );

    public void VelkLoadEliteXiaoGuan(int daguanID, List<VelkXiaoGuan> stages) =>
        PlaceMarkers(eliteMarkers, stages, stage => VelkisCurrentXiaoguan(daguanID, stage.id));

    private static void PlaceMarkers(VelkPVEXiaoGuanItem[] markers, List<VelkXiaoGuan> stages, Predicate<VelkXiaoGuan> isNewest)
    {
        // Zip ends with the shorter side: ten markers and eight stages would place eight markers
        // and leave two as they were.
        foreach (var (marker, stage) in markers.Zip(stages))
        {
            marker.Object.LocalPosition = Place(stage);
            marker.Object.Jump();
            marker.VelkBindValue(isNewest(stage), stage);
        }
    }

    /// <summary>
    /// True for one stage at most in an elite chapter: the last unlocked one of the furthest open
    /// chapter. With stages 1 to 3 open and 4 locked, that is 3; with none open, FindLast gives
    /// null and nothing matches.
    /// </summary>
    public bool VelkisCurrentXiaoguan(int daguanID, int xiaoguanID) =>
        IsElite
        && daguanID == Shown.info!.id
        && daguanID == pveInfo.LastOpen(currentModel)?.id
        && xiaoguanID == Shown.xiaoGuans.FindLast(stage => !stage.locked)?.id;

    public void VelkLoadDaGuan(VelkInitPVEResp resp)
    {
        daguanList.UpdateList(ChaptersOf(currentModel), 0, false);
        if (resp.FindDaGuanIndex(Shown.info!.id) is { } entry)
            daguanList.VelkCheckedValue = entry;
    }

    public void VelkLoadDaGuanDetail(VelkDaGuanDetail detail)
    {
        // Has to be first, since the heading, the logo and the reward ids below are looked up by
        // this number.
        currentDaGuan = detail.info!.id;
        title.Text = CampaignTables.Heading(currentDaGuan);
        map.Name = CampaignTables.Chapter(currentDaGuan, "logo");
        ShowChapterReward();
        ShowStars(detail.xiaoGuans.Sum(stage => stage.star));
    }
}
