using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells of the bonds that new generals have completed, one after the other.</summary>
public sealed class destinyunlockVelkUIManager : UIManager
{
    public VelkDestinyItem item = null!;
    public List<VelkDestiny> destinies = [];

    /// <summary>Of the next one to show.</summary>
    public int index;

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        item = Objects[0].Add<VelkDestinyItem>();
    }

    public static WindowCall With(List<VelkDestiny> unlocked) => new("ui_win_destinyunlock", [unlocked]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        destinies = pars.FirstOrDefault() as List<VelkDestiny> ?? [];
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OncloseVelkClick);

    public void VelkLoadValue()
    {
        if (index >= destinies.Count)
            return;
        item.VelkBindValue(destinies[index], true);
        item.Object.GetBelow<Grid>()[0].Reposition();
        Effects[0].Play();
        // The first one comes with the window, which springs open itself.
        if (index++ == 0)
            return;
        StopAll();
        Start(Flourishes.Grow(Object, 0.5f, 1));
    }

    public void OncloseVelkClick(SceneObject sender)
    {
        if (index < destinies.Count)
            VelkLoadValue();
        else
            VelkReturnBack(Object, null);
    }
}
