/*
 * Puts up a poster for one general and leads from it to the place where he can be had.
 * VelkDoInitShow takes the general and a type number from With, places the picture, texts, skills
 * and button by the showwujiang table, and shows the button only if Way is open for that type.
 * Pressing it goes back, and the callback then takes the main screen along the route Way gives.
 * Routes through the reward hall open its window and ask for a page through IRewardHall.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The poster of a general: his picture, and where the skills and the button stand on it.</summary>
public static class VelkZhanShiWuJiangTable
{
    public const string ShowWuJiangTbl = "showwujiang",
        icon = "icon",
        skill1x = "skill1x",
        skill1y = "skill1y",
        skill2x = "skill2x",
        skill2y = "skill2y",
        skill3x = "skill3x",
        skill3y = "skill3y",
        gainBtnx = "gainBtnx",
        gainBtny = "gainBtny";
}

/// <summary>A screen whose pages others may ask for by number.</summary>
public interface IRewardHall
{
    /// <summary>
    /// Hall passes the number: poster type 1 asks for page 2, type 7 for page 12.
    /// </summary>
    void VelkOnJiangLiItemVelkClick(int page);
}

/// <summary>Tells the player of a general who can be had just now, and leads to where.</summary>
public sealed class showlimitwujiangVelkUIManager : UIManager
{
    public SceneObject limtwujianggain = null!,
        limtwujiangskills = null!;
    public Picture tex = null!;
    public Label wuJiangName = null!,
        saying = null!,
        heading = null!;

    /// <summary>
    /// Until VelkDoInitShow sets it, -1 falls to the last case of Way: closed, with no route.
    /// </summary>
    private int curType = -1;

    /// <summary>Whether the way to him is open, and how it is taken from the main screen.</summary>
    private (bool IsOpen, Action<mainVelkUIManager>? Go) Way =>
        curType switch
        {
            0 => (Session.VelkShowLimitWuJiangActivity, main => main.OnLimitWuJiangVelkClick(main.Object)),
            1 => (true, Hall(2)),
            2 => (true, Hall(3)),
            3 => (Session.VelkShowPayGift, Hall(5)),
            4 => (Session.VelkShowLookForGift, Hall(8)),
            5 => (Session.VelkShowPayDayGift, Hall(9)),
            6 => (Session.VelkShowFightReward, Hall(11)),
            7 => (Session.VelkShowDailyPayGift, Hall(12)),
            8 => (Session.VelkShowMonthCardGift, main => main.OnmonthcardgiftVelkClick(main.Object)),
            9 => (Session.VelkShowRouletteActivity, main => main.OnRouletteVelkClick(main.Object)),
            10 => (true, main => main.OnaddgoldVelkClick(main.Object)),
            _ => (false, null),
        };

    /// <summary>
    /// Gives back an action rather than acting, as the main screen is known only when the poster
    /// goes back. The page is asked for in the callback, and a current window that isn't an
    /// IRewardHall is left as it is.
    /// </summary>
    private static Action<mainVelkUIManager> Hall(int page) =>
        main =>
            main.VelkChangeWindow(
                main.Object,
                "ui_win_jiangli",
                true,
                () => (UIController.instance.uiManager as IRewardHall)?.VelkOnJiangLiItemVelkClick(page)
            );

    public override string VelkgroupName => "showlimitwujiang";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        TakeFields();
    }

    public static WindowCall With(string general, int type) => new("ui_win_showlimitwujiang", [general, type]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The name must not be null and the type must be a boxed int; With supplies both in this
        // order.
        if (pars is not [string general, int type, ..])
        {
            UIController.instance.GiveUp(this);
            return;
        }
        curType = type;
        string Cell(string column) => ResTableFullNameWrapper.GetItem(VelkZhanShiWuJiangTable.ShowWuJiangTbl, general, column);
        // Column names are put together here: the first skill, i = 0, reads skill1x and skill1y.
        void Place(SceneObject control, string columns) =>
            control.LocalPosition = new(Utils.TryParse(Cell(columns + "x"), 0f), Utils.TryParse(Cell(columns + "y"), 0f), 0);

        tex.Name = Cell(VelkZhanShiWuJiangTable.icon);
        wuJiangName.Text = ActorTable.Fact(general, "title");
        saying.Text = ActorTable.Fact(general, "desp");
        bool isOwned = Session.VelkIsWuJiang(general);
        heading.Text = Local(isOwned ? "poster_souls" : "poster_comes");
        limtwujianggain.GetBelow<Label>()[0].Text = Local(isOwned ? "poster_winsouls" : "poster_go");
        Place(limtwujianggain, "gainBtn");
        for (int i = 0; i < limtwujiangskills.Children.Count; i++)
            Place(limtwujiangskills.Children[i], $"skill{i + 1}");
        SkillMedal.BindRow<VelkLimitWuJiangSkillShow>(limtwujiangskills, general);
        // Way reads curType, so this must follow its assignment.
        limtwujianggain.ActiveSelf = Way.IsOpen;
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OngainbtnVelkClick(SceneObject sender) =>
        VelkReturnBack(
            sender,
            () =>
            {
                // Way is worked out again, since the session may have closed the route while the
                // poster was up.
                if (Way is (true, { } go) && UIController.instance.uiManager is mainVelkUIManager main)
                    go(main);
            }
        );
}
