using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

/// <summary>The steady player's daily walk through the store. He buys what he has run out of, and souls and tokens for the rest.</summary>
internal sealed class Shopper(SteadyPlayer player)
{
    /// <summary>He has a page laid out anew while its price is no more than this share of his purse.</summary>
    private const double RefreshShare = 0.06;

    /// <summary>With fewer of a material or so little experience in potions, he is short.</summary>
    private const int FewMaterials = 30,
        FewPotions = 50_000;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <param name="gold">What he may spend on the page that sells for gold.</param>
    public void Walk(int gold)
    {
        foreach (string type in storeVelkUIManager.VelkGetTabKeys())
            if (type == StoreScreen.TYPE_YUANBAO)
                Buy(Open(type), gold);
            else if (StoreScreen.Holdings(type) > 0)
                SpendAll(type);
    }

    private StoreResp Open(string type) => player.Ask<StoreResp>(answer => Session.VelkInitStore(type, answer, null));

    private void SpendAll(string type)
    {
        var page = Open(type);
        Buy(page, StoreScreen.Holdings(type));
        while (page.refreshMoney <= RefreshShare * StoreScreen.Holdings(type))
        {
            page = player.Ask<StoreRefreshResp>(answer => Session.VelkRefreshStore(type, answer, null)).storeResp!;
            Buy(page, StoreScreen.Holdings(type));
        }
    }

    private void Buy(StoreResp page, int budget)
    {
        var onSale = page.items.Where(good => !good.isBought && good.levelId < Session.CurrentLevelId);
        foreach (var good in onSale.Where(good => Worth(good) > 0).OrderByDescending(Worth).ToList())
        {
            if (good.price * good.count > budget)
                continue;
            budget -= good.price * good.count;
            player.Do(() => Session.VelkbuyStoreItem(good.id, null, null));
        }
    }

    private static int Worth(StoreItem good) =>
        good.itemId.Split('_', 2) switch
        {
            ["soul", var general] => Session.BattleFormation.wuJiangs.Contains(general) ? 4 : 1,
            ["jiangling", var general] => Session.VelkIsWuJiang(general) ? 2 : 0,
            ["fightsoul", _] => 2 * Session.VelkVelkFightSoulCount() < Session.VelkSysInfo.maxFightSoulNum ? 2 : 0,
            _ => IsShortOf(good.itemId, good.count) ? 3 : 0,
        };

    private static bool IsShortOf(string item, int lot) =>
        item.Split('_') switch
        {
            ["box", "cailiao1"] => LacksAny("tie1", "tie2", "jia2", "yu2"),
            ["box", "cailiao2"] => LacksAny("tie3", "jia3", "yu3"),
            ["box", "cailiao3"] => LacksAny("tie5", "jia5", "yu5"),
            ["box", "bingshu"] => !Session
                .GetPackageItems(stack => stack.itemId.StartsWith("book_", StringComparison.Ordinal))
                .Exists(stack => stack.count > 0),
            [_, "cailiao", var material] => LacksAny(material),
            [_, _, "jingyan", _] => Session.VelkGetYaoShuis().Sum(potion => (long)potion.Held * potion.exp) < FewPotions,
            // He has nobody to shout to, and swaps no generals.
            [_, _, "xiaolaba" or "dalaba" or "jinlaba"] or ["inherite", _] => false,
            _ => Session.VelkGetPackageItemNum(item) <= lot,
        };

    private static bool LacksAny(params string[] materials) =>
        materials.Any(material => Session.VelkGetPackageItemNum($"item_cailiao_{material}") < FewMaterials);
}
