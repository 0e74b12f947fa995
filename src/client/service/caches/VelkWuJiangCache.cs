using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>The player's generals and belongings. Counts that arrive are what is held now, never a difference.</summary>
    public sealed partial class VelkWuJiangCache
    {
        private readonly Dictionary<string, VelkWuJiang> wuJiangDetails = [];

        /// <summary>Every general the player knows of, also those of whom he only holds souls.</summary>
        public readonly List<WuJiangBase> wuJiangs = [];

        /// <summary>The team of the campaign and the main screen.</summary>
        public readonly VelkFormation formation = new();
        public readonly List<VelkPackageItemInfo> packageItems = [];
        public readonly List<VelkYaoShuiItem> yaoshuis = [];
        public List<VelkYaoShuiItem> wuJiangKillItems = [];

        public WuJiangBase? VelkFindWuJiangInfo(string? name) => wuJiangs.Find(g => g.name == name);

        public List<WuJiangBase> VelkFindWuJiangs(Predicate<WuJiangBase>? cond) => wuJiangs.FindAll(cond ?? (static _ => true));

        public WuJiangBase? VelkDoUpdateWuJiangInfo(WuJiangBase? info) => wuJiangs.Merge(info, static g => g.name);

        public WuJiangBase? VelkUpdateWuJiangInfo(WuJiangBase? info) => VelkDoUpdateWuJiangInfo(info);

        public List<WuJiangBase> VelkUpdateWuJiangs(List<WuJiangBase>? infos)
        {
            wuJiangs.MergeAll(infos, static g => g.name);
            return wuJiangs;
        }

        public VelkWuJiang? VelkFindWuJiangDetail(string? name) => name == null ? null : wuJiangDetails.GetValueOrDefault(name);

        /// <summary>Only generals who are owned have a full record, so its general counts as owned from here on.</summary>
        /// <returns>The record that is now held.</returns>
        public VelkWuJiang VelkdoUpdateWuJiangDetail(VelkWuJiang detail)
        {
            if (VelkFindWuJiangInfo(detail.name) is { } known)
                known.CopyFrom(detail);
            else
                wuJiangs.Add(new WuJiangBase().CopyFrom(detail));
            if (wuJiangDetails.TryGetValue(detail.name, out var held))
                return held.CopyFrom(detail);
            return wuJiangDetails[detail.name] = detail;
        }

        public VelkWuJiang VelkUpdateWuJiangDetail(VelkWuJiang detail) => VelkdoUpdateWuJiangDetail(detail);

        public void VelkUpdateWuJiangDetails(List<VelkWuJiang> details)
        {
            foreach (var detail in details)
                VelkdoUpdateWuJiangDetail(detail);
        }

        public void VelkUpdateWuJiangKillNum(string wuJiangName, int killNum)
        {
            if (VelkFindWuJiangDetail(wuJiangName) is { } general)
                general.killNum = killNum;
            VelkFindWuJiangInfo(wuJiangName)?.killNum = killNum;
        }

        /// <summary>Owned generals first, the strongest of them in front; if wanted, the team before all in its own order.</summary>
        public void VelkSort(bool battledFirst) =>
            wuJiangs.CopyFrom([
                .. from g in wuJiangs
                let slot = battledFirst && formation.IsBattled(g.name) ? formation.wuJiangs.IndexOf(g.name) : int.MaxValue
                orderby slot, g.isWuJiang descending, g.star descending, g.Fight descending
                select g,
            ]);

        public VelkFormation VelkUpdateFormation(VelkFormation? battleFormation) => formation.CopyFrom(battleFormation);

        public List<VelkYaoShuiItem> VelkUpdateYaoShuis(List<VelkYaoShuiItem>? vals)
        {
            yaoshuis.MergeAll(vals, static y => y.id);
            return yaoshuis;
        }

        public List<VelkYaoShuiItem> VelkUpdateWuJiangKillItems(List<VelkYaoShuiItem>? vals) =>
            vals is { Count: > 0 } ? wuJiangKillItems = vals : wuJiangKillItems;

        public VelkPackageItemInfo? VelkFindPackageItem(string? itemName) => packageItems.Find(s => s.itemId == itemName);

        /// <summary>A stack of which nothing is left goes.</summary>
        public VelkPackageItemInfo? VelkUpdatePackageItem(VelkPackageItemInfo? item)
        {
            if (item is not { count: <= 0 })
                return packageItems.Merge(item, static s => s.itemId);
            if (VelkFindPackageItem(item.itemId) is { } spent)
                packageItems.Remove(spent);
            return null;
        }

        public List<VelkPackageItemInfo> VelkUpdatePackageItems(List<VelkPackageItemInfo>? infos)
        {
            if (packageItems.Count == 0)
                packageItems.AddRange(infos ?? []);
            else
                foreach (var item in infos ?? [])
                    VelkUpdatePackageItem(item);
            return packageItems;
        }

        public void VelkClear()
        {
            wuJiangs.Clear();
            wuJiangDetails.Clear();
            liezhuanItems.Clear();
            activityItems.Clear();
            formation.wuJiangs.Clear();
            yaoshuis.Clear();
            wuJiangKillItems = [];
            packageItems.Clear();
            storeResps.Clear();
            // Open windows go on reckoning with the old ones.
            exclusiveForgeInfo.exclusiveWeapons = [];
            exclusiveForgeInfo.quenchingMaterials.Clear();
            exclusiveForgeInfo.forgeMaterials.Clear();
            legionInfos.Clear();
        }
    }
}
