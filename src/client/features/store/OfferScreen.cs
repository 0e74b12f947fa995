using Banners.Engine;

namespace Banners.Client;

/// <summary>Base of the windows that sell or give something.</summary>
public abstract class OfferScreen : UIManager
{
    protected const string GoldIcon = "ui_com_yuanbao",
        TopUpWindow = "ui_win_pay";

    /// <summary>Lets the screen that opened this one draw the player anew.</summary>
    protected Action? onUpdate;

    protected static bool IsNoPay => ResourceManager.instance.LoadConfig().Flag("IsNoPay", false);

    protected Takings Takings => field ??= new(Object);

    /// <summary>It springs open and shut, over a shadow.</summary>
    protected void BePopup() => ShowWindowAni = BackWindowAni = ShowShadow = true;

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public virtual void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    protected void TakeUpdateAction(object?[] pars) => onUpdate = pars.ElementAtOrDefault(0) as Action;

    protected void PlayEffects()
    {
        for (int i = 0; i < Effects.Count; i++)
            Effects[i].Play();
    }
}
