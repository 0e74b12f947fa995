/*
 * Lets the player choose the kind and grade of treasure for a free place, then the generals who
 * guard it. The window keeps currentItem, whose type decides which card is lit, while each card
 * keeps its own grade in CurrentItem through all redraws. OnSureVelkClick brings the two together
 * and opens the formation window. The team comes back to VelkOnFormationGuard, which sends the
 * request and, once it succeeds, goes back with updateValue so that the caller can redraw.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Chooses what a free place carries, and who guards it.</summary>
public sealed class hubaodetailVelkUIManager : UIManager
{
    private const int Cards = 3,
        OfferedGrade = 2;

    private VelkHuSongItemProp[] cards = [];
    private VelkHuBaoItem huBaoItem = new();
    private Action? updateValue;
    private List<VelkHuSongItem> items = [];
    private VelkHuSongItem currentItem = new();

    public override string VelkgroupName => "HuBaoDetail";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        cards = CellsAt<VelkHuSongItemProp>(0, Cards);
    }

    public static WindowCall With(VelkHuBaoItem escort, Action onUpdate) => new("ui_win_hubaodetail", [escort, onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        huBaoItem = (VelkHuBaoItem)pars[0]!;
        updateValue = (Action?)pars[1];
        items = Session.VelkGetHuSongItems();
        // The first kind at the offered grade is chosen to begin with. If it is not on offer, an
        // empty item stands in, so currentItem is never null.
        currentItem = items.Find(item => item is { type: 0, grade: OfferedGrade }) ?? new();
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    private void VelkLoadValue()
    {
        // Counts the kinds by their one item of the offered grade, and takes types to run from 0:
        // two such items show cards 0 and 1 and hide card 2.
        int kinds = items.Count(item => item.grade == OfferedGrade);
        foreach (var (type, card) in cards.Index())
        {
            card.Object.ActiveSelf = type < kinds;
            // The card's place is its type. A shown card must get at least one item, for BindValue
            // takes the last of them the first time.
            if (type < kinds)
                card.BindValue(items.FindAll(item => item.type == type), currentItem.type, OnItemVelkClick);
        }
    }

    private void OnItemVelkClick(VelkHuSongItem item)
    {
        // All cards are bound again, so that the one lit before goes dark.
        currentItem = item;
        VelkLoadValue();
    }

    public void OnSureVelkClick(SceneObject sender)
    {
        // The arrows change only the card, so the window's own item may be behind: if kind 1 was
        // clicked at grade 2 and then turned to grade 1, the card supplies grade 1. Where no card
        // fits, or it was never bound, currentItem stands.
        currentItem = cards.ElementAtOrDefault(currentItem.type)?.CurrentItem ?? currentItem;
        // This is a static field, so it has to be filled before the formation window opens and
        // reads it.
        FormationWithWiseSkillVelkUIManager<FormationWuJiangEx>.OtherFormationWiseSkillId =
            Session.VelkGetHubaoItemsWiseskillIds();
        // Some of this place's last guards may have left with another cart since. If they had no wise skills, others may have had them.
        var guards = Session.Proposed(
            new()
            {
                wuJiangs = huBaoItem.formation.wuJiangs.FindAll(name => !Session.VelkHuBaoWuJiangExist(name)),
                wiseSkillIds = huBaoItem.formation.wiseSkillIds,
                wiseSkillDatas = huBaoItem.formation.wiseSkillDatas,
            }
        );
        // The same test that sifted the old guards, now for the candidates: whoever already goes
        // with a cart cannot be chosen again.
        Predicate<WuJiangBase> isFree = general => general.isWuJiang && !Session.VelkHuBaoWuJiangExist(general.name);
        Action<object?[]> onChosen = VelkOnFormationGuard;
        VelkShowWindow(Object, pveformationVelkUIManager.With(guards, onChosen, Local("hubaoshouwei"), isFree), true, null);
    }

    private void VelkOnFormationGuard(object?[] team)
    {
        var request = new VelkStartHuSongReq
        {
            wuJiangs = (List<string>)team[0]!,
            wiseSkillIds = (List<string>)team[1]!,
            pos = huBaoItem.pos,
            type = currentItem.type,
            grade = currentItem.grade,
        };
        // A team that fails the check sends nothing, and the player stays where he is to change
        // it.
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang(request.wuJiangs))
            Session.VelkStartHuSong(request, OnAnswer, null);

        void OnAnswer(bool success)
        {
            // A refusal changes nothing on the screen; updateValue runs only on the way back from
            // a success.
            if (success)
                VelkReturnBack(UIController.instance.uiManager!.Object, 2, updateValue);
        }
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

/// <summary>The card of one kind of treasure. Its arrows go through the grades.</summary>
public sealed class VelkHuSongItemProp : CachedBehaviour
{
    private static readonly Color chosen = Color.FromBytes(90, 226, 246),
        other = Color.FromBytes(200, 200, 200);

    private Label title = null!,
        desp = null!,
        hour = null!;
    private Label[] tinted = [];
    private Sprite icon = null!,
        rewardIcon = null!;
    private SceneObject selected = null!,
        left = null!,
        right = null!;
    private UI3DFX leftFx = null!,
        rightFx = null!;
    private List<VelkHuSongItem> items = [];
    private Action<VelkHuSongItem>? onClick;

    /// <summary>
    /// Null until the first BindValue, and the window's fallback in OnSureVelkClick allows for
    /// that.
    /// </summary>
    public VelkHuSongItem? CurrentItem { get; private set; }

    /// <summary>
    /// Looks for the grade, not the object, so the place is still found when the list is built
    /// anew. It is -1 if no item has that grade.
    /// </summary>
    public int CurrentIndex => items.FindIndex(item => item.grade == CurrentItem?.grade);

    protected override void Wake()
    {
        title = Labels[0];
        desp = Labels[1];
        hour = Labels[4];
        tinted = [Labels[2], Labels[3], hour];
        icon = Sprites[0];
        rewardIcon = Sprites[1];
        selected = Objects[0];
        left = Objects[1];
        right = Objects[2];
        leftFx = Effects[0];
        rightFx = Effects[1];
        Clicks[0].onClick = OnClickEvent;
        Clicks[1].onClick = OnLeftVelkClick;
        Clicks[2].onClick = OnRightVelkClick;
    }

    public void BindValue(List<VelkHuSongItem> items, int selectedType, Action<VelkHuSongItem> onClick)
    {
        this.items = items;
        this.onClick = onClick;
        // Only the first binding picks the last item; later ones keep the grade the player has
        // turned to. An empty list would throw here.
        CurrentItem ??= items[^1];
        // Has to be set before UpdateValue, which shows the arrows only on the lit card.
        selected.ActiveSelf = CurrentItem.type == selectedType;
        foreach (var label in tinted)
            label.Color = selected.ActiveSelf ? chosen : other;
        UpdateValue();
    }

    public void UpdateValue()
    {
        string Cell(string column) => VelkHuBaoTbl.Cell(CurrentItem!.type, CurrentItem.grade, column);
        title.Text = Cell(VelkHuBaoTbl.HuBao_name);
        desp.Text = Cell(VelkHuBaoTbl.HuBao_desp);
        icon.Name = Cell(VelkHuBaoTbl.HuBao_icon);
        rewardIcon.Name = Cell(VelkHuBaoTbl.HuBao_rewardIcon);
        hour.Text = $"{CurrentItem!.hour}";
        // An arrow shows only where there is a grade to go to: of three items, the first has just
        // the right arrow, the last just the left, the middle both.
        left.ActiveSelf = selected.ActiveSelf && CurrentIndex > 0;
        right.ActiveSelf = selected.ActiveSelf && CurrentIndex < items.Count - 1;
        PlayLeftFx();
        PlayRightFx();
    }

    private void PlayLeftFx() => PlayWith(left, leftFx);

    private void PlayRightFx() => PlayWith(right, rightFx);

    /// <summary>
    /// The effect follows its arrow. It is started only when it is not playing, so a redraw does
    /// not make it jump back to its beginning.
    /// </summary>
    private static void PlayWith(SceneObject arrow, UI3DFX fx)
    {
        if (!arrow.ActiveSelf)
            fx.Stop();
        else if (!fx.IsPlaying)
            fx.Play();
    }

    private void OnLeftVelkClick(SceneObject sender) => Turn(-1);

    private void OnRightVelkClick(SceneObject sender) => Turn(1);

    private void Turn(int by)
    {
        // The clamp keeps the index in the list: from 2 of three items, one step right gives 3 and
        // so 2 again. The window is not told of the turn; it asks the card when the player
        // confirms.
        CurrentItem = items[Math.Clamp(CurrentIndex + by, 0, items.Count - 1)];
        UpdateValue();
        PopIn.Begin(icon.Object, 0);
    }

    /// <summary>
    /// Passes on the card's present grade along with its kind, and the window then lights this
    /// card.
    /// </summary>
    private void OnClickEvent(SceneObject sender) => onClick?.Invoke(CurrentItem!);
}
