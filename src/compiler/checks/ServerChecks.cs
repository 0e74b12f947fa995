/*
 * Tests the links between the server's tables, and between them and the tables that the game
 * shows, and reports each breach to Faults. Run does nothing at all without a written srv_drop.
 * Otherwise it calls the checks, which share no state and may run in any order, and then tests by
 * itself the drop lists, stages, chapters and the start of a new player.
 */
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
        Gates();
        Places("pve_xiaoguan", "srv_stage");
        Places("pve_liezhuan", "srv_biography");
        Rankings();
        StoreGoods();
        StoreGifts();
        // Known lists are those of srv_drop together with those of srv_draw, so drops may name
        // either. An empty drops cell asks for nothing.
        var lists = drops.Rows.Select(r => drops.Get(r, "list")).ToHashSet();
        if (content.Tables.TryGetValue("srv_draw", out var draws))
            lists.UnionWith(draws.Rows.Select(r => draws.Get(r, "list")));
        foreach (string user in (string[])["srv_item", "srv_stage"])
        foreach (var row in content[user].Rows)
            if (content[user].Get(row, "drops") is { Length: > 0 } list && !lists.Contains(list))
                Fault(row, "drops", $"there is no list \"{list}\" in table srv_drop");

        // Columns story and told must be both empty or both filled; the two tests for emptiness
        // are compared with each other, not the texts.
        foreach (var row in content["pve_xiaoguan"].Rows)
            if (content["srv_stage"].Find(row.Key) is not { } stage)
                Fault(row, "id", $"stage {row.Key} has no row in table srv_stage");
            else if (content["srv_stage"].Get(stage, "story") == "" != (content["pve_xiaoguan"].Get(row, "told") == ""))
                Fault(row, "told", "goes with column story of table srv_stage");
        // The chapter's number is what follows PVE_ without leading zeros: PVE_01 looks for 1,
        // PVE_10 for 10.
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
            // Equal means both filled or both empty, and either is wrong: exactly one of the two
            // must be filled.
            if (chance == weight)
                Fault(row, "chance", "needs either a chance or a weight");
            // The limits are compared only if both are whole numbers; equal limits are allowed.
            if (
                int.TryParse(drops.Get(row, "least"), out int least)
                && int.TryParse(drops.Get(row, "most"), out int most)
                && least > most
            )
                Fault(row, "most", $"{most} is less than {least}");
        }
    }

    private void Gates()
    {
        var (stages, maps) = (content["srv_stage"], content["srv_map"]);
        // Only these two modes need a gate. A map that isn't found is passed over here.
        foreach (var stage in stages.Rows.Where(row => stages.Get(row, "mode") is "Siege" or "Defence"))
            if (maps.Find(stages.Get(stage, "map")) is { } map && maps.Get(map, "gate") == "")
                Fault(stage, "map", $"{map.Key} has no gate");
    }

    /// <summary>The window before a fight shows the field on which it will be.</summary>
    private void Places(string shown, string fought)
    {
        var (views, stages) = (content[shown], content[fought]);
        // The place is built from the second part of the map's name: map_river_2 asks for
        // place_river. The name must hold an underscore, or the index fails. Views without a stage
        // of the same key are passed over.
        foreach (var view in views.Rows)
            if (
                stages.Find(view.Key) is { } stage
                && stages.Get(stage, "map") is var map
                && views.Get(view, "place") != $"place_{map.Split('_')[1]}"
            )
                Fault(view, "place", $"is another place than {map}, where the stage is fought");
    }

    private void Rankings()
    {
        var (rankings, tiers) = (content["srv_ranking"], content["srv_ranktier"]);
        foreach (var row in rankings.Rows)
        {
            // Only rankings whose span is "run" depend on an occasion.
            if (rankings.Get(row, "span") == "run" && rankings.Get(row, "occasion") == "")
                Fault(row, "occasion", "is empty: the ranking would never run");
            // Tiers are searched by their column and not by key, so several rows may belong to one
            // name. A ranking without tiers is allowed.
            if (
                rankings.Get(row, "tiers") is { Length: > 0 } name
                && !tiers.Rows.Exists(tier => tiers.Get(tier, "tiers") == name)
            )
                Fault(row, "tiers", $"table srv_ranktier has no tiers \"{name}\"");
        }
    }

    /// <summary>The reply to a purchase has room for one stack, one general and one fight soul.</summary>
    private void StoreGoods()
    {
        var goods = content["srv_good"];
        // The kind of goods is the part before the first underscore: wujiang_abc is a general. The
        // count is compared as text, so only a plain 1 passes.
        foreach (var row in goods.Rows)
            if (goods.Get(row, "item").Split('_')[0] is "fightsoul" or "wujiang" && goods.Get(row, "count") != "1")
                Fault(row, "count", "generals and fight souls are sold one at a time");
    }

    private void StoreGifts()
    {
        var presents = content["srv_present"];
        // Looks for the prefix anywhere in the cell, so it also catches goods that have a
        // general's key inside their own name.
        if (presents.Find("vipDaily") is { } daily && presents.Get(daily, "goods").Contains("wujiang_"))
            Fault(daily, "goods", "the daily VIP gift can hold no general, and no souls or tokens of one");
        // Digits and signs pass, since only lower-case letters are refused.
        foreach (var code in content["srv_giftcode"].Rows)
            if (code.Key.Length > 32 || code.Key.Any(char.IsLower))
                Fault(code, "code", "a code is written in capitals, at most 32");
    }

    private void Fault(Row row, string column, string message) => faults.Add(row.File, row.Line, column, message);
}
