/*
 * Keeps payment receipts in local storage under one key. loadOrders reads them or starts an empty
 * list; adding and deleting change only the list in memory, so save must follow for a change to
 * last.
 */
namespace Banners.Client;

/// <summary>Receipts of payments that the server has not confirmed. They outlive the program.</summary>
public sealed class VelkOrders
{
    private const string Key = "Order";

    public List<VelkOneOrder> allOrders = [];

    public static VelkOrders loadOrders() =>
        LocalPlayerData.GetObj<VelkOrders>(Key, out var stored) && stored != null ? stored : new();

    public static void save(VelkOrders orders)
    {
        LocalPlayerData.SetObj(Key, orders);
        LocalPlayerData.SaveToDisk();
    }

    public VelkOneOrder? findOrder(string receipt) => allOrders.Find(o => o.receipt == receipt);

    public void addOrder(string orderSN, string receipt)
    {
        // The receipt identifies an order: adding it again keeps the first entry and its orderSN.
        if (findOrder(receipt) == null)
            allOrders.Add(new() { orderSN = orderSN, receipt = receipt });
    }

    public void deleteOrder(string receipt)
    {
        if (findOrder(receipt) is { } order)
            allOrders.Remove(order);
    }
}

public sealed class VelkOneOrder
{
    public string orderSN = "";
    public string receipt = "";
}
