/*
 * Holds what belongs to the generals beyond their own records: stories, event stages, stores, the
 * exclusive forge and the legion's techs. Stories and event items lie in dictionaries under the
 * general's name, while stores and techs are lists merged by type. Updates of a single stage or
 * weapon are copied only into a parent that is already held, so the parent has to be loaded first.
 * VelkClear empties the dictionaries, the stores, the techs and the contents of the forge.
 */
using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    // What hangs on the generals: their stories and event stages, the stores, the forge and the legion's knowledge.
    public sealed partial class VelkWuJiangCache
    {
        private readonly Dictionary<string, VelkLieZhuanItem> liezhuanItems = [];
        private readonly Dictionary<string, ActivityItem> activityItems = [];

        public readonly List<StoreResp> storeResps = [];
        public List<StoreRefreshItem>? storeRefreshItems;
        /// <summary>
        /// VelkUpdateExclusiveForgeInfo puts a new object here, while VelkClear keeps the object
        /// and empties its lists. A reference taken earlier therefore sees a clear but not an
        /// update.
        /// </summary>
        public ExclusiveForgeResp exclusiveForgeInfo = new();
        public readonly List<LegionTechInfo> legionInfos = [];

        /// <summary>The stage event as the server last told it.</summary>
        public ActivityPveInitResp? activityPveInitResp;

        /// <summary>
        /// The null check comes first because a dictionary throws on a null key.
        /// </summary>
        public VelkLieZhuanItem? VelkFindLieZhuanItem(string? name) =>
            name == null ? null : liezhuanItems.GetValueOrDefault(name);

        /// <summary>
        /// Files the story under its wuJiang, the name by which VelkFindLieZhuanItem looks it up.
        /// Callers should go on with the returned item.
        /// </summary>
        public VelkLieZhuanItem VelkUpdateLieZhuanItem(VelkLieZhuanItem item) => liezhuanItems.Merge(item.wuJiang, item);

        public void VelkUpdateLieZhuanItems(List<VelkLieZhuanItem> items)
        {
            foreach (var item in items)
                VelkUpdateLieZhuanItem(item);
        }

        /// <summary>
        /// Null when the story isn't held or has no such stage.
        /// </summary>
        public VelkLieZhuanXiaoGuan? VelkFindLieZhuanXiaoGuan(string? name, int xiaoGuanId) =>
            VelkFindLieZhuanItem(name)?.FindXiaoGuan(xiaoGuanId);

        /// <summary>A stage of a story that was never loaded comes with the story.</summary>
        public VelkLieZhuanXiaoGuan? VelkUpdateLieZhuanXiaoGuan(VelkLieZhuanXiaoGuan xiaoGuan) =>
            VelkFindLieZhuanXiaoGuan(xiaoGuan.wuJiang, xiaoGuan.xiaoguanId)?.CopyFrom(xiaoGuan);

        /// <summary>
        /// An empty name counts as no general, just like null.
        /// </summary>
        public ActivityItem? FindActivityItem(string? name) =>
            string.IsNullOrEmpty(name) ? null : activityItems.GetValueOrDefault(name);

        public ActivityItem UpdateActivityItem(ActivityItem item) => activityItems.Merge(item.wuJiang, item);

        /// <summary>The stage that leads to this one.</summary>
        public ActivityXiaoGuan? FindLastActivityXiaoguan(string? name, int xiaoGuanId) =>
            FindActivityItem(name)?.FindXiaoGuanFromNextID(xiaoGuanId);

        public void VelkUpdateStoreResp(StoreResp? val) => storeResps.Merge(val, static p => p.typeId);

        /// <summary>
        /// Two keys are at work: typeId finds the store, then id finds the item in it. If that
        /// store isn't held, or item is null, nothing is stored and the result is null.
        /// </summary>
        public StoreItem? VelkUpdateStoreItem(StoreItem? item) =>
            storeResps.Find(p => p.typeId == item?.typeId)?.items.Merge(item, static g => g.id);

        /// <summary>
        /// Replaces the whole list, and a null from the caller is stored as null, so readers must
        /// check for it.
        /// </summary>
        public void VelkUpdateStoreRefreshItems(List<StoreRefreshItem>? items) => storeRefreshItems = items;

        public void VelkUpdateExclusiveForgeInfo(ExclusiveForgeResp info)
        {
            // Sorting comes before the assignment, so the new forge is already in order when it
            // becomes visible.
            VelkSortExclusiveWeapon(info.exclusiveWeapons);
            exclusiveForgeInfo = info;
        }

        /// <summary>A weapon of a general whom the forge doesn't list comes with the forge.</summary>
        public void VelkUpdateExclusiveWeapon(ExclusiveWeapon? weapon) =>
            exclusiveForgeInfo.exclusiveWeapons.Find(w => w.wuJiangName == weapon?.wuJiangName)?.CopyFrom(weapon);

        public void VelkupdateLegionTechInfo(LegionTechInfo? info) => legionInfos.Merge(info, static t => t.type);

        /// <summary>
        /// Wraps the three values in a record and hands it to the other overload, so both forms are
        /// merged by type in the same way.
        /// </summary>
        public void VelkupdateLegionTechInfo(string type, int level, double addVal) =>
            VelkupdateLegionTechInfo(
                new()
                {
                    type = type,
                    level = level,
                    addVal = addVal,
                }
            );

        public void VelkupdateLegionTechInfos(List<LegionTechInfo> infos)
        {
            foreach (var info in infos)
                VelkupdateLegionTechInfo(info);
        }

        /// <summary>
        /// Hands out the held list and no copy: later updates show up in it, and VelkClear empties
        /// it for the caller too.
        /// </summary>
        public List<LegionTechInfo> VelkcheckLegionTechInfoList() => legionInfos;
    }
}
