/*
 * Fills a scene with two armies in mid-fight. People works out the places, Add makes each model
 * and turns the two sides opposite ways, and Equip gives it a shadow, a weapon and a running clip.
 * One random generator is handed through all of it, so the order of the draws decides places and
 * poses. The Blows component then adds hit effects for as long as the scene is updated.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Game;

/// <summary>Eighty people in full fight on a battlefield, seen as the battle's camera sees them.</summary>
internal static class BattleStage
{
    /// <summary>
    /// Each rank takes its soldier from the array of that name, so there must be at least as many
    /// soldiers as ranks.
    /// </summary>
    private const int Ranks = 5,
        Files = 7;

    private static readonly string[] heroes = ["zhaoyun", "zhangfei", "jiangwei", "weiyan", "zhugeliang"],
        rivals = ["lvbu", "dianwei", "zhangliao", "xiahoudun", "simayi"];
    private static readonly string[] soldiers = ["qiang", "dao", "dun", "qiang", "gong"];

    /// <summary>
    /// A weapon that isn't listed here moves in the "pole" style.
    /// </summary>
    private static readonly Dictionary<string, string> styles = new()
    {
        ["sword"] = "sword",
        ["twinswords"] = "twin",
        ["twinhalberds"] = "heavy",
        ["axe"] = "heavy",
        ["mace"] = "heavy",
        ["bow"] = "bow",
        ["crossbow"] = "crossbow",
        ["fan"] = "fan",
        ["staff"] = "staff",
        ["gourd"] = "staff",
        ["pipa"] = "pipa",
    };

    public static void People(SceneObject stage)
    {
        // A fixed seed gives the same places and poses each time.
        var random = new Random(4);
        for (int side = -1; side <= 1; side += 2)
        {
            var generals = side < 0 ? heroes : rivals;
            // The middle of five generals stands at x = 0, the outer ones at -4.2 and 4.2. Odd
            // ones stand 0.9 further back, at 2.1 instead of 1.2.
            for (int i = 0; i < generals.Length; i++)
                Add(stage, generals[i], side, new((i - 2) * 2.1f, 0, side * (1.2f + i % 2 * 0.9f)), true, random);
            for (int rank = 0; rank < Ranks; rank++)
            for (int file = 0; file < Files; file++)
            {
                // Files run from -5.25 to 5.25 before the random shift, which stays below 0.5 and
                // so can't make neighbours 1.75 apart change places.
                float x = (file - (Files - 1) / 2f) * 1.75f + random.NextSingle() * 0.5f,
                    z = side * (4.4f + rank * 1.75f + random.NextSingle() * 0.5f);
                Add(stage, soldiers[rank], side, new(x, 0, z), rank == 0, random);
            }
        }
        stage.Add<Blows>();
    }

    private static void Add(SceneObject stage, string name, int side, Vector3 at, bool fights, Random random)
    {
        if (Templates.Create("mod_job_" + name, stage) is not { } model || Figures.Find(name) is not { } person)
            return;
        (model.LocalPosition, model.LocalAngles) = (at, new(0, side < 0 ? 0 : 180, 0));
        int layer = Layers.Number(side < 0 ? "Body" : "Body1");
        foreach (var skin in model.GetBelow<Renderer>())
            skin.Object.Layer = layer;
        // Fighters get one of atk1 to atk3; of the others about a third prepare and the rest run.
        // Starting up to 0.4 into the clip keeps them out of step.
        Equip(
            model,
            person,
            fights ? "atk" + (1 + random.Next(3))
                : random.Next(3) == 0 ? "prepare"
                : "run",
            random.NextSingle() * 0.4f
        );
    }

    /// <summary>Gives somebody his shadow, his weapon and something to do.</summary>
    public static void Equip(SceneObject model, FigureDescription person, string action, float since = 0)
    {
        Templates.Create("ShadowPlane", model)!.LocalPosition = new(0, 0.03f, 0);
        string[] hands = person.Weapon switch
        {
            "bow" => ["PropL"],
            "twinswords" or "twinhalberds" => ["PropL", "PropR"],
            "none" => [],
            _ => ["PropR"],
        };
        foreach (string hand in hands)
            if (Templates.Create("mod_weapon_" + person.Weapon, model.Find(hand)) is { } weapon)
                weapon.LocalAngles = new(0, -90, 90);
        if (
            model.Get<ClipPlayer>() is not { } player
            || Clips.Find($"@{styles.GetValueOrDefault(person.Weapon, "pole")}_{action}") is not { } clip
        )
            return;
        var state = player.Add(clip, clip.Name);
        // The start is a share of the clip's length, not seconds: 0.25 of a clip of 2 s begins at
        // 0.5 s.
        state.Time = since * clip.Length;
        player.Play(state);
    }

    /// <summary>Lets blows land again and again.</summary>
    private sealed class Blows : Component
    {
        private int frame;

        protected override void Update()
        {
            // The first blows land in the 16th update, and then in every 18th after it.
            if (frame++ % 18 != 15)
                return;
            foreach (float x in (ReadOnlySpan<float>)[-4.2f, -1.6f, 1.2f, 3.9f])
                if (Templates.Create("fx_person_hit", Object) is { } hit)
                    hit.LocalPosition = new(x, 1.3f, 0.3f);
        }
    }
}
