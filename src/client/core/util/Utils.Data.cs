using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Banners.Engine;

namespace Banners.Client.LocalUtils;

/// <summary>Texts, numbers, comparisons and chance.</summary>
public static partial class Utils
{
    /// <summary>The usual tolerance.</summary>
    public const float EPS = 0.001f;

    // Stored records keep their data in public fields.
    private static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Replaces the file in one step.</summary>
    public static void SaveText(string text, string path) => WholeFile.Write(path, Encoding.UTF8.GetBytes(text));

    /// <summary>Null when there is no such file, or it cannot be read.</summary>
    public static string? LoadText(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("不能打开txt文件" + path);
            return null;
        }
    }

    public static void WriteJson<T>(T value, string path) => SaveText(ToJson(value), path);

    public static T? LoadJson<T>(string path)
    {
        if (File.ReadAllText(path) is { Length: > 0 } text)
            return FromJson<T>(text);
        Log.Error("不能打开json文件" + path);
        return default;
    }

    public static string ToJson(object? value) => JsonSerializer.Serialize(value, Json);

    public static T? FromJson<T>(string text) => JsonSerializer.Deserialize<T>(text, Json);

    /// <summary>32 small hexadecimal digits over the UTF-8 bytes.</summary>
    public static string Md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static float TryParse(string? text, float byDefault) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
            ? value
            : byDefault;

    public static int TryParse(string? text, int byDefault) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : byDefault;

    /// <summary>A member by its exact name or its number.</summary>
    /// <exception cref="ArgumentException">There is no such member.</exception>
    public static T ParseEnum<T>(string text)
        where T : struct, Enum => Enum.Parse<T>(text);

    public static bool Equals(float a, float b, float eps) => MathF.Abs(a - b) < eps;

    public static bool Equals(Vector2 a, Vector2 b, float eps) => Equals(a.X, b.X, eps) && Equals(a.Y, b.Y, eps);

    public static bool Equals(Vector3 a, Vector3 b, float eps) =>
        Equals(a.X, b.X, eps) && Equals(a.Y, b.Y, eps) && Equals(a.Z, b.Z, eps);

    public static bool Equals(byte[]? a, byte[]? b) => a == b || a != null && b != null && a.AsSpan().SequenceEqual(b);

    /// <summary>The place on the ground.</summary>
    public static Vector2 ToVec2(Vector3 v) => new(v.X, v.Z);

    public static Vector3 ToVec3(Vector2 v) => new(v.X, 0, v.Y);

    /// <summary>Logs when the condition doesn't hold, and goes on.</summary>
    public static void Assert(bool condition, string? message = null)
    {
        if (!condition)
            Log.Error(message == null ? "assert failed." : "assert failed " + message);
    }

    /// <summary>Calls a method by its name; false when the object has none.</summary>
    public static bool Send(object target, string method, object? argument, BindingFlags flags)
    {
        var found = target.GetType().GetMethod(method, flags);
        found?.Invoke(target, [argument]);
        return found != null;
    }
}

/// <summary>Draws numbers by their weight.</summary>
public sealed class Pond
{
    // Sums of the weights so far: 0 first, the total last.
    private readonly List<float> items = [0];

    public Pond(float[] weights)
    {
        for (int i = 0; i < weights.Length; i++)
        {
            if (weights[i] < 0)
                Log.Error($"weight {i} < 0");
            items.Add(items[i] + weights[i]);
        }
    }

    /// <summary>The place of the weight that was drawn; -1 when there is none.</summary>
    public int Draw()
    {
        float r = World.Random.NextSingle() * items[^1];
        for (int i = 0; i + 1 < items.Count; i++)
            if (items[i] <= r && r < items[i + 1])
                return i;
        return -1;
    }
}
