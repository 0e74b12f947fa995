using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Shows a button as usable or not, and separately lets it react. A button has something to touch, a background and a caption,
/// on itself or below.
/// </summary>
public static class VelkButtonHelper
{
    public const string Disabled = "ui_com_anniu2";

    private static readonly Color disabledCaption = Color.FromBytes(177, 169, 168);

    /// <summary>A button in a row with another one; when that is hidden, it stands in the middle.</summary>
    /// <param name="x">Its place while the other is shown.</param>
    public static void PlaceBeside(SceneObject button, SceneObject other, float x) =>
        button.LocalPosition = button.LocalPosition with { X = other.ActiveSelf ? x : 0 };

    /// <param name="button">Background and caption are the first ones on it or below.</param>
    /// <param name="enable">Looks usable.</param>
    /// <param name="enableSprite">Its background then.</param>
    /// <param name="disableSprite">Its background otherwise.</param>
    /// <param name="forceEnabled">Reacts even where it looks unusable.</param>
    public static void VelkSetButtonEnabled(
        SceneObject button,
        bool enable,
        string enableSprite,
        string disableSprite,
        bool forceEnabled
    )
    {
        VelkSetButtonEnabled(button, enable || forceEnabled);
        var look = ButtonLook.Of(button);
        if (look.Ground != null)
            look.Ground.Name = enable ? enableSprite : disableSprite;
        if (look.Caption != null)
            look.Caption.Color = enable ? look.CaptionColor : disabledCaption;
    }

    /// <summary>One of several that choose a page: those that are not chosen can be pressed, and their captions say so.</summary>
    public static void ShowChosen(SceneObject button, bool isChosen, string chosenSprite, string otherSprite) =>
        ButtonLook.Of(button).Ground?.Name = isChosen ? chosenSprite : otherSprite;

    public static void VelkSetButtonEnabled(Button btn, bool isEnabled) => btn.IsEnabled = isEnabled;

    /// <summary>Only lets it react or not; it looks the same.</summary>
    public static void VelkSetButtonEnabled(SceneObject btn, bool isEnabled)
    {
        var area = btn.GetBelow<HitArea>().Find(a => a.Object.Active) ?? btn.Get<HitArea>();
        if (area != null)
            area.Enabled = isEnabled;
    }

    // Usable, a button has the colour that its window gave it: orange for the main action, whatever the name says.
    public static void VelkSetButtonEnabledOrange(SceneObject button, bool enable, bool forceEnabled) =>
        VelkSetButtonEnabled(button, enable, ButtonLook.Of(button).Skin, Disabled, forceEnabled);

    public static void VelkSetButtonEnabledOrange(Button button, bool enable, bool forceEnabled) =>
        VelkSetButtonEnabledOrange(button.Object, enable, forceEnabled);

    /// <summary>How a button looked when its window was made.</summary>
    private sealed class ButtonLook : Component
    {
        public Sprite? Ground;
        public Label? Caption;
        public string Skin = "";
        public Color CaptionColor;

        public static ButtonLook Of(SceneObject button) => button.GetOrAdd<ButtonLook>();

        protected override void Wake()
        {
            Ground ??= Object.GetBelow<Sprite>().FirstOrDefault();
            Caption ??= Object.GetBelow<Label>().FirstOrDefault();
            // A copy keeps what its model knew.
            if (Skin == "")
                (Skin, CaptionColor) = (Ground?.Name ?? "", Caption?.Color ?? Color.White);
        }
    }
}
