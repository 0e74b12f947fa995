/*
 * Greets the player once per feature and remembers that in the local player data.
 * ShowRuleDialogView either calls back at once or opens the dialog, whose Show fills in the texts
 * and keeps the callback until Hide runs it.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Each number is both the row key in the table and part of the saved flag, so inserting or
/// reordering names would change texts and mix up what players have already seen.
/// </summary>
public enum VelkERuleDialogType
{
    GCBZ = 1,
    MoWang,
    HuBao,
    HengSao,
    QunXiong,
    TongTian,
    WangZhe,
    XianRen,
    PVE_GongCheng,
    PVE_ShouCheng,
    Explore,
    GGZJ,
}

public static class VelkRuleDialogTbl
{
    public const string table = "RuleDialog",
        type = "type",
        title = "title",
        content = "content",
        audio = "audio";
}

/// <summary>Greets a player who opens a feature for the first time.</summary>
public sealed class VelkRuleDialogView : CachedBehaviour
{
    private const string Asset = "ui_win_ruledialog",
        Group = "RuleDialog";

    private Action? OnFinished;

    /// <param name="onFinished">Runs once the player has closed it, or at once when he has seen it before.</param>
    public static void ShowRuleDialogView(SceneObject parent, VelkERuleDialogType RuleDialogType, Action? onFinished)
    {
        // True, also the default, means not yet greeted: the first visit to MoWang finds no
        // RuleDialog_2 and opens the dialog.
        string key = $"RuleDialog_{(int)RuleDialogType}";
        if (!LocalPlayerData.GetBool(key, true))
        {
            onFinished?.Invoke();
            return;
        }
        SubView.Open<VelkRuleDialogView>(
            parent,
            Group,
            Asset,
            view =>
            {
                view.Show(RuleDialogType, onFinished);
                // Saved only after the dialog is filled, so a load that never arrives leaves the
                // greeting for next time.
                LocalPlayerData.SetBool(key, false);
            }
        );
    }

    public void Show(VelkERuleDialogType type, Action? onFinished)
    {
        string key = ((int)type).ToString();
        Labels[0].Text = ResTableFullNameWrapper.GetItem(VelkRuleDialogTbl.table, key, VelkRuleDialogTbl.title);
        Labels[1].Text = $"[e2c9b7]{ResTableFullNameWrapper.GetItem(VelkRuleDialogTbl.table, key, VelkRuleDialogTbl.content)}[-]";
        MarkChangedHelper.ResetAnchor(Object);
        Panels[0].Depth = SubView.DepthOf(Object) + 3;
        Clicks[0].onClick = Clicks[1].onClick = OnCloseBtnVelkClick;
        OnFinished = onFinished;
    }

    public void Hide()
    {
        Object.ActiveSelf = false;
        if (OnFinished is not { } finished)
            return;
        // Cleared before the call, so that a callback which leads back to Hide can't run it twice.
        OnFinished = null;
        finished();
        Object.Destroy();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => Hide();

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);
}
