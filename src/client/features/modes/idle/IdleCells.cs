/*
 * Draws the rows of the idle modes: lent generals who can be raised for silver, and ranking
 * places. The two modes have different records, so LevelUpItem works on a LentGeneral that each
 * subclass builds from its own, and StageRankItem takes plain values. A touch on a price stores
 * the request and its cost in the row, then travels through onLevelup to the list, which finds the
 * row again and passes both on through onIconEvent. The rows themselves neither pay nor send
 * anything.
 */
using System.Globalization;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A lent general, whichever of the two modes has sent him.</summary>
public readonly record struct LentGeneral(string Name, int Level, int Attack, int Life, int Price1, int Price10, int Price100);

/// <summary>
/// Compare with "at least" and not "equal", as PriceText and the check before paying do. The value
/// still fits an int, whose limit is 2,147,483,647.
/// </summary>
public static class IdlePrices
{
    /// <summary>What the server asks for a step beyond the last level.</summary>
    public const int Beyond = 2_000_000_000;
}

/// <summary>A lent general with three buttons: one level more, ten, and a hundred.</summary>
/// <typeparam name="T">His record.</typeparam>
/// <typeparam name="TRequest">What asks for his levels.</typeparam>
public abstract class LevelUpItem<T, TRequest> : VelkListItemBase<T>
    where TRequest : new()
{
    private static readonly Color tooDear = Color.FromBytes(255, 130, 110);

    /// <summary>
    /// Filled anew by changeVal on each touch. Until then it is an empty request that asks for
    /// nothing useful.
    /// </summary>
    public TRequest sendVal = new();

    /// <summary>The price of the step that was touched last.</summary>
    public int xiaohaoValuezhi;

    public Action<SceneObject>? onLevelup;

    protected Label xiaohao1 = null!,
        xiaohao10 = null!,
        xiaohao100 = null!;

    private Label nickName = null!,
        Lv = null!,
        ATK = null!,
        HP = null!;
    private Sprite wujiang = null!,
        waikuang = null!;
    private Sprite[] grounds = [];
    private OnClickWrapper xiaohao1Click = null!,
        xiaohao10Click = null!,
        xiaohao100Click = null!;

    /// <summary>
    /// Built from the row's current record each time it is read, so prices and levels follow the
    /// latest binding.
    /// </summary>
    protected abstract LentGeneral General { get; }

    /// <summary>
    /// The step is a code and not a number of levels: 1 stands for one level, 2 for ten and 3 for a
    /// hundred.
    /// </summary>
    protected abstract TRequest Request(int step);

    protected override void Wake()
    {
        nickName = Labels[0];
        Lv = Labels[1];
        ATK = Labels[2];
        HP = Labels[3];
        xiaohao1 = Labels[4];
        xiaohao10 = Labels[5];
        xiaohao100 = Labels[6];
        wujiang = Sprites[0];
        waikuang = Sprites[1];
        // Kept in the same order as the three price labels, since ChangeColor pairs them by
        // position.
        grounds = [Sprites[2], Sprites[3], Sprites[4]];
        xiaohao1Click = Clicks[0];
        xiaohao10Click = Clicks[1];
        xiaohao100Click = Clicks[2];
        xiaohao1Click.onClick = Add1;
        xiaohao10Click.onClick = Add10;
        xiaohao100Click.onClick = Add100;
    }

    protected override void VelkDoBindValue(T val)
    {
        // General reads the row's own val and not the parameter, so the record has to be stored in
        // the row before this runs.
        var general = General;
        VelkAtlasHelper.VelkBindDropSprite(wujiang, general.Name);
        // Whole division gives one frame to ten levels: 30 to 39 all yield 3, and anything below
        // 10 yields 0.
        VelkStarHelper.VelkBindHeadFrame(waikuang, general.Level / 10, false);
        nickName.Text = ActorTable.Fact(general.Name, "title");
        Lv.Text = VelkStarHelper.VelkLevelFormat(general.Level);
        ATK.Text = Local("idle_attack", Told(general.Attack));
        HP.Text = Local("idle_life", Told(general.Life));
        xiaohao1.Text = PriceText(general.Price1);
        xiaohao10.Text = PriceText(general.Price10);
        xiaohao100.Text = PriceText(general.Price100);
    }

    /// <summary>The steps that can't be paid turn grey.</summary>
    public void ChangeColor(int silver)
    {
        var general = General;
        // Silver that exactly equals the price is enough. A step beyond the last level costs
        // 2,000,000,000 and so stays grey for any smaller purse.
        Paint(xiaohao1, grounds[0], general.Price1 <= silver);
        Paint(xiaohao10, grounds[1], general.Price10 <= silver);
        Paint(xiaohao100, grounds[2], general.Price100 <= silver);
    }

    private static void Paint(Label price, Sprite ground, bool canPay)
    {
        // Only the look changes. The click still goes out, so whoever receives it has to check the
        // price himself.
        price.Color = canPay ? Color.Black : tooDear;
        ground.Name = canPay ? "ui_com_anniu1" : "ui_com_anniu8";
    }

    /// <summary>
    /// The price that marks the end of the levels is turned into words, so that the player never
    /// reads two thousand million as a real cost.
    /// </summary>
    private static string PriceText(int price) =>
        price >= IdlePrices.Beyond ? Local("idle_beyond") : Local("idle_price", Told(price));

    /// <summary>Thousands and millions are no Chinese units: there a number stands whole, as in every other window.</summary>
    private static string Told(int number) => LocalizationHelper.getLanguage() == Languages.Chinese ? $"{number}" : x(number);

    /// <summary>A number in few letters.</summary>
    public static string x(int z) =>
        z switch
        {
            >= 1_000_000 => (z / 1_000_000f).ToString("f1", CultureInfo.InvariantCulture) + "M",
            >= 1_000 => (z / 1_000f).ToString("f1", CultureInfo.InvariantCulture) + "K",
            _ => z.ToString(CultureInfo.InvariantCulture),
        };

    private void Add1(SceneObject sender) => changeVal(General.Price1, 1);

    private void Add10(SceneObject sender) => changeVal(General.Price10, 2);

    private void Add100(SceneObject sender) => changeVal(General.Price100, 3);

    private void changeVal(int price, int step)
    {
        // Request and price must both be stored before the event, because it carries only the
        // row's object and the list reads these two fields from it.
        sendVal = Request(step);
        xiaohaoValuezhi = price;
        onLevelup?.Invoke(Object);
    }
}

