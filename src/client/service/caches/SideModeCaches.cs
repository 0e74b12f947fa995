/*
 * Keeps the player's progress in five side modes: the heroes mode, the two kill chapters, the
 * exploration, the tower and the endless run. Each class holds the page as a whole and offers
 * finders by id, and the updates go through these finders or through a merge by key. Updates copy
 * into the objects already held where they can, so references to those objects stay current. The
 * tower and the endless run have two ways to clear, one for everything and one for the start of a
 * new run.
 */
using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>The chapters of the heroes mode.</summary>
    public sealed class VelkQunXiongCache
    {
        public readonly VelkQunXiongInitPB initPb = new();

        /// <summary>
        /// Null when the chapter isn't in initPb, which is why VelkUpdateDaGuanInfo then does
        /// nothing.
        /// </summary>
        public VelkQunXiongDaGuanInfo? VelkFindDaGuanInfo(int daguanID) => initPb.FindDaGuanAll(daguanID)?.info;

        public VelkQunXiongXiaoGuanInfo? VelkFindXiaoGuanInfo(int daguanID, int xiaoguanID) =>
            initPb.FindXiaoGuan(daguanID, xiaoguanID);

        public void VelkUpdateDaGuanInfo(VelkQunXiongDaGuanInfo info) => VelkFindDaGuanInfo(info.id)?.CopyFrom(info);

        /// <summary>
        /// The stage carries the id of its chapter, so both ids for the search come from it. If
        /// either is unknown, the stage is dropped and not added.
        /// </summary>
        public void VelkUpdateXiaoGuanInfo(VelkQunXiongXiaoGuanInfo stage) =>
            VelkFindXiaoGuanInfo(stage.daguanId, stage.id)?.CopyFrom(stage);
    }

    /// <summary>The two chapters that are fought for kills.</summary>
    public sealed class VelkHengSaoCache
    {
        /// <summary>
        /// The id that Chapter tells apart from all others.
        /// </summary>
        private const int Changbanpo = 1;

        public readonly VelkHengSaoInitPB initPb = new();

        /// <summary>
        /// Never needs a null check on the chapter, because Chapter picks one of two fixed fields.
        /// </summary>
        public VelkHengSaoDaGuanInfo VelkFindDaGuanInfo(int daguanID) => Chapter(daguanID).info;

        /// <summary>
        /// Unlike the chapter, the stage can be missing, and then the result is null.
        /// </summary>
        public VelkHengSaoXiaoGuanInfo? VelkFindXiaoGuanInfo(int daguanID, int xiaoguanID) =>
            Chapter(daguanID).xiaoguans.Find(x => x.id == xiaoguanID);

        public void VelkUpdateDaGuanInfo(VelkHengSaoDaGuanInfo info) => VelkFindDaGuanInfo(info.id).CopyFrom(info);

        public void VelkUpdateXiaoGuanInfo(VelkHengSaoXiaoGuanInfo stage) =>
            VelkFindXiaoGuanInfo(stage.daguanId, stage.id)?.CopyFrom(stage);

        /// <summary>
        /// Id 1 gives changbanpo, and any other id, such as 2 or 0, gives qixingguan. No id is
        /// rejected.
        /// </summary>
        private VelkHengSaoDaGuanAll Chapter(int id) => id == Changbanpo ? initPb.changbanpo : initPb.qixingguan;
    }

    public sealed class VelkExploreCache
    {
        /// <summary>
        /// The inner resp is created together with the outer one because VelkUpdateExploreResp
        /// copies into it without a check. Whoever assigns a new outer object must see that its
        /// inner resp is set before that call.
        /// </summary>
        public VelkInitExploreResp resp = new() { resp = new() };

        /// <summary>Another chapter has other generals of the day and of the week.</summary>
        public void VelkUpdateInitExploreResp(VelkChangeExploreLevelIdResp val) =>
            (resp.dailyWuJiangs, resp.weeklyWuJiang, resp.levelId) = (val.dailyWuJiangs, val.weeklyWuJiang, val.levelId);

        public void VelkUpdateExploreResp(VelkExploreResp? val) => resp.resp!.CopyFrom(val);
    }

    /// <summary>The run through the tower and the floors met so far.</summary>
    public sealed class VelkTongTianCache
    {
        public readonly VelkTongTianInfo info = new();
        public readonly List<VelkTongTianFloorItem> floorItems = [];

        public VelkTongTianFloorItem? VelkfindFloor(int floorId) => floorItems.Find(f => f.floorId == floorId);

        /// <summary>
        /// Uses floorId as the key, the same one by which VelkfindFloor searches.
        /// </summary>
        public void VelkUpdateFloorItems(List<VelkTongTianFloorItem>? floors) =>
            floorItems.MergeAll(floors, static f => f.floorId);

        /// <summary>
        /// Drops the generals of the run and all floors. The other values in info stay as they are.
        /// </summary>
        public void Velkclear()
        {
            info.wuJiangs.Clear();
            floorItems.Clear();
        }

        /// <summary>A new run: everybody lives.</summary>
        public void VelkclearBattleInfo()
        {
            info.wuJiangs.Clear();
            // The floors stay known in a new run, so the dead mark has to be taken off each guard
            // in place.
            foreach (var guard in floorItems.SelectMany(static f => f.wuJiangs))
                guard.isDead = false;
        }
    }

    /// <summary>The endless run, and what each general has lost in it.</summary>
    public sealed class VelkAlwaysAttackCache
    {
        public readonly VelkAlwaysAttackInfo alwaysAttackInfo = new();
        public readonly List<VelkAlwaysAttackDaGuanItem> daGuans = [];
        /// <summary>
        /// The key is the general's name, taken from the record itself.
        /// </summary>
        public readonly Dictionary<string, VelkAlwaysAttackWuJiang> bloodWuJiangs = [];

        public void VelkAddDaGuans(List<VelkAlwaysAttackDaGuanItem> stages) => daGuans.CopyFrom(stages);

        /// <summary>
        /// Returns the result of the merge, which callers should use in place of the record they
        /// passed in.
        /// </summary>
        public VelkAlwaysAttackWuJiang VelkUpdateAlwaysAttackWuJiang(VelkAlwaysAttackWuJiang wuJiang) =>
            bloodWuJiangs.Merge(wuJiang.name, wuJiang);

        public void VelkUpdateAlwaysAttackWuJiangs(List<VelkAlwaysAttackWuJiang> wuJiangs)
        {
            foreach (var wuJiang in wuJiangs)
                VelkUpdateAlwaysAttackWuJiang(wuJiang);
        }

        /// <summary>
        /// Leaves alwaysAttackInfo alone; only the stages and the losses of the generals go.
        /// </summary>
        public void VelkClear()
        {
            daGuans.Clear();
            bloodWuJiangs.Clear();
        }

        /// <summary>A new run: nobody has lost anything, and the team of the last one stands ready.</summary>
        public void VelkClearWuJiangs() => bloodWuJiangs.Clear();
    }
}
