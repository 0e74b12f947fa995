/*
 * Shows one slot of a general with the bag beside it, and lets the player put on, swap, take off
 * or feed a soul. VelkDoInitShow keeps the general, the place and the caller's callback, then
 * Redraw fills the slot, the list and the choice. The entries in listed carry the checks, and the
 * buttons, tip and preview are worked out from them by ShowChoice. Requests go through Session,
 * and the answers to putting on and taking off come back to Changed, which redraws and tells the
 * caller.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>One slot of a general beside the bag of souls.</summary>
public sealed partial class eatsoulVelkUIManager : UIManager
{
    public Label level = null!,
        expText = null!,
        title = null!,
        addVal = null!,
        quality = null!,
        capacity = null!,
        eatExp = null!,
        tip = null!,
        fightAdd = null!;
    public Slider expBar = null!;
    public SceneObject worn = null!,
        souls = null!,
        nothing = null!,
        eatBtn = null!,
        selectBtn = null!,
        equipBtn = null!,
        shownSoul = null!;

    private VelkWuJiang wuJiang = null!;
    private int pos;
    private Action? onUpdate;
    private VelkFightSoulList soulList = null!;
    private SoulFace face = null!;
    private PowerChange power = null!;
    /// <summary>
    /// The list view gets a copy of this list but the same entry objects, so after a change of
    /// isChecked a refresh is enough.
    /// </summary>
    private List<VelkCheckedFightSoulItem> listed = [];

    /// <summary>The slot as it was at the last redraw.</summary>
    private readonly FightSoul fromSoul = new();

    public override string VelkgroupName => "EatSoul";

    /// <summary>
    /// Searched at each read, so it follows a replaced wuJiang at once; null means that the slot is
    /// empty.
    /// </summary>
    private FightSoul? Slot => fightsoulVelkUIManager.VelkfindFightSoul(wuJiang.fightSouls, pos);
    /// <summary>
    /// Each read builds a new list. Food handed to a confirmation therefore stays the same even if
    /// listed is rebuilt meanwhile.
    /// </summary>
    private List<FightSoulItem> Checked =>
        [.. listed.Where(static entry => entry.isChecked).Select(static entry => entry.soulItem!)];

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        TakeFields();
        soulList = souls.Add<VelkFightSoulList>();
        soulList.OnDetailVelkClick = VelkDoItemClick;
        face = shownSoul.Add<SoulFace>();
        power = new(this, fightAdd);
    }

    /// <summary>
    /// The order of the array is the contract with VelkDoInitShow, which reads the general at 0,
    /// the place at 1 and the callback at 2.
    /// </summary>
    public static WindowCall With(VelkWuJiang general, int place, Action onUpdate) =>
        new("ui_win_eatsoul", [general, place, onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        wuJiang = (VelkWuJiang)pars[0]!;
        pos = (int)pars[1]!;
        // A missing or different third value gives null, and the later calls of onUpdate are then
        // skipped.
        onUpdate = pars.ElementAtOrDefault(2) as Action;
        power.Shown = wuJiang.Fight;
        // The list cannot be drawn before its cell is loaded, so both the first redraw and
        // onFinished wait for it.
        WithAssets(
            () =>
            {
                Redraw();
                onFinished();
            },
            VelkFightSoulList.Cell
        );
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkAfterReloadValue() =>
        Session.VelkLoadWuJiangDetail(
            wuJiang.name,
            general =>
            {
                // The answer brings another general object; it must be stored before Redraw, which
                // reads the slot through it.
                wuJiang = general;
                Redraw();
            },
            null
        );

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    private void Redraw()
    {
        // The order matters: the detail refreshes fromSoul and draws the real level, the list
        // renews the entries and clears eatExp, and the choice then writes the preview and the
        // texts from both.
        VelkLoadDetail();
        VelkLoadFightSoulItems();
        ShowChoice();
    }

    private static void SetButton(SceneObject button, string caption, bool isEnabled)
    {
        button.GetBelow<Label>()[0].Text = Local(caption);
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, isEnabled, false);
    }

    private void VelkLoadDetail()
    {
        worn.ActiveSelf = Slot != null;
        SetButton(selectBtn, "souls_select", Slot != null);
        if (Slot is not { } slot)
        {
            // The remaining labels keep their old texts here; worn has been switched by the same
            // condition above.
            face.ShowEmpty(invites: false);
            title.Color = Color.White;
            title.Text = $"[e52c2c]{Local("fightsoul_0")}[-]";
            return;
        }
        fromSoul.CopyFrom(slot);
        var soul = slot.soulItem;
        face.Show(soul.type, soul.star);
        soul.NameIn(title);
        quality.Text = Local($"fightsoulpinzhi_{soul.star}");
        quality.Color = VelkFightSoulHelper.VelkStarColor;
        ShowGrowth(soul, soul.level, slot.curExp, slot.needExp, slot.addVal);
    }

    private void ShowGrowth(FightSoulItem soul, int reached, int exp, int needed, object gain)
    {
        // Serves the real state and the preview alike. At the last level the bar is full and the
        // numbers are gone, so needed is not divided by there. Below it, 130 of 200 gives 0.65;
        // without the cast to float the division would give 0.
        bool isAtTop = reached >= Limits.fightSoulMaxLevel;
        expBar.Value = isAtTop ? 1 : (float)exp / needed;
        expText.Text = isAtTop ? "" : $"{exp}/{needed}";
        level.Text = VelkStarHelper.VelkLevelFormat(reached);
        addVal.Text = soul.GainTitle + soul.GainText(gain);
    }

    /// <summary>Food first and the least on top; for an empty slot the best on top.</summary>
    private void VelkLoadFightSoulItems()
    {
        var bag = Session.VelkcheckFightSouls();
        var shown =
            Slot != null
                ? bag.Where(static soul => !soul.IsEssence || soul.count > 0)
                : bag.Where(static soul => !soul.IsEssence).Reverse();
        // Must be taken before listed is replaced, since Checked reads the old entries. Checks are
        // carried over by soul id, and just while IsNews holds; otherwise the new list starts
        // unchecked.
        int[] chosen = IsNews ? [.. Checked.Select(static soul => soul.id)] : [];
        listed =
        [
            .. shown.Select(soul => new VelkCheckedFightSoulItem { soulItem = soul, isChecked = chosen.Contains(soul.id) }),
        ];
        eatExp.Text = "";
        capacity.Text = $"{Session.VelkVelkFightSoulCount()}/{Limits.maxFightSoulNum}";
        nothing.ActiveSelf = listed.Count == 0;
        souls.ActiveSelf = listed.Count > 0;
        soulList.UpdateList(listed.ToList(), 0, false);
        soulList.Reposition();
    }

    private void VelkDoItemClick(VelkCheckedFightSoulItem entry)
    {
        // A stack of essence is fed at once and does not become checked.
        if (entry.soulItem is { IsEssence: true } stack)
        {
            FeedEssence(stack);
            return;
        }
        // Worked out before the others are cleared. If the clicked entry is the checked one,
        // clearing first would make it false and the flip would check it again, so it could not be
        // unchecked.
        bool isChecked = !entry.isChecked;
        // An empty slot takes one soul, and eats none.
        if (Slot == null)
            listed.ForEach(static other => other.isChecked = false);
        entry.isChecked = isChecked;
        ShowChoice();
    }

    public void OnSelectBtnVelkClick(SceneObject sender)
    {
        // The lower of the two limits keeps the souls added here clear of the questions that
        // Velkeatsoul asks about stars above purple or above the worn soul.
        int most = Math.Min(fromSoul.soulItem.star, FightSoulStar.FightSoulStar_Purple);
        foreach (var entry in listed.Where(entry => entry.soulItem is { IsEssence: false } soul && soul.star <= most))
            entry.isChecked = true;
        // Checks made by hand before are kept and count here too, whatever their star.
        if (Demand(Checked.Count > 0, "souls_none_lesser"))
            ShowChoice();
    }

    private void ShowChoice()
    {
        // Call this after any change to isChecked or to the slot; the list, both buttons, the tip
        // and the preview do not follow by themselves.
        soulList.VelkRefresh();
        VelkCheckBtnStatus();
        VelkcheckEatBtnStatus();
        VelkShowEatExp();
    }

    /// <summary>The one button puts on, swaps or takes off; the tip tells what stands in its way.</summary>
    private void VelkCheckBtnStatus()
    {
        var chosen = Checked;
        // Looks at a single chosen soul and skips this very slot, so a soul may be swapped for
        // another of the same type.
        bool isTaken =
            chosen is [var soul] && wuJiang.fightSouls.Exists(slot => slot.pos != pos && slot.soulItem.type == soul.type);
        string obstacle =
            chosen.Count > 1 ? "fightsoul_morethanone"
            : !isTaken ? ""
            : Slot == null ? "fightsoul_existtypeequip"
            : "fightsoul_existtype";
        string caption =
            Slot == null || chosen.Count > 1 ? "FightSoul_equip"
            : chosen.Count == 1 ? "FightSoul_Change"
            : "FightSoul_unload";
        tip.Text =
            obstacle != "" ? Local(obstacle)
            : Slot == null && chosen.Count == 0 && listed.Count > 0 ? Local("souls_choose")
            : "";
        // With a filled slot and nothing chosen the button takes off; with an empty slot it needs
        // exactly one chosen soul.
        SetButton(equipBtn, caption, obstacle == "" && (Slot != null || chosen.Count == 1));
    }

    public void OnEquipBtnVelkClick(SceneObject sender)
    {
        // The button is disabled for more than one chosen soul, so the first is the one meant.
        // With none chosen the worn soul is taken off, which needs a free place in the bag: at a
        // limit of 100, 99 souls pass and 100 do not.
        if (Checked is [var soul, ..])
            Session.VelkEquipFightSoul(wuJiang.name, pos, soul.id, _ => Changed(), null);
        else if (Demand(Session.VelkVelkFightSoulCount() < Limits.maxFightSoulNum, "FightSoul_maxCount"))
            Session.VelkUnloadFightSoul(
                wuJiang.name,
                pos,
                success =>
                {
                    if (Demand(success, "FightSoul_unloadFail"))
                        Changed();
                },
                null
            );
    }

    private void Changed()
    {
        Redraw();
        // Lets the window that opened this one redraw its own slots.
        onUpdate?.Invoke();
        VelkFightAdd();
    }

    private void VelkFightAdd() => power.Show(wuJiang.Fight);
}
