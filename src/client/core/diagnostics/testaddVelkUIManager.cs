/*
 * Holds the widgets, lists and row data of a screen that lists generals by title. WuJiangNameList
 * names the prefab and the row class, and VelkWuJiangNameItem writes one WuJiangName into such a
 * row. The screen class only declares state: nothing here fills its lists or sets its widgets.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The frame of a developer's screen for handing out things. No window of the game has it, and it does nothing itself.</summary>
public sealed class testaddVelkUIManager : BaseVelkUIManager
{
    public const string testTable = "testAdd",
        testTable_id = "ID",
        testTable_url = "URL",
        testTable_title = "Title";

    /// <summary>
    /// These widgets stay null until set from outside, so check them before use; the two data lists
    /// below start empty instead.
    /// </summary>
    public Label? title,
        skipStep,
        skipLevel,
        skipLevelId;
    public SceneObject? wuJiangPanel;
    public WuJiangNameList? nameList;
    public TestAddList? BtnsList;
    public WuJiangName? current;
    public List<WuJiangName> wuJiangNames = [];
    public List<TestAddItem> testInfos = [];
    public Action? onUpdatePlayer;

    /// <summary>
    /// Keys are kept whole, prefix included: VelkAtlasHelper looks up "wujiang_caiwenji" uncut in
    /// the "actor" table. Readonly fixes the array, not its entries.
    /// </summary>
    public readonly string[] names =
    [
        "wujiang_caiwenji",
        "wujiang_weiyan",
        "wujiang_ganning",
        "wujiang_simayi",
        "wujiang_machao",
        "wujiang_dianwei",
        "wujiang_zhugeliang",
        "wujiang_huangyueying",
        "wujiang_yuanshao",
        "wujiang_jiaxu",
        "wujiang_xiaoqiao",
        "wujiang_xiahoudun",
        "wujiang_chengong",
        "wujiang_zhangjiao",
        "wujiang_yuji",
        "wujiang_lvlingqi",
        "wujiang_diaochan",
        "wujiang_lvbu",
        "wujiang_dongzhuo",
        "wujiang_huaxiong",
        "wujiang_xunyu",
        "wujiang_zhanghe",
        "wujiang_caocao",
        "wujiang_zhenmi",
        "wujiang_wangyuanji",
        "wujiang_wangyi",
        "wujiang_xuchu",
        "wujiang_zhangliao",
        "wujiang_xushu",
        "wujiang_liubei",
        "wujiang_zhangfei",
        "wujiang_huangzhong",
        "wujiang_guanyu",
        "wujiang_chendao",
        "wujiang_sunce",
        "wujiang_luxun",
        "wujiang_lusu",
        "wujiang_lvmeng",
        "wujiang_sunshangxiang",
        "wujiang_taishici",
        "wujiang_sunjian",
        "wujiang_zhouyu",
        "wujiang_zhaoyun",
        "wujiang_zhurong",
        "wujiang_menghuo",
        "wujiang_guojia",
        "wujiang_huanggai",
        "wujiang_jiangwei",
        "wujiang_fengchu",
        "wujiang_huatuo",
        "wujiang_shamoke",
        "wujiang_yanliangwenchou",
        "wujiang_sunquan",
        "wujiang_zuoci",
        "wujiang_zhangchunhua",
    ];

    public override string VelkgroupName => "AddTest";
}

public sealed class TestAddItem
{
    public int id;
    public string str = "",
        title = "";
}

/// <summary>
/// Overrides nothing, so prefab and row type are whatever VelkListBase gives, unlike in
/// WuJiangNameList.
/// </summary>
public sealed class TestAddList : VelkListBase<TestAddItem>;

public sealed class WuJiangName
{
    public string name = "",
        title = "";
}

public sealed class WuJiangNameList : VelkListBase<WuJiangName>
{
    /// <summary>
    /// Change it together with ItemType: the row takes its click and its label by index 0, so the
    /// prefab needs at least one of each.
    /// </summary>
    protected override string PrefabName => "ui_item_wujiangname";
    protected override Type ItemType => typeof(VelkWuJiangNameItem);
}

public sealed class VelkWuJiangNameItem : VelkListItemBase<WuJiangName>
{
    protected override void Wake() => onDetailVelkClick = Clicks[0];

    /// <summary>
    /// Shows the title alone; an empty title leaves the row blank, as name is no fallback.
    /// </summary>
    protected override void VelkDoBindValue(WuJiangName val) => Labels[0].Text = val.title;
}
