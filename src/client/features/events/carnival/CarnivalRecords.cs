/*
 * Searches the lists of the carnival's reply from front to back: from the reply to a page by
 * activityID, then from the page to a row by its gift or task. Nothing is stored between calls,
 * and a result is the reply's own entry, so a change to it shows wherever the reply is read.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>Finds things in the carnival's reply: the first that fits, or null.</summary>
public static class CarnivalRecords
{
    public static LeftSingledata? FindLeftSingledataId(this LeftData left, int activityId) =>
        left.leftsingledata.Find(entry => entry.activityID == activityId);

    /// <summary>
    /// Several entries may share a type; the one that stands first in the list is taken.
    /// </summary>
    public static LeftSingledata? FindLeftSingledataType(this LeftData left, int type) =>
        left.leftsingledata.Find(entry => entry.activityType == type);

    public static FirstActivity? FindFirstActivity(this RightData right, int activityId) =>
        right.firstactivitylist.Find(page => page.activityID == activityId);

    public static SecondActivity? FindSecondActivity(this RightData right, int activityId) =>
        right.secondactivitylist.Find(page => page.activityID == activityId);

    public static ThirdActivity? FindThirdActivity(this RightData right, int activityId) =>
        right.thirdactivitylist.Find(page => page.activityID == activityId);

    public static FourthActivity? FindFourthActivity(this RightData right, int activityId) =>
        right.fourthactivitylist.Find(page => page.activityID == activityId);

    /// <summary>
    /// Despite its name, fifthSingleActivity is the list of pages; the rows are in each page's
    /// fifthSinglelist.
    /// </summary>
    public static FifthActivity? FindFifthActivity(this RightData right, int activityId) =>
        right.fifthSingleActivity.Find(page => page.activityID == activityId);

    /// <summary>
    /// Names are compared exactly, including upper and lower case.
    /// </summary>
    public static DuiHuanHorse? FindHorse(this RightData right, string name) => right.horses.Find(horse => horse.name == name);

    public static DuiHuanHorse? FindFood(this RightData right, string name) => right.horsesFood.Find(food => food.name == name);

    public static FirstSingleActivity? FindFirstSingleActivity(this FirstActivity page, int giftId) =>
        page.firstsinglelist.Find(row => row.giftID == giftId);

    public static ThirdSingleActivity? FindThirdSingleActivity(this ThirdActivity page, int giftId) =>
        page.thirdsinglelist.Find(row => row.giftID == giftId);

    public static FourthSingleActivity? FindFourthSingleActivity(this FourthActivity page, int giftId) =>
        page.fourthsinglelist.Find(row => row.giftID == giftId);

    /// <summary>
    /// Both numbers must fit: tasks 3/1 and 3/2 differ only in the second.
    /// </summary>
    public static FifthSingleActivity? FindFifthSingleActivity(this FifthActivity page, int giftId, int subGiftId) =>
        page.fifthSinglelist.Find(row => row.taskType == giftId && row.subTaskType == subGiftId);

    /// <summary>
    /// False for a gift already claimed as well as for one not yet reached.
    /// </summary>
    public static bool IsGet(this FirstSingleActivity row) => row.ReceivedStatus == ClaimStatus.Claimable;

    public static bool IsGet(this FifthSingleActivity row) => row.ReceivedStatus == ClaimStatus.Claimable;

    /// <summary>The row of table target_task that says where the task is done.</summary>
    public static string Way(this FifthSingleActivity row) =>
        ResTableFullNameWrapper.GetItem("act_target_task", $"{row.taskType}", "typeName");
}
