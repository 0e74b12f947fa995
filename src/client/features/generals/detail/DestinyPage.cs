/*
 * Lists the shown general's destinies and answers a click: one at its top gives only a hint, while
 * another opens the upgrade dialog, whose two callbacks both have the hall update.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The destinies that tie the general to others.</summary>
public sealed class DestinyPage : HallPanel
{
    public VelkDestinyList destinyList = null!;

    protected override void Wake()
    {
        // Comes first, because TakeFields runs in it and destinyList is used next.
        base.Wake();
        destinyList.OnDetailVelkClick = OnDestinyDetailClick;
    }

    protected override void VelkLoadValue() =>
        destinyList.UpdateList(VelkDestinyHelper.VelkGetDestinies(wuJiang.name, allCollected: false), 0, false);

    public void OnDestinyDetailClick(VelkDestiny destiny)
    {
        if (destiny.IsAtTop)
            Hint(Local("dentinyUpGrade_Max", destiny.Current.name));
        else
            DestinyUpGradePro.Show(Hall.windows, wuJiang, destiny, _ => Hall.VelkPropUpdate(), Hall.VelkPropUpdate);
    }
}
