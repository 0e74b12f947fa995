/*
 * Draws small rows of wise skills in windows that show one team or three teams a side.
 * WiseSkillSlots does the drawing for both: it hides surplus slots, then fills the rest with
 * picture, frame and, if wanted, a tip on press. The two abstract windows split their second
 * object list into the player's half and the enemy's in VelkInitOther, which must run before the
 * Init methods, as these draw into the stored halves. Skills given by id, and those of three
 * teams, are drawn from the callback of Session.VelkCheckWiseSkillResp; single-team data is drawn
 * at once.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Small pictures of a team's wise skills, each with the children "Sprite_icon" and "Sprite_frame".</summary>
public static class WiseSkillSlots
{
    /// <summary>
    /// Counts the slots of one team in the single-team window and the teams of one side in the
    /// three-team window, as both split their objects with OfSide.
    /// </summary>
    private const int PerSide = 3;

    /// <summary>The first three of a window's objects are the player's; any further ones the enemy's.</summary>
    internal static List<SceneObject> OfSide(Widgets<SceneObject> objects, int side) =>
        objects.Count > side * PerSide ? [.. Enumerable.Range(side * PerSide, PerSide).Select(i => objects[i])] : [];

    /// <summary>Slots without a skill are hidden.</summary>
    public static void Show(List<SceneObject> slots, List<VelkWiseSkillData>? skills, Vector3 tipOffset)
    {
        // Null skills count as none and hide the whole row. Two skills in three slots hide the
        // third; with five skills nothing is hidden, and Zip below stops after the third slot,
        // dropping the last two.
        HideFrom(slots, skills?.Count ?? 0);
        foreach (var (slot, skill) in slots.Zip(skills ?? []))
            Show(slot, skill, tipOffset);
    }

    internal static void HideFrom(List<SceneObject> slots, int first)
    {
        foreach (var slot in slots.Skip(first))
            slot.ActiveSelf = false;
    }

    private static void Show(SceneObject slot, VelkWiseSkillData skill, Vector3 tipOffset)
    {
        var face = new WiseSkillFace(Picture("Sprite_icon"), Picture("Sprite_frame"));
        slot.ActiveSelf = true;
        face.Show(skill);
        // DontShow is a marker, not a position: it leaves out the press helper, so this call
        // attaches no tip. Otherwise the tip hangs on the frame's object.
        if (tipOffset == VelkWiseskillDesPanelOffset.DontShow)
            Log.Info("tipsOffset is zero,do not show tips!");
        else
            WiseSkillVelkUIManager.AddPressHelper(skill, face.Frame.Object, tipOffset);

        // Both children must exist in the slot and carry a Sprite, as a missing one throws here.
        Sprite Picture(string name) => slot.Find(name)!.Get<Sprite>()!;
    }
}

/// <summary>A window that shows the wise skills of the player's team, and perhaps of the enemy's, in its second list of objects.</summary>
public abstract class WiseSkillDisplayVelkUIManager : UIManager
{
    protected List<SceneObject> _wiseSkillItems = [],
        _enemySkillItems = [];

    public override void VelkInitOther()
    {
        _wiseSkillItems = WiseSkillSlots.OfSide(ObjectList(2), 0);
        _enemySkillItems = WiseSkillSlots.OfSide(ObjectList(2), 1);
    }

    protected void VelkInitWiseSkillInfo(List<string>? mine, List<string>? enemy, Vector3 tipOffset)
    {
        // Ids are turned into skills by WiseSkills.Own for both sides, whereas
        // VelkInitWiseSkillData draws the data just as it is given.
        VelkBindWiseSkillItemsSprite(_wiseSkillItems, mine, tipOffset);
        VelkBindWiseSkillItemsSprite(_enemySkillItems, enemy, tipOffset);
    }

    protected void VelkInitWiseSkillData(List<VelkWiseSkillData>? mine, List<VelkWiseSkillData>? enemy, Vector3 tipOffset)
    {
        VelkBindWiseSkillItemsSpriteByWiseskillData(_wiseSkillItems, mine, tipOffset);
        VelkBindWiseSkillItemsSpriteByWiseskillData(_enemySkillItems, enemy, tipOffset);
    }

    /// <summary>Shows them as far as the player has raised them.</summary>
    protected static void VelkBindWiseSkillItemsSprite(List<SceneObject> slots, List<string>? ids, Vector3 tipOffset)
    {
        // Surplus slots are hidden straight away, without waiting for the callback; the others
        // keep their look until it runs. The ids are looked up inside the callback, once the
        // skills are there.
        WiseSkillSlots.HideFrom(slots, ids?.Count ?? 0);
        if (ids is { Count: > 0 } && slots.Count > 0)
            Session.VelkCheckWiseSkillResp(_ => WiseSkillSlots.Show(slots, ids.ConvertAll(WiseSkills.Own), tipOffset));
    }

    protected static void VelkBindWiseSkillItemsSpriteByWiseskillData(
        List<SceneObject> slots,
        List<VelkWiseSkillData>? skills,
        Vector3 tipOffset
    ) => WiseSkillSlots.Show(slots, skills, tipOffset);
}

/// <summary>The same for three teams a side: each object of the second list has the slots of one team as its own objects.</summary>
public abstract class WiseSkillsDisplayVelkUIManager : UIManager
{
    /// <summary>
    /// Passed as the rank for the player's own teams; the enemy's teams get the opponent's rank.
    /// </summary>
    private const int NoRank = -1;

    protected List<SceneObject> _myWiseSkillParents = [],
        _enemySkillParents = [];

    public override void VelkInitOther()
    {
        _myWiseSkillParents = WiseSkillSlots.OfSide(ObjectList(2), 0);
        _enemySkillParents = WiseSkillSlots.OfSide(ObjectList(2), 1);
    }

    protected void VelkInitWiseSkillInfo(List<VelkFormation>? mine, List<VelkFormation>? enemy, Vector3 tipOffset, int oppRank)
    {
        VelkBindWiseSkillItemsSprites(_myWiseSkillParents, VelkGetWiseSkillDataLists(mine), tipOffset, NoRank);
        VelkBindWiseSkillItemsSprites(_enemySkillParents, VelkGetWiseSkillDataLists(enemy), tipOffset, oppRank);
    }

    /// <summary>
    /// The order of the formations is kept, because the place in the list decides which group of
    /// slots a team gets. Null gives an empty list.
    /// </summary>
    protected static List<List<VelkWiseSkillData>> VelkGetWiseSkillDataLists(List<VelkFormation>? formations) =>
        formations?.ConvertAll(formation => formation.wiseSkillDatas) ?? [];

    protected static void VelkBindWiseSkillItemsSprites(
        List<SceneObject> groups,
        List<List<VelkWiseSkillData>> teams,
        Vector3 tipOffset,
        int rank
    )
    {
        for (int team = 0; team < groups.Count; team++)
        {
            List<SceneObject> slots = [.. groups[team].Get<SceneObjectContainer>()!.pars];
            // The loop follows the groups, not the teams, so a group without a team gets an empty
            // list and is hidden. TeamsShown is a count: if it gives 2, teams 0 and 1 are drawn
            // and team 2 is hidden.
            VelkBindWiseSkillItemsSprites(
                slots,
                teams.ElementAtOrDefault(team) ?? [],
                tipOffset,
                team < KingSecrets.TeamsShown(rank)
            );
        }
    }

    protected static void VelkBindWiseSkillItemsSprites(
        List<SceneObject> slots,
        List<VelkWiseSkillData> skills,
        Vector3 tipOffset,
        bool shown
    )
    {
        // A team that must stay unseen is treated as one without skills, so its slots are hidden
        // and nothing is requested for it.
        WiseSkillSlots.HideFrom(slots, shown ? skills.Count : 0);
        if (shown && skills.Count > 0)
            Session.VelkCheckWiseSkillResp(_ => WiseSkillSlots.Show(slots, skills, tipOffset));
    }
}
