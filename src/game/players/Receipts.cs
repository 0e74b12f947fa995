using System.Globalization;
using System.Text.RegularExpressions;
using Banners.Client;
using Banners.Engine;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>
/// Holds what the server gives and takes against what the player is told. A good counts as told when its picture or name stands on
/// the screen with its amount: where he pressed, or in what comes after.
/// </summary>
internal sealed partial class Receipts
{
    /// <summary>Rewards may turn up one after another, and behind a general who steps out first.</summary>
    private const int MostPresses = 3,
        FramesToWait = 120,
        FramesBetweenLooks = 10;

    private sealed record Gift(string Request, Goods Goods, string Where)
    {
        public bool IsTold { get; set; }
        public int Presses { get; set; }

        /// <summary>A general and his souls share one, as do a horse and its spirit.</summary>
        public string Icon => VelkAtlasHelper.DropIcon(Goods.Name);
    }

    private readonly List<Gift> gifts = [];
    private readonly List<string> faults = [];
    private Page offer = new([]);
    private string where = "";
    private int frame;

    public Receipts(PlayedGame game)
    {
        game.Kept += Note;
        game.AfterFrame += () =>
        {
            if (where == "")
                LookOnTheWay();
            else if (frame++ % FramesBetweenLooks == 0)
                Look();
        };
    }

    /// <summary>What he reads before he presses something.</summary>
    public void Begin(string press)
    {
        where = press;
        offer = new([]);
    }

    /// <summary>What he has not been told, or was told wrongly, of what the latest presses have brought and cost.</summary>
    public List<string> End()
    {
        for (int waited = 0; waited < FramesToWait && gifts.Exists(gift => !gift.IsTold); waited += FramesBetweenLooks)
            PlayedGame.Frames(FramesBetweenLooks);
        where = "";
        gifts.ForEach(gift => gift.Presses++);
        return Report(gifts.FindAll(gift => gift.Presses > MostPresses));
    }

    /// <summary>The same when nothing more will come.</summary>
    public List<string> Close() => [.. End(), .. Report([.. gifts])];

    private List<string> Report(List<Gift> old)
    {
        var untold = old.Where(gift => !gift.IsTold);
        List<string> found =
        [
            .. faults.Distinct(),
            .. untold.Select(gift => $"{gift.Where}: \"{gift.Request}\" gives {gift.Goods}, and nobody says so."),
        ];
        gifts.RemoveAll(old.Contains);
        faults.Clear();
        return found;
    }

    private void Note(string request, Call c)
    {
        var given = Goods.Sum(c.Given).ConvertAll(goods => new Gift(request, goods, where));
        foreach (var gift in given)
            gift.IsTold =
                where == "" || request == "" || offer.Shows(gift, given) || gift.Goods.IsNumber && offer.Says(gift.Goods.Count);
        gifts.AddRange(given);
        if (where == "")
            return;
        // A fight takes its stamina at its end, long after the stage has told of it.
        var prices = Goods.Sum(c.Taken).FindAll(price => price.IsNumber && price.Name != Purse.Stamina);
        faults.AddRange(
            prices
                .Where(price => !offer.Says(price.Count))
                .Select(price => $"{where}: \"{request}\" takes {price}, and no such price was shown.")
        );
    }

    private void Look()
    {
        if (gifts.Exists(gift => !gift.IsTold))
        {
            var page = new Page(offer.Texts);
            foreach (var gift in gifts.Where(gift => !gift.IsTold))
                gift.IsTold = page.Tells(gift, gifts);
        }
        foreach (var view in World.All<VelkReceivedItemView>().Where(view => view.Object.Active))
            CheckShown(view);
    }

    /// <summary>
    /// As he goes to the next press, ten cards may still be turning up, and the last one is soon gone. Only pictures count here: some
    /// number would always fit.
    /// </summary>
    private void LookOnTheWay()
    {
        var untold = gifts.FindAll(gift => !gift.IsTold);
        if (untold.Count == 0)
            return;
        var page = new Page([]);
        untold.ForEach(gift => gift.IsTold = page.Shows(gift, gifts));
    }

