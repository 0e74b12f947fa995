using System.Collections;
using Banners.Messages;

namespace Banners.Client;

// How requests travel: one at a time, and their replies into the model before anybody hears of them.
public sealed partial class VelkHttpWrapper
{
    private const string Silent = "942";

    private static readonly Type[] belongings =
    [
        typeof(VelkPlayerInfo),
        typeof(List<VelkPackageItemInfo>),
        typeof(List<WuJiangBase>),
    ];

    /// <summary>Name of the request in flight, and the screen that asked.</summary>
    private string? inFlight;
    private ScreenRequest asking;

    /// <summary>Counts the players who were logged in. What was asked for one of them is no business of the next.</summary>
    private int session;

    /// <summary>News or a report got lost. Nobody knows what it has changed, so everything is loaded anew once the line is back.</summary>
    private bool hasMissed;

    /// <summary>What the game asks for again and again waits only once while the player is asked: he may think for hours.</summary>
    private readonly HashSet<string> newsToCome = [];

    public bool isRequiring => inFlight != null;

    /// <summary>Waits until nothing else is in flight, then sends.</summary>
    /// <param name="onFinished">Not called when the request fails or the screen that asked has closed.</param>
    /// <param name="onError">Called when the player has read what went wrong.</param>
    /// <param name="showLoading">He waits for it, until it is answered. Without it nobody learns of a failure.</param>
    public void VelkHttpRequest<TReq, TResp>(
        string url,
        TReq req,
        Action<TResp>? onFinished,
        Action? onError,
        bool er,
        bool dr,
        bool showLoading
    )
        where TReq : class => Start(SendInTurn(url, req, (TResp r) => Finish(onFinished, r), onError, er, dr, showLoading), url);

    /// <summary>A request whose reply only its asker keeps: encrypted both ways, waited for, and offered again when it is lost.</summary>
    public void Send<TReq, TResp>(string url, TReq req, Action<TResp>? onFinished, Action? onError = null)
        where TReq : class => VelkHttpRequest(url, req, onFinished, onError, er: true, dr: true, showLoading: true);

    /// <summary>
    /// A claim or a purchase. What its reply brings of the player's belongings and of kept records is taken in first, also when the
    /// screen that asked has closed.
    /// </summary>
    public void Claim<TReq, TResp>(string url, TReq req, Action<TResp>? onFinished, Action? onError = null)
        where TReq : class
        where TResp : class => Ask(url, req, (TResp r) => Finish(onFinished, r, Belongings(r)), onError);

    private object?[] Belongings(object reply) =>
        [
            .. reply
                .GetType()
                .GetFields()
                .Where(field => Array.IndexOf(belongings, field.FieldType) >= 0 || places.ContainsKey(field.FieldType))
                .Select(field => field.GetValue(reply)),
        ];

    /// <summary>The usual request of this client, encrypted both ways.</summary>
    /// <param name="take">Takes the reply into the model, in any case, and then calls who asked through <see cref="Finish{T}"/>.</param>
    private void Ask<TReq, TResp>(string url, TReq req, Action<TResp> take, Action? onError = null, bool showLoading = true)
        where TReq : class => Start(SendInTurn(url, req, take, onError, er: true, dr: true, showLoading), url);

    /// <summary>A request whose reply changes nothing here.</summary>
    private void Fetch<TReq, TResp>(string url, TReq req, Action<TResp>? onFinished, Action? onError = null)
        where TReq : class => Ask(url, req, (TResp r) => Finish(onFinished, r), onError);

    private IEnumerator SendInTurn<TReq, TResp>(
        string url,
        TReq req,
        Action<TResp> take,
        Action? onError,
        bool er,
        bool dr,
        bool showLoading
    )
        where TReq : class
    {
        var screen = ScreenRequest.Begin();
        // He has not asked for news: they cover nothing, and if they fail, the next minute brings them.
        bool isNews = UIManager.IsNews;
        // He waits for it, so it is sent again until it is answered.
        bool isAwaited = showLoading && !isNews;
        if (isAwaited)
            SysDelegate.showLoadCollider?.Invoke();
        if (!isAwaited && HttpBehaviour.instance.IsAsking && !newsToCome.Add(url))
        {
            screen.Fail(null);
            yield break;
        }
        while (isRequiring)
            yield return null;
        newsToCome.Remove(url);
        if (isAwaited)
            SysDelegate.hideLoadCollider?.Invoke();
        (inFlight, asking) = (url, screen);
        int asked = session;
        HttpBehaviour.instance.Request<TReq, VelkObjPackage<TResp>>(
            url,
            req,
            (error, reply) =>
            {
                if (asked != session)
                    return;
                // First of all, so that what the callbacks ask for goes out at once.
                inFlight = null;
                if (error == null)
                {
                    isWhole &= !hasMissed;
                    hasMissed = false;
                    if (reply!.finishTask)
                        taskCache.VelkAddTaskContents(reply.taskContents);
                    screen.Succeed(() => take(reply.obj!));
                }
                else if (isAwaited && error != Silent)
                    VelkShowError(error, () => screen.Fail(onError), showHide: false);
                else
                {
                    hasMissed |= HttpBehaviour.IsUnanswered(error);
                    if (isNews)
                        dealings = 0;
                    screen.Fail(null);
                }
            },
            er,
            dr,
            showLoading: isAwaited,
            retry: isAwaited,
            includeOther: true
        );
    }

