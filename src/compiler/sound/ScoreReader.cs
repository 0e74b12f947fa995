/*
 * Turns the text description of one sound into a Score: its settings and a list of tones with
 * start, length, pitch and force. Read goes through the file once. ReadLine stores settings and
 * phrases, adds the tone of a hit line at once, and only gathers the steps of voices. Play turns
 * these into tones after the last line, so the last tempo and key hold for the whole piece,
 * wherever they stand. Problems go to faults, and reading goes on with a default or without the
 * faulty step. The fields are never reset, so each file needs a reader of its own.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Banners.Compiler.Sound;

/// <summary>
/// Reads a sound from its description; content/sounds/README.md tells the language.
/// A line of a voice is cut into steps of equal length, as a musician counts them.
/// </summary>
public sealed partial class ScoreReader(string file, Faults faults)
{
    /// <summary>A digit of the scale or x for a stroke, then ' higher, "," lower, ! harder, ? softer, ^ from below, ~ in quick repetition.</summary>
    [GeneratedRegex(@"^([1-7x][',!?^~]*(\+[1-7x][',!?^~]*)*|\.|-)(/([1-7x][',!?^~]*(\+[1-7x][',!?^~]*)*|\.|-))*$")]
    private static partial Regex Step();

    private sealed record Voice(string Instrument, double Gain, double Pan, int Octave, bool Repeat)
    {
        /// <summary>
        /// Holds only steps that Step() has matched; PlayNote relies on this when it takes the
        /// first character for a digit or x.
        /// </summary>
        public List<string> Steps { get; } = [];
    }

    /// <summary>
    /// Semitones above the key for the digits 1 to 7 of a major scale: 5 lies 7 semitones up.
    /// </summary>
    private static readonly int[] Degrees = [0, 2, 4, 5, 7, 9, 11];
    private static readonly Dictionary<char, int> Letters = new()
    {
        ['C'] = 0,
        ['D'] = 2,
        ['E'] = 4,
        ['F'] = 5,
        ['G'] = 7,
        ['A'] = 9,
        ['B'] = 11,
    };

    private readonly List<Voice> _voices = [];
    private readonly Dictionary<string, string> _phrases = [];
    /// <summary>
    /// Seconds of one step, which is half a beat: 0.25 belongs to a tempo of 120, as 60 / 120 / 2.
    /// </summary>
    private double _step = 0.25;
    /// <summary>
    /// The key 62 is D4 as Pitch counts: 2 + 12 * (4 + 1).
    /// </summary>
    private int _key = 62,
        _line,
        _barSteps = 8;
    private bool _loop;
    private int[] _entries = [];
    /// <summary>
    /// Play finds wrong entries only after the last line, when _line no longer points to them.
    /// </summary>
    private int _entriesLine;

    public Score Read(string path)
    {
        var score = new Score { Name = Path.GetFileNameWithoutExtension(path) };
        foreach (string line in File.ReadLines(path))
        {
            _line++;
            string text = line.Split('#')[0].Trim();
            if (text != "")
                ReadLine(score, text);
        }
        if (_voices.Count > 0)
            Play(score);
        if (score.Tones.Count == 0)
            faults.Add(file, 1, "", "nothing is played here");
        return score;
    }

    private void Fault(string column, string message) => faults.Add(file, _line, column, message);

    private void ReadLine(Score score, string text)
    {
        string[] words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "tempo":
                _step = 60 / Number(words, 1, 90) / 2;
                break;
            case "key" when words.Length == 2 && Pitch(words[1]) is { } key:
                _key = key;
                break;
            case "bar":
                _barSteps = (int)Number(words, 1, 8);
                break;
            case "room":
                score.Room = Number(words, 1, 0.15);
                break;
            case "loudness":
                score.Loudness = Number(words, 1, -20);
                break;
            case "soft":
                score.Soft = true;
                break;
            case "loop":
                _loop = true;
                break;
            case "enter" when words.Length > 1:
                _entries = [.. Enumerable.Range(1, words.Length - 1).Select(i => (int)Number(words, i, 0))];
                _entriesLine = _line;
                break;
            case "phrase" when words.Length > 2:
                // The search starts at 6, behind the word "phrase", or a name such as "a" would be
                // found inside it. Spelling the text now lets a phrase use those defined above it.
                _phrases[words[1]] = Spell(text[(text.IndexOf(words[1], 6, StringComparison.Ordinal) + words[1].Length)..]);
                break;
            case "voice" when words.Length > 1:
                CheckInstrument(words[1]);
                _voices.Add(
                    new(
                        words[1],
                        Option(words, "gain", 0.5),
                        Option(words, "pan", 0),
                        (int)Option(words, "octave", 0),
                        words.Contains("repeat")
                    )
                );
                break;
            case "hit" when words.Length > 1:
                CheckInstrument(words[1]);
                score.Tones.Add(
                    new(
                        words[1],
                        Option(words, "at", 0),
                        Option(words, "pitch", 220),
                        Option(words, "for", 0.3),
                        Option(words, "force", 0.7),
                        Option(words, "slide", 0),
                        Option(words, "pan", 0),
                        Option(words, "gain", 0.5)
                    )
                );
                break;
            default:
                // A line that no case takes holds steps for the voice declared last; before the
                // first voice there is nothing to add them to.
                if (_voices.Count == 0)
                    Fault(words[0], "is none of tempo, key, bar, room, loudness, soft, loop, enter, phrase, voice, hit");
                else
                    AddSteps(_voices[^1], text);
                break;
        }
    }

    private void CheckInstrument(string name)
    {
        if (!Instruments.Exists(name))
            Fault(name, $"no such instrument; there are {string.Join(", ", Instruments.Names)}");
    }

    private double Number(string[] words, int index, double otherwise)
    {
        if (
            index < words.Length
            && double.TryParse(words[index], NumberStyles.Float, CultureInfo.InvariantCulture, out double value)
        )
            return value;
        Fault(words[0], "needs a number");
        return otherwise;
    }

    private double Option(string[] words, string name, double otherwise)
    {
        // Starts behind the command and the instrument, so an instrument's name is not taken for
        // an option. The callers make sure of two words, and a start at the very end of the array
        // just finds nothing.
        int index = Array.IndexOf(words, name, 2);
        return index < 0 ? otherwise : Number(words, index + 1, otherwise);
    }

    /// <summary>The same bars, with the steps of every phrase in the place of its name.</summary>
    private string Spell(string text) =>
        string.Join('|', text.Split('|', StringSplitOptions.TrimEntries).Select(bar => _phrases.GetValueOrDefault(bar, bar)));

    private void AddSteps(Voice voice, string text)
    {
        // Phrases are replaced before the cut, as one name may stand for several bars. An unknown
        // name stays as it is and is reported below as a bar with the wrong number of steps.
        foreach (string bar in Spell(text).Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            string[] steps = bar.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            // A bar of the wrong length is reported, but its valid steps still count.
            if (steps.Length != _barSteps)
                Fault(bar, $"this bar has {steps.Length} steps instead of {_barSteps}");
            foreach (string step in steps)
                if (!Step().IsMatch(step))
                    Fault(step, "is no note");
                else
                    voice.Steps.Add(step);
        }
    }

    private void Play(Score score)
    {
        // The longest voice sets the length of the piece and of its loop: 32 steps of 0.25 seconds
        // make 8 seconds. Tones of hit lines do not lengthen it.
        int length = _voices.Max(v => v.Steps.Count);
        if (_loop)
            score.Loop = length * _step;
        // Bars count from 0, so with 8 steps a bar and 32 steps in all, 3 is the last that can be
        // entered.
        foreach (int bar in _entries.Where(bar => bar < 0 || bar * _barSteps >= length))
            faults.Add(file, _entriesLine, $"enter {bar}", "the piece has no such bar");
        score.Entries.AddRange(_entries.Select(bar => bar * _barSteps * _step));
        // A voice without steps must be left out, because the remainder by its count below would
        // divide by zero.
        foreach (var voice in _voices.Where(v => v.Steps.Count > 0))
            for (int step = 0; step < (voice.Repeat ? length : voice.Steps.Count); step++)
            {
                string[] parts = voice.Steps[step % voice.Steps.Count].Split('/');
                for (int part = 0; part < parts.Length; part++)
                    foreach (string note in parts[part].Split('+'))
                        PlayNote(
                            score,
                            voice,
                            note,
                            (step + (double)part / parts.Length) * _step,
                            Held(voice, step, parts.Length - part) * _step / parts.Length
                        );
            }
    }

    /// <summary>Parts of a step until the next note; "-" lets the last one sound on.</summary>
    private static double Held(Voice voice, int step, int partsLeft)
    {
        int partsInStep = voice.Steps[step % voice.Steps.Count].Split('/').Length;
        if (partsLeft > 1)
            return 1;
        // Only the last part of a step gets here, and each whole step of "-" after it prolongs it.
        // The search stops at the end of the voice's own steps, even if it repeats. In "1/2 - -"
        // the 2 lasts 1 + 2 * 2 = 5 half steps.
        int steps = 1;
        while (step % voice.Steps.Count + steps < voice.Steps.Count && voice.Steps[step % voice.Steps.Count + steps] == "-")
            steps++;
        return 1 + (steps - 1) * partsInStep;
    }

    private void PlayNote(Score score, Voice voice, string note, double start, double seconds)
    {
        if (note is "." or "-")
            return;
        // With key 62, "3'" gives 62 + 12 + 4 = 78, which is about 740 Hertz below. An x has no
        // degree and sounds at the key itself.
        int pitch = _key + 12 * (voice.Octave + note.Count(c => c == '\'') - note.Count(c => c == ','));
        if (note[0] != 'x')
            pitch += Degrees[note[0] - '1'];
        double force = 0.6 + (note.Contains('!') ? 0.3 : 0) - (note.Contains('?') ? 0.25 : 0);
        double hertz = 440 * Math.Pow(2, (pitch - 69) / 12.0);
        // About 11 strokes a second share the length of the note, at least two. Their force swells
        // towards the middle and stays below that of a single stroke.
        int strokes = note.Contains('~') ? Math.Max(2, (int)Math.Round(seconds * 11)) : 1;
        for (int i = 0; i < strokes; i++)
            score.Tones.Add(
                new(
                    voice.Instrument,
                    start + i * seconds / strokes,
                    hertz,
                    seconds / strokes,
                    strokes == 1 ? force : force * (0.6 + 0.25 * Math.Sin(Math.PI * (i + 0.5) / strokes)),
                    note.Contains('^') ? 2 : 0,
                    voice.Pan,
                    voice.Gain
                )
            );
    }

    /// <summary>Number of a note such as D4 or A#3; null when it is none.</summary>
    private static int? Pitch(string name) =>
        name.Length >= 2 && Letters.TryGetValue(name[0], out int letter) && int.TryParse(name[^1..], out int octave)
            ? letter + (name.Contains('#') ? 1 : 0) + 12 * (octave + 1)
            : null;
}
