/*
 * Shows the chosen general's lent horse beside the horses that are free, and sends the wish to
 * mount, change or dismount. It works on currentWuJiang and meleePvpEquipDetail, which the whole
 * window shares. Opening the tab sorts the free horses and calls VelkLoadHorse; a click on a row
 * moves the check mark and renews the button. The button's request is answered with new horses and
 * a new state of the general, after which the tab is sorted and drawn again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The lent horse that a general rides, and those that he could.
public sealed partial class MeleePvpDetailVelkUIManager
{
    public SceneObject horses = null!,
        horseStarRootObj = null!,
        equiphorseBtn = null!;
    public Label horseNameL = null!,
        horseLevelL = null!,
        horseExpL = null!,
        horseLifeL = null!,
        horsePhyHurtL = null!,
        horseMagHurtL = null!,
        horseCritL = null!,
        changeHorseBtnL = null!;
    public Sprite horseicon = null!,
        horseframe = null!;
    public Slider horse_expSlider = null!;

    private VelkHorseList horseList = null!;
    /// <summary>
    /// Made anew by each VelkLoadHorse, so a check mark doesn't outlive a reload.
    /// </summary>
    private List<VelkHorseItemVal> horseRows = [];

    /// <summary>
    /// A general without a horse still has a horse object, an empty one, so the test is isEmpty and
    /// not null.
    /// </summary>
    private bool Rides => !currentWuJiang.horse.isEmpty();
    /// <summary>
    /// OnHorseVelkClick leaves at most one row checked, so the first match is the choice; null
    /// means no choice.
    /// </summary>
    private VelkHorseBase? CheckedHorse => horseRows.Find(row => row.isChecked)?.horse;

    private void InitHorseTab()
    {
        horseList = horses.Add<VelkHorseList>();
        horseList.OnBtnVelkClick = OnHorseVelkClick;
    }

    /// <summary>
    /// Level decides first and stars break ties: level 30 with 2 stars stands before level 20 with
    /// 5. The sorted list replaces the one in the shared record.
    /// </summary>
    public void SortHorseList() =>
        meleePvpEquipDetail.horses = [.. meleePvpEquipDetail.horses.OrderByDescending(horse => (horse.level, horse.star))];

    public void VelkLoadHorse()
    {
        // A fresh horse stands in when he rides none, so the value labels below can be written
        // without a case of their own.
        var horse = Rides ? currentWuJiang.horse : new();
        var face = new ItemFace(horseicon, horseframe);
        // The old stars are cleared in both cases; otherwise those of the last horse would remain
        // for a general without one.
        VelkStarHelper.VelkClearStar(horseStarRootObj);
        if (Rides)
        {
            face.Show(horse.horseName);
            // A horse that has never broken through, with breakLevel 0, shows one star.
            ShowBreakStars(horse.breakLevel + 1);
        }
        else
            face.Clear();

        horseNameL.Text = Rides ? VelkHorseTbl.Title(horse.horseName, horse.isAwake) : Local("horse_None");
        horseLevelL.Text = Rides ? $"{horse.level}" : "";
        horseExpL.Object.ActiveSelf = Rides;
        horseExpL.Text = $"{horse.curExp}/{horse.nextExp}";
        // Part gives 0 when nextExp is 0, so the bar stays empty instead of dividing by zero.
        horse_expSlider.Value = Part(horse.curExp, horse.nextExp);
        horseLifeL.Text = $"{horse.life}";
        horsePhyHurtL.Text = $"{horse.phyHurt}";
        horseMagHurtL.Text = $"{horse.magHurt}";
        horseCritL.Text = $"{horse.crit}";

        horseRows = meleePvpEquipDetail.horses.ConvertAll(free => new VelkHorseItemVal { horse = free });
        horseList.UpdateList(horseRows, 0, false);
        horseList.Reposition();
        // Comes last because it reads horseRows, whose new rows are all unchecked.
        VelkCheckHoesEquipBtnStatus();
    }

    /// <summary>A large star for every ten, small ones for the rest.</summary>
    private void ShowBreakStars(int count)
    {
        const int Large = 20,
            Small = 12;
        // 23 stars become 2 large and 3 small ones.
        var (tens, rest) = Math.DivRem(count, 10);
        int depth = horseNameL.Depth;
        VelkStarHelper.VelkShowStar(
            horseStarRootObj,
            tens,
            depth,
            default,
            new(Large, 0, 0),
            Large,
            center: false,
            smallstar: false
        );
        // The small stars follow the last large one: for 23 they begin at (2 - 1) * 20 + 15 = 35.
        // Without a large star the same sum gives -5.
        VelkStarHelper.VelkShowStar(
            horseStarRootObj,
            rest,
            depth,
            new((tens - 1) * Large + 15, 0, 0),
            new(Small, 0, 0),
            Small,
            center: false,
            smallstar: true
        );
    }

    public void OnHorseVelkClick(VelkHorseItemVal clicked)
    {
        // A row without a horse's name can't be chosen.
        if (clicked.horse.horseName == "")
            return;
        // Flips the clicked row and clears the others, so a second click on the same row takes the
        // choice back.
        foreach (var row in horseRows)
            row.isChecked = row == clicked && !row.isChecked;
        horseList.VelkRefresh();
        VelkCheckHoesEquipBtnStatus();
    }

    /// <summary>
    /// Has to name the same action that OnequiphorseBtnVelkClick will take: no horse yet means
    /// mounting, a horse without a choice means dismounting, both together a change. The button is
    /// off when there is neither a horse nor a choice.
    /// </summary>
    public void VelkCheckHoesEquipBtnStatus()
    {
        changeHorseBtnL.Text = Local(
            !Rides ? "Equip_Dress"
            : CheckedHorse == null ? "Equip_Unload"
            : "Equip_Change"
        );
        VelkButtonHelper.VelkSetButtonEnabledOrange(equiphorseBtn, Rides || CheckedHorse != null, forceEnabled: false);
    }

    /// <summary>
    /// A checked horse comes first, even when he rides already; the two cases differ in the
    /// request's name but carry the same data. Without a choice the ridden horse is given back, and
    /// with neither nothing is sent.
    /// </summary>
    public void OnequiphorseBtnVelkClick(SceneObject sender)
    {
        if (CheckedHorse is { } horse)
            ChangeHorse(
                Rides ? "MeleePVPChangeHorse" : "MeleePVPEquipHorse",
                new VelkEquipHorseReq { wuJiang = currentWuJiang.name, horseId = horse.horseId }
            );
        else if (Rides)
            ChangeHorse("MeleePVPUnloadHorse", new VelkUnloadHorseReq { wuJiang = currentWuJiang.name });
    }

    // A refusal tells how things stand, too.
    private void ChangeHorse<TRequest>(string name, TRequest request)
        where TRequest : class =>
        Session.Send<TRequest, VelkMeleePVPRefreshWuJiangResp>(
            name,
            request,
            reply =>
            {
                // The free horses and the general must both be renewed before VelkLoadHorse, which
                // reads the two. The new list comes in the reply's own order and so is sorted
                // again.
                meleePvpEquipDetail.horses = reply.horses;
                Merge(reply);
                SortHorseList();
                VelkLoadHorse();
            }
        );
}
