/*
 * Shows a race on three ranking pages, each with a list of ranked rows and the player's own
 * standing. Show stores the event's data in Shown and opens the page; LoadValue then binds labels
 * and list from it. A click on a row opens that player's details. The last page class adds a
 * button that fetches reward tiers and opens them in a window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The roll of honour of a race, running or over, below the player's own score and rank.</summary>
public abstract class RacePage<T> : JiaNianHuaUIBase<T>
    where T : RacePage<T>, new()
{
    private const int RowsInSight = 2;

    protected secondActivityList rows = null!;
    protected Label consumeLabel = null!;
    private Label myRank = null!;
    private SceneObject unRank = null!;

    /// <summary>
    /// One copy for each page class. CrossSpendingRace and CrossSpendingResult use the same class
    /// and so share it, which is why Show must set it again at every visit.
    /// </summary>
    protected static SecondActivity Shown { get; private set; } = new();

    protected static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        SecondActivity data,
        string window
    )
    {
        // Changes the rows in the event's data itself; with three or more their flags are left
        // alone.
        if (data.secondsinglelist.Count <= RowsInSight)
            data.secondsinglelist.ForEach(row => row.isSlider = false);
        Shown = data;
        Open(parent, obj, update, cacheObj, window, secondActivityList.Cell);
    }

    protected override void Wake()
    {
        base.Wake();
        rows = Objects[0].Add<secondActivityList>();
        rows.OnDetailVelkClick = OnDetailVelkClick;
        unRank = Objects[1];
        consumeLabel = Labels[0];
        myRank = Labels[1];
    }

    public override void LoadValue()
    {
        base.LoadValue();
        Bind();
    }

    protected void Bind()
    {
        // An empty text leaves the label as it is.
        if (Shown.consume != "")
            consumeLabel.Text = Shown.consume;
        // Rank 3 shows "3" and hides unRank; rank 0 or below clears the text and shows unRank
        // instead.
        myRank.Text = Shown.myRank > 0 ? $"{Shown.myRank}" : "";
        unRank.ActiveSelf = Shown.myRank <= 0;
        Fill(rows, Shown.secondsinglelist);
    }

    public void OnDetailVelkClick(SecondSingleActivity val)
    {
        // Nothing opens for a row without player data, or when no UIManager stands above this
        // page.
        if (val.playerBaseInfo is { } player && Object.GetAbove<UIManager>() is { } hall)
            playerdetailVelkUIManager.ShowRanked(hall, VelkRankType.Fight, player);
    }
}

public sealed class xiaofeirankVelkUIManager : RacePage<xiaofeirankVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        SecondActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_xiaofeirank");
}

public sealed class zhanlirankVelkUIManager : RacePage<zhanlirankVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        SecondActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_zhanlirank");
}

public sealed class kuafuxiaofeirankVelkUIManager : RacePage<kuafuxiaofeirankVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        SecondActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_kuafuxiaofeirank");

    protected override void Wake()
    {
        // The base binds the list and labels that the race pages share; of these pages, this one
        // alone uses Clicks[0].
        base.Wake();
        Clicks[0].onClick = OnBtnRewardVelkClick;
    }

    public void OnBtnRewardVelkClick(SceneObject sender)
    {
        const int CrossSpendingTiers = 4;
        // The window is opened from the callback, since it is built from the tiers that arrive
        // there.
        Session.VelkCheckRankReward(
            CrossSpendingTiers,
            tiers => UIController.instance.ShowWindow(Object, rankrewardVelkUIManager.With(tiers), true, null)
        );
    }
}
