/*
 * Puts boxes and questions beside the patrol's road and settles them when the player opens or
 * answers one. Nothing here runs on a timer: asking for the list first adds whatever has come due
 * since the last time. The waiting events, the time of the next one and the questions still to be
 * asked are kept in the player's Patrol. Opening and answering both go through Take, which removes
 * the event before anything is given, so one event pays once at most.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The boxes and questions that turn up beside the patrol's road.</summary>
public sealed class RoadsideFeature : IFeature
{
    private const int Answers = 4;

    public void Map(Router router)
    {
        router.MapConquest<ServerAccept, VelkRespRandomEventItem>("ZlzyRandomEvent", (c, _) => Events(c));
        router.MapConquest<VelkReqRandomEventReward, VelkRespRandomEventReward>("ZlzyRandomEventtRewards", OpenBox);
        router.MapConquest<VelkReqRandomEventQuestion, VelkRespRandomEventQuestion>("ZlzyRandomEventtQuestion", Answer);
    }

    private static VelkRespRandomEventItem Events(Call c)
    {
        var patrol = c.Player.Patrol;
        long gap = (long)(c.Rules.Number("roadsideHours") * Hour);
        // 0 marks a patrol whose events were not asked for yet: it starts with one box and two
        // questions.
        if (patrol.NextEvent == 0)
        {
            foreach (bool isBox in (bool[])[true, false, false])
                Add(c, isBox);
            patrol.NextEvent = c.Now + gap;
        }
        int most = c.Rules.Whole("roadsideMost");
        // Makes up for each gap that has passed, so the gap must be above 0 or the loop would not
        // end. With a gap of 2 hours and the next event due 1 hour after he leaves, 6 hours away
        // bring three, at 1, 3 and 5, and the next is due at 7. On a full road the time still
        // moves on and that event is lost.
        for (; c.Until(patrol.NextEvent) == 0; patrol.NextEvent += gap)
            if (patrol.Events.Count < most)
                Add(c, c.Random.NextDouble() < c.Rules.Number("roadsideBoxChance"));
        return new()
        {
            // None comes while the road is full.
            nextTime = patrol.Events.Count < most ? c.Until(patrol.NextEvent) : 0,
            randomEventList = patrol.Events.ConvertAll(waiting => Record(c, waiting)),
        };
    }

    private static void Add(Call c, bool isBox)
    {
        var events = c.Player.Patrol.Events;
        // Except leaves only places with nothing on them, so a place holds one event at most; the
        // table needs at least roadsideMost places.
        var happened = new RoadsideEvent
        {
            Place = c.Random.AnyOf(Ids(c, "ConquerRandomEventPos").Except(events.Select(e => e.Place))),
        };
        // A box keeps Question at 0, which is how TypeOf tells the two apart, so question ids have
        // to differ from 0. The asker is one of the player's own generals, and it is that
        // general's tokens the prize consists of.
        if (!isBox)
        {
            happened.Question = NextQuestion(c);
            happened.Asker = c.Random.AnyOf(c.Player.Generals).Name;
        }
        events.Add(happened);
    }

    /// <summary>None comes again before all have been asked.</summary>
    private static int NextQuestion(Call c)
    {
        // The saved rest of the current round; each draw leaves it, and an empty one is filled
        // from the whole table.
        var left = c.Player.Patrol.Questions;
        if (left.Count == 0)
            left.AddRange(Ids(c, "srv_question"));
        int question = c.Random.AnyOf(left);
        left.Remove(question);
        return question;
    }

    private static IEnumerable<int> Ids(Call c, string table) => c.Rules.Data[table].Rows.Select(row => int.Parse(row.Key));

    private static int TypeOf(RoadsideEvent happened) =>
        happened.Question == 0 ? VelkLookForEventType.Box : VelkLookForEventType.Question;

    private static Goods Prize(Call c, RoadsideEvent question) =>
        new(Purse.Tokens + question.Asker, c.Rules.Whole("roadsideTokens"));

    private static VelkRandomEventItem Record(Call c, RoadsideEvent happened) =>
        new()
        {
            posID = happened.Place,
            type = TypeOf(happened),
            questionID = happened.Question,
            rewards = happened.Question == 0 ? [] : [Prize(c, happened).Reward],
        };

    /// <summary>Uses the event up; null when there is none like it.</summary>
    private static RoadsideEvent? Take(Call c, int place, int type, int question)
    {
        var events = c.Player.Patrol.Events;
        // Place, type and question must all match what waits there, so a request from an outdated
        // list finds nothing.
        var found = events.Find(happened => (happened.Place, TypeOf(happened), happened.Question) == (place, type, question));
        return found != null && events.Remove(found) ? found : null;
    }

    private static VelkRespRandomEventReward OpenBox(Call c, VelkReqRandomEventReward request)
    {
        // Question 0 is fixed here, so a request with the type of a question matches nothing.
        // Without a box nothing is rolled and the reply carries success false.
        var box = Take(c, request.posID, request.type, question: 0);
        List<Goods> contents = box == null ? [] : [.. c.Roll("roadside")];
        c.Give(contents);
        return new()
        {
            success = box != null,
            randomEventItem = box == null ? null : Record(c, box),
            rewards = contents.ConvertAll(goods => goods.Reward),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>A wrong answer uses the question up as well: four tries would always win.</summary>
    private static VelkRespRandomEventQuestion Answer(Call c, VelkReqRandomEventQuestion request)
    {
        // Checked before Take, so that an answer outside 1 to 4 or a wrong type leaves the
        // question in place.
        bool isAnswer = request is { answerID: >= 1 and <= Answers, type: VelkLookForEventType.Question };
        var asked = isAnswer ? Take(c, request.posID, request.type, request.questionID) : null;
        // A question missing from the table yields null, which equals no answer, and so counts as
        // wrong.
        bool isRight = asked != null && c.Rules.Data["srv_question"].Find($"{asked.Question}")?.Int("answer") == request.answerID;
        List<Goods> prize = isRight ? [Prize(c, asked!)] : [];
        c.Give(prize);
        return new()
        {
            isCorrect = isRight,
            randomEventItem = asked == null ? null : Record(c, asked),
            rewards = prize.ConvertAll(goods => goods.Reward),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }
}
