/*
 * Draws generals in the two parts of a formation window, the places of the team and the rows to
 * choose from. Both collect their widgets in Wake and hand them to a FormationFace, which fills or
 * empties them, so that a general looks alike in both. A place remembers its general and the
 * callback from its last binding and reports clicks with its position. A row adds the marks for
 * locked and already placed generals. The sealed types at the end fix the general's type to
 * FormationWuJiangEx.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general as places and rows of a formation show him.</summary>
internal sealed record FormationFace(Sprite Icon, Sprite Frame, Sprite Talent, Label Level, Label Title, SceneObject Stars)
{
    private const int StarSize = 13;

    private static readonly Vector3 starStep = new(10, 0, 0);

    public void Show(WuJiangBase general)
    {
        // Clear hides these two, and a place or row is bound again and again, so they must be
        // switched on here each time.
        Icon.Object.ActiveSelf = Talent.Object.ActiveSelf = true;
        Level.Text = $"{general.level}";
        Title.Text = VelkDropHelper.VelkGetWuJiangName(general.name, general.isAwake);
        VelkStarHelper.VelkShowStar(Stars, general.star, Title.Depth, default, starStep, StarSize, center: true, smallstar: true);
        VelkAtlasHelper.VelkBindDropSprite(Icon, general.name);
        VelkStarHelper.VelkBindHeadFrame(Frame, general.breakLevel, false);
        Talent.Name = VelkAssetHelper.VelkTalentIcon(general.name);
    }

    /// <summary>
    /// The frame stays, with the empty picture. The title is the caller's: a free place shows a
    /// waiting text, an empty row nothing.
    /// </summary>
    public void Clear(string title)
    {
        Icon.Object.ActiveSelf = Talent.Object.ActiveSelf = false;
        Level.Text = "";
        Title.Text = title;
        VelkStarHelper.VelkClearStar(Stars);
        Frame.Name = VelkStarHelper.EMPTY_HEAD;
    }
}

/// <summary>One place of a team.</summary>
public abstract class VelkFormationBaseWuJiang<T> : CachedBehaviour
    where T : FormationWuJiangEx
{
    /// <summary>
    /// Counted from 0 and set by TakeSlots. It is also the index into
    /// formationInfo.formationWuJiangs from which the place is filled.
    /// </summary>
    public int formationPos;
    public T? wuJiang;

    protected Label level = null!,
        title = null!;
    protected Sprite icon = null!,
        spItemFrame = null!,
        talent = null!;
    protected SceneObject star = null!;
    protected OnClickWrapper clickEvent = null!;

    private FormationFace face = null!;
    private Action<T?, int>? onClickAction;

    /// <summary>
    /// An empty name stands for a free place, so callers can gather names without testing for null.
    /// </summary>
    public string VelkwuJiangName => wuJiang?.wuJiang.name ?? "";

    /// <summary>
    /// Widgets are taken by index, so their order in the window's object must match this one.
    /// </summary>
    protected override void Wake()
    {
        level = Labels[0];
        title = Labels[1];
        icon = Sprites[0];
        spItemFrame = Sprites[1];
        talent = Sprites[2];
        star = Objects[0];
        clickEvent = Clicks[0];
        clickEvent.onClick = DoOnClick;
        // Comes last, because the record takes the widgets as they are at this moment.
        face = new(icon, spItemFrame, talent, level, title, star);
    }

    /// <summary>
    /// Called for each place whenever the team is drawn; null frees the place. The callback is
    /// replaced along with the general.
    /// </summary>
    public virtual void VelkBindValue(T? general, Action<T?, int>? onClick)
    {
        wuJiang = general;
        onClickAction = onClick;
        if (general == null)
            face.Clear(Local("waitForBattle"));
        else
            face.Show(general.wuJiang);
    }

    /// <summary>
    /// On a free place the general passed on is null, and the position alone tells which place was
    /// touched.
    /// </summary>
    public void DoOnClick(SceneObject sender) => onClickAction?.Invoke(wuJiang, formationPos);

    /// <summary>Somebody has just taken this place.</summary>
    public void Hop() => PopIn.Begin(Object, 0);
}

public sealed class VelkFormationWuJiang : VelkFormationBaseWuJiang<FormationWuJiangEx>;

/// <summary>A general who can be placed.</summary>
public abstract class VelkFormationBaseListItem<T> : VelkListItemBase<FormationWuJiangExt<T>>
    where T : FormationWuJiangEx
{
    protected Sprite icon = null!,
        spItemFrame = null!,
        talent = null!;
    protected Label level = null!,
        title = null!;
    protected SceneObject star = null!,
        cover = null!,
        selected = null!;

    private FormationFace face = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        icon = Sprites[0];
        spItemFrame = Sprites[1];
        talent = Sprites[2];
        level = Labels[0];
        title = Labels[1];
        star = Objects[0];
        cover = Objects[1];
        selected = Objects[2];
        face = new(icon, spItemFrame, talent, level, title, star);
    }

    protected override void VelkDoBindValue(FormationWuJiangExt<T> val)
    {
        var general = val.wuJiangEx?.wuJiang;
        // Filler rows hold a general object without a usable name, so a test for null alone would
        // not find them.
        bool isSomebody = !string.IsNullOrEmpty(general?.name);
        if (isSomebody)
            face.Show(general!);
        else
            face.Clear("");
        // Clear leaves an empty frame, which suits a place; in the list a row without a general
        // shows no frame at all.
        spItemFrame.Object.ActiveSelf = isSomebody;
        // The cover lies over locked and placed generals alike, the mark below over placed ones.
        // Without isSomebody a filler row would be covered too, since it is created locked.
        cover.ActiveSelf = isSomebody && (val.isLock || val.isSelected);
        selected.ActiveSelf = isSomebody && val.isSelected;
    }
}

public sealed class VelkFormationWuJiangItem : VelkFormationBaseListItem<FormationWuJiangEx>;

public abstract class VelkFormationBaseList<T> : VelkListBase<FormationWuJiangExt<T>>;

public sealed class VelkFormationWuJiangList : VelkFormationBaseList<FormationWuJiangEx>
{
    public const string Cell = "ui_item_formationwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkFormationWuJiangItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// Being locked, a filler row is passed over by the default isSkipSelect, so a click on it
    /// places nobody and the guide does not point at it.
    /// </summary>
    protected override FormationWuJiangExt<FormationWuJiangEx> CreateEmptyItem() => new() { wuJiangEx = new(), isLock = true };
}
