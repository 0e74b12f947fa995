using System.Collections;
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Leads a new player through the game, one control at a time. Whenever a screen becomes the current one it looks for the step
/// that belongs there, waits for its control, and lets him press nothing but a copy of that.
/// </summary>
public sealed partial class VelkNewGuideController : SingletonBehaviour<VelkNewGuideController>
{
    // A control that glides in or springs open is pointed at once it has stood still for so long.
    private const int CalmFrames = 4;

    public GuideItem? currentGuideItem;
    private List<VelkGuideStepItem> currentGuideSteps = [];
    private VelkGuideStepItem? currentHint;
    private UIManager? manager;
    private string winName = "";
    private bool isHint,
        isInClick,
        wasHinted;

    /// <summary>A hint is shown, or the click that it asked for runs.</summary>
    public bool IsHinting => isHint;

    private static bool IsInterrupted =>
        UIController.instance.IsShowingWindow
        || VelkUIDialog.instance is { Exists: true, isDialoging: true }
        || VelkAlertView.instance is { Exists: true, VelkOpened: true };

    public void ChangeWindow(UIManager screen)
    {
        if (screen != manager)
        {
            if (!wasHinted && currentGuideItem is { finished: false } left)
                Miss(left);
            EndStep();
        }
        manager = screen;
        winName = screen.Object.Name;
        if (!HasUnfinishedGuide())
            checkUnLock(winName);
        doRefresh(true);
    }

    public void doRefresh(bool isChangeWindow)
    {
        var next = checkItem(winName, isChangeWindow);
        // A screen that only draws itself anew leaves the hint alone: the player may be pressing it.
        if (next == currentGuideItem)
            return;
        EndStep();
        currentGuideItem = next;
        if (next != null)
            Start(RefreshGuide(next));
    }

    public void onClick(SceneObject copy)
    {
        ObjectCache.instance.ClearGroup(SoundGroup);
        if (isInClick || currentGuideItem is not { } item || currentHint is not { } target)
            return;
        target.finished = true;
        item.finished = currentGuideSteps.TrueForAll(each => each.finished);
        if (item.finished)
            OnGuideItemFinished();
        doClick(item, target);
        // The click may have led to another screen at once, which has chosen its own step.
        if (currentGuideItem != item)
            return;
        if (item.finished)
            doRefresh(false);
        else
            Start(RefreshGuide(item));
    }

    private void doClick(GuideItem item, VelkGuideStepItem target)
    {
        StopAll();
        Hide();
        isHint = isInClick = true;
        try
        {
            if (item.doAction == "")
                target.onClick();
            else
                Invoke(target.clickObj, item.doAction);
        }
        finally
        {
            isHint = isInClick = false;
        }
    }

    private void EndStep()
    {
        StopAll();
        Hide();
        currentGuideItem = null;
        currentGuideSteps = [];
        wasHinted = false;
    }

    /// <summary>Runs until the click. A hint gives way to whatever needs the player first, and comes back after it.</summary>
    private IEnumerator RefreshGuide(GuideItem item)
    {
        (SceneObject? Control, Vector3 Place) seen = default;
        for (int calm = 0; ; )
        {
            yield return null;
            var target = checkHintable(item);
            var now = (target?.clickObj, target?.clickObj.Position ?? default);
            calm = target != null && now == seen ? calm + 1 : 0;
            seen = now;
            if (calm < CalmFrames)
                continue;
            calm = 0;
            wasHinted = true;
            if (item is { dialogName: not "", dialoged: false })
            {
                Tell(item);
                continue;
            }
            DoHint(item, target!);
            while (IsDue(item, target!))
                yield return null;
            Hide();
        }
    }

    /// <summary>The first target that may be pointed at now.</summary>
    private VelkGuideStepItem? checkHintable(GuideItem item)
    {
        if (!manager.IsAlive() || Session.isRequiring)
            return null;
        // Lists fill and change their cells until the player has begun.
        if (!currentGuideSteps.Exists(target => target.finished))
            currentGuideSteps = (GuideTargets.Find(manager.Object, item.objName) ?? CheckGameObj(item.objName)) is { } control
                ? GuideTargets.Of(control, item)
                : [];
        return currentGuideSteps.Find(target => !target.finished && IsDue(item, target) && IsInReach(target.clickObj));
    }

    private bool IsDue(GuideItem item, VelkGuideStepItem target) =>
        target.clickObj.Active && UIController.instance.uiManager == manager && !IsInterrupted && checkCondHint(item, target);

    private bool checkCondHint(GuideItem item, VelkGuideStepItem target) =>
        item.hintCond == "" || Invoke(target.clickObj, item.hintCond);

    /// <summary>Calls a method of the screen with a control; true when it answers so.</summary>
    public bool Invoke(SceneObject sender, string methodName) => manager?.CallForGuide(methodName, sender) is true;

    /// <summary>The control that a method of the screen gives.</summary>
    public SceneObject? CheckGameObj(string methodName) => manager?.CallForGuide(methodName) as SceneObject;

    /// <summary>Not under a pop-up of its own screen. A button that is switched off takes no touches to tell by.</summary>
    private static bool IsInReach(SceneObject control) =>
        control.Get<Button>() is { IsEnabled: false } || Pointer.PlaceOf(control) is { } at && Pointer.At(at) == control;

    /// <summary>Steps that name the same dialogue are ways into one guide: it is heard once.</summary>
    private static void Tell(GuideItem item)
    {
        foreach (var twin in item.parent.steps.Where(other => other.dialogName == item.dialogName))
            twin.dialoged = true;
        string general = Session.BattleFormation.wuJiangs.FirstOrDefault() ?? "";
        GlobalDelegate.debate?.Invoke(item.dialogName, null, null, general, true);
    }
}
