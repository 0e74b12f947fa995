/*
 * Shows another player's details and places up to five of his generals as models on a shared 3D
 * stage. A ranking enters through ShowRanked, which first makes sure that the generals are known.
 * VelkDoInitShow then collects the assets, loads the scene and fills the labels; VelkDoEnable
 * makes the camera, and VelkDoShow3D calls the models. Models arrive later, so a counter tells
 * those of the current team from those of an earlier one. VelkDeActive takes camera, models and
 * titles away again, and derived windows can change the steps through the virtual methods.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Another player with his team on the stage of the arena. Windows that offer an opponent derive from it.</summary>
public class playerdetailVelkUIManager : WiseSkillDisplayVelkUIManager
{
    /// <summary>
    /// This is also the last index of layouts, which has one entry for each team size from 0 to 5.
    /// A larger number needs a further layout.
    /// </summary>
    private const int Rows = 5;

    /// <summary>For teams of none to five.</summary>
    private static readonly StagePlace[][] layouts =
    [
        [],
        [new(0, 27.5f, 180, 0)],
        [new(-1.4f, 27.5f, 175, -160), new(1.4f, 27.5f, 185, 160)],
        [new(-2.5f, 27.5f, 170, -320), new(0, 27, 180, 0), new(2.5f, 27.5f, 170, 320)],
        [new(-2.8f, 28, 165, -360), new(-1, 27.5f, 175, -120), new(1, 27.5f, 185, 120), new(2.8f, 28, 195, 360)],
        [
            new(-2.8f, 27.5f, 165, -400),
            new(-1.5f, 29, 175, -200),
            new(0, 28.2f, 180, 0),
            new(1.5f, 29, 180, 200, Tilt: -6.9f),
            new(2.8f, 27.5f, 195, 400),
        ],
    ];

    protected Label fight = null!;
    protected List<VelkPVPOpponentWuJiangItem> wujiangs = [];
    protected VelkPlayerBaseInfo? oppInfo;
    protected SceneObject? cfwCam;
    protected Camera? PlayerCamera;

    // The short form of the window has none of these.
    protected Label? playerName,
        armyName,
        vipLabel,
        level;
    protected SceneObject? armyObj,
        fightObj;

    /// <summary>Counts the teams that were called: whoever arrives after the next call is not wanted any more.</summary>
    private int call;

    protected static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    public string SceneName => "rivalcamp";
    public override string VelkgroupName => "playerDetail";

    /// <summary>Opens it for a row of a ranking.</summary>
    public static void ShowRanked(UIManager from, int rankType, VelkPlayerBaseInfo player) =>
        WithGenerals(
            rankType,
            player,
            () => from.VelkShowWindowWithOthersHide(from.Object, playerdetailVelkUIManager.With(player), true, null)
        );

    /// <summary>Goes on once the player's generals are known. He keeps those that had to be asked for.</summary>
    public static void WithGenerals(int rankType, VelkPlayerBaseInfo player, Action then)
    {
        // Known generals let the caller go on at once, without a request. Otherwise the reply is
        // written into the same card, so the next call finds them there; a player whose list stays
        // empty is asked for again.
        if (player.wuJiangs.Count > 0)
            then();
        else
            Session.VelkRankPlayerDetail(
                rankType,
                player.playerID,
                detail =>
                {
                    player.UpdatePlayerInfo(detail);
                    then();
                },
                null
            );
    }

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hideTopWindow = true;
        ShowShadow = false;
        fight = Labels[0];
        // The full form has at least five labels. In the short form these fields stay null, which
        // the later code has to respect.
        if (Labels.Count > 4)
        {
            playerName = Labels[1];
            armyName = Labels[2];
            vipLabel = Labels[3];
            level = Labels[4];
        }
        wujiangs = [.. CellsAt<VelkPVPOpponentWuJiangItem>(0, Rows)];
        // Five objects for the rows and two more make seven; with another count, armyObj and
        // fightObj stay null.
        if (Objects.Count == Rows + 2)
        {
            armyObj = Objects[5];
            fightObj = Objects[6];
        }
    }

    public static WindowCall With(VelkPlayerBaseInfo lord) => new("ui_win_playerdetail", [lord]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        oppInfo = pars.FirstOrDefault() as VelkPlayerBaseInfo;
        // Derived windows read their own parameters here, before the assets are collected, so
        // VelkCheckAssets can depend on them.
        VelkLoadOtherParam(pars);
        List<string> assets = [];
        VelkCheckAssets(assets);
        WithAssets(Open, assets);

        void Open()
        {
            Stage.Load3DSence(SceneName);
            VelkLoadValue();
            onFinished();
        }
    }

    public virtual void VelkCheckAssets(List<string> assets)
    {
        VelkAddAsset(assets, ResTableFullNameWrapper.GetSceneFullName(SceneName));
        Stage.checkLightMapNames(SceneName, assets);
    }

    public virtual void VelkLoadOtherParam(object?[] pars) { }

    public virtual void VelkLoadValue()
    {
        // The rows come with their generals.
        foreach (var row in wujiangs)
            row.Object.ActiveSelf = false;
        if (oppInfo == null)
            return;
        VelkInitWiseSkillData(oppInfo.wiseskillDatas, null, VelkWiseskillDesPanelOffset.PlayerDetail);
        // The sum runs in long and is then capped: five generals of 600,000,000 make
        // 3,000,000,000, which becomes 2,147,483,647 instead of overflowing. It is stored in the
        // card before PowerOf receives it.
        oppInfo.fight = int.CreateSaturating(oppInfo.wuJiangs.Sum(general => (long)general.fight));
        fight.Text = $"{TeamHeads.PowerOf(oppInfo)}";
        level?.Text = VelkStarHelper.VelkLevelFormat(oppInfo.level);
        // A missing VIP label marks the short form, which has no use for the rest.
        if (vipLabel == null)
            return;
        bool hasLegion = oppInfo.armyName != "";
        playerName?.Text = oppInfo.playerName;
        vipLabel.Text = $"VIP{oppInfo.vipLevel}";
        armyName?.Text = hasLegion ? oppInfo.armyName : Local("playerNoArmy");
        armyObj?.ActiveSelf = hasLegion;
        // Without a legion its object is hidden, and the fight display moves from -393 to -285.
        fightObj?.LocalPosition = new(hasLegion ? -393 : -285, -5, 0);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // One camera serves until it is destroyed. VelkDeActive destroys it without clearing the
        // field, so the test has to ask whether the object is alive and not just whether it is
        // null.
        if (cfwCam.IsAlive())
            return;
        PlayerCamera = StageCamera.Make("PlayerDetail", new(0, 4.2f, 19.5f), new(359, 0, 0), fieldOfView: 35, far: 800);
        cfwCam = PlayerCamera.Object;
    }

    public override void VelkDoShow3D()
    {
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero);
        if (oppInfo != null)
            VelkLoadWuJiangs(oppInfo.wuJiangs);
    }

    public void VelkLoadWuJiangs(List<VelkPlayerWuJiangInfo> generals)
    {
        // Teams above five use the layout for five, and Zip leaves out the surplus: of seven
        // generals the first five get a place. An empty team gets the empty layout and no models.
        var layout = layouts[Math.Min(generals.Count, Rows)];
        // The count goes up before the old models are recycled and the new ones called, so late
        // arrivals of the former team are already outdated.
        call++;
        Stage.RecycleAll3DModel();
        foreach (var (general, place) in generals.Zip(layout))
            VelkLoad3D(general, place);
        ArenaStage.ShowRows(wujiangs, layout, generals);
    }

    private void VelkLoad3D(VelkPlayerWuJiangInfo general, StagePlace place)
    {
        // The number is copied, because the check runs against whatever call has become by then. A
        // model called under 3 is refused once the counter stands at 4, or when the window is
        // closed.
        int calledIn = call;
        ArenaStage.Call(general, place, () => !Closed && calledIn == call, Arrived);

        static void Arrived(SceneObject model, string[] actions)
        {
            HudTitleManager.instance?.UpdateValue(model, []);
            ArenaStage.Stand(model, actions);
        }
    }

    public void VelkClearWuJiangs()
    {
        // Raising the count here turns away models still on their way, though no new team follows.
        call++;
        // The stage is shared, so titles are removed just for models that this window shows. It
        // happens before the recycling, while the models can still be found under the stage's
        // root.
        foreach (var model in Stage.Root.Children.Where(shown => shown.Get<ShownBy>()?.Screen == this))
            HudTitleManager.instance?.DestroyHudTitle(model);
        Stage.RecycleAll3DModel();
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        cfwCam?.Destroy();
        VelkClearWuJiangs();
        Stage.RecycleAll();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

public static class PlayerCards
{
    /// <summary>Adds what a ranking leaves out.</summary>
    public static void UpdatePlayerInfo(this VelkPlayerBaseInfo card, VelkRankPlayerDetailResp detail)
    {
        // The card takes over the reply's lists themselves, not copies. Filling wuJiangs is what
        // spares WithGenerals a second request.
        card.wuJiangs = detail.wuJiangs;
        card.armyName = detail.armyName;
        card.wiseskillDatas = detail.wiseskillDatas;
    }
}
