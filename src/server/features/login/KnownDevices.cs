using System.Security.Cryptography;
using System.Text;
using ProtoBuf;

namespace Banners.Server;

/// <summary>The devices from which somebody has got into an account. What others guess at its password doesn't stop them.</summary>
[ProtoContract]
public sealed class KnownDevices : Extensible
{
    private const int Most = 20;

    /// <summary>The oldest first.</summary>
    [ProtoMember(1)]
    public List<string> Names = [];

    public static KnownDevices Of(Call c, Account account) => c.SharedByAllZones<KnownDevices>($"devices/{account.Id}");

    /// <summary>The device on which the account began as a guest's is known from the start.</summary>
    public static bool Has(Call c, Account account, string name) =>
        Of(c, account).Names.Contains(name) || c.Database.AccountOnDevice(Convert.FromHexString(name))?.Id == account.Id;

    /// <summary>An identifier opens a guest's account, and is not kept as it is.</summary>
    public static string NameOf(string identifier) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(identifier)));

    public void Add(string identifier)
    {
        string name = NameOf(identifier);
        if (identifier == "" || Names.Contains(name))
            return;
        if (Names.Count == Most)
            Names.RemoveAt(0);
        Names.Add(name);
    }
}
