/*
 * Teaches Templates what the elements of window files become: Register names the component lists
 * for some kinds and hooks a handler to each kind that needs behaviour. A handler receives the
 * element and its scene object, adds components and sets them from the attributes. Register has to
 * run before a window is read. What depends on other elements or on the final position is put off
 * with WhenDone, and a value that can't be read is reported through Fault while the rest of the
 * element is still built.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>What the elements of window files do in the game, beyond being seen.</summary>
public static class WindowElements
{
    private static bool registered;

    /// <summary>Before the first window is read.</summary>
    public static void Register()
    {
        // One kind can have several handlers, as "click" and "group" do, so a second run must not
        // hook them all again.
        if (registered)
            return;
        registered = true;
        // These four lists are the ones that behaviours read by position as Clicks, Tabs, Bars and
        // Effects.
        Templates.AddKind<OnClickWrapper, OnClickContainer>("click", c => c.onClickWrappers, adds: true);
        Templates.AddKind<UIPageTable, UIPageTableContainer>("tabs", c => c.pageTables);
        Templates.AddKind<ButtonList, ButtonListContainer>("bar", c => c.buttonLists);
        Templates.AddKind<UI3DFX, UI3DFxContainer>("fx", c => c.ui3dFx);
        Templates.Extend("button", Button);
        Templates.Extend("click", Click);
        Templates.Extend("click", Shrinking);
        Templates.Extend("tabs", static (_, o) => o.Add<UIPageTable>());
        Templates.Extend("tab", Tab);
        Templates.Extend("bar", Bar);
        Templates.Extend("fx", Effect);
        Templates.Extend("skel", static (e, o) => o.Add<SkeletalAnimation>().firstClip = e.Text("play"));
        Templates.Extend("group", Clip);
        Templates.Extend("group", Motions);
        Templates.Extend("sprite", Motions);
        Templates.Extend("effect", SkillColliderNew.Furnish);
        Templates.Extend("copy", Onlookers.Furnish);
    }

    // A named control calls its screen; one that code takes by position calls what is bound to it.
    private static void Button(TemplateElement e, SceneObject o)
    {
        // A binding to "click:" in either attribute makes this an OnClickWrapper and ends here, so
        // "event" isn't read and no Lively is added.
        if (e.Text("bind").Contains("click:") || e.Text("self").Contains("click:"))
        {
            Click(e, o);
            return;
        }
        var control = o.Add<UIEvent>();
        // "hold" starts as a press and gets its release further down. An unknown word is reported
        // by Wrong and acts as a click.
        control.trigger = e.Text("event") switch
        {
            "" => UIEvent.Trigger.OnClick,
            "press" or "hold" => UIEvent.Trigger.OnPress,
            "release" => UIEvent.Trigger.OnRelease,
            "now" => UIEvent.Trigger.OnNoWaitClick,
            var other => Wrong(e, other),
        };
        if (e["sound"] is { } sound)
            control.soundName = Silent(sound);
        // A UIEvent has one trigger, so holding takes two of them. The second is muted, or letting
        // go would sound as well.
        if (e.Text("event") == "hold")
        {
            var release = o.Add<UIEvent>();
            release.trigger = UIEvent.Trigger.OnRelease;
            release.soundName = "";
        }
        if (o.Find("icon") != null)
            o.Add<Lively>();
    }

    private static UIEvent.Trigger Wrong(TemplateElement e, string text)
    {
        e.Fault($"event=\"{text}\" must be press, release, hold or now");
        return UIEvent.Trigger.OnClick;
    }

    private static void Click(TemplateElement e, SceneObject o)
    {
        // Reuses a wrapper that the object already has, so that there is one to bind and to give a
        // sound.
        var control = o.GetOrAdd<OnClickWrapper>();
        if (e["sound"] is { } sound)
            control.soundName = Silent(sound);
    }

    /// <summary>
    /// Hooked to "click" only: a button that Button passes on to Click doesn't come through here,
    /// and its "shrinks" has no effect.
    /// </summary>
    private static void Shrinking(TemplateElement e, SceneObject o)
    {
        if (e.Flag("shrinks"))
            o.Add<PressScale>();
    }

    /// <summary>
    /// "none" mutes a control, whereas a missing attribute never gets here and leaves the
    /// component's own sound.
    /// </summary>
    private static string Silent(string sound) => sound == "none" ? "" : sound;

    // Its "front" is seen while it is chosen; the first label is its caption.
    private static void Tab(TemplateElement e, SceneObject o)
    {
        var tab = o.Add<UIPageItem>();
        tab.pageIndex = (int)e.Number("index");
        tab.activeFront = o.Find("front");
        tab.inactiveBack = o.Find("back");
        tab.pageTitle = o.GetBelow<Label>().FirstOrDefault();
        // A tab without a label falls back to white, and without a "tabOn" style the caption keeps
        // one colour in both states.
        tab.deactiveColor = tab.pageTitle?.Color ?? Color.White;
        tab.activeColor = Templates.Style("tabOn")?.Color ?? tab.deactiveColor;
        // Looked up only when the reading is done, since the page may stand further on in the
        // file.
        if (e["page"] is { Length: > 0 } page)
            e.WhenDone(() => tab.targetPage = e.ById(page));
    }

    // The buttons in it are its candidates, in their order.
    private static void Bar(TemplateElement e, SceneObject o)
    {
        var bar = o.Add<ButtonList>();
        bar.style = e.Choice("style", bar.style);
        bar.btnInterval = (int)e.Number("gap", bar.btnInterval);
        // Only children with a hit area count as buttons, which leaves out plain decoration.
        bar.candiButtons = [.. o.Children.Where(c => c.Get<HitArea>() != null)];
        bar.shadow = o.Children.FirstOrDefault(c => c.Name == "shadow");
        // The first button gives the size for the whole bar, cut to whole numbers: 120.7 by 48
        // becomes 120 by 48. Without buttons the bar keeps its own defaults.
        if (bar.candiButtons.Length > 0 && bar.candiButtons[0].Get<HitArea>() is { } area)
            (bar.btnWidth, bar.btnHeight) = ((int)area.Size.X, (int)area.Size.Y);
        bar.perLine = (int)e.Number("line");
        o.Find("ground")?.Add<BarGround>();
    }

    // "springs" opens it with a hop, "enters" lets it glide in from a side when its window is shown, "turns" counts in a second,
    // "appears" leaves it out for so many seconds, "breathes" lets it swell and shrink as red dots do, "swings" so many degrees.
    private static void Motions(TemplateElement e, SceneObject o)
    {
        if (e.Flag("springs"))
            o.Add<SpringOpen>();
        if (e.Flag("whole"))
            o.Add<SeenWhole>();
        // Only 0 adds nothing, so a negative speed is accepted too.
        if (e.Number("turns") is not 0 and var speed)
            o.Add<Turning>().speed = speed;
        if (e.Number("swings") is not 0 and var degrees)
            o.Add<Swinging>().degrees = degrees;
        // The delay has two uses. With "enters" it postpones the glide, and no AppearLater is
        // added; alone it must be above 0 to hide the object for that time.
        float delay = e.Number("appears");
        if (e.Choice("enters", UISelfTween.DeparturePos.None) is not UISelfTween.DeparturePos.None and var side)
        {
            var way = o.Add<UISelfTween>();
            (way.InitialPosition, way.method, way.delay) = (side, UISelfTween.Method.EaseOut, delay);
        }
        else if (delay > 0)
            o.Add<AppearLater>().delay = delay;
        // A sprite named "red_dot" breathes unless its flag says otherwise; anything else has to
        // ask for it.
        if (e.Flag("breathes", o.Get<Sprite>()?.Name == "red_dot"))
            o.Add<Breathing>();
        if (e["keys"] is { } keys)
            Animate(e, o, keys);
    }

    private static void Animate(TemplateElement e, SceneObject o, string text)
    {
        // Unreadable keys add no component, so the object simply stays at rest.
        if (Keyframes.Read(text) is not { } keys)
        {
            e.Fault($"keys=\"{text}\" must be like \"0 scale=0.2; 0.4 scale=1 x=30\"");
            return;
        }
        var motion = o.Add<Keyframes>();
        motion.keys = keys;
        // The resting place is taken once the reading is done, when the object has its position.
        e.WhenDone(() => motion.home = o.LocalPosition);
    }

    private static void Clip(TemplateElement e, SceneObject o)
    {
        // A length that is zero or negative adds no clip.
        if (e.Number("lasts") is > 0 and var seconds)
            o.Add<SkeletalClip>().seconds = seconds;
    }

    private static void Effect(TemplateElement e, SceneObject o)
    {
        var effect = o.Add<UI3DFX>();
        (effect.fxName, effect.depth) = (e.Text("play"), (int)e.Number("depth"));
    }
}
