/*
 * Brings the groups of both camps onto the field. A group holds a list in which row codes and
 * units are mixed: a code opens a row with a spacing and a number of places, and the entries after
 * it fill these places. The first call of PlaceSoldier sets down a first batch, later calls top up
 * the camp when too few of it stand. Both go through DoPlaceSoldier, which creates each unit, adds
 * it to the camp's active list and starts it if asked. Position in the list and in the row is kept
 * between calls, so entries must be taken in order.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

public sealed partial class LevelBehaviour
{
    /// <summary>
    /// Both known kinds become the same class, which tells them apart when it chooses the line
    /// where followers enter.
    /// </summary>
    public static class FlockFactory
    {
        /// <summary>None for a kind of group that doesn't exist.</summary>
        public static FlockBase? CreateFlock(FlockData flockData, float roadWidth, CampType flockCamp) =>
            flockData.typeId is FlockData.TYPE_CONTI_ORIGIN or FlockData.TYPE_CONTI_SIMPLE
                ? new ContiFlock(flockData, flockCamp)
                : null;
    }

    /// <summary>A group of one camp that enters the field in formation.</summary>
    public abstract class FlockBase
    {
        /// <summary>A row code or the index of a unit, and its place in the group's list.</summary>
        public readonly record struct Rec(int warriorId, int posId)
        {
            public override string ToString() => $"warriorId {warriorId}, posId {posId}";
        }

        protected readonly CampType camp;
        public readonly Vector2 pos,
            forward,
            right;
        protected readonly FightMode fightMode;
        /// <summary>
        /// Decides in EntryLine whether followers enter at the group's own place or out of the
        /// player's sight.
        /// </summary>
        protected readonly int typeId;

        /// <summary>What is still to come, the next entry last.</summary>
        protected readonly List<Rec> rec;

        protected FlockBase(FlockData data, CampType camp)
        {
            this.camp = camp;
            typeId = data.typeId;
            fightMode = (FightMode)data.fightMode;
            pos = new(data.posX, data.posY);
            forward = new Vector2(data.dirX, data.dirY).Normalized();
            // A quarter turn clockwise from forward: (0, 1) gives (1, 0), and an enemy facing (0,
            // -1) has his right at (-1, 0).
            right = new(forward.Y, -forward.X);
            // Numbered before it is turned round, so posId still counts from the front of the
            // unfolded list while entries are taken from the end.
            rec = [.. data.UnfoldWarriorId().Select((id, place) => new Rec(id, place)).Reverse()];
        }

        public Vector2 Pos => pos;

        /// <summary>Units that have not entered yet.</summary>
        public int Uncreated => rec.Count(entry => entry.warriorId >= 0);

        /// <summary>Places what is due; true while entries remain.</summary>
        public abstract bool PlaceSoldier(bool createStart);

        /// <summary>
        /// X runs along the group's right and Y along its forward, so a negative Y lies behind the
        /// front row.
        /// </summary>
        public Vector2 PosToWorld(Vector2 localPos) => pos + right * localPos.X + forward * localPos.Y;

        public static float GetIntervalZ(int kind) =>
            kind switch
            {
                FlockData.INTERVALZ_TYPE_RANGE => 3.5f,
                FlockData.INTERVALZ_TYPE_SIEGE => 5,
                FlockData.INTERVALZ_TYPE_PVP => 4,
                _ => 2.5f,
            };

        /// <summary>
        /// The entry has to be a unit: a row code means nothing as an index here, and a negative
        /// number would throw.
        /// </summary>
        protected WarriorData WarriorOf(Rec entry) => instance.WarriorsOf(camp)[entry.warriorId];

        protected Soldier? ProduceSoldierAt(
            Rec warriorRec,
            Vector2 worldPos,
            Vector2 forward,
            bool createStart,
            Action<Soldier>? afterStart
        )
        {
            // Null when the level creates no unit for this warrior; nothing is then activated and
            // the caller gets null as well.
            var soldier = CreateSoldier(camp, WarriorOf(warriorRec), fightMode);
            if (soldier != null)
                DoActiveSoldier(soldier, instance.GetUs(camp), worldPos, forward, createStart, afterStart);
            return soldier;
        }

        public static Soldier? CreateSoldier(CampType camp, WarriorData wd, FightMode fightMode)
        {
            var level = instance;
            if (level.CreateSoldier(camp, wd) is not { } soldier)
                return null;
            soldier.Mode = fightMode;
            // Counted at creation, before the unit is in the active list, so a caller that creates
            // without activating has raised the count too.
            if (soldier.IsBoss && camp == CampType.Black)
                level.activeEnemyBossCnt++;
            if (soldier.IsBoss && camp == CampType.Red)
                level.playerBossCnt++;
            // Enemies use their main skill by themselves in every mode, the player's units only in
            // PVP and when a skill is being shown.
            soldier.AutoReleaseMainSkill = camp == CampType.Black || level.mode is Mode.PVP or Mode.PVE_SHOWSKILL;
            return soldier;
        }

        public static void DoActiveSoldier(
            Soldier soldier,
            List<Soldier> active,
            Vector2 startPos,
            Vector2 forward,
            bool createStart,
            Action<Soldier>? afterStart
        )
        {
            // Only its own switch: the areas of its skills stay off.
            soldier.Object.ActiveSelf = true;
            active.Add(soldier);
            // The offset comes before placing and before DefendAt, so a tank general also defends
            // the shifted spot and is not drawn back to the old one.
            if (soldier.IsWujiang && soldier.IsTanker)
                startPos += forward * soldier.StartOffsetZ;
            soldier.Place(startPos.X, startPos.Y, forward);
            if (soldier.Mode is FightMode.Passive or FightMode.PVZ)
                soldier.DefendAt(startPos);
            if (instance.IsSpecialTargetBattle && soldier.IsDoor)
                instance.defTarget = soldier;
            // Without createStart the unit stands on the field in its prepare animation; neither
            // StartSoldier nor afterStart runs for it here.
            if (!createStart)
            {
                soldier.Play(Ani_Soldier.prepare, false, true);
                return;
            }
            instance.StartSoldier(soldier);
            afterStart?.Invoke(soldier);
        }
    }

    /// <summary>Enters with a first batch and then fills the ranks of its camp, until its list is used up.</summary>
    public sealed class ContiFlock : FlockBase
    {
        // Those who follow enter just out of sight, but never farther than this from the player's front.
        private const float BeyondView = 1.2f,
            FarthestFromFront = 12,
            RoomForRows = 12,
            RoomBeforeGate = 6;

        private readonly int createCnt,
            supCnt;
        private readonly float rowIntervalX,
            supDt;
        /// <summary>
        /// Set after the first batch; from then on each call of PlaceSoldier is a top-up.
        /// </summary>
        private bool created;
        /// <summary>
        /// The row being filled. These outlive a call, since a batch can end in the middle of a row
        /// and the next one has to go on with the same columns.
        /// </summary>
        private int rowCnt,
            rowRemainCnt,
            ithRow = -1;
        /// <summary>
        /// localZ falls by one interval with each row that is filled, so the rows of the first
        /// batch stand behind one another. accDt is the time that the camp has been short of units.
        /// </summary>
        private float intervalZ = 2.5f,
            localZ,
            accDt;

        public ContiFlock(FlockData data, CampType camp)
            : base(data, camp)
        {
            createCnt = Math.Min(data.createCnt, rec.Count);
            // At least 1, so a supplement count of 0 still brings followers once nobody stands.
            // With createCnt 10 and supplementCnt 6, topping up begins when fewer than 6 stand and
            // aims at 10.
            supCnt = Math.Max(1, Math.Min(data.createCnt, data.supplementCnt));
            supDt = data.supplementDt;
            rowIntervalX = instance.mode == Mode.PVE_SHOWSKILL ? 1.5f : 2.5f;
        }

        public override bool PlaceSoldier(bool createStart)
        {
            if (created)
                TopUp(createStart);
            else
            {
                DoPlaceSoldier(createStart, createCnt, FirstLine(), null, isDynamicZ: false);
                created = true;
                Broadcast(MsgDef.Notify_NextWave);
            }
            return rec.Count > 0;
        }

        /// <summary>Lists the enemies who never entered, and uses the group up.</summary>
        public void ExtractInactiveTo(List<EnemyInfoOnBattleEnd> infoList)
        {
            // A group of the player's is left as it is, with its list untouched.
            if (camp != CampType.Black)
                return;
            while (rec.Count > 0)
            {
                var entry = TakeEntry();
                // Rows are read just as in DoPlaceSoldier, and a row that was half filled goes on
                // at its next column, so the places match those of the units that did enter.
                if (rowRemainCnt < 1)
                {
                    OpenRow(entry);
                    continue;
                }
                // Subtracts the old value and then lowers it: in a row of 5 the columns come out
                // as 0, 1, 2, 3, 4. An empty place uses up its column too, although it is not
                // listed.
                int column = rowCnt - rowRemainCnt--;
                if (entry.warriorId < 0)
                    continue;
                var warrior = WarriorOf(entry);
                infoList.Add(
                    new()
                    {
                        name = warrior.warriorName,
                        bloodLoss = warrior.data.totalLife - warrior.data.life,
                        flockId = instance.NowEnemyFlockId,
                        rowId = ithRow,
                        colId = column,
                    }
                );
            }
        }

        private void TopUp(bool createStart)
        {
            // Counts the whole camp and not this group alone, so survivors of an earlier group
            // delay the followers.
            int standing = instance.GetUs(camp).Count;
            if (standing >= supCnt)
            {
                // The waiting time begins anew whenever enough units stand. Placing followers
                // doesn't reset it.
                accDt = 0;
                return;
            }
            accDt += Clock.Delta;
            // Without a line, because no living general gives a front, nobody enters; the time
            // runs on, and they come as soon as there is a line again.
            if (accDt > supDt && EntryLine() is { } startZ)
                DoPlaceSoldier(
                    createStart,
                    Math.Min(rec.Count, createCnt - standing),
                    startZ,
                    ForwardAfterStart,
                    isDynamicZ: true
                );
        }

        private float? EntryLine() => typeId == FlockData.TYPE_CONTI_ORIGIN ? pos.Y : LineOutOfSight();

        // A wave whose place the player has nearly reached steps back from it, as far as the road or a gate lets it.
        private float FirstLine()
        {
            var level = instance;
            bool marchesIn = level.gaming && camp == CampType.Black && fightMode == FightMode.Positive;
            // The player's groups, those that don't attack, and groups set up before the fight
            // runs keep their own place.
            if (!marchesIn || LineOutOfSight() is not { } hidden)
                return pos.Y;
            // In a siege the gate is the farthest of the enemy's groups.
            float last =
                level.mode == Mode.PVE_SIEGE
                    ? level.enemyFlock.Max(static flock => flock.pos.Y) - RoomBeforeGate
                    : level.roadLength - level.originYOffset - RoomForRows;
            // The own place is the lower bound even if the limit lies before it. With the place at
            // 40, the hidden line at 50 and the limit at 45 the wave enters at 45; with the place
            // at 60 it stays at 60.
            return MathF.Max(pos.Y, MathF.Min(hidden, last));
        }

        private static float? LineOutOfSight()
        {
            if (!instance.GetFrontZPosOfLiveBossPlayer(out float front))
                return null;
            // The nearer of the two lines counts. If the view ends at 30 and the front is at 15,
            // that is the smaller of 31.2 and 27, so they enter at 27.
            return MathF.Min(BattleCamera.instance.GetInvisibleEndZ() + BeyondView, front + FarthestFromFront);
        }

        // May stop in the middle of a row; the next call goes on there.
        private void DoPlaceSoldier(bool createStart, int toCreate, float startZ, Action<Soldier>? afterStart, bool isDynamicZ)
        {
            while (toCreate > 0 && rec.Count > 0)
            {
                var entry = TakeEntry();
                // No place is left in the row, so this entry is read as a row code. It doesn't
                // count towards toCreate.
                if (rowRemainCnt < 1)
                {
                    OpenRow(entry);
                    // Each new row enters one interval behind the last. For enemies facing (0, -1)
                    // the line grows: from 27 at an interval of 2.5 it goes to 29.5 and then 32. A
                    // row continued from an earlier call starts on the line itself.
                    if (isDynamicZ)
                        startZ -= intervalZ * forward.Y;
                    continue;
                }
                int column = rowCnt - rowRemainCnt;
                // A negative number is an empty place: it leaves a gap in the row and uses up
                // nothing of toCreate.
                if (entry.warriorId >= 0)
                {
                    var place = ToWorldPos(new(GetLocalPosX(rowCnt, column), localZ), startZ, isDynamicZ);
                    if (ProduceSoldierAt(entry, place, forward, createStart, afterStart) is { } soldier)
                    {
                        soldier.FlockId = instance.NowEnemyFlockId;
                        soldier.RowId = ithRow;
                        soldier.ColId = column;
                        if (instance is { gaming: true, mode: Mode.PVE_SIEGE } && camp == CampType.Black)
                            RaiseDust(soldier);
                    }
                    // Counts even if no unit could be created; its entry is gone from the list and
                    // its column stays empty.
                    toCreate--;
                }
                if (--rowRemainCnt == 0)
                    localZ -= intervalZ;
            }
        }

        // With the gate at their backs the last defenders can't enter out of sight.
        private static void RaiseDust(Soldier soldier)
        {
            // Dust is needed just where the entry can be seen, which is nearer than the end of the
            // view.
            if (soldier.Pos.Y < BattleCamera.instance.GetInvisibleEndZ())
                FXManager.instance.PlayWorld(ModelWrapper.GateDust, soldier.Object.Position, null, null);
        }

        private Rec TakeEntry()
        {
            // The list must not be empty; both loops check that before they call.
            var entry = rec[^1];
            rec.RemoveAt(rec.Count - 1);
            return entry;
        }

        private void OpenRow(Rec code)
        {
            var (spacing, places) = FlockData.DecodeRowInfo(code.warriorId);
            ithRow++;
            intervalZ = GetIntervalZ(spacing);
            // A row of 5 starts with 5 places remaining, and its column is the difference of the
            // two numbers. With 0 places the next entry is again read as a row code.
            rowRemainCnt = rowCnt = places;
        }

        /// <summary>
        /// Centres the row on the group's axis: 5 places at 2.5 lie at -5, -2.5, 0, 2.5 and 5, and
        /// 4 places at -3.75, -1.25, 1.25 and 3.75.
        /// </summary>
        private float GetLocalPosX(int places, int column) => (column - (places - 1) / 2f) * rowIntervalX;

        /// <summary>
        /// For followers startZ already contains the step from row to row, so localZ is dropped;
        /// otherwise the depth would count twice. In the first batch localZ sets the rows apart and
        /// startZ moves the whole formation.
        /// </summary>
        private Vector2 ToWorldPos(Vector2 localPos, float startZ, bool dynamicZ) =>
            PosToWorld(dynamicZ ? localPos with { Y = 0 } : localPos) + new Vector2(0, startZ - pos.Y);

        private void ForwardAfterStart(Soldier s)
        {
            if (fightMode is FightMode.Passive or FightMode.PVZ)
            {
                Log.Info("Not implemented yet");
                return;
            }
            // Followers march as soon as they are started. The first batch is placed without this
            // callback.
            s.Mode = FightMode.Positive;
            s.Forward();
        }
    }
}
