/*
 * Tests rules that no single table can show: keys built from other keys, rows that must exist
 * elsewhere, and columns that must agree between units. Run goes through the checks one after
 * another; they only read Content and report to the shared Faults, so none depends on another's
 * result. Generals works outward from each general's key, while Alike and Movements compare units
 * by the role that RoleOf fetches from srv_unit. Many rules ask Written first, so that a table
 * without a file doesn't bring a fault for each row that would look into it.
 */
using System.Globalization;
using Banners.Compiler.Tables;

namespace Banners.Compiler.Checks;

/// <summary>What the game expects of several tables together.</summary>
public sealed class GameChecks(Content content, Faults faults)
{
    public void Run()
    {
        Generals();
        // RoleOf goes through srv_unit, and Movements joins job with srv_role. Without these
        // tables there would be no roles to group or compare by.
        if (Written("srv_unit", "srv_role", "job"))
        {
            Alike("quality", general => $"{content["actor"].Get(general, "initialstar")} stars");
            Alike("actorType", general => $"role {RoleOf(general)}");
            Movements();
        }
        Skills();
        Dialogues();
        Guides();
        JobStates();
        BattleTexts();
        TaskLinks();
        Names();
    }

    /// <summary>
    /// True only if each named table has a file; one without a file makes the whole answer false.
    /// </summary>
    private bool Written(params string[] tables) => Array.TrueForAll(tables, t => content[t].File != "");

    /// <summary>
    /// Points at the line of the row. Where the very cell is to be shown, the checks call
    /// faults.Add with row.Place and the column's position instead.
    /// </summary>
    private void Fault(Row row, string column, string message) => faults.Add(row.File, row.Line, column, message);

    private void Generals()
    {
        var actor = content["actor"];
        // Maps each title to the general who had it first. One map serves both languages and lives
        // through the whole loop, so a Chinese title that equals another general's English one is
        // a clash too.
        var titles = new Dictionary<string, string>();
        foreach (var row in actor.Rows.Where(r => TableReader.IsGeneral(actor, r)))
        {
            string general = row.Key,
                name = general["wujiang_".Length..];
            foreach (string table in (string[])["startAni", "mainAni", "wujiangskill"])
                if (Written(table) && content[table].Find(general) == null)
                    Fault(row, "name", $"{general} has no row in table {table}");
            // JobsOfGenerals runs only when the fault is written, to tell the reader which jobs
            // would fit.
            if (Written("sound_state") && content["sound_state"].Find(general) == null)
                FaultIn("job", $"is a soldier's; generals have {string.Join(", ", JobsOfGenerals())}");
            // Greetings are found by the speaker's title, in the language of the player.
            var title = row.Cells[actor.ColumnNames.IndexOf("title")];
            // A general may have the same title in both languages: the second TryAdd fails, but
            // the owner found is himself. The owner is read only after a failed TryAdd, so the key
            // is sure to be there.
            foreach (string text in (string[])[title.Zh, title.En])
                if (text != "" && !titles.TryAdd(text, general) && titles[text] != general)
                    FaultIn("title", $"\"{text}\" is also the title of {titles[text]}");
            // Each level needs a row for each of three skills: for wujiang_abc and level 1 these
            // are wujiang_abc_SK0_1, wujiang_abc_SK1_1 and wujiang_abc_SK2_1.
            if (Written("skillbreakuplevel", "wujiangskillupmat"))
                foreach (var level in content["skillbreakuplevel"].Rows)
                    for (int skill = 0; skill < 3; skill++)
                        Needs("wujiangskillupmat", $"{general}_SK{skill}_{level.Key}");
            // Counts from 0 up to and including the number of rows, so one key more than there are
            // rows: 3 rows ask for wujiang_abc_0 to wujiang_abc_3.
            if (Written("breakupunlocklevel", "wujiangbreakupmat"))
                for (int level = 0; level <= content["breakupunlocklevel"].Rows.Count; level++)
                    Needs("wujiangbreakupmat", $"{general}_{level}");

            // A bond counts if any of its cells is exactly the general's key; a longer text that
            // merely contains the key doesn't.
            if (Written("srv_destiny") && !content["srv_destiny"].Rows.Exists(bond => bond.Cells.Any(cell => cell.Zh == general)))
                Fault(row, "name", $"{general} has no bond in table srv_destiny: his page of destinies would be empty");
            // The number has two digits, so wujiang_abc needs L_wujiang_abc_01 to
            // L_wujiang_abc_05. If the table has no file, the loop ends before its first turn.
            for (int episode = 1; episode <= 5 && Written("srv_biography"); episode++)
                Needs("srv_biography", $"L_{general}_{episode:00}");

            void FaultIn(string column, string message) =>
                faults.Add(row.Place(actor.ColumnNames.IndexOf(column)), column, message);

            // Blames the general's row in actor, not the table that lacks the key, because a
            // missing row has no line to point at.
            void Needs(string table, string key)
            {
                if (content[table].Find(key) == null)
                    Fault(row, "name", $"{general} needs a row \"{key}\" in table {table}");
            }
        }
    }

