/*
 * Shows one legion member and offers the buttons that fit the viewer's duty, the member's post and
 * whether the card is the viewer's own. Each action asks for confirmation first, then sends a
 * request whose reply status decides what follows: close, show a message, or both. Results flow
 * back to the opener through three callbacks, for a changed member, a changed duty and a removed
 * member. The member record is shared with the opener, so updates are written into it instead of
 * replacing it.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One member's card, with exactly what the viewer's post lets him do about him.</summary>
public sealed class legionmemberdetailVelkUIManager : LegionPopup
{
    private Sprite icon = null!;
    private Label nickName = null!,
        job = null!,
        level = null!,
        loginTime = null!,
        todayDonate = null!,
        weekDonate = null!;
    private SceneObject cheifBtn = null!,
        subCheifBtn = null!,
        dimissBtn = null!,
        quitBtn = null!,
        sureBtn = null!,
        soldierBtn = null!;

    /// <summary>The very record of the hall's list.</summary>
    private VelkLegionMember member = new();

    /// <summary>The viewer's.</summary>
    private string duty = "";
    private int armyId;
    /// <summary>
    /// Take uses the first after a changed record has been copied in, Strike the second when the
    /// member is gone from the legion.
    /// </summary>
    private Action<VelkLegionMember> doUpdate = null!,
        doDelete = null!;
    private Action<string> doUpdateDuty = null!;
    private bool onlySelf;

    public override string VelkgroupName => "legionmemberdetail";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        icon = Sprites[0];
        nickName = Labels[0];
        job = Labels[1];
        level = Labels[2];
        loginTime = Labels[3];
        todayDonate = Labels[4];
        weekDonate = Labels[5];
        cheifBtn = Objects[0];
        subCheifBtn = Objects[1];
        dimissBtn = Objects[2];
        quitBtn = Objects[3];
        sureBtn = Objects[4];
        soldierBtn = Objects[5];
    }

    /// <param name="duty">Of the player who looks.</param>
    /// <param name="alone">The legion has no other member.</param>
    public static WindowCall With(
        VelkLegionMember member,
        string duty,
        int legion,
        Action<VelkLegionMember>? onUpdated,
        Action<string>? onDuty,
        Action<VelkLegionMember>? onDismissed,
        bool alone
    ) => new("ui_win_legionmemberdetail", [member, duty, legion, onUpdated, onDuty, onDismissed, alone]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The entries are cast by position, so this order must match the array built in With; a
        // swapped pair fails at the cast or, between the two member callbacks, goes unnoticed.
        member = (VelkLegionMember)pars[0]!;
        duty = (string)pars[1]!;
        armyId = (int)pars[2]!;
        doUpdate = (Action<VelkLegionMember>)pars[3]!;
        doUpdateDuty = (Action<string>)pars[4]!;
        doDelete = (Action<VelkLegionMember>)pars[5]!;
        onlySelf = (bool)pars[6]!;
        VelkBindValue();
        VelkBindBtn();
        onFinished();
    }

    public void VelkBindValue()
    {
        VelkAtlasHelper.VelkBindPlayerHead(icon, member.headTexture);
        Field<Sprite>("pennant").Name = $"pennant_{member.memberType}";
        nickName.Text = member.nickName;
        job.Text = Local($"legionMemberType_{member.memberType}");
        level.Text = VelkStarHelper.VelkLevelFormat(member.level);
        loginTime.Text = Local("legionLoginTime", member.loginTime);
        todayDonate.Text = $"{member.todayDonate}";
        weekDonate.Text = $"{member.weekDonate}";
    }

    public void VelkBindBtn()
    {
        bool isOwnCard = member.playerId == Player.playerId;
        // The first matching arm wins, so the two arms for the viewer's own card must stand before
        // those for others. A chief on his own card gets only sureBtn while others remain, but
        // quitBtn once onlySelf is true. A chief looking at a subchief gets cheifBtn, soldierBtn
        // and dimissBtn; a subchief looking at a soldier gets dimissBtn alone. A pair that no arm
        // names, such as two soldiers, falls through to sureBtn.
        SceneObject[] offered = (duty, member.memberType) switch
        {
            (VelkMemberType.DUTY_CHIEF, _) when isOwnCard && !onlySelf => [sureBtn],
            _ when isOwnCard => [quitBtn],
            (VelkMemberType.DUTY_CHIEF, VelkMemberType.DUTY_SUBCHIEF) => [cheifBtn, soldierBtn, dimissBtn],
            (VelkMemberType.DUTY_CHIEF, _) => [cheifBtn, subCheifBtn, dimissBtn],
            (VelkMemberType.DUTY_SUBCHIEF, VelkMemberType.DUTY_SOLDIER) => [dimissBtn],
            _ => [sureBtn],
        };
        // All six are set on each call, so a button left out of the chosen set is hidden and does
        // not keep its earlier state.
        foreach (var button in new[] { cheifBtn, subCheifBtn, dimissBtn, quitBtn, sureBtn, soldierBtn })
            button.ActiveSelf = offered.Contains(button);
        // Matches only an array of exactly one button, which then moves to the origin of its
        // parent; sets of three keep their laid-out places.
        if (offered is [var alone])
            alone.LocalPosition = Vector3.Zero;
    }

    public void OnSureBtnVelkClick(SceneObject sender) => Back();

    /// <summary>
    /// Giving away the chief's post, dismissing and quitting go through ConfirmLoss, while naming
    /// or demoting a subchief uses the plain Confirm.
    /// </summary>
    public void OnCheifBtnVelkClick(SceneObject sender) =>
        ConfirmLoss(Local("ChangeCheif", member.nickName), () => VelkAppoint(VelkMemberType.DUTY_CHIEF));

    public void OnSubCheifBtnVelkClick(SceneObject sender) =>
        Confirm(Local("setSubCheif", member.nickName), () => VelkAppoint(VelkMemberType.DUTY_SUBCHIEF));

    public void OnSoldierBtnVelkClick(SceneObject sender) => Confirm(Local("cancelSubCheif", member.nickName), Demote);

    public void OnDimissBtnVelkClick(SceneObject sender) => ConfirmLoss(Local("dimissLegion", member.nickName), Dismiss);

    /// <summary>
    /// The second line of the question depends on onlySelf: the last member reads the text for a
    /// dissolved legion, others the one about the cost of quitting.
    /// </summary>
    public void OnQuitBtnVelkClick(SceneObject sender) =>
        ConfirmLoss($"{Local("quitLegion", member.nickName)}\n{Local(onlySelf ? "legion_dissolves" : "legion_quitcosts")}", Quit);

    /// <summary>
    /// Copies into the shared record before calling back, so the opener's list and this card keep
    /// the same object and the callback already sees the new values.
    /// </summary>
    private void Take(VelkLegionMember changed) => doUpdate(member.CopyFrom(changed));

    private void Strike() => doDelete(member);

    /// <summary>
    /// Serves both posts that can be given; the post is sent as the duty and also decides below how
    /// a success is handled.
    /// </summary>
    public void VelkAppoint(string post) =>
        Ask(
            "Appoint",
            new VelkAppointReq
            {
                playerId = Player.playerId,
                armyId = armyId,
                memberId = member.playerId,
                duty = post,
            },
            (VelkAppointResp reply) =>
            {
                string refusal = $"AppointStatus_{reply.status}";
                switch (reply.status)
                {
                    // A new chief changes the viewer's own standing too, so no single row is
                    // updated here: the message is shown and BackTwice follows.
                    case VelkAppointStatus.status_Success when post == VelkMemberType.DUTY_CHIEF:
                        Tell("ChangeCheifSuccess", BackTwice);
                        break;
                    // Reached for posts other than chief only, since the guarded case above has
                    // taken that success. The member's row and the viewer's duty are both
                    // refreshed from the reply.
                    case VelkAppointStatus.status_Success:
                        VelkReturnBack(
                            Object,
                            () =>
                            {
                                Take(reply.member!);
                                doUpdateDuty(reply.memberType);
                            }
                        );
                        break;
                    case VelkAppointStatus.status_NoSuchMember:
                        Tell(refusal, Strike);
                        break;
                    case VelkAppointStatus.status_MaxCount:
                        // The post is already full. If the reply carries the member, his record is
                        // refreshed from it; without one the message has no follow-up.
                        Tell(refusal, reply.member is { } unchanged ? () => Take(unchanged) : null);
                        break;
                    default:
                        Tell(refusal, BackTwice);
                        break;
                }
            }
        );

    private void Demote() =>
        Ask(
            "Demote",
            new VelkDemoteReq
            {
                playerId = Player.playerId,
                armyId = armyId,
                memberId = member.playerId,
            },
            (VelkDemoteResp reply) =>
            {
                // Success always needs a member in the reply. When the target is no longer a
                // subchief the member is optional: if present he is updated, if absent his row is
                // struck out.
                if (reply.status == VelkDemoteStatus.status_Success)
                    VelkReturnBack(Object, () => Take(reply.member!));
                else if (reply.status == VelkDemoteStatus.status_TargetIsNotSubChief)
                    Tell("DemoteStatus_3", reply.member is { } changed ? () => Take(changed) : Strike);
                else
                    Tell($"DemoteStatus_{reply.status}", BackTwice);
            }
        );

    private void Dismiss() =>
        Ask(
            "Dimiss",
            new VelkDimissReq
            {
                playerId = Player.playerId,
                armyId = armyId,
                memberId = member.playerId,
            },
            (VelkDimissResp reply) =>
            {
                // The follow-up is chosen apart from the message. Success and a target who has
                // already left both end with the row removed, a target who may not be dismissed
                // leaves everything as it is, and any other status goes back twice.
                Action? then = reply.status switch
                {
                    VelkDimissStatus.status_Success or VelkDimissStatus.status_TargetNotInTheArmy => () =>
                        VelkReturnBack(Object, Strike),
                    VelkDimissStatus.status_CanNotDismissTarget => null,
                    _ => BackTwice,
                };
                // Success runs its follow-up at once without a message. It cannot be null here,
                // because the success arm above yields a lambda; the null of the other arm goes
                // only to Tell.
                if (reply.status == VelkDimissStatus.status_Success)
                    then!();
                else
                    Tell($"DismissStatus_{reply.status}", then);
            }
        );

    private void Quit() =>
        Ask(
            "quitLegion",
            new VelkQuitReq { playerId = Player.playerId, armyId = armyId },
            (VelkQuitResp reply) =>
            {
                // Membership is cleared before the message is shown, for each status but the one
                // that says a chief cannot quit, as he remains in the legion then.
                if (reply.status != VelkQuitStatus.status_ChiefCanNotQuit)
                    Belong(null);
                Tell($"QuitStatus_{reply.status}", BackTwice);
            }
        );
}
