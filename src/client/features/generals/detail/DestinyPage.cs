using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The destinies that tie the general to others.</summary>
public sealed class DestinyPage : HallPanel
{
    public VelkDestinyList destinyList = null!;
    public SceneObject? destinyUpOnj;

    protected override void Wake()
    {
        base.Wake();
        destinyList.OnDetailVelkClick = OnDestinyDetailClick;
    }

    public override void Show(VelkWuJiang general)
    {
        base.Show(general);
        destinyUpOnj?.ActiveSelf = false;
    }

    protected override void VelkLoadValue() =>
        destinyList.UpdateList(VelkDestinyHelper.VelkGetDestinies(wuJiang.name, allCollected: false), 0, false);

    public void OnDestinyDetailClick(VelkDestiny destiny)
    {
        if (destiny.IsAtTop)
            Hint(Local("dentinyUpGrade_Max", destiny.Current.name));
        else
            DestinyUpGradePro.Show(
                Hall.windows,
                destinyUpOnj,
                wuJiang,
                destiny,
                _ => onPropUpdate?.Invoke(),
                () => onPropUpdate?.Invoke(),
                panel => destinyUpOnj = panel
            );
    }
}
