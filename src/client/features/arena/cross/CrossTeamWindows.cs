/*
 * Holds the two sheets of teams in the cross-server arena and the base class that gives both their
 * shadow and their way of closing. The fight window sets the player's teams against an opponent's,
 * can draw another opponent and starts the battle; the formation window edits the teams and saves
 * them. Each static With packs an argument array that VelkDoInitShow of the same class reads back
 * by position. Both redraw through their own VelkLoadValue, which they also hand to the player's
 * team panel as its refresh action.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Three teams on a sheet over the palace steps.</summary>
public abstract class CrossTeamWindow : WiseSkillsDisplayVelkUIManager
{
    protected const int NoRank = VelkWangZheBaseWindow.NoRank;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowShadow = hideTopWindow = true;
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

/// <summary>The player's teams against an opponent's. Whatever he changes here is sent with the fight.</summary>
public sealed class CrossPvpOppVelkUIManager : CrossTeamWindow
{
    private Label oppName = null!,
        oppScoreLabel = null!;
    private VelkWangZheBaseWindow oppWindow = null!,
        myWindow = null!;
    private UI3DFX vsFx1 = null!,
        vsFx2 = null!;
    private List<VelkFormation> myFormations = [],
        oppFormations = [];
    private List<WuJiangBase> myWuJiangs = [],
        oppWuJiangs = [];
    private Action<VelkSelectCrossPvpOppResp>? changeOpp;
    private SceneObject changeOPPBtn = null!;
    private string oppPlayerId = "",
        oppNickName = "",
        oppHeadTexture = "";
    private int oppScore,
        hideCount;
    private bool isRevenge;

    /// <summary>Of the fight that is avenged.</summary>
    private long time;

    /// <summary>The records lie below this window.</summary>
    private bool revenging;

    public override string VelkgroupName => "CrossPvpVs";

    /// <summary>The panel hides teams by rank: this one hides as many as the server wants.</summary>
    private int HidingRank =>
        hideCount switch
        {
            3 => 1,
            2 => 5,
            1 => 100,
            _ => NoRank,
        };

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        oppName = Labels[0];
        oppScoreLabel = Labels[1];
        oppWindow = Objects[0].Add<VelkWangZheBaseWindow>();
        myWindow = Objects[1].Add<VelkWangZheBaseWindow>();
        changeOPPBtn = Objects[2];
        vsFx1 = Effects[0];
        vsFx2 = Effects[1];
    }

    /// <param name="onChange">Gets whom the player draws here in his place.</param>
    public static WindowCall With(
        VelkSelectCrossPvpOppResp opponent,
        string name,
        List<VelkFormation> teams,
        Action<VelkSelectCrossPvpOppResp>? onChange
    ) => new("ui_win_CrossPvpOpp", Pairing(opponent, name, teams, onChange));

    /// <summary>Against one who has won a fight at that time, which is avenged.</summary>
    public static WindowCall With(VelkSelectCrossPvpOppResp attacker, List<VelkFormation> teams, long time) =>
        new("ui_win_CrossPvpOpp", [.. Pairing(attacker, attacker.nickName, teams, null), true, time]);

    /// <summary>
    /// The order is fixed by VelkDoInitShow, which casts each entry by its index: 0 to 9 here, and
    /// for a revenge also true at 10 and the time at 11. An entry put in between shifts those after
    /// it, so change both methods together.
    /// </summary>
    private static object?[] Pairing(
        VelkSelectCrossPvpOppResp opponent,
        string name,
        List<VelkFormation> teams,
        Action<VelkSelectCrossPvpOppResp>? onChange
    ) =>
        [
            opponent.playerId,
            name,
            opponent.headTexture,
            teams,
            Session.VelkGetAllWuJiangs(),
            opponent.formations,
            opponent.wuJiangs,
            opponent.hideCount,
            onChange,
            opponent.OppScore,
        ];

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        oppPlayerId = (string)pars[0]!;
        oppNickName = (string)pars[1]!;
        oppHeadTexture = (string)pars[2]!;
        myFormations = (List<VelkFormation>)pars[3]!;
        myWuJiangs = (List<WuJiangBase>)pars[4]!;
        oppFormations = (List<VelkFormation>)pars[5]!;
        oppWuJiangs = (List<WuJiangBase>)pars[6]!;
        hideCount = (int)pars[7]!;
        changeOpp = (Action<VelkSelectCrossPvpOppResp>?)pars[8];
        oppScore = (int)pars[9]!;
        // Only the length tells the two ways of opening apart: ten entries are a plain challenge,
        // twelve a revenge. For a plain one the time stays 0, and it goes to the server like that.
        revenging = pars.Length > 10;
        isRevenge = revenging && pars[10] is true;
        time = revenging ? (long)pars[11]! : 0;
        VelkLoadValue();
        base.VelkDoInitShow(pars, onFinished);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        vsFx2.Play(() => vsFx1.Play());
    }

    /// <summary>
    /// The player's panel calls this again after a swap or an edit. Its binding sorts the list by
    /// team name, so two teams that have exchanged names change places on the screen.
    /// </summary>
    private void VelkLoadValue()
    {
        oppName.Text = Local("TongTianOppFormationTitle", oppNickName);
        oppScoreLabel.Text = Local("CrossPvpOppScore", oppScore);
        // A revenge is tied to its attacker, so no other opponent can be drawn.
        changeOPPBtn.ActiveSelf = changeOpp != null && !isRevenge;
        myWindow.VelkBindValue(myFormations, myWuJiangs, VelkLoadValue, NoRank, isBasic: false);
        // A hideCount of 2 becomes rank 5, and a count other than 1, 2 or 3 becomes NoRank, which
        // hides nothing. The skill panel below gets the same rank, so that both keep the same
        // teams secret.
        oppWindow.BindOpponent(oppFormations, oppWuJiangs, HidingRank);
        VelkInitWiseSkillInfo(myFormations, oppFormations, VelkWiseskillDesPanelOffset.CrossPvpOpp, HidingRank);
    }

    public void OnChangPVPOppBtnVelkClick(SceneObject sender) => CrossRealm.Draw(this, Take);

    /// <summary>
    /// Reached only by a reply with status 0. The opponent's fields are replaced together, because
    /// Begin later takes the id, name and head from them. Zone 7 and the name Lu give "7.Lu".
    /// </summary>
    private void Take(VelkSelectCrossPvpOppResp opponent)
    {
        oppPlayerId = opponent.playerId;
        oppNickName = CrossRealm.NameOf(opponent.zoneNum, opponent.nickName);
        oppHeadTexture = opponent.headTexture;
        oppFormations = opponent.formations;
        oppWuJiangs = opponent.wuJiangs;
        hideCount = opponent.hideCount;
        oppScore = opponent.OppScore;
        changeOpp?.Invoke(opponent);
        VelkLoadValue();
    }

    public void OnFightBtnVelkClick(SceneObject sender)
    {
        // The request names no opponent, only the teams and the revenge. The panel has changed
        // myFormations in place, so edits go along without being saved first.
        var request = new VelkCrossFormationPB
        {
            formations = myFormations,
            isRevenge = isRevenge,
            time = time,
        };
        CrossRealm.Send<VelkCrossFormationPB, VelkBattleResp>("startCrossPvpBattle", request, Begin);
    }

    /// <summary>
    /// Status 0 has to bring levelInfo. Any other status shows a warning and starts no battle. A
    /// revenge passes 2 instead of 1, as the records lie beneath this window.
    /// </summary>
    private void Begin(VelkBattleResp duel)
    {
        if (duel.status == 0)
            IntoBattle.Launch(
                this,
                revenging ? 2 : 1,
                new CrossFight(duel.levelInfo!, new(oppPlayerId, oppNickName, oppHeadTexture))
            );
        else
            CrossRealm.Refuse(this, $"crosspvp_battle_{duel.status}", duel.msg);
    }
}

/// <summary>Edits copies of the player's three teams; only saving them changes the arena's own.</summary>
public sealed class CrossPvpFormationVelkUIManager : CrossTeamWindow
{
    private SceneObject window = null!;
    private List<VelkFormation> formations = [];
    private List<WuJiangBase> wuJiangs = [];
    private Func<List<VelkFormation>, bool> checkFormationValid = null!;
    private Action<VelkCrossPvpInfo?> doRefresh = null!;
    private VelkWangZheBaseWindow wangzheWindow = null!;
    private readonly List<VelkFormation> tempList = [];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        window = Objects[0];
        wangzheWindow = window.Add<VelkWangZheBaseWindow>();
    }

    public static WindowCall With(
        List<VelkFormation> teams,
        List<WuJiangBase> generals,
        Func<List<VelkFormation>, bool> isValid,
        Action<VelkCrossPvpInfo?> onSaved
    ) => new("ui_win_CrossPvpFormation", [teams, generals, isValid, onSaved]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        formations = (List<VelkFormation>)pars[0]!;
        wuJiangs = (List<WuJiangBase>)pars[1]!;
        checkFormationValid = (Func<List<VelkFormation>, bool>)pars[2]!;
        doRefresh = (Action<VelkCrossPvpInfo?>)pars[3]!;
        // The team panel swaps names and sets generals in the very records it is given, so it gets
        // copies. The arena's own teams stay as they were if the window is closed without saving.
        tempList.AddRange(formations.Select(team => new VelkFormation().CopyFrom(team)));
        VelkLoadValue();
        base.VelkDoInitShow(pars, onFinished);
    }

    private void VelkLoadValue()
    {
        wangzheWindow.VelkBindValue(tempList, wuJiangs, VelkLoadValue, NoRank, isBasic: false);
        VelkInitWiseSkillInfo(tempList, null, VelkWiseskillDesPanelOffset.CrossPvpFormation, NoRank);
    }

    /// <summary>
    /// The check comes from the opener. If it fails, nothing is sent and the edits stay in tempList
    /// for another try.
    /// </summary>
    public void OnChangeFormationVelkClick(SceneObject sender)
    {
        if (checkFormationValid(tempList))
            CrossRealm.Send<VelkCrossFormationPB, VelkCrossFormationResp>(
                "ChangeCrossFormation",
                new() { formations = tempList },
                Saved
            );
        else
            CrossRealm.Refuse(this, "crosspvp_invalidFormation");
    }

    private void Saved(VelkCrossFormationResp reply)
    {
        // Refills the list instead of replacing it, because the opener handed over this very list.
        // What goes in is the server's answer, not tempList, and the opener's refresh runs before
        // the window closes.
        formations.Clear();
        formations.AddRange(reply.formation?.formations ?? []);
        doRefresh(reply.pvpInfo);
        VelkReturnBack(Object, null);
    }
}
