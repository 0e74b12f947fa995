/*
 * Loads the player's generals, stands them on the 3D stage and lets them greet, talk and react to
 * taps. VelkDoLoadWuJiangs picks the names from resp.formation and gathers the assets of those
 * without a kept model; once these are loaded, Stage gives each general a place. Models on stage
 * are held in showWuJiangs, waiting ones in the static wuJiangObjs, and VelkRecycle and
 * VelkLoadWuJiang move them between the two. A load notes the value of staging and gives up if it
 * has changed since. RandomSay and VelkListen then work on whoever is on stage.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// The player's team stands before the city. Its models are kept while the screen is hidden.
public sealed partial class mainVelkUIManager
{
    /// <summary>
    /// MakeGeneral binds the animations under these numbers and the play calls use them again, so
    /// both sides have to agree. Stand is the resting state to which each gesture returns.
    /// </summary>
    private const int Stand = 1,
        Visit = 2;
    /// <summary>
    /// In seconds. RandomSay looks once a second and needs more than this, so a remark comes a
    /// little after ten seconds of quiet.
    /// </summary>
    private const float SayEvery = 10;

    /// <summary>How far back the stage lies and how large it is: nobody's feet stand behind the chat, and no weapon behind the entries.</summary>
    private static readonly Vector3 backstage = new(0, 0, -1.2f);
    /// <summary>
    /// Works on the root and so on top of each Place: a general with scale 1.1 appears at 1.1 *
    /// 0.92 = 1.012, and one at x = -2 stands at -1.84.
    /// </summary>
    private const float StageScale = 0.92f;

    /// <summary>Where one of a team stands.</summary>
    private readonly record struct Place(Vector3 At, float Turn, float Scale, bool BubbleLeft);

    /// <summary>By the number of generals.</summary>
    private static readonly Place[][] places =
    [
        [],
        [new(Vector3.Zero, 0, 1, false)],
        [new(new(-1, 0, 0), 5, 1, false), new(new(1, 0, 0), -5, 1, true)],
        [new(new(-2, 0, 0), 15, 1, false), new(Vector3.Zero, 0, 1, false), new(new(2, 0, 0), -15, 1, true)],
        [
            new(new(-2, 0, 0), 15, 1, false),
            new(new(2, 0, 0), -15, 1, true),
            new(new(-0.8f, 0, -1.85f), 5, 1.1f, false),
            new(new(0.8f, 0, -1.85f), -5, 1.1f, true),
        ],
        [
            new(new(-2, 0, 0), 20, 1, false),
            new(new(-1.4f, 0, -2.5f), 10, 1, true),
            new(new(0, 0, -1), 0, 1, false),
            new(new(1.2f, 0, -2.5f), -10, 1, true),
            new(new(2, 0, 0), -20, 1, true),
        ],
    ];

    /// <summary>Models that wait, by the names of their generals.</summary>
    private static readonly List<SceneObject> wuJiangObjs = [];

    /// <summary>Those who stand before the player now.</summary>
    public readonly Dictionary<string, SceneObject> showWuJiangs = [];

    /// <summary>Those who are busy with a gesture.</summary>
    internal readonly Dictionary<SceneObject, bool> aniMap = [];

    /// <summary>
    /// Last moment at which someone spoke at random, a general was tapped or the player was busy
    /// reading. RandomSay counts its silence from here.
    /// </summary>
    private float lastSayTime;

    /// <summary>Grows when the stage is cleared: what was still loading for it comes too late.</summary>
    private int staging;

    /// <summary>
    /// Parent of all generals on stage, so moving or scaling it does the same to the whole team.
    /// </summary>
    private static SceneObject Root => UI3DManager.instance.Object;

    // ---- models that outlive the screen ----

    /// <summary>Frees what the screen keeps: before a battle, and when the player leaves.</summary>
    public static void clear()
    {
        // The method is static and can't reach a screen's showWuJiangs, so it finds the models on
        // stage by their names. ToArray fixes the list before the first of them is freed.
        if (UI3DManager.instance.IsAlive())
            foreach (var model in Root.Children.Where(o => o.Name.StartsWith("wujiang_", StringComparison.Ordinal)).ToArray())
                Utils.Free(model);
        // Waiting models have been detached from the root, so the loop above has not met them.
        foreach (var model in wuJiangObjs)
            Utils.Free(model);
        wuJiangObjs.Clear();
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(Group, forceGC: true);
    }

    /// <summary>The next player is greeted like the first one.</summary>
    public static void ForgetLogin() => (hasLogin, MoveSysNotice) = (false, true);

    /// <summary>A general has changed his looks: his model is made anew.</summary>
    public static void refreshWuJiang(string name) => Drop(o => o.Name == name);

    /// <summary>
    /// Reaches only models that wait; one on stage is left alone. The predicate is asked twice, the
    /// second time about models already freed, and has to answer the same both times.
    /// </summary>
    private static void Drop(Predicate<SceneObject> which)
    {
        foreach (var model in wuJiangObjs.FindAll(which))
            Utils.Free(model);
        wuJiangObjs.RemoveAll(which);
    }

    /// <summary>Takes everybody off the stage.</summary>
    private void VelkRecycle()
    {
        // Makes any load still under way outdated, so its callback won't fill the stage that is
        // being cleared.
        staging++;
        foreach (var model in showWuJiangs.Values)
        {
            // Windows that show generals of their own clear the whole stage.
            if (!model.IsAlive())
                continue;
            // Detached, the model is no longer moved with the root and isn't taken for one on
            // stage.
            model.SetParent(null);
            model.ActiveSelf = false;
            // When memory is short the model is not kept, and MakeGeneral builds it again next
            // time.
            if (InitBehaviour.NeedSaveMem)
                Utils.Free(model);
            else
                wuJiangObjs.Add(model);
        }
        showWuJiangs.Clear();
        aniMap.Clear();
        // Puts the root back to the origin and full size, so whatever is shown there next doesn't
        // inherit this screen's offset.
        SetStage(default, 1);
    }

    private static void SetStage(Vector3 place, float scale)
    {
        Root.LocalPosition = place;
        Root.LocalScale = new(scale);
    }

    private void VelkClearUnbattledWuJiang()
    {
        // While no formation is known, nobody can be called superfluous, and all models are kept.
        if (resp?.formation is not { } formation)
            return;
        // Takes every waiting model from the picker, even those that are kept: VelkLoadWuJiang
        // registers a model again when it returns to the stage.
        foreach (var model in wuJiangObjs)
            objPicker?.VelkRemove(model);
        // With A and C waiting and a formation of A and B, C is freed and A stays.
        Drop(o => !formation.wuJiangs.Contains(o.Name));
    }

    // ---- who stands where ----

    private void VelkDoLoadWuJiangs()
    {
        // Empty slots and generals the session doesn't know are dropped before the count is taken,
        // so gaps use up no place. The limit is five, as places has rows for zero to five
        // generals. The names \"\", A, B thus give a team of two.
        string[] names =
        [
            .. (resp?.formation?.wuJiangs ?? [])
                .Where(n => !string.IsNullOrEmpty(n) && Session.VelkGetWuJiang(n) != null)
                .Take(places.Length - 1),
        ];
        var assets = new List<string>();
        foreach (string name in names)
        {
            // A kept model already has what it needs, so only the others add to the assets.
            if (VelkFindWuJiangObjFromCache(name) != null)
                continue;
            var general = Session.VelkGetWuJiang(name)!;
            ModelWrapper.PrepareResOfModel(name, assets, withDefaultState: false);
            VelkAniAsset(name, assets);
            ModelWrapper.PrepareResOfEquip(general.weapon, assets);
            if (general.weaponHandType == 2)
                ModelWrapper.PrepareResOfEquip(general.assistWeapon, assets);
        }
        // Outdates earlier loads and marks this one. If two loads start as 7 and 8, the callback
        // of the first finds 8 and does nothing, even if it comes last.
        int now = ++staging;
        ObjectCache.instance.CacheAssets(
            false,
            Group,
            null,
            () =>
            {
                if (now == staging && !Closed)
                    Act(() => Stage(names));
            },
            assets
        );
    }

    /// <summary>
    /// Animation names are adjusted to full names for loading, while sounds are taken as the table
    /// gives them. MakeGeneral later binds the animations by the table's names.
    /// </summary>
    private void VelkAniAsset(string name, List<string> assets)
    {
        var (stand, standSound, visit, visitSound) = VelkLoadAni(name);
        VelkAddAsset(
            assets,
            [
                ResTableFullNameWrapper.AjustActionFullName(stand),
                standSound,
                ResTableFullNameWrapper.AjustActionFullName(visit),
                visitSound,
            ]
        );
    }

    private void Stage(string[] names)
    {
        // Read once, before SayHello is called below, so that the whole team gets the same answer.
        bool greet = !VelkMainDialogManager.instance.HasSayHello;
        // One general at random greets aloud while the others only gesture. For an empty team the
        // bound is still 1, and the result isn't used.
        int speaker = World.Random.Next(Math.Max(1, names.Length));
        SetStage(backstage, StageScale);
        // The number of names picks the row: with four, the first two stand at z = 0 and the last
        // two at z = -1.85, slightly larger. If a model can't be made, its place stays empty and
        // nobody moves up.
        for (int i = 0; i < names.Length; i++)
            VelkLoadWuJiang(names[i], places[names.Length][i], greet, greet && i == speaker);
        VelkMainDialogManager.instance.SayHello();
        Utils.SetActiveSelf(zhangfeiBtn, false);
    }

    private void VelkLoadWuJiang(string name, Place place, bool greet, bool greetAloud)
    {
        var model = VelkFindWuJiangObjFromCache(name);
        // A kept model leaves the waiting list as it goes on stage; otherwise VelkRecycle would
        // enter it a second time.
        if (model != null)
            wuJiangObjs.Remove(model);
        else
            model = MakeGeneral(name);
        if (model == null)
            return;
        VelkInitObj(model, place);
        AnimationBehaviour.Decorate(model).PlayWithFx(Stand, randomStart: true, fade: false, 1);
        GeneralOnStage.Decorate(model, Session.VelkGetWuJiang(name)!.height, place.Turn);
        objPicker?.VelkListen(model, VelkListen);
        showWuJiangs[name] = model;
        // The bubble hangs at the general's height times his scale, so a height of 2 at scale 1.1
        // gives 2.2. The place decides the side.
        HUDTextManager.instance.VelkCreateHudText(
            main3DCamera!,
            model,
            place.BubbleLeft ? BubbleLeft : BubbleRight,
            Session.VelkGetWuJiang(name)!.height * place.Scale,
            0
        );
        // Has to follow the entry in showWuJiangs, because VelkSay looks the model up there and
        // stays silent without it.
        if (greetAloud)
            VelkSayHello(name);
        if (greet)
            VelkPlayAni(model, Visit);
    }

    private static void VelkInitObj(SceneObject model, Place place)
    {
        Utils.MakeDirectRelation(model, Root);
        // Set anew each time, because a kept model still has the position, turn and size of its
        // former place.
        model.LocalPosition = place.At;
        model.LocalRotation = Angles.Turn(new(0, place.Turn, 0));
        model.LocalScale = new(place.Scale);
        Utils.SetActive(model, true);
        model.Jump();
    }

    private static SceneObject? MakeGeneral(string name)
    {
        var general = Session.VelkGetWuJiang(name)!;
        if (ModelWrapper.CreateModel3D(name, 0) is not { } model)
            return null;
        // The name is the key for everything later: the search among waiting models, the tap that
        // opens a general's page, and the cleaning up.
        model.Name = name;
        // Hand type 1 puts the weapon in the left hand, any other in the right. Type 2 adds the
        // second weapon on the left below.
        Equip(model, general.weapon, isRightHand: general.weaponHandType != 1);
        if (general.weaponHandType == 2)
            Equip(model, general.assistWeapon, isRightHand: false);
        PlaneShadow.Decorate(model, PlaneShadow.DEF_HEIGHT);
        var (stand, _, visit, _) = VelkLoadAni(name);
        ModelWrapper.BindAni(model, Stand, stand, 0.1f);
        ModelWrapper.BindAni(model, Visit, visit, 0.1f);
        VelkUI3DHelper.instance.LoadWuJiangFx(model, name, general.star, Group);
        return model;
    }

    private static void Equip(SceneObject model, string weapon, bool isRightHand)
    {
        // An empty name means no weapon. The effects need the hand that EquipWeapon returns, so
        // without one they are left out.
        if (weapon != "" && ModelWrapper.EquipWeapon(model, weapon, isRightHand) is { } hand)
            VelkUI3DHelper.instance.LoadWeaponFx(hand.Object, weapon, Group, true);
    }

    /// <summary>
    /// Skips models that are no longer alive but leaves them in the list. Of several with one name
    /// the latest is taken.
    /// </summary>
    private static SceneObject? VelkFindWuJiangObjFromCache(string name) =>
        wuJiangObjs.FindLast(o => o.IsAlive() && o.Name == name);

    /// <summary>How a general stands and greets, each with its sound.</summary>
    private static (string Stand, string StandSound, string Visit, string VisitSound) VelkLoadAni(string name)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("mainAni", name, column);
        return (Cell("stand"), Cell("standsound"), Cell("visit"), Cell("visitsound"));
    }

    // ---- what they do ----

    private void VelkPlayAni(SceneObject model, int id)
    {
        // Standing is no gesture, and a general already busy is not interrupted. One with no entry
        // in aniMap counts as free.
        if (id == Stand || aniMap.GetValueOrDefault(model))
            return;
        aniMap[model] = true;
        var player = AnimationBehaviour.Decorate(model);
        player.PlayAnimationOnce(
            id,
            null,
            null,
            () =>
            {
                // Only now may he gesture again; until then further requests for him are dropped.
                aniMap[model] = false;
                player.Play(Stand, randomStart: false, fade: true);
            },
            fade: true,
            1
        );
    }

    private static string TitleOf(string general) => ActorTable.Fact(general, "title");

    private void VelkSayHello(string name)
    {
        string title = TitleOf(name);
        VelkSay(name, title, Local("SayHello"));
        string voice = VelkMainDialogManager.instance.CheckDubbing(title);
        if (voice != "")
            ObjectCache.instance.CacheAssets(false, Group, null, () => AudioManager.instance.PlayUI(voice), voice);
    }

    private void VelkSay(string name) =>
        VelkSay(name, TitleOf(name), VelkMainDialogManager.instance.CheckSayContent(TitleOf(name)));

    private void VelkSay(string name, string title, string text)
    {
        // Tested before the bubbles are cleared, so a general who isn't on stage doesn't silence
        // the one speaking.
        if (!showWuJiangs.TryGetValue(name, out var model))
            return;
        // One speaks at a time: their bubbles would lie over each other.
        HUDTextManager.instance.VelkClearText();
        HUDTextManager.instance.VelkAddText<VelkSayDialoghudText>(model, title, text);
    }

    private IEnumerator RandomSay()
    {
        // Starts the count now, so the first remark doesn't come as soon as the loop begins.
        lastSayTime = Clock.Real;
        while (true)
        {
            yield return Wait.Seconds(1);
            // Holds the count at zero while the player reads, so the full pause begins again once
            // he is done.
            if (IsBusyReading)
                lastSayTime = Clock.Real;
            if (Clock.Real - lastSayTime <= SayEvery)
                continue;
            // Set before anyone is chosen: if nobody has anything to say, the next try also waits
            // the full time.
            lastSayTime = Clock.Real;
            if (VelkMainDialogManager.instance.CheckSayWuJiang([.. showWuJiangs.Keys]) is not "" and var name)
                VelkSay(name);
        }
    }

    // ---- taps ----

    /// <summary>The chat, a story or a hint has the player's eye.</summary>
    private static bool IsBusyReading =>
        VelkChatWindow.instance is { Exists: true, isMain: true }
        || VelkUIDialog.instance is { Exists: true, isDialoging: true }
        || Guide is { IsHinting: true };

    /// <summary>
    /// Taps count only while this screen is the current one, runs, has nothing open over it and the
    /// player isn't reading. canSelectWuJiang becomes true at the end of delayCloseDialog.
    /// </summary>
    private bool Listens =>
        canSelectWuJiang
        && enableListen
        && Running
        && UIController.instance.uiManager == this
        && !VelkinShowWindow()
        && !IsBusyReading
        && !VelkLoading.instance.isLoading()
        && !VelkAlertView.instance.VelkOpened;

    /// <summary>A general who is touched greets while his page opens.</summary>
    private void VelkListen(SceneObject model)
    {
        if (aniMap.GetValueOrDefault(model) || !Listens || model.Get<GeneralOnStage>() is { WasTurned: true })
            return;
        // Keeps RandomSay from speaking over the answer to the tap.
        lastSayTime = Clock.Real;
        VelkSay(model.Name);
        VelkPlayAni(model, Visit);
        VelkChangeWindow(Object, wujiangdetailVelkUIManager.With(model.Name), true, null);
    }

    // ---- the told story of the first days ----

    public void OndialogsureVelkClick(SceneObject sender) => Start(delayCloseDialog());

    public void OndialogstretchVelkClick(SceneObject sender) => Start(delayCloseDialog());

    private IEnumerator delayCloseDialog()
    {
        Utils.SetActive(dialogObj, false);
        StartAnew(RandomSay(), nameof(RandomSay));
        // The generals become selectable only after this short wait, so a tap made while the
        // dialog closes opens nobody's page by this route.
        yield return Wait.Seconds(0.2f);
        canSelectWuJiang = true;
    }

    /// <summary>The guide sends the player into his first told battle.</summary>
    public void VelkDoZhangFei(SceneObject sender) =>
        IntoBattle.Behind(
            this,
            () =>
                VelkChangeWindow(
                    Object,
                    "ui_win_pve",
                    false,
                    static () =>
                    {
                        // Runs when the campaign window has been opened, so the battle starts from
                        // the window that is current then, not from this screen. Without one,
                        // nothing follows.
                        if (UIController.instance.uiManager is { } campaign)
                            campaign.VelkTransTo(campaign.Object, BattleTempVelkUIManager.With(new ScriptedFight(3)), true, null);
                    }
                )
        );
}
