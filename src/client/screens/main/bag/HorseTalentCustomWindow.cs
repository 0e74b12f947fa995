/*
 * Shows a horse with its talents, the window filling the head and handing each talent cell its
 * position and its talent. A cell has two faces: a talent with a name is drawn from its row in the
 * talent table, one without a name as a question mark with a hint. The received flag changes the
 * window's button text and also decides whether known talents play their effect.
 */
using Banners.Messages;

namespace Banners.Client;

public static class VelkHorseTalentTab
{
    public const string tabName = "horseTalent",
        talentName = "talentName",
        atlasName = "atlasName",
        talentDesc = "desc",
        talentLevel = "talentLevel";

    /// <summary>The cells of a talent, from its name on.</summary>
    public static string[] VelkGetTalentInfos(string talentId) => ResTableContainer.GetTable(tabName)?.GetRowAll(talentId) ?? [];
}

/// <summary>A horse with talents of its own: first what it promises, and once it is taken what it can.</summary>
public sealed class HorseTalentCustomWindow : CachedBehaviour
{
    private HorseTalentCustomItem[] talents = [];

    protected override void Wake() => talents = CellsAt<HorseTalentCustomItem>(0, 4);

    public void VelkBindValue(VelkHorseTalentCustom horse, bool received)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("horse", horse.horseName, column);
        VelkAtlasHelper.VelkBindSprite(Sprites[0], Cell("atlasName"), Cell("icon"));
        VelkStarHelper.VelkBindItemFrame(Sprites[1], horse.star, false);
        Labels[0].Text = $"[{VelkStarHelper.VelkLabelColor}]{Cell("horseChName")}[-]";
        Labels[1].Text = Local(received ? "sure" : "monthCard_lingqu");
        // Cells beyond the end of the horse's list get a blank talent, so every cell is bound anew
        // on each call.
        for (int i = 0; i < talents.Length; i++)
            talents[i].VelkBindValue(i, i < horse.horseTalentInfos.Count ? horse.horseTalentInfos[i] : new(), received);
    }
}

public sealed class HorseTalentCustomItem : CachedBehaviour
{
    /// <summary>
    /// The first three are positions in a talent's row of cells. Remarkable happens to share the 5
    /// but is compared with a talent's level, so the two change independently.
    /// </summary>
    private const int Icon = 3,
        Attribute = 4,
        Level = 5,
        Remarkable = 5;

    public void VelkBindValue(int position, VelkHorseTalentInfo talent, bool playFx)
    {
        bool known = talent.talentName != "";
        Objects[0].ActiveSelf = known && talent.isGet;
        Objects[1].ActiveSelf = !known || !talent.isGet;
        Objects[2].ActiveSelf = known && talent.isRecommend && talent.talentLevel >= Remarkable;
        // Stopped before either early return, so a cell bound again does not keep the effect of
        // its last talent.
        Effects[0].Stop();
        VelkStarHelper.VelkBindItemFrame(Sprites[1], talent.talentLevel, false);
        if (!known)
        {
            Sprites[0].Name = "help";
            // An id of -1 names the hint by position, so cell 2 reads horseTalent_openStar2; other
            // ids name it by level, so level 4 reads horseTalent_randomLevel4.
            Labels[3].Text = Local(
                talent.talentId == -1 ? $"horseTalent_openStar{position}" : $"horseTalent_randomLevel{talent.talentLevel}"
            );
            return;
        }
        // Cell 5 is the last one read, so a row needs at least six. An unknown id comes back as an
        // empty array and ends here too.
        if (VelkHorseTalentTab.VelkGetTalentInfos(talent.talentId.ToString()) is not { Length: > Level } cells)
            return;
        // Both texts are format strings: the table's takes the number, and the colour's, chosen by
        // level, then wraps the name and the finished attribute.
        string attribute = string.Format(cells[Attribute], talent.attributeNum),
            colored = Local($"horseTalent_color{talent.talentLevel}");
        VelkAtlasHelper.VelkBindSprite(Sprites[0], cells[Icon - 1], cells[Icon]);
        (Labels[0].Text, Labels[1].Text, Labels[2].Text) = (
            string.Format(colored, talent.talentName),
            string.Format(colored, attribute),
            cells[Level]
        );
        (Labels[4].Text, Labels[5].Text, Labels[6].Text) = (talent.talentName, attribute, cells[Level]);
        if (playFx)
            Effects[0].Play();
    }
}
