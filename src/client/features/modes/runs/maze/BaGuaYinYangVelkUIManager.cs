/*
 * Trains eight trigrams and a yin-yang with potions, and shows the chosen one's level, progress
 * and bonus. VelkDoInitShow loads the server's reply into myResp and curBaGuaItem, from which the
 * drawing methods take their figures. A click on a potion or a training button passes through
 * BeginLevelUp, which either hints at a refusal or lets a Session request go out. The reply comes
 * back to VelkOnLevelUpFinished, which replaces myResp, celebrates a gained level and redraws.
 * Choosing a cell goes through VelkOnSelectClick, which also decides between the training buttons
 * and the button leading to the yin-yang.
 */
using System.Collections;
using System.Globalization;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Training of the eight trigrams and of the yin-yang, which none of them may leave far behind.</summary>
public sealed class BaGuaYinYangVelkUIManager : ModeScreen
{
    private const string Table = "yybagua";
    /// <summary>
    /// Serves both as the yin-yang's type and as its index in myResp.items, so the ninth item must
    /// be the yin-yang for OnChangeOverBtnVelkClick to choose the right one.
    /// </summary>
    private const int YinYang = 8;
    /// <summary>
    /// The two reply statuses that bring new data; with any other the reply is only hinted at and
    /// nothing is redrawn.
    /// </summary>
    private const int GainedExp = 0,
        GainedLevel = 1;
    private const float GainSeconds = 1,
        GainRise = 80;

    private VelkBaGuaYinYangInitResp myResp = new();
    /// <summary>
    /// The chosen item. It begins as an element of myResp.items, but a training reply replaces
    /// myResp while this object stays and has the new figures copied into it.
    /// </summary>
    private VelkBaGuaItem curBaGuaItem = new();
    /// <summary>
    /// Session.VelkTopFight as it stood when the last training request was begun; Celebrate
    /// subtracts it to find the gain.
    /// </summary>
    private int oldFight;
    private VelkBaGuaYinYangProp[] hexagramList = [];
    private VelkBaGuaYaoShuiList yaoshuiList = null!;
    private SceneObject potionWindow = null!,
        success = null!,
        fightGain = null!;
    private SkeletalAnimation skeleton = null!;

    public override string VelkgroupName => "baguayinyang";
    protected override VelkERuleType Rules => VelkERuleType.BaGuaYinYang;

    /// <summary>The level at which a trigram waits for the yin-yang.</summary>
    private int Lead => (myResp.items.Find(item => item.type == YinYang)?.level ?? 0) + myResp.BaGuaOverYinYangLevel;

