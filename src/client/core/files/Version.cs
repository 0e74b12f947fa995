/*
 * Keeps a version as three numbers, set once on construction and ordered from main to macro.
 */
namespace Banners.Client;

/// <summary>Which resources a client has.</summary>
public sealed class Version(int mainVersion, int subVersion, int macroVersion)
{
    public int mainVersion { get; private set; } = mainVersion;
    public int subVersion { get; private set; } = subVersion;
    public int macroVersion { get; private set; } = macroVersion;

    /// <summary>
    /// Tuples compare from the left: 1.3.0 is greater than 1.2.9, and equal versions give false.
    /// </summary>
    public bool isGreaterThan(Version other) =>
        (mainVersion, subVersion, macroVersion).CompareTo((other.mainVersion, other.subVersion, other.macroVersion)) > 0;

    public override string ToString() => $"{mainVersion}.{subVersion}.{macroVersion}";
}
