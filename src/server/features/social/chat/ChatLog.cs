using Banners.Messages;
using ProtoBuf;
using static Banners.Messages.ChatGroup;

namespace Banners.Server;

/// <summary>The last lines of one channel, or of all private talks of one player.</summary>
[ProtoContract]
public sealed class ChatLog : Extensible
{
    /// <summary>The oldest first.</summary>
    [ProtoMember(1)]
    public List<ChatLine> Lines = [];

    [ProtoMember(2)]
    public long LastNumber;

    /// <summary>Up to this moment the rivals have had their say.</summary>
    [ProtoMember(3)]
    public long Chattered;

    /// <summary>How many lines they have said; they go through theirs in turn.</summary>
    [ProtoMember(4)]
    public int RivalLines;

    /// <summary>In a player's own log: when he last said something that cost him nothing.</summary>
    [ProtoMember(5)]
    public long LastSpoke;

    /// <summary>The log of a channel as this player hears it.</summary>
    public static ChatLog Of(Call c, int group) =>
        group switch
        {
            ChatGroup_AllZone or ChatGroup_Vip => c.SharedByAllZones<ChatLog>($"chat/{group}"),
            ChatGroup_Legion => c.Shared<ChatLog>($"chat/{group}/{c.Player.LegionId}"),
            ChatGroup_Private => c.Shared<ChatLog>($"chat/{group}/{c.Player.Id}"),
            _ => c.Shared<ChatLog>($"chat/{group}"),
        };

    /// <param name="isAlike">Of the lines that it is true for, only so many are kept.</param>
    internal void Add(ChatLine line, int kept, Predicate<ChatLine> isAlike)
    {
        if (Lines.FindAll(isAlike).Count >= kept)
            Lines.RemoveAt(Lines.FindIndex(isAlike));
        line.Number = ++LastNumber;
        Lines.Add(line);
    }
}

[ProtoContract]
public sealed class ChatLine : Extensible
{
    [ProtoMember(1)]
    public long Number;

    [ProtoMember(2, IsRequired = true)]
    public ChatContent Content = new();

    [ProtoMember(3)]
    public string Head = "";

    [ProtoMember(4)]
    public int Vip;

    /// <summary>A private line that came while its reader was away.</summary>
    [ProtoMember(5)]
    public bool Missed;

    /// <summary>A private line that the older chat screen has been sent.</summary>
    [ProtoMember(6)]
    public bool Fetched;

    /// <summary>The row of table srv_phrase from which news are, and the values in it; "" for what somebody has said.</summary>
    [ProtoMember(7)]
    public string Phrase = "";

    [ProtoMember(8)]
    public List<string> Values = [];

    /// <summary>As the player reads it: news in his language, talk as it was said.</summary>
    public string For(Call c)
    {
        try
        {
            return Phrase != "" && c.Rules.Data["srv_phrase"].Find(Phrase) != null
                ? c.Phrase(Phrase, [.. Values])
                : Content.content;
        }
        catch (FormatException)
        {
            // The row has come to ask for more than was kept.
            return Content.content;
        }
    }

    /// <summary>Whether a player said this private line, or was told it.</summary>
    public bool IsWith(string player) => Content.playerId == player || Content.friendPlayerId == player;
}
