/*
 * Presents the generals just won, one at a time, each with model, texts and a timed entrance.
 * VelkDoInitShow takes the queue and shows the first; a click on the background calls
 * VelkLoadWuJiang for the next, and after the last one it closes the window. The field index is
 * shared by these steps and always points one past the general on view. On closing, bonds that the
 * new generals complete are told first, and then the caller's follow-up is handed on.
 * VelkShowWuJiangItem.Among builds such a queue from a row of rewards.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general who is shown to the player.</summary>
public sealed class VelkShowWuJiangItem(string itemName = "", int star = 0, bool isNew = false)
{
    public string itemName = itemName;
    public int star = star;

    /// <summary>False for one who was the player's already and came as souls.</summary>
    public bool isNew = isNew;

    /// <summary>The generals among some rewards; of one who comes twice only the first is new.</summary>
    public static List<VelkShowWuJiangItem> Among(IEnumerable<string> rewards, IEnumerable<string> ownedBefore)
    {
        // Add gives true only for a name not yet in the set. With B owned, the rewards A, A, B
        // come out as new, not new, not new. The set changes while the query runs, so it must run
        // once and in order, as the spread into a list does.
        HashSet<string> known = [.. ownedBefore];
        return
        [
            .. rewards
                .Where(Recruiting.IsGeneral)
                .Select(name => new VelkShowWuJiangItem(name, ActorTable.Number(name, "initialstar"), known.Add(name))),
        ];
    }
}

/// <summary>The generals whom the player has just won step out of the light, one after the other.</summary>
public sealed class ShowWujiangVelkUIManager : GeneralStage
{
    public const string WindowName = "ui_win_showwujiang";
    private const string Pillar = "fx_ui_wjhd01";
    /// <summary>
    /// Positions in the array of clips that VelkLoad3DWuJiang hands to LoadModel: the visit first,
    /// the playing clip second. Keep both in step.
    /// </summary>
    private const int Visit = 0,
        Playing_L = 1;

    public SceneObject continueObj = null!,
        stretch = null!,
        newDes = null!,
        stars = null!,
        story = null!,
        arts = null!;
    public Label quality = null!,
        wuJiang = null!,
        des = null!,
        wujiangDes = null!,
        wujiangPos = null!,
        skillName01 = null!,
        skillName02 = null!,
        skillName03 = null!,
        skillDes = null!;
    public Sprite skill01 = null!,
        skill02 = null!,
        skill03 = null!,
        sky = null!,
        country = null!,
        flash = null!;
    public UI3DFX wujiangfx = null!,
        burst = null!;

    private List<VelkShowWuJiangItem> wujiangs = [];
    /// <summary>
    /// The next general to be shown. When it equals the count, the last one is on view.
    /// </summary>
    private int index;
    private Action? showwujiang;
    /// <summary>
    /// Passed on to the telling of bonds on closing; an empty list when the caller gives none.
    /// </summary>
    private List<string> unseen = [];
    /// <summary>
    /// Keeps the bonds from being told again when closing is asked for a second time.
    /// </summary>
    private bool hasToldBonds;

    /// <param name="generals">Those who are shown.</param>
    /// <param name="onClosed">What follows.</param>
    /// <param name="unseen">New generals whom another window will show after this one.</param>
    public static WindowCall With(List<VelkShowWuJiangItem> generals, Action? onClosed = null, List<string>? unseen = null) =>
        new(WindowName, [generals, onClosed, unseen]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A filled list must come first; without one the window gives itself up and onFinished is
        // not called. The follow-up and the unseen names may be missing.
        if (pars is not [List<VelkShowWuJiangItem> { Count: > 0 } queue, ..])
        {
            UIController.instance.GiveUp(this);
            return;
        }
        wujiangs = queue;
        showwujiang = pars.ElementAtOrDefault(1) as Action;
        unseen = pars.ElementAtOrDefault(2) as List<string> ?? [];
        // Started once for the window, not once for each general.
        Start(ShowContinue());
        onFinished();
        VelkLoadWuJiang();
    }

    public override void VelkDoEnable()
    {
        var camera = Figure.Watch("cfwShowWuJiangCam", new(-1.148f, 1.312f, 8.992f), new(2.142f, 180, 0), 25);
        camera.Depth = 6;
        // The camera draws just this layer, which is why the model is moved to it after loading.
        // Without that step he would not be seen.
        camera.Mask = LayerManager.GetLayerMask(LayerManager.WuJiangLayer);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Recruiting.PlaySound("sound_choujiang");
    }

    /// <summary>
    /// The camera goes when the window is disabled, the model in VelkDeActive, which here replaces
    /// the closing of both at once in the base class.
    /// </summary>
    public override void VelkDoDisable() => Figure.FreeCamera();

    public override void VelkDeActive() => Figure.FreeModel();

    public void OnBackgroundVelkClick(SceneObject sender)
    {
        // With three generals the index is 1 after opening, two clicks bring the others, and the
        // third click closes.
        if (index < wujiangs.Count)
        {
            Recruiting.PlaySound("sound_choujiang");
            VelkLoadWuJiang();
        }
        else
            OnCloseBtnVelkClick(sender);
    }

    /// <summary>What the last one completes is told when the player has looked his fill, and then the window closes by itself.</summary>
    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        // A window is just being shown, so a further click must not start a second closing.
        if (UIController.instance.IsShowingWindow)
            return;
        // Bonds are told only once the last general has been reached; closing earlier skips them.
        // Just the new ones count, since the others were the player's before.
        if (index == wujiangs.Count && !hasToldBonds)
        {
            hasToldBonds = true;
            VelkDestinyHelper.VelkShowUnlockedDestines(
                [.. wujiangs.Where(entry => entry.isNew).Select(entry => entry.itemName)],
                unseen
            );
        }
        // Waits until this window is the current one again, so that what was told above is seen
        // before the follow-up.
        Start(WhenCurrent(() => VelkReturnBack(Object, showwujiang)));
    }

    /// <summary>
    /// Swaps the stretch for the sign to continue after two seconds. It is only a sign:
    /// OnBackgroundVelkClick does not wait for it.
    /// </summary>
    private IEnumerator ShowContinue()
    {
        yield return Wait.Seconds(2);
        wujiangfx.Play();
        stretch.ActiveSelf = false;
        continueObj.ActiveSelf = true;
    }

    /// <summary>
    /// Takes the entry and moves the index on in one step. The values are bound before Enter
    /// starts, because Enter looks for the stars that are switched on.
    /// </summary>
    private void VelkLoadWuJiang()
    {
        var entry = wujiangs[index++];
        VelkLoad3DWuJiang(entry.itemName);
        VelkLoadValue(entry);
        StartAnew(Enter(), nameof(Enter));
    }

    private void VelkLoadValue(VelkShowWuJiangItem entry)
    {
        string general = entry.itemName;
        // He counts as souls only if he is not new and the player has him. Then the line with the
        // number of souls appears and newDes moves up by 20.
        bool asSouls = !entry.isNew && Session.VelkIsWuJiang(general);
        newDes.LocalPosition = new(0, asSouls ? 20 : 0, 0);
        des.Text = asSouls ? Local("showwujiang_trade", ActorTable.Number(general, "tradecount")) : "";
        quality.Text = ActorTable.Fact(general, "quality");
        wuJiang.Text = Local("showwujiang_wujiang", ActorTable.Fact(general, "title"));
        wujiangDes.Text = ActorTable.Fact(general, "biographies");
        wujiangPos.Text = Local("showskill_detail") + ActorTable.Fact(general, "orientation");
        // The sky follows the star he starts with in the table, while the row of stars below
        // follows the entry.
        sky.Name = ActorTable.Number(general, "initialstar") switch
        {
            <= 2 => "reveal_sky_teal",
            3 => "reveal_sky_purple",
            _ => "reveal_sky_red",
        };
        Recruiting.BindCountry(country, general);
        Recruiting.BindStars(stars, entry.star);
        // Moves the row by half the room of the hidden stars, so that the shown ones sit in the
        // middle. With 5 places, 3 stars and a step of 40 that is (5 - 3) * 40 / 2 = 40; a full
        // row gives 0.
        stars.LocalPosition = stars.LocalPosition with { X = (stars.Children.Count - entry.star) * StarStep / 2 };

        BindSkill(skill01, skillName01, Recruiting.SkillOf(general, 0));
        BindSkill(skill02, skillName02, Recruiting.SkillOf(general, 1));
        BindSkill(skill03, skillName03, Recruiting.SkillOf(general, 2));
        // Index 0 is the active skill; of the three it alone gets its description shown.
        skillDes.Text = ResTableFullNameWrapper.GetItem("skill", Recruiting.SkillOf(general, 0), "desp1");
    }

    /// <summary>
    /// Measured between the first two stars, so the row needs at least two children, evenly spaced.
    /// </summary>
    private float StarStep => stars.Children[1].LocalPosition.X - stars.Children[0].LocalPosition.X;

    private static void BindSkill(Sprite icon, Label name, string skill)
    {
        VelkAtlasHelper.VelkBindSkillSprite(icon, skill);
        name.Text = ResTableFullNameWrapper.GetItem("skill", skill, "title");
    }

    /// <summary>A flash, his name, his stars one by one, and what there is to read.</summary>
    private IEnumerator Enter()
    {
        // Times in seconds from the start. The flash ends at 0.45, the wait fills up to 0.7, and
        // three stars then sound at about 0.7, 0.86 and 1.02, together with their popping in.
        // Change the delays and the waits together.
        const float FlashSeconds = 0.45f,
            FirstStar = 0.7f,
            NextStar = 0.16f;
        burst.Play();
        PopIn.Begin(newDes, 0.45f);
        PopIn.Begin(story, 1.2f);
        PopIn.Begin(arts, 1.4f);
        // Hidden stars are left out, so neither a delay nor a sound is spent on them.
        SceneObject[] earned = [.. stars.Children.Where(star => star.ActiveSelf)];
        for (int i = 0; i < earned.Length; i++)
            PopIn.Begin(earned[i], FirstStar + i * NextStar);

        flash.Object.ActiveSelf = true;
        for (float time = 0; time < FlashSeconds; time += Clock.Step)
        {
            // Fades evenly from 1, with one half left after 0.225 seconds. The loop ends before it
            // reaches 0, so the flash is switched off afterwards.
            flash.Alpha = 1 - time / FlashSeconds;
            yield return null;
        }
        flash.Object.ActiveSelf = false;
        yield return Wait.Seconds(FirstStar - FlashSeconds);
        foreach (var _ in earned)
        {
            Recruiting.PlaySound("sound_star");
            yield return Wait.Seconds(NextStar);
        }
    }

    /// <summary>
    /// The model comes by callback, so the texts and the entrance may be there before him. He plays
    /// the visit once and then goes over to the playing clip.
    /// </summary>
    private void VelkLoad3DWuJiang(string general)
    {
        string Clip(string column) => ResTableFullNameWrapper.GetItem("mainAni", general, column);
        Figure.LoadModel(
            general,
            [Clip("visit"), Clip("playing")],
            new(default, -15),
            model =>
            {
                var motion = AnimationBehaviour.Decorate(model);
                motion.PlayAnimationOnce(
                    Visit,
                    null,
                    null,
                    () => motion.Play(Playing_L, randomStart: false, fade: true),
                    fade: true,
                    1
                );
                Utils.SetLayer(model, LayerManager.WuJiangLayer);
                Stage.LoadWuJiangFx(model, general, FigureStage.ShiningStar, "");
                Stage.SetPosition(model, new(-1.11f, 0, 0));
                PopIn.Begin(model, 0);
                // The pillar of light is loaded first and played at the model only when it is
                // there.
                ObjectCache.instance.CacheAssets(false, Stage.UI3DGroup, null, () => Stage.PlayLocal(Pillar, model), Pillar);
            }
        );
    }
}
