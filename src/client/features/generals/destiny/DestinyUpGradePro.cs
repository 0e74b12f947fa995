/*
 * Runs the window that raises a bond by one level. The static Show opens it and stores the bond in
 * curDestiny, which the other methods read. BindValue draws this level beside the next; the button
 * checks the bond, asks the server through Session, and on success redraws and opens the success
 * view. Closing that view reports the bond through upGradeFinish. When news arrive, the instance
 * Show swaps curDestiny for the fresh bond with the same id, so the window need not close.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Deepens a bond, once all its members have as many stars as its next level counts.</summary>
public sealed class DestinyUpGradePro : WuJiangDetailUIBase<DestinyUpGradePro>
{
    /// <summary>
    /// The reply status that counts as success; any other brings only a hint.
    /// </summary>
    private const int Raised = 0;
    private const float MiddleWhenAlone = 150;

    public Label destinyName = null!,
        currentLV = null!,
        currentAtrr = null!,
        nextLV = null!,
        nextAtrr = null!,
        btnLabel = null!,
        successLV = null!,
        successHurt = null!,
        successLife = null!,
        successCrit = null!,
        successDefcrite = null!;
    public SceneObject currentInfo = null!,
        nextInfo = null!,
        upgradeSuccess = null!,
        upgradeBtn = null!;
    public Grid members = null!,
        gains = null!;
    public UI3DFX fx = null!;
    public List<DestinyUpgradeWujiangItem> needWujiang = [];

    /// <summary>Told when the player has seen his success.</summary>
    public Action<VelkDestiny>? upGradeFinish;
    public VelkDestiny curDestiny = new();

    private OnClickWrapper destinyUpBtn => Clicks[1];
    private OnClickWrapper closeUpgradeSuccsee => Clicks[2];

    /// <summary>Every member has the stars for the next level.</summary>
    private bool isMeet => curDestiny.CanlevelUp;

    public static void Show(
        SceneObject parent,
        VelkWuJiang wuJiang,
        VelkDestiny destiny,
        Action<VelkDestiny> onRefresh,
        Action onUpdate
    ) =>
        Show(
            parent,
            "ui_win_DestinyUp",
            wuJiang,
            onUpdate,
            -1,
            opened =>
            {
                opened.upGradeFinish = onRefresh;
                opened.curDestiny = destiny;
            }
        );

    protected override void Wake()
    {
        base.Wake();
        TakeFields();
        // The first five objects become member cells, as many as a bond can show; BindValue relies
        // on this list being filled.
        needWujiang =
        [
            .. Enumerable
                .Range(0, VelkDestinyItem.MostMembers)
                .Select(position => Objects[position].Add<DestinyUpgradeWujiangItem>()),
        ];
        destinyUpBtn.onClick = DestinyUpBtn;
        closeUpgradeSuccsee.onClick = closeUpgradeSuccseeClick;
    }

    /// <summary>The bond that it shows is that of the last one.</summary>
    public override void Show(VelkWuJiang general)
    {
        // Searches this general's bonds by id, including those not fully collected. The result is
        // used only during news; at other times, or when he has no such bond, the window hides
        // before the base takes the general.
        var same = VelkDestinyHelper.VelkGetDestinies(general.name, allCollected: false).Find(bond => bond.id == curDestiny.id);
        if (UIManager.IsNews && same != null)
            curDestiny = same;
        else
            Hide();
        base.Show(general);
    }

    protected override void VelkLoadValue()
    {
        // Can only close the success view, never open it: during news it stays as it was,
        // otherwise it is turned off.
        upgradeSuccess.ActiveSelf &= UIManager.IsNews;
        BindValue(curDestiny);
    }

    public void BindValue(VelkDestiny destiny)
    {
        destinyName.Text = destiny.Current.name;
        currentLV.Text = destiny.IsComplete ? $"LV{destiny.Current.lv}" : Local("destiny_incomplete", destiny.Current.lv);
        currentAtrr.Text = BonusLines(destiny.Current);
        for (int i = 0; i < needWujiang.Count; i++)
        {
            // Cells beyond the bond's members are hidden, and the grid is laid out afterwards to
            // suit the number left.
            needWujiang[i].Object.ActiveSelf = i < destiny.wuJiangs.Count;
            if (i < destiny.wuJiangs.Count)
                needWujiang[i].VelkBindValue(destiny.wuJiangs[i], destiny.StarsNeeded);
        }
        members.Reposition();
        // At the top level the panel for the next one is hidden, so the current one moves to x
        // 150; otherwise it returns to 0.
        SetPositionX(currentInfo, destiny.IsAtTop ? MiddleWhenAlone : 0);
        nextInfo.ActiveSelf = !destiny.IsAtTop;
        btnLabel.Text = Local(destiny.IsAtTop ? "dentinyUpGrade_levelMax" : "levelUP");
        if (destiny.nextdestinyLv is { } next)
        {
            nextLV.Text = $"LV{next.lv}";
            nextAtrr.Text = BonusLines(next);
        }
        VelkButtonHelper.VelkSetButtonEnabledOrange(upgradeBtn, destiny.CanlevelUp, true);
    }

    /// <summary>
    /// Writes one line for each bonus above 0: hurt 5, life 0 and crit 3 give two lines, with no
    /// gap for life.
    /// </summary>
    private static string BonusLines(VelkDestinyLvItem level) =>
        string.Join(
            '\n',
            Bonuses(level)
                .Where(static bonus => bonus.Value > 0)
                .Select(static bonus => $"[FFE5D2]{Local(bonus.Key)} [86C23D]{bonus.Text}[-]")
        );

    /// <summary>
    /// The order is shared with ShowSuccessView, which pairs these entries with its labels by
    /// position. The values are whole numbers, so ".0%" is simply added: hurt 5 becomes "+5.0%".
    /// </summary>
    private static (string Key, int Value, string Text)[] Bonuses(VelkDestinyLvItem level) =>
        [
            ("hurt", level.hurt, $"+{level.hurt}.0%"),
            ("life", level.life, $"+{level.life}.0%"),
            ("crit", level.crit, $"+{level.crit}"),
            ("defCrit", level.defCrit, $"+{level.defCrit}"),
        ];

    public void DestinyUpBtn(SceneObject sender)
    {
        // Both refusals are answered here without asking the server. The top level is tested
        // first, so that its hint wins over the one about stars.
        if (curDestiny.IsAtTop)
            Hint(Local("dentinyUpGrade_Max", curDestiny.Current.name));
        else if (!isMeet)
            Hint(Local("dentinyUpGrade_noStarCount"));
        else
            Session.VelkRaiseDestiny(curDestiny.id, Hear);

        void Hear(int status)
        {
            if (status == Raised)
            {
                // Draws from curDestiny as it stands when the reply comes, not from a copy taken
                // at the tap.
                BindValue(curDestiny);
                ShowSuccessView(curDestiny.Current);
            }
            Hint(Local($"dentinyUpGrade_status{status}"));
        }
    }

    public void ShowSuccessView(VelkDestinyLvItem level)
    {
        upgradeSuccess.ActiveSelf = true;
        fx.Play();
        AudioManager.instance.PlayUI("music_succeed");
        // Reaching destinyMaxLevel shows the words for the highest level instead of its number.
        successLV.Text = level.lv >= Session.VelkSysInfo.destinyMaxLevel ? Local("dentinyUpGrade_levelMax") : $"LV{level.lv}";
        Label[] labels = [successHurt, successLife, successCrit, successDefcrite];
        foreach (var (label, bonus) in labels.Zip(Bonuses(level)))
        {
            // Hides the whole row and not just the label, so that the grid can close the gap when
            // it is laid out below.
            label.Object.Parent!.ActiveSelf = bonus.Value > 0;
            label.Text = bonus.Text;
        }
        gains.Reposition();
    }

    public void closeUpgradeSuccseeClick(SceneObject sender)
    {
        // The listener is told only now, when the player closes the view, and not when the
        // server's reply arrives.
        upGradeFinish?.Invoke(curDestiny);
        upgradeSuccess.ActiveSelf = false;
    }
}
