using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>One player's share in the rows that table srv_timedgift has for an occasion.</summary>
public sealed class TimedGifts(Call c, Occasion occasion)
{
    private const string Today = "today",
        Days = "days";

    // Whatever his level: he may reach it between two loads, and then the minute's poll only sends the time.
    private readonly CalendarRun? _run = c.Runs(new(c.Today, c.Today), occasion).FirstOrDefault();

    private IEnumerable<Table.Row> Rows => c.Rules.Data["srv_timedgift"].Rows.Where(row => row["occasion"] == $"{occasion}");

    /// <summary>How far he has come. All rows of an occasion count the same thing.</summary>
    public int Progress => Rows.Select(Done).FirstOrDefault();

    /// <summary>Days of the event that can still count for such a deed.</summary>
    public int DaysToCome(Deed deed) => _run == null ? 0 : _run.Days.Last - c.Today + (c.DoneToday(deed) > 0 ? 0 : 1);

    /// <typeparam name="T">The records of all these events begin with the same seven fields.</typeparam>
    public T State<T>() =>
        Serializer.ChangeType<VelkDailyPayGiftResp, T>(
            new()
            {
                timesup = c.Running(occasion) != null,
                activityID = _run?.Id ?? 0,
                endTime = c.TimeLeft(occasion),
                startTimeString = _run == null ? "" : c.DayText(_run.Days.First),
                endTimeString = _run == null ? "" : c.DayText(_run.Days.Last),
                huoDongGifts = Records(),
            }
        );

    public List<VelkHuoDongGift> Records() =>
        [
            .. Rows.Select(row => new VelkHuoDongGift
            {
                id = int.Parse(row.Key),
                count = Done(row),
                needCount = row.Int("count"),
                ReceivedStatus = Presents.Status(IsEarned(row), Claims(row).Contains(int.Parse(row.Key))),
                rewarItemList = row.GoodsIn("goods").Rewards(),
            }),
        ];

    public bool Take(int runId, int giftId)
    {
        if (c.Running(occasion)?.Id != runId || Rows.Where(row => row.Key == $"{giftId}").ToList() is not [var gift])
            return false;
        if (!IsEarned(gift) || !Claims(gift).Add(giftId))
            return false;
        c.Give(gift.GoodsIn("goods"));
        return true;
    }

    private bool IsEarned(Table.Row row) => Done(row) >= row.Int("count");

    private HashSet<int> Claims(Table.Row row) =>
        _run == null ? [] : GiftClaims.Of(c, occasion, row["span"] == Today ? c.Today : _run.Id);

    private int Done(Table.Row row)
    {
        if (_run == null)
            return 0;
        var deed = Enum.Parse<Deed>(row["deed"]);
        return row["span"] switch
        {
            Today => c.DoneToday(deed),
            Days => c.DaysWith(deed, _run.Days),
            _ => c.DoneIn(deed, _run.Days),
        };
    }
}
