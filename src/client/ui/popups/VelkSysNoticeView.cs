using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The strip through which the realm's news run, and a banner for those who pay to be heard. It asks for news every minute; what
/// comes with them keeps the player's own numbers right.
/// </summary>
public sealed class VelkSysNoticeView : SingletonBehaviour<VelkSysNoticeView>
{
    private const float noticeStart = 240,
        noticeEnd = -110,
        Speed = 60,
        syncNoticeDeltaTime = 60,
        showVipWindowTime = 10;
    private const string lastNoticeTime = "60";
    private const int VipChannel = 5;

    private readonly Queue<string> sysNoticeList = [];
    private Label notice = null!,
        vipLabel = null!;
    private SceneObject window = null!,
        vipwindow = null!;
    private Panel? strip;
    private bool isLabelMoving;

    /// <summary>
    /// News would lie over the title or the close button of a window, the picture before a fight or its clock, so they wait until
    /// that has gone.
    /// </summary>
    public static bool NewsMustWait =>
        FrameHead.IsAnyShown || BattleCamera.IsOpen || VelkBattleLoading.instance is { Exists: true, VelkisShowing: true };

    protected override void Wake()
    {
        base.Wake();
        (notice, vipLabel) = (Labels[0], Labels[1]);
        (window, vipwindow) = (Objects[0], Objects[1]);
        strip = window.Get<Panel>();
        // Above every window, with a camera of its own.
        Utils.SetLayer(Object, Layers.Number("SysNotice"));
        window.ActiveSelf = vipwindow.ActiveSelf = false;
    }

    public void StartMove()
    {
        notice.Text = "";
        window.ActiveSelf = true;
        // Without news there is nothing to see.
        if (!isLabelMoving)
            strip?.Alpha = 0;
        StartAnew(getSysNotice(), nameof(getSysNotice));
    }

    public void EndMove()
    {
        Stop(nameof(getSysNotice));
        window.ActiveSelf = false;
    }

    /// <summary>Shows what somebody said on the channel that everybody hears.</summary>
    public void ReceiveVipChatMsg(ChatRecord record)
    {
        if (record.chatType != VipChannel)
            return;
        vipwindow.ActiveSelf = true;
        vipLabel.Text = Local("chat_says", record.content!.nickName, record.content.content);
        StartAnew(OccupyScreenTiming(), nameof(OccupyScreenTiming));
    }

    private IEnumerator getSysNotice()
    {
        DoGetNotice();
        for (float lastTime = 0; ; lastTime += Clock.Delta)
        {
            if (lastTime >= syncNoticeDeltaTime)
            {
                lastTime = 0;
                DoGetNotice();
            }
            yield return null;
        }
    }

    private void DoGetNotice()
    {
        if (GenSDKHelper.instance.HideActivity || GenSDKHelper.instance.HideChannel)
            return;
        Session.VelksyncSysInfo(new() { accStr = lastNoticeTime }, Receive, null);
    }

    private void Receive(VelkSysNotice? news)
    {
        if (!Exists)
            return;
        if (TopBar.IsAlive())
            TopBar.UpdateValue();
        foreach (string text in news?.noticeList ?? [])
            sysNoticeList.Enqueue(text);
        if (!isLabelMoving && Object.Active)
            Start(noticeLabelMoving());
    }

    protected override void OnDisable() => isLabelMoving = false;

    private IEnumerator noticeLabelMoving()
    {
        isLabelMoving = true;
        while (sysNoticeList.TryDequeue(out string? text))
        {
            notice.Text = text;
            float width = notice.Width,
                end = noticeEnd - width,
                duration = (noticeStart + width) / Speed;
            for (float passed = 0; passed < duration; )
            {
                bool waits = NewsMustWait;
                strip?.Alpha = waits ? 0 : 1;
                Move(noticeStart + (end - noticeStart) * passed / duration);
                float before = Clock.Real;
                yield return null;
                if (!waits)
                    passed += Clock.Real - before;
            }
            Move(end);
        }
        isLabelMoving = false;
        strip?.Alpha = 0;

        void Move(float x) => notice.Object.LocalPosition = new(x, 0, 0);
    }

    private IEnumerator OccupyScreenTiming()
    {
        for (float shown = 0; shown < showVipWindowTime; )
        {
            // It too would lie over titles and clocks.
            vipwindow.ActiveSelf = !NewsMustWait;
            yield return null;
            if (vipwindow.ActiveSelf)
                shown += Clock.Delta;
        }
        vipLabel.Text = "";
        vipwindow.ActiveSelf = false;
    }
}
