/*
 * Turns a text of clips and named poses into baked Clip objects. The constructor only sorts the
 * lines: the head of a clip is parsed at once, while poses and keys stay text with their line
 * numbers until Make is asked for the clip. Make resolves each key into nine values a bone and
 * builds a track for each bone, and Bake samples the tracks through Curve at Clip.Rate. Poses and
 * clips of other scripts are reached through Clips, so those must have been read before Make runs.
 */
using System.Globalization;

namespace Banners.Engine;

/// <summary>
/// Clips as an author writes them: poses at times. Between two poses every value follows a smooth curve that
/// comes to rest where it turns back.
/// </summary>
internal sealed class ClipScript
{
    // Rotation about x, y, z in degrees, offset, growth.
    private const int Values = 9;

    /// <summary>
    /// A value of 0 means rest in all nine places, growth included, so a fresh array is the pose at
    /// rest and poses can simply be added up.
    /// </summary>
    private sealed record Key(float Time, bool Sudden, float[] Value);

    private sealed class Draft
    {
        public float Length;
        public Wrap Wrap;

        /// <summary>How much later than the hips each following part of the body moves.</summary>
        public float Drag;
        public readonly List<(int Line, string Text)> Keys = [];
    }

    private readonly string file;
    private readonly Dictionary<string, (int Line, string Text)> poses = [];
    private readonly Dictionary<string, Draft> drafts = [];
    private readonly Dictionary<string, string> same = [];

