using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

// The generals' buttons: one row, or two columns of five.
public abstract partial class BattleBaseVelkUIManager
{
    private const int ColumnLength = 5;
    private const float RowStep = 110,
        ColumnStep = 120;

    protected SceneObject wuJiangParent = null!;

    /// <summary>Holds the second column, in windows that have columns.</summary>
    protected SceneObject? wuJiangParent1;

    protected readonly List<VelkFightWuJiang> fightWuJiangs = [];

    public virtual void SetAutoRelease(bool autoRelease)
    {
        foreach (var button in fightWuJiangs)
            button.VelkAutoRelease = autoRelease;
    }

    /// <summary>The guide asks by name whether it may point at a general's button.</summary>
    public bool ShowHint(SceneObject control) => VelkFightWuJiang.IsReadyOn(control);

    public bool ShowZhangfei(SceneObject control) => VelkFightWuJiang.IsReadyOn(control);

    private void ResetButtons()
    {
        foreach (var button in fightWuJiangs)
            button.VelkReset();
    }

    private void ShowGenerals(Soldier[] generals)
    {
        while (fightWuJiangs.Count > generals.Length)
        {
            fightWuJiangs[^1].Object.Destroy();
            fightWuJiangs.RemoveAt(fightWuJiangs.Count - 1);
        }
        foreach (var (index, general) in generals.Index())
        {
            if (index == fightWuJiangs.Count)
                VelkInitWuJiangs(index < ColumnLength ? wuJiangParent : wuJiangParent1 ?? wuJiangParent);
            fightWuJiangs[index].VelkInit(general);
            fightWuJiangs[index].Object.LocalPosition = PlaceOf(index, generals.Length);
        }
        // A row ends at its holder, which moves so that the row stands in the middle.
        if (wuJiangParent1 == null)
            wuJiangParent.LocalPosition = wuJiangParent.LocalPosition with { X = RowStep * (generals.Length - 1) / 2 };
    }

    private void VelkInitWuJiangs(SceneObject parent) => fightWuJiangs.Add(VelkFightWuJiang.Create(parent));

    private Vector3 PlaceOf(int index, int count)
    {
        if (wuJiangParent1 == null)
            return new(RowStep * (index - (count - 1)), 0, 0);
        return new(0, -ColumnStep * (index < ColumnLength ? index : index - ColumnLength), 0);
    }
}
