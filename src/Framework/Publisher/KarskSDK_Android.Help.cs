/*
 * Starts the customer service and passes it details of the player and the role. AIHelpInit puts
 * two delegates into kept callback objects and hands these over with the keys; the other
 * operations go through Help, which drops them while isEnableAIHelp is false and otherwise has Do
 * carry out the row of that name.
 */
namespace Karsk;

// Customer service. Without it nothing here does anything.
public partial class KarskSDK_Android
{
    /// <summary>
    /// Used again by each AIHelpInit, so a second start replaces the delegate of the first, even
    /// for an answer still under way.
    /// </summary>
    private readonly KarskSdkAIHelpInitCallBack aihelpInitCallback = new();
    private readonly KarskSdkAIHelpUnReadMsgCallBack aihelpUnReadMsgCallback = new();

    public bool isEnableAIHelp { get; set; } = true;

    /// <param name="callback">When it is ready.</param>
    /// <param name="msgCallback">How many answers wait to be read.</param>
    public bool AIHelpInit(string _appKey, string _domain, string _appId, Action callback, Action<int> msgCallback)
    {
        if (!isEnableAIHelp) return false;
        // Both delegates are set before the call, so that an answer that comes during it finds
        // them.
        aihelpInitCallback.callback = callback;
        aihelpUnReadMsgCallback.callback = msgCallback;
        return Do([Phone, _appKey, _domain, _appId, aihelpInitCallback, aihelpUnReadMsgCallback]);
    }

    /// <summary>
    /// Its row has neither Failure nor Report, unlike those of the other operations here, so a
    /// failed call reaches the caller.
    /// </summary>
    public void AIHelpUnReadMsgListen(string userId) => Help([userId], nameof(AIHelpUnReadMsgListen));

    public void AIHelpShowConversation(int type, string storyNodeUserSay, string welcomeHelp, bool alwaysShowHumanSupportButtonInBotPage) =>
        Help([type, storyNodeUserSay, welcomeHelp, alwaysShowHumanSupportButtonInBotPage], nameof(AIHelpShowConversation));

    /// <summary>
    /// Calls the same method of the publisher as AIHelpShowConversation, but with the type alone;
    /// only the values tell the two apart.
    /// </summary>
    public void AIHelpConversation(int type) => Help([type], nameof(AIHelpConversation));

    public void AIHelpUpdateUserInfo(string userId) => Help([userId], nameof(AIHelpUpdateUserInfo));

    public void AIHelpUserInfo(string gameUserId, int roleId, string roleName, int vipLevel, int serverId, string ip, string device,
        string totalRecharge, string tag) =>
        Help([gameUserId, roleId, roleName, vipLevel, serverId, ip, device, totalRecharge, tag], nameof(AIHelpUserInfo));

    public void AIHelpCreateRole(string gameUserId, int roleId, string roleName, int serverId, string ip, string device,
        string createRoleTime, string tag) =>
        Help([gameUserId, roleId, roleName, serverId, ip, device, createRoleTime, tag], nameof(AIHelpCreateRole));

    public void AIHelpLogin(string gameUserId, int roleId, string roleName, int vipLevel, int serverId, string ip, string device,
        string tag) =>
        Help([gameUserId, roleId, roleName, vipLevel, serverId, ip, device, tag], nameof(AIHelpLogin));

    public void AIHelpHelpEnableDebug(bool isDebug) => Help([isDebug], nameof(AIHelpHelpEnableDebug));

    public void AIHelpUpdateLanguage(string lan) => Help([lan], nameof(AIHelpUpdateLanguage));

    /// <summary>
    /// The operation must be a key of Rows. Callers pass their own name, because the call of Do is
    /// made from here and not from them.
    /// </summary>
    private void Help(object?[] values, string operation)
    {
        if (isEnableAIHelp) Do(values, operation);
    }
}
