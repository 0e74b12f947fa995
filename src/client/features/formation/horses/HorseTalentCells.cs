using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A talent in words: its row of the table with its value put in.</summary>
internal readonly struct TalentText(VelkHorseTalentInfo talent)
{
    public string[] Row { get; } = VelkHorseTalentTab.VelkGetTalentInfos($"{talent.talentId}");

    public string Attribute => string.Format(Row[4], talent.attributeNum);
    public string Level => Row[5];

    /// <summary>Its line in the summary of a horse.</summary>
    public string Line => Local("horseTalentDescFormat", Row[6], Row[0], Attribute);

    public string Colored(string text) => Local($"horseTalent_color{talent.talentLevel}", text);

    public void ShowIcon(Sprite icon) => VelkAtlasHelper.VelkBindSprite(icon, Row[2], Row[3]);
}

/// <summary>One of a horse's four places for a talent. A finger on it brings up the tip that all talents share.</summary>
public abstract class HorseTalentCell : CachedBehaviour, IPressed
{
    public Sprite icon = null!,
        frame = null!;
    public Label talentName = null!,
        attribute = null!,
        level = null!,
        notGet = null!;
    public SceneObject texts = null!,
        recommend = null!;
    public SceneObject? lockBtn;
    public Sprite? lockMark;
    public UI3DFX fx = null!;

    protected VelkHorseTalentInfo talent = new();

    protected bool isNull => talent.talentName == "";
    protected virtual bool HasTip => !isNull;

    protected override void Wake() => TakeFields();

    public void OnPress(bool pressed)
    {
        if (HasTip)
            TalentDescProp.instance.Show(
                icon.Object,
                talent,
                UIController.instance.CalcDepthOffset(),
                pressed,
                new TalentText(talent).Row
            );
    }

    protected void Show(VelkHorseTalentInfo shown)
    {
        talent = shown;
        recommend.ActiveSelf = talent is { isRecommend: true, talentLevel: >= HorseTalentLevel.Hight };
        icon.Object.ActiveSelf = !isNull;
        if (isNull)
        {
            frame.Name = VelkStarHelper.EMPTY_ITEM;
            talentName.Text = attribute.Text = level.Text = "";
            notGet.Text = Local(talent.isInit ? "horseTalent_notGet" : $"horseTalent_openStar{talent.pos}");
            return;
        }
        var text = new TalentText(talent);
        text.ShowIcon(icon);
        VelkStarHelper.VelkBindItemFrame(frame, talent.talentLevel, false);
        talentName.Text = text.Colored(talent.talentName);
        attribute.Text = text.Colored(text.Attribute);
        level.Text = text.Level;
        notGet.Text = "";
    }
}

/// <summary>A talent that the horse has; it can be locked against the next roll.</summary>
public class HorseTalentBatchRefreshOwnItem : HorseTalentCell
{
    public bool isSelected;

    public int pos => talent.pos;

    public void VelkBindValue(VelkHorseTalentInfo talent, Action<HorseTalentBatchRefreshOwnItem> onLock, bool locked)
    {
        Show(talent);
        isSelected = locked;
        lockBtn!.ActiveSelf = !isNull;
        lockBtn.Get<OnClickWrapper>()!.onClick = _ =>
        {
            onLock(this);
            ShowLock();
        };
        ShowLock();
    }

    private void ShowLock() => lockMark!.Name = isSelected ? "ui_jc_suo1" : "ui_jc_suo2";
}

/// <summary>The same in the general's window, where its words give way to those of a roll.</summary>
public sealed class HorseTalentInitProp : HorseTalentBatchRefreshOwnItem
{
    protected override bool HasTip => base.HasTip && !texts.ActiveSelf;

    public void VelkChangeStatus(bool show) => texts.ActiveSelf = show;
}

/// <summary>A talent that a roll offers.</summary>
public sealed class HorseTalentRefreshItem : HorseTalentCell
{
    public void VelkBindValue(VelkHorseTalentInfo talent, bool playFx)
    {
        Show(talent);
        fx.Stop();
        if (playFx && !isNull)
            fx.Play();
    }
}

public sealed class HorseTalentRefreshResultList : VelkCheckedListBase<VelkHorseTalentRefreshResult>
{
    public const string Cell = "ui_item_horseTalentBatchRefresh";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(HorseTalentRefreshResultItem);
}

public sealed class HorseTalentRefreshResultItem : VelkCheckedItemBase<VelkHorseTalentRefreshResult>
{
    private HorseTalentRefreshItem[] talents = [];

    protected override void Wake()
    {
        talents = [.. Enumerable.Range(0, TalentLocks.Positions).Select(i => Objects[i].GetOrAdd<HorseTalentRefreshItem>())];
        checkObj = Objects[4];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkHorseTalentRefreshResult val)
    {
        foreach (var (cell, talent) in talents.Zip(val.talentInfos))
            cell.VelkBindValue(talent, playFx: false);
    }
}

/// <summary>The positions that the next roll leaves alone, and what they cost.</summary>
/// <param name="Locked">Shared by the general's window and the window that rolls ten times.</param>
internal sealed record TalentLocks(List<int> Locked)
{
    public const int Positions = 4;

    private static List<HorseTalentLockInfo> Prices => Session.VelkSysInfo.horseLockInfos;

    public static int goldRefreshCost => Prices.FirstOrDefault()?.refreshCost ?? 0;
    public int goldLockCost => Prices.Find(row => row.lockNum == Locked.Count)?.lockCost ?? 0;

    /// <summary>A lock that was set on another horse may lie where this one has no talent: it would be charged for nothing.</summary>
    public void Bind(
        IEnumerable<HorseTalentBatchRefreshOwnItem> cells,
        VelkHorseDetailPB horse,
        Action<HorseTalentBatchRefreshOwnItem> onLock
    )
    {
        Locked.RemoveAll(position => horse.horseTalent[position].talentName == "");
        foreach (var (cell, talent) in cells.Zip(horse.horseTalent))
            cell.VelkBindValue(talent, onLock, Locked.Contains(talent.pos));
    }

    /// <returns>False when no more may be locked; the player has been told.</returns>
    public bool Flip(HorseTalentBatchRefreshOwnItem cell)
    {
        if (!cell.isSelected && !VelkCheckStatusHelper.VelkCheckRefreshLockCount(Locked.Count))
            return false;
        cell.isSelected = !cell.isSelected;
        if (cell.isSelected)
            Locked.Add(cell.pos);
        else
            Locked.Remove(cell.pos);
        return true;
    }

    /// <summary>All four talents that the horse would have with a roll.</summary>
    public static List<VelkHorseTalentInfo> After(VelkHorseTalentRefreshResult roll, VelkHorseDetailPB horse) =>
        horse.horseTalent.ConvertAll(own => roll.talentInfos.Find(rolled => rolled.pos == own.pos) ?? own);

    /// <summary>Asks before talents are replaced or thrown away.</summary>
    public static void Confirm(string question, Action onSure)
    {
        VelkAlertView.instance.VelkShowAlertView(
            Local("tip"),
            question,
            Local("cancel"),
            null,
            Local("sure"),
            onSure,
            false,
            true
        );
        VelkAlertView.instance.IgnoreEnter();
    }
}
