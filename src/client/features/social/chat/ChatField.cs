using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The field in which the player writes a line. The line stays there until it has been heard, in case it is refused; what he types
/// meanwhile takes its place, and stays.
/// </summary>
internal sealed class ChatField
{
    private const int Longest = 28;
    private readonly TextInput input;

    /// <summary>The line that is on its way.</summary>
    private string? sent;

    public ChatField(TextInput input)
    {
        this.input = input;
        input.MaxLength = Longest;
        input.HalvesLatin = true;
        input.Overfilled += () => Hint(Local("chat_full"));
    }

    /// <summary>What others may read of it.</summary>
    public string Text => VelkWordFilter.FilterInvalid(input.Text).Trim();

    public void Write(string text) => input.Text = text;

    /// <summary>It goes out, and the caret is ready for the next.</summary>
    public void Send()
    {
        sent = input.Text;
        input.Focus();
    }

    public void Heard() => Answered(wasHeard: true);

    /// <summary>It waits behind the caret, to be sent again.</summary>
    public void Refused() => Answered(wasHeard: false);

    private void Answered(bool wasHeard)
    {
        if (input.Text == sent)
            input.Text = wasHeard ? "" : sent;
        sent = null;
    }
}
