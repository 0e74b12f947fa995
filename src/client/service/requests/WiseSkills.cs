/*
 * Loads the wise skills, answers questions about them and sends the requests that activate,
 * intensify and advance them. The lookups read wiseSkillResp and never load it, so a screen first
 * goes through VelkCheckWiseSkillResp with a callback. The three improving requests meet in
 * Improved, which books the items and copies the changed skill into the records held by the skill
 * list and the saved teams. They pass no error handler, so a screen hears of success only.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Skills of the strategists, which a team takes into battle. Their state is loaded when a screen first needs it.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The code in a reply to InitWiseSkill that brings no usable state.
    /// </summary>
    private const int NoSkills = -1;

    /// <summary>
    /// Returns what is there without loading it; the overload with a callback loads first. A later
    /// load puts a new object in place, so the result should not be kept.
    /// </summary>
    public VelkInitWiseSkillResp VelkCheckWiseSkillResp() => wiseSkillResp;

    /// <summary>An empty one, and a line in the log, when there is no such skill.</summary>
    public VelkWiseSkill VelkGetWiseSkill(string skillId)
    {
        if (wiseSkillResp.wiseSkills.Find(s => s.skillId == skillId) is { } found)
            return found;
        Log.Info($"error wiseskillId : {skillId}");
        return new();
    }

    /// <summary>Null as long as the skills have not been loaded.</summary>
    public VelkWiseSkillData? VelkGetWiseskillData(string wiseskillId) =>
        wiseSkillResp.wiseSkillDatas.Find(s => s.skillId == wiseskillId);

    public List<string> VelkGetWiseskillIds(List<VelkWiseSkillData>? wiseSkillDatas) =>
        wiseSkillDatas?.ConvertAll(static s => s.skillId) ?? [];

    /// <summary>
    /// A level missing from the table gives 0, which callers cannot tell from a level that needs no
    /// experience.
    /// </summary>
    public int VelkGetWiseSkillIntensifyRequiredExp(int level) =>
        wiseSkillResp.skillIntensifys.Find(i => i.level == level)?.requiredExp ?? 0;

    public int VelkGetWiseSkillActiveItemNum(string skillId) => VelkGetPackageItemNum(VelkGetWiseSkill(skillId).activateItemId);

    /// <summary>
    /// Looks for the row of the level the skill has now; null means the table has none for it.
    /// </summary>
    public VelkAdvanceConsume? VelkGetWiseSkillAdvanceConsume(VelkWiseSkillData value) =>
        wiseSkillResp.advanceConsumes.Find(c => c.skillId == value.skillId && c.level == value.advanceLevel);

    public List<int> VelkGetWiseSkillOpenLevels() => wiseSkillResp.openLevels;

    /// <summary>What activates one of them lies in the bag.</summary>
    public bool VelkCheckIsWiseskillCanActive(List<VelkWiseSkillData> datas) =>
        datas.Exists(s =>
            s.state == (int)VelkWiseSkillState.inactive
            && VelkGetWiseSkillActiveItemNum(s.skillId) >= VelkGetWiseSkill(s.skillId).activateItemNum
        );

    /// <summary>
    /// Puts the items with the least experience first, in the shared list itself.
    /// </summary>
    public void VelkSortWiseskillIntensifyConsumes() =>
        wiseSkillResp.intensifyItems.Sort(static (a, b) => a.exp.CompareTo(b.exp));

    /// <summary>Shows the object while a skill can be activated.</summary>
    public void VelkCheckWiseSkillResp(SceneObject hint) =>
        VelkCheckWiseSkillResp(skills =>
        {
            // The reply may arrive after the screen is gone, and the object with it.
            if (hint.IsAlive())
                hint.ActiveSelf = VelkCheckIsWiseskillCanActive(skills.wiseSkillDatas);
        });

    public void VelkCheckWiseSkillResp(Action<VelkInitWiseSkillResp> onFinished)
    {
        // Records in the list are the sign that the state has been loaded. While the list is
        // empty, each call asks the server again.
        if (wiseSkillResp.wiseSkillDatas.Count > 0)
            Finish(onFinished, wiseSkillResp);
        else
            Ask(
                "InitWiseSkill",
                new ServerAccept(),
                (VelkInitWiseSkillResp r) =>
                {
                    // Leaves the present state as it is and does not call back, so the next call
                    // can try again.
                    if (r.code == NoSkills)
                    {
                        Log.Info("InitWiseSkill failed, code = -1!!!");
                        return;
                    }
                    // Has to be stored before the sorting, which works on this field and not on
                    // the reply.
                    wiseSkillResp = r;
                    VelkSortWiseskillIntensifyConsumes();
                    Finish(onFinished, r);
                }
            );
    }

    /// <param name="onFinished">Only called on success, as with the next two.</param>
    public void VelkSendActiveWiseSkillReq(string skillId, Action<VelkWiseSkillData> onFinished) =>
        Ask(
            "ActivateWiseSkill",
            new VelkActivateWiseSkillReq { skillId = skillId },
            (VelkActivateWiseSkillResp r) =>
            {
                // The reply's skill is passed on only after the caches have it; with a code other
                // than 0 the callback is skipped.
                if (Improved(r.code, r.wiseSkillData, r.items))
                    Finish(onFinished, r.wiseSkillData);
            }
        );

    /// <param name="isOneVelkKey">The server picks the items.</param>
    public void VelkSendIntensifyWiseSkillReq(
        string skillId,
        string itemId,
        bool isOneVelkKey,
        Action<VelkIntensifyWiseSkillResp> onFinished
    ) =>
        Ask(
            "IntensifyWiseSkill",
            new VelkIntensifyWiseSkillReq
            {
                skillId = skillId,
                item = new() { itemId = itemId },
                isOneVelkKey = isOneVelkKey,
            },
            (VelkIntensifyWiseSkillResp r) =>
            {
                if (Improved(r.code, r.wiseSkillData, r.items))
                    Finish(onFinished, r);
            }
        );

    public void VelkSendAdvanceWiseSkillReq(string skillId, Action<VelkWiseSkillData> onFinished) =>
        Ask(
            "AdvanceWiseSkill",
            new VelkAdvanceWiseSkillReq { skillId = skillId },
            (VelkAdvanceWiseSkillResp r) =>
            {
                if (Improved(r.code, r.wiseSkillData, r.items))
                    Finish(onFinished, r.wiseSkillData);
            }
        );

    /// <summary>
    /// Common end of the three improving requests. It returns true only for code 0 and changes
    /// nothing otherwise, so items and skills stay as they were after a refusal.
    /// </summary>
    private bool Improved(int code, VelkWiseSkillData skill, List<VelkPackageItemInfo> items)
    {
        Log.Info("resp.code = " + code);
        if (code != 0)
            return false;
        Take(items);
        // The same skill may be recorded in several teams, so the search does not stop at the
        // first match. If a skill rises from level 2 to 3, a record left out here would go on
        // showing 2. Copying into the records keeps the objects that screens and teams already
        // hold.
        foreach (var held in SkillRecords)
            if (held.skillId == skill.skillId)
                held.CopyFrom(skill);
        return true;
    }

    /// <summary>The list of skills has one of each, and so has every team with which it goes along.</summary>
    private IEnumerable<VelkWiseSkillData> SkillRecords =>
        [
            .. wiseSkillResp.wiseSkillDatas,
            .. alwaysAttackCache.alwaysAttackInfo.wiseskillDatas,
            .. SavedTeams.SelectMany(team => team.wiseSkillDatas),
        ];

    /// <summary>
    /// A new kind of saved team has to be added here, or its skills keep their old values after an
    /// improvement. OfType drops the chapters whose formation is null, which would otherwise fail
    /// when SkillRecords reads their skills.
    /// </summary>
    private IEnumerable<VelkFormation> SavedTeams =>
        [
            BattleFormation,
            PVPBattleFormation,
            VelkMoWangFormation,
            VelkXianRenFormation,
            VelkHuBaoFormation,
            limitBossResp.formation,
            tongTianCache.info.formation,
            hengsaoCache.initPb.changbanpo.info.formation,
            hengsaoCache.initPb.qixingguan.info.formation,
            .. huBaoCache.resp.items.Select(escort => escort.formation),
            .. wangZheCache.wangZheInfo.formations,
            .. qunxiongCache.initPb.daGuans.Select(chapter => chapter.info.formation).OfType<VelkFormation>(),
        ];
}
