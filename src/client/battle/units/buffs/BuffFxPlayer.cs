/*
 * Keeps one PlayList for each of four places on the body and starts effects through FXManager,
 * with IsOver as the halt test. That test drives all that follows a start: it ends an effect whose
 * token is out of date, lets a current one run on, or hands the place to the next buff by calling
 * DoPlay again. Stop and StopAll only change the lists, and a running effect learns of it at its
 * next halt test.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Shows a unit's buffs on its body. Each place shows one at a time; several take turns.</summary>
public sealed class BuffFxPlayer(Soldier owner)
{
    public const int POS_HEAD = 0;
    public const int POS_CHEST = 1;
    public const int POS_FOOT = 2;
    public const int POS_DOUBLE_HAND = 3;
    public const int POS_CNT = 4;

    /// <summary>The length of a turn.</summary>
    public const float TOTAL_SEC = 1.5f;

    private const int Nothing = -1;
    private static readonly Quaternion RotationHead = Angles.Turn(270, 90, 0);

    /// <summary>One place on the body.</summary>
    private sealed class PlayList
    {
        /// <summary>The buffs that want to be shown here.</summary>
        public readonly SortedSet<int> active = [];
        /// <summary>
        /// DoPlay turns away the buff named here, so Stop must set it back to Nothing or the same
        /// buff could not start again.
        /// </summary>
        public int playing = Nothing;

        /// <summary>Changes with every start, which ends the effect before it.</summary>
        public int routineId;

        /// <summary>Turns go from higher numbers to lower ones, and round.</summary>
        public int After(int buffId) => active.Reverse().FirstOrDefault(id => id < buffId, active.Max);
    }

    /// <summary>
    /// DoPlay makes a list when a place is first used; until then its entry is null and the
    /// stopping methods skip it.
    /// </summary>
    private readonly PlayList?[] playList = new PlayList?[POS_CNT];

    public static Vector3 GetLocalPos(int posId) => posId == POS_HEAD ? new(-0.5f, -0.2f, 0) : default;

    public static Quaternion GetLocalRotation(int posId) => posId is POS_HEAD or POS_CHEST ? RotationHead : Quaternion.Identity;

    public (SceneObject? first, SceneObject? second) GetPivot(int posId) =>
        posId switch
        {
            POS_HEAD => (owner.Top, null),
            POS_CHEST => (owner.Chest, null),
            POS_FOOT => (owner.Foot, null),
            POS_DOUBLE_HAND => (owner.LeftHand, owner.RightHand),
            _ => (null, null),
        };

    public void Play(int buffId)
    {
        // Nothing (-1) lies outside the range of places, so a cell that yields it shows no effect.
        int posId = Utils.TryParse(Cell(buffId, "posId"), Nothing);
        if (posId is >= 0 and < POS_CNT && Cell(buffId, "fxFullName") != "")
            DoPlay(posId, buffId);
    }

    /// <summary>Its effect ends in the next frame.</summary>
    public void Stop(int buffId)
    {
        foreach (var list in playList)
            if (list != null && list.active.Remove(buffId) && list.playing == buffId)
                list.playing = Nothing;
    }

    public void StopAll()
    {
        foreach (var list in playList)
        {
            if (list == null)
                continue;
            list.active.Clear();
            list.playing = Nothing;
            // A running effect now fails the token test, the first one in IsOver, and ends without
            // starting another.
            list.routineId++;
        }
    }

    private static string Cell(int buffId, string column) =>
        ResTableFullNameWrapper.GetItem("skill_buff_res", buffId.ToString(), column);

    private void DoPlay(int posId, int buffId)
    {
        var list = playList[posId] ??= new();
        var (first, second) = GetPivot(posId);
        // Without a pivot the buff returns before it joins the active set, so it gets no turn
        // later either. Otherwise a new buff takes the place at once, even in the middle of
        // another's turn.
        if (list.playing == buffId || first == null)
            return;
        list.active.Add(buffId);
        list.playing = buffId;
        int token = ++list.routineId;
        float startTime = FightClock.Game;
        bool isShown = true;
        // Only the first hand runs IsOver; the second just follows isShown. If both ran it, each
        // would try to start the next buff.
        Show(first, IsOver, () => isShown = false);
        if (second != null)
            Show(second, () => !isShown, null);

        void Show(SceneObject pivot, Func<bool> halt, Action? onFinish) =>
            FXManager.instance.PlayLocal(
                Cell(buffId, "fxFullName"),
                pivot,
                GetLocalPos(posId),
                GetLocalRotation(posId),
                null,
                halt,
                onFinish
            );

        bool IsOver()
        {
            if (list.routineId != token)
                return true;
            // A buff alone in its place has no time limit; the turn length counts only from two
            // upwards.
            if (list.active.Contains(buffId) && (list.active.Count < 2 || FightClock.Game - startTime <= TOTAL_SEC))
                return false;
            // With 3, 5 and 8 active, 5 hands over to 3, and 3 to 8. This also works after Stop
            // has removed 5, because After only compares numbers.
            if (list.active.Count > 0)
                DoPlay(posId, list.After(buffId));
            return true;
        }
    }
}
