/*
 * Names all the zone's rivals on the first request, then looks them up by id in shared state.
 */
using ProtoBuf;

namespace Banners.Server;

/// <summary>The names under which a zone's rivals go where all realms meet.</summary>
[ProtoContract]
public sealed class NamesAbroad : Extensible
{
    [ProtoMember(1)]
    private Dictionary<string, string> _byId = [];

    public static string Of(Call rival)
    {
        var names = rival.Shared<NamesAbroad>("namesabroad")._byId;
        if (names.Count == 0)
        {
            var maker = new RivalMaker(rival);
            var chance = rival.Seeded("namesabroad");
            // Passing the names dealt so far keeps them distinct, since FreeName itself checks
            // only the zone's nicknames.
            for (int standing = 1; standing <= Rivals.Count; standing++)
                names[Rivals.Id(standing)] = maker.FreeName(chance, names.Values);
        }
        // Throws for an id outside those dealt above.
        return names[rival.Player.Id];
    }
}
