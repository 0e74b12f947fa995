/*
 * Shows the legion's techs with three ways to pay and leaves the research itself to a TechDesk.
 * With packs the arguments that VelkDoInitShow unpacks by place, and the desk is laid once the
 * list's cell has loaded. Choosing a tech sets the desk's currentTech and draws the sheet and the
 * three ways; the paying buttons end in desk.VelkResearch with a kind and a count. When the desk
 * has settled, VelkUpdateValue tells the opener and draws the chosen tech anew.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The legion's techs in a window of their own, with a pair of buttons for each way to pay.</summary>
public sealed class legiontechVelkUIManager : LegionPopup
{
    /// <summary>
    /// The seven floats of the desk take places 10 to 16 among the objects, and the token panel
    /// follows at 17, so neither this nor TechDesk.Floats can grow without moving the places after
    /// them.
    /// </summary>
    private const int FirstFloat = 10,
        FewTokens = 10,
        MoreTokens = 20,
        MostTokens = 50;

    private TechDesk desk = null!;
    private Sprite frame = null!;
    private Label currentMoney = null!;
    private VelkLegionTechResearch gongxian = null!,
        yuanbao = null!,
        lingpai = null!;
    private UI3DFX upfx = null!;
    private SceneObject lingpaiBtns = null!,
        lingpaibtn1 = null!,
        lingpaibtn2 = null!,
        lingpaibtn3 = null!;
    private Action? onUpdate;

    public override string VelkgroupName => "legiontech";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        BackWindowAni = true;
        desk = TakeDesk();
        desk.techList.OnDetailVelkClick = OnTechVelkClick;
        frame = Sprites[1];
        currentMoney = Labels[8];
        gongxian = Objects[3].Add<VelkLegionTechResearch>();
        yuanbao = Objects[4].Add<VelkLegionTechResearch>();
        lingpai = Objects[5].Add<VelkLegionTechResearch>();
        upfx = Effects[2];
        lingpaiBtns = Objects[17];
        lingpaibtn1 = Objects[18];
        lingpaibtn2 = Objects[19];
        lingpaibtn3 = Objects[20];
        Clicks[0].onClick = successstretchClick;
    }

    /// <summary>
    /// Hands the desk its parts by their place in the window. The places left out here, label 8,
    /// sprite 1 and objects 3 to 5 and 17 to 20, are the window's own and are taken in
    /// VelkInitOther.
    /// </summary>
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
            upfromLevel = Labels[9],
            upfromAddVal = Labels[10],
            uptoLevel = Labels[11],
            uptoAddVal = Labels[12],
            fightAdd = Labels[13],
            icon = Sprites[0],
            upIcon = Sprites[2],
            expIcon = Sprites[3],
            techList = Objects[0].Add<VelkLegionTechList>(),
            fromObj = Objects[1],
            toObj = Objects[2],
            maxLevel = Objects[6],
            success = Objects[7],
            upfromObj = Objects[8],
            uptoObj = Objects[9],
            expList = [.. CellsAt<VelkgetexpresultProp>(FirstFloat, TechDesk.Floats)],
            fightAddPanel = Objects[21],
            Settled = VelkUpdateValue,
            Celebrate = () => upfx.Play(),
        };

    public static WindowCall With(Action? onUpdate, VelkLegionTechResp techs, VelkLegionInfo legion) =>
        new("ui_win_legiontech", [onUpdate, techs, legion]);

    /// <summary>
    /// Reads the arguments in the order in which With packs them. The callback may be null, and
    /// missing techs become an empty reply, but the legion has to be there because Lay reads its
    /// level at once.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        onUpdate = pars[0] as Action;
        WithAssets(Open, VelkLegionTechList.Cell);

        void Open()
        {
            desk.Lay(pars[1] as VelkLegionTechResp ?? new(), (VelkLegionInfo)pars[2]!);
            lingpaiBtns.ActiveSelf = false;
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        desk.techList.Reposition();
    }

    public void OnTechVelkClick(VelkLegionTech tech)
    {
        desk.currentTech = tech;
        VelkBindTech();
    }

    /// <summary>
    /// Draws the chosen tech and what each way of paying offers for it, and does nothing while no
    /// tech is chosen. It runs on a click and again after each settled research, so counts and
    /// money follow the new state.
    /// </summary>
    public void VelkBindTech()
    {
        if (desk.currentTech is not { } tech)
            return;
        gongxian.VelkBindValue(tech.Way(VelkLegionResearchType.Contribution), tech, desk.legionInfo.level);
        yuanbao.VelkBindValue(tech.Way(VelkLegionResearchType.Gold), tech, desk.legionInfo.level);
        lingpai.VelkBindValue(tech.Way(VelkLegionResearchType.Token), tech, desk.legionInfo.level);
        desk.Draw(tech);
        VelkStarHelper.VelkBindItemFrame(frame, VelkLegionTechTbl.getFrame(tech.techType), false);
        currentMoney.Text = $"{Player.jt}";
    }

    /// <summary>
    /// The desk calls this as its Settled, when the bar has stopped. The opener is told first, then
    /// the sheet is drawn.
    /// </summary>
    public void VelkUpdateValue()
    {
        onUpdate?.Invoke();
        VelkBindTech();
    }

    public void OngongxianVelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Contribution, 1);

    public void OnyuanbaoVelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Gold, 1);

    public void OnlingpaiVelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Token, 1);

    public void OngongxiantenVelkClick(SceneObject sender) => UseUp(VelkLegionResearchType.Contribution);

    public void OnyuanbaotenVelkClick(SceneObject sender) => UseUp(VelkLegionResearchType.Gold);

    /// <summary>
    /// Asks for as many researches as this way still has left: with a leaveCount of 4, one request
    /// for 4. With no tech chosen the count is 0, and the desk returns before using it.
    /// </summary>
    private void UseUp(int kind) => desk.VelkResearch(kind, desk.currentTech?.Way(kind).leaveCount ?? 0);

    public void OnlingpaitenVelkClick(SceneObject sender)
    {
        int held = LegionTechRecords.TokensHeld;
        // Without tokens the panel is not unfolded and the lack is told instead. If it is already
        // open the click goes on, so that it can still be folded away.
        if (held < 1 && !lingpaiBtns.ActiveSelf)
        {
            TechDesk.Tell(VelkLegionResearchStatus.MoneyNotEnough, VelkLegionResearchType.Token);
            return;
        }
        Unfolding.Toggle(lingpaiBtns, sender);
        // Asks about a single token to learn whether the tech can be researched this way at all;
        // the amounts are then judged by what is held. With 25 tokens the buttons for 10 and 20
        // are enabled and the one for 50 is not.
        bool isPossible =
            desk.currentTech is { } tech && tech.Obstacle(VelkLegionResearchType.Token, 1, desk.legionInfo.level) == null;
        VelkLegionTechResearch.VelksetTenBtnEnable(lingpaibtn1, isPossible && held >= FewTokens);
        VelkLegionTechResearch.VelksetTenBtnEnable(lingpaibtn2, isPossible && held >= MoreTokens);
        VelkLegionTechResearch.VelksetTenBtnEnable(lingpaibtn3, isPossible && held >= MostTokens);
    }

    public void Onlingpaibtn1VelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Token, FewTokens);

    public void Onlingpaibtn2VelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Token, MoreTokens);

    public void Onlingpaibtn3VelkClick(SceneObject sender) => desk.VelkResearch(VelkLegionResearchType.Token, MostTokens);

    public void OnlinpaistretchVelkClick(SceneObject sender) => lingpaiBtns.ActiveSelf = false;

    public void OnsuccessstretchVelkClick(SceneObject sender) => successstretchClick(sender);

    /// <summary>
    /// Puts the news away early. The desk's two-second timer is left running and merely hides the
    /// panel once more.
    /// </summary>
    public void successstretchClick(SceneObject sender) => desk.success.ActiveSelf = false;
}
