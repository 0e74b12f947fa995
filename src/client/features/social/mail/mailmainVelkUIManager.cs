/*
 * Runs the mailbox window with its two tabs, its hints, and the buttons that claim or delete many
 * mails at once. Opening asks the session for the mails, loads the row prefab, and then chooses a
 * tab. ShowAll is the central redraw: it drops hidden mails, lists those of the open tab and
 * refreshes hints and buttons. Requests change the mail records themselves, so their replies need
 * little more than a redraw. A click on a row marks the mail as read first and then opens the
 * detail window, which reports back through VelkUpdateValue.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.VelkPlayerMailDetail;

namespace Banners.Client;

/// <summary>The mailbox. Its mails are the session's own records, so a reply shows when a row is drawn again.</summary>
public sealed class mailmainVelkUIManager : UIManager
{
    /// <summary>Kinds of mail, and the numbers of their tabs.</summary>
    private const int Notices = 1,
        Rewards = 2;

    private static readonly Color COLOR_SELECTED = Color.FromBytes(85, 43, 11),
        COLOR_UNSELECTED = Color.FromBytes(177, 169, 168),
        lightEdge = Color.FromBytes(255, 230, 180),
        darkEdge = Color.FromBytes(58, 26, 10);

    private VelkMailList mailList = null!;
    private SceneObject hintGongGao = null!,
        hintJiangLi = null!,
        allattachBtn = null!,
        alldeleteBtn = null!;
    private UIPageTable pageTable = null!;
    private MailClaims claims = null!;
    /// <summary>
    /// The list is taken from the reply without copying, so the removals in ShowAll change the
    /// reply's list too.
    /// </summary>
    private List<VelkPlayerMailDetail> mails = [];
    /// <summary>
    /// It stays 0 until the first mails have come, and is Notices or Rewards from then on.
    /// </summary>
    private int tab;

    public override string VelkgroupName => "MAIN_MAIL";

    public override void VelkInitOther()
    {
        ShowWindowAni = ShowShadow = true;
        mailList = Objects[0].Add<VelkMailList>();
        mailList.OnDetailVelkClick = mail => Act(() => OnRowVelkClick(mail));
        hintGongGao = Objects[1];
        hintJiangLi = Objects[2];
        allattachBtn = Objects[3];
        alldeleteBtn = Objects[4];
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
        claims = new(Object);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Session.VelkgetMailList(
            mailbox =>
            {
                // Two waits follow each other, first for the mails and then for the row prefab;
                // the window is reported as ready after both.
                mails = mailbox.mails;
                WithAssets(Open, VelkMailList.Cell);
            },
            null
        );

        void Open()
        {
            // The tab is set before Check, because a page change is ignored while it is 0. A
            // mailbox with rewards alone, or with nothing, opens on Rewards.
            tab = mails.Exists(mail => mail.mailType == Notices) ? Notices : Rewards;
            pageTable.Check(tab);
            ShowAll();
            onFinished();
        }
    }

    /// <summary>A mail may have come.</summary>
    public override void AfterDealings() => VelkAfterReloadValue();

    /// <summary>The session has made its records anew, and the night may have brought more.</summary>
    public override void VelkAfterReloadValue() =>
        Session.VelkgetMailList(
            mailbox =>
            {
                mails = mailbox.mails;
                ShowAll();
            },
            null
        );

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        mailList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public void VelkOnPageChanged(int index, SceneObject? page)
    {
        // A page change that comes before the first mails has nothing to list yet.
        if (tab == 0)
            return;
        tab = index == Notices ? Notices : Rewards;
        ShowAll();
    }

    private void ShowAll()
    {
        // Hidden mails go before anything is counted, so they appear neither in the list nor in
        // the hints, and do not enable a button.
        mails.RemoveAll(mail => mail.status == Status_DontShow);
        var listed = mails.FindAll(mail => mail.mailType == tab);
        mailList.UpdateList(listed, 0, false);
        Field<SceneObject>("nothing").ActiveSelf = listed.Count == 0;
        ShowWhatWaits();
    }

    private void ShowWhatWaits()
    {
        VelkLoadHint();
        ShowButton(allattachBtn, VelkHaveReward());
        ShowButton(alldeleteBtn, VelkHaveMailToDelete());
    }

    /// <summary>Without use it still reacts, and tells why.</summary>
    private static void ShowButton(SceneObject button, bool active)
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, active, forceEnabled: true);
        var caption = button.GetBelow<Label>()[0];
        caption.Color = active ? COLOR_SELECTED : COLOR_UNSELECTED;
        caption.EffectColor = active ? lightEdge : darkEdge;
    }

    public void VelkLoadHint()
    {
        // Both hints look through the whole mailbox, whichever tab is open, so a waiting reward
        // shows while the player reads notices.
        hintGongGao.ActiveSelf = mails.Exists(mail => mail.mailType == Notices && VelkMailRowProp.Waits(mail));
        hintJiangLi.ActiveSelf = mails.Exists(mail => mail.mailType == Rewards && VelkMailRowProp.Waits(mail));
    }

    /// <summary>
    /// Claiming covers both tabs, unlike deleting, which keeps to the open one.
    /// </summary>
    public bool VelkHaveReward() => mails.Exists(MailClaims.CanClaim);

    /// <summary>
    /// The "or" in IsDone belongs to the pattern, so the tab test applies to both halves. With
    /// Rewards open, a read notice does not count, and a read reward mail counts if its attachment
    /// list is empty.
    /// </summary>
    public bool VelkHaveMailToDelete() => mails.Exists(IsDone);

    /// <summary>What lies on the other page, and words to everybody that he has not seen yet, are not thrown away unseen.</summary>
    private bool IsDone(VelkPlayerMailDetail mail) =>
        mail.mailType == tab && mail is { status: Status_Rewarded, isSealed: false } or { status: Status_Read, attachements: [] };

    public void VelkUpdateValue(VelkPlayerMailDetail mail)
    {
        // A mail that is hidden now, or whose kind no longer fits the tab, has to leave the list,
        // which takes a full redraw. Otherwise its own row is enough.
        if (mail.status == Status_DontShow || mail.mailType != tab)
            ShowAll();
        else
            mailList.VelkUpdateValue(mail);
        ShowWhatWaits();
    }

    // ---- what the player does ----

    public void OnRowVelkClick(VelkPlayerMailDetail mail) =>
        Session.VelkreadMail(
            mail.isPersonal,
            mail.id,
            () =>
            {
                // The record has its new state by now, so the row is redrawn before its kind
                // decides between the detail window and the expiry hint.
                VelkUpdateValue(mail);
                // One that has expired meanwhile comes back without kind and words.
                if (mail.mailType is Notices or Rewards)
                    VelkShowWindow(Object, maildetailVelkUIManager.With(mail, VelkUpdateValue), true, null);
                else
                    MailClaims.TellExpired();
            },
            null
        );

    public void OnallAttachVelkClick(SceneObject sender)
    {
        // The button still reacts when it looks disabled, so the click has to test again.
        if (VelkHaveReward())
            VelkgetRewardItems();
        else
            Hint(Local("mail_allattachdesp"));
    }

    public void OnalldeleteVelkClick(SceneObject sender)
    {
        if (VelkHaveMailToDelete())
            VelkdoDeleteAllMail();
        else
            Hint(Local("mail_nomailtodelete"));
    }

    public void VelkgetRewardItems()
    {
        // The mails are picked before the request and kept for the reply, because a mail that has
        // been paid out no longer passes CanClaim.
        var tempmails = mails.FindAll(MailClaims.CanClaim);
        claims.Begin();
        Session.VelkgetAllMailItem(
            RequestFor(tempmails),
            results =>
            {
                // Zip pairs by position, so the results must come in the order of the request. For
                // three mails with the results 0, 2 and 0, the goods of the first and third are
                // shown, and one hint tells of the expired one.
                claims.End([.. tempmails.Zip(results.Select(result => result.status))]);
                ShowAll();
            },
            null
        );
    }

    /// <summary>
    /// The mails are gathered from the open tab at the moment of the call. ShowAll then takes out
    /// those that the reply has left as Status_DontShow.
    /// </summary>
    public void VelkdoDeleteAllMail() => Session.VelkdeleteAllMail(RequestFor(mails.FindAll(IsDone)), _ => ShowAll(), null);

    private static VelkAllMailReq RequestFor(List<VelkPlayerMailDetail> some) =>
        new() { listReq = some.ConvertAll(mail => new VelkMailReq { isPersonal = mail.isPersonal, mailId = mail.id }) };

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
