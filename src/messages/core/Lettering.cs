using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Banners.Messages;

/// <summary>What one player writes and others read must not look like something else.</summary>
public static class Lettering
{
    /// <summary>Whoever bore one of these could speak for the game itself.</summary>
    private static readonly string[] gameNames =
    [
        "系统",
        "系統",
        "SYSTEM",
        "客服",
        "SUPPORT",
        "管理员",
        "管理員",
        "ADMIN",
        "GM",
    ];

    /// <summary>Each capital, and what looks like it: letters of Greek, Cyrillic, Cherokee and Lisu, small and raised ones, and signs.</summary>
    private const string Twins =
        "AΑАᎪꓮᴀᴬᵃ BΒВᏴꓐʙℬᴮᵇ CСᏟꓚᴄℂℭⅭᶜ DᎠꓓᴅⅮᴰᵈ EΕЕᎬꓰᴇℯℰᴱᵉ FϜꓝꜰℱᶠ GԌᏀꓖɢℊᴳᵍ HΗНᎻꓧʜℋℌℍℎᴴʰ IΙІӀꓲɪℐℑⅠıᴵⁱ JЈᎫꓙᴊᴶʲ "
        + "KΚКᏦꓗᴋᴷᵏ LᏞꓡʟℒⅬℓᴸˡ MΜМᎷꓟᴍℳⅯᴹᵐ NΝꓠɴℕᴺⁿ OΟОꓳᴏℴᴼᵒ PΡРᏢꓑᴘℙᴾᵖ QԚℚ RᏒꓣʀℛℜℝᴿʳ SЅᏚꓢꜱˢ TΤТᎢꓔᴛᵀᵗ "
        + "Uꓴᴜᵁᵘ VᏙꓦᴠⅤⱽᵛ WԜᎳꓪᴡᵂʷ XΧХꓫⅩˣ YΥУҮꓬʏʸ ZΖᏃꓜᴢℤℨᶻ";

    private static readonly Dictionary<char, char> latin = Twins
        .Split(' ')
        .SelectMany(twins => twins[1..].Select(twin => (char.ToUpperInvariant(twin), twins[0])))
        .ToDictionary();

    /// <summary>Without letters that show nothing, or turn the line. What only changes an emoji stays behind one.</summary>
    public static string Shown(string text)
    {
        var shown = new StringBuilder();
        bool afterEmoji = false;
        foreach (var letter in text.EnumerateRunes())
        {
            bool isHidden = IsHidden(letter);
            afterEmoji = isHidden
                ? afterEmoji && ChangesEmoji(letter)
                : Rune.GetUnicodeCategory(letter) == UnicodeCategory.OtherSymbol;
            if (!isHidden || afterEmoji)
                shown.Append(letter.ToString());
        }
        return shown.ToString();
    }

    /// <summary>The same for names that look alike: small letters, ornate, foreign and hidden ones make no other name.</summary>
    public static string Look(string name) =>
        string.Concat(
            string.Concat(name.EnumerateRunes().Where(letter => !IsHidden(letter)).Select(Plain))
                .ToUpperInvariant()
                .Select(letter => latin.GetValueOrDefault(letter, letter))
        );

    /// <summary>Also with a number behind it.</summary>
    public static bool IsOfGame(string name) => gameNames.Contains(Regex.Replace(Look(name), @"\p{N}+$", ""));

    /// <summary>Latin, Greek and Cyrillic share many shapes: with one letter of another alphabet a name would pass for somebody else's.</summary>
    public static bool MixesAlphabets(string name) =>
        name.EnumerateRunes().Select(AlphabetOf).Where(alphabet => alphabet != "").Distinct().Count() > 1;

    /// <summary>Empty for all that goes with any of them.</summary>
    private static string AlphabetOf(Rune letter) =>
        !Rune.IsLetter(letter)
            ? ""
            : Plain(letter).Value switch
            {
                <= 0x02AF or (>= 0x1E00 and <= 0x1EFF) or (>= 0x2C60 and <= 0x2C7F) or (>= 0xA720 and <= 0xA7FF) => "Latin",
                (>= 0x0370 and <= 0x03FF) or (>= 0x1F00 and <= 0x1FFF) => "Greek",
                (>= 0x0400 and <= 0x052F) or (>= 0x1C80 and <= 0x1C8F) or (>= 0xA640 and <= 0xA69F) => "Cyrillic",
                _ => "",
            };

    /// <summary>Wide letters, the thirteen mathematical alphabets, and letters in circles and boxes.</summary>
    private static Rune Plain(Rune letter) =>
        letter.Value switch
        {
            >= 0xFF01 and <= 0xFF5E => new(letter.Value - 0xFEE0),
            >= 0x1D400 and <= 0x1D6A3 => new('A' + (letter.Value - 0x1D400) % 26),
            >= 0x24B6 and <= 0x24E9 => new('A' + (letter.Value - 0x24B6) % 26),
            (>= 0x1F130 and <= 0x1F149) or (>= 0x1F150 and <= 0x1F169) or (>= 0x1F170 and <= 0x1F189) => new(
                'A' + (letter.Value - 0x1F130) % 32
            ),
            _ => letter,
        };

    private static bool IsHidden(Rune letter) =>
        ChangesEmoji(letter)
        || Rune.GetUnicodeCategory(letter)
            is UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.PrivateUse
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
        // Fillers, blanks that count as letters or signs, and half a character.
        || letter.Value
            is 0x034F
                or 0x115F
                or 0x1160
                or 0x17B4
                or 0x17B5
                or (>= 0x180B and <= 0x180F)
                or 0x2065
                or 0x2800
                or 0x3164
                or 0xFFA0
                or (>= 0xFFF0 and <= 0xFFFD)
                or (>= 0xE0000 and <= 0xE0FFF);

    /// <summary>Joiners, variants and skin tones.</summary>
    private static bool ChangesEmoji(Rune letter) =>
        letter.Value is 0x200D or 0x20E3 or (>= 0xFE00 and <= 0xFE0F) or (>= 0x1F3FB and <= 0x1F3FF);
}
