using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Routines under numbers, as the states of a machine. A state hands over by running the next one and ending; another
/// routine can be pushed over it, and it goes on when that one ends. A message asks for the routine of its number.
/// </summary>
public abstract class CoroutineBehaviour : DecorateBehaviour
{
    public delegate IEnumerator StateCoroutine(int routineId, object?[] param);

    public enum State
    {
        Running,
        Suspended,
        Ended,
    }

    private readonly record struct CorMsg(int id, object?[] msg);

    /// <summary>One bound routine with its messages.</summary>
    private sealed class StateRec(StateCoroutine routine, bool willReceiveMsg)
    {
        public readonly StateCoroutine routine = routine;
        public readonly bool willReceiveMsg = willReceiveMsg;
        public readonly List<CorMsg> msgBox = [];

        /// <summary>Empty takes every message.</summary>
        public int[] msgIds = [];
        public bool suspended;

        /// <summary>The driver of the present run: one of an earlier run finds itself replaced, and ends.</summary>
        public CoroutineHelper? driver;

        public bool Running => driver != null;

        public void Push(int msgId, object?[] msgBody)
        {
            if (Running && !suspended && (msgIds.Length == 0 || msgIds.Contains(msgId)))
                msgBox.Add(new(msgId, msgBody));
        }

        public void Stop()
        {
            driver = null;
            msgBox.Clear();
        }

        public void ClearMsg(int msgId)
        {
            for (int i = msgBox.Count - 1; i >= 0; i--)
                if (msgBox[i].id == msgId)
                    msgBox.RemoveAt(i);
        }
    }

    /// <summary>Steps one run of a routine for the engine.</summary>
    private sealed class CoroutineHelper(StateRec rec, IEnumerator routine, uint delayFrame, StateRec? fromRec)
        : IEnumerator,
            IDisposable
    {
        public object? Current { get; private set; }

        public bool MoveNext()
        {
            if (delayFrame > 0)
            {
                delayFrame--;
                return true;
            }
            if (rec.driver == this)
            {
                if (rec.suspended)
                    return true;
                if (routine.MoveNext())
                {
                    Current = routine.Current;
                    return true;
                }
            }
            End();
            return false;
        }

        public void Reset() => throw new NotSupportedException();

        // Also reached when the routine has failed: the state under it must not wait for ever.
        public void Dispose()
        {
            End();
            (routine as IDisposable)?.Dispose();
        }

        private void End()
        {
            if (rec.driver == this)
                rec.Stop();
            fromRec?.suspended = false;
            fromRec = null;
        }
    }

    private readonly Dictionary<int, StateRec> routineDict = [];

    /// <summary>What was bound there before is replaced; if it runs, it runs to its end.</summary>
    public void Bind(int routineId, StateCoroutine routine, bool willReceiveMsg) =>
        routineDict[routineId] = new(routine, willReceiveMsg);

    public void UnBind(int routineId)
    {
        if (routineDict.Remove(routineId, out var rec))
            rec.Stop();
    }

    /// <summary>From now on the routine takes only these messages.</summary>
    public void Listen(int routineId, params int[] msgIds) => Bound(routineId)?.msgIds = msgIds;

    /// <summary>Takes the oldest message of a routine.</summary>
    public bool GetMessage(int routineId, out int msgId, out object?[] msgBody)
    {
        if (!routineDict.TryGetValue(routineId, out var rec) || rec.msgBox.Count == 0)
        {
            msgId = 0;
            msgBody = [];
            return false;
        }
        (msgId, msgBody) = rec.msgBox[0];
        rec.msgBox.RemoveAt(0);
        return true;
    }

    public State GetState(int routineId)
    {
        if (routineDict.TryGetValue(routineId, out var rec))
            return !rec.Running ? State.Ended
                : rec.suspended ? State.Suspended
                : State.Running;
        Log.Warning(Unbound("id", routineId));
        return State.Ended;
    }

    public void Suspend(int routineId) => routineDict.GetValueOrDefault(routineId)?.suspended = true;

    public void Resume(int routineId) => routineDict.GetValueOrDefault(routineId)?.suspended = false;

    public void Halt(int routineId) => routineDict.GetValueOrDefault(routineId)?.Stop();

    public void SuspendAllExcept(int routineId)
    {
        foreach (var (id, rec) in routineDict)
            if (id != routineId)
                rec.suspended = true;
    }

    /// <summary>The same, as something to wait for: it ends a frame later.</summary>
    public Routine WaitForSuspendAllExcept(int routineId)
    {
        return Start(Steps());

        IEnumerator Steps()
        {
            SuspendAllExcept(routineId);
            yield return null;
        }
    }

    public void ResumeAll()
    {
        foreach (var rec in routineDict.Values)
            rec.suspended = false;
    }

    /// <summary>Stops the bound routines and keeps them bound. <see cref="Component.StopAll"/> stops the plain ones too.</summary>
    public void HaltAll()
    {
        foreach (var rec in routineDict.Values)
            rec.Stop();
    }

    public void HaltAndClearAllRoutines()
    {
        HaltAll();
        routineDict.Clear();
    }

    /// <summary>Its first step comes in the next frame. Null when it runs already.</summary>
    public Routine? Run(int routineId, params object?[] param) => RunDelayed(routineId, 1, param);

    /// <summary>Its first step runs before this returns.</summary>
    public Routine? RunImmediate(int routineId, params object?[] param) => RunDelayed(routineId, 0, param);

    public Routine? RunDelayed(int routineId, uint delayFrame, object?[] param) =>
        Bound(routineId) is { Running: false } rec ? Drive(routineId, rec, delayFrame, param, null) : null;

    /// <summary>Suspends one routine until another has run; null when that one runs already.</summary>
    public Routine? PushRun(int fromRoutineId, int toRoutineId, uint delayFrame, bool clearFromMsgBox, object?[] param)
    {
        if (Bound(fromRoutineId, "fromid") is not { } from || Bound(toRoutineId, "toid") is not { Running: false } to)
            return null;
        if (clearFromMsgBox)
            from.ClearMsg(toRoutineId);
        from.suspended = true;
        return Drive(toRoutineId, to, delayFrame, param, from);
    }

    public Routine? PushRunImmediate(int fromRoutineId, int toRoutineId, params object?[] param) =>
        PushRun(fromRoutineId, toRoutineId, 0, clearFromMsgBox: true, param);

    public void PostTo(int routineId, int msgId, params object?[] msgBody) => Bound(routineId)?.Push(msgId, msgBody);

    /// <summary>To every routine that takes messages, runs and isn't suspended.</summary>
    public void Post(int msgId, params object?[] msgBody)
    {
        foreach (var rec in routineDict.Values)
            if (rec.willReceiveMsg)
                rec.Push(msgId, msgBody);
    }

    /// <summary>A routine beside the states, without number or messages.</summary>
    public Routine StartRoutine(IEnumerator steps) => Start(steps);

    protected override void OnDisable() => HaltAll();

    private Routine Drive(int routineId, StateRec rec, uint delayFrame, object?[] param, StateRec? from)
    {
        var driver = new CoroutineHelper(rec, rec.routine(routineId, param), delayFrame, from);
        rec.driver = driver;
        rec.suspended = false;
        return Start(driver);
    }

    private StateRec? Bound(int routineId, string role = "id")
    {
        if (!routineDict.TryGetValue(routineId, out var rec))
            Log.Error(Unbound(role, routineId));
        return rec;
    }

    private static string Unbound(string role, int routineId) => $"{role} {routineId} has no corresponding coroutine.";
}
