using Banners.Messages;

namespace Banners.Server;

/// <summary>The Heroes' Melee: weekly seasons in which all generals are equal, and the choice of them decides.</summary>
public sealed class MeleeFeature : IFeature
{
    /// <summary>Its row of srv_unlock, and the key of its saved team.</summary>
    public const string Key = "melee";

    private const int ShortestDeclaration = 8,
        LongestDeclaration = 60;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitMeleePvpInfo>("InitMeleePvp", (c, _) => Enter(c).Opening());
        router.Map<ServerAccept, VelkMeleePvpInfo>("RefreshMeleePVP", (c, _) => Enter(c).Info());
        router.Map<ServerAccept, VelkMeleeRankResp>("MeleeRank", (c, _) => Enter(c).Ranking());
        router.Map<ServerAccept, VelkMeleePVPJoinResp>("MeleePVPJoin", (c, _) => Enter(c).Join());
        // The client's name for it ends in a blank, which no header keeps.
        router.Map<ServerAccept, VelkMeleePVPRefreshOPPResp>("RefreshMeleePVPOPP", (c, _) => Enter(c).ChangeOpponent());
        router.Map<VelkMeleeStartBattleReq, VelkMeleeStartBattleResp>(
            Melee.StartRequest,
            (c, request) => Enter(c).Start(request)
        );
        router.Map<VelkMeleePvpBattleEndReq, VelkMeleePvpBattleEndResp>(
            "MeleePvpBattleEnd",
            (c, request) => new Melee(c).End(request.isWin)
        );
        router.Map<ServerAccept, VelkGetBattleRewardResp>("GetBattleReward", (c, _) => Enter(c).OpenBox());
        router.Map<VelkMeleePVPDeclarationReq, VelkMeleePVPDeclarationResp>("MeleePVPDeclaration", Declare);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.sysInfo!.unlockMeleeLevel = c.Rules.Unlock(Key).Level;
        // Everything is also loaded anew during a fight, which still counts for a bout that has run out of time meanwhile.
        if (c.IsUnlocked(Key))
            main.meleeFightWait = new Melee(c).FightWait;
    }

    /// <summary>Mails the reward of a season that has closed.</summary>
    public void NewDay(Call c)
    {
        var record = MeleeRecord.Of(c);
        if (record.UnpaidSeason == 0 || new MeleeSeason(c, record.UnpaidSeason) is not { IsOpen: false } season)
            return;
        record.UnpaidSeason = 0;
        record.HasRisen = false;
        var own = season.Of(c.Player.Id);
        var letter = c.Letter("melee", c.Rules.Data["pvp_melee"][$"{own.Grade}"]["title"], own.Score, own.Rank);
        c.Post(
            letter with
            {
                Day = season.ClosingDay,
            },
            MeleeSeason.GoodsOf(season.Rewards().GetSeasonReward(own.Grade, own.Rank, own.Percent))
        );
    }

    private static Melee Enter(Call c)
    {
        Call.Require(c.IsUnlocked(Key), GameError.Locked);
        var melee = new Melee(c);
        melee.EndOverdueBout();
        return melee;
    }

    private static VelkMeleePVPDeclarationResp Declare(Call c, VelkMeleePVPDeclarationReq request)
    {
        Call.Require(c.IsUnlocked(Key), GameError.Locked);
        Call.Require(request.declaration.Length is >= ShortestDeclaration and <= LongestDeclaration, GameError.Unreadable);
        var record = MeleeRecord.Of(c);
        record.Declaration = c.Cleaned(request.declaration.ReplaceLineEndings(" "), LongestDeclaration);
        return new() { declaration = record.Declaration };
    }
}
