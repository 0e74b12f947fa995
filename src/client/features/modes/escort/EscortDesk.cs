/*
 * Holds the rules that the escort windows share: the states of a slot, the checks before a search
 * or a robbery, and the search itself. CanSearch asks for silver first and robbing power second,
 * and callers are to ask it before Search, which checks neither.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the escort share.</summary>
public static class EscortDesk
{
    public const int Idle = 0,
        OnTheRoad = 1,
        Arrived = 2;

    extension(VelkHuBaoItem slot)
    {
        // The slot's own level is enough: with vipLevel 3, a player of level 2 is locked out and
        // one of level 3 is not.
        public bool IsLocked => Player.VipLevel < slot.vipLevel;
    }

    public static string VelkShowTime(long milliseconds) => Durations.Hours(milliseconds);

    /// <summary>Tells the player what he lacks.</summary>
    public static bool CanSearch(int price) => TopBar.CheckSilver(price) && CanRob();

    public static bool CanRob() => VelkCheckStatusHelper.VelkCheckRobPower(Session.VelkGetHuBaoResp().robPower);

    /// <param name="playerId">Whom to take revenge on; empty for anybody.</param>
    public static void Search(string playerId, int price, Action<VelkHuBaoSearchResp> onFound)
    {
        PublisherReports.Used("Silver", price);
        Session.VelkHuBaoSearch(playerId, Show, null);

        void Show(VelkHuBaoSearchResp reply)
        {
            // The top bar is refreshed whether or not anybody was found; only then do success and
            // failure part.
            TopBar.UpdateValue();
            if (reply.success)
                onFound(reply);
            else
                Hint(Local("hubaosearchfail"));
        }
    }

    public static void ShowKind(Sprite icon, int type) => icon.Name = VelkHuBaoTbl.GetIcon(type);
}
