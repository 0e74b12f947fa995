using Banners.Messages;

namespace Banners.Client.Library;

// What has been said.
public sealed partial class ChatManager
{
    public const int maxChatCount = 120;

    /// <summary>In the order in which they came.</summary>
    public readonly List<ChatRecord> chatItems = [];

    /// <summary>The time of each group's latest line.</summary>
    private readonly Dictionary<int, long> timeMap = [];

    /// <summary>The server's, when it sent the history.</summary>
    public long time { get; private set; }
    public bool hasNewChat { get; private set; }

    /// <summary>Private lines never make way for others.</summary>
    public void addChatItem(ChatRecord record)
    {
        if (chatItems.Count > maxChatCount && chatItems.Find(old => old.chatType != ChatGroup.ChatGroup_Private) is { } oldest)
            chatItems.Remove(oldest);
        chatItems.Add(record);
        timeMap[record.chatType] = Math.Max(record.content.time, timeMap.GetValueOrDefault(record.chatType, long.MinValue));
        hasNewChat = true;
    }

    private void ForgetHistory()
    {
        chatItems.Clear();
        timeMap.Clear();
        hasNewChat = false;
    }
}
