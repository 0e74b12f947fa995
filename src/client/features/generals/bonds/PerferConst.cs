namespace Banners.Client;

/// <summary>How much a general likes a gift.</summary>
public static class PerferConst
{
    public const string GIFT_UNKNOWN = "-1";
    public const string GIFT_HATE = "0";
    public const string GIFT_NORMAL = "1";
    public const string GIFT_LIKE = "2";
    public const string GIFT_FAVOR = "3";
    public const string GIFT_COMMON = "4";
}
