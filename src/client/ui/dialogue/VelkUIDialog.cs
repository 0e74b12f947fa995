using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Plays the story's dialogues over any screen or fight: one line at a time, with the speaker beside it. Each one is played once
/// for a player.
/// </summary>
public sealed partial class VelkUIDialog : SingletonBehaviour<VelkUIDialog>
{
    private const string Player = "player";
    private const float TextBelowName = 95,
        TextAlone = 102;
    private const int Depth = 22;

    private SceneObject self = null!,
        enemy = null!,
        me = null!,
        self3DRoot = null!,
        enemy3DRoot = null!,
        background = null!;
    private Label selfText = null!,
        enemyText = null!,
        meText = null!,
        selfName = null!,
        enemyName = null!,
        meName = null!;
    private UI3DFX meFx = null!,
        selfFx = null!,
        enemyFx = null!;

    private VelkTalkItem[] talkItems = [];
    private int index;
    private bool isFinished = true;

    /// <summary>What a tap does: true for a button that skips the rest.</summary>
    private Action<bool>? clickBack;

    public bool isDialoging => !isFinished;

    protected override void Wake()
    {
        base.Wake();
        (selfText, enemyText, meText) = (Labels[0], Labels[1], Labels[2]);
        (selfName, enemyName, meName) = (Labels[3], Labels[4], Labels[5]);
        (self, enemy, me) = (Objects[0], Objects[1], Objects[2]);
        (self3DRoot, enemy3DRoot, background) = (Objects[3], Objects[4], Objects[5]);
        (meFx, selfFx, enemyFx) = (Effects[0], Effects[1], Effects[2]);
        Clicks[0].onClick = OnScreenVelkClick;
        for (int i = 1; i < 4; i++)
            Clicks[i].onClick = OnSkipVelkClick;
        // Windows are scaled flat; who stands here is not.
        foreach (var root in new[] { self3DRoot, enemy3DRoot })
            root.LocalScale = new(root.LocalScale.X);
        Hide();
    }

    protected override void OnDestroy()
    {
        if (ObjectCache.instance.IsAlive())
            DestroyResource();
    }

    /// <summary>Plays a dialogue that this player has not seen yet.</summary>
    /// <param name="key">A stage, or another name that the tables know.</param>
    /// <param name="initDebate">Runs before the first line.</param>
    /// <param name="onFinished">Runs in any case.</param>
    /// <param name="playerWuJiang">The general who speaks for the player.</param>
    /// <param name="redialog">Also when he has seen it.</param>
    public void Debate(string key, Action? initDebate, Action? onFinished, string playerWuJiang, bool redialog)
    {
        var lines = DialogManager.instance.CheckDebateContent(key);
        if (lines.Length == 0 || !redialog && LocalPlayerData.GetBool(key))
        {
            onFinished?.Invoke();
            return;
        }
        // Copies, since another general may speak for the player next time.
        if (!string.IsNullOrEmpty(playerWuJiang))
            lines =
            [
                .. lines.Select(l =>
                    l.VelkTalker.Equals(Player, StringComparison.OrdinalIgnoreCase)
                        ? new(l.VelkID, l.VelkDType, playerWuJiang, l.VelkContent)
                        : l
                ),
            ];
        initDebate?.Invoke();
        Debate(
            lines,
            () =>
            {
                LocalPlayerData.SetBool(key, true);
                onFinished?.Invoke();
            }
        );
    }

    public void Debate(VelkTalkItem[] items, Action? onFinished)
    {
        if (items.Length == 0)
            return;
        LoadCachedResource(() => Talk(items, onFinished), [.. items.Select(i => i.VelkTalker).Where(t => t != "").Distinct()]);
    }

    /// <summary>Ignored while another dialogue runs.</summary>
    public void Talk(VelkTalkItem[] items, Action? onFinished)
    {
        if (isDialoging)
            return;
        (talkItems, index, isFinished) = (items, 0, false);
        Start(Run());

        // Once a frame, also while a fight stands still.
        IEnumerator Run()
        {
            InitCamera();
            // What somebody was just saying behind it would be a second voice.
            SysDelegate.clearHudText?.Invoke();
            for (int lastIndex = -1; !isFinished; )
            {
                if (index != lastIndex && index < talkItems.Length)
                {
                    var line = talkItems[lastIndex = index];
                    DoShow(line.VelkTalker, line.VelkDType, line.VelkContent);
                    clickBack = Advance;
                }
                yield return null;
            }
            Hide();
            DestroyResource();
            onFinished?.Invoke();
        }
    }

    private void OnScreenVelkClick(SceneObject sender) => clickBack?.Invoke(false);

    private void OnSkipVelkClick(SceneObject sender) => clickBack?.Invoke(true);

    private void Advance(bool isSkip)
    {
        if (isSkip || ++index >= talkItems.Length)
            isFinished = true;
    }

    public void Hide()
    {
        foreach (var model in gameObjs.Values)
            Utils.SetActiveSelf(model, false);
        foreach (var child in Object.Children)
            child.ActiveSelf = false;
    }

    private void DoShow(string talker, VelkDialogType type, string content)
    {
        int depth = UIController.instance.CalcDepthOffset() + Depth;
        foreach (var panel in Object.GetBelow<Panel>())
            panel.Depth = depth;
        string name = HasMode(talker) ? ResTableFullNameWrapper.GetItem("actor", talker, "title") : talker;
        bool alone = type is VelkDialogType.Me or VelkDialogType.NoPerson;
        var (text, title, effect) =
            alone ? (meText, meName, meFx)
            : type == VelkDialogType.enemy ? (enemyText, enemyName, enemyFx)
            : (selfText, selfName, selfFx);
        if (type == VelkDialogType.Me && name == "")
            name = Session.VelkPlayerInfo.nickName;
        foreach (var other in new[] { meFx, selfFx, enemyFx })
            if (other == effect)
                other.Play();
            else
                other.Stop();
        (self.ActiveSelf, enemy.ActiveSelf, me.ActiveSelf) = (effect == selfFx, effect == enemyFx, alone);
        background.LocalAngles = new(0, effect == selfFx ? 180 : 0, 0);
        (title.Text, text.Text) = (name, content);
        if (alone)
        {
            meName.Object.Parent!.ActiveSelf = type == VelkDialogType.Me;
            meText.Object.LocalPosition = meText.Object.LocalPosition with
            {
                Y = type == VelkDialogType.Me ? TextBelowName : TextAlone,
            };
        }
        foreach (var child in Object.Children)
            child.ActiveSelf = true;
        Place(talker, type);
    }
}