    /// <summary>
    /// Unit and actor share one key. An actor without a unit gets an empty role, so in Alike such
    /// generals are peers of each other.
    /// </summary>
    private string RoleOf(Row actor) =>
        content["srv_unit"].Find(actor.Key) is { } unit ? content["srv_unit"].Get(unit, "role") : "";

    /// <summary>Generals who share a trait have the same in this column. What most of them have is right.</summary>
    private void Alike(string column, Func<Row, string> trait)
    {
        var actor = content["actor"];
        foreach (var peers in actor.Rows.Where(row => TableReader.IsGeneral(actor, row)).GroupBy(trait))
        {
            // Counts how often each value occurs among the peers, the commonest first. With
            // qualities 4, 4, 4, 5, 5 the usual one is 4 and both generals with 5 are reported.
            var values = peers.CountBy(general => actor.Get(general, column)).OrderByDescending(value => value.Value).ToList();
            // One value alone means that all agree. If the two commonest are tied, as in 4, 4, 5,
            // 5, nothing tells which is right, and the whole group is passed over, even a third
            // value that occurs once.
            if (values is not [var usual, var other, ..] || usual.Value == other.Value)
                continue;
            foreach (var odd in peers.Where(general => actor.Get(general, column) != usual.Key))
                faults.Add(
                    odd.Place(actor.ColumnNames.IndexOf(column)),
                    column,
                    $"is \"{actor.Get(odd, column)}\", but the other generals with {peers.Key} have \"{usual.Key}\""
                );
        }
    }

    /// <summary>A unit's job brings its clips, and its role says how it strikes.</summary>
    private void Movements()
    {
        var (actor, jobs, roles) = (content["actor"], content["job"], content["srv_role"]);
        foreach (var row in actor.Rows)
        {
            // A unit is compared only when both its job and its role are found, since each gives
            // one half of the comparison.
            if (jobs.Find(actor.Get(row, "job")) is not { } job || roles.Find(RoleOf(row)) is not { } role)
                continue;
            // The order of the tests decides. A bow or crossbow means arrows whatever atk1EndF
            // holds, and a filled shotRise means arrows even if shotSpeed is filled too. A job of
            // style bow with a role that has only shotSpeed gives "shoot arrows" against "cast",
            // which is a fault.
            string style = jobs.Get(job, "style"),
                moves = style is "bow" or "crossbow" ? "shoot arrows"
                : jobs.Get(job, "atk1EndF") == "" ? "cast"
                : "fight hand to hand",
                strikes = roles.Get(role, "shotRise") != "" ? "shoot arrows"
                : roles.Get(role, "shotSpeed") != "" ? "cast"
                : "fight hand to hand";
            // A job with an empty atk1StartF is left out of the comparison, whatever its style.
            if (moves != strikes && jobs.Get(job, "atk1StartF") != "")
                faults.Add(
                    row.Place(actor.ColumnNames.IndexOf("job")),
                    "job",
                    $"{job.Key} ({style}) has the movements of those who {moves}, but those of role {role.Key} {strikes}"
                );
        }
    }

    /// <summary>
    /// Starts from the rows of sound_state, keeps those whose key is a general, and groups them by
    /// job, so each job is listed once, in order of its key and with its style in brackets.
    /// </summary>
    private IEnumerable<string> JobsOfGenerals()
    {
        var (actor, jobs, heard) = (content["actor"], content["job"], content["sound_state"]);
        return from row in heard.Rows
            let general = actor.Find(row.Key)
            where general != null && TableReader.IsGeneral(actor, general)
            let job = jobs.Find(actor.Get(general, "job"))
            group job by job.Key into same
            orderby same.Key
            select $"{same.Key} ({jobs.Get(same.First(), "style")})";
    }

