/*
 * Lets the player pick a tech, a way to pay and a number of researches, and hands the request to a
 * TechDesk. Wake builds the desk from this page's widgets and wires the inputs;
 * VelkBindLegionTechValue then lays the data on the desk and draws. The chosen tech lives in the
 * desk, while legionResearchType and condNum live here. Choosing a tech or a way to pay leads to
 * Propose, which fits the count to Bound, and to VelkrefreshResearchBtnStatus. The desk calls back
 * through Answered, Settled and Celebrate.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The hall's page of techs. The player marks what he pays with and says how many researches to make.</summary>
public sealed class LegionTechDetailVelkUIManager : CachedBehaviour
{
    /// <summary>
    /// FirstFloat is the object at which the desk's expList cells begin, right after uptoObj at 6.
    /// NotChosen lies below the kinds, which have to be 0, 1 and 2 because Choose compares them
    /// with positions in Toggles.
    /// </summary>
    private const int FirstFloat = 7,
        NotChosen = -1;

    /// <summary>The count, while there is nothing to count.</summary>
    private const float Faded = 0.4f;

    private TechDesk desk = null!;
    private Label lingpaiNeedVal = null!,
        yuanbaoNeedVal = null!,
        gongxianNeedVal = null!,
        researchLabe = null!,
        needCount = null!,
        condNumLable = null!;
    private TextInput input = null!;
    private SceneObject gonaxianBtn = null!,
        yuanbaoBtn = null!,
        lingoaiBtn = null!,
        research = null!;
    private OnClickWrapper researchBtn = null!,
        addValBtn = null!,
        reduceValBtn = null!,
        upClose = null!;
    private Sprite needIcon = null!;
    private Toggle gongxiantoggle = null!,
        yuanbaotoggle = null!,
        lingpaitoggle = null!;
    private SkeletalAnimation skeleton = null!;

    private VelkLegionResearch gongxian = new(),
        yuanbao = new(),
        lingpai = new();
    private int condNum = 1,
        legionResearchType = NotChosen;

    /// <summary>In the order of their kinds.</summary>
    private Toggle[] Toggles => [gongxiantoggle, yuanbaotoggle, lingpaitoggle];

    /// <summary>The most researches of the chosen kind.</summary>
    private int Bound =>
        legionResearchType switch
        {
            VelkLegionResearchType.Contribution => gongxian.leaveCount,
            VelkLegionResearchType.Gold => yuanbao.leaveCount,
            VelkLegionResearchType.Token => LegionTechRecords.TokensHeld,
            _ => 0,
        };

    protected override void Wake()
    {
        desk = TakeDesk();
        desk.techList.OnDetailVelkClick = OnTechVelkClick;
        lingpaiNeedVal = Labels[13];
        yuanbaoNeedVal = Labels[14];
        gongxianNeedVal = Labels[15];
        researchLabe = Labels[16];
        needCount = Labels[17];
        needIcon = Sprites[3];
        gonaxianBtn = Objects[15];
        yuanbaoBtn = Objects[16];
        lingoaiBtn = Objects[17];
        research = Objects[18];
        // TakeDesk has already made the Celebrate callback, but that reads this field only when it
        // is called, so the later assignment still reaches it.
        skeleton = Child<SkeletalAnimation>("success/success/content/LevelUp/Uplog");

        input = Inputs[0];
        condNumLable = input.Label!;
        input.Changed += OnInputChang;
        researchBtn = Clicks[0];
        researchBtn.onClick = OnResearchVelkClick;
        addValBtn = Clicks[1];
        addValBtn.onClick = OnValueAddVelkClick;
        reduceValBtn = Clicks[2];
        reduceValBtn.onClick = OnValueReduceVelkClick;
        upClose = Clicks[3];
        upClose.onClick = ClosesSuccessClick;
        gongxiantoggle = Wire(gonaxianBtn, VelkLegionResearchType.Contribution, VelkOnGongxianResearchType);
        yuanbaotoggle = Wire(yuanbaoBtn, VelkLegionResearchType.Gold, VelkOnYuanbaoResearchType);
        lingpaitoggle = Wire(lingoaiBtn, VelkLegionResearchType.Token, VelkOnLingpaiResearchType);
    }

    private TechDesk TakeDesk() =>
        new(this)
        {
            techName = Labels[0],
            desc = Labels[1],
            exp = Labels[2],
            level = Labels[3],
            fromLevel = Labels[4],
            fromAddVal = Labels[5],
            toLevel = Labels[6],
            toAddVal = Labels[7],
            upfromLevel = Labels[8],
            upfromAddVal = Labels[9],
            uptoLevel = Labels[10],
            uptoAddVal = Labels[11],
            fightAdd = Labels[12],
            icon = Sprites[0],
            upIcon = Sprites[1],
            expIcon = Sprites[2],
            techList = Objects[0].Add<VelkLegionTechList>(),
            fromObj = Objects[1],
            toObj = Objects[2],
            maxLevel = Objects[3],
            success = Objects[4],
            upfromObj = Objects[5],
            uptoObj = Objects[6],
            expList = [.. CellsAt<VelkgetexpresultProp>(FirstFloat, TechDesk.Floats)],
            fightAddPanel = Objects[14],
            Answered = VelkrefreshResearchBtnStatus,
            Settled = VelkUpdateValue,
            Celebrate = () => skeleton.Play(),
        };

    /// <summary>Exactly one toggle is on: a touch on that one leaves it so.</summary>
    private Toggle Wire(SceneObject button, int kind, Action choose)
    {
        var toggle = button.Get<Toggle>()!;
        // Turning the active toggle off leaves legionResearchType as it was, so the last line puts
        // it back on. Turning on another runs its choose action, which changes the kind first, and
        // the last line then agrees with it.
        toggle.Changed += isOn =>
        {
            if (isOn && legionResearchType != kind)
                choose();
            toggle.Value = legionResearchType == kind;
        };
        return toggle;
    }

    public void VelkBindLegionTechValue(VelkLegionTechResp legionTech, VelkLegionInfo legionInfo)
    {
        desk.Lay(legionTech, legionInfo);
        VelkbindTechDetail();
        research.ActiveSelf = legionTech.techs.Count > 0;
        // Tokens are chosen only while nothing is; later calls keep the player's way to pay. It
        // comes after VelkbindTechDetail because the price is read from lingpai, which is filled
        // there.
        if (legionResearchType == NotChosen)
            VelkOnLingpaiResearchType();
    }

    public void OnTechVelkClick(VelkLegionTech tech)
    {
        desk.currentTech = tech;
        VelkbindTechDetail();
    }

    public void VelkbindTechDetail()
    {
        if (desk.currentTech is not { } tech)
            return;
        gongxian = tech.Way(VelkLegionResearchType.Contribution);
        yuanbao = tech.Way(VelkLegionResearchType.Gold);
        lingpai = tech.Way(VelkLegionResearchType.Token);
        desk.Draw(tech);
        lingpaiNeedVal.Text = $"[ffdf7f]{LegionTechRecords.TokensHeld}[-]";
        yuanbaoNeedVal.Text = LeftToday(yuanbao);
        gongxianNeedVal.Text = LeftToday(gongxian);
        Field<Label>("merit").Text = $"{Player.jt}";
        // Has to follow the three assignments above, since Bound reads them. With IsNews the
        // player's count is kept as far as the new Bound allows; otherwise the page proposes the
        // most possible.
        Propose(UIManager.IsNews ? condNum : Bound);
        VelkrefreshResearchBtnStatus();

        static string LeftToday(VelkLegionResearch way) => Local("legiontech_Totalvalue", way.leaveCount, way.totalCount);
    }

    public void VelkUpdateValue()
    {
        TopBar.UpdateValue();
        VelkbindTechDetail();
    }

    // ---- paying ----

    public void VelkOnGongxianResearchType() => Choose(VelkLegionResearchType.Contribution, "ui_com_gongxian", gongxian.needVal);

    public void VelkOnYuanbaoResearchType() => Choose(VelkLegionResearchType.Gold, "ui_main_yuanbao", yuanbao.needVal);

    public void VelkOnLingpaiResearchType() => Choose(VelkLegionResearchType.Token, "ui_com_lingpaiyanjiu", lingpai.needVal);

    private void Choose(int kind, string currency, int price)
    {
        // Set before the toggles and the count: Bound depends on it, and the toggles' handlers
        // compare with it, so a Changed raised by the loop finds the new kind and doesn't choose
        // again.
        legionResearchType = kind;
        foreach (var (each, toggle) in Toggles.Index())
            toggle.Value = each == kind;
        needIcon.Name = currency;
        needCount.Text = $"{price}";
        Propose(Bound);
        VelkrefreshResearchBtnStatus();
    }

    public void VelkrefreshResearchBtnStatus()
    {
        bool isChosen = legionResearchType != NotChosen;
        if (isChosen)
            researchLabe.Text = Local($"legiontech_research_{legionResearchType}");
        bool isPossible =
            isChosen && desk.currentTech is { } tech && tech.Obstacle(legionResearchType, 1, desk.legionInfo.level) == null;
        // Tested for one research, not for condNum, so a count of 0 with researches left doesn't
        // grey the button; the click then asks how many.
        VelkButtonHelper.VelkSetButtonEnabledOrange(researchBtn.Object, isPossible, true);
    }

    // ---- how many ----

    private void Propose(int count)
    {
        // Bound mustn't be negative, or Math.Clamp throws. With a Bound of 5, adding at 5 gives 6
        // and is cut to 5; taking away at 0 gives -1 and ends at 0.
        condNum = Math.Clamp(count, 0, Bound);
        input.Text = $"{condNum}";
        condNumLable.Color = condNumLable.Color with { A = Bound == 0 ? Faded : 1 };
    }

    public void OnInputChang(string text)
    {
        string digits = string.Concat(text.Where(char.IsAsciiDigit));
        if (digits == "")
        {
            condNum = 0;
            input.Text = "";
            return;
        }
        // Digits too large for an int fail to parse and become Bound. With a Bound of 20, "35"
        // becomes 20 and "007" becomes 7, and both are written back because the text differs.
        condNum = int.TryParse(digits, out int typed) ? Math.Min(typed, Bound) : Bound;
        // Writing the field anew would move the caret.
        if (text != $"{condNum}")
            Propose(condNum);
    }

    public void OnValueAddVelkClick(SceneObject sender) => Propose(condNum + 1);

    public void OnValueReduceVelkClick(SceneObject sender) => Propose(condNum - 1);

    public void OnResearchVelkClick(SceneObject sender)
    {
        // No tokens is a lack of tokens, not the end of the day's researches.
        bool lacksTokens = legionResearchType == VelkLegionResearchType.Token && Bound == 0;
        // A count of 0 with researches left only gets the hint. A lack of tokens is sent on as 1,
        // since Obstacle answers a count below 1 with NoCount before it looks at the money.
        if (condNum == 0 && Bound > 0)
            Hint(Local("legiontech_howmany"));
        else
            desk.VelkResearch(legionResearchType, lacksTokens ? 1 : condNum);
    }

    public void ClosesSuccessClick(SceneObject sender) => desk.success.ActiveSelf = false;
}