public abstract class LevelUpList<T, TRequest> : VelkListBase<T>
    where TRequest : new()
{
    /// <summary>Takes the request and its price.</summary>
    public Action<TRequest, int>? onIconEvent;

    protected override void VelkBindValue(T val, SceneObject cell)
    {
        base.VelkBindValue(val, cell);
        // Assigned and not added, so a row that is bound again still reports a touch once.
        cell.Get<LevelUpItem<T, TRequest>>()?.onLevelup = OnIconClickEvent;
    }

    /// <summary>
    /// Colours don't follow the purse by themselves: the caller has to pass the silver in again
    /// after it changes or after new rows are filled in.
    /// </summary>
    public void ChangeColor(int silver) => items.ForEach(cell => cell.Get<LevelUpItem<T, TRequest>>()?.ChangeColor(silver));

    private void OnIconClickEvent(SceneObject sender)
    {
        // Searches upwards from the sender for the row. If none is found the touch is dropped
        // without a word.
        if (Utils.FindInParents<LevelUpItem<T, TRequest>>(sender) is { } cell)
            onIconEvent?.Invoke(cell.sendVal, cell.xiaohaoValuezhi);
    }
}

public sealed class AddWujiangList : LevelUpList<GuajiwujiangInfo, LevelData>
{
    public const string Cell = "ui_item_guajiwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(AddWujiangItem);
}