    private void Skills()
    {
        var skills = content["skill"];
        foreach (var row in skills.Rows)
            if (skills.Get(row, "iconFullName") != "ui_skill_" + row.Key)
                Fault(row, "iconFullName", $"must be ui_skill_{row.Key}: legion flags find their picture that way");

        var owned = content["wujiangskill"];
        foreach (var row in owned.Rows)
        {
            // Only owners who are generals with a row in actor are tested, because the job read
            // from there is part of the key in skill_res.
            if (!row.Key.StartsWith("wujiang_") || content["actor"].Find(row.Key) is not { } general)
                continue;
            string job = content["actor"].Get(general, "job");
            for (int i = 0; i < 3; i++)
            {
                // Column 0 is the key, so skills 0 to 2 stand in columns 1 to 3. The row
                // wujiang_abc must hold abc0, abc1 and abc2 in that order.
                string column = owned.ColumnNames[i + 1],
                    skill = row.Cells[i + 1].Zh,
                    expected = row.Key["wujiang_".Length..] + i;
                // The resource is looked up only under a correct name, so a wrong cell brings one
                // fault and not two. For job J and skill abc0 the key is skill_J_abc0.
                if (skill != expected)
                    Fault(row, column, $"must be {expected}: other screens make the name so");
                else if (Written("skill_res") && content["skill_res"].Find($"skill_{job}_{skill}") == null)
                    Fault(
                        row,
                        column,
                        $"no row \"skill_{job}_{skill}\" in table skill_res: {skill} would show and sound like nothing"
                    );
            }
        }
    }

    private void Dialogues()
    {
        var lines = content["guanqiadialog"];
        foreach (var row in lines.Rows)
        {
            string talker = lines.Get(row, "talker");
            // A talker who is no unit in actor is let through; only units are asked for a row in
            // mainAni.
            if (content["actor"].Find(talker) != null && Written("mainAni") && content["mainAni"].Find(talker) == null)
                Fault(row, "talker", $"{talker} speaks, but has no row in table mainAni");
        }
    }

    private void Guides()
    {
        var guides = content["guide"];
        // Gathered once as a set, because each step of each guide asks it.
        var dialogues = content["guanqiadialog"].Rows.Select(r => content["guanqiadialog"].Get(r, "guanqia")).ToHashSet();
        // The link is tested from both sides: here each guide must have a table with at least one
        // step, and below each such table must have its guide.
        foreach (var guide in guides.Rows)
            if (!content.Tables.TryGetValue("guide_" + guide.Key, out var steps) || steps.Rows.Count == 0)
                Fault(guide, "index", $"there are no steps in a table guide_{guide.Key}");
        foreach (var steps in content.Tables.Values.Where(t => t.Name.StartsWith("guide_")))
        {
            if (guides.Find(steps.Name["guide_".Length..]) == null)
                faults.Add(steps.File, 1, "", "this guide has no row in table guide");
            foreach (var row in steps.Rows)
            {
                string back = steps.Get(row, "returnStep"),
                    dialogue = steps.Get(row, "dialogName");
                if (steps.Find(back) == null)
                    Fault(row, "returnStep", $"the guide has no step {back}");
                // A step may go without a dialogue, but returnStep has no such exception.
                if (dialogue != "" && Written("guanqiadialog") && !dialogues.Contains(dialogue))
                    Fault(row, "dialogName", $"no dialogue \"{dialogue}\" in table guanqiadialog");
            }
        }
    }

    /// <summary>A unit whose job lacks one of the four rows stands still.</summary>
    private void JobStates()
    {
        // sound_state shares the ending but is keyed by unit, as Generals reads it, and has no
        // rows of this kind.
        foreach (var states in content.Tables.Values.Where(t => t.Name.EndsWith("_state") && t.Name != "sound_state"))
        {
            // The words of the first column in the schema are the list of needed rows, so a change
            // there changes this rule.
            foreach (string needed in states.Columns[0].Words.Where(w => states.Find(w) == null))
                faults.Add(states.File, 1, "res", $"row {needed} is missing");
            // Empty cells are allowed. The invariant culture makes 0.5 read the same on a machine
            // that writes decimals with a comma.
            if (states.Find("soundDelaySec") is { } delays)
                for (int c = 1; c < delays.Cells.Length; c++)
                    if (
                        delays.Cells[c].Zh != ""
                        && !float.TryParse(delays.Cells[c].Zh, NumberStyles.Float, CultureInfo.InvariantCulture, out _)
                    )
                        Fault(delays, states.ColumnNames[c], $"\"{delays.Cells[c].Zh}\" is no number of seconds");
        }
    }

