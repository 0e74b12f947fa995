/*
 * Draws bonds between generals: a list whose cells show a bond's bonuses and members, and a
 * separate cell for the stars that a member needs. VelkDestinyItem passes each member's name to a
 * VelkDestinyWuJiangItem, which asks Session whether the player has him. DestinyUpgradeWujiangItem
 * is filled directly by the window that raises a bond, and darkens a head whose stars do not
 * suffice.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkDestinyList : VelkListBase<VelkDestiny>
{
    protected override string PrefabName => "ui_item_destiny";
    protected override Type ItemType => typeof(VelkDestinyItem);
}

/// <summary>A bond: its name, what it gives, and its members on a red cord.</summary>
public sealed class VelkDestinyItem : VelkListItemBase<VelkDestiny>
{
    public const int MostMembers = 5;
    private static readonly Color complete = Color.FromBytes(134, 194, 61),
        incomplete = Color.FromBytes(177, 169, 168);

    public Label destinyName = null!,
        desc = null!;
    public List<VelkDestinyWuJiangItem> wuJiangs = [];
    public SceneObject levelUpBtn = null!,
        levelDetailBtn = null!,
        levelMaxBtn = null!;

    protected override void Wake()
    {
        destinyName = Labels[0];
        desc = Labels[1];
        // Objects 0 to 4 are the members and 5 to 7 the buttons, so MostMembers cannot change
        // without moving those indices and the prefab with them.
        wuJiangs = [.. Enumerable.Range(0, MostMembers).Select(position => Objects[position].GetOrAdd<VelkDestinyWuJiangItem>())];
        levelUpBtn = Objects[5];
        levelDetailBtn = Objects[6];
        levelMaxBtn = Objects[7];
        onDetailVelkClick = Clicks.Find(0);
    }

    protected override void VelkDoBindValue(VelkDestiny val) => VelkBindValue(val, false);

    public void VelkBindValue(VelkDestiny destiny, bool normalSize)
    {
        // Goes through all the slots, not just the members: past the end ElementAtOrDefault gives
        // null, which hides the slot. A bond of three hides slots 3 and 4, even if a larger bond
        // filled them before.
        for (int i = 0; i < wuJiangs.Count; i++)
            wuJiangs[i].VelkBindValue(destiny.wuJiangs.ElementAtOrDefault(i), normalSize);
        var level = destiny.Current;
        destinyName.Text = level.name;
        desc.Color = destiny.IsComplete ? complete : incomplete;
        desc.Text =
            Part("hurt", level.hurt, "%  ")
            + Part("life", level.life, "% ")
            + Part("crit", level.crit, " ")
            + Part("defcrit", level.defCrit, "");
        levelMaxBtn.ActiveSelf = destiny.IsAtTop;
        levelUpBtn.ActiveSelf = destiny.CanlevelUp;
        // Shown only when neither of the two conditions above holds: not at the top, and not ready
        // to rise.
        levelDetailBtn.ActiveSelf = !destiny.IsAtTop && !destiny.CanlevelUp;

        // A bonus of 0 gives no text at all, so its label and spacing vanish too; a hurt of 5
        // gives the local word followed by "+5%" and two spaces.
        static string Part(string key, int value, string end) => value > 0 ? $"{Local(key)} +{value}{end}" : "";
    }
}

/// <summary>A member of a bond; dark while he does not serve the player.</summary>
public sealed class VelkDestinyWuJiangItem : VelkItemBase
{
    protected override void BindDesc() => descProp.Show(itemName, true, "", -1);

    public void VelkBindValue(string? name, bool normalSize)
    {
        itemName = name ?? "";
        isNull = itemName == "";
        Object.ActiveSelf = !isNull;
        if (isNull)
            return;
        // A record alone is not enough: unless isWuJiang is true he counts as not owned, which
        // turns on Objects[0] and draws the frame for break level 0.
        var owned = Session.VelkGetWuJiang(itemName) is { isWuJiang: true } general ? general : null;
        VelkAtlasHelper.VelkBindDropSprite(Sprites[0], itemName, normalSize);
        VelkStarHelper.VelkBindHeadFrame(Sprites[1], owned?.breakLevel ?? 0, normalSize);
        Objects[0].ActiveSelf = owned == null;
        Labels.Find(0)?.Text = ActorTable.TitleOf(itemName);
    }
}

/// <summary>A member of a bond with the stars that its next level asks of him.</summary>
public sealed class DestinyUpgradeWujiangItem : CachedBehaviour
{
    public void VelkBindValue(string name, int needStar)
    {
        // The sprites come in a fixed order: first the stars, as many as Places, then head, frame
        // and talent. With needStar 3 the first three stars are shown.
        for (int star = 0; star < VelkStarHelper.Places; star++)
            Sprites[star].Object.ActiveSelf = star < needStar;
        // Lays the row out again now that some stars are hidden.
        Object.GetBelow<Grid>()[0].Reposition();
        var head = Sprites[VelkStarHelper.Places];
        VelkAtlasHelper.VelkBindDropSprite(head, name);
        head.Color = Tints.Of(VelkDestinyHelper.HasStars(name, needStar));
        VelkStarHelper.VelkBindHeadFrame(Sprites[VelkStarHelper.Places + 1], 0, false);
        Sprites[VelkStarHelper.Places + 2].Name = VelkAssetHelper.VelkTalentIcon(name);
        Labels[0].Text = ActorTable.TitleOf(name);
    }
}
