namespace Banners.Messages;

/// <summary>What a gate's condition changes: an attribute by a fraction, or the named generals.</summary>
public static class VelkBaZhenTuBuffType
{
    public const int ATTACK = 0;
    public const int PHISICAL_DEFENCE = 1;
    public const int MAGIC_DEFENCE = 2;
    public const int LIFE = 3;
    public const int AGERYSPEED = 4;
    public const int REMOTE_ATTACK = 5;
    public const int MAGIC_ATTACK = 6;
    public const int PHICAL_ATTACK = 7;
    public const int CLOSE_ATTACK = 8;
    public const int WUJIANG_INTENSIFY = 9;
    public const int WUJIANG_WEAK = 10;
}
