/*
 * Redraws a horse's aptitudes for stones or gold and holds the outcome in Result until the player
 * decides. One press goes through Refine, which stores the result, takes over the new belongings
 * and redraws the tab; the same two buttons then mean drop and keep. A quick run repeats this from
 * the routine DoConcise while doConsise is set, and stops on a met target, a spent count or a lack
 * of means. EndQuickConsise ends a run but leaves Result, so its last outcome still waits for a
 * decision.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Refining draws the horse's aptitudes anew, once or again and again. Nothing of it counts until the player keeps it.
/// </summary>
public sealed class HorseRefining : HorsePage
{
    private const float ConcisePause = 1.5f;

    /// <summary>Of both buttons while they decide about a result: who presses on where he has refined must not keep or drop it.</summary>
    private const float DecisionLift = 76;

    public Label horseConciseBtnL = null!,
        horseQuickConciseBtnL = null!,
        horseConciseNumL = null!,
        conciseMoneyL = null!,
        about = null!;
    public SceneObject horseConciseObj = null!,
        moneyConciseObj = null!,
        buttons = null!,
        price = null!;

    /// <summary>The result of the last refining, until it is kept or dropped.</summary>
    public VelkHorseDetailPB? Result { get; private set; }

    /// <summary>
    /// True during a quick run. It changes together with horseShtretch and gives the buttons their
    /// meaning.
    /// </summary>
    private bool doConsise;
    /// <summary>
    /// Refinings asked for in this run, counted before their replies; back to 0 when the run ends.
    /// </summary>
    private int consiseCount;

    private bool isInHorseConcise => Result != null;
    private int WorthNow => HorseRecords.Worth(Horse.horseName, Horse.AptitudeValues);
    private int WorthOfResult => Result is { } result ? HorseRecords.Worth(result.horseName, result.AptitudeValues) : 0;
    private int RefiningStones => Session.VelkGetPackageItemNum(horseResp.horseConcise);
    private bool CanPayRefining => RefiningStones > 0 || Player.gold >= horseResp.conciseMoney;

    /// <summary>
    /// Status 0 and 4 both pass as success, for a refining and for saving one.
    /// </summary>
    private static bool WasRefined(int status) => status is 0 or 4;

    public override void Enter()
    {
        Tab.LoadHorse(aniAptitude: true);
        LoadConciseBtnL();
    }

    /// <summary>Its result belongs to a horse that is gone.</summary>
    public void Forget()
    {
        EndQuickConsise();
        Result = null;
    }

    public void ShowRefiningCost()
    {
        // One stone is enough to pay, and gold is shown as the price when there are none.
        horseConciseObj.ActiveSelf = RefiningStones > 0;
        moneyConciseObj.ActiveSelf = RefiningStones == 0;
        horseConciseNumL.Text = $"{RefiningStones}";
        conciseMoneyL.Text = Local("horseConcise_cost", horseResp.conciseMoney);
    }

    private void LoadConciseBtnL()
    {
        // A run also has a Result between its rounds, but its buttons must go on offering to stop,
        // not to drop or keep.
        bool decides = isInHorseConcise && !doConsise;
        horseConciseBtnL.Text = Local(decides ? "cancel" : "conciseonce");
        horseQuickConciseBtnL.Text = Local(
            decides ? "horse_saveConcise"
            : doConsise ? "stopconcise"
            : "quickconcise"
        );
        buttons.LocalPosition = new(0, decides ? DecisionLift : 0, 0);
        about.Text = Local(Horse.isAwake ? "horseconcise_aboutAwake" : "horseconcise_about");
        about.Object.ActiveSelf = price.ActiveSelf = !decides;
    }

    private void VelkBindConciseAttribute()
    {
        // LoadHorse draws Result in place of the horse and marks the differences, so Result must
        // be set or cleared before this is called.
        Tab.LoadHorse(aniAptitude: true);
        LoadConciseBtnL();
        MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged, null);
    }

    // ---- once ----

    public void OnconciseBtnVelkClick(SceneObject sender)
    {
        if (isInHorseConcise)
            DropResult();
        else if (CanPayRefining)
            Refine(Refined);
        else
            Tab.WarnOfHorse("horseconcise_3");

        static void Refined(bool hasAwoken)
        {
            if (hasAwoken)
                Hint(Local("horseAwakeSuccess"));
        }
    }

    /// <param name="then">Is told whether the horse has awoken by it.</param>
    private void Refine(Action<bool> then)
    {
        PublisherReports.SpendsGold(horseResp.conciseMoney, "HorseConcise");
        Session.HorseConcise(
            General.name,
            reply =>
            {
                if (!WasRefined(reply.status))
                {
                    Tab.WarnOfHorse($"horseconcise_{reply.status}");
                    return;
                }
                // Set before TakeRefining, which redraws the tab from it. The callback comes last,
                // when stones and gold are already up to date for its checks.
                Result = reply.horse;
                then(TakeRefining(reply));
            },
            // Or a run would show him the same error once more for each refining that is left.
            EndQuickConsise
        );
    }

    private bool TakeRefining(VelkHorseConciseResp reply)
    {
        // Worked out before the rider is updated below; afterwards Horse would be the awoken one
        // and the answer false.
        bool hasAwoken = !Horse.isAwake && reply.wuJiang!.horse.isAwake;
        Session.VelkUpdatePackageItem(reply.item);
        Session.VelkupdateWuJiang(reply.wuJiang);
        Player.CopyFrom(reply.playerInfo);
        VelkBindConciseAttribute();
        return hasAwoken;
    }

    public void VelkClearConciseArrtibute()
    {
        Result = null;
        VelkBindConciseAttribute();
    }

    /// <summary>A better one is not dropped without a question.</summary>
    public void DropResult()
    {
        // An equal worth is dropped without asking. With 6000 now, a result of 6100 raises the
        // question.
        if (WorthOfResult > WorthNow)
            Hall.ConfirmLoss(Local("horseconcise_dropBetter"), VelkClearConciseArrtibute);
        else
            VelkClearConciseArrtibute();
    }

    public void OnSaveConciseBtnVelkClick()
    {
        if (WorthOfResult < WorthNow)
            Hall.ConfirmLoss(Local("horseconcise_keepWorse"), Save);
        else
            Save();
    }

    private void Save()
    {
        // Tested at the moment of saving, since a question may have come between the press and
        // this call.
        if (isInHorseConcise)
            Session.SaveConcise(General.name, Saved);

        void Saved(SaveConciseResp reply)
        {
            if (!WasRefined(reply.status))
            {
                Tab.WarnOfHorse($"horseconcise_{reply.status}");
                return;
            }
            // The rider is taken in before the result is cleared. The other way round, the bars
            // would first glide back to the old aptitudes.
            Tab.TakeRider(reply.wuJiang);
            VelkClearConciseArrtibute();
            Hint(Local("horse_saveSuccess"));
        }
    }

    // ---- again and again ----

    public void OnquickconciseBtnVelkClick(SceneObject sender)
    {
        // The empty reason leaves just the count in the hint. With no run, a waiting result is
        // kept; otherwise the window for a run opens.
        if (doConsise)
            EndQuickConsise(why: "");
        else if (isInHorseConcise)
            OnSaveConciseBtnVelkClick();
        else
            Hall.VelkShowWindow(sender, horseconciseVelkUIManager.With(General), true, null);
    }

    /// <param name="targets">The aptitudes with which he is content.</param>
    public void StartQuickConsise(int count, int[] targets, bool isAutoAwake)
    {
        // Set before the routine starts, as its loop ends at once without it. The name given to
        // Start is the one by which EndQuickConsise stops it.
        doConsise = Tab.horseShtretch.ActiveSelf = true;
        LoadConciseBtnL();
        Start(DoConcise(count, targets, isAutoAwake), nameof(DoConcise));
    }

    private IEnumerator DoConcise(int count, int[] targets, bool isAutoAwake)
    {
        // Fixed at the start. While he waits for the awakening the targets don't count, and the
        // run is ended by the reply in QuickConsise.
        bool untilAwake = isAutoAwake && !Horse.isAwake;
        while (doConsise)
        {
            // On a free line the refining is on its way at once, and waited for below.
            while (Session.isRequiring)
                yield return null;
            // The checks precede the next payment. With a count of 3, the fourth pass finds three
            // refinings made and ends the run without a request.
            if (!untilAwake && MeetsTargets())
                EndQuickConsise(Local("horseconcise_0"));
            else if (consiseCount >= count)
                EndQuickConsise(Local("horseconcise_5"));
            else if (!CanPayRefining)
                EndQuickConsise(Local("horseconcise_3"));
            else
                QuickConsise();
            // The next one would wipe out a result that nobody has looked at.
            while (Session.isRequiring)
                yield return null;
            yield return Wait.Seconds(ConcisePause);
        }

        // Targets of 300, 0, 200, 0 are met by 310, 5, 200, 0: reaching a target is enough, but it
        // takes all four. Before the first result a blank horse is measured.
        bool MeetsTargets() => targets.Zip((Result ?? new()).AptitudeValues).All(pair => pair.Second >= pair.First);
    }

    private void QuickConsise()
    {
        // Remembered before the request, so that the reply can tell when the last stone went. The
        // run then stops instead of passing on to gold; one begun without stones goes on while the
        // gold lasts.
        bool hadStones = RefiningStones > 0;
        consiseCount++;
        Refine(hasAwoken =>
        {
            // The other two cases ask for doConsise because a reply may arrive after the run was
            // stopped, when a second closing hint would report a count of 0.
            if (hasAwoken)
                EndQuickConsise(Local("horseAwakeSuccess"));
            else if (doConsise && hadStones && RefiningStones == 0)
                EndQuickConsise(Local("horseconcise_4"));
            else if (doConsise && !CanPayRefining)
                EndQuickConsise(Local("horseconcise_5"));
        });
    }

    private void EndQuickConsise(string why)
    {
        // The hint reads the count, which the call below sets to 0.
        Hint(why + Local("horseConciseCount", consiseCount));
        EndQuickConsise();
    }

    /// <summary>
    /// Also called with no run going, as by Forget and Hide, and when a request fails.
    /// </summary>
    public void EndQuickConsise()
    {
        Stop(nameof(DoConcise));
        doConsise = Tab.horseShtretch.ActiveSelf = false;
        consiseCount = 0;
        LoadConciseBtnL();
    }
}
