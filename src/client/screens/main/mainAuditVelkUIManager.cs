/*
 * Draws a reduced main screen with the player's card, his purses and buttons that lead to other
 * windows. VelkInitOther finds the parts and ties two blocks to the upper corners; after that Load
 * asks for the main data, keeps it in resp and draws it. Later changes go through Update, with the
 * player taken from the session when a message arrives, or from resp when a shop window calls
 * VelkUpdatePlayer. The static helpers at the end are public, so that other screens can lay out
 * their background and corner blocks the same way.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The plain main screen that the store's reviewers see: a picture, the player's card and nine buttons.</summary>
public sealed class mainAuditVelkUIManager : BaseVelkUIManager
{
    private Label nickName = null!,
        level = null!,
        fight = null!;
    private Sprite exp = null!,
        head = null!;
    private Purses purses = null!;

    /// <summary>The player as the server told of him last.</summary>
    public VelkMainPBResponse? resp;

    public override string VelkgroupName => "MainAudit";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        SetMainUITexture(
            Child<SceneObject>("window/texture_panel"),
            ResourceManager.instance.LoadConfig().Text("mainBrgAudit", ""),
            -1
        );
        const string Card = "window/window_panel/topLeft/top",
            Values = "window/window_panel/topRight/topright";
        (exp, head) = (Child<Sprite>($"{Card}/slider_slider/exp_sp"), Child<Sprite>($"{Card}/headbtn/headBtn/head_sp"));
        (nickName, level, fight) = (
            Child<Label>($"{Card}/nickname_lbl"),
            Child<Label>($"{Card}/level_lbl"),
            Child<Label>($"{Card}/fight_lbl")
        );
        // Two labels stand side by side for the stamina: the first is held at its right end and
        // the second at its left, so more digits make them grow away from each other.
        Label power = Child<Label>($"{Values}/poweraddbtn/text1_lbl"),
            maxPower = Child<Label>($"{Values}/poweraddbtn/text3_lbl");
        (power.Pivot, maxPower.Pivot) = (Pivot.Right, Pivot.Left);
        purses = new(
            this,
            Child<Label>($"{Values}/silverAddBtn/text_lbl"),
            Child<Label>($"{Values}/goldaddbtn/text_lbl"),
            power,
            maxPower
        );
        // The block's parent is what gets tied to the corner; (-1, 1) stands for the upper left
        // and (1, 1) for the upper right.
        SetAnchorReposition(Child<SceneObject>(Card), new(-1, 1));
        SetAnchorReposition(Child<SceneObject>(Values), new(1, 1));
    }

    public override void VelkDoActive()
    {
        SysDelegate.closeBattleCam?.Invoke();
        // The handler ignores the message itself and reads the player from the session.
        MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, VelkPlayerInfoChanged);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) => Load(onFinished);

    public override void VelkAfterReloadValue() => Load(null);

    /// <summary>The minute's news have brought the points of stamina that have come back.</summary>
    public override void AfterDealings() => VelkPlayerInfoChanged(null);

    /// <summary>
    /// When the request fails, an earlier answer is drawn again and onFinished is called; without
    /// an earlier answer neither happens.
    /// </summary>
    private void Load(Action? onFinished) =>
        Session.VelkLoadMain(
            main =>
            {
                resp = main;
                VelkDoInit(onFinished);
            },
            () =>
            {
                if (resp != null)
                    VelkDoInit(onFinished);
            }
        );

    private void VelkDoInit(Action? onFinished)
    {
        // A fresh load writes the purses outright, while changes in between go through their
        // Update.
        purses.Write(resp!.playerInfo!);
        DrawCard(resp.playerInfo!);
        onFinished?.Invoke();
    }

    public override void VelkDoEnable()
    {
        AudioManager.instance.PlayMainMusic();
        SysDelegate.HideTopWindow?.Invoke();
    }

    public override void VelkDoDisable() { }

    public override void VelkDoShowUI() { }

    public override void VelkDoShow3D() => SysDelegate.showMainScene?.Invoke(true);

    public override void VelkdoHide() => SysDelegate.showMainScene?.Invoke(false);

    /// <summary>
    /// Null is a valid message here, and AfterDealings passes just that.
    /// </summary>
    private void VelkPlayerInfoChanged(object? message) => Update(Session.VelkPlayerInfo);

    /// <summary>
    /// Given to the shop windows as their callback. It draws from resp, so before the first answer
    /// it does nothing.
    /// </summary>
    public void VelkUpdatePlayer()
    {
        if (resp?.playerInfo is { } player)
            Update(player);
    }

    private void Update(VelkPlayerInfo player)
    {
        purses.Update(player);
        DrawCard(player);
    }

    /// <summary>
    /// Draws from the player passed in, except for the number in fight, which comes from the
    /// session.
    /// </summary>
    private void DrawCard(VelkPlayerInfo player)
    {
        level.Text = $"LV.{player.Level}";
        exp.FillAmount = LevelProgress(player);
        nickName.Text = player.nickName;
        VelkAtlasHelper.VelkBindPlayerHead(head, player.headTexture);
        fight.Text = Local("main_review_fight", Session.VelkTopFight);
    }

    // ---- entries ----

    public void OnDailyPayBtnVelkClick(SceneObject sender)
    {
        // Asked again at the press, since the gift may have ended after the screen was drawn.
        if (Session.VelkShowDailyPayGift)
            VelkShowWindow(sender, dailypayjlVelkUIManager.With(VelkUpdatePlayer), false, null);
        else
            Hint(Local("dailypayend"));
    }

    public void OnzhuxianBtnVelkClick(SceneObject sender) => ChangeTo("ui_win_pveAudit", false);

    public void OnjiangceBtnVelkClick(SceneObject sender) => ChangeTo("ui_win_wujiangdetailAudit", false);

    public void OnstoreBtnVelkClick(SceneObject sender) =>
        VelkTransTo(sender, storeauditVelkUIManager.With("yuanbao"), false, null);

    public void OnchongzhiBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, payauditVelkUIManager.With(VelkUpdatePlayer), true, null);

    public void OngoldBtnVelkClick(SceneObject sender) => OnchongzhiBtnVelkClick(sender);

    public void OnpowerBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, buypowerauditVelkUIManager.With(VelkUpdatePlayer), true, null);

    public void OnsilverBtnVelkClick(SceneObject sender)
    {
        // The window opens only if the check passes; otherwise nothing is shown from here.
        if (VelkCheckStatusHelper.VelkCheckAddSilver())
            VelkShowWindow(sender, buysilverAuditVelkUIManager.With(VelkUpdatePlayer), true, null);
    }

    /// <summary>
    /// The window changes only after the reply has come; what the reply holds is not used here.
    /// </summary>
    public void OnjunshijiBtnVelkClick(SceneObject sender) =>
        Session.VelkCheckWiseSkillResp(_ => ChangeTo("ui_win_WiseSkillAudit", true));

    // ---- for all screens of this kind ----

    /// <summary>Covers the whole screen with a picture.</summary>
    public static Picture SetMainUITexture(SceneObject parent, string textureName, int depth)
    {
        // A panel already on the parent is reused, but its depth becomes 0 in either case; the
        // depth parameter applies to the picture alone.
        parent.GetOrAdd<Panel>().Depth = 0;
        var o = new SceneObject("mainTexture", parent) { Layer = parent.Layer };
        o.Add<MyUIStretch>().stretchType = MyUIStretch.StretchType.Stretch_sameScale;
        var picture = o.Add<Picture>();
        (picture.Name, picture.Depth, picture.Width, picture.Height) = (textureName, depth, 1280, 720);
        return picture;
    }

    /// <summary>Ties a block to a corner of the screen, at the distance that it has from the corner of a small one.</summary>
    /// <param name="child">Stands at its parent's origin.</param>
    /// <param name="side">-1, 0 or 1: left, middle or right; bottom, middle or top.</param>
    public static void SetAnchorReposition(SceneObject child, Vector2 side)
    {
        var parent = child.Parent!;
        // Half of a 960 by 640 screen is 480 by 320, so this is the parent's distance from the
        // corner. With side (-1, 1) and the parent at (-400, 300) it gives (80, -20): 80 to the
        // right of the corner and 20 below it.
        var at = parent.LocalPosition - new Vector3(side * new Vector2(480, 320), 0);
        var edge = parent.GetOrAdd<Edge>();
        edge.Side = side;
        // Laying the edge may move the parent, so its old position has to be read before this.
        edge.Lay();
        // The child takes over the distance that the parent had. Its own earlier position is
        // overwritten, which is why it must stand at the origin.
        child.LocalPosition = at;
    }
}
