/*
 * Checks how a Label turns its text into placed letters: colour tags, parted numbers, line breaks,
 * shrinking and cutting. Most tests set text and box, then read Laid, which holds the letters with
 * their lines and colours and the final size. Layout has to follow at once whenever a property is
 * changed, as no frame is run here. Chinese characters are as wide as the letter size, which gives
 * the widths their round numbers.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class LabelTests : IDisposable
{
    public void Dispose() => World.Reset();

    /// <summary>
    /// The value of the assignment is the text itself, so null comes back just when the text is
    /// null.
    /// </summary>
    private static Label Make(string text) =>
        new SceneObject("label").Add<Label>() is var label && (label.Text = text) != null ? label : null!;

    // Each letter with the first digit of its colour; "-" is the label's own.
    [Theory]
    [InlineData("a[e52c2c]b[-]c", "a- be c-")]
    [InlineData("[E52C2C]0[e2c9b7]/1[-]2", "0e /e 1e 2e")]
    [InlineData("[111111]a[222222]b[-]c[-]d", "a1 b2 c1 d-")]
    [InlineData("[-]a[333333]b", "a- b3")]
    [InlineData("[世界] [12]", "[- 世- 界- ]-  - [- 1- 2- ]-")]
    public void Colours_are_a_stack_of_tags(string text, string expected)
    {
        var label = Make(text);
        // The red part as a byte, divided by 16, gives its first hex digit: e5 is 229, and 229 /
        // 16 is 14, so "e". Brackets that hold no colour stay in as letters.
        string seen = string.Join(
            ' ',
            label.Laid.Letters.Select(l =>
                $"{char.ConvertFromUtf32(l.Code)}{(l.Color is { } c ? $"{(int)(c.R * 255) / 16:x}" : "-")}"
            )
        );
        Assert.Equal(expected, seen);
        // The label keeps its text with the tags; they are missing from the laid letters alone.
        Assert.Equal(text, label.Text);
    }

    /// <summary>
    /// Four digits stay whole, and so do digits behind a decimal point or a name. A lone "x" before
    /// a number doesn't make it a name.
    /// </summary>
    [Theory]
    [InlineData("1284000", "1,284,000")]
    [InlineData("[e52c2c]10000[-]/9999", "10,000/9999")]
    [InlineData("x20000 to 123456 men", "x20,000 to 123,456 men")]
    [InlineData("Guest12345, 2026-12-27, 0.12345", "Guest12345, 2026-12-27, 0.12345")]
    public void Long_numbers_are_parted_in_threes_and_names_are_not(string text, string expected)
    {
        var label = Make(text);
        Assert.Equal(expected, Seen());
        // Laid has been read before, so this also shows that the switch discards the earlier
        // layout.
        label.Exact = true;
        Assert.DoesNotContain(",0", Seen());

        string Seen() => string.Concat(label.Laid.Letters.Select(l => char.ConvertFromUtf32(l.Code)));
    }

    [Theory]
    [InlineData("Soul of Huang Zhong", 20, 1, true)]
    [InlineData("Soul of Huang Zhong", 36, 2, false)]
    [InlineData("Fire from Under the Pot, and from Above It", 36, 2, true)]
    [InlineData("Xiahouyuanyuan", 60, 1, false)]
    public void A_caption_takes_the_lines_that_its_box_has_before_it_is_cut(string text, float height, int lines, bool cut)
    {
        // At a height of 20 one line has to do and the caption is cut; at 36 the same words go on
        // two lines whole. A single long word can't be broken, so it shrinks on one line even
        // where there is room for more.
        var label = new SceneObject("caption").Add<Label>();
        (label.Fit, label.Size, label.Width, label.Height, label.Text) = (Fit.Shrink, 20, 120, height, text);
        Assert.Equal((lines, cut), (label.Lines, label.Laid.IsCut));
        Assert.InRange(label.Laid.Width, 1, 120.1f);
        Assert.InRange(label.Laid.Height, 1, height);
    }

    [Fact]
    public void The_size_is_right_at_once()
    {
        var label = Make("汉旗");
        (label.Size, float one) = (20, 0);
        // Two characters of 20 make 40, and the longer line of four makes 80.
        Assert.Equal(40, label.Width, 0.1);
        one = label.Height;
        label.Text = "汉旗\n汉旗三国";
        Assert.Equal(80, label.Width, 0.1);
        Assert.Equal(one * 2, label.Height, 0.1);
        (label.Fit, label.Width) = (Fit.Wrap, 60);
        // In 60 there is room for three characters, so the line of four breaks once more: 1 + 2
        // lines. The width is now that of the box and no longer that of the text.
        Assert.Equal(3, label.Lines);
        Assert.Equal(60, label.Width);
    }

    [Fact]
    public void Lines_break_between_words_and_never_before_a_comma()
    {
        // A width of 62 holds three characters, but a full first line would put the comma at the
        // start of the second. The character before it therefore moves down with it.
        var label = Make("一二三，四五 two words");
        (label.Size, label.Fit, label.Width) = (20, Fit.Wrap, 62);
        var lines = label
            .Laid.Letters.GroupBy(l => l.Line)
            .Select(g => string.Concat(g.Select(l => char.ConvertFromUtf32(l.Code))).Trim());
        Assert.Equal(["一二", "三，四", "五 two", "words"], lines);
    }

    [Theory]
    [InlineData("今夜星象甚佳，宜出兵，也宜早睡。", 300, "今夜星象甚佳，|宜出兵，也宜早睡。")]
    [InlineData("伤害越高，赏赐越厚。", 180, "伤害越高，|赏赐越厚。")]
    [InlineData("三局两胜。田忌赛马的故事，可曾听过？", 320, "三局两胜。|田忌赛马的故事，可曾听过？")]
    [InlineData("an army marches on", 140, "an army|marches on")]
    [InlineData("A legion of Lv. 10 may hunt", 200, "A legion of|Lv. 10 may hunt")]
    [InlineData("ride ride ride ride ride ride ride ride ride", 175, "ride ride ride|ride ride ride|ride ride ride")]
    [InlineData("There you are at last! The whole city waits.", 300, "There you are at last!|The whole city waits.")]
    [InlineData(
        "Call the men, all of them. We march at the break of day.",
        400,
        "Call the men, all of them.|We march at the break of day."
    )]
    public void Two_lines_part_where_one_breathes_and_leave_no_word_alone(string text, float width, string expected)
    {
        // In the third row, breaking at the comma would be just as even (13 and 5 characters
        // against 5 and 13), yet the end of the sentence wins. The dot of "Lv." is no such end.
        var label = Make(text);
        (label.Size, label.Fit, label.Width) = (20, Fit.Wrap, width);
        var lines = label
            .Laid.Letters.GroupBy(l => l.Line)
            .Select(g => string.Concat(g.Select(l => char.ConvertFromUtf32(l.Code))).Trim());
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Fact]
    public void Too_long_a_name_shrinks_and_then_ends_in_dots()
    {
        var label = Make("一二三四五");
        (label.Size, label.Fit, label.Width, label.Height) = (20, Fit.Shrink, 80, 24);
        // Five characters of 20 are 100 wide, so 80 needs 20 * 80 / 100 = 16. Ten would need 8,
        // but shrinking stops at 15 and the rest is cut.
        Assert.Equal(16, label.Laid.Size, 0.01);
        label.Text = "一二三四五六七八九十";
        Assert.Equal(15, label.Laid.Size);
        Assert.Equal('…', label.Laid.Letters[^1].Code);
        Assert.True(label.Laid.Width <= 80);
        Assert.Equal(80, label.Width);
    }

    [Fact]
    public void A_new_pivot_leaves_the_text_where_it_is()
    {
        var label = Make("汉旗汉旗");
        // The left edge in the parent's space. The object itself has to move there, since with a
        // left pivot the area begins at 0.
        float left = label.Object.Position.X + label.Area.Left;
        label.Pivot = Pivot.Left;
        Assert.Equal(left, label.Object.Position.X, 0.01);
        Assert.Equal(0, label.Area.Left);
    }
}
