/*
 * Offers a new player up to three generals on a 3D stage and reports his choice to the server.
 * VelkDoInitShow requests the list, Offer loads the models and scene it needs, and Show puts each
 * general on a stand whose content remembers his id. Choose keeps the index of the marked stand,
 * from which the confirmation reads that id before it leads on to the prologue. Camera and stage
 * are set up when the window is shown and given back in VelkDeActive.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A place on which a general is offered.</summary>
public sealed class VelkChooseFirstWujiangContent : CachedBehaviour
{
    public Label name = null!;
    public SceneObject choose = null!;

    /// <summary>
    /// The general's name as the server sent it, which is also the key into ActorTable. It stays
    /// empty on a stand for which no general was offered.
    /// </summary>
    public string Velkwujiangid { get; set; } = "";

    protected override void Wake() => (name, choose) = (Labels[0], Objects[0]);
}

/// <summary>A new player picks his first general out of three.</summary>
public sealed class ChooseFirstWujiang : UIManager
{
    private const string Scene = "xrjm",
        Stands = "stand";

    private readonly VelkChooseFirstWujiangContent[] chooseWuJiangs = new VelkChooseFirstWujiangContent[3];
    /// <summary>
    /// -1 until VelkDoShowUI marks the middle stand; the confirmation refuses any index outside the
    /// array.
    /// </summary>
    private int chooseIndex = -1;
    private List<WujiangInfo> wujiangs = [];
    private string nickName = "";
    private SceneObject? cfwCam;

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    public override string VelkgroupName => "ChooseFirst";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        for (int i = 0; i < chooseWuJiangs.Length; i++)
            chooseWuJiangs[i] = Objects[i].GetOrAdd<VelkChooseFirstWujiangContent>();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var asked = ScreenRequest.Begin();
        HttpBehaviour.instance.Request<ServerAccept, FirstWuJiangList>(
            "getPlayerFirstWujiangList",
            new() { accStr = "getPlayerFirstWujiangList" },
            (error, reply) =>
            {
                if (error != null)
                {
                    Log.Error(error);
                    asked.Fail(null);
                }
                else
                    asked.Succeed(() =>
                    {
                        // The player may have left while the request was under way; then nothing
                        // is loaded and onFinished isn't called.
                        if (!Closed)
                            Offer(reply!, onFinished);
                    });
            },
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
    }

    private void Offer(FirstWuJiangList reply, Action onFinished)
    {
        (wujiangs, nickName) = (reply.wujiangs, reply.nickName);
        // Everything is collected in one list first, because the models are placed only in the
        // callback of WithAssets. What Show uses has to be listed here too, such as the animation
        // in Stands.
        List<string> assets = [];
        VelkAssetHelper.VelkAddScene(assets, Scene, LightmapTime.Day);
        foreach (var offered in wujiangs)
        {
            ModelWrapper.PrepareResOfModel(offered.name, assets, false);
            ModelWrapper.PrepareResOfEquip(offered.weaponName, assets);
            // Only hand type 2 has the second weapon's assets prepared.
            if (offered.weaponHandType == 2)
                ModelWrapper.PrepareResOfEquip(offered.assistWeaponName, assets);
            Stage.AniAsset(offered.name, [Stands], assets);
        }
        WithAssets(
            () =>
            {
                // The shorter side sets the limit: a fourth general is ignored, and with two the
                // third stand stays without one.
                for (int i = 0; i < Math.Min(wujiangs.Count, chooseWuJiangs.Length); i++)
                    Show(wujiangs[i], i);
                Stage.Load3DSence(Scene);
                onFinished();
            },
            assets
        );
    }

    private void Show(WujiangInfo offered, int i)
    {
        // The stands lie 1.8 apart and turn by 12 degrees each: i = 0 is at x 1.8 with -24, i = 1
        // at 0 with -12, i = 2 at -1.8 with 0.
        Stage.Load3DAniModel(
            offered.name,
            offered.weaponHandType,
            offered.weaponName,
            offered.assistWeaponName,
            Stands,
            new(1.8f - 1.8f * i, 0, 0),
            new(0, -24 + 12 * i, 0),
            Vector3.One,
            null,
            false
        );
        chooseWuJiangs[i].name.Text = ActorTable.Fact(offered.name, "title");
        chooseWuJiangs[i].Velkwujiangid = offered.name;
    }

    public override void VelkDoShowUI()
    {
        Choose(1);
        base.VelkDoShowUI();
    }

    public override void VelkDoShow3D()
    {
        SysDelegate.showMainScene?.Invoke(false);
        Stage.ShowScene(Scene, Vector3.Zero, Vector3.Zero, LightmapTime.Day);
    }

    public override void VelkDoEnable()
    {
        SysDelegate.closeBattleCam?.Invoke();
        // Enabling again while the camera lives must not make a second one. VelkDeActive clears
        // the field, so the next enabling builds it anew.
        if (cfwCam.IsAlive())
            return;
        cfwCam = StageCamera.Make("cfwLookForCam", new(-1, 1.1f, 6.68f), new(2.5f, 171.2f, 0), fieldOfView: 30).Object;
    }

    public override void VelkDeActive()
    {
        Utils.FreeAndNull(ref cfwCam);
        FXManager.instance.HaltAll();
        Stage.RecycleAll();
        LightmapWrapper.Clear();
    }

    public void Onwujiang1VelkClick(object sender) => Choose(0);

    public void Onwujiang2VelkClick(object sender) => Choose(1);

    public void Onwujiang3VelkClick(object sender) => Choose(2);

    /// <summary>
    /// Marks exactly the stand at the index and unmarks the others, so the marks and chooseIndex
    /// agree.
    /// </summary>
    public void Choose(int index)
    {
        chooseIndex = index;
        for (int i = 0; i < chooseWuJiangs.Length; i++)
            chooseWuJiangs[i].choose.ActiveSelf = i == index;
    }

    public void OnConfirmNickNameVelkClick(object sender)
    {
        if (chooseIndex < 0 || chooseIndex >= chooseWuJiangs.Length)
        {
            VelkShowWarning("", Local("warning_choose_first_wujiang"), Local("sure"), null, false);
            return;
        }
        string chosen = chooseWuJiangs[chooseIndex].Velkwujiangid;
        var request = new ServerAccept2 { accStr1 = chosen, accStr2 = ActorTable.Fact(chosen, "headFullName") };
        HttpBehaviour.instance.Request<ServerAccept2, ServerAccept>(
            "confirmFirstWujiang",
            request,
            (error, reply) =>
            {
                // An error or any answer but "1" is only logged, and the screen stays open with
                // its choice. The prologue gets the nickname that came with the list.
                if (error != null)
                    Log.Error(error);
                else if (reply!.accStr != "1")
                    Log.Error("wrong response code");
                else if (!Closed)
                    VelkTransTo(Object, prologueVelkUIManager.With(nickName, chosen), true, null);
            },
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
    }
}