public sealed class AddWujiangItem : LevelUpItem<GuajiwujiangInfo, LevelData>
{
    /// <summary>
    /// The order matters and the compiler won't catch a mix-up, since all but the name are ints:
    /// level, attack, life, then the prices for one, ten and a hundred levels.
    /// </summary>
    protected override LentGeneral General => new(val.nickName, val.Lv, val.ATK, val.HP, val.level1, val.level10, val.level100);

    /// <summary>
    /// The general is named to the server by nickName, the same key that finds his title and his
    /// picture.
    /// </summary>
    protected override LevelData Request(int step) => new() { LevelUp = step, wujiangming = val.nickName };
}

public sealed class ShouchengAddWujiangList : LevelUpList<ShouChengwujiangInfo, ShouchengLevelData>
{
    public const string Cell = "ui_item_shouchengwujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(ShouchengAddWujiangItem);
}

public sealed class ShouchengAddWujiangItem : LevelUpItem<ShouChengwujiangInfo, ShouchengLevelData>
{
    protected override LentGeneral General => new(val.nickName, val.Lv, val.ATK, val.HP, val.level1, val.level10, val.level100);

    /// <summary>
    /// The same shape as the other mode's request but a different type, which is why the list and
    /// the row are generic in both record and request.
    /// </summary>
    protected override ShouchengLevelData Request(int step) => new() { LevelUp = step, wujiangming = val.nickName };
}

/// <summary>A place, a name and the stage that was reached.</summary>
public abstract class StageRankItem<T> : VelkListItemBase<T>
{
    /// <summary>
    /// Places 1 to 3 have a medal picture. Rows also use this bound for ornaments that depend on
    /// the lack of one.
    /// </summary>
    protected const int FirstWithoutMedal = 4;

    private Sprite background = null!;
    private Label rank = null!,
        playerName = null!,
        guanqia = null!;

    protected override void Wake()
    {
        background = Sprites[0];
        rank = Labels[0];
        playerName = Labels[1];
        guanqia = Labels[2];
    }

    /// <param name="plain">The colour of all but the first three.</param>
    protected void Show(int place, string name, int stage, string plain)
    {
        bool hasMedal = place < FirstWithoutMedal;
        string color = place switch
        {
            1 => "f27c12",
            2 => "e864fa",
            3 => "26ad3c",
            _ => plain,
        };
        background.Object.ActiveSelf = hasMedal;
        // The picture's name is built from the place, so it is set only where a medal exists;
        // place 2 gives ui_com_paiming2. From place 4 on the number is shown in its stead.
        if (hasMedal)
            background.Name = $"ui_com_paiming{place}";
        rank.Object.ActiveSelf = !hasMedal;
        rank.Text = $"{place}";
        // The six hex digits in brackets open a colour and [-] ends it, so name and stage share
        // the colour of the place.
        playerName.Text = $"[{color}]{name}[-]";
        guanqia.Text = $"[{color}]{Local("idle_reached", stage)}[-]";
    }
}

public sealed class GuajiRankItemScrollList : VelkListBase<GuajiPlayersInfo>
{
    public const string Cell = "ui_item_guaji";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(GuajiRankItem);
}

public sealed class GuajiRankItem : StageRankItem<GuajiPlayersInfo>
{
    private SceneObject fenge => Objects[0];

    protected override void VelkDoBindValue(GuajiPlayersInfo val)
    {
        Show(val.rank, val.nickName, val.Guanqia, "ffffff");
        // Shown on even places only, so that every second row is set apart.
        fenge.ActiveSelf = val.rank % 2 == 0;
    }
}

public sealed class ShouchengRankItemScrollList : VelkListBase<ShouChengPlayersInfo>
{
    public const string Cell = "ui_item_shoucheng";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(ShouchengRankItem);
}

public sealed class ShouchengRankItem : StageRankItem<ShouChengPlayersInfo>
{
    private SceneObject yuanqiu => Objects[0];

    protected override void VelkDoBindValue(ShouChengPlayersInfo val)
    {
        Show(val.rank, val.nickName, val.Guanqia, "333333");
        // Goes with the written number: the first three have their medal and need no ground for
        // it.
        yuanqiu.ActiveSelf = val.rank >= FirstWithoutMedal;
    }
}
