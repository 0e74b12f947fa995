/*
 * Throws random requests at a real server that runs on a copy of the thirty-day save. The test
 * maps the realm's features onto a router of its own and calls it directly, so it can list the
 * request types and run each in every round. Before each request Learn gathers the names that
 * exist now, Make fills a record by reflection, and Encode turns it into protobuf. A GameError
 * counts as a proper refusal; any other exception, or goods below zero afterwards, is a fault.
 */
using System.Collections;
using Banners.Client;
using Banners.Game;
using Banners.Server;
using ProtoBuf;

namespace Banners.Tests.Server;

/// <summary>
/// A player of thirty days sends everything that is served, over a week and filled with whatever comes: his own things,
/// those of others, nothing at all, and numbers beyond all bounds.
/// </summary>
public sealed class AnyRequestTests : IDisposable
{
    /// <summary>
    /// Records at depth 4 keep their default fields, which ends the recursion for types that
    /// contain themselves.
    /// </summary>
    private const int Rounds = 12,
        DeepestRecord = 4;
    private const long Account = 100_001;

    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;
    /// <summary>
    /// The fixed seed repeats the same draws in each run. One more or one less draw shifts all that
    /// follow.
    /// </summary>
    private readonly Random dice = new(1);
    private string[] generals = [],
        things = [];

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public async Task Whatever_is_sent_is_answered_or_refused_and_leaves_nobody_in_debt()
    {
        Save.Day30.CopyTo(folder, GameData.Installed, Languages.English);
        var clock = new ServerFixture.TestClock { Now = Save.Day30.OpensAt };
        await using var server = await LocalServer.Start(
            new()
            {
                Content = GameData.Installed,
                Database = ServerHost.DatabaseIn(folder),
                Clock = clock,
                Seed = 1,
                Language = Languages.English,
                PasswordRounds = 1,
            }
        );
        var realm = server.Realm;
        var router = new Router(realm);
        foreach (var feature in realm.Features)
            feature.Map(router);
        var session = realm.Sessions.Open([]);
        string zone = realm.Act(session, c => c.Database.AccountOf(Account)!.LastZone);
        var faults = new List<string>();
        int answers = 0;
        // Next(1, 24) gives 1 to 23 hours, so twelve rounds pass about six days on average.
        for (int round = 0; round < Rounds; round++, clock.Now += TimeSpan.FromHours(dice.Next(1, 24)))
            foreach (var (name, record) in router.Requests)
            {
                // A login among them may have made somebody else of him.
                (session.Account, session.Zone) = (Account, zone);
                // Repeated for each request, because the one before may have changed what he owns.
                realm.Act(session, Learn);
                object request = Make(record, 0);
                try
                {
                    router.Run(name, new(session, Request: name, Encode(request), Enveloped: true));
                    answers++;
                }
                catch (GameError) { }
                catch (Exception e)
                {
                    faults.Add($"{name} {Words(request)} ends in {e}");
                }
                (session.Account, session.Zone) = (Account, zone);
                // Looked at after refusals too, so an action that took its price and then failed
                // is caught. Only the first debt is named.
                if (realm.Act(session, c => c.Player.Goods.Where(good => good.Value < 0).ToList()) is [var debt, ..])
                    faults.Add($"{name} {Words(request)} leaves him with {debt}");
            }
        Assert.NoFaults(faults.Take(10));
        // Keeps the test from passing because nearly everything was refused: with 100 request
        // types, more than 600 of the 1200 must be answered.
        Assert.True(answers > Rounds * router.Requests.Count / 2, $"Only {answers} requests were read at all.");
    }

    private bool Learn(Call c)
    {
        generals = [.. c.Player.Generals.Select(general => general.Name)];
        // Mixes what he owns with task keys, his own id, a rival's, an unknown name and an empty
        // one.
        things =
        [
            .. c.Player.Goods.Keys,
            .. c.Rules.Data["srv_task"].Rows.Select(row => row.Key),
            c.Player.Id,
            Rivals.Id(1),
            "nobody",
            "",
        ];
        return true;
    }

    // ---- requests ----

    private object Make(Type type, int depth)
    {
        if (type == typeof(string))
            return Pick(dice.Next(2) == 0 ? generals : things);
        // Has to come before IsPrimitive, which is true for bool as well.
        if (type == typeof(bool))
            return dice.Next(2) == 0;
        if (type == typeof(byte[]))
            return new byte[dice.Next(40)];
        // Draws 0 to 5 whether or not the enum defines that value.
        if (type.IsEnum)
            return Enum.ToObject(type, dice.Next(6));
        // ChangeType throws on overflow, outside the caller's try, so primitive fields must be
        // able to hold whatever Number gives, -1 and int.MinValue included.
        if (type.IsPrimitive)
            return Convert.ChangeType(Number(), type);
        // A list gets up to six elements. A record has about one field in ten left at its default,
        // as a client might omit it.
        object made = Activator.CreateInstance(type)!;
        if (made is IList list)
            for (int count = dice.Next(7); count > 0; count--)
                list.Add(Make(type.GetGenericArguments()[0], depth + 1));
        else
            foreach (var field in type.GetFields().Where(field => field.IsDefined(typeof(ProtoMemberAttribute), true)))
                if (depth < DeepestRecord && dice.Next(10) > 0)
                    field.SetValue(made, Make(field.FieldType, depth + 1));
        return made;
    }

    /// <summary>
    /// One draw in ten is an extreme, one is below 1000, and the other eight give 0 to 7, small
    /// enough to hit real positions and counts.
    /// </summary>
    private int Number() =>
        dice.Next(10) switch
        {
            0 => Pick([int.MinValue, -1, int.MaxValue]),
            1 => dice.Next(1000),
            _ => dice.Next(8),
        };

    /// <summary>
    /// The array must not be empty: Next(0) gives 0, and the index would then be out of range.
    /// </summary>
    private T Pick<T>(T[] from) => from[dice.Next(from.Length)];

    private static byte[] Encode(object record)
    {
        using var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, record);
        return stream.ToArray();
    }

    /// <summary>
    /// The records keep their values in fields, which the serializer leaves out unless told
    /// otherwise.
    /// </summary>
    private static string Words(object record) =>
        System.Text.Json.JsonSerializer.Serialize(record, new System.Text.Json.JsonSerializerOptions { IncludeFields = true });
}
