using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>Whom a player knows, and whom he does not want to hear. Rivals know nobody: they have room for everybody.</summary>
[ProtoContract]
public sealed class Circle : Extensible
{
    private const int ApplicationDays = 7;

    [ProtoMember(1)]
    public List<string> Friends = [];

    /// <summary>Those who want to be his friend, the oldest first.</summary>
    [ProtoMember(2)]
    public List<FriendApplication> Applications = [];

    [ProtoMember(3)]
    public List<VelkNewBlockPlayer> Blocked = [];

    /// <summary>Friends whose stamina waits for him, the oldest gift first.</summary>
    [ProtoMember(4)]
    public List<string> Gifts = [];

    /// <summary>Rivals who return his gift when the day turns.</summary>
    [ProtoMember(5)]
    public List<string> Obliged = [];

    /// <summary>Rivals who have greeted him, with a gift. Nobody does that twice.</summary>
    [ProtoMember(6)]
    public List<string> Greeted = [];

    /// <summary>The day on which rivals last applied; 0 before the first.</summary>
    [ProtoMember(7)]
    public int Courted;

    /// <summary>When he last entered the game, or a rival last turned to a player. What a player has done since, his session knows.</summary>
    [ProtoMember(8)]
    public long Seen;

    public static Circle Of(Call c)
    {
        var circle = c.Shared<Circle>($"friends/{c.Player.Id}");
        circle.Applications.RemoveAll(application => application.Day + ApplicationDays <= c.Today);
        return circle;
    }

    public bool Blocks(string id) => Blocked.Exists(blocked => blocked.playerID == id);

    public bool IsAskedBy(string id) => Applications.Exists(application => application.Id == id);

    public void Dismiss(string id) => Applications.RemoveAll(application => application.Id == id);

    /// <summary>One gift of each friend can wait.</summary>
    public void Receive(string giver)
    {
        if (Friends.Contains(giver) && !Gifts.Contains(giver))
            Gifts.Add(giver);
    }

    public void Remove(string friend)
    {
        Friends.Remove(friend);
        Gifts.Remove(friend);
        Obliged.Remove(friend);
    }
}

[ProtoContract]
public sealed class FriendApplication : Extensible
{
    [ProtoMember(1)]
    public string Id = "";

    [ProtoMember(2)]
    public int Day;
}
