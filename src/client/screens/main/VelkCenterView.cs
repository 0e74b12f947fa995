/*
 * Asks the server for notices every 120 seconds and shows them in turn. SyncNotice sends the
 * request, Take replaces the waiting list, and Display empties it from the front. The flag
 * isDisplaying keeps a second Display from starting beside the first.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>News of the server in the middle of the screen, one after another.</summary>
public sealed class VelkCenterView : SingletonBehaviour<VelkCenterView>
{
    private const float AskEvery = 120;

    private Label content = null!;
    private Panel window = null!;
    private List<VelkCenterNoticeItem> noticeList = [];
    private bool isDisplaying;
    private float lastTime;

    /// <summary>Where it stands, a dialogue has its lines.</summary>
    private static bool MustWait =>
        VelkSysNoticeView.NewsMustWait || VelkUIDialog.instance is { Exists: true, isDialoging: true };

    protected override void Wake()
    {
        base.Wake();
        (content, window) = (Labels[0], Panels[0]);
        Empty();
    }

    public void VelkShow()
    {
        Empty();
        StartAnew(SyncNotice(), nameof(SyncNotice));
    }

    private IEnumerator SyncNotice()
    {
        // Starts at the full interval, so the first request goes out at once.
        for (lastTime = AskEvery; ; lastTime += Clock.Delta)
        {
            if (lastTime >= AskEvery)
            {
                lastTime = 0;
                Session.VelkHttpRequest<ServerAccept, VelkCenterNotice>(
                    "getCenterNotice",
                    new(),
                    Take,
                    null,
                    er: true,
                    dr: true,
                    showLoading: false
                );
            }
            yield return null;
        }
    }

    /// <summary>New ones take the places of those that still wait.</summary>
    private void Take(VelkCenterNotice reply)
    {
        // The reply may come after this view has gone, or without a list.
        if (!Exists || reply?.noticeList is not { } news)
            return;
        noticeList = [.. news];
        // A running Display reads the field anew for each notice and so finds the new list by
        // itself.
        if (!isDisplaying && noticeList.Count > 0)
            Start(Display());
    }

    private IEnumerator Display()
    {
        isDisplaying = true;
        while (noticeList is [var notice, ..])
        {
            noticeList.RemoveAt(0);
            content.Text = notice.content;
            for (float shown = Clock.Delta; shown <= notice.seconds; )
            {
                window.Object.ActiveSelf = !MustWait;
                yield return null;
                // Time counts only while nothing forces it to wait: a notice of 5 seconds, hidden
                // for 3 by a dialogue, is over after about 8.
                if (!MustWait)
                    shown += Clock.Delta;
            }
            Empty();
        }
        isDisplaying = false;
    }

    private void Empty()
    {
        content.Text = "";
        window.Object.ActiveSelf = false;
    }
}
