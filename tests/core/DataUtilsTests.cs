/*
 * Checks the Utils helpers that read numbers and enum members, keep records and text in files, and
 * make digests. Parsing and digest tests call a helper and compare the result. The file test
 * writes with WriteJson and reads the same path back through LoadJson and LoadText. xUnit builds
 * the class anew for each case, so each gets its own temporary folder, which Dispose deletes with
 * its contents.
 */
using Banners.Client.LocalUtils;

namespace Banners.Tests.Core;

public sealed class DataUtilsTests : IDisposable
{
    private enum Kind
    {
        Red,
        Black,
    }

    private sealed class Record
    {
        public string name = "";
        public List<int> numbers = [];
        public Record? inner;
    }

    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// 2147483648 is one more than an int can hold, so the default of -1 must come back and not a
    /// wrapped number. Blanks around the digits are allowed.
    /// </summary>
    [Theory]
    [InlineData("abc", 5, 5)]
    [InlineData(" 12 ", 5, 12)]
    [InlineData("-3", 5, -3)]
    [InlineData("2147483648", -1, -1)]
    [InlineData("1.5", 7, 7)]
    [InlineData(null, 7, 7)]
    public void Whole_numbers_are_read_or_the_default_stands(string? text, int byDefault, int expected) =>
        Assert.Equal(expected, Utils.TryParse(text, byDefault));

    /// <summary>
    /// A comma taken as a thousands separator would turn "1,5" into 15; the expected 9 shows that
    /// it is refused.
    /// </summary>
    [Theory]
    [InlineData("1.5", 1.5f)]
    [InlineData(" -2e2 ", -200)]
    [InlineData("1,5", 9)]
    [InlineData("Infinity", 9)]
    [InlineData("", 9)]
    public void Decimals_are_read_with_a_point(string text, float expected) => Assert.Equal(expected, Utils.TryParse(text, 9f));

    [Fact]
    public void A_member_is_found_by_its_exact_name_only()
    {
        Assert.Equal(Kind.Black, Utils.ParseEnum<Kind>("Black"));
        Assert.Throws<ArgumentException>(() => Utils.ParseEnum<Kind>("black"));
    }

    [Fact]
    public void A_record_with_public_fields_comes_back_whole()
    {
        // The folder "sub" does not exist yet, so WriteJson has to create it.
        string path = Path.Combine(folder, "sub", "record.json");
        Utils.WriteJson(
            new Record
            {
                name = "赵云",
                numbers = [1, 2],
                inner = new() { name = new('x', 999) },
            },
            path
        );
        // This record is much shorter than the one before it. If the old file were not cut off,
        // the rest of its 999 letters would trail behind the new text and spoil the JSON.
        Utils.WriteJson(
            new Record
            {
                name = "赵云",
                numbers = [1, 2],
                inner = new() { name = "b" },
            },
            path
        );
        var back = Utils.LoadJson<Record>(path)!;
        Assert.Equal(("赵云", 2, "b"), (back.name, back.numbers[1], back.inner!.name));
        Assert.Contains("赵云", Utils.LoadText(path));
        Assert.Null(Utils.LoadText(path + "x"));
    }

    [Fact]
    public void A_digest_is_made_of_the_text_as_it_is_stored()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Utils.Md5(""));
        Assert.Equal("a7bac2239fcdcb3a067903d8077c4a07", Utils.Md5("中文"));
    }
}
