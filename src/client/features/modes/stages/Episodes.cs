/*
 * Shows one general's chain of stages as rows, and a single stage in a detail window. The list
 * makes a cell for each stage; the cell works out whether its stage can be fought or swept and
 * hands the result to a generic base row, which the event's rows share. The detail window gets
 * general, stage, team and callback as an array packed by its own window call, and unpacks them by
 * position before it draws. Its attempts, stamina and stars are read from the stage record on each
 * request, so they follow changes to that record.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkLieZhuanXiaoGuanList : VelkListBase<VelkLieZhuanXiaoGuan>
{
    public const string Cell = "ui_item_liezhuanxiaoguan";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLieZhuanGuanQiaItem);
}

/// <summary>A line of a chain of stages: its attempts or what locks it, and the buttons to fight and to sweep.</summary>
public abstract class ChainLink<TStage> : VelkListItemBase<TStage>
{
    protected Sprite icon = null!;
    protected Label title = null!,
        btnTitle = null!,
        unlockLevel = null!,
        leaveCount = null!,
        totalCount = null!;
    protected SceneObject tiaozhanBtn = null!,
        saodangBtn = null!,
        countRoot = null!;

    /// <summary>
    /// Parts are fetched by position. Objects 0 to 2 are taken here, so a derived row with parts of
    /// its own calls this first and goes on from 3.
    /// </summary>
    protected override void Wake()
    {
        icon = Sprites[0];
        title = Labels[0];
        btnTitle = Labels[1];
        unlockLevel = Labels[2];
        leaveCount = Labels[3];
        totalCount = Labels[4];
        tiaozhanBtn = Objects[0];
        saodangBtn = Objects[1];
        countRoot = Objects[2];
        onBtnVelkClick = Clicks[0];
        onDetailVelkClick = Clicks[1];
    }

    /// <param name="locked">Why it cannot be fought; null while it can.</param>
    protected void ShowAttempts(string? locked, int left, int total)
    {
        // The count and the reason exclude each other: a null reason shows the count, any other
        // text hides it. The numbers are written either way.
        countRoot.ActiveSelf = locked == null;
        unlockLevel.Object.ActiveSelf = locked != null;
        unlockLevel.Text = locked ?? "";
        leaveCount.Text = $"{left}";
        totalCount.Text = $"{total}";
    }

    protected void Offer(bool fight, bool sweep)
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(tiaozhanBtn, fight, forceEnabled: false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(saodangBtn, sweep, forceEnabled: false);
    }

    protected static string LevelText(int level) => Local("unlockLevel", level);
}

public sealed class VelkLieZhuanGuanQiaItem : ChainLink<VelkLieZhuanXiaoGuan>
{
    private SceneObject star1 = null!,
        star2 = null!,
        star3 = null!;

    /// <summary>The episode before it has been won, or there is none.</summary>
    public static bool IsReached(VelkLieZhuanXiaoGuan stage) =>
        Session.VelkFindLieZhuanXiaoGuan(stage.wuJiang, stage.xiaoguanId - 1) is not { isPassed: false };

    protected override void Wake()
    {
        base.Wake();
        star1 = Objects[3];
        star2 = Objects[4];
        star3 = Objects[5];
    }

    protected override void VelkDoBindValue(VelkLieZhuanXiaoGuan stage)
    {
        bool hasLevel = Player.Level >= stage.unlockLevel,
            isReached = IsReached(stage);
        bool open = hasLevel && isReached;
        bool hasAttempts = stage.leaveCount > 0;
        icon.Name = BiographyTable.Episode(stage.wuJiang, stage.xiaoguanId, "logo") + (open ? "" : "_grey");
        title.Text = BiographyTable.Episode(stage.wuJiang, stage.xiaoguanId, "name");
        string level = LevelText(stage.unlockLevel);
        // Names just what is missing. With the stage before won, only the level can be lacking;
        // with the level reached, only that win; with neither, one text tells both. When both are
        // met the value is the level text, but it is dropped because null is passed on.
        string locked =
            isReached ? level
            : hasLevel ? Local("liezhuanxiaoguanlocked")
            : Local("liezhuan_afterPrevious", level);
        ShowAttempts(open ? null : locked, stage.leaveCount, stage.totalCount);
        // The button offers a reset only on an open stage with no attempts left; a locked one
        // keeps the fight text even at zero.
        btnTitle.Text = open && !hasAttempts ? Local("reset") : Local("tiaozhan");
        // With no attempts left, an open stage keeps its button lit as long as the offer for more
        // is open. Sweeping can't be paid for that way: it needs an attempt in hand and 3 stars,
        // so 2 stars leave it off.
        Offer(
            fight: open && (hasAttempts || AttemptOffer.For(stage.wuJiang, stage).IsOpen),
            sweep: hasLevel && hasAttempts && stage.star > 2
        );
        // Stars count only once the stage is won. A won stage with 2 lights the first two; one not
        // won lights none.
        int stars = stage.isPassed ? stage.star : 0;
        star1.ActiveSelf = stars >= 1;
        star2.ActiveSelf = stars >= 2;
        star3.ActiveSelf = stars >= 3;
    }
}

public sealed class liezhuanxiaoguandetailVelkUIManager : StaminaStageDetail
{
    private string wuJiangName = "";

    /// <summary>The session's own record: replies change it in place.</summary>
    private VelkLieZhuanXiaoGuan xiaoguanData = new();

    public override string VelkgroupName => "LieZhuanXiaoGuanDetail";
    protected override int Stamina => xiaoguanData.power;
    protected override int Stars => xiaoguanData.isPassed ? xiaoguanData.star : 0;
    protected override (int Left, int Total) Attempts => (xiaoguanData.leaveCount, xiaoguanData.totalCount);
    private protected override AttemptOffer Offer => AttemptOffer.For(wuJiangName, xiaoguanData);
    protected override WindowCall SweepWindow => saodangVelkUIManager.With(xiaoguanData, VelkChangeValue, wuJiangName);

    public static WindowCall With(string general, VelkLieZhuanXiaoGuan stage, VelkFormation team, Action onUpdate) =>
        new("ui_win_liezhuanxiaoguandetail", [general, stage, team, onUpdate]);

    /// <summary>
    /// The positions must match those in With. A wrong type in the first three throws at the cast,
    /// while in the fourth it just leaves no callback.
    /// </summary>
    protected override void TakeStage(object?[] pars)
    {
        wuJiangName = (string)pars[0]!;
        xiaoguanData = (VelkLieZhuanXiaoGuan)pars[1]!;
        formation = (VelkFormation)pars[2]!;
        onUpdate = pars[3] as Action;
    }

    public override void VelkLoadValue() => LoadValue(wuJiangName, xiaoguanData, formation);

    public void LoadValue(string general, VelkLieZhuanXiaoGuan stage, VelkFormation team)
    {
        base.VelkLoadValue();
        string story = Local("LieZhuanXX", ActorTable.Fact(general, "title"));
        daguanName.Text = Local("bracketedThen", story, BiographyTable.Episode(general, stage.xiaoguanId, "name"));
        ShowPlace(BiographyTable.Episode(general, stage.xiaoguanId, "place"));
        ShowPower(team);
        itemList.Show(stage.dropItems);
        wuJiangs.Show(team.wuJiangs);
        VelkInitWiseSkillData(team.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.Liezhuan);
    }
}
