using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the chat and the lists of friends do with another player.</summary>
internal static class Lords
{
    public static void AskAbout<TReply>(string name, string playerId, Action<TReply> onReply) =>
        Session.Send(name, new VelkSingleReq { playerId = playerId }, onReply);

    /// <summary>His summary with his team, asked for once.</summary>
    public static void Meet(Dictionary<string, VelkPlayerBaseInfo> players, string playerId, Action<VelkPlayerBaseInfo> then)
    {
        if (players.TryGetValue(playerId, out var known))
            then(known);
        else
            AskAbout("FriendDetail", playerId, (VelkPlayerBaseInfo lord) => then(players[playerId] = lord));
    }

    /// <summary>What he wrote while the player was away is no news any more.</summary>
    /// <param name="playerId">"" for everybody.</param>
    public static void TellThatRead(string playerId) =>
        Session.VelkHttpRequest<VelkSysSingleChatReq, VelkChatInfo>(
            "SysSingleChat",
            new() { friendId = playerId },
            null,
            null,
            er: true,
            dr: true,
            showLoading: false
        );

    public static void Apply(string playerId, string name, Action then)
    {
        if (!Features.Friends.Admits())
            return;
        AskAbout(
            "SingleApply",
            playerId,
            (VelkSingleApplyResp reply) =>
            {
                Hint(Local($"FriendStatus_{reply.status}", name));
                Session.ForgetFriends();
                then();
            }
        );
    }

    /// <param name="fight">Gets both sides once the player has agreed.</param>
    public static void OfferFight(
        VelkPlayerBaseInfo own,
        VelkPlayerBaseInfo opponent,
        Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> fight
    ) =>
        UIController.instance.ShowWindow(
            UIController.instance.uiManager!.Object,
            friendbattleVelkUIManager.With(own, opponent, fight),
            false,
            null
        );

    public static WindowCall FightWith(VelkPlayerBaseInfo opponent) =>
        BattleTempVelkUIManager.With(new FriendlyFight(Opponent.Of(opponent)));
}

/// <summary>A list of players. While it is empty, what stands beside it under the name "nobody" says how it fills.</summary>
public abstract class LordList<T> : VelkListBase<T>
{
    /// <param name="fromStart">For others than before. Otherwise the player goes on where he has scrolled to.</param>
    public void Show(List<T> lords, bool fromStart = false)
    {
        if (fromStart)
            UpdateList(lords, 0, false);
        else
            Renew(lords);
        Object.Parent?.Find("nobody")?.ActiveSelf = lords.Count == 0;
    }

    /// <summary>Calls an action with the value of the cell in which a control lies.</summary>
    protected static void Forward(SceneObject control, Action<T>? action)
    {
        if (LocalUtils.Utils.FindInParents<VelkListItemBase<T>>(control) is { } cell)
            action?.Invoke(cell.VelkValue);
    }
}
