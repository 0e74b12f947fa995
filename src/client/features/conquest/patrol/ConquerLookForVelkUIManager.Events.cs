/*
 * Lists the events waiting by the road and plays them out. GetRandomEvent fetches the list and
 * starts a countdown, which fetches it again when it runs out. A clicked box is opened at once,
 * while a question first opens a panel whose answer goes to the server. Both end in EndEvent,
 * which shows the gifts or a hint and then reloads the list.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Boxes and questions wait beside the road.
public sealed partial class ConquerLookForVelkUIManager
{
    private const string Questions = "ConquerRandomQuestion",
        Token = "jiangling_";
    private const int Answers = 4;

    private VelkRespRandomEventItem randomEventInfo = new();
    /// <summary>
    /// Remembers the clicked event, since the answer cells report just the number of the answer.
    /// </summary>
    private VelkRandomEventItem curEventItem = new();

    private SceneObject randomEventObj = null!,
        querstionPanel = null!;
    private VelkRandomEventManager randomEventList = null!;
    private List<VelkLookForAnswerItem> answerItems = [];
    private Label randomEventTime = null!,
        questionlabel = null!;
    private Sprite questioner = null!;

    private void TakeEventWidgets()
    {
        randomEventObj = Objects[8];
        randomEventList = randomEventObj.Add<VelkRandomEventManager>();
        querstionPanel = Objects[9];
        // The answer cells start at object 10, and their order gives each answer its number.
        answerItems = [.. CellsAt<VelkLookForAnswerItem>(10, Answers)];
        randomEventTime = Labels[10];
        questionlabel = Labels[11];
        questioner = Sprites[0];
        var questionPanel = Clicks[7];
        questionPanel.onClick = VelkCloesQuestionPanel;
    }

    public void GetRandomEvent() =>
        Session.GetRoadsideEvents(reply =>
        {
            randomEventInfo = reply;
            // Hides the whole block around the time when no further event is announced.
            randomEventTime.Object.Parent!.ActiveSelf = reply.nextTime > 0;
            randomEventList.VelkBindValue(reply.randomEventList, OnRandomEventVelkClick);
            // Each reply begins the countdown afresh with the new time, under a fixed name.
            StartAnew(ShowRandomEventTime(), nameof(ShowRandomEventTime));
        });

    public IEnumerator ShowRandomEventTime()
    {
        // Without a next time there is nothing to wait for, and the cycle of countdown and request
        // ends here.
        if (randomEventInfo.nextTime <= 0)
            yield break;
        // Steps the inner countdown by hand and passes on what it yields, so that this coroutine
        // waits just as long.
        for (var ticks = CountDown(randomEventInfo.nextTime, Show); ticks.MoveNext(); )
            yield return ticks.Current;
        Act(GetRandomEvent);

        void Show(long left)
        {
            // Written back at each tick, so nextTime holds what is left and not what the server
            // first sent.
            randomEventInfo.nextTime = left;
            randomEventTime.Text = Durations.Hours(left);
        }
    }

    public void OnRandomEventVelkClick(VelkRandomEventItem item)
    {
        // Kept before the branch because OnAnswerVelkClick reads it later. Types other than these
        // two do nothing.
        curEventItem = item;
        if (item.type == VelkLookForEventType.Question)
            AskQuestion(item);
        else if (item.type == VelkLookForEventType.Box)
            OpenBox(item);
    }

    private void OpenBox(VelkRandomEventItem box)
    {
        // As with an audience, the names are read before the request that may bring new generals.
        allWuJiangs = Session.GetAllWuJiangNames();
        Session.VelkGetRandomEventReward(
            box.posID,
            box.type,
            reply => EndEvent(reply.success, reply.rewards, "conquerReward_failure"),
            null
        );
    }

    private void AskQuestion(VelkRandomEventItem question)
    {
        // Reads one column from the row of this question.
        string Cell(string column) => ResTableFullNameWrapper.GetItem(Questions, $"{question.questionID}", column);

        // An empty text counts as a question that is not in the table: it is logged and the panel
        // stays shut.
        if (Cell("questionDes") == "")
        {
            Log.Info("题库未找到该题目");
            return;
        }
        querstionPanel.ActiveSelf = true;
        questionlabel.Text = Cell("questionDes");
        // The picture comes from the first token among the rewards, with the prefix cut off:
        // jiangling_abc asks for abc. Without a token the picture is left as it was.
        if (question.rewards.Find(reward => reward.itemName.StartsWith(Token, StringComparison.Ordinal)) is { } tokens)
            VelkAtlasHelper.VelkBindDropSprite(questioner, tokens.itemName[Token.Length..], true);
        // Columns and reported answers both count from 1, so the first cell reads answerID_1 and
        // sends 1.
        foreach (var (index, answer) in answerItems.Index())
            answer.VelkBindValue(index + 1, Cell($"answerID_{index + 1}"), OnAnswerVelkClick);
    }

    public void OnAnswerVelkClick(int answer)
    {
        allWuJiangs = Session.GetAllWuJiangNames();
        Session.VelkGetRandomEventQuestionReward(
            curEventItem.posID,
            curEventItem.questionID,
            VelkLookForEventType.Question,
            answer,
            reply =>
            {
                // The panel closes on a wrong answer too; there is no second try from here.
                querstionPanel.ActiveSelf = false;
                EndEvent(reply.isCorrect, reply.rewards, "conquerVisit_randomQuestionFalse");
            },
            null
        );
    }

    private void EndEvent(bool success, List<VelkRewardItem> rewards, string failure)
    {
        if (success)
            ShowReceived(rewards);
        else
            Hint(Local(failure));
        // Asked for after success and failure alike, so the road shows what the server still
        // holds.
        GetRandomEvent();
    }

    /// <summary>
    /// Just hides the panel. Nothing is sent, so the question is not answered by closing it.
    /// </summary>
    public void VelkCloesQuestionPanel(SceneObject sender) => querstionPanel.ActiveSelf = false;

    public void OnCloseQuestionVelkClick(SceneObject sender) => VelkCloesQuestionPanel(sender);
}
