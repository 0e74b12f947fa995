/*
 * Lists the war's fighters from both legions with their kills, survivors and expected rewards.
 * Opening the window asks the server with the legion's id, and the reply fills the list before the
 * window reports itself ready. The list names the prefab and the cell type, and a cell takes its
 * controls once and then copies one reward item into them. The legion is remembered so that the
 * same request can be repeated later.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Every fighter of both legions with his kills, his survivors and the medals that he has earned so far.</summary>
public sealed class legionWarSituationVelkUIManager : WarReport
{
    private VelkLegionInfo legionInfo = new();
    private List<VelkLegionWarRewardItem> rewards = [];
    private VelklegionwarSituationList situationList = null!;

    public override string VelkgroupName => "legionWarSituation";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        situationList = Objects[0].Add<VelklegionwarSituationList>();
    }

    public static WindowCall With(VelkLegionInfo legion) => new("ui_win_legionWarSituation", [legion]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A missing first argument, or one of another type, gives a blank legion info, so the
        // request then carries that object's default id.
        legionInfo = pars.FirstOrDefault() as VelkLegionInfo ?? new();
        WithAssets(
            () =>
                Ask("LegionWarReward", new VelkLegionWarReq { legionId = legionInfo.id }, (Action<VelkLegionWarRewardResp>)Open),
            VelklegionwarSituationList.Cell
        );

        void Open(VelkLegionWarRewardResp reply)
        {
            rewards = reply.items;
            VelkLoadValue();
            onFinished();
        }
    }

    /// <summary>
    /// Repeats the whole opening with the remembered legion, which brings fresh numbers from the
    /// server. The callback is empty because no opening waits for it.
    /// </summary>
    public override void AfterDealings() => VelkDoInitShow([legionInfo], static () => { });

    public void VelkLoadValue()
    {
        situationList.UpdateList(rewards, 0, false);
        Field<SceneObject>("nothing").ActiveSelf = rewards.Count == 0;
    }
}

public sealed class VelklegionwarSituationList : VelkListBase<VelkLegionWarRewardItem>
{
    public const string Cell = "ui_item_legionwarSituation";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelklegionwarSituationItem);
}

public sealed class VelklegionwarSituationItem : VelkListItemBase<VelkLegionWarRewardItem>
{
    private SceneObject isEnemyObj = null!;
    private Sprite icon = null!;
    private Label nameLbl = null!,
        killCountLbl = null!,
        AliveCountLbl = null!,
        rewardCountLbl = null!;

    protected override void Wake()
    {
        // The positions must match the order of the controls in the prefab; swapping two labels
        // there would exchange the numbers without an error.
        isEnemyObj = Objects[0];
        icon = Sprites[0];
        nameLbl = Labels[0];
        killCountLbl = Labels[1];
        AliveCountLbl = Labels[2];
        rewardCountLbl = Labels[3];
    }

    protected override void VelkDoBindValue(VelkLegionWarRewardItem val)
    {
        isEnemyObj.ActiveSelf = !val.isOurTeam;
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.headTexture);
        nameLbl.Text = val.nickName;
        killCountLbl.Text = $"{val.killCount}";
        AliveCountLbl.Text = $"{val.aliveCount}";
        rewardCountLbl.Text = $"{val.expectedRewards}";
    }
}
