/*
 * Shows the souls that the chosen general wears in five slots and opens a panel to fill, change or
 * empty one of them. A click on a slot stores its number in pos, and everything in the panel works
 * on that slot of currentWuJiang. The panel lists loose souls from the shared record with at most
 * one checked, and ShowSoulChoice fits the button to that choice. Every request runs through
 * ChangeSouls, which takes over a successful reply, redraws the slots and then lets the panel
 * reload.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// The five slots for lent souls, and the panel in which one of them is filled.
public sealed partial class MeleePvpDetailVelkUIManager
{
    /// <summary>
    /// Also the number of levels listed in VelkLoadFightSoul; the two have to change together.
    /// </summary>
    private const int Slots = 5;

    private static readonly Color emptyTitle = Color.FromBytes(226, 201, 183);

    public SceneObject equipSoulObj = null!,
        shownSoul = null!,
        attr = null!,
        souls = null!,
        equipBtn = null!;
    public Label quickchangesoulBtnL = null!,
        title = null!,
        level1 = null!,
        level2 = null!,
        expVal = null!,
        addVal = null!,
        pinZhi = null!,
        equipBtnTitle = null!,
        tip = null!;
    public Slider exp = null!;

    private List<VelkFightSoulScriptItem> fightSoulItems = [];
    private VelkFightSoulList soulList = null!;
    /// <summary>
    /// The rows of the panel's list; LoadFightSoulItems replaces them all, which clears the choice.
    /// </summary>
    private List<VelkCheckedFightSoulItem> soulRows = [];
    private SoulFace soulFace = null!;

    /// <summary>The slot that the panel fills.</summary>
    private int pos;

    /// <summary>
    /// Decides both the label and the action of the quick button, so the two can't disagree.
    /// </summary>
    private bool WearsAll => currentWuJiang.fightSouls.Count == Slots;
    /// <summary>
    /// Null when no row is checked.
    /// </summary>
    private FightSoulItem? CheckedSoul => soulRows.Find(row => row.isChecked)?.soulItem;

    /// <summary>
    /// Needs shownSoul and souls to be set, so it runs after the window has taken its fields.
    /// </summary>
    private void InitSoulTab()
    {
        fightSoulItems = [.. CellsAt<VelkFightSoulScriptItem>(0, Slots)];
        soulFace = shownSoul.Add<SoulFace>();
        soulList = souls.Add<VelkFightSoulList>();
        soulList.OnDetailVelkClick = DoItemClick;
    }

    /// <summary>
    /// Souls are found by their pos, not by their place in the list, since empty slots have no
    /// entry. Null means an empty slot.
    /// </summary>
    public FightSoul? VelkfindFightSoul(int slot) => currentWuJiang.fightSouls.Find(soul => soul.pos == slot);

    public void VelkLoadFightSoul()
    {
        // Indexed by slot: the entry at 0 is the player's level that opens the first slot.
        int[] levels =
        [
            Limits.fightSoul0Level,
            Limits.fightSoul1Level,
            Limits.fightSoul2Level,
            Limits.fightSoul3Level,
            Limits.fightSoul4Level,
        ];
        foreach (var (slot, item) in fightSoulItems.Index())
            item.VelkBindValue(DoFightSoulClick, VelkfindFightSoul(slot), slot, levels[slot]);
        quickchangesoulBtnL.Text = Local(WearsAll ? "fightsoul_yijianunload" : "fightsoul_yijianequip");
    }

    public void OnquickEquipSoulBtnVelkClick(SceneObject sender)
    {
        if (WearsAll)
            ChangeSouls("MeleePVPUnloadFightSoulOne", new VelkUnloadFightSoulOneReq { wuJiang = currentWuJiang.name });
        else
            ChangeSouls("MeleePVPEquipFightSoulOne", new VelkEquipFightSoulOneReq { wuJiang = currentWuJiang.name });
    }

    /// <summary>
    /// Sends a request and takes over the reply if it succeeded; a refusal leaves record and slots
    /// as they are. In both cases then is told the outcome.
    /// </summary>
    private void ChangeSouls<TRequest>(string name, TRequest request, Action<bool>? then = null)
        where TRequest : class =>
        Session.Send<TRequest, VelkMeleePVPRefreshWuJiangResp>(
            name,
            request,
            reply =>
            {
                if (reply.success)
                {
                    // Record and general are renewed before the slots are drawn, and then runs
                    // last, so the panel reloads from the new values.
                    meleePvpEquipDetail.soulItems = reply.soulItems;
                    Merge(reply);
                    VelkLoadFightSoul();
                }
                then?.Invoke(reply.success);
            }
        );

    // ---- the panel ----

    public void DoFightSoulClick(FightSoul? soul, int slot, int unlockLevel)
    {
        // Below the slot's level the panel doesn't open and pos keeps its old value.
        if (!Demand(Player.Level >= unlockLevel, "UnLockLevel", unlockLevel))
            return;
        equipSoulObj.ActiveSelf = true;
        // Set before LoadPanel can run, as both halves of the panel look up the worn soul by it.
        pos = slot;
        WithAssets(LoadPanel, VelkFightSoulList.Cell);
    }

    public void OnsoulCloseBtnVelkClick(SceneObject sender) => equipSoulObj.ActiveSelf = false;

    public void OnsoulStretchVelkClick(SceneObject sender) => equipSoulObj.ActiveSelf = false;

    private void LoadPanel()
    {
        LoadSoulDetail();
        LoadFightSoulItems();
    }

    /// <summary>
    /// An empty slot gets the blank face and a title in its own colour, and the method ends there;
    /// the lines below need a worn soul.
    /// </summary>
    public void LoadSoulDetail()
    {
        var worn = VelkfindFightSoul(pos);
        attr.ActiveSelf = worn != null;
        if (worn?.soulItem is not { } soul)
        {
            soulFace.ShowEmpty(invites: false);
            title.Text = Local("fightsoul_0");
            title.Color = emptyTitle;
            return;
        }
        // At the highest level there is nothing left to gain, so the bar is full and the numbers
        // are blank. Below it, 30 of 120 fills a quarter.
        bool isAtTop = soul.level == Limits.fightSoulMaxLevel;
        exp.Value = isAtTop ? 1 : Part(worn.curExp, worn.needExp);
        expVal.Text = isAtTop ? "" : $"{worn.curExp}/{worn.needExp}";
        level1.Text = $"{soul.level}";
        level2.Text = VelkStarHelper.VelkLevelFormat(soul.level);
        addVal.Text = soul.GainTitle + soul.GainText(worn.addVal);
        soulFace.Show(soul.type, soul.star);
        soul.NameIn(title);
        pinZhi.Text = Local($"fightsoulpinzhi_{soul.star}");
        pinZhi.Color = VelkFightSoulHelper.VelkStarColor;
    }

    public void LoadFightSoulItems()
    {
        var loose = meleePvpEquipDetail.soulItems;
        // A filled slot also offers essences, as long as there are any (count above 0). An empty
        // slot offers none, and its souls come in reverse order.
        var offered =
            VelkfindFightSoul(pos) != null
                ? loose.Where(soul => !soul.IsEssence || soul.count > 0)
                : loose.Where(soul => !soul.IsEssence).Reverse();
        soulRows = [.. offered.Select(soul => new VelkCheckedFightSoulItem { soulItem = soul })];
        soulList.UpdateList(soulRows, 0, false);
        soulList.Reposition();
        soulList.VelkplayFx();
        // The rows have just been replaced and nothing is checked, so the button has to be fitted
        // again.
        ShowSoulChoice();
    }

    public void DoItemClick(VelkCheckedFightSoulItem clicked)
    {
        if (clicked.soulItem == null)
            return;
        // Flips the clicked row and clears the rest; clicking the chosen soul again leaves none
        // checked.
        foreach (var row in soulRows)
            row.isChecked = row == clicked && !row.isChecked;
        soulList.VelkRefresh();
        ShowSoulChoice();
    }

    /// <summary>What the button would do with the checked soul, or why it can't.</summary>
    private void ShowSoulChoice()
    {
        var chosen = CheckedSoul;
        bool isFilled = VelkfindFightSoul(pos) != null;
        // Two slots may not hold souls of one type. The panel's own slot is left out, because its
        // soul would be replaced. With no choice, chosen?.type is null and matches nothing, so no
        // warning appears.
        bool wearsItsKind = currentWuJiang.fightSouls.Exists(worn => worn.pos != pos && worn.soulItem.type == chosen?.type);
        equipBtnTitle.Text = Local(
            !isFilled ? "FightSoul_equip"
            : chosen == null ? "FightSoul_unload"
            : "FightSoul_Change"
        );
        tip.Text = wearsItsKind ? Local(isFilled ? "fightsoul_existtype" : "fightsoul_existtypeequip") : "";
        // Off when the type is already worn elsewhere, or when an empty slot has no choice to fill
        // it.
        VelkButtonHelper.VelkSetButtonEnabledOrange(equipBtn, !wearsItsKind && (isFilled || chosen != null), forceEnabled: false);
    }

    public void OnEquipSoulBtnVelkClick(SceneObject sender)
    {
        // A checked soul with an id above 0 goes into slot pos; in every other case the request
        // empties that slot.
        if (CheckedSoul is { id: > 0 } soul)
            ChangeSouls(
                "MeleePVPEquipFightSoul",
                new VelkEquipFightSoulReq
                {
                    wuJiang = currentWuJiang.name,
                    pos = pos,
                    soulId = soul.id,
                },
                _ => LoadPanel()
            );
        else
            ChangeSouls(
                "MeleePVPUnloadFightSoul",
                new VelkUnloadFightSoulReq { wuJiang = currentWuJiang.name, pos = pos },
                TakenOff
            );

        // The panel reloads only if the soul came off; after a refusal it stays as it was, with
        // the failure text passed to Demand. Equipping reloads it either way.
        void TakenOff(bool success)
        {
            if (Demand(success, "FightSoul_unloadFail"))
                LoadPanel();
        }
    }
}
