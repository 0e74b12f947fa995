using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Those who want to be the player's friends.</summary>
public sealed class applyfriendVelkUIManager : LordsScreen
{
    private VelkApplyFriendList applyFriendList = null!;
    private Button agreeOnceBtn = null!,
        refuseOnceBtn = null!;

    /// <summary>Null until they have been asked for.</summary>
    private List<VelkPlayerRecord>? applyFriends;

    public override string VelkgroupName => friendVelkUIManager.Group;

    private bool VelkhasApplies => applyFriends is { Count: > 0 };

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

    public override void AfterDealings()
    {
        applyFriends = null;
        VelkLoadList();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void VelkLoadList()
    {
        if (applyFriends == null)
            Session.Send(
                "CheckApplies",
                new ServerAccept(),
                (VelkInitApplyResp reply) => WithAssets(() => Show(reply.applies), VelkApplyFriendList.Cell)
            );
        else
        {
            applyFriendList.Reposition();
            VelkcheckApplyFriendBtn();
        }
    }

    public void VelkAgreeFriend(VelkPlayerRecord lord) =>
        Lords.AskAbout("SingleAgree", lord.playerId, (VelkSingleAgreeResp _) => Settled([lord]));

    public void VelkRefuseFriend(VelkPlayerRecord lord) =>
        Lords.AskAbout("RefuseOnce", lord.playerId, (ServerAccept _) => Settled([lord]));

    public void OnAgreeOnceVelkClick(SceneObject sender) => AnswerAll<VelkAllAgreeResp>("AgreeAll");

    public void OnRefuseOnceVelkClick(SceneObject sender) => AnswerAll<ServerAccept>("RefuseOnce");

    private void AnswerAll<TReply>(string request)
    {
        if (VelkhasApplies)
            Session.Send(request, new ServerAccept(), (TReply _) => Settled(applyFriends!));
        else
            Hint(Local("NoFriendToApply"));
    }

    private void Settled(List<VelkPlayerRecord> lords)
    {
        Session.ForgetFriends();
        Show([.. applyFriends!.Except(lords)]);
    }

    private void Show(List<VelkPlayerRecord> lords)
    {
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
