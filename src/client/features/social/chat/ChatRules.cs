using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What holds wherever the player can write a line.</summary>
internal static class ChatRules
{
    private const int WonCallOut = 2;

    /// <summary>Takes and shows the gift, if the line was the one that an event asked for.</summary>
    /// <param name="viewObj">The pop-up of the last time.</param>
    public static void CheckCallOutGift(VelkChatInfo reply, SceneObject window, SceneObject? viewObj, Action<SceneObject> onShown)
    {
        if (reply.status != WonCallOut)
            return;
        var owned = Session.GetAllWuJiangNames();
        Session.VelkGetCallOutGift(
            reply,
            () =>
            {
                TopBar.UpdateValue();
                VelkReceivedItemView.ShowReceivedItemView(window, viewObj, reply.rewardItems, owned, onShown);
            }
        );
    }
}