    public ClipScript(string file, string text)
    {
        this.file = file;
        Draft? open = null;
        int line = 0;
        foreach (string raw in text.Split('\n'))
        {
            line++;
            string s = raw.Split('#')[0].Trim();
            if (s.Length == 0)
                continue;
            // Blank lines are gone by now, so there is a first character. An indented line belongs
            // to the last clip, even if a pose or same line stands between.
            if (char.IsWhiteSpace(raw[0]))
            {
                if (open == null)
                    throw Fault(line, "a pose in time must follow a clip");
                open.Keys.Add((line, s));
                continue;
            }
            string[] words = s.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words[0])
            {
                case "same" when words.Length == 3:
                    same[words[1]] = words[2];
                    break;
                case "pose" when words.Length > 2:
                    // The search starts after "pose ", or a name such as "se" would be found in
                    // that word. The rest stays text, so a pose may use others written further
                    // down.
                    poses[words[1]] = (line, s[(s.IndexOf(words[1], 5, StringComparison.Ordinal) + words[1].Length)..]);
                    break;
                case "clip" when words.Length > 2:
                    // A fault in this line rejects the whole file, since Clips registers nothing
                    // before the constructor returns. A fault in a key shows only when its clip is
                    // made.
                    drafts[words[1]] = open = new() { Length = Number(words[2], line) };
                    for (int i = 3; i < words.Length; i++)
                        if (words[i] == "drag" && ++i < words.Length)
                            open.Drag = Number(words[i], line);
                        else if (Enum.TryParse(words[i], true, out Wrap wrap))
                            open.Wrap = wrap;
                        else
                            throw Fault(line, $"\"{words[i]}\" is neither clamp, loop, pingpong nor drag with its seconds");
                    break;
                default:
                    throw Fault(line, "a line begins with pose, clip or same, or is indented");
            }
        }
    }

    public IEnumerable<string> Names => drafts.Keys.Concat(same.Keys);

    public IEnumerable<string> Poses => poses.Keys;

    public Clip Make(string name)
    {
        if (same.TryGetValue(name, out string? other))
            return Clips.Find(other)
                ?? throw new FormatException($"{file}: \"{name}\" is the same as \"{other}\", which nobody wrote");
        var draft = drafts[name];
        var tracks = new SortedDictionary<string, List<Key>>(StringComparer.Ordinal);
        var keys = new List<(float Time, bool Sudden, bool Partly, Dictionary<string, float[]> Bones)>();
        foreach (var (line, text) in draft.Keys)
        {
            int space = text.IndexOf(' ');
            string time = space < 0 ? text : text[..space];
            var bones = new Dictionary<string, float[]>();
            if (space > 0)
                Pose(text[space..], line, bones, 0);
            keys.Add((Number(time.TrimEnd('!', '+'), line), time.Contains('!'), time.Contains('+'), bones));
            foreach (string bone in bones.Keys)
                tracks.TryAdd(bone, []);
        }
        // This needs a second pass, since a bone first named late gets keys at the earlier times
        // too. After "0.2 armR 0 0 90", a bare "0.4" brings the arm back to rest, while "0.4+
        // chest 10 0 0" gives it no key, and its curve runs on past 0.4.
        foreach (var (bone, track) in tracks)
        foreach (var key in keys)
            if (key.Bones.TryGetValue(bone, out var value))
                track.Add(new(key.Time, key.Sudden, value));
            else if (!key.Partly)
                track.Add(new(key.Time, key.Sudden, new float[Values]));
        foreach (var track in tracks.Values)
            track.Sort((a, b) => a.Time.CompareTo(b.Time));
        return Bake(draft, name, tracks);
    }

    /// <summary>Adds up "pose, bone x y z, bone at x y z, bone size x y z". The left side mirrors the right one.</summary>
    private void Pose(string text, int line, Dictionary<string, float[]> bones, int depth)
    {
        foreach (string part in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 1)
            {
                var owner = poses.ContainsKey(words[0]) ? this : Clips.Owner(words[0]);
                // Poses may nest five deep, so one that names itself ends in this fault and not in
                // endless recursion.
                if (depth > 4 || owner == null)
                    throw Fault(line, $"there is no pose \"{words[0]}\"");
                // Run on the owner, so that names inside the pose are looked up there first and
                // faults tell its file.
                owner.Pose(owner.poses[words[0]].Text, owner.poses[words[0]].Line, bones, depth + 1);
                continue;
            }
            int first =
                words[1] == "at" ? 3
                : words[1] == "size" ? 6
                : 0;
            if (words.Length != (first == 0 ? 4 : 5))
                throw Fault(line, $"\"{part}\": write a bone with x y z, with at x y z or with size x y z");
            foreach (var (bone, mirrored) in Sides(words[0]))
            {
                if (!bones.TryGetValue(bone, out var value))
                    bones[bone] = value = new float[Values];
                for (int i = 0; i < 3; i++)
                {
                    float number = Number(words[^(3 - i)], line);
                    // Size is kept as growth over 1, and Bake adds the 1 back: two sizes of 1.2
                    // make 1.4.
                    if (first == 6)
                        number -= 1;
                    // "arms 10 20 30" gives armL 10 -20 -30, and "arms at 1 2 3" gives it -1 2 3.
                    // Sizes are the same on both sides.
                    bool flips = mirrored && (first == 0 ? i > 0 : first == 3 && i == 0);
                    value[first + i] += flips ? -number : number;
                }
            }
        }
    }

    private static IEnumerable<(string Bone, bool Mirrored)> Sides(string word)
    {
        if (word is "arms" or "elbows" or "hands" or "legs" or "knees" or "feet")
        {
            string one = word == "feet" ? "foot" : word[..^1];
            return [(one + "R", false), (one + "L", true)];
        }
        // Both legs turn the same way: they stay where they stand while the hips turn.
        if (word == "tread")
            return [("legR", false), ("legL", false)];
        // A lone "armL" is mirrored as well, so it is written as if for the right arm.
        return [(word, word.EndsWith('L'))];
    }

    private static Clip Bake(Draft draft, string name, SortedDictionary<string, List<Key>> tracks)
    {
        // One step more than there are spans, so that the last falls on the length: 0.5 seconds
        // give 31. With at least two, the division by steps - 1 is never by zero.
        int steps = Math.Max(2, (int)MathF.Round(draft.Length * Clip.Rate) + 1);
        var poses = new Pose[steps * tracks.Count];
        int bone = 0;
        Span<float> v = stackalloc float[Values];
        foreach (var (bonename, track) in tracks)
        {
            // With a drag of 0.03 a hand runs 0.12 seconds late. Its first times are then
            // negative, which Curve answers with the first key or, in a loop, with the end of the
            // turn before.
            float late = draft.Drag * Rank(bonename);
            for (int i = 0; i < steps; i++)
            {
                float time = draft.Length * i / (steps - 1) - late;
                for (int k = 0; k < Values; k++)
                    v[k] = Curve(track, k, time, draft);
                // All bones of a step lie together, in the sorted order of the tracks. Clip.At and
                // the list of names below rely on that.
                poses[i * tracks.Count + bone] = new(
                    Angles.Turn(v[0], v[1], v[2]),
                    new(v[3], v[4], v[5]),
                    new(1 + v[6], 1 + v[7], 1 + v[8])
                );
            }
            bone++;
        }
        return new(name, draft.Length, draft.Wrap, [.. tracks.Keys], poses);
    }

    // A blow starts in the hips and reaches the hand last.
    private static int Rank(string bone) =>
        bone.TrimEnd('L', 'R') switch
        {
            "chest" => 1,
            "arm" or "head" => 2,
            "elbow" => 3,
            "hand" => 4,
            _ => 0,
        };

    private static float Curve(List<Key> track, int value, float time, Draft draft)
    {
        bool loops = draft.Wrap == Wrap.Loop;
        int count = track.Count;
        // Brings the time into the one length that begins at the first key. There is one, as a
        // bone gets its track only by being named in a key.
        if (loops)
            time -= MathF.Floor((time - track[0].Time) / draft.Length) * draft.Length;
        int next = 0;
        while (next < count && track[next].Time <= time)
            next++;
        if (!loops && (next == 0 || next == count))
            return track[next == 0 ? 0 : count - 1].Value[value];

        // Keys by number; in a loop they repeat a length later and earlier.
        (float Time, float Value, bool Sudden) At(int i)
        {
            // In a loop of length 1 with keys at 0 and 0.4, number -1 is the second key at -0.6
            // and number 2 the first key at 1.
            int turn = loops ? (int)MathF.Floor((float)i / count) : 0;
            var key = track[loops ? i - turn * count : Math.Clamp(i, 0, count - 1)];
            return (key.Time + turn * draft.Length, key.Value[value], key.Sudden);
        }
        var (a, b) = (At(next - 1), At(next));
        float span = b.Time - a.Time;
        if (span <= 0)
            return b.Value;
        float t = (time - a.Time) / span,
            rise = b.Value - a.Value;
        float leave = a.Sudden ? 0 : Slope(At(next - 2), a, b) * span;
        // A sudden pose is hit at full speed and then stands.
        float arrive = b.Sudden ? rise * 1.9f : Slope(a, b, At(next + 1)) * span;
        float t2 = t * t,
            t3 = t2 * t;
        // A cubic from a.Value to b.Value, with leave and arrive as its slopes at the ends,
        // counted per span and not per second.
        return a.Value + rise * (3 * t2 - 2 * t3) + leave * (t3 - 2 * t2 + t) + arrive * (t3 - t2);
    }

    /// <summary>Of the curve through the middle key; level where the value turns back, and never steep enough to overshoot.</summary>
    private static float Slope(
        (float Time, float Value, bool) a,
        (float Time, float Value, bool) b,
        (float Time, float Value, bool) c
    )
    {
        // Keys at the same time count as level. At repeats the outermost key where a clip does not
        // loop, so such a curve starts and ends at rest.
        float before = b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;
        float after = c.Time > b.Time ? (c.Value - b.Value) / (c.Time - b.Time) : 0;
        // The harmonic mean: slopes of 1 and 3 give 1.5, and the result stays below twice the
        // smaller one. Both have the same sign here, so their sum is not zero.
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    private float Number(string word, int line) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float n)
            ? n
            : throw Fault(line, $"\"{word}\" is no number");

    /// <summary>
    /// Clips catches just this type and logs it; any other would break off the loading of the
    /// remaining files.
    /// </summary>
    private FormatException Fault(int line, string what) => new($"{file}({line}): {what}");
}
