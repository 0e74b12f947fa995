namespace Banners.Engine;

/// <summary>
/// Whenever fields come within reach, because their window has opened or what covered them is gone, one of them gets the
/// caret: the one that had it last, else the first.
/// </summary>
internal static class Caret
{
    /// <summary>Fields that are switched on, and whether each was within reach in the last frame.</summary>
    private static readonly Dictionary<TextInput, bool> fields = [];

    private static TextInput? last;

    public static void Add(TextInput field) => fields[field] = false;

    public static void Remove(TextInput field)
    {
        fields.Remove(field);
        if (last == field)
            last = null;
    }

    public static void Step()
    {
        if (fields.Count == 0)
            return;
        var typing = Pointer.Selected?.Get<TextInput>();
        last = typing ?? last;
        var come = NewlyInReach();
        if (come.Count == 0 || typing != null && fields.GetValueOrDefault(typing))
            return;
        var next = come.Exists(c => c.Object == last?.Object) ? last! : Control.InReadingOrder(come)[0].Get<TextInput>()!;
        next.Focus();
    }

    /// <summary>To the field that had it last, unless another has it or that one is out of reach.</summary>
    public static void Return()
    {
        if (last != null && fields.GetValueOrDefault(last) && Pointer.Selected?.Get<TextInput>() == null)
            Pointer.Select(last.Object);
    }

    private static List<Control> NewlyInReach()
    {
        List<Control> come = [];
        foreach (var (field, wasInReach) in fields.ToArray())
        {
            var control = field.Get<HitArea>() is { } area ? Control.InReach(area) : null;
            fields[field] = control != null;
            if (control != null && !wasInReach)
                come.Add(control);
        }
        return come;
    }
}
