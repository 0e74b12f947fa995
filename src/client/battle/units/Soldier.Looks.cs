/*
 * Finds the bones and skin of a unit's model, puts weapons into its hands, and changes how both
 * are drawn. BindBones fills the skin and bone fields, and Equip the weapons; the methods for
 * shader, tint, light and queue then write to those renderers. The look and queue last set are
 * remembered, so that asking for the same again costs nothing. Freezing is counted, because
 * several causes may overlap. The methods for the skill show combine these steps when another
 * skill or grade is to be seen.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Bones, weapons, and how the body is shown.</summary>
public sealed partial class Soldier
{
    private const int NormalQueue = 2000;
    private const int LastQueue = 4000;

    public static readonly Vector4 HIT_COLOR = new(0.6f, 0.6f, 0.6f, 1);
    public static readonly Vector4 FREEZE_COLOR = new(0.5176f, 1.0196f, 2, 1);
    /// <summary>
    /// Written in bytes and brought to the range 0 to 1: 64 becomes about 0.25 and the alpha of 100
    /// about 0.39.
    /// </summary>
    public static readonly Vector4 SHINE_COLOR = new Vector4(255, 224, 64, 100) / 255;
    public static readonly Vector4 HIDE_MAIN_COLOR = new(1, 1, 1, 0.4f);
    public static readonly Vector4 HIDE_EMISSION_BODY_COLOR = new(0.3f, 0.3f, 0.3f, 0);
    public static readonly Vector4 HIDE_EMISSION_WEP_COLOR = new(1, 1, 1, 1);

    /// <summary>
    /// Filled by BindBones from the names of the model's nodes. A field stays null if the model has
    /// no such node, so users must check.
    /// </summary>
    public SceneObject? leftWeaponPivot,
        rightWeaponPivot,
        leftHand,
        rightHand;
    public SceneObject? top,
        chest,
        waist,
        leftShoulder,
        rightShoulder,
        leftForearm,
        rightForearm;

    // The body has one material, or one each for head and trunk.
    public SceneObject? allMat,
        headMat,
        bodyMat;
    public WeaponBinder? leftWeapon,
        rightWeapon;
    /// <summary>
    /// What each hand was last given. ChangeWeapon compares with it to leave a weapon alone.
    /// </summary>
    public string leftWeaponName = "",
        rightWeaponName = "";
    public ShaderType nowShader;
    public int renderQueue = NormalQueue;

    /// <summary>
    /// Empty until BindBones has run; before that, setting a shader or colour on the body has no
    /// effect.
    /// </summary>
    private Renderer[] skin = [];
    /// <summary>
    /// Kept so that a new hit or a new look can stop the flash that still runs.
    /// </summary>
    private Routine? flash;
    /// <summary>
    /// Remembered for weapons that are equipped later, while the field is still dark.
    /// </summary>
    private float localIntensity = 1;

    public SceneObject? Top => top;
    public SceneObject? Chest => chest;
    public SceneObject? LeftHand => leftHand;
    public SceneObject? RightHand => rightHand;
    public SceneObject Foot => Object;

    /// <summary>Each hand that is given a name gets a new weapon.</summary>
    public void BindWeapon(string? leftName, string? rightName)
    {
        if (!string.IsNullOrEmpty(leftName))
            Equip(isRightHand: false, leftName);
        if (!string.IsNullOrEmpty(rightName))
            Equip(isRightHand: true, rightName);
    }

    /// <summary>The same, but a hand keeps the weapon that it holds already.</summary>
    public void ChangeWeapon(string? leftName, string? rightName) =>
        BindWeapon(leftName == leftWeaponName ? null : leftName, rightName == rightWeaponName ? null : rightName);

    /// <summary>For a weapon that has lost its effect. One that has just been put into a hand has it already.</summary>
    public void RebindWeaponFx(WeaponBinder binder, string weaponName) => ModelWrapper.FitWeapon(binder, weaponName);

    public void EnableWeaponCollision(bool on)
    {
        // Equip gives a shooter's weapons no collider, so there is nothing to switch.
        if (isLongRange)
            return;
        leftWeapon?.OnOff(on);
        rightWeapon?.OnOff(on);
    }

    public void SwitchShader(ShaderType look)
    {
        // Returns before the flash is stopped, so asking for the present look doesn't disturb a
        // hit that is just fading.
        if (MeshInScene || look == nowShader)
            return;
        nowShader = look;
        // The flash would go on writing its tint factor into the new look. Stopped halfway it
        // would leave its last value, hence the Tint(0).
        flash?.Stop();
        Tint(0);
        switch (look)
        {
            case ShaderType.Normal:
                SetPersonShader("My/Mobile/Person");
                SetWeaponShader("My/Mobile/Weapon");
                break;
            case ShaderType.Freeze:
                SetPersonShader("My/Mobile/PersonTinted");
                SetWeaponShader("My/Mobile/WeaponTinted");
                SetOnBody("_TintColor", FREEZE_COLOR);
                SetOnWeapons("_TintColor", FREEZE_COLOR);
                break;
            case ShaderType.Hiding:
                SetPersonShader("My/Mobile/PersonAlpha");
                SetWeaponShader("My/Mobile/WeaponAlpha");
                SetOnBody("_Color", HIDE_MAIN_COLOR);
                SetOnBody("_Emission", HIDE_EMISSION_BODY_COLOR);
                SetOnWeapons("_COLOR", HIDE_MAIN_COLOR);
                SetOnWeapons("_Emission", HIDE_EMISSION_WEP_COLOR);
                break;
            case ShaderType.Shine:
                SetPersonShader("My/Mobile/PersonSilhouette");
                SetOnBody("_TintColor", SHINE_COLOR);
                break;
        }
    }

    public void SetPersonShader(string shader)
    {
        foreach (var part in skin)
            part.Own.Shader = shader;
    }

    public void SetWeaponShader(string shader)
    {
        leftWeapon?.renderer?.Own.Shader = shader;
        rightWeapon?.renderer?.Own.Shader = shader;
    }

    /// <summary>Its own light while a skill darkens the field.</summary>
    public void SetLocalIntensity(float intensity)
    {
        localIntensity = intensity;
        SetOnBody("_LocalIntensity", new(intensity));
        SetOnWeapons("_LocalIntensity", new(intensity));
    }

    public void SetRenderQueue(int queue)
    {
        // With the quality setting off, the queue isn't remembered either, so renderQueue tells
        // what was really applied.
        if (MeshInScene || queue == renderQueue || !QualityManager.ActorRenderQueue)
            return;
        renderQueue = queue;
        foreach (var part in skin)
            part.Own.Queue = queue;
        leftWeapon?.renderer?.Own.Queue = queue;
        rightWeapon?.renderer?.Own.Queue = queue;
    }

    public void RenderNormalQueue() => SetRenderQueue(NormalQueue);

    public void RenderLastQueue() => SetRenderQueue(LastQueue);

    /// <summary>What shines on a general of his stars.</summary>
    public void PlayFxOfCharacter()
    {
        if (!QualityManager.StarFx)
            return;
        // Rows are named by general and star: for "wujiang_xiaoqiao" with 3 stars the key is
        // "wujiang_xiaoqiao_3".
        string key = $"{Object.Name}_{oriFightData.star}";
        Shine("head", top);
        Shine("chest", chest);
        Shine("shoulderL", leftShoulder);
        Shine("shoulderR", rightShoulder);
        Shine("waist", waist);
        Shine("forearmL", leftForearm);
        Shine("forearmR", rightForearm);

        void Shine(string column, SceneObject? bone)
        {
            // A bone that the model lacks, or an empty cell in the table, means no effect at that
            // place.
            if (bone != null && ResTableFullNameWrapper.GetItem("wujiangfx_zd", key, column) is not "" and var fx)
                FXManager.instance.PlayLocalNoPreempt(fx, bone, HaltFxOfCharacter, null);
        }
    }

    public void ReloadSoldierFx(WarriorData data)
    {
        // A hand without a weapon in the record gives null, and BindWeapon then leaves that hand
        // as it is.
        BindWeapon(LeftWeaponOf(data), RightWeaponOf(data));
        PlayFxOfCharacter();
    }

    /// <summary>Two generals show the weapon that their second grade brings.</summary>
    public void ReloadSoldierFxForShow(WarriorData data)
    {
        string? secondWeapon = Object.Name switch
        {
            "wujiang_xiaoqiao" => "equip1_12_10b",
            "wujiang_zhugeliang" => "equip1_11_12",
            _ => null,
        };
        if (secondWeapon == null)
            ChangeWeapon(LeftWeaponOf(data), RightWeaponOf(data));
        else
            ChangeWeapon(null, grade == 1 ? secondWeapon : data.rightHandWeapon.weaponName);
        PlayFxOfCharacter();
    }

    /// <summary>The skill show goes on to its next skill with a clean field.</summary>
    public void ReloadSkillForShow(WarriorData data)
    {
        // Buffs end on both sides before anything is loaded, so the last skill leaves no trace on
        // the next one.
        buff.Terminate();
        foreach (var enemy in Level.GetEnemies(camp))
            enemy.buff.Terminate();
        // Without skills the field is cleared all the same, but grade, skills and weapons stay.
        if (data.skill.Count == 0)
            return;
        // Set before ReloadSoldierFxForShow, which chooses the weapon by it.
        grade = data.skill[0].grade;
        skills.Reload(data.skill, data.mainSkillId, data.lq);
        ReloadSoldierFxForShow(data);
    }

    /// <summary>Lights the body up and lets the light fade.</summary>
    public void PlayHitHighlightFX(float seconds)
    {
        // Ice and the giant's shine are made of the same colour.
        if (nowShader is ShaderType.Freeze or ShaderType.Shine)
            return;
        SetOnBody("_TintColor", HIT_COLOR);
        // Two flashes at once would both write the tint factor and make it flicker. The new one
        // starts from full tint and falls evenly: after a quarter of its time the factor is 0.75.
        flash?.Stop();
        // On the real clock: a slow motion must not hold somebody as a white shape.
        flash = StartRoutine(Utils.TimeLerp01(seconds, userRealTime: true, t => Tint(1 - t), force01: true));
    }

    /// <summary>One more reason to look frozen.</summary>
    public void FreezeOne()
    {
        // Only the first reason changes the look; later ones just raise the count.
        if (freezeCnt++ == 0)
            SwitchShader(ShaderType.Freeze);
    }

    public void UnFreezeOne()
    {
        // The look ends with the last reason: frozen twice, the first call leaves 1 and returns,
        // the second reaches 0 and goes on. A call at 0, as after ClearState, must not push the
        // count below zero, or the next freeze wouldn't show.
        if (freezeCnt < 1 || --freezeCnt > 0)
            return;
        SwitchShader(ShaderType.Normal);
        PlayOnSelf(SpecialFX.sf_name[SpecialFX.sf_unfreeze]);
    }

    private static string? LeftWeaponOf(WarriorData data) => data.hasLeftHandWeapon ? data.leftHandWeapon.weaponName : null;

    private static string? RightWeaponOf(WarriorData data) => data.hasRightHandWeapon ? data.rightHandWeapon.weaponName : null;

    /// <summary>
    /// True means stop: the effects end when the unit is gone or the setting is switched off during
    /// the battle.
    /// </summary>
    private bool HaltFxOfCharacter() => !Exists || !QualityManager.StarFx;

    private void PlayOnSelf(string? fxName)
    {
        if (!string.IsNullOrEmpty(fxName))
            FXManager.instance.PlayLocal(fxName, Object, null, null);
    }

    /// <summary>One of the special effects, unless it shows on this unit already.</summary>
    private void PlaySpecialOnce(int special)
    {
        // An empty name in the table means that this special effect has nothing to show.
        if (SpecialFX.sf_name[special] is not "" and var fx)
            FXManager.instance.PlayLocalNoPreempt(fx, Object, null, null);
    }

    private void Tint(float factor) => SetOnBody("_TintFactor", new(factor));

    private void SetOnBody(string property, Vector4 value)
    {
        foreach (var part in skin)
            part.Own.Set(property, value);
    }

    private void SetOnWeapons(string property, Vector4 value)
    {
        leftWeapon?.renderer?.Own.Set(property, value);
        rightWeapon?.renderer?.Own.Set(property, value);
    }

    private void Equip(bool isRightHand, string weaponName)
    {
        // A reference to the field itself, so that the code below frees and replaces the weapon of
        // the right hand or the left without being written twice.
        ref var weapon = ref isRightHand ? ref rightWeapon : ref leftWeapon;
        Utils.Free(weapon);
        weapon = ModelWrapper.EquipWeapon(
            Object,
            new WeaponData { weaponName = weaponName },
            isRightHand,
            (int)camp,
            withColldier: !isLongRange
        );
        // Follows the layer of the body, which BindBody must have set by now.
        weapon?.Object.Layer = LayerManager.GetWeaponLayerBy(Object.Layer);
        // A new weapon starts with its own light. Without this it would not match the body if
        // changed while a skill darkens the field.
        weapon?.renderer?.Own.Set("_LocalIntensity", localIntensity);
        if (isRightHand)
            rightWeaponName = weaponName;
        else
            leftWeaponName = weaponName;
    }

    private void BindBones()
    {
        Utils.Traverse(Object, BindBone);
        // Only the weapon pivots are found by name. The hand is the node above, so this has to
        // wait until the whole model has been walked through.
        leftHand = leftWeaponPivot?.Parent;
        rightHand = rightWeaponPivot?.Parent;
        // A gate has no named body parts, so it takes every renderer below "door", or below the
        // whole object if there is no such node. Others take the single material, or else head and
        // trunk, leaving out what is missing.
        if (IsDoor)
            skin = [.. (Object.Find("door") ?? Object).GetBelow<Renderer>()];
        else
            skin =
            [
                .. (allMat != null ? [allMat] : new[] { headMat, bodyMat })
                    .Select(part => part?.Get<Renderer>())
                    .OfType<Renderer>(),
            ];
    }

    private void BindBone(SceneObject node)
    {
        // The comparison is exact about case, which keeps "_head", the part with the material,
        // apart from "Head", the bone. If several nodes match one ending, the last one visited
        // stays.
        bool Ends(string ending) => node.Name.EndsWith(ending, StringComparison.Ordinal);
        if (node.Name == "PropL")
            leftWeaponPivot = node;
        else if (node.Name == "PropR")
            rightWeaponPivot = node;
        else if (Ends("Spine1"))
            chest = node;
        else if (Ends("_all"))
            allMat = node;
        else if (Ends("_head"))
            headMat = node;
        else if (Ends("_body"))
            bodyMat = node;
        else if (Ends("Head"))
            top = node;
        else if (Ends("Spine"))
            waist = node;
        else if (Ends("L Forearm"))
            leftForearm = node;
        else if (Ends("R Forearm"))
            rightForearm = node;
        else if (node.Name == "ShoulderL")
            leftShoulder = node;
        else if (node.Name == "ShoulderR")
            rightShoulder = node;
    }
}
