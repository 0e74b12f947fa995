using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the screens share on which generals are won.</summary>
public static class Recruiting
{
    public const string GeneralPrefix = "wujiang_",
        SoulPrefix = "soul_",
        OneDraw = "item_lookfor_1",
        TenDraws = "item_lookfor_10";

    private static readonly string[] countryBadges = ["ui_com_wei1", "ui_com_shu1", "ui_com_wu1", "ui_com_qun1"];

    public static bool IsGeneral(string item) => item.StartsWith(GeneralPrefix, StringComparison.Ordinal);

    public static bool IsSouls(string item) => item.StartsWith(SoulPrefix, StringComparison.Ordinal);

    /// <summary>The orders in the bag: the server takes one before it takes gold.</summary>
    public static int FreeDraws => Session.VelkGetPackageItemNum(OneDraw);

    /// <summary>What a row of rewards was for the player: a general who served him already has come as souls.</summary>
    public static List<VelkRewardItem> AsReceived(List<VelkRewardItem> rewards, IEnumerable<string> ownedBefore)
    {
        HashSet<string> known = [.. ownedBefore];
        return rewards.ConvertAll(reward =>
            !IsGeneral(reward.itemName) || known.Add(reward.itemName)
                ? reward
                : new()
                {
                    itemName = SoulPrefix + reward.itemName,
                    count = ActorTable.Number(reward.itemName, "tradecount") * Math.Max(1, reward.count),
                }
        );
    }

    /// <summary>What rewards that still wait would be for the player as he stands now.</summary>
    public static List<VelkRewardItem> AsOffered(List<VelkRewardItem> rewards) =>
        AsReceived(rewards, Session.GetAllWuJiangNames());

    /// <param name="index">0 is the active one.</param>
    public static string SkillOf(string general, int index) =>
        ResTableFullNameWrapper.GetItem(
            VelkWuJiangSkillTbl.tblName,
            general,
            index == 0 ? VelkWuJiangSkillTbl.activeskill : $"autoskill{index}"
        );

    public static void BindCountry(Sprite badge, string general)
    {
        if (countryBadges.ElementAtOrDefault(ActorTable.Number(general, "country")) is { } name)
            badge.Name = name;
    }

    /// <summary>Shows the first so many of a row of stars.</summary>
    public static void BindStars(SceneObject row, int count)
    {
        for (int i = 0; i < row.Children.Count; i++)
            row.Children[i].ActiveSelf = i < count;
    }

    /// <summary>What stands over a draw: whether anybody has come, or only souls and goods.</summary>
    public static void BindBanner(SceneObject banner, bool hasGeneral) =>
        banner.GetBelow<Label>()[0].Text = Local(hasGeneral ? "draw_result" : "draw_goods");

    public static void PlaySound(string sound) =>
        ObjectCache.instance.CacheAssets(true, "recruiting", null, () => SysDelegate.playUISound?.Invoke(sound), sound);

    /// <summary>Whether the player has the gold. If not, he is offered more, or only told where nothing is sold.</summary>
    public static bool CheckGold(UIManager screen, int price)
    {
        if (Player.gold >= price || !GenSDKHelper.instance.HideSubmit)
            return TopBar.CheckGold(price);
        string lack = Local("store_buy_error_notEnough", Local("store_type_yuanbao"));
        screen.VelkShowWarning(Local("BuyTitle"), lack, Local("sure"), null, false);
        return false;
    }
}
