/*
 * Shows both sides of one recorded fight: the two players through WarFighters, their VIP levels,
 * and up to five generals for each. The cells are taken once in VelkInitOther, and the record from
 * With is bound to them at each showing.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What one fight has left of its ten generals.</summary>
public sealed class LegionwarRecordDetailVelkUIManager : WarReport
{
    private const int Generals = 5;

    private VelkLegionWarFightRecord record = new();
    private WarFighters fighters = null!;
    private Label friendVipLevel = null!,
        enemyVipLevel = null!;
    private List<VelkLegionWarBattleWuJiangProp> wuJiangs = [],
        enemyWuJiangs = [];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        fighters = new(Labels, Sprites);
        friendVipLevel = Labels[4];
        enemyVipLevel = Labels[5];
        // Objects 0 to 4 are the player's cells, 5 to 9 the enemy's; the two slices below rely on
        // that order.
        var cells = Enumerable
            .Range(0, 2 * Generals)
            .Select(place => Objects[place].Add<VelkLegionWarBattleWuJiangProp>())
            .ToList();
        wuJiangs = cells[..Generals];
        enemyWuJiangs = cells[Generals..];
    }

    public static WindowCall With(VelkLegionWarFightRecord record) => new("ui_win_LegionwarRecordDetail", [record]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        record = pars.FirstOrDefault() as VelkLegionWarFightRecord ?? new();
        onFinished();
        VelkBindrecordue();
    }

    private void VelkBindrecordue()
    {
        fighters.Show(record, level => $"{level}");
        friendVipLevel.Text = $"VIP{record.player.vipLevel}";
        enemyVipLevel.Text = $"VIP{record.enemy.vipLevel}";
        // Zip ends with the shorter side, so a team of three generals binds three of its five
        // cells.
        foreach (var (cell, general) in wuJiangs.Zip(record.player.wuJiangs).Concat(enemyWuJiangs.Zip(record.enemy.wuJiangs)))
            cell.BindValue(general, true);
    }
}
