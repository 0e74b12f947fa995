/*
 * Checks the order in which MsgCenter calls subscribers and what happens when they subscribe,
 * unsubscribe or die. Say builds callbacks that write their name into the shared list and may
 * change the subscriptions while a broadcast runs. Listener is a component, so its callbacks
 * belong to a scene object that can be destroyed.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class MessageTests : IDisposable
{
    private sealed class Listener : Component
    {
        public List<string> Heard = [];

        public void Hear(object? info) => Heard.Add(Object.Name);
    }

    private readonly MsgCenter center = new SceneObject("start").Add<MsgCenter>();
    private readonly List<string> heard = [];

    public void Dispose() => World.Reset();

    private Action<object?> Say(string name, Action? also = null) =>
        _ =>
        {
            heard.Add(name);
            also?.Invoke();
        };

    [Fact]
    public void The_newest_subscriber_is_called_first_and_changes_during_a_broadcast_are_safe()
    {
        // The callbacks of b and c refer to variables that are assigned only afterwards. This
        // works because a lambda reads the variable when it runs, during the broadcast.
        Action<object?> a = Say("a"),
            d = Say("d"),
            b = null!,
            c = null!;
        b = Say("b", () => MsgCenter.instance.Unsubscribe(7, b));
        c = Say("c", () => MsgCenter.instance.Subscribe(7, d));
        // Subscribing a again neither doubles it nor moves it to the front; it keeps its first,
        // oldest place and is called last.
        foreach (var each in new[] { a, b, c, a })
            center.Subscribe(7, each);
        center.Broadcast(7);
        // b removed itself without making the broadcast skip a, and d, added meanwhile, has to
        // wait for the next one.
        Assert.Equal(["c", "b", "a"], heard);
        heard.Clear();
        center.Broadcast(7);
        Assert.Equal(["d", "c", "a"], heard);
    }

    [Fact]
    public void A_subscriber_that_another_one_removed_is_not_called()
    {
        Action<object?> a = Say("a"),
            b = Say("b");
        center.Subscribe(7, a);
        center.Subscribe(7, b);
        // Being the newest, this one runs first and removes the other two before their turn.
        center.Subscribe(
            7,
            Say(
                "c",
                () =>
                {
                    center.Unsubscribe(7, a);
                    center.Unsubscribe(7, b);
                }
            )
        );
        center.Broadcast(7);
        Assert.Equal(["c"], heard);
    }

    [Fact]
    public void The_same_method_of_the_same_object_is_one_subscriber_and_dies_with_its_object()
    {
        var first = new SceneObject("first").Add<Listener>();
        var second = new SceneObject("second").Add<Listener>();
        // Each mention of first.Hear creates a new delegate, so subscribers have to be matched by
        // target and method. That is why one Unsubscribe undoes both calls.
        center.Subscribe(7, first.Hear);
        center.Subscribe(7, first.Hear);
        center.Subscribe(7, second.Hear);
        center.Subscribe(8, second.Hear);
        center.Unsubscribe(7, first.Hear);
        center.Broadcast(7);
        Assert.Empty(first.Heard);
        Assert.Equal(["second"], second.Heard);
        // Destroying the object ends its subscriptions to both messages, without any Unsubscribe.
        second.Object.Destroy();
        center.Broadcast(7);
        center.Broadcast(8);
        Assert.Equal(["second"], second.Heard);
    }
}
