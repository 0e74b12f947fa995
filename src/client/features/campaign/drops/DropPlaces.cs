/*
 * Turns the type and ids of a drop place into what a guide needs: title, stage line, attempts
 * left, target window and the gate that may bar it. Each of these is a switch of its own over the
 * type, so a new type needs a case in each or falls to that switch's default. WayTo only describes
 * the window; Go opens it from the one in front. Attempts come back through a callback, because
 * some have to be requested first.
 */
using Banners.Messages;
using static Banners.Messages.VelkDropSourceType;

namespace Banners.Client;

/// <summary>Each kind of place where things can be had: what it is called, how often it may be tried, and which window it is.</summary>
public static class DropPlaces
{
    /// <param name="Anew">The window may already lie below the guide: all that is open closes for it.</param>
    public sealed record Way(WindowCall Window, bool Before3D = false, bool Anew = false);

    /// <summary>
    /// Needs a source whose dropSource is set, as do the two tests below. This isn't the plain
    /// opposite of IsLocked: a status that neither of them lists is false for both.
    /// </summary>
    public static bool IsOpen(VelkDropSourceItem source) =>
        source.dropSource!.status is VelkGuanQiaStatus.Unlocked or VelkGuanQiaStatus.passed or VelkGuanQiaStatus.ThreeStar;

    public static bool IsLocked(VelkDropSourceItem source) =>
        source.dropSource!.status is VelkGuanQiaStatus.None or VelkGuanQiaStatus.Locked;

    public static bool IsStore(VelkDropSourceItem source) => VelkDropSourceType.IsStore(source.dropSource!.type);

    /// <summary>An id that is no number names no row.</summary>
    public static int Number(string id) => int.TryParse(id, out int number) ? number : 0;

    /// <summary>
    /// A campaign chapter's difficulty is worked out as (number - 1) / 100, capped at Hell: 5 gives
    /// 0, 101 gives 1, 205 gives 2, and 305 is held at 2. An id that isn't a number counts as 0,
    /// and -1 / 100 rounds to 0, so it reads as Normal. Types without a case get the text for no
    /// way to get the item.
    /// </summary>
    public static string Title(VelkDropTableItem place) =>
        place.type switch
        {
            PVE => Named(
                Local("ZhuXian"),
                Local($"dropGuidePveModel_{Math.Min(CampaignTables.Hell, (Number(place.id1) - 1) / 100)}")
            ),
            LIEZHUAN => Named(Local("LieZhuan"), Cell("actor", place.id1, "title")),
            PVP => Named(Local("LeiTai")),
            AlwaysAttack => Named(Local("GongChengLueDi")),
            JJCExchange => Named(Local("JJCExchange")),
            GCBZExchange => Named(Local("GCBZExchange")),
            HengSao => Named(Cell("hengsao", VelkHengSaoTbl.GetDaGuanKey(Number(place.id1)), "title")),
            QunXiong => Named(Cell("qunxiong", VelkQunXiongTbl.GetDaGuanKey(Number(place.id1)), "title")),
            HuntHorse => Named(Local("HorseHunt_Get")),
            YYBG => Named(Local("baguayinyang_Get")),
            huntSoul => Named(Local("fightSoulHunt_Get")),
            ConquestCity => Named(Local("conquest_title")),
            ConquestPatrol => Named(Local("conquest_patrolTitle")),
            ConquestExchange => Named(Local("store_title_zlzy")),
            _ => $" {Local("NoWayToGet")}",
        };

    public static string StageLine(VelkDropTableItem place)
    {
        // LIEZHUAN and ConquestCity don't use this chapter: the first puts id1 into its key as
        // text, the second parses it as a city.
        var (chapter, stage) = (Number(place.id1), Number(place.id2));
        // PVP and AlwaysAttack have no stage to name, so they come out empty, like unknown types.
        return place.type switch
        {
            PVE => CampaignTables.StageTitle(chapter, stage),
            LIEZHUAN => Cell("pve_liezhuan", VelkPVEHelper.GetLieZhuanKey(place.id1, stage), "name"),
            JJCExchange => Local("JJCExchange_xiaoguan"),
            GCBZExchange => Local("GCBZExchange_xiaoguan"),
            HengSao => Named(Cell("hengsao", VelkHengSaoTbl.GetXiaoGuanKey(chapter, stage), "title")),
            QunXiong => Named(Cell("qunxiong", VelkQunXiongTbl.GetXiaoGuanKey(chapter, stage), "title")),
            HuntHorse or huntSoul => Named(Local("main_hunt_xiaoguan")),
            YYBG => Local("main_bagua_xiaoguan"),
            ConquestCity => Local("conquest_dropCity", ConquestTables.CityName(Number(place.id1))),
            ConquestPatrol => Local("conquest_patrolSource"),
            ConquestExchange => Local("conquest_storeSource"),
            _ => "",
        };
    }

