/*
 * Checks the two kinds of singleton: a component that becomes the instance when it is added to an
 * object, and a plain object that is made on first access. Errors from the static log are gathered
 * in a list, and Dispose takes the listener off and resets the World.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class SingletonTests : IDisposable
{
    private sealed class Manager : SingletonBehaviour<Manager>;

    private sealed class Plain : SingletonScriptable<Plain>
    {
        /// <summary>
        /// Made and Fails are static and not reset by Dispose, so the counts below hold because a
        /// single test uses Plain.
        /// </summary>
        public static int Made;
        public static bool Fails;
        public Plain? Inside;

        protected override void AfterCreate()
        {
            Made++;
            // Asking for the instance during its own creation must give this same object. Making
            // another would lead back here without end.
            Inside = instance;
            if (Fails)
                throw new InvalidDataException();
        }
    }

    private readonly List<string> errors = [];

    public SingletonTests() => Log.Written += Note;

    public void Dispose()
    {
        Log.Written -= Note;
        World.Reset();
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            errors.Add(text);
    }

    [Fact]
    public void The_newest_manager_is_the_one_and_a_second_one_is_reported()
    {
        Assert.Null(Manager.instance);
        var first = new SceneObject("first").Add<Manager>();
        Assert.Same(first, Manager.instance);
        Assert.NoFaults(errors);
        var second = new SceneObject("second").Add<Manager>();
        Assert.Same(second, Manager.instance);
        Assert.EndsWith("Manager has been created.Count:2", Assert.Single(errors));
        // The first manager does not step back in when the newest is destroyed.
        second.Object.Destroy();
        Assert.False(Manager.instance.IsAlive());
    }

    [Fact]
    public void A_plain_manager_is_made_once_until_it_is_destroyed_and_never_half()
    {
        var one = Plain.instance;
        Assert.Same(one, Plain.instance);
        Assert.Same(one, one.Inside);
        Assert.Equal(1, Plain.Made);
        Plain.Destroy();
        Plain.Fails = true;
        Assert.Throws<InvalidDataException>(() => Plain.instance);
        Plain.Fails = false;
        // The failed object was not kept, so this access makes a new one: one success, one failure
        // and one success give 3.
        Assert.NotSame(one, Plain.instance);
        Assert.Equal(3, Plain.Made);
    }
}
