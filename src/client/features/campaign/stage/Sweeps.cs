using Banners.Messages;

namespace Banners.Client;

public enum VelkESaodangType
{
    pve,
    liezhuan,
    hengsao,
    qunxiong,
    activityPve,
}

/// <summary>A stage of some mode as the sweep window needs it. The records are the session's own, which replies change in place.</summary>
internal abstract class Sweep
{
    /// <summary>Modes that count their attempts otherwise sweep so many at most.</summary>
    protected const int Batch = 10;

    public abstract int Attempts { get; }

    /// <summary>What "sweep all" does: as many as he can pay for. When that is none, the press tells him what is missing.</summary>
    public int Most =>
        Math.Max(1, Math.Min(Attempts, Math.Min(Tickets, Stamina is > 0 and var cost ? Player.power / cost : Attempts)));

    private static int Tickets => VelkCheckStatusHelper.Velksaodangling?.count ?? 0;
    public abstract int PerDay { get; }

    /// <summary>Null where the mode knows no stamina.</summary>
    public abstract int? Stamina { get; }

    public virtual int AttemptsShown => Attempts;
    public virtual string AttemptsCaption => "activityPveHaveCount";
    public virtual bool IsBonusDay => false;
    public virtual AttemptOffer? Offer => null;
    public virtual List<string> Team => Session.BattleFormation.wuJiangs;

    /// <summary>Null for a kind that has no stages to sweep.</summary>
    public static Sweep? Of(VelkESaodangType type, object? stage, object? extra) =>
        type switch
        {
            VelkESaodangType.pve => new CampaignSweep((VelkXiaoGuan)stage!),
            VelkESaodangType.liezhuan => new BiographySweep((VelkLieZhuanXiaoGuan)stage!, (string)extra!),
            VelkESaodangType.qunxiong => new HeroesSweep((VelkQunXiongXiaoGuanInfo)stage!, (VelkQunXiongDaGuanInfo)extra!),
            VelkESaodangType.activityPve => new EventSweep((ActivityXiaoGuan)stage!, (ActivityPveInitResp)extra!),
            _ => null,
        };

    /// <summary>Checks what the mode asks for, tells the player what is missing, or sends the request.</summary>
    /// <param name="all">Else once.</param>
    /// <param name="refresh">Runs after he has bought what was missing.</param>
    /// <param name="show">Gets the result.</param>
    public abstract void Begin(bool all, Action refresh, Action<VelkBattleEndResp> show);

    protected bool CanPay(int times, Action refresh)
    {
        int stamina = times * (Stamina ?? 0);
        if (!TopBar.CheckPower(stamina) || !VelkCheckStatusHelper.VelkCheckSaodangling(refresh, times))
            return false;
        if (stamina > 0)
            PublisherReports.UsedStamina(stamina);
        PublisherReports.UsedTickets(times);
        return true;
    }
}

internal sealed class CampaignSweep(VelkXiaoGuan pveXiaoguan) : Sweep
{
    public override int Attempts => pveXiaoguan.leaveCount;
    public override int PerDay => pveXiaoguan.totalCount;
    public override int? Stamina => pveXiaoguan.power;
    public override bool IsBonusDay => Session.VelkShowPVEActivity(CampaignTables.DifficultyOf(pveXiaoguan.daguanID));
    public override AttemptOffer Offer => AttemptOffer.For(pveXiaoguan);

    public override void Begin(bool all, Action refresh, Action<VelkBattleEndResp> show)
    {
        int times = all ? Most : 1;
        if (CanPay(times, refresh))
            Session.VelkPVESaoDang(pveXiaoguan.daguanID, pveXiaoguan.id, times, show, null);
    }
}

internal sealed class BiographySweep(VelkLieZhuanXiaoGuan liezhuanXiaoguan, string wujiangName) : Sweep
{
    public override int Attempts => liezhuanXiaoguan.leaveCount;
    public override int PerDay => liezhuanXiaoguan.totalCount;
    public override int? Stamina => liezhuanXiaoguan.power;
    public override AttemptOffer Offer => AttemptOffer.For(wujiangName, liezhuanXiaoguan);

    public override void Begin(bool all, Action refresh, Action<VelkBattleEndResp> show)
    {
        int times = all ? Most : 1;
        if (CanPay(times, refresh))
            Session.VelkLieZhuanSaoDang(wujiangName, liezhuanXiaoguan.xiaoguanId, times, show, null);
    }
}

/// <summary>Attempts belong to the chapter, and the server sweeps as many of a batch as it can.</summary>
internal sealed class HeroesSweep(VelkQunXiongXiaoGuanInfo qunxiongXiaoguan, VelkQunXiongDaGuanInfo qunxiongDaguan) : Sweep
{
    public override int Attempts => qunxiongDaguan.leaveCount;
    public override int PerDay => qunxiongDaguan.totalCount;
    public override int? Stamina => qunxiongDaguan.power;
    public override List<string> Team => Session.VelkQunXiongFormation(qunxiongDaguan.id).wuJiangs;

    private bool CheckQunXiongLeaveCount() => VelkCheckStatusHelper.VelkCheckLeaveCount(Attempts);

    public override void Begin(bool all, Action refresh, Action<VelkBattleEndResp> show)
    {
        if (CheckQunXiongLeaveCount() && VelkCheckStatusHelper.VelkCheckSaodangling(refresh, 1))
            Session.VelkQunXiongSaoDang(qunxiongDaguan.id, qunxiongXiaoguan.id, all ? Batch : 1, show, null);
    }
}

/// <summary>When the event's free attempts are gone, its material pays for more.</summary>
internal sealed class EventSweep(ActivityXiaoGuan activityXiaoguan, ActivityPveInitResp activityPveInitResp) : Sweep
{
    private bool IsFree => activityPveInitResp.leaveCount > 0;

    public override int AttemptsShown =>
        Math.Min(
            activityXiaoguan.xiaoguanLeaveCount,
            IsFree ? activityPveInitResp.leaveCount : Session.VelkGetPackageItemNum(activityPveInitResp.useMaterial)
        );
    public override int Attempts => Math.Min(AttemptsShown, Batch);
    public override int PerDay => activityXiaoguan.xiaoguanCount;
    public override int? Stamina => null;
    public override string AttemptsCaption => "saodang_count2";

    public override void Begin(bool all, Action refresh, Action<VelkBattleEndResp> show)
    {
        int times = all ? Most : 1;
        if (!CanPay(times, refresh))
            return;
        if (IsFree)
        {
            Send(times, show);
            return;
        }
        string question = Local(
            "activityPvesaodangCostMatTip",
            times,
            Session.VelkGetPackageItemNum(activityPveInitResp.useMaterial)
        );
        UIController.instance.uiManager!.Confirm(question, () => Send(times, show));
    }

    private void Send(int times, Action<VelkBattleEndResp> show) =>
        Session.ActivityPveSaoDang(
            activityXiaoguan.wuJiang,
            activityXiaoguan.guanqiaId,
            times,
            reply =>
            {
                var result = reply.battleEndResp?.resp ?? new();
                if (result.isWin)
                    activityPveInitResp = reply.ActivityPve ?? activityPveInitResp;
                show(result);
            },
            null
        );
}
