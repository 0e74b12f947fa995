/*
 * Judges a gift for one general by his row in srv_taste, and turns that into the points that
 * BondFeature grants. What the player is shown depends on Bond.Tried: the taste of a gift stays
 * Unknown until that gift was given once, except for the common one.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>How a general takes gifts, and how much of that the player knows.</summary>
public sealed class Tastes(Call c, GeneralState general)
{
    /// <summary>
    /// Hated to Favourite are positions in the list from Rates, so the two orders must agree.
    /// Unknown and Common have no place in it.
    /// </summary>
    public const int Unknown = -1,
        Hated = 0,
        Plain = 1,
        Liked = 2,
        Favourite = 3,
        Common = 4;

    private const string CommonGift = "gift_wan1";

    private Table.Row? Row => c.Rules.Data["srv_taste"].Find(general.Name);

    /// <summary>What a gift counts for when it is hated, plain, liked or the favourite.</summary>
    public static List<float> Rates(Call c) =>
        [
            (float)c.Rules.Number("hatedGiftRate"),
            1,
            (float)c.Rules.Number("likedGiftRate"),
            (float)c.Rules.Number("favouriteGiftRate"),
        ];

    /// <summary>
    /// The order decides: the one favourite gift wins over the taste for its type. A general
    /// without a row finds everything plain but the common gift.
    /// </summary>
    public int Of(string gift)
    {
        string type = c.Rules.Data["giftItem"].Find(gift)?["type"] ?? "";
        return gift == CommonGift ? Common
            : gift == Row?["favourite"] ? Favourite
            : type == Row?["liked"] ? Liked
            : type == Row?["hated"] ? Hated
            : Plain;
    }

    /// <summary>
    /// Rounded down once for the whole count: 3 gifts of 15 points at a rate of 1.5 make 67, while
    /// one at a time they would make 66. The long keeps the product of points and count from
    /// overflowing.
    /// </summary>
    public int Worth(string gift, int count) =>
        (int)(
            (long)c.Rules.Data["giftItem"][gift].Int("addNum")
            * count
            * (Of(gift) is not Common and var taste ? Rates(c)[taste] : 1)
        );

    public GiftItem Stack(string gift) =>
        new()
        {
            giftId = gift,
            count = (int)c.Count(gift),
            status = $"{(gift == CommonGift || general.Bond.Tried.Contains(gift) ? Of(gift) : Unknown)}",
        };

    public PreferenceInfo Known() =>
        new()
        {
            likeItems = Told("favourite", Favourite),
            likeTypes = Told("liked", Liked),
            hateTypes = Told("hated", Hated),
        };

    /// <summary>
    /// Status turns true once any tried gift had this taste. A favourite that is also of the liked
    /// type reveals only the favourite, because Of names one taste.
    /// </summary>
    private List<Preference> Told(string column, int taste) =>
        Row is { } row
            ? [new() { itemOrTypeID = row[column], status = general.Bond.Tried.Exists(gift => Of(gift) == taste) }]
            : [];
}
