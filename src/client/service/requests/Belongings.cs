/*
 * Answers questions about items and generals from wuJCache, without asking the server. Souls and
 * tokens are kept as counts on the general records, so SoulItems and TokenItems turn them into
 * item stacks whenever a list or lookup needs them. The general records also cover those of whom
 * the player only has souls; isWuJiang tells the two apart. The update methods at the end pass new
 * records into the model.
 */
using Banners.Messages;

namespace Banners.Client;

// What the player owns, answered from the model.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// These prefixes make up the item ids of souls and tokens, and VelkGetPackageItemIncludeSoul
    /// compares whole ids, so a caller's id must start with the same text.
    /// </summary>
    private const string SoulPrefix = "soul_",
        TokenPrefix = "jiangling_";
    private const int SoulItem = 5,
        TokenItem = 7;

    /// <summary>Stacks of which something is left.</summary>
    public List<VelkPackageItemInfo> GetPackageItems(Predicate<VelkPackageItemInfo>? cond) =>
        wuJCache.packageItems.FindAll(s => s.count > 0 && cond?.Invoke(s) != false);

    /// <summary>
    /// GetPackageItems leaves out stacks with a count of 0, but no such filter is applied here, so
    /// check count before taking a result as something owned.
    /// </summary>
    public VelkPackageItemInfo? VelkGetPackageItem(string? itemId) => wuJCache.VelkFindPackageItem(itemId);

    /// <summary>
    /// An item that is not found counts as 0, so callers can compare the number without a null
    /// check.
    /// </summary>
    public int VelkGetPackageItemNum(string? itemId) => VelkGetPackageItem(itemId)?.count ?? 0;

    /// <summary>Souls and tokens count as things, too, though the bag doesn't hold them.</summary>
    public VelkPackageItemInfo? VelkGetPackageItemIncludeSoul(string itemId) =>
        VelkGetPackageItem(itemId) ?? SoulItems().Concat(TokenItems()).FirstOrDefault(i => i.itemId == itemId);

    /// <summary>
    /// Builds a new object on each call; changing its count does not change the general. A general
    /// named "x" with 12 souls becomes "soul_x", type 5, count 12.
    /// </summary>
    public VelkPackageItemInfo VelktransSoulToPackageItem(WuJiangBase wuJiang) =>
        new()
        {
            itemId = SoulPrefix + wuJiang.name,
            itemType = SoulItem,
            count = wuJiang.soulCount,
            price = wuJiang.price,
        };

    public VelkPackageItemInfo VelktransJianglingToPackageItem(WuJiangBase wuJiang) =>
        new()
        {
            itemId = TokenPrefix + wuJiang.name,
            itemType = TokenItem,
            count = wuJiang.jianglingCount,
            price = wuJiang.price,
        };

    public List<string> GetAllWuJiangNames() => VelkGetAllWuJiangs().ConvertAll(static g => g.name);

    /// <summary>
    /// The filter drops records that exist merely because of souls; VelkGetSummonWuJiangs passes
    /// null to keep them.
    /// </summary>
    public List<WuJiangBase> VelkGetAllWuJiangs() => wuJCache.VelkFindWuJiangs(static g => g.isWuJiang);

    /// <summary>Also those of whom the player only holds souls.</summary>
    public List<WuJiangBase> VelkGetSummonWuJiangs() => wuJCache.VelkFindWuJiangs(null);

    /// <summary>
    /// Reaching the price is enough: with soulRescruit 30, 30 souls qualify and 29 do not. Generals
    /// already owned are skipped however many souls they have.
    /// </summary>
    public bool VelkCanSummonWuJiang => wuJCache.wuJiangs.Exists(static g => !g.isWuJiang && g.soulCount >= g.soulRescruit);

    /// <summary>
    /// The pattern is false for a name without a record as well as for a general of whom only souls
    /// are held.
    /// </summary>
    public bool VelkIsWuJiang(string? wjName) => VelkGetWuJiang(wjName) is { isWuJiang: true };

    /// <summary>
    /// A record alone does not prove ownership; use VelkIsWuJiang for that.
    /// </summary>
    public WuJiangBase? VelkGetWuJiang(string? wuJiang) => wuJCache.VelkFindWuJiangInfo(wuJiang);

    /// <summary>
    /// Can be null even for a known general, so callers have to allow for a missing detail, as
    /// ShareTeaHours does.
    /// </summary>
    public VelkWuJiang? VelkGetWuJiangDetail(string? wuJiang) => wuJCache.VelkFindWuJiangDetail(wuJiang);

    public List<VelkYaoShuiItem> VelkGetYaoShuis() => wuJCache.yaoshuis;

    public List<VelkYaoShuiItem> VelkgetWuJiangKillYaoShuiItems() => wuJCache.wuJiangKillItems;

    public List<LegionTechInfo> VelkcheckLegionTechInfoList() => wuJCache.VelkcheckLegionTechInfoList();

    public void VelkupdateWuJiang(VelkWuJiang? detail) => Take(detail);

    public List<WuJiangBase> VelkUpdateWuJiangs(List<WuJiangBase>? infos) => wuJCache.VelkUpdateWuJiangs(infos);

    public List<VelkPackageItemInfo> VelkUpdatePackageItems(List<VelkPackageItemInfo>? packageItems) =>
        wuJCache.VelkUpdatePackageItems(packageItems);

    public VelkPackageItemInfo? VelkUpdatePackageItem(VelkPackageItemInfo? item) => wuJCache.VelkUpdatePackageItem(item);

    /// <summary>
    /// Evaluated lazily over the live list, so consume it at once: changing wuJiangs during the
    /// walk would throw.
    /// </summary>
    private IEnumerable<VelkPackageItemInfo> SoulItems() =>
        wuJCache.wuJiangs.Where(static g => g.soulCount > 0).Select(VelktransSoulToPackageItem);

    private IEnumerable<VelkPackageItemInfo> TokenItems() =>
        wuJCache.wuJiangs.Where(static g => g.jianglingCount > 0).Select(VelktransJianglingToPackageItem);
}
