/*
 * Checks how ObjectCache loads assets by group, lends out pooled objects and drops what no group
 * holds any more. The constructor writes ten small layouts and a text into a temporary folder and
 * registers it; tests load from there and then create, recycle or clear. Errors that the cache
 * logs are gathered through the static Log.Written event, so tests can check the messages. Long
 * loads are spread over frames and need World.Frame to finish.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class ObjectCacheTests : IDisposable
{
    private sealed class Decoration : DecorateBehaviour;

    private readonly GameData data = new();
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;
    private readonly ObjectCache cache = new SceneObject("start").Add<ObjectCache>();
    private readonly List<string> errors = [];

    public ObjectCacheTests()
    {
        for (int i = 0; i < 10; i++)
            File.WriteAllText(
                Path.Combine(folder, $"thing{i}.xml"),
                "<cell size=\"9 9\"><panel name=\"hidden\" hidden=\"yes\"/></cell>"
            );
        File.WriteAllText(Path.Combine(folder, "words.txt"), "hello");
        Assets.AddFolder(folder);
        Log.Written += Note;
    }

    public void Dispose()
    {
        // The event is static, so a handler left behind would keep this instance alive and
        // collecting.
        Log.Written -= Note;
        Assets.Clear();
        Directory.Delete(folder, true);
        data.Dispose();
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            errors.Add(text);
    }

    private void Load(string group, params string[] names) => cache.CacheAssets(false, group, null, null, names);

    /// <summary>
    /// Asks without the pool and destroys the object at once, so that the question leaves nothing
    /// behind. A missing asset also adds an error to the list.
    /// </summary>
    private bool Has(string name)
    {
        var o = cache.CreateObject(name, false);
        o?.Destroy();
        return o != null;
    }

    [Fact]
    public void An_asset_stays_while_a_group_holds_it_or_for_good()
    {
        Load("a", "thing0", "thing1");
        Load("b", "thing0");
        cache.CacheAssets(true, "a", null, null, "thing2");
        // A later load for an ordinary group must not take away that the asset is permanent;
        // clearing c below leaves it in place.
        Load("c", "thing2");
        cache.CacheAssets(null, null, "thing3");
        cache.ClearGroup("a");
        // Only thing1 was held by a alone. thing0 is still held by b, thing2 is permanent and
        // thing3 was loaded without a group.
        Assert.Equal((true, false, true, true), (Has("thing0"), Has("thing1"), Has("thing2"), Has("thing3")));
        cache.ClearGroup("b");
        cache.ClearGroup("c");
        Assert.Equal((false, true), (Has("thing0"), Has("thing2")));
        // The group is unknown, which does no harm. The flag drops permanent assets whatever group
        // they were loaded for.
        cache.ClearGroup("none", withPermanent: true);
        Assert.False(Has("thing2"));
    }

    [Fact]
    public void Objects_come_back_as_they_were_made()
    {
        Load("a", "thing0");
        var first = cache.CreateObject("thing0", true)!;
        first.LocalScale = new(3);
        var parent = new SceneObject("parent");
        first.SetParent(parent);
        DecorateBehaviour.Decorate<Decoration>(first.Children[0]);
        var second = cache.CreateObject("thing0", true)!;
        // The pool hands out the object returned last, so first must come out before second.
        cache.Recycle(second);
        cache.Recycle(first);
        // Recycling twice must not store the object twice. Otherwise the last CreateObject here
        // would hand out first again, while it is already in use.
        cache.Recycle(first);
        Assert.False(first.Active);
        var again = cache.CreateObject("thing0", true)!;
        Assert.Same(first, again);
        Assert.Null(again.Parent);
        Assert.Equal(1, again.LocalScale.X);
        Assert.True(again.Active && again.Children[0].Active);
        Assert.Empty(again.GetBelow<Decoration>());
        Assert.Same(second, cache.CreateObject("thing0", true));
    }

    [Fact]
    public void An_object_outlives_its_asset_until_it_is_recycled()
    {
        Load("a", "thing0");
        cache.WarmupPool("thing0", 3);
        var o = cache.CreateObject("thing0", true)!;
        var waiting = World.Roots.Where(r => r.Name == "thing0" && r != o).ToList();
        // Three were made ahead and CreateObject took one of them.
        Assert.Equal(2, waiting.Count);
        // Waiting objects go at once, but the one in use stays. As its asset is gone, recycling
        // destroys it instead of pooling it.
        cache.ClearGroup("a");
        Assert.All(waiting, w => Assert.False(w.Exists));
        Assert.True(o.Active);
        cache.Recycle(o);
        Assert.False(o.Exists);
        Assert.Null(cache.CreateObject("thing0", true));
        Assert.Equal("Object thing0 is not found.", errors[^1]);
    }

    /// <summary>
    /// Nine assets load within the call itself, while ten make the loader wait for at least four
    /// frames.
    /// </summary>
    [Theory]
    [InlineData(9, 0)]
    [InlineData(10, 4)]
    public void Long_lists_give_the_screen_a_frame_now_and_then(int count, int frames)
    {
        var told = new List<float>();
        bool finished = false;
        cache.CacheAssets(false, "a", told.Add, () => finished = true, [.. Enumerable.Range(0, count).Select(i => $"thing{i}")]);
        int waited = 0;
        for (; !finished && waited < 50; waited++)
            World.Frame();
        // A slow machine may need more of them.
        Assert.InRange(waited, frames, 49);
        // Each asset reports once and a closing report follows. Progress starts at 0.4 and the
        // assets share the other 0.6, so the first of ten reports 0.46. The last asset already
        // reaches 1, hence two ones at the end.
        Assert.Equal(count + 1, told.Count);
        Assert.Equal(0.4f + 0.6f / count, told[0], 1e-5);
        Assert.Equal([1, 1], told[^2..]);
    }

    [Fact]
    public void What_is_missing_is_reported_and_the_rest_is_loaded()
    {
        bool finished = false;
        cache.CacheAssets(false, "a", null, () => finished = true, "nothing", "", "words");
        // No frame has run: a short list finishes inside the call even though two of its names
        // failed.
        Assert.True(finished);
        Assert.Equal(
            ["asset nothing is not found in disk. nothing to load.", "assetName  is null !"],
            errors.Where(e => e.StartsWith("asset"))
        );
        Assert.Equal("hello", cache.SharedTextAsset("words"));
        // A text asked for as a material gives null, but as an animation clip it throws, so
        // callers cannot treat the two alike.
        Assert.Null(cache.SharedMaterial("words"));
        Assert.Throws<InvalidCastException>(() => cache.SharedAnimationClip("words"));
    }
}
