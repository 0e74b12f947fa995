using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The ways into a battle. Each returns at once; the battle announces itself with Notify_LevelLoaded.
public sealed partial class LevelBehaviour
{
    private const float FakeLoadingSec = 0.3f,
        FakeLoadingPart = 0.4f;

    private Routine? fakeLoading,
        setup;

    /// <summary>Fights the level with which the server answers a request.</summary>
    public void StartLevel<T>(string url, T request)
        where T : class
    {
        info = request;
        this.url = url;
        DropScene();
        FakeLoading(() => RequestLevel(url, request, LevelResponse));
    }

    public void RequestLevel<T>(string url, T request, OnServerResponse<LevelInfo> onResponse)
        where T : class =>
        HttpBehaviour.instance.Request(
            url,
            request,
            onResponse,
            er: true,
            dr: true,
            showLoading: false,
            retry: true,
            includeOther: false
        );

    public void StartLocalLevel(LevelInfo? level)
    {
        DropScene();
        FakeLoading(() => LevelResponse(null, level));
    }

    /// <summary>The next fight of a series, at once.</summary>
    /// <param name="level">What to fight.</param>
    /// <param name="keepScene">Its field stays for the fight after it.</param>
    public void StartSeqLevel(LevelInfo level, bool keepScene)
    {
        this.keepScene = keepScene;
        LevelResponse(null, level);
    }

    public void StartSpecLevel(int specId)
    {
        NullInfo();
        StartLocalLevel(new LevelInfo { specId = specId });
    }

    public void StartPrologueLevel() => StartLocalLevel(LoadLevelFromPB("spec5"));

    public void NullInfo() => info = null;

    /// <summary>Lets the next recycling take the field along.</summary>
    public void ToClearScene() => keepScene = false;

    public static LevelInfo? LoadLevelFromPB(string pbName) =>
        GlobalDelegate.loadFirstBattle?.Invoke(pbName, true)?.firstLevelInfo;

    public void LevelResponse(string? err, LevelInfo? level)
    {
        if (!string.IsNullOrEmpty(err))
        {
            SysDelegate.hideBattleLoading?.Invoke();
            // There is nothing to see where a fight should have begun.
            GlobalDelegate.leaveRefusedFight?.Invoke();
            SysDelegate.showWarning?.Invoke(Local("battle_refused_title"), Local(err), Local("sure"), null, false);
            return;
        }
        if (level?.specId > Story.LastStand)
            level = LoadLevelFromPB($"spec{level.specId}");
        if (level == null)
            SysDelegate.hideBattleLoading?.Invoke();
        else if (!IsLeveling)
            setup = Start(DoLevelResponse(level));
    }

    /// <summary>Lets the loading screen come up and move before the work begins.</summary>
    public void FakeLoading(Action onFinish) =>
        fakeLoading = Start(
            Utils.TimeLerp01(FakeLoadingSec, true, t => SysDelegate.onBattleLoading?.Invoke(t * FakeLoadingPart), true, onFinish)
        );

    private static void NullLoading(float progress) { }

    private void DropScene()
    {
        keepScene = false;
        Utils.FreeAndNull(ref scene);
    }

    /// <summary>Called by whoever shows the battle, when his window is ready.</summary>
    public void StartBattle()
    {
        AudioManager.instance.PlayBattleMusic();
        switch (specId)
        {
            case Story.Prologue:
                BattleCamera.instance.Open(false);
                DoStartBattle();
                break;
            case Story.Village:
                OpenVillage();
                break;
            case Story.LastStand:
                OpenLastStand();
                break;
            default:
                if (IsPVELevel)
                    Broadcast(MsgDef.Notify_PVEStart, info);
                else
                    DoStartBattle();
                break;
        }
    }

    /// <summary>Lets both camps loose.</summary>
    public void DoStartBattle()
    {
        gaming = true;
        // Copies: a skill that opens the fight may call somebody, who starts by himself.
        foreach (var unit in (Soldier[])[.. player, .. activeEnemy, .. wisePlayer, .. wiseEnemy])
            StartSoldier(unit);
        if (specId != Story.Prologue)
            return;
        foreach (var enemy in activeEnemy)
        {
            Freeze(enemy);
            Utils.SetActive(enemy.Object, false);
        }
    }
}
