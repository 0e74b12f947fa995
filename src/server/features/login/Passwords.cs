using System.Security.Cryptography;
using System.Text;

namespace Banners.Server;

/// <summary>
/// The client sends a digest of the password. Whoever has that digest can log in, so it is kept like a password itself:
/// only a slow hash of it is stored.
/// </summary>
public sealed class Passwords(TimeProvider clock, int rounds)
{
    private const int GuessesPerMinute = 5;
    private static readonly TimeSpan Minute = TimeSpan.FromMinutes(1);
    private readonly Dictionary<(long Account, string Guesser), List<DateTimeOffset>> _guesses = [];

    /// <summary>Null unless it is the Base64 text of 32 hexadecimal digits.</summary>
    public static string? Read(byte[] sent)
    {
        Span<byte> digest = stackalloc byte[32];
        return
            Convert.TryFromBase64String(Encoding.UTF8.GetString(sent), digest, out int length)
            && length == 32
            && digest.IndexOfAnyExcept("0123456789abcdef"u8) < 0
            ? Encoding.ASCII.GetString(digest)
            : null;
    }

    public static byte[] Write(string digest) => Encoding.UTF8.GetBytes(Convert.ToBase64String(Encoding.UTF8.GetBytes(digest)));

    /// <summary>Slow on purpose: call it beside other requests, not between them.</summary>
    public void Set(Account account, string digest)
    {
        account.Salt = RandomNumberGenerator.GetBytes(16);
        account.Rounds = rounds;
        account.Hash = Hash(digest, account);
        account.Token = null;
    }

    /// <param name="guesser">Each has guesses of his own, so that those of others don't keep him out. "" for all who are not known.</param>
    /// <param name="orToken">The word of the account's device will do: it opens the account, but changes nothing about it.</param>
    /// <exception cref="GameError">There were too many wrong guesses: this one has not been looked at.</exception>
    public bool Fits(Account account, string? digest, string guesser, bool orToken)
    {
        if (digest == null)
            return false;
        var now = clock.GetUtcNow();
        var guesses = CountGuess((account.Id, guesser), now);
        bool fits =
            (orToken && account.Token != null && CryptographicOperations.FixedTimeEquals(account.Token, Token(digest)))
            || (account.Hash != null && CryptographicOperations.FixedTimeEquals(account.Hash, Hash(digest, account)));
        if (fits)
            lock (_guesses)
                guesses.Remove(now);
        return fits;
    }

    /// <summary>A guess counts as wrong until it has proved right, or many at once would all pass the limit.</summary>
    private List<DateTimeOffset> CountGuess((long, string) guesser, DateTimeOffset now)
    {
        lock (_guesses)
        {
            if (!_guesses.TryGetValue(guesser, out var guesses))
                _guesses[guesser] = guesses = [];
            guesses.RemoveAll(time => now - time >= Minute);
            Call.Require(guesses.Count < GuessesPerMinute, GameError.TooManyGuesses);
            guesses.Add(now);
            return guesses;
        }
    }

    /// <summary>Random already, so a fast hash will do.</summary>
    public static byte[] Token(string digest) => SHA256.HashData(Encoding.ASCII.GetBytes(digest));

    private static byte[] Hash(string digest, Account account) =>
        Rfc2898DeriveBytes.Pbkdf2(digest, account.Salt!, account.Rounds, HashAlgorithmName.SHA256, 32);
}
