/*
 * Carries out the player's actions in the maze and brings the server's answers back into the
 * window. The fight button opens the line-up for a layer not yet passed and offers a sweep for one
 * that is. Sweeps and chests show their rewards through ShowRewards, whose closing callback goes
 * on to redraw or move to the next layer. Replies that renew the layer end in ShowSameGate, which
 * keeps the player's chosen gate.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What changes the maze: fights, sweeps, the prayer and the layer's chest.
public sealed partial class BaZhenTuVelkUIManager
{
    public void OnFightBtnVelkClick(SceneObject sender)
    {
        // Before the layer is passed the button means a fight. Afterwards it means a sweep, which
        // needs an attempt left and a gate not marked as passed.
        if (!layerResp.isPassLayer)
        {
            Action<object?[]> fight = VelkOnFormationFight;
            VelkShowWindow(
                Object,
                BaZhenTuFormationVelkUIManager.With(myFormation, fight, Local("fight"), null, limitConditionLabel.Text),
                true,
                null
            );
        }
        else if (myResp.leaveCount > 0 && !arrayResp.isPass)
            Confirm(Local("bazhentu_saodangTips"), Sweep);
    }

    // ---- a fight ----

    public void VelkOnFormationFight(object?[] team) => IntoBattle.Announce(this, 1, team);

    /// <summary>
    /// Handles Notify_StartFightClick, which is subscribed only between VelkDoEnable and
    /// VelkDoDisable.
    /// </summary>
    public void VelkStartFightClick(object? team) => Act(() => VelkDoStartFightClick((object?[])team!));

    public void VelkDoStartFightClick(object?[] team)
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        // The team has the layout that the line-up's DoFightClick gave it, generals at 0 and wise
        // skill ids at 1; another order would break the casts.
        var request = new VlekBaZhenTuFightReq
        {
            curLayer = curLayerIndex,
            guanQiaId = arrayResp.id,
            wuJiangs = (List<string>)team[0]!,
            wiseSkillIds = (List<string>)team[1]!,
        };
        var guard = new Opponent(arrayResp.oppId, arrayResp.oppName, arrayResp.headTexture);
        VelkTransTo(Object, BattleTempVelkUIManager.With(new MazeFight(request, guard)), true, null);
    }

    // ---- a sweep ----

    private void Sweep()
    {
        // Asked for before the request, so that the list names the generals owned before the
        // rewards arrived.
        var owned = Session.GetAllWuJiangNames();
        Session.VelkBaZhenTuSaoDang(
            curLayerIndex,
            arrayResp.id,
            result =>
            {
                if (result.isWin)
                    ShowRewards(VelkConvertRewardItems(result.items), owned, VelkChangeValue);
                else
                    Hint(Local("saodang_failure"));
            },
            null
        );
    }

    public static List<VelkRewardItem> VelkConvertRewardItems(List<BattleDropItem> drops) =>
        drops.ConvertAll(drop => new VelkRewardItem { itemName = drop.name, count = drop.count });

    private void ShowRewards(List<VelkRewardItem> rewards, List<string> owned, Action onClose)
    {
        // The view is kept in viewObj and handed back in at the next call. What follows the
        // rewards waits in onClose until the player closes them.
        VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, rewards, owned, view => viewObj = view, () => Act(onClose));
        TopBar.UpdateValue();
    }

    public void VelkChangeValue() =>
        Session.VelkInitBaZhenTu(
            resp =>
            {
                // The reply replaces the whole maze, so the layer is taken from it again; the old
                // layerResp would no longer belong to myResp.
                myResp = resp;
                layerResp = resp.baZhenTuLayers[curLayerIndex];
                ShowSameGate();
            },
            null
        );

    /// <summary>The layer has come anew.</summary>
    private void ShowSameGate()
    {
        int chosen = arrayResp.id;
        // Gates are matched by id, because the chosen object may belong to the old data. If the id
        // is gone, the old gate stays chosen.
        arrayResp = layerResp.arrayInfo.Find(gate => gate.id == chosen) ?? arrayResp;
        VelkLoadLayerInfo();
    }

    // ---- the prayer ----

    public void OnPrayBtnVelkClick(SceneObject sender) =>
        VelkShowBuyCountAlertView(
            Local("tip"),
            Local("bazhentu_prayTip"),
            myResp.price,
            Local("cancel"),
            null,
            Local("sure"),
            Pray,
            false,
            "ui_com_yuanbao"
        );

    private void Pray()
    {
        if (TopBar.CheckGold(myResp.price))
            Session.VelkBaZhenTuPray($"{curLayerIndex}", Prayed, null);
    }

    private void Prayed(VelkChangeGateLimitInfoResp resp)
    {
        if (!resp.success)
            return;
        refreshFx.Stop();
        refreshFx.Play();
        myResp.price = resp.price;
        // Copying into the layer keeps it the same object as in myResp.baZhenTuLayers, so leaving
        // the layer and returning shows the new conditions.
        layerResp.CopyFrom(resp.baZhenTuLayer);
        TopBar.UpdateValue();
        ShowSameGate();
    }

    // ---- the chest ----

    public void OnRewardBtnVelkClick(SceneObject sender)
    {
        if (layerResp.status == BaZhenTuRewardProp.Shut)
        {
            Hint(Local("bazhentu_rewardCanNotReceive"));
            return;
        }
        var owned = Session.GetAllWuJiangNames();
        Session.VelkBaZhenTuReward(
            $"{curLayerIndex}",
            resp =>
            {
                if (!resp.success)
                    return;
                // The server knows which gates can still be swept today: a chest taken on a later day closes none.
                layerResp.isPassLayer = true;
                ShowRewards(resp.rewardItems, owned, LeaveEmptyChest);
            },
            null
        );
    }

    private void LeaveEmptyChest()
    {
        // Must be set before moving on, as OnNextStoreyBtnVelkClick refuses to leave a layer whose
        // chest isn't taken.
        layerResp.status = BaZhenTuRewardProp.Taken;
        if (layerResp.layerId != LastLayer)
        {
            OnNextStoreyBtnVelkClick(nextFloorButton);
            return;
        }
        // The last layer has no next one to draw, so the emptied chest is redrawn here.
        VelkLoadLayerInfo();
        Warn("bazhentu_hasPassed", "tip");
    }
}
