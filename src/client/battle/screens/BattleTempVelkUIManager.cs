using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The door to every fight. It shows nothing: it starts the level that it is handed, and gives way to that mode's battle window
/// once the armies stand.
/// </summary>
public sealed class BattleTempVelkUIManager : UIManager
{
    private const int MostParameters = 7;

    // A start request, a level record or the number of a scripted level; then what the battle window wants to know.
    private object?[] launch = [];

    private object? req => launch.FirstOrDefault();

    public override void VelkInitOther() => hideTopWindow = true;

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        launch = pars;
        mainVelkUIManager.clear();
        ObjectCache.instance.ClearGroup(UIController.instance.groupName, forceGC: true);
        onFinished();
        StartLevel();
    }

    public override void VelkDoEnable() => MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);

    private void StartLevel()
    {
        var level = LevelBehaviour.instance;
        // The request of the fight before must not be taken for this one's.
        level.NullInfo();
        switch (launch)
        {
            case [int specId, ..]:
                level.StartSpecLevel(specId);
                break;
            // A duel among friends changes nothing that would have to be loaded again.
            case [VelkSingleReq duel, _, _, _]:
                level.StartLevel("FriendBattle", duel);
                break;
            case [LevelInfo first, _, _, _, bool, List<LevelInfo>]:
                level.StartSeqLevel(first, keepScene: true);
                break;
            case [LevelInfo first, _, _, _, int, int]:
                level.StartSeqLevel(first, keepScene: true);
                break;
            case [LevelInfo record, ..] when launch.Length is 4 or 5:
                level.StartLocalLevel(record);
                break;
            default:
                SendStartRequest();
                break;
        }
    }

    private bool SendStartRequest() =>
        req switch
        {
            TiaozhanShouchengData request => Send("enterDefenceCityFight", request),
            TiaozhanGuajiData request => Send("enterFight", request),
            VelkAlwaysAttackBattleReq request => Send("AlwaysAttackBattle", request),
            VelkGuoGuanBattleReq request => Send("GuoGuanBattle", request),
            VelkStartHengSaoReq request => Send("startHengSao", request),
            VelkStartLieZhuanReq request => Send("LieZhuanBattle", request),
            StartActivityPveReq request => Send("ActivityPveBattle", request),
            VelkStartMoWangReq request => Send("startMoWang", request),
            VelkStartPVEPB request => Send("PVEBattle", request),
            VelkStartQunXiongReq request => Send("startQunXiong", request),
            StartXianRenReq request => Send("startXianRen", request),
            VelkStartLegionBossReq request => Send("StartLegionBoss", request),
            VelkHuBaoBattleReq request => Send("HuBaoBattle", request),
            VelkStartPVPReq request => Send("PVPBattle", request),
            VelkreqConquerBattleBegin request => Send("reqZlzyBattleBegin", request),
            VelkTongTianBattleReq request => Send("TongTianBattle", request),
            VelkStartLimitBossReq request => Send("startLimitBoss", request),
            VlekBaZhenTuFightReq request => Send("BaZhenTuFightStart", request),
            _ => false,
        };

    private static bool Send<T>(string url, T request)
        where T : class
    {
        Session.VelkStartLevel(url, request);
        return true;
    }

    /// <summary>The window in which a launch is fought; null when no mode launches like that.</summary>
    public static string? WindowOf(object?[] launch) =>
        launch switch
        {
            [int, ..] => "ui_win_battle",
            [TiaozhanShouchengData, ..] => "ui_win_shouchengbattle",
            [TiaozhanGuajiData, ..] => "ui_win_guajibossbattle",
            [VelkStartLegionBossReq or VelkStartLimitBossReq, ..] => "ui_win_limitbossbattle",
            [_, _] => "ui_win_battle",
            { Length: >= 4 and <= MostParameters } => "ui_win_pvpbattle",
            _ => null,
        };

    private void VelkLevelLoaded(object? obj)
    {
        if (WindowOf(launch) is not { } window)
            return;
        var loaded = LoadedLevel.Of(obj);
        // Each floor of the tower begins with the skills in the player's own hands.
        if (req is VelkTongTianBattleReq)
            LocalPlayerData.SetBool("PVPAutoReleaseKey", false);
        VelkTransTo(Object, window, [loaded.Units, loaded.Level, .. launch.Skip(1)], true, loaded.Begin);
    }
}
