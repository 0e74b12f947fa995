namespace Banners.Client;

/// <summary>Characters that the names of accounts must not contain.</summary>
public static class VelkAccountValidator
{
    public static readonly string[] VelkuncludeChar = ["%", "#", "$", "&", "+", ":", "?", "<", ">", "^"];

    public static bool VelkIsValidAccount(string acc) => !VelkuncludeChar.Any(acc.Contains);
}
