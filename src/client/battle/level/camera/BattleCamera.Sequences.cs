using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.LocalUtils.Animations.MyTween;

namespace Banners.Client;

public sealed partial class BattleCamera
{
    private Routine? sequence;

    /// <summary>A step of a sequence: a pause, then a cut to its shot or a move of so many frames.</summary>
    public sealed record CamSeq(Cam cam, int transFrame, TweenType tweenType, float waitSec);

    /// <summary>The sequences of one table, by topic.</summary>
    public sealed class CamSeqDict
    {
        private readonly Dictionary<string, List<CamSeq>> camTopics = [];

        public CamSeqDict(string camTblName)
        {
            string[] keys = ResTableContainer.GetTable(camTblName)?.GetCol("id") ?? [];
            foreach (int id in keys.Select(key => Utils.TryParse(key, -1)).Where(id => id >= 0).Order())
            {
                if (Row.Of(camTblName, id.ToString()) is not { } row || CamDict.NewInstance(row.Text(1)) is not { } shot)
                    continue;
                if (!camTopics.TryGetValue(row.Text(0), out var steps))
                    camTopics[row.Text(0)] = steps = [];
                steps.Add(new(shot, (int)row.Number(2), row.Easing(3), row.Number(4)));
            }
        }

        /// <summary>While it is set, a sequence holds its first shot.</summary>
        public bool WaitFlag { get; set; }

        /// <summary>Starts from the shot that the camera has; without one, from the topic's first.</summary>
        public IEnumerator PlaySeqs(BattleCamera bc, string situation)
        {
            if (!camTopics.TryGetValue(situation, out var steps))
                yield break;
            int next = 0;
            if (bc.nowCam == null)
            {
                bc.nowCam = steps[next++].cam.Clone();
                bc.CutTo(bc.nowCam);
            }
            var shot = bc.nowCam;
            while (WaitFlag)
                yield return null;
            foreach (var step in steps.Skip(next))
            {
                // A shot that follows goes on following while it is held.
                for (float held = 0; held < step.waitSec; held += Clock.Delta)
                {
                    shot.UpdateCamera(bc);
                    yield return null;
                }
                var target = step.cam.Clone();
                if (step.transFrame <= 0)
                    bc.CutTo(target);
                float duration = step.transFrame * Clock.Step;
                for (float passed = 0; passed < duration; passed += Clock.Delta)
                {
                    Cam.TransUpdateCamera(shot, target, Tween01(step.tweenType, passed / duration), bc);
                    yield return null;
                }
                shot = target;
            }
            bc.nowCam = shot;
            if (steps[^1].transFrame > 0)
                shot.UpdateCamera(bc);
        }
    }

    private void UseSequences(string theme, bool openWait = false)
    {
        camTheme = theme;
        nowCamSeqDict = new(theme) { WaitFlag = openWait };
    }

    /// <summary>Takes over from a topic that still plays beside a dialogue.</summary>
    private Routine Play(string topic)
    {
        Stop(sequence);
        return sequence = Start(nowCamSeqDict!.PlaySeqs(this, topic));
    }

    private void HoldShot()
    {
        if (!IsRunning(sequence))
            nowCam?.UpdateCamera(this);
    }

    private void CutTo(Cam shot)
    {
        shot.UpdateCamera(this);
        Place();
        Object.Jump();
    }
}
