/*
 * Works out a soul's level, gain and worth as food, builds the client's items from them, and puts
 * newly received souls in the bag. The level is not stored: Progress derives it from Eaten and the
 * zhanhun table, and Gain uses it to find the cell in zhanhunadd. Souls that arrive are noted in
 * ChangedSouls, which ChangedSoulItems reads for the reply.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Server;

/// <summary>What a fight soul is worth, by the same tables from which the client makes its previews.</summary>
public static class FightSouls
{
    public const string Prefix = "fightsoul_";

    /// <summary>
    /// Indexed by star minus one, so a soul's stars have to lie between 1 and 5.
    /// </summary>
    private static readonly string[] starColumns = ["white", "green", "blue", "purple", "orange"];

    public static int LastSoulLevel(this Call c) => c.Rules.Data["zhanhun"].Rows.Count();

    /// <summary>Those that take a place in the bag.</summary>
    public static int LooseSouls(this Call c) => c.Player.SoulBag.Souls.Count(soul => !soul.IsEssence);

    /// <summary>For every reply that may give some: the client learns of them in no other way.</summary>
    public static List<FightSoulItem> ChangedSoulItems(this Call c) => [.. c.ChangedSouls.Select(c.SoulItem)];

    /// <summary>
    /// Pays for each level out of Eaten until the rest is too small. If levels 1 and 2 need 10 and
    /// 20 and are not the last, 25 eaten gives level 2 with 15 of 20. The last level shows 0,
    /// whatever is left over.
    /// </summary>
    public static (int Level, int Exp, int Needed) Progress(this Call c, Soul soul)
    {
        int exp = soul.Eaten;
        int last = c.LastSoulLevel();
        for (int level = 1; ; level++)
        {
            int needed = c.Rules.Data["zhanhun"][$"{level}"].Int(starColumns[soul.Star - 1]);
            if (level == last)
                return (level, 0, needed);
            if (exp < needed)
                return (level, exp, needed);
            exp -= needed;
        }
    }

    /// <summary>What one of them gives as food: nothing that it has eaten is lost.</summary>
    public static int FoodValue(this Call c, Soul soul) =>
        c.Rules.Data["fightsoul"][$"{soul.Type}_{soul.Star}"].Int("eatAddVal") + soul.Eaten;

    public static float Gain(this Call c, Soul soul)
    {
        if (soul.IsEssence)
            return c.FoodValue(soul);
        string cell = c.Rules.Data["zhanhunadd"][$"{soul.Type}_{c.Progress(soul).Level}"][starColumns[soul.Star - 1]];
        // Parsed with the invariant culture, so that the decimal point is read alike on every
        // server.
        return float.Parse(c.Text(cell), CultureInfo.InvariantCulture);
    }

    public static FightSoulItem SoulItem(this Call c, Soul soul) =>
        new()
        {
            id = soul.Id,
            type = soul.Type,
            star = soul.Star,
            level = c.Progress(soul).Level,
            totalExp = c.FoodValue(soul),
            addVal = c.Gain(soul),
            count = soul.Count,
        };

    public static FightSoul SoulSlot(this Call c, Soul soul)
    {
        var (_, exp, needed) = c.Progress(soul);
        return new()
        {
            pos = soul.Slot,
            soulItem = c.SoulItem(soul),
            curExp = exp,
            needExp = needed,
            addVal = c.Gain(soul),
        };
    }

    /// <param name="name">"fightsoul_2_4" is of kind 2 and has four stars.</param>
    internal static void AddSouls(this Call c, string name, long count)
    {
        var bag = c.Player.SoulBag;
        // Both numbers are read from the end of the name, so each must be a single digit.
        int type = name[^3] - '0';
        int star = name[^1] - '0';
        if (type == FightSoulType.FightSoulType_Exp)
        {
            // Essence is kept in one stack for each star. A new stack starts at 0, because the
            // count is added next.
            var stack = bag.Souls.Find(soul => soul.IsEssence && soul.Star == star) ?? Add(0);
            Cap.Add(ref stack.Count, count);
            c.ChangedSouls.Add(stack);
            return;
        }
        for (int i = 0; i < count; i++)
            c.ChangedSouls.Add(Add(1));
        if (star < FightSoulStar.FightSoulStar_Purple)
            return;
        // Worn souls count for the deed as well as those in the bag.
        var all = bag.Souls.Concat(c.Player.Generals.SelectMany(general => general.Souls));
        c.Achieved(Deed.EpicSouls, all.Count(soul => !soul.IsEssence && soul.Star >= FightSoulStar.FightSoulStar_Purple));

        Soul Add(int pieces)
        {
            // LastId only rises here, so the id of an eaten soul is not given out again.
            bag.Souls.Add(
                new()
                {
                    Id = ++bag.LastId,
                    Type = type,
                    Star = star,
                    Count = pieces,
                }
            );
            return bag.Souls[^1];
        }
    }
}
