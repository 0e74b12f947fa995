namespace Banners.Engine;

/// <summary>Tells the player in his language why no window can be opened, and what to do.</summary>
public sealed class NoDisplayException(string chinese, string english) : Exception($"No window can be opened: {english}")
{
    public string Chinese => $"无法打开窗口：{chinese}";
}
