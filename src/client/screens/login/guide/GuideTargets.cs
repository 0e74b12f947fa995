using Banners.Engine;

namespace Banners.Client;

/// <summary>Finds the controls that a step of a guide means on a screen.</summary>
internal static class GuideTargets
{
    /// <summary>None while the screen doesn't have them yet.</summary>
    public static List<VelkGuideStepItem> Of(GuideItem item, UIManager screen)
    {
        if (Find(item.objName, screen) is not { } control)
            return [];
        if (control.Get<Grid>() == null && ClickOf([.. control.Components.Where(part => part.Enabled)]) is { } own)
            return [own];
        var children = control.Children.Where(child => child.ActiveSelf).ToList();
        var chosen =
            item.sub >= 1 && item.sub <= children.Count ? [children[item.sub - 1]]
            : item.count > 0 ? children.Take(item.count)
            : children;
        return [.. chosen.Select(child => ClickOf(child.GetBelow<Component>(inactive: false))).OfType<VelkGuideStepItem>()];
    }

    private static SceneObject? Find(string name, UIManager screen) =>
        name.Contains('/')
            ? screen.Object.Path(name)
            : FindShown(screen.Object, name) ?? screen.CallForGuide(name) as SceneObject;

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
