/*
 * Names the playerCourse table and its columns, for lookups that go by string.
 */
namespace Banners.Client;

public static class VelkPlayerCourseTbl
{
    public const string tblName = "playerCourse";
    public const string levelId = "levelId";
    public const string level = "level";
    public const string desp = "desp";
    public const string atlas = "atlas";
    public const string icon = "icon";
}
