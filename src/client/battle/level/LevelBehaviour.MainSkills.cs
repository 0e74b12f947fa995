using Banners.Client.LocalUtils;
using static Banners.Client.Soldier;

namespace Banners.Client;

// What those share who cast their main skills at the same time: the dark field and the slow motion.
public sealed partial class LevelBehaviour
{
    public SlowTime SkillSlow => skillSlow;
    public Highlight SkillHighlight => highlight;

    /// <summary>The caster who owns the slow motion.</summary>
    public Soldier? LastSlow { get; set; }

    /// <summary>Who prepares a main skill now.</summary>
    public List<Soldier> GetMainSkilling(CampType camp) => camp == CampType.Red ? playerMainSkilling : enemyMainSkilling;

    public void AddMainSkilling(Soldier target)
    {
        var casters = GetMainSkilling(target.Camp);
        if (!casters.Contains(target))
            casters.Add(target);
        playerHasCast |= target.Camp == CampType.Red;
    }

    public void RemoveMainSkilling(Soldier target) => GetMainSkilling(target.Camp).Remove(target);

    public void NoteStop() => playerHasStopped = true;

    /// <summary>Nothing has broken the preparation.</summary>
    public void NoteCast(Soldier caster)
    {
        if (
            caster.Camp == CampType.Black
            && CheatPrepare(CampType.Red)
            && player.Find(general => general.CanStop(caster)) is { } stopper
        )
            unstopped = new(caster.Object.Name, stopper.Object.Name);
    }

    /// <summary>Ends slow motion, effects, floating texts and the highlight.</summary>
    public void ClearFX()
    {
        skillSlow.Clear();
        ClearSights();
    }

    private void ClearSights()
    {
        FXManager.instance.HaltAll();
        SysDelegate.clearHudText?.Invoke();
        highlight.Clear();
    }

    private void OnIfCanUseMainSkill(object? msg)
    {
        if (msg is not (object[] and [Soldier unit, bool usable]) || !Alive(unit))
            return;
        unit.HintUseMainSkill(usable);
        skillOffered |= usable;
    }

    /// <summary>Dims the field and lights casters and their victims, until the last caster is done.</summary>
    public sealed class Highlight
    {
        public enum Type
        {
            Release,
            Hitable,
        }

        public const float releaseFactor = 1.5f,
            hitFactor = 1.2f,
            otherFactor = 0.3f,
            normalFactor = 1 / otherFactor;

        // The walls beside a gate stay dark: in full light it would be a white patch between them.
        private const float buildingFactor = 0.45f;

        private readonly List<Soldier> highlighted = new(64);
        private int cnt;

        public void Enable(Soldier? soldier, Type type)
        {
            if (soldier == null || !Alive(soldier))
                return;
            float victimFactor = soldier.IsDoor ? buildingFactor : hitFactor;
            DoHighlight(soldier, type == Type.Release ? releaseFactor : victimFactor);
            if (type == Type.Release)
                cnt++;
        }

        public void DisableOne()
        {
            if (cnt > 0 && --cnt == 0)
                Clear();
        }

        public void Clear()
        {
            foreach (var unit in highlighted)
                if (unit.Exists && Alive(unit))
                    unit.SetLocalIntensity(1);
            highlighted.Clear();
            InitBehaviour.Highlight = false;
            InitBehaviour.Intensity = 1;
            cnt = 0;
        }

        private void DoHighlight(Soldier soldier, float highlightFactor)
        {
            if (cnt == 0)
            {
                InitBehaviour.Highlight = true;
                InitBehaviour.Intensity = otherFactor;
            }
            soldier.SetLocalIntensity(highlightFactor / otherFactor);
            highlighted.Add(soldier);
        }
    }
}
