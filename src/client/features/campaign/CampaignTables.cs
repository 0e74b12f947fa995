using System.Numerics;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The keys of chapters and stages in the tables.</summary>
public static class VelkPVEHelper
{
    public static string GetDaGuanKey(int daguanID) => $"PVE_{daguanID:00}";

    public static string GetXiaoGuanKey(int daguanID, int xiaoguanID) => $"{GetDaGuanKey(daguanID)}_{xiaoguanID:00}";

    public static string GetLieZhuanKey(string wuJiangName, int xiaoguanID) => $"L_{wuJiangName}_{xiaoguanID:00}";
}

/// <summary>What the tables tell of chapters and stages. The hundreds of a chapter's number are its difficulty.</summary>
public static class CampaignTables
{
    public const int Normal = 0,
        Hard = 1,
        Hell = 2;
    public const int NormalStages = 10,
        EliteStages = 4;

    public static int DifficultyOf(int chapter) => chapter / 100;

    public static string Chapter(int chapter, string column) =>
        ResTableFullNameWrapper.GetItem("pve_daguan", VelkPVEHelper.GetDaGuanKey(chapter), column);

    /// <summary>What stands in brackets before the chapter's name in its title: its number and difficulty.</summary>
    public static string Caption(int chapter) => Chapter(chapter, "title").Split('】')[0].TrimStart('【');

    public static string Heading(int chapter) => Local("pve_heading", Caption(chapter), Chapter(chapter, "name"));

    /// <summary>How a stage is called wherever it isn't seen on its map: "1-6 Night Raid". The difficulty stands elsewhere.</summary>
    public static string StageTitle(int chapter, int stage) =>
        Local("stageTitle", Chapter(chapter, "ID"), Stage(chapter, stage, "ID"), Stage(chapter, stage, "title"));

    public static string Stage(int chapter, int stage, string column) =>
        ResTableFullNameWrapper.GetItem("pve_xiaoguan", VelkPVEHelper.GetXiaoGuanKey(chapter, stage), column);

    public static string Stage(VelkXiaoGuan stage, string column) => Stage(stage.daguanID, stage.id, column);

    public static int StageNumber(VelkXiaoGuan stage, string column) =>
        ResTableFullNameWrapper.GetIntItem("pve_xiaoguan", VelkPVEHelper.GetXiaoGuanKey(stage.daguanID, stage.id), column);

    /// <summary>Where the stage lies on its chapter's map.</summary>
    public static Vector3 Place(VelkXiaoGuan stage) => new(StageNumber(stage, "x"), StageNumber(stage, "y"), 0);
}

/// <summary>How far a star box or a chapter's reward is.</summary>
public static class RewardState
{
    public const int Unearned = 0,
        Ready = 1,
        Claimed = 2;
}

public static class VelkPassRewardTbl
{
    public const string tblName = "pvepassreward",
        star = "star",
        color = "color",
        desc = "desc";

    public static int VelkgetStar(int levelId) => ResTableFullNameWrapper.GetIntItem(tblName, $"{levelId}", star);

    public static int VelkgetColor(int levelId) => ResTableFullNameWrapper.GetIntItem(tblName, $"{levelId}", color);

    public static string VelkgetDesc(int levelId) => ResTableFullNameWrapper.GetItem(tblName, $"{levelId}", desc);
}

public static class CampaignLookups
{
    public static VelkDaGuanIndex? FindDaGuanIndex(this VelkInitPVEResp state, int daguanID) =>
        state.daguans.Find(chapter => chapter.id == daguanID);

    /// <summary>The furthest chapter of a difficulty that the player may enter.</summary>
    public static VelkDaGuanIndex? LastOpen(this VelkInitPVEResp state, int difficulty) =>
        state.daguans.FindLast(chapter => !chapter.locked && CampaignTables.DifficultyOf(chapter.id) == difficulty);
}
