/*
 * Lets the player choose a gift and a number and give them to one general. Load fetches the
 * general and the gifts, then initValue and LoadValue draw the favour bar, the list and the
 * selection. Buttons and keypad go through Pick to GetGiftPerfer, which keeps useCount and
 * previews the gain. Confirming sends the request; Thank takes over the reply, redraws the list
 * and shows the result. Closing passes the current general to the opener's callback.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gifts for one general. What he thinks of each is learnt by giving it.</summary>
public sealed class GiftGivingVelkUIManager : UIManager
{
    public Label added = null!,
        number = null!,
        received = null!,
        description = null!,
        giftType = null!,
        giftName = null!,
        resultTitle = null!,
        giftsLeft = null!,
        resultGain = null!,
        resultStage = null!;
    public SceneObject selected = null!,
        nothing = null!,
        gifts = null!,
        keypad = null!,
        dailyCount = null!,
        resultPanel = null!;
    public Sprite icon = null!,
        frame = null!,
        taste = null!,
        resultTaste = null!,
        resultFace = null!;
    public Slider favourBar = null!;

    private GiftList list = null!;
    private VelkWuJiang currentWuj = new();
    private InitGiftResp initResp = new();
    private GiftItem? currentItem;
    private int useCount;
    private Action<VelkWuJiang>? OnUpdate;

    private VelkFavorInfo Favour => currentWuj.favorInfo;
    /// <summary>
    /// The cast keeps the fraction, so 50 of 200 gives 0.25, and a maximum of zero cannot cause a
    /// division by zero.
    /// </summary>
    private float FavourRatio => (float)Favour.curDegree / Math.Max(1, Favour.maxDegree);
    /// <summary>
    /// A sworn general has no daily limit; for others, 3 given of 10 leaves 7.
    /// </summary>
    private int LeftToday => Favour.isSworn ? int.MaxValue : Favour.maxGiftCount - Favour.curGiftCount;
    /// <summary>
    /// The smaller of what is held and what may still be given today: 5 held and 3 left make 3.
    /// Without a chosen gift it is 0.
    /// </summary>
    private int Limit => Math.Min(currentItem?.count ?? 0, LeftToday);

    public override string VelkgroupName => "giftGiving";

    public override void VelkInitOther()
    {
        ShowShadow = true;
        // Has to come first, since gifts and keypad are null until the fields are taken.
        TakeFields();
        list = gifts.Add<GiftList>();
        list.OnDetailVelkClick = OnItemVelkClick;
        InitInputNumEvent();
    }

    public static WindowCall With(string general, Action<VelkWuJiang> onUpdate) => new("ui_win_GiftGiving", [general, onUpdate]);

    /// <summary>
    /// Reads the parameters in the order in which With packs them; a missing one becomes an empty
    /// name or no callback.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        OnUpdate = pars.ElementAtOrDefault(1) as Action<VelkWuJiang>;
        Load(pars.FirstOrDefault() as string ?? "", onFinished);
    }

    public override void VelkAfterReloadValue() => Load(currentWuj.name, null);

    public override void VelkdoHide() => keypad.ActiveSelf = false;

    private void Load(string general, Action? onFinished)
    {
        currentWuj = Session.VelkGetWuJiangDetail(general) ?? currentWuj;
        Session.InitGift(
            general,
            reply =>
            {
                initResp = reply;
                // The reply brings new objects, so the selection is found again by its id. If that
                // gift is gone this gives null, and LoadValue picks the first in the list.
                currentItem = reply.gifts.Find(gift => gift.giftId == currentItem?.giftId);
                WithAssets(Show, GiftList.Cell);
            },
            null
        );

        void Show()
        {
            initValue();
            LoadValue();
            onFinished?.Invoke();
        }
    }

    private void initValue()
    {
        dailyCount.ActiveSelf = !Favour.isSworn;
        favourBar.Value = FavourRatio;
    }

    private void LoadValue()
    {
        var held = VelkSortList(initResp.gifts);
        currentItem ??= held.FirstOrDefault();
        list.UpdateList(held, 0, false);

        giftsLeft.Text = Local("BeforeSwornGift_Count", Favour.maxGiftCount - Favour.curGiftCount, Favour.maxGiftCount);
        if (currentItem != null)
            list.VelkSetChecked(currentItem);
        SelectedBind();
    }

    /// <summary>What he is known to like comes first.</summary>
    private static List<GiftItem> VelkSortList(List<GiftItem> gifts) =>
        [
            .. gifts
                .OrderByDescending(GiftItemProp.TasteOf)
                .ThenByDescending(gift => GiftTable.GetSwornGiftColor(gift.giftId))
                .ThenByDescending(GetItemId),
        ];

    /// <summary>
    /// Settles ties between gifts of equal taste and colour, the higher id first.
    /// </summary>
    private static int GetItemId(GiftItem gift) => GiftTable.Number(gift.giftId, "id");

    private void OnItemVelkClick(GiftItem gift)
    {
        currentItem = gift;
        SelectedBind();
    }

    private void SelectedBind()
    {
        selected.ActiveSelf = currentItem != null;
        nothing.ActiveSelf = currentItem == null;
        if (currentItem is not { giftId: var gift })
            return;
        if (GiftTable.GetSwornGiftName(gift) == "")
        {
            Log.Error($"not exist id:{gift}ingiftItem");
            return;
        }
        giftName.Text = GiftTable.GetSwornGiftName(gift);
        description.Text = GiftTable.GetSwornGiftDesc(gift);
        giftType.Text = Local($"giftType_{GiftTable.Cell(gift, "type")}");
        new ItemFace(icon, frame).Show(gift);
        taste.Name = GiftItemProp.SignOf(currentItem);
        GetGiftPerfer(IsNews ? useCount : 1);
    }

    /// <summary>So many are to be given: what they are worth, and what he makes of that.</summary>
    private void GetGiftPerfer(int count)
    {
        if (currentItem == null)
            return;
        useCount = count;
        int worth = GiftTable.Number(currentItem.giftId, "addNum") * count;
        // Within this method the name hides the sprite field taste.
        int taste = GiftItemProp.TasteOf(currentItem);
        // The taste is the index into the rates; an unknown taste (-1) or one beyond the list
        // counts as 1.
        float rate = taste >= 0 && taste < initResp.rates.Count ? initResp.rates[taste] : 1;
        int room = Favour.isSworn ? int.MaxValue : Favour.maxDegree - Favour.curDegree;
        number.Text = $"{count}";
        added.Text = $"{worth}";
        // The order of the cases matters. An unknown taste comes first, so that neither the cap
        // nor a percentage gives it away. Then a gain larger than the room left is cut to that
        // room. With a worth of 30 and a rate of 1.5, a room of 40 shows "40", a room of 100 shows
        // "30x150%".
        received.Text = currentItem.status switch
        {
            PerferConst.GIFT_UNKNOWN => $"{worth}x[e52c2c]???[-]",
            _ when worth * rate > room => $"{room}",
            PerferConst.GIFT_COMMON => $"{worth}",
            _ => $"{worth}x{rate * 100}%",
        };
    }

    // ---- how many ----

    private void Pick(long count) => GetGiftPerfer((int)Math.Clamp(count, 0, Math.Max(0, Limit)));

    /// <summary>
    /// Adds as long, so the sum cannot overflow before Pick clamps it to between 0 and Limit.
    /// </summary>
    public void OnUseAddVelkClick(SceneObject sender) => Pick(useCount + 1L);

    public void OnUseReduceVelkClick(SceneObject sender) => Pick(useCount - 1L);

    public void OnMaxCountVelkClick(SceneObject sender) => Pick(Limit);

    /// <summary>
    /// With nothing to give, the keypad stays shut.
    /// </summary>
    public void onNumCountVelkClick(SceneObject sender) => keypad.ActiveSelf = Limit > 0;

    private void InitInputNumEvent()
    {
        foreach (var key in keypad.GetBelow<OnClickWrapper>())
            key.onClick = OnKey;
    }

    private void OnKey(SceneObject key)
    {
        // A key that yields no number closes the keypad. A number above the limit is cut: 99 typed
        // with a limit of 7 becomes 7.
        if (Keypad.Type(key, useCount) is { } typed)
            Pick(typed);
        else
            keypad.ActiveSelf = false;
    }

    // ---- giving ----

    public void OnconfirmUseVelkClick(SceneObject sender)
    {
        keypad.ActiveSelf = false;
        // While a request is running a further tap does nothing, so the same gifts are not sent
        // twice.
        if (currentItem is not { } stack || Session.isRequiring)
            return;
        // The day's limit is checked before full favour, so where both hold the player hears of
        // the limit. A count of zero sends nothing and gives no hint.
        if (LeftToday <= 0)
            Hint(Local("BeforeSwornGift_NoCount"));
        else if (SwornHelper.IsFull(Favour))
            Hint(Local(Favour.isSworn ? "SwornLevel_Max" : "gift_ready"));
        else if (useCount > 0)
            Session.UseSwornGift(
                new()
                {
                    wujName = currentWuj.name,
                    itemId = stack.giftId,
                    count = useCount,
                },
                reply => Thank(stack, reply),
                null
            );
    }

    private void Thank(GiftItem stack, UseGiftResp reply)
    {
        currentWuj = reply.detail ?? currentWuj;
        // Updates the object that initResp.gifts already holds, so the list shows the new count
        // and what was learnt of his taste.
        stack.CopyFrom(reply.giftItem);
        if (stack.count <= 0)
        {
            initResp.gifts.Remove(stack);
            // Without this the used-up gift would stay selected; now LoadValue moves on to the
            // first one left.
            currentItem = null;
        }
        // LoadValue leaves favourBar alone, so ShowExp can still start from the old value.
        LoadValue();
        UpdateResultPanel(stack, reply.gained);
    }

    private void UpdateResultPanel(GiftItem stack, int gained)
    {
        string name = ActorTable.TitleOf(currentWuj.name);
        // After the oath a hint is enough, and the result panel stays closed.
        if (Favour.isSworn)
        {
            Hint(Local("Sworn_AddFavor", name, gained));
            return;
        }
        resultPanel.ActiveSelf = true;
        resultTitle.Text = Local("SwornResult_Title");
        resultGain.Text = Local("tavern_addfavorability", name, gained);
        resultStage.Text = SwornHelper.Describe(Favour);
        resultTaste.Name = GiftItemProp.SignOf(stack);
        VelkAtlasHelper.VelkBindDropSprite(resultFace, currentWuj.name);
        StartAnew(ShowExp(), nameof(ShowExp));
    }

    /// <summary>
    /// Moves the bar to the new favour over 20 frames: from 0.2 to 0.6 it stands at 0.4 after the
    /// tenth. The last step has a factor of exactly 1, so it ends on FavourRatio.
    /// </summary>
    private IEnumerator ShowExp()
    {
        const int Frames = 20;
        float from = favourBar.Value;
        for (int frame = 1; frame <= Frames; frame++)
        {
            yield return null;
            favourBar.Value = float.Lerp(from, FavourRatio, (float)frame / Frames);
        }
    }

    /// <summary>With full favour the oath waits outside.</summary>
    public void OnbackgroundVelkClick(SceneObject sender)
    {
        // Closing the whole window here also runs OnUpdate, which gives the opener the general
        // with full favour.
        if (!Favour.isSworn && SwornHelper.IsFull(Favour))
            OnCloseBtnVelkClick(sender);
        else
            resultPanel.ActiveSelf = false;
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, () => OnUpdate?.Invoke(currentWuj));
}

public sealed class GiftList : VelkCheckedListBase<GiftItem>
{
    public const string Cell = "ui_item_giftItem";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(GiftItemProp);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// Fills up the list; GiftItemProp knows such an item by its empty giftId and does not let it
    /// be clicked.
    /// </summary>
    protected override GiftItem CreateEmptyItem() => new() { status = PerferConst.GIFT_UNKNOWN };
}

public sealed class GiftItemProp : VelkCheckedItemBase<GiftItem>
{
    /// <summary>
    /// The status is a number in text form; anything else gives -1.
    /// </summary>
    public static int TasteOf(GiftItem gift) => int.TryParse(gift.status, out int taste) ? taste : -1;

    /// <summary>
    /// The pictures count one higher than the tastes: taste 2 gives "ui_com_hgd03", an unreadable
    /// one "ui_com_hgd00".
    /// </summary>
    public static string SignOf(GiftItem gift) => $"ui_com_hgd0{TasteOf(gift) + 1}";

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
    }

    public override bool VelkCanClickDetail() => val.giftId != "";

    protected override void VelkDoBindValue(GiftItem val)
    {
        var face = new ItemFace(Sprites[0], Sprites[1]);
        // An empty item blanks sign, count and picture, so nothing remains of a gift the cell
        // showed before.
        bool isEmpty = val.giftId == "";
        Sprites[2].Name = isEmpty ? "" : SignOf(val);
        Labels[0].Text = isEmpty ? "" : $"{val.count}";
        if (isEmpty)
            face.Clear();
        else
            face.Show(val.giftId);
    }
}
