using Banners.Engine;

namespace Banners.Client;

// Widgets with a draw of their own, which their panel neither cuts nor fades. Windows don't need them: an effect has a depth
// like any widget.

public sealed class MyUILabel : Label
{
    protected override bool StandsAlone => true;

    public string text
    {
        get => Text;
        set => Text = value;
    }
    public string trueTypeFont
    {
        get => Font;
        set => Font = value;
    }
}

public sealed class MyUISprite : Sprite
{
    protected override bool StandsAlone => true;

    public string atlas
    {
        get => Atlas;
        set => Atlas = value;
    }
}

public sealed class MyUITexture : Picture
{
    protected override bool StandsAlone => true;

    public string mainTexture
    {
        get => Name;
        set => Name = value;
    }
}

public static class LoneWidgets
{
    private const int FirstQueue = 5000,
        QueuesOfAPanel = 100;

    extension(Widget widget)
    {
        /// <summary>The place of a lone widget in the order of drawing. In a panel its own depth doesn't count.</summary>
        public int RenderQ => FirstQueue + (widget.Panel is { } panel ? panel.Depth * QueuesOfAPanel : widget.Depth);
    }
}
