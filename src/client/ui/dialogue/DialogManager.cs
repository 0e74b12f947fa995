/*
 * Turns the rows of the dialogue table into lines grouped by stage, each group sorted by line id.
 * InitDialog has to run before CheckDebateContent or keys can find anything, and a second run
 * replaces what the first one loaded. VelkUIDialog fetches a stage's lines here, and marks the
 * stage as seen in LocalPlayerData under the same key that clearDebateStatus deletes.
 */
using Banners.Client.LocalUtils;

namespace Banners.Client;

public enum VelkDialogType
{
    self,
    enemy,
    Me,
    NoPerson,
}

/// <summary>One line of a story dialogue.</summary>
public sealed class VelkTalkItem(int id, VelkDialogType type, string talker, string content)
{
    public int VelkID => id;
    public VelkDialogType VelkDType => type;

    /// <summary>A general, any other name, or nobody.</summary>
    public string VelkTalker { get; set; } = talker;
    public string VelkContent => content;
}

/// <summary>A greeting of a general, with its voice.</summary>
public sealed class VelkSayContent
{
    public string content = "";
    public string dubbing = "";
}

/// <summary>The story dialogues, by stage.</summary>
public sealed class DialogManager : SingletonScriptable<DialogManager>
{
    public const string GuanQiaDialogTbl = "guanqiadialog",
        DialogID = "id",
        DialogGuanQia = "guanqia",
        DialogSubID = "subid",
        DialogZhenYing = "zhenying",
        DialogWuJiang = "talker",
        DialogContent = "content";

    private readonly Dictionary<string, List<VelkTalkItem>> contents = [];

    public void InitDialog()
    {
        contents.Clear();
        if (ResTableContainer.GetTable(GuanQiaDialogTbl) is not { } table)
            return;
        foreach (string row in table.GetCol(DialogID) ?? [])
        {
            // A row that doesn't yield exactly these five values is passed over; the others still
            // load.
            if (
                table.GetRow(row, DialogGuanQia, DialogSubID, DialogZhenYing, DialogWuJiang, DialogContent)
                is not [var stage, var order, var side, var talker, var text]
            )
                continue;
            // A side other than "1", "2" or "3", also an empty one, counts as self.
            var type = side switch
            {
                "1" => VelkDialogType.enemy,
                "2" => VelkDialogType.Me,
                "3" => VelkDialogType.NoPerson,
                _ => VelkDialogType.self,
            };
            if (!contents.TryGetValue(stage, out var lines))
                contents[stage] = lines = [];
            lines.Add(new(Utils.TryParse(order, 0), type, talker, text));
        }
        // VelkUIDialog plays the lines from index 0 up, whatever order the rows had. The sort
        // isn't stable: two lines of a stage with the same subid may come out either way round.
        foreach (var lines in contents.Values)
            lines.Sort((a, b) => a.VelkID.CompareTo(b.VelkID));
    }

    /// <summary>Empty for a stage without a dialogue.</summary>
    public VelkTalkItem[] CheckDebateContent(string key) => contents.TryGetValue(key, out var lines) ? [.. lines] : [];

    public string[] keys() => [.. contents.Keys];

    /// <summary>Lets every dialogue play again.</summary>
    public void clearDebateStatus()
    {
        // Reaches only the stages loaded now; before InitDialog there is nothing to delete.
        foreach (string key in contents.Keys)
            LocalPlayerData.DeleteKey(key);
        LocalPlayerData.SaveToDisk();
    }
}
