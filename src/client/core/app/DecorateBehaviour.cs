using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Something added to an object while the game runs. It goes when the object returns to its pool.</summary>
public abstract class DecorateBehaviour : CachedBehaviour
{
    /// <summary>Adds one, also beside others of its kind; the object is switched on first.</summary>
    public static T Decorate<T>(SceneObject o)
        where T : DecorateBehaviour, new()
    {
        if (!o.Active)
            Utils.SetActiveHierarchy(o, true);
        return o.Add<T>();
    }
}
