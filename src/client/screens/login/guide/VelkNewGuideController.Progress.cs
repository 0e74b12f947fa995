/*
 * Keeps the list of guides and decides which guide and step apply to a window. InitGuide reads the
 * list from the tables and must run before CheckGuide, which sends local progress, merges the
 * server's answer into that list and then settles where begun guides go on. When the window
 * changes, HasUnfinishedGuide keeps or picks a begun guide, else checkUnLock looks for one that
 * may begin there; checkItem then gives the step to show.
 */
using Banners.Messages;

namespace Banners.Client;

// Which guides there are, how far the player has come with them, and where each goes on.
public sealed partial class VelkNewGuideController
{
    /// <summary>False in the configuration marks every guide finished for whoever logs in.</summary>
    public const string Setting = "guides";

    // A step whose control doesn't come would send the player to its window for ever, and hold up all later guides.
    private const int MostMisses = 3;

    public List<Guide> guideList = [];
    public Guide? currentGuide;
    private INewGuideHelper? guideHelper;

    public INewGuideHelper GuideHelper
    {
        set => guideHelper = value;
    }

    public bool canGuide => currentGuide != null;
    public int CurrentGuideID => currentGuide?.index ?? 0;

    public void InitGuide()
    {
        // The running step belongs to the old list, so it is ended before that list is replaced.
        EndStep();
        currentGuide = null;
        guideList = [.. (ResTableContainer.GetTable("guide")?.GetCol("index") ?? []).Select(Guide.Read)];
        if (!ResourceManager.instance.LoadConfig().Flag(Setting, true))
            guideList.ForEach(guide => guide.Finish());
    }

    public void CheckGuide(Action? onFinished, Action? onError) =>
        CheckFinished(
            () =>
            {
                guideList.ForEach(guide => check(guide, true));
                onFinished?.Invoke();
            },
            onError
        );

    public void CheckFinished(Action? onFinished, Action? onError) =>
        Session.VelkCheckGuide(
            TransToPB(),
            kept =>
            {
                kept.guides.ForEach(Merge);
                onFinished?.Invoke();
            },
            onError
        );

    public VelkGuideListPB TransToPB() => new() { guides = guideList.ConvertAll(guide => guide.Progress()) };

    public Guide? FindGuide(int index) => guideList.Find(guide => guide.index == index);

    public static GuideItem? FindGuideItem(Guide guide, int step) => guide.steps.Find(item => item.step == step);

    public static bool hasFinishedStep(Guide guide) => guide.steps.Exists(item => item.finished);

    /// <summary>Decides where a guide that was begun goes on.</summary>
    public static void check(Guide guide, bool skipUnfinished)
    {
        if (guide.isFinished || !hasFinishedStep(guide))
            return;
        if (guide.skipUnFinished && skipUnfinished || guide.steps.TrueForAll(item => item.finished))
        {
            guide.Finish();
            return;
        }
        guide.isUnlocked = true;
        // Only the unbroken run of finished steps from the start counts. With steps 1 to 3 of 5
        // finished and step 3 returning to 2, last is 3 and next is 2: Jump reopens 2 and 3, save
        // those with skipReset, and 1 stays done. A returnStep that matches no step leaves the
        // flags alone.
        var last = guide.steps.TakeWhile(item => item.finished).LastOrDefault();
        if (last == null || FindGuideItem(guide, last.returnStep) is not { } next)
            return;
        guide.Jump(last, next);
        // A last step is not played again by itself: going on there ends the guide.
        if (next == guide.steps[^1])
            guide.Finish();
    }

    public void OnGuideItemFinished()
    {
        var guide = currentGuideItem!.parent;
        if (guide.steps.TrueForAll(item => item.finished))
        {
            // Set before Report, so that the progress sent already shows the guide as finished.
            guide.isFinished = true;
            GenSDKHelper.instance.LogCompletedTutorialEvent($"{guide.index}");
        }
        Report(guide);
    }

    private void Report(Guide guide)
    {
        if (!guide.skilServer)
            Session.VelkGuideStepFinished(TransToPB());
    }

    private void Merge(GuidePB kept)
    {
        if (FindGuide(kept.index) is not { } guide)
            return;
        guide.isFinished = kept.finished || guide.skilServer;
        guide.unlockLevel = kept.unlockLevel;
        guide.unlockLevelId = kept.unlockLevelId;
        foreach (var step in kept.steps)
            FindGuideItem(guide, step.step)?.finished = step.finished;
    }

    // ---- which guide and step belong to a window ----

    private bool HasUnfinishedGuide()
    {
        // A finished current guide answers false without a look at the list; ChangeWindow then
        // lets checkUnLock replace or clear it.
        if (currentGuide != null)
            return currentGuide is { isUnlocked: true, isFinished: false };
        foreach (var guide in guideList.Where(guide => guide is { isUnlocked: true, isFinished: false }))
        {
            check(guide, true);
            if (guide.isFinished)
                continue;
            currentGuide = guide;
            return true;
        }
        return false;
    }

    private void checkUnLock(string window)
    {
        currentGuide = guideList.Find(guide => EntryOf(guide, window) != null && MayBegin(guide));
        if (currentGuide == null)
            return;
        // The first step exists here, since EntryOf gives null for a guide without steps.
        currentGuide.Jump(currentGuide.steps[0], EntryOf(currentGuide, window)!);
        currentGuide.isUnlocked = true;
        // False, because Jump may just have marked the steps before the entry as finished; with
        // true, a guide with skipUnFinished would then end as it begins.
        check(currentGuide, false);
    }

    /// <summary>A guide begins at its first step, or at the one to which that returns.</summary>
    private static GuideItem? EntryOf(Guide guide, string window) =>
        guide.At(1) is { } first ? Array.Find([first, guide.At(first.returnStep)], item => item?.windowName == window) : null;

    private bool MayBegin(Guide guide) =>
        guide is { isUnlocked: false, isFinished: false }
        && guideHelper?.checkUnlock(guide.index, guide.unlockLevel, guide.unlockLevelId) == true;

    private GuideItem? checkItem(string window, bool isChangeWindow)
    {
        if (currentGuide is not { isFinished: false } guide || guide.steps.Find(item => !item.finished) is not { } next)
            return null;
        if (next.windowName == window)
            return next;
        // Only a change of window may rewind. If step 5 is due elsewhere and the step 3 it returns
        // to belongs here, Jump reopens 3 to 5, save those with skipReset, and 3 is given.
        if (!isChangeWindow || guide.At(next.returnStep) is not { } back || back.windowName != window)
            return null;
        guide.Jump(next, back);
        return back;
    }

    private void Miss(GuideItem item)
    {
        // The first two misses are only counted; the third ends the whole guide.
        if (++item.misses < MostMisses)
            return;
        item.parent.Finish();
        Report(item.parent);
    }
}
