/*
 * Lets the player put two generals side by side, shows what an exchange would make of them, and
 * carries it out once he confirms. Bonuses and weapons are loaded first, because
 * GetWuJiangAttributeInfo counts them in. Pick notes the side, a click in the list fills it
 * through InitWuJiang, and as soon as both sides are filled Preview asks the server for the later
 * figures. OnInheritBtnVelkClick checks and confirms, OnConfirmBtnClick sends, and
 * StartChangeAttributes counts the figures over. While that runs, _isAttributeChanging blocks
 * picking and inheriting.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>Two generals exchange their training. May be opened with the left one.</summary>
public sealed class WuJiangInheritVelkUIManager : UIManager
{
    /// <summary>
    /// The rest is in seconds and belongs to the blocked time: picking and inheriting open again
    /// only when it is over.
    /// </summary>
    private const float TIME_CHANGING = 1,
        RestAfterChanging = 2;
    private static readonly Vector3 LEFT_POS = new(2, 0.7f, 0),
        RIGHT_POS = new(-2, 0.7f, 0);

    public SceneObject _selectWuJiangPanel = null!,
        _backPanel = null!,
        _scrollView = null!,
        costObj = null!;
    public Label _inheritCost = null!;
    public UI3DFX passing = null!;

    private Heir left = null!,
        right = null!;

    /// <summary>The side for which somebody is being picked.</summary>
    private Heir _from = null!;
    private WuJiangInheritList _wuJiangList = null!;
    private WuJiangDetailAddAttribute bonuses = new();
    /// <summary>
    /// Loaded with the bonuses and brought up to date by UpdateWeaponCache after an exchange. Both
    /// the figures and the forging check read it.
    /// </summary>
    private List<ExclusiveWeapon> exclusiveWeapons = [];
    private SceneObject? cfwCam,
        _ruleObj;
    /// <summary>
    /// True from the start of the count until the rest after it is over. OnDisable clears it when
    /// the count is cut off.
    /// </summary>
    private bool _isAttributeChanging;

    public override string VelkgroupName => "Inherit";

    private static string _inheritItemId => Limits.inheritItemId;
    private static List<int> _wuJiangInheritCostArr => Limits.wuJiangInheritCostArr;
    private static int Stones => Session.VelkGetPackageItemNum(_inheritItemId);

    /// <summary>
    /// A new array on each read, but of the same two Heir objects, so what a loop sets on them
    /// lasts.
    /// </summary>
    private Heir[] Sides => [left, right];

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        // The public fields start out as null, so this comes before _scrollView and costObj are
        // used below.
        TakeFields();
        left = Objects[0].Add<Heir>();
        left._3DPos = LEFT_POS;
        left.turn = -12;
        right = Objects[1].Add<Heir>();
        right._3DPos = RIGHT_POS;
        right.turn = 12;
        _wuJiangList = _scrollView.Add<WuJiangInheritList>();
        _wuJiangList.OnDetailVelkClick = OnWuJiangItemClick;
        _wuJiangList.IsChosen = IsChosen;
        // The cost depends on both generals, so it stays hidden until Preview runs.
        costObj.ActiveSelf = false;
    }

    public static WindowCall With(WuJiangBase general) => new("ui_win_WuJiangInherit", [general]);

    /// <summary>
    /// onFinished waits for the cell of the list and for both replies of LoadBonuses. Only then is
    /// the first general placed, as his figures need the bonuses. With no parameter, or one that is
    /// not a WuJiangBase, both sides stay empty.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(
            () =>
                LoadBonuses(() =>
                {
                    onFinished();
                    if (pars.FirstOrDefault() is WuJiangBase first)
                        InitWuJiang(left, first.name);
                }),
            WuJiangInheritList.Cell
        );

    public override void VelkDoEnable()
    {
        Utils.SetLayer(_backPanel, LayerManager.After3DUILayer);
        // Enabling again keeps a camera that still lives; after VelkDeActive has freed it, a new
        // one is made here.
        if (!cfwCam.IsAlive())
            cfwCam = StageCamera.Make("cfwWuJiangDetailCam", new(0, 2.1f, 7), StageCamera.Frontal, fieldOfView: 35).Object;
    }

    public override void VelkDeActive()
    {
        Utils.Free(cfwCam);
        VelkUI3DHelper.instance.RecycleAll();
    }

    /// <summary>
    /// Bonuses may have changed too, so they are fetched before the generals. Empty sides are
    /// skipped, as there is no general to ask for. With both sides filled, each of the two replies
    /// leads to a Preview.
    /// </summary>
    public override void VelkAfterReloadValue() =>
        LoadBonuses(() =>
        {
            foreach (var side in Sides.Where(static side => side.Name != ""))
                InitWuJiang(side, side.Name);
        });

    // A count that is cut off has its end all the same.
    protected override void OnDisable()
    {
        if (!_isAttributeChanging)
            return;
        _isAttributeChanging = false;
        foreach (var side in Sides)
        {
            // The later figures become the starting ones as well, and part 1 is the end of the
            // count, so nothing is left halfway.
            side.before = side.later;
            side.Count(1);
        }
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, _ruleObj, VelkERuleType.WuJiangInherit, view => _ruleObj = view);

    public void OnRuleCloseVelkClick(SceneObject sender) => VelkHideSceneObject(_ruleObj);

    /// <summary>
    /// The second request goes out from the reply to the first, so when then runs, bonuses and
    /// exclusiveWeapons are both set.
    /// </summary>
    private void LoadBonuses(Action then) =>
        Session.GetWujiangAttrInfo(loaded =>
        {
            bonuses = loaded;
            Session.ExclusiveWeaponsAttributeResp(weapons =>
            {
                exclusiveWeapons = weapons.exclusiveWeapons;
                then();
            });
        });

    /// <param name="weapons">Those of a reply go before the ones that were loaded.</param>
    private WuJiangAttribute GetWuJiangAttributeInfo(VelkWuJiang general, List<ExclusiveWeapon> weapons) =>
        WuJiangAttribute.Of(
            general,
            AttributeTotals.Of(general, bonuses.zlzyAttribute, bonuses.yybgAddAtrributte, [.. weapons, .. exclusiveWeapons])
        );

    // Choosing

    public void OnLeftAddBtnVelkClick(SceneObject sender) => Pick(left);

    public void OnLeftWuJiangBtnVelkClick(SceneObject sender) => Pick(left);

    public void OnRightAddBtnVelkClick(SceneObject sender) => Pick(right);

    public void OnRightWuJiangBtnVelkClick(SceneObject sender) => Pick(right);

    public void OnSelectedPanelCloseBtnVelkClick(SceneObject sender) => _selectWuJiangPanel.ActiveSelf = false;

    public void OnSelectedPanelShadeVelkClick(SceneObject sender) => _selectWuJiangPanel.ActiveSelf = false;

    /// <summary>
    /// Shared by the list, the click on one of its cells and CheckIsExistWuJiangNull, so a change
    /// here reaches all three.
    /// </summary>
    private bool IsChosen(string name) => name == left.Name || name == right.Name;

    private void Pick(Heir side)
    {
        // The running count still works on both sides, so neither may get another general now.
        if (_isAttributeChanging)
            return;
        // Kept until a cell is clicked, since the list itself does not know which side it is
        // choosing for.
        _from = side;
        _selectWuJiangPanel.ActiveSelf = true;
        _wuJiangList.UpdateList(Session.VelkGetAllWuJiangs(), 0, false);
        _wuJiangList.Reposition();
    }

    private void OnWuJiangItemClick(WuJiangBase general)
    {
        // Refuses a general who stands on either side, even on the one being picked for. The panel
        // then stays open for another choice.
        if (!Demand(!IsChosen(general.name), "inherit_chosen_already"))
            return;
        _selectWuJiangPanel.ActiveSelf = false;
        InitWuJiang(_from, general.name);
    }

    /// <summary>
    /// The detail arrives later by callback. The first general to arrive finds the other side empty
    /// and stops there; the second one starts the preview.
    /// </summary>
    private void InitWuJiang(Heir side, string name) =>
        Session.VelkLoadWuJiangDetail(
            name,
            general =>
            {
                side.Take(general, GetWuJiangAttributeInfo(general, []));
                if (!CheckIsExistWuJiangNull())
                    Preview();
            },
            null
        );

    /// <summary>
    /// Asks what the exchange would give without carrying it out. If the reply fails, the figures
    /// and the display of changes stay as they were. Both later values are set before either side
    /// shows its changes.
    /// </summary>
    private void Preview()
    {
        costObj.ActiveSelf = true;
        LoadConfirmPanelInfo();
        WuJiangInheritReq request = new() { leftWuJiangName = left.Name, rightWuJiangName = right.Name };
        Session.Send(
            "WuJiangInheritInfo",
            request,
            (WuJiangInheritResp reply) =>
            {
                if (!reply.success)
                    return;
                TakeLater(reply);
                left.ShowChanges();
                right.ShowChanges();
            }
        );
    }

    /// <summary>
    /// Call it only after success has been checked, because both generals of the reply are taken to
    /// be there. The preview and the real exchange share it.
    /// </summary>
    private void TakeLater(WuJiangInheritResp reply)
    {
        left.later = GetWuJiangAttributeInfo(reply.leftWuJiang!, reply.exclusiveWeaponsInfo);
        right.later = GetWuJiangAttributeInfo(reply.rightWuJiang!, reply.exclusiveWeaponsInfo);
    }

    // Inheriting

    public bool CheckIsExistWuJiangNull() => IsChosen("");

    public bool CheckIsExistWuJiangForging() => GetForgeRestTime(left.Name) || GetForgeRestTime(right.Name);

    public bool CheckIsInheritItemEnough() => Stones >= GetWuJiangInheritCost();

    /// <summary>
    /// The higher break level of the two picks the entry: levels 2 and 5 read entry 5 of the list.
    /// A side without a summary counts as level 0, and a level past the end of the list costs 0.
    /// </summary>
    public int GetWuJiangInheritCost() =>
        CheckIsExistWuJiangNull()
            ? 0
            : _wuJiangInheritCostArr.ElementAtOrDefault(Sides.Max(static side => side.Summary?.breakLevel ?? 0));

    /// <summary>
    /// Answers yes or no in spite of its name. Both the state and a remaining time above 0 are
    /// needed; a general without a weapon in the list gives false.
    /// </summary>
    private bool GetForgeRestTime(string general) =>
        exclusiveWeapons.Find(weapon => weapon.wuJiangName == general)
            is { weaponState: ExclusiveWeaponState.InForging, forgeRestTime: > 0 };

    /// <summary>
    /// Owned before needed, as in 4/10. It is also handed to the buying window as a callback, so
    /// the text follows a purchase.
    /// </summary>
    private void LoadConfirmPanelInfo() => _inheritCost.Text = $"{Stones}/{GetWuJiangInheritCost()}";

    /// <summary>
    /// Asks for just what is lacking: with a cost of 10 and 4 in the bag, 6.
    /// </summary>
    public void OnBuyBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            buyConsumeGoodVelkUIManager.With(LoadConfirmPanelInfo, _inheritItemId, GetWuJiangInheritCost() - Stones),
            true,
            null
        );

    public void OnInheritBtnVelkClick(SceneObject sender)
    {
        // The checks stop at the first that fails, so the player gets one message at a time. The
        // empty side comes first, as the forging check looks weapons up by the names of both.
        if (
            _isAttributeChanging
            || !Demand(!CheckIsExistWuJiangNull(), "wujiangInhert_isNotSelcect")
            || !Demand(!CheckIsExistWuJiangForging(), "wujiangInhert_isForging")
        )
            return;
        // With too few items nothing is sent to exchange; the player is offered the purchase
        // instead.
        if (CheckIsInheritItemEnough())
            ConfirmLoss(Local("wujiangInhert_tips", GetWuJiangInheritCost()), OnConfirmBtnClick);
        else
            Confirm(Local("wujiangInhert_costNotEnough"), () => OnBuyBtnVelkClick(sender));
    }

    private void OnConfirmBtnClick() =>
        Session.SendInheritReq(
            left.Name,
            right.Name,
            reply =>
            {
                // A refused exchange ends here, before cache, figures or cost are touched.
                if (!Demand(reply.success, "wujiangInhert_inhertFail"))
                    return;
                Hint(Local("wujiangInhert_inhertsuc"));
                // Later previews and forging checks read this cache, so it takes the changed
                // weapons before anything else is worked out.
                UpdateWeaponCache(reply.exclusiveWeaponsInfo);
                // The count below runs towards these figures, so they must be in place before
                // StartChangeAttributes.
                TakeLater(reply);
                LoadConfirmPanelInfo();
                foreach (var side in Sides)
                {
                    mainVelkUIManager.refreshWuJiang(side.Name);
                    side.HideChanges();
                    side.ShowName();
                }
                this.Perform(StartChangeAttributes());
            }
        );

    /// <summary>
    /// Matched by the general's name and copied into the entry already held. A weapon whose general
    /// has no entry is passed over, not added.
    /// </summary>
    private void UpdateWeaponCache(List<ExclusiveWeapon> changed)
    {
        foreach (var weapon in changed)
            exclusiveWeapons.Find(held => held.wuJiangName == weapon.wuJiangName)?.CopyFrom(weapon);
    }

    /// <summary>
    /// Blocks input, counts both sides over together, then fetches the generals anew and rests
    /// before input opens again.
    /// </summary>
    private IEnumerator StartChangeAttributes()
    {
        _isAttributeChanging = true;
        passing.Replay();
        AudioManager.instance.PlayUI(Flourishes.Success);
        yield return Flourishes.Over(TIME_CHANGING, part => Array.ForEach(Sides, side => side.Count(part)));
        // The figures are already known as later, so Take gets those and they are not computed a
        // second time.
        foreach (var side in Sides)
            Session.VelkLoadWuJiangDetail(side.Name, general => side.Take(general, side.later), null);
        yield return Wait.Seconds(RestAfterChanging);
        _isAttributeChanging = false;
    }
}
