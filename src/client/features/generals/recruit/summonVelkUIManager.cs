/*
 * Lists the generals who can be called with souls, shows the chosen one with his figure, stars,
 * skills and soul bar, and sends the request to call him. VelkDoInitShow loads the assets first
 * and then runs VelkDoUpdateValue, which reads and sorts the list, settles currentWuJiang and
 * hands him to VelkLoadWuJiangDetail. Taps and swipes move the checked entry of the list, and the
 * buttons act on currentWuJiang. VelkdoHide gives up the figure and the scene, so VelkdoUnhide
 * reads the data again before it shows them anew. SummonWuJiangList and SummonWuJiangItem draw the
 * entries.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>All generals there are. Whoever has enough souls of one calls him here.</summary>
public sealed class summonVelkUIManager : GeneralStage
{
    public const string SceneName = "dl";
    public const LightmapTime LightTime = LightmapTime.Day;
    /// <summary>
    /// The side effects play from the eighth general on, when the list is longer than this.
    /// </summary>
    private const int FitInList = 7;

    public Label wuJiangName = null!,
        pos = null!,
        saying = null!,
        soulCount = null!;
    public Sprite talent = null!,
        country = null!;
    public Slider slider = null!;
    public SceneObject stars = null!,
        skills = null!,
        summonBtn = null!,
        heads = null!,
        swipe = null!,
        goDetail = null!,
        goHint = null!,
        stretch = null!;
    public UI3DFX leftFX = null!,
        rightFX = null!;
    public Panel backgroundObj = null!;

    private SummonWuJiangList list = null!;
    private List<WuJiangBase> wujiangs = [];
    /// <summary>
    /// Never null: with nobody to list it is an empty general, so the handlers can read his name
    /// without a check.
    /// </summary>
    private WuJiangBase currentWuJiang = new();
    /// <summary>
    /// Name of the general whose figure was shown last. VelkLoadWuJiangDetail compares it to avoid
    /// loading the same figure twice.
    /// </summary>
    private string onStage = "";
    /// <summary>
    /// Read once in VelkDoInitShow, so that VelkDoShowUI and VelkDoShow3D agree on whether the
    /// panel or the scene is the background.
    /// </summary>
    private bool hideSubmit;

    /// <summary>
    /// IndexOf gives -1 for a general who isn't listed, which becomes 0, the top of the list. An
    /// empty list gives 0 as well.
    /// </summary>
    private int checkIndex => Math.Max(0, wujiangs.IndexOf(currentWuJiang));

    public override string VelkgroupName => "summon";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        list = heads.Add<SummonWuJiangList>();
        list.OnDetailVelkClick = VelkLoadWuJiangDetail;
        var finger = swipe.Add<FingerMove>();
        finger.onSlideLeft = () => Step(1);
        finger.onSlideRight = () => Step(-1);
    }

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hideSubmit = GenSDKHelper.instance.HideSubmit;
        List<string> assets = [SummonWuJiangList.Cell];
        VelkAssetHelper.VelkAddScene(assets, SceneName, LightTime);
        // Ready fills the list before onFinished reports the window as ready, and it needs the
        // cell's prefab loaded for that.
        WithAssets(Ready, assets);

        void Ready()
        {
            VelkDoUpdateValue();
            onFinished();
        }
    }

    public override void VelkAfterReloadValue() => VelkDoUpdateValue();

    public override void VelkDoEnable()
    {
        Figure.Watch("summonWuJiangCam", new(-1.148f, 1.312f, 8.992f), new(2.142f, 180, 0), 25);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        list.Reposition();
        // The flat background stands in for the scene, which VelkDoShow3D leaves out under the
        // same flag.
        backgroundObj.Object.ActiveSelf = hideSubmit;
        StageCamera.SendBehind(backgroundObj);
    }

    public override void VelkDoShow3D()
    {
        SysDelegate.showMainScene?.Invoke(false);
        if (wujiangs.Count > FitInList)
        {
            leftFX.Play();
            rightFX.Play();
        }
        if (hideSubmit)
            return;
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero, LightTime);
        // Started under its name because VelkdoHide stops it by that name.
        Start(Crane.Visit(this), nameof(Crane));
    }

    public override void VelkdoHide()
    {
        Stop(nameof(Crane));
        Figure.FreeModel();
        // Has to be cleared together with the freed model. Otherwise VelkLoadWuJiangDetail would
        // find the same name after unhiding and show no figure.
        onStage = "";
        Stage.RecycleAll3DModel();
        Stage.HideAll3DModel();
        cfwCam?.ActiveSelf = false;
        leftFX.Stop();
        rightFX.Stop();
    }

    public override void VelkdoUnhide()
    {
        cfwCam?.ActiveSelf = true;
        stretch.ActiveSelf = false;
        // Comes before VelkDoShow3D, which decides on the side effects by the number of generals
        // just read.
        VelkDoUpdateValue();
        VelkDoShow3D();
    }

    // ---- the list ----

    /// <summary>Reads everybody anew, and stays with the general who was chosen.</summary>
    private void VelkDoUpdateValue()
    {
        // False sorts before true, so those not yet called come first, then those with at least
        // one soul, then the fewest missing, then the most stars. For example, 45 of 50 (5
        // missing) stands before 10 of 20 (10 missing), and 0 of 5 comes after both.
        wujiangs = VelkSortList(VelkGetAllWuJiang(Session.VelkGetSummonWuJiangs()));
        goDetail.ActiveSelf = wujiangs.Count > 0;
        goHint.ActiveSelf = wujiangs.Count == 0;
        // Compared by name, since a new reading may bring other objects for the same generals. If
        // he is gone, the first of the sorted list takes his place, and an empty list gives null.
        var chosen = wujiangs.Find(general => general.name == currentWuJiang.name) ?? wujiangs.FirstOrDefault();
        // Set before UpdateList, because checkIndex looks for currentWuJiang in the new list.
        currentWuJiang = chosen ?? new();
        list.UpdateList(wujiangs, checkIndex, false);
        if (chosen == null)
            return;
        list.VelkCheckedValue = chosen;
        VelkLoadWuJiangDetail(chosen);
    }

    /// <summary>Adds those whom the server shows to everybody.</summary>
    private static List<WuJiangBase> VelkGetAllWuJiang(List<WuJiangBase> known)
    {
        // Without the table nobody is added. A name has to be both in this column and in the
        // server's showWuJiangs.
        var shown = ResTableContainer.GetTable(VelkStartAniTbl.tblName)?.GetCol(VelkStartAniTbl.actorName) ?? [];
        foreach (string name in shown.Where(Session.VelkSysInfo.showWuJiangs.Contains))
            if (!known.Exists(general => general.name == name))
                known.Add(
                    new()
                    {
                        name = name,
                        soulRescruit = ActorTable.Number(name, "soulRescruit"),
                        star = ActorTable.Number(name, "initialstar"),
                    }
                );
        // The list passed in is extended and handed back, not copied. Because it grows during the
        // loop, a name that the table holds twice is still added once.
        return known;
    }

    /// <summary>Whoever is nearest to coming stands first.</summary>
    public static List<WuJiangBase> VelkSortList(List<WuJiangBase> generals) =>
        [
            .. generals
                .OrderBy(general => general.isWuJiang)
                .ThenBy(general => general.soulCount == 0)
                .ThenBy(general => Math.Max(0, general.soulRescruit - general.soulCount))
                .ThenByDescending(general => general.star),
        ];

    private void Step(int by)
    {
        // ElementAtOrDefault gives null before the first and after the last, so a swipe at either
        // end does nothing and doesn't wrap around.
        if (wujiangs.ElementAtOrDefault(checkIndex + by) is { } next)
            list.VelkCheckedValue = next;
    }

    // ---- the chosen one ----

    private void VelkLoadWuJiangDetail(WuJiangBase general)
    {
        currentWuJiang = general;
        // The assignment inside the call records the figure as shown, so a refresh of the same
        // general leaves it standing.
        if (onStage != general.name)
            Figure.ShowIdler(onStage = general.name, new(Vector3.Zero, -15));
        bool hasSouls = general.soulCount >= general.soulRescruit;
        // Grey for one who can't be called yet, the awakened colour for the awakened, and
        // otherwise the colour of the break level: level 2 reads "breakcolorwhite_2". Each format
        // takes the title at {0}.
        string nameFormat =
            !hasSouls && !general.isWuJiang ? "[b1a9a8]{0}[-]"
            : general.isAwake ? Local("breakcolorAwake_0")
            : Local($"breakcolorwhite_{general.breakLevel}");
        wuJiangName.Text = string.Format(nameFormat, ActorTable.Fact(general.name, "title"));
        pos.Text = ActorTable.Fact(general.name, "orientation");
        saying.Text = ActorTable.Fact(general.name, "desp");
        talent.Name = VelkAssetHelper.VelkTalentIcon(general.name);
        Recruiting.BindStars(stars, general.star);
        Recruiting.BindCountry(country, general.name);
        SkillMedal.BindRow<VelkSummonSkillProp>(skills, general.name);

        // With 30 souls of 80 the text is "30/80" and the bar 0.375; with 120 of 80 the bar stays
        // at 1. When needed is 0 the text is empty and the first branch gives 1, so there is no
        // division by zero.
        int needed = SoulsNeeded(general);
        soulCount.Text = needed == 0 ? "" : $"{general.soulCount}/{needed}";
        slider.Value = general.soulCount >= needed ? 1 : (float)general.soulCount / needed;
        summonBtn.GetBelow<Label>()[0].Text = Local(general.isWuJiang ? "summon_haswujiang" : "summon");
        // One who hasn't been called is passed as forceEnabled even with too few souls;
        // VelkCheckSoul then answers the click.
        VelkButtonHelper.VelkSetButtonEnabledOrange(summonBtn, hasSouls && !general.isWuJiang, forceEnabled: !general.isWuJiang);
    }

    /// <summary>To call him, or for the next star of one who serves already; 0 when he has them all.</summary>
    private static int SoulsNeeded(WuJiangBase general) =>
        !general.isWuJiang ? general.soulRescruit
        : general.star < Session.VelkSysInfo.maxWuJiangStar ? general.nextStarupSoul
        : 0;

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnShowSkillBtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(sender, showskillVelkUIManager.With(currentWuJiang.name), true, null);

    public void OnAddVelkClick(SceneObject sender) =>
        VelkShowWindow(
            sender,
            dropguideVelkUIManager.With(
                Recruiting.SoulPrefix + currentWuJiang.name,
                SoulsNeeded(currentWuJiang),
                VelkDoUpdateValue
            ),
            true,
            null
        );

    public void OnBackgroundVelkClick(SceneObject sender)
    {
        stretch.ActiveSelf = false;
        VelkDoUpdateValue();
    }

    private bool VelkCheckSoul() =>
        GrowthDesk.Demand(currentWuJiang.soulCount >= currentWuJiang.soulRescruit, "summonsoulnotenough");

    public void OnSummonBtnVelkClick(SceneObject sender)
    {
        // Kept for the reply, because currentWuJiang may be another general by the time it
        // arrives.
        var general = currentWuJiang;
        if (VelkCheckSoul())
            Session.VelkSummonWuJiang(general.name, Welcome, null);

        void Welcome(bool success)
        {
            if (!success)
                return;
            // Stays on until VelkdoUnhide or a click on the background switches it off.
            stretch.ActiveSelf = true;
            VelkLoadWuJiangDetail(general);
            List<VelkShowWuJiangItem> queue = [new(general.name, general.star, isNew: true)];
            VelkShowWindowWithOthersHide(Object, ShowWujiangVelkUIManager.With(queue), true, null);
        }
    }
}

public sealed class SummonWuJiangList : VelkCheckedListBase<WuJiangBase>
{
    /// <summary>
    /// Shared with VelkDoInitShow, which loads this prefab before the list is filled.
    /// </summary>
    public const string Cell = "ui_item_summonwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(SummonWuJiangItem);
}

public sealed class SummonWuJiangItem : VelkCheckedItemBase<WuJiangBase>
{
    public Sprite icon = null!,
        headFrame = null!,
        talent = null!;
    public Label wuJiangName = null!;
    public SceneObject starRoot = null!,
        soul = null!,
        hei = null!,
        ready = null!;

    protected override void Wake() => TakeFields();

    protected override void VelkDoBindValue(WuJiangBase val)
    {
        VelkAtlasHelper.VelkBindDropSprite(icon, val.name);
        wuJiangName.Text = VelkDropHelper.VelkGetWuJiangName(val.name, val.isAwake);
        // Before he is called, his stars come from the actor table and not from his record.
        int star = val.isWuJiang ? val.star : ActorTable.Number(val.name, "initialstar");
        VelkStarHelper.VelkShowStar(starRoot, star, wuJiangName.Depth, default, new(10, 0, 0), 13, true, true);
        VelkStarHelper.VelkBindHeadFrame(headFrame, val.breakLevel, false);
        talent.Name = VelkAssetHelper.VelkTalentIcon(val.name);
        // One who serves shows none of the three marks. For the others, 0 of 50 souls shows hei
        // alone, 20 of 50 shows soul and hei, and 50 of 50 shows soul and ready.
        soul.ActiveSelf = !val.isWuJiang && val.soulCount > 0;
        hei.ActiveSelf = !val.isWuJiang && val.soulCount < val.soulRescruit;
        ready.ActiveSelf = !val.isWuJiang && val.soulCount >= val.soulRescruit;
    }
}
