/*
 * Draws one horse in the general's window: name, figure, stars, values, aptitudes, talents and
 * experience. A caller runs doLoadHorse first, which fills the texts and resets the value colours,
 * then SetBars or MoveBars, since the aptitude bars are left out of it. Compare lays the changes
 * of a refining over a card already drawn, while showAttribute draws the card itself before it
 * returns the routine that counts the numbers up or down. The arrays built in Wake tie labels and
 * bars by index to the arrays that HorseRecords gives.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A horse as the general's window shows it: the animal itself, what it adds, its aptitudes and its talents.</summary>
public sealed class HorseCard : CachedBehaviour
{
    /// <summary>
    /// Compare writes the same two colours as hex in its label text: 134, 194, 61 is 86c23d and
    /// 229, 44, 44 is e52c2c. Change them together.
    /// </summary>
    private static readonly Color better = Color.FromBytes(134, 194, 61),
        worse = Color.FromBytes(229, 44, 44);

    public Label horseNameL = null!,
        horsePos = null!,
        horseQuality = null!,
        horseLevelL = null!,
        horseExpL = null!,
        curHorseDesp = null!;
    public Sprite horseIconSprite = null!,
        horseFrameSprite = null!,
        figure = null!;
    public Label horseLifeL = null!,
        horsePhyHurtL = null!,
        horseMagHurtL = null!,
        horseCritL = null!;
    public Label lifeAptitudeL = null!,
        phyHurtAptitudeL = null!,
        magHurtAptitudeL = null!,
        critAptitudeL = null!;
    public Slider horseLifeAptitudeSlider = null!,
        horsePhyAptitudeSlider = null!,
        horseMagAptitudeSlider = null!,
        horseCritAptitudeSlider = null!;
    public Slider horseExpSlider = null!;
    public SceneObject horseStarRootObj = null!,
        talentUnOpen = null!,
        rated = null!,
        noHorse = null!,
        horseSliderPanel = null!,
        CurHorsePanel = null!;

    /// <summary>
    /// Ordered life, physical, magic, critical, as in HorseRecords; another order would put a
    /// number on the wrong label.
    /// </summary>
    private Label[] values = [],
        aptitudes = [];
    private Slider[] bars = [];
    private Color starColor;

    protected override void Wake()
    {
        // Comes first because the arrays copy the references that the fields hold at this moment.
        TakeFields();
        values = [horseLifeL, horsePhyHurtL, horseMagHurtL, horseCritL];
        aptitudes = [lifeAptitudeL, phyHurtAptitudeL, magHurtAptitudeL, critAptitudeL];
        bars = [horseLifeAptitudeSlider, horsePhyAptitudeSlider, horseMagAptitudeSlider, horseCritAptitudeSlider];
        // Read before anything recolours the labels, so that doLoadHorse can undo the colours of
        // Compare and showAttribute.
        starColor = values[0].Color;
    }

    /// <summary>Everything but the bars of its aptitudes, which may be set or glide.</summary>
    public void doLoadHorse(VelkHorseDetailPB horse, int maxLevel)
    {
        noHorse.ActiveSelf = horse.isEmpty();
        figure.Object.ActiveSelf = rated.ActiveSelf = !horse.isEmpty();
        ShowTexts(horse);
        foreach (var (label, value) in values.Zip(horse.Values))
        {
            label.Text = $"{value}";
            label.Color = starColor;
        }
        // Without a horse there is no kind to look up in the table, so name, grade, figure and
        // icon take fixed contents instead.
        if (horse.isEmpty())
        {
            doLoadEmptyHorse();
            return;
        }
        horseNameL.Text = VelkHorseTbl.Title(horse.horseName, horse.isAwake);
        horseQuality.Text = HorseRecords.Grade(horse.horseName, horse.AptitudeValues);
        figure.Name = VelkHorseTbl.Figure(horse.horseName);
        new ItemFace(horseIconSprite, horseFrameSprite).Show(horse.horseName);
        ShowHorseBreakStar(horseStarRootObj, horse.breakLevel);
        horseLevelL.Text = VelkStarHelper.VelkLevelFormat(horse.level);
        // At the cap no next level is left to count towards: the text goes blank and the bar below
        // is full.
        horseExpL.Text = horse.level < maxLevel ? $"{horse.curExp}/{horse.nextExp}" : "";
        horseExpSlider.Value = horse.level < maxLevel ? Part(horse.curExp, horse.nextExp) : 1;
    }

    /// <summary>What a refining would change: the aptitudes before and after it, and where the horse gains and loses.</summary>
    public void Compare(VelkHorseDetailPB before, VelkHorseDetailPB after)
    {
        // An aptitude going from 300 to 350 of 500, with no talent gift, reads "300 → 350/500"
        // with the 350 in green. One that is unchanged keeps the text from doLoadHorse.
        for (int i = 0; i < aptitudes.Length; i++)
        {
            string colour = after.AptitudeValues[i] < before.AptitudeValues[i] ? "e52c2c" : "86c23d";
            if (after.AptitudeValues[i] != before.AptitudeValues[i])
                aptitudes[i].Text =
                    $"{before.AptitudeValues[i]} → [{colour}]{after.AptitudeValues[i]}[-]{GiftText(after, i)}/{after.MaxAptitudes[i]}";
            if (after.Values[i] != before.Values[i])
                values[i].Color = after.Values[i] > before.Values[i] ? better : worse;
        }
    }

    private void doLoadEmptyHorse()
    {
        horseNameL.Text = Local("horse_None");
        horseQuality.Text = horseLevelL.Text = horseExpL.Text = "";
        VelkStarHelper.VelkBindHeadFrame(horseFrameSprite, 0, false);
        horseIconSprite.Name = "ui_com_jiahao";
        VelkStarHelper.VelkClearStar(horseStarRootObj);
        horseExpSlider.Value = 0;
    }

    private void ShowTexts(VelkHorseDetailPB horse)
    {
        horsePos.Text = horse.isEmpty() ? "" : VelkHorseTbl.Cell(horse.horseName, VelkHorseTbl.posdesp);
        curHorseDesp.Text = string.Concat(
                horse.horseTalent.Where(talent => talent.isGet).Select(talent => new TalentText(talent).Line)
            )
            .TrimEnd();
        // The text is "" when no talent has been got, because the joined lines are empty; the
        // notice then takes its place.
        talentUnOpen.ActiveSelf = curHorseDesp.Text == "";
        talentUnOpen.Get<Label>()!.Text = Local(horse.isEmpty() ? "horse_mountFirst" : "horse_noTalents");
        for (int i = 0; i < aptitudes.Length; i++)
            aptitudes[i].Text = horse.isEmpty() ? "" : $"{horse.AptitudeValues[i]}{GiftText(horse, i)}/{horse.MaxAptitudes[i]}";
    }

    /// <summary>What the horse's talents add to an aptitude.</summary>
    private static string GiftText(VelkHorseDetailPB horse, int aptitude) =>
        horse.TalentAptitudes[aptitude] is > 0 and var gift ? Local("talentAddAptitude", gift) : "";

    /// <summary>A large star for every ten, small ones for the rest; a horse begins with one.</summary>
    public void ShowHorseBreakStar(SceneObject starRoot, int breakLevel)
    {
        // A breakLevel of 12 makes 13 stars: one large and three small, the small row shifted by
        // 20. A breakLevel of 9 makes one large and no small.
        var (big, small) = Math.DivRem(breakLevel + 1, 10);
        VelkStarHelper.VelkShowStar(starRoot, big, horseNameL.Depth, default, new(30, 0, 0), 40, center: false, smallstar: false);
        VelkStarHelper.VelkShowStar(
            starRoot,
            small,
            horseNameL.Depth,
            new(big * 20, 0, 0),
            new(15, 0, 0),
            20,
            center: false,
            smallstar: true
        );
    }

    public void SetBars(VelkHorseDetailPB horse)
    {
        foreach (var (bar, part) in bars.Zip(Parts(horse)))
            bar.Value = part;
    }

    public IEnumerator MoveBars(VelkHorseDetailPB horse, float seconds, Action<float>? alongside = null)
    {
        // Taken when the method is called, not when the routine first runs, since this is no
        // iterator. The glide thus starts from what the bars show now.
        float[] from = [.. bars.Select(bar => bar.Value)],
            to = Parts(horse);
        return Flourishes.Over(
            seconds,
            part =>
            {
                for (int i = 0; i < bars.Length; i++)
                    bars[i].Value = MyTween.Linear(from[i], to[i], part);
                alongside?.Invoke(part);
            }
        );
    }

    /// <summary>Shows a horse of the stall, its numbers counting from those of the ridden one and coloured against them.</summary>
    public IEnumerator showAttribute(VelkHorseDetailPB horseData, VelkHorseDetailPB ridden, int maxLevel)
    {
        // Runs at once and puts the plain colour back. It leaves the bars alone, so MoveBars can
        // still start from the horse shown before.
        doLoadHorse(horseData, maxLevel);
        return MoveBars(horseData, 0.5f, ChangeNum);

        void ChangeNum(float part)
        {
            for (int i = 0; i < values.Length; i++)
            {
                // The cast drops the fraction: halfway from 100 to 151 shows 125.
                values[i].Text = $"{(int)MyTween.Linear(ridden.Values[i], horseData.Values[i], part)}";
                // The colours wait for the end of the count; without a ridden horse there is
                // nothing to compare with and the plain colour stays.
                if (part >= 1 && !ridden.isEmpty())
                    values[i].Color = horseData.Values[i] > ridden.Values[i] ? better : worse;
            }
        }
    }

    private static float[] Parts(VelkHorseDetailPB horse) => [.. horse.AptitudeValues.Zip(horse.MaxAptitudes, Part)];

    /// <summary>
    /// The cast comes before the division, or 30 of 120 would give 0 instead of 0.25. A whole of
    /// zero gives an empty bar rather than a division by zero.
    /// </summary>
    private static float Part(int value, int whole) => whole > 0 ? (float)value / whole : 0;
}
