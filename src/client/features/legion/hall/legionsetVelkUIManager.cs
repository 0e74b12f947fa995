/*
 * Lets a leader edit flag, motto, joining condition and needed level, and sends them all in one
 * request. The condition and level are edited in legionInfo itself, while the chosen flag lives in
 * flagName and the motto in the text input, so legionInfo still holds the server's values for
 * those two. On the sure button the newest legion is fetched first, Follow merges it with the
 * edits, and only then is the request built and sent. The opener's callback receives the legion
 * from a successful reply.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A leader changes flag and motto, and whom the legion takes. He works on a copy until the server has agreed.</summary>
public sealed class legionsetVelkUIManager : LegionPopup
{
    private TextInput decInput = null!;
    private Label legionName = null!,
        addCond = null!,
        needLevel = null!,
        declaration = null!;
    private SceneObject condLeftBtn = null!,
        condRightBtn = null!,
        levelCondLeftBtn = null!,
        levelCondRightBtn = null!,
        changeBtn = null!;
    private VelkLegionFlagList legionList = null!;

    private readonly VelkLegionInfo legionInfo = new();

    /// <summary>The same as the server last told it, without his changes.</summary>
    private readonly VelkLegionInfo known = new();
    private Action<VelkLegionInfo>? doUpdate;
    /// <summary>
    /// The flag now shown, which may differ from legionInfo.flag until the change is saved.
    /// </summary>
    private string flagName = "";
    /// <summary>
    /// Once true it stays so for this window, even if a setting is stepped back to where it began.
    /// </summary>
    private bool changed;

    private static int TopLevel => Session.VelkSysInfo.maxWuJiangLevel;

    public override string VelkgroupName => "LegionSet";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        decInput = Inputs[0];
        legionName = Labels[0];
        addCond = Labels[1];
        needLevel = Labels[2];
        declaration = Labels[3];
        condLeftBtn = Objects[0];
        condRightBtn = Objects[1];
        levelCondLeftBtn = Objects[2];
        levelCondRightBtn = Objects[3];
        changeBtn = Objects[4];
        legionList = Objects[5].Add<VelkLegionFlagList>();
    }

    public static WindowCall With(VelkLegionInfo legion, Action<VelkLegionInfo> onEdited) =>
        new("ui_win_legionset", [legion, onEdited]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        legionInfo.CopyFrom((VelkLegionInfo)pars[0]!);
        // Both copies start equal; Follow later tells the leader's own edits by where the shown
        // values differ from this one.
        known.CopyFrom(legionInfo);
        doUpdate = pars[1] as Action<VelkLegionInfo>;
        WithAssets(Open, VelkLegionFlagList.Cell);

        void Open()
        {
            legionList.UpdateList(VelkLegionFlag.All(), 0, false);
            // Must follow UpdateList, since Mark looks for the flag in the list's data. It also
            // runs before BindValue attaches the click handler.
            Mark(legionInfo.flag);
            BindValue();
            onFinished();
        }
    }

    private void Mark(string flag)
    {
        // A flag that is not on offer, or a list without data, leaves the selection as it was.
        if (legionList.VelkData?.FirstOrDefault(offered => offered.name == flag) is { } own)
            legionList.VelkCheckedValue = own;
    }

    /// <summary>What another leader has set since is shown here too, except where this one has begun to change it himself.</summary>
    public void Follow(VelkLegionInfo latest)
    {
        // All four merged values are worked out before the copies below overwrite the old ones
        // they are compared with.
        string flag = Newer(flagName, known.flag, latest.flag),
            motto = Newer(decInput.Text, known.declaration, latest.declaration);
        int cond = Newer(legionInfo.addLegionCond, known.addLegionCond, latest.addLegionCond),
            level = Newer(legionInfo.needLevel, known.needLevel, latest.needLevel);
        known.CopyFrom(latest);
        legionInfo.CopyFrom(latest);
        // The copy has just replaced these two with the server's values, so the merged ones are
        // put back.
        legionInfo.addLegionCond = cond;
        legionInfo.needLevel = level;
        BindCond();
        BindLevelCond();
        if (flag != flagName)
            Mark(flag);
        // By now legionInfo holds the latest motto, so a merged text taken from the server equals
        // it and OnInputChange would not count it as an edit.
        if (motto != decInput.Text)
            decInput.Text = motto;

        // With 3 shown, 3 known before and 5 now, the result is 5; with 4 shown it stays 4, as the
        // leader has moved it himself.
        static T Newer<T>(T shown, T before, T now) => Equals(shown, before) ? now : shown;
    }

    public void BindValue()
    {
        legionName.Text = legionInfo.name;
        Hoist(legionInfo.flag);
        declaration.Text = decInput.Text = legionInfo.declaration;
        // Attached after the text is filled in, so that the first filling is not taken for an
        // edit.
        decInput.Changed += OnInputChange;
        legionList.OnDetailVelkClick = OnSelectFlagVelkClick;
        BindCond();
        BindLevelCond();
        VelkButtonHelper.VelkSetButtonEnabledOrange(changeBtn, false, false);
    }

    private void Hoist(string flag)
    {
        flagName = flag;
        VelkLegionFlag.Bind(Field<Sprite>("flag"), flag);
    }

    public void BindCond()
    {
        // The conditions are compared as ordered numbers, from cond_verification up to
        // cond_nobody; the arrow that would lead past an end is hidden.
        condLeftBtn.ActiveSelf = legionInfo.addLegionCond > VelkAddLegionCond.cond_verification;
        condRightBtn.ActiveSelf = legionInfo.addLegionCond < VelkAddLegionCond.cond_nobody;
        addCond.Text = Local($"addLegionCond_{legionInfo.addLegionCond}");
    }

    public void BindLevelCond()
    {
        levelCondLeftBtn.ActiveSelf = legionInfo.needLevel > 1;
        levelCondRightBtn.ActiveSelf = legionInfo.needLevel < TopLevel;
        needLevel.Text = $"{legionInfo.needLevel}";
    }

    public void SetChanged()
    {
        changed = true;
        VelkButtonHelper.VelkSetButtonEnabledOrange(changeBtn, true, true);
    }

    public void OnCondLeftVelkClick(SceneObject sender) => StepCond(-1);

    public void OnCondRightVelkClick(SceneObject sender) => StepCond(1);

    public void OnLevelCondLeftVelkClick(SceneObject sender) => StepLevel(-1);

    public void OnLevelCondRightVelkClick(SceneObject sender) => StepLevel(1);

    private void StepCond(int by)
    {
        // The clamp keeps the value in range even if a click arrives at an end, but such a click
        // still counts as a change.
        legionInfo.addLegionCond = Math.Clamp(
            legionInfo.addLegionCond + by,
            VelkAddLegionCond.cond_verification,
            VelkAddLegionCond.cond_nobody
        );
        BindCond();
        SetChanged();
    }

    private void StepLevel(int by)
    {
        // Math.Clamp throws when its upper bound is below the lower, so TopLevel must be at least
        // 1.
        legionInfo.needLevel = Math.Clamp(legionInfo.needLevel + by, 1, TopLevel);
        BindLevelCond();
        SetChanged();
    }

    public void OnSelectFlagVelkClick(VelkLegionFlag flag)
    {
        Hoist(flag.name);
        // Picking the legion's present flag again shows it but does not by itself enable the
        // change button.
        if (flagName != legionInfo.flag)
            SetChanged();
    }

    public void OnInputChange(string text)
    {
        declaration.Text = text;
        // The preview follows each edit, yet an emptied input or the server's own motto does not
        // count as a change.
        if (text != "" && text != legionInfo.declaration)
            SetChanged();
    }

    public void OnSureBtnVelkClick(SceneObject sender)
    {
        // Without a change nothing is sent. The length is checked before the first request, so a
        // motto that fails costs no call to the server.
        if (!changed)
            Tell("Legion_noChange");
        else if (CheckLength(decInput.Text, LongestMotto))
            Ask("InitLegion", new ServerAccept(), (VelkInitLegionResp reply) => Save(reply.legionInfo?.legionInfo));
    }

    /// <summary>All settings travel together. So he is told of the newest first, lest he undo what another leader has just set.</summary>
    private void Save(VelkLegionInfo? latest)
    {
        // A reply without a legion skips the merge, and the settings go out as they are shown.
        if (latest != null)
            Follow(latest);
        Ask<LegionSetReq, LegionSetResp>("legionSet", Request(), Saved);
    }

    /// <summary>
    /// Built only after Follow has run. Flag and motto come from flagName and the input, because
    /// legionInfo holds the server's values for them.
    /// </summary>
    private LegionSetReq Request() =>
        new()
        {
            playerId = Player.playerId,
            armyId = legionInfo.id,
            flag = flagName,
            addCond = legionInfo.addLegionCond,
            needLevel = legionInfo.needLevel,
            declaration = VelkWordFilter.FilterInvalid(decInput.Text),
        };

    private void Saved(LegionSetResp reply)
    {
        if (reply.status == LegionSetStatus.status_success)
            VelkReturnBack(Object, () => doUpdate?.Invoke(reply.legion!));
        else
            Tell($"LegionSetStatus_{reply.status}", BackTwice);
    }
}
