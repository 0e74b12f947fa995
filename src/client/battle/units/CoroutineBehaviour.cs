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

    /// <summary>One that can run several times at once. The second number tells its runs apart.</summary>
    public delegate IEnumerator CloneRoutine(int routineId, int subId, object?[] param);

    public enum State
    {
        Running,
        Suspended,
        Ended,
    }

    /// <summary>In place of the number of one run: all runs of the routine.</summary>
    private const int Whole = -1;

    private readonly record struct CorMsg(int id, object?[] msg);

    /// <summary>One bound routine.</summary>
    private sealed class RoutineRec(CloneRoutine routine, bool isClone, bool willReceiveMsg)
    {
        public readonly CloneRoutine routine = routine;
        public readonly bool isClone = isClone;
        public readonly bool willReceiveMsg = willReceiveMsg;

        /// <summary>Those that go on now: of a state one at most. One that has been taken out finds itself missing, and ends.</summary>
        public readonly List<CoroutineHelper> runs = [];

        /// <summary>Empty takes every message.</summary>
        public int[] msgIds = [];

        public bool CanRun => isClone || runs.Count == 0;

        public CoroutineHelper? Find(int subId) => subId == Whole ? runs.FirstOrDefault() : runs.Find(run => run.subId == subId);

        public void Push(int msgId, object?[] msgBody)
        {
            if (msgIds.Length > 0 && !msgIds.Contains(msgId))
                return;
            foreach (var run in runs)
                if (!run.suspended)
                    run.msgBox.Add(new(msgId, msgBody));
        }

        public void Suspend(int subId, bool suspended)
        {
            foreach (var run in runs)
                if (subId == Whole || run.subId == subId)
                    run.suspended = suspended;
        }

        public void Stop(int subId)
        {
            if (subId == Whole)
                runs.Clear();
            else if (runs.RemoveAll(run => run.subId == subId) == 0)
                Log.Error($"no subroutine with id {subId} is running. nothing to stop.");
        }

        public void ClearMsg(int msgId)
        {
            foreach (var run in runs)
                run.msgBox.RemoveAll(message => message.id == msgId);
        }
    }

    /// <summary>One run of a routine with its messages, stepped by the engine.</summary>
    private sealed class CoroutineHelper(RoutineRec rec, int subId, IEnumerator routine, uint delayFrame, RoutineRec? fromRec)
        : IEnumerator,
            IDisposable
    {
        public readonly int subId = subId;
        public readonly List<CorMsg> msgBox = [];
        public bool suspended;

        public object? Current { get; private set; }

        public bool MoveNext()
        {
            if (delayFrame > 0)
            {
                delayFrame--;
                return true;
            }
            if (rec.runs.Contains(this))
            {
                if (suspended)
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
            rec.runs.Remove(this);
            fromRec?.Suspend(Whole, false);
            fromRec = null;
        }
    }

    private readonly Dictionary<int, RoutineRec> routineDict = [];
    private int nowSubId;

    /// <summary>What was bound there before is replaced; if it runs, it runs to its end.</summary>
    public void Bind(int routineId, StateCoroutine routine, bool willReceiveMsg) =>
        routineDict[routineId] = new((id, _, param) => routine(id, param), isClone: false, willReceiveMsg);

    public void Bind(int routineId, CloneRoutine routine, bool willReceiveMsg)
    {
        if (!routineDict.TryAdd(routineId, new(routine, isClone: true, willReceiveMsg)))
            Log.Error($"routineId {routineId} is already binded.");
    }

    public void UnBind(int routineId)
    {
        if (routineDict.Remove(routineId, out var rec))
            rec.Stop(Whole);
    }

    /// <summary>From now on the routine takes only these messages.</summary>
    public void Listen(int routineId, params int[] msgIds) => Bound(routineId)?.msgIds = msgIds;

    /// <summary>Takes the oldest message of a routine.</summary>
    public bool GetMessage(int routineId, out int msgId, out object?[] msgBody) =>
        Take(routineDict.GetValueOrDefault(routineId)?.Find(Whole), out msgId, out msgBody);

    /// <summary>The same for one run of it.</summary>
    public bool GetMessage(int routineId, int subId, out int msgId, out object?[] msgBody)
    {
        var run = routineDict.GetValueOrDefault(routineId)?.Find(subId);
        if (run == null)
            Log.Error($"no subroutine with id {subId}");
        return Take(run, out msgId, out msgBody);
    }

    public State GetState(int routineId, int subId = Whole)
    {
        if (!routineDict.TryGetValue(routineId, out var rec))
            Log.Warning(Unbound("id", routineId));
        return rec?.Find(subId) is not { } run ? State.Ended
            : run.suspended ? State.Suspended
            : State.Running;
    }

    public void Suspend(int routineId, int subId = Whole) => routineDict.GetValueOrDefault(routineId)?.Suspend(subId, true);

    public void Resume(int routineId, int subId = Whole) => routineDict.GetValueOrDefault(routineId)?.Suspend(subId, false);

    public void Halt(int routineId, int subId = Whole) => routineDict.GetValueOrDefault(routineId)?.Stop(subId);

    public void SuspendAllExcept(int routineId)
    {
        foreach (var (id, rec) in routineDict)
            if (id != routineId)
                rec.Suspend(Whole, true);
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
            rec.Suspend(Whole, false);
    }

    /// <summary>Stops the bound routines and keeps them bound. <see cref="Component.StopAll"/> stops the plain ones too.</summary>
    public void HaltAll()
    {
        foreach (var rec in routineDict.Values)
            rec.Stop(Whole);
    }

    public void HaltAndClearAllRoutines()
    {
        HaltAll();
        routineDict.Clear();
    }

    /// <summary>The number that the next run of a <see cref="CloneRoutine"/> gets.</summary>
    public int GenSubId() => nowSubId;

    /// <summary>Its first step comes in the next frame. Null when it is a state that runs already.</summary>
    public Routine? Run(int routineId, params object?[] param) => RunDelayed(routineId, 1, param);

    /// <summary>Its first step runs before this returns.</summary>
    public Routine? RunImmediate(int routineId, params object?[] param) => RunDelayed(routineId, 0, param);

    public Routine? RunDelayed(int routineId, uint delayFrame, object?[] param) =>
        Bound(routineId) is { CanRun: true } rec ? Drive(routineId, rec, delayFrame, param, null) : null;

    /// <summary>Suspends one routine until another has run; null when that one runs already.</summary>
    public Routine? PushRun(int fromRoutineId, int toRoutineId, uint delayFrame, bool clearFromMsgBox, object?[] param)
    {
        if (Bound(fromRoutineId, "fromid") is not { } from || Bound(toRoutineId, "toid") is not { CanRun: true } to)
            return null;
        if (clearFromMsgBox)
            from.ClearMsg(toRoutineId);
        from.Suspend(Whole, true);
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

    /// <summary>Ready to be bound: waits until the condition that it is given holds.</summary>
    public static IEnumerator DoWaitFor(int routineId, int subId, object?[] param)
    {
        while (param is [Func<bool> condition, ..] && !condition())
            yield return null;
    }

    protected override void OnDisable() => HaltAll();

    private Routine Drive(int routineId, RoutineRec rec, uint delayFrame, object?[] param, RoutineRec? from)
    {
        int subId = rec.isClone ? nowSubId++ : Whole;
        var run = new CoroutineHelper(rec, subId, rec.routine(routineId, subId, param), delayFrame, from);
        rec.runs.Add(run);
        return Start(run);
    }

    private static bool Take(CoroutineHelper? run, out int msgId, out object?[] msgBody)
    {
        (msgId, msgBody) = (0, []);
        if (run is not { msgBox: [var oldest, ..] })
            return false;
        (msgId, msgBody) = oldest;
        run.msgBox.RemoveAt(0);
        return true;
    }

    private RoutineRec? Bound(int routineId, string role = "id")
    {
        if (!routineDict.TryGetValue(routineId, out var rec))
            Log.Error(Unbound(role, routineId));
        return rec;
    }

    private static string Unbound(string role, int routineId) => $"{role} {routineId} has no corresponding coroutine.";
}
