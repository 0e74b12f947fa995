using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The area of a skill. It is there only in its windows of time, and each window is a stage of the skill.</summary>
public sealed class SkillColliderNew : ISkillCollider
{
    private const int FrameRate = 30;

    /// <summary>The windows, in frames of a clip: at the usual speed a frame lasts 1/15 s.</summary>
    public int[] startFrame = [],
        endFrame = [];
    public bool isIndependent;

    /// <summary>Grows with every start and halt, so that an older run notices that it is over.</summary>
    private int runningId;
    private bool isOpen;

    public override ISkill? skill { get; set; }
    public override bool IsIndependent => isIndependent;

    /// <summary>Lets an effect be an area: windows="6-9 12-15" names the frames, independent="yes" lets it outlast its cast.</summary>
    public static void Furnish(TemplateElement e, SceneObject o)
    {
        if (e["windows"] is not { } text)
            return;
        int[][] windows =
        [
            .. text.Split(' ').Select(window => Array.ConvertAll(window.Split('-'), frame => Utils.TryParse(frame, -1))),
        ];
        if (!windows.All(window => window is [>= 0 and var first, var last] && first < last))
        {
            e.Fault($"windows=\"{text}\" must be like 6-9 12-15");
            return;
        }
        var area = o.Add<SkillColliderNew>();
        area.startFrame = Array.ConvertAll(windows, window => window[0]);
        area.endFrame = Array.ConvertAll(windows, window => window[1]);
        area.isIndependent = e.Flag("independent");
    }

    public override void StartTest()
    {
        if (skill?.IsOwnerAlive() != true)
            return;
        Halt();
        skill.GetOwner().Start(Test(runningId));
    }

    public override void Halt()
    {
        if (!Exists)
            return;
        runningId++;
        Open(false);
    }

    // Switching a unit on switches on all that hangs on it.
    protected override void OnEnable()
    {
        if (!isOpen)
            Object.ActiveSelf = false;
    }

    private IEnumerator Test(int run)
    {
        collider?.Enabled = true;
        var frameTest = new FrameTest(startFrame, endFrame, FrameRate);
        float start = FightClock.Game;
        try
        {
            while (Exists && runningId == run && skill?.IsOwnerAlive() == true)
            {
                var now = frameTest.Test(FightClock.Game - start, false);
                if (now == FrameTest.Type.Ended)
                    break;
                if (now == FrameTest.Type.FirstEnable)
                    BeginStage(skill);
                else if (now == FrameTest.Type.FirstDisable)
                    Open(false);
                yield return null;
            }
        }
        finally
        {
            if (runningId == run)
                Halt();
        }
    }

    private void BeginStage(ISkill of)
    {
        of.IncRound(false);
        of.IncMultiSkillRound();
        Object.Layer = of.IsRed() ? LayerManager.Weapon : LayerManager.Weapon1;
        Open(true);
        of.PlaySkillBoxEnableSound();
    }

    private void Open(bool open)
    {
        isOpen = open;
        Utils.SetActive(Object, open);
    }
}
