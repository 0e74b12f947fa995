/*
 * Draws the rows of the hunt window, one list for the foes and one for the damage of the members,
 * and reads what the foe table holds. Each list names its cell prefab and item type; each item
 * collects its parts by index in Wake and fills them in VelkDoBindValue. UpdateBossItem brings
 * server replies into the foes already held.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Its keys are a foe's name with his tier behind it.</summary>
public static class VelkLegionBossTbl
{
    public const string tblName = "legionboss";

    public static string getTitle(string key) => ResTableFullNameWrapper.GetItem(tblName, key, "title");

    public static int getBreakLevel(string key) => ResTableFullNameWrapper.GetIntItem(tblName, key, "breakLevel");

    /// <summary>
    /// A single number scales all three axes: 1.5 gives (1.5, 1.5, 1.5). The fallback passed for
    /// the parse is 1.
    /// </summary>
    public static Vector3 getSize(string key) => new(Utils.TryParse(ResTableFullNameWrapper.GetItem(tblName, key, "size"), 1f));

    /// <summary>
    /// The foe wolf at level 3 has the key wolf3. A change of level leads to another row, so build
    /// the key anew and don't keep it.
    /// </summary>
    public static string Key(this VelkLegionBossItem boss) => $"{boss.bossId}{boss.level}";

    /// <summary>
    /// Copies into the foe with the same id instead of replacing him, so the window's chosen foe
    /// and the list cells that hold him see the new values. Null, or an id that isn't in the list,
    /// changes nothing.
    /// </summary>
    public static void UpdateBossItem(this VelkLegionBoss all, VelkLegionBossItem? changed) =>
        all.bosses.Find(boss => boss.bossId == changed?.bossId)?.CopyFrom(changed);
}

public sealed class VelkLegionBossList : VelkCheckedListBase<VelkLegionBossItem>
{
    public const string Cell = "ui_item_legionboss";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionBossItemProp);
}

/// <summary>The head of a foe, and whether he is in the field.</summary>
public sealed class VelkLegionBossItemProp : VelkCheckedItemBase<VelkLegionBossItem>
{
    private Sprite icon = null!,
        headFrame = null!,
        talent = null!;

    protected override void Wake()
    {
        // The indexes follow the order of the parts in the cell prefab and must change along with
        // it.
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
        icon = Sprites[0];
        headFrame = Sprites[1];
        talent = Sprites[2];
    }

    protected override void VelkDoBindValue(VelkLegionBossItem val)
    {
        Object.Name = val.bossId;
        VelkAtlasHelper.VelkBindDropSprite(icon, val.bossId);
        VelkStarHelper.VelkBindHeadFrame(headFrame, VelkLegionBossTbl.getBreakLevel(val.Key()), false);
        talent.Name = VelkAssetHelper.VelkTalentIcon(val.bossId);
        Field<SceneObject>("isOut").ActiveSelf = val.isActive;
    }
}

public sealed class VelkHurtRankList : VelkListBase<VelkRankPlayerInfo>
{
    public const string Cell = "ui_item_hurtrank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHurtRankItem);
}

/// <summary>A member and the damage that he has dealt; the first three wear medals.</summary>
public sealed class VelkHurtRankItem : VelkListItemBase<VelkRankPlayerInfo>
{
    private Sprite icon = null!,
        rankBack = null!;
    private Label rank = null!,
        playerName = null!,
        point = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks.Find(0);
        icon = Sprites[0];
        // The field's own name is the key of the lookup, so renaming the field changes which part
        // of the prefab is sought.
        rankBack = Field<Sprite>(nameof(rankBack));
        rank = Labels[0];
        playerName = Labels[1];
        point = Labels[2];
    }

    protected override void VelkDoBindValue(VelkRankPlayerInfo val)
    {
        PlaceMark.Show(icon, rank, val.rank);
        playerName.Text = val.playerBaseInfo.playerName;
        point.Text = $"{val.val}";
        // Marks the player's own row. Both cases are written, so a row that is bound to another
        // member loses the mark.
        rankBack.Name = val.playerBaseInfo.playerID == Player.playerId ? "honour_own" : "hollow";
    }
}
