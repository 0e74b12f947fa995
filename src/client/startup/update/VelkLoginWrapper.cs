/*
 * Turns the start screen's and nickname screen's input into requests and passes them to
 * HttpBehaviour, which gets the caller's onResponse unchanged. Login has its own call there;
 * registration, zone choice and nickname all go through Send, so they share one set of request
 * options. Nothing is kept here between calls.
 */
using System.Text;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the start screen and the nickname screen ask the server. Passwords arrive here as digests.</summary>
public static class VelkLoginWrapper
{
    private static GenSDKHelper Sdk => GenSDKHelper.instance;

    public static void VelkLogin(string account, string pwd, OnServerResponse<UserLoginResponse> onResponse) =>
        HttpBehaviour.instance.Login(account, pwd, onResponse);

    /// <summary>
    /// Unlike VelkLogin, which passes pwd on as it came, this sends its UTF-8 bytes through
    /// ToBase64Bytes first. Device identifiers that the SDK leaves null go out as empty texts.
    /// </summary>
    public static void VelkRegister(string account, string pwd, OnServerResponse<UserLoginResponse> onResponse) =>
        Send(
            "newRegister",
            new RegisterRequest
            {
                account = account,
                pwd = HttpBehaviour.ToBase64Bytes(Encoding.UTF8.GetBytes(pwd)),
                channel = Sdk.Channel,
                udid = Sdk.Udid,
                imei = Sdk.idfa ?? "",
                androidid = Sdk.androidid ?? "",
            },
            onResponse
        );

    /// <param name="zone">Name of the zone's database.</param>
    public static void VelkChooseGenZone(string zone, OnServerResponse<VelkLoginZoneResponse> onResponse) =>
        ChooseZone(Sdk.chooseZoneUrl ?? "", zone, onResponse);

    public static void VelkChooseZone(string zone, OnServerResponse<VelkLoginZoneResponse> onResponse) =>
        ChooseZone("doChooseZone", zone, onResponse);

    public static void VelkChooseGorm31Zone(string zone, OnServerResponse<VelkLoginZoneResponse> onResponse) =>
        ChooseZone("ChooseGorm31Zone", zone, onResponse);

    /// <summary>
    /// Carries the channel, platform and device fields along with the name; imei is filled from
    /// idfa, as in VelkRegister.
    /// </summary>
    public static void VelkSetNickName(string nickname, OnServerResponse<VelkSetNicknameResponse> onResponse) =>
        Send(
            "confirmNickName",
            new VelkSetNicknameRequest
            {
                nickname = nickname,
                channel = Sdk.Channel,
                sub_channel = Sdk.SubChannel,
                plat = Sdk.Platform,
                udid = Sdk.Udid,
                imei = Sdk.idfa ?? "",
                androidid = Sdk.androidid ?? "",
            },
            onResponse
        );

    /// <summary>
    /// The zone choices differ just in the request name: two are fixed, while VelkChooseGenZone
    /// takes its own from the SDK and passes an empty one when that is null.
    /// </summary>
    private static void ChooseZone(string name, string zone, OnServerResponse<VelkLoginZoneResponse> onResponse) =>
        Send(name, new VelkLoginZoneRequest { zone = zone }, onResponse);

    /// <summary>
    /// Passes retry: true, where DownloadManager.Ask passes false. A change to these options
    /// reaches every request here except VelkLogin.
    /// </summary>
    private static void Send<RequestT, ResponseT>(string name, RequestT request, OnServerResponse<ResponseT> onResponse)
        where RequestT : class
        where ResponseT : class =>
        HttpBehaviour.instance.Request(
            name,
            request,
            onResponse,
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
}
