/*
 * Blends the playing clips of each player into one pose a picture and writes it to the bones'
 * objects. Add ties a clip to bones by index, Play and CrossFade set up weights and targets, and
 * the work is done when World.Animate fires: Animate moves times and weights on, Gather adds
 * weighted poses to the sums in the bone list, and Show divides them by the total weight, places
 * the bones and clears the sums. A bone's rest is wherever it stands when a clip that names it is
 * first added.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>Plays clips on the bones below its object, whether anybody sees them or not.</summary>
public sealed class ClipPlayer : Component
{
    private static readonly List<ClipPlayer> players = [];

    private struct Bone
    {
        public SceneObject Object;
        /// <summary>
        /// The local place at rest, read once in FindBone. Poses go on top of it and not on top of
        /// the last picture, so nothing piles up.
        /// </summary>
        public Vector3 Position,
            Scale;
        public Quaternion Rotation;

        // Sums over all clips that play.
        public Vector4 Turn;
        public Vector3 Offset,
            Size;
        public float Weight;
    }

    private readonly List<ClipState> states = [];
    private Bone[] bones = [];
    private int count;

    static ClipPlayer() => World.Animate += AnimateAll;

    public IReadOnlyList<ClipState> States => states;

    /// <summary>Null for a name that was not added.</summary>
    public ClipState? this[string name]
    {
        get
        {
            foreach (var s in states)
                if (s.Name == name)
                    return s;
            return null;
        }
    }

    public ClipState Add(Clip clip, string name)
    {
        // The state keeps indexes into the bone list, which only grows, so they stay valid when
        // later clips bring more bones.
        var state = new ClipState(clip, name, [.. clip.Bones.Select(FindBone)]);
        states.RemoveAll(s => s.Name == name);
        states.Add(state);
        return state;
    }

    /// <summary>Shows this clip alone. Its time and speed stay as they were set.</summary>
    public void Play(ClipState state) => CrossFade(state, 0);

    /// <summary>Goes over to a clip within some game seconds.</summary>
    public void CrossFade(ClipState state, float seconds)
    {
        bool alone = true;
        foreach (var s in states)
        {
            if (s == state)
                continue;
            if (seconds <= 0)
                End(s);
            else if (s.Playing)
            {
                alone = false;
                (s.Target, s.Fade) = (0, seconds);
            }
        }
        state.Playing = true;
        (state.Target, state.Fade) = (1, seconds);
        // With nothing else playing there is nothing to fade from, so the clip has its full weight
        // at once. Otherwise it climbs from its present weight, even if it was just fading out.
        if (seconds <= 0 || alone)
            state.Weight = 1;
    }

    public void Stop()
    {
        foreach (var s in states)
            End(s);
    }

    protected override void Wake() => players.Add(this);

    private static void End(ClipState s)
    {
        // A state that is not playing keeps a time set in advance, and Play starts from there.
        if (!s.Playing)
            return;
        s.Playing = false;
        s.Weight = s.Time = 0;
    }

    private static void AnimateAll()
    {
        players.RemoveAll(static p => !p.Exists);
        // Nothing in here can call the game, so the list stays as it is.
        foreach (var p in players)
            if (p.Running)
                p.Animate();
        // Sway works from the matrices of the parents, so it must come after the clips have placed
        // them.
        Sway.MoveAll();
        Fist.MoveAll();
    }

    private void Animate()
    {
        bool any = false;
        foreach (var s in states)
        {
            if (!s.Playing)
                continue;
            // Passing the length ends nothing: a clamped clip goes on playing and holds its last
            // pose.
            s.Time += Clock.Delta * s.Speed;
            if (s.Weight != s.Target)
            {
                // A fade of 0.5 seconds at a delta of 0.02 changes the weight by 0.04 a picture.
                float step = s.Fade > 0 ? Clock.Delta / s.Fade : 1;
                s.Weight = s.Target > s.Weight ? MathF.Min(s.Target, s.Weight + step) : MathF.Max(s.Target, s.Weight - step);
                if (s.Weight <= 0 && s.Target <= 0)
                {
                    End(s);
                    continue;
                }
            }
            Gather(s);
            any = true;
        }
        // With nothing playing the bones stay as last placed; they do not go back to rest.
        if (any)
            Show();
    }

    private void Gather(ClipState s)
    {
        float time = s.Shown,
            weight = s.Weight;
        for (int i = 0; i < s.Bones.Length; i++)
        {
            if (s.Bones[i] < 0)
                continue;
            ref var bone = ref bones[s.Bones[i]];
            var pose = s.Clip.At(i, time);
            var turn = new Vector4(pose.Turn.X, pose.Turn.Y, pose.Turn.Z, pose.Turn.W);
            // A quaternion and its negative are the same turn but would cancel out in a sum, so
            // each is added with the sign that is nearer to the sum so far.
            bone.Turn += turn * (Vector4.Dot(turn, bone.Turn) < 0 ? -weight : weight);
            bone.Offset += pose.Offset * weight;
            bone.Size += pose.Scale * weight;
            bone.Weight += weight;
        }
    }

    private void Show()
    {
        float all = 0;
        foreach (var s in states)
            all += s.Weight;
        if (all <= 0)
            return;
        for (int i = 0; i < count; i++)
        {
            ref var bone = ref bones[i];
            // A clip that leaves a bone out holds it at rest.
            float rest = MathF.Max(0, all - bone.Weight);
            // Rest is the turn 0, 0, 0, 1 with no offset and a scale of 1, so its share goes into
            // W, with the sign of the sum, and into the size below. At weights 0.25 and 0.75, a
            // bone that only the second clip scales to 2 gets 1.5 + 0.25 = 1.75.
            bone.Turn.W += bone.Turn.W < 0 ? -rest : rest;
            var turn = Quaternion.Normalize(new(bone.Turn.X, bone.Turn.Y, bone.Turn.Z, bone.Turn.W));
            if (bone.Object.Exists)
                bone.Object.Place(
                    bone.Position + bone.Offset / all,
                    bone.Rotation * turn,
                    bone.Scale * (bone.Size + new Vector3(rest)) / all
                );
            bone.Turn = default;
            bone.Offset = bone.Size = default;
            bone.Weight = 0;
        }
    }

    private int FindBone(string name)
    {
        for (int i = 0; i < count; i++)
            if (bones[i].Object.Name == name)
                return i;
        if (Object.Find(name) is not { } found)
            return -1;
        if (count == bones.Length)
            Array.Resize(ref bones, Math.Max(24, count * 2));
        bones[count] = new()
        {
            Object = found,
            Position = found.LocalPosition,
            Scale = found.LocalScale,
            Rotation = found.LocalRotation,
        };
        return count++;
    }
}
