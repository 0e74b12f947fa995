using Banners.Messages;

namespace Banners.Client;

/// <summary>One message of the voice and text chat.</summary>
public sealed class IMMessage
{
    public AttachInfo info = new();

    /// <summary>The text; of a voice message what came with it.</summary>
    public string msg = "";

    /// <summary>Where a voice message lies.</summary>
    public string url = "";
    public uint totalTime;

    /// <summary>One of <see cref="IMMessageType"/>.</summary>
    public int type;
    public int index;
    public VelkNewChatType chatType;
    public string targetNickname = "";
    public bool isPlayed;
}

public static class IMMessageType
{
    public const int type_image = 0,
        type_voiceDuration = 1,
        type_text = 2,
        type_push = 3;
}

public enum IMWindowType
{
    Chat,
    Friend,
}

/// <summary>Who sent a message; travels as JSON.</summary>
public sealed class AttachInfo
{
    public string playerId = "",
        nickname = "",
        headTexture = "";
    public int vipLevel;

    /// <summary>Milliseconds of the server's clock.</summary>
    public string sendTime = "";

    /// <summary>Name of the zone's database.</summary>
    public string? serverId;
}