    /// <summary>Merges what a reply brought, then answers who asked.</summary>
    private void Finish<T>(Action<T>? onFinished, T answer, params ReadOnlySpan<object?> brought)
    {
        Take(brought);
        if (ScreenRequest.IsHeard)
            onFinished?.Invoke(answer);
    }

    private static void Finish(Action? onFinished)
    {
        if (ScreenRequest.IsHeard)
            onFinished?.Invoke();
    }

    /// <summary>Puts each part of a reply where its kind belongs. What the reply lacks stays as it is.</summary>
    private void Take(params ReadOnlySpan<object?> brought)
    {
        foreach (object? part in brought)
        {
            switch (part)
            {
                case null:
                    break;
                case VelkPlayerInfo player:
                    hasRisen |= isEnteredGame && (player.VipLevel > playerInfo.VipLevel || player.Level > playerInfo.Level);
                    playerInfo.CopyFrom(player);
                    break;
                case VelkFormation team:
                    // It stands in for the teams of all modes that have none of their own yet.
                    isWhole &= wuJCache.formation.IsSameAs(team);
                    wuJCache.VelkUpdateFormation(team);
                    break;
                case VelkWuJiang general:
                    wuJCache.VelkUpdateWuJiangDetail(general);
                    break;
                case List<VelkWuJiang> generals:
                    wuJCache.VelkUpdateWuJiangDetails(generals);
                    break;
                case WuJiangBase summary:
                    wuJCache.VelkUpdateWuJiangInfo(summary);
                    break;
                case List<WuJiangBase> summaries:
                    wuJCache.VelkUpdateWuJiangs(summaries);
                    break;
                case VelkPackageItemInfo stack:
                    wuJCache.VelkUpdatePackageItem(stack);
                    break;
                case List<VelkPackageItemInfo> stacks:
                    wuJCache.VelkUpdatePackageItems(stacks);
                    break;
                case ExclusiveWeapon weapon:
                    wuJCache.VelkUpdateExclusiveWeapon(weapon);
                    break;
                case FightSoulItem soul:
                    fightSoulCache.VelkUpdateFightSoul(soul);
                    break;
                case List<FightSoulItem> souls:
                    fightSoulCache.VelkUpdateFightSouls(souls);
                    break;
                default:
                    TakeFeature(part);
                    break;
            }
        }
    }

    private static void TellPlayerChanged() => MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged);

    /// <summary>Shows an error by its code. The model counts as doubtful from here on and is loaded anew when the main screen asks for it.</summary>
    public void VelkShowError(string errorCode, Action? onError, bool showHide)
    {
        MarkStale();
        if (showHide)
            SysDelegate.hideLoadAll?.Invoke();
        if (SysDelegate.showWarning is { } show)
            show(Local("error"), Local(errorCode), Local("sure"), onError, false);
        else
            onError?.Invoke();
    }

    /// <summary>Starts a battle. The model is doubtful until the battle's end brings what has changed.</summary>
    public void VelkStartLevel<T>(string url, T request)
        where T : class
    {
        isFighting = true;
        LevelBehaviour.instance.StartLevel(url, request);
    }

    /// <summary>No battle has begun, and something is not as this client believes.</summary>
    public void ForgetFight()
    {
        isFighting = false;
        MarkStale();
    }

    /// <summary>Forgets the player who was logged in, with everything asked for him that is still on its way.</summary>
    public void VelkClear()
    {
        session++;
        StopAll();
        newsToCome.Clear();
        SysDelegate.hideLoadCollider?.Invoke();
        Empty();
    }

    /// <summary>Makes room for a whole new state.</summary>
    private void Empty()
    {
        TakeRecords(new());
        isStartCheckOrder = isEnteredGame = isWhole = isFighting = hasRisen = hasMissed = false;
        asksAgainAt = 0;
        Stop(nameof(RefreshTime));
        Stop(nameof(CheckOrderLoop));
        inFlight = null;
        pveCache.VelkClear();
        wuJCache.VelkClear();
        payCache.VelkClear();
        mailCache.Clear();
        pvpCache.Clear();
        alwaysAttackCache.VelkClear();
        fightSoulCache.Velkclear();
        moWangCache.VelkClear();
        xianRenCache.VelkClear();
        huBaoCache.VelkClear();
        tongTianCache.Velkclear();
        // Each of these events comes back with other rewards.
        rouletteCache.rewards.Clear();
        limitWuJiangCache.rewards.Clear();
        bigMillionaireCache.rewards.Clear();
        info = null;
        guoGuanFormation.Clear();
        guoGuanWiseSkillIds.Clear();
        wiseSkillResp.wiseSkillDatas.Clear();
        friends.Clear();
        gradeFightDicInfos.Clear();
    }

    private void VelkonReConnect(object? message) => inFlight = null;

    private void OnEndedSilently(string url)
    {
        if (url != inFlight)
            return;
        inFlight = null;
        asking.Fail(null);
    }

    private static string Local(string key) => SysDelegate.getLocalStr?.Invoke(key) ?? key;
}
