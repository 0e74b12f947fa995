namespace Banners.Client;

/// <summary>Messages of the application. They carry nothing.</summary>
public static class SysMsgDef
{
    public const int Notify_Base = 0;
    public const int Notify_FontTextureChanged = 1;
    public const int Notify_SessionExpired = 2;
    public const int Notify_Battle_Recyle = 3;
    public const int Notify_ResetStart = 4;
    public const int Notify_ItemDataChanged = 5;
    public const int Notify_SingleDataChanged = 6;
}

/// <summary>Messages of battles and screens, with what they carry.</summary>
public static class MsgDef
{
    public const int Notify_Base = 100;
    public const int Notify_WuJiangItemClick = 101;
    public const int Notify_WuJiangDetailItemClick = 102;
    public const int Notify_Mail_Row_Click = 103;
    public const int Notify_SkillTypeClick = 104;
    public const int Notify_SkillItemClick = 105;
    public const int Notify_SkillTypeBtnClick = 106;
    public const int Notify_EquipTypeClick = 108;
    public const int Notify_EquipItemClick = 109;
    public const int Notify_EquipTypeBtnClick = 110;

    /// <summary>The summary of the battle.</summary>
    public const int Notify_BattleEnd = 111;

    /// <summary>The unit.</summary>
    public const int Notify_SoldierDead = 112;

    /// <summary>The unit.</summary>
    public const int Notify_SoldierVanish = 113;

    /// <summary>The unit.</summary>
    public const int Notify_SoldierCreate = 114;

    /// <summary>[unit, kind of damage, amount].</summary>
    public const int Notify_DecreaseBlood = 115;

    /// <summary>[the player's units, action that begins the fight, level record].</summary>
    public const int Notify_LevelLoaded = 116;
    public const int Notify_PVPEnd = 117;
    public const int Notify_EquipUpgrade = 118;
    public const int Notify_SkillUpgrade = 119;
    public const int Notify_Player_LevelUp = 122;
    public const int Notify_NextWave = 123;
    public const int Notify_Boss = 124;

    /// <summary>[chosen generals, ids of the chosen wise skills].</summary>
    public const int Notify_StartFightClick = 125;
    public const int Notify_PrologueEnd = 126;

    /// <summary>The request that started the battle.</summary>
    public const int Notify_PVEStart = 129;

    /// <summary>[unit, usable].</summary>
    public const int Notify_IfCanUseMainSkill = 130;

    /// <summary>The unit.</summary>
    public const int Notify_ClickWujiang = 131;
    public const int Notify_SlowTimeBegin = 132;
    public const int Notify_SlowTimeEnd = 133;
    public const int Notify_PlayerInfoChanged = 134;

    /// <summary>[unit, sounding].</summary>
    public const int Notify_MainSkillSounding = 135;

    /// <summary>A boolean.</summary>
    public const int Notify_ShowCombo = 136;

    /// <summary>An integer.</summary>
    public const int Notify_EndCombo = 137;

    /// <summary>The new grade.</summary>
    public const int Notify_GradeUp = 138;
    public const int Notify_GradeClear = 139;

    /// <summary>The camp: 0 the player's, 1 the enemy's.</summary>
    public const int Notify_TeamFirstDead = 140;

    /// <summary>[name of the skill, cast by the player's side].</summary>
    public const int Notify_WiseSkill = 141;
    public const int Notify_PrologueSkillReady = 142;
    public const int Notify_PrologueSkillReleased = 143;
}

/// <summary>Messages of zones and legions. They carry nothing.</summary>
public static class VelkWorkMsg
{
    public const int Notify_Base = 1000;
    public const int Notify_ResetZone = 1001;
    public const int Notify_RestartLegion = 1002;
}
