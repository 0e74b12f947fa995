/*
 * Draws fight souls wherever they appear: in a general's slots, in the list of loose souls and as
 * the gain of a hunt. SoulFace holds the common look of ring, beast and flame; each cell type adds
 * one to its first object in Wake, then calls Show or ShowEmpty when it is bound. The cells add
 * their own labels, worded by SoulWords. VelkZhanHunExpTbl looks up experience and gains in the
 * tables, with a column for each star.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Experience and gains of fight souls, by their stars.</summary>
public static class VelkZhanHunExpTbl
{
    public const string ExpTblName = "zhanhun",
        AddValueTblName = "zhanhunadd";

    /// <summary>
    /// The order is the rule here: star 1 is the first column, star 5 the last.
    /// </summary>
    private static readonly string[] columns = ["white", "green", "blue", "purple", "orange"];

    /// <summary>
    /// Star 1 gives "white" and 5 "orange"; 0, 6 and anything else outside the range give an empty
    /// name, not an exception.
    /// </summary>
    public static string VelkfightSoulStar(int star) => columns.ElementAtOrDefault(star - 1) ?? "";

    public static int NeededAt(int star, int level) =>
        ResTableFullNameWrapper.GetIntItem(ExpTblName, $"{level}", VelkfightSoulStar(star));

    /// <summary>
    /// Rows are keyed by type and level together, such as "2_7" for type 2 at level 7, while the
    /// experience table goes by level alone.
    /// </summary>
    public static string GainAt(int type, int star, int level) =>
        ResTableFullNameWrapper.GetItem(AddValueTblName, $"{type}_{level}", VelkfightSoulStar(star));
}

/// <summary>How fight souls are named.</summary>
public static class SoulWords
{
    extension(FightSoulItem soul)
    {
        public bool IsEssence => soul.type == FightSoulType.FightSoulType_Exp;
        public string GainTitle => Local($"fightSoulValTitle_{soul.type}");

        /// <summary>"+1.5%".</summary>
        public string GainText(object amount) => Local($"fightSoulVal_{soul.type}", FormattableString.Invariant($"{amount}"));

        public void NameIn(Label label)
        {
            label.Text = Local($"fightsoul_{soul.type}");
            label.Color = VelkFightSoulHelper.VelkTypeColor(soul.type);
        }
    }
}

/// <summary>A fight soul as it is seen: sprites 0 its ring, 1 its beast; effect 0 its flame.</summary>
public sealed class SoulFace : CachedBehaviour
{
    /// <summary>
    /// The effect of an empty slot that can be filled. Its name in fx.fxName also serves as the
    /// mark that the invitation is what is set there.
    /// </summary>
    private const string Invitation = "fx_ui_jiahao01";

    private Sprite frame = null!,
        beast = null!;
    private UI3DFX fx = null!;

    protected override void Wake()
    {
        frame = Sprites[0];
        beast = Sprites[1];
        fx = Effects[0];
    }

    // A flame goes out with its window, or with a cell that is put aside.
    protected override void OnEnable() => Kindle();

    /// <summary>
    /// Lights the flame again after the face was switched off. An empty face without an invitation
    /// has neither a beast nor the effect's name, and stays dark.
    /// </summary>
    public void Kindle()
    {
        if (beast.Name != "" || fx.fxName == Invitation)
            fx.Play();
    }

    public void Show(int type, int star)
    {
        frame.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(star);
        beast.Name = VelkFightSoulHelper.Beast(type);
        VelkFightSoulHelper.PlayFightSoulFX(fx, type, star);
        fx.Play();
    }

    /// <param name="invites">The player could fill it.</param>
    public void ShowEmpty(bool invites)
    {
        frame.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(0);
        beast.Name = "";
        // A soul's old flame is put out, and so is an invitation no longer wanted; one that is
        // still wanted is kept and played again. Clearing the name matters, as Kindle would
        // otherwise take the face for an inviting one.
        if (!invites || fx.fxName != Invitation)
        {
            fx.Stop();
            fx.fxName = "";
        }
        if (invites)
            fx.Play(Invitation, null);
    }
}

/// <summary>One of a general's five slots.</summary>
public sealed class VelkFightSoulScriptItem : CachedBehaviour
{
    private static readonly Color hintColour = Color.FromBytes(255, 255, 153);

    public Sprite icon = null!;
    public Label hint = null!,
        type = null!,
        level = null!,
        addVal = null!;
    public SceneObject valObj = null!;
    public int pos,
        unlockLevel;
    public FightSoul? fightSoul;
    public Action<FightSoul?, int, int>? onClickEvent;

    private SoulFace face = null!;

    protected override void Wake()
    {
        TakeFields();
        face = Objects[0].Add<SoulFace>();
        hint.Color = hintColour;
        Object.GetOrAdd<OnClickWrapper>().onClick = VelkDoClick;
    }

    /// <summary>
    /// Passes on the slot's soul as it was bound, even if the slot is locked; the unlock level goes
    /// along so that the receiver can tell.
    /// </summary>
    public void VelkDoClick(SceneObject sender) => onClickEvent?.Invoke(fightSoul, pos, unlockLevel);

    public void VelkBindValue(Action<FightSoul?, int, int> onClickEvent, FightSoul? fightSoul, int pos, int unlockLevel)
    {
        this.onClickEvent = onClickEvent;
        this.fightSoul = fightSoul;
        this.pos = pos;
        this.unlockLevel = unlockLevel;
        bool isOpen = Player.Level >= unlockLevel;
        // Null for a locked slot, an empty one, or a soul of type None, so that all three are
        // drawn as empty. Everything below goes by this and not by fightSoul.
        var soul = isOpen && fightSoul?.soulItem is { type: not FightSoulType.FightSoulType_None } worn ? worn : null;
        icon.Object.ActiveSelf = !isOpen;
        valObj.ActiveSelf = soul != null;
        hint.Object.ActiveSelf = soul == null;
        if (soul == null)
        {
            // An open empty slot asks for a click, a locked one names the level that opens it;
            // only the open one gets the invitation.
            hint.Text = isOpen ? Local("fightsoulClick") : Local("UnLockLevel", unlockLevel);
            face.ShowEmpty(invites: isOpen);
            return;
        }
        face.Show(soul.type, soul.star);
        soul.NameIn(type);
        level.Text = VelkStarHelper.VelkLevelFormat(soul.level);
        addVal.Text = $"[dc8e6c]{soul.GainTitle}[-][86c23d]{soul.GainText(soul.addVal)}[-]";
    }
}

/// <summary>A place in the list of loose souls; without a soul it only fills the grid.</summary>
public sealed class VelkCheckedFightSoulItem
{
    public bool isChecked;
    public FightSoulItem? soulItem;
}

public sealed class VelkFightSoulList : VelkListBase<VelkCheckedFightSoulItem>
{
    public const string Cell = "ui_item_fightsoul";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkFightSoulListItem);
    /// <summary>
    /// Spare places are filled from CreateEmptyItem, whose soulItem is null; the cell must
    /// therefore cope with a missing soul.
    /// </summary>
    protected override bool AddEmptyIfNotFull => true;

    protected override VelkCheckedFightSoulItem CreateEmptyItem() => new();

    /// <summary>
    /// Starts the flames of the active cells again; inactive ones are left out, and kindle by
    /// themselves in OnEnable.
    /// </summary>
    public void VelkplayFx() => Object.GetBelow<SoulFace>(inactive: false).ForEach(face => face.Kindle());
}

public sealed class VelkFightSoulListItem : VelkListItemBase<VelkCheckedFightSoulItem>
{
    public Label level = null!,
        gain = null!;
    public SceneObject levelGround = null!,
        mark = null!;

    private SoulFace face = null!;

    protected override void Wake()
    {
        TakeFields();
        onDetailVelkClick = Clicks[0];
        face = Objects[0].Add<SoulFace>();
    }

    public override bool VelkCanClickDetail() => val.soulItem != null;

    protected override void VelkDoBindValue(VelkCheckedFightSoulItem val)
    {
        mark.ActiveSelf = val.isChecked;
        // The pattern also fails on null, so the ground behind the level shows neither for an
        // essence nor for an empty place.
        levelGround.ActiveSelf = val.soulItem is { IsEssence: false };
        onDetailVelkClick?.Object.ActiveSelf = val.soulItem != null;
        // Cells are bound anew to other places, so an empty one has to clear the texts and the
        // face left by the soul before.
        if (val.soulItem is not { } soul)
        {
            level.Text = gain.Text = "";
            face.ShowEmpty(invites: false);
            return;
        }
        face.Show(soul.type, soul.star);
        // An essence is counted and a soul has a level: three essences show "x3" and their total
        // experience, a soul at level 7 shows "7" and what it adds.
        level.Text = soul.IsEssence ? $"x{soul.count}" : $"{soul.level}";
        gain.Text = soul.GainTitle + soul.GainText(soul.IsEssence ? soul.totalExp : soul.addVal);
    }
}

/// <summary>A soul that a hunt has brought.</summary>
public sealed class VelkHuntSoulItemProp : CachedBehaviour
{
    public Label title = null!,
        count = null!;
    public SceneObject rays = null!;

    private SoulFace face = null!;

    protected override void Wake()
    {
        TakeFields();
        face = Objects[0].Add<SoulFace>();
    }

    public void BindValue(VelkHuntSoulRespItem item)
    {
        // A hunt's item carries no type or star of its own here; both are read out of its name.
        VelkFightSoulHelper.TryRead(item.name, out int type, out int star);
        face.Show(type, star);
        // Rays mark the better finds, from purple upwards.
        rays.ActiveSelf = star >= FightSoulStar.FightSoulStar_Purple;
        title.Text = Local($"fightsoul_{type}");
        title.Color = VelkFightSoulHelper.VelkStarColor;
        count.Text = $"x{item.count}";
    }
}