    /// <summary>Those that the chosen one can be fed.</summary>
    private List<VelkBaGuaYaoShui> Potions =>
        myResp.yaoshuis.FindAll(potion => potion.type == (curBaGuaItem.type == YinYang ? 1 : 0));

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hexagramList = CellsAt<VelkBaGuaYinYangProp>(0, YinYang + 1);
        yaoshuiList = Field<SceneObject>("potions").Add<VelkBaGuaYaoShuiList>();
        yaoshuiList.OnDetailVelkClick = OnYaoShuiVelkClick;
        yaoshuiList.OnBtnVelkClick = VelkVelkOnYaoShuiAdd;
        potionWindow = Field<SceneObject>("potionWindow");
        success = Field<SceneObject>("success");
        fightGain = Field<SceneObject>("fightGain");
        skeleton = Child<SkeletalAnimation>("window/center/window/expAdd/success/success/content/LevelUp/Uplog");
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkInitBaGuaYinYang(
            resp =>
            {
                // Both fields are set before WithAssets because its callback draws from them. The
                // first item is the one chosen on opening, so the reply must hold at least one.
                myResp = resp;
                curBaGuaItem = resp.items[0];
                WithAssets(
                    () =>
                    {
                        potionWindow.ActiveSelf = false;
                        VelkLoadValue();
                        onFinished();
                    },
                    VelkBaGuaYaoShuiList.Cell
                );
            },
            null
        );

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        Effects[0].Play();
        // Choosing the current item again redraws its mark, details and potions, with the owned
        // potions counted afresh.
        VelkOnSelectClick(curBaGuaItem.type, curBaGuaItem);
    }

    // ---- drawing ----

    public void VelkLoadValue()
    {
        VelkBindTrainDetail();
        VelkLoadItems();
    }

    public void VelkLoadItems()
    {
        // Cells and items are paired by position, and Zip stops at the shorter list, so a cell
        // without an item is left unbound.
        foreach (var (cell, item) in hexagramList.Zip(myResp.items))
            cell.VelkBindValue(item.type, item, VelkOnSelectClick);
    }

    public void VelkOnSelectClick(int type, VelkBaGuaItem item)
    {
        // Must come first: the details, Potions and Refusal are all worked out from curBaGuaItem.
        curBaGuaItem = item;
        foreach (var cell in hexagramList)
            cell.VelkCheckValue(type);
        VelkBindTrainDetail();
        VelkLoadYaoShui(type == YinYang);
    }

    public void VelkBindTrainDetail()
    {
        var item = curBaGuaItem;
        bool isAtTop = item.level >= myResp.maxLevel;
        Field<SceneObject>("maxMark").ActiveSelf = isAtTop;
        Field<SceneObject>("nextStep").ActiveSelf = !isAtTop;
        ShowStep("next", item, item.nextLevel, item.nextAddVal);
        // The cast makes this a float division: 30 of 100 fills 0.3. Min keeps 150 of 100 at a
        // full bar, and at the top level the bar is full whatever the experience.
        Field<Sprite>("expFill").FillAmount = isAtTop ? 1 : Math.Min(1, (float)item.exp / item.needExp);
        Field<Label>("level").Text = Local("level", item.level);
        Field<Label>("exp").Text = $"{item.exp}/{item.needExp}";
        Field<Label>("title").Text = Cell("name");
        Field<Label>("description").Text = string.Format(CultureInfo.InvariantCulture, Cell("content"), item.addVal);
        Field<Sprite>("emblem").Name = Cell("sprite");

        // Rows of the table are keyed by the item's type as text, so the yin-yang reads row "8".
        string Cell(string column) => ResTableFullNameWrapper.GetItem(Table, $"{item.type}", column);
    }

    /// <param name="panel">What the fields of the four labels begin with.</param>
    private void ShowStep(string panel, VelkBaGuaItem from, int toLevel, double toValue)
    {
        // The prefix picks the set of labels: "next" fills nextFromLevel and its siblings in the
        // details, "gained" fills those of the success window.
        Field<Label>($"{panel}FromLevel").Text = $"{from.level}";
        Field<Label>($"{panel}ToLevel").Text = $"{toLevel}";
        Field<Label>($"{panel}FromValue").Text = Written(from.addVal);
        Field<Label>($"{panel}ToValue").Text = Written(toValue);

        // A trigram's bonus is written as a percentage and the yin-yang's as a plain number, so
        // 2.5 becomes "2.5%" or "2.5".
        string Written(double value) => value.ToString(CultureInfo.InvariantCulture) + (from.type == YinYang ? "" : "%");
    }

    public void VelkLoadYaoShui(bool isYinYang)
    {
        yaoshuiList.UpdateList(Potions, 0, false);
        // The list is laid out only while its window is open; OnLevelUpBtnVelkClick does it for a
        // list that was filled while closed.
        if (potionWindow.ActiveSelf)
            yaoshuiList.Reposition();
        // With the yin-yang at level 10 and BaGuaOverYinYangLevel at 5, Lead is 15: a trigram at
        // 14 gets the training buttons, while one at 15 gets the button that leads to the
        // yin-yang. The yin-yang itself isn't held back here.
        bool canRise = isYinYang || curBaGuaItem.level < Lead;
        Field<SceneObject>("levelUpButtons").ActiveSelf = canRise;
        Field<SceneObject>("changeOver").ActiveSelf = !canRise;
        foreach (string button in (string[])["LevelUpOneBtn", "AutoLevelUpBtn"])
            GrowthDesk.Offer(Object.Find(button)!, Refusal == null);
        // All the experience the fitting potions in the package would give. At 30 of 100, holding
        // 70 reaches the level, while holding 50 doesn't and switches the button to the
        // "detail_save_exp" text. Holding nothing keeps the usual text.
        int held = Potions.Sum(potion => potion.exp * Session.VelkGetPackageItemNum(potion.name));
        bool reachesLevel = held == 0 || curBaGuaItem.exp + held >= curBaGuaItem.needExp;
        Object.Find("LevelUpOneBtn")!.GetBelow<Label>()[0].Text = Local(reachesLevel ? "trigrams_once" : "detail_save_exp");
    }

    // ---- training ----

    public void OnYaoShuiVelkClick(VelkBaGuaYaoShui potion)
    {
        if (Session.VelkGetPackageItemNum(potion.name) > 0)
            VelkLevelUp(potion.name);
    }

    public void VelkLevelUp(string name)
    {
        // BeginLevelUp goes before each training request, as it both checks for a refusal and
        // records oldFight for the celebration.
        if (BeginLevelUp())
            Session.VelkLevelUpBaGua(curBaGuaItem.type, name, curBaGuaItem.level, VelkOnLevelUpFinished, null);
    }

    public void OnLevelUpOneBtnVelkClick(SceneObject sender) => VelkLevelUpOnce(isAuto: false);

    public void OnAutoLevelUpBtnVelkClick(SceneObject sender) => VelkLevelUpOnce(isAuto: true);

    public void VelkLevelUpOnce(bool isAuto)
    {
        if (!BeginLevelUp())
            return;
        if (isAuto)
            Session.VelkLevelUpBaGuaAuto(curBaGuaItem.type, VelkOnLevelUpFinished, null);
        else
            Session.VelkLevelUpBaGuaOnce(curBaGuaItem.type, VelkOnLevelUpFinished, null);
    }

    /// <summary>Key of what keeps the chosen one from his next level; null when nothing does.</summary>
    private string? Refusal =>
        !Potions.Exists(potion => Session.VelkGetPackageItemNum(potion.name) > 0) ? "baguaLevelupStatus_4"
        : curBaGuaItem.level > Lead ? "baguaLevelupStatus_3"
        : curBaGuaItem.level >= myResp.maxLevel ? "baguaLevelupStatus_2"
        : null;

    /// <summary>False when the player has been told why not.</summary>
    private bool BeginLevelUp()
    {
        // Only the first reason that applies is told: no fitting potion, then a level beyond Lead,
        // then the top level. The key of the reason is also the key of its text.
        if (Refusal is { } refusal)
        {
            Hint(Local(refusal));
            return false;
        }
        oldFight = Session.VelkTopFight;
        return true;
    }

    public void VelkOnLevelUpFinished(VelkBaGuaLevelUpResp resp)
    {
        // Gained experience has a text of its own too, so status 0 is hinted here and still goes
        // on to the redraw below.
        if (resp.status != GainedLevel)
            Hint(Local($"baguaLevelupStatus_{resp.status}"));
        if (resp.status is not (GainedExp or GainedLevel))
            return;
        // Both successful statuses must carry baguaResp. It is stored first so that Lead and
        // Potions below work from the new data.
        myResp = resp.baguaResp!;
        var trained = myResp.items.First(item => item.type == curBaGuaItem.type);
        // Has to run before CopyFrom: the old level and value are still in curBaGuaItem, and the
        // window shows them beside the new ones in trained.
        if (resp.status == GainedLevel)
            Celebrate(trained);
        curBaGuaItem.CopyFrom(trained);
        VelkLoadYaoShui(trained.type == YinYang);
        VelkLoadValue();
    }

    private void Celebrate(VelkBaGuaItem trained)
    {
        ShowStep("gained", curBaGuaItem, trained.level, trained.addVal);
        Field<Label>("gainedTitle").Text = ResTableFullNameWrapper.GetItem(Table, $"{trained.type}", "title");
        success.ActiveSelf = true;
        success.Get<Panel>()!.Depth = SubView.DepthOf(success);
        skeleton.Play();
        AudioManager.instance.PlayUI("sound_gongxi_shengjie");
        fightGain.ActiveSelf = Session.VelkTopFight > oldFight;
        // Stopped whether or not a new rise follows; otherwise the earlier one would hide the
        // label in the middle of the new one.
        Stop(nameof(ShowFightGain));
        if (fightGain.ActiveSelf)
            Start(ShowFightGain(Session.VelkTopFight - oldFight), nameof(ShowFightGain));
    }

    private IEnumerator ShowFightGain(int gain)
    {
        Field<Label>("fightGainLabel").Text = $"+{gain}";
        // Each step sets Y from the elapsed part instead of adding to it, so a repeated rise
        // starts from 0 again. EaseOutBack overshoots 80 a little before settling there.
        yield return Start(Utils.TimeLerp01(GainSeconds, true, Rise, force01: true));
        fightGain.ActiveSelf = false;

        void Rise(float part) =>
            fightGain.LocalPosition = fightGain.LocalPosition with { Y = MyTween.EaseOutBack(0, GainRise, part) };
    }

    // ---- the other controls ----

    public void VelkVelkOnYaoShuiAdd(VelkBaGuaYaoShui potion) =>
        VelkShowWindow(Object, dropguideVelkUIManager.With(potion.name), true, null);

    public void OnChangeOverBtnVelkClick(SceneObject sender) => VelkOnSelectClick(YinYang, myResp.items[YinYang]);

    public void OnLevelUpBtnVelkClick(SceneObject sender)
    {
        Unfolding.Toggle(potionWindow, sender);
        // The description and the potions take turns: opening one hides the other.
        Field<SceneObject>("description").ActiveSelf = !potionWindow.ActiveSelf;
        if (potionWindow.ActiveSelf)
            yaoshuiList.Reposition();
    }

    public void OnLevelupCloseVelkClick(SceneObject sender) => success.ActiveSelf = false;

    public void OnSuccessStretchVelkClick(SceneObject sender) => OnLevelupCloseVelkClick(sender);

    public void OnFightBaZhenTuVelkClick(SceneObject sender) => VelkTransTo(Object, "ui_win_bazhentu", true, null);
}
