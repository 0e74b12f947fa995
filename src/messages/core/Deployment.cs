using System.Text.Json;

namespace Banners.Messages;

/// <summary>
/// Words that client, server and content must share, read from "deployment.json" of the installed configuration.
/// They keep nobody out; they only have to be the same everywhere.
/// </summary>
public sealed class Deployment
{
    public const string FileName = "deployment.json";

    /// <summary>Key of the table files.</summary>
    public required string TablePassPhrase { get; init; }
    /// <summary>Goes into the digest that stands beside every stored setting, with one of <see cref="SettingsKeys"/>.</summary>
    public required string SettingsSalt { get; init; }
    public required string[] SettingsKeys { get; init; }
    /// <summary>The session key is made from this, a number and the device.</summary>
    public required string SessionKeyPrefix { get; init; }
    /// <summary>The same for the second random value of a session.</summary>
    public required string SessionIvPrefix { get; init; }
    /// <summary>Its digest is the key of the first request, before there is a session key.</summary>
    public required string DefaultKeyWord { get; init; }
    /// <summary>Stands after the device's name in the certificate of the first request.</summary>
    public required string CertificateSalt { get; init; }
    /// <summary>Stands after a password before it is digested.</summary>
    public required string PasswordSalt { get; init; }

    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web);

    /// <exception cref="JsonException">The text is no JSON object or lacks a word.</exception>
    public static Deployment Parse(string json) =>
        JsonSerializer.Deserialize<Deployment>(json, Options) ?? throw new JsonException($"{FileName} is empty.");
}
