namespace Banners.Client;

public sealed partial class HttpBehaviour
{
    /// <summary>What the server may refuse a request for.</summary>
    public static class ExceptionConst
    {
        public const int ID_SERVER_FAILED = 900;
        public const int CLIENT_LOGIN_ERR = 901;
        public const int REPEATED_SESSION_ID = 902;
        public const int USER_NOT_EXIST = 903;
        public const int ZONE_NOT_EXIST = 904;
        public const int PLAYER_CANNT_CHOOSE_FIRST_WUJIANG = 905;
        public const int PLAYER_FIRST_WUJIANG_NOT_IN_LIST = 906;
        public const int ACCOUNT_LOGIN_DIFFERENT_ZONE = 907;
        public const int WRONG_PB = 908;
        public const int PLAYER_WUJIANG_EXIST = 909;
        public const int PLAYER_CANNT_PASS_STAGE = 910;
        public const int NEW_VERSION = 911;
        public const int PLAYER_MAIL_ATTACHEMENT_NOT_FOUND = 912;
        public const int NO_SUCH_LEVEL = 915;
        public const int SessionExpired = 921;
        public const int InvalidURL = 922;
        public const int unkownError = 923;
        public const int pvpError = 924;
        public const int unuseableItem = 925;
        public const int noPower = 926;
        public const int noSoul = 927;
        public const int noItem = 928;
        public const int lockedGuanQia = 929;
        public const int noCount = 930;
        public const int userNameUsed = 931;
        public const int unsupportEnum = 932;
        public const int wrongPwd = 933;
        public const int TongTianError = 934;
        public const int WangZheError = 935;
        public const int SaveUnusable = 936;
        public const int DiskFull = 937;
        public const int InvalidSession = 946;
    }
}
