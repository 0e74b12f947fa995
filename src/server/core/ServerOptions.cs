using Banners.Messages;

namespace Banners.Server;

public sealed class ServerOptions
{
    /// <summary>What the content compiler wrote; the game has it beside its program.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "data");

    /// <summary>Stands in for <see cref="Content"/>, so that several servers share what one has read.</summary>
    public GameContent? Data { get; init; }

    /// <summary>File of every account and player; ":memory:" forgets them with the server.</summary>
    public string Database { get; init; } = SaveFile.InMemory;
    public SaveFile SaveFile => new(Database, KeeperLanguage);

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }
    public int ChatPort { get; init; }

    /// <summary>Folder of <see cref="ResourcePacks"/>. Without one every client is up to date.</summary>
    public string? Packs { get; init; }

    /// <summary>Only those enter who have the server's version of the game, or resources from this version on.</summary>
    public Version LeastVersion { get; init; } = new(0, 0, 0);

    /// <summary>Address of a page where all others find the right game.</summary>
    public string Store { get; init; } = "";

    /// <summary>What players read before they log in; the game's own notice if empty.</summary>
    public string Notice { get; init; } = "";

    /// <summary>Goes to the client with the notice.</summary>
    public string Events { get; init; } = "";

    /// <summary>Players see neither notice nor opening fight.</summary>
    public bool IsTest { get; init; }

    /// <summary>Players see no notices, fewer entries on the main screen, and enter their last zone without a click.</summary>
    public bool HidesChannel { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>What the server itself reads the time from.</summary>
    internal RealmClock Time => field ??= new(Clock);

    /// <summary>Where the day of a new realm turns at midnight. The save keeps it.</summary>
    public TimeZoneInfo DayZone { get; init; } = Fixed(7);

    /// <summary>A zone without summer time, so many hours ahead of Greenwich.</summary>
    public static TimeZoneInfo Fixed(double hours) =>
        TimeZoneInfo.CreateCustomTimeZone($"{hours}", TimeSpan.FromHours(hours), null, null);

    /// <summary>Moves the first day of every zone so that today is this day of its calendar.</summary>
    public int? ZoneDay { get; init; }

    /// <summary>How players confirm their orders.</summary>
    public PayRoute Pay { get; init; }

    /// <summary>Clients show the plain windows that are meant for a store's reviewers.</summary>
    public bool Review { get; init; }

    /// <summary>Clients have the older chat screen in place of the chat window.</summary>
    public bool OldChat { get; init; }

    /// <summary>A player's first three orders go through the publisher, and are small ones.</summary>
    public bool IsApplePayLimit { get; init; }

    /// <summary>The same seed gives the same drops; without one every run differs.</summary>
    public int? Seed { get; init; }

    /// <summary>Off, the carnival, the limited general and the notice of events never open by themselves.</summary>
    public bool AnnouncesEvents { get; init; } = true;

    /// <summary>For <see cref="Realm.Language"/>, from now on. Without it realms keep theirs, and new ones get the keeper's.</summary>
    public string? Language { get; init; }

    /// <summary>Of whoever runs the server and reads what it logs; the other one if not given.</summary>
    public string KeeperLanguage
    {
        get => field ?? Language ?? "zh-hans";
        init;
    }

    /// <summary>Work that one guess at a password costs; tests take less.</summary>
    public int PasswordRounds { get; init; } = 600_000;
    public Action<string> Log { get; init; } = Console.Error.WriteLine;

    /// <summary>Words for him.</summary>
    internal string Say(string chinese, string english) => SystemLanguage.Say(KeeperLanguage, chinese, english);
}
