/*
 * Runs the window for one sworn general at a time, with his facts, bond level, chapters, gains and
 * 3D figure, and the list of the others. Opening it asks the session for an InitSwornResp and
 * loads the cell prefabs; then InitValue fills the page and VelkLoad3D places the figure. That
 * reply is the shared state: General and Bond read from it, so its detail must be replaced before
 * anything is redrawn. LoadValue compares the bond's level with curLevel to tell how far the bar
 * must run and whether a celebration is due.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Where the player meets those who have sworn the oath: brothers over wine, ladies over tea.</summary>
public sealed partial class SwornVelkUIManager : GeneralStage
{
    private const string Bubble = "ui_item_maindialogleft";
    private const int ProfileTab = 0,
        ListTab = 1;

    public SceneObject friends = null!,
        chapters = null!,
        gains = null!,
        profile = null!,
        additions = null!,
        detailsPanel = null!;
    public Label total = null!,
        detailsTotal = null!,
        relation = null!,
        level = null!,
        talkCount = null!,
        cupCaption = null!,
        wuJiangName = null!,
        description = null!,
        title = null!,
        exp = null!,
        cupCount = null!,
        listCaption = null!;
    public Slider expBar = null!;
    public Sprite cupIcon = null!;
    public Picture background = null!;
    public Panel scenery = null!;

    private SwornList friendList = null!;
    private BiographyList biographyList = null!;
    private PropertyList propertyList = null!;
    private SwornHeadItem head = null!;
    private InitSwornResp initSwornResp = new();
    private List<WuJiangBase> allSwornOrMarriedWujiangs = [];
    private VelkSex sex;
    /// <summary>
    /// The bond level last drawn. LoadValue measures the rise against it and then overwrites it, so
    /// it must not be set before that.
    /// </summary>
    private int curLevel;
    private SceneObject? ruleObj,
        viewObj;

    /// <summary>
    /// Holds a general only once a reply has come, so nothing may rely on it earlier.
    /// </summary>
    private VelkWuJiang General => initSwornResp.detail!;
    private AfterSwornInfo Bond => General.favorInfo.swornInfo;
    private string wujiangname => ActorTable.TitleOf(General.name);
    private bool IsWoman => sex == VelkSex.Woman;

    public override string VelkgroupName => "Sworn";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        friendList = friends.Add<SwornList>();
        friendList.OnDetailVelkClick = VelkOnDetail;
        biographyList = chapters.Add<BiographyList>();
        biographyList.OnDetailVelkClick = OnReceive;
        propertyList = gains.Add<PropertyList>();
        head = profile.Add<SwornHeadItem>();
        Tabs[0].doOnShow = OnPageTable;
    }

    public static WindowCall With(string general) => new("ui_win_Sworn", [general]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Session.VelkInitSworn(pars.FirstOrDefault() as string ?? "", Take, null);

        void Take(InitSwornResp reply)
        {
            initSwornResp = reply;
            // The prefabs must be there before InitValue fills the lists that use them, and Bubble
            // before a general speaks.
            WithAssets(Show, BiographyList.Cell, SwornList.Cell, PropertyList.Cell, Bubble);
        }

        void Show()
        {
            onFinished();
            InitValue();
            VelkLoad3D();
        }
    }

    /// <summary>The day's counts begin anew, and the records that were held are no longer the session's.</summary>
    public override void VelkAfterReloadValue() =>
        Session.VelkInitSworn(
            General.name,
            reply =>
            {
                // The same general was asked for, so the figure on the stage stays and only the
                // values are drawn anew.
                initSwornResp = reply;
                InitValue();
            },
            null
        );

    public override void VelkDoEnable()
    {
        Figure.Watch("cfwSwornCam", new(-1.51f, 1.9f, 6.23f), new(7, 165.5f, 0), 30);
        AudioManager.instance.PlayMainMusic();
        head.BindValue(initSwornResp);
    }

    /// <summary>
    /// The figure is freed while the window is hidden and loaded again on return. The reply is kept
    /// in between.
    /// </summary>
    public override void VelkdoHide()
    {
        cfwCam?.ActiveSelf = false;
        FreeGeneral();
    }

    public override void VelkdoUnhide()
    {
        cfwCam?.ActiveSelf = true;
        VelkLoad3D();
    }

    public override void VelkDeActive()
    {
        FreeGeneral();
        base.VelkDeActive();
    }

    private void InitValue()
    {
        var allWwujiangs = Session.VelkGetAllWuJiangs();
        // The order of the reply is kept. A name for which the session has no general is dropped.
        allSwornOrMarriedWujiangs =
        [
            .. initSwornResp.wujNames.Select(name => allWwujiangs.Find(general => general.name == name)).OfType<WuJiangBase>(),
        ];
        float sum = 0;
        // Child 0 counts the generals with one star, child 1 those with two, and a missing buff
        // counts as 0. Two generals at 0.01 and one at 0.02 make 4 per cent together.
        for (int i = 0; i < additions.Children.Count; i++)
            sum += additions
                .Children[i]
                .GetOrAdd<AdditionItem>()
                .BindValue(allSwornOrMarriedWujiangs, i, initSwornResp.buffs.ElementAtOrDefault(i));
        detailsTotal.Text = Local("Total_Buff", $"{sum:0.##}");
        // Sets sex, which LoadValue reads for the relation's name, so it has to come first.
        CheckSexForScene($"{sum:0.##}");
        LoadValue(isChangeDetail: true);
        Tabs[0].Check(ProfileTab);
        SetResultHide();
    }

    private void CheckSexForScene(string sum)
    {
        sex = General.favorInfo.sex == 0 ? VelkSex.Man : VelkSex.Woman;
        StageCamera.SendBehind(scenery);
        background.Name = IsWoman ? "ui_background_ws" : "ui_background_jg";
        cupIcon.Name = IsWoman ? "ui_com_shiqin" : "ui_com_yinjiu";
        title.Text = Local(IsWoman ? "Sleep_SceneName" : "Sworn_SceneName");
        cupCaption.Text = Local(IsWoman ? "Sworn_Sleep" : "Sworn_Drink");
        total.Text = Local(IsWoman ? "Sleep_Total" : "Sworn_Total", sum);
        description.Text = Local(IsWoman ? "Sleep_Desp" : "Sworn_Desp");
        listCaption.Text = Local(IsWoman ? "Sleep_List" : "Sworn_List");
    }

    /// <param name="isChangeDetail">Another general is shown: nothing has grown.</param>
    private void LoadValue(bool isChangeDetail = false)
    {
        bool isFull = SwornHelper.IsFull(General.favorInfo);
        exp.Text = isFull ? Local("Sworn_Max") : $"{Bond.curSwornExp}/{Bond.nextSwornExp}";
        wuJiangName.Text = wujiangname;
        relation.Text = SwornHelper.GetRelationTxt(Bond.curSwornLevel, (int)sex);
        talkCount.Text = Left(initSwornResp.curDailyTalkCount, initSwornResp.maxDailyTalkCount);
        cupCount.Text = Left(Bond.curDailyDrinkOrSleepCount, Bond.maxDailyDrinkOrSleepCount);
        propertyList.UpdateList(Bond.addProperties, 0, false);
        biographyList.detail = General;
        biographyList.UpdateList(Bond.biographies, 0, false);
        head.BindValue(initSwornResp);

        // A full bond gets a full bar without any division. Otherwise 30 of 120 gives 0.25.
        float curExpValue = isFull ? 1 : (float)Bond.curSwornExp / Bond.nextSwornExp;
        int uplevel = Bond.curSwornLevel - curLevel;
        // Only a new relation is celebrated: going from level 19 to 20 brings one, from 20 to 21
        // does not.
        if (!isChangeDetail && SwornHelper.GetRelateLevel(Bond.curSwornLevel) > SwornHelper.GetRelateLevel(curLevel))
            ShowCelebration();
        curLevel = Bond.curSwornLevel;
        // A bar still running would go on writing its old course over the new value.
        Stop(nameof(ShowExp));
        // At a full bond curExpValue is already 1 and stands for the last level gained, so one
        // turn is taken off. One level gained to the top then runs to 1, not to 2.
        if (isChangeDetail)
            WriteLevel(curExpValue);
        else
            Start(ShowExp(curExpValue, isFull ? Math.Max(0, uplevel - 1) : uplevel), nameof(ShowExp));

        static string Left(int used, int most) => Local("Sworn_Count", most - used, most);
    }

    /// <summary>The bar runs through once for each level gained.</summary>
    private IEnumerator ShowExp(float curExpValue, int uplevel)
    {
        const int Frames = 30;
        // With the bar at 0.8, one level gained and 0.3 reached, it runs to 1.3. The remainder by
        // 1 carries it past full and on to 0.3.
        float from = expBar.Value,
            to = curExpValue + uplevel;
        for (int frame = 1; frame < Frames && from != to; frame++)
        {
            expBar.Value = float.Lerp(from, to, (float)frame / Frames) % 1;
            yield return null;
        }
        // The loop ends one step short, and the exact value is set here, since the remainder would
        // turn a full 1 into 0. The level number changes only now, after the bar.
        WriteLevel(curExpValue);
    }

    private void WriteLevel(float curExpValue)
    {
        expBar.Value = curExpValue;
        level.Text = $"{Bond.curSwornLevel}";
    }

    // ---- who is shown ----

    private void OnPageTable(int index, SceneObject? page)
    {
        if (index == ListTab)
            ShowSwornPanel();
    }

    private void ShowSwornPanel()
    {
        friendList.UpdateList(allSwornOrMarriedWujiangs, 0, false);
        // Marks the general on show in the list. VelkOnDetail ignores his name, so he is not
        // loaded again.
        if (allSwornOrMarriedWujiangs.Find(general => general.name == General.name) is { } shown)
            friendList.VelkCheckedValue = shown;
    }

    private void VelkOnDetail(WuJiangBase general)
    {
        if (general.name == General.name)
            return;
        Session.VelkLoadWuJiangDetail(
            general.name,
            detail =>
            {
                // General reads this field, so it must change before the figure and the values are
                // drawn.
                initSwornResp.detail = detail;
                VelkLoad3D();
                LoadValue(isChangeDetail: true);
            },
            null
        );
    }

    private void FreeGeneral()
    {
        // The bubble is tied to the model, so it is removed while the model still exists.
        if (obj.IsAlive() && HUDTextManager.instance.IsAlive())
            HUDTextManager.instance.VelkDestroyHudText(obj);
        Figure.FreeModel();
    }

    private void VelkLoad3D()
    {
        FreeGeneral();
        // Held for Place, which is called with the loaded model, so that its effects belong to the
        // general asked for even if General has changed.
        var general = General;
        var arms = new Arms(general.weapon.extra, general.weapon.detail.modelName, general.weapon.detail.assistModelName);
        Figure.LoadModel(
            general.name,
            [ResTableFullNameWrapper.GetItem("mainAni", general.name, "stand")],
            new(Vector3.Zero, -7),
            Place,
            arms
        );

        void Place(SceneObject model)
        {
            AnimationBehaviour.Decorate(model).Play(0, randomStart: false, fade: false);
            Stage.LoadWuJiangFx(model, general.name, general.detail.star, "");
            Stage.SetPosition(model, Vector3.Zero);
            LetSpin(model);
        }
    }

    public void OnDetailVelkClick(SceneObject sender) => Unfolding.Toggle(detailsPanel, sender);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, IsWoman ? VelkERuleType.Marry : VelkERuleType.Sworn, view => ruleObj = view);
}
