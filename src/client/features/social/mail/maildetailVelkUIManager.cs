/*
 * Shows one letter with its text and goods, and lets the player claim the goods or delete the
 * letter with the same button. The caller passes the mail record and a callback through With;
 * VelkDoInitShow stores both and fills the window, while the goods follow once their prefabs are
 * cached. The button's meaning depends on the record's status, which is read again at each click
 * and after each claim. After a claim or a deletion the callback lets the caller redraw its own
 * view of the same record.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.VelkPlayerMailDetail;

namespace Banners.Client;

/// <summary>One letter with what it holds. Its button takes the goods, and then throws the letter away.</summary>
public sealed class maildetailVelkUIManager : UIManager
{
    public const string GROUP = "MAIN_MAIL_DETAIL";

    private Label titleLabel = null!,
        detailLabel = null!,
        senderLabel = null!,
        status = null!;
    private Grid attachGrid = null!;
    private Button button = null!;
    private ScrollView? scrollView;
    private MailClaims claims = null!;
    /// <summary>
    /// This is the record the caller handed over, so the methods below see a new status as soon as
    /// a reply has changed it.
    /// </summary>
    private VelkPlayerMailDetail tempDetail = new();
    private Action<VelkPlayerMailDetail>? onUpdate;

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        titleLabel = Labels[0];
        detailLabel = Labels[1];
        senderLabel = Labels[2];
        status = Labels[4];
        attachGrid = Grids[0];
        button = Buttons[0];
        scrollView = Objects[0].Get<ScrollView>();
        claims = new(Object);
    }

    public static WindowCall With(VelkPlayerMailDetail mail, Action<VelkPlayerMailDetail> onUpdate) =>
        new("ui_win_maildetail", [mail, onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        onUpdate = pars.ElementAtOrDefault(1) as Action<VelkPlayerMailDetail>;
        VelkLoadDetail((VelkPlayerMailDetail)pars[0]!);
        onFinished();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // The goods may have been placed before the window is shown, so the layout is run here as
        // well as at the end of ShowGoods.
        LayOutGoods();
        scrollView?.ResetPosition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    /// <summary>The session's record of this mail is another one now.</summary>
    public override bool ClosesOnReload => true;

    public void VelkLoadDetail(VelkPlayerMailDetail mail)
    {
        tempDetail = mail;
        titleLabel.Text = mail.title;
        senderLabel.Text = mail.sender;
        detailLabel.Text = mail.content;
        Field<Label>("date").Text = mail.sendTime;
        // The whole text can be dragged.
        if (detailLabel.Get<HitArea>() is { } area)
            (area.Center, area.Size) = (detailLabel.Area.Center, new Vector2(detailLabel.Width, detailLabel.Height));
        VelkUpdateValue();
        Field<SceneObject>("goods").ActiveSelf = mail.attachements.Count > 0;
        if (mail.attachements.Count > 0)
            ObjectCache.instance.CacheAssets(
                false,
                GROUP,
                null,
                ShowGoods,
                VelkAttachementProp.Cell,
                "ui_win_receiveditemview",
                "ui_item_receiveditem"
            );
    }

    private void ShowGoods()
    {
        // The prefabs can arrive after the player has closed the window, and then there is nothing
        // left to fill.
        if (Closed)
            return;
        // Old cells go first, or a second load would add its goods to theirs. ToArray takes a
        // copy, so freeing a cell does not disturb the list being walked.
        foreach (var old in attachGrid.Object.Children.Reverse().ToArray())
            Utils.Free(old);
        foreach (var (place, attached) in tempDetail.attachements.Index())
        {
            var cell = ObjectCache.instance.CreateObject(VelkAttachementProp.Cell, createActive: true)!;
            // The place counts from 0, so two goods of the same kind still get different names,
            // ending in 0 and 1.
            cell.Name = $"{VelkAttachementProp.Cell}{place}";
            Utils.MakeRelation(cell, attachGrid.Object, useTrans: false);
            cell.GetOrAdd<VelkAttachementProp>().VelkBindValue(attached);
            UIDelegate.MarkChanged?.Invoke(cell);
        }
        LayOutGoods();
    }

    private void LayOutGoods()
    {
        attachGrid.Reposition();
        attachGrid.Object.GetAbove<ScrollView>()?.ResetPosition();
    }

    public void VelkUpdateValue()
    {
        // Caption and visibility have to match the branches of onAttachVelkClick: a rewarded
        // letter offers deletion, Status_DontShow hides the button, and other statuses offer the
        // claim.
        bool isTaken = tempDetail.status == Status_Rewarded;
        button.Object.ActiveSelf = tempDetail.status != Status_DontShow;
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, true, forceEnabled: false);
        status.Text = Local(isTaken ? "MailAttach_delete" : "MailAttach_DoReward");
        Field<SceneObject>("taken").ActiveSelf = isTaken;
    }

    public void onAttachVelkClick(SceneObject sender)
    {
        if (tempDetail.status == Status_Rewarded)
            Delete();
        else if (tempDetail.status != Status_DontShow)
            Claim();
    }

    private void Delete() =>
        Session.VelkdeleteOneMail(
            tempDetail.isPersonal,
            tempDetail.id,
            _ =>
            {
                // The caller hears of the deletion before this window goes back, so its list is
                // already redrawn when the player returns to it.
                onUpdate?.Invoke(tempDetail);
                VelkReturnBack(Object, null);
            },
            null
        );

    private void Claim()
    {
        // Begin notes the generals and the gold owned now. Called after the reply, it would count
        // the reward among what was there before.
        claims.Begin();
        Session.VelkclickMailAttachement(
            tempDetail.isPersonal,
            tempDetail.id,
            result =>
            {
                // The button is redrawn whatever the result. End then sorts it out: 0 shows the
                // goods as received, 2 tells that the letter has expired.
                VelkUpdateValue();
                claims.End([(tempDetail, result)]);
                onUpdate?.Invoke(tempDetail);
            },
            null
        );
    }

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
