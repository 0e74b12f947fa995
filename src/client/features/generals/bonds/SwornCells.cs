/*
 * Fills the parts of the sworn window: the head with a general's facts and tastes, the choice of
 * sworn generals, the army's gain for each number of stars, the bond's properties and the chapters
 * of a life. SwornVelkUIManager attaches the components, loads the cell prefabs by their Cell
 * names and only then binds the values. BiographyList hands the general and the chapter's place to
 * a BiographyItem before it is bound, since the lock text and the story depend on both.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Who a general is, and what is known of his tastes.</summary>
public sealed class SwornHeadItem : CachedBehaviour
{
    private static readonly string[] countryColors = ["42a9d9", "86c23d", "e52c2c", "af70ea"];

    public Label zi = null!,
        country = null!,
        level = null!,
        title = null!,
        politics = null!,
        force = null!,
        brains = null!,
        commander = null!,
        likeItems = null!,
        likeTypes = null!,
        hateTypes = null!,
        biography = null!;
    public Sprite icon = null!,
        frame = null!;
    public SceneObject starRoot = null!;

    protected override void Wake() => TakeFields();

    /// <summary>
    /// Tastes come from the reply, while level, stars and frame come from the session's record of
    /// the same name. If either is missing nothing is written, and the head keeps what it showed.
    /// </summary>
    public void BindValue(InitSwornResp reply)
    {
        if (reply.detail is not { } detail || Session.VelkGetWuJiang(detail.name) is not { } general)
            return;
        string Fact(string column) => ActorTable.Fact(general.name, column);
        VelkAtlasHelper.VelkBindDropSprite(icon, general.name);
        VelkStarHelper.VelkBindHeadFrame(frame, general.breakLevel, false);
        VelkStarHelper.VelkShowStar(starRoot, general.star, title.Depth, default, new(10, 0, 0), 13, true, true);
        title.Text = Fact(ActorTable.actorName);
        zi.Text = Fact(ActorTable.actorZi);
        politics.Text = Fact(ActorTable.politics);
        force.Text = Fact(ActorTable.force);
        brains.Text = Fact(ActorTable.brains);
        commander.Text = Fact(ActorTable.commander);
        biography.Text = Fact(ActorTable.Biography);
        country.Text = GetCountry(ActorTable.Number(general.name, ActorTable.country));
        level.Text = general.isWuJiang ? $"{general.level}" : "";
        UpdatePerfer(detail);
    }

    public void UpdatePerfer(VelkWuJiang detail)
    {
        var prefer = detail.favorInfo.swornInfo.prefer;
        likeItems.Text = GetPreferInfo(prefer.likeItems);
        likeTypes.Text = GetPreferInfo(prefer.likeTypes);
        hateTypes.Text = GetPreferInfo(prefer.hateTypes);
    }

    /// <summary>
    /// Code 1 gives the country's name between [86c23d] and [-]. A code outside 0 to 3 finds no
    /// colour and gives an empty text.
    /// </summary>
    private static string GetCountry(int code) =>
        countryColors.ElementAtOrDefault(code) is { } color ? $"[{color}]{Local($"country_{code}")}[-]" : "";

    /// <summary>
    /// The status is tested before the id, so a taste not yet known does not show its name. An id
    /// that begins with gift_ is named by the gift table; any other is a type, so 3 becomes
    /// giftType_3.
    /// </summary>
    private static string GetPreferInfo(List<Preference> tastes) =>
        string.Join(
            ' ',
            tastes.Select(taste =>
                !taste.status ? Local("Sworn_Unknown")
                : taste.itemOrTypeID.StartsWith("gift_", StringComparison.Ordinal)
                    ? GiftTable.GetSwornGiftName(taste.itemOrTypeID)
                : Local($"giftType_{taste.itemOrTypeID}")
            )
        );
}

/// <summary>All who have sworn, to choose whom to visit.</summary>
public sealed class SwornList : VelkCheckedListBase<WuJiangBase>
{
    public const string Cell = "ui_item_wujiangdetailwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(DotlessWuJiangItem);
}

/// <summary>What the sworn generals with one number of stars give the army.</summary>
public sealed class AdditionItem : CachedBehaviour
{
    /// <param name="index">0 for those with one star.</param>
    /// <returns>Per cent.</returns>
    public float BindValue(List<WuJiangBase> generals, int index, float buff)
    {
        int count = generals.Count(general => general.star == index + 1);
        // Three generals with a buff of 0.015 give 4.5. The label rounds to two decimals, but the
        // figure returned for the caller's sum is not rounded.
        float percent = count * buff * 100;
        Labels[0].Text = $"{percent:0.##}{Local("%")}";
        Labels[1].Text = $"{count} {Local("Buffs_Num")}";
        return percent;
    }
}

public sealed class PropertyList : VelkListBase<AddProperty>
{
    public const string Cell = "ui_item_AddProperty";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(PropertyItem);
}

public sealed class PropertyItem : VelkListItemBase<AddProperty>
{
    protected override void VelkDoBindValue(AddProperty val)
    {
        Labels[0].Text = Local($"PropertyType_{val.type}");
        // Types before BlowCrit are plain amounts. From BlowCrit on the value is a fraction, so
        // 0.125 is written as +12.5%. The order of BondGain's values therefore matters here.
        Labels[1].Text = val.type < BondGain.BlowCrit ? $"+{val.addValue}" : $"+{val.addValue * 100:0.##}%";
    }
}

/// <summary>The chapters of a general's life.</summary>
public sealed class BiographyList : VelkCheckedListBase<BiographyInfo>
{
    public const string Cell = "ui_item_Biography";

    /// <summary>
    /// Must be set before UpdateList, because the cells copy it as they are bound.
    /// </summary>
    public VelkWuJiang detail = new();

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(BiographyItem);

    public int checkIndex(BiographyInfo chapter) => Array.IndexOf(VelkData ?? [], chapter);

    protected override void VelkBindValue(BiographyInfo val, SceneObject cell)
    {
        if (cell.Get<BiographyItem>() is { } item)
        {
            item.index = checkIndex(val);
            item.detail = detail;
        }
        base.VelkBindValue(val, cell);
    }
}

/// <summary>A chapter lies under its lock until it is claimed. Held, it shows its rewards.</summary>
public sealed class BiographyItem : VelkCheckedItemBase<BiographyInfo>, IPressed
{
    public const int Locked = 0,
        Claimable = 1;

    public int index;
    public VelkWuJiang detail = new();
    public Label limit = null!,
        hold = null!,
        story = null!;
    public Sprite suo = null!,
        bg = null!;
    public SceneObject detailPanel = null!,
        waits = null!;

    /// <summary>
    /// True once the chapter is claimed, as any status above Claimable counts. The cover is then
    /// off and the story can be read.
    /// </summary>
    private bool isClose => val.status > Claimable;

    protected override void Wake()
    {
        TakeFields();
        onDetailVelkClick = Clicks[0];
    }

    /// <summary>
    /// Chapter 0 asks for relation 1, which begins at bond level 10, since relation 0 needs no
    /// level at all. A sex without relation names gives an empty text.
    /// </summary>
    public static string GetUnlockCondition(int index, int sex) =>
        SwornHelper.NameOfRelation(index + 1, sex) is { Length: > 0 } relation ? Local("Sworn_Lock", relation) : "";

    protected override void VelkDoBindValue(BiographyInfo val)
    {
        bg.Object.ActiveSelf = !isClose;
        waits.ActiveSelf = val.status == Claimable;
        suo.Name = val.status == Locked ? "ui_com_suo" : "ui_com_suo1";
        limit.Text = GetUnlockCondition(index, detail.favorInfo.sex);
        hold.Text = Local(val.status == Claimable ? "bond_read" : "bond_hold");
        story.Text = isClose ? ResTableFullNameWrapper.GetItem("lifestory", detail.name, $"chapter{index + 1}") : "";
        VelkButtonHelper.VelkSetButtonEnabled(Object, !isClose);

        // Cells take their widgets when they are first switched on.
        detailPanel.ActiveSelf = true;
        // A slot without a reward is bound to an empty item, so a reused cell keeps nothing of the
        // chapter it showed before.
        for (int i = 0; i < Objects.Count; i++)
            Objects[i].GetOrAdd<BiographyRewardItem>().VelkValue = val.rewards.ElementAtOrDefault(i) ?? new();
        detailPanel.ActiveSelf = false;
    }

    /// <summary>
    /// Holding does nothing on a claimed chapter, which shows its story instead.
    /// </summary>
    public void OnPress(bool isDown)
    {
        if (!isClose)
            Peek.Show(detailPanel, isDown);
    }
}

public sealed class BiographyRewardItem : VelkReceivedItemProp;
