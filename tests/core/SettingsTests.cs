/*
 * Checks how settings pass through LocalPrefs and LocalPlayerData into StoredSettings.Current and
 * on to settings.json in the player folder. The tests reopen the store in the middle to play a
 * restart or a second running game, and spoil files or records to see what is read then. The
 * store, the current user and the log are static, so the order of steps within a test matters.
 * Each test has a GameData of its own, which is disposed at the end.
 */
using System.Runtime.Versioning;
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class SettingsTests : IDisposable
{
    private readonly GameData data = new();

    public void Dispose() => data.Dispose();

    /// <summary>
    /// Hides System.IO.File inside this class, which is why calls to that type are written with
    /// their namespace.
    /// </summary>
    private string File => Path.Combine(data.Player, "settings.json");

    private static void Restart()
    {
        // Saving comes before reopening, so that what a test reads afterwards has been through the
        // file.
        StoredSettings.Current.Save();
        StoredSettings.Reopen();
    }

    [Fact]
    public void Values_come_back_after_a_restart_in_the_kind_they_were_stored()
    {
        LocalPrefs.SetInt("i", 5);
        LocalPrefs.SetFloat("f", 0.1f);
        LocalPrefs.SetString("s", "赵云\n");
        LocalPrefs.SetBool("b", true);
        LocalPrefs.SetInt("two", 2);
        LocalPrefs.SetObj("o", new List<int> { 1, 2 });
        Restart();
        Assert.Equal((5, 0.1f, "赵云\n"), (LocalPrefs.GetInt("i", 7), LocalPrefs.GetFloat("f"), LocalPrefs.GetString("s")));
        Assert.True(LocalPrefs.GetBool("b"));
        // The stored 2 reads as false. Were it treated as missing, the default true would come
        // back.
        Assert.False(LocalPrefs.GetBool("two", true));
        Assert.True(LocalPrefs.GetObj<List<int>>("o", out var list));
        Assert.Equal([1, 2], list!);
        // A value of another kind counts as missing: a string read as a number, or a number read
        // as a string, gives the default.
        Assert.Equal(7, LocalPrefs.GetInt("s", 7));
        Assert.Equal("no", LocalPrefs.GetString("i", "no"));
    }

    [Fact]
    public void Two_running_games_keep_each_others_settings()
    {
        LocalPrefs.SetInt("ours", 1);
        LocalPrefs.SetInt("gone", 1);
        LocalPrefs.SaveToDisk();
        // Keeps the first game's store, with "ours" and "gone" loaded, while Reopen gives the
        // second game a store of its own.
        var first = StoredSettings.Current;
        StoredSettings.Reopen();
        LocalPrefs.SetInt("theirs", 2);
        LocalPrefs.DeleteKey("gone");
        LocalPrefs.SaveToDisk();
        // The first store still holds "gone" and knows nothing of "theirs". Its save must add
        // "more" to what the file holds now instead of writing its old view over it, hence 1, 2
        // and 0 for the deleted key.
        first.Set("more", 3);
        first.Save();
        StoredSettings.Reopen();
        Assert.Equal((1, 2, 0), (LocalPrefs.GetInt("ours"), LocalPrefs.GetInt("theirs"), LocalPrefs.GetInt("gone")));
        Assert.Equal(3, StoredSettings.Current.GetInt("more"));
    }

    /// <summary>
    /// A value k is stored along with k_encryption_check and k_used_key, and losing either makes it
    /// unreadable. GetInt gives 0 for a missing number, the same as for key number 0, so the value
    /// is stored again until another number is used.
    /// </summary>
    [Theory]
    [InlineData("k_encryption_check")]
    [InlineData("k_used_key")]
    public void A_value_without_its_record_reads_as_the_default(string record)
    {
        // Under its first key a value keeps its record when the number of the key is lost.
        do LocalPrefs.SetInt("k", 5);
        while (StoredSettings.Current.GetInt("k_used_key") == 0);
        StoredSettings.Current.Delete(record);
        Assert.Equal(7, LocalPrefs.GetInt("k", 7));
        StoredSettings.Current.Set("k_used_key", 3);
        Assert.Equal(7, LocalPrefs.GetInt("k", 7));
        LocalPrefs.DeleteKey("k");
        StoredSettings.Current.Save();
        // DeleteKey has to remove the companion records too, even when one of them is already
        // missing, or the file would not be empty.
        Assert.Equal("{}", System.IO.File.ReadAllText(File));
    }

    [Fact]
    public void Each_user_and_zone_has_settings_of_its_own()
    {
        LocalPlayerData.SetCurrentUser("u");
        LocalPlayerData.SetInt("k", 1);
        LocalPlayerData.CurrentZoneName = "z";
        Assert.Equal("u_z_k", LocalPlayerData.GetKey("k"));
        // The zone is part of the key, so the 1 stored before the zone was set does not show here,
        // and the default comes back.
        Assert.Equal(9, LocalPlayerData.GetInt("k", 9));
        LocalPlayerData.SetInt("k", 2);
        StoredSettings.Current.Delete("u_z_k_encryption_check");
        // A value that is there but has lost its check reads as 0, not as the default 9 that a key
        // never stored gives.
        Assert.Equal(0, LocalPlayerData.GetInt("k", 9));
        LocalPlayerData.CurrentZoneName = "";
        Assert.Equal(1, LocalPlayerData.GetInt("k", 9));
        Restart();
        // The name of the user is itself among the stored settings, so it survives the restart.
        Assert.True(LocalPlayerData.LoadCurrentUser());
        Assert.Equal("u", LocalPlayerData.CurrentUserName);
    }

    [Fact]
    public void An_identity_that_an_older_game_kept_among_the_settings_is_the_one_that_counts()
    {
        string id = new('a', 32);
        // Shows that the device has another identity at first, so the later match can't come about
        // by chance.
        Assert.NotEqual(id, Device.Identifier);
        LocalPrefs.SetString("UDID", id);
        LocalPrefs.SaveToDisk();
        // Setting up the folders again makes the device take over the stored id. After the next
        // save that id no longer appears in the text of the settings file.
        GameFolders.Use(null, data.Player, new("http://127.0.0.1:8080/"));
        Assert.Equal(id, Device.Identifier);
        LocalPrefs.SaveToDisk();
        Assert.DoesNotContain(id, System.IO.File.ReadAllText(File));
    }

    /// <summary>Some programs start others with a folder of their own for what is kept.</summary>
    [Theory]
    [InlineData(false, false, "here")]
    [InlineData(false, true, "usual")]
    [InlineData(true, true, "here")]
    public void A_game_in_the_usual_folder_is_found_from_everywhere(bool here, bool usual, string played)
    {
        // Combining a path with an empty name gives the path itself, so both folders are created
        // either way and differ just in whether they hold a BannersOfHan folder.
        foreach (var (folder, holds) in (ReadOnlySpan<(string, bool)>)[("here", here), ("usual", usual)])
            Directory.CreateDirectory(Path.Combine(data.Player, folder, holds ? "BannersOfHan" : ""));
        // The usual folder wins when it holds a game and the first one does not. With a game in
        // both or in neither, the first is taken.
        string chosen = GameFolders.Choose(Path.Combine(data.Player, "here"), Path.Combine(data.Player, "usual"));
        Assert.Equal(Path.Combine(data.Player, played, "BannersOfHan"), chosen);
    }

    [Fact]
    [SupportedOSPlatform("linux")]
    public void Nobody_else_looks_into_the_players_folder()
    {
        // Three bits each for owner, group and others: 755 in octal for Open, 700 for Closed.
        const UnixFileMode Open = (UnixFileMode)0b111_101_101,
            Closed = (UnixFileMode)0b111_000_000;
        Directory.CreateDirectory(data.Player, Open);
        // The mode given to CreateDirectory is narrowed by the umask and has no effect on a folder
        // that exists, so it is set once more.
        System.IO.File.SetUnixFileMode(data.Player, Open);
        GameFolders.ClosePlayer();
        Assert.Equal(Closed, System.IO.File.GetUnixFileMode(data.Player));
        // One that is meant for everybody, such as /tmp, stays as it is.
        System.IO.File.SetUnixFileMode(data.Player, Open | UnixFileMode.StickyBit);
        GameFolders.ClosePlayer();
        Assert.Equal(Open | UnixFileMode.StickyBit, System.IO.File.GetUnixFileMode(data.Player));
    }

    [Fact]
    public void A_secret_is_unreadable_in_the_file_and_without_the_device()
    {
        LocalPlayerData.SetCurrentUser("u");
        LocalPlayerData.SetString("Password", "digest");
        Assert.Equal("digest", LocalPlayerData.GetSecret("Password"));
        Restart();
        Assert.DoesNotContain("digest", System.IO.File.ReadAllText(File));
        Assert.Equal("digest", LocalPlayerData.GetSecret("Password"));
        // The secret depends on a key in a file of its own. Once that file is gone, the answer is
        // an empty string, not an exception.
        System.IO.File.Delete(Path.Combine(data.Player, "device.key"));
        Assert.Equal("", LocalPlayerData.GetSecret("Password"));
    }

    [Fact]
    public void A_change_is_written_soon_and_a_crash_while_writing_loses_no_older_one()
    {
        LocalPrefs.SetInt("k", 5);
        // Nobody calls Save here: the change has to reach the disk by itself within ten seconds,
        // or SpinUntil returns false.
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File), 10_000));
        // Looks like a crash halfway through writing. Reopening must still read the whole
        // settings.json, and the next save must cope with the leftover file.
        System.IO.File.WriteAllText(File + ".new", "{\"k\":");
        StoredSettings.Reopen();
        Assert.Equal(5, LocalPrefs.GetInt("k"));
        LocalPrefs.SetInt("k", 6);
        Restart();
        Assert.Equal(6, LocalPrefs.GetInt("k"));
    }

    [Fact]
    public void Damaged_settings_start_anew_and_are_kept_aside()
    {
        Directory.CreateDirectory(data.Player);
        System.IO.File.WriteAllText(File, "{\"k\":");
        string? told = null;
        void Note(Log.Level level, string text) => told = text;
        Log.Written += Note;
        // This read opens the broken file, so the listener has to be in place before it.
        Assert.Equal(7, LocalPrefs.GetInt("k", 7));
        Log.Written -= Note;
        // The message names the file first, and the broken text is kept beside it under another
        // ending.
        Assert.StartsWith(File, told);
        Assert.True(System.IO.File.Exists(File + ".damaged"));
    }
}
