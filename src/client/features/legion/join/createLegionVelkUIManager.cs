/*
 * Collects a name, flag and motto and asks the server to found a legion with them. The price comes
 * in through With and is checked against the player's gold at the button. OncreatelegionVelkClick
 * lets a request through only after the name, the motto's length, the gold and a confirmation have
 * passed. Create sends it, and Created decides whether the window stays, goes back or leads into
 * the hall. flagName and the flag on the banner agree because both are set in Hoist.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Founding a legion: its name, flag and motto appear on the banner as they are chosen.</summary>
public sealed class createLegionVelkUIManager : LegionPopup
{
    private const string FirstFlag = "ui_skill_sunjian0";
    /// <summary>
    /// Bounds on a weight, not on a count of letters, and both are still allowed. FaultOf adds 2
    /// for a char with a code above 255 and 1 for another: "Ann" weighs 3 and is too short, while
    /// eight Chinese characters weigh 16 and just fit.
    /// </summary>
    private const int LightestName = 4,
        HeaviestName = 16;

    private Label gold = null!;
    private TextInput nameInput = null!,
        decInput = null!;
    private VelkLegionFlagList legionList = null!;
    private string flagName = FirstFlag;
    private int goldCount;
    private Action? updateAction;

    public override string VelkgroupName => "CreateLegion";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        gold = Labels[0];
        nameInput = Inputs[0];
        decInput = Inputs[1];
        nameInput.Changed += text => Field<Label>("legionName").Text = text;
        decInput.Changed += text => Field<Label>("motto").Text = text;
        legionList = Objects[0].Add<VelkLegionFlagList>();
        legionList.OnDetailVelkClick = OnSelectFlagVelkClick;
    }

    public static WindowCall With(int price, Action? onBought) => new("ui_win_createLegion", [price, onBought]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        goldCount = (int)pars[0]!;
        updateAction = pars.ElementAtOrDefault(1) as Action;
        gold.Text = $"{goldCount}";
        decInput.Text = Local("declaration_legion");
        Hoist(FirstFlag);
        WithAssets(Open, VelkLegionFlagList.Cell);

        void Open()
        {
            onFinished();
            legionList.UpdateList(VelkLegionFlag.All(), 0, false);
        }
    }

    public void OnSelectFlagVelkClick(VelkLegionFlag flag) => Hoist(flag.name);

    private void Hoist(string flag)
    {
        flagName = flag;
        VelkLegionFlag.Bind(Field<Sprite>("flag"), flag);
    }

    /// <summary>Key of what is wrong with a name; null for a good one.</summary>
    public static string? FaultOf(string name) =>
        name.Sum(letter => letter > 255 ? 2 : 1) switch
        {
            < LightestName => "warning_LegionNameTooShort",
            > HeaviestName => "warning_LegionNameTooLong",
            _ when name.Any(char.IsWhiteSpace) => "warning_LegionName_no_blank",
            // A bracket would begin a colour mark wherever the name is shown.
            _ when !VelkWordFilter.IsValid(name)
                    || name.Contains('[')
                    || Lettering.Shown(name) != name
                    || Lettering.IsOfGame(name) => "warning_legionName_invalid",
            _ when Lettering.MixesAlphabets(name) => "warning_name_mixed",
            _ => null,
        };

    public void OncreatelegionVelkClick(SceneObject sender)
    {
        // Each test runs only if the one before it passed, so one fault is dealt with at a time.
        // FaultOf also stops at its first match: "a b" weighs 3 and is called too short, not
        // blank.
        if (FaultOf(nameInput.Text) is { } fault)
            Tell(fault);
        else if (CheckLength(decInput.Text, LongestMotto) && CheckGold(goldCount, updateAction))
            ConfirmLoss(Local("Create_hint", goldCount), Create);
    }

    private void Create()
    {
        var request = new VelkCreateLegionReq
        {
            name = nameInput.Text,
            flag = flagName,
            decalaration = VelkWordFilter.FilterInvalid(decInput.Text),
        };
        Ask("CreateLegion", request, (VelkCreateLegionResp reply) => Created(request, reply));
    }

    private void Created(VelkCreateLegionReq request, VelkCreateLegionResp reply)
    {
        // A taken name is the one failure that keeps the window open, with the name emptied for
        // another try. Other failures give their hint and go back.
        if (reply.status == VelkCreateLegionStatus.status_sameName)
        {
            nameInput.Text = "";
            Tell("warning_samelegionName");
            return;
        }
        Hint(Local($"createLegionStatus_{reply.status}"));
        if (reply.status != VelkCreateLegionStatus.status_success)
        {
            BackTwice();
            return;
        }
        GenSDKHelper.instance.LogCreateGroupEvent(request.name, request.flag);
        Belong(reply.legionId);
        VelkReturnBack(Object, 2, EnterHall);

        void EnterHall()
        {
            // The reply's player values go in before the bar is redrawn and the restart is
            // broadcast.
            Player.CopyFrom(reply.playerInfo);
            TopBar.UpdateValue();
            MsgCenter.instance.Broadcast(VelkWorkMsg.Notify_RestartLegion, null);
        }
    }
}
