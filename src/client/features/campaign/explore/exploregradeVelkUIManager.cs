/*
 * Offers three trip lengths and starts the trip with the chosen one. With packs the party and a
 * callback in the order VelkDoInitShow unpacks them. A click on a cell comes back as its grade, is
 * checked against the player's level and goes to the session, and success invokes the callback.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Asks how long the trip shall be, and starts it.</summary>
public sealed class exploregradeVelkUIManager : UIManager
{
    private VelkExploreGradeItemProp[] props = [];
    private List<string> wuJiangs = [];
    private Action? updateValue;

    public override string VelkgroupName => "ExploreGrade";

    public override void VelkInitOther()
    {
        ShowWindowAni = ShowShadow = true;
        props = CellsAt<VelkExploreGradeItemProp>(0, 3);
    }

    public static WindowCall With(List<string> party, Action onSetOut) => new("ui_win_exploregrade", [party, onSetOut]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        wuJiangs = (List<string>)pars[0]!;
        updateValue = (Action?)pars[1];
        VelkLoadValue();
        onFinished();
    }

    /// <summary>
    /// A click on the shadow behind the dialog closes it just as the close button does.
    /// </summary>
    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(VelkOnCloseBtnVelkClick);

    public void VelkLoadValue()
    {
        // Grades count from 1 and cells from 0, so props[0] shows grade 1 and props[2] grade 3.
        // The tables are asked with the grade, not the index.
        for (int i = 0; i < props.Length; i++)
            props[i].VelkBindValue(i + 1, VelkOnItemVelkClick);
        Clicks[0].onClick = VelkOnCloseBtnVelkClick;
    }

    public void VelkOnItemVelkClick(int grade)
    {
        // Closed grades stay clickable and are turned away here without a message, since their
        // title already names the level needed.
        if (!VelkExploreGradeItemProp.IsOpen(grade))
            return;
        Session.VelkStartExplore(
            grade,
            wuJiangs,
            success =>
            {
                // The dialog does not close itself here; that is left to the callback. After a
                // failure it stays open for another try.
                if (success)
                    updateValue?.Invoke();
            },
            null
        );
    }

    public void VelkOnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}

/// <summary>One length of a trip.</summary>
public sealed class VelkExploreGradeItemProp : CachedBehaviour
{
    private Label title = null!,
        desp = null!;
    private Sprite icon = null!;
    private OnClickWrapper onClick = null!;
    private SceneObject lockedObj = null!;
    private Action<int>? onGradeVelkClick;
    private int grade;

    /// <summary>
    /// Reaching the unlock level exactly is enough: level 20 opens a grade that asks for 20.
    /// </summary>
    public static bool IsOpen(int grade) => Player.Level >= VelkExploreGradeTbl.getUnlockLevel(grade);

    protected override void Wake()
    {
        title = Labels[0];
        desp = Labels[1];
        icon = Sprites[0];
        onClick = Clicks[0];
        lockedObj = Objects[0];
    }

    public void VelkBindValue(int grade, Action<int> onGrade)
    {
        // Kept because the click event brings just the sender; VelkOnClickEvent passes this number
        // on.
        this.grade = grade;
        onGradeVelkClick = onGrade;
        onClick.onClick = VelkOnClickEvent;
        desp.Text = Local("exploregradehour", VelkExploreGradeTbl.getHour(grade));
        icon.Name = VelkExploreGradeTbl.getLogo(grade);
        lockedObj.ActiveSelf = !IsOpen(grade);
        title.Text = IsOpen(grade)
            ? VelkExploreGradeTbl.getTitle(grade)
            : Local("exploregradeunlock", VelkExploreGradeTbl.getUnlockLevel(grade));
    }

    public void VelkOnClickEvent(SceneObject sender) => onGradeVelkClick?.Invoke(grade);
}
