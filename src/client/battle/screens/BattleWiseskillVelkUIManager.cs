/*
 * Drives the strategists' skill icons of a battle window. A subclass sets currentBattleType, then
 * VelkInitOther splits the widgets between the sides and puts them at rest, and
 * VelkInitWiseskillData fills them from the level record. Items and ids run in parallel: the index
 * of an id in its side's list is the index of its item. A Notify_WiseSkill message is looked up in
 * the id list of its side, and the index found picks the item that WiseskillItemTranslate slides
 * out and back.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Whose strategists a battle window shows, and where.</summary>
public enum VelkBattleType
{
    /// <summary>Both sides', at the left and the right edge.</summary>
    Pvp,

    /// <summary>The player's, at the left edge.</summary>
    Pve,

    /// <summary>The player's, at the upper edge.</summary>
    LimitBoss,
}

/// <summary>The strategists' skills at the edge of a fight. One that is cast slides out, stays a while, and comes back grey.</summary>
public abstract class BattleWiseskillVelkUIManager : UIManager
{
    /// <summary>
    /// Local positions at rest and when shown: the player's items move 75 to the right, the enemy's
    /// 96 to the left, and those of a LimitBoss window 70 down. A whole run takes 0.5 + 2 + 0.5 = 3
    /// seconds.
    /// </summary>
    public const float MY_WISESKILL_ITEM_START_POS_X = 65,
        MY_WISESKILL_ITEM_START_END_X = 140,
        ENEMY_WISESKILL_ITEM_START_POS_X = -44,
        ENEMY_WISESKILL_ITEM_END_POS_X = -140,
        MY_LIMITBOSS_WISESKILL_ITEM_START_POS_Y = -40,
        MY_LIMITBOSS_WISESKILL_ITEM_END_POS_Y = -110,
        MOVING_TIME = 0.5f,
        MAINTAIN_TIME = 2;
    public const string WISE_SKILL_PRE = "junshi_";
    private const int ItemsOfSide = 3;

    private static readonly Color START_COLOR = Color.White,
        GRAY_COLOR = Color.FromBytes(100, 100, 100);

    private readonly List<SceneObject> _myWiseskillItems = [],
        _enemyWiseskillItems = [];
    private List<string> _myWiseskillIds = [],
        _enemyWiseskillIds = [];

    /// <summary>Set before the widgets are taken.</summary>
    protected VelkBattleType currentBattleType;

    public override void VelkInitOther()
    {
        // Indices 0 to 2 are the player's and 3 to 5 the enemy's. A shorter list leaves the later
        // slots out, and items past the sixth are ignored.
        var items = ObjectList(2);
        for (int i = 0; i < Math.Min(items.Count, 2 * ItemsOfSide); i++)
            (i < ItemsOfSide ? _myWiseskillItems : _enemyWiseskillItems).Add(items[i]);
        // This reads currentBattleType through WayOf, which is why the type has to be set first.
        VelkResetWiseskillInfo();
    }

    public override void VelkDoActive() => MsgCenter.instance.Subscribe(MsgDef.Notify_WiseSkill, VelkTriggerWiseskill);

    public void VelkResetWiseskillInfo()
    {
        foreach (var item in _myWiseskillItems)
            VelkInitwiseskillItemsPos(item, isEnemy: false);
        foreach (var item in _enemyWiseskillItems)
            VelkInitwiseskillItemsPos(item, isEnemy: true);
        foreach (var item in _myWiseskillItems.Concat(_enemyWiseskillItems))
            IconOf(item).Color = START_COLOR;
        // A slide still under way would carry its item off the rest position again.
        Stop(nameof(WiseskillItemTranslate));
    }

    public void VelkInitwiseskillItemsPos(SceneObject item, bool isEnemy) => item.LocalPosition = WayOf(item, isEnemy).Home;

    public void VelkInitWiseskillData(LevelInfo level)
    {
        var mine = VelkGetWiseskillIdsByWiseSkillInfo(level.playerWiseSkill);
        // In the other modes the enemy's id list stays as it is, empty from the start, so an enemy
        // cast finds no slot there.
        if (currentBattleType == VelkBattleType.Pvp)
            VelkInitWiseskillData(mine, VelkGetWiseskillIdsByWiseSkillInfo(level.enemyWiseSkill));
        else
            VelkInitWiseskillData(mine);
    }

    public void VelkInitWiseskillData(List<string> myIds, List<string> enemyIds)
    {
        VelkInitWiseskillData(myIds);
        _enemyWiseskillIds = enemyIds;
        VelkInitWiseskillData(_enemyWiseskillItems, enemyIds);
    }

    public void VelkInitWiseskillData(List<string> myIds)
    {
        _myWiseskillIds = myIds;
        VelkInitWiseskillData(_myWiseskillItems, myIds);
    }

    private static void VelkInitWiseskillData(List<SceneObject> items, List<string> ids)
    {
        // All are hidden first because the answer below only ever shows items. With no ids the
        // session is not asked at all.
        foreach (var item in items)
            item.ActiveSelf = false;
        if (ids.Count == 0)
            return;
        // Zip ends with the shorter list: two ids for three items leave the third hidden, and a
        // fourth id gets no item. The level comes from the session's skill data and is 0 for an id
        // that is not in it.
        Session.VelkCheckWiseSkillResp(state =>
        {
            // An opponent may bring a skill that the player has never learnt.
            foreach (var (item, id) in items.Zip(ids))
                ShowSkill(item, id, state.wiseSkillDatas.Find(own => own.skillId == id)?.advanceLevel ?? 0);
        });
    }

    private static void ShowSkill(SceneObject item, string id, int advanceLevel)
    {
        item.ActiveSelf = true;
        VelkAtlasHelper.VelkBindWiseSkillIconSprite(id, IconOf(item));
        VelkStarHelper.VelkBindWiseSkillFrame(item.Find("Sprite_frame")!.Get<Sprite>()!, advanceLevel, false);
        item.Find("Label_skillName")!.Get<Label>()!.Text = VelkWiseSkillTbl.getName(id);
    }

    /// <summary>
    /// Keeps the order of the record, which decides the slot of each skill.
    /// </summary>
    public static List<string> VelkGetWiseskillIdsByWiseSkillInfo(WiseSkillInfo info) =>
        info.skill.ConvertAll(static skill => VelkGetWiseskillFullName(skill.name));

    public static string VelkGetWiseskillFullName(string name) => WISE_SKILL_PRE + name;

    private void VelkTriggerWiseskill(object? obj)
    {
        // The message carries the skill's name without prefix and whether the player's side cast
        // it. Null, another type or a shorter array ends here with a warning.
        if (obj is not object[] { Length: >= 2 } cast)
        {
            Log.Warning($"error params count,objs.Length = {(obj as object[])?.Length ?? 0}");
            return;
        }
        string id = VelkGetWiseskillFullName((string)cast[0]);
        bool mine = (bool)cast[1];
        Log.Info($"isMyselfTrigger = {mine} wiseskillId = {id}");
        var items = mine ? _myWiseskillItems : _enemyWiseskillItems;
        // The ids were stored with the prefix, so the name from the message needs the same one to
        // be found.
        int slot = (mine ? _myWiseskillIds : _enemyWiseskillIds).IndexOf(id);
        if (slot < 0)
            Log.Info($"wrong wiseskillId : {id}");
        else if (slot < items.Count && Object.Active)
            Start(WiseskillItemTranslate(items[slot], isEnemy: !mine), nameof(WiseskillItemTranslate));
    }

    private IEnumerator WiseskillItemTranslate(SceneObject item, bool isEnemy)
    {
        // Both ends are taken from the constants on the sliding axis, so they are right even if
        // the item is in mid-slide when this starts.
        var (rest, shown) = WayOf(item, isEnemy);
        var icon = IconOf(item);
        for (var slide = Utils.TimeLerp01(MOVING_TIME, false, SlideOut, force01: true); slide.MoveNext(); )
            yield return null;
        yield return Wait.Seconds(MAINTAIN_TIME);
        for (var slide = Utils.TimeLerp01(MOVING_TIME, false, SlideBack, force01: true); slide.MoveNext(); )
            yield return null;

        void SlideOut(float part) => item.LocalPosition = Vector3.Lerp(rest, shown, part);

        void SlideBack(float part)
        {
            // Halfway back, one of the player's items at the left edge is at 102.5, between 140
            // and 65, with its icon half grey. The icon is left grey at the end;
            // VelkResetWiseskillInfo turns it white.
            item.LocalPosition = Vector3.Lerp(shown, rest, part);
            icon.Color = Color.Lerp(START_COLOR, GRAY_COLOR, part);
        }
    }

    private (Vector3 Home, Vector3 Shown) WayOf(SceneObject item, bool isEnemy)
    {
        // Only the sliding axis is replaced; the other coordinates stay as the item has them. The
        // enemy is tested first, so its items slide along X in every mode.
        var at = item.LocalPosition;
        if (isEnemy)
            return (at with { X = ENEMY_WISESKILL_ITEM_START_POS_X }, at with { X = ENEMY_WISESKILL_ITEM_END_POS_X });
        if (currentBattleType == VelkBattleType.LimitBoss)
            return (
                at with
                {
                    Y = MY_LIMITBOSS_WISESKILL_ITEM_START_POS_Y,
                },
                at with
                {
                    Y = MY_LIMITBOSS_WISESKILL_ITEM_END_POS_Y,
                }
            );
        return (at with { X = MY_WISESKILL_ITEM_START_POS_X }, at with { X = MY_WISESKILL_ITEM_START_END_X });
    }

    private static Sprite IconOf(SceneObject item) => item.Find("Sprite_icon")!.Get<Sprite>()!;
}
