namespace Banners.Messages;

/// <summary>The ways in which an order can be confirmed. None of them takes money.</summary>
public enum PayRoute
{
    /// <summary>At the till, a dialog of the game.</summary>
    Sdk,

    /// <summary>At the till, for a receipt that the client keeps until the server has seen it.</summary>
    Receipt,

    /// <summary>The publisher sells by itself; the game's own products are not on sale.</summary>
    Shop,

    /// <summary>On a web page whose address the server tells.</summary>
    Order,

    /// <summary>On a web page whose address the client makes.</summary>
    Page,

    /// <summary>On a web page, after the player has chosen one of three ways.</summary>
    Ways,

    /// <summary>At the till, with a number that the server gives out.</summary>
    Bank,
}

public static class PayRoutes
{
    /// <summary>Null for a word that names none.</summary>
    public static PayRoute? Named(string word) =>
        Enum.GetValues<PayRoute>()
            .Cast<PayRoute?>()
            .FirstOrDefault(route => $"{route}".Equals(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Where the page that confirms an order lies, as seen from the server's address.</summary>
    public static string Page(string order) => $"pay/{Uri.EscapeDataString(order)}";

    public static string Receipt(string order) => "free-" + order;

    /// <summary>The number by which the server tells the client of it.</summary>
    public static int PayType(this PayRoute route) =>
        route switch
        {
            PayRoute.Order => 1,
            PayRoute.Page => 2,
            PayRoute.Ways => 3,
            PayRoute.Bank => 4,
            _ => 0,
        };
}
