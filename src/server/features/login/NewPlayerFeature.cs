using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>Makes the role of a zone, and keeps the progress through the guides, which begins before there is a role.</summary>
public sealed class NewPlayerFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkEnterCreateRoleReq, ServerAccept>("EnterCreateRole", (_, _) => new());
        router.Map<ServerAccept, FirstWuJiangList>("getPlayerFirstWujiangList", OfferGenerals);
        router.Map<ServerAccept2, ServerAccept>("confirmFirstWujiang", ChooseGeneral);
        router.Map<VelkSetNicknameRequest, VelkSetNicknameResponse>("confirmNickName", Create);
        router.Map<VelkGuideListPB, VelkGuideListPB>("CheckGuide", CheckGuides);
        router.Map<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", FinishStep);
    }

    private static VelkSetNicknameResponse Create(Call c, VelkSetNicknameRequest request)
    {
        Call.Require(!c.HasPlayer && IsNickname(request.nickname), GameError.NameTaken);
        if (c.Database.IsNicknameTaken(c.Zone, request.nickname))
            return new() { nicknameUsed = true };
        var state = new PlayerState
        {
            Id = $"{c.Account}",
            NickName = request.nickname,
            Created = c.Now,
        };
        state.Stamina = new() { Count = c.Rules.Level(1).MaxStamina, Since = c.Now };
        state.SkillPoints = new() { Count = c.Rules.Whole("maxSkillPoints"), Since = c.Now };
        c.CreatePlayer(state, () => FitOut(c));
        return new() { regTime = RegisteredAt(c.Player) };
    }

    private static void FitOut(Call c)
    {
        string? first = c.Database.Shared(FirstKey(c)) is { } chosen ? Encoding.UTF8.GetString(chosen) : null;
        foreach (var row in c.Rules.Data["srv_start"].Rows)
            c.Give(first != null && row.Key.StartsWith("wujiang_", StringComparison.Ordinal) ? first : row.Key, row.Int("count"));
        c.Player.Formation = [.. c.Player.Generals.Take(Team.Slots).Select(g => g.Name)];
        c.Player.Head = c.Player.Formation[0];
    }

    // The first general is chosen before there is a role to have him.

    private static string FirstKey(Call c) => $"first/{c.Zone}/{c.Account}";

    private static FirstWuJiangList OfferGenerals(Call c, ServerAccept request)
    {
        Call.Require(!c.HasPlayer, GameError.NoFirstChoice);
        return new()
        {
            wujiangs =
            [
                .. c
                    .Rules.Data["srv_first"]
                    .Rows.Select(r => c.Rules.Data["startAni"].Find(r.Key))
                    .OfType<Table.Row>()
                    .Select(r => new WujiangInfo
                    {
                        name = r.Key,
                        weaponHandType = r.Int("weaponHandType"),
                        weaponName = r["weapon"],
                        assistWeaponName = r["assistWeapon"],
                    }),
            ],
        };
    }

    private static ServerAccept ChooseGeneral(Call c, ServerAccept2 request)
    {
        Call.Require(!c.HasPlayer, GameError.NoFirstChoice);
        Call.Require(c.Rules.Data["srv_first"].Find(request.accStr1) != null, GameError.NotOffered);
        c.Database.SetShared(FirstKey(c), Encoding.UTF8.GetBytes(request.accStr1));
        return new() { accStr = "1" };
    }

    public static string RegisteredAt(PlayerState player) =>
        $"{DateTimeOffset.FromUnixTimeMilliseconds(player.Created):yyyy-MM-dd HH:mm:ss}";

    /// <summary>Twelve letters, of which those above 255 count twice.</summary>
    public static bool IsNickname(string name) =>
        name != ""
        && name.Sum(letter => letter > 255 ? 2 : 1) <= 12
        && !name.Any(letter => char.IsWhiteSpace(letter) || char.IsControl(letter) || letter == ',');

    // Guides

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
        var unlocks = c.Rules.Data["srv_guide"];
        foreach (var guide in c.Rules.Data["guide"].Rows)
        {
            int index = int.Parse(guide.Key);
            bool finished = kept.Finished.Contains(index);
            if (guide["skipServer"] == "1" && !finished)
                continue;
            // A guide waits for the feature that it leads through.
            var own = unlocks.Find(guide.Key);
            var feature = c.Rules.Unlock(own?["feature"] ?? "");
            reply.guides.Add(
                new()
                {
                    index = index,
                    finished = finished,
                    unlockLevel = feature.Level,
                    unlockLevelId = Math.Max(feature.Stage, own?.Int("stage") ?? 0),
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
        foreach (var sent in Known(c, request))
        {
            if (sent.finished)
                kept.Finished.Add(sent.index);
            foreach (var step in sent.steps.Where(s => s.finished))
            {
                string key = GuideState.Step(sent.index, step.step);
                kept.Steps.Add(key);
                if (c.HasPlayer && c.Rules.Data["srv_guidereward"].Find(key) is { } reward && kept.Rewarded.Add(key))
                    c.Give(reward.GoodsIn("goods"));
            }
        }
        c.Database.SetShared(GuideKey(c), Wire.Encode(kept));
        return c.HasPlayer
            ? new()
            {
                packageItems = c.ChangedStacks(),
                wuJiangs = c.ChangedSummaries(),
                playerInfo = c.PlayerInfo(),
            }
            : new();
    }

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
