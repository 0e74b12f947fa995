/*
 * Plays a general's skills on a stage level and lets the player switch skill and grade.
 * VelkDoInitShow keeps onFinished in onLoaded while the assets load; Begin asks Level for the
 * first skill and fills the tabs; the level-loaded message then shows the window, opens the battle
 * camera and starts the action it carries. Afterwards buttons and grade messages go through
 * VelkShowSkill, which records the choice, updates the tabs and asks Level again. Messages about
 * soldiers give them floating texts and keep the boss's bar current.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general shows one skill after the other on an enemy who can't hurt him.</summary>
public sealed class showskillVelkUIManager : UIManager
{
    private const float AboveHead = 0.3f;

    public Label title = null!,
        gradeLabel = null!;
    public SceneObject gradeBtn = null!;

    private SkillShowTab[] tabs = [];
    private string wuJiangName = "";
    private bool isMainWindow;
    private int nowSkillId,
        nowGrade,
        maxGrade;
    private Action? onLoaded;
    private Camera battleCamera = null!;

    private static LevelBehaviour Level => LevelBehaviour.instance;

    public override string VelkgroupName => "showskill";

    public override void VelkInitOther()
    {
        TakeFields();
        hideTopWindow = true;
        tabs = CellsAt<SkillShowTab>(0, Objects.Count);
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
        MsgCenter.instance.Subscribe(MsgDef.Notify_GradeUp, VelkGradeUp);
        MsgCenter.instance.Subscribe(MsgDef.Notify_GradeClear, VelkGradeClear);
    }

    public override void VelkDoActive()
    {
        battleCamera = BattleCamera.instance.Get<Camera>()!;
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierCreate, VelkAddPerson);
        MsgCenter.instance.Subscribe(MsgDef.Notify_DecreaseBlood, VelkDecreaseBlood);
    }

    public static WindowCall With(string general) => new("ui_win_showskill", [general]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        wuJiangName = pars.FirstOrDefault() as string ?? "";
        // With passes the name alone, which leaves this false; a caller must add true as the
        // second value to get the login step on closing.
        isMainWindow = pars.ElementAtOrDefault(1) is true;
        onLoaded = onFinished;
        WithAssets(Begin, UnitMarks.TextAsset, UnitMarks.BarAsset);
    }

    private void Begin()
    {
        UnitMarks.Warmup(bars: 30, texts: 50);
        // If Level refuses, the window is given up before the tabs are filled.
        if (!Level.ShowSkill(wuJiangName, 0, 0))
        {
            UIController.instance.GiveUp(this);
            return;
        }
        title.Text = ActorTable.Fact(wuJiangName, "title");
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].loadSkill(Recruiting.SkillOf(wuJiangName, i));
        // Needed before VelkselectSkill, which writes the grade label only if maxGrade is above 0.
        maxGrade = Level.GetMaxGrade(wuJiangName);
        gradeBtn.ActiveSelf = maxGrade != 0;
        VelkselectSkill();
    }

    private void VelkLevelLoaded(object? message)
    {
        // Cleared before it is called, so a further level-loaded message doesn't show the window
        // twice.
        var show = onLoaded;
        onLoaded = null;
        // The screen below leaves the stage first.
        show?.Invoke();
        SysDelegate.showMainScene?.Invoke(false);
        BattleCamera.instance.Open(false);
        // Comes last, so the action begins with the window shown and the battle camera open.
        if (message is object[] { Length: > 1 } parts && parts[1] is Action start)
            start();
    }

    public override void VelkDoDisable() => nowGrade = 0;

    public override void VelkDeActive()
    {
        UnitMarks.Clear();
        BattleCamera.instance.Close();
        Level.StopShowSkill();
    }

    public void OnActiveSkillVelkClick(SceneObject sender) => Choose(0);

    public void OnAutoSkill1VelkClick(SceneObject sender) => Choose(1);

    public void OnAutoSkill2VelkClick(SceneObject sender) => Choose(2);

    /// <summary>
    /// Goes round: with maxGrade 3 the grades run 0, 1, 2, 3 and then 0 again.
    /// </summary>
    public void OnGradeBtnVelkClick(SceneObject sender) => VelkShowSkill(nowSkillId, nowGrade < maxGrade ? nowGrade + 1 : 0);

    public void OnCloseBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(
            sender,
            () =>
            {
                if (isMainWindow && UIController.instance.uiManager is mainVelkUIManager main)
                    main.OnLoginVelkClick(main.Object);
            }
        );

    /// <summary>
    /// A press on the current skill doesn't restart it; another skill keeps the grade reached.
    /// </summary>
    private void Choose(int skill)
    {
        if (skill != nowSkillId)
            VelkShowSkill(skill, nowGrade);
    }

    /// <summary>
    /// The message must be a boxed int; null or another type throws here.
    /// </summary>
    private void VelkGradeUp(object? grade) => VelkShowSkill(nowSkillId, (int)grade!);

    private void VelkGradeClear(object? message) => VelkShowSkill(nowSkillId, 0);

    /// <summary>
    /// The fields are set first because VelkselectSkill reads them.
    /// </summary>
    private void VelkShowSkill(int skill, int grade)
    {
        nowSkillId = skill;
        nowGrade = grade;
        VelkselectSkill();
        Level.ShowSkill(wuJiangName, skill, grade);
    }

    private void VelkselectSkill()
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].selected.ActiveSelf = i == nowSkillId;
        if (maxGrade > 0)
            gradeLabel.Text = Local("show_grade", nowGrade + 1, nowGrade);
    }

    /// <summary>
    /// A soldier of either kind gets texts, but only a boss gets a bar; VelkDecreaseBlood filters
    /// by IsBoss to match.
    /// </summary>
    private void VelkAddPerson(object? message)
    {
        if (message is not Soldier unit)
            return;
        UnitMarks.AddTexts(battleCamera, unit, AboveHead);
        if (unit.IsBoss)
            UnitMarks.AddBar(battleCamera, unit, AboveHead);
    }

    private void VelkDecreaseBlood(object? message)
    {
        if (message is object[] and [Soldier { IsBoss: true } unit, ..])
            UnitMarks.UpdateBar(unit);
    }
}

/// <summary>One of the three skills to choose from. Its medal tells more while it is held.</summary>
public sealed class SkillShowTab : CachedBehaviour
{
    public SceneObject selected = null!,
        medal = null!;
    public Label effect = null!;

    protected override void Wake() => TakeFields();

    /// <summary>
    /// A tab can be loaded again: the medal's component is reused, not added twice.
    /// </summary>
    public void loadSkill(string skill)
    {
        medal.GetOrAdd<VelkSummonSkillProp>().VelkBindValue(skill);
        effect.Text = ResTableFullNameWrapper.GetItem("skill", skill, "effect");
    }
}
