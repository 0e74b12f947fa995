namespace Banners.Client;

/// <summary>The treasures that can be escorted, by kind and grade.</summary>
public static class VelkHuBaoTbl
{
    public const string HuBao_tbl = "hubao",
        HuBao_id = "id",
        HuBao_name = "name",
        HuBao_desp = "desp",
        HuBao_icon = "icon",
        HuBao_rewardIcon = "rewardIcon";

    public const string Key_Silver = "ui_main_yinbi",
        Key_Exp = "ui_com_jingyanyaoshui1",
        Key_Item = "ui_com_cailiao77";

    public static string GetKey(int type, int grade) => $"{type}_{grade}";

    /// <summary>Of what an escort of that kind pays.</summary>
    public static string GetIcon(int type) =>
        type switch
        {
            0 => Key_Silver,
            1 => Key_Exp,
            _ => Key_Item,
        };

    public static string Cell(int type, int grade, string column) =>
        ResTableFullNameWrapper.GetItem(HuBao_tbl, GetKey(type, grade), column);
}
