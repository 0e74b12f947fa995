/*
 * Reports a melee fight's result to the server and fills the end window from the answer. With
 * packs the parameters that VelkDoInitShow unpacks by position; the reply handler then stores the
 * answer in battleResp before VelkLoadValue draws it, because CameTooLate reads that field. A
 * fight that came too late shows no gains and leaves at once by the same way as the player's own
 * click.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The melee's screen, as a fight returns to it.</summary>
public interface IMeleeHall
{
    void VelkDoShow3D();
    void VelkRefreshMeleePVP();
}

/// <summary>Ends a fight of the melee.</summary>
public sealed class meleepvpbattleendVelkUIManager : ArenaEndWindow
{
    private Label score = null!,
        power = null!;
    private VelkMeleePvpBattleEndResp? battleResp;

    /// <summary>
    /// False until an answer has been stored, since a null status equals no enum value.
    /// </summary>
    private bool CameTooLate => battleResp?.status == VelkEMeleePVPBattleendStatus.TimeInvalid;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        score = Labels[0];
        power = Labels[1];
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_meleepvpbattleend", [info, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        info = (BattleEndInfo)pars[0]!;
        hurtRecords = (List<VelkHurtRecord>)pars[1]!;
        var report = new VelkMeleePvpBattleEndReq { isWin = info.isWin };
        Action<VelkMeleePvpBattleEndResp> show = resp =>
        {
            battleResp = resp;
            VelkLoadValue(resp, onFinished);
            // A late fight leaves the player's data as it was.
            if (!CameTooLate)
                Player.CopyFrom(resp.playerInfo);
        };
        Session.Send("MeleePvpBattleEnd", report, show);
    }

    private void VelkLoadValue(VelkMeleePvpBattleEndResp resp, Action onFinished)
    {
        // An empty record stands in for a late or missing one, so the lines below need no null
        // checks.
        var record = CameTooLate ? new() : resp.record ?? new();
        Field<SceneObject>("gains").ActiveSelf = !CameTooLate;
        Field<SceneObject>("gains").LocalPosition = new(0, record.isWin ? 0 : 192, 0);
        score.Text = $"{record.score}";
        power.Text = $"{Math.Max(0, record.power)}";
        // Shown only for a power above 0. The points then take the mirrored place: stamina at x =
        // 100 would put them at x = -100.
        var stamina = Field<SceneObject>("stamina");
        stamina.ActiveSelf = record.power > 0;
        // Alone, the points stand in the middle.
        Field<SceneObject>("points").LocalPosition = stamina.ActiveSelf ? -stamina.LocalPosition : Vector3.Zero;
        VelkLoadBattleEndValue(record.isWin, info.playerInfo.Select(general => general.name), Show);
        if (CameTooLate)
            OnSureVelkClick(Object);

        // Nothing that he raises at home would have helped him here.
        void Show()
        {
            loseWindow!.HideAdvice();
            onFinished();
        }
    }

    /// <summary>With the level, stars and frames that they were lent.</summary>
    protected override VelkBattleEndResp ResultOf(bool isWin, IEnumerable<string> wuJiangs)
    {
        var result = base.ResultOf(isWin, wuJiangs);
        foreach (var row in result.wuJiangs)
        {
            // Found by name: VelkLoadValue hands over names from this same list, and a row whose
            // name is not in it would fail here.
            var fighter = info.playerInfo.Find(general => general.name == row.name)!;
            row.star = fighter.star;
            row.breakLevel = fighter.breakLevel;
            row.isAwake = false;
            // Both levels get the same value, so the row holds no rise in level.
            row.oldLevel = row.newLevel = Session.VelkSysInfo.maxWuJiangLevel;
        }
        return result;
    }

    public override void OnSureVelkClick(SceneObject sender) =>
        VelkReturnBack(
            Object,
            WindowsOfBattle,
            () =>
                WithCurrent<IMeleeHall>(hall =>
                {
                    hall.VelkDoShow3D();
                    hall.VelkRefreshMeleePVP();
                })
        );
}
