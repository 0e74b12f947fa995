namespace Banners.Server;

/// <summary>
/// Ends a request with a code in place of a reply. The client then drops what it knows and loads everything again,
/// so a refusal that a player can run into belongs into the reply's own status.
/// </summary>
public sealed class GameError(int code) : Exception($"Refused with code {code}.")
{
    public const int UsedElsewhere = 902,
        AccountMissing = 903,
        ZoneMissing = 904,
        NoFirstChoice = 905,
        NotOffered = 906,
        Unreadable = 908,
        NoSuchLevel = 915,
        SessionLost = 921,
        UnknownRequest = 922,
        Fault = 923,
        CannotUse = 925,
        NoStamina = 926,
        NoItem = 928,
        Locked = 929,
        NoAttempts = 930,
        NameTaken = 931,
        WrongPassword = 933,
        SaveUnusable = 936,
        DiskFull = 937,
        TooManyGuesses = 938,
        OutOfReach = 939;

    /// <summary>The first byte of a reply: 0 is a record, anything else one of these codes.</summary>
    public byte Status => (byte)(code - 899);
}
