using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One side of an inheritance: the general on his pedestal, and his values. Labels 0 to 8 tell them, 9 to 17 how they would change.</summary>
public sealed class Heir : CachedBehaviour
{
    public const int Kneel = 10;
    private const int Stand = 0;

    public SceneObject addPanel = null!,
        changeBtn = null!,
        nameObj = null!,
        stars = null!;
    public Label title = null!,
        level = null!;
    public UI3DFX fx = null!;

    /// <summary>Where he stands, and how far he is turned towards the other.</summary>
    public Vector3 _3DPos;
    public float turn;

    /// <summary>He shows off now and then.</summary>
    public bool showRandomAction = true;

    /// <summary>As he is, and as the last reply describes him.</summary>
    public WuJiangAttribute before,
        later;

    private SceneObject? model;
    private int modelsAsked;

    /// <summary>Empty until somebody is chosen.</summary>
    public string Name { get; private set; } = "";

    public WuJiangBase? Summary => Session.VelkGetWuJiang(Name);

    protected override void Wake()
    {
        TakeFields();
        nameObj.ActiveSelf = false;
        Count(0);
        HideChanges();
    }

    protected override void OnEnable() => fx.Play();

    /// <summary>"+300" in green, "-300" in red, or a dash.</summary>
    public static string GetAttributeValue(int before, int after) =>
        after > before ? $"[86c23d]+{after - before}[-]"
        : after < before ? $"[e52c2c]{after - before}[-]"
        : "[dc8e6c]    -[-]";

    public static string GetWuJiangName(WuJiangBase general) =>
        Local($"breakcolorwhite_{general.breakLevel}", ActorTable.TitleOf(general.name));

    public void Take(VelkWuJiang general, WuJiangAttribute values)
    {
        Name = general.name;
        before = later = values;
        addPanel.ActiveSelf = false;
        changeBtn.ActiveSelf = nameObj.ActiveSelf = true;
        ShowName();
        VelkStarHelper.VelkShowStar(stars, general.detail.star, title.Depth, Vector3.Zero, new(19, 0, 0), 22, true, false);
        Count(0);
        Load3D(general);
    }

    public void ShowName() => title.Text = GetWuJiangName(Summary!);

    /// <summary>His values so far on the way from before to later.</summary>
    public void Count(float part)
    {
        int Between(int from, int to) => (int)double.Lerp(from, to, part);
        level.Text = $"LV.{Between(before.level, later.level)}";
        foreach (var (line, name) in WuJiangAttribute.LineNames.Index())
            Labels[line].Text = Local("wujiangInhert_attrColor", Local(name), Between(before.Lines[line], later.Lines[line]));
    }

    public void ShowChanges() => WriteChanges(line => GetAttributeValue(before.Lines[line], later.Lines[line]));

    public void HideChanges() => WriteChanges(static _ => "");

    private void WriteChanges(Func<int, string> text)
    {
        int lines = WuJiangAttribute.LineNames.Length;
        for (int line = 0; line < lines; line++)
            Labels[lines + line].Text = text(line);
    }

    private void Load3D(VelkWuJiang general)
    {
        var stage = VelkUI3DHelper.instance;
        Utils.Free(model);
        int asked = ++modelsAsked;
        string[] clips = VelkStartAniTbl.ClipsOf(general.name);
        string kneeling = ResTableFullNameWrapper.GetItem("mainAni", general.name, "kneel");
        // Who has no clips of his own waits on his knees.
        string[] actions = kneeling == "" ? clips : [.. clips, kneeling];
        stage.LoadArmed(general, turn, actions, Place);

        void Place(SceneObject? loaded)
        {
            // Another has been chosen while he was on his way.
            if (!loaded.IsAlive() || asked != modelsAsked || !Exists)
            {
                Utils.Free(loaded);
                return;
            }
            model = loaded;
            for (int id = 1; id < clips.Length; id++)
                ModelWrapper.BindAni(loaded, id, clips[id], FigureStage.Fade);
            if (kneeling != "")
                ModelWrapper.BindAni(loaded, Kneel, kneeling, FigureStage.Fade);
            ModelWrapper.BindAni(loaded, Stand, actions[0], FigureStage.Fade).Play(Stand, randomStart: true, fade: false);
            if (showRandomAction && Object.Active)
                Start(FigureStage.DoAni(loaded, clips.Length));
            stage.LoadWuJiangFx(loaded, general.name, general.detail.star, "");
            stage.SetPosition(loaded, _3DPos);
        }
    }
}

public sealed class WuJiangInheritList : VelkListBase<WuJiangBase>
{
    public const string Cell = "ui_item_wujiangdetailwujiang";

    /// <summary>Those who stand on a pedestal already are marked.</summary>
    public Predicate<string> IsChosen = static _ => false;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(WuJiangInheritListItem);

    protected override void VelkBindValue(WuJiangBase val, SceneObject cell)
    {
        base.VelkBindValue(val, cell);
        cell.Get<WuJiangInheritListItem>()?.VelkChecked = IsChosen(val.name);
    }
}

public sealed class WuJiangInheritListItem : DotlessWuJiangItem;
