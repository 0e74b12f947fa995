using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The stable: horses to release, and spirits that call new ones.
public sealed partial class packageVelkUIManager
{
    private const int OrangeStar = 5;

    private bool initedHorse;
    private List<VelkHorseBase> horseList = [];
    private List<VelkHorseSoul> horseSoulList = [];
    private VelkHorsePackageItem? currentHorseItem;

    private VelkReceivedItemScrollList decomposePreview = null!;
    private SceneObject decomposePanel = null!,
        batchPanel = null!;

    /// <summary>Green, blue and purple.</summary>
    private Toggle[] colours = [];

    /// <summary>The player has seen what the chosen horse would leave.</summary>
    private bool previewed;

    private void TakeHorses()
    {
        horseGrid = Objects[18].Add<VelkHorsePackageList>();
        horseGrid.OnDetailVelkClick = OnHorseItemVelkClick;
        decomposePreview = Objects[19].Add<VelkReceivedItemScrollList>();
        (decomposePanel, batchPanel) = (Objects[20], Objects[21]);
        colours = [.. Enumerable.Range(22, 3).Select(i => Objects[i].Get<Toggle>()!)];
    }

    private void ShowHorses()
    {
        if (initedHorse)
            VelkUpdateHorseValue();
        else
            Ask<ServerAccept, VelkCheckHorseResp>(
                "checkHorse",
                new(),
                reply =>
                {
                    initedHorse = true;
                    (horseList, horseSoulList) = (reply.horses, reply.horseSouls);
                    VelkUpdateHorseValue();
                }
            );
    }

    private static void Ask<TReq, TResp>(string name, TReq request, Action<TResp> then)
        where TReq : class =>
        Session.VelkHttpRequest(name, request, then, null, er: true, dr: true, showLoading: true, retry: true);

    private void VelkUpdateHorseValue()
    {
        if (currentType != ETABTYPE.Horse)
            return;
        itemList.Object.ActiveSelf = false;
        horseGrid!.Object.ActiveSelf = true;
        var rows = VelkSortHorseList([.. horseList.Select(Row), .. horseSoulList.Select(Row)]);
        horseGrid.UpdateList(rows, 0, false);
        horseGrid.Reposition();
        OnHorseItemVelkClick(rows[0]);
    }

    private static VelkHorsePackageItem Row(VelkHorseBase horse) =>
        new()
        {
            isHorse = true,
            horseId = horse.horseId,
            horseName = horse.horseName,
            star = horse.star,
            level = horse.level,
        };

    private static VelkHorsePackageItem Row(VelkHorseSoul soul) =>
        new()
        {
            horseName = soul.horseName,
            count = soul.count,
            needCount = soul.needCount,
            star = ResTableFullNameWrapper.GetIntItem("horse", soul.horseName, "color"),
        };

    /// <summary>Raised horses first, then what can be called now, then what comes closest to it.</summary>
    private static List<VelkHorsePackageItem> VelkSortHorseList(List<VelkHorsePackageItem> rows) =>
        [
            .. rows.OrderByDescending(r => r.level)
                .ThenByDescending(r => Math.Min(r.count - r.needCount, 0))
                .ThenByDescending(r => r.star)
                .ThenByDescending(r => r.count),
        ];

    private void OnHorseItemVelkClick(VelkHorsePackageItem row)
    {
        currentHorseItem = row;
        leftInfo.BindHorseValue(row, row.isHorse ? HorseItem : HorseSoulItem);
        if (row.horseName != "")
            horseGrid!.VelkCheckedValue = row;
    }

    // ---- calling ----

    public void OncompoundVelkClick(SceneObject sender)
    {
        if (currentHorseItem is not { CanCompound: true } row)
            return;
        Ask<VelkHorseCompoundReq, VelkHorseCompoundResp>(
            "horseCompound",
            new() { horseName = row.horseName },
            reply =>
            {
                if (reply.status != 0)
                    return;
                Hint(Local("horsepackage_compoundsuccess"));
                horseSoulList.Find(s => s.horseName == row.horseName)?.CopyFrom(reply.horseSoul);
                horseSoulList.RemoveAll(static s => s.count == 0);
                horseList.Add(reply.horse!);
                VelkUpdateHorseValue();
            }
        );
    }

