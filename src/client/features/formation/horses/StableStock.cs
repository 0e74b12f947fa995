/*
 * Keeps a bag's lists of free horses and spirits in step with the session as horses are compounded
 * or decomposed. Each method sends a request and works in the reply: on status 0 it changes the
 * lists where needed and then calls then, so the caller can redraw from them. On any other status
 * the lists stay as they are and then is not called.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The free horses and the spirits as a bag has last heard of them. It keeps up with what is called and released.</summary>
internal sealed class StableStock
{
    public List<VelkHorseBase> horseList = [];
    public List<VelkHorseSoul> horseSoulList = [];

    public void Compound(VelkHorsePackageItem? row, Action then)
    {
        // A missing row, or one that cannot be compounded, sends no request.
        if (row is not { CanCompound: true })
            return;
        Session.CompoundHorse(
            row.horseName,
            reply =>
            {
                if (reply.status != 0)
                    return;
                Hint(Local("horsepackage_compoundsuccess"));
                horseSoulList.Find(soul => soul.horseName == row.horseName)?.CopyFrom(reply.horseSoul);
                // Runs after the copy, which brings the new count: a spirit that has just reached
                // 0 disappears from the list.
                horseSoulList.RemoveAll(static soul => soul.count == 0);
                horseList.Add(reply.horse!);
                then();
            }
        );
    }

    /// <summary>What a horse would leave: fodder, and perhaps another horse.</summary>
    public static void Preview(int horseId, Action<IEnumerable<VelkRewardItem>, IEnumerable<VelkRewardItem>> then) =>
        Session.PreviewDecomposeHorse(
            horseId,
            reply =>
            {
                // Both sequences are lazy, so each pass over them builds new items. The second
                // holds one horse at most and may be empty.
                if (reply.status == 0)
                    then(
                        reply.addFodders.Select(fodder => new VelkRewardItem
                        {
                            itemName = fodder.fodderName,
                            count = fodder.count,
                        }),
                        reply.horse.Take(1).Select(horse => new VelkRewardItem { itemName = horse.horseName, count = 1 })
                    );
            }
        );

    public void Decompose(int horseId, Action then) =>
        Session.DecomposeHorse(
            horseId,
            reply =>
            {
                if (reply.status != 0)
                    return;
                Hint(Local("horsepackage_decomposesuccess"));
                horseList.RemoveAll(horse => horse.horseId == horseId);
                // A horse left behind joins at the end, unsorted; an empty reply adds nothing.
                horseList.AddRange(reply.horse.Take(1));
                then();
            }
        );
}
