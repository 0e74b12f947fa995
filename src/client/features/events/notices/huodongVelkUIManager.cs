using Banners.Engine;

namespace Banners.Client;

/// <summary>The notice that opens by itself on the main screen and points to the monthly card and the login gifts.</summary>
public sealed class huodongVelkUIManager : UIManager
{
    private SceneObject monthcardBtn = null!,
        logingiftBtn = null!,
        paygiftBtn = null!,
        outlook = null!;
    private Label desLabel = null!;

    public override string VelkgroupName => "huodong";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        monthcardBtn = Objects[0];
        logingiftBtn = Objects[1];
        paygiftBtn = Objects[2];
        outlook = Objects[3];
        desLabel = Labels[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void VelkLoadValue()
    {
        var session = Session;
        bool isOldEnough = session.VelkPlayerInfo.Level >= session.VelkSysInfo.mainHuoDongLevel;
        monthcardBtn.ActiveSelf = isOldEnough && session.VelkShowMonthCardGift;
        Field<Label>("cards").Object.ActiveSelf = monthcardBtn.ActiveSelf;
        logingiftBtn.ActiveSelf = isOldEnough && session.HasLoginGiftsLeft;
        // The herald does not ask for money.
        paygiftBtn.ActiveSelf = false;
        Grids[0].Reposition();
        desLabel.Text = Local("huodong_des2", Features.Bonding.Level);
        outlook.ActiveSelf = !Features.Bonding.IsOpen;
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => Leave(main => main.VelkdoInit());

    public void OnmonthcardBtnVelkClick(SceneObject sender) =>
        Leave(main =>
        {
            main.OnmonthcardgiftVelkClick(main.Object);
            // It waits for the player to come back; without it the guide would never go on.
            main.VelkdoInit();
        });

    public void OnlogingiftBtnVelkClick(SceneObject sender) => Leave(huodongguideVelkUIManager.ToLoginGifts);

    private void Leave(Action<mainVelkUIManager> then) => VelkReturnBack(Object, () => WithCurrent(then));
}
