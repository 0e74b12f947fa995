using Banners.Messages;

namespace Banners.Server;

/// <summary>A fight between two battle formations that costs nothing, brings nothing and is remembered by nobody.</summary>
public sealed class FriendBattleFeature : IFeature
{
    private const string Field = "scene_taoyuan";

    public void Map(Router router) => router.Map<VelkSingleReq, LevelInfo>("FriendBattle", Start);

    private static LevelInfo Start(Call c, VelkSingleReq request) =>
        c.Other(request.playerId) is { } friend && friend != c ? Level(c, friend) : throw new GameError(GameError.Unreadable);

    public static LevelInfo Level(Call c, Call friend) =>
        Levels.Build(
            c,
            BattleMode.Arena,
            c.Rules.Map(Field),
            Side.Of(c, c.BattleFormation()),
            Side.Of(friend, friend.BattleFormation())
        );
}
