using Banners.Engine;

namespace Banners.Tests.Engine;

/// <summary>
/// What the window library reports at each picture: keys that went down, and behind a colon the characters that had come by then.
/// ⏎ is Enter, ⎋ Escape, ⌫ Backspace, → the right arrow, _ a blank, ^ a letter with Ctrl. A point is a pause, ! another window,
/// and | a click out of the field or back into it.
/// </summary>
public sealed class TypingTests : IDisposable
{
    private const string Special = "⏎⎋⌫→_";
    private static readonly Key[] keys = [Key.Enter, Key.Escape, Key.Backspace, Key.Right, Key.Space];

    public void Dispose() => World.Reset();

    [Theory]
    // No input method: each letter comes with its key.
    [InlineData("a:a b⌫c:bc ⏎", "ab⌫c⏎")]
    [InlineData("^ . ⏎ ⌫ ⎋", "⏎⌫⎋")]
    // One that is switched off: letters come late, and what was struck behind them waits for them.
    [InlineData("a :a b⏎ :b ⎋", "ab⏎⎋")]
    [InlineData("a b c:a d e:b f g:c ⌫:d _:e :f :g : :_ ⏎", "abcdefg⌫__⏎")]
    // Two keys make one character, with and without an input method that is switched off.
    [InlineData("o e:œ . ⏎ ⌫", "œ⏎⌫")]
    [InlineData("o e :œ . ⏎ ⌫", "œ⏎⌫")]
    // Composed letters: the keys are the input method's until Enter, a blank, a digit or a mouse has brought the text …
    [InlineData("n i . h a o ⏎:nihao ⏎", "nihao⏎")]
    [InlineData("n i . ⏎ :ni ⌫ ⏎", "ni⌫⏎")]
    [InlineData("n i . → _:你 ⌫ ⏎", "你⌫⏎")]
    [InlineData("n i . _ ⏎:你", "你⏎")]
    [InlineData("n i h a o . 2 . ⏎:你好 ⏎", "你好⏎")]
    [InlineData("n i h a o . :你好 ⏎", "你好⏎")]
    // … or until nothing is left of them.
    [InlineData("n i . ⎋ ⎋", "⎋")]
    [InlineData("n i . ⌫ ⌫ ⌫ ⏎", "⌫⏎")]
    [InlineData("n i . ! ⏎", "⏎")]
    [InlineData("n⏎ . ⏎", "⏎")]
    // Whoever leaves the field and comes back finds his word again, or the one that he has begun elsewhere. Out there the game hears
    // every key at once.
    [InlineData("n i . | . | ⏎:ni ⏎", "ni⏎")]
    [InlineData("| n i . | ⏎:ni ⏎", "ni⏎")]
    [InlineData("n i . | ⎋ | ⏎", "⎋⏎")]
    [InlineData("| n i⎋ . | ⏎", "⎋⏎")]
    [InlineData("| a⏎ :a | ⏎", "⏎a⏎")]
    // What has come is over: on a machine that stood still, by another key, after looking through the choice.
    [InlineData("ni_:你 . ⌫ ⏎", "你_⌫⏎")]
    [InlineData("n i h a o :nihao ⏎", "nihao⏎")]
    [InlineData("n i . 2 . ⌫ ⌫ ⏎", "⏎")]
    // By strokes: the fifth letter brings the character of the first four, and begins the next.
    [InlineData("g g h g . g :五 ⌫ ⌫", "五⌫")]
    [InlineData("w q v . b:你好 ⌫", "你好⌫")]
    public void Keys_of_an_input_method_are_not_the_games(string reported, string expected)
    {
        var typing = new Typing();
        var written = new Queue<string>();
        double now = 100;
        string got = "";
        foreach (string picture in reported.Split(' '))
        {
            string[] sides = picture.Split(':');
            foreach (char letter in sides.ElementAtOrDefault(1) ?? "")
                written.Enqueue($"{letter}");
            if (picture == "!")
                typing.Forget();
            typing.HasField ^= picture == "|";
            for (int pictures = picture == "." ? 10 : 1; pictures > 0; pictures--)
            {
                typing.Take([.. sides[0].Where(static c => c is not ('.' or '!' or '|')).Select(Strike)], written, now);
                now += 0.034;
            }
            // Enter ends a frame's keys.
            for (int i = 0; i < 3; i++)
            {
                World.Frame();
                foreach (var stroke in Input.Strokes)
                    got += stroke.Key == Key.None ? stroke.Text : Special[Array.IndexOf(keys, stroke.Key)];
            }
        }
        Assert.Equal(expected, got);
    }

    private static Struck Strike(char key) =>
        key switch
        {
            '_' => new(Key.Space, Writes.Other),
            '^' or (>= '0' and <= '9') => new(Key.None, Writes.Other),
            >= 'a' and <= 'z' => new(Key.None, Writes.Letter),
            _ => new(keys[Special.IndexOf(key)]),
        };
}
