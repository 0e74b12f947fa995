/*
 * Runs the legion hall: opens it from a server reply, keeps the banner and the pages in step, and
 * leads on to the store, letter, settings, boss and war windows. VelkInitOther wires widgets and
 * lists, VelkDoInitShow takes the records and loads assets, and from then on the tab callback goes
 * through TurnTo to VelkDoOnPageShow. Refresh asks for the hall anew and Renew writes the answer
 * into the shared records. The set loaded remembers which fetched pages are current, and each
 * Renew empties it.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The legion's tent: its banner at one side, and beside it whichever page the player turns to.</summary>
public sealed partial class legionVelkUIManager : LegionScreen
{
    public const string Window = "ui_win_legion";
    /// <summary>
    /// Must equal the pageIndex of the tabs, since TurnTo and Renew compare the two.
    /// </summary>
    public const int LogPage = 0,
        MembersPage = 1,
        DonationPage = 2,
        TechPage = 3,
        ActivityPage = 4,
        ApplyPage = 5;
    /// <summary>
    /// Largest head count at which the fewMembers sign may show: 5 still counts, 6 does not.
    /// </summary>
    private const int PennantsInRow = 5;

    private Sprite flag = null!;
    private Label legionName = null!,
        legionId = null!,
        memberCount = null!,
        level = null!,
        exp = null!,
        declaration = null!;
    private Slider expBar = null!;
    private SceneObject applyTab = null!,
        memberHint = null!,
        applyHint = null!,
        setBtn = null!,
        mailBtn = null!,
        techPage = null!;
    /// <summary>
    /// Null until the rules are first opened; the view that comes back is kept and passed in the
    /// next time.
    /// </summary>
    private SceneObject? ruleObj;
    private LegionMemberList memberList = null!;
    private VelkLegionLogList logList = null!;
    private VelkLegionApplyList applyList = null!;
    private VelkLegionActivityList activitList = null!;
    private UIPageTable pageTable = null!;

    /// <summary>
    /// Empty until VelkDoInitShow takes over the hall's records. Other windows are handed these
    /// same objects, so replacing one leaves them with the former object, while copying into it
    /// reaches them too.
    /// </summary>
    private VelkLegionInfo legionInfo = new();
    private VelkSelfInfo selfInfo = new();
    private List<VelkLegionMember> members = [];
    private VelkPlayerBaseInfo myInfo = new();
    private List<VelkLegionActivity> activities = [];
    private Action? updateAction;

    /// <summary>Pages whose list is as fresh as the banner.</summary>
    private readonly HashSet<int> loaded = [];

    public override string VelkgroupName => "Legion";

    /// <summary>Takes the place of a screen that sends a member here, and gives it back when he leaves.</summary>
    public static void VisitFrom(UIManager screen)
    {
        screen.Act(() =>
            Session.VelkHttpRequest<ServerAccept, VelkInitLegionResp>(
                "InitLegion",
                new(),
                Enter,
                null,
                er: true,
                dr: true,
                showLoading: true
            )
        );

        // The player may have lost his legion since the calling screen was drawn; he then stays on
        // that screen and gets a hint.
        void Enter(VelkInitLegionResp reply)
        {
            if (reply.isLegion)
                screen.VelkTransTo(screen.Object, legionVelkUIManager.With(reply.legionInfo), false, null);
            else
                Hint(Local("hasLogoutLegion"));
        }
    }

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        // The positions are those of the window's arrays and must match its layout. Labels from 7
        // on and Objects from 16 on belong to the donation page, so further entries here must not
        // run into them.
        flag = Sprites[0];
        legionName = Labels[0];
        legionId = Labels[1];
        legionId.Exact = true;
        memberCount = Labels[2];
        level = Labels[4];
        exp = Labels[5];
        declaration = Labels[6];
        expBar = Sliders[0];
        applyTab = Objects[6];
        memberHint = Objects[7];
        applyHint = Objects[8];
        setBtn = Objects[13];
        mailBtn = Objects[14];
        techPage = Objects[15];

        // The list components are added at run time, and their callbacks are set here, before a
        // list is first filled.
        memberList = Objects[9].Add<LegionMemberList>();
        memberList.OnDetailVelkClick = OnMemberDetailVelkClick;
        memberList.OnBtnVelkClick = OnMemberBtnVelkClick;
        memberList.OnPacketVelkClick = OnMemberPacketVelkClick;
        logList = Objects[10].Add<VelkLegionLogList>();
        applyList = Objects[11].Add<VelkLegionApplyList>();
        applyList.OnDetailVelkClick = OnApplyAcceptVelkClick;
        applyList.OnBtnVelkClick = OnApplyRefuseVelkClick;
        activitList = Objects[12].Add<VelkLegionActivityList>();
        activitList.OnDetailVelkClick = OnActivityVelkClick;
        pageTable = Tabs[0];
        // Tabs go through TurnTo and not straight to VelkDoOnPageShow, so that the log can have
        // the banner refreshed first.
        pageTable.doOnShow = (page, _) => TurnTo(page);
    }

    /// <param name="onBought">Redraws after a purchase.</param>
    public static WindowCall With(VelkInitLegionInfo? hall, Action? onBought = null) => new(Window, [hall, onBought]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The hall and its records must be present. Only the purchase callback may be missing,
        // even from the array itself, as ElementAtOrDefault then gives null.
        var hall = (VelkInitLegionInfo)pars[0]!;
        // Makes the membership known to the session if it is not yet; Refresh later asks the
        // session whether losing the legion is news.
        if (!Session.VelkHasLegion)
            Belong(hall.legionInfo!.id);
        legionInfo = hall.legionInfo!;
        selfInfo = hall.selfInfo!;
        members = hall.members;
        myInfo = hall.myInfo!;
        updateAction = pars.ElementAtOrDefault(1) as Action;
        activities = VelkLegionActivity.All();
        // Cells and posters are requested together, and Open runs once they are there, so the
        // pages can fill their lists at once. The log's cell is left to LoadLog.
        List<string> assets =
        [
            LegionMemberList.Cell,
            VelkLegionTechList.Cell,
            VelkLegionApplyList.Cell,
            VelkLegionActivityList.Cell,
        ];
        VelkAddAsset(assets, activities.Select(activity => activity.Texture));
        WithAssets(Open, assets);

        // The banner is not bound here because the members page does that when it is shown.
        // onFinished comes last, after the first page has been chosen.
        void Open()
        {
            VelkBindSelfInfo();
            pageTable.Check(MembersPage);
            onFinished();
        }
    }

    public override void VelkDoEnable() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkdoUnhide()
    {
        VelkMainSceneLoader.instance.ShowScene(true);
        AudioManager.instance.PlayMainMusic();
        // Fights earn merit, and the store takes it.
        refreshDonateBtn();
        // Get, not GetOrAdd: a tech page that has not been opened yet has no panel, and is simply
        // skipped.
        techPage.Get<LegionTechDetailVelkUIManager>()?.VelkbindTechDetail();
    }

    public override void AfterDealings() => Refresh();

    /// <summary>There is a new day to give, to spar and to research.</summary>
    public override void VelkAfterReloadValue() => AfterDealings();

    /// <summary>
    /// The callback runs only after Renew, so it can rely on fresh records; when the player is out
    /// of the legion it is dropped.
    /// </summary>
    private void Refresh(Action? then = null) =>
        Ask<ServerAccept, VelkInitLegionResp>(
            "InitLegion",
            new(),
            reply =>
            {
                // No legionInfo means that he is out. The session is told before the message
                // appears, so another such reply finds no membership and stays quiet.
                if (reply.legionInfo == null)
                {
                    // Whoever has left by himself is reading that already.
                    if (Session.VelkHasLegion)
                    {
                        Belong(null);
                        Tell("hasLogoutLegion", CloseWhenCurrent);
                    }
                    return;
                }
                Renew(reply.legionInfo);
                then?.Invoke();
            }
        );

    /// <summary>The windows above this one hold its records, so these take the new values and stay.</summary>
    private void Renew(VelkInitLegionInfo hall)
    {
        legionInfo.CopyFrom(hall.legionInfo);
        selfInfo.CopyFrom(hall.selfInfo);
        members = members.Renewed(hall.members, member => member.playerId);
        // Must happen before the page is shown again, or the log and the applicants would pass for
        // current and not be fetched.
        loaded.Clear();
        VelkBindLegionInfo();
        VelkBindSelfInfo();
        WithCurrent<legionmemberdetailVelkUIManager>(static card => card.VelkBindValue());
        WithCurrent<legionsetVelkUIManager>(settings => settings.Follow(legionInfo));
        // The page in view is redrawn through VelkDoOnPageShow, not TurnTo: with loaded just
        // emptied, TurnTo on the log page would call Refresh, which would lead back here without
        // end.
        int page = pageTable.Pages.First(page => page.isShow).pageIndex;
        // He has lost his post, and that tab with it.
        if (page == ApplyPage && !Leads(selfInfo.memberType))
            pageTable.Pages.First(tab => tab.pageIndex == MembersPage).OnChecked(true);
        else
            VelkDoOnPageShow(page);
    }

    /// <summary>A log that tells of a new level stands beside a banner that has it.</summary>
    private void TurnTo(int page)
    {
        // For a log not yet loaded the path is Refresh, Renew, VelkDoOnPageShow, LoadLog. LoadLog
        // then marks the page, and later turns to it ask for nothing until the next Renew.
        if (page == LogPage && !loaded.Contains(page))
            Refresh();
        else
            VelkDoOnPageShow(page);
    }

    public void VelkDoOnPageShow(int page)
    {
        // The log and the applicants are fetched only while absent from loaded; otherwise no case
        // matches and their lists stay as they are. Members, donations and activities are redrawn
        // from the records at every showing, and techs are asked for again.
        switch (page)
        {
            case LogPage when !loaded.Contains(page):
                LoadLog();
                break;
            case MembersPage:
                VelkBindLegionInfo();
                VelkBindMembers();
                break;
            case DonationPage:
                BindLegionDonate();
                break;
            case TechPage:
                VelkShowLeionTech();
                break;
            case ActivityPage:
                // Locks hang on the legion's level and the player's rights, both of which change,
                // so they are worked out at every showing, before the cells read them.
                activities.ForEach(activity => activity.Lock = LockOf(activity));
                activitList.UpdateList(activities, 0, false);
                break;
            case ApplyPage when !loaded.Contains(page):
                LoadApplies();
                break;
        }
    }

    // ---- the banner ----

    public void VelkBindLegionInfo()
    {
        // At the top level the figures are hidden and the bar is set full without dividing by
        // nextExp. Below it the cast keeps the fraction: 30 of 120 fills the bar to 0.25.
        bool canGrow = legionInfo.level < legionInfo.maxLevel;
        VelkLegionFlag.Bind(flag, legionInfo.flag);
        legionName.Text = legionInfo.name;
        legionId.Text = $"{legionInfo.id}";
        memberCount.Text = $"{legionInfo.member}/{legionInfo.maxMember}";
        // Lords come to a gate that somebody keeps: an open one they walk through, and before a closed one nobody waits.
        Field<SceneObject>("fewMembers").ActiveSelf =
            legionInfo is { member: <= PennantsInRow, addLegionCond: VelkAddLegionCond.cond_verification }
            && selfInfo.memberType == VelkMemberType.DUTY_CHIEF;
        level.Text = VelkStarHelper.VelkLevelFormat(legionInfo.level);
        exp.Object.ActiveSelf = canGrow;
        exp.Text = $"{legionInfo.currentExp}/{legionInfo.nextExp}";
        expBar.Value = canGrow ? (float)legionInfo.currentExp / legionInfo.nextExp : 1;
        declaration.Text = legionInfo.declaration == "" ? Local("Legion_NoDeclaration") : legionInfo.declaration;
        // The two buttons have different tests: settings go by Leads, letters are open to every
        // post but soldier.
        setBtn.ActiveSelf = Leads(selfInfo.memberType);
        mailBtn.ActiveSelf = selfInfo.memberType != VelkMemberType.DUTY_SOLDIER;
    }

    /// <summary>
    /// The hint comes from legionInfo and the rest from selfInfo, so both records must be current
    /// before this is called.
    /// </summary>
    public void VelkBindSelfInfo()
    {
        applyTab.ActiveSelf = Leads(selfInfo.memberType);
        applyHint.ActiveSelf = legionInfo.hasApply;
        refreshDonateBtn();
    }

    /// <summary>
    /// Callback for the settings and letter windows. Their values are copied in, so the shared
    /// record remains the same object.
    /// </summary>
    public void VelkUpdateLegionInfo(VelkLegionInfo changed)
    {
        legionInfo.CopyFrom(changed);
        VelkBindLegionInfo();
    }

    public void OnLegionSetVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, legionsetVelkUIManager.With(legionInfo, VelkUpdateLegionInfo), true, null);

    /// <summary>
    /// A letter already sent is caught before the window opens. The flag gets here through
    /// VelkUpdateLegionInfo once a letter has gone out.
    /// </summary>
    public void OnlegionMailVelkClick(SceneObject sender)
    {
        if (legionInfo.hasSendMail)
            Hint(Local("legion_sendmailhint"));
        else
            VelkShowWindow(Object, legionMailVelkUIManager.With(legionInfo, selfInfo, myInfo, VelkUpdateLegionInfo), true, null);
    }

    public void OnLegionRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.JTGX, view => ruleObj = view);

    /// <summary>
    /// Both texts get today's donation as their argument; the level only decides whether the one
    /// for a growing or a full-grown legion is used.
    /// </summary>
    public void OnExpVelkClick(SceneObject sender) =>
        TellText(Local(legionInfo.level < legionInfo.maxLevel ? "LegionExpGZ" : "LegionExpTop", selfInfo.todayDonate));

    // ---- log and techs ----

    private void LoadLog() =>
        Ask(
            "CheckLegionLog",
            new VelkLegionLogReq { playerId = Player.playerId, armyId = legionInfo.id },
            (VelkLegionLogResp reply) =>
            {
                // Returns before the page is marked as loaded, so the next turn to the log tries
                // again.
                if (!reply.success)
                {
                    Tell("hasLogoutLegion");
                    return;
                }
                loaded.Add(LogPage);
                WithAssets(() => logList.UpdateList(reply.logs, 0, false), VelkLegionLogList.Cell);
            }
        );

    public void VelkShowLeionTech()
    {
        if (!techPage.ActiveSelf)
            return;
        // Added on first use and found again later. VelkdoUnhide looks for this same component.
        var panel = techPage.GetOrAdd<LegionTechDetailVelkUIManager>();
        Ask(
            "InitLegionTech",
            new ServerAccept(),
            (VelkLegionTechResp reply) =>
            {
                // His comrades have gone on researching since the game last loaded.
                foreach (var tech in reply.techs)
                    Session.wuJCache.VelkupdateLegionTechInfo(tech.techType, tech.level, tech.addVal);
                panel.VelkBindLegionTechValue(reply, legionInfo);
            }
        );
    }

    // ---- the ways out ----

    public void OnLegionStoreVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(Object, storeVelkUIManager.With(StoreScreen.TYPE_JT), false, null);

    public void OnStoreVelkClick(SceneObject sender) =>
        VelkChangeWindow(Object, storeVelkUIManager.With(StoreScreen.TYPE_JT), false, null);

    /// <summary>Why the player can't go there yet; null when he can.</summary>
    private string? LockOf(VelkLegionActivity activity) =>
        activity.activityID switch
        {
            VelkLegionActivity.Boss when legionInfo.level < Session.VelkSysInfo.unlockLegionBossLevel => Local(
                "legionboss_leveltoolow",
                Session.VelkSysInfo.unlockLegionBossLevel
            ),
            VelkLegionActivity.War when !selfInfo.enableBattle => Local("lockedLegionFunc"),
            _ => null,
        };

    /// <summary>
    /// Lock is not consulted, since it dates from the last showing of the page; the boss and war
    /// entrances test their own conditions. A status below 1 stops the player before either, and an
    /// id that is neither Boss nor War does nothing.
    /// </summary>
    public void OnActivityVelkClick(VelkLegionActivity activity)
    {
        if (activity.activityStatus < 1)
            Hint(Local("legionAction_disable"));
        else if (activity.activityID == VelkLegionActivity.Boss)
            OnLegionPVEVelkClick(Object);
        else if (activity.activityID == VelkLegionActivity.War)
            OnLegionPVPVelkClick(Object);
    }

    public void OnLegionPVEVelkClick(SceneObject sender)
    {
        int needed = Session.VelkSysInfo.unlockLegionBossLevel;
        // With 5 needed, a legion of level 5 goes in at once, while level 4 has the hall refreshed
        // first. If the fresh record says 5 the hunt opens after all; if it still says 4 the hint
        // follows.
        if (legionInfo.level >= needed)
            GoHunting();
        else
            // A comrade's gift may have raised the legion since.
            Refresh(() =>
            {
                if (legionInfo.level >= needed)
                    GoHunting();
                else
                    Hint(Local("legionboss_leveltoolow", needed));
            });
    }

    private void GoHunting() =>
        Ask(
            "InitLegionBoss",
            new ServerAccept(),
            (VelkLegionBoss bosses) =>
                VelkShowWindowWithOthersHide(Object, legionbossVelkUIManager.With(bosses, legionInfo, selfInfo), true, null)
        );

    /// <summary>
    /// Unlike the boss there is no refresh before refusing: enableBattle, as last received,
    /// decides.
    /// </summary>
    public void OnLegionPVPVelkClick(SceneObject sender)
    {
        if (!selfInfo.enableBattle)
            Hint(Local("lockedLegionFunc"));
        else
            Ask(
                "InitLegionWar",
                new VelkLegionWarReq { legionId = legionInfo.id },
                (VelkInitLegionWarResp war) =>
                    VelkShowWindow(Object, legionWarVelkUIManager.With(legionInfo, selfInfo, war), true, null)
            );
    }
}
