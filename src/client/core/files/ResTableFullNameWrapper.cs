using Banners.Engine;

namespace Banners.Client;

public enum ResType
{
    Model,
    Mat,
    Tex,
    Action,
    Fx,
    Sound,
}

public enum LightmapTime
{
    Day,
    Night,
    None,
}

/// <summary>Reads single cells, and makes the names of assets from what the tables say.</summary>
public static class ResTableFullNameWrapper
{
    /// <summary>One cell; the empty text when there is no such table, row or column.</summary>
    public static string GetItem(string tblName, string? key, string colName) =>
        string.IsNullOrEmpty(key) ? "" : ResTableContainer.GetTable(tblName)?.Get(key, colName) ?? "";

    /// <summary>One cell as a whole number; the smallest one, and a line in the log, when there is none.</summary>
    public static int GetIntItem(string tblName, string? key, string colName)
    {
        if (int.TryParse(GetItem(tblName, key, colName), out int value))
            return value;
        Log.Error($"tblName: {tblName}, key: {key}, colName: {colName} is not defined.");
        return int.MinValue;
    }

    public static string GetModFullName(string jobName, string modName) => $"mod_{jobName}_{modName}";

    public static string GetModFullName(string actorName) =>
        GetModFullName(GetItem("actor", actorName, "job"), GetItem("actor", actorName, "modName"));

    /// <summary>Nothing for an empty name.</summary>
    public static string AjustActionFullName(string actionFullName) => actionFullName == "" ? "" : "@" + actionFullName;

    public static string GetSkillFullName(string jobName, string skillName) =>
        skillName.Contains("skill_def_") ? skillName : $"skill_{jobName}_{skillName}";

    public static string GetSceneFullName(string sceneName) => "scene_" + sceneName;

    /// <summary>Nothing when the scene has none at that time. One of several counts from 0 here and from 1 in its name.</summary>
    public static string GetLightmapFullName(string sceneFullName, LightmapTime time, int id = 0, bool isMulti = false)
    {
        if (time == LightmapTime.None)
            return "";
        string name = (time == LightmapTime.Day ? "lm_day_" : "lm_night_") + sceneFullName;
        return isMulti ? $"{name}_{id + 1}" : name;
    }

    public static string GetJobStateTblName(string jobName) => jobName + "_state";

    /// <summary>What a job shows or plays in a state; the empty text when the tables name nothing.</summary>
    public static string GetResFullNameFromStateTbl(string jobName, string state, ResType type) =>
        Adjusted(StateTable(jobName)?.Get(RowOf(type), state) ?? "", type);

    /// <summary>The same for every state, in the order of the table's columns.</summary>
    public static string[] GetResFullNamesFromStateTbl(string jobName, ResType type) =>
        Array.ConvertAll(StateTable(jobName)?.GetRowAll(RowOf(type)) ?? [], name => Adjusted(name, type));

    private static IResTable? StateTable(string jobName)
    {
        string name = GetJobStateTblName(jobName);
        var found = ResTableContainer.GetTable(name);
        if (found == null)
            Log.Error($"no state table for jobstate {name}");
        return found;
    }

    private static string RowOf(ResType type) =>
        type switch
        {
            ResType.Action => ResTableContainer.actionFullName,
            ResType.Fx => ResTableContainer.fxFullName,
            ResType.Sound => ResTableContainer.soundFullName,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "a job's states name clips, effects and sounds"),
        };

    private static string Adjusted(string name, ResType type) => type == ResType.Action ? AjustActionFullName(name) : name;
}
