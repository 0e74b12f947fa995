using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The player's card and his purses.
public sealed partial class mainVelkUIManager
{
    public Label? level,
        nickName,
        vipLevel,
        silver,
        gold,
        power,
        maxPower,
        fight;
    public Slider? exp;
    public Sprite? silverBack,
        goldBack,
        powerBack,
        head;

    private RisingNumbers numbers = null!;
    private Purses purses = null!;

    /// <summary>Windows that have changed the player call this.</summary>
    public void VelkUpdatePlayer()
    {
        if (resp?.playerInfo is { } player)
            VelkUpdatePlayerInfo(player);
        LoadHint();
    }

    private void VelkPlayerInfoChanged(object? message) => VelkUpdatePlayerInfo(Session.VelkPlayerInfo);

    private void VelkInitPlayerInfo(VelkPlayerInfo player)
    {
        purses.Write(player);
        DrawCard(player);
        numbers.Write(fight, Session.VelkTopFight);
    }

    private void VelkUpdatePlayerInfo(VelkPlayerInfo player)
    {
        purses.Update(player);
        DrawCard(player);
        numbers.Update(fight, Session.VelkTopFight);
    }

    private void DrawCard(VelkPlayerInfo player)
    {
        level?.Text = Local("level", player.Level);
        exp?.Value = LevelProgress(player);
        nickName?.Text = player.nickName;
        VelkBindVip(player);
        if (head != null)
            VelkAtlasHelper.VelkBindPlayerHead(head, player.headTexture);
        VelkBindUnlock();
    }

    /// <summary>Until he has a level of them, nobody needs to hear of VIP levels; the gold's plus leads to them.</summary>
    private void VelkBindVip(VelkPlayerInfo player)
    {
        Utils.SetActiveSelf(vipBtn, player.VipLevel > 0 && !Sdk.HideSubmit);
        vipLevel?.Text = $"V{player.VipLevel}";
    }

    /// <summary>Stamina comes back by itself; the session counts it, this shows it.</summary>
    private IEnumerator powerAdd()
    {
        var player = Session.VelkPlayerInfo;
        while (player.power < player.maxPower)
        {
            yield return Wait.Seconds(Math.Max(1, Session.NextPowerTime / 1000 % 60));
            purses.WritePower();
        }
    }
}
