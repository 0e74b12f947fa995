/*
 * Lists the generals for one city's office and sends the chosen one to the server. VelkDoInitShow
 * stores the state, city, banned country and generals that With packed, and ShowGenerals sorts and
 * draws them. A click is sorted out in OnCityMangerVelkClick, which refuses, appoints at once or
 * asks first. When the server agrees, the window returns to the map and then tells the caller
 * which state has changed.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Chooses the governor of a city.</summary>
public sealed class ConquerAppointTitleVelkUIManager : ConquestScreen
{
    public const string WindowName = "ui_win_ConquerAppointTitle";

    /// <summary>Who has no office comes first, and among equals the higher title.</summary>
    private static readonly VelkSort<VelkWujiangTeamInfo> order = VelkSort<VelkWujiangTeamInfo>.By(
        (a, b) => a.citySid.CompareTo(b.citySid),
        ConquerCenterDetailVelkUIManager.ByTitle.Compare
    );

    private int currentStateID,
        currentAppointCityID,
        banCountryId;
    private VelkWujiangTeamInfoResp wujiangTeamInfo = new();
    private Action<int>? appointEvent;
    private VelkCityManagerScrollList cityMangerScrollList = null!;

    public override string VelkgroupName => "ConquerAppointTitle";

    private string BanText =>
        Local("conquerAppointBanWujiang", ConquestTables.StateName(currentStateID), Local($"conquerCountry_{banCountryId}"));

    private string Office => Local("conquerWujiang_Governs", ConquestTables.CityName(currentAppointCityID));

    public override void VelkInitOther()
    {
        ShowWindowAni = true;
        cityMangerScrollList = Objects[0].Add<VelkCityManagerScrollList>();
        cityMangerScrollList.OnDetailVelkClick = OnCityMangerVelkClick;
    }

    public static WindowCall With(
        int state,
        int city,
        int bannedCountry,
        VelkWujiangTeamInfoResp generals,
        Action<int> onAppointed
    ) => new(WindowName, [state, city, bannedCountry, generals, onAppointed]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        currentStateID = (int)pars[0]!;
        currentAppointCityID = (int)pars[1]!;
        banCountryId = (int)pars[2]!;
        wujiangTeamInfo = (VelkWujiangTeamInfoResp)pars[3]!;
        appointEvent = pars[4] as Action<int>;
        // The combined delegate runs ShowGenerals first and onFinished second, so the window is
        // filled before it is reported as ready.
        WithAssets(ShowGenerals + onFinished, VelkCityManagerScrollList.Cell);
    }

    private void ShowGenerals()
    {
        Field<Label>("office").Text = Office;
        VelkSortWujiang();
        cityMangerScrollList.VelkBanCountryID = banCountryId;
        cityMangerScrollList.UpdateList(wujiangTeamInfo.WujiangTeamInfos, 0, false);
    }

    /// <summary>
    /// Sorts the list it was handed in place, not a copy. Generals without an office have the
    /// lowest citySid and so come to the top.
    /// </summary>
    public void VelkSortWujiang() => wujiangTeamInfo.WujiangTeamInfos.Sort(order);

    /// <summary>
    /// The order of the tests matters. The ban goes first, whatever office the general holds; then
    /// whoever already governs this city gets a hint. A citySid below 1 means no office, so he is
    /// appointed without a question, while a governor of another city is moved only after a
    /// confirmation.
    /// </summary>
    public void OnCityMangerVelkClick(VelkWujiangTeamInfo wuJiangManager)
    {
        if (wuJiangManager.countryId == banCountryId)
            Hint(BanText);
        else if (wuJiangManager.citySid == currentAppointCityID)
            Hint(Office);
        else if (wuJiangManager.citySid < 1)
            VelkAppointWujiang(wuJiangManager);
        else
            AskToMove(wuJiangManager);
    }

    private void AskToMove(VelkWujiangTeamInfo governor)
    {
        string question = Local(
            "conquerAppointWuJiangTip",
            VelkDropHelper.VelkDropTitle(governor.wuJiangTeamAttribute!.name),
            ConquestTables.CityName(governor.citySid),
            ConquestTables.CityName(currentAppointCityID)
        );
        Confirm(question, () => VelkAppointWujiang(governor), "Hint");
    }

    /// <summary>
    /// A refusal leaves the window open with a hint, so another general can be tried. On success
    /// the callback is passed to ReturnToMap and runs after the window has gone back, with the
    /// state taken from the reply.
    /// </summary>
    public void VelkAppointWujiang(VelkWujiangTeamInfo wuJiangManager) =>
        Session.AppointGovernor(
            new()
            {
                stateSid = currentStateID,
                citySid = currentAppointCityID,
                wujiangName = wuJiangManager.wuJiangTeamAttribute!.name,
            },
            reply =>
            {
                if (reply.result)
                    ReturnToMap(() => appointEvent?.Invoke(reply.stateDso!.stateSid));
                else
                    Hint(Local("conquerCity_titleManagerFailure"));
            }
        );

    /// <summary>
    /// Leaves without an appointment, so appointEvent is not called.
    /// </summary>
    public void OncloseManagerBtnVelkClick(SceneObject sender) => ReturnToMap();

    public void OncloseManagerStretchVelkClick(SceneObject sender) => ReturnToMap();
}
