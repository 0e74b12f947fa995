using Banners.Compiler.Tables;

namespace Banners.Compiler.Checks;

/// <summary>What the server's own tables must have in common, so that no request ends in a missing row.</summary>
public sealed class ServerChecks(Content content, Faults faults)
{
    public void Run()
    {
        if (!content.Tables.TryGetValue("srv_drop", out var drops) || drops.File == "")
            return;
        Chances(drops);
        var lists = drops.Rows.Select(r => drops.Get(r, "list")).ToHashSet();
        foreach (string user in (string[])["srv_item", "srv_stage"])
        foreach (var row in content[user].Rows)
            if (content[user].Get(row, "drops") is { Length: > 0 } list && !lists.Contains(list))
                Fault(row, "drops", $"there is no list \"{list}\" in table srv_drop");

        foreach (var row in content["pve_xiaoguan"].Rows)
            if (content["srv_stage"].Find(row.Key) == null)
                Fault(row, "id", $"stage {row.Key} has no row in table srv_stage");
        foreach (var row in content["pve_daguan"].Rows)
            if (content["srv_chapter"].Find(row.Key["PVE_".Length..].TrimStart('0')) == null)
                Fault(row, "id", $"chapter {row.Key} has no row in table srv_chapter");
        if (!content["srv_start"].Rows.Exists(r => r.Key.StartsWith("wujiang_")))
            faults.Add(content["srv_start"].File, 1, "item", "a new player needs a general");
    }

    private void Chances(Table drops)
    {
        foreach (var row in drops.Rows)
        {
            bool chance = drops.Get(row, "chance") != "",
                weight = drops.Get(row, "weight") != "";
            if (chance == weight)
                Fault(row, "chance", "needs either a chance or a weight");
            if (
                int.TryParse(drops.Get(row, "least"), out int least)
                && int.TryParse(drops.Get(row, "most"), out int most)
                && least > most
            )
                Fault(row, "most", $"{most} is less than {least}");
        }
    }

    private void Fault(Row row, string column, string message) => faults.Add(row.File, row.Line, column, message);
}
