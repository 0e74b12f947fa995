/*
 * Gives an account its role in a zone. The first general is picked before any role exists, so the
 * pick waits in the zone's shared store under the account's key; Create then checks the nickname,
 * builds the state and has FitOut read the pick and hand out the starting goods. A pick is
 * optional, but it must come before Create, since both calls about generals refuse once there is a
 * role.
 */
using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>Makes the role of a zone.</summary>
public sealed class NewPlayerFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkEnterCreateRoleReq, ServerAccept>("EnterCreateRole", (_, _) => new());
        router.Map<ServerAccept, FirstWuJiangList>("getPlayerFirstWujiangList", OfferGenerals);
        router.Map<ServerAccept2, ServerAccept>("confirmFirstWujiang", ChooseGeneral);
        router.Map<VelkSetNicknameRequest, VelkSetNicknameResponse>("confirmNickName", Create);
    }

    private static VelkSetNicknameResponse Create(Call c, VelkSetNicknameRequest request)
    {
        // An existing role and a malformed name raise the same error; a name in use is an ordinary
        // reply with a flag. Nothing is stored in either case.
        Call.Require(!c.HasPlayer && IsNickname(request.nickname), GameError.NameTaken);
        if (c.Database.IsNicknameTaken(c.Zone, request.nickname))
            return new() { nicknameUsed = true };
        var state = new PlayerState
        {
            Id = $"{c.Account}",
            NickName = request.nickname,
            Created = c.Now,
            CityGrows = true,
        };
        state.Stamina = new() { Count = c.Rules.Level(1).MaxStamina, Since = c.Now };
        state.SkillPoints = new() { Count = c.Rules.Whole("maxSkillPoints"), Since = c.Now };
        // FitOut goes in as a callback because it works on c.Player, and there is none before this
        // call.
        c.CreatePlayer(state, () => FitOut(c));
        return new() { regTime = RegisteredAt(c.Player) };
    }

    private static void FitOut(Call c)
    {
        string? first = c.Database.Shared(FirstKey(c)) is { } chosen ? Encoding.UTF8.GetString(chosen) : null;
        // The pick takes the place of each row that begins with "wujiang_" but keeps that row's
        // count; without a pick the table's own generals are given.
        foreach (var row in c.Rules.Data["srv_start"].Rows)
            c.Give(first != null && row.Key.StartsWith("wujiang_", StringComparison.Ordinal) ? first : row.Key, row.Int("count"));
        // Must follow the gifts, as it lines up the generals just received. The table has to yield
        // at least one, or there is no first name for the head.
        c.Player.Formation = [.. c.Player.Generals.Take(Team.Slots).Select(g => g.Name)];
        c.Player.Head = c.Player.Formation[0];
    }

    // The first general is chosen before there is a role to have him.

    private static string FirstKey(Call c) => $"first/{c.Zone}/{c.Account}";

    /// <summary>
    /// Keeps the order of srv_first. A key without a row in startAni comes back as null and is
    /// dropped by OfType.
    /// </summary>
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
        // Choosing again overwrites the earlier pick, so the last one before Create counts.
        c.Database.SetShared(FirstKey(c), Encoding.UTF8.GetBytes(request.accStr1));
        return new() { accStr = "1" };
    }

    /// <summary>
    /// Created is in Unix milliseconds and the text is in UTC: 0 gives 1970-01-01 00:00:00.
    /// </summary>
    public static string RegisteredAt(PlayerState player) =>
        $"{DateTimeOffset.FromUnixTimeMilliseconds(player.Created):yyyy-MM-dd HH:mm:ss}";

    /// <summary>Twelve letters, of which those above 255 count twice. A bracket could begin a colour mark.</summary>
    public static bool IsNickname(string name) =>
        name != ""
        && name.Sum(letter => letter > 255 ? 2 : 1) <= 12
        && !name.Any(letter => char.IsWhiteSpace(letter) || letter is ',' or '[')
        && Lettering.Shown(name) == name
        && !Lettering.MixesAlphabets(name)
        && !Lettering.IsOfGame(name);
}
