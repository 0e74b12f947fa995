/*
 * Runs the idle stage screen: it enters the stage on the server, fills a ranking and a list of
 * generals, and stands the next boss in a 3D scene. VelkDoInitShow sends the request and loads the
 * assets once the reply is in; Ready then fills the panels and starts the silver watch. Fuzhi
 * draws the entry reply and hands its player part to Fuzhi2, which also takes the replies to
 * level-ups. Fuzhi2 sets bossName, which VelkDoShow3D and the fight button read, so a reply must
 * have been drawn before either of them runs.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The idle stage: the boss who is next stands in the camp, between the ranking and the three who are to beat him.</summary>
public sealed class guajiVelkUIManager : IdleScreen
{
    /// <summary>
    /// CheckAssets passes this list to be filled while the window is prepared, and ShowCamp reads
    /// it whenever the scene is shown, so CheckAssets has to come first.
    /// </summary>
    private readonly List<string> lightMaps = [];
    private string bossName = "";
    private Camera? main3DCamera;
    private GuajiRankItemScrollList RankList = null!;
    private AddWujiangList AddwujiangList = null!;
    private SceneObject Gmbtn = null!;
    private Label Bossname = null!;

    public override string VelkgroupName => "guaji";

    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.GuaJi;
    protected override VelkERuleType Rules => VelkERuleType.GuaJi;

    private static string SceneName => loadValue("guajiscene");

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        RankList = Objects[0].Add<GuajiRankItemScrollList>();
        AddwujiangList = Objects[1].Add<AddWujiangList>();
        AddwujiangList.onIconEvent = onIconEvent;
        Gmbtn = Objects[2];
        Guanqiashu = Labels[1];
        Bossname = Labels[2];
        Clicks[0].onClick = OntiaozhanBtnClick;
        Gmbtn.GetOrAdd<OnClickWrapper>().onClick = OngmBtnClick;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var request = new GuajiPlayerInfo { wujiang = LentGenerals, BossName = loadValue("guajibossname") };
        List<string> assets = ["ui_win_rule", GuajiRankItemScrollList.Cell, AddWujiangList.Cell];
        // The scene and its lightmaps join the list before the request goes out, because the reply
        // handler hands this same list to WithAssets.
        CheckAssets(assets);
        Session.Send("enterGuanQia", request, (GuajiResp reply) => WithAssets(() => Ready(reply), assets));

        void Ready(GuajiResp reply)
        {
            VelkUI3DHelper.instance.Load3DSence(SceneName);
            Fuzhi(reply);
            onFinished();
            Start(WatchSilver());
        }
    }

    private void CheckAssets(List<string> assets)
    {
        VelkUI3DHelper.instance.checkLightMapNames(SceneName, lightMaps);
        VelkAddAsset(assets, [ResTableFullNameWrapper.GetSceneFullName(SceneName), .. lightMaps]);
    }

    private void Fuzhi(GuajiResp reply)
    {
        Fill(RankList, reply.ranks);
        Fuzhi2(reply.playerData!);
    }

    private void Fuzhi2(PlayerData state)
    {
        bossName = state.bossName;
        // The rows are filled before ShowSilver, because that call also runs ChangeColor on them
        // with the new amount.
        Fill(AddwujiangList, state.guanQiaWuJiangList);
        ShowSilver(state.sliver);
        ShowStage(state.guaQia);
        Bossname.Text = ActorTable.Fact(bossName, "title");
    }

    protected override void ShowSilver(int silver)
    {
        base.ShowSilver(silver);
        AddwujiangList.ChangeColor(silver);
    }

    /// <summary>
    /// Only the silver is taken from the polled reply, so polling leaves the list of generals, the
    /// stage and the boss as they were drawn.
    /// </summary>
    protected override void AskForSilver() =>
        Poll<GuajiPlayerInfo, PlayerData>("guanQiaDebugData", new(), state => ShowSilver(state.sliver));

    // ---- the camp and its boss ----

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        ShowCamp();
        float fieldOfView = Utils.TryParse(loadValue("guajifieldOfView"), 30f);
        main3DCamera = Figure.Watch("XianRenCam", Config.Vector("guajiposition"), Config.Vector("guajirotation"), fieldOfView);
        // The fallback is the camera's own far plane, so this can only follow Watch, which returns
        // the camera.
        main3DCamera.Far = Utils.TryParse(loadValue("guajifarClipPlane"), main3DCamera.Far);
    }

    public override void VelkDoShow3D()
    {
        ShowCamp();
        var place = new Placement(
            Config.Vector("guajiwuJPos"),
            Config.Vector("guajiwuJRotate"),
            Config.Vector("guajiwuJScale", "1,1,1")
        );
        Figure.ShowStanding(bossName, place, onLoaded: model => FigureStage.Shine(model, bossName));
    }

    private void ShowCamp() => Figure.ShowScene(SceneName, lightMaps);

    public override void VelkDeActive() => Figure.Close();

    // ---- what the player does ----

    private void onIconEvent(LevelData step, int price)
    {
        // At a price the player cannot pay nothing is sent. Otherwise the reply goes through
        // Fuzhi2, which redraws generals, silver, stage and boss but not the ranking.
        if (CanPay(price))
            Session.Send<LevelData, PlayerData>("updateWuJiangLevel", step, Fuzhi2);
    }

    private void OntiaozhanBtnClick(SceneObject sender) => Fight(new IdleBossFight(bossName));

    private void OngmBtnClick(SceneObject sender) =>
        Session.Send<GuajiPlayerInfo, PlayerData>("guanQiaDebugData", new() { wujiang = ["32", "32"], BossName = "31" }, Fuzhi2);
}
