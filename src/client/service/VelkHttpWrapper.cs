using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The game's server as the screens see it: a method for each request, and a model of the session that every reply keeps current.
/// Screens read the model between requests; records in it stay the same objects, so that who holds one sees each change.
/// </summary>
public sealed partial class VelkHttpWrapper : SingletonBehaviour<VelkHttpWrapper>
{
    public readonly VelkPlayerInfo playerInfo = new();
    public VelkSysInfo sysInfo = new();
    public readonly VelkPVECache pveCache = new();
    public readonly VelkConquerCache conquerCache = new();
    public readonly VelkWuJiangCache wuJCache = new();
    public readonly VelkPayCache payCache = new();
    public readonly VelkMailCache mailCache = new();
    public readonly VelkSignCache signCache = new();
    public readonly VelkLookForInitResp lookForInit = new();
    public readonly VelkPVPCache pvpCache = new();
    public readonly VelkAlwaysAttackCache alwaysAttackCache = new();
    public readonly VelkTaskCache taskCache = new();
    public readonly VelkFreePowerResp freePowerInit = new();
    public readonly VelkHengSaoCache hengsaoCache = new();
    public readonly VelkQunXiongCache qunxiongCache = new();
    public readonly VelkFightSoulCache fightSoulCache = new();
    public readonly VelkMoWangCache moWangCache = new();
    public readonly VelkXianRenCache xianRenCache = new();
    public readonly VelkLimitBossResp limitBossResp = new();
    public readonly VelkHuBaoCache huBaoCache = new();
    public readonly VelkTongTianCache tongTianCache = new();
    public readonly VelkWangZheCache wangZheCache = new();
    public readonly VelkRewardWuJiangInitResp rewardWuJiangInit = new();
    public readonly VelkExploreCache exploreCache = new();
    public readonly VelkRouletteCache rouletteCache = new();
    public readonly VelkLimitWuJiangCache limitWuJiangCache = new();
    public readonly VelkBigMillionaireCache bigMillionaireCache = new();
    public VelkInitWiseSkillResp wiseSkillResp = new();
    public readonly VelkInitTaskVitalityBox dailyTaskBoxCache = new();
    public List<VelkFriendRecord> friends = [];
    public List<GradeFightDicInfo> gradeFightDicInfos = [];

    /// <summary>Which events run, and which of them are new; see <see cref="VelkEWeekActivities"/>.</summary>
    public List<bool> weekActivities = [],
        newActivities = [];

    // The run through the gates: its state, the last team sent into it, and the rewards by rank.
    public VelkGuoGuanInfo? info;
    public List<string> guoGuanFormation = [],
        guoGuanWiseSkillIds = [];
    public VelkCheckRewardResp? guoGuanRewardVelk;

    /// <summary>The player is in the game, not on his way into it.</summary>
    public bool isEnteredGame { get; private set; }

    public VelkPlayerInfo VelkPlayerInfo => playerInfo;
    public VelkSysInfo VelkSysInfo => sysInfo;
    public VelkFreePowerResp VelkFreePowerInit => freePowerInit;

    public string VelkserverDbName { get; set; } = "";
    public string VelkserverName { get; set; } = "";
    public bool VelkIsAnonLogin { get; set; }
    public bool VelkHasLegion { get; set; }

    // Set by the full state, and by the screens that show them.
    public string RegTime { get; set; } = "";
    private const int OlderChat = 1;

    /// <summary>0 for the chat window, else the older screen.</summary>
    public int ChatType { get; set; }
    public float VelkFightRate { get; set; }

    /// <summary>When the state was loaded, a level still waited for its feast.</summary>
    public bool HasUntoldLevel { get; private set; }
    public bool VelkShowGoalTask { get; set; }
    public bool VelkShowGiftCode { get; set; }
    public bool VelkShowMainHuoDong { get; set; }
    public bool VelkShowMainWuJiang { get; set; }
    public int VelkShowMainWuJiangType { get; set; }
    public string VelkShowMainWuJiangName { get; set; } = "";
    public bool VelkShowFBCommunity { get; set; }
    public bool VelkShowLogo { get; set; }
    public string activityPveTitle { get; set; } = "";
    public List<string> VelkNewYearFxsName { get; set; } = [];
    public bool VelkBaZhenTuFirst { get; set; }
    public bool VelkGongGaoDailyFirst { get; set; }
    public bool VelkJiaNianHuaHint { get; set; }
    public bool VelkGoalTaskHint { get; set; }

    /// <summary>A friend has written, or somebody wants to be one.</summary>
    public bool FriendsCall { get; set; }

    /// <summary>Friends have sent stamina that can be collected today.</summary>
    public bool FriendGifts { get; set; }
    public SnowmanInitResp? SnowmanHint;
    public CaoChuanJieJianInitResp? CaoChuanJieJianHint;
    public DaYanSanJunInitResp? DaYanSanJunHint;

    /// <summary>Stages whose rewards come next, one for each difficulty.</summary>
    public int VelkNextPassRewardLevelId { get; set; }
    public int VelkNextHardPassRewardLevelId { get; set; }
    public int VelkNextHellPassRewardLevelId { get; set; }

    public string VelkSecretStoreMoneyId { get; set; } = "";
    public string VelkSecretStoreMoneyIcon { get; set; } = "";
    public bool VelkSecretStoreTimesUp => secretStoreStartTime <= 0 && secretStoreEndTime > 0;

    public bool IsApplePayLimit { get; set; }
    public bool useApplePay => IsApplePayLimit && payCache.payGiftResp is not { tatalPayCount: >= 3 };

    // Gifts that wait for the main screen to offer them, one of each kind. So far only a new level brings one.
    public bool VelkPlayerLevelGiftTrigger { get; set; }
    public bool VelkAdvanceGiftTrigger { get; set; }
    public bool VelkBuyTenGiftTrigger { get; set; }
    public bool VelkHorseLevelGiftTrigger { get; set; }
    public bool VelkHuntSoulLevelGiftTrigger { get; set; }
    public bool VelkSwornGiftTrigger { get; set; }
    public bool VelkEquipBookGiftTrigger { get; set; }

    protected override void Wake()
    {
        base.Wake();
        FindPlaces();
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_SessionExpired, VelkonReConnect);
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_Battle_Recyle, OnBattleLeft);
        HttpBehaviour.instance.EndedSilently += OnEndedSilently;
    }

    protected override void OnDestroy()
    {
        if (HttpBehaviour.instance.IsAlive())
            HttpBehaviour.instance.EndedSilently -= OnEndedSilently;
    }
}
