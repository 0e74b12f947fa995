using Banners.Engine;

namespace Banners.Client;

/// <summary>The home of a side mode: the bar of all modes below, its music, its rules and its greeting.</summary>
public abstract class ModeScreen : UIManager
{
    protected SceneObject? ruleObj;

    /// <summary>Null for a screen without the bar.</summary>
    protected virtual VelkEHuoDongType? Tab => null;
    protected abstract VelkERuleType Rules { get; }
    protected virtual string Music => "music_main";

    private SceneObject BarParent => Object.GetBelow<Panel>().FirstOrDefault()?.Object ?? Object;

    public override void VelkInitOther() => resetTopWindow = true;

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        ShowBar();
        AudioManager.instance.PlayBg(Music, true, 2, 1);
    }

    /// <summary>Also after whatever puts a red dot out.</summary>
    protected void ShowBar()
    {
        if (Tab is { } tab)
            VelkHuoDongBottomView.VelkShow(BarParent, tab);
    }

    /// <summary>Greets the player on his first visit.</summary>
    protected void ShowHelp(VelkERuleDialogType type) => VelkRuleDialogView.ShowRuleDialogView(Object, type, null);

    /// <summary>The guide waits until the greeting has been read.</summary>
    public bool ShowHint(SceneObject? obj) =>
        !Object.Children.Any(child => child is { Name: "ui_win_ruledialog", ActiveSelf: true });

    public virtual void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, Rules, view => ruleObj = view);

    public void OnRulerVelkClick(SceneObject sender) => OnRuleVelkClick(sender);

    public void OnRuleCloseVelkClick(SceneObject sender) => VelkHideSceneObject(ruleObj);

    public virtual void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
