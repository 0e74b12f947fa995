using Banners.Messages;

namespace Banners.Server;

/// <summary>One part of the game: the requests it answers, and what it adds to the things that all parts share.</summary>
/// <remarks>A feature keeps nothing in its own fields: those would outlive a request that is rolled back.</remarks>
public interface IFeature
{
    void Map(Router router);

    /// <summary>Fills its records in the answer to "syncMainInfo" and lowers the levels that open it.</summary>
    void Load(Call call, VelkMainPBRespExt main) { }

    /// <summary>Fills its countdowns in the poll that comes every minute.</summary>
    void Times(Call call, VelkLoadTimeResp times) { }

    /// <summary>Runs when a role is made, and before its first request of each later day. Never for rivals.</summary>
    void NewDay(Call call) { }

    /// <summary>Adds what it gives a general of any player.</summary>
    void Bonus(Call owner, GeneralState general, Bonus bonus) { }

    /// <summary>Fills its share of a general's full record.</summary>
    void Describe(Call owner, GeneralState general, VelkWuJiang detail) { }

    /// <summary>Its share of the rate by which the shown power of all of a player's generals rises; 0.1 is a tenth.</summary>
    float FightRate(Call owner) => 0;

    /// <summary>Its rows of the task list. Asked after nearly every request, so it only reads.</summary>
    IEnumerable<VelkTaskContent> Tasks(Call call) => [];

    /// <summary>Its places where things drop, the best last. Those that don't name the item are sorted out afterwards.</summary>
    IEnumerable<DropSource> Sources(Call call, string item) => [];

    /// <summary>Takes in a reward that is not merely counted, such as a horse. False for what is not its kind.</summary>
    bool Receive(Call call, Goods goods) => false;

    /// <summary>Orders have been delivered: fills its records in the reply, which lists their products.</summary>
    void Delivered(Call call, VelkCheckOrderResp reply) { }

    /// <summary>The player has paid for a public line in a <see cref="ChatGroup"/>: fills in what it has earned him.</summary>
    void Spoke(Call call, int group, string text, VelkChatInfo reply) { }

    /// <summary>Runs whenever a player is read: puts aside what the tables no longer have, and back what they have again.</summary>
    void Shelve(Call call) { }
}