    // ---- releasing ----

    public void OndecomposeVelkClick(SceneObject sender)
    {
        if (currentHorseItem is not { isHorse: true } row)
            return;
        if (row.star < OrangeStar)
            Preview(row);
        else
            VelkShowAlertView(
                Local("tip"),
                Local("orangeHorseDecompose_tips"),
                Local("cancel"),
                null,
                Local("sure"),
                () => Preview(row),
                false
            );
    }

    private void Preview(VelkHorsePackageItem row)
    {
        // What another horse left must not stand under this one's name.
        previewed = false;
        decomposePanel.ActiveSelf = true;
        decomposePreview.UpdateList(new List<VelkRewardItem>(), 0, false);
        Ask<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecomposeReward",
            new() { horseId = row.horseId },
            reply =>
            {
                if (reply.status != 0)
                    return;
                previewed = true;
                List<VelkRewardItem> left =
                [
                    .. reply.horse.Take(1).Select(h => new VelkRewardItem { itemName = h.horseName, count = 1 }),
                    .. reply.addFodders.Select(Reward),
                ];
                decomposePreview.ShowOneByOne(left, perLine: 4);
            }
        );
    }

    private static VelkRewardItem Reward(VelkFodder fodder) => new() { itemName = fodder.fodderName, count = fodder.count };

    public void OnSureDecomposeBtnVelkClick(SceneObject sender)
    {
        if (!previewed)
            return;
        decomposePanel.ActiveSelf = false;
        int id = currentHorseItem!.horseId;
        Ask<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecompose",
            new() { horseId = id },
            reply =>
            {
                if (reply.status != 0)
                    return;
                Hint(Local("horsepackage_decomposesuccess"));
                horseList.RemoveAll(h => h.horseId == id);
                horseList.AddRange(reply.horse.Take(1));
                VelkUpdateHorseValue();
            }
        );
    }

    public void OnCloseDecomposeBtnVelkClick(SceneObject sender) => decomposePanel.ActiveSelf = false;

    // ---- releasing all of some colours ----

    public void OnBatchDecomposeVelkClick(SceneObject sender)
    {
        foreach (var colour in colours)
            colour.Value = false;
        batchPanel.ActiveSelf = true;
    }

    public void OnSureBatchDecomposeVelkClick(SceneObject sender)
    {
        // The first colour is the second quality.
        List<int> chosen = [.. Enumerable.Range(0, colours.Length).Where(i => colours[i].Value).Select(i => i + 2)];
        var stars = chosen.FindAll(star => horseList.Exists(h => h is { isAwake: false, level: 1, curExp: 0 } && h.star == star));
        if (stars.Count == 0)
        {
            Hint(Local(chosen.Count == 0 ? "horsepackage_choosehorsetips_1" : "horsepackage_nohorsedecompose"));
            return;
        }
        owned = Session.GetAllWuJiangNames();
        Ask<VelkBatchHorseDecomposeReq, VelkBatchHorseDecomposeResp>(
            "horseDecomposeBatch",
            new() { horseType = stars },
            reply =>
            {
                if (reply.status != 0)
                {
                    Hint(Local("horsepackage_nohorsedecompose"));
                    return;
                }
                horseList.RemoveAll(h => reply.horseId.Contains(h.horseId));
                foreach (var colour in colours)
                    colour.Value = false;
                VelkUpdateHorseValue();
                List<VelkRewardItem> rewards =
                [
                    .. reply
                        .addFodders.GroupBy(f => f.fodderName)
                        .Select(g => new VelkRewardItem { itemName = g.Key, count = g.Sum(f => f.count) }),
                ];
                if (rewards.Count > 0)
                    ShowRewards(rewards, pause: true);
            }
        );
    }

    public void OnCloseChooseBtnVelkClick(SceneObject sender) => batchPanel.ActiveSelf = false;
}
