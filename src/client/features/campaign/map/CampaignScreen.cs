using Banners.Messages;

namespace Banners.Client;

/// <summary>What the campaign's map and its plain twin for store reviews share: stages are chosen, fights start, boxes open.</summary>
public abstract class CampaignScreen : BaseVelkUIManager
{
    /// <summary>Its lists and chapters are the session's own, so replies show here without loading anything.</summary>
    public VelkInitPVEResp pveInfo = new();

    protected List<VelkDaGuanReward> daGuanRewards = [];

    private Takings Takings => field ??= new(Object);
    protected VelkDaGuanDetail Shown => pveInfo.currentDaGuan!;

    /// <summary>Where the player was last; it outlives the window.</summary>
    protected abstract int Chapter { get; set; }
    protected abstract int Stage { get; set; }

    protected abstract WindowCall DetailOf(VelkXiaoGuan stage);

    /// <summary>The fight that starts is the first one at the furthest stage.</summary>
    protected bool IsAtFront => pveInfo.currentDaGuanIndex == Chapter && pveInfo.currentXiaoGuanIndex == Stage;

    public abstract void VelkCheckAssets(VelkInitPVEResp resp, List<string> assets);

    /// <summary>A fight starts: the remembered stage moves on, in the hope of a win.</summary>
    protected abstract void Advance();

    protected void Remember(object?[] pars)
    {
        if (pars is [int chapter, ..])
        {
            Chapter = chapter;
            Stage = pars is [_, int stage, ..] ? stage : 0;
        }
        ForgetParameters();
    }

    protected void LoadState(Action then)
    {
        daGuanRewards = Rules.daGuanRewards;
        Session.VelkInitPVE(
            Chapter,
            state =>
            {
                pveInfo = state;
                List<string> assets = [];
                VelkCheckAssets(state, assets);
                WithAssets(then, assets);
            },
            null
        );
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoDisable()
    {
        base.VelkDoDisable();
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
    }

    /// <summary>The way back leads to the map again, but not under a guide: that goes on from the city.</summary>
    protected override void ChangeTo(WindowCall window, bool before3D)
    {
        if (IsHere(window.Name) || Guide is { IsHinting: true })
            base.ChangeTo(window, before3D);
        else
            VelkTransTo(Object, window, before3D, null);
    }

    public void OnXiaoGuanVelkClick(VelkXiaoGuan stage)
    {
        if (stage.locked)
            Hint(Local("pvexiaoguanlocked"));
        else if (Player.Level < stage.level)
            Hint(Local("UnLockLevel", stage.level));
        else
        {
            Stage = stage.id;
            VelkShowWindow(Object, DetailOf(stage), false, null);
        }
    }

    public void VelkClickCurrent()
    {
        if (Shown.xiaoGuans.Find(stage => stage.daguanID == Chapter && stage.id == Stage) is { } remembered)
            OnXiaoGuanVelkClick(remembered);
    }

    private void VelkStartFightClick(object? team) => VelkDoStartFightClick((object?[])team!);

    /// <param name="team">The generals' names and the ids of the wise skills.</param>
    public void VelkDoStartFightClick(object?[] team)
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        var request = new VelkStartPVEPB
        {
            daguanID = Chapter,
            xiaoguanID = Stage,
            wuJiangs = [.. (List<string>)team[0]!],
            wiseSkillIds = [.. (List<string>)team[1]!],
        };
        battleVelkUIManager.star = 0;
        Advance();
        VelkTransTo(Object, BattleTempVelkUIManager.With(new StageFight<VelkStartPVEPB>("PVEBattle", request)), true, null);
    }

    /// <summary>A normal stage was lost: the remembered one steps back to it.</summary>
    protected static void StepBack(ref int chapter, ref int stage)
    {
        int furthest = Session.VelkCurrentDaGuanIndex;
        if (chapter == furthest + 1 && stage == 1)
        {
            chapter = furthest;
            stage = CampaignTables.NormalStages;
        }
        else if (chapter == furthest && stage > 1)
            stage--;
    }

    protected VelkDaGuanReward? FindBox(int star) => daGuanRewards.Find(box => box.id == Chapter && box.star == star);

    protected int BoxState(int index) => Shown.info!.boxStatusList.ElementAtOrDefault(index);

    protected void ClaimBox(int star, Action redraw)
    {
        int chapter = Chapter;
        Takings.Expect();
        var content = FindBox(star)?.rewardItems ?? [];
        Session.VelkGetDaguanReward(
            chapter,
            star,
            success =>
            {
                if (!success)
                    return;
                Takings.ReportGold($"DaGuanReward_{chapter}");
                Takings.Show(content);
                redraw();
                TopBar.UpdateValueWithOutOther();
            },
            null
        );
    }
}
