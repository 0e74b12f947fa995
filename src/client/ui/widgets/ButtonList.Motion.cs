/*
 * Animates the bar so that a motion can be cut short at any moment and still leave a finished
 * layout. Play keeps the end of the running motion in endState and calls it when the motion is
 * over; Settle stops the routines and calls it early. Each end therefore sets the final places,
 * alpha and touch by itself and doesn't rely on the steps before it. Buttons can't be touched
 * while they move. Unlock strings such motions together for newly opened buttons and records them
 * as shown.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

// How a bar folds and grows.
public sealed partial class ButtonList
{
    /// <summary>Unfolds the buttons out of the first one.</summary>
    public void SlideIn(Action? onFinish) => Slide(unfold: true, () => DirectSlideIn(onFinish));

    /// <summary>Folds them into the first one.</summary>
    public void SlideOut(Action? onFinish) => Slide(unfold: false, () => DirectSlideOut(onFinish));

    public void DirectSlideIn(Action? onFinish)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            FadeIn(buttons[i], 1);
            // With stayFirst the first button never left its place, so it isn't set again.
            if (i > 0 || !stayFirst)
                buttons[i].LocalPosition = GetTargetLocalPos(i);
            Enable(buttons[i]);
        }
        shadow?.ActiveSelf = true;
        onFinish?.Invoke();
    }

    public void DirectSlideOut(Action? onFinish)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            Disable(buttons[i]);
            // The folded buttons stay active but are transparent and can't be touched. Only a
            // first button that stays is enabled again, because it has to open the bar.
            if (i > 0 || !stayFirst)
                FadeIn(buttons[i], 0);
            else
                Enable(buttons[i]);
        }
        shadow?.ActiveSelf = false;
        onFinish?.Invoke();
    }

    private void Slide(bool unfold, Action end)
    {
        // Brings an earlier motion to its end first, so that the positions read below aren't those
        // of a half-done one.
        Settle();
        // An empty bar has no first button to fold into, so it goes straight to the end.
        if (buttons.Count == 0)
        {
            end();
            return;
        }
        Play(Run(), end);

        // Has no yield, so everything before the return runs as soon as it is called, and the
        // buttons are locked before the first frame of the tween.
        IEnumerator Run()
        {
            Vector3 first = buttons[0].LocalPosition;
            Vector3[] places = [.. buttons.Select((b, i) => unfold ? GetTargetLocalPos(i) : b.LocalPosition)];
            foreach (var button in buttons)
                Disable(button);
            if (stayFirst)
                FadeIn(buttons[0], 1);
            return MyTween.TimeTween01(
                slideTime,
                true,
                MyTween.TweenType.Linear,
                t =>
                {
                    // The share of unfolding: 0 puts all buttons on the first one, transparent,
                    // and 1 puts them in their places. Folding runs it from 1 to 0.
                    float a = unfold ? MyTween.EaseOutQuad(0, 1, t) : MyTween.EaseInQuad(1, 0, t);
                    for (int i = stayFirst ? 1 : 0; i < buttons.Count; i++)
                    {
                        FadeIn(buttons[i], a);
                        buttons[i].LocalPosition = Vector3.Lerp(first, places[i], a);
                    }
                }
            );
        }
    }

    /// <summary>Runs a motion; its end comes when it is over, or when the bar is switched off.</summary>
    private Routine Play(IEnumerator motion, Action end)
    {
        endState = end;
        return Start(Run());

        IEnumerator Run()
        {
            while (motion.MoveNext())
                yield return motion.Current;
            // Cleared before the end is called, so that Settle can't call it a second time and a
            // motion started by the end keeps its own entry.
            endState = null;
            end();
        }
    }

    private IEnumerator Unlock(int[] queue, Action? onFinish)
    {
        if (disableMoveAni && queue.Length > 0)
        {
            // All are marked at once here, as they share one motion. Below, each is marked just
            // before its own, so if the routine is stopped midway the rest still count as new.
            foreach (int candidate in queue)
                MarkShown(candidate);
            SceneObject[] added = [.. queue.Select(i => candiButtons[i])];
            foreach (var button in added)
            {
                Add(button);
                Disable(button);
            }
            yield return Play(
                MyTween.TimeTween01(fadeInSec, true, tweenType, a => Each(added, b => FadeIn(b, a))),
                () => Each(added, Appear)
            );
        }
        else
            foreach (int candidate in queue)
            {
                MarkShown(candidate);
                // The place is the number of shown candidates before this one: if 0 and 2 are
                // shown and 1 is new, it goes to index 1.
                yield return AniInsert(candiStatus.Take(candidate).Count(shown => shown), candiButtons[candidate], null);
            }
        onFinish?.Invoke();
    }

    private void MarkShown(int candidate)
    {
        // The bar and the shared list hold separate arrays, so both are written; the shared one
        // lets a bar made later start from this state.
        candiStatus[candidate] = true;
        if (allLists.TryGetValue(selfName, out var known))
            known[candidate] = true;
    }

    private static void Each(IEnumerable<SceneObject> buttons, Action<SceneObject> action)
    {
        foreach (var button in buttons)
            action(button);
    }

    private static void Appear(SceneObject button)
    {
        FadeIn(button, 1);
        Enable(button);
    }

    /// <summary>Moves the buttons from an index on aside, and lets a new one appear there.</summary>
    public Routine AniInsert(int index, SceneObject newBtn, Action? onFinish)
    {
        return Play(
            Run(),
            () =>
            {
                // The new button joins the list only here, so a motion that is cut short inserts
                // it too. An index past the end means the last place.
                buttons.Insert(Math.Min(index, buttons.Count), newBtn);
                for (int i = 0; i < buttons.Count; i++)
                    buttons[i].LocalPosition = GetTargetLocalPos(i);
                newBtn.ActiveSelf = true;
                Each(buttons, Appear);
                SetShadow(ShownRate);
                onFinish?.Invoke();
            }
        );

        IEnumerator Run()
        {
            FadeIn(newBtn, 0);
            newBtn.ActiveSelf = true;
            yield return null;
            Disable(newBtn);
            Each(buttons, Disable);
            newBtn.LocalPosition = GetTargetLocalPos(index);
            SceneObject[] moved = [.. buttons.Skip(index)];
            Vector3[] starts = [.. moved.Select(b => b.LocalPosition)];
            // The new button is already counted in ShownRate if Unlock has marked it. Going from 2
            // to 3 of 4 buttons, the shadow grows from 0.5 to 0.75 and is at 0.625 when a is 0.5.
            float rate = GetShadowRate();
            var room = MyTween.TimeTween01(
                fadeInSec,
                true,
                tweenType,
                a =>
                {
                    // Counted from the start and not from the last frame, so no error adds up.
                    // With the default sizes and style each button ends 100 further left.
                    for (int i = 0; i < moved.Length; i++)
                        moved[i].LocalPosition = starts[i] + Step * a;
                    SetShadow(rate + (ShownRate - rate) * a);
                }
            );
            while (room.MoveNext())
                yield return null;
            // Begins only when the others have made room, so the two tweens together take twice
            // fadeInSec.
            var shown = MyTween.TimeTween01(fadeInSec, true, tweenType, a => FadeIn(newBtn, a));
            while (shown.MoveNext())
                yield return null;
        }
    }
}
