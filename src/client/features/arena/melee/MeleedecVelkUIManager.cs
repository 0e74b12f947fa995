/*
 * Edits a copy of the player's record, checks the length of the text, filters it and sends it. The
 * caller's callback gets the copy only after the server has answered, so closing the window
 * without saving changes nothing.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Where the player writes what his generals say to his opponents in the melee.</summary>
public sealed class MeleedecVelkUIManager : UIManager
{
    /// <summary>
    /// Both ends are allowed: 8 and 60 characters pass, 7 and 61 only bring a warning.
    /// </summary>
    private const int Shortest = 8,
        Longest = 60;

    /// <summary>What a bubble shows well; the counter goes by it, though more is taken.</summary>
    private const int Advised = 30;

    private readonly VelkMeleePvpInfo meleePvpInfo = new();
    private TextInput decInput = null!;
    private Label countLabel = null!;
    private Action<VelkMeleePvpInfo>? doUpdate;

    public override void VelkInitOther()
    {
        ShowShadow = ShowWindowAni = true;
        decInput = Inputs[0];
        countLabel = Labels[0];
        decInput.Changed += _ => OnInputChange();
    }

    public static WindowCall With(VelkMeleePvpInfo info, Action<VelkMeleePvpInfo> onEdited) =>
        new("ui_win_meleedec", [info, onEdited]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        meleePvpInfo.CopyFrom((VelkMeleePvpInfo)pars[0]!);
        doUpdate = (Action<VelkMeleePvpInfo>?)pars[1];
        // Without a declaration the default text is put in as real input, so confirming at once
        // sends it.
        decInput.Text = meleePvpInfo.declaration == "" ? Local("declaration_meleeCondition") : meleePvpInfo.declaration;
        // Sets the counter for the opening text, whether or not the assignment raises Changed.
        OnInputChange();
        base.VelkDoInitShow(pars, onFinished);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public void OnInputChange() => countLabel.Text = $"{decInput.Text.Length}/{Advised}";

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnSureBtnVelkClick(SceneObject sender)
    {
        if (decInput.Text.Length < Shortest)
            Warn("MeleePvp_decMin", "tip");
        else if (decInput.Text.Length > Longest)
            Warn("MeleePvp_decMax", "tip");
        else
            Session.Send<VelkMeleePVPDeclarationReq, VelkMeleePVPDeclarationResp>(
                "MeleePVPDeclaration",
                new() { declaration = VelkWordFilter.FilterInvalid(decInput.Text) },
                Saved
            );
    }

    private void Saved(VelkMeleePVPDeclarationResp reply)
    {
        // The server's wording is kept, not the typed one, since it may differ.
        meleePvpInfo.declaration = reply.declaration;
        // Passed as the callback of the return, while OnCloseVelkClick passes null.
        VelkReturnBack(Object, () => doUpdate?.Invoke(meleePvpInfo));
    }
}
