/*
 * Sends convoys out and pays the player when they arrive. SetOut checks the request and stores a
 * convoy with its arrival time and, for some, the moment of an ambush; after that nothing runs
 * until somebody asks. Claim first lets due ambushes happen, then takes the remaining cargo from
 * Convoys.Left, removes the convoy and gives goods and gold. Load sends the state together with
 * the choices of kind and grade.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>Generals take a treasure along the road for some hours, and the player gets what arrives of it.</summary>
public sealed class EscortFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkHuBaoReq, VelkHuBaoResp>("LoadHuBaoResp", (c, _) => Convoys.State(c));
        router.Map<VelkStartHuSongReq, VelkEndHuSongResp>("StartHuSong", SetOut);
        router.Map<VelkHuBaoRewardReq, VelkHuBaoRewardResp>("GetHuBaoReward", Claim);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        if (c.Rules.Unlock(Convoys.Unlock).Level == Rules.Never)
            return;
        c.Open(Convoys.Unlock, (level, _) => main.sysInfo!.unLockHuBaoLevel = level);
        main.initHuBaoResp = new() { resp = Convoys.State(c), items = [.. Choices(c)] };
    }

    /// <summary>
    /// Pairs each kind with each grade: 3 kinds and 4 grades give 12 choices. The hours come from
    /// the grade alone.
    /// </summary>
    private static IEnumerable<VelkHuSongItem> Choices(Call c) =>
        from kind in Convoys.Kinds(c).Rows
        from grade in Convoys.Grades(c).Rows
        select new VelkHuSongItem
        {
            type = int.Parse(kind.Key),
            grade = int.Parse(grade.Key),
            hour = grade.Int("hours"),
        };

    private static VelkEndHuSongResp SetOut(Call c, VelkStartHuSongReq request)
    {
        // For an unknown slot there is no item to show, so the reply stays empty.
        if (Convoys.Slots(c).Find($"{request.pos}") is not { } slot)
            return new();
        var state = c.Player.Escort;
        // A refusal changes nothing and sends the slot as it stands. Guards are also busy while
        // their convoy has arrived but is not yet claimed, because it stays in the list until
        // then.
        if (
            !c.IsUnlocked(Convoys.Unlock)
            || Vip.Level(c) < slot.Int("vip")
            || Convoys.Kinds(c).Find($"{request.type}") == null
            || Convoys.Grades(c).Find($"{request.grade}") is not { } grade
            || c.TeamOf(request.wuJiangs, request.wiseSkillIds) is not { } guards
            || state.Convoys.Exists(other => other.Slot == request.pos || Overlap(other.Guards, guards))
        )
            return new() { item = Convoys.Item(c, slot) };

        int hours = grade.Int("hours");
        // The first escort is attacked whatever its length. Later ones need at least ambushHours,
        // and then the chance decides.
        bool isAttacked =
            !state.HasEscorted || hours >= c.Rules.Whole("ambushHours") && c.Random.NextDouble() < c.Rules.Number("ambushChance");
        // The ambush falls between a tenth and nine tenths of the way: on 4 hours, 24 to 216
        // minutes after departure. It is thus due before the arrival.
        state.Convoys.Add(
            new()
            {
                Slot = request.pos,
                Kind = request.type,
                Grade = request.grade,
                Arrives = c.Now + hours * Hour,
                Guards = guards,
                AmbushAt = isAttacked ? c.Now + (long)(hours * Hour * (0.1 + 0.8 * c.Random.NextDouble())) : 0,
                IsFirst = !state.HasEscorted,
            }
        );
        // Set only now, because isAttacked and IsFirst above need the old value.
        state.HasEscorted = true;
        c.SaveTeam(Convoys.TeamKey(request.pos), guards);
        c.Did(Deed.Escort);
        return new() { success = true, item = Convoys.Item(c, slot) };
    }

    private static bool Overlap(Team one, Team other) =>
        one.Generals.Intersect(other.Generals).Any() || one.WiseSkills.Intersect(other.WiseSkills).Any();

    private static VelkHuBaoRewardResp Claim(Call c, VelkHuBaoRewardReq request)
    {
        // Without this, an ambush that came due since the last look would be missed and the full
        // cargo paid.
        Convoys.SpringAmbushes(c);
        var reply = new VelkHuBaoRewardResp();
        var convoys = c.Player.Escort.Convoys;
        if (convoys.Find(convoy => convoy.Slot == request.pos) is { } convoy && Convoys.HasArrived(c, convoy))
        {
            var cargo = Convoys.Left(c, convoy);
            convoys.Remove(convoy);
            c.Give([cargo.Goods, new(Purse.Gold, cargo.Gold)]);
            reply.success = true;
            reply.rewardVal = cargo.Amount;
            reply.rewardGold = cargo.Gold;
        }
        // Read after the removal, so a claimed slot is shown as idle.
        reply.item = Convoys.Slots(c).Find($"{request.pos}") is { } slot ? Convoys.Item(c, slot) : null;
        reply.playerInfo = c.PlayerInfo();
        reply.packageItem = c.ChangedStacks().FirstOrDefault();
        return reply;
    }
}
