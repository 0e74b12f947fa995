/*
 * Shows the outcome of a draw as a chain of cards. VelkOnRespSuccess stores the drawn list in resp
 * with index at 0, and ShowItem reveals the card at index and moves on by way of
 * DoOnbackgroundVelkClick. A general interrupts the chain: his own window covers this one, and
 * VelkdoUnhide takes the chain up again. Past the last card, EndResults clears the state and
 * brings back the panel. Pending steps run under the name ShowItem, so a touch can stop the one in
 * progress before it steps on itself.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What was drawn lands card by card; a general steps forward in person.
public sealed partial class lookforVelkUIManager
{
    /// <summary>More souls than these at once are a general whom the player had already.</summary>
    private const int MostPlainSouls = 6;

    public SceneObject continueObj = null!,
        hei = null!,
        banner = null!;
    private VelkTitleScript one = null!;
    private VelkTitleScript[] ten = [];

    private VelkLookForResp? resp;
    private int index;

    /// <summary>
    /// Bounded by the cells as well as the drawn items, so ten[index] stays in range: with ten
    /// items and ten cells, index 8 gives true and index 9 false.
    /// </summary>
    private bool HasMore => resp != null && index + 1 < Math.Min(resp.wuJiangs.Count, ten.Length);

    private void InitCards()
    {
        one = Objects[Ten].Add<VelkTitleScript>();
        ten = CellsAt<VelkTitleScript>(0, Ten);
    }

    public override void VelkdoUnhide()
    {
        if (HasMore)
            Start(GoOnAfterReveal(), nameof(ShowItem));
    }

    private IEnumerator GoOnAfterReveal()
    {
        yield return null;
        DoOnbackgroundVelkClick();
    }

    private void VelkOnRespSuccess(VelkLookForResp drawn)
    {
        TopBar.UpdateValue();
        if (drawn.wuJiangs.Count == 0)
        {
            EndResults();
            return;
        }
        resp = drawn;
        index = 0;
        // Draw had set this; clearing it lets a touch hurry the plain cards along.
        inLookFor = false;
        hei.ActiveSelf = banner.ActiveSelf = true;
        Recruiting.BindBanner(banner, drawn.wuJiangs.Exists(IsPerson));
        Start(ShowItem(drawn), nameof(ShowItem));
    }

    private IEnumerator ShowItem(VelkLookForResp drawn)
    {
        var item = drawn.wuJiangs[index];
        var card = drawn.wuJiangs.Count > 1 ? ten[index] : one;
        card.Object.ActiveSelf = true;
        card.VelkRespWuJiang = item;
        PopIn.Begin(card.Object, 0);
        if (IsPerson(item))
        {
            // No touch gets ahead of him.
            inLookFor = true;
            yield return Wait.Seconds(0.4f);
            yield return Start(WhenCurrent(() => OnZhaohuanFinished(drawn)));
            yield break;
        }
        Recruiting.PlaySound("sound_star");
        yield return Wait.Seconds(0.25f);
        if (HasMore)
            DoOnbackgroundVelkClick();
        else
            continueObj.ActiveSelf = true;
    }

    /// <summary>A general, new or not.</summary>
    private static bool IsPerson(VelkLookForRespItem item) =>
        Recruiting.IsGeneral(item.name) || Recruiting.IsSouls(item.name) && item.count > MostPlainSouls;

    /// <summary>
    /// Seven souls, one above MostPlainSouls, reach this as a known general: the prefix is cut from
    /// the name and isNew is false.
    /// </summary>
    private void OnZhaohuanFinished(VelkLookForResp drawn)
    {
        var item = drawn.wuJiangs[index];
        bool isNew = Recruiting.IsGeneral(item.name);
        string general = isNew ? item.name : item.name[Recruiting.SoulPrefix.Length..];
        List<VelkShowWuJiangItem> queue = [new(general, item.star, isNew)];
        List<string> unseen = [.. drawn.wuJiangs.Skip(index + 1).Select(later => later.name)];
        VelkShowWindowWithOthersHide(Object, ShowWujiangVelkUIManager.With(queue, unseen: unseen), true, null);
        inLookFor = false;
        continueObj.ActiveSelf = true;
    }

    public void OnbackgroundVelkClick(SceneObject sender)
    {
        if (inLookFor)
            return;
        Stop(nameof(ShowItem));
        DoOnbackgroundVelkClick();
    }

    private void DoOnbackgroundVelkClick()
    {
        continueObj.ActiveSelf = false;
        if (!HasMore)
        {
            EndResults();
            return;
        }
        index++;
        Start(ShowItem(resp!), nameof(ShowItem));
    }

    /// <summary>
    /// Also runs when a draw fails or brings nothing. Until resp is null, Load won't redraw the
    /// panel.
    /// </summary>
    private void EndResults()
    {
        resp = null;
        index = 0;
        inLookFor = false;
        VelkDoRefreshUI();
    }

    private void HideResults()
    {
        continueObj.ActiveSelf = banner.ActiveSelf = hei.ActiveSelf = false;
        foreach (var card in ten.Append(one))
            card.Object.ActiveSelf = false;
    }
}
