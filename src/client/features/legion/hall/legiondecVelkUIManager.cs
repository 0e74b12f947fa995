/*
 * Sends a leader's new motto to the server and, on success, hands the returned legion to whoever
 * opened the window. With packs the parameters and VelkDoInitShow reads them back in the same
 * order. The sure button checks the length, filters the words and asks the server; Saved then
 * closes the window or shows the refusal.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A leader writes a new motto, and changes nothing else.</summary>
public sealed class legiondecVelkUIManager : LegionPopup
{
    /// <summary>The length that the counter proposes; twice as much is taken.</summary>
    private const int GoodLength = 30;

    private TextInput decInput = null!;
    private Label countLabel = null!;
    /// <summary>
    /// Filled by copying, so nothing here writes to the caller's record; only its id is read again,
    /// for the request.
    /// </summary>
    private readonly VelkLegionInfo legionInfo = new();
    private Action<VelkLegionInfo>? doUpdate;

    public override string VelkgroupName => "legionDec";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        decInput = Inputs[0];
        decInput.Changed += VelkOnInputChange;
        countLabel = Labels[0];
    }

    public static WindowCall With(VelkLegionInfo legion, Action<VelkLegionInfo>? onEdited) =>
        new("ui_win_legiondec", [legion, onEdited]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Passing an empty text by hand starts the counter at 0/30, before any input event has
        // come; twelve typed characters then show 12/30.
        VelkOnInputChange("");
        legionInfo.CopyFrom((VelkLegionInfo)pars[0]!);
        doUpdate = pars[1] as Action<VelkLegionInfo>;
        onFinished();
    }

    public void VelkOnInputChange(string text) => countLabel.Text = $"{text.Length}/{GoodLength}";

    public void OnSureBtnVelkClick(SceneObject sender)
    {
        if (!CheckLength(decInput.Text, LongestText))
            return;
        var request = new VelkChangeDecReq
        {
            playerId = Player.playerId,
            armyId = legionInfo.id,
            decalaration = VelkWordFilter.FilterInvalid(decInput.Text),
        };
        Ask<VelkChangeDecReq, VelkChangeDecResp>("ChangeDec", request, Saved);
    }

    private void Saved(VelkChangeDecResp reply)
    {
        if (reply.status == VelkLegionDecStatus.status_success)
            VelkReturnBack(Object, () => doUpdate?.Invoke(reply.legionInfo!));
        else
            Tell($"LegionDecStatus_{reply.status}", BackTwice);
    }
}
