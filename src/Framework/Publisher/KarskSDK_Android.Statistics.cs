/*
 * Turns calls about players, roles and events into entries for the publisher's statistics. Every
 * method packs its values into one array for Do, which learns the calling method's name through
 * CallerMemberName and looks up the table row that says what to log and which phone operation to
 * call. A method's name is therefore a key, and renaming it without its row breaks the lookup. The
 * order of the values counts too, since log texts and the phone call take them by position. The
 * result of Do is dropped, so callers don't learn of a failure that the row handles.
 */
namespace Karsk;

// Statistics.
public partial class KarskSDK_Android
{
    /// <summary>
    /// Replaces a null message in the log lines only; Do still gets the null itself.
    /// </summary>
    private const string NoMessage = "msg is null";

    public void InitThinkingDate(string thinkingAppId, string serverUrl) => Do([thinkingAppId, serverUrl]);

    /// <summary>
    /// Passes ten values, with an empty text where TrackCreateRoleWithUniqueId puts its id, so both
    /// keep the same order.
    /// </summary>
    public void TrackCreateRole(int serverId, string serverName, double roleId, string roleName, int level, int vipLevel, int num,
        int gameUserId, string user) =>
        Do([serverId, serverName, roleId, roleName, level, vipLevel, num, gameUserId, user, ""]);

    public void TrackCreateRoleWithUniqueId(int serverId, string serverName, double roleId, string roleName, int level, int vipLevel,
        int num, int gameUserId, string user, string uniqueId) =>
        Do([serverId, serverName, roleId, roleName, level, vipLevel, num, gameUserId, user, uniqueId]);

    public void StartTrack(int gameUserId, double roleId, string roleName, int level, int vipLevel, int serverID) =>
        Do([gameUserId, roleId, roleName, level, vipLevel, serverID, ""]);

    public void StartTrackWithUniqueId(int gameUserId, double roleId, string roleName, int level, int vipLevel, int serverID,
        string uniqueId) =>
        Do([gameUserId, roleId, roleName, level, vipLevel, serverID, uniqueId]);

    /// <summary>
    /// As no values are passed, a log text in this operation's row can't hold a placeholder such as
    /// {0}: string.Format would throw, and Call formats before its try begins.
    /// </summary>
    public void EndTrack() => Do([]);

    public void EndTrackWithoutEvent() => Do([]);

    public void TrackUpdateTotalRevenue(int num) => Do([num]);

    public void TrackUpdateName(string newName) => Do([newName]);

    public void TrackLevelUp(int level) => Do([level]);

    public void TrackVipLevelUp(int vipLevel) => Do([vipLevel]);

    public void LevelUp(int serverId, int roleId, string roleName, int roleLevel, string user) =>
        Do([serverId, roleId, roleName, roleLevel, user]);

    /// <summary>
    /// Report sends the failures of other operations here through KarskSDK.Instance. Where that is
    /// this class, a Report entry in this operation's own row would make a failing call report
    /// itself over and over.
    /// </summary>
    public void TrackEvent(string eventName, string properties) => Do([eventName, properties]);

    public void UserSetOnce(string properties) => Do([properties]);

    public void UserSetOnceSingle(string propertyName, string propertyValue) => Do([propertyName, propertyValue]);

    public void SetSuperProperties(string properties) => Do([properties]);

    public void UserSet(string properties) => Do([properties]);

    public void UserSetSingle(string propertyName, string propertyValue) => Do([propertyName, propertyValue]);

    public void UserAdd(string properties) => Do([properties]);

    public void UserAddSingle(string propertyName, long propertyValue) => Do([propertyName, propertyValue]);

    public void UserEvent(int serverId, int roleId, string roleName, int roleLevel, string user, string action, string msg)
    {
        Log.Warn($"userEvent: {serverId} {roleId} {roleName} {roleLevel} {user} {action} {msg ?? NoMessage}");
        Do([serverId, roleId, roleName, roleLevel, user, action, msg]);
    }

    public void StartEvent(string action, string msg)
    {
        Log.Warn($"startEvent: {action} {msg ?? NoMessage}");
        Do([action, msg]);
    }

    public void RoleCreate(int serverId, int roleId, string roleName, int level, string user) =>
        Do([serverId, roleId, roleName, level, user]);

    /// <summary>
    /// Same five values as RoleCreate; only the method's name, and with it the table row, tells the
    /// two apart.
    /// </summary>
    public void RoleLogin(int serverId, int roleId, string roleName, int level, string user) =>
        Do([serverId, roleId, roleName, level, user]);

    public void ThirdAdReport(string adid, int status, string adType, string adPlatform, string adPlace, int adTime, string actionType,
        string adsData) =>
        Do([adid, status, adType, adPlatform, adPlace, adTime, actionType, adsData]);

    /// <summary>
    /// Server and role go as strings here, while RoleLogin passes them as int.
    /// </summary>
    public void ThirdGameReport(string reportType, int level, long time, long regTime, string serverID, string roleId, string ext) =>
        Do([reportType, level, time, regTime, serverID, roleId, ext]);

    public void PlatformEventReport(string eventName, string extra) => Do([eventName, extra]);

    public void ChannelSDKReport(string eventName) => Do([eventName]);

    public void ChannelFirebaseReport(string eventName, string properties) => Do([eventName, properties]);

    public void ChannelAppsflyerReport(string eventName, string properties) => Do([eventName, properties]);

    public void TrackUserLoginSession(string userId) => Do([]);

    public void TrackUserLoginSessionError(string userId, string error) => Do([]);

    public void TrackUpdateBegin() => Do([]);

    public void TrackUpdateEnd() => Do([]);

    public void TrackUpdateError(string error) => Do([]);

    public void TrackSelectServer(int serverId, string userId) => Do([]);
}
