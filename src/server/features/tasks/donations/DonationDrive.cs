using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>One player at today's run of a drive. One that is over still has a whole state, and refuses everything.</summary>
internal sealed class DonationDrive(Call c, Occasion kind)
{
    private readonly CalendarRun? _run = c.Running(kind);

    private Table.Row Rule => c.Rules.Data["srv_drive"][$"{kind}"];
    private IEnumerable<Table.Row> Wanted => c.Rules.Data["srv_drivegift"].Rows.Where(row => row["drive"] == Rule.Key);
    private Table Chests => c.Rules.Data["srv_drivechest"];

    /// <summary>Of this run; it is saved with his first gift.</summary>
    private DonorState Own => field ??= c.Player.Donor.Run == _run?.Id ? c.Player.Donor : new() { Run = _run?.Id ?? 0 };

    private DonationTotal Zone => c.Shared<DonationTotal>("donations");
    private int OfPlayers => Zone.Run == _run?.Id ? Zone.Given : 0;

    /// <summary>Rivals give evenly on all days but the last, and a little less than the last chest asks.</summary>
    private int OfRivals =>
        _run == null ? 0 : (int)(Rule.Int("rivals") * (_run.Days with { Last = _run.Days.Last - 1 }).Passed(c));
    private int Total => Cap.Int((long)OfPlayers + OfRivals);

    public SnowmanInitResp State() =>
        new()
        {
            timesup = _run != null,
            activityID = _run?.Id ?? 0,
            leaveTime = _run?.Days.End(c) - c.Now ?? 0,
            activityDes = c.Text(Rule["text"]),
            curCount = Total,
            needCount = Chests.Rows.Last().Int("count"),
            myBuildCount = Own.Given,
            singleReward =
            [
                .. Wanted.Select(row => new SnowManDonateReward
                {
                    donateItem = row.Key,
                    rewardItem = row.GoodsIn("goods")[0].Reward,
                }),
            ],
            rewards =
            [
                .. Chests.Rows.Select(row => new SnowManRewardItem
                {
                    id = int.Parse(row.Key),
                    needCount = row.Int("count"),
                    status = StatusOf(row),
                    rewardItems = row.GoodsIn("goods").ConvertAll(goods => goods.Reward),
                }),
            ],
        };

    private int StatusOf(Table.Row chest) =>
        Own.Chests.Contains(chest.Key) ? ClaimStatus.Claimed
        : Own.Given > 0 && Total >= chest.Int("count") ? ClaimStatus.Claimable
        : ClaimStatus.NotReached;

    /// <summary>Gives all that he holds of what is wanted.</summary>
    public int Donate(out List<Goods> thanks)
    {
        thanks = [];
        if (_run == null)
            return SnowmanStatus.TimeOut;
        var held = Wanted.Select(row => (Row: row, Count: c.Count(row.Key))).Where(stack => stack.Count > 0).ToList();
        if (held.Count == 0 || !c.Take(held.ConvertAll(stack => new Goods(stack.Row.Key, stack.Count))))
            return SnowmanStatus.NotEnough;
        long given = held.Sum(stack => stack.Count);
        Zone.Given = Cap.Int(OfPlayers + given);
        Zone.Run = _run.Id;
        c.Player.Donor = Own;
        Cap.Add(ref Own.Given, given);
        thanks = Goods.Sum(held.Select(stack => stack.Row.GoodsIn("goods")[0] * stack.Count));
        c.Give(thanks);
        return SnowmanStatus.Success;
    }

    public int OpenChest(int runId, int id)
    {
        if (_run?.Id != runId)
            return SnowmanStatus.TimeOut;
        if (Chests.Find($"{id}") is not { } chest || StatusOf(chest) == ClaimStatus.NotReached)
            return SnowmanStatus.NotEnough;
        if (!Own.Chests.Add(chest.Key))
            return SnowmanStatus.Received;
        c.Give(chest.GoodsIn("goods"));
        return SnowmanStatus.Success;
    }
}

public sealed partial class PlayerState
{
    /// <summary>His share in the last drive to which he gave. No two run at once.</summary>
    [ProtoMember(1451, IsRequired = true)]
    public DonorState Donor = new();
}

[ProtoContract]
public sealed class DonorState : Extensible
{
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public int Given;

    [ProtoMember(3)]
    public HashSet<string> Chests = [];
}

/// <summary>What all players of a zone have given in the latest run.</summary>
[ProtoContract]
public sealed class DonationTotal : Extensible
{
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public int Given;
}
