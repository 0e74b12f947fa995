using Banners.Messages;

namespace Banners.Server;

/// <summary>A place where things can be had.</summary>
/// <param name="Kind">A <see cref="VelkDropSourceType"/>; it tells what the two ids mean.</param>
/// <param name="Status">A <see cref="VelkGuanQiaStatus"/>.</param>
/// <param name="Items">Everything that falls there.</param>
public sealed record DropSource(int Kind, int Status, List<string> Items, string Id1 = "", string Id2 = "")
{
    /// <summary>For a place that is not a stage.</summary>
    public static int StatusOf(bool open) => open ? VelkGuanQiaStatus.Unlocked : VelkGuanQiaStatus.Locked;

    public static int StatusOf(bool open, StageState? progress) =>
        !open || progress == null ? StatusOf(open)
        : progress.Stars < 3 ? VelkGuanQiaStatus.passed
        : VelkGuanQiaStatus.ThreeStar;
}

/// <summary>Tells where an item can be had. Every feature names its own places.</summary>
public sealed class DropGuideFeature : IFeature
{
    private const int MostStages = 24,
        MostLocked = 3;

    public void Map(Router router) => router.Map<VelkDropGuideReq, VelkDropGuideResp>("DropGuide", Guide);

    /// <summary>What can be swept comes first, then what else is open, the stores, and the next few that will open.</summary>
    private static VelkDropGuideResp Guide(Call c, VelkDropGuideReq request)
    {
        string item = request.itemName;
        var all = c.Realm.Features.SelectMany(feature => feature.Sources(c, item)).Where(source => source.Items.Exists(Yields));
        var open = all.ToLookup(source => source.Status >= VelkGuanQiaStatus.Unlocked);
        var stores = open[true].ToLookup(source => VelkDropSourceType.IsStore(source.Kind));
        var mastered = stores[false].ToLookup(source => source.Status == VelkGuanQiaStatus.ThreeStar);
        DropSource[] sources =
        [
            .. mastered[true].Reverse().Take(MostStages),
            .. mastered[false],
            .. stores[true],
            .. open[false].Take(MostLocked),
        ];
        return new()
        {
            itemName = item,
            count = Cap.Int(c.Count(item) + c.Player.Stable.Horses.Count(horse => horse.Name == item)),
            dropSourceItems = [.. sources.Select(source => Row(item, source))],
        };

        // What lies in a chest can be had where the chest falls.
        bool Yields(string fallen)
        {
            var chest = c.Rules.Item(fallen);
            return fallen == item
                || chest.Gives.Exists(goods => goods.Name == item)
                || chest.Books > 0 && item.StartsWith("skill_", StringComparison.Ordinal)
                || c.Rules.Drops(chest.Drops).Any(drop => drop.Item == item);
        }
    }

    private static VelkDropSourceItem Row(string item, DropSource source) =>
        new()
        {
            dropItems = source.Items,
            dropSource = new()
            {
                itemName = item,
                type = source.Kind,
                id1 = source.Id1,
                id2 = source.Id2,
                status = source.Status,
            },
        };
}
