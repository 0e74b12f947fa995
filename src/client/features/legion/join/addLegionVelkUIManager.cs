/*
 * Shows the legions a player can apply to, with a banner for the chosen one, a search and the way
 * to found a legion. Open fills the state from the window call, and AskAnew renews it from the
 * server for a search or after AfterDealings. The list draws legions, which is either allLegions
 * itself or the result of a search; the banner draws detail. info.appliedIds decides which legions
 * count as applied, and their marks are recomputed from it. Apart from a successful application,
 * replies pass WasLetIn before they are used, because a granted application ends the work here.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The recruiting ground, for a player without a legion: he looks at each, applies, or founds his own.</summary>
public sealed class addLegionVelkUIManager : LegionScreen
{
    private Sprite icon = null!;
    private Label needLevel = null!,
        declaration = null!,
        appliedCount = null!,
        cond = null!,
        addTitle = null!,
        timeLabel = null!,
        legionName = null!;
    private TextInput legionId = null!;
    private SceneObject addBtn = null!,
        scrollView = null!,
        noLegion = null!,
        timeObj = null!;
    private VelkLegionList legionList = null!;

    /// <summary>
    /// Outside a search both names hold the same list object, so a removal through legions also
    /// shortens allLegions. During a search legions is a list of its own, but it holds the same
    /// VelkLegion objects, so marks set through allLegions reach it too.
    /// </summary>
    private List<VelkLegion> allLegions = [],
        legions = [];
    /// <summary>
    /// Null means that no search is on; an empty list is a search that found nothing.
    /// </summary>
    private List<VelkLegion>? searchLegions;

    /// <summary>What <see cref="searchLegions"/> were searched for. The player may have typed on since.</summary>
    private string searched = "";
    private VelkLegionDetail? detail;
    private VelkAddLegionInfo info = new();
    private long remainingTime;
    private SecondCounter ageing = new();
    private Action? updateAction;
    private readonly Dictionary<int, VelkLegionDetail> details = [];

    public override string VelkgroupName => "AddLegion";

    public override void VelkInitOther()
    {
        ShowWindowAni = true;
        icon = Sprites[0];
        needLevel = Labels[0];
        declaration = Labels[1];
        appliedCount = Labels[2];
        cond = Labels[3];
        addTitle = Labels[4];
        timeLabel = Labels[5];
        // Looked up by the field's own name, so renaming the field also changes the name that is
        // searched for.
        legionName = Field<Label>(nameof(legionName));
        legionId = Inputs[0];
        legionId.Changed += _ => OnSearchVelkInputChanged();
        legionId.Submitted += _ => OnSearchVelkClick(Object);
        addBtn = Objects[0];
        scrollView = Objects[1];
        noLegion = Objects[2];
        timeObj = Objects[3];
        legionList = scrollView.Add<VelkLegionList>();
        legionList.OnDetailVelkClick = OnLegionDetail;
    }

    /// <param name="wait">Milliseconds until the player may join one again.</param>
    /// <param name="onBought">Redraws after a top-up.</param>
    public static WindowCall With(VelkAddLegionResp? offer, long wait, Action? onBought = null) =>
        new("ui_win_addLegion", [offer, wait, onBought]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        resetTopWindow = true;
        WithAssets(Open, VelkLegionList.Cell);

        void Open()
        {
            var offer = (VelkAddLegionResp)pars[0]!;
            // With boxes the wait as a long, and unboxing needs exactly that type: an int put here
            // would throw InvalidCastException.
            remainingTime = (long)pars[1]!;
            ageing = new();
            updateAction = pars.ElementAtOrDefault(2) as Action;
            allLegions = legions = offer.legions;
            detail = offer.detail;
            info = offer.legionInfo!;
            VelkBindValue();
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    /// <summary>
    /// Counts down and hides the timer at zero. remainingTime and ageing have to be renewed
    /// together before a restart, since ageing supplies what is subtracted. With 5400 left the
    /// label is given 4400; under 1000 it is given 0.
    /// </summary>
    private IEnumerator ShowTime()
    {
        timeObj.ActiveSelf = remainingTime > 0;
        while (remainingTime > 0)
        {
            // The second that has begun counts as gone.
            timeLabel.Text = Durations.HoursOfDay(Math.Max(0, remainingTime - 1000));
            yield return null;
            remainingTime -= ageing.Take();
        }
        timeObj.ActiveSelf = false;
    }

    // ---- drawing ----

    public void VelkBindValue()
    {
        MarkApplied();
        VelkBindInfo();
        VelkBindDetail();
        VelkBindList();
    }

    private void MarkApplied() => allLegions.ForEach(legion => legion.checkIsApplied(info.appliedIds));

    public void VelkBindInfo() => appliedCount.Text = VelkLegionItem.OutOf(info.appliedIds.Count, info.maxApplyCount);

    public void VelkBindDetail()
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(addBtn, detail != null && IsOfUse(detail), true);
        // A missing detail goes on and blanks the banner. A detail is left undrawn when the list
        // is empty, or when its legion is missing or has a negative id; the previous texts then
        // stay, though the button is already updated.
        if (detail != null && (legions.Count == 0 || detail.legion is not { id: >= 0 }))
            return;
        detail?.legion?.checkIsApplied(info.appliedIds);
        VelkLegionFlag.Bind(icon, detail?.flag ?? "");
        legionName.Text = detail?.legion?.name ?? "";
        declaration.Text =
            detail == null ? ""
            : detail.declaration == "" ? Local("Legion_NoDeclaration")
            : detail.declaration;
        needLevel.Text = detail == null ? "" : Local("legionNeedLevel", detail.needLevel);
        cond.Text = detail == null ? "" : Local($"legioncond_{detail.cond}");
        // An application already made comes first: an open legion the player has applied to reads
        // cancelLegion, not joinLegion. With no detail the title falls to addLegion.
        addTitle.Text = Local(
            detail?.legion is { isApplied: true } ? "cancelLegion"
            : detail is { cond: VelkAddLegionCond.cond_any } ? "joinLegion"
            : "addLegion"
        );
    }

    /// <summary>Whether the legion would hear him, or he could take his word back. The server tells what is in the way.</summary>
    private bool IsOfUse(VelkLegionDetail shown) =>
        shown.legion is { isApplied: true }
        || shown.cond != VelkAddLegionCond.cond_nobody
            && shown.legion is { } legion
            && legion.member < legion.maxMember
            && Player.Level >= shown.needLevel;

    public void VelkBindList()
    {
        noLegion.ActiveSelf = legions.Count == 0;
        legionList.UpdateList(legions, 0, false);
        // Looks the shown legion up again by id, as a renewed list need not hold the same object.
        // Without a detail the comparison is with null, so nothing is found and no mark is set.
        if (legions.Find(legion => legion.id == detail?.legion?.id) is { } shown)
            legionList.VelkCheckedValue = shown;
    }

    public void VelkUpdateList()
    {
        MarkApplied();
        legionList.VelkRefresh();
    }

    private void TakeApplications(VelkAddLegionInfo now)
    {
        // Only the ids are taken over; the limit and the founding price in info stay as they were.
        // This comes first because the redraws below read the ids.
        info.appliedIds.CopyFrom(now.appliedIds);
        VelkBindInfo();
        VelkBindDetail();
        VelkUpdateList();
    }

    // ---- searching ----

    public void OnSearchVelkClick(SceneObject sender)
    {
        string wanted = legionId.Text.Trim();
        if (wanted == "")
        {
            ShowAll();
            return;
        }
        // Somebody may have founded it just now.
        AskAnew(() =>
        {
            // Set only when the reply is usable, so a reply that AskAnew stops leaves the earlier
            // search in place.
            searched = wanted;
            legions = searchLegions = Matching();
            VelkBindList();
            Choose(legions.FirstOrDefault());
        });
    }

    /// <summary>
    /// The searched text may be part of the id or of the name, ignoring case in the name: 12 finds
    /// the ids 12, 112 and 120.
    /// </summary>
    private List<VelkLegion> Matching() =>
        allLegions.FindAll(legion =>
            $"{legion.id}".Contains(searched) || legion.name.Contains(searched, StringComparison.OrdinalIgnoreCase)
        );

    public void OnSearchVelkInputChanged()
    {
        if (searchLegions != null && legionId.Text.Trim() == "")
            ShowAll();
    }

    private void ShowAll()
    {
        searchLegions = null;
        legions = allLegions;
        VelkBindList();
    }

    /// <summary>Mark and banner go to the same legion, or to none.</summary>
    private void Choose(VelkLegion? legion)
    {
        // Both have to agree before the call can be skipped. After Drop the list may already mark
        // the neighbour while detail still belongs to the legion that left; then the ids differ
        // and the choice goes through.
        if (legion != null && legion == legionList.VelkCheckedValue && legion.id == detail?.legion?.id)
            return;
        detail = null;
        legionList.VelkSetChecked(null!);
        if (legion == null)
            VelkBindDetail();
        else
            legionList.VelkCheckedValue = legion;
    }

    public void OnLegionDetail(VelkLegion legion)
    {
        // A detail fetched since the last renewal needs no request. VelkBindDetail sets its
        // applied mark afresh from info, so an old entry doesn't show an old mark.
        if (details.TryGetValue(legion.id, out var known))
        {
            detail = known;
            VelkBindDetail();
            return;
        }
        Ask(
            "legionDetail",
            new VelkLegionDetailReq { legionId = legion.id },
            (VelkLegionDetailResp reply) =>
            {
                if (WasLetIn(reply.info!.legionId))
                    return;
                if (reply.detail != null)
                    detail = details[reply.detail.legion!.id] = reply.detail;
                TakeApplications(reply.info!);
                if (reply.detail == null)
                    Drop(legion);
            }
        );
    }

    /// <summary>A legion that has ended leaves the board; its neighbour is shown in its place.</summary>
    private void Drop(VelkLegion legion)
    {
        legions.Remove(legion);
        legionList.Remove(legion);
        noLegion.ActiveSelf = legions.Count == 0;
        Choose(legions.Count == 0 ? null : legionList.VelkCheckedValue);
    }

    // ---- joining ----

    /// <summary>Whether an application has been granted meanwhile. Then there is nothing left to do here.</summary>
    private bool WasLetIn(int legionId)
    {
        // Ids begin at 1 here; AskAnew passes 0 when the reply names no legion.
        if (legionId < 1)
            return false;
        // Whoever has joined by himself is reading that already.
        if (!Session.VelkHasLegion)
        {
            Belong(legionId);
            Tell("hasAddLegion", CloseWhenCurrent);
        }
        return true;
    }

    /// <summary>Legions are founded, grow and end, and applications are answered.</summary>
    public override void AfterDealings() => AskAnew(ShowAnew);

    /// <summary>A new day.</summary>
    public override void VelkAfterReloadValue() => AfterDealings();

    /// <summary>
    /// Renews the board and then runs the given action, which has to point legions at the new
    /// allLegions and redraw the list. The action isn't run if the player was let in or the reply
    /// has no addLegion. The details are emptied before it, so that a legion chosen in it is asked
    /// for again.
    /// </summary>
    private void AskAnew(Action then) =>
        Ask(
            "InitLegion",
            new ServerAccept(),
            (VelkInitLegionResp reply) =>
            {
                if (WasLetIn(reply.legionInfo?.legionInfo?.id ?? 0) || reply.addLegion is not { } offer)
                    return;
                allLegions = allLegions.Renewed(offer.legions, legion => legion.id);
                info.CopyFrom(offer.legionInfo);
                remainingTime = reply.remainingTime;
                ageing = new();
                StartAnew(ShowTime(), nameof(ShowTime));
                details.Clear();
                MarkApplied();
                VelkBindInfo();
                then();
            }
        );

    private void ShowAnew()
    {
        // A running search is repeated with the text it was made for, not with what the field now
        // holds. The shown legion is kept if it is still listed; otherwise the first takes its
        // place, or none if the list is empty.
        legions = searchLegions == null ? allLegions : searchLegions = Matching();
        VelkBindList();
        if (legions.Find(legion => legion.id == detail?.legion?.id) is { } chosen)
            OnLegionDetail(chosen);
        else
            Choose(legions.FirstOrDefault());
    }

    public void OnAddVelkClick(SceneObject sender)
    {
        if (detail?.legion is not { } legion)
        {
            Warn("NoLegion", "warning");
            return;
        }
        legion.checkIsApplied(info.appliedIds);
        // The id is fixed with the request, as detail may have moved to another legion by the time
        // Applied runs.
        var request = new LegionAddReq { legionId = legion.id };
        if (legion.isApplied)
            Ask<LegionAddReq, VelkAddLegionInfo>("cancelAddLegion", request, Withdrawn);
        else
            Ask("addLegion", request, (VelkLegionAddResp reply) => Applied(legion.id, reply));
    }

    private void Withdrawn(VelkAddLegionInfo now)
    {
        if (!WasLetIn(now.legionId))
            TakeApplications(now);
    }

    private void Applied(int id, VelkLegionAddResp reply)
    {
        if (reply.status == VelkAddLegionStatus.status_success)
        {
            Belong(id);
            Tell(
                "addStatus_0",
                () => VelkReturnBack(Object, () => MsgCenter.instance.Broadcast(VelkWorkMsg.Notify_RestartLegion, null))
            );
            return;
        }
        if (WasLetIn(reply.info!.legionId))
            return;
        TakeApplications(reply.info!);
        if (reply.status == VelkAddLegionStatus.status_noLegion && allLegions.Find(legion => legion.id == id) is { } gone)
        {
            // During a search Drop takes the legion only from the result, and without this line it
            // would come back with ShowAll. Outside a search both names hold the same list, so
            // Drop's own removal simply finds nothing left.
            allLegions.Remove(gone);
            Drop(gone);
        }
        // An open legion has nobody who would have to agree.
        bool onlyWaits =
            reply.status == VelkAddLegionStatus.status_WaitApproval && detail is { cond: VelkAddLegionCond.cond_any };
        TellText(onlyWaits ? Local("addStatus_waits") : Local($"addStatus_{reply.status}", reply.level));
    }

    public void OnCreateVelkClick(SceneObject sender)
    {
        if (CheckGold(info.createMoney, updateAction))
            VelkShowWindow(Object, createLegionVelkUIManager.With(info.createMoney, updateAction), true, null);
    }
}
