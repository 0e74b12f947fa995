/*
 * Raises the titles of generals for tokens, seats generals as governors of cities in held states,
 * and turns both into bonuses for the army. Totals adds up the title rows of the player's generals
 * and the state bonuses that Province lets through; Bonus puts that sum on the general it is
 * called for, and the client can ask for the same sum. Promote and Appoint check the request
 * first, then settle all states, and only then change Titles or Governors, since both set the pace
 * at which states grow.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The titles of generals and their offices as governors. Both strengthen the whole army, in every mode.</summary>
public sealed class TitleFeature : IFeature
{
    public void Map(Router router)
    {
        router.MapConquest<ServerAccept, VelkWujiangTeamInfoResp>(
            "reqWujiangTeamInfo",
            (c, _) => new() { WujiangTeamInfos = c.Player.Generals.ConvertAll(general => Entry(c, general.Name)) }
        );
        router.MapConquest<ServerAccept, VelkZlzyAttribute>("reqZlzyAttribute", (c, _) => Totals(c));
        router.MapConquest<VelkReqWujiangUpTitle, VelkRespWujiangUpTitle>("reqWuJiangUpTitle", Promote);
        router.MapConquest<VelkReqAppointedManager, VelkRespAppointedManager>("appointedManager", Appoint);
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        // No title at all skips the sum, the states' bonuses included.
        if (owner.Player.Conquest.Titles.Count == 0)
            return;
        var totals = Totals(owner);
        // A general takes one of the two attack sums: the Mog one when HurtType is not 0,
        // otherwise the Phy one.
        bool isMage = PlayerRecords.HurtType(owner.Rules.Data.Unit(general.Name)) != 0;
        // The totals are added to what is there already, so a second call on the same bonus would
        // count them twice.
        var gains = bonus.Added;
        gains.Life += totals.teamHp;
        gains.LifePercent += totals.teamHpPercent;
        gains.Attack += isMage ? totals.teamMogAtk : totals.teamPhyAtk;
        gains.AttackPercent += isMage ? totals.teamMogAtkPercent : totals.teamPhyAtkPercent;
        gains.Hit += totals.teamHit;
        gains.Dodge += totals.teamDodge;
        gains.Crit += totals.teamCrit;
        gains.CritDefense += totals.defBao;
        // The position in these lists is the index into the faction arrays, so both must keep the
        // same order and length.
        ReadOnlySpan<int> attack = [totals.atkWei, totals.atkShu, totals.atkWu, totals.atkQun];
        ReadOnlySpan<int> defense = [totals.defWei, totals.defShu, totals.defWu, totals.defQun];
        for (int faction = 0; faction < attack.Length; faction++)
        {
            gains.FactionAttackPercent[faction] += attack[faction];
            gains.FactionDefensePercent[faction] += defense[faction];
        }
    }

    /// <summary>What all titles and all governors give together. The first title gives nothing.</summary>
    public static VelkZlzyAttribute Totals(Call c)
    {
        var totals = new VelkZlzyAttribute();
        // Goes by the generals the player has, so a title saved for anyone else adds nothing.
        foreach (var general in c.Player.Generals)
            if (c.Player.Conquest.Titles.TryGetValue(general.Name, out int title))
                Add(totals, c.Rules.Conquest.Title(general.Name, title));
        foreach (int state in c.Player.Conquest.Provinces.Keys)
        foreach (var bonus in new Province(c, state).BonusesInForce)
            Add(totals, bonus);
        return totals;
    }

    /// <summary>
    /// Title rows and state rows fill different fields of the sum. A field that is to count in the
    /// totals has to be added by hand here or in the overload for states.
    /// </summary>
    private static void Add(VelkZlzyAttribute totals, VelkWuJiangTeamAttribute title)
    {
        totals.teamHp += title.teamHp;
        totals.teamPhyAtk += title.teamPhyAtk;
        totals.teamMogAtk += title.teamMogAtk;
        totals.teamHit += title.teamHit;
        totals.teamDodge += title.teamDodge;
        totals.teamCrit += title.teamCrit;
        totals.teamHpPercent += title.teamHpPercent;
        totals.teamPhyAtkPercent += title.teamPhyAtkPercent;
        totals.teamMogAtkPercent += title.teamMogAtkPercent;
    }

    private static void Add(VelkZlzyAttribute totals, VelkStateAttribute state)
    {
        totals.atkWei += state.atkWei;
        totals.atkShu += state.atkShu;
        totals.atkWu += state.atkWu;
        totals.atkQun += state.atkQun;
        totals.defWei += state.defWei;
        totals.defShu += state.defShu;
        totals.defWu += state.defWu;
        totals.defQun += state.defQun;
        totals.defBao += state.defBao;
    }

    /// <summary>0 for a general without an office.</summary>
    private static int CityOf(Call c, string general) =>
        c.Player.Conquest.Governors.FirstOrDefault(seat => seat.Value == general).Key;

    private static int FactionOf(Call c, string general) => c.Rules.Data["actor"][general].Int("country");

    /// <summary>
    /// The price shown is for the step up from the current title, the same amount that Promote
    /// takes. At the top title there is no next row, and null says so.
    /// </summary>
    private static VelkWujiangTeamInfo Entry(Call c, string general)
    {
        var rules = c.Rules.Conquest;
        int title = c.Player.Conquest.TitleOf(general);
        return new()
        {
            citySid = CityOf(c, general),
            countryId = FactionOf(c, general),
            wuJiangTeamAttribute = rules.Title(general, title),
            currentJiangLing = c.Player.TokensOf(general),
            neddJiangLing = rules.Price(title),
            nextWuJiangTeamAttribute = title < rules.TopTitle ? rules.Title(general, title + 1) : null,
        };
    }

    private static VelkRespWujiangUpTitle Promote(Call c, VelkReqWujiangUpTitle request)
    {
        if (c.Player.General(request.wujiangName) is not { Name: var general })
            return new();
        int title = c.Player.Conquest.TitleOf(general);
        // Payment comes last in the condition, so a general at the top title pays nothing.
        if (title >= c.Rules.Conquest.TopTitle || !c.Take(Purse.Tokens + general, c.Rules.Conquest.Price(title)))
            return new();
        // Growth sums the governors' titles, so the hours so far are settled before the title
        // rises. With stateGrowthPerTitle at 2, a governor going from 1 to 2 would otherwise add 2
        // points for each unsettled hour.
        Province.SettleAll(c);
        c.Player.Conquest.Titles[general] = title + 1;
        // Totals strengthen the whole army, so the reply carries all generals and not just the one
        // promoted.
        return new()
        {
            success = true,
            wujiangTeamInfo = Entry(c, general),
            wujiangs = c.Summaries(),
            wujiangdetial = c.Player.Generals.ConvertAll(c.Detail),
        };
    }

    private static VelkRespAppointedManager Appoint(Call c, VelkReqAppointedManager request)
    {
        var province = new Province(c, request.stateSid);
        string general = request.wujiangName;
        // IsHeld is asked first, so the cities are looked up only for a state the player has.
        if (!province.IsHeld || !ConquestBarrier.CitiesOf(request.stateSid).Contains(request.citySid))
            return new();
        if (c.Player.General(general) == null || FactionOf(c, general) == ConquestRules.BannedIn(request.stateSid))
            return new();
        // All states and not just this one: the general may be leaving a seat in another state,
        // whose growth then changes too.
        Province.SettleAll(c);
        // A general holds one seat at most, so the old one is cleared first; without one, CityOf
        // gives 0 and Remove finds nothing. Whoever governed the new city loses it by the
        // overwrite.
        c.Player.Conquest.Governors.Remove(CityOf(c, general));
        c.Player.Conquest.Governors[request.citySid] = general;
        return new() { result = true, stateDso = province.Status() };
    }
}
