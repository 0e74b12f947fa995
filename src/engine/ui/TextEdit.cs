using System.Globalization;

namespace Banners.Engine;

/// <summary>Text with a caret and a selection, and what keys do to it.</summary>
internal sealed class TextEdit
{
    /// <summary>The scripts before it have letters; from here on a character is a syllable or a word.</summary>
    public const char FirstWide = '\u1100';

    public string Text { get; private set; } = "";

    /// <summary>The caret stands before this character.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the caret's place when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);
    public int To => Math.Max(Caret, Anchor);
    public string Selected => Text[From..To];

    /// <summary>Most characters as a reader counts them; 0 for any number.</summary>
    public int MaxLength;

    /// <summary>Two letters of the narrow scripts then count as one character, since a Chinese one has their room and more to say.</summary>
    public bool HalvesLatin;
    public bool ManyLines;

    /// <summary>Some of what was last inserted has found no room.</summary>
    public bool IsOverfull { get; private set; }

    public void Reset(string text)
    {
        Text = "";
        Caret = Anchor = 0;
        Insert(text);
    }

    public void Select(int anchor, int caret) =>
        (Anchor, Caret) = (Math.Clamp(anchor, 0, Text.Length), Math.Clamp(caret, 0, Text.Length));

    /// <summary>In place of the selection, as much as there is room for.</summary>
    public void Insert(string text)
    {
        string rest = Text.Remove(From, To - From);
        int room = MaxLength > 0 ? 2 * MaxLength - Halves(rest) : int.MaxValue;
        IsOverfull = false;
        var elements = StringInfo.GetTextElementEnumerator(text.ReplaceLineEndings("\n"));
        var added = new System.Text.StringBuilder();
        while (elements.MoveNext())
        {
            string element = elements.GetTextElement();
            if (element == "\n" && !ManyLines)
                element = " ";
            if (char.IsControl(element[0]) && element != "\n")
                continue;
            room -= Halves(element);
            if (room < 0)
            {
                IsOverfull = true;
                break;
            }
            added.Append(element);
        }
        int at = From;
        Text = rest.Insert(at, added.ToString());
        Caret = Anchor = at + added.Length;
    }

    /// <summary>True when the key was one for editing.</summary>
    public bool Press(Key key, bool shift, bool control)
    {
        switch (key)
        {
            case Key.Left:
                Go(From < To && !shift ? From : Step(-1), shift);
                return true;
            case Key.Right:
                Go(From < To && !shift ? To : Step(1), shift);
                return true;
            case Key.Home:
                Go(0, shift);
                return true;
            case Key.End:
                Go(Text.Length, shift);
                return true;
            case Key.Backspace:
                Remove(-1);
                return true;
            case Key.Delete:
                Remove(1);
                return true;
            case Key.A when control:
                Select(0, Text.Length);
                return true;
            case Key.V when control:
                Insert(Clipboard.Text);
                return true;
            case Key.Enter when ManyLines:
                Insert("\n");
                return true;
            default:
                return false;
        }
    }

    private void Remove(int direction)
    {
        if (From == To)
            Anchor = Step(direction);
        Insert("");
    }

    private void Go(int to, bool keepsAnchor)
    {
        Caret = to;
        if (!keepsAnchor)
            Anchor = to;
    }

    // Over a whole character, however many parts it has.
    private int Step(int direction)
    {
        if (direction > 0)
            return Caret == Text.Length ? Caret : Caret + StringInfo.GetNextTextElementLength(Text, Caret);
        int at = 0;
        while (at < Caret && at + StringInfo.GetNextTextElementLength(Text, at) is var next && next < Caret)
            at = next;
        return at;
    }

    private int Halves(string text)
    {
        int halves = 0;
        for (int at = 0; at < text.Length; at += StringInfo.GetNextTextElementLength(text, at))
            halves += HalvesLatin && text[at] < FirstWide ? 1 : 2;
        return halves;
    }
}
