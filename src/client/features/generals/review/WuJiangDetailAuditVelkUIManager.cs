/*
 * Runs the window with the generals' list, its three filters and the four page buttons. A full
 * load fills initResp, which the list and the pages share, and then asks for the weapons, whose
 * reply draws the open page again. Turn changes curClickType and ShowcheckWindow opens or
 * refreshes the page for it, always for the general in initResp.detail. Pages that have been
 * opened are kept in a dictionary and handed in again the next time. Each page gets UpdateValue as
 * its callback, so that a change made there reaches the list.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The generals as a store's review sees them: a list, and four plain pages.</summary>
public sealed class WuJiangDetailAuditVelkUIManager : UIManager
{
    /// <summary>
    /// None is the starting value and has neither button nor page. It differs from Detail, which
    /// lets the first Turn through.
    /// </summary>
    public enum EClickType
    {
        None,
        Detail,
        Equip,
        Skill,
        Book,
    }

    /// <summary>
    /// The numbers are places in filterButtons: btn1Btn is All (0), btn2Btn Front (1) and btn3Btn
    /// Back (2). UpdateValue relies on this order.
    /// </summary>
    public enum FormationTab
    {
        All,
        Front,
        Back,
    }

    public const string Group = "wujiangdetailAudit";
    private const string Filters = "Windows/main_panel/Left/left/",
        Pages = "Windows/main_panel/down/down/";
    private const string enableBtnSprite = "ui_com_btn1",
        disableBtnSprite = "ui_com_btn2";

    /// <summary>
    /// Null until the first reply. It is static, so WujiangInfoAuditVelkUIManager reads it without
    /// knowing the window, and a former reply stays in use until the next one.
    /// </summary>
    public static ExclusiveForgeResp? exclusiveForgeResp;

    public WujiangAuditList wujiangAuditList = null!;
    /// <summary>
    /// A full load replaces the whole object, while a tap on a general replaces just its detail.
    /// </summary>
    public VelkWuJiangInitResp initResp = new();
    public EClickType curClickType;
    public FormationTab formationTab;
    public SceneObject parent = null!;

    /// <summary>
    /// The buttons are all known from VelkInitOther on, but a page enters its dictionary once it
    /// has been opened.
    /// </summary>
    private readonly Dictionary<EClickType, SceneObject> pageButtons = [],
        pages = [];
    private SceneObject[] filterButtons = [];
    private Sprite portrait = null!;

    public override string VelkgroupName => Group;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        mainAuditVelkUIManager.SetMainUITexture(
            Child<SceneObject>("Windows/texture_panel"),
            ResourceManager.instance.LoadConfig().Text("wujiangDeatilBrgAudit", ""),
            -1
        );
        filterButtons = [.. Enumerable.Range(1, 3).Select(number => Child<SceneObject>($"{Filters}btn{number}Btn"))];
        pageButtons[EClickType.Detail] = Child<SceneObject>(Pages + "wujianginfoBtn");
        pageButtons[EClickType.Equip] = Child<SceneObject>(Pages + "weaponBtn");
        pageButtons[EClickType.Skill] = Child<SceneObject>(Pages + "skillBtn");
        pageButtons[EClickType.Book] = Child<SceneObject>(Pages + "bookBtn");
        parent = Child<SceneObject>("Windows/window_panel");
        portrait = Field<Sprite>("portrait");
        wujiangAuditList = Child<SceneObject>(Filters + "heroSv_ScrollView").Add<WujiangAuditList>();
        wujiangAuditList.OnDetailVelkClick = WuJiangItemClick;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkLoadInitWuJiangDetail(
            "",
            opening =>
            {
                initResp = opening;
                ObjectCache.instance.CacheAssets(
                    false,
                    Group,
                    null,
                    null,
                    "ui_item_wujiangAudit",
                    "ui_item_expAudit",
                    "ui_item_bookAudit"
                );
                // Needs initResp in place, because the list looks up the chosen general by
                // initResp.detail.
                UpdateValue();
                onFinished();
                ShowWeapons();
                // The page opens without waiting for the weapons. ShowWeapons draws it again when
                // their reply is there.
                Turn(EClickType.Detail);
            },
            null
        );

    // The day has changed, and with it every record.
    public override void VelkAfterReloadValue() =>
        Session.VelkLoadInitWuJiangDetail(
            initResp.detail?.name,
            opening =>
            {
                // The name sent along keeps the same general, and the page in view isn't changed.
                // It gets the new records when the weapons' reply calls ShowcheckWindow.
                initResp = opening;
                UpdateValue();
                ShowWeapons();
            },
            null
        );

    /// <summary>What the generals' own weapons give isn't part of their records, and goes with every full load.</summary>
    private void ShowWeapons() =>
        Session.VelkSendExclusiveForgeReq(forge =>
        {
            // Stored before the page is drawn, since the values page reads it while loading.
            exclusiveForgeResp = forge;
            ShowcheckWindow();
        });

    public void WuJiangItemClick(WuJiangBase general) =>
        Session.VelkLoadWuJiangDetail(
            general.name,
            detail =>
            {
                // The list needs no rebuilding here; the portrait and the open page follow the new
                // detail.
                initResp.detail = detail;
                ShowcheckWindow();
            },
            null
        );

    public void UpdateValue()
    {
        VelkLoadWuJiangList();
        for (int i = 0; i < filterButtons.Length; i++)
            Mark(filterButtons[i], i == (int)formationTab);
    }

    /// <summary>Lists whom the filter lets through. The chosen general stays chosen even when it hides him.</summary>
    private void VelkLoadWuJiangList()
    {
        var listed = initResp.wujiangs.FindAll(general =>
            formationTab switch
            {
                FormationTab.Front => general.posType == VelkPosType.Front,
                FormationTab.Back => general.posType == VelkPosType.Back,
                _ => true,
            }
        );
        // With the Front filter on and a general of the back row chosen, place is -1: the list
        // gets index 0, nobody is checked, and the page goes on showing initResp.detail. Detail
        // must not be null here, so a load has to come first.
        int place = listed.FindIndex(general => general.name == initResp.detail!.name);
        wujiangAuditList.UpdateList(listed, Math.Max(0, place), false);
        if (place >= 0)
            wujiangAuditList.VelkCheckedValue = listed[place];
    }

    public void Onbtn1BtnVelkClick(SceneObject sender) => Filter(FormationTab.All);

    public void Onbtn2BtnVelkClick(SceneObject sender) => Filter(FormationTab.Front);

    public void Onbtn3BtnVelkClick(SceneObject sender) => Filter(FormationTab.Back);

    private void Filter(FormationTab tab)
    {
        if (tab == formationTab)
            return;
        formationTab = tab;
        UpdateValue();
    }

    public void OnwujianginfoBtnVelkClick(SceneObject sender) => Turn(EClickType.Detail);

    public void OnweaponBtnVelkClick(SceneObject sender) => Turn(EClickType.Equip);

    public void OnskillBtnVelkClick(SceneObject sender) => Turn(EClickType.Skill);

    public void OnbookBtnVelkClick(SceneObject sender)
    {
        // When the feature isn't open yet, curClickType and the page in view stay as they are.
        if (Features.Books.Admits())
            Turn(EClickType.Book);
    }

    public void OnbackBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public bool IsClickBtn(EClickType kind) => kind == curClickType;

    private void Turn(EClickType kind)
    {
        // Turning to the page in view does nothing. Whoever wants it refreshed calls
        // ShowcheckWindow directly.
        if (IsClickBtn(kind))
            return;
        // Set first, because both calls below read it: one marks the button and hides the other
        // kept pages, the other opens the page.
        curClickType = kind;
        SetBtnsStatus();
        ShowcheckWindow();
    }

    public void SetBtnsStatus()
    {
        foreach (var (kind, button) in pageButtons)
            Mark(button, kind == curClickType);
        foreach (var (kind, page) in pages)
            page.ActiveSelf = kind == curClickType;
    }

    private static void Mark(SceneObject button, bool isChosen) =>
        VelkButtonHelper.ShowChosen(button, isChosen, enableBtnSprite, disableBtnSprite);

    public void ShowcheckWindow()
    {
        var kind = curClickType;
        // Null for a page not opened before; otherwise the kept page is handed in to be used
        // again.
        var kept = pages.GetValueOrDefault(kind);
        var general = initResp.detail!;
        portrait.Name = ActorTable.PortraitOf(general.name);
        switch (kind)
        {
            case EClickType.Detail:
                WujiangInfoAuditVelkUIManager.VelkShow(parent, kept, initResp, UpdateValue, Keep);
                break;
            case EClickType.Equip:
                WeaponEquipUpAduiteVelkUIManager.VelkShow(parent, kept, general, 0, UpdateValue, Keep);
                break;
            case EClickType.Skill:
                SkillUpAduiteVelkUIManager.Show(parent, kept, general, VelkSkillType.Skill_Active, UpdateValue, Keep);
                break;
            case EClickType.Book:
                booktechAuditVelkUIManager.Show(parent, kept, general, VelkBookTechResearchType.Silver, UpdateValue, Keep);
                break;
        }

        // Files the page under the kind it was opened for, even if curClickType has changed before
        // Keep is called.
        void Keep(SceneObject page) => pages[kind] = page;
    }
}
