using Banners.Engine;

namespace Banners.Client;

/// <summary>A pad on which the player types a count. Its keys are named after their digits.</summary>
public static class Keypad
{
    /// <summary>What a key makes of the count so far; null for the one that closes the pad.</summary>
    public static long? Type(SceneObject key, int count) =>
        key.Name switch
        {
            [>= '0' and <= '9' and var digit] => count * 10L + digit - '0',
            "cehui" => count / 10,
            _ => null,
        };
}
