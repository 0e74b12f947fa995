/*
 * Drives the request queue of the service client against a staged server that replies only when a
 * test tells it to. Ask queues a request and notes in heard either the text of the reply or the
 * failure; Answer replies to a sent request and runs a frame so that the client can take the reply
 * in. The tests then compare stage.Names, the requests really sent, with heard, the callbacks
 * really run, both in order.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Service;

public sealed class QueueTests : IDisposable
{
    private readonly ServiceStage stage = new();
    private readonly List<string> heard = [];

    private static VelkHttpWrapper Service => ServiceStage.Service;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The then action runs inside the success callback, so a test can ask for something more while
    /// the client is still handling the reply.
    /// </summary>
    private void Ask(string name, Action? then = null, bool loading = true) =>
        Service.VelkHttpRequest(
            name,
            new ServerAccept(),
            (ServerAccept r) =>
            {
                heard.Add(r.accStr);
                then?.Invoke();
            },
            () => heard.Add(name + " failed"),
            true,
            true,
            loading
        );

    private void Answer(string name)
    {
        // Takes the newest request of that name and throws if none was sent. Answering only marks
        // the exchange as done, so the frame after it is what lets the callback run.
        stage.Sent.Last(s => s.Name == name).Answer(new ServerAccept { accStr = name });
        World.Frame();
    }

    [Fact]
    public void Requests_go_one_by_one_and_a_callback_goes_first()
    {
        Ask("first", () => Ask("urgent"));
        Ask("second");
        World.Frame();
        Assert.Equal(["first"], stage.Names);
        // "urgent" is asked for inside this callback, when "second" is already waiting, and must
        // still be sent before it.
        Answer("first");
        Assert.Equal(["first", "urgent"], stage.Names);
        Answer("urgent");
        World.Frame();
        Answer("second");
        Assert.Equal(["first", "urgent", "second"], heard);
    }

    [Theory]
    [InlineData(923, true, "923")]
    [InlineData(923, false, null)]
    [InlineData(942, true, null)]
    [InlineData(946, true, null)]
    public void A_failure_never_blocks_the_next_request(int code, bool loading, string? shown)
    {
        Ask("bad", loading: loading);
        Ask("next");
        // Refuse turns the code into one byte, 923 - 899 = 24, where a good reply starts with 0.
        stage.Sent[0].Refuse(code);
        World.Frame();
        World.Frame();
        Assert.Equal(["bad", "next"], stage.Names);
        Assert.Empty(heard);
        // With no warnings SingleOrDefault gives a default tuple whose Text is null, so null here
        // means that nothing was shown. A second warning would throw.
        Assert.Equal(shown, stage.Warnings.SingleOrDefault().Text);
        if (shown == null)
            return;
        // The failure callback waits for this press, while "next" has long been sent.
        stage.Warnings[0].Press!();
        Assert.Equal(["bad failed"], heard);
    }

    [Fact]
    public void What_was_asked_for_one_player_never_reaches_the_next()
    {
        Service.VelkResetSkillNum(_ => heard.Add("late"), null);
        Ask("never sent");
        Service.VelkClear();
        Ask("mine");
        // This answers the request sent before VelkClear, so its player must not reach the model.
        stage.Sent[0].Answer(new VelkResetSkillNumResp { playerInfo = new() { nickName = "the one before" } });
        World.Frame();
        World.Frame();
        Assert.Equal(["ResetSkillNum", "mine"], stage.Names);
        Assert.Equal("", Service.playerInfo.nickName);
        // The late reply has not opened the queue either.
        Ask("waits");
        World.Frame();
        Assert.Equal(2, stage.Sent.Count);
        Answer("mine");
        Assert.Equal(["mine"], heard);
    }

    [Fact]
    public void The_guide_reports_a_step_once_its_request_is_answered()
    {
        Ask("step");
        Service.VelkGuideStepFinished(new());
        // Several frames, to show that time alone does not send the report.
        for (int i = 0; i < 5; i++)
            World.Frame();
        Assert.Equal(["step"], stage.Names);
        Answer("step");
        World.Frame();
        Assert.Equal(["step", "GuideStepFinished"], stage.Names);
    }

    [Fact]
    public void Tasks_ride_on_replies()
    {
        Ask("fight");
        stage
            .Sent[0]
            .Answer(
                new ServerAccept(),
                [
                    new() { taskId = "a" },
                    new()
                    {
                        taskId = "b",
                        curTime = 1,
                        totalTime = 1,
                    },
                ]
            );
        World.Frame();
        Assert.True(Service.VelkHasTask);
        Ask("look");
        Answer("look");
        Assert.Equal(["a", "b"], Service.taskCache.taskContents.Select(t => t.taskId));
        Ask("claim");
        // An empty list still sets finishTask and so empties the cache, whereas "look" brought no
        // list and left it alone.
        stage.Sent[2].Answer(new ServerAccept(), []);
        World.Frame();
        Assert.Empty(Service.taskCache.taskContents);
    }
}
