/*
 * Logs a player in through one of several channels and hands the UserLoginResponse to the caller.
 * The public methods only choose an endpoint and a request type; LogIn does the work for them. It
 * opens a ScreenRequest, sends the request through HttpBehaviour and closes the screen as failed
 * or succeeded when the answer comes.
 */
using Banners.Messages;

namespace Banners.Client;

// Logins that a publisher has confirmed. They wait for nothing and touch no model: the player is not in the game yet.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The endpoint is read from GenSDKHelper on each call, so a changed loginUrl counts from the
    /// next login on. The other channels use fixed names.
    /// </summary>
    public void VelkGenLogin(VelkGenLoginReq req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn(GenSDKHelper.instance.loginUrl ?? "", req, onFinished, onError);

    public void VelkOzzLogin(VelkOZZLoginReq req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("ozzLogin", req, onFinished, onError);

    public void VelkQ8Login(VelkQ8LoginRequest req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("q8Login", req, onFinished, onError);

    public void VelkWvLogin(VelkGameWvLoginReq req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("WvLogin", req, onFinished, onError);

    public void VelkGamePellocLogin(VelkGamePellocLoginRequest req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("GamePellocLogin", req, onFinished, onError);

    public void VelkNerrowLogin(VelkGamePellocLoginRequest req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("NerrowLogin", req, onFinished, onError);

    public void VelkGorm31Login(VelkGamePellocLoginRequest req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("Gorm31Login", req, onFinished, onError);

    public void VelkGameJupLogin(VelkGamePellocLoginRequest req, Action<UserLoginResponse>? onFinished, Action? onError) =>
        LogIn("GameJupLogin", req, onFinished, onError);

    private void LogIn<TReq>(string url, TReq req, Action<UserLoginResponse>? onFinished, Action? onError)
        where TReq : class
    {
        // Begun before the request is sent, because the reply callback captures it and must settle
        // it on either branch.
        var screen = ScreenRequest.Begin();
        HttpBehaviour.instance.Request<TReq, UserLoginResponse>(
            url,
            req,
            (error, reply) =>
            {
                // Success is judged by error alone. On failure onError goes to screen.Fail, and
                // only from the callback given to VelkShowError.
                if (error != null)
                    VelkShowError(error, () => screen.Fail(onError), showHide: false);
                else
                    screen.Succeed(() => Finish(onFinished, reply!));
            },
            er: true,
            dr: true,
            showLoading: true,
            retry: false,
            includeOther: false
        );
    }
}
