using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Names of roles: proposals for players who have no idea, and what is wrong with those that they write.</summary>
public sealed class RoleNames
{
    /// <summary>Characters of the far languages count twice.</summary>
    private const int Widest = 12;

    private readonly string[] lineArray1 = Lines("name1"),
        lineArray2 = Lines("name2");

    /// <summary>A first part and, where there is a list of them, a second one.</summary>
    public string Next() => Draw(lineArray1) + Draw(lineArray2);

    /// <summary>Why a role can't have the name; null when it can.</summary>
    public static string? FaultIn(string name) =>
        name.Sum(static letter => letter > 255 ? 2 : 1) > Widest ? "warning_nickNameTooLong"
        : name.Any(char.IsWhiteSpace) ? "warning_name_no_blank"
        : name == "" ? "warning_name_empty"
        : !VelkWordFilter.IsValid(name) || name.Contains('[') || Lettering.Shown(name) != name || Lettering.IsOfGame(name)
            ? "warning_name_invalid"
        : Lettering.MixesAlphabets(name) ? "warning_name_mixed"
        : null;

    private static string Draw(string[] parts) => parts.Length == 0 ? "" : parts[World.Random.Next(parts.Length)];

    private static string[] Lines(string asset)
    {
        string? text = Assets.Text(Languages.Twin(asset)) ?? Assets.Text(asset);
        return string.IsNullOrEmpty(text) ? [] : text.Split('\n');
    }
}
