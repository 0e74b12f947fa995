/*
 * Draws one team of the Kings' Arena and reports the clicks on it. VelkFormationEx joins a team,
 * which holds names, to the list of generals in which those names are looked up.
 * VelkWangZheOneFormation finds its parts in Wake; VelkBindValue then stores the team and both
 * callbacks and fills the power and the heads. A click hands the team and this cell back to the
 * owner, and while the team is marked for a swap the edit button does nothing.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A team, and the generals among whom its names are found.</summary>
public sealed class VelkFormationEx
{
    public VelkFormation formation = new();
    public List<WuJiangBase>? wuJiangs = [];

    /// <summary>With what the player's destinies and techs add.</summary>
    public int formationFight => Members.Sum(general => general.Fight);

    /// <summary>As the server has sent it.</summary>
    public int formationBasicFight => Members.Sum(general => general.fight);

    /// <summary>
    /// A name without a general gives null, which OfType drops, so an empty place adds nothing to
    /// either sum.
    /// </summary>
    private IEnumerable<WuJiangBase> Members => formation.wuJiangs.Select(formationWuJiang).OfType<WuJiangBase>();

    public WuJiangBase? formationWuJiang(string? name) =>
        string.IsNullOrEmpty(name) ? null : wuJiangs?.Find(general => general.name == name);
}

/// <summary>One of three teams: its power and five heads, and on the player's side the buttons that swap and edit it.</summary>
public sealed class VelkWangZheOneFormation : CachedBehaviour
{
    private const int Places = 5,
        StarSpace = 10,
        StarSize = 15,
        NoFrame = -1;

    private Label fight = null!;
    private List<WuJiangItem> wuJiangs = [];
    private SceneObject? shadow;
    private OnClickWrapper? onClick1,
        onClick2;
    private bool isChecked;
    private VelkFormationEx formation = new();
    private Action<VelkFormation, VelkWangZheOneFormation>? onClickEvent1,
        onClickEvent2;

    public VelkFormation VelkFormation => formation.formation;

    /// <summary>Marked for a swap.</summary>
    public bool VelkIsChecked
    {
        get => isChecked;
        set
        {
            isChecked = value;
            shadow?.ActiveSelf = value;
        }
    }

    protected override void Wake()
    {
        fight = Labels[0];
        // The count of objects tells the layout: 5 are heads alone, 8 hold the heads first and the
        // shadow last, 3 have the shadow at index 2 and no heads.
        if (Objects.Count is 5 or 8)
            wuJiangs = [.. CellsAt<WuJiangItem>(0, Places)];
        if (Objects.Count is 3 or 8)
            shadow = Objects[Objects.Count - 1];
        onClick1 = Clicks.Find(0);
        onClick2 = Clicks.Find(1);
    }

    /// <param name="isShown">False keeps the team secret.</param>
    /// <param name="isBasic">The team is another player's: none of this one's bonuses count.</param>
    public void VelkBindValue(
        VelkFormationEx team,
        Action<VelkFormation, VelkWangZheOneFormation> onSwap,
        Action<VelkFormation, VelkWangZheOneFormation> onEdit,
        bool isShown,
        bool isBasic
    )
    {
        // Stored first, because VelkFormation and PowerWithWiseSkills read this field further
        // down.
        formation = team;
        onClickEvent1 = onSwap;
        onClickEvent2 = onEdit;
        onClick1?.onClick = DoOnClick1;
        onClick2?.onClick = DoOnClick2;
        VelkIsChecked = false;

        fight.Text = isShown ? $"{(isBasic ? team.formationBasicFight : PowerWithWiseSkills())}" : "???";
        foreach (var (place, head) in wuJiangs.Index())
        {
            // A hidden team, a place past the end of the names and an unknown name all end in the
            // blank head. It gets isShown too, so a secret and an open place are bound
            // differently.
            if (isShown && team.formationWuJiang(VelkFormation.wuJiangs.ElementAtOrDefault(place)) is { } general)
                head.BindValue(
                    general.name,
                    general.star,
                    general.level,
                    general.breakLevel,
                    general.isAwake,
                    true,
                    StarSpace,
                    StarSize
                );
            else
                head.BindValue("", 0, 0, NoFrame, false, isShown, StarSpace, StarSize);
        }
    }

    /// <summary>
    /// The cast cuts the fraction off: a power of 1001 and a coefficient of 1.5 give 1501.
    /// </summary>
    private int PowerWithWiseSkills() =>
        (int)(
            formation.formationFight * WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(VelkFormation.wiseSkillDatas)
        );

    public void DoOnClick1(SceneObject sender) => onClickEvent1?.Invoke(VelkFormation, this);

    public void DoOnClick2(SceneObject sender)
    {
        if (!isChecked)
            onClickEvent2?.Invoke(VelkFormation, this);
    }
}
