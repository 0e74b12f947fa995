/*
 * Covers the screen while a fight loads and uncovers it once the renderer has nothing unfinished.
 * VelkResetShow picks a random picture and starts FadeIn, which lays the panel over the windows,
 * shows a tip and invokes the callback when the picture is fully faded in. VelkOnLoading moves the
 * bar, and VelkHide starts FadeOut. The two fades share the panel's alpha, isLoading and
 * Drawing.SolidsCovered, so a new show stops both before it begins.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Covers the way into a fight with a picture, a tip and the progress.</summary>
public sealed class VelkBattleLoading : SingletonBehaviour<VelkBattleLoading>
{
    public const int fadeFrame = 10;
    private const int AboveWindows = 50;
    private const string Group = "battleloading",
        Tips = "tips";

    private Picture background = null!;
    private Sprite bar = null!;
    private Panel panel = null!;
    private Label tip = null!;
    private SceneObject runner = null!;
    private Routine? fadingIn,
        fadingOut;
    private bool isLoading;

    public bool VelkisShowing => isLoading;

    protected override void Wake()
    {
        base.Wake();
        background = Textures[0];
        bar = Sprites[0];
        panel = Panels[0];
        tip = Labels[0];
        runner = Field<SceneObject>("runner");
        Utils.SetChildrenActive(Object, false);
    }

    /// <param name="callback">Starts the battle, once nothing else can be seen.</param>
    public void VelkResetShow(Action? callback)
    {
        string picture = ResTableFullNameWrapper.GetItem(Group, AnyRow(Group), "texture");
        ObjectCache.instance.DoCacheAsset(false, Group, picture, null);
        if (VelkMainBackground.instance.IsAlive())
            VelkMainBackground.instance.DoDeactive();
        background.Name = picture;
        Stop(fadingIn);
        Stop(fadingOut);
        fadingIn = Start(FadeIn(callback));
    }

    public void VelkOnLoading(float percent)
    {
        bar.FillAmount = percent;
        // The runner sits at the end of the fill, measured from the bar's middle: a bar 200 wide
        // that is a quarter full puts it at 200 * (0.25 - 0.5) = -50.
        runner.LocalPosition = runner.LocalPosition with { X = bar.Width * (bar.FillAmount - 0.5f) };
    }

    public void VelkHide()
    {
        // Ignored when nothing is shown or a fade out is still running, so repeated calls don't
        // start a second one.
        if (isLoading && fadingOut is not { Ended: false })
            fadingOut = Start(FadeOut());
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The flag belongs to Drawing, not to this object, so it is cleared here too in case the
        // screen is disabled before FadeOut gets that far.
        Drawing.SolidsCovered = false;
    }

    private IEnumerator FadeIn(Action? callback)
    {
        Drawing.SolidsCovered = false;
        panel.Depth = UIController.instance.CalcDepthOffset() + AboveWindows;
        VelkOnLoading(0);
        Utils.SetChildrenActive(Object, true);
        isLoading = true;
        // Zones for trials have a dash in their name.
        tip.Object.Parent!.ActiveSelf = !Session.VelkserverDbName.Contains('-');
        tip.Text = ResTableFullNameWrapper.GetItem(Tips, AnyRow(Tips, SpeaksOfWhatHeHas), "tip");
        for (var fade = Utils.NLerp01(fadeFrame, part => panel.Alpha = part); fade.MoveNext(); )
            yield return null;
        Drawing.SolidsCovered = true;
        callback?.Invoke();
    }

    private IEnumerator FadeOut()
    {
        // A hide that comes during the fade in waits for its end, so the callback has run before
        // the picture goes.
        while (fadingIn is { Ended: false } || Renderer.AreUnfinished)
            yield return null;
        Drawing.SolidsCovered = false;
        for (var fade = Utils.NLerp01(fadeFrame, part => panel.Alpha = 1 - part); fade.MoveNext(); )
            yield return null;
        isLoading = false;
        Utils.SetChildrenActive(Object, false);
    }

    private static bool SpeaksOfWhatHeHas(string row) =>
        ResTableFullNameWrapper.GetItem(Tips, row, "feature") is not { Length: > 0 } feature
        || Features.Of(feature) is { IsOpen: true };

    /// <summary>
    /// Picks at random among the rows that fit, and gives an empty string when the table is absent
    /// or no row fits.
    /// </summary>
    private static string AnyRow(string table, Predicate<string>? fits = null) =>
        Array.FindAll(ResTableContainer.GetTable(table)?.GetCol("id") ?? [], fits ?? (static _ => true)) is { Length: > 0 } rows
            ? rows[World.Random.Next(rows.Length)]
            : "";
}
