/*
 * Promotes the chosen general and shows what he gained. OnlevelUpVelkClick checks the progress,
 * notes his fight value and asks the session; a good reply starts the rising number and goes on to
 * OnPromoted. That draws the comparison while the list's entry still has the old title, then
 * overwrites the entry and refreshes the summary, the team bonuses and the list.
 * TakePromotionWidgets must have run before any of this, as it fills the fields used here.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A general rises by one title: the old and the new one stand side by side.
public sealed partial class ConquerCenterDetailVelkUIManager
{
    /// <summary>
    /// The widgets of one line in the comparison, kept together so that ShowChange can fill or
    /// blank them as one.
    /// </summary>
    private sealed record ChangeRow(Label Name, Label From, Label To, Sprite Arrow);

    private SceneObject levelUpSuccessObj = null!,
        fightAddPanel = null!;
    private SkeletalAnimation fx = null!;
    private Label fromtTitel = null!,
        toTitel = null!,
        fightAdd = null!;
    private Sprite frameFrom = null!,
        iconFrom = null!,
        frameTo = null!,
        iconTo = null!;
    private ChangeRow attribute1 = null!,
        attribute2 = null!,
        attribute3 = null!;

    private void TakePromotionWidgets()
    {
        levelUpSuccessObj = Objects[10];
        fx = Objects[14].GetOrAdd<SkeletalAnimation>();
        fightAddPanel = Objects[15];
        fromtTitel = Labels[22];
        toTitel = Labels[23];
        fightAdd = Labels[33];
        frameFrom = Sprites[0];
        iconFrom = Sprites[1];
        frameTo = Sprites[2];
        iconTo = Sprites[3];
        // Each row takes three labels in a run, name, old and new value, from 24, 27 and 30, and
        // one arrow from sprites 11 to 13.
        var (attribute1From, attribute1To, attributeJiantou1) = (Labels[25], Labels[26], Sprites[11]);
        var (attribute2From, attribute2To, attributeJiantou2) = (Labels[28], Labels[29], Sprites[12]);
        var (attribute3From, attribute3To, attributeJiantou3) = (Labels[31], Labels[32], Sprites[13]);
        attribute1 = new(Labels[24], attribute1From, attribute1To, attributeJiantou1);
        attribute2 = new(Labels[27], attribute2From, attribute2To, attributeJiantou2);
        attribute3 = new(Labels[30], attribute3From, attribute3To, attributeJiantou3);
    }

    public void OnlevelUpVelkClick(SceneObject sender)
    {
        // A slider below 1 means the bar isn't full. The same hint appears when no general is
        // chosen.
        if (wujiangLevelSlider.Value < 1 || currentWujiangTeamInfo is not { wuJiangTeamAttribute.name: var name } entry)
        {
            Hint(Local("conquerNotEnoughJiangling"));
            return;
        }
        // Read before the request, because the reply handler reads the value again and needs the
        // old one for the difference.
        int oldFight = Session.VelkGetWuJiang(name)?.Fight ?? 0;
        Session.PromoteGeneral(
            name,
            reply =>
            {
                if (reply is not { success: true, wujiangTeamInfo: { } promoted })
                    return;
                // The number rises only for a real gain; an equal or lower value, or a general no
                // longer found, shows nothing.
                if (Session.VelkGetWuJiang(name)?.Fight is { } newFight && newFight > oldFight)
                    Start(FightAdd(oldFight, newFight));
                OnPromoted(entry, promoted);
            }
        );
    }

    /// <param name="entry">The one that the list holds: it takes the new values and stays chosen.</param>
    private void OnPromoted(VelkWujiangTeamInfo entry, VelkWujiangTeamInfo promoted)
    {
        // Must come before CopyFrom: afterwards the entry would hold the new title, and both sides
        // would look the same.
        VelkShowWujiangLevelUp(entry, promoted);
        entry.CopyFrom(promoted);
        VelkUpdateWujiangDetailInfo(entry);
        VelkUpdateConquerSummaryInfo(() =>
        {
            VelkBindTeamAtrribute();
            // Looked up by name again once the summary has been updated, and given the promoted
            // values before the sort, which would otherwise place him by what the entry held until
            // then.
            EntryOf(promoted.wuJiangTeamAttribute!.name)?.CopyFrom(promoted);
            VelkSortWujiang();
            ListFaction();
        });
    }

    public void VelkShowWujiangLevelUp(VelkWujiangTeamInfo oldEntry, VelkWujiangTeamInfo newEntry)
    {
        var (from, to) = (oldEntry.wuJiangTeamAttribute!, newEntry.wuJiangTeamAttribute!);
        levelUpSuccessObj.ActiveSelf = true;
        fx.Play();
        Flourishes.Sound("sound_gongxi_shengjie", VelkgroupName);
        ShowTitle(from, fromtTitel, Field<Label>("fromName"), iconFrom, frameFrom);
        ShowTitle(to, toTitel, Field<Label>("toName"), iconTo, frameTo);
        var changes = ArmyBonuses.Risen(from, to);
        // There is room for three changes, and further ones are not shown. Where there are fewer,
        // ElementAtOrDefault gives null and the row is blanked.
        foreach (var (place, row) in ((ChangeRow[])[attribute1, attribute2, attribute3]).Index())
            ShowChange(row, changes.ElementAtOrDefault(place));
    }

    private static void ShowTitle(VelkWuJiangTeamAttribute title, Label grade, Label name, Sprite icon, Sprite frame)
    {
        grade.Text = ConquestTables.Title(title.titleSid, "des");
        name.Text = ConquestTables.Title(title.titleSid, "titleName");
        VelkAtlasHelper.VelkBindDropSprite(icon, title.name);
        ConquestTables.BindTitleFrame(frame, title.titleSid, false);
    }

    private static void ShowChange(ChangeRow row, VelkAttributeChange? change)
    {
        row.Arrow.Object.ActiveSelf = change != null;
        // Cleared before the null test, so no text from an earlier promotion stays in a row that
        // has nothing to show now.
        row.Name.Text = row.From.Text = row.To.Text = "";
        if (change == null)
            return;
        string Written(int value) => ArmyBonuses.IsPercent(change.attrbuteName) ? ArmyBonuses.Percent(value) : $"{value}";
        row.Name.Text = Local(change.attrbuteName);
        row.From.Text = Written(change.fromValue);
        row.To.Text = Written(change.toValue);
    }

    /// <summary>
    /// Not an iterator itself: the text is set as soon as it is called, and the returned routine
    /// only moves the panel. From 1200 to 1350 it reads "+150".
    /// </summary>
    public IEnumerator FightAdd(int oldVal, int finalVal)
    {
        fightAdd.Text = $"+{finalVal - oldVal}";
        return Flourishes.Rise(fightAddPanel);
    }

    public void OnshadowSuccessVelkClick(SceneObject sender) => levelUpSuccessObj.ActiveSelf = false;
}
