using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// A field to type in: caret, selection, clipboard, and whatever the system's input method hands over. It
/// writes into its label; a label that wraps makes it a field of many lines.
/// </summary>
public sealed class TextInput : Component, IPressed, IDragged, IDoubleClicked, ISelected
{
    private const float BlinkSeconds = 1.06f,
        CaretWidth = 2;

    public Label? Label;

    /// <summary>Seen while the field is empty.</summary>
    public Label? Placeholder;

    /// <summary>Most characters; 0 for any number.</summary>
    public int MaxLength;

    /// <summary>Two Latin letters then count as one character.</summary>
    public bool HalvesLatin;

    /// <summary>Shows dots in place of the text.</summary>
    public bool Hidden;

    public Color CaretColor = Color.FromHex("ffdf7f");

    [Authored]
    private string text = "";

    private readonly TextEdit edit = new();
    private readonly TextLayout layout = new();
    private readonly List<Sprite> marks = [];
    private Sprite? caret;
    private bool focused;
    private float blinkFrom;
    private int first;

    /// <summary>Called with the text after every change by the player or by code.</summary>
    public event Action<string>? Changed;

    /// <summary>Enter in a field of one line.</summary>
    public event Action<string>? Submitted;

    /// <summary>What the player has typed or pasted found no room, or not all of it.</summary>
    public event Action? Overfilled;

    public string Text
    {
        get => text;
        set
        {
            Configure();
            edit.Reset(value ?? "");
            Take();
        }
    }

    /// <summary>Where the selection began; the caret's place when nothing is selected.</summary>
    public int Anchor => edit.Anchor;

    /// <summary>Takes the caret as the Tab key gives it: what is typed replaces a single line, and goes on behind many.</summary>
    public void Focus()
    {
        Pointer.Select(Object);
        edit.Select(Label?.Fit == Fit.Wrap ? text.Length : 0, text.Length);
        Show();
    }

    protected override void OnEnable() => Caret.Add(this);

    protected override void OnDisable() => Caret.Remove(this);

    public void OnSelect(bool selected)
    {
        focused = selected;
        if (!selected)
            edit.Select(edit.Caret, edit.Caret);
        Show();
    }

    public void OnPress(bool pressed)
    {
        if (pressed)
            Point(Input.IsDown(Key.Shift));
    }

    public void OnDrag(Vector2 delta) => Point(keepsAnchor: true);

    public void OnDoubleClick()
    {
        edit.Select(0, text.Length);
        Show();
    }

    protected override void Wake()
    {
        Configure();
        edit.Reset(text);
        Show();
    }

    protected override void Update()
    {
        if (!focused)
            return;
        foreach (var stroke in Input.Strokes)
            Apply(stroke);
        if (caret.IsAlive())
            caret.Alpha = (Clock.Real - blinkFrom) % BlinkSeconds < BlinkSeconds / 2 ? 1 : 0;
    }

    private void Apply(Stroke stroke)
    {
        Configure();
        bool control = Input.IsDown(Key.Control);
        if (stroke.Text != "")
            edit.Insert(stroke.Text);
        else if (control && stroke.Key is Key.C or Key.X && !Hidden)
        {
            if (edit.Selected != "")
                Clipboard.Text = edit.Selected;
            if (stroke.Key == Key.X)
                edit.Insert("");
        }
        else if (!(edit.ManyLines && GoInLines(stroke.Key)) && !edit.Press(stroke.Key, Input.IsDown(Key.Shift), control))
        {
            if (stroke.Key == Key.Enter)
                Submit();
            else if (stroke.Key == Key.Escape)
                Pointer.Select(null);
            return;
        }
        blinkFrom = Clock.Real;
        Take();
        if (edit.IsOverfull)
            Overfilled?.Invoke();
    }

    /// <summary>In a field of many lines these keys keep to the lines that the reader sees.</summary>
    private bool GoInLines(Key key)
    {
        var (x, line) = At(edit.Caret);
        int? to = key switch
        {
            Key.Up => line == 0 ? 0 : Nearest(x, line - 1),
            Key.Down => line + 1 >= layout.LineWidths.Count ? text.Length : Nearest(x, line + 1),
            Key.Home => Nearest(0, line),
            Key.End => Nearest(100_000, line),
            _ => null,
        };
        if (to is not { } place)
            return false;
        edit.Select(Input.IsDown(Key.Shift) ? edit.Anchor : place, place);
        return true;
    }

    private void Submit()
    {
        Submitted?.Invoke(text);
        foreach (var component in Object.Components.ToArray())
            if (component is ISubmitted listener)
                listener.OnSubmit();
    }

    private void Configure()
    {
        edit.MaxLength = MaxLength;
        edit.HalvesLatin = HalvesLatin;
        edit.ManyLines = Label?.Fit == Fit.Wrap;
    }

