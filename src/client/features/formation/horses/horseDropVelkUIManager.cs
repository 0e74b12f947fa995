/*
 * Shows the horse kinds named in the horse table and, for the one chosen, how many the player owns
 * and which places yield it. VelkDoInitShow waits for the cell assets and then fills the list. A
 * click on a kind sends a request, whose reply brings both the count and the sources. A click on a
 * source returns from the window and may lead on to that place.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Every kind of horse, and where it can be had.</summary>
public sealed class horseDropVelkUIManager : UIManager
{
    private ItemFace face = null!;
    private Sprite figure = null!;
    private Label title = null!,
        count = null!;
    private VelkhorseDropList dropHorseList = null!;
    private VelkDropGuideList itemList = null!;
    private Action? UpdateValue;

    public override string VelkgroupName => "DropHorse";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = resetTopWindow = true;
        face = new(Sprites[0], Sprites[1]);
        figure = Sprites[2];
        title = Labels[0];
        count = Labels[1];
        dropHorseList = Objects[0].Add<VelkhorseDropList>();
        dropHorseList.OnDetailVelkClick = VelkOnHorse;
        itemList = Objects[1].Add<VelkDropGuideList>();
        itemList.OnDetailVelkClick = VelkOnDetail;
    }

    /// <param name="onBack">Is handed on to the hunt.</param>
    public static WindowCall With(Action onBack) => new("ui_win_horseDrop", [onBack]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        UpdateValue = pars.FirstOrDefault() as Action;
        WithAssets(Fill, VelkDropGuideList.Cell, VelkhorseDropList.Cell);

        void Fill()
        {
            VelkLoadHorses();
            onFinished();
        }
    }

    private void VelkLoadHorses()
    {
        var kinds = ResTableContainer.GetTable(VelkHorseTbl.tblName)!.GetCol(VelkHorseTbl.horseName)!;
        var rows = kinds.Select(kind => new VelkhorseDrop { horseName = kind }).ToList();
        dropHorseList.UpdateList(rows, 0, false);
        // No reply has come at this point, so the first kind is drawn with a count of 0 until
        // VelkOnHorse gets one. Both uses of rows[0] need at least one horse in the table.
        VelkloadSelectVaue(rows[0].horseName, owned: 0);
        dropHorseList.VelkCheckedValue = rows[0];
    }

    private void VelkOnHorse(VelkhorseDrop row) =>
        Session.VelkDropGuide(
            row.horseName,
            reply =>
            {
                VelkloadSelectVaue(row.horseName, reply.count);
                itemList.UpdateList(reply.dropSourceItems, 0, false);
            },
            null
        );

    private void VelkloadSelectVaue(string kind, int owned)
    {
        face.Show(kind);
        figure.Name = VelkHorseTbl.Figure(kind);
        title.Text = VelkDropHelper.VelkDropTitle(kind);
        count.Text = Local("dropCount", owned);
    }

    private void VelkOnDetail(VelkDropSourceItem item)
    {
        // dropSource is read only after IsStore has said no, so an item that is no store must
        // carry one. Stores and huntSoul sources give no way, and the window then returns with
        // nothing to follow.
        bool leadsOn = !DropPlaces.IsStore(item) && item.dropSource!.type != VelkDropSourceType.huntSoul;
        var way = leadsOn ? DropPlaces.WayTo(item.dropSource!, UpdateValue) : null;
        VelkReturnBack(Object, way == null ? null : () => DropPlaces.Go(way, UpdateValue));
    }

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