    /// <summary>Nothing may stand among what he has received that he has not.</summary>
    private void CheckShown(VelkReceivedItemView view)
    {
        var shown = view.Object.GetBelow<VelkReceivedItemScrollList>(inactive: false).SelectMany(list => list.VelkData ?? []);
        foreach (var (name, count) in Goods.Sum(shown.Select(item => new Goods(item.itemName, item.count))))
        {
            var same = gifts.FindAll(gift => gift.Goods.Name == name);
            // The same prize twice stands in two cells.
            same.FindAll(gift => gift.Goods.Count == count).ForEach(static gift => gift.IsTold = true);
            if (name != "" && same.Sum(gift => gift.Goods.Count) != count && !same.Exists(gift => gift.Goods.Count == count))
                faults.Add($"{where}: {name}*{count} is shown as received, and was not.");
        }
    }

    /// <summary>All that can be read at one moment.</summary>
    /// <param name="known">Texts that were there before, and so say nothing about what has come since.</param>
    private sealed class Page(HashSet<string> known)
    {
        // Read now: his press may take them away.
        private readonly ILookup<string, long> counts = World
            .All<Sprite>()
            .Where(sprite => sprite.Enabled && IsGood(sprite.Name))
            .ToLookup(sprite => sprite.Name!, CountBeside);

        public HashSet<string> Texts { get; } =
            World
                .All<Label>()
                .Where(label => label is { Enabled: true, Text: not "" })
                .Select(label => Plain(label.Text))
                .ToHashSet();

        private IEnumerable<string> News => Texts.Except(known);

        public bool Says(long number) => News.SelectMany(Numbers).Contains(number);

        /// <summary>In cells of their own.</summary>
        /// <param name="gift">That may be among them.</param>
        /// <param name="all">That have come with it.</param>
        public bool Shows(Gift gift, List<Gift> all) =>
            counts[gift.Icon].Contains(gift.Goods.Count) || IsMeant(counts[gift.Icon].Sum(), gift, all);

        /// <summary>In cells or in words.</summary>
        public bool Tells(Gift gift, List<Gift> all) =>
            Shows(gift, all)
            || (gift.Goods.IsNumber || Names(gift))
                && (Says(gift.Goods.Count) || SumsOfRows().Any(sum => IsMeant(sum, gift, all)));

        /// <summary>One sum may stand for two goods that look alike.</summary>
        private static bool IsMeant(long sum, Gift gift, List<Gift> all) =>
            sum == gift.Goods.Count || sum == all.Where(other => other.Icon == gift.Icon).Sum(other => other.Goods.Count);

        private static bool IsGood(string? picture) =>
            picture?.StartsWith("icon_", StringComparison.Ordinal) == true
            || picture?.StartsWith("head_", StringComparison.Ordinal) == true;

        private bool Names(Gift gift)
        {
            string title = Plain(VelkDropHelper.VelkDropTitle(gift.Goods.Name));
            return counts.Contains(gift.Icon) || Texts.Any(text => text.Contains(title, StringComparison.OrdinalIgnoreCase));
        }

        /// <summary>Rows of one wording, as of ten draws, add up.</summary>
        private IEnumerable<long> SumsOfRows() =>
            World
                .All<Label>()
                .Select(label => Plain(label.Text))
                .GroupBy(text => Digits().Replace(text, "#"))
                .Select(rows => rows.Sum(text => Numbers(text).FirstOrDefault()));

        /// <summary>The number in the cell of a picture; one without a number stands for itself.</summary>
        private static long CountBeside(Sprite icon)
        {
            const int Levels = 3;
            var cell = icon.Object.Parent;
            for (int level = 0; level < Levels && cell != null; level++, cell = cell.Parent)
                foreach (var label in cell.GetBelow<Label>(inactive: false))
                    if (Count().Match(Plain(label.Text)) is { Success: true } match)
                        return Numbers(match.Value).Single();
            return 1;
        }
    }

    private static string Plain(string text) => Marks().Replace(text, "");

    private static IEnumerable<long> Numbers(string text) =>
        Digits()
            .Matches(text)
            .Select(match => long.Parse(match.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture));

    [GeneratedRegex(@"\d{1,3}(,\d{3})+(?!\d)|\d{1,18}")]
    private static partial Regex Digits();

    [GeneratedRegex(@"(^\+?|x)\d[\d,]{0,17}$")]
    private static partial Regex Count();

    [GeneratedRegex(@"\[([0-9A-Fa-f]{6}|-)\]")]
    private static partial Regex Marks();
}
