using Banners.Client;
using Banners.Engine;

namespace Banners.Game.Players;

/// <summary>Something to click.</summary>
/// <param name="Path">Finds it again after its window was made anew.</param>
internal sealed record Control(SceneObject Object, string Path);

internal static class Controls
{
    /// <summary>Whatever a click would reach now.</summary>
    public static List<Control> InReach() =>
        [
            .. World
                .All<HitArea>()
                .Select(area => area.Object)
                .Where(o => o.Components.Any(part => part is IClicked && part.Enabled) && PlayedGame.CanTouch(o))
                .Select(o => new Control(o, PathOf(o))),
        ];

    /// <summary>Changes with every text and picture that is shown, and not while things only move or a caret blinks.</summary>
    public static int Appearance()
    {
        var all = new HashCode();
        foreach (var widget in World.All<Widget>().Where(IsLasting))
            all.Add((widget, widget.Alpha > 0.5f, (widget as Label)?.Text, (widget as Sprite)?.Name, (widget as Picture)?.Name));
        foreach (var field in World.All<TextInput>())
            all.Add(field.Text);
        return all.ToHashCode();
    }

    /// <summary>Neither a caret nor the sparks that follow every touch.</summary>
    public static bool IsLasting(Widget widget) =>
        widget.Enabled && widget.Object.GetAbove<TextInput>() == null && widget.Object.GetAbove<CoupleBackFxManager>() == null;

    /// <summary>The one dialog asks everything: its buttons are others with each question, whatever its numbers.</summary>
    private static string Question(SceneObject dialog) =>
        string.Concat(dialog.GetBelow<Label>(inactive: false).SelectMany(label => label.Text).Where(char.IsLetter));

    /// <summary>Namesakes are told apart by their number.</summary>
    private static string PathOf(SceneObject o)
    {
        if (o.Parent is not { } parent)
            return o.Get<VelkAlertView>() != null ? $"{o.Name} {Question(o)}" : o.Name;
        int number = parent.Children.TakeWhile(other => other != o).Count(other => other.Name == o.Name);
        return $"{PathOf(parent)}/{o.Name}{(number > 0 ? $"#{number}" : "")}";
    }
}
