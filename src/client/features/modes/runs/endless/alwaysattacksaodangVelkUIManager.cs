/*
 * Shows the spoils of a sweep that has already been settled; the response and the names owned come
 * in through With. VelkDoInitShow loads the cell assets and fills the lists before it reports that
 * it is finished. VelkDoShowUI then lays the lists out and starts a delayed look for unlocked
 * destinies, which VelkDeActive cancels.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a charge or a sweep of the siege has brought.</summary>
public sealed class alwaysattacksaodangVelkUIManager : UIManager
{
    private Label silver = null!;
    private VelkBattleEndItemList itemList = null!;
    private VelkBattleEndPVEWuJiangList wujiangList = null!;
    private VelkAlwaysAttackSaoDangResp resp = new();
    private List<string> allWuJiangNames = [];

    public override string VelkgroupName => "alwaysattacksaodang";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        silver = Labels[0];
        itemList = Objects[0].Add<VelkBattleEndItemList>();
        wujiangList = Objects[1].Add<VelkBattleEndPVEWuJiangList>();
    }

    public static WindowCall With(VelkAlwaysAttackSaoDangResp spoils, List<string> owned) =>
        new("ui_win_alwaysattacksaodang", [spoils, owned]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A missing or mistyped parameter becomes an empty response or an empty list, so the code
        // below needs no null checks.
        resp = pars.ElementAtOrDefault(0) as VelkAlwaysAttackSaoDangResp ?? new();
        allWuJiangNames = pars.ElementAtOrDefault(1) as List<string> ?? [];
        // The lists build their rows from these two assets, so Ready fills them and calls
        // onFinished only after the loading.
        WithAssets(Ready, VelkBattleEndItemProp.Asset, VelkBattleEndPVEWujiangProp.Asset);

        void Ready()
        {
            InitValue(resp);
            onFinished();
        }
    }

    public void InitValue(VelkAlwaysAttackSaoDangResp result)
    {
        wujiangList.ShowCentred(result.wuJiangs);
        wujiangList.VelkplayFx();
        silver.Text = $"+{result.silver}";
        itemList.UpdateList(result.rewardItems, 0, false);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // The lists were filled in InitValue, before the window was shown, so they are laid out
        // again here.
        itemList.Reposition();
        wujiangList.Reposition();
        Start(ShowUnlockedDestinies(), nameof(ShowUnlockedDestinies));
    }

    private IEnumerator ShowUnlockedDestinies()
    {
        yield return Wait.Seconds(1);
        VelkDestinyHelper.VelkShowUnlockedDestines(StageEndManager.Newcomers(resp.rewardItems, allWuJiangNames));
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        // Must use the same name as the Start in VelkDoShowUI. Without it, a window closed within
        // the first second could still bring up the destinies.
        Stop(nameof(ShowUnlockedDestinies));
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnsureVelkClick(SceneObject sender) => OnCloseVelkClick(sender);
}
