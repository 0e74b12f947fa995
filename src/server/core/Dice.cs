using System.Security.Cryptography;
using System.Text;

namespace Banners.Server;

/// <summary>
/// Where chance comes from. Without a seed nobody can foresee or repeat a throw. With one, each request of each player has dice of
/// its own for the day: what one feature throws leaves the luck of all others as it was.
/// </summary>
internal sealed class Dice(int? seed)
{
    /// <summary>Kept, since setting one up costs more than using it, and a month away takes thousands of seeds.</summary>
    private readonly IncrementalHash _hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    private readonly Random _unforeseen = new();
    private readonly Dictionary<string, Random> _ofToday = [];
    private int _today;

    public Random For(long? account, string request, int day)
    {
        if (seed == null)
            return _unforeseen;
        if (day != _today)
            _ofToday.Clear();
        _today = day;
        string whose = $"{seed}/{account}/{request}/{day}";
        if (!_ofToday.TryGetValue(whose, out var dice))
            _ofToday[whose] = dice = Fixed(whose);
        return dice;
    }

    /// <summary>These fall the same way for the same words.</summary>
    public Random Fixed(string words)
    {
        _hash.AppendData(Encoding.UTF8.GetBytes(words));
        return new(BitConverter.ToInt32(_hash.GetHashAndReset()));
    }
}
