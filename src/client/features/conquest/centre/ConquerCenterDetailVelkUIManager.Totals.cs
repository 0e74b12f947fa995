/*
 * Asks the session for the summed bonuses and writes them into the labels of a scroll that rolls
 * up and down. The widget step builds two tables, which tie each label to the value it reads, so
 * writing and counting are plain loops over them. The first reply is written at once; a later one
 * is compared with the totals kept in zlzyAttribute and counted up or down by a coroutine. The
 * tables must be filled before the first reply is handled.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The scroll with everything that titles and governors give. What changes counts up, under an arrow.
public sealed partial class ConquerCenterDetailVelkUIManager
{
    private const float CountSeconds = 0.5f;

    private static readonly Vector3 rolledUp = new(26, 165, 0),
        unrolled = new(26, -100, 0);

    /// <summary>A sum with a second line for its per cents.</summary>
    private sealed record Sum(Label Label, Sprite Arrow, Func<VelkZlzyAttribute, (int Flat, int Percent)> Of);

    /// <summary>
    /// A figure has one line and no arrow; IsPercent decides whether the number goes through
    /// ArmyBonuses.Percent.
    /// </summary>
    private sealed record Figure(Label Label, Func<VelkZlzyAttribute, int> Of, bool IsPercent);

    /// <summary>
    /// The totals of the last reply, null until the first one has come. They are the starting point
    /// of the next count.
    /// </summary>
    private VelkZlzyAttribute? zlzyAttribute;
    private SceneObject attributeDetail = null!;
    private Sprite jiantou = null!;
    private Sum[] sums = [];
    private Figure[] figures = [];

    private void TakeTotalsWidgets()
    {
        attributeDetail = Objects[13];
        jiantou = Sprites[10];
        var (phtyAtkChange, mogAtkChange, hpChange) = (Sprites[7], Sprites[8], Sprites[9]);
        sums =
        [
            new(Labels[7], phtyAtkChange, all => (all.teamPhyAtk, all.teamPhyAtkPercent)),
            new(Labels[8], mogAtkChange, all => (all.teamMogAtk, all.teamMogAtkPercent)),
            new(Labels[9], hpChange, all => (all.teamHp, all.teamHpPercent)),
        ];
        figures =
        [
            new(Labels[10], all => all.teamHit, IsPercent: false),
            new(Labels[11], all => all.teamCrit, IsPercent: false),
            new(Labels[12], all => all.atkShu, IsPercent: true),
            new(Labels[13], all => all.defShu, IsPercent: true),
            new(Labels[14], all => all.atkWei, IsPercent: true),
            new(Labels[15], all => all.defWei, IsPercent: true),
            new(Labels[16], all => all.atkWu, IsPercent: true),
            new(Labels[17], all => all.defWu, IsPercent: true),
            new(Labels[18], all => all.atkQun, IsPercent: true),
            new(Labels[19], all => all.defQun, IsPercent: true),
            new(Labels[20], all => all.defBao, IsPercent: false),
            new(Labels[21], all => all.teamDodge, IsPercent: false),
        ];
        // Comes after the scroll and its arrow are taken, since both are moved here.
        Hang(rolledUp);
    }

    public void OnwujiangTeamDetailVelkClick(SceneObject sender) =>
        Hang(attributeDetail.LocalPosition == rolledUp ? unrolled : rolledUp);

    private void Hang(Vector3 place)
    {
        attributeDetail.LocalPosition = place;
        jiantou.Object.LocalAngles = new(0, 0, place == rolledUp ? -90 : 90);
    }

    public void VelkBindTeamAtrribute() =>
        Session.VelkGetZlzyAttribute(totals =>
        {
            var before = zlzyAttribute;
            // Stored before the count begins, so a further reply starts from these totals and not
            // from a half-counted number.
            zlzyAttribute = totals;
            foreach (var sum in sums)
                ShowArrow(sum.Arrow, sum.Of(before ?? totals), sum.Of(totals));
            if (before == null)
                WriteTotals(totals);
            else
                Start(ChangeAttribute(before, totals));
        });

    private static void ShowArrow(Sprite arrow, (int Flat, int Percent) from, (int Flat, int Percent) to)
    {
        arrow.Object.ActiveSelf = from != to;
        // One rising part is enough for the upward arrow: from (100, 5) to (90, 6) it points up
        // although the flat sum falls.
        arrow.Name = to.Flat > from.Flat || to.Percent > from.Percent ? "ui_zlzy_shangsheng" : "ui_zlzy_xiajiang";
    }

    public IEnumerator ChangeAttribute(VelkZlzyAttribute from, VelkZlzyAttribute to)
    {
        // Real time sets the pace, not the number of frames. After 0.25 s of the 0.5 s the part is
        // 0.5, so 100 on its way to 140 reads 120.
        for (float start = Clock.Real; Clock.Real - start < CountSeconds; )
        {
            float part = (Clock.Real - start) / CountSeconds;
            foreach (var sum in sums)
                Count(sum.Label, sum.Of(from), sum.Of(to), part);
            foreach (var figure in figures)
                Write(figure, float.Lerp(figure.Of(from), figure.Of(to), part));
            yield return null;
        }
        // The loop ends before the part reaches 1, so the exact totals are written here. This also
        // brings back the per cents that were left out while counting.
        WriteTotals(to);
    }

    /// <summary>While it counts, only per cents that have changed stand below it.</summary>
    private static void Count(Label label, (int Flat, int Percent) from, (int Flat, int Percent) to, float part)
    {
        // The new per cent stands there from the first frame and does not count. A sum with
        // neither part changed is skipped and keeps its text.
        int percent = to.Percent == from.Percent ? 0 : to.Percent;
        if (from.Flat != to.Flat || percent >= 1)
            Write(label, float.Lerp(from.Flat, to.Flat, part), percent);
    }

    private void WriteTotals(VelkZlzyAttribute totals)
    {
        foreach (var sum in sums)
            Write(sum.Label, sum.Of(totals).Flat, sum.Of(totals).Percent);
        foreach (var figure in figures)
            Write(figure, figure.Of(totals));
    }

    private static void Write(Label label, float flat, int percent) =>
        label.Text = Number(flat) + (percent >= 1 ? $"\n+{ArmyBonuses.Percent(percent)}" : "");

    private static void Write(Figure figure, float value) =>
        figure.Label.Text = figure.IsPercent ? ArmyBonuses.Percent(Number(value)) : Number(value);

    /// <summary>
    /// At most one decimal, with a point in every language: 107.5 stays 107.5 and 120 has no
    /// decimals.
    /// </summary>
    private static string Number(float value) => value.ToString("0.#", CultureInfo.InvariantCulture);
}
