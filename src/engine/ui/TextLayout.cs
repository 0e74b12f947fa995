using System.Numerics;
using System.Text;

namespace Banners.Engine;

/// <summary>How a label treats text that is longer than its width.</summary>
public enum Fit
{
    /// <summary>The label grows with its text.</summary>
    Free,

    /// <summary>Lines break at the width, the height grows.</summary>
    Wrap,

    /// <summary>Lines break where the height has room for them and the letters get smaller; what still doesn't fit ends in "…".</summary>
    Shrink,
}

/// <summary>
/// Letters in their places, in design units from the top left of the text, x right. "[rrggbb]" colours what
/// follows until "[-]"; tags may be nested and left open.
/// </summary>
internal sealed class TextLayout
{
    /// <summary>A letter of the text; Index is its place in the string.</summary>
    public record struct Placed(Glyph Glyph, float X, int Line, Color? Color, int Index, int Code);

    public const float LineHeight = 1.2f;

    // The middle of capitals and Chinese letters above the base line.
    public const float Middle = 0.37f;

    // Smaller letters are hard to read on any screen.
    public const float SmallestSize = 15;

    // Four digits are taken in at a glance.
    private const int FewestGrouped = 5;

    // Share of the width.
    private const float Lonely = 0.25f;

    private const string StaysBehind = "，。、；：？！）》】」』”’…—,.;:?!)]}%~·";
    private const string EndsSentence = "。！？…!?.";
    private const string StaysBefore = "（《【「『“‘([{";

    private static readonly List<Color> colors = [];

    public readonly List<Placed> Letters = [];
    public readonly List<float> LineWidths = [];

    /// <summary>Not all of the text had room: it ends in "…".</summary>
    public bool IsCut { get; private set; }

    public float Size { get; private set; }
    public float Width { get; private set; }
    public float Height => LineWidths.Count * Size * LineHeight + (LineWidths.Count - 1) * lineGap;

    private float lineGap;
    private bool breaksWord;

    /// <summary>Distance from the top to a line's base line.</summary>
    public float BaseLine(int line) => line * (Size * LineHeight + lineGap) + Size * (LineHeight / 2 + Middle);

    public void Lay(
        string text,
        Font font,
        float size,
        Fit fit,
        Vector2 box,
        float gap,
        float lineGap,
        bool plain = false,
        bool exact = false
    )
    {
        Size = size;
        IsCut = false;
        this.lineGap = lineGap;
        Read(text, font, plain);
        if (!plain && !exact)
            GroupDigits(font);
        Place(fit == Fit.Wrap && box.X > 0 ? box.X : float.PositiveInfinity, gap);
        if (fit == Fit.Shrink && box.X > 0 && Width > box.X)
            Shrink(font, box, gap);
        if (plain || IsCut || LineWidths.Count < 2 || Letters.Exists(letter => letter.Code == '\n'))
            return;
        if (LineWidths.Count == 2)
            BreakWell(box.X, gap);
        else
            KeepCompany(box.X, gap);
    }

    private void Shrink(Font font, Vector2 box, float gap)
    {
        float smallest = Math.Min(Size, SmallestSize);
        float unbroken = Size * box.X / Width;
        // More lines are taken only where they allow larger letters.
        for (; Size > unbroken && Size >= smallest; Size--)
        {
            Place(box.X, gap);
            if (!breaksWord && Height <= box.Y)
                return;
        }
        Size = Math.Max(unbroken, smallest);
        Place(float.PositiveInfinity, gap);
        if (Width <= box.X + 0.01f)
            return;
        Place(box.X, gap);
        int lines = Math.Max(1, (int)((box.Y + lineGap) / (Size * LineHeight + lineGap)));
        if (LineWidths.Count > lines)
            Cut(font, box.X, gap, lines);
    }

    // Two lines of much the same length, and the first ends at a comma if there is one near the middle.
    private void BreakWell(float limit, float gap)
    {
        Place(float.PositiveInfinity, gap);
        float whole = Width,
            least = float.PositiveInfinity;
        int best = 0;
        for (int i = 1; i < Letters.Count; i++)
        {
            var (left, right) = Halves(i);
            if (!MayBreak(i) || left > limit || right > limit)
                continue;
            float cost = Math.Abs(left - right) + limit * Reluctance(i);
            if (cost < least)
                (best, least) = (i, cost);
        }
        if (best == 0)
        {
            Place(limit, gap);
            return;
        }
        var (first, second) = Halves(best);
        float start = Letters[best].X;
        for (int i = best; i < Letters.Count; i++)
            Letters[i] = Letters[i] with { X = Letters[i].X - start, Line = 1 };
        LineWidths.Clear();
        Width = 0;
        EndLine(first);
        EndLine(second);

        (float Left, float Right) Halves(int at) =>
            (Letters[Letters[at - 1].Code == ' ' ? at - 1 : at].X - gap, whole - Letters[at].X);
    }

    // A last line of one short word takes others from the lines before it.
    private void KeepCompany(float limit, float gap)
    {
        int lines = LineWidths.Count;
        for (float narrower = limit; LineWidths[^1] < limit * Lonely; )
        {
            Place(narrower -= limit * 0.04f, gap);
            if (LineWidths.Count == lines && !breaksWord)
                continue;
            Place(limit, gap);
            return;
        }
    }

