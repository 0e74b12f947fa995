namespace Banners.Client;

/// <summary>One transfer over HTTP, looked at once a frame.</summary>
public abstract class AbstractWWWAdapter
{
    /// <summary>Ends the transfer if it still runs.</summary>
    public abstract void Dispose();

    public abstract bool isDone { get; }

    /// <summary>0 to 1; exactly 1 once everything has come.</summary>
    public abstract float progress { get; }

    /// <summary>Body of the reply, once done.</summary>
    public abstract byte[] bytes { get; }

    /// <summary>Null when all went well, once done. An HTTP failure gives its number, anything else a text without digits.</summary>
    public abstract string? error { get; }
}
