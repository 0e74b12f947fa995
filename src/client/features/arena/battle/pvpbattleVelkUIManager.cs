using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The window of every fight of one team against another. It lasts from the first fight of a match to the result.</summary>
public sealed partial class pvpbattleVelkUIManager : BattleBaseVelkUIManager
{
    public const string PVPAutoReleaseKey = "PVPAutoReleaseKey";

    private Label myName = null!,
        enemyName = null!;
    private Sprite autoReleasebg = null!,
        myHead = null!,
        myBlood = null!,
        enemyHead = null!,
        enemyBlood = null!,
        autoReleaseTex = null!;
    private readonly List<Soldier> mySoldiers = [],
        enemySoldiers = [];
    private long myTotalLife,
        enemyTotalLife;
    private TeamFight fight = null!;
    private bool isSeqBattle;
    private List<LevelInfo> levelInfos = [];
    private int count,
        winCount,
        loseCount;
    private string oppId = "",
        oppName = "",
        oppHead = "";
    private SceneObject autoReleaseBtn = null!;
    private UI3DFX canRealeaseFx = null!;

    /// <summary>Which of its three teams each side has in the field, from 0.</summary>
    private int myFormationId,
        oppFormationId;
    private bool isCrossPvp,
        isLegionWar,
        isMeleePVP,
        isBaZhenTu;
    private VelkStartLegionWarReq? legionWarReq;
    private VlekBaZhenTuFightReq? baZhenTuFightReq;

    public override object?[] VelkLevelLoadedObj => [fight];

    public override void VelkInitOther()
    {
        currentBattleType = VelkBattleType.Pvp;
        base.VelkInitOther();
        myName = Labels[1];
        enemyName = Labels[2];
        myHead = Sprites[2];
        myBlood = Sprites[3];
        enemyHead = Sprites[4];
        enemyBlood = Sprites[5];
        autoReleaseTex = Sprites[6];
        autoReleasebg = Sprites[7];
        autoReleaseBtn = Objects[1];
        canRealeaseFx = Effects[2];
    }

    public static WindowCall With(LoadedLevel loaded, TeamFight fight) =>
        new("ui_win_pvpbattle", [loaded.Units, loaded.Level, fight]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        fight = (TeamFight)pars[2]!;
        (oppId, oppName, oppHead) = fight.Opponent;
        ChooseMode();
        // Each floor of the tower begins with the skills in the player's own hands.
        if (fight is TowerFight)
            LocalPlayerData.SetBool(PVPAutoReleaseKey, false);
        Velkinit();
        BattleCamera.instance.Open(false);
        autoReleaseBtn.ActiveSelf = false;
        base.VelkDoInitShow(
            pars,
            () =>
            {
                // The generals' buttons exist only now.
                if (fight is TowerFight)
                    OfferAutoRelease();
                onFinished();
            }
        );
    }

    private void ChooseMode()
    {
        isCrossPvp = fight is CrossFight;
        isMeleePVP = fight is MeleeFight;
        isSeqBattle = fight is SeriesFight;
        levelInfos = (fight as SeriesFight)?.Rounds ?? [];
        legionWarReq = (fight as LegionWarFight)?.Request;
        isLegionWar = legionWarReq != null;
        baZhenTuFightReq = (fight as MazeFight)?.Request;
        isBaZhenTu = baZhenTuFightReq != null;
    }

    private void Velkinit()
    {
        // Units are used again by the next fight: whoever stayed in these lists would count twice.
        mySoldiers.Clear();
        enemySoldiers.Clear();
        myTotalLife = enemyTotalLife = 0;
        myName.Text = Player.nickName;
        enemyName.Text = oppName;
        ShowHead(myHead, Player.headTexture);
        ShowHead(enemyHead, oppHead);
        myBlood.FillAmount = enemyBlood.FillAmount = 1;
        ShowStanding();
    }

    private static void ShowHead(Sprite portrait, string head)
    {
        VelkAtlasHelper.VelkBindPlayerHead(portrait, head);
        portrait.Name = "medallion_" + portrait.Name;
    }

    /// <summary>
    /// Under the timer: the fights of a match that each side has won so far. Elsewhere it says so if the generals need no orders.
    /// </summary>
    private void ShowStanding()
    {
        bool isMatch = isSeqBattle || isCrossPvp;
        Field<SceneObject>("match").ActiveSelf = isMatch || LevelBehaviour.instance.GameMode == LevelBehaviour.Mode.PVP;
        Field<Label>("standing").Text =
            isCrossPvp ? $"{oppFormationId} : {myFormationId}"
            : isMatch ? $"{winCount} : {loseCount}"
            : Local("battle_auto");
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        if (isMeleePVP || isBaZhenTu)
            OfferAutoRelease();
    }

    // ---- skills that go off by themselves ----

    /// <summary>Each floor of the tower puts its switch back, so the maze and the melee have their own.</summary>
    private string AutoReleaseKey =>
        isMeleePVP ? PVPAutoReleaseKey + "Melee"
        : isBaZhenTu ? PVPAutoReleaseKey + "Maze"
        : PVPAutoReleaseKey;

    /// <summary>Until he has touched theirs, the switch of the campaign counts for the maze and the melee.</summary>
    private bool ReleasesByItself =>
        LocalPlayerData.GetBool(
            AutoReleaseKey,
            (isMeleePVP || isBaZhenTu) && LocalPlayerData.GetBool(PveBattleWindow.autoReleaseKey)
        );

    private void OfferAutoRelease()
    {
        bool on = ReleasesByItself;
        autoReleaseBtn.ActiveSelf = true;
        SetAutoRelease(on);
        if (on)
            canRealeaseFx.Stop();
        else if (!canRealeaseFx.IsPlaying)
            canRealeaseFx.Play();
    }

    public override void SetAutoRelease(bool autoRelease)
    {
        base.SetAutoRelease(autoRelease);
        autoReleaseTex.Name = autoRelease ? "ui_zd_guaji" : "ui_zd_zidong";
        autoReleasebg.Name = autoRelease ? "ui_zd_btn01" : "ui_zd_btn02";
    }

    public void OnautoReleaseVelkClick(SceneObject sender)
    {
        LocalPlayerData.SetBool(AutoReleaseKey, !ReleasesByItself);
        OfferAutoRelease();
    }

    // ---- the life of the two teams ----

    protected override void VelkAddPerson(object? obj)
    {
        base.VelkAddPerson(obj);
        var unit = (Soldier)obj!;
        bool mine = unit.Camp == Soldier.CampType.Red;
        (mine ? mySoldiers : enemySoldiers).Add(unit);
        if (unit.IsWujiang)
            (mine ? ref myTotalLife : ref enemyTotalLife) += unit.TotalLife;
        // The winners of the last duel come with their wounds.
        if (isCrossPvp)
            ShowLife(unit.Camp);
    }

    protected override void VelkDecreaseBlood(object? obj)
    {
        base.VelkDecreaseBlood(obj);
        ShowLife(LifeChange.UnitOf(obj).Camp);
    }

    private void ShowLife(Soldier.CampType camp)
    {
        if (camp == Soldier.CampType.Red)
            ShowLife(myBlood, mySoldiers, myTotalLife);
        else
            ShowLife(enemyBlood, enemySoldiers, enemyTotalLife);
    }

    private static void ShowLife(Sprite bar, List<Soldier> side, long total)
    {
        if (total > 0)
            bar.FillAmount =
                (float)side.Where(unit => unit.IsAlive() && unit.IsWujiang).Sum(unit => Math.Max(0, unit.Hp)) / total;
    }
}
