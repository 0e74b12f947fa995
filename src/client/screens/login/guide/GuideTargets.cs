using Banners.Engine;

namespace Banners.Client;

/// <summary>Finds the controls that a step of a guide means on a screen.</summary>
internal static class GuideTargets
{
    /// <summary>The control itself if it takes clicks, else those of its children that the step asks for.</summary>
    public static List<VelkGuideStepItem> Of(SceneObject control, GuideItem item)
    {
        if (control.Get<Grid>() == null && ClickOf([.. control.Components.Where(part => part.Enabled)]) is { } own)
            return [own];
        var children = control.Children.Where(child => child.ActiveSelf).ToList();
        var chosen =
            item.sub >= 1 && item.sub <= children.Count ? [children[item.sub - 1]]
            : item.count > 0 ? children.Take(item.count)
            : children;
        return [.. chosen.Select(child => ClickOf(child.GetBelow<Component>(inactive: false))).OfType<VelkGuideStepItem>()];
    }

    /// <summary>By its path; or by its name alone, the first that is shown.</summary>
    public static SceneObject? Find(SceneObject window, string name) =>
        name.Contains('/') ? window.Path(name) : FindShown(window, name);

    private static SceneObject? FindShown(SceneObject parent, string name)
    {
        var shown = parent.Children.Where(child => child.ActiveSelf);
        return shown.FirstOrDefault(child => child.Name == name)
            ?? shown.Select(child => FindShown(child, name)).FirstOrDefault(found => found != null);
    }

    private static VelkGuideStepItem? ClickOf(List<Component> parts)
    {
        var source =
            parts.OfType<UIEvent>().FirstOrDefault()
            ?? parts.OfType<OnClickWrapper>().FirstOrDefault()
            ?? (Component?)parts.OfType<UIPageItem>().FirstOrDefault();
        return source is IClicked clicked ? new(source.Object, clicked.OnClick) : null;
    }
}
