namespace Karsk;

/// <summary>What the start needs of the publisher's services. Without them every step that asks for them is left out.</summary>
public interface IKarskSDK
{
    /// <summary>The player has agreed to the rules on privacy.</summary>
    bool GetIsAgreePri();

    /// <summary>Hands over the parameters of this installation as JSON, or "not support".</summary>
    void GetExtParams(Action<string> callback);

    string GetUUID();
    string GetImeiMD5();
    string GetRadid();
    string GetRsid();

    void StartEvent(string action, string msg);
    void TrackEvent(string eventName, string properties);
    void SetSuperProperties(string properties);
    void ChannelSDKReport(string eventName);
    void TrackUpdateBegin();
    void TrackUpdateEnd();
    void TrackUpdateError(string error);
}

/// <summary>The door to the publisher's services.</summary>
[NotPatchable]
public static class KarskSDK
{
    public static IKarskSDK? Instance { get; set; }
}
