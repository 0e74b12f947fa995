/*
 * Records who struck whom and when during a battle, and can send a made-up record as a trial. Init
 * empties the record and sets the start from which AddAttack measures its times, so it has to come
 * first. Packing with ToPB turns those times into intervals in place, so it is done once for a
 * record.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

/// <summary>Keeps the hits of a battle, from which a server could tell whether its pace was possible.</summary>
public sealed class VelkValidation : SingletonBehaviour<VelkValidation>
{
    private const int TestAttacks = 20,
        TestGenerals = 4,
        TestEnemies = 20,
        MostEnemiesHit = 10;

    public VelkValidationData data { get; } = new();

    public void Init(string battleID, string passID, string difficulty)
    {
        // Clear drops the hits and the strikers' times but leaves StartTime, which is therefore
        // set anew here.
        data.Clear();
        data.StartTime = Clock.Game;
        data.BattledID = battleID;
        data.PassID = passID;
        data.Difficulty = difficulty;
    }

    /// <summary>One hit. All hits of an attack carry its id.</summary>
    public void AddAttack(CampType campType, VelkAttackType atkType, int atkID, int redID, int blackID)
    {
        // Only the first call for an enemy counts. If he is first struck at 3 seconds and first
        // strikes at 5, his interval is packed as 2.
        data.AddEnemy(blackID);
        data.AddValidationItem(
            new()
            {
                CampType = campType,
                AtkType = atkType,
                AttackID = atkID,
                RedID = redID,
                BlackID = blackID,
                FromLastTime = Clock.Game - data.StartTime,
            }
        );
    }

    /// <summary>Makes up a record and sends it.</summary>
    public void Test() => Start(AddData());

    private IEnumerator AddData()
    {
        var dice = World.Random;
        Init("1", "3", "1");
        for (int attack = 0; attack < TestAttacks; attack++)
        {
            yield return Wait.Seconds(float.Lerp(0.1f, 0.3f, dice.NextSingle()));
            var camp = (CampType)dice.Next(2);
            var type = (VelkAttackType)dice.Next(2);
            bool ours = camp == CampType.Red;
            int striker = dice.Next(ours ? TestGenerals : TestEnemies);
            // One to ten hits for a general, one to four for an enemy. They share the attack's
            // number, so all but the first are packed without a time.
            for (int hits = 1 + dice.Next(ours ? MostEnemiesHit : TestGenerals); hits > 0; hits--)
            {
                int struck = dice.Next(ours ? TestEnemies : TestGenerals);
                yield return null;
                AddAttack(camp, type, attack, ours ? striker : struck, ours ? struck : striker);
            }
        }
        // Packed before it is logged, so the log shows intervals rather than times since the
        // start.
        var message = data.ToPB();
        Log.Info(data.ToString());
        HttpBehaviour.instance.Request<VelkValidationPB, ServerAccept>(
            "validation",
            message,
            (_, _) => { },
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
    }
}
