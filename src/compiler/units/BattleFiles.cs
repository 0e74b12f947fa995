/*
 * Builds the skills, the fighters and the told levels when constructed, and writes the fighters as
 * one .res file and each level as another.
 */
using Banners.Compiler.Output;
using Banners.Messages;

namespace Banners.Compiler.Units;

/// <summary>The fighters and the told battles, as the client loads them beside the tables.</summary>
public sealed class BattleFiles
{
    private readonly UnitBook _units;
    private readonly SortedDictionary<string, PBLevelInfo> _levels;

    public SkillBook Skills { get; }

    public BattleFiles(Content content, Faults faults)
    {
        // The order is needed: the units take the skills, and the levels take the units.
        Skills = new(content, faults);
        _units = new(content, Skills, faults);
        _levels = new LevelFiles(content, _units, faults).Read();
    }

    public void Write(Installation installation, string folder, byte[] key)
    {
        installation.Write($"{folder}/allWarrior.res", _units.All(), key);
        foreach (var (name, level) in _levels)
            installation.Write($"{folder}/{name}.res", level, key);
    }
}
