using Banners.Messages;

namespace Banners.Client;

/// <summary>A screen in the city that lists other players. It steps aside while one of them is looked at or fought.</summary>
public abstract class LordsScreen : UIManager
{
    /// <summary>Those who have been looked at, by their ids.</summary>
    protected readonly Dictionary<string, VelkPlayerBaseInfo> players = [];

    public override void VelkdoUnhide() => VelkMainSceneLoader.instance.ShowScene(true);

    public void VelkFriendDetail(string playerId) =>
        Lords.Meet(
            players,
            playerId,
            lord => VelkShowWindowWithOthersHide(Object, playerdetailVelkUIManager.With(lord), true, null)
        );

    public void VelkFriendDetail(VelkFriendRecord friend) => VelkFriendDetail(friend.playerId);

    public void VelkFriendDetail(VelkPlayerRecord player) => VelkFriendDetail(player.playerId);

    protected void Fight(VelkPlayerBaseInfo opponent) =>
        VelkShowWindowWithOthersHide(Object, Lords.FightWith(opponent), true, null);
}
