using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight against another lord: nothing drops, and a victory shows the generals as they are.</summary>
public abstract class ArenaEndWindow : BattleEndManager
{
    private const int Team = 5,
        Margin = 12,
        Row = 130,
        RowWithoutNames = 92,
        StepOfMany = 84,
        ManyBelowMiddle = 30,
        ButtonsAboveMany = 107;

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
    /// All in one row. The generals of several teams go without their names, and the buttons stand above them: a higher ground
    /// would hide the victors.
    /// </summary>
    private void ShowGenerals()
    {
        var generals = battleEndRespInfo.wuJiangs;
        var dock = Field<Sprite>("dock");
        dock.Object.Parent!.ActiveSelf = generals.Count > 0;
        if (generals.Count == 0)
            return;
        bool many = generals.Count > Team;
        var grid = wujiangList.Object.GetBelow<Grid>()[0];
        grid.MaxPerLine = generals.Count;
        if (many)
            grid.CellWidth = StepOfMany;
        wujiangList.UpdateList(generals, 0, false);
        if (!many)
            return;
        wujiangList.Object.GetBelow<VelkBattleEndWujiangProp>().ForEach(general => general.StandClose());
        wujiangList.Object.LocalPosition = new(0, -ManyBelowMiddle, 0);
        dock.Width = generals.Count * StepOfMany + Margin;
        dock.Height = RowWithoutNames + Margin;
        dock.Object.LocalPosition = new(0, (dock.Height - Row - Margin) / 2f, 0);
        Field<SceneObject>("answers").LocalPosition = new(0, ButtonsAboveMany, 0);
    }
}
