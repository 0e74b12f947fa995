namespace Banners.Client;

/// <summary>
/// Families of icons. The kit paints an icon when it is first shown and forgets it when nobody does any more, so a
/// family is there as soon as it is asked for.
/// </summary>
public sealed class AtlasManager : SingletonBehaviour<AtlasManager>
{
    private const string Group = "atlas";

    /// <summary>Hands on the family for <see cref="Engine.Sprite.Atlas"/>; none for an empty name.</summary>
    public void LoadAtlas(string? atlasName, Action<string> onFinished) => onFinished(atlasName ?? "");

    /// <summary>Lets go of what was loaded for icons when memory is short.</summary>
    public void clear()
    {
        if (InitBehaviour.NeedSaveMem)
            ObjectCache.instance.ClearGroup(Group);
    }
}
