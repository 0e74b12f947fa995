using Banners.Messages;

namespace Banners.Client;

/// <summary>What a screen needs to arrange a team: who can be placed, who stands where, and the skills that come along.</summary>
public sealed class FormationResp<T>
{
    public List<T> wuJiangs = [];

    /// <summary>Who has not reached it is not among them.</summary>
    public int leastLevel;
    public List<string> formationWuJiangs = [];
    public List<string> wiseskillIds = [];
}

/// <summary>A general who can be placed. Modes add what they know of him.</summary>
public class FormationWuJiangEx
{
    public WuJiangBase wuJiang = new();
}

/// <summary>A row in the list of generals who can be placed.</summary>
public sealed class FormationWuJiangExt<T>
{
    public T? wuJiangEx;
    public bool isLock;
    public bool isSelected;

    public void CopyFrom(FormationWuJiangExt<T>? sou)
    {
        if (sou != null)
            (wuJiangEx, isLock, isSelected) = (sou.wuJiangEx, sou.isLock, sou.isSelected);
    }
}

public static class Formations
{
    extension(VelkFormation team)
    {
        public bool IsSameAs(VelkFormation other) =>
            team.wuJiangs.SequenceEqual(other.wuJiangs) && team.wiseSkillIds.SequenceEqual(other.wiseSkillIds);

        public bool IsBattled(string? wuJiangName) => !string.IsNullOrEmpty(wuJiangName) && team.wuJiangs.Contains(wuJiangName);
    }
}
