using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class StoreHabits : Habits
{
    public override IEnumerable<Sight> Sights => [new(ReviewMainWindow) { InReview = true }];
}
