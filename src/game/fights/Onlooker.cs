using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>Does in a fight's real windows what a player would: reads each line of a dialogue, and taps each portrait that glows.</summary>
internal sealed class Onlooker : Component
{
    private int reading,
        waiting;

    /// <summary>How long a line stays.</summary>
    public int ReadingFrames { get; set; } = 12;

    /// <summary>How long a portrait glows; without any, none is tapped.</summary>
    public int? TappingFrames { get; set; } = 12;

    public static Onlooker Come() => new SceneObject("onlooker").Add<Onlooker>();

    protected override void Update()
    {
        if (VelkUIDialog.instance is { Exists: true, isDialoging: true } dialogue)
            Read(dialogue);
        else if (UIController.instance.uiManager is { Exists: true } window)
            Tap(window.Object.GetBelow<VelkFightWuJiang>(inactive: false).Find(button => button.VelkisSkillReady()));
    }

    private void Read(VelkUIDialog dialogue)
    {
        if (++reading < ReadingFrames)
            return;
        reading = 0;
        dialogue.Get<OnClickContainer>()!.onClickWrappers[0].OnClick();
    }

    private void Tap(VelkFightWuJiang? ready)
    {
        waiting = ready == null ? 0 : waiting + 1;
        if (ready == null || !(waiting > TappingFrames))
            return;
        waiting = 0;
        ready.VelkDoOnClick(ready.Object);
    }
}
