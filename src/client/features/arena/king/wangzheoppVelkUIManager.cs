/*
 * Lets the player pick an opponent and compares both sides' teams before the fight.
 * VelkDoLoadValue sends the player's teams with the question for opponents; the answer fills the
 * cards and selects one through OnSelectVelkClick, the same path that a click on a card takes.
 * That sets opp, which the comparison, the detail window and the fight all read. Since info is the
 * hall's own object, the hall has just to redraw when this window closes and, if the teams were
 * changed, to send them.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Three lords to choose from, and the teams of the chosen one against the player's own.</summary>
public sealed class wangzheoppVelkUIManager : WiseSkillsDisplayVelkUIManager
{
    private const int Offers = 3;

    private List<VelkWangZheOneOppScript> opps = [];
    private Label oppName = null!;
    private VelkWangZheBaseWindow oppWindow = null!,
        myWindow = null!;
    private UI3DFX fx = null!,
        vsFx1 = null!,
        vsFx2 = null!;

    /// <summary>The very record that the hall holds.</summary>
    private VelkWangZhePB info = new();

    /// <summary>The teams have still to go to the server with the question for opponents.</summary>
    private bool isChanged;
    private VelkWangZheOpp opp = new();

    public override string VelkgroupName => "WangZheOpp";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        opps = [.. CellsAt<VelkWangZheOneOppScript>(0, Offers)];
        // The three cards take places 0 to 2, so the windows follow at 3 and 4.
        oppWindow = Objects[3].Add<VelkWangZheBaseWindow>();
        myWindow = Objects[4].Add<VelkWangZheBaseWindow>();
        oppName = Labels[0];
        fx = Effects[0];
        vsFx1 = Effects[1];
        vsFx2 = Effects[2];
    }

    /// <param name="changed">The teams have still to go to the server.</param>
    public static WindowCall With(VelkWangZhePB state, bool changed) => new("ui_win_wangzheopp", [state, changed]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        info = (VelkWangZhePB)pars[0]!;
        isChanged = (bool)pars[1]!;
        VelkDoLoadValue(onFinished);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Start(ShowFx());
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    private IEnumerator ShowFx() => KingChallenge.ShowFx(fx, vsFx1, vsFx2);

    /// <summary>
    /// Used for the first showing, where onFinished waits for the answer, and again by
    /// OnResearchVelkClick, which has nothing to finish and passes null.
    /// </summary>
    public void VelkDoLoadValue(Action? onFinished)
    {
        Session.VelkLoadOpp(info.formations, isChanged, Offer, null);

        void Offer(VelkSelectWangZheOppResp offered)
        {
            // Cleared when the answer arrives and not when the question is sent, so after a
            // failure the next question still reports the change.
            isChanged = false;
            // With 2 offers, cards 0 and 1 are filled, card 2 is hidden and index 1 is selected.
            // With 0, the index is -1, which marks no card, and an empty opponent is shown.
            int count = Math.Min(Offers, offered.opps.Count);
            foreach (var (index, card) in opps.Index())
            {
                card.Object.ActiveSelf = index < count;
                if (index < count)
                    card.VelkBindValue(index, offered.opps[index], OnSelectVelkClick);
            }
            // The last is the easiest.
            OnSelectVelkClick(count - 1, count > 0 ? offered.opps[count - 1] : new());
            onFinished?.Invoke();
        }
    }

    public void OnSelectVelkClick(int index, VelkWangZheOpp chosen)
    {
        opp = chosen;
        opps.ForEach(card => card.VelkCheckValue(index));
        VelkLoadFormation();
    }

    public void VelkLoadFormation()
    {
        oppName.Text = KingChallenge.TitleOf(opp.nickName);
        oppWindow.BindOpponent(opp.formations, opp.wuJiangs, opp.rank);
        // VelkLoadFormation goes along as the callback, so that a change of the own teams can draw
        // the whole comparison again from info and opp.
        myWindow.BindOwn(info.formations, VelkLoadFormation);
        VelkInitWiseSkillInfo(info.formations, opp.formations, VelkWiseskillDesPanelOffset.WangzheOpp, opp.rank);
    }

    public void OnResearchVelkClick(SceneObject sender) => VelkDoLoadValue(null);

    public void OnOppDetailVelkClick(SceneObject sender) => KingChallenge.ShowTeams(this, opp);

    /// <summary>
    /// The 1 counts the windows above the hall, here this one alone; the duel's window passes its
    /// backLevel in the same place.
    /// </summary>
    public void OnFightBtnVelkClick(SceneObject sender) =>
        KingChallenge.Fight(this, 1, opp, info.formations, myWindow.VelkFormationChanged);

    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        // Read before closing, so that UpdateHall does not have to ask a window that has been
        // left.
        bool isUnsaved = myWindow.VelkFormationChanged;
        VelkReturnBack(Object, UpdateHall);

        void UpdateHall()
        {
            if (UIController.instance.uiManager is not wangzheVelkUIManager hall)
                return;
            hall.VelkloadValue(hall.info);
            // Or the next challenge would be fought with other teams than the hall shows.
            if (isUnsaved)
                hall.VelkChangeFormation();
        }
    }
}

/// <summary>The card of one lord who can be challenged.</summary>
public sealed class VelkWangZheOneOppScript : CachedBehaviour
{
    private Label playerName = null!,
        level = null!,
        rank = null!,
        armyName = null!;
    private SceneObject checkedObj = null!,
        armyObj = null!;
    private Sprite head = null!;
    private UI3DFX fx = null!;
    private int index;
    private VelkWangZheOpp opp = new();
    private Action<int, VelkWangZheOpp>? onSelect;

    protected override void Wake()
    {
        playerName = Labels[0];
        level = Labels[1];
        rank = Labels[2];
        armyName = Labels[3];
        checkedObj = Objects[0];
        armyObj = Objects[1];
        head = Sprites[0];
        fx = Effects[0];
    }

    public void VelkBindValue(int index, VelkWangZheOpp opp, Action<int, VelkWangZheOpp> onSelect)
    {
        this.index = index;
        this.opp = opp;
        this.onSelect = onSelect;
        // Assigned and not added, so a card that is bound again by a new search keeps one handler.
        Clicks[0].onClick = DoOnClick;
        playerName.Text = opp.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(opp.level);
        rank.Text = $"{opp.rank}";
        armyObj.ActiveSelf = opp.armyName != "";
        armyName.Text = opp.armyName;
        VelkAtlasHelper.VelkBindDropSprite(head, opp.headTexture);
    }

    /// <summary>
    /// Called on all cards with the chosen index, so the earlier choice loses its mark and its
    /// effect in the same pass.
    /// </summary>
    public void VelkCheckValue(int selected)
    {
        checkedObj.ActiveSelf = selected == index;
        if (selected == index)
            fx.Play();
        else
            fx.Stop();
    }

    public void DoOnClick(SceneObject sender) => onSelect?.Invoke(index, opp);
}
