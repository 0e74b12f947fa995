/*
 * Holds the account's zones, sorted by falling id, and the index of the chosen one.
 * VelkCheckZoneInfo has to fill the list first; Choose then keeps the index, the two name fields
 * and the labels in step, both there and after a click in the picker. OngotoGameVelkClick asks for
 * the address of the chosen zone, and Enter stores it as the server URL before it opens the next
 * screen.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Client;

// The zones of the account, and the way into one of them.
public sealed partial class startVelkUIManager
{
    private const string NoZone = "904",
        NoGuide = "923";

    /// <summary>Newest first.</summary>
    private List<ZoneStatus> zoneInfo = [];

    /// <summary>The chosen one among them; -1 before a login.</summary>
    private int curZoneIndex = -1;

    /// <summary>
    /// curZoneDbName takes the zone's name, which is sent as its id, and curZoneName its chName.
    /// Choose sets both.
    /// </summary>
    private string curZoneDbName = "",
        curZoneName = "",
        lastZone = "";

    /// <summary>False when there is no zone to play in.</summary>
    public bool VelkCheckZoneInfo(List<ZoneStatus> allZone)
    {
        // Sorts into a new list, so the caller's order stays as it was. Every zone index in this
        // class counts in this order.
        zoneInfo = [.. allZone.OrderByDescending(z => z.zoneId)];
        if (zoneInfo.Count == 0)
        {
            curZoneIndex = -1;
            VelkSetActive(true, false, false, false);
            Warn(NoZone);
            return false;
        }
        // FindIndex gives -1 when lastZone is not among them, and Max makes that 0, the highest
        // id. With ids 3, 2, 1 and lastZone naming zone 2, the index is 1.
        Choose(Math.Max(0, zoneInfo.FindIndex(z => z.name == lastZone)));
        return true;
    }

    /// <summary>
    /// The index must lie within zoneInfo; it is stored before the list is read.
    /// </summary>
    private void Choose(int index)
    {
        var chosen = zoneInfo[curZoneIndex = index];
        (curZoneDbName, curZoneName) = (chosen.name, chosen.chName);
        zoneName.Text = ZoneLook.Title(chosen);
        ZoneLook.Badge(zoneStatus, chosen.status);
    }

    public void OnzoneNameVelkClick(object sender)
    {
        if (curZoneIndex >= 0)
            VelkinitZoneInfo();
    }

    public void VelkinitZoneInfo() =>
        WithAssets(
            () =>
            {
                var pages = ZoonLeftItem.Of(zoneInfo);
                int current = zoneInfo[curZoneIndex].zoneId;
                zones.Object.ActiveSelf = true;
                zones.leftZoneList.UpdateList(pages, 0, false);
                zones.leftZoneList.OnDetailVelkClick = VelkClickLeft;
                zones.leftZoneList.Reposition();
                // The first page is preferred if it has zones; otherwise the page that holds the
                // chosen zone is checked.
                zones.leftZoneList.VelkCheckedValue =
                    pages[0].zoneStatus.Count > 0 ? pages[0] : pages.First(p => p.zoneStatus.Exists(z => z.zoneId == current));
                VelkinitLastZone();
            },
            AuditMapHelper.instance.LoadValue(VelkLeftZoneList.Cell),
            AuditMapHelper.instance.LoadValue(VelkRightZoneList.Cell)
        );

    public void VelkinitLastZone() => zones.lastZoneName.Text = ZoneLook.Title(zoneInfo[curZoneIndex]);

    public void VelkClickLeft(ZoonLeftItem item)
    {
        // A copy: the list adds empty cells to it.
        zones.rightZoneList.UpdateList([.. item.zoneStatus], 0, false);
        zones.rightZoneList.OnBtnVelkClick = VelkclickRight;
        // Counts real zones only, because the list above got a copy to fill up.
        zones.noZones.ActiveSelf = item.zoneStatus.Count == 0;
        zones.rightZoneList.Reposition();
        if (curZoneIndex >= 0)
            zones.rightZoneList.VelkCheckedValue = zoneInfo[curZoneIndex];
    }

    public void VelkclickRight(ZoneStatus val)
    {
        oncloseVelkClick(Object);
        // Searches by name, since a place on the page is not a place in zoneInfo.
        Choose(zoneInfo.FindIndex(z => z.name == val.name));
    }

    public void oncloseVelkClick(object sender) => zones.Object.ActiveSelf = false;

    public void OngotoGameVelkClick(object sender)
    {
        if (curZoneIndex < 0)
            return;
        // Taken before the request, so that the reply enters the zone that was asked for even if
        // the choice has changed meanwhile.
        string id = curZoneDbName,
            name = curZoneName;
        VelkLoginWrapper.VelkChooseGenZone(
            id,
            WhileOpen<VelkLoginZoneResponse>(
                (error, reply) =>
                {
                    // Everything else that this player does goes to that address.
                    var address = WebAddress.From(HttpBehaviour.instance.serverURL, reply?.url);
                    // A reply without a usable address counts as an error. Past this point a null
                    // error means that address is set.
                    if (error == null && address == null)
                        error = NoZone;
                    if (error == null)
                        Enter(id, name, address!, reply!.needNickName);
                    else
                        Session.VelkShowError(error, null, showHide: false);
                }
            )
        );
    }

    private void Enter(string id, string name, Uri address, bool needNickName)
    {
        Sdk.selectServer(id);
        HttpBehaviour.instance.serverURL = address.AbsoluteUri;
        (Session.VelkserverDbName, Session.VelkserverName) = (id, name);
        // Only an id that is a whole number is remembered: "12" stores 12, while "s12" leaves the
        // old value.
        if (int.TryParse(id, CultureInfo.InvariantCulture, out int number))
            LocalPrefs.SetInt("LASTZONE", number);
        LocalPlayerData.CurrentZoneName = id;
        if (!needNickName)
        {
            MainEntry.CheckGuide(MainEntry.Open, () => Warn(NoGuide));
            return;
        }
        // A new role hears every story again.
        DialogManager.instance.clearDebateStatus();
        if (Sdk.HasPrologue && UIController.ScreenClass("ui_win_prologue") != null)
            VelkShowWindowWithOthersHide(Object, prologueVelkUIManager.With(id, Sdk.Channel), true, null);
        else
            VelkShowWindow(Object, nicknameVelkUIManager.With(id, Sdk.Channel), true, null);
    }
}
