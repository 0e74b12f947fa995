/*
 * Turns a level's description into a list of asset names, which it appends to the list that the
 * caller passes in; nothing is loaded here. AddTo goes through the warriors of both sides, the
 * skills of the two strategists and the story, and leaves models, effects and equipment to
 * ModelWrapper. The effects of buffs come from a table, by number.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>Names everything that the armies of a level may need, so that nothing is loaded while they fight.</summary>
internal static class LevelAssets
{
    /// <summary>
    /// The strategists are no entries in the warrior lists, so their skills are prepared under
    /// these fixed names.
    /// </summary>
    public const string PlayerStrategist = "wujiang_playerwise",
        EnemyStrategist = "wujiang_enemywise";

    public static void AddTo(List<string> assets, LevelInfo level)
    {
        WarriorData[] warriors = [.. level.playerWarrior, .. level.enemyWarrior];
        foreach (var warrior in warriors)
            PrepareResourceName(warrior, assets);
        prepareSkillBufRes(level.playerWiseSkill.skill, assets);
        prepareSkillBufRes(level.enemyWiseSkill.skill, assets);
        foreach (var warrior in warriors)
            prepareSkillBufRes(warrior.skill, assets);
        // A companion who gets up again heals without any skill.
        AddBuffFx(assets, SkillData.BuffIds.heal);
        ModelWrapper.PrepareSpecialRes(assets);
        ModelWrapper.PrepareResOfSkill(PlayerStrategist, level.playerWiseSkill.skill, assets);
        ModelWrapper.PrepareResOfSkill(EnemyStrategist, level.enemyWiseSkill.skill, assets);
        // A level that shows a skill has a further list, oriSkill, which is prepared under the
        // name of the player's first warrior. With no warrior on that side the pattern fails and
        // the list is skipped.
        if (level.mode == (int)LevelBehaviour.Mode.PVE_SHOWSKILL && level.playerWarrior is [var shown, ..])
        {
            ModelWrapper.PrepareResOfSkill(shown.warriorName, level.oriSkill, assets);
            prepareSkillBufRes(level.oriSkill, assets);
        }
        assets.AddRange(LevelBehaviour.StoryAssets(level.specId));
    }

    public static void PrepareResourceName(WarriorData warrior, List<string> assetFullName)
    {
        ModelWrapper.PrepareResOfModel(warrior.warriorName, assetFullName, withDefaultState: true);
        ModelWrapper.PrepareResOfFxOfModel(warrior.warriorName, warrior.data.star, assetFullName);
        // This skill is left out by name for the model's assets alone; AddTo hands the whole list
        // to prepareSkillBufRes, so its buffs are still named.
        var shown = warrior.skill.FindAll(skill => skill.name != LevelPatches.WorldBossSkill);
        ModelWrapper.PrepareResOfSkill(warrior.warriorName, shown, assetFullName);
        if (warrior.hasLeftHandWeapon)
            ModelWrapper.PrepareResOfEquip(warrior.leftHandWeapon.weaponName, assetFullName);
        if (warrior.hasRightHandWeapon)
            ModelWrapper.PrepareResOfEquip(warrior.rightHandWeapon.weaponName, assetFullName);
    }

    /// <summary>Takes every number of the lists for a buff: an effect too many costs less than reading the groups.</summary>
    public static void prepareSkillBufRes(List<SkillData> skills, List<string> assets)
    {
        foreach (int number in skills.SelectMany(skill => skill.enbuffs.Concat(skill.debuffs)))
            AddBuffFx(assets, number);
    }

    /// <summary>
    /// The number serves as the row's key in text form: buff 12 looks up row "12" and takes its
    /// fxFullName.
    /// </summary>
    private static void AddBuffFx(List<string> assets, int buffId) =>
        VelkAssetHelper.VelkAddAsset(assets, ResTableFullNameWrapper.GetItem("skill_buff_res", buffId.ToString(), "fxFullName"));
}
