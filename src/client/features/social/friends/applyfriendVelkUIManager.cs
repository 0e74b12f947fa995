/*
 * Lists the lords who have applied and lets the player accept or refuse them, singly or all at
 * once. Accepting reloads the list, because the server may not have admitted everybody. Refusing
 * just takes the lords out of the local list. Both ways end in Show, which replaces applyFriends
 * and then sets the two mass buttons by whether anybody is left.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Those who want to be the player's friends.</summary>
public sealed class applyfriendVelkUIManager : LordsScreen
{
    private VelkApplyFriendList applyFriendList = null!;
    private Button agreeOnceBtn = null!,
        refuseOnceBtn = null!;

    /// <summary>
    /// Starts empty rather than null, so isLoaded is what tells "not asked yet" from "nobody has
    /// applied".
    /// </summary>
    private List<VelkPlayerRecord> applyFriends = [];
    private bool isLoaded;

    public override string VelkgroupName => friendVelkUIManager.Group;

    private bool VelkhasApplies => applyFriends.Count > 0;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        applyFriendList = Objects[0].Add<VelkApplyFriendList>();
        applyFriendList.onIconEvent = VelkFriendDetail;
        applyFriendList.OnBtnVelkClick = VelkAgreeFriend;
        applyFriendList.onRefuseEvent = VelkRefuseFriend;
        agreeOnceBtn = Buttons[0];
        refuseOnceBtn = Buttons[1];
    }

    public override void VelkDoEnable() => VelkLoadList();

    /// <summary>
    /// Asks again even if the list is loaded, unlike VelkDoEnable.
    /// </summary>
    public override void AfterDealings() => AskForAll();

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void VelkLoadList()
    {
        if (!isLoaded)
            AskForAll();
        else
        {
            // The list is already known, so the cells are only put back in place and no request
            // goes out.
            applyFriendList.Reposition();
            VelkcheckApplyFriendBtn();
        }
    }

    private void AskForAll(Action? then = null) =>
        Session.Send(
            "CheckApplies",
            new ServerAccept(),
            (VelkInitApplyResp reply) =>
            {
                isLoaded = true;
                // Matches old and new applicants by playerId. Agreed later looks for its lords in
                // the result with Contains, so those still waiting must compare equal to their
                // earlier records.
                var applies = applyFriends.Renewed(reply.applies, lord => lord.playerId);
                // Added delegates run in order, so then finds applyFriends already replaced by
                // Show. Adding null leaves Show alone.
                WithAssets((() => Show(applies)) + then, VelkApplyFriendList.Cell);
            }
        );

    public void VelkAgreeFriend(VelkPlayerRecord lord) =>
        Lords.AskAbout("SingleAgree", lord.playerId, (VelkSingleAgreeResp _) => Agreed([lord]));

    /// <summary>
    /// The same request name serves for one lord, asked about by his id, and for the whole list in
    /// OnRefuseOnceVelkClick.
    /// </summary>
    public void VelkRefuseFriend(VelkPlayerRecord lord) =>
        Lords.AskAbout("RefuseOnce", lord.playerId, (ServerAccept _) => Refused([lord]));

    public void OnAgreeOnceVelkClick(SceneObject sender) => AnswerAll<VelkAllAgreeResp>("AgreeAll", Agreed);

    public void OnRefuseOnceVelkClick(SceneObject sender) => AnswerAll<ServerAccept>("RefuseOnce", Refused);

    private void AnswerAll<TReply>(string request, Action<List<VelkPlayerRecord>> then)
    {
        // A copy taken before sending, so the answer is applied to the lords who were listed at
        // the click, even if the list has been reloaded meanwhile.
        List<VelkPlayerRecord> lords = [.. applyFriends];
        if (VelkhasApplies)
            Session.Send(request, new ServerAccept(), (TReply _) => then(lords));
        else
            Hint(Local("NoFriendToApply"));
    }

    /// <summary>Who is still on the list has found no place among the friends.</summary>
    private void Agreed(List<VelkPlayerRecord> lords)
    {
        Session.ForgetFriends();
        AskForAll(() =>
        {
            // If A and B were accepted and the reloaded list still holds B, the hint appears.
            if (applyFriends.Exists(lords.Contains))
                Hint(Local("FriendStatus_4"));
        });
    }

    /// <summary>
    /// Removes just the lords who were answered, so somebody who applied in the meantime stays.
    /// Except also drops duplicates.
    /// </summary>
    private void Refused(List<VelkPlayerRecord> lords) => Show([.. applyFriends.Except(lords)]);

    private void Show(List<VelkPlayerRecord> lords)
    {
        // Set before the buttons are checked, because VelkhasApplies counts this field.
        applyFriends = lords;
        applyFriendList.Show(lords);
        VelkcheckApplyFriendBtn();
    }

    private void VelkcheckApplyFriendBtn()
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(agreeOnceBtn, VelkhasApplies, forceEnabled: false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(refuseOnceBtn, VelkhasApplies, forceEnabled: false);
    }
}
