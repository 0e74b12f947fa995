using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Names of the assets that must be loaded before a unit can be shown. Each operation adds to the caller's list.</summary>
public static partial class ModelWrapper
{
    private const int BuffCount = 50;

    // Two jobs of machines have no states of their own, only hits and a fall.
    private static readonly string[] machineJobs = ["job60", "job61"];
    private static readonly string[] machineClips = ["hit1", "hit3", "die1", "hit1_a", "hit2_a", "hit3_a"];
    private const string MachineHit = "fx_scene_zc_new_shashi_hit";

    /// <summary>What the defenders of a gate come out of.</summary>
    public const string GateDust = "fx_scene_sally";

    private static readonly string[] areaMarks = ["sh_aim", "sh_banyuan", "sh_juxing", "sh_sanxing90", "sh_yuan", "sh_zhixian"];

    /// <summary>The model with its materials and voices, and what its job does in each state.</summary>
    public static void PrepareResOfModel(string characterName, List<string> list, bool withDefaultState)
    {
        string job = JobOf(characterName),
            mod = ResTableFullNameWrapper.GetModFullName(characterName);
        VelkAssetHelper.VelkAddAsset(list, mod);
        foreach (var (_, material) in Materials(mod))
            VelkAssetHelper.VelkAddAsset(list, material);
        if (withDefaultState)
            PrepareStates(characterName, job, list);
        AddRow(list, "sound_state", characterName, column => column.Contains("FullName"));
        AddRow(list, "dub_res", characterName, column => column.Contains("FullName"));
    }

    /// <summary>What shines on a general of that many stars.</summary>
    public static void PrepareResOfFxOfModel(string characterName, int star, List<string> list)
    {
        if (QualityManager.StarFx)
            AddRow(list, "wujiangfx_zd", $"{characterName}_{star}", _ => true);
    }

    public static void PrepareResOfSkill(string characterName, List<SkillData> skills, List<string> list)
    {
        string job = JobOf(characterName);
        List<string> cells = [],
            columns = [];
        foreach (var skill in skills)
        {
            string name = ResTableFullNameWrapper.GetSkillFullName(job, skill.name);
            if (ResTableContainer.GetTable("skill_res")?.GetRowAll(name, cells, columns) != true)
                Log.Error($"no row find with key name {name} in skill_res tbl");
            else
                for (int i = 0; i < cells.Count; i++)
                    if (columns[i].Contains("ctionFull"))
                        VelkAssetHelper.VelkAddAsset(list, ResTableFullNameWrapper.AjustActionFullName(cells[i]));
                    else if (columns[i].Contains("FullName"))
                        VelkAssetHelper.VelkAddAsset(list, cells[i]);
            if (!string.IsNullOrEmpty(skill.leftWeaponName))
                PrepareResOfEquip(skill.leftWeaponName, list);
            if (!string.IsNullOrEmpty(skill.rightWeaponName))
                PrepareResOfEquip(skill.rightWeaponName, list);
        }
    }

    public static void PrepareResOfEquip(string equipFullName, List<string> list) =>
        AddRow(
            list,
            "equip_mod",
            equipFullName,
            column => column.Contains("Name") && (column != "fxName" || QualityManager.WeaponFx)
        );

    public static void PrepareResOfBuff(List<string> list)
    {
        for (int id = 0; id < BuffCount; id++)
            VelkAssetHelper.VelkAddAsset(list, ResTableFullNameWrapper.GetItem("skill_buff_res", id.ToString(), "fxFullName"));
    }

    /// <summary>What every battle may need: marks of skill areas and the special effects.</summary>
    public static void PrepareSpecialRes(List<string> list)
    {
        list.AddRange(areaMarks);
        SpecialFX.AddToList(list);
    }

    private static void PrepareStates(string characterName, string job, List<string> list)
    {
        if (machineJobs.Contains(job))
        {
            foreach (string clip in machineClips)
                VelkAssetHelper.VelkAddAsset(list, $"@{job}_{clip}");
            VelkAssetHelper.VelkAddAsset(list, MachineHit);
            VelkAssetHelper.VelkAddAsset(list, GateDust);
            return;
        }
        foreach (string clip in ResTableFullNameWrapper.GetResFullNamesFromStateTbl(job, ResType.Action))
            VelkAssetHelper.VelkAddAsset(list, clip);
        string[] effects = ResTableFullNameWrapper.GetResFullNamesFromStateTbl(job, ResType.Fx);
        // A unit's own effects take the place of those of its job in the first three states and in the seventeenth.
        string[] own = ResTableContainer.GetTable("actor_res")?.GetRowAll(characterName) ?? [];
        var replaced = new HashSet<int>();
        for (int i = 0; i < own.Length; i++)
        {
            if (own[i] == "" || list.Contains(own[i]))
                continue;
            list.Add(own[i]);
            if (i < 4)
                replaced.Add(i == 3 ? 16 : i);
        }
        for (int i = 0; i < effects.Length; i++)
            if (!replaced.Contains(i))
                VelkAssetHelper.VelkAddAsset(list, effects[i]);
    }

    private static string JobOf(string characterName) => ResTableFullNameWrapper.GetItem("actor", characterName, "job");

    // Which part of a model wears which material: the whole of it, or head and body apart.
    private static (string Part, string Material)[] Materials(string mod)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("actor_mod", mod, column);
        if (Cell("allMatFullName") is not "" and var all)
            return [("_all", all)];
        return Cell("headMatFullName") is not "" and var head && Cell("bodyMatFullName") is not "" and var body
            ? [("_head", head), ("_body", body)]
            : [];
    }

    private static void AddRow(List<string> list, string table, string key, Predicate<string> column)
    {
        List<string> cells = [],
            columns = [];
        if (ResTableContainer.GetTable(table)?.GetRowAll(key, cells, columns) != true)
            return;
        for (int i = 0; i < cells.Count; i++)
            if (column(columns[i]))
                VelkAssetHelper.VelkAddAsset(list, cells[i]);
    }
}
