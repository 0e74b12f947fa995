/*
 * Applies a season's limits in two ways: as a test of one general and as rows that tell the player
 * what is barred. checkModeWujiang compares a general with the mode, while MeleeModeToLimitMode
 * turns the same mode into VelklimitMode rows. VelkMeleeFormationLimitList shows those rows, and
 * each item takes its icon and words from the table by limitId. The ids in VelklimitMode therefore
 * have to agree with the table's rows.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One limit of a season: a row of its table, with the kingdom or the general that it bars.</summary>
public sealed class VelklimitMode
{
    /// <summary>
    /// Kingdoms 0 to 3 take the ids 1 to 4, counted from FirstKingdom, which is why the next limit
    /// starts at 5.
    /// </summary>
    public const int FirstKingdom = 1,
        NoMagic = 5,
        NoPhysical = 6,
        NoMen = 7,
        NoWomen = 8,
        NoFront = 9,
        NoBack = 10,
        OneGeneral = 11;

    public int limitId;
    /// <summary>
    /// Holds the kingdom's number or the general's name; for the other limits it stays empty.
    /// </summary>
    public string val = "";
}

public static class VelkMeleeLimitTbl
{
    /// <summary>
    /// The table's name, followed by the names of its columns; they must match the resource
    /// exactly.
    /// </summary>
    public const string tblName = "pvp_meleecondition",
        limitName = "limitType",
        atlas = "atlas",
        icon = "icon",
        decs = "decs";

    public static string GetMeleeIcon(int id) => ResTableFullNameWrapper.GetItem(tblName, $"{id}", icon);

    public static string GetMeleAtls(int id) => ResTableFullNameWrapper.GetItem(tblName, $"{id}", atlas);

    public static string GetMeleLimitDecs(int id) => ResTableFullNameWrapper.GetItem(tblName, $"{id}", decs);
}

// Whom a season bars. In its codes 1 stands for men, the front row and physical blows, 2 for the others, 0 for nobody.
public sealed partial class MeleePvpformationVelkUIManager
{
    /// <summary>
    /// A fifth kingdom would get the id 5 and collide with NoMagic.
    /// </summary>
    private const int Kingdoms = 4;

    /// <summary>True when the general may fight.</summary>
    public static bool checkModeWujiang(WuJiangBase wuJiang, VelkMeleePvpMode mode) =>
        wuJiang.isWuJiang
        && mode.posType != Code(wuJiang.posType)
        && mode.hurtType != Code(wuJiang.hurtType)
        && mode.gender != checkGender(wuJiang.name)
        && checkWuJiang(mode.wuJiangNames, wuJiang.name)
        && checkCountry(mode.countries, wuJiang.county);

    /// <summary>
    /// Gives 1 for men and 2 for women, the same codes as mode.gender, so the two can be compared
    /// directly.
    /// </summary>
    public static int checkGender(string wuJiangName) => Code(ActorTable.Number(wuJiangName, "isgirl"));

    /// <summary>
    /// True means that the name is not on the barred list; checkCountry answers in the same sense.
    /// </summary>
    public static bool checkWuJiang(List<string> wuJiangs, string wuJiangName) => !wuJiangs.Contains(wuJiangName);

    public static bool checkCountry(List<int> countries, int country) => !countries.Contains(country);

    /// <summary>
    /// Shifts a general's 0 or other value to 1 or 2. The result is never 0, so a mode with code 0
    /// matches no general and bars nobody.
    /// </summary>
    private static int Code(int kind) => kind == 0 ? 1 : 2;

    /// <summary>
    /// The rows come in a fixed order: kingdoms, kind of blow, gender, row, single generals.
    /// Kingdom 2 becomes limitId 3 with val "2"; numbers outside 0 to 3 and names without the
    /// prefix give no row.
    /// </summary>
    public static List<VelklimitMode> MeleeModeToLimitMode(VelkMeleePvpMode mode) =>
        [
            .. mode
                .countries.Where(kingdom => kingdom is >= 0 and < Kingdoms)
                .Select(kingdom => new VelklimitMode { limitId = VelklimitMode.FirstKingdom + kingdom, val = $"{kingdom}" }),
            .. Either(mode.hurtType, VelklimitMode.NoPhysical, VelklimitMode.NoMagic),
            .. Either(mode.gender, VelklimitMode.NoMen, VelklimitMode.NoWomen),
            .. Either(mode.posType, VelklimitMode.NoFront, VelklimitMode.NoBack),
            .. mode
                .wuJiangNames.Where(name => name.StartsWith("wujiang_", StringComparison.Ordinal))
                .Select(name => new VelklimitMode { limitId = VelklimitMode.OneGeneral, val = name }),
        ];

    /// <summary>
    /// Code 1 picks the first id, 2 the second, anything else no row: a hurtType of 2 gives
    /// NoMagic.
    /// </summary>
    private static VelklimitMode[] Either(int code, int first, int second) =>
        code is 1 or 2 ? [new() { limitId = code == 1 ? first : second }] : [];
}

public sealed class VelkMeleeFormationLimitList : VelkListBase<VelklimitMode>
{
    public const string Cell = "ui_item_MeleeLimitformation";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMeleePvpLimitItem);

    /// <summary>
    /// Expects the prefab named by Cell to be loaded, as the list makes its items from it.
    /// </summary>
    public void Show(VelkMeleePvpMode mode)
    {
        UpdateList(MeleePvpformationVelkUIManager.MeleeModeToLimitMode(mode), 0, false);
        Reposition();
    }
}

public sealed class VelkMeleePvpLimitItem : VelkListItemBase<VelklimitMode>
{
    private Sprite icon = null!;
    private Label limit = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        limit = Labels[0];
    }

    protected override void VelkDoBindValue(VelklimitMode val)
    {
        VelkAtlasHelper.VelkBindSprite(
            icon,
            VelkMeleeLimitTbl.GetMeleAtls(val.limitId),
            VelkMeleeLimitTbl.GetMeleeIcon(val.limitId)
        );
        string words = VelkMeleeLimitTbl.GetMeleLimitDecs(val.limitId);
        // The words for a single general have a place for his title, which is looked up from the
        // name in val; other words are shown as they are.
        limit.Text = val.limitId == VelklimitMode.OneGeneral ? string.Format(words, ActorTable.TitleOf(val.val)) : words;
    }
}
