/*
 * Feeds the soul in the slot and previews what the food would make of it. The eat button sends the
 * checked souls or, with none checked, asks for essence to be eaten; a click on a stack in the
 * list comes in through FeedEssence. The preview and the question about waste both rest on Grown,
 * so they agree. Answers about eaten souls end in Changed, which redraws all; answers about
 * essence redraw less, through EssenceEaten. Both fill the success panel first, because the redraw
 * overwrites fromSoul.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// The soul in the slot eats others, and grows.
public sealed partial class eatsoulVelkUIManager
{
    public Label successType = null!,
        successGain = null!,
        beforeLevel = null!,
        beforeGain = null!,
        afterLevel = null!,
        afterGain = null!;
    public SceneObject successPanel = null!,
        beforeSoul = null!,
        afterSoul = null!;
    public SkeletalAnimation levelUpFx = null!;
    public UI3DFX expFx = null!;

    /// <summary>
    /// With an empty slot the level is null and the comparison false, so an empty slot counts as
    /// unable to grow.
    /// </summary>
    private bool CanGrow => Slot?.soulItem.level < Limits.fightSoulMaxLevel;

    private void VelkcheckEatBtnStatus()
    {
        bool eatsEssences = Slot != null && Checked.Count == 0;
        // Checked souls are food in themselves; without them at least one essence stack must have
        // something left. An empty slot passes here too, but CanGrow then disables the button.
        bool hasFood = !eatsEssences || listed.Exists(static entry => entry.soulItem is { IsEssence: true, count: > 0 });
        SetButton(eatBtn, eatsEssences ? "eatsoul_eatExp" : "eatsoul_eat", CanGrow && hasFood);
    }

    private void VelkShowEatExp()
    {
        int food = Checked.Sum(static soul => soul.totalExp);
        eatExp.Text =
            Slot == null ? Local("fightsoul_eatnotexistsoul")
            : food < 1 ? ""
            : !CanGrow ? Local("fightsoul_maxlevel")
            : Local("fightsoul_eatexp", food);
        // Runs with food 0 as well: when the last check is removed, this puts the real level and
        // bar back in place of the preview.
        if (Slot is { } slot && CanGrow)
            VelkupdateLevel(slot, food);
    }

    /// <summary>Shows what so much food would make of it.</summary>
    private void VelkupdateLevel(FightSoul slot, int food)
    {
        var soul = slot.soulItem;
        var (reached, exp, needed) = Grown(slot, food);
        // The gain is looked up for the level reached, since slot.addVal belongs to the present
        // level.
        ShowGrowth(soul, reached, exp, needed, VelkZhanHunExpTbl.GainAt(soul.type, soul.star, reached));
    }

    /// <summary>What it would be after so much food. At the last level, what is left of the food is lost.</summary>
    private static (int Level, int Exp, int Needed) Grown(FightSoul slot, int food)
    {
        var soul = slot.soulItem;
        int total = slot.curExp + food;
        int needed = slot.needExp;
        int reached = soul.level;
        // Food can carry it over several levels. With 80 of 100 and 150 food, total is 230: one
        // level is paid, 130 remain, and if the next needs 200 the result is 130 of 200. Meeting
        // the need exactly also raises the level and leaves 0.
        while (total >= needed && reached < Limits.fightSoulMaxLevel)
        {
            total -= needed;
            reached++;
            needed = VelkZhanHunExpTbl.NeededAt(soul.star, reached);
        }
        return (reached, total, needed);
    }

    /// <summary>
    /// The slot must be filled. Reaching the last level with exactly 0 left is no waste.
    /// </summary>
    private bool IsWasted(int food) =>
        Grown(Slot!, food) is var (level, left, _) && level >= Limits.fightSoulMaxLevel && left > 0;

    public void OnEatBtnVelkClick(SceneObject sender)
    {
        if (Checked.Count > 0)
            Velkeatsoul(Checked);
        else
            VelkautoEatExp();
    }

    private void Velkeatsoul(List<FightSoulItem> food)
    {
        // Max throws on an empty list, so food must hold at least one soul. One question at most
        // is asked, the first that fits: a soul above purple hides the questions about waste and
        // about a higher star.
        int finest = food.Max(static soul => soul.star);
        if (finest > FightSoulStar.FightSoulStar_Purple)
            ConfirmLoss(Local("fightsoul_eatpurple"), () => VelkEatFightSoul(food));
        else if (IsWasted(food.Sum(static soul => soul.totalExp)))
            ConfirmLoss(Local("eatFightsoulExp_max"), () => VelkEatFightSoul(food));
        else if (finest > fromSoul.soulItem.star)
            ConfirmLoss(Local("fightsoul_eathigher"), () => VelkEatFightSoul(food));
        else
            VelkEatFightSoul(food);
    }

    private void VelkEatFightSoul(List<FightSoulItem> food)
    {
        var ids = food.ConvertAll(static soul => soul.id);
        ids.ForEach(static id => PublisherReports.Used(string.Format(GeneralSDKDef.FightSoul, id), 1));
        Session.VelkeatFightSoul(
            wuJiang.name,
            pos,
            ids,
            (success, rose) =>
            {
                if (rose)
                    VelkShowSuccess();
                if (success)
                    expFx.Replay();
                // Runs after a refusal too, so the window then shows the state the session holds.
                Changed();
            },
            null
        );
    }

    private void VelkautoEatExp()
    {
        // Names no stack and, unlike FeedEssence, asks nothing about waste.
        if (Slot != null && Demand(CanGrow, "fightsoul_maxlevel"))
            Session.VelkautoEatFightSoulExp(wuJiang.name, pos, (success, rose, _) => EssenceEaten(success, rose), null);
    }

    private void FeedEssence(FightSoulItem stack)
    {
        if (Slot == null || !Demand(CanGrow, "fightsoul_maxlevel"))
            return;
        if (IsWasted(stack.totalExp))
            ConfirmLoss(Local("eatFightsoulExp_max"), Feed);
        else
            Feed();

        void Feed() =>
            Session.VelkeatFightSoulExp(wuJiang.name, pos, stack.star, (success, rose, _) => EssenceEaten(success, rose), null);
    }

    private void EssenceEaten(bool success, bool rose)
    {
        // A failure leaves the window as it is, checks included.
        if (!Demand(success, "FightSoul_eatExpFail"))
            return;
        if (rose)
            VelkShowSuccess();
        expFx.Replay();
        VelkLoadDetail();
        // The list stays where it is, and what is checked in it, as long as no stack has run out.
        if (listed.Exists(static entry => entry.soulItem is { IsEssence: true, count: < 1 }))
            VelkLoadFightSoulItems();
        // VelkLoadDetail has just drawn the real level, so the preview for the souls still checked
        // must be drawn over it again.
        ShowChoice();
        onUpdate?.Invoke();
    }

    /// <summary>Before the redraw, while <see cref="fromSoul"/> still tells how it was.</summary>
    private void VelkShowSuccess()
    {
        successPanel.ActiveSelf = true;
        levelUpFx.Play();
        AudioManager.instance.PlayUI(Flourishes.Success);
        VelkFightAdd();
        fromSoul.soulItem.NameIn(successType);
        successGain.Text = fromSoul.soulItem.GainTitle;
        ShowSide(fromSoul, beforeSoul, beforeLevel, beforeGain);
        // Slot is looked up anew, so wuJiang.fightSouls must already hold the grown soul when this
        // runs.
        ShowSide(Slot!, afterSoul, afterLevel, afterGain);

        static void ShowSide(FightSoul slot, SceneObject picture, Label reached, Label gain)
        {
            picture.GetOrAdd<SoulFace>().Show(slot.soulItem.type, slot.soulItem.star);
            reached.Text = VelkStarHelper.VelkLevelFormat(slot.soulItem.level);
            gain.Text = slot.soulItem.GainText(slot.addVal);
        }
    }

    public void OnSuccessCloseVelkClick(SceneObject sender) => successPanel.ActiveSelf = false;

    public void OnSuccessStretchVelkClick(SceneObject sender) => OnSuccessCloseVelkClick(sender);
}
