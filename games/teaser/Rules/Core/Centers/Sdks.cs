/*
 * Gives adapters a base for each kind of service, with actions that do nothing and questions that
 * answer false. A working adapter overrides what its service offers. PurchaseCenter and PushCenter
 * pick theirs by type, so one derived straight from ISDK would be passed over there.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;

public class ADSDK : ISDK
{
    public virtual bool IsRewardADLoaded(string adName) => false;

    public virtual void PlayRewardAD() { }

    public virtual bool IsInterstitialADLoaded(string adName) => false;

    public virtual void PlayInterstitialAD() { }

    public virtual bool IsBannerADLoaded(string adName) => false;

    public virtual void PlayBannerAD() { }

    public virtual void RemoveBannerAD() { }

    public virtual void OnCustomEvent(ADCenter.ECustomEvent customEvent) { }
}

public class AccountSDK : ISDK
{
    public virtual void Login() { }

    public virtual void Logout() { }

    public virtual void OnCustomEvent(AccountCenter.ECustomEvent customEvent) { }
}

public class AnalysisSDK : ISDK
{
    public virtual void OnCustomEvent(AnalysisType analysisType) { }
}

public class PurchaseSDK : ISDK
{
    /// <summary>
    /// The product id is already in the centre's info under PRODUCT_ID when PurchaseCenter calls
    /// this.
    /// </summary>
    public virtual void StartPurchase() { }

    public virtual void OnCustomEvent(PurchaseCenter.ECustomEvent customEvent) { }
}

public class PushSDK : ISDK
{
    public virtual void CancelPush(string key) { }

    public virtual void LocalPush(string key, string content, string time, int pushType, int repeatUnit) { }
}

public class ShareSDK : ISDK;
