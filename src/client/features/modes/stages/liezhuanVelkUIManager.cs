/*
 * Shows a row of the player's generals and, for the checked one, the figure and the episodes, from
 * which a detail, a sweep or an offer of attempts opens. The check drives the drawing: Check sets
 * the list's checked general, VelkDoOnLieZhuanDetail asks the session for that story, and its
 * reply is stored and drawn. liezhuanResp holds the row and the story on show, while wujiangName
 * names the story last asked for, so a late reply can be told apart. The first reply must have
 * arrived before Story is used.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The story of each of the player's generals in five episodes.</summary>
public sealed class liezhuanVelkUIManager : GeneralStoryScreen
{
    /// <summary>
    /// FirstStar is where the star objects begin in Objects; the places after it follow without a
    /// gap. With more than 7 generals PlayEffects is given true.
    /// </summary>
    private const int FirstStar = 10,
        GeneralsInSight = 7;

    private Label wuJiangName = null!;
    private SceneObject[] stars = [];
    private Sprite country = null!;
    private VelkLieZhuanXiaoGuanList xiaoGuanList = null!;
    private VelkLieZhuanWuJiangList wuJiangList = null!;
    private FingerMove fingerMove = null!;
    private VelkLieZhuanInitResp liezhuanResp = new();
    /// <summary>
    /// Where a slide starts from. It is set by Check and again when a story arrives, so it also
    /// follows a general chosen by a click.
    /// </summary>
    private int checkIndex;
    private bool hintable;

    /// <summary>Whose story is shown, or has been asked for.</summary>
    private string? wujiangName;

    /// <summary>The episode that the window was opened for, until its detail has opened.</summary>
    private int? wantedEpisode;

    public override string VelkgroupName => "WuJiangLieZhuanDetail";

    /// <summary>
    /// The mark only quiets the compiler: before a reply with a story has been stored, this is
    /// null.
    /// </summary>
    private VelkLieZhuanItem Story => liezhuanResp.liezhuanDetail!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wuJiangName = Labels[0];
        stars = [.. Enumerable.Range(FirstStar, VelkStarHelper.Places).Select(place => Objects[place])];
        country = Sprites[0];
        xiaoGuanList = Objects[0].Add<VelkLieZhuanXiaoGuanList>();
        xiaoGuanList.OnBtnVelkClick = stage => Act(() => VelkOnXiaoGuanDetail(stage));
        xiaoGuanList.OnDetailVelkClick = stage => Act(() => OnSaoDangVelkClick(stage));
        wuJiangList = Objects[1].Add<VelkLieZhuanWuJiangList>();
        wuJiangList.OnDetailVelkClick = general => Act(() => VelkOnLieZhuanDetail(general));
        fingerMove = Objects[2].Add<FingerMove>();
        // A slide to the left goes on to the next general, one to the right goes back. Check
        // ignores an index beyond either end, so the row doesn't wrap round.
        fingerMove.onSlideLeft = () => Check(checkIndex + 1);
        fingerMove.onSlideRight = () => Check(checkIndex - 1);
    }

    /// <param name="episode">Its detail opens by itself.</param>
    public static WindowCall With(string general, int? episode = null) => new("ui_win_liezhuan", [general, episode]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hintable = false;
        // Without a name in the call the first general of the battle formation is taken; an empty
        // formation leaves the name null.
        wujiangName = pars.FirstOrDefault() as string ?? Session.BattleFormation.wuJiangs.FirstOrDefault();
        wantedEpisode = pars.ElementAtOrDefault(1) as int?;
        Session.VelkInitLieZhuan(wujiangName, Arrive, null);

        void Arrive(VelkLieZhuanInitResp resp)
        {
            // Stored before the assets are loaded, because Ready draws from it.
            liezhuanResp = resp;
            string[] cells = ["ui_item_liezhuanwujiang", VelkLieZhuanXiaoGuanList.Cell];
            WithAssets(Ready, cells);
        }

        void Ready()
        {
            VelkLoadValue(liezhuanResp);
            onFinished();
            // Comes after the row is filled, and leads to a request of its own for the story,
            // whose reply draws the episodes and the figure.
            CheckShown();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        wuJiangList.Reposition();
        Start(doHint());
        VelkPlayFX();
    }

    /// <summary>
    /// The yield puts the change off to a later step, so ShowHint still answers false while the
    /// window is being shown.
    /// </summary>
    private IEnumerator doHint()
    {
        yield return null;
        hintable = true;
    }

    /// <summary>The guide asks whether it may point at something.</summary>
    public bool ShowHint(SceneObject? obj) => hintable;

    /// <summary>
    /// Asks with wujiangName, so a reload stays with the general chosen last and not with the one
    /// that the window was opened for.
    /// </summary>
    protected override void Reload() =>
        Session.VelkInitLieZhuan(
            wujiangName,
            resp =>
            {
                liezhuanResp = resp;
                VelkLoadValue(resp);
                CheckShown();
                VelkPlayFX();
            },
            null
        );

    public void VelkPlayFX() => PlayEffects(liezhuanResp.wuJiangs.Count > GeneralsInSight);

    // ---- the generals ----

    public void VelkLoadValue(VelkLieZhuanInitResp resp) => VelkLoadWuJiangs(resp.wuJiangs, resp.liezhuanDetail!.wuJiang);

    public void VelkLoadWuJiangs(List<WuJiangBase> generals, string current) =>
        wuJiangList.UpdateList(generals, VelkFindIndex(current), false);

    /// <summary>
    /// A name that isn't in the row gives -1, which becomes 0: the first general is taken.
    /// </summary>
    public int VelkFindIndex(string name) => Math.Max(0, liezhuanResp.wuJiangs.FindIndex(general => general.name == name));

    /// <summary>Draws the story even if its general is the checked one already.</summary>
    private void CheckShown()
    {
        // Without this the Check below would set the value that is already there, and nothing
        // would be drawn.
        wuJiangList.VelkSetChecked(null!);
        Check(VelkFindIndex(Story.wuJiang));
    }

    private void Check(int index)
    {
        // Covers an empty row and an index below 0 or past the end; the check and checkIndex then
        // stay as they were.
        if (liezhuanResp.wuJiangs.ElementAtOrDefault(index) is not { } general)
            return;
        checkIndex = index;
        wuJiangList.VelkCheckedValue = general;
    }

    public void VelkOnLieZhuanDetail(WuJiangBase general) => VelkDoOnLieZhuanDetail(general);

    public void VelkDoOnLieZhuanDetail(WuJiangBase general)
    {
        // Set before the request goes out, because Show compares the reply with it. If A is asked
        // for and then B, the reply for A no longer matches.
        wujiangName = general.name;
        Session.VelkLieZhuanDetail(general.name, Show, null);

        void Show(VelkLieZhuanItem story)
        {
            // He may have gone on to another general while this one was asked for.
            if (story.wuJiang != wujiangName)
                return;
            // Story reads from here, so the fight, the sweep and the redraw follow the general now
            // shown.
            liezhuanResp.liezhuanDetail = story;
            VelkLoadWuJiangDetail(story);
            VelkLoad3DModel(story);
            checkIndex = VelkFindIndex(story.wuJiang);
            // The pattern copies the number, so the field can be cleared below while the delayed
            // click still has its episode. Cleared here, it opens the detail for the first story
            // shown and not for later ones.
            if (wantedEpisode is { } episode)
                Start(WhenCurrent(() => VelkClickXiaoGuan(episode)));
            wantedEpisode = null;
        }
    }

    /// <summary>
    /// Leaves the old texts and episodes standing if the session doesn't have the general.
    /// </summary>
    public void VelkLoadWuJiangDetail(VelkLieZhuanItem story)
    {
        if (Session.VelkGetWuJiang(story.wuJiang) is not { } general)
            return;
        string format = general.isAwake ? Local("breakcolorAwake_0") : Local($"breakcolorwhite_{general.breakLevel}");
        wuJiangName.Text = string.Format(format, ActorTable.Fact(general.name, "title"));
        // A general with 3 stars lights indexes 0 to 2 and hides the rest.
        foreach (var (index, star) in stars.Index())
            star.ActiveSelf = index < general.star;
        Recruiting.BindCountry(country, general.name);
        int told = story.xiaoGuans.Count(stage => stage.isPassed);
        Field<Label>("progress").Text = Local("liezhuan_progress", told, story.xiaoGuans.Count);
        xiaoGuanList.UpdateList(story.xiaoGuans, 0, false);
        xiaoGuanList.Reposition();
    }

    public void VelkLoad3DModel(VelkLieZhuanItem story)
    {
        if (Session.VelkGetWuJiang(story.wuJiang) is { } general)
            ShowGeneral(general.name, general.star, new(general.weaponHandType, general.weapon, general.assistWeapon));
    }

    /// <summary>
    /// Draws the stored story again without a request. The detail, the sweep and the offer of
    /// attempts get this as their callback.
    /// </summary>
    public override void VelkChangeValue() => VelkLoadWuJiangDetail(Story);

    // ---- the episodes ----

    public void VelkClickXiaoGuan(int id)
    {
        // A number that the story doesn't have opens nothing.
        if (Story.FindXiaoGuan(id) is { } stage)
            VelkOnXiaoGuanDetail(stage);
    }

    /// <summary>
    /// The checks go from reached to level to attempts, and the first that fails ends it. With
    /// attempts left the detail opens, at exactly 0 more are offered, and a count below 0 does
    /// nothing.
    /// </summary>
    public void VelkOnXiaoGuanDetail(VelkLieZhuanXiaoGuan stage)
    {
        if (!VelkLieZhuanGuanQiaItem.IsReached(stage))
            Hint(Local("liezhuanxiaoguanlocked"));
        else if (!HasLevel(stage.unlockLevel))
            return;
        else if (stage.leaveCount > 0)
            OpenDetail(
                liezhuanxiaoguandetailVelkUIManager.With(stage.wuJiang, stage, Session.BattleFormation, VelkChangeValue),
                stage.xiaoguanId
            );
        else if (stage.leaveCount == 0)
            AttemptOffer.For(stage.wuJiang, stage).Make(this, VelkChangeValue, VelkChangeValue);
    }

    public void OnSaoDangVelkClick(VelkLieZhuanXiaoGuan stage)
    {
        // Power, stars and the sweep check are tried in this order, and a failure keeps the later
        // ones from running.
        if (
            TopBar.CheckPower(stage.power)
            && VelkCheckStatusHelper.VelkCheckThreeStar(stage.star)
            && VelkCheckStatusHelper.VelkCheckSaodangling(VelkChangeValue, 1)
        )
            VelkShowWindow(Object, saodangVelkUIManager.With(stage, VelkChangeValue, Story.wuJiang), true, null);
    }

    /// <summary>
    /// wuJiangName is the general whose story is told, wuJiangs the team that fights. Story is read
    /// when the fight is built, so it has to be the same story from which the detail was opened.
    /// </summary>
    protected override BattleLaunch FightWith(List<string> generals, List<string> wiseSkills) =>
        new StageFight<VelkStartLieZhuanReq>(
            "LieZhuanBattle",
            new()
            {
                wuJiangName = Story.wuJiang,
                xiaoguanId = currentXiaoGuan,
                wuJiangs = generals,
                wiseskillIds = wiseSkills,
            }
        );

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