    private void Take()
    {
        if (text != edit.Text)
        {
            text = edit.Text;
            Changed?.Invoke(text);
            foreach (var component in Object.Components.ToArray())
                if (component is ITyped listener)
                    listener.OnInput(text);
        }
        Show();
    }

    private float Room =>
        Get<Widget>() is { } ground && Label != null
            ? ground.Width - 2 * MathF.Abs(Label.Object.LocalPosition.X - ground.Area.Left)
            : 200;

    private void Show()
    {
        if (Label == null)
            return;
        string shown = Hidden ? new string('●', text.Length) : text;
        Label.Plain = true;
        var font = Fonts.Find(Label.Font);
        bool wraps = Label.Fit == Fit.Wrap;
        layout.Lay(shown, font, Label.Size, Label.Fit, new(Label.Width, 0), Label.Gap, Label.LineGap, plain: true);
        int last = shown.Length;
        if (wraps)
            first = 0;
        else
        {
            // The part around the caret that fits into the field.
            first = Math.Min(first, edit.Caret);
            while (first < edit.Caret && At(edit.Caret).X - At(first).X > Room)
                first++;
            while (last > edit.Caret && At(last).X - At(first).X > Room)
                last--;
        }
        Label.Text = shown[first..last];
        if (Placeholder != null)
            Placeholder.Object.ActiveSelf = text == "";
        ShowMarks(last);
    }

    private void ShowMarks(int last)
    {
        int used = 0;
        if (focused)
        {
            caret ??= Mark(CaretColor);
            // Between two letters, and clear of the first and the last.
            float aside =
                edit.Caret == 0 ? -CaretWidth - 2
                : edit.Caret == text.Length ? 2
                : -CaretWidth / 2;
            Put(caret, edit.Caret, CaretWidth, aside);
            for (int i = Math.Max(edit.From, first); i < Math.Min(edit.To, last); )
            {
                // One bar for each line of the selection.
                int line = At(i).Line,
                    end = i + 1;
                while (end < Math.Min(edit.To, last) && At(end).Line == line)
                    end++;
                if (used == marks.Count)
                    marks.Add(Mark(CaretColor.WithAlpha(0.35f)));
                float to = end < layout.Letters.Count && At(end).Line != line ? layout.LineWidths[line] : At(end).X;
                Put(marks[used++], i, Math.Max(2, to - At(i).X));
                i = end;
            }
        }
        if (caret.IsAlive())
            caret.Object.ActiveSelf = focused;
        for (int i = 0; i < marks.Count; i++)
            marks[i].Object.ActiveSelf = i < used;
    }

    private Sprite Mark(Color color)
    {
        var mark = new SceneObject("mark", Label!.Object) { Layer = Object.Layer }.Add<Sprite>();
        (mark.Name, mark.Color, mark.Pivot, mark.Depth) = ("white", color, Pivot.Left, Label.Depth);
        return mark;
    }

    private void Put(Sprite mark, int index, float width, float aside = 0)
    {
        var (x, line) = At(index);
        (mark.Width, mark.Height) = (width, Label!.Size * 1.15f);
        float top = Label.Area.Top - (line + 0.5f) * Label.Size * TextLayout.LineHeight - line * Label.LineGap;
        mark.Object.LocalPosition = new(Label.Area.Left + x - At(first).X + aside, top, 0);
        mark.Object.Jump();
    }

    // Where the character at an index begins, on the whole text.
    private (float X, int Line) At(int index)
    {
        foreach (var letter in layout.Letters)
            if (letter.Index >= index)
                return (letter.X, letter.Line);
        if (layout.Letters.Count == 0)
            return default;
        var end = layout.Letters[^1];
        return end.Code == '\n' ? (0, end.Line + 1) : (end.X + end.Glyph.Advance * layout.Size, end.Line);
    }

    private void Point(bool keepsAnchor)
    {
        if (!Label.IsAlive() || Pointer.Locate(Label.Object) is not { } point)
            return;
        float x = point.X - Label.Area.Left + At(first).X;
        int line = Math.Clamp(
            (int)((Label.Area.Top - point.Y) / (Label.Size * TextLayout.LineHeight + Label.LineGap)),
            0,
            Math.Max(0, layout.LineWidths.Count - 1)
        );
        int at = Nearest(x, line);
        edit.Select(keepsAnchor ? edit.Anchor : at, at);
        blinkFrom = Clock.Real;
        Show();
    }

    /// <summary>The place in a line that lies nearest to a point of it.</summary>
    private int Nearest(float x, int line)
    {
        int at = 0;
        float nearest = float.MaxValue;
        for (int i = 0; i <= text.Length; i++)
        {
            var place = At(i);
            if (place.Line != line || MathF.Abs(place.X - x) >= nearest)
                continue;
            (at, nearest) = (i, MathF.Abs(place.X - x));
        }
        return at;
    }
}
