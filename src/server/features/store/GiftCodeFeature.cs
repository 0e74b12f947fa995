/*
 * Redeems words that players type for goods. Redeem looks the word up, Judge decides without
 * changing anything, and Use hands out the goods and counts the use. Two records limit a code: the
 * batch that a player has taken, and the shared count of uses for each code.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>The words of table srv_giftcode bring their goods, one of each batch to a player. They open with the reward hall.</summary>
public sealed class GiftCodeFeature : IFeature
{
    /// <summary>
    /// The length is tested before the word is put in upper case and looked up; a longer one is
    /// answered as not existing.
    /// </summary>
    private const int Longest = 32;
    private const string Hall = "rewards";

    public void Map(Router router) => router.Map<VelkGiftCodeReq, VelkGiftCodeResp>("RewardGiftCode", Redeem);

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.showGiftCode = true;
        var info = main.sysInfo!;
        c.Open(Hall, (level, stage) => (info.unlockJiangliLevel, info.unlockJiangliLevelId) = (level, stage));
    }

    /// <summary>
    /// This is the live dictionary, and Use writes into it. A code that nobody has used has no
    /// entry and counts as 0.
    /// </summary>
    private static Dictionary<string, int> Uses(Call c) => c.Shared<GiftCodeUses>("giftcodes").Counts;

    private static VelkGiftCodeResp Redeem(Call c, VelkGiftCodeReq request)
    {
        var code = request.code.Length > Longest ? null : c.Rules.Data["srv_giftcode"].Find(request.code.ToUpperInvariant());
        int status = code == null ? VelkEGiftCodeStatus.NotExist : Judge(c, code.Value);
        var goods = status == VelkEGiftCodeStatus.Success ? Use(c, code!.Value) : [];
        return new()
        {
            status = status,
            items = goods.Rewards(),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>Whether this player may use the code now, or else why not.</summary>
    public static int Judge(Call c, Table.Row code)
    {
        // The first test that fails gives the answer, so a player who has had this batch hears
        // that even if the code is also used up.
        if (c.HasTaken(Batch(code)))
            return VelkEGiftCodeStatus.ReceivedSameType;
        // An empty cell means no limit. With uses at 100, the player who finds a count of 99 still
        // gets his goods and the next does not.
        if (code["uses"] != "" && Uses(c).GetValueOrDefault(code.Key) >= code.Int("uses"))
            return VelkEGiftCodeStatus.NoCount;
        if (code["channel"] != "" && code["channel"] != c.Session.Channel)
            return VelkEGiftCodeStatus.WrongChannel;
        // Both the first and the last day count as valid, and an empty last day means no end.
        if (c.ZoneDay() < code.Int("first") || code["last"] != "" && c.ZoneDay() > code.Int("last"))
            return VelkEGiftCodeStatus.InvalidDate;
        if (!c.IsUnlocked(Hall) || c.Player.Level < code.Int("level"))
            return VelkEGiftCodeStatus.NotOpen;
        return VelkEGiftCodeStatus.Success;
    }

    private static List<Goods> Use(Call c, Table.Row code)
    {
        var goods = code.GoodsIn("goods");
        // The result of GiveOnce is not looked at, so Use must follow a Success from Judge;
        // otherwise goods would be reported and a use counted without a gift.
        c.GiveOnce(Batch(code), goods);
        Uses(c)[code.Key] = Uses(c).GetValueOrDefault(code.Key) + 1;
        return goods;
    }

    private static string Batch(Table.Row code) => $"code/{code["batch"]}";
}

/// <summary>How often each code has been used in a zone.</summary>
[ProtoContract]
public sealed class GiftCodeUses : Extensible
{
    [ProtoMember(1)]
    public Dictionary<string, int> Counts = [];
}
