using Banners.Engine;

namespace Banners.Client;

/// <summary>Names for players who have no idea: a first part and, where there is a list of them, a second one.</summary>
public sealed class RandomNames
{
    private readonly string[] lineArray1 = Lines("name1"), lineArray2 = Lines("name2");

    public string Next() => Draw(lineArray1) + Draw(lineArray2);

    private static string Draw(string[] parts) => parts.Length == 0 ? "" : parts[World.Random.Next(parts.Length)];

    private static string[] Lines(string asset) => Assets.Text(asset) is { Length: > 0 } text ? text.Split('\n') : [];
}
