namespace Banners.Engine;

internal enum Writes
{
    Nothing,
    Letter,
    Other,
}

/// <summary>A key that went down.</summary>
/// <param name="Key">None for one that only writes.</param>
/// <param name="IsHeard">The game has it already.</param>
internal readonly record struct Struck(Key Key, Writes Writes = Writes.Nothing, bool IsHeard = false);

/// <summary>
/// Hands on what is typed, but for the keys that an input method keeps. The window library reports those too; what gives them away is
/// that a letter which is being composed into something brings no character. One that the input method leaves alone brings it some
/// milliseconds late. So the keys behind a letter wait until it is known whose they are.
/// </summary>
internal sealed class Typing
{
    // A letter that has brought nothing by then is being composed.
    private const double LongestDelay = 0.15;

    // Where characters are spelled by their strokes, a further letter completes this one and begins the next.
    private const int LongestCode = 4;

    // Struck, but nobody knows yet for whom. Those that write have no key here.
    private readonly List<Struck> open = [];
    private double since;

    // A character has come with the last letter or after it: from two keys that make one character, or from the input method, which
    // has then finished.
    private bool isAnswered;

    // So many letters are being composed.
    private int composed;
    private Key kept;

    /// <summary>Where nothing can be written every key is the game's at once, even if the input method takes it too.</summary>
    public bool HasField { get; set; } = true;

    /// <param name="struck">All keys that went down since the last time.</param>
    /// <param name="written">All characters that came since then.</param>
    public void Take(List<Struck> struck, Queue<string> written, double now)
    {
        bool hasWritten = written.Count > 0;
        isAnswered |= hasWritten;
        // What was struck earlier has written earlier.
        if (open.Count > 0)
            Write(written, composed > 0 ? written.Count : open.Count(IsWriter), now);
        if (open.Count > 0 && now - since >= LongestDelay)
            Compose();
        foreach (var (key, writes, _) in struck)
        {
            if (key != Key.None)
                Strike(key);
            if (writes == Writes.Nothing)
                continue;
            isAnswered = hasWritten;
            Spell(writes, now);
            // Each key takes its letter along, so that typing and editing keep their order.
            Write(written, composed > 0 ? written.Count : 1, now);
        }
        Write(written, written.Count, now);
    }

    /// <summary>The key is still down.</summary>
    public void Repeat(Key key)
    {
        if (IsComposing || key != kept)
            Strike(key);
    }

    /// <summary>What was being composed is left behind.</summary>
    public void Forget()
    {
        open.Clear();
        composed = 0;
    }

    /// <summary>The next moments tell whose the last keys were.</summary>
    public bool Waits => open.Count > 0;

    public bool HasWord => composed > 0;

    private bool IsComposing => open.Count > 0 || composed > 0;

    private void Strike(Key key)
    {
        bool isShared = IsComposing && key is >= Key.Enter and <= Key.PageDown;
        if (!isShared || !HasField)
            Input.Hold(key);
        if (!isShared)
            kept = Key.None;
        else if (open.Count > 0)
            open.Add(new(key, IsHeard: !HasField));
        else
            Keep(key);
    }

    private void Keep(Key key)
    {
        kept = key;
        if (key == Key.Backspace)
            composed--;
        else if (key is Key.Enter or Key.Escape)
            composed = 0;
    }

    private void Spell(Writes writes, double now)
    {
        if (!IsComposing && writes != Writes.Letter)
            return;
        if (open.Count == 0)
            since = now;
        // A blank, a digit or a mark may end it.
        if (composed > 0 && open.Count == 0 && writes == Writes.Letter)
            composed++;
        else
            open.Add(new(Key.None, writes));
    }

    /// <summary>No character has come: the input method has it all.</summary>
    private void Compose()
    {
        foreach (var (key, writes, isHeard) in open)
            if (key == Key.None)
                composed += writes == Writes.Letter && !isAnswered ? 1 : 0;
            else if (composed > 0)
                Keep(key);
            else if (!isHeard)
                Input.Hold(key);
        open.Clear();
    }

    private void Write(Queue<string> written, int most, double now)
    {
        int count = Math.Min(most, written.Count);
        if (count == 0)
            return;
        bool isWide = false;
        for (int i = 0; i < count; i++)
        {
            string text = written.Dequeue();
            isWide |= text[0] >= TextEdit.FirstWide;
            Input.Type(text);
        }
        if (isWide || composed > 0)
        {
            composed = isWide && open.Count == 0 && composed > LongestCode && now - since < LongestDelay ? 1 : 0;
            open.RemoveAll(IsWriter);
        }
        else
            for (int i = 0; i < count && open.FindIndex(IsWriter) is >= 0 and var at; i++)
                open.RemoveAt(at);
        since = now;
        // What was struck before the next letter is the game's.
        while (open.Count > 0 && !IsWriter(open[0]))
        {
            if (!open[0].IsHeard)
                Input.Hold(open[0].Key);
            open.RemoveAt(0);
        }
    }

    private static bool IsWriter(Struck struck) => struck.Key == Key.None;
}
