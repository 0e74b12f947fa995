/*
 * Draws the rows of the mailbox and the goods inside one letter. The list names the prefab and the
 * row type, and each row picks its icon from the letter's status, its seal and its unclaimed
 * goods. The attachment cell is not part of that list: whoever creates one calls its bind method
 * directly.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.VelkPlayerMailDetail;

namespace Banners.Client;

public sealed class VelkMailList : VelkListBase<VelkPlayerMailDetail>
{
    public const string Cell = "ui_win_mail_content";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMailRowProp);
}

/// <summary>One letter of the mailbox: sealed, opened with goods still in it, or done with.</summary>
public sealed class VelkMailRowProp : VelkListItemBase<VelkPlayerMailDetail>
{
    private Label titleLabel = null!,
        abs = null!,
        sendTime = null!;
    private SceneObject statusIcon = null!,
        doneIcon = null!;

    /// <summary>Unread, or holding something.</summary>
    public static bool Waits(VelkPlayerMailDetail mail) => mail.status == Status_New || MailClaims.CanClaim(mail);

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        titleLabel = Labels[0];
        abs = Labels[1];
        sendTime = Labels[2];
        statusIcon = Objects[0];
        doneIcon = Objects[1];
    }

    protected override void VelkDoBindValue(VelkPlayerMailDetail val)
    {
        titleLabel.Text = Local("mailmain_title", val.title, val.sender);
        sendTime.Text = val.sendTime;
        // A letter without a summary falls back on its full text, and line breaks become blanks so
        // that the preview runs on as one line.
        abs.Text = (val.abs == "" ? val.content : val.abs).Replace('\n', ' ');
        // New or sealed shows the unread icon, opened with unclaimed goods the reward icon, and
        // the rest the done icon. A letter that is rewarded but still sealed therefore counts as
        // unread.
        bool isUnread = val.status == Status_New || val.isSealed;
        statusIcon.ActiveSelf = isUnread || Waits(val);
        doneIcon.ActiveSelf = !statusIcon.ActiveSelf;
        statusIcon.Get<Sprite>()!.Name = isUnread ? "ui_yj_xinyoujian" : "ui_yj_lingjiangli";
    }
}

/// <summary>One thing that comes with a letter.</summary>
public sealed class VelkAttachementProp : VelkItemBase
{
    public const string Cell = "ui_win_mail_attachement";

    private ItemFace face = null!;
    private Label count = null!;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Soul: Objects[0]);
        count = Labels[2];
    }

    public void VelkBindValue(VelkAttachement attached)
    {
        itemName = attached.ItemId;
        face.Show(itemName);
        count.Text = $"x{attached.ItemNum}";
    }
}
