/*
 * Starts a purchase through the default adapter and passes the outcome to whoever has bound a
 * callback. StartPurchase leaves the product id in the centre's info, and results come back
 * through the Call methods. Callbacks have to be bound before the outcome is reported, since
 * nothing is kept for late listeners.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

public static class PurchaseConst
{
    public const string PRODUCT_ID = "PRODUCT_ID", PRODUCT_PRICE = "PRODUCT_PRICE", PURCHASE_TOKEN = "PURCHASE_TOKEN", SKU_TYPE = "SKU_TYPE",
        QUERY_RESULT = "QUERY_RESULT", RESULT_TRUE = "RESULT_TRUE", RESULT_FALSE = "RESULT_FALSE";
}

public static class SkuType
{
    public const string INAPP = "inapp", SUBS = "subs";
}

public sealed class PurchaseCenter : BaseCenter<PurchaseCenter>
{
    public enum ECustomEvent { RequestPrice, Other, QueryPurchases }

    /// <summary>
    /// These hold their listeners until they are unbound or ClearCallBack runs; the inherited Clear
    /// leaves them bound.
    /// </summary>
    private Action<Error?>? m_didPurchaseFinished;
    private Action? m_didPurhcaseCancel;
    private Action<ECustomEvent>? m_didOtherFinished;

    /// <summary>Without a shop nothing is ever bought.</summary>
    public void StartPurchase(string id)
    {
        // Stored first, because the adapter's StartPurchase takes no argument and has to look the
        // id up.
        SetOtherInfo(PurchaseConst.PRODUCT_ID, id);
        (GetDefault() as PurchaseSDK)?.StartPurchase();
    }

    public void OnCustomEvent(ECustomEvent customEvent) { }

    /// <param name="didOtherFinished">Only heard together with a cancel.</param>
    public void BindCallBack(Action<Error?>? didPurchaseFinish, Action? didPurchaseCancel = null, Action<ECustomEvent>? didOtherFinished = null)
    {
        // Taking the handlers off first keeps the same one from being heard twice: binding A two
        // times leaves one A.
        UnBindCallBack(didPurchaseFinish, didPurchaseCancel, didOtherFinished);
        m_didPurchaseFinished += didPurchaseFinish;
        if (didPurchaseCancel is null) return;
        m_didPurhcaseCancel += didPurchaseCancel;
        m_didOtherFinished += didOtherFinished;
    }

    public void UnBindCallBack(Action<Error?>? didPurchaseFinish, Action? didPurchaseCancel = null, Action<ECustomEvent>? didOtherFinished = null)
    {
        m_didPurchaseFinished -= didPurchaseFinish;
        // The same condition as in binding, so didOtherFinished passed without a cancel stays
        // bound.
        if (didPurchaseCancel is null) return;
        m_didPurhcaseCancel -= didPurchaseCancel;
        m_didOtherFinished -= didOtherFinished;
    }

    public void ClearCallBack()
    {
        m_didPurchaseFinished = null;
        m_didPurhcaseCancel = null;
        m_didOtherFinished = null;
    }

    public void CallDidPurchaseFinishedCallback(Error? error) => m_didPurchaseFinished.Tell(error);

    public void CallDidPurchaseCancelCallback() => m_didPurhcaseCancel.Tell();

    public void CallDidOtherFinished(ECustomEvent customEvent) => m_didOtherFinished.Tell(customEvent);
}
