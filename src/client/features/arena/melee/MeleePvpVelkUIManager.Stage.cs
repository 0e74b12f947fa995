/*
 * Places up to five of the opponent's generals on a 3D stage and lets one of them speak his
 * declaration every few seconds. VelkLoadWuJiangs clears the stage, picks a layout by team size
 * and calls the models; when one arrives it is posed, given a bubble and entered in showWuJiangs.
 * RandomSay chooses its speaker from that dictionary, and VelkClearWuJiangs empties it. The camera
 * has to exist before a model arrives, because the bubbles are created with it.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The stage on which the opponent's generals stand and speak for him.
public sealed partial class MeleePvpVelkUIManager
{
    /// <summary>
    /// Must match the last entry of layouts, which is indexed by team size from 0 to this number.
    /// </summary>
    private const int Places = 5;
    private const float SayDeltaTime = 5;

    // The size of the generals: those of the second row are larger, to make up for the distance.
    private const float Near = 1.2f,
        Far = 1.3f;

    private const string LeftBubble = "ui_item_maindialogleft",
        RightBubble = "ui_item_maindialogright";

    /// <summary>For teams of none to five.</summary>
    private static readonly StagePlace[][] layouts =
    [
        [],
        [new(0, 27.5f, 180, 0, Near)],
        [new(-1.4f, 27.5f, 175, -200, Near), new(1.4f, 27.5f, 185, 200, Near)],
        [new(-2.5f, 27.5f, 170, -360, Near), new(0, 27, 180, 0, Near), new(2.5f, 27.5f, 170, 360, Near)],
        [
            new(-3, 28, 165, -390, Near),
            new(-1, 27.5f, 175, -130, Near),
            new(1, 27.5f, 185, 130, Near),
            new(3, 28, 195, 390, Near),
        ],
        [
            new(-2.8f, 27.5f, 165, -400, Near),
            new(-1.8f, 30, 175, -200, Far),
            new(0, 28.2f, 180, 0, Near),
            new(1.8f, 30, 185, 200, Far),
            new(2.8f, 27.5f, 195, 400, Near),
        ],
    ];

    /// <summary>
    /// Holds only models that have arrived, by the general's name; one still on its way is not
    /// found here.
    /// </summary>
    private readonly Dictionary<string, SceneObject> showWuJiangs = [];
    private List<VelkPVPOpponentWuJiangItem> generalRows = [];
    private SceneObject? cfwCam;
    private Camera? PlayerCamera;
    private float lastSayTime;

    /// <summary>How often the stage has been cleared: whoever was called before that is not wanted any more.</summary>
    private int clearings;

    public string SceneName => "fairground";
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
        // Can be called repeatedly: a living camera is kept, and one destroyed by VelkRecycle3DObj
        // is made again.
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

    /// <summary>Another player's team has had the stage.</summary>
    public void VelkShowScene()
    {
        Stage.Load3DSence(SceneName);
        Stage.ShowScene(SceneName, Vector3.Zero, Vector3.Zero);
        VelkBindValue();
    }

    public override void VelkdoHide()
    {
        // The camera is only switched off, for VelkdoUnhide to switch on again, while the generals
        // are removed and have to be loaded anew.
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
        // The generals and their bubbles are released one by one before the helper and the cache
        // group are emptied.
        VelkClearWuJiangs();
        Stage.RecycleAll();
        ObjectCache.instance.ClearGroup(sceneGroupName);
    }

    // ---- generals ----

    public void VelkLoadWuJiangs(List<VelkPlayerWuJiangInfo> generals)
    {
        // A team of seven gets the layout for five, and only its first five generals are called.
        var layout = layouts[Math.Min(generals.Count, Places)];
        // Has to come before the calls below: it raises clearings, and a call made earlier would
        // count as outdated at once.
        VelkClearWuJiangs();
        // The left half includes the middle: of five, indices 0, 1 and 2 are left; of four, 0 and
        // 1.
        foreach (var (i, place) in layout.Index())
            VelkLoad3D(generals[i], place, isLeft: 2 * i < layout.Length);
        ArenaStage.ShowRows(generalRows, layout, generals);
    }

    private void VelkLoad3D(VelkPlayerWuJiangInfo general, StagePlace place, bool isLeft)
    {
        // Remembers the count at the time of the call. Called at 3 and cleared once, the count is
        // 4, so the test passed to ArenaStage.Call turns false, as it does when the window is
        // closed.
        int calledAt = clearings;
        ArenaStage.Call(general, place, () => !Closed && calledAt == clearings, Arrived);

        void Arrived(SceneObject model, string[] actions)
        {
            VelkDoAni(model, actions);
            // The height grows with the scale of the place: a general of height 2 in the second
            // row gets 2.6 plus the fixed top.
            VelkShowWuJiangName(model, isLeft, general.height * place.Scale + ArenaStage.Top);
            showWuJiangs[general.wuJiangName] = model;
        }
    }

    private static void VelkDoAni(SceneObject model, string[] actions) => ArenaStage.Stand(model, actions);

    private void VelkShowWuJiangName(SceneObject model, bool isLeft, float height) =>
        Bubbles.VelkCreateHudText(PlayerCamera!, model, isLeft ? LeftBubble : RightBubble, height, 0);

    /// <summary>The scene stays.</summary>
    public void VelkClearWuJiangs()
    {
        // Raised even when nobody stands on the stage, since models may still be on their way.
        clearings++;
        foreach (var model in showWuJiangs.Values)
        {
            // The bubble manager may be gone before this runs; the model is freed either way, and
            // its bubble goes first because it is looked up by the model.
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
        // Counted from before the first wait, so the second speech comes a little over five
        // seconds after the start of the routine, not after the first speech.
        lastSayTime = Clock.Real;
        yield return Wait.Seconds(1);
        VelkFirstSay(dialogs, [.. showWuJiangs.Keys]);
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Clock.Real - lastSayTime <= SayDeltaTime)
                continue;
            lastSayTime = Clock.Real;
            // The names are read afresh each time, because generals may have arrived or been
            // cleared since the last speech.
            VelkFirstSay(dialogs, [.. showWuJiangs.Keys]);
        }
    }

    private void VelkFirstSay(VelkMainDialogManager dialogs, List<string> names)
    {
        // With null or an empty name nobody speaks this time.
        if (dialogs.CheckSayWuJiang(names) is { Length: > 0 } speaker)
            VelkSay(speaker);
    }

    private void VelkSay(string name) => VelkSay(name, ActorTable.TitleOf(name), opponent?.declaration ?? "");

    private void VelkSay(string name, string shownName, string text)
    {
        // Without an opponent the text is empty, and a speaker may have left the stage; in both
        // cases nothing is said.
        if (text == "" || !showWuJiangs.TryGetValue(name, out var model))
            return;
        // The old text goes first, so that repeated declarations do not pile up in the bubble.
        Bubbles.VelkClearText(model);
        Bubbles.VelkAddText<VelkSayDialoghudText>(model, shownName, text);
    }
}
