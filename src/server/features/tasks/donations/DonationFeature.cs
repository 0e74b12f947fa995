/*
 * Connects three seasonal donation drives to the client, with DonationDrive doing the counting and
 * the giving. Map registers a look, a donate and a claim request for each kind, and each request
 * works on a new DonationDrive for that player. Load sends the state of the drives that are
 * announced at login, and Times that of a running one when the client asks for times. Donate and
 * Claim act first and read the state afterwards, so their replies contain the change.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// The snowman, the straw boats and the feast: the whole zone gives what the campaign drops meanwhile. The records of the three
/// are the same on the wire, so the snowman's serve for all.
/// </summary>
public sealed class DonationFeature : IFeature
{
    public void Map(Router router)
    {
        Map(Occasion.Snowman, "SnowManInit", "BuildSnowMan", "RewardSnowMan");
        Map(Occasion.StrawBoats, "arrowByGrasShipInit", "arrowByGrasShipDonate", "arrowByGrasShipActivityReward");
        Map(Occasion.Feast, "allOfTheArmedForcesInit", "allOfTheArmedForcesDonate", "allOfTheArmedForcesActivityReward");

        // Registers one drive's three requests. The kind is fixed by the request's name, so the
        // client never sends it.
        void Map(Occasion kind, string look, string donate, string claim)
        {
            router.Map<ServerAccept, SnowmanInitResp>(look, (c, _) => new DonationDrive(c, kind).State());
            router.Map<ServerAccept, BuildSnowManResp>(donate, (c, _) => Donate(c, new(c, kind)));
            router.Map<SnowManTargertRewardReq, SnowManTarfgerRewardResp>(claim, (c, ask) => Claim(c, new(c, kind), ask));
        }
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        if (c.Announce(main, Occasion.Snowman) != null)
        {
            main.snowmanInitResp = State(Occasion.Snowman);
            main.fxsName = ["fx_ui_snowfall"];
        }
        // ChangeType writes the record out with protobuf and reads it back as the other type, so
        // the fields of both must keep the same tags and kinds.
        if (c.Announce(main, Occasion.StrawBoats) != null)
            main.caoChuanJieJianInitResp = Serializer.ChangeType<SnowmanInitResp, CaoChuanJieJianInitResp>(
                State(Occasion.StrawBoats)
            );
        if (c.Announce(main, Occasion.Feast) != null)
            main.daYanSanJunInitResp = Serializer.ChangeType<SnowmanInitResp, DaYanSanJunInitResp>(State(Occasion.Feast));

        SnowmanInitResp State(Occasion kind) => new DonationDrive(c, kind).State();
    }

    public void Times(Call c, VelkLoadTimeResp times)
    {
        // The "is var" always matches and only names the parsed kind; the test is whether it runs.
        // There is a single field for the drive, so if two ran, the later row would win.
        foreach (var row in c.Rules.Data["srv_drive"].Rows)
            if (Enum.Parse<Occasion>(row.Key) is var kind && c.Running(kind) != null)
                times.drive = new DonationDrive(c, kind).State();
    }

    /// <summary>The list of table srv_drop that each win of the campaign rolls today; empty while no drive is on.</summary>
    public static string DropList(Call c) =>
        c
            .Rules.Data["srv_drive"]
            .Rows.Where(row => c.Running(Enum.Parse<Occasion>(row.Key)) != null)
            .Select(row => row["drops"])
            .FirstOrDefault("");

    private static BuildSnowManResp Donate(Call c, DonationDrive drive)
    {
        // When the drive refuses, thanks is empty and the status says why; the rest of the reply
        // is filled all the same.
        int status = drive.Donate(out var thanks);
        // Must come after Donate, or the counts and chests would lack this gift.
        var state = drive.State();
        return new()
        {
            status = status,
            rewards = thanks.ConvertAll(goods => goods.Reward),
            curCount = state.curCount,
            rewardsItem = state.rewards,
            myBuildCount = state.myBuildCount,
            leaveTime = state.leaveTime,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static SnowManTarfgerRewardResp Claim(Call c, DonationDrive drive, SnowManTargertRewardReq request)
    {
        // The activityID has to be the id of the present run, so a claim for a run that is over is
        // turned down as timed out, even if another has begun.
        int status = drive.OpenChest(request.activityID, request.id);
        var state = drive.State();
        return new()
        {
            status = status,
            curCount = state.curCount,
            rewards = state.rewards,
            myBuildCount = state.myBuildCount,
            leaveTime = state.leaveTime,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
