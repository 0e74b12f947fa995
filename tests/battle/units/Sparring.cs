/*
 * Sets up a duel between one soldier of each side on a FightStage and gives tests both of them,
 * held still and with evened-out figures. Begin must run before Ours or Theirs is read, since both
 * are null until then. It may run again on the same instance: both soldiers are then replaced,
 * while Texts keeps what it has gathered.
 */
using System.Numerics;
using Banners.Client;
using Banners.Game;
using Banners.Messages;

namespace Banners.Tests.Battle;

/// <summary>A running fight in which one of ours and one of theirs stand still, without skills and with round numbers.</summary>
internal sealed class Sparring : IDisposable
{
    public const int Life = 10_000,
        Attack = 1000;

    private readonly FightStage stage = new();

    public Soldier Ours { get; private set; } = null!;
    public Soldier Theirs { get; private set; } = null!;
    public FightStage Stage => stage;

    /// <summary>What has floated over anybody.</summary>
    public List<(FightHUDInfoType Kind, int Value)> Texts { get; } = [];

    /// <summary>Zhao Yun of Shu strikes blows; Sima Yi of Wei uses magic.</summary>
    public void Begin(
        Action<WarriorData, WarriorData>? change = null,
        string ours = "wujiang_zhaoyun",
        string theirs = "wujiang_simayi"
    )
    {
        var level = stage.Levels.Duel([ours], [theirs], seed: 7, LevelBehaviour.Mode.PVE_LIEZHUAN);
        Plain(level.playerWarrior[0]);
        Plain(level.enemyWarrior[0]);
        // Comes after Plain, so that a test's own figures win, and before the ground begins, so
        // that the fight starts from them.
        change?.Invoke(level.playerWarrior[0], level.enemyWarrior[0]);
        stage.Ground.Hand = Hand.None;
        stage.Ground.Begin(level);
        var marks = new List<string>();
        ModelWrapper.PrepareResOfBuff(marks);
        ObjectCache.instance.CacheAssets(null, null, marks);
        FightStage.Until(() => FightStage.Level.IsGaming);
        Ours = Hold(FightStage.Ours[0], -3);
        Theirs = Hold(FightStage.Theirs[0], 3);
        GlobalDelegate.showFightHUDText = (_, _, kind, value) => Texts.Add((kind, value));
    }

    public static void GiveRageSkill(WarriorData fighter)
    {
        // Plain empties the skills, so this has to be called from Begin's change step or later.
        // "wujiang_zhaoyun" gives the skill "zhaoyun0"; a name without an underscore would throw.
        fighter.skill =
        [
            new()
            {
                name = fighter.warriorName.Split('_')[1] + "0",
                triggerType = SkillData.TRIGGER_QI,
                triggerVal = 1000,
                scopeType = SkillData.SCOPE_SINGLE,
            },
        ];
        fighter.mainSkillId = 0;
    }

    public void Dispose() => stage.Dispose();

    private static Soldier Hold(Soldier unit, float y)
    {
        unit.HaltAll();
        // Turns him towards the middle: at y = -3 he faces (0, 1), at y = 3 he faces (0, -1).
        unit.Place(0, y, new Vector2(0, -MathF.Sign(y)));
        return unit;
    }

    private static void Plain(WarriorData fighter)
    {
        // Must be read before the data is replaced below, because it decides which kind of damage
        // he keeps.
        bool magic = fighter.data.magicDamage > 0;
        fighter.skill = [];
        fighter.lq = 0;
        fighter.data = new()
        {
            life = Life,
            normalDamage = magic ? 0 : Attack,
            magicDamage = magic ? Attack : 0,
            hitRate = 100,
            critMulti = 1.5f,
            skillCritMulti = 1.8f,
            attackInterval = 2,
        };
    }
}