    /// <param name="tell">Gets what is left and what a day has, perhaps after a request; never for a place without attempts.</param>
    public static void AskAttempts(VelkDropTableItem place, Action<int, int> tell)
    {
        // Callers can't count on an answer: a type without a case, or a case whose condition
        // fails, ends without calling tell. What is shown meanwhile must be able to stand.
        var (chapter, stage) = (Number(place.id1), Number(place.id2));
        switch (place.type)
        {
            // An id that isn't a number gives chapter 0, for which no request is sent and tell
            // isn't called.
            case PVE when chapter > 0:
                // An answer without data is told as 0 left of 0, unlike a missing chapter, which
                // isn't told at all.
                Session.VelkGetPVESaoDangInfo(
                    chapter,
                    stage,
                    found => tell(found?.leaveCount ?? 0, found?.totalCount ?? 0),
                    null
                );
                break;
            case LIEZHUAN:
                Session.VelkGetLieZhuanSaoDangInfo(
                    place.id1,
                    stage,
                    found => tell(found?.leaveCount ?? 0, found?.totalCount ?? 0),
                    null
                );
                break;
            case PVP:
                Session.VelkGetPVPInfo(ladder => tell(ladder.leaveCount, ladder.totalCount), null);
                break;
            case AlwaysAttack:
                Session.VelkInitAlwaysAttack(state => TellEndlessAttempts(state, tell));
                break;
            // Looked up in the session without a callback, so tell runs before AskAttempts
            // returns. If the session has no such chapter, nothing is told; QunXiong below works
            // alike.
            case HengSao when Session.VelkGetHengSaoDaGuanInfo(chapter) is { } rampage:
                tell(rampage.leaveCount, rampage.totalCount);
                break;
            case QunXiong when Session.VelkGetQunXiongDaGuanInfo(chapter) is { } heroes:
                tell(heroes.leaveCount, heroes.totalCount);
                break;
            case YYBG:
                Session.VelkInitBaZhenTu(maze => tell(maze.leaveCount, maze.totalCount), null);
                break;
        }
    }

    private static void TellEndlessAttempts(VelkAlwaysAttackInitResp state, Action<int, int> tell)
    {
        // What is left is the allowance of the player's VIP level less today's tries: 5 allowed
        // and 2 used leave 3. Without VIP data the allowance counts as 0, and without
        // alwaysAttackInfo nothing is told.
        if (state.alwaysAttackInfo is { } info)
            tell((Session.VelkSysInfo.CurrentVIPLevelInfo?.alwaysAttackCount ?? 0) - info.todayCount, info.totalCount);
    }

    /// <param name="refresh">Redraws the screen that needs the item.</param>
    public static Way? WayTo(VelkDropTableItem place, Action? refresh)
    {
        var (chapter, stage) = (Number(place.id1), Number(place.id2));
        // Null means that no window belongs to the type, so callers must check before Go. Only the
        // horse hunt takes refresh into its window; for the others it has to be handed to Go.
        return place.type switch
        {
            PVE => new(pveVelkUIManager.With(chapter, stage)),
            LIEZHUAN => new(liezhuanVelkUIManager.With(place.id1, stage), Before3D: true),
            PVP => new("ui_win_pvp"),
            AlwaysAttack => new("ui_win_alwaysattack"),
            JJCExchange => new(storeVelkUIManager.With("jjc")),
            GCBZExchange => new(storeVelkUIManager.With("gcbz")),
            HengSao => new("ui_win_hengsao", Before3D: true),
            QunXiong => new("ui_win_qunxiong", Before3D: true),
            HuntHorse => new(hunthorseVelkUIManager.With(refresh)),
            YYBG => new("ui_win_bazhentu", Before3D: true),
            huntSoul => new("ui_win_huntsoul"),
            ConquestCity => new("ui_win_conquer", Anew: true),
            ConquestPatrol => new("ui_win_ConquerLookFor", Before3D: true),
            ConquestExchange => new(storeVelkUIManager.With("zlzy")),
            _ => null,
        };
    }

    /// <summary>Why the player can't go there yet: the feature is closed to him, or only the stage.</summary>
    public static string WhyLocked(VelkDropTableItem place) =>
        FeatureOf(place) is { IsOpen: false } feature ? feature.Demand : Local("guideStatus_1");

    /// <summary>Stores are the only places whose rule the client tests itself.</summary>
    public static bool MayShop(VelkDropTableItem store) => FeatureOf(store).IsOpen;

    /// <summary>
    /// Stores share the gate of the mode they belong to, so JJCExchange opens together with PVP,
    /// and GCBZExchange with AlwaysAttack. MayShop and WhyLocked both rely on this. PVE and unknown
    /// types fall to the campaign's gate, so the result is usable for any type.
    /// </summary>
    private static FeatureGate FeatureOf(VelkDropTableItem place) =>
        place.type switch
        {
            LIEZHUAN => Features.Biography,
            PVP or JJCExchange => Features.Ladder,
            AlwaysAttack or GCBZExchange => Features.Endless,
            HengSao => Features.SweepThrough,
            QunXiong => Features.Heroes,
            HuntHorse => Features.Horses,
            huntSoul => Features.FightSouls,
            YYBG => Features.Maze,
            ConquestCity or ConquestPatrol or ConquestExchange => Features.Conquest,
            _ => Features.Campaign,
        };

    /// <summary>Leads there from the window in front.</summary>
    /// <param name="refresh">Redraws that window when the player is back.</param>
    public static void Go(Way way, Action? refresh)
    {
        var windows = UIController.instance;
        // There must be a current window when Go is called: it is the parent for the new one and,
        // unless the way is Anew, the one that gets refresh.
        var opener = windows.uiManager!;
        // The opener doesn't stay underneath in this case, so there is no return to redraw for and
        // refresh is dropped.
        if (way.Anew)
        {
            windows.ChangeWindow(opener.Object, way.Window, way.Before3D, null);
            return;
        }
        // Set before the opener is hidden, so that it is in place whenever the player comes back.
        // A null refresh also replaces one left from an earlier trip.
        opener.RedrawOnReturn = refresh;
        windows.ShowWindowWithOthersHide(opener.Object, way.Window, way.Before3D, null);
    }

    private static string Named(string place) => Local("bracketed", place);

    private static string Named(string place, string part) => Local("bracketedThen", place, part);

    private static string Cell(string table, string key, string column) => ResTableFullNameWrapper.GetItem(table, key, column);
}
