/*
 * Stores the unworn fight souls in one list, with the id as the key for updates and removal.
 * Updates don't keep the list in order; it is sorted when VelkgetFightSoulItems asks for it.
 */
using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>Fight souls that no general wears.</summary>
    public sealed class VelkFightSoulCache
    {
        /// <summary>
        /// The food test compares b with a because false sorts before true: swapped, food with 5
        /// stars still comes before a wearable soul with 1 star. The id comes last to settle ties,
        /// as List.Sort doesn't keep equal items in their order.
        /// </summary>
        private static readonly VelkSort<FightSoulItem> order = VelkSort<FightSoulItem>.By(
            static (a, b) => IsFood(b).CompareTo(IsFood(a)),
            static (a, b) => a.star.CompareTo(b.star),
            static (a, b) => a.level.CompareTo(b.level),
            static (a, b) => a.totalExp.CompareTo(b.totalExp),
            static (a, b) => a.id.CompareTo(b.id)
        );

        public readonly List<FightSoulItem> soulItems = [];

        /// <summary>Souls that can be worn; the others are only food for them.</summary>
        public int Velksize() => soulItems.Count(static s => !IsFood(s));

        /// <summary>Food first, then the weakest.</summary>
        public FightSoulItem[] VelkgetFightSoulItems()
        {
            // Sorts the held list itself, then returns a copy, so souls can be removed while a
            // caller loops over the result.
            soulItems.Sort(order);
            return [.. soulItems];
        }

        public void VelkremoveFightSoul(int id)
        {
            // Searches from the end and removes at most one soul. An id that isn't held gives -1
            // and changes nothing.
            if (soulItems.FindLastIndex(s => s.id == id) is >= 0 and var last)
                soulItems.RemoveAt(last);
        }

        public void VelkUpdateFightSoul(FightSoulItem? soulItem) => soulItems.Merge(soulItem, static s => s.id);

        public void VelkUpdateFightSouls(List<FightSoulItem>? items) => soulItems.MergeAll(items, static s => s.id);

        public void Velkclear() => soulItems.Clear();

        private static bool IsFood(FightSoulItem soul) => soul.type == FightSoulType.FightSoulType_Exp;
    }
}
