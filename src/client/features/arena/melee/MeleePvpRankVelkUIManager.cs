/*
 * Lists the ranked players on one tab for this season and one for the last, with the player's own
 * result beside them. VelkDoInitShow keeps the five values packed by With, shows the own result,
 * and checks the first tab once the row prefab is loaded. From then on VelkDoOnPageShow changes
 * the own result and the list together. Both seasons' results run through ShowOwn, so the current
 * record is first copied into the last season's type. A click on a row opens that player's details
 * and hides this window; on the way back ShowSceneAction runs.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The best of the melee, of this season and of the last, and the player's own result beside them.</summary>
public sealed class MeleePvpRankVelkUIManager : WiseSkillDisplayVelkUIManager
{
    /// <summary>
    /// ThisSeason is a tab index, and VelkDoOnPageShow takes any other index for the last season.
    /// Places counts the formation items of one team.
    /// </summary>
    private const int ThisSeason = 0,
        Places = 5;

    private Label playerName = null!,
        score = null!,
        rank = null!,
        range = null!,
        winCount = null!;
    private Sprite meleeIcon = null!,
        headSprite = null!;
    private VelkMeleePvpRankList rankList = null!;
    private SceneObject wuJiangs = null!,
        lastSeasonObj = null!;

    private List<VelkMeleeRank> nowRecordPlayers = [],
        lastRankList = [];
    private VelkMeleePvpInfo nowPlayerInfo = new();
    private VelkMeleeLastSeasonInfo? lastSeasonInfo;
    private Action? ShowSceneAction;

    public override string VelkgroupName => "MeleePvpRank";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        playerName = Labels[0];
        score = Labels[1];
        rank = Labels[2];
        range = Labels[3];
        winCount = Labels[4];
        meleeIcon = Sprites[0];
        headSprite = Sprites[1];
        rankList = Objects[0].Add<VelkMeleePvpRankList>();
        rankList.OnDetailVelkClick = VelkClickDetail;
        // Objects holds the list at 0, the formation items at 1 to 5 and two more objects at 6 and
        // 7, so Places cannot change without moving those last two indices.
        for (int place = 1; place <= Places; place++)
            Objects[place].Add<VelkMeleePvpRankFormationItem>();
        wuJiangs = Objects[6];
        lastSeasonObj = Objects[7];
        // Set here so that the handler is in place when VelkDoInitShow checks the first tab.
        Tabs[0].doOnShow = VelkDoOnPageShow;
    }

    /// <param name="showScene">Sets the stage up again.</param>
    public static WindowCall With(
        List<VelkMeleeRank> lords,
        VelkMeleePvpInfo own,
        VelkMeleeLastSeasonInfo? lastSeason,
        List<VelkMeleeRank> lastLords,
        Action showScene
    ) => new("ui_win_MeleePvpRank", [lords, own, lastSeason, lastLords, showScene]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The indices follow the order in With. Only the last season's result and the scene action
        // may be null; the others are used without a test.
        nowRecordPlayers = (List<VelkMeleeRank>)pars[0]!;
        nowPlayerInfo = (VelkMeleePvpInfo)pars[1]!;
        lastSeasonInfo = (VelkMeleeLastSeasonInfo?)pars[2];
        lastRankList = (List<VelkMeleeRank>)pars[3]!;
        ShowSceneAction = (Action?)pars[4];
        // The fields must be filled first, because VelkBindValue also reads lastRankList. It needs
        // no row prefab, so the own result and onFinished do not wait for the assets, while the
        // list does.
        VelkBindValue(nowPlayerInfo);
        onFinished();
        WithAssets(() => Tabs[0].Check(ThisSeason), VelkMeleePvpRankList.Cell);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        // VelkClickDetail hides this window behind a player's details; on the return the caller's
        // action runs, if one was given.
        ShowSceneAction?.Invoke();
    }

    public void VelkBindValue(VelkMeleePvpInfo record)
    {
        // The last season's object is seen only if that season has at least one ranked player,
        // whatever the player's own result was.
        lastSeasonObj.ActiveSelf = lastRankList.Count > 0;
        ShowOwn(
            new()
            {
                grade = record.grade,
                score = record.score,
                totalWinCount = record.totalWinCount,
                rank = record.rank,
                percent = record.percent,
            }
        );
    }

    public void VelkBindLastSeasonValue() => ShowOwn(lastSeasonInfo);

    /// <summary>
    /// Serves both seasons. Null means no result: name and head stay, while icon, score and wins
    /// are hidden. Rank 12 shows the place and the percentage; rank 0 shows the unranked text and
    /// no percentage.
    /// </summary>
    private void ShowOwn(VelkMeleeLastSeasonInfo? result)
    {
        playerName.Text = Player.nickName;
        VelkAtlasHelper.VelkBindDropSprite(headSprite, Player.headTexture);
        meleeIcon.Object.ActiveSelf = score.Object.ActiveSelf = winCount.Object.ActiveSelf = result != null;
        // Blanked before the early return, so that a null result does not leave the texts of the
        // other tab standing.
        rank.Text = range.Text = "";
        if (result == null)
            return;
        meleeIcon.Name = MeleePvpVelkUIManager.VelkGetGradeIcon(result.grade);
        score.Text = Local("meleerankScore", result.score);
        winCount.Text = Local("meleerankWinCount", result.totalWinCount);
        // Nobody has a place before his first fight.
        rank.Text = result.rank > 0 ? Local("MeleePvpRank", result.rank) : Local("win_unranked");
        range.Text = result.rank > 0 ? Local("MeleePvprange", result.percent) : "";
    }

    public void VelkDoOnPageShow(int index, SceneObject? page)
    {
        // On the other tab an empty lastRankList leaves the own result and the rows as they are,
        // and the list is only repositioned.
        if (index == ThisSeason)
        {
            VelkBindValue(nowPlayerInfo);
            rankList.UpdateList(nowRecordPlayers, 0, false);
        }
        else if (lastRankList.Count > 0)
        {
            VelkBindLastSeasonValue();
            rankList.UpdateList(lastRankList, 0, false);
        }
        rankList.Reposition();
    }

    public void VelkClickDetail(VelkMeleeRank row)
    {
        // The row must carry a playerInfo. A player without recorded generals has no formation to
        // show, so Demand stops the details from opening.
        var lord = row.playerInfo!.playerBaseInfo;
        if (Demand(lord.wuJiangs.Count > 0, "meleerank_formationdetail"))
            VelkShowWindowWithOthersHide(Object, playerdetailVelkUIManager.With(lord), true, null);
    }

    public void OnstretchVelkClick(SceneObject sender) => wuJiangs.ActiveSelf = false;

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

public sealed class VelkMeleePvpRankList : VelkListBase<VelkMeleeRank>
{
    public const string Cell = "ui_item_meleePvpRank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMeleePvpRankItem);
}

public sealed class VelkMeleePvpRankItem : VelkListItemBase<VelkMeleeRank>
{
    private const int Medals = 3;

    private Sprite icon = null!,
        head = null!,
        medal = null!;
    private Label rank = null!,
        playerName = null!,
        score = null!,
        winCount = null!;
    public SceneObject fenge = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        icon = Sprites[0];
        head = Sprites[1];
        medal = Sprites[2];
        rank = Labels[0];
        playerName = Labels[1];
        score = Labels[2];
        winCount = Labels[3];
        fenge = Objects[0];
    }

    protected override void VelkDoBindValue(VelkMeleeRank val)
    {
        var lord = val.playerInfo!;
        rank.Text = Local("MeleePvpRank", lord.rank);
        // Places 1 to 3 have a picture of their own: rank 2 gives honour_row_2. Rank 4 and beyond,
        // and also rank 0, fall back to paper_row.
        medal.Name = lord.rank is >= 1 and <= Medals ? $"honour_row_{lord.rank}" : "paper_row";
        PlaceMark.Frame(Field<SceneObject>("own"), lord.playerBaseInfo.playerID);
        playerName.Text = Local("meleePVP_playerFormat", lord.zone, lord.playerBaseInfo.playerName);
        score.Text = Local("meleerankScore", lord.score);
        winCount.Text = Local("meleerankWinCount", lord.winCount);
        VelkAtlasHelper.VelkBindDropSprite(head, lord.playerBaseInfo.headTexture);
        icon.Name = MeleePvpVelkUIManager.VelkGetGradeIcon(lord.grade);
    }
}

/// <summary>One general of a ranked player.</summary>
public sealed class VelkMeleePvpRankFormationItem : VelkListItemBase<WuJiangBase>
{
    private FormationFace face = null!;

    /// <summary>
    /// Labels[1] is passed before Labels[0]: the arguments follow the constructor of FormationFace,
    /// not the numbering in the prefab.
    /// </summary>
    protected override void Wake() => face = new(Sprites[0], Sprites[1], Sprites[2], Labels[1], Labels[0], Objects[1]);

    protected override void VelkDoBindValue(WuJiangBase val)
    {
        face.Show(val);
        // Set after Show, so this line has the last word: the level is seen only where isWuJiang
        // holds.
        face.Level.Object.ActiveSelf = val.isWuJiang;
    }
}
