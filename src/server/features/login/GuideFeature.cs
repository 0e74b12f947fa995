using Banners.Messages;

namespace Banners.Server;

/// <summary>Keeps the progress through the guides, which begins before there is a role, and pays what their steps need.</summary>
public sealed class GuideFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkGuideListPB, VelkGuideListPB>("CheckGuide", CheckGuides);
        router.Map<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", FinishStep);
    }

    private static string GuideKey(Call c) => $"guides/{c.Zone}/{c.Account}";

    private static GuideState Guides(Call c) =>
        c.Database.Shared(GuideKey(c)) is { } kept ? c.Database.File.Decode<GuideState>(kept) : new();

    /// <summary>
    /// The client starts every login without progress, so nothing finished is taken away here. A guide that is never reported counts
    /// as finished for the client as soon as it is named: it is named only once a report had it finished.
    /// </summary>
    private static VelkGuideListPB CheckGuides(Call c, VelkGuideListPB request)
    {
        var kept = Guides(c);
        foreach (var sent in Known(c, request))
        {
            if (sent.finished)
                kept.Finished.Add(sent.index);
            foreach (var step in sent.steps.Where(s => s.finished))
                kept.Steps.Add(GuideState.Step(sent.index, step.step));
        }
        c.Database.SetShared(GuideKey(c), Wire.Encode(kept));

        var reply = new VelkGuideListPB();
        foreach (var guide in c.Rules.Data["guide"].Rows)
        {
            int index = int.Parse(guide.Key);
            bool finished = kept.Finished.Contains(index) || IsOutgrown(c, index);
            if (guide["skipServer"] == "1" && !finished)
                continue;
            var unlock = UnlockOf(c, index);
            reply.guides.Add(
                new()
                {
                    index = index,
                    finished = finished,
                    unlockLevel = unlock.Level,
                    unlockLevelId = unlock.Stage,
                    steps =
                    [
                        .. c
                            .Rules.Data["guide_" + guide.Key]
                            .Rows.Select(s => int.Parse(s.Key))
                            .Select(s => new GuideItemPB { step = s, finished = kept.Steps.Contains(GuideState.Step(index, s)) }),
                    ],
                }
            );
        }
        return reply;
    }

    /// <summary>A report replaces the progress, since a replayed step loses its mark; rewards already paid are remembered apart from it.</summary>
    private static VelkGuideStepFinishResp FinishStep(Call c, VelkGuideListPB request)
    {
        var kept = Guides(c);
        (kept.Finished, kept.Steps) = ([], []);
        var gifts = new List<Goods>();
        foreach (var sent in Known(c, request))
        {
            if (sent.finished)
                kept.Finished.Add(sent.index);
            foreach (var step in sent.steps.Where(s => s.finished))
            {
                string key = GuideState.Step(sent.index, step.step);
                kept.Steps.Add(key);
                if (c.Rules.Data["srv_guidereward"].Find(key) is { } reward && IsReached(c, sent.index) && kept.Rewarded.Add(key))
                    gifts.AddRange(reward.GoodsIn("goods"));
            }
        }
        c.Give(gifts);
        c.Database.SetShared(GuideKey(c), Wire.Encode(kept));
        return c.HasPlayer
            ? new()
            {
                packageItems = c.ChangedStacks(),
                wuJiangs = c.ChangedSummaries(),
                playerInfo = c.PlayerInfo(),
                gifts = Goods.Sum(gifts).ConvertAll(gift => gift.Reward),
            }
            : new();
    }

    /// <summary>A guide waits for the feature that it leads through.</summary>
    private static UnlockRule UnlockOf(Call c, int guide)
    {
        var own = c.Rules.Data["srv_guide"].Find($"{guide}");
        var feature = c.Unlock(own?["feature"] ?? "");
        return feature with { Stage = Math.Max(feature.Stage, own?.Int("stage") ?? 0) };
    }

    private static bool IsReached(Call c, int guide) =>
        c.HasPlayer && UnlockOf(c, guide) is var unlock && c.Player.Level >= unlock.Level && c.StagesWon() >= unlock.Stage;

    /// <summary>Who has come far without a lesson doesn't need it any more.</summary>
    private static bool IsOutgrown(Call c, int guide) =>
        c.HasPlayer && c.Rules.Data["srv_guide"].Find($"{guide}")?.Int("until") is > 0 and var until && c.StagesWon() >= until;

    /// <summary>Of a report, the guides and steps that the game has: nothing else is stored.</summary>
    private static IEnumerable<GuidePB> Known(Call c, VelkGuideListPB report) =>
        from sent in report.guides
        where c.Rules.Data["guide"].Find($"{sent.index}") != null
        let steps = c.Rules.Data[$"guide_{sent.index}"]
        select new GuidePB
        {
            index = sent.index,
            finished = sent.finished,
            steps = sent.steps.FindAll(step => steps.Find($"{step.step}") != null),
        };
}