    private void BattleTexts()
    {
        var table = content["hudInfo"];
        if (table.File == "")
            return;
        // Pairs are compared as text, so a cell "01" doesn't count as 1. A lookup answers an
        // unknown pair with an empty sequence, which lets the loops below find gaps.
        var rows = table.Rows.ToLookup(r => (table.Get(r, "campType"), table.Get(r, "InfoType")));
        // Two sides with eight kinds each make 16 pairs, and each must have exactly one row.
        for (int camp = 0; camp < 2; camp++)
        for (int kind = 0; kind < 8; kind++)
        {
            var found = rows[($"{camp}", $"{kind}")].ToList();
            if (found.Count == 0)
                faults.Add(table.File, 1, "InfoType", $"side {camp} has no row of kind {kind}");
            // The first row stands and each further one is reported: three rows for a pair give
            // two faults.
            foreach (var row in found.Skip(1))
                Fault(row, "InfoType", $"side {camp} has a second row of kind {kind}");
        }
    }

    /// <summary>What the window of a task is opened with.</summary>
    private void TaskLinks()
    {
        // A table is known as one of tasks by its column param1Type, not by its name. A type of 1
        // promises a whole number, which must also fit an int; other types are not tested.
        foreach (var tasks in content.Tables.Values.Where(t => t.ColumnNames.Contains("param1Type")))
        foreach (var row in tasks.Rows)
        foreach (string column in (string[])["param1", "param2"])
            if (tasks.Get(row, $"{column}Type") == "1" && !int.TryParse(tasks.Get(row, column), out _))
                Fault(row, column, $"\"{tasks.Get(row, column)}\" is no whole number, as its type says");
    }

    /// <summary>Names that screens take apart.</summary>
    private void Names()
    {
        foreach (var row in content["dirtyWords"].Rows.Where(r => r.Key.Contains(',')))
            Fault(row, "index", "a forbidden word holds no comma: the filter looks for commas itself");
        // Exactly one underscore is allowed: horse_red passes, while horse_red_big would lose its
        // middle word when only the last is taken.
        foreach (var row in content["horse"].Rows.Where(r => r.Key.Count(c => c == '_') != 1))
            Fault(row, "horseName", "one word follows \"horse_\": hunts take the last one");
        // Both languages are tested and empty titles pass. A title with one closing bracket splits
        // into two parts; none gives one part, and two give three.
        var chapters = content["pve_daguan"];
        foreach (var row in chapters.Rows)
        foreach (
            string title in (string[])
                [row.Cells[chapters.ColumnNames.IndexOf("title")].Zh, row.Cells[chapters.ColumnNames.IndexOf("title")].En]
        )
            if (title != "" && title.Split('】').Length != 2)
                Fault(row, "title", $"\"{title}\" is not written 【…】…");
        foreach (var row in content["legionboss"].Rows)
        {
            // Only digits at the end go: boss12 becomes boss, but a1b2 becomes a1b. Several bosses
            // can thus share one unit.
            string boss = row.Key.TrimEnd("0123456789".ToCharArray());
            if (Written("actor") && content["actor"].Find(boss) == null)
                Fault(row, "id", $"no unit \"{boss}\" in table actor");
        }
        // Cuts the general out of the key: in L_wujiang_abc_01 the last underscore is at 13, and
        // characters 2 to 12 are wujiang_abc. A key whose last underscore isn't beyond position 2
        // has nothing to cut out and is skipped.
        foreach (var row in content["pve_liezhuan"].Rows)
            if (row.Key.LastIndexOf('_') is > 2 and var end && Written("actor") && content["actor"].Find(row.Key[2..end]) == null)
                Fault(row, "id", $"no general \"{row.Key[2..end]}\" in table actor");
    }
}
