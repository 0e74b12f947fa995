using Banners.Client;
using Banners.Engine;

namespace Banners.Bench;

/// <summary>The music of an hour of play: a fight, its spoils, a look round the city, and the next fight.</summary>
internal sealed class MusicHour
{
    private const int SecondsOfSpoils = 8,
        SecondsInCity = 6;
    private const float Audible = 0.1f;

    private readonly Dictionary<(string Piece, int Second), int> times = [];
    private readonly List<bool> strongEnds = [];
    private readonly Dictionary<int, int> lastSecond = [];

    /// <param name="fights">How long fights last; one follows the other, over and over.</param>
    public MusicHour(IReadOnlyList<double> fights)
    {
        var audio = AudioManager.instance;
        float end = Clock.Real + 3600;
        for (int i = 0; Clock.Real < end; i++)
        {
            audio.PlayBattleMusic();
            Listen(fights[i % fights.Count]);
            strongEnds.Add(IsStrong(AudioSource.Heard.First()));
            audio.PlayOutcome(isWin: true);
            Listen(SecondsOfSpoils);
            audio.HaltAll();
            audio.PlayMainMusic();
            Listen(SecondsInCity);
        }
    }

    /// <summary>How often the same second of music is heard.</summary>
    public int MostRepeated => times.Values.Max();

    /// <summary>Percent of the fights that end while the music is as loud as it is on the whole, or louder.</summary>
    public double StrongEnds => strongEnds.Average(strong => strong ? 100 : 0);

    private void Listen(double seconds)
    {
        for (int i = 0; i < seconds / Clock.Step; i++)
        {
            Game.ProvingGround.Step();
            foreach (var now in AudioSource.Heard)
            {
                int second = (int)(now.Seconds % now.Sound.Length);
                if (now.Volume < Audible || lastSecond.GetValueOrDefault(now.Number, -1) == second)
                    continue;
                lastSecond[now.Number] = second;
                times[(now.Sound.Name, second)] = times.GetValueOrDefault((now.Sound.Name, second)) + 1;
            }
        }
    }

    private static bool IsStrong(AudioSource.Audible music)
    {
        const int seconds = 4;
        var hearing = Hearing.Of(music.Sound.Name);
        int start = (int)(music.Seconds % music.Sound.Length - seconds) * Hearing.Rate;
        return Hearing.Loudness(hearing.Weighted, Math.Max(0, start), seconds * Hearing.Rate) >= hearing.Mean - 1;
    }
}
