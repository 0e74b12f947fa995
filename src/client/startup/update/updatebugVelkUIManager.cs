/*
 * Collects a title and a text from the player and sends them with his id and nickname as the
 * request "playerFeedback". VelkInitOther has to run first, since it binds the four widgets that
 * the later steps use without a null check. An accepted report closes the window, and so does
 * OnCloseVelkClick, to which VelkDoAfterEnable ties a click on the background.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Sends a player's words to the makers of the game.</summary>
public sealed class updatebugVelkUIManager : UIManager
{
    private Label title = null!,
        text = null!;
    private TextInput input_title = null!,
        input_text = null!;

    public override string VelkgroupName => "updatebug";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        // Both lists are read by position: entry 0 belongs to the title and entry 1 to the text.
        // Reordering them in the window would swap the two in the report.
        var labels = Get<UILabelContainer>()!.labels;
        var inputs = Get<UIInputContainer>()!.inputs;
        (title, text, input_title, input_text) = (labels[0], labels[1], inputs[0], inputs[1]);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        title.Text = Texts.Find("bug_inputtitle");
        text.Text = Texts.Find("bug_inputcontent");
        // Nothing has to be fetched, so the window reports itself ready as soon as its captions
        // are set.
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnFailVelkClick(SceneObject sender) => input_title.Text = input_text.Text = "";

    public void OnSendVelkClick(SceneObject sender)
    {
        // Checked before the request is built, so an incomplete report costs no call and the
        // window stays open.
        if (input_title.Text == "" || input_text.Text == "")
        {
            Hint(Local("bug_hint"));
            return;
        }
        var player = VelkHttpWrapper.instance.VelkPlayerInfo;
        var report = new UpdateBugReq
        {
            title = input_title.Text,
            text = input_text.Text,
            playerId = player.playerId,
            nickName = player.nickName,
        };
        VelkHttpWrapper.instance.VelkHttpRequest<UpdateBugReq, UpdateBugRes>(
            "playerFeedback",
            report,
            reply =>
            {
                // What was refused stays in the window, to be sent again.
                if (!reply.result)
                    return;
                Hint(Local("bug_success"));
                VelkReturnBack(Object, null);
            },
            null,
            er: true,
            dr: true,
            showLoading: true
        );
    }
}
