/*
 * Sends orders to the publisher and asks it about products. PayOrder, PayOrderNew and
 * PayOrderWithExtParam end in CommonPay, which wraps the callback in a KarskSdkPayCallback for
 * that order alone; AWPay does the same for a call of its own. The answer comes back through that
 * object, which queues the callback for the game thread.
 */
namespace Karsk;

// Payment. Whether somebody is logged in, and their level, only matters in other countries.
public partial class KarskSDK_Android
{
    private const string UsualCurrency = "USD";

    /// <param name="callback">Takes whether it was paid, the publisher's code and its text.</param>
    public void CommonPay(int serverID, string userIdStr, string payNum, string orderItem, string orderNO, string orderSign,
        bool noLoginPay, int level, Action<bool, int, string> callback, string roleId, string currencyType, string extParams) =>
        Do([serverID, userIdStr, payNum, orderItem, orderNO, orderSign, roleId, currencyType, extParams,
            new KarskSdkPayCallback { callback = callback }]);

    /// <summary>
    /// Has no currency or extra parameters of its own, so CommonPay gets UsualCurrency and an empty
    /// text. CommonPay takes noLoginPay and level but doesn't send them.
    /// </summary>
    public void PayOrder(int serverID, string userIdStr, string payNum, string orderItem, string orderNO, string orderSign, bool noLoginPay,
        int level, Action<bool, int, string> callback, string roleId) =>
        CommonPay(serverID, userIdStr, payNum, orderItem, orderNO, orderSign, noLoginPay, level, callback, roleId, UsualCurrency, "");

    public void PayOrderNew(int serverID, string userIdStr, string payNum, string orderItem, string orderNO, string orderSign,
        bool noLoginPay, int level, Action<bool, int, string> callback, string roleId, string currencyType) =>
        CommonPay(serverID, userIdStr, payNum, orderItem, orderNO, orderSign, noLoginPay, level, callback, roleId, currencyType, "");

    public void PayOrderWithExtParam(int serverID, string userIdStr, string payNum, string orderItem, string orderNO, string orderSign,
        bool noLoginPay, int level, Action<bool, int, string> callback, string roleId, string currencyType, string extParams) =>
        CommonPay(serverID, userIdStr, payNum, orderItem, orderNO, orderSign, noLoginPay, level, callback, roleId, currencyType, extParams);

    /// <summary>
    /// The callback stands before notifyUrl in the list, and values go on in their order, so the
    /// two can't be swapped. If the call fails, the row's Report names the event for statistics.
    /// </summary>
    public void AWPay(int serverID, string userIdStr, string payNum, string orderItem, string orderNO, string orderSign, bool noLoginPay,
        int level, Action<bool, int, string> callback, string roleId, string currencyType, string notifyUrl) =>
        Do([serverID, userIdStr, payNum, orderItem, orderNO, orderSign, roleId, currencyType,
            new KarskSdkPayCallback { callback = callback }, notifyUrl]);

    public void Pay(int serverID, string userId, int payNum, string orderItem, string orderNO, string orderSign, bool noLoginPay,
        Action<bool, int, string> callback) => Do([]);

    /// <summary>
    /// Here payNum goes on as an int, but in CommonPay as a string. Values keep the types they have
    /// here, so changing one changes what the publisher is given.
    /// </summary>
    public void ReportPayment(int serverID, string userIdStr, int payNum, string orderItem, string orderNO, string orderSign) =>
        Do([serverID, userIdStr, payNum, orderItem, orderNO, orderSign]);

    /// <summary>
    /// With neither Failure nor Report in its row, a failed call reaches the caller. A failure that
    /// the publisher answers comes to the callback instead, with its code and an empty text.
    /// </summary>
    public void QueryGoogleProductInfoById(string id, Action<bool, int, string> callback) =>
        Do([id, new QueryDetailCallback { callback = callback }]);

    public void QuerySkuDetailsAsync(string sku) => Do([sku]);
}
