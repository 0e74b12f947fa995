/*
 * Shows two teams side by side before a friendly fight and leaves the start of the fight to an
 * action that the opener passes in. With packs the arguments by position, and VelkDoInitShow reads
 * them back and draws both sides; two extra numbers turn on the line that counts the day's fights.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Two teams side by side before a friendly fight. Whoever opens it says how that fight is started.</summary>
public sealed class friendbattleVelkUIManager : WiseSkillDisplayVelkUIManager
{
    private const int Places = 5,
        StarSpace = 10,
        StarSize = 15;

    private Label title = null!,
        oppFight = null!,
        myFight = null!,
        countLabel = null!;
    private WuJiangItem[] oppWuJiangs = [],
        myWuJiangs = [];
    private SceneObject hint = null!;
    private VelkPlayerBaseInfo myInfo = new(),
        oppInfo = new();
    private Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> doBattle = null!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        title = Labels[0];
        oppFight = Labels[1];
        myFight = Labels[2];
        countLabel = Labels[3];
        // Objects 0 to 4 are the opponent's heads, 5 to 9 the player's, and the hint follows at
        // 10, so changing Places moves the last two.
        oppWuJiangs = CellsAt<WuJiangItem>(0, Places);
        myWuJiangs = CellsAt<WuJiangItem>(Places, Places);
        hint = Objects[2 * Places];
    }

    /// <param name="fight">Gets both sides once the player has agreed.</param>
    public static WindowCall With(
        VelkPlayerBaseInfo own,
        VelkPlayerBaseInfo opponent,
        Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> fight
    ) => new("ui_win_friendbattle", [own, opponent, fight]);

    /// <summary>In the legion: so many fights of a day are allowed, and each earns merit.</summary>
    public static WindowCall With(
        VelkPlayerBaseInfo own,
        VelkPlayerBaseInfo opponent,
        Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> fight,
        int fought,
        int allowed
    ) => new("ui_win_friendbattle", [own, opponent, fight, fought, allowed]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myInfo = (VelkPlayerBaseInfo)pars[0]!;
        oppInfo = (VelkPlayerBaseInfo)pars[1]!;
        doBattle = (Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo>)pars[2]!;
        VelkInitWiseSkillData(myInfo.wiseskillDatas, oppInfo.wiseskillDatas, VelkWiseskillDesPanelOffset.Friend);

        // Five arguments mean a counted fight: 3 fought of 10 allowed fills in 3, 10 and the 7
        // that are left. With three arguments the hint and the count are switched off.
        bool isCounted = pars.Length == 5;
        hint.ActiveSelf = countLabel.Object.ActiveSelf = isCounted;
        if (pars is [_, _, _, int fought, int allowed])
        {
            countLabel.Text = Local("LegionBattleCount", fought, allowed, allowed - fought);
            Field<Label>("about").Text = Local("sparring_merit");
        }

        title.Text = Local("TongTianOppFormationTitle", oppInfo.playerName);
        Show(oppInfo, oppFight, oppWuJiangs);
        Show(myInfo, myFight, myWuJiangs);
        // This method makes no base call, so it has to report the end itself.
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    private static void Show(VelkPlayerBaseInfo lord, Label power, WuJiangItem[] heads)
    {
        power.Text = $"{TeamHeads.PowerOf(lord)}";
        // All five heads are drawn even for a smaller team: with three generals the last two get
        // an empty record. Generals beyond the fifth are left out.
        foreach (var (place, head) in heads.Index())
            head.Show(lord.wuJiangs.ElementAtOrDefault(place) ?? new(), StarSpace, StarSize);
    }

    /// <summary>
    /// doBattle runs only inside the action given to IntoBattle.Return, once the main scene has
    /// been told to show.
    /// </summary>
    public void OnBattleVelkClick(SceneObject sender) =>
        IntoBattle.Return(
            this,
            1,
            () =>
            {
                VelkMainSceneLoader.instance.ShowScene(true);
                doBattle(myInfo, oppInfo);
            }
        );

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
