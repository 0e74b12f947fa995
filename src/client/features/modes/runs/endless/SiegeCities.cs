/*
 * Draws the cities of the siege, both as cells on the map and in a detail window, with texts,
 * icons and places read from the alwaysAttack table by city number. The map binds each cell
 * through VelkBindValue and calls VelkonDragRefresh as it moves, so that only a visible city under
 * siege burns. A click hands the city back to the map, which opens the detail window with With.
 * From there the player goes on to the line-up, which receives the fight callback passed along.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkAlwaysAttackTbl
{
    public const string tblName = "alwaysAttack",
        idKey = "id",
        titleKey = "title",
        despKey = "desp",
        iconKey = "icon",
        disabledIconKey = "disbleicon",
        posX = "x",
        posY = "y",
        idPre = "AlwaysAttack_";

    /// <summary>
    /// Rows are keyed by prefix and number, so city 3 is read from "AlwaysAttack_3".
    /// </summary>
    public static string Cell(int city, string column) => ResTableFullNameWrapper.GetItem(tblName, idPre + city, column);

    public static Vector3 PlaceOf(int city) =>
        new(
            ResTableFullNameWrapper.GetIntItem(tblName, idPre + city, posX),
            ResTableFullNameWrapper.GetIntItem(tblName, idPre + city, posY),
            0
        );
}

/// <summary>A city on the map: grey ahead of the army, burning under siege, and under the player's banner once taken.</summary>
public sealed class VelkAlwaysAttackDaGuanPropItem : CachedBehaviour
{
    public const string Cell = "ui_item_alwaysattackdaguan";
    private const float Margin = 15;

    private Sprite icon = null!;
    private Label title = null!;
    private OnClickWrapper onClick = null!;
    private SceneObject titleObj = null!;
    private UI3DFX fx = null!;
    private VelkAlwaysAttackDaGuanItem data = new();
    private Action<VelkAlwaysAttackDaGuanItem>? onClickEvent;
    private int currentDaguan = -1;

    /// <summary>
    /// When the whole siege is passed the current city counts as taken too, although its number is
    /// not below currentDaguan.
    /// </summary>
    private bool IsTaken => data.id < currentDaguan || Session.VelkAlwaysAttackInfo.status == EAlwaysAttackStatus.Passed;

    protected override void Wake()
    {
        icon = Sprites[0];
        title = Labels[0];
        onClick = Clicks[0];
        titleObj = Objects[0];
        fx = Effects[0];
    }

    public void VelkBindValue(VelkAlwaysAttackDaGuanItem city, Action<VelkAlwaysAttackDaGuanItem>? onClicked, int current)
    {
        data = city;
        onClickEvent = onClicked;
        currentDaguan = current;
        onClick.onClick = doOnClick;
        // The city under siege counts as reached. With current at 3, cities 0 to 3 are coloured
        // and can be clicked, while 4 is grey and disabled.
        bool isReached = city.id <= current;
        title.Text = VelkAlwaysAttackTbl.Cell(city.id, VelkAlwaysAttackTbl.titleKey);
        icon.Name = VelkAlwaysAttackTbl.Cell(
            city.id,
            isReached ? VelkAlwaysAttackTbl.iconKey : VelkAlwaysAttackTbl.disabledIconKey
        );
        VelkButtonHelper.VelkSetButtonEnabled(Object, isReached);
        titleObj.ActiveSelf = isReached;
        Field<SceneObject>("banner").ActiveSelf = IsTaken;
        // Comes last because it judges by the data and currentDaguan stored above.
        VelkonDragRefresh();
    }

    public void VelkonDragRefresh()
    {
        // The comparison with false lets a cell without a panel above it burn as well: the call
        // then gives null, which is not false. Shows is asked with a margin of 15 around the
        // effect's position.
        if (data.id == currentDaguan && !IsTaken && Object.GetAbove<Panel>()?.Shows(fx.Object.Position, Margin) != false)
            fx.Play();
        else
            fx.Stop();
    }

    public void doOnClick(SceneObject sender) => onClickEvent?.Invoke(data);
}

/// <summary>One city of the siege and what it yields.</summary>
public sealed class alwaysattackdaguandetailVelkUIManager : UIManager
{
    private Label title = null!,
        desp = null!,
        num = null!;
    private VelkDropItemList itemList = null!;
    private SceneObject fightBtn = null!;
    private int total = 10;
    private VelkAlwaysAttackDaGuanItem daguan = new();
    private bool canFight;
    private Action<object?[]>? onFight;

    public override string VelkgroupName => "AlwaysAttackDaGuanDetail";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        title = Labels[0];
        desp = Labels[1];
        num = Labels[2];
        itemList = Objects[0].Add<VelkDropItemList>();
        fightBtn = Objects[1];
    }

    /// <summary>
    /// The order of these four values is a contract with VelkDoInitShow, which casts them by
    /// position.
    /// </summary>
    public static WindowCall With(VelkAlwaysAttackDaGuanItem city, bool canFight, Action<object?[]> onFight, int total) =>
        new("ui_win_alwaysattackdaguandetail", [city, canFight, onFight, total]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        daguan = (VelkAlwaysAttackDaGuanItem)pars[0]!;
        canFight = (bool)pars[1]!;
        onFight = (Action<object?[]>?)pars[2];
        total = (int)pars[3]!;
        WithAssets(Ready, VelkDropItemList.Cell);

        void Ready()
        {
            LoadValue(daguan, canFight);
            onFinished();
        }
    }

    public void LoadValue(VelkAlwaysAttackDaGuanItem city, bool mayFight)
    {
        // City numbers start at 0 and the player counts from 1, so city 0 of 10 reads 1/10.
        num.Text = $"[ff5a00]{city.id + 1}[-][ffe5d2]/{total}[-]";
        title.Text = VelkAlwaysAttackTbl.Cell(city.id, VelkAlwaysAttackTbl.titleKey);
        desp.Text = VelkAlwaysAttackTbl.Cell(city.id, VelkAlwaysAttackTbl.despKey);
        Field<Sprite>("city").Name = VelkAlwaysAttackTbl.Cell(city.id, VelkAlwaysAttackTbl.iconKey);
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, mayFight, false);
        // Names are converted before duplicates are dropped, so two different bracketed lists that
        // stand for the same icon yield one entry. The ordinal order, descending, does not depend
        // on the player's language.
        var rewards = city.rewards.Select(reward => VelkAlwaysAttackDaGuanItem.ConvertDropItem(reward.name));
        itemList.Show(rewards.Distinct().OrderDescending(StringComparer.Ordinal));
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        itemList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    /// <summary>
    /// Two windows close for the fight, the line-up and this one. The map opens the line-up
    /// directly and passes 1.
    /// </summary>
    public void OnTiaoZhanVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, alwaysAttackformationVelkUIManager.With(onFight, 2), false, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
