using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The stage on which the opponent's generals stand and speak for him.
public sealed partial class MeleePvpVelkUIManager
{
    private const int Places = 5,
        StandAni = 1;
    private const float StageTop = 2.75f,
        SayDeltaTime = 5;
    private const string LeftBubble = "ui_item_maindialogleft",
        RightBubble = "ui_item_maindialogright";

    /// <summary>Where a general stands, how he is turned, and where his row lies below him.</summary>
    private readonly record struct Place(float X, float Z, float Turn, float RowX, float Scale = 1.2f);

    /// <summary>For teams of none to five.</summary>
    private static readonly Place[][] layouts =
    [
        [],
        [new(0, 27.5f, 180, 0)],
        [new(-1.4f, 27.5f, 175, -200), new(1.4f, 27.5f, 185, 200)],
        [new(-2.5f, 27.5f, 170, -360), new(0, 27, 180, 0), new(2.5f, 27.5f, 170, 360)],
        [new(-3, 28, 165, -390), new(-1, 27.5f, 175, -130), new(1, 27.5f, 185, 130), new(3, 28, 195, 390)],
        [
            new(-2.8f, 27.5f, 165, -400),
            new(-1.8f, 30, 175, -200, 1.3f),
            new(0, 28.2f, 180, 0),
            new(1.8f, 30, 185, 200, 1.3f),
            new(2.8f, 27.5f, 195, 400),
        ],
    ];

    private static readonly Vector3 offStage = new(-100, 0, 0);

    private readonly Dictionary<string, SceneObject> showWuJiangs = [];
    private List<VelkPVPOpponentWuJiangItem> generalRows = [];
    private SceneObject? cfwCam;
    private Camera? PlayerCamera;
    private float lastSayTime;

    /// <summary>How often the stage has been cleared: whoever was called before that is not wanted any more.</summary>
    private int clearings;

    public string SceneName => "pvpnew";
    public int LightTime => 0;
    public string sceneGroupName => "MeleePvpScene";

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;
    private static HUDTextManager Bubbles => HUDTextManager.instance;

    // ---- scene and camera ----

    public void VelkCheckAssets(List<string> assets)
    {
        VelkAddAsset(assets, ResTableFullNameWrapper.GetSceneFullName(SceneName));
        Stage.checkLightMapNames(SceneName, assets);
    }

    private void MakeCamera()
    {
        if (cfwCam.IsAlive())
            return;
        PlayerCamera = StageCamera.Make("MeleePvpCam", new(0, 4.2f, 17.8f), new(358, 0, 0), fieldOfView: 30, far: 800);
        cfwCam = PlayerCamera.Object;
    }

    public override void VelkDoShow3D()
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero);
    }

    public void VelkShow3D() => VelkDoShow3D();

    /// <summary>Another player's team has had the stage.</summary>
    public void VelkShowScene()
    {
        Stage.Load3DSence(SceneName);
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero);
        VelkBindValue();
    }

    public override void VelkdoHide()
    {
        cfwCam?.ActiveSelf = false;
        VelkClearWuJiangs();
    }

    public override void VelkdoUnhide()
    {
        cfwCam?.ActiveSelf = true;
        StartAnew(RefreshTime(), nameof(RefreshTime));
    }

    public void VelkRecycle3DObj()
    {
        cfwCam?.Destroy();
        VelkClearWuJiangs();
        Stage.RecycleAll();
        ObjectCache.instance.ClearGroup(sceneGroupName);
    }

    // ---- generals ----

    public void VelkLoadWuJiangs(List<VelkPlayerWuJiangInfo> generals)
    {
        var layout = layouts[Math.Min(generals.Count, Places)];
        VelkClearWuJiangs();
        foreach (var (i, row) in generalRows.Index())
        {
            row.Object.ActiveSelf = i < layout.Length;
            if (i >= layout.Length)
                continue;
            VelkLoad3D(generals[i], layout[i], isLeft: 2 * i < layout.Length);
            row.Object.LocalPosition = new(layout[i].RowX, 0, 0);
            row.Object.Jump();
            row.VelkBindValue(generals[i]);
        }
    }

    private void VelkLoad3D(VelkPlayerWuJiangInfo general, Place place, bool isLeft)
    {
        string[] actions = [ResTableFullNameWrapper.GetItem("mainAni", general.wuJiangName, "stand")];
        int calledAt = clearings;
        Stage.DoLoad3DModel(
            Stage.UI3DGroup,
            general.wuJiangName,
            general.weaponHandType,
            general.weaponModelName,
            general.weaponAssistName,
            offStage,
            new(0, place.Turn, 0),
            new(place.Scale),
            ispermanent: false,
            actions,
            Stage.ActionAniAsset,
            Arrived,
            showShadow: true
        );

        void Arrived(SceneObject? model)
        {
            if (model == null || Closed || calledAt != clearings)
            {
                Utils.Free(model);
                return;
            }
            VelkDoAni(model, actions);
            Stage.LoadWuJiangFx(model, general.wuJiangName, general.star, "");
            Stage.SetPosition(model, new(place.X, StageTop, place.Z));
            VelkShowWuJiangName(model, isLeft, general.height * place.Scale + StageTop);
            showWuJiangs[general.wuJiangName] = model;
        }
    }

    private static void VelkDoAni(SceneObject model, string[] actions) =>
        ModelWrapper.BindAni(model, StandAni, actions[0], 0.1f).Play(StandAni, randomStart: false, fade: false);

    private void VelkShowWuJiangName(SceneObject model, bool isLeft, float height) =>
        Bubbles.VelkCreateHudText(PlayerCamera!, model, isLeft ? LeftBubble : RightBubble, height, 0);

    /// <summary>The scene stays.</summary>
    public void VelkClearWuJiangs()
    {
        clearings++;
        foreach (var model in showWuJiangs.Values)
        {
            if (Bubbles.IsAlive())
                Bubbles.VelkDestroyHudText(model);
            Utils.Free(model);
        }
        showWuJiangs.Clear();
    }

    // ---- the opponent's declaration ----

    private IEnumerator RandomSay()
    {
        var dialogs = VelkMainDialogManager.instance;
        lastSayTime = Clock.Real;
        yield return Wait.Seconds(1);
        VelkFirstSay(dialogs, [.. showWuJiangs.Keys]);
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Clock.Real - lastSayTime <= SayDeltaTime)
                continue;
            lastSayTime = Clock.Real;
            VelkFirstSay(dialogs, [.. showWuJiangs.Keys]);
        }
    }

    private void VelkFirstSay(VelkMainDialogManager dialogs, List<string> names)
    {
        if (dialogs.CheckSayWuJiang(names) is { Length: > 0 } speaker)
            VelkSay(speaker);
    }

    private void VelkSay(string name) => VelkSay(name, ActorTable.TitleOf(name), opponent?.declaration ?? "");

    private void VelkSay(string name, string shownName, string text)
    {
        if (text == "" || !showWuJiangs.TryGetValue(name, out var model))
            return;
        Bubbles.VelkClearText(model);
        Bubbles.VelkAddText<VelkSayDialoghudText>(model, shownName, text);
    }
}
