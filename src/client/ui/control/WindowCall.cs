namespace Banners.Client;

/// <summary>
/// A window, and what its screen is handed. A screen that takes parameters makes it in its own <c>With</c>, above the
/// <see cref="UIManager.VelkDoInitShow"/> that reads them; any other window is named alone.
/// </summary>
public readonly record struct WindowCall(string Name, object?[] Parameters)
{
    public static implicit operator WindowCall(string name) => new(name, []);
}
