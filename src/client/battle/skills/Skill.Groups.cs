using Banners.Messages;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Reading the lists of numbers that say what a skill gives and inflicts.</summary>
    public sealed partial class Skill
    {
        /// <summary>A buff or a parameter. The stage is -1 in a skill that has no stages.</summary>
        private readonly record struct Group(int Who, int Id, int Value, int Millis, int Stage);

        private int EnbuffSize => sData.IsMultiStage ? 5 : 4;
        private int DebuffSize => EnbuffSize - 1;

        private Group Enbuff(int ith) => GroupAt(sData.enbuffs, ith + 1, who: sData.enbuffs[ith]);

        private Group Debuff(int ith) => GroupAt(sData.debuffs, ith, who: 0);

        private Group GroupAt(List<int> list, int id, int who) =>
            new(who, list[id], list[id + 1], list[id + 2], sData.IsMultiStage ? list[id + 3] : -1);

        private bool IsOfThisStage(Group group) => !sData.IsMultiStage || group.Stage == multiSkillRound - 1;

        private void Lay(Group group, Soldier target) =>
            target.buff.Enable(group.Id, owner, this, group.Value, group.Millis * 0.001f);

        // The lists come from the server. Mended once, they can be walked without a doubt.
        private void DropBrokenGroups()
        {
            int dropped = DropBroken(sData.enbuffs, EnbuffSize, idAt: 1) + DropBroken(sData.debuffs, DebuffSize, idAt: 0);
            // Half a stage is never launched.
            if (sData.flyInfo.Count % 2 == 1)
                dropped++;
            if (dropped > 0)
                LogError($"{dropped} broken groups are left out.");
        }

        private static int DropBroken(List<int> list, int size, int idAt)
        {
            int rest = list.Count % size;
            list.RemoveRange(list.Count - rest, rest);
            int dropped = Math.Sign(rest);
            for (int ith = list.Count - size; ith >= 0; ith -= size)
            {
                if (list[ith + idAt] >= 0)
                    continue;
                list.RemoveRange(ith, size);
                dropped++;
            }
            return dropped;
        }
    }
}
