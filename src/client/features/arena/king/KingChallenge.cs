using System.Collections;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the Kings' Arena share on the way to a challenge.</summary>
public static class KingChallenge
{
    extension(VelkWangZhePB state)
    {
        public bool allFormationed =>
            state.formations.Take(VelkWangZheBaseWindow.TeamCount).Count(team => team.wuJiangs is { Count: > 0 })
            == VelkWangZheBaseWindow.TeamCount;

        public VelkWangZhePB Copied() => new VelkWangZhePB().CopyFrom(state);
    }

    /// <summary>Milliseconds until the next challenge is allowed.</summary>
    internal static float Rest => Session.VelkWangZheNextFightTime;

    internal static string RestText => Durations.Minutes((long)Rest);

    internal static string TitleOf(string lord) => Local("TongTianOppFormationTitle", lord);

    /// <summary>The sides light up, and the mark between them strikes and goes on burning.</summary>
    internal static IEnumerator ShowFx(UI3DFX fx, UI3DFX vsFx1, UI3DFX vsFx2)
    {
        fx.Play();
        yield return null;
        vsFx2.Play(() => vsFx1.Play());
    }

    internal static void ShowTeams(UIManager from, VelkWangZheOpp opp)
    {
        var lord = new VelkWangZheRankPlayerInfo
        {
            playerId = opp.playerId,
            nickName = opp.nickName,
            rank = opp.rank,
            headTexture = opp.headTexture,
            level = opp.level,
            formations = opp.formations,
            wuJiangs = opp.wuJiangs,
        };
        from.VelkShowWindow(from.Object, wangzheoppformationVelkUIManager.With(lord), true, null);
    }

    /// <summary>Closes so many windows behind the loading screen, and starts the first battle of the series.</summary>
    /// <param name="changed">The teams have still to go to the server.</param>
    internal static void Fight(UIManager from, int backLevel, VelkWangZheOpp opp, List<VelkFormation> teams, bool changed)
    {
        Session.VelkStartWangZheBattle(opp.playerId, teams, changed, Launch, null);

        void Launch(VelkWangZheBattleResp series)
        {
            var king = new Opponent(opp.playerId, opp.nickName, opp.headTexture);
            IntoBattle.Launch(from, backLevel, new SeriesFight(series.levelInfos, king));
        }
    }
}
