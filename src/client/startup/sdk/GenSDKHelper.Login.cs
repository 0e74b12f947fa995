namespace Banners.Client;

// Accounts of the publisher.
public sealed partial class GenSDKHelper
{
    private Action<string?[]>? onLoginSuccessAction;

    /// <summary>Name of the request that carries the publisher's login to the server.</summary>
    public string? loginUrl => activity.loginUrl();
    public string? chooseZoneUrl => activity.chooseZoneUrl();

    /// <param name="onSuccess">
    /// Gets the publisher's own text, then channel, sub-channel, platform, device, advertising id and Android id.
    /// </param>
    public void login(Action<string?[]> onSuccess)
    {
        onLoginSuccessAction = onSuccess;
        activity.doLogin(IP);
    }

    public void doLoginSuccess(string? text) =>
        onLoginSuccessAction?.Invoke([text, Channel, SubChannel, Platform, Udid, idfa, androidid]);

    public void selectServer(string zoneId) => activity.selectServer(zoneId);

    public void doFaceBookLogin() => activity.doFaceBookLogin();

    public void DoRegister(string userName) { }

    /// <summary>The publisher has logged the player out, or somebody else in.</summary>
    public void doLogout(string? ignored)
    {
        LocalPrefs.SetBool("IsLogin", false);
        LocalPrefs.SetString("PlayerId", "");
        if (Restart.AtStartScreen)
            MsgCenter.instance.Broadcast(SysMsgDef.Notify_ResetStart);
        else
            Restart.Run(hideShadow: true);
    }
}
