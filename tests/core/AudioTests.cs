/*
 * Checks which pieces of music sound, and how loudly, while game time is moved on by hand. The
 * constructor builds an AudioManager on a bare scene object and keeps the sources below it; tests
 * give it orders, let Seconds run frames, and compare the Playing text. Fades and queued changes
 * advance only with these frames, so a check made directly after an order sees its immediate
 * effect alone.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class AudioTests : IDisposable
{
    private readonly GameData data = new();
    private readonly AudioManager audio;
    private readonly List<AudioSource> sources;

    public AudioTests()
    {
        AssetSource.Open();
        var start = new SceneObject("start");
        start.Add<ObjectCache>();
        audio = start.Add<AudioManager>();
        bool loaded = false;
        // The callback must have run before InitAudios returns, as no frame is run in between. The
        // sources are collected only after that.
        audio.InitAudios(() => loaded = true);
        Assert.True(loaded);
        sources = start.GetBelow<AudioSource>();
    }

    public void Dispose()
    {
        Assets.Clear();
        data.Dispose();
    }

    /// <summary>
    /// Gives "name:volume" for each sounding source, joined by blanks, and an empty text in
    /// silence. The order is that of the sources, not of the orders given, so tests with two pieces
    /// sort it first.
    /// </summary>
    private string Playing => string.Join(" ", sources.Where(s => s.Playing).Select(s => $"{s.Clip!.Name}:{s.Volume:0.0}"));

    /// <summary>
    /// Thirty frames count as one second; 0.5 runs 15 of them.
    /// </summary>
    private static void Seconds(float seconds)
    {
        for (int i = 0; i < seconds * 30; i++)
            World.Frame();
    }

    [Fact]
    public void Music_fades_over_and_stops_with_its_switch()
    {
        audio.PlayBg("music_login", true, 0, 1);
        Assert.Equal("music_login:1.0", Playing);
        audio.PlayBg("music_main", true, 2, 0.4f);
        Seconds(1);
        // Halfway through the two seconds the old piece has fallen from 1 to 0.5 and the new one
        // has risen to half of its 0.4.
        Assert.Equal(["music_login:0.5", "music_main:0.2"], Playing.Split(' ').Order());
        // Waits for the first change to end.
        audio.PlayBg("music_boss", true, 1, 1);
        Seconds(1.1f);
        Assert.Equal(["music_boss", "music_main"], Playing.Split(' ').Select(p => p.Split(':')[0]).Order());
        Seconds(1);
        Assert.Equal("music_boss:1.0", Playing);
        audio.PlayBg("music_main", true, 2, 1);
        Seconds(0.5f);
        audio.MusicEnabled = false;
        Seconds(0.1f);
        Assert.Equal("", Playing);
        // While the switch is off, a new order must stay silent too.
        audio.PlayBg("music_main", true, 0, 1);
        Assert.Equal("", Playing);
    }

    [Fact]
    public void A_piece_that_ends_is_heard_from_its_first_note_on()
    {
        audio.PlayBg("music_boss", true, 0, 0.8f);
        audio.PlayBg("music_win", false, 2, 1);
        Seconds(1);
        // A piece that does not loop starts at full volume, or its opening would be lost in the
        // fade. Only the old one fades, from 0.8 to 0.4 at half time.
        Assert.Equal(["music_boss:0.4", "music_win:1.0"], Playing.Split(' ').Order());
        Seconds(1.1f);
        Assert.Equal("music_win:1.0", Playing);
    }

    [Fact]
    public void Music_that_comes_up_does_not_begin_again()
    {
        audio.PlayBg("music_login", true, 2, 1);
        audio.PlayBg("music_login", true, 2, 1);
        // Had the second order queued a change of its own behind the first, that would still be
        // under way after three seconds.
        Seconds(3);
        Assert.Equal("music_login:1.0", Playing);
    }

    [Fact]
    public void A_fight_begins_with_other_music_than_the_last_and_the_citys_goes_on()
    {
        // Throws unless exactly one source sounds. Called right after PlayBattleMusic, it also
        // shows that the previous music is cut at once.
        AudioSource Music() => sources.Single(s => s.Playing);
        audio.PlayMainMusic();
        Seconds(30);
        List<(string, int)> beginnings = [];
        for (int fight = 0; fight < 8; fight++)
        {
            audio.PlayBattleMusic();
            beginnings.Add((Music().Clip!.Name, (int)Music().Seconds));
            Seconds(3);
        }
        // Name and starting second are compared together, so one piece may serve several fights if
        // it begins elsewhere.
        Assert.Equal(8, beginnings.Distinct().Count());
        Assert.All(beginnings, beginning => Assert.StartsWith("music_boss", beginning.Item1));
        audio.PlayOutcome(isWin: true);
        Seconds(3);
        Assert.StartsWith("music_win", Music().Clip!.Name);
        // Nobody reads his spoils in silence.
        Seconds(10);
        Assert.Equal("music_main", Music().Clip!.Name);
        // The city's piece was left at 30 seconds and must resume there, not at its beginning.
        Assert.InRange(Music().Seconds, 30, 40);
        Seconds(120);
        Assert.Equal("music_main_garden", Music().Clip!.Name);
    }

    [Fact]
    public void A_piece_of_the_citys_music_follows_the_other_from_its_first_note_on()
    {
        audio.PlayMainMusic();
        Seconds(130);
        HashSet<string> heard = [];
        for (int i = 0; i < 5 * 30; i++)
        {
            World.Frame();
            heard.Add(Playing);
        }
        // The change falls between 130 and 135 seconds. Frames of silence are passed over, but an
        // overlap or a fade would add a further entry.
        Assert.Equal(["music_main:1.0", "music_main_garden:1.0"], heard.Where(playing => playing != ""));
    }

    [Fact]
    public void The_citys_music_goes_on_when_the_field_is_left()
    {
        audio.PlayBattleMusic();
        Seconds(3);
        audio.HaltBattle();
        Seconds(0.1f);
        Assert.Equal("", Playing);
        audio.PlayMainMusic();
        Seconds(1);
        audio.HaltBattle();
        // HaltBattle must leave the city's music alone, and the repeated order must not restart
        // its rise, which is complete 2.1 seconds after the first.
        audio.PlayMainMusic();
        Seconds(1.1f);
        Assert.Equal("music_main:1.0", Playing);
        audio.HaltBattle();
        Assert.Equal("music_main:1.0", Playing);
    }

    [Theory]
    [InlineData(1, null, "music_main")]
    [InlineData(3, null, "music_main")]
    [InlineData(1, "music_login", "music_login")]
    [InlineData(3, "music_login", "music_login")]
    public void An_outcome_that_is_closed_early_leads_to_the_next_windows_music_or_the_citys(
        int seconds,
        string? next,
        string last
    )
    {
        audio.PlayBattleMusic();
        Seconds(3);
        audio.PlayOutcome(isWin: false);
        Seconds(seconds);
        audio.HaltBattle();
        if (next != null)
            audio.PlayBg(next, true, 2, 1);
        HashSet<string> heard = [];
        for (int i = 0; i < 14 * 30; i++)
        {
            World.Frame();
            heard.UnionWith(sources.Where(s => s.Playing).Select(s => s.Clip!.Name));
        }
        Assert.Equal(last + ":1.0", Playing);
        // Names are gathered frame by frame, because the city's music must not come up even
        // briefly when another window's music is due.
        Assert.Equal([last], heard.Where(name => name is "music_main" or "music_login"));
    }

    [Fact]
    public void Missing_music_changes_nothing()
    {
        audio.PlayBg("music_login", true, 0, 1);
        audio.PlayBg("music_nobody_wrote", true, 0, 1);
        Seconds(0.1f);
        Assert.Equal("music_login:1.0", Playing);
    }
}
