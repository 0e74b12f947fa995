using Banners.Engine;

namespace Banners.Client;

/// <summary>A mode whose chapters are painted cards. An open one leads to its stages; a locked one tells what waits there.</summary>
public abstract class ChapterScreen : ModeScreen
{
    public static readonly Color LockedTint = Color.FromBytes(200, 200, 200);

    protected SceneObject rulePanel = null!;
    protected Label desp = null!;
    protected VelkDropItemList itemList = null!;
    protected VelkRecommendWuJiangView recommendWuJiangView = null!;

    /// <summary>Row of the recommended generals.</summary>
    protected abstract string ModeKey { get; }
    protected abstract VelkERuleDialogType Help { get; }

    /// <summary>Draws the cards from what the session holds.</summary>
    protected abstract void VelkLoadDaguans();

    public override void VelkDoActive() => BattleCamera.instance.Close();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        WithAssets(Ready, VelkDropItemList.Cell);

        void Ready()
        {
            rulePanel.ActiveSelf = false;
            VelkLoadDaguans();
            recommendWuJiangView.VelkBindValue(ModeKey);
            onFinished();
            ShowHelp(Help);
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // Sweeps in the windows above have used attempts.
        VelkLoadDaguans();
    }

    // The screen's own painting would cover the city.
    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    public override void VelkAfterReloadValue() => VelkLoadDaguans();

    public override void VelkdoHide() => VelkUI3DHelper.instance.RecycleAll();

    public override void VelkDeActive() => VelkUI3DHelper.instance.RecycleAll();

    /// <param name="place">A painting of where it is fought.</param>
    /// <param name="opens">When it can be entered.</param>
    protected void Preview(string place, string title, string about, string opens, IEnumerable<string> drops)
    {
        rulePanel.ActiveSelf = true;
        Field<Sprite>("view").Name = place;
        Field<Label>("previewTitle").Text = title;
        Field<Label>("previewOpens").Text = opens;
        desp.Text = about;
        itemList.Show(VelkDropItemList.Kinds(drops));
        itemList.Reposition();
        foreach (var drop in itemList.Object.GetBelow<VelkDropItem>())
            drop.Object.ActiveSelf = !drop.isNull;
        MarkChangedHelper.Reshow(rulePanel);
    }

    /// <summary>The line at the foot of a card.</summary>
    public static string Standing(bool locked, string lockedKey, int left, int total) =>
        locked ? Local(lockedKey) : Local("stages_attempts", left, total);

    public void OnRulerStretchVelkClick(SceneObject sender) => rulePanel.ActiveSelf = false;

    public void OnRulerCloseBtnVelkClick(SceneObject sender) => rulePanel.ActiveSelf = false;
}
