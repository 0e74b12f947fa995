/*
 * Raises the ridden horse by fodder and by breakthroughs, and celebrates the latter. A click sends
 * a request through Session; its reply either ends in a warning or updates the rider and calls
 * Tab.ShowGrowthPage, which picks feeding, breakthrough or the plain card from the new state. The
 * pages keep no copy of the horse: they read it from the general and the stable from horseResp, so
 * both must be up to date before a page is chosen again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A horse eats until it reaches its cap; a breakthrough then lifts the cap.</summary>
public sealed class HorseFeeding : HorsePage
{
    public VelkHorseFodderList fodderList = null!;

    /// <summary>Key of what keeps him from eating more; null while he can.</summary>
    private string? Refusal =>
        Horse.level >= horseResp.maxLevel ? "horseLevel_max"
        : !horseResp.fodders.Exists(fodder => fodder.count > 0) ? "horseLevel_Needfodder"
        : Horse.canBreakup ? "horseLevel_needBreak"
        : null;

    protected override void Wake()
    {
        base.Wake();
        // After base.Wake, which takes the fields; fodderList is null before it.
        fodderList.OnDetailVelkClick = OnFodderVelkClick;
    }

    public override void Enter()
    {
        fodderList.UpdateList(horseResp.fodders, 0, false);
        // Both buttons follow Refusal, the same test that HorseLevelUp makes again on the click.
        foreach (string button in (string[])["LevelUpOnce", "eatfodderBtn"])
            GrowthDesk.Offer(Object.Find(button)!, Refusal == null);
    }

    public void OnFodderVelkClick(VelkFodder fodder)
    {
        // Fodder he has run out of leads to where it can be won, and the stall is loaded anew
        // afterwards. At the cap a click on fodder he has does nothing.
        if (fodder.count <= 0)
            Hall.ShowDropGuide(fodder.fodderName, 1, Tab.RefreshHorseStall);
        else if (Horse.level < horseResp.maxLevel)
            Session.EatFodder(General.name, fodder.fodderName, Eaten);

        void Eaten(VelkEatFodderResp reply)
        {
            // A reply without fodder leaves the count as it was. This precedes Fed, which may
            // enter the page again and redraw the list.
            fodder.count = reply.fodder?.count ?? fodder.count;
            Fed(reply.status, reply.wuJiang, reply.isLevelup);
        }
    }

    public void OneatfodderBtnVelkClick(SceneObject sender) => HorseLevelUp(islevelMax: true);

    public void OnLevelUpOnceVelkClick(SceneObject sender) => HorseLevelUp(islevelMax: false);

    private void HorseLevelUp(bool islevelMax)
    {
        if (Refusal is { } refusal)
            Hint(Local(refusal));
        else
            Session.AutoEatFodder(General.name, islevelMax, Eaten);

        void Eaten(VelkAutoEatFodderResp reply)
        {
            // A failed reply must not replace the stock. On success it is replaced before Fed,
            // because the page drawn there and Refusal both read it.
            if (reply.status == 0)
                horseResp.fodders = reply.fodders;
            Fed(reply.status, reply.wuJiang, reply.isLevelup);
        }
    }

    private void Fed(int status, VelkWuJiang? rider, bool isLevelup)
    {
        if (status != 0)
        {
            Tab.WarnOfHorse($"eatfodder_{status}");
            return;
        }
        // The rider goes first: ShowGrowthPage decides by the horse's level and canBreakup, and
        // would choose by the old ones otherwise.
        Tab.TakeRider(rider);
        Tab.ShowGrowthPage();
        if (isLevelup)
            Hint(Local("horselevelupSuccess"));
    }
}

/// <summary>A horse before and after its breakthrough, and what that takes.</summary>
public sealed class HorseBreakPanel : HorsePage
{
    public Sprite breakmaticon = null!,
        breakmatFrame = null!;
    public Label breakMatNeedName = null!,
        breakMarNum = null!;

    /// <summary>
    /// Counts horses of the required kind that are still at level 1 and not awake; a raised one is
    /// not taken as material. Counted anew at each read, so it follows horseResp.horses.
    /// </summary>
    private int BreakMaterialCount =>
        horseResp.horses.Count(other => other is { level: 1, isAwake: false } && other.horseName == Horse.breakMaterialItem);

    public override void Enter()
    {
        var card = Tab.horseCard;
        // Side 0 is the horse now, side 1 after the breakthrough. Controls of one sort lie in
        // pairs, so Labels 2 and 3 are the two levels. The stars alone differ: a breakLevel of 3
        // shows four and five.
        for (int side = 0; side < 2; side++)
        {
            new ItemFace(Sprites[side], Sprites[2 + side]).Show(Horse.horseName);
            card.ShowHorseBreakStar(Objects[side], Horse.breakLevel + side);
            Labels[side].Text = VelkHorseTbl.Title(Horse.horseName, Horse.isAwake);
            Labels[2 + side].Text = $"{Horse.level}";
            Labels[4 + side].Text = card.horseQuality.Text;
        }
        new ItemFace(breakmaticon, breakmatFrame).Show(Horse.breakMaterialItem);
        breakMatNeedName.Text = VelkDropHelper.VelkDropTitle(Horse.breakMaterialItem);
        breakMarNum.Text = MaterialNeeds.CountOf(BreakMaterialCount, Horse.breakMaterialCount);
        // The handler tests both conditions itself and answers a lack of material with a hint.
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            Buttons[0],
            Horse.canBreakup && BreakMaterialCount >= Horse.breakMaterialCount,
            forceEnabled: true
        );
    }

    public void OnHorseBreakUpVelkClick(SceneObject sender)
    {
        if (!Horse.canBreakup)
            return;
        if (BreakMaterialCount < Horse.breakMaterialCount)
            Hint(Local("horseBreakUp_notEnough"));
        else
            Session.HorseBreakup(General.name, BrokenThrough);
    }

    private void BrokenThrough(VelkHorseBreakupResp reply)
    {
        if (reply.status != 0)
        {
            Tab.WarnOfHorse($"horsebreakup_{reply.status}");
            return;
        }
        // The new horses and rider must be in place before the two calls below: the triumph reads
        // the raised breakLevel, and the next page counts material.
        horseResp.horses = reply.horses;
        Tab.TakeRider(reply.wuJiang);
        Tab.triumph.ShowHorseUp(Horse);
        Tab.ShowGrowthPage();
    }

    /// <summary>The guide counts raised horses too, which a breakthrough doesn't take: it can't say how many are missing.</summary>
    public void OnaddHorseMatBtnVelkClick(SceneObject sender) => Hall.ShowDropGuide(Horse.breakMaterialItem, 0, DropHorseFodder);

    /// <summary>Looking for horses may have cost something, and taught the general something.</summary>
    private void DropHorseFodder() =>
        Tab.LoadStable(() =>
        {
            Hall.VelkPropUpdate();
            TopBar.UpdateValue();
            // Goes through the button's handler and not straight to ShowGrowthPage, so that an
            // unsaved result is still asked about.
            Tab.OneatHorseBtnVelkClick(Object);
        });
}

/// <summary>Celebrates a breakthrough.</summary>
public sealed class HorseTriumph : CachedBehaviour
{
    public const string Fanfare = "sound_gongxi_shengjie";

    public Label beforeLevel = null!,
        afterLevel = null!;
    public Sprite afterIcon = null!;
    public UI3DFX HorsebreakupFx = null!;

    protected override void Wake() => TakeFields();

    public void ShowHorseUp(VelkHorseDetailPB horse)
    {
        Object.ActiveSelf = true;
        // Expects the horse as it is after the breakthrough: a breakLevel that has just become 1
        // shows one and two times LevelsPerBreak.
        beforeLevel.Text = $"{horse.breakLevel * VelkHorseDetailPB.LevelsPerBreak}";
        afterLevel.Text = $"{(horse.breakLevel + 1) * VelkHorseDetailPB.LevelsPerBreak}";
        afterIcon.Name = VelkHorseTbl.Figure(horse.horseName);
        HorsebreakupFx.Play();
        SysDelegate.playUISound?.Invoke(Fanfare);
    }

    public void OnshadowSuccessVelkClick(SceneObject sender) => Object.ActiveSelf = false;
}