    // Least where the text breathes, most within a Chinese phrase, which shows no words.
    private float Reluctance(int at)
    {
        bool spaced = Letters[at - 1].Code == ' ';
        int last = Letters[spaced && at > 1 ? at - 2 : at - 1].Code;
        return EndsSentence.Contains((char)last) ? 0
            : StaysBehind.Contains((char)last) ? 0.15f
            : spaced ? 0.3f
            : 0.6f;
    }

    // Letters and their colours; places come later.
    private void Read(string text, Font font, bool plain)
    {
        Letters.Clear();
        colors.Clear();
        for (int i = 0; i < text.Length; )
        {
            if (text[i] == '[' && !plain && Tag(text.AsSpan(i), out int length, out var color))
            {
                if (color is { } pushed)
                    colors.Add(pushed);
                else if (colors.Count > 0)
                    colors.RemoveAt(colors.Count - 1);
                i += length;
                continue;
            }
            if (Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out int used) != System.Buffers.OperationStatus.Done)
                letter = Rune.ReplacementChar;
            int code = letter.Value == '\t' ? ' ' : letter.Value;
            Color? tint = colors.Count > 0 ? colors[^1] : null;
            // The face has the Chinese ellipsis, which floats at half height; after Latin letters it belongs on the line.
            if (code == '…' && !plain && Letters is [.., { Code: < 0x250 }])
                Letters.AddRange(Enumerable.Repeat(new Placed(font['.'], 0, 0, tint, i, '.'), 3));
            else if (code == '\n' || code >= ' ')
                Letters.Add(new(font[code == '\n' ? ' ' : code], 0, 0, tint, i, code));
            i += used;
        }
    }

    // Long numbers are read in threes: 1284000 is seen as 1,284,000. What has digits after letters is a name.
    private void GroupDigits(Font font)
    {
        for (int end = Letters.Count; end > 0; end--)
        {
            int begin = end;
            while (begin > 0 && Letters[begin - 1].Code is >= '0' and <= '9')
                begin--;
            if (end - begin >= FewestGrouped && !IsPartOfWord(begin))
                for (int at = end - 3; at > begin; at -= 3)
                    Letters.Insert(at, Letters[at] with { Glyph = font[','], Code = ',' });
            end = Math.Max(begin, 1);
        }
    }

    // One letter may stand before a number, as in "x20000".
    private bool IsPartOfWord(int at) =>
        at > 0 && Letters[at - 1].Code is '.' or ',' or '_' or '#' || at > 1 && IsLetter(at - 1) && IsLetter(at - 2);

    private bool IsLetter(int at) => Letters[at].Code < 0x250 && char.IsLetter((char)Letters[at].Code);

    private static bool Tag(ReadOnlySpan<char> text, out int length, out Color? color)
    {
        color = null;
        length = 3;
        if (text.StartsWith("[-]"))
            return true;
        length = text.IndexOf(']') + 1;
        if (length is not (8 or 10) || !Color.TryFromHex(text[1..(length - 1)], out var found))
            return false;
        color = found;
        return true;
    }

    private void Place(float limit, float gap)
    {
        LineWidths.Clear();
        breaksWord = false;
        Width = 0;
        float x = 0;
        int line = 0,
            begin = 0;
        for (int i = 0; i < Letters.Count; i++)
        {
            var letter = Letters[i];
            if (letter.Code == '\n')
            {
                Letters[i] = letter with { X = x, Line = line };
                EndLine(x - gap);
                (x, begin) = (0, i + 1);
                line++;
                continue;
            }
            float advance = letter.Glyph.Advance * Size;
            if (x + advance > limit && i > begin && letter.Code != ' ')
            {
                int at = i;
                while (at > begin + 1 && !MayBreak(at))
                    at--;
                if (at == begin + 1 && !MayBreak(at))
                {
                    at = i;
                    breaksWord = true;
                }
                EndLine(Letters[at - 1].Code == ' ' ? Letters[at - 1].X - gap : (at == i ? x : Letters[at].X) - gap);
                line++;
                begin = at;
                x = 0;
                for (int j = at; j < i; j++)
                {
                    Letters[j] = Letters[j] with { X = x, Line = line };
                    x += Letters[j].Glyph.Advance * Size + gap;
                }
            }
            Letters[i] = letter with { X = x, Line = line };
            x += advance + gap;
        }
        EndLine(x - gap);
    }

    private void EndLine(float width)
    {
        LineWidths.Add(Math.Max(0, width));
        Width = Math.Max(Width, width);
    }

    // A line may begin with this letter.
    private bool MayBreak(int at)
    {
        int before = Letters[at - 1].Code,
            next = Letters[at].Code;
        // "Lv. 60" stays together.
        if (before == ' ')
            return at < 2 || Letters[at - 2].Code != '.' || next is < '0' or > '9';
        if (next < 0x10000 && StaysBehind.Contains((char)next) || before < 0x10000 && StaysBefore.Contains((char)before))
            return false;
        return before >= 0x2E80 || next >= 0x2E80;
    }

    private void Cut(Font font, float width, float gap, int lines)
    {
        // The last line is filled to its end, also with half a word.
        int begin = Letters.FindIndex(l => l.Line == lines - 1);
        var dots = font['…'];
        float room = width - dots.Advance * Size;
        int kept = begin;
        while (kept < Letters.Count - 1 && Letters[kept].Code != '\n' && (room -= Letters[kept].Glyph.Advance * Size + gap) >= 0)
            kept++;
        IsCut = true;
        var last = Letters[kept];
        Letters.RemoveRange(kept, Letters.Count - kept);
        Letters.Add(last with { Glyph = dots, Code = '…' });
        Place(width + 0.01f, gap);
    }
}
