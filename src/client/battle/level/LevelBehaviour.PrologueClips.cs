/*
 * Ties the roles of the prologue to their animation clips and names its effects. The acts of the
 * script speak only of ids such as Arrive or Charging; BindClips looks up a role in the table and
 * binds its clips to a unit under those ids, which must happen before the unit performs them.
 * Assets draws on the same table to list what the scene uses.
 */
namespace Banners.Client;

public sealed partial class LevelBehaviour
{
    // The clips and effects that were made for the prologue.
    private sealed partial class PrologueScript
    {
        /// <summary>
        /// Ids need to be unique only within a role, because they are bound unit by unit. Hold,
        /// Dashing and Thrown share 102, as weiyan, zhaoyun and the soldiers each bind just one of
        /// them. They go to the same methods as the Ani_Soldier values and must not collide with
        /// those.
        /// </summary>
        private const int Threaten = 100,
            Threatening = 101,
            Hold = 102,
            Dashing = 102,
            Thrown = 102,
            Arrive = 121,
            Arrived = 122,
            Startle = 123,
            Startled = 124,
            Wave = 131,
            LookBack = 140,
            StepOut = 150,
            Fume = 160,
            Command = 170,
            Charging = 180;

        /// <summary>
        /// Played at a point of the field through PlayFx, unlike the effects below, which are
        /// attached to a soldier.
        /// </summary>
        private const string DashFx = "fx_person_job80_zhaoyun_camera1_1_2",
            GateFx = "fx_xuzhang_chuansongmen1",
            PillarFx = "fx_xuzhang_guangzhu01",
            FireFx = "fx_scene_by_fire_xz";

        /// <summary>
        /// The order follows the soldiers' numbers, since StrikeBattlePose pairs both lists by
        /// index.
        /// </summary>
        private static readonly string[] threatFx =
        [
            "fx_person_job13_xiaobing1_camera1_1_0",
            "fx_person_job13_xiaobing2_camera1_1_0",
            "fx_person_job13_xiaobing3_camera1_1_0",
        ];

        /// <summary>
        /// One row for each role and id. The role xiaobing without a number serves all the other
        /// common soldiers. Charging needs a row for each of the ten who charge, because the last
        /// act waits for all of them.
        /// </summary>
        private static readonly (string Role, int Id, string Clip)[] clips =
        [
            ("zhaoyun", Dashing, "@job80_zhaoyun_camera1_1_2"),
            ("zhaoyun", Startle, "@job80_zhaoyun_camera1_3_0"),
            ("zhaoyun", Startled, "@job80_zhaoyun_camera1_3_0_1"),
            ("zhaoyun", LookBack, "@job80_zhaoyun_camera1_4_0"),
            ("zhaoyun", Charging, "@job80_zhaoyun_camera1_8_0"),
            ("weiyan", Threaten, "@job35_weiyan_camera1_1_0"),
            ("weiyan", Threatening, "@job35_weiyan_camera1_1_1"),
            ("weiyan", Hold, "@job35_weiyan_camera1_1_2"),
            ("weiyan", Arrive, "@job35_weiyan_camera1_2_0_1"),
            ("weiyan", Arrived, "@job35_weiyan_camera1_2_0_2"),
            ("weiyan", Startle, "@job35_weiyan_camera1_3_0"),
            ("weiyan", Startled, "@job35_weiyan_camera1_3_0_1"),
            ("weiyan", LookBack, "@job35_weiyan_camera1_4_0"),
            ("weiyan", Charging, "@job35_weiyan_camera1_8_0"),
            ("xiaobing1", Threaten, "@job13_xiaobing1_camera1_1_0"),
            ("xiaobing1", Threatening, "@job13_xiaobing1_camera1_1_1"),
            ("xiaobing1", Thrown, "@job13_xiaobing1_camera1_1_2"),
            ("xiaobing2", Threaten, "@job13_xiaobing2_camera1_1_0"),
            ("xiaobing2", Threatening, "@job13_xiaobing2_camera1_1_1"),
            ("xiaobing2", Thrown, "@job13_xiaobing2_camera1_1_2"),
            ("xiaobing3", Threaten, "@job13_xiaobing3_camera1_1_0"),
            ("xiaobing3", Threatening, "@job13_xiaobing3_camera1_1_1"),
            ("xiaobing3", Thrown, "@job13_xiaobing3_camera1_1_2"),
            ("xiaobing", Thrown, "@story_blown"),
            ("guojia", Arrive, "@job40_guojia_camera1_2_1"),
            ("guojia", Charging, "@job40_guojia_camera1_8_0"),
            ("simayi", Arrive, "@job72_simayi_camera1_2_1"),
            ("simayi", Wave, "@job72_simayi_camera1_3_1"),
            ("simayi", Fume, "@job72_simayi_camera1_6_0"),
            ("simayi", Charging, "@job72_simayi_camera1_8_0"),
            ("dianwei", Arrive, "@job70_dianwei_camera1_2_1"),
            ("dianwei", Arrived, "@job70_prepare1"),
            ("dianwei", Charging, "@job70_dianwei_camera1_8_0"),
            ("caiwenji", Arrive, "@job73_caiwenji_camera1_2_1"),
            ("caiwenji", Arrived, "@job73_idle"),
            ("caiwenji", Charging, "@job73_caiwenji_camera1_8_0"),
            ("xiahoudun", Arrive, "@job38_xiahoudun_camera1_2_1"),
            ("xiahoudun", Charging, "@job38_xiahoudun_camera1_8_0"),
            ("zhugeliang", StepOut, "@job39_zhugeliang_camera1_5_0"),
            ("zhugeliang", Command, "@job39_zhugeliang_camera1_7_0"),
            ("zhugeliang", Charging, "@job39_zhugeliang_camera1_8_0"),
            ("huangyueying", StepOut, "@job29_huangyueying_camera1_5_0"),
            ("huangyueying", Charging, "@job29_huangyueying_camera1_8_0"),
            ("jiangwei", StepOut, "@job71_jiangwei_camera1_5_0"),
            ("jiangwei", Charging, "@job71_jiangwei_camera1_8_0"),
        ];

        /// <summary>
        /// Clips come from the table, so a new row is included by itself; a new effect constant has
        /// to be added here by hand.
        /// </summary>
        public static IEnumerable<string> Assets => [.. clips.Select(c => c.Clip), DashFx, GateFx, PillarFx, FireFx, .. threatFx];

        private static Soldier BindClips(Soldier unit, string role)
        {
            // Compares the whole name, so xiaobing does not pick up the rows of xiaobing1. An
            // unknown role binds nothing and raises no error.
            foreach (var (_, id, clip) in clips.Where(c => c.Role == role))
                unit.BindAni(id, clip, ScriptFade);
            // Hands back the same unit, so that callers can bind and use it in one expression.
            return unit;
        }
    }
}
