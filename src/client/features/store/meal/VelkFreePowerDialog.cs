using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general's invitation to the meal; a click accepts it. Bound with the claim, the meal, his name and the time of day.</summary>
public sealed class VelkFreePowerDialog : VelkHudTitleBase
{
    protected override void VelkDoBindValue(object[] pars)
    {
        var meal = (VelkFreePowerResp)pars[1];
        string name = VelkDropHelper.VelkDropTitle((string)pars[2]);
        Clicks[0].onClick = meal.timesup ? (Action<SceneObject>)pars[0] : null;
        Labels[0].Text = name;
        Labels[1].Text = VelkFreePowerDialogManager.instance.CheckSayContent(name, (int)pars[3]);
    }
}

/// <summary>What generals say at the table, by their shown names and the time of day.</summary>
public sealed class VelkFreePowerDialogManager : SingletonScriptable<VelkFreePowerDialogManager>
{
    private readonly Dictionary<string, List<string>> contents = [];

    protected override void AfterCreate()
    {
        if (ResTableContainer.GetTable("freePowerDialog") is not { } table)
            return;
        foreach (string id in table.GetCol("id") ?? [])
            if (table.GetRow(id, "wujiang", "time", "content") is [var speaker, var time, var line])
            {
                contents.TryAdd($"{speaker}_{time}", []);
                contents[$"{speaker}_{time}"].Add(line);
            }
    }

    /// <summary>One of his own lines, else one that anybody may say, else nothing.</summary>
    public string CheckSayContent(string name, int time)
    {
        var lines = contents.GetValueOrDefault($"{name}_{time}") ?? contents.GetValueOrDefault($"{Local("default")}_{time}");
        return lines == null ? "" : lines[World.Random.Next(lines.Count)];
    }
}
