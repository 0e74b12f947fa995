using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight against another lord: nothing drops, and a victory shows the generals as they are.</summary>
public abstract class ArenaEndWindow : BattleEndManager
{
    private const int PerRow = 5,
        Margin = 12,
        Row = 130,
        RowWithoutNames = 92,
        RoomOfNames = 33;

    protected VelkBattleEndWuJiangList wujiangList = null!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndWuJiangList>();
    }

    protected void VelkLoadBattleEndValue(bool isWin, IEnumerable<string> wuJiangs, Action onFinished) =>
        LoadBattleEndValue(
            ResultOf(isWin, wuJiangs),
            () =>
            {
                if (isWin)
                    ShowGenerals();
                onFinished();
            }
        );

    protected virtual VelkBattleEndResp ResultOf(bool isWin, IEnumerable<string> wuJiangs) => GetBattleEndResp(isWin, wuJiangs);

    /// <summary>
    /// A row for each team, on a ground that grows upwards. Several teams go without their names, or they would hide the victors.
    /// </summary>
    private void ShowGenerals()
    {
        var generals = battleEndRespInfo.wuJiangs;
        var dock = Field<Sprite>("dock");
        dock.Object.Parent!.ActiveSelf = generals.Count > 0;
        if (generals.Count == 0)
            return;
        int rows = (generals.Count + PerRow - 1) / PerRow;
        bool named = rows == 1;
        var grid = wujiangList.Object.GetBelow<Grid>()[0];
        grid.CellHeight = named ? Row : RowWithoutNames;
        wujiangList.UpdateList(generals, 0, false);
        wujiangList.Object.GetBelow<VelkBattleEndWujiangProp>().ForEach(general => general.ShowName(named));
        dock.Height = rows * (int)grid.CellHeight + Margin;
        dock.Object.LocalPosition = new(0, (dock.Height - Row - Margin) / 2f, 0);
        float left = grid.CellWidth * Math.Max(0, PerRow - generals.Count) / 2;
        wujiangList.Object.LocalPosition = new(left, (rows - 1) * grid.CellHeight - (named ? 0 : RoomOfNames), 0);
    }
}
