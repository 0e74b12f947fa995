/*
 * Adds a small panel for renaming to the player's window; it is only shown and hidden, and sends a
 * request of its own. Confirming closes it when the name is unchanged, warns of a faulty name, or
 * asks the server. TakeName judges the answer and, after a success, renews the model, this window
 * and the one below.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A panel for another name, without a window of its own.
public sealed partial class mainplayerinfoVelkUIManager
{
    private const string Renamed = "1";

    private RoleNames? names;

    private SceneObject nickNamePanel => Object.Find("nickNamePanel")!;
    private TextInput nickName => Inputs[0];

    /// <summary>Opens the panel with the name that the player has.</summary>
    public void VelkBindNickName()
    {
        // Made at the first opening and then kept. OnRandomNickNameVelkClick relies on it, so the
        // panel has to be opened through here.
        names ??= new();
        nickNamePanel.ActiveSelf = true;
        nickName.Text = Player.nickName;
    }

    private void HideNickNamePanel() => nickNamePanel.ActiveSelf = false;

    public void OnnickNameCloseBtnVelkClick(SceneObject sender) => HideNickNamePanel();

    public void OnnickNameStretchVelkClick(SceneObject sender) => HideNickNamePanel();

    public void OncancelBtnVelkClick(SceneObject sender) => HideNickNamePanel();

    public void OnRandomNickNameVelkClick(SceneObject sender) => nickName.Text = names!.Next();

    public void OnconfirmBtnVelkClick(SceneObject sender)
    {
        string name = nickName.Text;
        // Compared with the name that the window shows, so an unchanged one costs no request.
        if (name == playerName.Text)
            HideNickNamePanel();
        else if (RoleNames.FaultIn(name) is { } fault)
            Warn(fault, "tip");
        else
            HttpBehaviour.instance.Request<ServerAccept, ServerAccept>(
                "changeNickName",
                new() { accStr = name },
                (error, reply) => TakeName(name, error, reply),
                er: true,
                dr: true,
                showLoading: true,
                retry: true,
                includeOther: false
            );
    }

    private void TakeName(string name, string? error, ServerAccept? reply)
    {
        // A failed request is only logged, and the panel stays open. Any reply but "1", or none at
        // all, is shown as a name in use.
        if (error != null)
            Log.Info(error);
        else if (reply?.accStr != Renamed)
            Warn("warning_nick_name_is_used", "tip");
        else
        {
            // The model comes first, because UpdatePlayerName reads the name from there.
            Player.nickName = name;
            HideNickNamePanel();
            UpdatePlayerName();
            updatePlayer?.Invoke();
        }
    }
}
