/*
 * Plays effects through FXManager, both directly and through the UI3DFX holder, and checks when
 * they end and who is told. The constructor loads one effect into an ObjectCache and puts the
 * manager's PlayLocal into the static SysDelegate hook. The tests then change a condition, run
 * some frames and compare the counter that Finish raises. Frames are needed because endings and
 * the holder's requests only take effect while the world runs.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class EffectTests : IDisposable
{
    private readonly GameData data = new();
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;
    private readonly SceneObject parent = new("parent") { Position = new(1, 2, 3), Layer = 5 };
    private readonly FXManager manager;
    private int finished;

    public EffectTests()
    {
        // Without particles an effect lasts until somebody ends it.
        File.WriteAllText(Path.Combine(folder, "fx_a.xml"), "<cell size=\"1 1\"/>");
        // The folder has to be known before CacheAssets looks for fx_a in it.
        Assets.AddFolder(folder);
        var start = new SceneObject("start");
        start.Add<ObjectCache>().CacheAssets(null, null, "fx_a");
        manager = start.Add<FXManager>();
        SysDelegate.playLocalFx = manager.PlayLocal;
    }

    public void Dispose()
    {
        // The hook is static and would otherwise keep this test's manager for the tests that
        // follow.
        SysDelegate.playLocalFx = null;
        Assets.Clear();
        Directory.Delete(folder, true);
        data.Dispose();
    }

    private void Finish() => finished++;

    private static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            World.Frame();
    }

    [Fact]
    public void An_effect_ends_when_told_when_switched_off_and_silently_when_all_are_halted()
    {
        // The lambda below captures the variable itself, so setting it to true later ends the
        // effect that is already playing.
        bool halt = false;
        var told = manager.PlayLocal("fx_a", parent, () => halt, Finish)!;
        var off = manager.PlayWorld("fx_a", new(7, 0, 0), null, Finish)!;
        var halted = manager.PlayWorld("fx_a", default, null, Finish)!;
        Assert.Equal((new(1, 2, 3), new(7, 0, 0)), (told.Position, off.Position));
        Frames(3);
        Assert.Equal(0, finished);
        halt = true;
        off.ActiveSelf = false;
        Frames(1);
        // One call came from the effect whose condition turned true and one from the effect that
        // was switched off. The third is still playing.
        Assert.Equal(2, finished);
        Assert.False(told.Exists || off.Exists);
        manager.HaltAll();
        Frames(1);
        Assert.False(halted.Exists);
        Assert.Equal(2, finished);
    }

    [Fact]
    public void An_effect_that_must_not_double_plays_once_a_parent_and_while_that_is_off()
    {
        var first = manager.PlayLocalNoPreempt("fx_a", parent, null, Finish)!;
        Assert.Null(manager.PlayLocalNoPreempt("fx_a", parent, null, Finish));
        // Switching off the parent leaves the effect's own ActiveSelf true, so it does not count
        // as ended. Switching off the effect itself, further down, does.
        parent.ActiveSelf = false;
        Frames(2);
        Assert.True(first.Exists);
        parent.ActiveSelf = true;
        first.ActiveSelf = false;
        Frames(1);
        Assert.Equal(1, finished);
        Assert.NotNull(manager.PlayLocalNoPreempt("fx_a", parent, null, Finish));
    }

    private UI3DFX Holder(string fx)
    {
        var holder = parent.Add<UI3DFX>();
        holder.setFxName(fx);
        return holder;
    }

    [Fact]
    public void A_holder_plays_from_the_next_frame_and_once_at_a_time()
    {
        var holder = Holder("fx_a");
        holder.Play(Finish);
        // The second request is dropped while the first is pending, so Finish is counted once at
        // the end and not twice.
        holder.Play(Finish);
        Assert.Empty(parent.Children);
        Frames(2);
        // The effect takes over layer 5 from the parent.
        Assert.Equal(5, Assert.Single(parent.Children).Layer);
        holder.Stop();
        Frames(2);
        Assert.Equal(1, finished);
        Assert.Empty(parent.Children);
        Assert.False(holder.IsPlaying);
    }

    [Fact]
    public void Stop_and_play_in_one_frame_start_the_effect_anew()
    {
        var holder = Holder("fx_a");
        holder.Play(Finish);
        Frames(2);
        var old = parent.Children[0];
        // Both requests fall between two frames and neither may swallow the other: the old effect
        // ends and reports once, then a new object takes its place.
        holder.Stop();
        holder.Play(Finish);
        Frames(3);
        Assert.Equal(1, finished);
        Assert.False(old.Exists);
        Assert.Single(parent.Children);
        // Halting everything tells nobody: the holder waits to be stopped.
        manager.HaltAll();
        // The holder still believes that it is playing, as HaltAll did not call back. This Play is
        // therefore ignored until Stop has cleared that state.
        holder.Play(Finish);
        Frames(2);
        Assert.Empty(parent.Children);
        holder.Stop();
        holder.Play(Finish);
        Frames(2);
        Assert.Single(parent.Children);
    }

    [Fact]
    public void A_missing_effect_counts_as_ended()
    {
        // Nothing can be created for this name, yet the callback must come, or a caller waiting
        // for the end would wait forever.
        var holder = Holder("fx_nobody_made");
        holder.Play(Finish);
        Frames(2);
        Assert.Equal(1, finished);
        Assert.False(holder.IsPlaying);
    }
}
